#include "regles/ressources/liens.h"
#include "tests/services/ressources/banc_ressources.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using CreationDeRessource = BancRessources;

TEST_F(CreationDeRessource, EachKindComesWithItsCompanions) {
  ressources.AjouterDisponibilite(base.Ressource.GetNumeroArticleVide(Salle), 0, 3, kAnnee, GRDisponibilite);
  const Cardinal professeur = cree(Professeur, "Martin"), salle = cree(Salle, "B1"), classe = cree(Classe, "L1");
  EXPECT_EQ(lue(professeur).MotDePasse.size(), 12u);
  EXPECT_NE(base.QuotitesProfesseur.NumeroArticleDeProfesseurNumero(professeur), 0u);
  EXPECT_NE(base.LibelleSalle.NumeroArticleDeSalleNumero(salle), 0u);
  EXPECT_EQ(fermetures(salle), "0-3[1..52]");
  EXPECT_NE(base.LibelleClasse.NumeroArticleDeClasseNumero(classe), 0u);
  EXPECT_EQ(base.Partition.Get(base.Partition.NumeroArticleDeClasseEtNom(classe, "")).CouleurParties, 0x00FFFF);
  for (const Cardinal ressource : {professeur, salle, classe, cree(Groupe, "Amphi")}) {
    EXPECT_NE(base.RelationRessources.NumeroArticleDeRessource1EtRessource2(ressource, ressource), 0u);
  }
}

TEST_F(CreationDeRessource, ATDIsLinkedWithThoseOfTheOtherPartitionsByWhoeverMayCreateIt) {
  const Cardinal classe = cree(Classe, "L1"), langues = partition(classe, "Langues"), tp = partition(classe, "TP");
  utilisateur.Refuses = {TypeDroit::ModificationDeTD, TypeDroit::ModificationDeDiplome};
  const Cardinal a = cree(TD, "A", langues), b = cree(TD, "B", langues), x = cree(TD, "A", tp);
  EXPECT_THAT(ListeRessourcesLieesParLiensPartie(base, x), ElementsAre(a, b));
  EXPECT_FALSE(ExisteLienPartie(base, a, b));
  EXPECT_EQ(NumeroClasseDeRessource(base, x), classe);
  EXPECT_NE(base.Partition.Get(langues).CouleurParties, base.Partition.Get(tp).CouleurParties);
}

TEST_F(CreationDeRessource, Refusals) {
  const Cardinal classe = cree(Classe, "L1"), tp = partition(classe, "TP");
  cree(TD, "A", tp), cree(Professeur, "Martin");
  const auto essai = [&](TypeGenreRessource genre, const std::string& nom, Cardinal dans = 0, Integer apport = 0) {
    return refuse(ressources.CreerRessource, genre, "", nom, "", dans, true, 0u, false, apport, sortie);
  };
  EXPECT_EQ(essai(TD, "A", tp), kDejaLa);
  EXPECT_EQ(essai(TD, "Sans partition"), kDejaLa);
  EXPECT_EQ(essai(Professeur, "Martin"), kDejaLa);
  EXPECT_EQ(essai(Professeur, "Martin", tp), kDejaLa);
  EXPECT_EQ(essai(Professeur, "MARTIN"), "");
  EXPECT_EQ(essai(Professeur, "Durand", 0, -1), kHorsContexte);
  EXPECT_THAT(essai(TD, "B", 999), HasSubstr("inexistant"));
  utilisateur.Refuses = {TypeDroit::CreationDeSalle};
  EXPECT_EQ(essai(Salle, "B1"), kSansLeDroit);
}

TEST_F(CreationDeRessource, ACopyOfAClassHasItsPartsAndUnavailabilitiesThatDoNotOverlap) {
  ressources.AjouterDisponibilite(base.Ressource.GetNumeroArticleVide(Classe), 0, 3, kAnnee, GRDisponibilite);
  const Cardinal classe = cree(Classe, "Terminale");
  ressources.AjouterDisponibilite(classe, 2, 7, kAnnee, GRDisponibilite);
  ressources.ModifierMaxHeuresJour(classe, 9);
  cree(TD, "A", partition(classe, "TP")), cree(Option, "Latin", partition(classe, ""));

  Cardinal double1 = 0, double2 = 0;
  ressources.Dupliquer(classe, 0, double1), ressources.Dupliquer(classe, 0, double2);
  EXPECT_THAT(noms({double1, double2}), ElementsAre("Terminale - Copie de", "Terminale - Copie de  (2)"));
  EXPECT_EQ(fermetures(double1), "0-7[1..52]");
  EXPECT_EQ(lue(double1).MaxHeuresJour, 9u);
  EXPECT_THAT(noms(parties(partition(double1, "TP"))), ElementsAre("A"));
  EXPECT_THAT(noms(parties(partition(double1, ""))), ElementsAre("Latin"));
  EXPECT_EQ(refuse(ressources.Dupliquer, cree(Salle, "B1"), 0u, sortie), kHorsContexte);
}

