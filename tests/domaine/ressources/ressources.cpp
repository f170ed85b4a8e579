/*
 * Tests resources and the tables around them: their byte layouts, old and new, the initial
 * articles of a base, and the lookups and calculations that rest on them. Small builders join the
 * pieces of a resource record, so the bytes expected after an old record is read come from the
 * same builders as current ones. Most tests share a fixture whose articles are numbered from 1 in
 * order of creation, and expected numbers rely on it. Old resources also leave links pending,
 * which become articles of other tables when the conversions are called.
 */
#include "application/langues/textes_communs.h"
#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using enum TypeGenreRessource;

// One article of each table that resources refer to, under an Ident that is not its number.
struct Ressources : ArticlesStockes {
  Ressources() {
    base.CopieUtilisateur.CreerArticle({.Ident = 8, .NoOriginal = 3, .Nom = "DUPONT"});
    base.Civilite.CreerArticle({.Ident = 9});
    base.Civilite.CreerArticle({.Ident = 10, .Nom = "Mme"});
    // Set by hand to the unnamed civility, number 1: this is what a teacher gets when his own
    // civility is unknown.
    base.Civilite.FNumeroArticleVide = 1;
    base.Lieu.CreerArticle({.Ident = 11});
    base.StatutProfesseur.CreerArticle({.Ident = 12, .Nom = "PEG", .Quotite = 1000, .T1 = 600, .T3 = 107});
    // Number 2, and the one marked as default, so a new teacher gets this status although another
    // comes first.
    base.StatutProfesseur.CreerArticle({.Ident = 13, .Nom = "Vacataire", .Quotite = 700, .T1 = 600, .Defaut = true});
    // Number 1 is the default calendar, which a class read without a calendar receives.
    base.Calendrier.CreerArticle({.Ident = 60, .Libelle = "Année", .EstParDefaut = true});
    base.Calendrier.CreerArticle({.Ident = 61, .Libelle = "Semestres"});
    base.Site.CreerArticle({.Ident = 70, .Nom = "Nord"});
    base.Matiere.CreerArticle({.Ident = 80, .Libelle = "Maths"});
    base.Matiere.CreerArticle({.Ident = 81, .Libelle = "Calcul"});
    base.Cursus.CreerArticle({.Ident = 90});
    Ressource(33, Classe, "1 A");
    Ressource(34, TD, "1 A1");
    // The class is given by number: 1 is resource 33, created two lines above.
    base.Partition.CreerArticle({.Ident = 20, .Nom = "Langues", .NumeroClasse = 1});
  }
  Cardinal Ressource(Cardinal ident, TypeGenreRessource genre, const std::string& nom) {
    TypeRessource ressource;
    // Runs before the Ident and the name are set, so that these two have the last word over what
    // goes with the kind.
    base.Ressource.InitialiserRessource(ressource, genre);
    ressource.Ident = ident;
    ressource.Nom = nom;
    return base.Ressource.CreerArticle(ressource);
  }
};

// A resource in the current layout: what all have, what teachers have, what classes and rooms have.
Octets Commun(Cardinal ident, const char* cas, const char* nom, Cardinal proprietaire, TypeGenreRessource genre) {
  // The second flag is true for TD alone. Older records can carry it for other kinds, but the
  // expected bytes drop it there: room 38 is read with both flags set and written with the first
  // only.
  return Net(ident, "login", cas, nom, "C", 0u, 25u, 24u, true, genre == TD, 12u, 40u, kSemaine3, proprietaire, genre);
}
const Octets kQuotites = Net(1, 2, 3, 4, 5, 6, 7, 8);
// The parameters are the values that older layouts lack or hold differently: the third address
// line, the dialling code, the limits in days and the last telephone flag.
Octets DeProfesseur(const char* adresse3, const char* indicatif, Integer jours, bool sms) {
  const Octets debut = kQuotites + Net(1u, 10u, 13u, "secret", "Zoé", "z@x", "Lys", "1 rue", "Bât. A");
  return debut + Net(adresse3, "", "75000", 11u, 0u, 0u, "01", indicatif, "06", 9000.0, 0u, false, 0u, 0u, 0u, "") +
         Net(jours, jours, jours, sms, false);
}
// The 48 bytes are eight quotas, three numbers and an empty text, 32 + 12 + 4; the 60 after the
// first name run to the end of the teacher's part. The first name is a parameter because old
// classes and rooms keep theirs when converted, while the other teacher fields are cleared.
Octets SansProfesseur(const char* prenom = "") { return Zeros(48) + Net(prenom) + Zeros(60); }
// The 14 zeros are three limits in days of four bytes and two flags of one byte.
Octets DePublic(Cardinal calendrier) { return Net(calendrier, true, 0u, 0u, 0u, "") + Zeros(14); }
// One zero less than for a class, as the last flag is written from the parameter.
Octets DeSalle(const char* email, bool reservable) {
  return Net(0u, false, 3u, 1u, 70u, email) + Zeros(13) + Net(reservable);
}

