/*
 * Deletes resources through the services and checks what goes with them, what refuses the deletion
 * and what is merely emptied or cleared. Each test creates a few rows with the helpers of the
 * fixture, calls Supprimer or SupprimerTableau, then reads the base again. The widest check
 * compares the number of articles per table before and after, so a row left behind shows up under
 * the name of its table. A derived fixture then repeats the deletion over the ready-made content
 * of a school.
 */
#include "tests/services/ressources/banc_ressources.h"

namespace {

using testing::HasSubstr;
using testing::StartsWith;

struct SuppressionDeRessource : BancRessources {
  using BancRessources::BancRessources;
  // Keyed by class name, so two inventories compare as whole maps and a difference names the table
  // concerned.
  std::map<std::string, Cardinal> inventaire() const {
    std::map<std::string, Cardinal> nombres;
    for (const auto& table : base.Tables()) nombres[table->NomClasse()] = table->NombreArticles();
    return nombres;
  }
};

TEST_F(SuppressionDeRessource, EverythingThatWasAttachedGoesAlong) {
  const Cardinal groupe = cree(Groupe, "G"), etudiant = eleve({}), m = matiere("Droit");
  const Cardinal anne = base.CopieUtilisateur.Creer([](auto& r) { r.Nom = "Anne"; });
  // Taken once the group, the student, the subject and the user exist, since those four must
  // survive. Whatever is created below has to be gone for the two maps to be equal.
  const auto avant = inventaire();

  const Cardinal classe = cree(Classe, "L1"), a = cree(TD, "A", partition(classe, "TP"));
  const Cardinal martin = cree(Professeur, "Martin"), salle = cree(Salle, "B1"), lot = groupeDeSalles("B", 2, {salle});
  cree(TD, "X", partition(classe, "Langues")), cree(Option, "Latin", partition(classe, ""));
  // The kind written in the link is read from the resource itself, so the row agrees with the
  // class as well as with its TD.
  for (const Cardinal r : {classe, a}) {
    base.RelationRessourceEleve.Creer([&](auto& l) {
      l.GenreRessource = lue(r).Genre;
      l.NumeroRessource = r;
      l.NumeroEleve = etudiant;
    });
  }
  service<IServiceGroupe>().AjouterComposante(classe, groupe);
  ressources.MettreAJourEffectifCalcule(classe);
  professeurs.AjouterDiplomePreferentielTableau({martin}, a, kAnnulerSiErreur);
  const Cardinal programme = base.Programme.Creer([&](auto& p) {
    p.Nom = "P";
    p.NoRessource = martin;
  });
  base.RelationProgrammeRessource.Creer([&](auto& l) {
    l.NumeroProgramme = programme;
    l.NumeroMatiere = m;
    l.NumeroRessource = a;
    l.IdentRPR = 1;
  });
  for (const Cardinal r : {classe, martin}) ressources.AjouterMatiere(r, m, lue(r).Genre, sortie, 0);
  for (const Cardinal r : {classe, a, martin, lot}) ressources.AjouterDisponibilite(r, 0, 1, kAnnee, GRVoeu);
  ressources.AjouterProtectionsAuTableau({salle}, {}, {anne}, kAnnulerSiErreur);
  professeurs.EnleverQuotites(martin);

  // One student attends the only component of the group, hence 1. After the deletion the group
  // must be back at 0 without a further call to recompute it.
  EXPECT_EQ(lue(groupe).EffectifCalcule, 1u);
  // X and Latin are not in the list, so they have to go with the class. The TD is listed after its
  // class and the room after its group; an element that has already gone by its turn must not
  // count as an error. With OOT_ContinuerSiErreur, refusals would appear in this text.
  EXPECT_EQ(TexteComplet(ressources.SupprimerTableau({classe, a, martin, lot, salle}, OOT_ContinuerSiErreur)), "");
  EXPECT_EQ(inventaire(), avant);
  EXPECT_EQ(lue(groupe).EffectifCalcule, 0u);
}

TEST_F(SuppressionDeRessource, ARefusalHasDestroyedNothing) {
  const Cardinal classe = cree(Classe, "L1"), salle = cree(Salle, "B1"), autre = cree(Classe, "L2");
  cree(Option, "Latin", partition(classe, ""));
  // The course is given to the TD, not to the class, and still it prevents the deletion of the
  // class.
  cours(0, 2, {cree(TD, "A", partition(classe, "TP"))});
  EXPECT_THAT(refuse(ressources.Supprimer, classe), StartsWith("Suppression impossible"));
  base.Programme.Creer([&](auto& p) {
    p.Nom = "P";
    p.NoRessource = salle;
  });  // only the table sees this one
  EXPECT_THAT(refuse(ressources.Supprimer, salle), StartsWith("Suppression impossible"));
  EXPECT_THAT(refuse(ressources.Supprimer, base.Ressource.GetNumeroArticleVide(Salle)), HasSubstr("par défaut"));
  eleve({autre});
  // Nothing uses this class but a student, and the deletion has to alter that student's
  // attachments. Without the right to modify students it is therefore refused.
  utilisateur.Refuses = {TypeDroit::ModificationDeEleve};
  EXPECT_THAT(refuse(ressources.Supprimer, autre), HasSubstr(kSansLeDroit));
}

TEST_F(SuppressionDeRessource, ACourseForgetsTheResourceThatKeptItOut) {
  const Cardinal salle = cree(Salle, "B1"), seance = cours(0, 2, {cree(Classe, "L1")});
  // The course does not use the room, it merely names it as the cause of a failure. That mention
  // does not block the deletion and is reset to 0.
  base.Cours.Modifier(seance, [&](TypeCours& c) { c.NumeroRessourceEchec = salle; });
  ressources.Supprimer(salle);
  EXPECT_EQ(base.Cours.Get(seance).NumeroRessourceEchec, 0u);
}

TEST_F(SuppressionDeRessource, ThePartitionOfTheOptionsIsOnlyEmptied) {
  const Cardinal classe = cree(Classe, "L1"), options = partition(classe, ""), tp = partition(classe, "TP");
  const Cardinal latin = cree(Option, "Latin", options);
  // The partition with the empty name is the one that holds the options. Asked to delete both, the
  // service removes tp, but takes only the contents of the other: latin disappears and the row of
  // options stays.
  service<IServicePartition>().SupprimerTableau({options, tp}, false, kAnnulerSiErreur);
  EXPECT_FALSE(base.Ressource.Existe(latin));
  EXPECT_THAT(base.Partition.NumerosArticlesDeClasseNumero(classe), testing::ElementsAre(options));
}

TEST_F(SuppressionDeRessource, ThePartThatStandsForNoneCannotTieAClassDown) {
  const Cardinal classe = cree(Classe, "L1"), vide = base.Ressource.GetNumeroArticleVide(TD);
  // The default TD is refused as a part of the class. The class can then be deleted normally,
  // which the empty text of the last line shows.
  EXPECT_THAT(refuse(ressources.AjouterPartitionsAuxRessources, TCardinalDynArray{vide},
                     TCardinalDynArray{partition(classe, "TP")}, kAnnulerSiErreur),
              HasSubstr("par défaut"));
  EXPECT_EQ(refuse(ressources.Supprimer, classe), "");
}

TEST_F(SuppressionDeRessource, AGroupLeavesTheFamilyThatAnOldBaseGaveIt) {
  const Cardinal groupe = cree(Groupe, "G"), famille = base.Famille.Creer([](auto&f) { f.Nom = "Niveau"; });
  const Cardinal sousFamille = base.SousFamille.Creer([&](auto& s) { s.NumeroFamille = famille; });
  base.RelationFamille.Creer([&](auto& r) {
    r.NumeroFamille = famille;
    r.NumeroSousFamille = sousFamille;
    r.NumeroElement = groupe;
    r.GenreFamille = GF_Classes;
  });
  EXPECT_EQ(refuse(ressources.Supprimer, groupe), "");
}

TEST_F(SuppressionDeRessource, ThePartitionsThatStayAlternateAgain) {
  const Cardinal classe = cree(Classe, "L1"), a = partition(classe, "A"), b = partition(classe, "B");
  const Cardinal derniere = partition(classe, "C"), td = cree(TD, "1", a);
  cree(TD, "2", b), cree(TD, "3", derniere);
  ressources.Supprimer(td);
  // The two expected colours differ, so a partition that stays must be recoloured when b goes,
  // although nothing in it has changed.
  EXPECT_EQ(base.Partition.Get(derniere).CouleurParties, TColor{0x800080});
  service<IServicePartition>().Supprimer(b, false);
  EXPECT_EQ(base.Partition.Get(derniere).CouleurParties, TColor{0x808000});
}

struct SuppressionDansLEcole : SuppressionDeRessource {
  SuppressionDansLEcole() : SuppressionDeRessource(Contenu::PetiteEcole) {}
};

TEST_F(SuppressionDansLEcole, OnceCoursesAndRequestsLetGoEveryResourceCanBeDeleted) {
  // Rows that would hold resources back are removed first, each table in its own committed
  // transaction. The details of the requests are emptied before the requests themselves.
  for (TXiClientServeur_* table : std::initializer_list<TXiClientServeur_*>{
           &base.RelationCours, &base.DemandeReservationRessource, &base.DemandeReservationDestinataire,
           &base.DemandeReservationSousFamille, &base.DemandeReservation}) {
    const auto transaction = base.CreerTransaction(false);
    for (const Cardinal numero : table->NumerosArticles()) table->DetruireCS(numero);
    transaction->Commit();
  }
  TCardinalDynArray toutes = base.Ressource.NumerosArticles();
  // Default articles refuse to be deleted, so they are taken out of the list; they are the 6 that
  // remain at the end.
  std::erase_if(toutes, [&](Cardinal numero) { return base.Ressource.EstUnNumeroArticleVide(numero); });
  EXPECT_EQ(TexteComplet(ressources.SupprimerTableau(toutes, OOT_ContinuerSiErreur)), "");
  EXPECT_EQ(base.Ressource.NombreArticles(), 6u);
}

}  // namespace
