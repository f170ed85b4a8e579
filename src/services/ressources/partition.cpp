/*
 * Creates, copies, renames, empties and deletes the partitions of a class, and puts parts into
 * them. A partition belongs to one class through NumeroClasse, and its parts are tied to it by
 * articles of RelationRessourcePartition. Colours are shared out over all the partitions of a
 * class together, so creating or deleting one is followed by a new distribution. The operations on
 * several classes run one function per class through DansChaqueClasse.
 */
#include "domaine/ressources/partition.h"

#include "domaine/ressources/relation_ressource_partition.h"
#include "plateforme/textes.h"
#include "regles/ressources/classes.h"
#include "regles/ressources/ressources.h"
#include "services/interfaces/ressources/publics.h"
#include "services/ressources/ressources.h"

namespace {

// Refuses a number that is not a modifiable class before anything is written.
Cardinal CreerPartition(TBaseXiCX& base, const std::string& nom, Cardinal classe) {
  VerifierModifiableDuGenre(base.Ressource, classe, {TypeGenreRessource::Classe});
  const Cardinal numero = base.Partition.Creer([&](TypePartition& partition) {
    partition.Nom = nom;
    partition.NumeroClasse = classe;
  });
  // Has to come after the creation, so that the new partition gets its colour with the others.
  AttribuerCouleursPartitionsDeClasse(base, classe);
  return numero;
}

// "Groupes", else "Groupes2", "Groupes3"... A class has one partition without a name: that one serves.
Cardinal PartitionPourLaCopie(TBaseXiCX& base, const std::string& nom, Cardinal classe) {
  std::string candidat = nom;
  // The loop goes on while the class already has a partition called candidat; 0 means that the
  // name is free.
  for (Cardinal rang = 2; const Cardinal presente = base.Partition.NumeroArticleDeClasseEtNom(classe, candidat);
       ++rang) {
    if (nom.empty()) return presente;
    const std::string chiffres = std::to_string(rang);
    // Each try starts again from nom, so "Groupes2" is followed by "Groupes3" and not by
    // "Groupes23". The stem is shortened to leave room for the digits: 30 - 1 = 29 up to rank 9,
    // 30 - 2 = 28 from rank 10.
    candidat = std::string(CouperUtf16(nom, kTailleNomFabrique - chiffres.size())) + chiffres;
  }
  return CreerPartition(base, candidat, classe);
}

Cardinal DupliquerPartition(TServiceCX& c, Cardinal originale, Cardinal classe) {
  c.Base.Ressource.VerifierReference(classe, false);
  const Cardinal copie = PartitionPourLaCopie(c.Base, c.Base.Partition.Get(originale).Nom, classe);
  for (const Cardinal partie : c.Base.RelationRessourcePartition.ListeRessourcesDePartitionNumero(originale)) {
    Cardinal creee = 0;
    // The number of each new part is not kept: the caller only gets that of the partition.
    c.Acceder<IServiceRessource>().Dupliquer(partie, copie, creee);
  }
  return copie;
}

template <typename Element>
IResultat DansChaqueClasse(TServiceCX& c, const TCardinalDynArray& classes, TypeOptionOperationTableau option,
                           Element element) {
  return ToutOuRienSiAnnulation(c, option, [&] {
    return c.Tableau<TResultatBaseSuppressionTableauPartielle>(c.Base.Ressource, classes, option, element);
  });
}

}  // namespace

// That of the options is only emptied, unless the class goes too.
void SupprimerPartition(TServiceCX& c, Cardinal partition, bool avecLaClasse) {
  TBaseXiCX& base = c.Base;
  // Read before the deletions. An empty name alone keeps the partition; with avecLaClasse it goes
  // whatever its name.
  const bool reste = !avecLaClasse && base.Partition.Get(partition).Nom.empty();
  // The parts go first, while the partition that lists them still exists.
  c.Tableau<TResultatBaseSuppressionTableauPartielle>(
      base.Ressource, base.RelationRessourcePartition.ListeRessourcesDePartitionNumero(partition), kAnnulerSiErreur,
      [&](Cardinal partie) { SupprimerRessource(c, partie); });
  if (!reste) base.Partition.DetruireCS(partition);
}