TEST_F(Ressources, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  // The order matters: teacher 35 comes before his quotas and diploma, room 37 before its label
  // and subjects, site 71 before its journey.
  const std::vector<Cas> cas = {
      {base.Civilite, Net(14u) + Court("M.", 5)},
      {base.Site, Net(71u) + Court("Sud", 30) + Net(0xFF8000, false)},
      {base.TrajetSite, Net(27u, 70u, 71u, 15)},
      {base.JourFerie, Net(28u, 40000.0, 40001.5)},
      {base.Calendrier, Net(62u, "Trimestres", kSemaine3, kSemaine52, kSemaine3, kSemaine52, kSemaine3) +
                            Net("T1", "T2", "", "", "T5", false)},
      {base.StatutProfesseur, Net(29u) + Court("PETT", 30) + Net(1800, 1200, 200, 100, true, 3500, 1, 2, kSemaine52)},
      {base.Ressource, Commun(35, "cas", "Martin", 8, Professeur) + DeProfesseur("Étage 1", "41", 5, true)},
      {base.Ressource, Commun(36, "", "2 B", 0, Classe) + SansProfesseur() + DePublic(61)},
      {base.Ressource, Commun(37, "", "Amphi", 0, Salle) + SansProfesseur() + DeSalle("a@x", true)},
      {base.Partition, Net(21u, "Sport", 33u, 0xFF)},
      {base.RelationRessourcePartition, Net(22u, 34u, 20u)},
      {base.RelationRessources, Net(23u, 33u, 34u, true)},
      {base.LiensPartie, Net(24u, 34u, 34u, true)},
      {base.LibelleClasse, Net(25u, 33u, "Première A")},
      {base.LibelleSalle, Net(26u, 37u, "Grand amphithéâtre")},
      {base.DisponibiliteRessource, Net(38u, 33u, '\1', 20u, 39u, kSemaine52)},
      {base.QuotitesProfesseur, Net(30u, 35u, 7) + Zeros(50 * 4) + Net(-1)},
      {base.RelationRessourceMatiere, Net(31u, '\5', 37u, 80u, 81u)},
      {base.RelationProfesseurDiplome, Net(32u, 35u, 33u)},
      {base.RessourceCursus, Net(39u, 33u, 90u, 61u, 4u)},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
  // The name is not in the bytes, which hold Idents 33 and 34; reading took it from resource 34.
  EXPECT_EQ(base.RelationRessources.Get(1).NomRessource2, "1 A1");
}

// As older bases hold them: below 6.0.99 aligned and by position, then packed and by Ident.
Octets RessourceAvant7(Cardinal ident, TypeGenreRessource genre, const Octets& publication, Octets selonGenre) {
  // The part that depends on the kind fills 44 bytes whatever the kind: a teacher uses all of them
  // (32 + 12), a class only 9, and zeros make up the rest.
  selonGenre.resize(44);
  // Fixed texts take their size plus one byte, so the first three make 81 + 31 + 17 = 129, and
  // three zeros bring the next number to 132, a multiple of four. The zeros after the kind and
  // before the double serve the same purpose.
  return Ansi("login", 80) + Ansi("Ancien", 30) + Ansi("C", 16) + Zeros(3) + Net(20, 5, 25u, 24u, 5u) + publication +
         Net(12u, 40u) + SeptOctets(kSemaine3) + Ansi("Du", 4) + Net(ident, static_cast<char>(genre)) + Zeros(3) +
         selonGenre + Ansi("secret", 30) + Ansi("Zo\xE9", 30) + Ansi("z@x", 50) + Ansi("Lys", 30) + Ansi("1 rue", 60) +
         Ansi("B\xE2t. A", 60) + Ansi("75000", 5) + Net(100) + Ansi("01", 20) + Ansi("06", 20) + Zeros(6) + Net(9000.0);
}
Octets RessourceAvant8(Cardinal ident, TypeGenreRessource genre, const Octets& telephone, const Octets& fin) {
  // Nothing is aligned here and references are Idents. The calendar, curriculum and site are
  // present for all kinds, so reading has to choose those that suit the kind: teacher 39 keeps
  // none of them.
  return Net(ident) + Ansi("login", 80) + Ansi("Ancien", 30) + Ansi("C", 16) + Net(20u, 5, 25u, 24u, 5u, true, true) +
         Net(12u, 40u, kSemaine3) + AncienLogin("du") + Net(static_cast<char>(genre)) + kQuotites +
         Net('\1', 10u, 13u) + Ansi("secret", 30) + Ansi("Zo\xE9", 30) + Ansi("z@x", 50) + Ansi("Lys", 30) +
         Ansi("1 rue", 60) + Ansi("B\xE2t. A", 60) + Ansi("75000", 5) + Net(11u) + telephone +
         Net(9000.0, 61u, 90u, true, 3u, '\1', 70u) + Ansi("a@x", 50) + Net(5, 5, 5) + fin;
}

TEST_F(Ressources, OlderLayoutsBecomeCurrentRecords) {
  // The old records name their owner by login, "Du" or "du", and must find this user whatever the
  // case. DUPONT begins with the same letters and must not be taken.
  base.CopieUtilisateur.CreerArticle({.Ident = 7, .Nom = "DU"});
  // Records from before 6.0.99 mostly name others by position. The expected bytes show the scale:
  // 100 is the first article of a table and 200 the second, so a relation of 100 and 200 becomes
  // 33 and 34. It must be called once those articles exist.
  NoterPositions();
  // Each version is still on the old side of a change of layout, so these are the highest values
  // at which the old bytes are expected.
  const NumeroVersion avant5 = {5, 0, 2}, avant7 = {6, 0, 98}, avant702 = {7, 0, 1}, avant8 = {7, 0, 98};
  const NumeroVersion avant805 = {8, 0, 4};
  // Before 7.0.2 there was no dialling code, and "33" is filled in. Later records hold it with its
  // sign, and "+41" becomes "41".
  const Octets telephone = Ansi("01", 20) + Ansi("06", 20),
               telephone8 = Ansi("01", 20) + Ansi("+41", 20) + Ansi("06", 20);
  // For the teacher, 200 and 200 are the second civility and the second status, Idents 10 and 13.
  // For the class, 0 is the calendar and 100 the curriculum 90.
  const Octets professeur = kQuotites + Net(1, 200, 200), classe = Net(0, 100, true);
  Octets libelles, semaines, periodes;
  for (int periode = 1; periode <= 5; ++periode) {
    libelles += Ansi("S", 12);
    semaines += SeptOctets(kSemaine52);
    // Layout 8.0.4 alternates weeks and label for each period, where the others group the five
    // weeks and then the five labels.
    periodes += Net(kSemaine52, "S");
  }
  const auto calendrier = [](Cardinal ident, const std::string& libelle, bool parDefaut) {
    return Net(ident, libelle, kSemaine52, kSemaine52, kSemaine52, kSemaine52, kSemaine52, "S", "S", "S", "S", "S",
               parDefaut);
  };
  // What the old bytes lack must be supplied: the 5.0.2 record has no 3500, and the weeks become 1
  // to 41 whether the record held kSemaine3 or zeros.
  const auto statut = [](Cardinal ident, const char* nom, Integer forfait, Integer max) {
    return Net(ident) + Court(nom, 30) + Net(10, 6, forfait, 2, true, 3500, max, max, TypeDomaine::Intervalle(1, 41));
  };
  struct Cas {
    TXiClientServeur_& table;
    NumeroVersion version;
    Octets ancien, actuel;
  };
  // Records without an Ident get the next one of their table, starting at 1 despite the fixture's
  // higher ones, so swapping the two oldest calendars or statuses would change the expected bytes.
  // Unnamed calendar 1 takes the default name and becomes the default one. Old sites lack the last
  // flag: it is true for the one that bears the default name, 72, and false for 71 and 73.
  const std::vector<Cas> cas = {
      {base.Civilite, avant7, Ansi("M.", 5), Net(1u) + Court("M.", 5)},
      {base.Civilite, avant8, Net(14u) + Ansi("Me", 5), Net(14u) + Court("Me", 5)},
      {base.Site, avant7, Net(71u) + Ansi("Sud", 30) + Zeros(1) + Net(255),
       Net(71u) + Court("Sud", 30) + Net(255, false)},
      {base.Site, avant8, Net(72u) + Ansi(SupEtatNomSiteDefaut(), 30) + Net(255),
       Net(72u) + Court(SupEtatNomSiteDefaut(), 30) + Net(255, true)},
      {base.Site, avant805, Net(73u) + Court("Est", 30) + Net(255), Net(73u) + Court("Est", 30) + Net(255, false)},
      {base.TrajetSite, avant7, Net(27u, 70u, 71u, 15), Net(27u, 70u, 71u, 15)},
      {base.JourFerie, avant7, Net(40000.0, 40001.5), Net(1u, 40000.0, 40001.5)},
      {base.Calendrier, avant5, Ansi("", 10) + semaines + libelles, calendrier(1, SupConstDefaut(), true)},
      {base.Calendrier, avant7, Ansi("A", 30) + semaines + libelles, calendrier(2, "A", false)},
      {base.Calendrier, avant8,
       Net(62u) + Ansi("B", 30) + Net(kSemaine52, kSemaine52, kSemaine52, kSemaine52, kSemaine52) + libelles,
       calendrier(62, "B", false)},
      {base.Calendrier, avant805, Net(63u, "C") + periodes, calendrier(63, "C", false)},
      {base.StatutProfesseur, avant5,
       Ansi("A", 30) + Zeros(1) + Net(10, 6, 2, 1, 1, 1, 1) + SeptOctets(kSemaine3) + Zeros(1), statut(1, "A", 0, 0)},
      {base.StatutProfesseur, avant7, Ansi("B", 30) + Zeros(1) + Net(10, 6, 3, 2, 1, 3500, 4, 4) + Zeros(8),
       statut(2, "B", 3, 4)},
      {base.StatutProfesseur, avant8, Net(15u) + Ansi("C", 30) + Net(10, 6, 3, 2, true, 3500, 4, 4) + Zeros(8),
       statut(15, "C", 3, 4)},
      {base.Ressource, avant5, RessourceAvant7(35, Professeur, Net(1), professeur),
       Commun(35, "", "Ancien", 7, Professeur) + DeProfesseur("", "33", 0, false)},
      {base.Ressource, avant5, RessourceAvant7(36, Classe, Net(1), classe),
       Commun(36, "", "Ancien", 7, Classe) + SansProfesseur("Zoé") + DePublic(0)},
      {base.Ressource, avant7, RessourceAvant7(37, TD, Net(0x0101), classe),
       Commun(37, "", "Ancien", 7, TD) + SansProfesseur("Zoé") + DePublic(60)},
      {base.Ressource, avant7, RessourceAvant7(38, Salle, Net(0x0101), Net(3u, 1, 70u)),
       Commun(38, "", "Ancien", 7, Salle) + SansProfesseur("Zoé") + DeSalle("", true)},
      {base.Ressource, avant702, RessourceAvant8(39, Professeur, telephone, ""),
       Commun(39, "", "Ancien", 7, Professeur) + DeProfesseur("", "33", 5, false)},
      {base.Ressource, avant8, RessourceAvant8(40, Professeur, telephone8, Net(true)),
       Commun(40, "", "Ancien", 7, Professeur) + DeProfesseur("", "41", 5, true)},
      {base.Ressource, avant8, RessourceAvant8(41, Groupe, telephone8, Net(true)),
       Commun(41, "", "Ancien", 7, Groupe) + SansProfesseur("Zoé") + DePublic(61)},
      {base.Partition, avant7, Ansi("L", 30) + Zeros(1) + Net(21u, 100, 255), Net(21u, "L", 33u, 255)},
      {base.Partition, avant8, Net(22u) + Ansi("M", 30) + Net(33u, 255), Net(22u, "M", 33u, 255)},
      {base.RelationRessources, avant7, Net(100, 200, 1), Net(1u, 33u, 34u, true)},
      {base.LiensPartie, avant7, Net(100, 200, 1), Net(1u, 33u, 34u, true)},
      {base.LibelleClasse, avant7, Net(100) + Ansi("\xC9t\xE9", 73) + Zeros(2), Net(1u, 33u, "Été")},
      {base.LibelleClasse, avant8, Net(25u, 34u) + Ansi("A", 73), Net(25u, 34u, "A")},
      {base.LibelleSalle, avant7, Net(100) + Ansi("A", 73) + Zeros(2), Net(1u, 33u, "A")},
      {base.LibelleSalle, avant8, Net(26u, 38u) + Ansi("A", 73), Net(26u, 38u, "A")},
      {base.DisponibiliteRessource, avant7, Net(100, 1, 20u, 39u) + SeptOctets(kSemaine52) + Zeros(1),
       Net(1u, 33u, '\1', 20u, 39u, kSemaine52)},
      {base.QuotitesProfesseur, avant7, Net(100, 7) + Zeros(51 * 4), Net(1u, 33u, 7) + Zeros(51 * 4)},
      {base.RelationRessourceMatiere, avant7, Net(2, 100, 200), Net(1u, '\2', 33u, 81u, 0u)},
      {base.RelationProfesseurDiplome, avant8, Net(7, 32u, 35u, 33u), Net(32u, 35u, 33u)},
  };
  for (const auto& [table, version, ancien, actuel] : cas) {
    // The version governs reading alone; Ecrit is expected to produce the current layout whatever
    // is set here.
    contexte.version = version;
    const Cardinal numero = Charge(table, ancien);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), actuel) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());

  // Both partitions end up with class 33 and the same 255. What tells them apart is the layout
  // they were read from: the one from 6.0.98 counts as deployed, the one from 7.0.98 does not.
  EXPECT_TRUE(base.Partition.LaPartitionEstDeployee(base.Partition.IdentEnNumero(21)));
  EXPECT_FALSE(base.Partition.LaPartitionEstDeployee(base.Partition.IdentEnNumero(22)));

  // What these resources said of their curriculum and of their partition.
  EXPECT_EQ(base.Ressource.ConversionAvant8.ConvertirPourCursusAvant8(), nullptr);
  // Class 36 and TD 37 both had calendar position 0. Read as 5.0.2 the class keeps none, while the
  // TD read as 6.0.98 gets the default, 60, and the links created here repeat that.
  EXPECT_EQ(Ecrit(base.RessourceCursus, 1), Net(1u, 36u, 90u, 0u, 0u));
  EXPECT_EQ(Ecrit(base.RessourceCursus, 2), Net(2u, 37u, 90u, 60u, 0u));
  // Group 41 and the teachers of 7.0 also carry curriculum 90 in their bytes, but no link is made
  // for them.
  EXPECT_EQ(base.RessourceCursus.NombreArticles(), 2u);
  EXPECT_EQ(base.Ressource.ConversionAvant8.ConvertirIdentPartitionEnRelationPartition(), nullptr);
  EXPECT_EQ(Ecrit(base.RelationRessourcePartition, 1), Net(1u, 37u, 20u));
  // All the old resources carry partition 20, yet only the TD becomes a part of it.
  EXPECT_EQ(base.RelationRessourcePartition.NombreArticles(), 1u);
  // The largest Cardinal, 4294967295, matches no partition: the conversion has to get past such a
  // link and still return null.
  base.Ressource.ConversionAvant8.AjouterLien(37, static_cast<Cardinal>(-1));
  EXPECT_EQ(base.Ressource.ConversionAvant8.ConvertirIdentPartitionEnRelationPartition(), nullptr);
}

