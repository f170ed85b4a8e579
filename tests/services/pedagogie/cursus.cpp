/*
 * Exercises the building of a cursus from modules, compulsory subjects and subjects to choose
 * under a label, then its assignment to classes. A subject or label can reach a cursus directly or
 * through a module, so the uniqueness checks have to look across the links in both directions.
 * Other tests follow what depends on a cursus: labels, copies, hours, assignments to classes and
 * their personalisations. They compare the number of articles in the tables before and after, so a
 * row left behind or deleted twice shows up. The articles the fixture and the tests create are
 * often named by plain numbers such as 1 or 2, so the order of creation matters.
 */
#include "services/interfaces/pedagogie/cursus.h"

#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/pedagogie/matiere.h"
#include "services/interfaces/pedagogie/matiere_cursus.h"
#include "tests/services/creations.h"

namespace {

using enum TypeGenreApport;
constexpr char kMatiereEnDouble[] = "Le cursus contient déjà au moins une matière de ce module";
constexpr char kLibelleEnDouble[] = "Le libellé existe déjà dans les cursus liés";

// The service references must stay declared before the numbers: members are initialised in the
// order of declaration, and l1, l2 and module are created through cursus and modules.
struct ServiceCursus : BancDeCreations {
  Cardinal matiere(const std::string& nom) { return Cree(service<IServiceMatiere>().Creer, nom, nom); }
  // The genre says whether element is the number of a cursus or of a module.
  Cardinal obligatoire(Cardinal matiere, TypeGenreApport genre, Cardinal element) {
    return Cree(apports.CreerPourLElementDuGenre, matiere, genre, element, NA_Obligatoire, 2.0, 0u);
  }
  // Adds each subject to each element under one label. The result is nullptr when nothing failed.
  IResultat auChoix(const TCardinalDynArray& matieres, TypeGenreApport genre, const TCardinalDynArray& elements,
                    const std::string& libelle) {
    return distant<IServiceMatiereCursus>().AjouterMatieresPourElementsDuGenre(matieres, genre, elements, NA_AuChoix,
                                                                               libelle, 1, OOT_ContinuerSiErreur);
  }
  // Writes the class straight into the base so that its calendar is set from the start; 0 means no
  // calendar.
  Cardinal classeAuCalendrier(const std::string& nom, Cardinal calendrier) {
    return base.Ressource.Creer(TypeGenreRessource::Classe, [&](auto& r) {
      r.Nom = nom;
      r.NumeroCalendrier = calendrier;
    });
  }