void AjouterRessourceAPartition(TBaseXiCX& base, Cardinal partie, Cardinal partition) {
  // Both numbers are checked first, so that a missing one is reported against its own table.
  if (!base.Ressource.Existe(partie)) Refuser<TResultatBaseArticleInexistant>(&base.Ressource);
  if (!base.Partition.Existe(partition)) Refuser<TResultatBaseArticleInexistant>(&base.Partition);
  VerifierModifiableDuGenre(base.Ressource, partie,
                            kParties);  // one that stands for none would keep its class for ever
  base.RelationRessourcePartition.Creer([&](TypeRelationRessourcePartition& appartenance) {
    appartenance.NumeroRessource = partie;
    appartenance.NumeroPartition = partition;
  });
}

void AttribuerCouleursPartitionsDeClasse(TBaseXiCX& base, Cardinal classe) {
  for (const auto& [partition, couleur] : CouleursPartitionsDeClasse(base, classe)) {
    Champ(base.Partition, &TypePartition::CouleurParties)(partition, couleur);
  }
}

void DefinirPartitionsDesRessources(IServiceRessource& s, TServiceCX& c) {
  s.AjouterPartitionsAuxRessources = [&c](const TCardinalDynArray& parties, const TCardinalDynArray& partitions,
                                          TypeOptionOperationTableau option) {
    VerifierContexte(parties.size() == partitions.size());
    auto partition = partitions.begin();
    return ToutOuRienSiAnnulation(c, option, [&] {
      // The two lists are paired by position: parts 7, 8 with partitions 3, 4 give 7 in 3 and 8 in
      // 4. The iterator moves on before the call, so a part that fails still uses up its partition
      // and the next pairs stay aligned. This needs the lambda to be called once per part, in
      // order.
      return c.Tableau(c.Base.Ressource, parties, option,
                       [&](Cardinal partie) { AjouterRessourceAPartition(c.Base, partie, *partition++); });
    });
  };
}

void Definir(IServicePartition& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.Creer = [&base](const std::string& nom, Cardinal classe, Cardinal& creee) {
    creee = CreerPartition(base, nom, classe);
  };
  s.CreerPourTableauClasse = [&](const std::string& nom, const TCardinalDynArray& classes,
                                 TypeOptionOperationTableau option) {
    return DansChaqueClasse(c, classes, option, [&](Cardinal classe) { CreerPartition(base, nom, classe); });
  };
  s.DupliquerPourLaClasseNumero = [&c](Cardinal originale, Cardinal classe, Cardinal& creee) {
    creee = DupliquerPartition(c, originale, classe);
  };
  s.ModifierNom = Champ(base.Partition, &TypePartition::Nom);
  s.ModifierNomPourTableauClasses = [&](const TCardinalDynArray& classes, const std::string& ancien,
                                        const std::string& nouveau, TypeOptionOperationTableau option) {
    return DansChaqueClasse(c, classes, option, [&](Cardinal classe) {
      const Cardinal partition = base.Partition.NumeroArticleDeClasseEtNom(classe, ancien);
      // A class without a partition of the old name counts as a failure, not as nothing to do.
      if (partition == 0) Refuser<TResultatBaseArticleInexistant>(&base.Partition);
      s.ModifierNom(partition, nouveau);
    });
  };
  s.Supprimer = [&](Cardinal partition, bool avecLaClasse) {
    // The class is read now because the partition may no longer exist when the colours are given
    // again.
    const Cardinal classe = base.Partition.Get(partition).NumeroClasse;
    SupprimerPartition(c, partition, avecLaClasse);
    AttribuerCouleursPartitionsDeClasse(base, classe);
  };
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
