#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// One article of each table that courses refer to, under an Ident that is not its number.
struct Cours : ArticlesStockes {
  Cours() {
    base.CopieUtilisateur.CreerArticle({.Ident = 8, .NoOriginal = 3, .Nom = "DUPONT"});
    base.Site.CreerArticle({.Ident = 70, .Nom = "Nord"});
    base.Matiere.CreerArticle({.Ident = 9});
    base.Matiere.CreerArticle({.Ident = 10, .Libelle = "Physique"});
    base.Ponderation.CreerArticle({.Ident = 11});
    base.TypologieCours.CreerArticle({.Ident = 12, .Nom = "Aucun"});
    base.RegroupementCours.CreerArticle({.Ident = 13, .Nom = "G1"});
    base.MemoCours.CreerArticle({.Ident = 14, .Texte = "À voir"});
    base.Cursus.CreerArticle({.Ident = 15});
    base.Ressource.CreerArticle({.Ident = 33, .Genre = TypeGenreRessource::Classe, .Nom = "1 A"});
    base.Cours.CreerArticle({.Ident = 900});
    base.Cours.CreerArticle({.Ident = 901});
    ArticlesInitiaux(true);
  }
  void ArticlesInitiaux(bool chercherSeulement) {
    for (const TXiClientServeur_* table :
         std::initializer_list<const TXiClientServeur_*>{&base.Matiere, &base.Ponderation, &base.TypologieCours}) {
      TGestionnaireArticlesInitiaux& gestionnaire = *base.GestionnaireDe(*table);
      const Cardinal nombre = table->NombreArticles();
      gestionnaire.GererArticleVide(chercherSeulement);
      gestionnaire.GererArticlesPreExistants(chercherSeulement);
      if (!chercherSeulement) gestionnaire.GererArticlesExemples(nombre);
    }
  }
};

