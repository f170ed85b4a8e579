#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "http/connexion.h"
#include "http/plages_adresses.h"
#include "http/reponse.h"

// Answers the requests of one or several paths.
class TTraitementRequeteHttp {
 public:
  virtual ~TTraitementRequeteHttp() = default;

  // What the server calls: composes the answer if the request is allowed. What it throws becomes a page with status
  // 500. It may wait in the event loop, but not for another program: other requests are answered meanwhile.
  void VerifierEtComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse);

  // The text of an error answer, in the form that the client of this handler reads.
  virtual std::string ComposerErreur(std::string_view titre, std::string_view message) const;

  // A POST with a larger body is refused before it arrives. Only who has signed in enters texts: what others ask for
  // fits into a short form.
  static constexpr std::size_t kTailleMaxSansCompte = 64 << 10;
  virtual std::size_t TailleMaximaleCorps(const TQoConnexionHttp&) const { return kTailleMaxSansCompte; }

  // Who may ask. Until it is called everybody may; false when the text is not right, see TPlagesAdressesIp.
  bool SetIpsAutorisees(std::string_view plages) { return FIpsAutorisees.emplace().Initialiser(plages); }

 protected:
  // False once the answer tells why the request is refused.
  virtual bool Verifier(TQoConnexionHttp& connexion, TReponseHttp& reponse);
  virtual void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) = 0;

 private:
  std::optional<TPlagesAdressesIp> FIpsAutorisees;
};
