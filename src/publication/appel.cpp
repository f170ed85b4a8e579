#include "publication/appel.h"

#include "publication/publication.h"
#include "types/temps/dates.h"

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
  return RessourceInternet::Lire(base, parametres.child("RessourceInternet"));
}
