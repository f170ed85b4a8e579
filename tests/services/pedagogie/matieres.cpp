/*
 * Exercises the services for subjects, incompatible pairs, programmes, programme contents and
 * families, then reads the outcome from the tables of base. The fixture creates two subjects, a
 * teacher, a class, a programme and a family, so the cases start from the same records. Refusals
 * go through refuse, which gives the message to compare, an empty text meaning that the call was
 * accepted. Several cases then look at neighbouring tables, to show that a deletion took what hung
 * on the record and left the rest.
 */
#include <fmt/format.h>

#include "regles/cursus/contenus.h"
#include "services/interfaces/fichiers/document_joint.h"
#include "services/interfaces/pedagogie/cursus.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/pedagogie/matiere.h"
#include "services/interfaces/pedagogie/matiere_cursus.h"
#include "services/interfaces/pedagogie/programme.h"
#include "tests/services/creations.h"

namespace {

struct ServicePedagogie : BancDeCreations {
  // Writes the contents in index order as rank=name, each followed by a space, hence the trailing
  // space in the expected texts. The rank printed is the stored one, so a gap or a duplicate shows
  // up in a comparison.
  std::string contenusDe(Cardinal numero) const {
    std::string texte;
    for (const Cardinal contenu : base.ProgrammeContenu.NumerosArticlesDeProgrammeNumero(numero)) {
      texte +=
          fmt::format("{}={} ", base.ProgrammeContenu.Get(contenu).NoOrdre, base.ProgrammeContenu.Get(contenu).Nom);
    }
    return texte;
  }
  // Relies on famille, the last member to be initialised, so it must not be called from the
  // initialiser of another member.
  Cardinal sousFamille(const std::string& nom) { return Cree(service<IServiceSousFamille>().Creer, nom, famille); }