// It is read again when a command behind the tables changes it.
TEST_F(Ressources, AnOldResourceFollowsTheCurriculumThatItNamedLast) {
  contexte.version = {7, 0, 1};
  Octets classe = RessourceAvant8(39, Classe, Ansi("", 20) + Ansi("", 20), "");
  Charge(base.Ressource, classe);
  // Searching for 90 with the flag that follows it makes the match longer and surer; just the four
  // bytes of the Ident are then replaced, so the record keeps its length.
  classe.replace(classe.find(Net(90u, true)), 4, Net(0u));
  Lecteur lecteur(classe);
  TypeRessource lue;
  // Reads straight into a local record, without storing an article. Since the Ident is again 39,
  // this reading must cancel the curriculum noted by the first one, or the conversion would create
  // a link to 90.
  ASSERT_TRUE(base.Ressource.LireArticle(lecteur, &lue, contexte));
  EXPECT_EQ(base.Ressource.ConversionAvant8.ConvertirPourCursusAvant8(), nullptr);
  EXPECT_EQ(base.RessourceCursus.NombreArticles(), 0u);
}

TEST_F(Ressources, MissingReferencesFollowTheirRule) {
  const Octets inconnus = kQuotites + Net(1u, 99u, 99u);
  Octets professeur = DeProfesseur("", "", 0, false);
  // The replacement has the same length as the start of the teacher's part, so the civility and
  // status become 99 and what follows stays in place.
  professeur.replace(0, inconnus.size(), inconnus);
  // Taken by value, so that its fields stay as read whatever the later readings do to the table.
  // Each of the three unknown Idents has its own outcome, and none is reported. The status chosen
  // is number 1, not number 2 that is marked as default.
  const TypeRessource lu = Lit(base.Ressource, Commun(35, "", "Martin", 99, Professeur) + professeur);
  EXPECT_EQ(lu.Proprietaire, 0u);
  EXPECT_EQ(lu.NumeroCivilite, 1u);  // the empty one
  EXPECT_EQ(lu.NumeroStatut, 1u);    // the nearest to the usual coefficient
  const Octets classe = Commun(36, "", "2 B", 0, Classe) + SansProfesseur() + DePublic(0);
  EXPECT_EQ(Lit(base.Ressource, classe).NumeroCalendrier, 1u);
  EXPECT_THAT(Erreurs(), IsEmpty());

  Octets salle = Commun(37, "", "Amphi", 0, Salle) + SansProfesseur() + DeSalle("", true);
  // Site 70 is found together with the empty address after it, then overwritten alone. Unlike a
  // class without a calendar, a room without a site gets no replacement: it is stored with 0 and
  // the error is noted.
  salle.replace(salle.find(Net(70u, "")), 4, Net(0u));
  EXPECT_EQ(Lit(base.Ressource, salle).NumeroSite, 0u);
  EXPECT_THAT(Erreurs(), Contains("Article inexistant TXiSite - IDENT = 0"));
}