TEST_F(Cours, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  const std::vector<Cas> cas = {
      {base.Ponderation, Net(20u, 54000u)},
      {base.TypologieCours, Net(21u, 0xFF8000, "TD", 3, '\1')},
      {base.Matiere, Net(22u, "MATH", "id", "Maths", "Mathématiques", 255, 1u, 8u, 20u, false, true, 8u)},
      {base.RelationMatieres, Net(23u, 22u, 10u)},
      {base.RegroupementCours, Net(24u) + Court("Groupe 2", 8)},
      {base.MemoCours, Net(25u, "Salle fermée")},
      {base.Cours, Net(26u, '\1', '\2', kSemaine3, kSemaine52, true, '\5', '\2', 24u, 3u, 1u) +
                       Net(10u, 11u, 11u, 12u, 13u, '\0', 255, '\1', 8u, 14u, 25u, 8u, 45000.5, 14u, 70u, '\3') +
                       Net(true, true)},
      {base.RelationCours, Net(27u, 33u, 900u, kSemaine3)},
      {base.RelationParenteCours, Net(28u, 900u, 901u)},
      {base.DisponibiliteCours, Net(29u, 900u, '\1', 20u, 39u, kSemaine52)},
      {base.ModeleCours, Net(30u, "TP", 8u, true, '\1', 12u, 11u, 70u, 24u, "Blouse", '\1', true)},
      {base.RelationCoursCursus, Net(31u, 900u, 15u)},
      {base.Appel, Net(32u, 900u, 12u)},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
  EXPECT_EQ(base.RelationCours.Get(1).Genre, TypeGenreRessource::Classe);
}

TEST_F(Cours, OlderLayoutsBecomeCurrentRecords) {
  NoterPositions();
  const NumeroVersion avant5 = {5, 0, 98}, avant7 = {6, 0, 98}, avant8 = {7, 0, 98};
  const auto matiere = [](Octets code, Octets fin) {
    return Ansi(code, 16) + Ansi("id", 80) + Ansi("\xC9t\xE9", 30) + Ansi("Long", 65) + fin;
  };
  struct Cas {
    TXiClientServeur_& table;
    NumeroVersion version;
    Octets ancien, actuel;
  };
  const std::vector<Cas> cas = {
      {base.Ponderation, avant7, Net(54000u), Net(1u, 54000u)},
      {base.TypologieCours, avant7, Ansi("TP", 13) + Zeros(2) + Net(255, 4) + "\1" + Zeros(3),
       Net(1u, 255, "TP", 4, '\0')},
      {base.TypologieCours, avant8, Net(21u, 255) + Ansi("TD", 13) + Net(3, '\2'), Net(21u, 255, "TD", 3, '\0')},
      {base.Matiere, avant5, matiere("A", Zeros(1) + Net(255, 1u, 8u, 20u, 0, true) + Ansi("Dupont", 6) + Net(22u)),
       Net(22u, "A", "id", "Été", "Long", 255, 1u, 8u, 20u, true, true, 8u)},
      {base.Matiere, avant7, matiere("B", Zeros(1) + Net(255, 1u, 8u, 20u, 0, false, true) + Ansi("", 5) + Net(23u)),
       Net(23u, "B", "id", "Été", "Long", 255, 1u, 8u, 20u, false, true, 0u)},
      {base.Matiere, avant8, Net(24u) + matiere("C", Net(255, 1u, 8u, 20u, false, true) + AncienLogin("dupont")),
       Net(24u, "C", "id", "Été", "Long", 255, 1u, 8u, 20u, false, true, 8u)},
      {base.RelationMatieres, avant7, Net(200, 100), Net(1u, 10u, 9u)},
      {base.RegroupementCours, avant7, Ansi("Groupe 2", 8), Net(1u) + Court("Groupe 2", 8)},
      {base.RegroupementCours, avant8, Net(24u) + Ansi("G3", 8), Net(24u) + Court("G3", 8)},
      {base.MemoCours, avant7, Net(7, 25u) + Ansi("\xE0", 255), Net(25u, "à")},
      {base.MemoCours, avant8, Net(26u) + Ansi("\xE0", 255), Net(26u, "à")},
      {base.Cours, avant7,
       "\1\5" + SeptOctets(kSemaine3) + SeptOctets(kSemaine52) + "\1\5\2" + Net(std::uint16_t{24}) +
           Net(std::uint16_t{3}, std::uint16_t{1}, std::uint16_t{99}, 200, 0, 777, 0, 99, 777) + Zeros(13) +
           Net(255, '\7', '\1') + Ansi("Mo", 3) + Net(777u, 25u) + Ansi("", 3) + Net(45000.5, 0x80190213u, 70u),
       Net(1u, '\1', '\2', kSemaine3, kSemaine52, true, '\5', '\2', 24u, 3u, 1u, 10u, 11u, 11u, 12u, 0u, '\0', 255) +
           Net('\1', 1u, 0u, 25u, 0u, 45000.5, 14u, 70u, '\0', false, false)},
      {base.Cours, avant8,
       Net(26u, '\0', '\1', kSemaine3, kSemaine52, true, '\5', '\2', 24u, 3u, 1u, 0u, 777u, 11u, 777u, 99u, 13u) +
           Net('\7', 255, '\7', '\1') + AncienLogin("Dupont") + Net(14u, 25u) + Zeros(36) +
           Net(45000.5, 14u, 0u, '\3', true),
       Net(26u, '\0', '\1', kSemaine3, kSemaine52, true, '\5', '\2', 24u, 3u, 1u, 9u, 11u, 11u, 12u, 13u, '\0', 255) +
           Net('\1', 8u, 14u, 25u, 0u, 45000.5, 14u, 0u, '\3', true, false)},
      {base.RelationCours, avant7, Net(100, 200) + SeptOctets(kSemaine52) + Zeros(1), Net(1u, 33u, 901u, kSemaine52)},
      {base.RelationParenteCours, avant7, Net(100, 200), Net(1u, 900u, 901u)},
      {base.DisponibiliteCours, avant7, Net(100, 1, 20u, 39u) + SeptOctets(kSemaine52) + Zeros(1),
       Net(1u, 900u, '\1', 20u, 39u, kSemaine52)},
  };
  for (const auto& [table, version, ancien, actuel] : cas) {
    contexte.version = version;
    const Cardinal numero = Charge(table, ancien);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), actuel) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
  EXPECT_THAT(base.TypologieCours.FTypesDeGenreClasse, ElementsAre(2));
  EXPECT_EQ(base.CopieUtilisateur.NombreArticles(), 2u);
}