  // Members are initialised from top to bottom: the service references come first because the
  // records below are created through them.
  const IServiceMatiere& matieres = service<IServiceMatiere>();
  const IServiceIncompatibiliteMatieres& paires = service<IServiceIncompatibiliteMatieres>();
  const IServiceProgramme& programmes = service<IServiceProgramme>();
  const IServiceProgrammeContenu& contenus = service<IServiceProgrammeContenu>();
  const IServiceFamille& familles = service<IServiceFamille>();
  const Cardinal maths = Cree(matieres.Creer, "M", "Maths"), grec = Cree(matieres.Creer, "G", "Grec");
  const Cardinal professeur = cree(Professeur, "Durand");
  const Cardinal classe = cree(Classe, "A1");
  const Cardinal programme = Cree(programmes.Creer, professeur, "P");
  // The genres decide what can be classed here: subjects and teachers are admitted, classes and
  // rooms are not.
  const Cardinal famille = Cree(familles.Creer, TypeGenresFamilles{GF_Matieres, GF_Professeurs}, "Pôle");
};

TEST_F(ServicePedagogie, IncompatibilitiesGoBothWays) {
  // With an empty code and this label, the subject cannot be made compatible with itself, whereas
  // the same request on Maths is accepted.
  const Cardinal reservation = Cree(matieres.Creer, "", "Réservation de salles");
  EXPECT_EQ(refuse(paires.RendreCompatible, reservation, reservation), "Suppression impossible");
  EXPECT_EQ(refuse(paires.RendreCompatible, maths, maths), "");
  const Cardinal paire = Cree(paires.Creer, maths, grec);
  // Creating Maths-Greek also stored Greek-Maths, which has its own number.
  const Cardinal miroir = base.RelationMatieres.NumeroArticleDeMatiere1EtMatiere2(grec, maths);
  ASSERT_NE(miroir, 0u);
  // Deleting the pair takes its mirror along, so when the mirror's turn comes it is already gone
  // and is the one failure reported.
  EXPECT_THAT(EchecsDe(paires.SupprimerTableau({paire, miroir}, OOT_ContinuerSiErreur)), testing::ElementsAre(miroir));
}

TEST_F(ServicePedagogie, TheIdentifierOfASubjectIsFreeLetterForLetter) {
  matieres.ModifierIdentifiant(maths, "id");
  // A value in use is refused even to the subject that already bears it.
  EXPECT_EQ(refuse(matieres.ModifierIdentifiant, maths, "id"), "Cet identifiant est déjà affecté à un autre élément");
  // The comparison is case-sensitive: "ID" is free although "id" is taken.
  EXPECT_EQ(refuse(matieres.ModifierIdentifiant, grec, "ID"), "");
  EXPECT_EQ(matieres.EffacerIdentifiantTableau({maths, grec}, OOT_ContinuerSiErreur), nullptr);
  EXPECT_EQ(base.Matiere.Get(grec).Identifiant, "");
}

TEST_F(ServicePedagogie, ADeletedSubjectLeavesOtherAssociationsAlone) {
  // Maths gets association 1 and Greek association 2, each with one row for the class and one for
  // the teacher.
  for (const Cardinal matiere : {maths, grec}) programmes.AssocierUnService(programme, {classe}, {professeur}, matiere);
  Cree(paires.Creer, grec, maths);
  Cree(familles.AjouterSousFamilleAElement, sousFamille("Sciences"), GF_Matieres, maths);
  base.RelationRessourceMatiere.Creer([&](auto& r) {
    r.NumeroRessource = professeur;
    r.NumeroMatiere = maths;
  });
  // The pair, the sub-family and the teacher's link do not prevent the deletion of Maths. Its
  // contribution to this module does, until the module itself is deleted.
  const Cardinal module = Cree(service<IServiceModule>().Creer, "M");
  Cree(service<IServiceMatiereCursus>().CreerPourLElementDuGenre, maths, TypeGenreApport::ApportModule, module,
       NA_Obligatoire, 0.0, 0u);
  EXPECT_EQ(refuse(matieres.Supprimer, maths), "L'élement est déjà affecté");
  EXPECT_EQ(refuse(matieres.Supprimer, base.Matiere.NumeroParDefaut()),
            "Erreur(s) lors de la suppression d'un article");
  service<IServiceModule>().Supprimer(module);
  EXPECT_EQ(refuse(matieres.Supprimer, maths), "");
  // Both rows of the Greek association survive the deletion of Maths.
  EXPECT_EQ(base.RelationProgrammeRessource.FIndexParIdent.Compter(2u), 2u);

  programmes.AssocierUnService(programme, {classe}, {}, grec);  // the first number is free again
  // Removes the two older Greek rows. The association just made has number 1 and no teacher, so a
  // single row remains.
  programmes.EnleverLeServiceAssocieI(2);
  EXPECT_EQ(base.RelationProgrammeRessource.FIndexParIdent.Compter(1u), 1u);
  EXPECT_EQ(base.RelationProgrammeRessource.NombreArticles(), 1u);
}

TEST_F(ServicePedagogie, ContentsAreRankedWithoutGaps) {
  // Takes in advance a name that the numbered creation below would produce; the generator skips it
  // and names its two contents "T (1)" and "T (3)".
  const Cardinal pris = Cree(contenus.Creer, programme, "T (2)");
  TCardinalDynArray crees;
  EXPECT_EQ(refuse(contenus.CreerXNouveaux, programme, 1001, "T", crees), kHorsContexte);
  EXPECT_NE(refuse(contenus.CreerXNouveaux, 99, 1, "T", crees), "");
  contenus.CreerXNouveaux(programme, 2, "T", crees);
  EXPECT_EQ(contenusDe(programme), "1=T (2) 2=T (1) 3=T (3) ");
  // The first move swaps ranks 1 and 2. Rank 9 lies beyond the three contents and changes nothing:
  // had it been brought down to 3, "T (2)" would be last.
  contenus.ModifierNoOrdre(pris, 2, true), contenus.ModifierNoOrdre(pris, 9, true);
  EXPECT_EQ(contenusDe(programme), "1=T (1) 2=T (2) 3=T (3) ");
  const auto& documents = service<IServiceDocumentJoint>();
  // The document is tied to two contents: one is deleted just below, the other goes with the
  // programme. It must outlive both.
  const Cardinal document = Cree(documents.Creer, professeur, "a", "", FluxDe("A"), crees[0]);
  documents.AjouterAuProgrammeContenu(document, pris);
  contenus.SupprimerTableau({crees[0]}, kAnnulerSiErreur);
  // The contents after the deleted one move up, so ranks start again at 1.
  EXPECT_EQ(contenusDe(programme), "1=T (2) 2=T (3) ");
  programmes.AssocierUnService(programme, {classe}, {}, grec);
  EXPECT_EQ(TexteComplet(programmes.SupprimerTableau({programme}, OOT_ContinuerSiErreur)), "");
  EXPECT_TRUE(base.DocumentJoint.Existe(document));
}

// The first list holds the sub-families to give, the second those to leave as each element has
// them. A sub-family in neither list is taken away.
TEST_F(ServicePedagogie, GreenTicksAreGivenAndGreyOnesLeft) {
  const Cardinal a = sousFamille("a"), b = sousFamille("b"), c = sousFamille("c"), d = sousFamille("d");
  const auto siennes = [&](Cardinal m) {
    return base.RelationFamille.NumerosSousFamillesDElementNumeroEtGenre(m, GF_Matieres);
  };
  const auto& affecter = distant<IServiceFamille>().AffecterSousFamillesElements;
  affecter(GF_Matieres, {maths}, {a, b, c}, {}, kAnnulerSiErreur);
  // For Maths, a stays, b is left, c is withdrawn and d is added. Greek receives a and d but not
  // b, since grey gives nothing to an element that lacks it. As a is in both lists, giving
  // prevails.
  EXPECT_EQ(affecter(GF_Matieres, {maths, grec}, {a, d}, {a, b}, OOT_ContinuerSiErreur), nullptr);
  EXPECT_THAT(siennes(maths), testing::UnorderedElementsAre(a, b, d));
  EXPECT_THAT(siennes(grec), testing::UnorderedElementsAre(a, d));

  // The family of this sub-family admits rooms alone, so a subject cannot be classed in it.
  const Cardinal etrangere = Cree(service<IServiceSousFamille>().Creer, "e",
                                  Cree(familles.Creer, TypeGenresFamilles{GF_Salles}, "Équipement"));
  EXPECT_THAT(EchecsDe(affecter(GF_Matieres, {grec}, {etrangere}, {}, OOT_ContinuerSiErreur)),
              testing::ElementsAre(grec));
  EXPECT_THAT(siennes(grec), testing::UnorderedElementsAre(a, d));

  // Adds one genre and asks for two to be removed. Subjects are still classed in the family, so
  // that genre stays and is reported, while the other two changes are carried out.
  EXPECT_THAT(
      TexteComplet(familles.ModifierGenres(famille, {GF_Cursus}, {GF_Matieres, GF_Professeurs}, OOT_ContinuerSiErreur)),
      testing::HasSubstr("Modification impossible"));
  EXPECT_TRUE(base.Famille.Get(famille).Genres == (TypeGenresFamilles{GF_Matieres, GF_Cursus}));
  EXPECT_EQ(refuse(familles.Supprimer, famille), "");
  EXPECT_EQ(base.RelationFamille.NombreArticles(), 0u);
}

TEST_F(ServicePedagogie, OnlyATeacherIsClassedAmongTeachers) {
  const Cardinal titulaires = sousFamille("Titulaires");
  // The family admits teachers, but the element must itself be one: a class is refused here, and
  // again as the target of a copy.
  EXPECT_EQ(refuse(familles.AjouterSousFamilleAElement, titulaires, GF_Professeurs, classe, sortie), kHorsContexte);
  Cree(familles.AjouterSousFamilleAElement, titulaires, GF_Professeurs, professeur);
  EXPECT_EQ(refuse(familles.DupliquerPourLElementDuGenre, professeur, GF_Professeurs, classe), kHorsContexte);
}

TEST_F(ServicePedagogie, EachContentCoversItsSessions) {
  const Cardinal a = Cree(contenus.Creer, programme, "a"), b = Cree(contenus.Creer, programme, "b");
  contenus.ModifierNbSeance(a, 3), contenus.ModifierNbSeance(b, 2);
  TCardinalDynArray couvrants;
  // Sessions count from 1 and follow the contents' ranks: 1 to 3 fall in a, 4 and 5 in b. Session
  // 0 and session 6, past the total of 3 + 2, give 0.
  for (Integer seance = 0; seance <= 6; ++seance)
    couvrants.push_back(ProgrammeContenuDeSeance(base, seance, programme));
  EXPECT_THAT(couvrants, testing::ElementsAre(0, a, a, a, b, b, 0));
}

TEST_F(ServicePedagogie, ANewAssociationTakesTheLowestFreeIdentifier) {
  for (const Cardinal enseignee : {maths, grec, grec}) {
    programmes.AssocierUnService(programme, {classe}, {professeur}, enseignee);
  }
  // Leaves numbers 1 and 3 in use, so the next association takes 2 rather than 4.
  programmes.EnleverLeServiceAssocieI(2);
  programmes.AssocierUnService(programme, {classe}, {}, maths);
  EXPECT_EQ(MatieresDuProgramme(base, programme), (std::vector<LigneDeProgramme>{{maths, 1}, {maths, 2}, {grec, 3}}));
  EXPECT_EQ(RessourcesDuProgramme(base, programme, 3, grec, true), TCardinalDynArray{professeur});
  // The programme is listed once per association in which the class appears, hence three times.
  EXPECT_EQ(ProgrammesDeRessource(base, classe, false), TCardinalDynArray(3, programme));
  EXPECT_THAT(ProgrammesDeRessource(base, classe, true), testing::IsEmpty());
}

}  // namespace
