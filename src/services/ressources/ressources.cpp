/*
 * Assembles the common service of all resources and holds the checks that the other operations
 * share: rights by kind, kind of an article, protection, and uniqueness of names. Definir calls
 * one function per theme, each filling its own operations in s. The checks return normally or
 * throw, so callers place them before their writes. RecrireRessourceUnique joins the uniqueness
 * test and the writing of an article.
 */
#include "services/ressources/ressources.h"

#include "domaine/ressources/relation_ressource_partition.h"
#include "regles/droits/protections.h"

void Definir(IServiceRessource& s, TServiceCX& c) {
  DefinirCreationDesRessources(s, c);
  DefinirSuppressionDesRessources(s, c);
  DefinirProprietesDesRessources(s, c);
  DefinirRelationsDesRessources(s, c);
  DefinirPartitionsDesRessources(s, c);
  DefinirLiensDesRessources(s, c);
  DefinirMatieresDesRessources(s, c);
  DefinirLibellesDesClasses(s, c);
  DefinirProtectionsDesRessources(s, c);
  DefinirDisponibilitesDesRessources(s, c);
}

bool ALeDroitDuGenre(const TServiceCX& c, Geste geste, TypeGenreRessource genre) {
  using enum TypeDroit;
  const auto parmi = [&](std::array<TypeDroit, 3> droits) {
    // The gesture serves as an index, so each list below must keep the order of Geste: creation 0,
    // modification 1, deletion 2. For an Option, Geste::Modification picks ModificationDeTD.
    return c.ALeDroit(droits[static_cast<std::size_t>(geste)]);
  };
  switch (genre) {
    case TypeGenreRessource::Professeur:
      return parmi({CreationDeProf, ModificationDeProf, SuppressionDeProf});
    case TypeGenreRessource::Classe:
      return parmi({CreationDeDiplome, ModificationDeDiplome, SuppressionDeDiplome});
    case TypeGenreRessource::TD:
    // Options have no rights of their own and share those of the TD.
    case TypeGenreRessource::Option:
      return parmi({CreationDeTD, ModificationDeTD, SuppressionDeTD});
    case TypeGenreRessource::Salle:
      return parmi({CreationDeSalle, ModificationDeSalle, SuppressionDeSalle});
    case TypeGenreRessource::Groupe:
      break;
  }
  return true;
}

void ExigerDroitDuGenre(const TServiceCX& c, Geste geste, TypeGenreRessource genre) {
  if (!ALeDroitDuGenre(c, geste, genre)) Refuser<TResultatBaseDroitsInsuffisants>();
}

TypeGenreRessource VerifierGenre(const TXiRessource& ressources, Cardinal numero, TypeListeGenreRessource genres) {
  const TypeGenreRessource genre = ressources.Get(numero).Genre;
  VerifierContexte(genres.Contient(genre));
  return genre;
}

TypeGenreRessource VerifierModifiableDuGenre(const TXiRessource& ressources, Cardinal numero,
                                             TypeListeGenreRessource genres) {
  // An article that cannot be modified is refused first, whatever its kind.
  VerifierModifiable(ressources, numero);
  return VerifierGenre(ressources, numero, genres);
}

void VerifierSalleSimple(const TXiRessource& ressources, Cardinal numero) {
  VerifierGenre(ressources, numero, {TypeGenreRessource::Salle});
  // The kind alone does not settle it: groups of rooms and the empty article also have the kind
  // Salle.
  VerifierContexte(!ressources.EstUnGroupeDeSalles(numero) && !ressources.EstUnNumeroArticleVide(numero));
}

void ExigerRessourceNonProtegee(const TServiceCX& c, Cardinal ressource) {
  // The answer depends on the connected user: the same resource may be open to one and closed to
  // another.
  if (RessourceEstProtegeePourUtilisateurConnecte(c.Base, c.Utilisateur, ressource)) {
    Refuser<TResultatBaseArticleProtege>();
  }
}

bool EstRessourceUniqueDansPartition(const TBaseXiCX& base, const TypeRessource& ressource, Cardinal partition,
                                     Cardinal sauf) {
  const auto estHomonyme = [&](Cardinal numero) {
    // Lets an article be compared with the others without meeting itself. The default 0 is for a
    // resource that does not exist yet.
    if (numero == sauf) return false;
    const TypeRessource& autre = base.Ressource.Get(numero);  // the index ignores letter case
    // The exact comparison is needed after the index: "Salle A" and "salle a" are both candidates
    // but not namesakes. The partition must match too, so with partition 0 a resource that sits in
    // a partition does not count.
    return autre.Nom == ressource.Nom && autre.Prenom == ressource.Prenom && autre.Code == ressource.Code &&
           base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(numero) == partition;
  };
  // Every class may have its "TD 1": a part is sought among the few of its partition.
  if (partition != 0) {
    // The list of a partition mixes kinds, so the kind is tested here; on the other path it is
    // part of the index key.
    return std::ranges::none_of(
        base.RelationRessourcePartition.ListeRessourcesDePartitionNumero(partition),
        [&](Cardinal partie) { return base.Ressource.Get(partie).Genre == ressource.Genre && estHomonyme(partie); });
  }
  const PlageArticles candidats = base.Ressource.FIndexParGenreEtNomEtPrenomEtCode.Egaux(
      ressource.Genre, ressource.Nom, ressource.Prenom, ressource.Code);
  return std::none_of(candidats.begin(), candidats.end(), estHomonyme);
}

void RecrireRessourceUnique(TBaseXiCX& base, Cardinal numero, const TypeRessource& ressource) {
  // The partition is the one that the resource has now, as the article itself does not carry it.
  const Cardinal partition = base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(numero);
  // Passing numero as the exception is what allows a rewrite that leaves the names as they are.
  if (!EstRessourceUniqueDansPartition(base, ressource, partition, numero)) {
    Refuser<TResultatBaseCreationImpossible>(&base.Ressource);
  }
  base.Ressource.ModifierCS(numero, ressource);
}