TEST(ArticlesInitiauxRessources, OnlyTheOwnerOfABaseCreatesThem) {
  BaseCX ecole;
  const TXiRessource& ressources = ecole.Xi.Ressource;
  // Unlike the fixture, a plain BaseCX starts with its initial articles, so numbers have to be
  // asked for rather than counted from 1.
  EXPECT_EQ(ressources.NombreArticles(), 6u);
  EXPECT_EQ(ressources.Get(ressources.GetNumeroArticleVide(Salle)).NumeroSite, ecole.Xi.Site.FNumeroSitePrincipal);
  EXPECT_FALSE(ressources.EstModifiable(ressources.GetNumeroArticleVide(TD)));
  EXPECT_EQ(ecole.Xi.StatutProfesseur.NombreArticles(), 6u);
  EXPECT_EQ(ecole.Xi.StatutProfesseur.NumeroDefaut(), ecole.Xi.StatutProfesseur.NumeroArticleDeNom("PEG"));
  EXPECT_FALSE(ecole.Xi.Calendrier.EstSupprimable(ecole.Xi.Calendrier.NumeroDuCalendrierParDefaut()));
  ecole.Xi.Site.Creer([&](auto& r) { r.Nom = "Sud"; });
  // Going through the initial articles again after Sud is added must leave the journeys between
  // sites complete.
  ecole.Net.GererArticlesInitiaux(false);
  EXPECT_EQ(ecole.Xi.TrajetSite.NombreArticles(), 2u);

  ecole.Xi.TrajetSite.Vider();
  // Removes one of the six initial resources, so that the copy can show whether reading brings it
  // back.
  ecole.Xi.Ressource.DetruireArticle(ressources.GetNumeroArticleVide(Groupe));
  BaseCX copie;
  // The copy had initial articles of its own. After reading it holds what the image holds: no
  // journeys, five resources and no empty group, so nothing was created to fill the gaps.
  copie.Lire(ecole.Image());
  EXPECT_EQ(copie.Xi.TrajetSite.NombreArticles(), 0u);
  EXPECT_EQ(copie.Xi.Ressource.NombreArticles(), 5u);
  EXPECT_EQ(copie.Xi.Ressource.GetNumeroArticleVide(Groupe), 0u);
  EXPECT_NE(copie.Xi.Ressource.GetNumeroArticleVide(TD), 0u);
}

