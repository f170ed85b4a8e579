/*
 * Answers questions about a class and its parts along two paths: the components of the class,
 * filtered by genre, and its partitions, whose relations lead to the resources. Lists joined from
 * several sources go through TriesSansDoublon, so a part that is reached twice appears once. The
 * base is only read.
 */
#include "regles/ressources/classes.h"

#include <algorithm>
#include <optional>

#include "domaine/base_xi.h"
#include "domaine/referentiel/relation_famille.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "regles/ressources/liens.h"
#include "regles/ressources/ressources.h"

using enum TypeGenreRessource;

TCardinalDynArray TRequetesClasses::ListeTdsOptionsDeClasseNumero(const TBaseXiCX& base, Cardinal classe) {
  // Goes through the method that verifies the number, so this happens before the options are
  // looked up.
  TCardinalDynArray parties = ListeTdsDeClasseNumero(base, classe);
  Prolonger(parties, PartiesDeClasseDuGenre(base, Option, classe));
  return TriesSansDoublon(std::move(parties));
}

TCardinalDynArray TRequetesClasses::ListeTdsDeClasseNumero(const TBaseXiCX& base, Cardinal classe) {
  base.Ressource.VerifierReference(classe, false);
  return TDsDeClasse(base, classe);
}

// Finds the relation between the class and each of its parts, then sorts the relation numbers
// themselves, since the order of the parts says nothing about theirs.
TCardinalDynArray TRequetesClasses::ListeRelationsTdsOptionsDeClasseNumero(const TBaseXiCX& base, Cardinal classe) {
  return TriesSansDoublon(Convertis(ListeTdsOptionsDeClasseNumero(base, classe), [&](Cardinal partie) {
    return TRequetesRessources::NumeroRelationRessources(base, classe, partie);
  }));
}

Cardinal TRequetesClasses::NombreTDOptDeLaClassePourLaRubrique(const TBaseXiCX& base, Cardinal classe, Cardinal famille,
                                                               Cardinal rubrique) {
  return static_cast<Cardinal>(std::ranges::count_if(ListeTdsOptionsDeClasseNumero(base, classe), [&](Cardinal partie) {
    const TCardinalDynArray rubriques =
        base.RelationFamille.NumerosSousFamillesDeFamilleDElementNumeroEtGenre(famille, partie, GF_Classes);
    // A part in sub-families 3 and 5 counts for 3 and again for 5; a part in none of them counts
    // for 0 only.
    return rubriques.empty() ? rubrique == 0 : FigureDans(rubriques, rubrique);
  }));
}

bool TRequetesClasses::IlExisteUneRessourceDeNomEtPartition(const TBaseXiCX& base, std::string_view nom,
                                                            Cardinal partition) {
  return std::ranges::any_of(base.RelationRessourcePartition.ListeRessourcesDePartitionNumero(partition),
                             [&](Cardinal numero) {
                               // A relation whose resource cannot be found is passed over.
                               const TypeRessource* partie = base.Ressource.TryGet(numero);
                               return partie && partie->Nom == nom;
                             });
}

bool TRequetesClasses::LesRessourcesOntLeMemeCalendrier(const TBaseXiCX& base, const TCardinalDynArray& ressources) {
  // Stays unset until a resource is found, so that calendar 0 is compared like any other number.
  // An empty list, or one without a known resource, gives true.
  std::optional<Cardinal> calendrier;
  for (const Cardinal numero : ressources) {
    const TypeRessource* ressource = base.Ressource.TryGet(numero);
    if (!ressource) continue;
    if (calendrier && calendrier != ressource->NumeroCalendrier) return false;
    calendrier = ressource->NumeroCalendrier;
  }
  return true;
}

Cardinal TRequetesClasses::NumeroMere(const TBaseXiCX& base, Cardinal ressource) {
  if (base.Ressource.ArticleNumeroEstDeGenre(ressource, {Salle})) return ressource;
  return TRequetesRessources::NumeroMere(base, ressource);
}

// A genre that is no part, or a number that is no class, gives an empty list, so callers need not
// test first.
TCardinalDynArray PartiesDeClasseDuGenre(const TBaseXiCX& base, TypeGenreRessource genre, Cardinal classe) {
  if (!kParties.Contient(genre) || !base.Ressource.ArticleNumeroEstDeGenre(classe, {Classe})) return {};
  return ListeComposantesDeGenre(base, classe, genre);
}

TCardinalDynArray TDsDeClasse(const TBaseXiCX& base, Cardinal classe) {
  return PartiesDeClasseDuGenre(base, TD, classe);
}

TCardinalDynArray PartitionsDeClasse(const TBaseXiCX& base, Cardinal classe, TypeGenreRessource genre) {
  return Retenus(base.Partition.NumerosArticlesDeClasseNumero(classe), [&](Cardinal partition) {
    // A partition without a name answers to Option, a named one to TD; any other genre finds
    // nothing.
    return genre == (base.Partition.Get(partition).Nom.empty() ? Option : TD);
  });
}

// Counts relations and does not load the resources.
Cardinal NombreRessourcesDePartition(const TBaseXiCX& base, Cardinal partition) {
  return static_cast<Cardinal>(base.RelationRessourcePartition.NumerosArticlesDePartitionNumero(partition).size());
}

TCardinalDynArray RessourcesDesPartitionsDeClasse(const TBaseXiCX& base, Cardinal classe) {
  TCardinalDynArray parties;
  for (const Cardinal partition : base.Partition.NumerosArticlesDeClasseNumero(classe)) {
    Prolonger(parties, base.RelationRessourcePartition.ListeRessourcesDePartitionNumero(partition));
  }
  return TriesSansDoublon(std::move(parties));
}

std::vector<TypeCouleurPartition> CouleursPartitionsDeClasse(const TBaseXiCX& base, Cardinal classe) {
  constexpr TColor kJaune = 0x00FFFF, kAlternees[] = {0x808000, 0x800080};
  std::vector<TypeCouleurPartition> couleurs;
  for (const Cardinal partition : PartitionsDeClasse(base, classe, TD)) {
    // The parity comes from the entries already added, not from the position of the partition, so
    // one that is skipped does not break the alternation: of three with the second empty, the
    // first and third get different colours.
    if (NombreRessourcesDePartition(base, partition) != 0)
      couleurs.push_back({partition, kAlternees[couleurs.size() % 2]});
  }
  // Added last, so that they do not shift the alternation above. Unlike the named ones, they get a
  // colour even without a part.
  for (const Cardinal partition : PartitionsDeClasse(base, classe, Option)) couleurs.push_back({partition, kJaune});
  return couleurs;
}
