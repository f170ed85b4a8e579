#pragma once

#include "plateforme/boucle.h"
#include "web/traitement_cx.h"

// Answers the single sign-on portal of the school, which speaks XML: who are the users it knows, and a connection token
// for each that opens a space.
class TGestionnaireCAS {
 public:
  explicit TGestionnaireCAS(TSiteWeb& site) : FSite(site) {}

  // Empty for a request of another kind. Throws when the text is not XML.
  std::string TraiterRequeteCAS(const std::string& requete, const std::string& adresse,
                                Boucle::Horloge::time_point maintenant);

  // Refusals, never in code.
  std::string RepondreIPNonAutorisee() const;
  std::string RepondreCASNonActive() const;
  std::string RepondreEchecCryptage() const;

 private:
  enum class Categorie { FederationIdentite, Activite, Configuration, Avertissement, Erreur };

  std::string RepondreInitialisation() const;
  std::string RepondreFederationIdentites(pugi::xml_node requete, const std::string& adresse) const;
  std::string RepondreDemandeJeton(pugi::xml_node requete, Boucle::Horloge::time_point maintenant);
  void EcrireActiviteCAS(Categorie categorie, const std::string& message) const;

  TSiteWeb& FSite;
};

// "appelInitCAS": the portal asks what this server is.
class TTraitementRequeteInitCAS : public TTraitementRequeteCx {
 public:
  using TTraitementRequeteCx::TTraitementRequeteCx;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};

// "appelProxyCAS": its other requests, from its own address only.
class TTraitementRequeteProxyCAS : public TTraitementRequeteCx {
 public:
  using TTraitementRequeteCx::TTraitementRequeteCx;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};