TEST(ArticlesInitiauxCours, OnlyTheOwnerOfABaseCreatesThem) {
  BaseCX ecole;
  EXPECT_EQ(ecole.Xi.Matiere.FNumeroArticleVide, 1u);
  EXPECT_EQ(ecole.Xi.Ponderation.FNumeroArticleDefaut, ecole.Xi.Ponderation.NumeroArticleDeValeur(36000));
  EXPECT_EQ(ecole.Xi.Ponderation.NombreArticles(), 13u);
  EXPECT_EQ(ecole.Xi.TypologieCours.FNumeroTypologieAucun, 1u);
  EXPECT_EQ(ecole.Xi.TypologieCours.NombreArticles(), 5u);
  EXPECT_FALSE(ecole.Xi.TypologieCours.EstModifiable(1));

  ecole.Xi.Matiere.Vider();
  ecole.Xi.TypologieCours.DetruireArticle(1);
  BaseCX copie;
  copie.Lire(ecole.Image());
  EXPECT_EQ(copie.Xi.Matiere.NombreArticles(), 0u);
  EXPECT_EQ(copie.Xi.TypologieCours.NombreArticles(), 4u);
  EXPECT_EQ(copie.Xi.TypologieCours.FNumeroTypologieAucun, 0u);
  EXPECT_EQ(copie.Xi.Ponderation.FNumeroArticleDefaut, 1u);
}

TEST_F(Cours, NewArticlesHaveTheirDefaults) {
  base.CopieUtilisateur.SetUtilisateurConnecte([] { return 3; });
  base.Site.FNumeroSitePrincipal = 1;
  auto cours = base.Cours.Nouveau();
  EXPECT_EQ(cours.Place, 120u);
  EXPECT_EQ(cours.NumeroMatiere, 1u);
  EXPECT_EQ(cours.NumeroPonderation + cours.NumeroPonderationT2 + cours.NumeroTypologie, 3u);
  EXPECT_EQ(cours.NumeroSite, 0u);
  auto modele = base.ModeleCours.Nouveau();
  EXPECT_EQ(modele.ProprietaireModele + modele.NumeroSite, 2u);
  auto matiere = base.Matiere.Nouveau();
  EXPECT_EQ(matiere.Proprietaire, 1u);
}

TEST(CoursSansDuree, BecomesAnUnplacedDayWhenTheBaseIsLoaded) {
  BaseCX serveur;
  auto cours = serveur.Xi.Cours.Nouveau();
  cours.Etat = TypeEtatCours::Pose;
  cours.Place = 4;
  cours.Duree = 0;
  serveur.Xi.Cours.CreerCS(cours);
  cours.Duree = 2;
  serveur.Xi.Cours.CreerCS(cours);

  BaseCX copie;
  ASSERT_FALSE(copie.Lire(serveur.Image()));
  EXPECT_EQ(copie.Xi.Cours.Get(1).Duree, copie.Xi.ParametresTemps->PlacesParJour);
  EXPECT_FALSE(copie.Xi.Cours.Get(1).EstPlace());
  EXPECT_EQ(copie.Xi.Cours.Get(2).Duree, 2u);
  EXPECT_TRUE(copie.Xi.Cours.Get(2).EstPlace());
}

