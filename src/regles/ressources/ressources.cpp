/*
 * Answers who holds whom among rooms, groups, classes and their parts by reading the two sorted
 * indexes of base.RelationRessources, one from the holder down and one from the held up.
 * NumeroMere is the hub: the lists of parts and of linked parts compare mothers to tell whether
 * two resources belong together. A relation may have the same resource at both ends, so most
 * queries drop the resource that was asked about. The rest lists resources by kind, name, code or
 * login. Nothing here changes the base or keeps state between calls.
 */
#include "regles/ressources/ressources.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/liens_partie.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/relation_ressources.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "regles/ressources/identifiants.h"
#include "regles/ressources/semaines_par_place.h"

using enum TypeGenreRessource;

namespace {

bool EstUnePartie(const TypeRessource& ressource) { return ressource.Genre == TD || ressource.Genre == Option; }

}  // namespace

// Walks up from the held room and skips a relation of the room with itself. A group of rooms asked
// about itself therefore gives 0, unless another one holds it.
Cardinal TRequetesSalles::NumeroGroupeDeSalles(const TBaseXiCX& base, Cardinal salle) {
  for (const Cardinal numero :
       base.RelationRessources.FIndexParGenre2Ressource2Genre1EtRessource1.Egaux(Salle, salle, Salle)) {
    const Cardinal groupe = base.RelationRessources.Get(numero).NumeroRessource1;
    if (groupe != salle) return groupe;
  }
  return 0;
}

// Reads down from the group. The group's own number is taken out, otherwise NombreSallesDuGroupe
// would count it as one of its rooms.
TCardinalDynArray TRequetesSalles::ListeSallesDuGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe) {
  TCardinalDynArray salles = base.RelationRessources.FIndexParGenre1Ressource1Genre2EtRessource2.Extraire(
      &TypeRelationRessources::NumeroRessource2, Salle, groupe, Salle);
  std::erase(salles, groupe);
  return salles;
}

// Looks up the relation of each room again, so the relation of the group with itself stays out
// here too. The result is in order of relation numbers, not of rooms.
TCardinalDynArray TRequetesSalles::ListeRelationsSallesDuGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe) {
  return TriesSansDoublon(Convertis(ListeSallesDuGroupeDeSalles(base, groupe), [&](Cardinal salle) {
    return base.RelationRessources.NumeroArticleDeGenre1Ressource1Genre2EtRessource2(Salle, groupe, Salle, salle);
  }));
}

TCardinalDynArray TRequetesSalles::GroupesDeSalles(const TBaseXiCX& base, std::span<const TypeRessourceEx> ressources) {
  TCardinalDynArray groupes;
  for (const auto& [genre, numero] : ressources) {
    // The kind is tested first because the number of an entry of another kind need not be that of
    // a room.
    if (genre == TypeGenreRessourceEx::SalleEx && base.Ressource.EstUnGroupeDeSalles(numero)) groupes.push_back(numero);
  }
  return TriesSansDoublon(std::move(groupes));
}

Cardinal TSalle::NombreOccurrences(const TBaseXiCX& base, Cardinal salle) {
  const TypeRessource* ressource = base.Ressource.TryGet(salle);
  // An unknown number or a resource that is not a room counts for 0, which the callers must be
  // ready for.
  return ressource && ressource->Genre == Salle ? ressource->NombreSalles : 0;
}

TCardinalDynArray TGroupe::ListeComposantesDeGroupeNumero(const TBaseXiCX& base, Cardinal groupe) {
  TCardinalDynArray composantes;
  for (const TypeGenreRessource genre : {Classe, TD, Option}) {
    for (const Cardinal numero :
         base.RelationRessources.FIndexParGenre1Ressource1Genre2EtRessource2.Egaux(Groupe, groupe, genre)) {
      composantes.push_back(base.RelationRessources.Get(numero).NumeroRessource2);
    }
  }
  // The three kinds were read one after the other, so the numbers come in up to three sorted runs;
  // this puts them in one order, whatever the kind.
  std::ranges::sort(composantes);
  return composantes;
}

TypeRessourceExDynArray TGroupe::ListeComposantesExDeGroupeEx(const TBaseXiCX& base, TypeRessourceEx groupe) {
  if (groupe.Genre != TypeGenreRessourceEx::GroupeEx) return {};
  TypeRessourceExDynArray composantes;
  for (const Cardinal composante : ListeComposantesDeGroupeNumero(base, groupe.Numero)) {
    composantes.push_back(base.Ressource.GetRessourceEx(composante));
  }
  // The list came sorted by number; the extended resources are put in their own order, which may
  // differ.
  std::ranges::sort(composantes);
  return composantes;
}

// Gives 0 only when the resource is unknown or its relation yields none. Two resources belong
// together when their mothers are equal, so a caller that compares them should first make sure
// that both exist.
Cardinal TRequetesRessources::NumeroMere(const TBaseXiCX& base, Cardinal numero) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  if (!ressource) return 0;
  if (EstUnePartie(*ressource)) return base.RelationRessourcePartition.NumeroClasseMere(numero);
  const Cardinal groupe = ressource->Genre == Salle ? TRequetesSalles::NumeroGroupeDeSalles(base, numero) : 0;
  return groupe != 0 ? groupe : numero;
}

