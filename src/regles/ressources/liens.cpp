/*
 * Works out which resources are tied to a given one, from two stores: relations, in which one
 * resource holds another, and links, which join two resources without direction. Lookups on a pair
 * tell whether a tie exists, while the list functions gather everything around a resource.
 * ListeRessourcesLieesSelonOptions is the central walk, on which ListeRessourcesLiees and, for
 * most kinds, GetRessourceAssociee rely. That walk may repeat a number, so
 * ParcourirRessourceEtRessourcesTiees and GetRessourceAssociee remove duplicates afterwards.
 * Nothing is written to the base, and 0 stands for no resource, link or partition.
 */
#include "regles/ressources/liens.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/ressources/liens_partie.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/relation_ressources.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "regles/ressources/classes.h"
#include "types/collections/ensemble.h"

using enum TypeGenreRessource;
using TRequetesRessources::ListePartiesDeRessourceNumero;
using TRequetesRessources::Parties;

namespace {

TCardinalDynArray HorsPartition(const TBaseXiCX& base, TCardinalDynArray ressources, Cardinal partition) {
  // Partition 0 means that nothing is to be excluded, so the list goes back untouched and in its
  // order.
  if (partition == 0) return ressources;
  return Retenus(std::move(ressources), [&](Cardinal ressource) {
    return base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(ressource) != partition;
  });
}

TCardinalDynArray SallesLiees(const TBaseXiCX& base, Cardinal salle, TypeOptionsRessourcesLiees options) {
  // With GroupeDeLaSalle the walk starts from the mother of the room. If room 12 has mother 30,
  // the list begins with 30 and goes on with the rooms of 30, even when SallesDuGroupe is off,
  // because the start has changed.
  const Cardinal groupe = options.GroupeDeLaSalle ? TRequetesRessources::NumeroMere(base, salle) : salle;
  TCardinalDynArray salles = {groupe};
  if (options.SallesDuGroupe || groupe != salle) {
    Prolonger(salles, TRequetesSalles::ListeSallesDuGroupeDeSalles(base, groupe));
  }
  return salles;
}

// What one resource brings to GetRessourceAssociee, according to its kind. Unknown numbers and
// teachers bring nothing; rooms, classes or groups, and parts each read their own flags. The
// result may contain the resource itself or duplicates, which the caller removes.
TCardinalDynArray AssocieesA(const TBaseXiCX& base, Cardinal numero, TRessource::TypeAssociations voulues) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  if (!ressource || ressource->Genre == Professeur) return {};
  if (ressource->Genre == Salle) {
    // SallesDesGroupes is tested first and returns, so GroupesDesSalles has no effect when both
    // are set. Below, a group of rooms is turned away because only a single room is replaced by
    // its mother.
    if (voulues.SallesDesGroupes) return SallesLiees(base, numero, {.SallesDuGroupe = true});
    if (!voulues.GroupesDesSalles || TXiRessource::EstUnGroupeDeSalles(*ressource)) return {};
    return {TRequetesRessources::NumeroMere(base, numero)};
  }
  if (!kParties.Contient(ressource->Genre)) {
    // Kinds other than groups that get this far follow the flag of the classes.
    const bool avecLiees = ressource->Genre == Groupe ? voulues.LieesAuxGroupes : voulues.LieesAuxClasses;
    return avecLiees ? ListeRessourcesLiees(base, numero, true, false) : TCardinalDynArray();
  }
  const Cardinal classe = NumeroClasseDeRessource(base, numero);
  TCardinalDynArray liees;
  if (voulues.LieesAuxParties) liees = ListeRessourcesLiees(base, numero, true, false);
  // The linked list of a part also contains its class, which has a flag of its own. For part 21 of
  // class 4 the list may be 4, 21, 22: the class is taken out here, then put back at the end only
  // if ClassesDesParties asks for it.
  std::erase(liees, classe);
  if (voulues.ClassesDesParties && classe != 0) liees.push_back(classe);
  return liees;
}

}  // namespace

// --- Links between parts

