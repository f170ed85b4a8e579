// The program that tests/moteur/pannes/lancer makes fail: base ACTION FILE.
#include <cstdio>
#include <tuple>

#include "tests/moteur/base.h"

namespace {

// Seen in the trace of system calls: what lies between two of them is to fail.
void Marquer() { std::ignore = std::filesystem::exists("/marque-de-la-trace"); }

void Ouvrir(BaseEssai& base, const std::filesystem::path& fichier) {
  base.Net.SetNomBase(fichier);
  base.Net.ControleBase().OuvrirFichier(GOF_LectureEcriture);
  base.Net.SetVersion(base.Net.GetVersionEcriture(), true);
  base.Net.LireBase();
}

}  // namespace

int main(int, char** arguments) {
  const std::string action = arguments[1];
  BaseEssai base;
  if (action == "creer") {
    base.Remplir();
    base.Net.SetNomBase(arguments[2]);
    base.Net.EcrireBase();
    return 0;
  }
  Ouvrir(base, arguments[2]);
  if (action == "lire") {
    std::puts(base.Xi.Sites.Get(1).Nom.c_str());
    return base.Xi.Relations.NombreArticles() == 1 ? 0 : 1;
  }
  base.Xi.Sites.Modifier(1, [](TypeSite& site) { site.Nom = "Nouveau"; });
  base.Xi.Grille.Modifier([](auto& v) { v.Nom += " et collège"; });  // the new file is longer than the old
  const auto commande = base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::M, 1);
  const auto suivante = base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::M, 2);
  if (action == "rouvrir") base.Net.FermerFichiers();
  Marquer();
  bool reussi = true;
  try {
    if (action != "ajouter") {
      base.Net.EcrireBase();
    } else {
      base.Net.GestionCommande(commande);
      base.Net.TerminerTraitementServeur();
    }
  } catch (const std::exception&) {
    reussi = false;
  }
  Marquer();
  // Whatever happened, the next command must leave a base that can be read. It may be refused.
  try {
    base.Net.GestionCommande(suivante, true);
  } catch (const EExceptionNet&) {
  }
  return reussi ? 0 : 3;
}