TEST_F(Ressources, ATeacherOwesWhatHisStatusSays) {
  TypeRessource professeur;
  TypeQuotitesProfesseur quotites;
  base.Ressource.InitialiserRessource(professeur, Professeur);
  EXPECT_EQ(professeur.NumeroStatut, 2u);
  EXPECT_EQ(professeur.QuotiteT1, 600);
  // The default status has a Quotite of 700 and leaves T3 at zero, which gives 0 - 700 in this
  // mode.
  EXPECT_EQ(professeur.QuotiteT3, -700);

  // The same status is now split another way: the service is 700, T1 takes 600, and the remaining
  // 100 goes to T2 instead of showing in T3.
  base.ParametresConfiguration.SetCFAActive(true);
  base.Ressource.InitialiserRessource(professeur, Professeur);
  EXPECT_EQ(professeur.QuotiteService, 700);
  EXPECT_EQ(professeur.QuotiteT2, 100);
  EXPECT_EQ(professeur.QuotiteT3, 0);
  // Number 0 stands for no teacher, and the 700 shared out is that of the default status. 700 / 41
  // is 17.07, hence 17; as the last share sits at index 41, indices follow week numbers from 1.
  base.QuotitesProfesseur.InitialiserPourProfesseur(0, quotites);
  EXPECT_EQ(quotites.Quotites[41], 17);  // 700 over 41 weeks
  EXPECT_EQ(quotites.Quotites[42], 0);

  // Halves go to the even neighbour.
  TXiStatutProfesseur& statuts = base.StatutProfesseur;
  const Cardinal quart = statuts.CreerArticle({.Ident = 1, .Quotite = 1800, .T1 = 1200, .T2Forfait = 200, .T3 = 100});
  // A quarter of 1002 is 250.5, which goes to 250; a quarter of 1006 is 251.5, which goes to 252.
  // Rounding halves up would give 251 for the first.
  EXPECT_EQ(statuts.ValeurT2Theorique(quart, 1002), 250);
  EXPECT_EQ(statuts.ValeurT2Theorique(quart, 1006), 252);
  // A status without T1 must give 0, whatever the hours passed.
  EXPECT_EQ(statuts.ValeurT2Theorique(statuts.CreerArticle({.Ident = 2, .Nom = "Sans T1", .Quotite = 9}), 1000), 0);
}

