/*
 * Checks the texts shown to users: names of teachers, classes, rooms and guardians, durations and
 * hours, sorted lists, shortened memos and names given to copies. The first three tests build on
 * the records of the Diplomes fixture, while those for memos and copies need no base. Most are
 * tables of a computed text beside the expected one; the calls are made while the table is being
 * built, so the base has to be complete before it.
 */
#include "regles/affichage/textes.h"

#include "regles/affichage/listes.h"
#include "regles/affichage/memos.h"
#include "regles/affichage/messages.h"
#include "regles/affichage/nom_copie.h"
#include "tests/regles/diplomes.h"

namespace {

TEST_F(Diplomes, TextsSayWhatIsAskedAndNeverNothing) {
  base.Civilite.CreerArticle({.Ident = 1, .Nom = "M."});
  // The blanks around the code are trimmed in the expected text, DUP - M. Dupont Marc.
  const Cardinal dupont = ressource(Professeur, "Dupont", " DUP "), sansCode = professeur("Martin");
  modifie(base.Ressource, dupont, [](auto& r) {
    r.Prenom = "Marc";
    r.NumeroCivilite = 1;
  });
  base.LibelleClasse.CreerArticle({.Ident = 1, .NumeroClasse = premiere, .NomComplet = "Première générale"});
  modifie(base.Ressource, premiere, [](auto& r) { r.Code = "PREA"; });
  const Cardinal labos = salle("Labos", 2), labo1 = salle("Labo 1");
  contient(labos, labo1);
  base.LibelleSalle.CreerArticle({.Ident = 1, .NumeroSalle = labo1, .NomComplet = "Laboratoire de chimie"});

  // When the part asked for is missing, the name takes its place: Martin has no code and still
  // gives Martin, and Labos has no long name and gives Labos. A number of the wrong kind, such as
  // a class asked for as a teacher, gives an empty text.
  const struct {
    // Owns its text, since the functions return temporaries that would not outlive the building of
    // the table.
    std::string texte;
    const char* attendu;
  } cas[] = {
      {StrProfesseurNumero(base, dupont, {.Code = true, .Nom = true, .Prenom = true, .Civilite = true}),
       "DUP - M. Dupont Marc"},
      {StrProfesseurNumero(base, sansCode, {.Code = true}), "Martin"},
      {StrProfesseurNumero(base, sansCode, {.Nom = true, .Prenom = true, .Civilite = true}), "Martin"},
      {StrProfesseurNumero(base, premiere, {.Nom = true}), ""},
      {StrPromotionNumero(base, premiere, {.Code = true, .Nom = true, .NomComplet = true}),
       "PREA - Première A - Première générale"},
      {StrPromotionNumero(base, seconde, {.Code = true, .NomComplet = true}), "Seconde"},
      {StrPromotionNumero(base, td1, {.Nom = true}), "<Première A> gr1"},
      {StrPromotionNumero(base, td1, {.Nom = true, .Partition = true}), "<Première A> <Groupes> gr1"},
      {StrPromotionNumero(base, latin, {.Classe = false, .Partition = true}), "Latin"},
      {StrSalleNumero(base, labo1, {.Nom = true, .NomComplet = true, .Groupe = true, .Separateur = ""}),
       "Labo 1 (Labos) Laboratoire de chimie"},
      {StrSalleNumero(base, labos, {.NomComplet = true}), "Labos"},
      {ConvertirDureeEnChaineGroupee(base, 3, "H"), " 0H45"},
      {ConvertirDureeEnChaineGroupee(base, 4 * 1234567 + 2, "H"), "1 234 567H30"},
  };
  for (const auto& [texte, attendu] : cas) EXPECT_EQ(texte, attendu);
}

TEST_F(Diplomes, GuardiansAndTheirStudentsAreNamed) {
  const Cardinal madame = base.Civilite.CreerArticle({++ident, "Mme"});
  // The address is expected as Bât. B 3 rue Haute: lines are trimmed and the empty one adds no
  // extra space.
  const Cardinal mere = base.Responsable.CreerArticle({.Ident = ++ident,
                                                       .Nom = "Durand",
                                                       .Prenoms = "Anne",
                                                       .Adresse = {" Bât. B ", "", "3 rue Haute"},
                                                       .NumeroCivilite = madame});
  // Paul has no class, so he gets no brackets in the list. Léa's classes come out sorted and
  // without her group td1.
  const Cardinal paul = eleve("Durand", "Paul", {}), lea = eleve("Durand", "Léa", {seconde, premiere, td1});
  for (const Cardinal enfant : {paul, lea}) base.RelationEleveResponsable.CreerArticle({++ident, enfant, mere});
  base.LibelleHeure.Initialiser();

  using namespace TRequetesVisuResponsable;
  using namespace TRequetesVisuMessage;
  // Places here last half an hour: kParJour + 1 is the second place of Tuesday, 08h30, and three
  // places lead to 10h00. An unknown guardian gives an empty text, but an unknown letter type
  // gives Supprimé.
  const std::pair<std::string, const char*> cas[] = {
      {ListeEtudiants(base, mere, true), "Léa Durand  (Première A, Seconde), Paul Durand"},
      {ListeEtudiants(base, mere, false), "Léa Durand, Paul Durand"},
      {Adresses(base, mere), "Bât. B 3 rue Haute"},
      {CivilitePrenomsNom(base, mere), "Mme Anne Durand"},
      {CivilitePrenomsNom(base, 99), ""},
      {NomIndividuNumeroEtGenre(base, mere, GIM_Parent, {.Prenom = true, .Civilite = true}), "Mme Durand Anne"},
      {NomIndividuNumeroEtGenre(base, paul, GIM_Etudiant, {.Civilite = true}), "Durand"},
      {LibelleLettreTypeNumero(base, 99, true), "Supprimé"},
      {ListeClassesDeLEleveNumero(base, lea, true), "Première A et Seconde"},
      {TRequetesVisuLibelleHeure::StrPlace(base, kParJour + 1, 3), "mar. 08h30-10h00"},
      {TRequetesVisuLibelleHeure::StrPlace(base, 0), "lun. 08h00"},
  };
  for (const auto& [texte, attendu] : cas) EXPECT_EQ(texte, attendu);
}

TEST_F(Diplomes, ListsAreSortedByTheirKeys) {
  using namespace TRequetesVisuRessources;
  const Cardinal nord = site("Nord"), b12 = salleSur(nord, "B12"), a3 = salleSur(site("Sud"), "A3");
  const Cardinal homonyme = ressource(Salle, "Nord", "B12");  // its key is the beginning of that of B12
  // The site decides before the room, so B12 in Nord precedes A3 in Sud; the unknown 99 is
  // dropped.
  EXPECT_THAT(GetTableauSallesTrieesParSite(base, {a3, b12, 99, homonyme}), ElementsAre(homonyme, b12, a3));
  base.LibelleSalle.CreerArticle({++ident, a3, "Physique"});
  base.LibelleSalle.CreerArticle({++ident, b12, "chimie"});
  // The room without a long label is left out. chimie comes before Physique, so case is ignored;
  // by bytes the capital would come first.
  EXPECT_THAT(GetTableauSallesTrieesParLibelleLong(base, {a3, homonyme, b12}), ElementsAre(b12, a3));

  modifie(base.Ressource, premiere, [](auto& r) { r.Code = "Z"; });
  modifie(base.Ressource, seconde, [](auto& r) { r.Code = "H"; });
  base.LibelleClasse.CreerArticle({++ident, latin, "Antiquité"});
  const TCardinalDynArray toutes = {seconde, premiere, latin, td1};
  // Groups and options precede whole classes. By default names decide, gr1 before Latin and
  // Première A before Seconde.
  EXPECT_THAT(GetTableauPromotionsTrieesSelonParams(base, toutes, {}), ElementsAre(td1, latin, premiere, seconde));
  // With these criteria the codes put Seconde (H) before Première A (Z), and Latin moves ahead
  // through its long label Antiquité.
  EXPECT_THAT(GetTableauPromotionsTrieesSelonParams(base, toutes, {CT_Code, CT_NomTDOpt, CT_LibelleLongTDOpt}),
              ElementsAre(latin, td1, seconde, premiere));
}

TEST(Memos, FitTheRoomThatTheyGet) {
  using enum TypeModeMemo;
  const struct {
    const char* memo;
    TypePresentationMemo presentation;
    const char* attendu;
    // Expected only where the first line is shown and others follow it.
    bool tronque = false;
  } cas[] = {
      {"a\r\nb\nc", {SurUneLigne, 0, "/"}, "a/b/c"}, {"a\r\n\r\nb", {SurUneLigne, 0, "/"}, "a///b"},
      {"a\r\nb", {PremiereLigne}, "a", true},        {"a", {PremiereLigne}, "a"},
      {"a\r\n\nc\rd", {LigneNumero, 1}, ""},         {"a\r\n\nc\rd", {LigneNumero, 2}, "c"},
      {"a\nb\n", {LigneNumero, 2}, "a\nb\n"},        {"a\nb", {LigneNumero, 5}, "a\nb"},
  };
  for (const auto& [memo, presentation, attendu, tronque] : cas) {
    const TypeTexteMemo presente = PresenterTexteMemo(memo, presentation);
    EXPECT_EQ(presente.Texte, attendu) << memo;
    EXPECT_EQ(presente.Tronque, tronque) << memo;
  }
}

TEST(NomCopie, TheOriginalGivesWayToWhatIsAdded) {
  // Takes its argument by value because NomSuivant moves on to the next try.
  const auto tous = [](TNomCopie noms) {
    std::vector<std::string> essais;
    while (!noms.EssaisEpuises()) essais.push_back(noms.NomSuivant());
    return essais;
  };
  constexpr auto kSans = TNomCopie::ChaineCopie::Sans;
  // The arguments are the original name, the greatest length and the number of tries. The first
  // try has no number, the second ends in (2).
  EXPECT_THAT(tous({"Été", 30, 2}), ElementsAre("Été - Copie de", "Été - Copie de  (2)"));
  // Length counts characters, not bytes: three letters and the four of the suffix make 7, although
  // É takes two bytes in UTF-8.
  EXPECT_THAT(tous({"Éléments", 7, 1, kSans}), ElementsAre("Élé (1)"));
  // The longer suffix takes another letter from the name: 2 + 5 is again 7.
  EXPECT_EQ(tous({"Éléments", 7, 10, kSans}).back(), "Él (10)");
  // The suffix alone needs 5 characters, more than the 4 allowed, so the try is empty.
  EXPECT_EQ(tous({"Éléments", 4, 10, kSans}).back(), "");
  EXPECT_THAT(tous({"Été", 15, 1}), ElementsAre(""));
  EXPECT_THAT(tous({"", 30, 1}), ElementsAre(""));
}

}  // namespace