TEST_F(Cours, ACourseHoldsItsOwnWeeksOncePlaced) {
  using enum TypeEtatCours;
  using enum TypeParenteCours;
  struct Cas {
    TypeParenteCours parente;
    TypeEtatCours etat;
    bool dansSesSemaines;
  };
  for (const auto& [parente, etat, dansSesSemaines] : std::initializer_list<Cas>{{CoursSimple, Pose, true},
                                                                                 {CoursFils, Impose, true},
                                                                                 {CoursPere, Pose, false},
                                                                                 {CoursFils, APoser, false}}) {
    const Cardinal numero = base.Cours.CreerArticle({.Ident = 1000 + base.Cours.NombreArticles(),
                                                     .ParenteCours = parente,
                                                     .Etat = etat,
                                                     .DomaineCours = kSemaine3,
                                                     .DomainePotentiel = kSemaine52});
    EXPECT_EQ(base.Cours.EstDansLeDomaine(numero, kSemaine3), dansSesSemaines);
    EXPECT_EQ(base.Cours.EstDansLeDomaine(numero, kSemaine52), !dansSesSemaines);
  }
  EXPECT_FALSE(base.Cours.EstDansLeDomaine(777, TypeDomaine::Complet()));
  EXPECT_EQ(EtatCoursLePlusFort(Pose, Impose), Pose);
  EXPECT_EQ(EtatCoursLePlusFort(EnEchec, APoser), EnEchec);
}

TEST_F(Cours, NestedOperationsAreThatOfTheOutermost) {
  const bool dehors = base.Cours.NotifierDebutOperation(TO_CoursDuplication);
  const bool dedans = base.Cours.NotifierDebutOperation(TO_CoursCreation);
  base.Cours.NotifierFinOperation(dedans);
  EXPECT_EQ(base.Cours.OperationUtilisateur(), TO_CoursDuplication);
  base.Cours.NotifierFinOperation(dehors);
  EXPECT_EQ(base.Cours.OperationUtilisateur(), TO_OperationNulle);
}

TEST_F(Cours, LinksAreFoundFromBothEnds) {
  const Cardinal salle = base.Ressource.CreerArticle({.Ident = 34, .Genre = TypeGenreRessource::Salle, .Nom = "A"});
  const Cardinal prof = base.Ressource.CreerArticle({.Ident = 35, .Nom = "Curie"});
  base.Cours.CreerArticle({.Ident = 902, .ParenteCours = TypeParenteCours::CoursPere});
  const auto lie = [&](Cardinal cours, Cardinal ressource, TypeDomaine semaines) {
    return base.RelationCours.Creer([&](auto& r) {
      r.NumeroRessource = ressource;
      r.NumeroCours = cours;
      r.Genre = base.Ressource.Get(ressource).Genre;
      r.DomaineRelation = semaines;
    });
  };
  const Cardinal a = lie(2, salle, kSemaine3), b = lie(2, prof, kSemaine52), c = lie(1, prof, {}),
                 d = lie(3, prof, kSemaine3), e = lie(2, prof, kSemaine3);
  const TXiRelationCours& relations = base.RelationCours;
  EXPECT_THAT(relations.NumerosArticlesDeCoursNumero(2), ElementsAre(b, e, a));
  EXPECT_THAT(relations.NumerosArticlesDeCoursEtGenre(2, TypeGenreRessource::Salle), ElementsAre(a));
  EXPECT_THAT(relations.NumerosArticlesDeRessourceNumero(prof), ElementsAre(c, b, e, d));
  EXPECT_THAT(relations.ListeRelationsDeRessource(prof), ElementsAre(b, e, d));
  EXPECT_THAT(
      relations.ListeRelationsDuCours(2, {TypeGenreRessource::Professeur, TypeGenreRessource::Classe}, kSemaine3),
      ElementsAre(e));
  EXPECT_THAT(relations.ListeCoursDeRessource(prof), ElementsAre(1, 2, 2));
}