Cardinal LienPartieEntreRessources(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2,
                                   Extremites extremites) {
  const auto convient = [&](Cardinal ressource) {
    // Unless all ends are allowed, each end must be a class or a part; one unsuitable end is
    // enough for the answer 0.
    return extremites == Extremites::Toutes || base.Ressource.ArticleNumeroEstDeGenre(ressource, kClassesEtParties);
  };
  if (!convient(ressource1) || !convient(ressource2)) return 0;
  const Cardinal lien = base.LiensPartie.NumeroArticleDeRessource1EtRessource2(ressource1, ressource2);
  // A link has no direction but is stored with a first and a second end, so the reverse order is
  // tried when the first lookup finds nothing.
  return lien != 0 ? lien : base.LiensPartie.NumeroArticleDeRessource1EtRessource2(ressource2, ressource1);
}

bool ExisteLienPartie(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  return LienPartieEntreRessources(base, ressource1, ressource2) != 0;
}

bool ExisteLienPartieAvecObligation(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2,
                                    bool& obligatoire) {
  const TypeLiensPartie* lien = base.LiensPartie.TryGet(LienPartieEntreRessources(base, ressource1, ressource2));
  // The output is written in both cases, so without a link the caller gets false and not its
  // earlier value.
  obligatoire = lien && lien->Obligatoire;
  return lien != nullptr;
}

bool LienPartieDansClasse(const TBaseXiCX& base, Cardinal numero, Cardinal classe) {
  const TypeLiensPartie* lien = base.LiensPartie.TryGet(numero);
  // The mothers of both ends must be this class; an unknown link gives false.
  return lien && TRequetesRessources::NumeroMere(base, lien->NumeroRessource1) == classe &&
         TRequetesRessources::NumeroMere(base, lien->NumeroRessource2) == classe;
}

bool LienPartieEntreClassesDifferentes(const TBaseXiCX& base, Cardinal numero) {
  const TypeLiensPartie* lien = base.LiensPartie.TryGet(numero);
  // An unknown link gives false here too, so false does not prove that the ends share a mother.
  return lien && TRequetesRessources::NumeroMere(base, lien->NumeroRessource1) !=
                     TRequetesRessources::NumeroMere(base, lien->NumeroRessource2);
}

TCardinalDynArray ListeLiensPartieDeRessource(const TBaseXiCX& base, Cardinal ressource, Meres meres) {
  TCardinalDynArray liens = base.LiensPartie.NumerosArticlesDeRessource1Numero(ressource);
  Prolonger(liens, base.LiensPartie.NumerosArticlesDeRessource2Numero(ressource));
  if (meres == Meres::Toutes) return liens;
  return Retenus(std::move(liens), [&](Cardinal lien) {
    // The comparison serves both remaining choices: UneAutre keeps links whose ends have different
    // mothers, and otherwise the links that are not between different mothers are kept.
    return LienPartieEntreClassesDifferentes(base, lien) == (meres == Meres::UneAutre);
  });
}

// Looking up first ends alone is enough: a link that qualifies has both ends in the class, so its
// first end is among the numbers walked. The filter then drops links whose second end lies
// elsewhere.
TCardinalDynArray ListeLiensPartieDeClasse(const TBaseXiCX& base, Cardinal classe) {
  TCardinalDynArray liens = base.LiensPartie.NumerosArticlesDeRessource1Numero(classe);
  for (const Cardinal partie : RessourcesDesPartitionsDeClasse(base, classe)) {
    Prolonger(liens, base.LiensPartie.NumerosArticlesDeRessource1Numero(partie));
  }
  return TriesSansDoublon(
      Retenus(std::move(liens), [&](Cardinal lien) { return LienPartieDansClasse(base, lien, classe); }));
}

TCardinalDynArray ListeLiensPartieEntreClassesDifferentes(const TBaseXiCX& base) {
  return Retenus(base.LiensPartie.NumerosArticles(),
                 [&](Cardinal lien) { return LienPartieEntreClassesDifferentes(base, lien); });
}

// --- Relations

TypeRelationsEntreRessources RelationsRessourcesEntre(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  return {base.RelationRessources.NumeroArticleDeRessource1EtRessource2(ressource1, ressource2),
          base.RelationRessources.NumeroArticleDeRessource1EtRessource2(ressource2, ressource1)};
}

bool RessourcesSontLiees(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  // The link test uses the default ends, so a link counts only between classes or parts, whereas a
  // relation counts for every kind and in either direction.
  return RelationsRessourcesEntre(base, ressource1, ressource2) || ExisteLienPartie(base, ressource1, ressource2);
}

