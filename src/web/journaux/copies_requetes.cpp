#include "web/journaux/copies_requetes.h"

#include <sstream>

#include "plateforme/fichiers/fichiers.h"
#include "regles/web/xml_donnees_produit.h"
#include "web/sessions/fonctions.h"

namespace {

struct MasqueMotsDePasse : pugi::xml_tree_walker {
  bool for_each(pugi::xml_node& noeud) override {
    if (std::string_view(noeud.name()).starts_with("MotDePasse")) noeud.text().set("*");
    return true;
  }
};

std::string TexteMasque(pugi::xml_document& document) {
  MasqueMotsDePasse masque;
  document.traverse(masque);
  std::ostringstream texte;
  document.save(texte, " ");
  return texte.str();
}

}  // namespace

std::string SansMotsDePasse(const std::string& document) {
  pugi::xml_document copie;
  return TXmlDonneesProduit::LireDocument(document, copie) ? TexteMasque(copie) : "";
}

void EnregistrerDocument(const std::filesystem::path& repertoireApplication, const std::string& document) {
  pugi::xml_document copie;
  if (!TXmlDonneesProduit::LireDocument(document, copie)) return;
  const std::string nom = copie.document_element().name();
  if (!EstUnNomDeFonction(nom)) return;  // it comes from outside
  const std::filesystem::path dossier = repertoireApplication / "wwwroot/requetes";
  std::filesystem::create_directories(dossier);
  RemplacerFichier(dossier / (nom + ".xml"), TexteMasque(copie));
}