TEST_F(Ressources, PartsAreFoundFromTheirClassAndFromEachOther) {
  // The fixture made class 1 and TD 2, so these two get numbers 3 and 4. Their names differ by
  // letter case alone, which the search by name below depends on.
  const Cardinal td2 = Ressource(35, TD, "1 A2"), option = Ressource(36, Option, "1 a2"), classe = 1, td1 = 2;
  // The option is linked first on purpose: the list expected below starts with td2, so it cannot
  // simply follow the order of creation.
  for (const Cardinal partie : {option, td2}) {
    base.RelationRessourcePartition.Creer([&](auto& r) {
      r.NumeroRessource = partie;
      r.NumeroPartition = 1;
    });
  }
  const TXiRelationRessourcePartition& partitions = base.RelationRessourcePartition;
  EXPECT_EQ(partitions.NumeroClasseMere(td2), classe);
  // No relation ties this TD to a partition, so no class is found, even though its name starts
  // like that of the class.
  EXPECT_EQ(partitions.NumeroClasseMere(td1), 0u);
  EXPECT_THAT(partitions.ListeRessourcesDePartitionNumero(1), ElementsAre(td2, option));
  EXPECT_EQ(partitions.NumeroRessourceDeNomEtNumeroPartition(1, "1 A2", "", TD), td2);
  EXPECT_EQ(partitions.NumeroRessourceDeNomEtNumeroPartition(1, "1 a2", "", TD), 0u);  // letter case counts

  base.LiensPartie.Creer([&](auto& r) {
    r.NumeroRessource1 = td2;
    r.NumeroRessource2 = td2;
  });
  base.LiensPartie.Creer([&](auto& r) {
    r.NumeroRessource1 = option;
    r.NumeroRessource2 = td2;
  });
  base.LiensPartie.Creer([&](auto& r) {
    r.NumeroRessource1 = td2;
    r.NumeroRessource2 = td1;
  });
  // Links count from both sides: td1 comes from the second end of a link, option from the first.
  // The link of td2 with itself lists it once, and the result is in order of number.
  EXPECT_THAT(base.LiensPartie.NumerosRessourcesLiees1ou2(td2), ElementsAre(td1, td2, option));

  TXiRelationRessources& relations = base.RelationRessources;
  // Values in braces are evaluated from left to right, so the relations get numbers 1 to 4 in this
  // order.
  const TCardinalDynArray lues = {
      Charge(relations, Net(1u, 33u, 36u, false)), Charge(relations, Net(2u, 33u, 33u, false)),
      Charge(relations, Net(3u, 34u, 36u, false)), Charge(relations, Net(4u, 33u, 34u, true))};
  EXPECT_THAT(relations.NumerosArticlesDeRessource1Numero(classe), ElementsAre(1, 2, 4));
  EXPECT_THAT(relations.NumerosArticlesDeRessource2Numero(option), ElementsAre(1, 3));
  EXPECT_EQ(relations.NumeroArticleDeRessource1EtRessource2(classe, td1), 4u);
  using enum TypeGenreRessourceEx;
  // The four relations have eight ends but three distinct resources. Each is listed once, and both
  // the TD and the option count as parts.
  EXPECT_THAT(relations.RelationsEnRessourceExs(lues),
              ElementsAre(TypeRessourceEx{ClasseEx, classe}, TypeRessourceEx{PartieEx, td1},
                          TypeRessourceEx{PartieEx, option}));
}