bool EstComposanteDeGroupe(const TBaseXiCX& base, Cardinal ressource, Cardinal groupe) {
  // Both numbers must exist before the group is searched, so 0 or a stale number gives false.
  return base.Ressource.Existe(ressource) && base.Ressource.Existe(groupe) &&
         TRequetesRessources::LaRessourceNumeroEstDansLeGroupeNumero(base, ressource, groupe);
}

Cardinal ConteneurUniqueDeMemeGenre(const TBaseXiCX& base, Cardinal ressource, TypeGenreRessource genre) {
  if (!base.Ressource.ArticleNumeroEstDeGenre(ressource, {genre})) return 0;
  TCardinalDynArray conteneurs = ListeRessourcesDeGenreContenantRessource(base, ressource, genre);
  // The resource may be listed among its own containers, so it is removed before counting.
  // Containers 30 and 31 then give 0, just as none does; 30 alone gives 30.
  std::erase(conteneurs, ressource);
  return conteneurs.size() == 1 ? conteneurs.front() : 0;
}

TCardinalDynArray ListeGroupesDeLaRessource(const TBaseXiCX& base, Cardinal ressource) {
  return ListeRessourcesDeGenreContenantRessource(base, ressource, Groupe);
}

TCardinalDynArray ListeComposantesDeGenre(const TBaseXiCX& base, Cardinal ressource, TypeGenreRessource genre,
                                          Cardinal saufPartition) {
  // Only a class or a resource of the requested kind is accepted. Its own kind then forms the
  // start of the index key, so a class and a group lead to different ranges.
  if (!base.Ressource.ArticleNumeroEstDeGenre(ressource, {Classe, genre})) return {};
  TCardinalDynArray composantes = base.RelationRessources.FIndexParGenre1Ressource1Genre2EtRessource2.Extraire(
      &TypeRelationRessources::NumeroRessource2, base.Ressource.Get(ressource).Genre, ressource, genre);
  return HorsPartition(base, std::move(composantes), saufPartition);
}

TCardinalDynArray ParcourirComposantesDeGenreDeRessource(const TBaseXiCX& base, Cardinal ressource,
                                                         TypeGenreRessource genre, Cardinal saufPartition) {
  if (!kParties.Contient(genre) || !base.Ressource.ArticleNumeroEstDeGenre(ressource, {genre})) {
    return ListeComposantesDeGenre(base, ressource, genre, saufPartition);
  }
  // A part asked for its own kind heads the list and is not subject to saufPartition; only the
  // parts linked with it are filtered.
  TCardinalDynArray parties = {ressource};
  Prolonger(parties, HorsPartition(base, ListeRessourcesLieesParLiensPartie(base, ressource), saufPartition));
  return parties;
}

TCardinalDynArray ListeComposantesDuGroupe(const TBaseXiCX& base, Cardinal groupe) {
  if (!base.Ressource.ArticleNumeroEstDeGenre(groupe, {Groupe})) return {};
  // The walk may return other kinds as well, so only classes and parts are kept.
  return Retenus(ListePartiesDeRessourceNumero(base, groupe, Parties::DuDiplome), [&](Cardinal composante) {
    return base.Ressource.ArticleNumeroEstDeGenre(composante, kClassesEtParties);
  });
}

Cardinal NombrePartiesDeRessource(const TBaseXiCX& base, Cardinal ressource) {
  return static_cast<Cardinal>(ListePartiesDeRessourceNumero(base, ressource, Parties::DuDiplome).size());
}

// --- The resources whose courses concern one

TCardinalDynArray ClassesEtPartiesDeRessource(const TBaseXiCX& base, Cardinal ressource, Parties parties) {
  // A class stands for itself at the head of the list; for anything else the classes that contain
  // it come first. The parts follow in both cases.
  TCardinalDynArray liste = base.Ressource.ArticleNumeroEstDeGenre(ressource, {Classe})
                                ? TCardinalDynArray{ressource}
                                : ListeRessourcesDeGenreContenantRessource(base, ressource, Classe);
  Prolonger(liste, ListePartiesDeRessourceNumero(base, ressource, parties));
  return liste;
}