TEST_F(CreationDeRessource, ACopyOfAPartitionOrOfAPartTakesTheNextFreeName) {
  const Cardinal classe = cree(Classe, "L1"), groupes = partition(classe, "Groupes"), a = cree(TD, "A", groupes);
  IServicePartition& partitions = service<IServicePartition>();
  for (const char* attendu : {"Groupes2", "Groupes3"}) {
    partitions.DupliquerPourLaClasseNumero(groupes, classe, sortie);
    EXPECT_EQ(base.Partition.Get(sortie).Nom, attendu);
  }
  ressources.Dupliquer(a, groupes, sortie);
  EXPECT_EQ(lue(sortie).Nom, "A - Copie de");
  EXPECT_EQ(refuse(partitions.DupliquerPourLaClasseNumero, groupes, cree(Salle, "B1"), sortie), kHorsContexte);
  utilisateur.Refuses = {TypeDroit::CreationDeTD};
  EXPECT_EQ(refuse(partitions.DupliquerPourLaClasseNumero, groupes, classe, sortie), kSansLeDroit);
}

TEST_F(CreationDeRessource, SeriesAreNamedFromTheirModels) {
  struct Cas {
    bool prefixes;
    std::string modele;
    Integer taille;
    std::vector<std::string> attendus;
  };
  const Cas kCas[] = {{false, "TD ##", 0, {"TD 01", "TD 03", "TD 04"}},
                      {false, "Anglais", 0, {"01Anglais", "02Anglais", "03Anglais"}},
                      {true, "G##", 2, {"Éc TP G01", "Éc TP G02", "Éc TP G03"}},
                      {true, "##", -5, {"  01", "  02", "  03"}}};
  Cardinal classe = 0;
  service<IServiceClasse>().Creer("ABCDEFGHIJKLMNOP", "École", 0, classe);
  TCardinalDynArray creees;
  for (const Cas& cas : kCas) {
    const Cardinal tp = partition(classe, "TP" + cas.modele);
    cree(TD, "TD 02", tp);
    EXPECT_EQ(ressources.CreationAutomatiqueTDOptions(true, cas.prefixes, cas.prefixes, true, "T##", cas.modele, 3,
                                                      {tp}, true, cas.taille, kAnnulerSiErreur, creees),
              nullptr);
    EXPECT_EQ(noms(creees), cas.attendus);
  }
  EXPECT_EQ(lue(creees[2]).Code, "ABCDEFGHIJKLM T03");
  EXPECT_TRUE(lue(creees[2]).HorsEnseignement);
}

TEST_F(CreationDeRessource, ASeriesIsBoundedAndEndsWithTheNamesThatFit) {
  const Cardinal options = partition(cree(Classe, "L1"), "");
  TCardinalDynArray creees;
  const auto serie = [&](const std::string& modele, Cardinal nombre) {
    return ressources.CreationAutomatiqueTDOptions(false, false, false, false, "", modele, nombre, {options, options},
                                                   false, 0, OOT_ContinuerSiErreur, creees);
  };
  EXPECT_EQ(refus([&] { return serie("O##", 101); }), kHorsContexte);
  const auto total = std::dynamic_pointer_cast<TResultatOperationTableau>(serie(std::string(26, 'o') + "##", 100));
  ASSERT_TRUE(total);
  EXPECT_EQ(creees.size(), 99u);
  EXPECT_EQ(total->TableXi(), &base.Partition);
  EXPECT_THAT(TCardinalDynArray(total->GetEchecs().begin(), total->GetEchecs().end()), ElementsAre(options));
}

TEST_F(CreationDeRessource, APartInEachPartitionIsAllOrNothingOnlyWhenAsked) {
  const Cardinal classe = cree(Classe, "L1");
  const TCardinalDynArray trois = {partition(classe, "1"), partition(classe, "2"), partition(classe, "3")};
  cree(TD, "A", trois[1]);
  TCardinalDynArray creees;
  EXPECT_THAT(
      refuse(service<IServiceTD>().CreerPourTableauPartition, "", "A", trois, false, 0u, kAnnulerSiErreur, creees),
      HasSubstr(kDejaLa));
  const IResultat total =
      distant<IServiceTD>().CreerPourTableauPartition("", "A", trois, false, 0, OOT_ContinuerSiErreur, creees);
  EXPECT_EQ(creees.size(), 2u);
  EXPECT_EQ(*dynamic_cast<TResultatOperationTableau&>(*total).GetEchecs().begin(), trois[1]);
}

}  // namespace