TEST_F(Ressources, APlaceIsRefusedOrWishedInWholeArticles) {
  const auto disponibilite = [&](Cardinal ressource, TypeGenreDisponibilite genre, Cardinal debut,
                                 TypeDomaine semaines) {
    base.DisponibiliteRessource.Creer([&](auto& r) {
      r.NumeroArticle = ressource;
      r.Genre = genre;
      r.PlaceDebut = debut;
      r.PlaceFin = debut + 3;
      r.DomaineDisponibilite = semaines;
    });
  };
  // An article covers four places, here 4 to 7, so the query at place 7 touches its last one, and
  // the wish below starts exactly there.
  disponibilite(1, GRDisponibilite, 4, kSemaine3 | kSemaine52);
  disponibilite(1, GRDisponibilite, 8, TypeDomaine::Complet());   // another place
  disponibilite(1, GRDisponibilite, 4, TypeDomaine::Semaine(9));  // another week
  disponibilite(2, GRVoeu, 7, kSemaine3);
  // Naming resource 1 twice must change nothing. An article counts when it covers the place and
  // shares a week with those asked; its whole domain is then returned, which is why week 52
  // appears although only kSemaine3 was asked.
  const auto domaines = base.DisponibiliteRessource.GetDomaineIndipoVoeuxRessources({1, 2, 1}, 7, kSemaine3);
  EXPECT_EQ(domaines.Indisponible, kSemaine3 | kSemaine52);
  EXPECT_EQ(domaines.Souhaite, kSemaine3);
  // This list ignores places, so article 2 at place 8 is included, while article 3 in week 9 is
  // not.
  EXPECT_THAT(base.DisponibiliteRessource.ListeDisponibilitesDeRessources({2, 1, 1}, kSemaine3), ElementsAre(1, 2, 4));
}