TCardinalDynArray TRequetesRessources::ListePartiesDeRessourceNumero(const TBaseXiCX& base, Cardinal numero,
                                                                     Parties parties) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  if (!ressource || ressource->Genre == Professeur) return {};
  const bool elargies = parties == Parties::Elargies;
  if (EstUnePartie(*ressource)) {
    TCardinalDynArray liste =
        ListeRessourcesLieesParLiensPartie(base, numero, elargies ? Meres::Toutes : Meres::LaMeme);
    // The linked parts never include the part itself, so putting it in front does not double it.
    liste.insert(liste.begin(), numero);
    return liste;
  }

  TCardinalDynArray liste;
  for (const Cardinal relation :
       base.RelationRessources.FIndexParGenre1Ressource1Genre2EtRessource2.Egaux(ressource->Genre, numero)) {
    const TypeRelationRessources& contenu = base.RelationRessources.Get(relation);
    // Keeps what lies below, which relies on the order of the values of TypeGenreRessource: a kind
    // that is held must come after the kind that holds it. Rooms need their own test, since a
    // group of rooms is itself a Salle and Salle > Salle is false.
    const bool dessous = contenu.GenreRessource2 > ressource->Genre || contenu.GenreRessource2 == Salle;
    if (dessous && contenu.NumeroRessource2 != numero) liste.push_back(contenu.NumeroRessource2);
  }
  if (elargies && ressource->Genre == Classe) {
    for (const Cardinal liee : base.LiensPartie.NumerosRessourcesLiees1ou2(numero)) {
      // Existence comes first: NumeroMere gives 0 for a missing resource, which would differ from
      // the class and let it into the list. Parts of the class itself are skipped because the
      // relations above have already given them.
      if (base.Ressource.Existe(liee) && NumeroMere(base, liee) != numero) liste.push_back(liee);
    }
  }
  return liste;
}

// Unlike ListePartiesDeRessourceNumero, the result is sorted by number, has no doubles and leaves
// out resources that no longer exist.
TCardinalDynArray TRequetesRessources::ListeComposantesDuGroupe(const TBaseXiCX& base, Cardinal groupe) {
  return RelationsEnRessources(base, ListeRelationsDesComposantesDuGroupe(base, groupe));
}

TCardinalDynArray TRequetesRessources::ListeRelationsDesComposantesDuGroupe(const TBaseXiCX& base, Cardinal groupe) {
  return Retenus(base.RelationRessources.NumerosArticlesDeRessource1Numero(groupe),
                 [&](Cardinal relation) { return base.RelationRessources.Get(relation).NumeroRessource2 != groupe; });
}

TCardinalDynArray TRequetesRessources::ListeRelationsRessourcesDeRessourceNumero(const TBaseXiCX& base,
                                                                                 Cardinal ressource) {
  TCardinalDynArray relations = base.RelationRessources.NumerosArticlesDeRessource1Numero(ressource);
  Prolonger(relations, base.RelationRessources.NumerosArticlesDeRessource2Numero(ressource));
  // A relation of the resource with itself is found from both ends, so the doubles have to go.
  return TriesSansDoublon(std::move(relations));
}

TCardinalDynArray TRequetesRessources::RelationsEnRessources(const TBaseXiCX& base,
                                                             const TCardinalDynArray& relations) {
  TCardinalDynArray ressources = Convertis(
      relations, [&](Cardinal relation) { return base.RelationRessources.NumeroRessourceDeRelation(relation); });
  std::erase_if(ressources, [&](Cardinal ressource) { return !base.Ressource.Existe(ressource); });
  return TriesSansDoublon(std::move(ressources));
}

Cardinal TRequetesRessources::NumeroRelationRessources(const TBaseXiCX& base, Cardinal contenant, Cardinal contenu) {
  // The kinds are part of the key, so both resources are read first. The holder goes first: with
  // the two swapped, the search is for another relation. The callers take 0 as no relation.
  return base.RelationRessources.NumeroArticleDeGenre1Ressource1Genre2EtRessource2(
      base.Ressource.Get(contenant).Genre, contenant, base.Ressource.Get(contenu).Genre, contenu);
}

bool TRequetesRessources::LaRessourceNumeroEstDansLeGroupeNumero(const TBaseXiCX& base, Cardinal ressource,
                                                                 Cardinal groupe) {
  // The relation is looked up before the kinds are tested, so both numbers must exist even when
  // the answer is no. A class held by something other than a Groupe does not count.
  return NumeroRelationRessources(base, groupe, ressource) != 0 && base.Ressource.Get(groupe).Genre == Groupe &&
         kClassesEtParties.Contient(base.Ressource.Get(ressource).Genre);
}

Integer NombreJoursOuvres(const TBaseXiCX& base) {
  return static_cast<Integer>(base.ParametresTemps->JoursOuvres.Count());
}