// The order of the cases matters: rooms leave first and are the only kind to use the two room
// options. Classes, and parts with AvecParties, take the full walk. What remains is a part without
// AvecParties, which gives its class and then itself, a group, or another kind, which gives only
// itself.
TCardinalDynArray ListeRessourcesLieesSelonOptions(const TBaseXiCX& base, Cardinal numero,
                                                   TypeOptionsRessourcesLiees options) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  if (!ressource) return {};
  if (ressource->Genre == Salle) return SallesLiees(base, numero, options);
  const Parties parties = options.Elargies ? Parties::Elargies : Parties::DuDiplome;
  const bool estPartie = kParties.Contient(ressource->Genre);
  if (ressource->Genre == Classe || (estPartie && options.AvecParties)) {
    return ClassesEtPartiesDeRessource(base, numero, parties);
  }

  TCardinalDynArray liste;
  if (estPartie) liste = ListeRessourcesDeGenreContenantRessource(base, numero, Classe);
  liste.push_back(numero);
  if (ressource->Genre == Groupe && options.AvecParties) {
    for (const Cardinal composante : ListePartiesDeRessourceNumero(base, numero, Parties::DuDiplome)) {
      // The components are found within the diploma, and Elargies acts only on the walk from each
      // of them. A group that holds class 4 and its part 21 yields 4 twice, once for each
      // component.
      Prolonger(liste, ClassesEtPartiesDeRessource(base, composante, parties));
    }
  }
  return liste;
}

TCardinalDynArray ListeRessourcesLiees(const TBaseXiCX& base, Cardinal ressource, bool avecParties, bool elargir) {
  return ListeRessourcesLieesSelonOptions(base, ressource, {.AvecParties = avecParties, .Elargies = elargir});
}

TCardinalDynArray ParcourirRessourceEtRessourcesTiees(const TBaseXiCX& base, Cardinal ressource, bool avecLiees,
                                                      bool avecAutres) {
  EnsembleCardinal vues;
  TCardinalDynArray tiees;
  for (const Cardinal liee : ListeRessourcesLiees(base, ressource, avecLiees, avecAutres)) {
    // Add tells whether the number is new, so the first occurrence stays in place: 4, 21, 4, 22
    // becomes 4, 21, 22. Sorting would lose the order of the walk.
    if (vues.Add(liee)) tiees.push_back(liee);
  }
  return tiees;
}

TypeListeGenreRessource TRessource::Genres(const TBaseXiCX& base, const TCardinalDynArray& ressources) {
  TypeListeGenreRessource genres;
  for (const Cardinal numero : ressources) {
    if (const TypeRessource* ressource = base.Ressource.TryGet(numero)) genres.Ajouter(ressource->Genre);
  }
  return genres;
}

TCardinalDynArray TRessource::AjouterRessourcesLiees(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                                     TypeAjouts ajouts) {
  // This early return keeps order and duplicates, whereas the normal path sorts the list and
  // removes duplicates.
  if (!ajouts.PartiesDesClasses && !ajouts.ClassesDesParties && !ajouts.ComposantesDesGroupes) return ressources;
  TCardinalDynArray toutes = ressources;
  // The loop runs over the list received, not over the growing one, so additions are not expanded
  // in turn: if part 21 brings class 4, the parts of 4 are not added on its account. An unknown
  // number stays in the result but brings nothing.
  for (const Cardinal ressource : ressources) {
    if (!base.Ressource.Existe(ressource)) continue;
    if (ajouts.PartiesDesClasses) Prolonger(toutes, TRequetesClasses::ListeTdsOptionsDeClasseNumero(base, ressource));
    if (ajouts.ComposantesDesGroupes) Prolonger(toutes, TGroupe::ListeComposantesDeGroupeNumero(base, ressource));
    const Cardinal classe = ajouts.ClassesDesParties ? NumeroClasseDeRessource(base, ressource) : 0;
    if (classe != 0) toutes.push_back(classe);
  }
  return TriesSansDoublon(std::move(toutes));
}

TCardinalDynArray TRessource::GetRessourceAssociee(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                                   TypeAssociations associations) {
  TCardinalDynArray toutes = ressources;
  // Here too only the resources received are expanded, while the growing list is a separate copy.
  // The result is sorted without duplicates even when no association is asked for.
  for (const Cardinal ressource : ressources) Prolonger(toutes, AssocieesA(base, ressource, associations));
  return TriesSansDoublon(std::move(toutes));
}
