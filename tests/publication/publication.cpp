/*
 * Checks what lies beneath the pages: how Publication decides whether a function runs, when a kept
 * answer may serve again, how resources and article numbers are read, which weeks may be
 * consulted, and how much the cache holds. Small functions that write A, write B or fail stand in
 * for real pages, so that the answer shows which of them ran. The tests change base, session or
 * settings between calls, and the order of those calls is part of what they check.
 */
#include "publication/publication.h"

#include "domaine/temps/calendrier.h"
#include "publication/parametres/http_parametres.h"
#include "publication/parametres/periode_consultation.h"
#include "regles/ressources/familles.h"
#include "tests/publication/navigateur.h"

namespace {

using testing::HasSubstr;
using testing::StartsWith;

bool Jamais(const Appel&) { return false; }
void EcrireA(Appel& a) { a.x.CreerCategorie("A"); }
void EcrireB(Appel& a) { a.x.CreerCategorie("B"); }
// Fails while A is open. The destructor of the element closes it as the exception passes, so the
// answer still holds a whole A before the error.
void Echouer(Appel& a) {
  const Xml::Element element(a.x, "A");
  a.base.Ressource.Get(99);
}

TEST_F(Navigateur, AFunctionRunsWhenTheVisitorMayCallIt) {
  EXPECT_EQ(appelle({.Nom = "F", .Ecrire = EcrireA, .Droit = PourTous}), "<A/>");
  EXPECT_EQ(appelle({.Nom = "F", .Ecrire = EcrireA, .Droit = Jamais}), "");
  // Refus answers for parameters that are turned down; a missing right, as in the call before,
  // gives an empty answer.
  EXPECT_EQ(appelle({.Nom = "F", .Ecrire = EcrireA, .Droit = PourTous, .Parametres = Jamais, .Refus = EcrireB}),
            "<B/>");
  const Fonction privee{
      .Nom = "F", .Ecrire = EcrireA, .Etape = TypeEtapeSession::Authentifiee, .Droit = PourTous, .Refus = EcrireB};
  // The session has not reached the stage asked for, and Refus is not called for that either.
  EXPECT_EQ(appelle(privee), "");
  session.Etape = TypeEtapeSession::Authentifiee;
  EXPECT_EQ(appelle(privee), "<A/>");
  void (*const sansParametres)(Appel&) = [](Appel&) { throw std::invalid_argument("Erreur lecture xml"); };
  EXPECT_EQ(appelle(sansParametres), "<Erreur T=\"1\">0</Erreur>");
  // Neither refusals nor unreadable parameters are logged; the failure inside a function, next,
  // is.
  EXPECT_EQ(journal, "");
  EXPECT_EQ(appelle(Echouer), "<A/><Erreur T=\"1\">0</Erreur>");
  EXPECT_THAT(journal, StartsWith("Fonction : "));
}

// One answer for all who ask the same, until what it depends on changes.
TEST_F(Navigateur, AKeptAnswerFollowsTheBase) {
  // The function is a plain pointer, so its lambda can capture nothing and counts in a static. It
  // is set to 0 apart, since a static outlives one run of the test.
  static int ecritures;
  ecritures = 0;
  const Fonction noms{.Nom = "Noms",
                      .Ecrire =
                          [](Appel& a) {
                            ++ecritures;
                            a.x.CreerString("Nom", a.GetString("Debut") + a.base.Matiere.Get(2).Libelle);
                          },
                      .Droit = PourTous,
                      .Depend = {TypeRevision::Autres},
                      .EcrireSession = [](Appel& a) { a.x.CreerCardinal("Session", a.session.Numero); }};
  const std::string debut = "<Debut T=\"3\">a</Debut>";
  // Gets number 2, by which the function above reads it.
  matiere("Maths");
  session.Numero = 1;
  EXPECT_EQ(appelle(noms, debut), "<Nom T=\"3\">aMaths</Nom><Session T=\"1\">1</Session>");
  session.Numero = 2;
  // A new course does not touch TypeRevision::Autres, so the kept text still serves. Only
  // EcrireSession runs again, which is why the session number changes while ecritures stays at 1.
  cours(2, 0, {});
  EXPECT_EQ(appelle(noms, debut), "<Nom T=\"3\">aMaths</Nom><Session T=\"1\">2</Session>");
  EXPECT_EQ(ecritures, 1);

  modifie(base.Matiere, 2, [](auto& m) { m.Libelle = "Calcul"; });
  EXPECT_THAT(appelle(noms, debut), HasSubstr("aCalcul"));
  appelle(noms);
  session.Droits[AccesSurSiteOnglet_Compte] = Droit_Lecture;
  appelle(noms);
  publication.EffectuerChangementDeLangue();
  appelle(noms);
  // One writing at first, then one more for each of four changes: the subject, the parameters, the
  // rights of the session and the language.
  EXPECT_EQ(ecritures, 5);
}

TEST_F(Navigateur, AResourceMustBeOfItsKind) {
  const Cardinal salleB = salle("B"), martin = base.Eleve.CreerArticle({.Ident = ++Ecole::ident, .Nom = "Martin"});
  const auto lire = [&](const std::string& attributs) {
    pugi::xml_document document;
    TXmlDonneesProduit::LireDocument("<RessourceInternet " + attributs + "/>", document);
    const auto lue = RessourceInternet::Lire(base, document.document_element());
    return lue ? lue->Libelle(base) : "-";
  };
  const std::string numeroSalle = " N=\"" + ident(base.Ressource, salleB) + "\"";
  const std::string numeroEleve = " N=\"" + ident(base.Eleve, martin) + "\"";
  EXPECT_EQ(lire("G=\"3\"" + numeroSalle), "B");
  EXPECT_EQ(lire("G=\"0\"" + numeroSalle), "-");
  EXPECT_EQ(lire("G=\"2\"" + numeroEleve), "Martin");
  // The number is valid, but for a room: kind 2 looks among students and must not find it.
  EXPECT_EQ(lire("G=\"2\"" + numeroSalle), "-");
  EXPECT_EQ(lire("G=\"6\"" + numeroSalle), "-");
  EXPECT_EQ(lire("G=\"3\""), "-");
}

TEST_F(Navigateur, ArticlesHaveTheLabelsAndRanksOfTheirTables) {
  const Num<TypeCalendrier> calendrier = base.Calendrier.CreerArticle({.Ident = 90});
  EXPECT_EQ(calendrier.Libelle(base), "Défaut");
  EXPECT_EQ(calendrier.Rang(base), 0u);
  // Created before Anglais and with a space at the end: the label is trimmed, and the rank follows
  // names, not creation.
  const Num<TypeMatiere> svt = matiere("SVT "), anglais = matiere("Anglais");
  EXPECT_EQ(svt.Libelle(base), "SVT");
  EXPECT_LT(anglais.Rang(base), svt.Rang(base));
  // No site was created, so the label is empty and the identifier 0, which leaves "0".
  EXPECT_EQ(Num<TypeSite>(12).Libelle(base) + std::to_string(Num<TypeSite>(12).Ident(base).valeur), "0");
}

TEST_F(Navigateur, ConsultationPeriodsFollowTheSettingsOfTheKind) {
  const Cardinal classeA = classe("A"), martin = professeur("Martin");
  const auto periodeEnSemaine = [&](int semaine, TypeHttpRessourceInternet genre, Cardinal numero) {
    // The Monday of that week. Weeks before the year have numbers below 1: week -2 begins 21 days
    // before the first date.
    const TDateTime jour = base.ParametresTemps->PremiereDate + 7 * (semaine - 1);
    return GetPeriodeConsultation(base, publication.Parametres(), jour, {genre, numero}).EnChaine();
  };
  const auto periode = [&](TypeHttpRessourceInternet genre, Cardinal numero) {
    return periodeEnSemaine(50, genre, numero);
  };
  EXPECT_EQ(periode(RessourceInternetEnseignants, martin), "[1..52]");
  // One digit for each week from the first, so 0011 opens weeks 3 and 4.
  regle({{"PlanningGeneral", 0}}, "PeriodeConsultation", "0011");
  EXPECT_EQ(periode(RessourceInternetEnseignants, martin), "[3..4]");
  EXPECT_EQ(periode(RessourceInternetTD, classeA), "[3..4]");

  regle({{"Ressource", RessourceInternetDiplomes}}, "ActiverPeriodeConsultation", "true");
  const auto regleGenre = [&](const char* genre) {
    regle({{"Ressource", RessourceInternetDiplomes}}, "PeriodeConsultation.Genre", genre);
  };
  regleGenre("1");
  // Students follow the settings of classes. The period runs from the current week to four weeks
  // later, cut to the year: 50 to 54 becomes 50 to 52, -2 to 2 becomes 1 to 2, and -4 to 0 leaves
  // nothing.
  EXPECT_EQ(periode(RessourceInternetEtudiants, 0), "[50..52]");
  EXPECT_EQ(periodeEnSemaine(-2, RessourceInternetEtudiants, 0), "[1..2]");  // the year has not begun
  EXPECT_EQ(periodeEnSemaine(-4, RessourceInternetEtudiants, 0), "[]");
  EXPECT_EQ(periode(RessourceInternetEnseignants, martin), "[3..4]");
  regleGenre("3");
  // From the beginning of the year to the current week, with 0 weeks added.
  regle({{"Ressource", RessourceInternetDiplomes}}, "PeriodeConsultation.Semaines2", "0");
  EXPECT_EQ(periode(RessourceInternetDiplomes, classeA), "[1..50]");

  regleGenre("2");
  // Week 50 lies only in the second period, so that one is taken, for the class and for its
  // student. A student without a class has no calendar, hence no week.
  const Cardinal semestres = base.Calendrier.CreerArticle(
      {.Ident = 90, .Calendrier = {TypeDomaine::Intervalle(1, 49), TypeDomaine::Intervalle(40, 51)}});
  modifie(base.Ressource, classeA, [&](auto& r) { r.NumeroCalendrier = semestres; });
  const Cardinal eleve = base.Eleve.CreerArticle({.Ident = 91});
  base.RelationRessourceEleve.CreerArticle({.Ident = 92, .NumeroRessource = classeA, .NumeroEleve = eleve});
  EXPECT_EQ(periode(RessourceInternetDiplomes, classeA), "[40..51]");
  EXPECT_EQ(periode(RessourceInternetEtudiants, eleve), "[40..51]");
  EXPECT_EQ(periode(RessourceInternetEtudiants, 0), "[]");
  EXPECT_THROW(periode(RessourceInternetDiplomes, 999), EExceptionArticleInexistant);
}

TEST_F(Navigateur, KeptAnswersLeaveRoomForTheirCodedForms) {
  CacheReponses cache(base);
  // An entry counts three times its text, so a quarter of the limit fits and twice that, tried
  // below, does not.
  const std::string longue(CacheReponses::kTailleMaxEntree / 4, 'x');
  std::size_t gardees = 0;
  do {
    // Adds entries until the first one is pushed out. The bound of 1000 ends the loop if that
    // never happens.
    cache.Garder(std::to_string(gardees), {}, longue);
    ASSERT_TRUE(cache.Trouver(std::to_string(gardees), {}));
  } while (cache.Trouver("0", {}) && ++gardees < 1000);
  EXPECT_NEAR(gardees, CacheReponses::kTailleMax / (3 * longue.size()), 1);
  // Nor does one that is too long push out the others.
  EXPECT_EQ(cache.Garder("trop", {}, longue + longue)->Texte.size(), 2 * longue.size());
  EXPECT_FALSE(cache.Trouver("trop", {}));
  EXPECT_TRUE(cache.Trouver(std::to_string(gardees), {}));
}

}  // namespace
