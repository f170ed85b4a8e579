/*
 * Builds complete answers for calls that get no normal one: an error with its title and message,
 * or the empty common page. Both forms of RenvoyerErreur go through Composer, which writes the XML
 * document, codes it and puts a fixed prefix before it. No session is consulted, so these answers
 * can be made before one exists.
 */
#include "web/sessions/erreur_session.h"

#include "application/langues/traductions.h"
#include "regles/web/xml.h"
#include "web/sessions/codage_flux.h"

namespace {

constexpr Texte RS_AccesRefuseTitre{"SupHttp.Erreur.AccesRefuse.Titre", "Accès refusé"};
constexpr Texte RS_AccesProxyTitre{"SupHttp.Erreur.AccesProxy.Titre", "Accès refusé à travers un proxy"};
constexpr Texte RS_BlacklistTitre{"SupHttp.Erreur.Blacklist.Titre", "Accès refusé à votre adresse"};
constexpr Texte RS_SessionsOccupeesTitre{"SupHttp.Erreur.SessionsOccupees.Titre", "Trop de visiteurs"};
constexpr Texte RS_SessionsOccupeesMessage{"SupHttp.Erreur.SessionsOccupees.Message",
                                           "Le site a atteint son nombre maximal de visiteurs. Réessayez plus tard."};
constexpr Texte RS_PageExpireeTitre{"SupHttp.Erreur.PageExpiree.Titre", "La page a expiré"};
constexpr Texte RS_PageExpireeMessage{"SupHttp.Erreur.PageExpiree.Message",
                                      "Votre session est terminée. Rechargez la page pour en ouvrir une autre."};

std::string Composer(const Attributs& genre, std::string_view titre, std::string_view message) {
  Xml x;
  {
    // The inner block ends both elements, the inner one first, before the text of the document is
    // read below.
    const Xml::Element racine(x, "ErreurReponse");
    const Xml::Element erreur(x, "Erreur", genre);
    x.CreerString("Titre", titre);
    x.CreerString("Message", message);
  }
  return "0##0&&" + CoderFlux(x.Texte(), "", TypeCodageFlux::ClientLeger);
}

}  // namespace

std::string RenvoyerErreur(TypeHttpErreurRequete erreur) {
  const auto composer = [&](std::string_view titre, std::string_view message = {}) {
    // The number of the error travels as attribute G; the form that takes a free title and message
    // sends none.
    return Composer({.G = erreur}, titre, message);
  };
  switch (erreur) {
    case HttpErreurRequete_AccesRefuse:
      return composer(RS_AccesRefuseTitre());
    case HttpErreurRequete_ToutesLesSessionsOccupees:
      return composer(RS_SessionsOccupeesTitre(), RS_SessionsOccupeesMessage());
    case HttpErreurRequete_AccesProxy:
      return composer(RS_AccesProxyTitre());
    case HttpErreurRequete_BlackList:
      return composer(RS_BlacklistTitre());
    default:
      // The expiry codes start at 10, so 10, 11 and 12 give 1, 2 and 3: the title for 11 ends with
      // "(2)". A new code that is not an expiry needs its own case, or it lands here.
      const int rang = erreur - HttpErreurRequete_PageExpiree_1 + 1;
      return composer(RS_PageExpireeTitre() + " (" + std::to_string(rang) + ")", RS_PageExpireeMessage());
  }
}

std::string RenvoyerErreur(std::string_view titre, std::string_view message) { return Composer({}, titre, message); }

std::string RenvoyerPageCommune() {
  Xml x;
  x.CreerCategorie("PageCommuneReponse");
  // The two sides of "&&" are coded differently: AES for the number, hexadecimal for the page.
  return "1##" + CoderFlux("0", "", TypeCodageFlux::AES) + "&&" + CoderFlux(x.Texte(), "", TypeCodageFlux::Hexadecimal);
}
