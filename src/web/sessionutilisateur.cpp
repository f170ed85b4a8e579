#include "web/sessionutilisateur.h"

#include <algorithm>

#include "publication/httpparametres.h"
#include "publication/premierereponse.h"
#include "web/espaces.h"
#include "web/fonctions.h"

namespace {

// It becomes the name of an element.
bool EstUnNomDeFonction(std::string_view nom) {
  return !nom.empty() && std::ranges::all_of(nom, [](unsigned char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
  });
}

void LireParametre(const std::string& texte, pugi::xml_document& document) {
  if (!TXmlDonneesProduit::LireDocument(texte, document)) throw std::runtime_error("paramètres illisibles");
}

void Remplacer(pugi::xml_node parametres, const char* nom, const Attributs& attributs) {
  while (parametres.remove_child(nom)) {
  }
  Xml x;
  x.CreerCategorie(nom, attributs);
  TXmlDonneesProduit::Ajouter(parametres, x);
}

}  // namespace

Objet_SessionutilisateurXML::Objet_SessionutilisateurXML(const ServicesSessions& services, Cardinal numero,
                                                         std::string challengeBis, std::string cleAES)
    : FServices(services), FCleAES(std::move(cleAES)) {
  Numero = numero;
  ChallengeBis = std::move(challengeBis);
}

Reponse Objet_SessionutilisateurXML::Execute(const TypeAppelFonction& appel) {
  if (std::exchange(FPremiereRequete, false)) return TraiterPremiereRequete(appel);
  if (!FAutoriserLesRequetes || !EstUnNomDeFonction(appel.Nom)) return {};
  return ExecuterFonction(appel);
}

Reponse Objet_SessionutilisateurXML::TraiterPremiereRequete(const TypeAppelFonction& appel) {
  if (appel.Nom != kFonctionParametres.Nom) return {};
  pugi::xml_document document;
  LireParametre(appel.Parametre, document);
  const Cardinal espace = TXmlDonneesProduit::GetGenre(document.document_element().child("Espace")).value_or(0);
  Espace = THttpEspace::IndiceToEspace(static_cast<std::uint8_t>(std::min(espace, 255u)));
  Appel contexte(FServices.Reponses, *this, document.document_element());
  FAutoriserLesRequetes = EstPublieEspace(contexte.reglages, Espace);
  return FServices.Reponses.Repondre(kFonctionParametres, contexte);
}

Reponse Objet_SessionutilisateurXML::ExecuterFonction(const TypeAppelFonction& appel) {
  pugi::xml_document document;
  LireParametre(appel.Parametre, document);
  ImposerParametres(document.document_element());
  Appel contexte(FServices.Reponses, *this, document.document_element());
  const Fonction inconnue{.Nom = appel.Nom, .Ecrire = [](Appel&) {}};
  const Fonction* fonction = TrouverFonction(appel.Nom);
  return FServices.Reponses.Repondre(fonction ? *fonction : inconnue, contexte);
}

// What the server knows better than the browser.
void Objet_SessionutilisateurXML::ImposerParametres(pugi::xml_node parametres) const {
  if (parametres.child("Espace")) Remplacer(parametres, "Espace", {.G = Espace});
}
