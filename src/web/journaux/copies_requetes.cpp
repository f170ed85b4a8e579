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

}  // namespace

void EnregistrerDocument(const std::filesystem::path& repertoireApplication, const std::string& document) {
  pugi::xml_document copie;
  if (!TXmlDonneesProduit::LireDocument(document, copie)) return;
  const std::string nom = copie.document_element().name();
  if (!EstUnNomDeFonction(nom)) return;  // it comes from outside
  MasqueMotsDePasse masque;
  copie.traverse(masque);
  const std::filesystem::path dossier = repertoireApplication / "wwwroot/requetes";
  std::filesystem::create_directories(dossier);
  std::ostringstream texte;
  copie.save(texte, " ");
  RemplacerFichier(dossier / (nom + ".xml"), texte.str());
}
