/*
 * Checks the XML lists that the pages share: rooms, families, sites, a teacher's classes and
 * calendars, and programmes with their documents. Each test stores linked records first, then
 * calls the serialiser or a whole page through appelle and compares the text, often in full, so
 * the order of elements and attributes counts as much as their values. Expected texts are
 * assembled from the identifiers that the base gave to the records, and fragments that occur in
 * several answers are built once and reused.
 */
#include "publication/vocabulaire/http_serialiser.h"

#include "publication/pedagogie/programmes.h"
#include "publication/ressources/donnees_ressource.h"
#include "tests/publication/navigateur.h"

namespace {

using testing::HasSubstr;
using testing::Not;

struct ListesDesPages : Navigateur {
  // N and L of an element.
  template <typename Table>
  std::string article(const Table& table, Cardinal numero, const std::string& libelle) {
    return " N=\"" + ident(table, numero) + "\" L=\"" + libelle + "\"";
  }
};

TEST_F(ListesDesPages, RoomsTellTheirGroupSiteAndFamilies) {
  const Cardinal site = base.Site.CreerArticle({.Ident = ++Ecole::ident, .Nom = "Nord"});
  const Cardinal b12 = salle("B12"), amphis = salle("Amphis", 3);
  contient(amphis, b12);
  // Site and capacity are set on the group alone. B12 is expected to show the group's site but a
  // capacity of 0, so the site passes down to the member and the capacity does not.
  modifie(base.Ressource, amphis, [&](auto& r) {
    r.NumeroSite = site;
    r.EffectifSaisi = 90;
    r.AccessibleALaReservation = false;
  });
  // Being unpublished does not remove B12 from either list below; it is just written as false.
  modifie(base.Ressource, b12, [&](auto& r) { r.EstPublie = false; });
  const Cardinal famille =
      base.Famille.CreerArticle({.Ident = ++Ecole::ident, .Genres = {GF_Salles}, .Nom = "Matériel"});
  const Cardinal ecran =
      base.SousFamille.CreerArticle({.Ident = ++Ecole::ident, .NumeroFamille = famille, .Nom = "Écran"});
  base.RelationFamille.CreerArticle({.Ident = ++Ecole::ident,
                                     .NumeroElement = b12,
                                     .GenreFamille = GF_Salles,
                                     .NumeroFamille = famille,
                                     .NumeroSousFamille = ecran});
  // The end of B12 and of the list, shared by both expected answers because B12 comes last in
  // each.
  const std::string fin = "<Capacite T=\"1\">0</Capacite><Site" + article(base.Site, site, "Nord") +
                          "/><EstPublie T=\"2\">false</EstPublie><SousFamille" +
                          article(base.SousFamille, ecran, "Écran") + "/></Salle></ListeSalles>";
  const std::string debutB12 = "<Salle" + article(base.Ressource, b12, "B12") + ">";
  // The group reports its 3 occurrences and, separately, the 1 room it contains.
  EXPECT_EQ(appelle([](Appel& a) { THttpSerialiser::ListeSalles(a, THttpSerialiser::PourReservation::Non); }),
            "<ListeSalles><Salle" + article(base.Ressource, amphis, "Amphis") +
                "><Occurences T=\"1\">3</Occurences><NombreSalles T=\"1\">1</NombreSalles>"
                "<Capacite T=\"1\">90</Capacite><Site" +
                article(base.Site, site, "Nord") + "/><EstPublie T=\"2\">true</EstPublie></Salle>" + debutB12 +
                "<Groupe" + article(base.Ressource, amphis, "Amphis") + "/>" + fin);
  // For reservations the group disappears, being closed to them, and B12 loses its Groupe element
  // as well, while it keeps the site it gets from that group.
  EXPECT_EQ(appelle([](Appel& a) { THttpSerialiser::ListeSalles(a, THttpSerialiser::PourReservation::Oui); }),
            "<ListeSalles>" + debutB12 + fin);
  EXPECT_THAT(appelle(THttpSerialiser::ListeFamilles), HasSubstr("P=\"1\" L=\"Matériel\"><SousFamille"));

  // The list of sites stays empty until sites are activated, even though the rooms above already
  // carried theirs.
  EXPECT_EQ(appelle(THttpSerialiser::ListeSites), "");
  base.ParametresSite.Modifier([](auto& p) { p.Activation = TypeGenreActivation::ToutMoment; });
  EXPECT_EQ(appelle(THttpSerialiser::ListeSites),
            "<ListeSites><Site" + article(base.Site, site, "Nord") + "/></ListeSites>");
}

TEST_F(ListesDesPages, ATeacherFollowsTheCalendarsOfHisClasses) {
  const Cardinal martin = professeur("Martin"), a = classe("A"), b = classe("B"), c = classe("C");
  modifie(base.Ressource, martin, [](auto& r) { r.Prenom = "Paul"; });
  // Names just two periods, so the third has to fall back on a numbered label, expected below as
  // Période 3 for G 2.
  const Cardinal semestres = base.Calendrier.CreerArticle(
      {.Ident = ++Ecole::ident, .Libelle = "Semestres", .LibPeriodes = {"Année", "Premier"}});
  modifie(base.Ressource, b, [&](auto& r) { r.NumeroCalendrier = semestres; });
  cours(2, 0, {martin, b});
  cours(2, 2, {martin, a, b});
  for (const Cardinal diplome : {c, b}) {
    base.RelationProfesseurDiplome.CreerArticle(
        {.Ident = ++Ecole::ident, .NumeroProfesseur = martin, .NumeroDiplome = diplome});
  }
  // Classes come in the order in which they are first met, each once: b from the first course, a
  // from the second, then c from the diplomas, where b is not repeated.
  EXPECT_THAT(THttpDonneesRessource::GetListePublics(base, martin), ElementsAre(b, a, c));
  // Class b has the calendar Semestres, while a and c have none and share the single 0.
  EXPECT_THAT(THttpDonneesRessource::GetListeCalendriers(base, martin), ElementsAre(semestres, 0));

  // A static local can be used in the lambda without a capture, so the lambda stays convertible to
  // a plain function pointer. It is assigned apart from its declaration because a static
  // initializer runs once, which would keep an old number if the test were repeated in the same
  // process.
  static Cardinal connecte;
  connecte = martin;
  const std::string reponse = appelle([](Appel& appel) { THttpDonneesConnexion::Professeur(appel, connecte); });
  EXPECT_THAT(reponse, HasSubstr("<Utilisateur G=\"0\"" + article(base.Ressource, martin, "Martin") +
                                 "><NomComplet T=\"3\">Martin Paul</NomComplet><ListeCalendriers><Calendrier"));
  EXPECT_THAT(reponse, HasSubstr("<Periode G=\"1\" L=\"Premier\"><Domaine T=\"8\">[1..13]</Domaine></Periode>"
                                 "<Periode G=\"2\" L=\"Période 3\">"));
}

TEST_F(ListesDesPages, ProgrammesWithTheirServicesContentsAndDocuments) {
  const Cardinal martin = professeur("Martin"), a = classe("A"), maths = matiere("Maths");
  const Cardinal algebre =
      base.Programme.CreerArticle({.Ident = ++Ecole::ident, .Nom = "Algèbre", .NoRessource = martin});
  // Both relations carry the same IdentRPR, so they are expected as one Service numbered 71, in
  // which Martin becomes the Professeur and class A the Public, whatever the order of storage.
  for (const Cardinal ressource : {a, martin}) {
    base.RelationProgrammeRessource.CreerArticle({.Ident = ++Ecole::ident,
                                                  .NumeroProgramme = algebre,
                                                  .NumeroMatiere = maths,
                                                  .NumeroRessource = ressource,
                                                  .IdentRPR = 71});
  }
  const Cardinal groupes = base.ProgrammeContenu.CreerArticle({.Ident = ++Ecole::ident,
                                                               .NoProgramme = algebre,
                                                               .Nom = "Groupes",
                                                               .Description = "Lagrange",
                                                               .NbSeance = 2,
                                                               .NoOrdre = 1});
  // The path contains a single backslash; the label expected below is td.pdf, without the folder.
  const Cardinal fichier = base.FichierExterne.CreerArticle({.Ident = ++Ecole::ident, .CheminRelatif = "12\\td.pdf"});
  const Cardinal document = base.DocumentJoint.CreerArticle(
      {.Ident = ++Ecole::ident, .NumeroProfesseur = martin, .NumeroFichierExterne = fichier});
  base.RelationDocumentJoint.CreerArticle(
      {.Ident = ++Ecole::ident, .NumeroProgrammeContenu = groupes, .NumeroDocumentJoint = document});
  // Hides the helper of the same name for the rest of this test, so teachers must be created
  // before this line.
  const std::string professeur = "<Professeur N=\"" + ident(base.Ressource, martin) + "\"/>";
  // Left unclosed on purpose: it ends at once inside the Contenu, and goes on with a Url in the
  // lists of documents.
  const std::string lienDocument =
      "<DocumentJoint N=\"" + ident(base.DocumentJoint, document) + "\" P=\"1\" L=\"td.pdf\"";
  EXPECT_THAT(
      appelle(PageProgrammesProfesseur, professeur),
      testing::StartsWith("<ListeProgrammes><Programme N=\"" + ident(base.Programme, algebre) +
                          "\" P=\"1\" L=\"Algèbre\"><Service N=\"71\"><Matiere" +
                          article(base.Matiere, maths, "Maths") + "/><Professeur" +
                          article(base.Ressource, martin, "Martin") + "/><Public" + article(base.Ressource, a, "A") +
                          "/></Service><Contenu N=\"" + ident(base.ProgrammeContenu, groupes) +
                          "\" P=\"1\" L=\"Groupes\"><Descriptif T=\"3\">Lagrange</Descriptif>"
                          "<NbrSeances T=\"1\">2</NbrSeances><Ordre T=\"1\">1</Ordre>" +
                          lienDocument + "/></Contenu></Programme></ListeProgrammes><ListeDocumentJoints>" +
                          lienDocument + "><Url T=\"3\"></Url></DocumentJoint></ListeDocumentJoints><ListeCours>"));
  // Without a teacher the programmes and documents are empty elements, but the list of courses is
  // still opened.
  EXPECT_THAT(appelle(PageProgrammesProfesseur), HasSubstr("<ListeProgrammes/><ListeDocumentJoints/><ListeCours>"));
  EXPECT_EQ(appelle(PageDocumentsJoints), lienDocument + "><Url T=\"3\"></Url></DocumentJoint>");
}

}  // namespace