TEST_F(Cours, BrothersTakeTheirWeeks) {
  const auto fils = [&, pere = base.Cours.CreerArticle({.Ident = 950})](TypeCours cours) {
    cours.Ident = 951 + base.Cours.NombreArticles();
    const Cardinal numero = base.Cours.CreerArticle(cours);
    base.RelationParenteCours.Creer([&](auto& r) {
      r.NumeroCoursPere = pere;
      r.NumeroCoursFils = numero;
    });
    return numero;
  };
  const Cardinal premier = fils({.Etat = TypeEtatCours::Pose, .DomaineCours = TypeDomaine::Semaine(1)});
  fils({.Etat = TypeEtatCours::Pose, .DomaineCours = kSemaine3, .CoursMobile = true});
  fils({.DomaineCours = kSemaine52});
  fils({.DomaineCours = TypeDomaine::Semaine(5), .CoursMobile = true});
  const Cardinal copie = base.Cours.CreerArticle({.Ident = 970, .Persistance = epLocale, .NumeroCoursCopie = premier});
  EXPECT_EQ(base.RelationParenteCours.DomaineCoursDesFreres(premier), kSemaine3 | kSemaine52);
  EXPECT_EQ(base.RelationParenteCours.DomaineCoursDesFreres(copie), kSemaine3 | kSemaine52);
  EXPECT_TRUE(base.RelationParenteCours.DomaineCoursDesFreres(1).EstVide());
  EXPECT_THROW(Ecrit(base.Cours, copie), EExceptionSerialisationArticle);
}

TEST_F(Cours, ASubjectExcludesItselfUnlessItsHoursAreLimited) {
  base.RelationMatieres.Creer([&](auto& r) {
    r.NumeroMatiere1 = 2;
    r.NumeroMatiere2 = 2;
  });
  base.RelationMatieres.Creer([&](auto& r) {
    r.NumeroMatiere1 = 2;
    r.NumeroMatiere2 = 1;
  });
  EXPECT_THAT(base.RelationMatieres.MatieresIncompatibles(2), ElementsAre(1, 2));
  base.Matiere.ModifierArticle(2, {.Ident = 10, .Libelle = "Physique", .MaxHeuresJour = 4});
  EXPECT_THAT(base.RelationMatieres.MatieresIncompatibles(2), ElementsAre(1));
  EXPECT_THAT(base.RelationMatieres.MatieresIncompatibles(1), IsEmpty());
}

// From 2 places per hour, Monday to Saturday, to 4 per hour without Saturday.
TEST_F(Cours, ANewTimeGridMovesThePlaces) {
  base.ParametresTemps.Modifier([](auto& grille) {
    grille.PlacesParJour = 40;
    grille.JoursOuvres = {1, 2, 3, 4, 5};
  });
  TypeParametresTemps ancienne;
  base.ConversionGrille.emplace(*base.ParametresTemps).Remplacer(ancienne);

  const auto cours = [&](Cardinal ident, Cardinal place) -> const TypeCours& {
    return Lit(base.Cours,
               Net(ident, '\2', '\2', kSemaine3, kSemaine3, true, '\0', '\0', place, 3u, 1u, 10u, 11u, 11u) +
                   Zeros(4 * 2 + 1 + 4 + 1 + 4 * 4 + 8 + 4 * 2 + 3));
  };
  const TypeCours mardi = cours(20, 25), samedi = cours(21, 101);
  EXPECT_EQ(mardi.Duree, 6u);
  EXPECT_EQ(mardi.Place, 200u);
  EXPECT_EQ(mardi.Etat, TypeEtatCours::Pose);
  EXPECT_EQ(base.ConversionGrille->PositionsCours.at(20).Place, 50u);
  EXPECT_EQ(samedi.Etat, TypeEtatCours::EnEchec);
  EXPECT_EQ(base.ConversionGrille->PositionsCours.at(21).Place, 200u);
  EXPECT_EQ(base.ConversionGrille->PositionsCours.at(21).Etat, TypeEtatCours::Pose);

  const auto indisponible = [&](Cardinal ident, Cardinal debut, Cardinal fin) -> const TypeDisponibilite& {
    return Lit(base.DisponibiliteCours, Net(ident, 900u, '\1', debut, fin, kSemaine3));
  };
  EXPECT_EQ(indisponible(20, 20, 39).PlaceFin, 79u);
  EXPECT_EQ(indisponible(21, 100, 119).NumeroArticle, 0u);

  EXPECT_EQ(Lit(base.Matiere, Net(20u, "", "", "Sport", "", 0, 0u, 4u, 999u, true, false, 0u)).MaxHeuresJour, 8u);
  EXPECT_EQ(base.Matiere.Get(3).MaxHeuresHebdo, 200u);
}

}  // namespace
