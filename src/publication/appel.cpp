#include "publication/appel.h"

#include "publication/publication.h"
#include "types/temps/dates.h"

SujetAppel SujetAppel::DuGenre(Cardinal genre) {
  if (genre > RessourceInternetOption) return {};
  return {static_cast<TypeHttpRessourceInternet>(genre)};
}

SujetAppel SujetAppel::Lire(const TBaseXiCX& base, pugi::xml_node categorie) {
  if (const auto ressource = RessourceInternet::Lire(base, categorie)) return {ressource->Genre, ressource->Numero};
  return DuGenre(TXmlDonneesProduit::GetGenre(categorie).value_or(RessourceInternetEnseignants));
}

SujetAppel SujetDeLaPage(const Appel& a) { return SujetAppel::Lire(a.base, a.parametres.child("RessourceInternet")); }

Appel::Appel(Publication& publication, TypeSessionHttp& session, pugi::xml_node parametres)
    : publication(publication),
      base(publication.Base),
      reglages(publication.Parametres()),
      session(session),
      espace(session.Espace),
      parametres(parametres),
      jour(JourEntier(Maintenant())) {}

bool Appel::GetBoolean(const char* nom) const {
  return TXmlDonneesProduit::GetBoolean(parametres.child(nom)).value_or(false);
}
Cardinal Appel::GetCardinal(const char* nom) const {
  return TXmlDonneesProduit::GetCardinal(parametres.child(nom)).value_or(0);
}
std::string Appel::GetString(const char* nom) const {
  return TXmlDonneesProduit::GetString(parametres.child(nom)).value_or("");
}
TypeDomaine Appel::GetDomaine(const char* nom) const {
  return TXmlDonneesProduit::GetDomaine(parametres.child(nom)).value_or(TypeDomaine());
}
TDateTime Appel::GetDateTime(const char* nom) const {
  return TXmlDonneesProduit::GetDateTime(parametres.child(nom)).value_or(TDateTime());
}
Cardinal Appel::GetGenre(const char* nom) const {
  return TXmlDonneesProduit::GetGenre(parametres.child(nom)).value_or(0);
}
std::optional<RessourceInternet> Appel::GetRessourceInternet() const {
  if (sujet.Numero == 0) return {};
  return RessourceInternet{*sujet.Genre, sujet.Numero};
}
