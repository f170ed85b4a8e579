/*
 * Checks settings kept in text files laid out like an export of the Windows registry.
 * RegistreTexte reads and edits such a text, TRegistre spreads the keys over a machine file and a
 * user file, and TRegistreApplication keeps an application's session, recent bases and windows on
 * top of it. The first tests compare whole texts, because an edit must keep even what it doesn't
 * understand. The fixture Session builds all the layers on files in a fresh folder.
 */
#include "application/reglages/registre.h"

#include <gmock/gmock.h>

#include "application/reglages/registre_application.h"
#include "application/reglages/registre_fenetres.h"
#include "application/reglages/registre_texte.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

namespace {

using enum Branche;

// Mixes good entries with a value spread over two lines, a string that holds a line end, one that
// isn't closed, and plain rubbish. What follows the damage must still be read.
constexpr const char* kExport =
    "Windows Registry Editor Version 5.00\r\n\r\n"
    "[HKEY_LOCAL_MACHINE\\Software\\Orsolen\\Traces]\r\n"
    "\"Reseau\"=dword:0000000a\r\n"
    "\"Ecran\"=hex:01,02,\\\r\n  03\r\n"
    "\"Texte \\\"cité\\\"\"=\"C:\\\\Bases\\r\nsuite\"\r\n"
    "\"Abimé\"=\"sans fin\r\n"
    "n'importe quoi\r\n"
    "\"Apres\"=\"lu\"\r\n";

TEST(Registre, ReadsAndWritesTheLayoutOfAnExport) {
  RegistreTexte registre(kExport);
  // Case, doubled separators and a final one make no difference to a key.
  const char* cle = "hkey_local_machine\\\\SOFTWARE\\Orsolen\\Traces\\";
  EXPECT_EQ(registre.LireInt(cle, "reseau"), 10);
  // A number is not handed out as a string.
  EXPECT_EQ(registre.LireStr(cle, "Reseau"), std::nullopt);
  // A backslash stands for the character after it, so "\r" in the file gives an r and not a
  // carriage return.
  EXPECT_EQ(registre.LireStr(cle, "Texte \"cité\""), "C:\\Basesr\nsuite");
  // Its quote is closed only by the one that opens "Apres". Taking that as the end would swallow
  // the next entry.
  EXPECT_EQ(registre.LireStr(cle, "Abimé"), std::nullopt);
  EXPECT_EQ(registre.LireStr(cle, "Apres"), "lu");

  // Replaces the value where it stands, with the new spelling of its name. -1 is stored as 32
  // bits, ffffffff.
  registre.Ecrire(cle, "RESEAU", -1);
  registre.Ecrire("HKEY_LOCAL_MACHINE\\Software\\Orsolen", "Nom", "a\\\"b");
  // Goes to the end of its own section, although another section now follows.
  registre.Ecrire(cle, "Neuf", 2);
  const std::string attendu =
      "Windows Registry Editor Version 5.00\n\n"
      "[HKEY_LOCAL_MACHINE\\Software\\Orsolen\\Traces]\n"
      "\"RESEAU\"=dword:ffffffff\n"
      "\"Ecran\"=hex:01,02,\\\n  03\n"
      "\"Texte \\\"cité\\\"\"=\"C:\\\\Bases\\r\nsuite\"\n"
      "\"Abimé\"=\"sans fin\n"
      "n'importe quoi\n"
      "\"Apres\"=\"lu\"\n"
      "\"Neuf\"=dword:00000002\n"
      "\n[HKEY_LOCAL_MACHINE\\Software\\Orsolen]\n\"Nom\"=\"a\\\\\\\"b\"\n";
  EXPECT_EQ(registre.EnTexte(), attendu);
  // Reading its own output and writing it again must change nothing.
  EXPECT_EQ(RegistreTexte(attendu).EnTexte(), attendu);

  std::string utf16 = "\xFF\xFE";
  // UTF-16, low byte first: each of these ASCII letters is followed by a zero byte.
  for (const char c : std::string_view("[HKEY_CURRENT_USER\\A]\r\n\"b\"=\"c\"\r\n")) utf16 += {c, '\0'};
  EXPECT_EQ(RegistreTexte(utf16).LireStr("HKEY_CURRENT_USER\\A", "b"), "c");

  // Refused while the key still has a key below it; the inner one has to go first.
  EXPECT_FALSE(registre.DetruireClef("HKEY_LOCAL_MACHINE\\Software\\Orsolen"));
  EXPECT_TRUE(registre.DetruireClef(cle));
  EXPECT_TRUE(registre.DetruireClef("HKEY_LOCAL_MACHINE\\Software\\Orsolen"));
}

TEST(Registre, AHandWrittenFileStaysAsItIs) {
  const std::string manuscrit = "; à nous\n[A]\n[B] \n  \"n\" = dword:00000002 \n\t\"t\"= \" x \" \n\"u=1\n";
  RegistreTexte registre(manuscrit);
  EXPECT_EQ(registre.LireInt("b", "N"), 2);
  EXPECT_EQ(registre.LireStr("B", "t"), " x ");
  registre.Ecrire("A", "v", 1);
  // The new value goes at the end of [A], just before "[B]". Comment, spaces, tabs and the broken
  // last line stay as they were.
  EXPECT_EQ(registre.EnTexte(), std::string(manuscrit).insert(manuscrit.find("[B]"), "\"v\"=dword:00000001\n"));
  // Whatever stands there swallows nothing that is added.
  for (const char* abime : {"\xFF\x01\"", "[A]\n\"x\"=hex:01,\\", "[A]\n\"x\"=\"sans fin", "[A"}) {
    // Each text breaks off inside something: a string, a continued line, a section's name. The
    // value added behind it must still be found when the result is read again.
    RegistreTexte garde(abime);
    garde.Ecrire("A", "v", 1);
    EXPECT_TRUE(garde.EnTexte().find(abime[0]) == 0) << garde.EnTexte();
    EXPECT_EQ(RegistreTexte(garde.EnTexte()).LireInt("A", "v"), 1) << abime;
  }
}

TEST(Registre, OneBranchWins) {
  const DossierDeTest dossier;
  // The folder "sous" doesn't exist; the first write has to create it.
  TRegistre registre({.machine = dossier / "machine.reg", .utilisateur = dossier / "sous/utilisateur.reg"});
  const auto lire = [&](TypeOrdreLectureClefs ordre) { return registre.LireClefsStr("A\\B", "nom", "défaut", ordre); };
  EXPECT_EQ(lire(TypeOrdreLectureClefs::OLC_MachineUser), "défaut");
  EXPECT_FALSE(registre.EcrireClef(Machine, "A\\B", {{"nom", "machine"}}));
  EXPECT_EQ(lire(TypeOrdreLectureClefs::OLC_MachineUser), "machine");
  EXPECT_FALSE(registre.EcrireClef(Utilisateur, "A\\B", {{"nom", "utilisateur"}}));
  // With both branches filled, the one named last in the order wins.
  EXPECT_EQ(lire(TypeOrdreLectureClefs::OLC_MachineUser), "utilisateur");
  EXPECT_EQ(lire(TypeOrdreLectureClefs::OLC_UserMachine), "machine");
  // Removes the key from both branches: a value left in either would be found below.
  registre.DetruireClefs("A\\B");
  EXPECT_EQ(lire(TypeOrdreLectureClefs::OLC_UserMachine), "défaut");
}

class Session : public testing::Test {
 protected:
  // Joins the places from 1 up to the first empty one, which shows as two spaces in a row. Place
  // 21 is one more than the list holds.
  std::string Bases() const {
    std::string bases;
    for (int i = 1; i <= 21; ++i) bases += application.LireBaseMemorisee(i) + " ";
    return bases.substr(0, bases.find("  "));
  }