  const IServiceCursus& cursus = service<IServiceCursus>();
  const IServiceModule& modules = service<IServiceModule>();
  const IServiceMatiereCursus& apports = service<IServiceMatiereCursus>();
  const IServiceRessourceCursus& suivis = service<IServiceRessourceCursus>();
  const Cardinal l1 = Cree(cursus.Creer, "L1", "a"), l2 = Cree(cursus.Creer, "L2", "b"),
                 module = Cree(modules.Creer, "M");
  const Cardinal maths = matiere("Maths"), grec = matiere("Grec"), latin = matiere("Latin");
  const Cardinal type = base.TypologieCours.NumerosArticles().back();
  const Cardinal calendrier = base.Calendrier.NumerosArticles().back();
};

TEST_F(ServiceCursus, NoSubjectAndNoLabelStandsTwiceInOne) {
  obligatoire(maths, ApportCursus, l1), obligatoire(maths, ApportModule, module);
  // Creates label 1 in the module and label 2 in l2. They differ only in case, which is enough to
  // clash.
  auChoix({grec}, ApportModule, {module}, "Langue"), auChoix({latin}, ApportCursus, {l2}, "LANGUE");
  // The module brings Maths, which l1 already has; for l2 the obstacle is the label.
  EXPECT_EQ(refuse(cursus.AjouterModule, l1, module, sortie), kMatiereEnDouble);
  EXPECT_EQ(refuse(cursus.AjouterModule, l2, module, sortie), kLibelleEnDouble);
  // Renaming label 2 removes the clash for l2, so of the two cursus in the next call only l1 still
  // fails, because of Maths.
  apports.ModifierLibelles({2}, "Option", ApportCursus, kAnnulerSiErreur);
  EXPECT_THAT(EchecsDe(cursus.AjouterModulesAuxCursus({l1, l2}, {module}, OOT_ContinuerSiErreur)),
              testing::ElementsAre(l1));
  // l2 now contains the module and has Latin of its own. Adding Latin to the module would give it
  // to l2 twice, so a change to a module must be checked against each cursus that uses it.
  EXPECT_EQ(refuse(apports.CreerPourLElementDuGenre, latin, ApportModule, module, NA_Obligatoire, 0, 0, sortie),
            kMatiereEnDouble);
  // The same holds for labels: renaming the module's label to "option" meets the "Option" of l2.
  EXPECT_THAT(refuse(apports.ModifierLibelles, TCardinalDynArray{1}, "option", ApportModule, OOT_ContinuerSiErreur),
              testing::HasSubstr(kLibelleEnDouble));
  // Now the check runs from the cursus towards its module: "Langue" is taken there. With the free
  // label "Vide", it is Maths, already in the module, that is refused.
  EXPECT_EQ(refus([&] { return auChoix({maths}, ApportCursus, {l2}, "Langue"); }), kLibelleEnDouble);
  EXPECT_THAT(refus([&] { return auChoix({maths}, ApportCursus, {l2}, "Vide"); }),
              testing::HasSubstr(kMatiereEnDouble));
}

TEST_F(ServiceCursus, ALabelGoesWithItsLastSubject) {
  EXPECT_EQ(auChoix({grec, latin}, ApportCursus, {l1, l2}, "Langue"), nullptr);
  // One label per cursus, not per subject: label 1 for l1 and label 2 for l2, each with Greek and
  // Latin.
  EXPECT_EQ(base.LibelleMatiereCursus.NombreArticles(), 2u);
  EXPECT_EQ(apports.AjouterMatieresAuxLibelles({maths}, ApportCursus, {2}, OOT_ContinuerSiErreur), nullptr);
  apports.SupprimerApportDeLElementDuGenreEtMatiere(l1, ApportCursus, grec);
  // Latin still uses label 1, so it stays until that subject goes too.
  EXPECT_TRUE(base.LibelleMatiereCursus.Existe(1));
  apports.SupprimerApportDeLElementDuGenreEtMatiere(l1, ApportCursus, latin);
  EXPECT_FALSE(base.LibelleMatiereCursus.Existe(1));
  Cardinal echecs = 0;
  // Subjects 98 and 99 do not exist and label 1 is already gone. The result is nullptr even so,
  // and the failures are told only by the counter. Label 2 takes its three remaining subjects with
  // it.
  EXPECT_EQ(apports.SupprimerMatieresDuCursus({98, 99}, {1, 2}, OOT_ContinuerSiErreur, echecs), nullptr);
  EXPECT_EQ(echecs, 2u);
  EXPECT_EQ(base.MatiereCursus.NombreArticles() + base.LibelleMatiereCursus.NombreArticles(), 0u);
}

TEST_F(ServiceCursus, ACopyHasItsOwnSubjectsAndAFreeName) {
  auChoix({grec, latin}, ApportCursus, {l1}, "Langue");
  Cree(apports.ModifierQuotite, 1u, type, 300);
  Cree(cursus.AjouterModule, l1, module);
  const Cardinal famille = Cree(service<IServiceFamille>().Creer, TypeGenresFamilles{GF_Cursus}, "Cycle");
  Cree(service<IServiceFamille>().AjouterSousFamilleAElement,
       Cree(service<IServiceSousFamille>().Creer, "Licence", famille), GF_Cursus, l1);
  TCardinalDynArray copies;
  // The same cursus is given twice, so the second copy must find a name other than the one just
  // taken by the first.
  EXPECT_EQ(distant<IServiceCursus>().DupliquerTableau({l1, l1}, copies, kAnnulerSiErreur), nullptr);
  ASSERT_EQ(copies.size(), 2u);
  EXPECT_EQ(base.Cursus.Get(copies[0]).Libelle + '|' + base.Cursus.Get(copies[1]).Libelle,
            "L1 - Copie de|L1 - Copie de  (2)");
  const auto comptes = [&] {
    return std::array{base.MatiereCursus.NombreArticles(), base.LibelleMatiereCursus.NombreArticles(),
                      base.ApportCursus.NombreArticles(), base.RelationCursusModule.NombreArticles(),
                      base.RelationFamille.NombreArticles()};
  };
  // The original has two subjects, one label, one ApportCursus article, one module link and one
  // family link. Two copies triple each figure, which shows that the copies share none of these
  // rows with the original.
  EXPECT_THAT(comptes(), testing::ElementsAre(6, 3, 3, 3, 3));
  EXPECT_EQ(refuse(modules.Supprimer, module), "Suppression impossible");
  EXPECT_EQ(cursus.SupprimerTableau(copies, kAnnulerSiErreur), nullptr);
  // Deleting the copies must bring back the starting figures and leave the rows of l1 alone.
  EXPECT_THAT(comptes(), testing::ElementsAre(2, 1, 1, 1, 1));
}

TEST_F(ServiceCursus, RemovingFromSeveralDeletesEachSubjectOnce) {
  cursus.AjouterModulesAuxCursus({l1, l2}, {module}, kAnnulerSiErreur);
  auChoix({grec}, ApportCursus, {l1}, "Langue");
  const TCardinalDynArray matieres = {obligatoire(maths, ApportCursus, l2)}, tous = {l1, l2}, rien;
  // Label 0 does not exist, and naming it is refused.
  EXPECT_NE(refuse(cursus.Enlever, tous, rien, rien, TCardinalDynArray{0}, OOT_ContinuerSiErreur), "");
  // Everything is asked of both cursus, although the label belongs only to l1 and the Maths row
  // only to l2. Something missing from one of them is not an error as long as the other has it.
  EXPECT_EQ(TexteComplet(cursus.Enlever(tous, {module}, matieres, {1}, OOT_ContinuerSiErreur)), "");
  EXPECT_EQ(base.MatiereCursus.NombreArticles() + base.RelationCursusModule.NombreArticles(), 0u);
}

TEST_F(ServiceCursus, AClassFollowsOneAllYearOrOneAPeriod) {
  const auto jamaisValidee = base.CreerTransaction(false);  // a copy would give each class a calendar
  const Cardinal annuelle = classeAuCalendrier("A", 0), parPeriode = classeAuCalendrier("B", calendrier);
  const auto& affecter = suivis.AffecterUnCursusALaRessource;
  // Only classes can follow a cursus, and a class with a calendar cannot be given one without
  // naming calendar and period.
  EXPECT_EQ(refuse(affecter, cree(Salle, "S"), l1, 0, 0, sortie), kHorsContexte);
  EXPECT_EQ(refuse(affecter, parPeriode, l1, 0, 0, sortie), kHorsContexte);
  Cree(affecter, annuelle, l1, 0u, 0u);
  // A class without a calendar has a single cursus for the whole year, so a second one is refused.
  EXPECT_EQ(refuse(affecter, annuelle, l2, 0, 0, sortie), kDejaLa);
  utilisateur.Refuses = {TypeDroit::SuppressionDeCursus};
  EXPECT_EQ(refuse(cursus.Supprimer, l1), "Suppression impossible");
  // Position i of the list is the cursus of period i. The second list swaps the two, and the third
  // clears the second period with 0, so each call must replace what the previous one left.
  for (const TCardinalDynArray& voulus : {TCardinalDynArray{l1, l2}, {l2, l1}, {l2, 0}}) {
    suivis.AffecterLesNumerosCursusParPeriode(parPeriode, calendrier, voulus);
    for (const Cardinal periode : {0u, 1u}) {
      EXPECT_EQ(base.RessourceCursus.NumeroCursusDeLaRessourceSurLaPeriodeDuCalendrier(parPeriode, calendrier, periode),
                voulus[periode]);
    }
  }
}

TEST_F(ServiceCursus, PersonalisationsFollowTheirAssignmentAndTheirHours) {
  const auto jamaisValidee = base.CreerTransaction(false);  // a copy would give each class a calendar
  const Cardinal a = classeAuCalendrier("A", 0), b = classeAuCalendrier("B", 0), c = classeAuCalendrier("C", 0);
  const Cardinal avecHeures = obligatoire(maths, ApportModule, module),
                 sansHeures = obligatoire(grec, ApportModule, module);
  // Only the Maths row has hours of this type; the Greek row stays without, and that difference
  // decides what can be personalised.
  Cree(apports.ModifierQuotite, avecHeures, type, 100);
  cursus.AjouterModulesAuxCursus({l1, l2}, {module}, kAnnulerSiErreur);
  Cree(suivis.AffecterUnCursusALaRessource, a, l1, 0u, 0u);
  const Cardinal deB = Cree(suivis.AffecterUnCursusALaRessource, b, l2, 0u, 0u);
  // The second round finds everything already personalised; it must neither fail nor create
  // duplicates, as the count below confirms.
  for (int fois = 0; fois < 2; ++fois) {
    EXPECT_FALSE(suivis.PersonnaliserCursusDeRessourcesEtType({a, b}, type, true, kAnnulerSiErreur)->GetEstUneErreur());
  }
  // Without hours of this type there is nothing to personalise, so the call ends as a
  // cancellation.
  EXPECT_TRUE(
      suivis.PersonnaliserTableauCursus({deB}, sansHeures, type, true, OOT_ContinuerSiErreur)->GetEstAnnulation());
  suivis.AffecterLesCursusDeLaRessource(b, c, kAnnulerSiErreur);
  // One each for a and b, plus one for c, which received the assignment of b together with its
  // personalisation.
  EXPECT_EQ(base.PersonnalisationCursus.NombreArticles(), 3u);
  cursus.EnleverModule(l1, module);
  // a followed the module through l1 and loses its personalisation; b and c still have theirs
  // through l2.
  EXPECT_EQ(base.PersonnalisationCursus.NombreArticles(), 2u);
  // a never followed l2 and is the only failure. c does, and its personalisation goes with the
  // assignment, which leaves that of b.
  EXPECT_THAT(EchecsDe(suivis.EnleverCursusAuxRessources({a, c}, l2, OOT_ContinuerSiErreur)), testing::ElementsAre(a));
  EXPECT_EQ(base.PersonnalisationCursus.NombreArticles(), 1u);
  Cree(apports.ModifierQuotite, avecHeures, type, 0);
  EXPECT_EQ(suivis.EnleverTousLesCursusAuxRessources({a, b}, OOT_ContinuerSiErreur), nullptr);
  EXPECT_EQ(base.PersonnalisationCursus.NombreArticles() + base.RessourceCursus.NombreArticles(), 0u);
}

}  // namespace
