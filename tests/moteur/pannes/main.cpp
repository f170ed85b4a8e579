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
  TypeSite site = base.Xi.Sites.Get(1);
  site.Nom = "Nouveau";
  base.Xi.Sites.ModifierCS(1, site);
  const auto commande = base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::M, 1);
  Marquer();
  bool reussi = true;
  try {
    if (action == "remplacer") {
      base.Net.EcrireBase();
    } else {
      base.Net.GestionCommande(commande);
      base.Net.TerminerTraitementServeur();
    }
  } catch (const std::exception&) {
    reussi = false;
  }
  Marquer();
  return reussi ? 0 : 3;
}