TEST_F(Ressources, ANewTimeGridKeepsTheLengthOfLimits) {
  // The new grid must be set first, because the conversion below is built from the current
  // settings.
  base.ParametresTemps.Modifier([](auto& grille) {
    grille.PlacesParJour = 40;
    grille.JoursOuvres = {1, 2};
  });
  TypeParametresTemps ancienne;
  // While this conversion is in place, resources being read have their limits translated from the
  // old grid to the new one.
  base.ConversionGrille.emplace(*base.ParametresTemps).Remplacer(ancienne);
  const TypeRessource lu =
      Lit(base.Ressource, Commun(35, "", "Martin", 0, Professeur) + DeProfesseur("", "", 5, false));
  // Limits counted in places double, 12 to 24 and 40 to 80, to cover the same time in a finer
  // grid. Those in days are capped by the two worked days: 5 becomes 2, and 5 half-days become 4.
  // The limit per year stays at 5.
  EXPECT_EQ(lu.MaxHeuresJour, 24u);
  EXPECT_EQ(lu.MaxHeuresHebdo, 80u);
  EXPECT_EQ(lu.JoursParSemaineMaximum, 2);
  EXPECT_EQ(lu.DemiJoursParSemaineMaximum, 4);
  EXPECT_EQ(lu.JoursParAnMaximum, 5);
}

TEST(RessourceEx, KeysOfResourcesIgnoreLetterCase) {
  // The first texts are equal when case is ignored, so the second ones, x and y, decide.
  EXPECT_LT(TComparerRessource().Compare({1, {"abc", "x"}}, {2, {"ABC", "y"}}), 0);
  // The numbers 1 and 2 play no part: two resources can compare as equal without being the same
  // one.
  EXPECT_EQ(TComparerRessource().Compare({1, {"y"}}, {2, {"Y"}}), 0);
  // When one key is the beginning of the other, the longer one comes after.
  EXPECT_GT(TComparerRessource().Compare({1, {"y", "a"}}, {2, {"y"}}), 0);
}

}  // namespace
