/*
 * Writes classes with the TDs and options that their partitions contain. For a student the page
 * lists himself and then each of his classes, limited to the parts he attends; for another
 * resource it goes back to the class and shows its published parts. Both ways fill a BlocsClasses,
 * which carries the settings and nests the elements. The student's settings choose how the parts
 * are named, while otherwise the call does.
 */
#include "publication/ressources/parties_diplome.h"

#include "domaine/base_xi.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/ressource.h"
#include "publication/calendriers/textes_rendu.h"
#include "regles/affichage/textes.h"
#include "regles/ressources/ressources.h"

namespace {

// What a search may look for: codes, names, long labels.
std::string StrRessourceSelonGenreRecherche(const TBaseXiCX& base, Cardinal ressource, Cardinal genreRecherche) {
  // Only the low byte counts, so 258 is read as 2. A value that matches none of the three cases
  // throws.
  switch (genreRecherche & 0xFF) {
    case 0:
      return StrPromotionNumero(base, ressource, {.Code = true});
    case 1:
      return std::string(TRequetesVisuRessources::StrNomRessource(base, ressource));
    case 2:
      return StrPromotionNumero(base, ressource, {.NomComplet = true});
    default:
      throw std::invalid_argument("Genre recherche incorrect");
  }
}

// Writes classes with their parts: all that are published, or those of one student.
struct BlocsClasses {
  Appel& a;
  Cardinal genreRecherche;
  bool afficherPartition;
  // With 0 no student restricts the parts.
  Cardinal eleve = 0;

  void AjouterClasseEtPartitions(Num<TypeRessource> classe) const;

 private:
  std::vector<Num<TypeRessource>> RessourcesPubliees(Cardinal partition) const;
  void AjouterPartition(Cardinal partition) const;
  std::string Texte(Cardinal ressource) const {
    return StrRessourceSelonGenreRecherche(a.base, ressource, genreRecherche);
  }
};

// A class that is not published still gets an element, so that its published parts have a place,
// but as a "Cumul" with an empty identifier instead of a "Ressource". The element stays open until
// the method returns, which puts the partitions inside it.
void BlocsClasses::AjouterClasseEtPartitions(Num<TypeRessource> classe) const {
  const TypeRessource* article = a.base.Ressource.TryGet(classe);
  if (!article) return;
  const std::string libelle = Texte(classe);
  Xml::Element element(
      a.x, article->EstPublie ? "Ressource" : "Cumul",
      {.G = RessourceInternetDiplomes, .N = article->EstPublie ? classe.Ident(a.base) : TypeIdent(), .L = libelle});
  for (const Cardinal partition : a.base.Partition.NumerosArticlesDeClasseNumero(classe)) AjouterPartition(partition);
}

void BlocsClasses::AjouterPartition(Cardinal partition) const {
  const std::vector<Num<TypeRessource>> ressources = RessourcesPubliees(partition);
  // Leaving before anything is opened avoids a heading with nothing under it.
  if (ressources.empty()) return;
  const std::string& nom = a.base.Partition.Get(partition).Nom;
  // A partition without a name is taken as one of options, and its heading then gets a general
  // label; a named one holds TDs.
  const TypeHttpRessourceInternet genre = nom.empty() ? RessourceInternetOption : RessourceInternetTD;
  // Held outside the if so that the heading, once opened, closes only after the loop and encloses
  // the resources. When it stays empty, they stand directly under the class.
  std::optional<Xml::Element> cumul;
  if (afficherPartition) cumul.emplace(a.x, "Cumul", Attributs{.G = genre, .L = nom.empty() ? SupConstOptions() : nom});
  for (const Num<TypeRessource> ressource : ressources) {
    a.x.CreerCategorie("Ressource", {.G = genre, .N = ressource.Ident(a.base), .L = Texte(ressource)});
  }
}

std::vector<Num<TypeRessource>> BlocsClasses::RessourcesPubliees(Cardinal partition) const {
  std::vector<Num<TypeRessource>> ressources;
  for (const Cardinal relation : a.base.RelationRessourcePartition.NumerosArticlesDePartitionNumero(partition)) {
    const Cardinal numero = a.base.RelationRessourcePartition.Get(relation).NumeroRessource;
    const TypeRessource* ressource = a.base.Ressource.TryGet(numero);
    if (!ressource || !ressource->EstPublie) continue;
    // For a student, a relation number of 0 means that he does not belong to this TD or option.
    const bool sienne = eleve == 0 || a.base.RelationRessourceEleve.NumeroArticleDeGenreRessourceEtEleve(
                                          ressource->Genre, numero, eleve) != 0;
    if (sienne) ressources.push_back(numero);
  }
  return ressources;
}

void AjouterTDEtOptionsDEleve(Appel& a, Num<TypeEleve> eleve) {
  const CategoriePublication reglages = a.reglages.Categorie("Ressource", RessourceInternetEtudiants);
  const BlocsClasses blocs{a, reglages.Categorie("RechercheSecondaire", 1).GetCardinal("NumeroGenreRecherche"),
                           reglages.GetBoolean("AfficherPartition"), eleve};
  a.x.CreerCategorie("Ressource",
                     {.G = RessourceInternetEtudiants, .N = eleve.Ident(a.base), .L = eleve.Libelle(a.base)});
  for (const Cardinal classe : a.base.RelationRessourceEleve.ListeClassesDeLEleve(eleve)) {
    blocs.AjouterClasseEtPartitions(classe);
  }
}

}  // namespace

void THttpDonneesListeDeTDEtOptionDuDiplome::Page(Appel& a) {
  // A call without a resource is treated like one for a room, which the test below refuses. Past
  // that test the resource is therefore known to exist and may be dereferenced.
  const auto ressource = a.GetRessourceInternet();
  const TypeHttpRessourceInternet genre = ressource ? ressource->Genre : RessourceInternetSalles;
  if (genre == RessourceInternetEtudiants) return AjouterTDEtOptionsDEleve(a, ressource->Numero);
  const bool lisible = genre != RessourceInternetEnseignants && genre != RessourceInternetSalles;
  // Students have left by now, so their calls need no GenreRecherche; the others must give one.
  if (!lisible || !a.Existe("GenreRecherche")) throw std::invalid_argument("Erreur lecture XML");
  const bool afficherPartition =
      a.reglages.Categorie("Ressource", RessourceInternetDiplomes).GetBoolean("AfficherPartition");
  // The class of the resource is used, so asking for a TD shows its whole class with the sibling
  // parts, not the TD alone.
  BlocsClasses{a, a.GetCardinal("GenreRecherche"), afficherPartition}.AjouterClasseEtPartitions(
      NumeroClasseDeRessource(a.base, ressource->Numero));
}