  // Declared in the order in which they need each other: the folder, the files in it, then the
  // application's view of them.
  const DossierDeTest dossier;
  TRegistre registre{{.machine = dossier / "machine.reg", .utilisateur = dossier / "utilisateur.reg"}};
  TRegistreApplication application{registre, "CORMALEX", 8, 0};
};

TEST_F(Session, RecentBasesMoveToTheFrontOnce) {
  for (const char* base : {"e", "d", "c", "b", "a"}) application.AjouterBaseMemorisee(base);
  EXPECT_EQ(Bases(), "a b c d e");
  // Same base but for its case: the old entry goes and the new spelling comes first.
  application.AjouterBaseMemorisee("C");
  EXPECT_EQ(Bases(), "C a b d e");
  // Twenty more push out all the letters. "0", the first of them, is now in the last place.
  for (int i = 0; i < 20; ++i) application.AjouterBaseMemorisee(std::to_string(i));
  EXPECT_EQ(application.LireBaseMemorisee(20), "0");
  EXPECT_EQ(application.LireBaseMemorisee(21), "");
}

TEST_F(Session, NumberOfBasesIsStoredAtTheFirstStart) {
  const char* session = "Software\\Orsolen\\CORMALEX\\8.0\\Session";
  EXPECT_EQ(application.LireNombreBasesMemorisees(10), 5);
  // The default was written to the machine branch by the read itself.
  EXPECT_EQ(registre.LireClefStr(Machine, session, "NombreBasesMemorisees"), "5");
  application.EcrireNombreBasesMemorisees(7);
  EXPECT_EQ(application.LireNombreBasesMemorisees(10), 7);
  // Not a number as a whole, so the default of 5 applies again.
  application.EcrireValeurSession("NombreBasesMemorisees", "7 bases");
  EXPECT_EQ(application.LireNombreBasesMemorisees(10), 5);
}

TEST_F(Session, LatestBaseTellsWhereTheChoiceOfAFileBegins) {
  const std::string lycee = dossier / "lycée.cx";
  const auto chemin = [&](bool videSiInvalide = false) {
    return application.CheminBaseParDefaut("cx", "Nouvelle", "/prog", videSiInvalide);
  };
  EXPECT_EQ(chemin(), "/prog/Nouvelle*.cx");
  EXPECT_EQ(chemin(true), "");
  application.AjouterBaseMemorisee(lycee);
  // The file doesn't exist, but its folder does and its extension fits, so the path is offered as
  // it is.
  EXPECT_EQ(chemin(true), lycee);
  application.AjouterBaseMemorisee((dossier / "lycée.old").string());
  // Another extension: only the folder is kept.
  EXPECT_EQ(chemin(), (dossier / "*.cx").string());
  application.AjouterBaseMemorisee((dossier / "absent/lycée.cx").string());
  // The folder is missing, so not even that is kept.
  EXPECT_EQ(chemin(), "*.cx");
}

TEST_F(Session, FallsBackToTheUserWhereTheMachineRefuses) {
  // /dev/null is no folder, so nothing can be created below it, whatever the account.
  TRegistre bloque({.machine = "/dev/null/machine.reg", .utilisateur = dossier / "utilisateur.reg"});
  EXPECT_TRUE(bloque.EcrireClef(Machine, "A", {{"nom", 1}}));
  TRegistreApplication session(bloque, "CORMALEX", 8, 0);
  // The machine branch can't take the value, so it must land in the user's, where the read finds
  // it.
  session.EcrireValeurSession("nom", "valeur");
  EXPECT_EQ(session.LireValeurSession("nom"), "valeur");
}

TEST_F(Session, WindowsAreFoundAgain) {
  const std::vector<std::string> sousCles = {"Ecrans", "A"};
  const PositionFenetre bureau{.bas = 1000, .droite = 1600};
  const auto relire = [&] { return RestaurerPositionFenetre(application, sousCles, "TFiche1", bureau); };
  EXPECT_EQ(relire(), std::nullopt);
  const PositionFenetre position{.haut = 10, .gauche = 20, .bas = 300, .droite = 400};
  SauverPositionFenetre(application, sousCles, "TFiche1", position);
  EXPECT_EQ(relire(), position);
  // One number short, a separator too many, a space, an edge at 1601 on a desktop that ends at
  // 1600, and a letter. A position that is not wholly right is refused rather than mended.
  for (const char* refusee : {"0;10;20;300", "0;10;20;300;400;", "0;10; 20;300;400", "0;10;20;300;1601", "a;1;1;1;1"}) {
    // Overwrites the good position saved above, so a refusal can't come from a missing value.
    registre.EcrireClef(Utilisateur, "Software\\Orsolen\\CORMALEX\\8.0\\Windows\\Ecrans\\A", {{"TFiche1", refusee}});
    EXPECT_EQ(relire(), std::nullopt) << refusee;
  }
}

}  // namespace