// Five open days give 10 half-days.
Integer NombreDemiJoursOuvres(const TBaseXiCX& base) { return 2 * NombreJoursOuvres(base); }

TypeDomaine TRequetesDisponibilite::DomaineRessourceTotalementIndisponible(const TBaseXiCX& base, Cardinal ressource) {
  // A week remains only if it is refused at each place of the week; one place left open is enough
  // to take it out.
  return SemainesRefusees(base, ressource).Partout();
}

Cardinal NumeroClasseDeRessource(const TBaseXiCX& base, Cardinal numero) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  if (!ressource || (ressource->Genre != Classe && !EstUnePartie(*ressource))) return 0;
  // For a class NumeroMere gives the class itself, so the parts and their class end on the same
  // number.
  return TRequetesRessources::NumeroMere(base, numero);
}

TCardinalDynArray ListeRessourcesDeGenreContenantRessource(const TBaseXiCX& base, Cardinal numero,
                                                           TypeGenreRessource genre) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  if (!ressource) return {};
  // The resource's own kind is part of the key, hence the need to read it before the search.
  return base.RelationRessources.FIndexParGenre2Ressource2Genre1EtRessource1.Extraire(
      &TypeRelationRessources::NumeroRessource1, ressource->Genre, numero, genre);
}

TCardinalDynArray ListeRessourcesLieesParLiensPartie(const TBaseXiCX& base, Cardinal ressource, Meres meres) {
  TCardinalDynArray liees = base.LiensPartie.NumerosRessource2sDeRessource1Numero(ressource);
  for (const Cardinal liee : base.LiensPartie.NumerosRessource1sDeRessource2Numero(ressource)) liees.push_back(liee);

  // Taken once, before the filter, as it is the same for each link.
  const Cardinal mere = TRequetesRessources::NumeroMere(base, ressource);
  std::erase_if(liees, [&](Cardinal liee) {
    if (liee == ressource || !base.Ressource.Existe(liee)) return true;
    if (meres == Meres::Toutes) return false;
    // The two tests must agree for a link to stay. With mother 12 against 15, the first is false:
    // LaMeme gives false != true and the link goes, UneAutre gives false != false and it stays.
    return (TRequetesRessources::NumeroMere(base, liee) == mere) != (meres == Meres::LaMeme);
  });
  return liees;
}

TCardinalDynArray ListeRessourcesDuGenreParNom(const TBaseXiCX& base, TypeGenreRessource genre) {
  TCardinalDynArray ressources = ParcourirRessourcesDuGenre(base, genre);
  // ParcourirRessourcesDuGenre keeps the empty article of the kind; it is removed here so that
  // callers get real resources only.
  std::erase(ressources, base.Ressource.GetNumeroArticleVide(genre));
  return ressources;
}

TCardinalDynArray ListeRessourcesDuGenreParCode(const TBaseXiCX& base, TypeGenreRessource genre) {
  TCardinalDynArray ressources = base.Ressource.FIndexParGenreEtCodeEtNom.Lister(genre);
  std::erase(ressources, base.Ressource.GetNumeroArticleVide(genre));
  return ressources;
}

TCardinalDynArray ParcourirRessourcesDuGenre(const TBaseXiCX& base, TypeGenreRessource genre) {
  return base.Ressource.FIndexParGenreNomEtCode.Lister(genre);
}

Cardinal PremiereRessourceDuGenre(const TBaseXiCX& base, TypeGenreRessource genre) {
  return base.Ressource.FIndexParGenreNomEtCode.Trouver(genre);
}

Cardinal NombreRessourcesDuGenre(const TBaseXiCX& base, TypeGenreRessource genre) {
  return base.Ressource.FIndexParGenreNomEtCode.Compter(genre);
}

TCardinalDynArray MatieresDesCoursDeRessource(const TBaseXiCX& base, Cardinal ressource) {
  TCardinalDynArray matieres;
  for (const Visite& visite : CoursDeRessource(base, ressource, TypeDomaine::Complet())) {
    matieres.push_back(base.Cours.Get(visite.Cours).NumeroMatiere);
  }
  // Several courses may share a subject; each subject is kept once, in order of number.
  return TriesSansDoublon(std::move(matieres));
}

Cardinal RessourceDuGenreParIdentifiant(const TBaseXiCX& base, TypeGenreRessource genre, std::string_view identifiant) {
  // The index supplies the candidates for the kind and login; the field itself is passed along so
  // that the exact spelling can settle which one is meant.
  return AvecCetIdentifiant(base.Ressource, base.Ressource.FIndexParGenreEtIdentifiant.Egaux(genre, identifiant),
                            &TypeRessource::Identifiant, identifiant);
}

Cardinal ProfesseurParIdentifiantCAS(const TBaseXiCX& base, std::string_view identifiant) {
  return AvecCetIdentifiant(base.Ressource,
                            base.Ressource.FIndexParGenreEtIdentifiantCAS.Egaux(Professeur, identifiant),
                            &TypeRessource::IdentifiantCAS, identifiant);
}
