#include "regles/ressources/ressources.h"

#include "regles/affichage/textes.h"
#include "regles/planning/calendrier.h"
#include "regles/planning/sites.h"
#include "tests/regles/ecole.h"

using enum TypeGenreRessource;

namespace {

// Two classes: the first has two TDs and an option, one TD is linked with the option and with one of the other class.
struct Diplomes : Ecole {
  const Cardinal premiere = classe("Première A"), seconde = classe("Seconde");
  const Cardinal td1 = partie(premiere, TD, "gr1", "Groupes"), td2 = partie(premiere, TD, "gr2", "Langues");
  const Cardinal latin = partie(premiere, Option, "Latin", ""), autre = partie(seconde, TD, "gr1", "Groupes");
};

TEST_F(Diplomes, PartsAreListedWithThoseThatAreLinked) {
  using TRequetesRessources::ListePartiesDeRessourceNumero, TRequetesRessources::Parties;
  relie(td1, latin);
  relie(autre, td1);
  relie(premiere, autre);
  const Cardinal ensemble = groupe("Ensemble", {td1, seconde});

  EXPECT_THAT(ListePartiesDeRessourceNumero(base, td1, Parties::DuDiplome), ElementsAre(td1, latin));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, td1, Parties::Elargies), ElementsAre(td1, latin, autre));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, premiere, Parties::DuDiplome), ElementsAre(td1, td2, latin));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, premiere, Parties::Elargies), ElementsAre(td1, td2, latin, autre));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, ensemble, Parties::DuDiplome), ElementsAre(seconde, td1));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, professeur("Martin"), Parties::Elargies), IsEmpty());
  EXPECT_THAT(ListeRessourcesLieesParLiensPartie(base, td1, Meres::UneAutre), ElementsAre(autre));
  EXPECT_THAT(ListeRessourcesDeGenreContenantRessource(base, td1, Groupe), ElementsAre(ensemble));
  EXPECT_THAT(TGroupe::ListeComposantesDeGroupeNumero(base, ensemble), ElementsAre(seconde, td1));
}

TEST_F(Diplomes, RoomsStandUnderTheirGroup) {
  const Cardinal labos = salle("Labos", 2), labo1 = salle("Labo 1"), amphi = salle("Amphi");
  contient(labos, labos);
  contient(labos, labo1);
  const Cardinal nord = base.Site.CreerArticle({.Ident = 1, .Nom = "Nord"});
  const Cardinal sud = base.Site.CreerArticle({.Ident = 2, .Nom = "Sud"});
  base.Site.FNumeroSitePrincipal = sud;
  modifie(base.Ressource, labos, [&](auto& r) { r.NumeroSite = nord; });
  const Cardinal chimie = cours(matiere("Chimie"), 0, {labos, amphi});

  EXPECT_THAT(TRequetesSalles::ListeSallesDuGroupeDeSalles(base, labos), ElementsAre(labo1));
  EXPECT_EQ(TRequetesSalles::NumeroGroupeDeSalles(base, labos), 0u);
  EXPECT_EQ(TRequetesRessources::NumeroMere(base, labo1), labos);
  EXPECT_EQ(TRequetesRessources::NumeroMere(base, amphi), amphi);
  EXPECT_EQ(TRequetesRessources::NumeroMere(base, td1), premiere);
  EXPECT_EQ(TRequetesSites::NumeroSiteDeRessourceNumero(base, labo1), nord);
  EXPECT_EQ(TRequetesSites::NumeroSiteDeRessourceNumero(base, amphi), 0u);
  EXPECT_THAT(TSites::NumerosSitesDuCours(base, chimie, TypeDomaine::Complet()), ElementsAre(nord, sud));
  EXPECT_THAT(TSites::NumerosSitesDuCours(base, chimie, TypeDomaine::Semaine(50)), IsEmpty());
  EXPECT_EQ(TSites::GetOrdreDansTri(base, 99), 3u);
}

TEST_F(Diplomes, ALoginFindsWhoBearsItLetterForLetter) {
  const Cardinal majuscules = professeur("A"), minuscules = professeur("B");
  modifie(base.Ressource, majuscules, [](auto& r) { r.Identifiant = r.IdentifiantCAS = "MARTIN"; });
  modifie(base.Ressource, minuscules, [](auto& r) { r.Identifiant = r.IdentifiantCAS = "martin"; });
  EXPECT_EQ(RessourceDuGenreParIdentifiant(base, Professeur, "martin"), minuscules);
  EXPECT_EQ(ProfesseurParIdentifiantCAS(base, "MARTIN"), majuscules);
  EXPECT_EQ(RessourceDuGenreParIdentifiant(base, Classe, "martin"), 0u);
  EXPECT_EQ(RessourceDuGenreParIdentifiant(base, Classe, ""), 0u);  // no class has a login
}

TEST_F(Diplomes, TextsSayWhatIsAskedAndNeverNothing) {
  base.Civilite.CreerArticle({.Ident = 1, .Nom = "M."});
  const Cardinal dupont = ressource(Professeur, "Dupont", " DUP "), sansCode = professeur("Martin");
  modifie(base.Ressource, dupont, [](auto& r) { r.Prenom = "Marc", r.NumeroCivilite = 1; });
  base.LibelleClasse.CreerArticle({.Ident = 1, .NumeroClasse = premiere, .NomComplet = "Première générale"});
  modifie(base.Ressource, premiere, [](auto& r) { r.Code = "PREA"; });
  const Cardinal labos = salle("Labos", 2), labo1 = salle("Labo 1");
  contient(labos, labo1);
  base.LibelleSalle.CreerArticle({.Ident = 1, .NumeroSalle = labo1, .NomComplet = "Laboratoire de chimie"});

  const struct {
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

TEST_F(Ecole, HolidaysFillDaysAndWeeks) {
  // 5 September 2011 is the first Monday.
  const auto ferie = [&](int mois, int debut, int fin) {
    base.JourFerie.CreerArticle(
        {.Ident = ++ident, .DateDebut = EncoderDate({2011, mois, debut}), .DateFin = EncoderDate({2011, mois, fin})});
  };
  ferie(10, 22, 30);  // a Saturday to a Sunday
  ferie(11, 11, 11);
  ferie(8, 1, 5);
  EXPECT_EQ(DomaineJoursFeries(base), TypeDomaine::Semaine(8));
  EXPECT_TRUE(DomaineJoursFeries(base, TypeDomaine::Semaine(7)).EstVide());
  EXPECT_EQ(JoursFeriesDeLAnnee(base).count(), 10u);
  EXPECT_TRUE(EstJourFerie(base, EncoderDate({2011, 10, 30, 18, 0})));
  EXPECT_FALSE(EstJourFerie(base, EncoderDate({2011, 10, 31})));
}

TEST_F(Ecole, PlacesFallOnWorkingDays) {
  EXPECT_EQ(DateDePlace(base, 2, 2 * kParJour + 19), EncoderDate({2011, 9, 14}));
  // The first column is the first working day, whichever that is.
  base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {2, 4, 5}; });
  EXPECT_EQ(TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(base, 3), 2);
  EXPECT_EQ(TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(base, kParJour), 4);
  EXPECT_EQ(TMethodesDomaineCX::ToStrDateCX(base, TypeDomaine::Intervalle(4, 5), 2, 5, "duau dd mmmm yyyy"),
            "du 27 septembre au 07 octobre 2011");
}

}  // namespace
