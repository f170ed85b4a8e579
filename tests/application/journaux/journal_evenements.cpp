/*
 * Checks the journals of events: an HTML page that gets one script call an event, and lines on
 * standard error for the system. The tests add events, then read back the page or whatever took
 * the place of standard error. Some change things that belong to the whole process or thread, such
 * as descriptor 2, environment variables or the account used for file access. They undo this
 * before they end, because later tests run in the same process.
 */
#include "application/journaux/journal_evenements.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <poll.h>
#include <pty.h>
#include <sys/fsuid.h>
#include <unistd.h>

#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

namespace fs = std::filesystem;

namespace {

using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

// Counts folders as well as files, but doesn't look inside the folders.
std::size_t NombreDeFichiers(const fs::path& dossier) {
  return static_cast<std::size_t>(std::distance(fs::directory_iterator(dossier), {}));
}

TEST(EventJournal, KeepsHostileTextsAsTexts) {
  const DossierDeTest dossier;
  TJournalEvenementsHTML journal(dossier / "JournalEvenements");
  journal.AjoutCategorie("Base", {.nom = "Base de données"});
  // Left out of the page because nobody declared this category.
  journal.AjoutEvenement("Inconnue", RS_PrioriteInfo(), "inconnue", "");
  // Left out as well: level 2 is finer than what the category lets through until
  // NiveauActivationCategorie raises it.
  journal.AjoutEvenement("Base", RS_PrioriteInfo(), "trop fine", "", 2);
  journal.AjoutEvenement("Base", RS_PrioriteErreur(), "</SCRIPT><b>\"l'\\\r\n", "a\nb\rc");
  const Octets page = LireFichier(journal.NomFichier());
  EXPECT_THAT(page, StartsWith("\xEF\xBB\xBF<HTML>"));
  // The last script is the last event. A "<SCRIPT>" inside an event's text can't be found by
  // mistake, since its "<" is written \x3C.
  const std::string ligne = page.substr(page.rfind("<SCRIPT>"));
  EXPECT_THAT(page, Not(HasSubstr("inconnue")));
  EXPECT_THAT(page, Not(HasSubstr("trop fine")));
  // Four backslashes here stand for one in the page: the C++ literal halves them, then the regular
  // expression does. "</SCRIPT>" in a text must not close the script, hence \x3C. "\r\n" and a
  // lone "\r" both become one \n.
  EXPECT_THAT(ligne,
              testing::MatchesRegex(
                  "<SCRIPT>AjouterEvenement \\(\"[0-9]+\", \"Base de données\", \"Anomalie\", "
                  "\"\\\\x3C/SCRIPT>\\\\x3Cb>\\\\\"l\\\\'\\\\\\\\\\\\n\", \"a\\\\nb\\\\nc\", "
                  "\"[0-9][0-9]/[0-9][0-9]/[0-9]+\", \"[0-9][0-9]:[0-9][0-9]:[0-9][0-9]:[0-9]+\"\\);</SCRIPT>\r\n"));
  journal.NiveauActivationCategorie("Base", 2);
  journal.AjoutEvenement("Base", RS_PrioriteInfo(), "assez fine", "", 2);
  // The first "<HTML>" is at offset 3, behind the byte order mark, so a search from 10 can only
  // find a second one.
  EXPECT_EQ(LireFichier(journal.NomFichier()).find("<HTML>", 10), std::string::npos);  // one page a file
}

TEST(EventJournal, CountsWhatNobodyReadsAndGoesOn) {
  std::array<int, 2> tube;
  ASSERT_EQ(pipe2(tube.data(), O_CLOEXEC), 0);
  // avant is a second descriptor for the real standard error, needed to put it back later.
  const Descripteur lecture(tube[0]), ecriture(tube[1]), avant(dup(STDERR_FILENO));
  const auto lire = [&] {
    // 1 MiB is more than a pipe holds by default, so a single read empties it.
    Octets lu(1 << 20, '\0');
    lu.resize(static_cast<std::size_t>(read(lecture.Numero(), lu.data(), lu.size())));
    return lu;
  };
  TJournalEvenementsSysteme journal;
  dup2(ecriture.Numero(), STDERR_FILENO);
  // About 208 bytes a line, 416,000 in all, against the 65,536 that a Linux pipe holds by default.
  // Nobody reads during the loop, so a journal that waited for room would hang here.
  for (int i = 0; i < 2000; ++i) journal.AjoutEvenement("Base", RS_PrioriteInfo(), std::string(200, 'x'), "");
  Octets recues = lire();
  journal.AjoutEvenement("Base", RS_PrioriteInfo(), "Quelqu'un lit", "");
  recues += lire();
  dup2(avant.Numero(), STDERR_FILENO);
  // Two of the line ends belong to the report of the loss and to the last event. With 302 line
  // ends, 300 events came through and 1700 must be reported as lost.
  const auto lignes = std::ranges::count(recues, '\n') - 2;
  EXPECT_GT(lignes, 10);
  EXPECT_THAT(recues, testing::EndsWith("x\nLignes perdues, car personne ne les lisait : " +
                                        std::to_string(2000 - lignes) + "\nBase : Quelqu'un lit\n"));
}

// As when the program runs under another account than the shell: root may open any terminal, this test then may not.
TEST(EventJournal, NeverWaitsForATerminalThatItMayNotOpen) {
  int lecture = -1, ecriture = -1;
  ASSERT_EQ(openpty(&lecture, &ecriture, nullptr, nullptr, nullptr), 0);
  const Descripteur fenetre(lecture), terminal(ecriture), avant(dup(STDERR_FILENO));
  Octets lus;
  const auto lire = [&] {
    Octets morceau(4096, '\0');
    // Reads piece by piece until nothing has come for 100 ms.
    for (pollfd attendu{lecture, POLLIN, 0}; poll(&attendu, 1, 100) > 0;) {
      lus.append(morceau, 0, static_cast<std::size_t>(read(lecture, morceau.data(), morceau.size())));
    }
  };
  TJournalEvenementsSysteme journal;
  // Changes only the account that file access is checked against, and returns the former one. The
  // terminal is already open and stays usable, but opening it anew by its path is refused.
  const int compte = setfsuid(65534);
  dup2(terminal.Numero(), STDERR_FILENO);
  // More than the terminal takes in while nobody reads, so this loop too would hang if a write
  // waited.
  for (int i = 0; i < 1000; ++i) journal.AjoutEvenement("Base", RS_PrioriteInfo(), std::string(200, 'x'), "");
  // Makes room again, so that the next event can get through.
  lire();
  journal.AjoutEvenement("Base", RS_PrioriteInfo(), "Quelqu'un lit", "");
  dup2(avant.Numero(), STDERR_FILENO);
  setfsuid(static_cast<uid_t>(compte));
  lire();
  // The terminal turns each "\n" into "\r\n". The event must begin on a line of its own, even if
  // the one before it was cut short.
  EXPECT_THAT(lus, testing::EndsWith("\r\nBase : Quelqu'un lit\r\n"));
}

TEST(EventJournal, BecomesABackupWhenFull) {
  const DossierDeTest dossier;
  TJournalEvenementsHTML journal(dossier / "");
  for (int i = 0; i < 10; ++i) {
    const fs::path sauvegarde = dossier / ("Backup_" + std::to_string(i));
    RemplacerFichier(sauvegarde, "");
    // Backup_4 becomes the oldest, so that the age and not the name has to decide which one goes.
    fs::last_write_time(sauvegarde, fs::file_time_type::clock::now() - std::chrono::hours(i == 4 ? 99 : i));
  }
  fs::create_directories(dossier / "Backups/2010");  // somebody's own
  // Older than any backup and with a name that begins alike, yet it must stay, being no backup
  // file.
  fs::last_write_time(dossier / "Backups", fs::file_time_type::clock::now() - std::chrono::hours(999));
  // One byte more than a million is enough for the page to count as full.
  RemplacerFichier(journal.NomFichier(), std::string(1'000'001, 'x'));
  journal.AjoutEvenement("Interne", RS_PrioriteInfo(), "suivant", "");
  const Octets page = LireFichier(journal.NomFichier());
  EXPECT_THAT(page, StartsWith("\xEF\xBB\xBF<HTML>"));
  EXPECT_LT(page.find("\"Taille maximale atteinte\", \"Sauvegarde dans le fichier : Backup_"), page.find("suivant"));
  // Nine old backups, the new one, the folder "Backups" and the new page make 12.
  EXPECT_EQ(NombreDeFichiers(dossier / ""), 12u);
  EXPECT_FALSE(fs::exists(dossier / "Backup_4"));
}

TEST(EventJournal, IsShownOnThePresentPageWhicheverBeganIt) {
  const DossierDeTest dossier;
  TJournalEvenementsHTML journal(dossier / "");
  for (const char* evenement : {"premier", "second"})
    journal.AjoutEvenement("Interne", RS_PrioriteInfo(), evenement, "");
  const Octets complet = LireFichier(journal.NomFichier());
  // What precedes the first event is the head of the page; the rest is events.
  const std::size_t finDeLaPage = complet.find("<SCRIPT>AjouterEvenement");
  // Puts the given contents in place of the journal, has it shown, and returns the copy made for
  // the browser. That copy must exist even though the call throws.
  const auto montrer = [&](const Octets& contenu) {
    RemplacerFichier(journal.NomFichier(), contenu);
    // Copied into a string because setenv may make the pointer from getenv invalid.
    const std::string chemins = std::getenv("PATH");
    setenv("PATH", "", 1);
    EXPECT_ANY_THROW(journal.AfficherJournal(dossier / ""));  // no browser: he is told to open the copy himself
    setenv("PATH", chemins.c_str(), 1);
    return LireFichier(dossier / "Journal.html");
  };
  // No head, an older head, and a page cut off in the middle of an event: each time the present
  // head must take the place of what precedes the whole events.
  for (const char* debut : {"", "<HTML><SCRIPT>ancien</SCRIPT>\r\n", "<HTML>\r\n<SCRIPT>AjouterEv"}) {
    EXPECT_EQ(montrer(debut + complet.substr(finDeLaPage)), complet) << debut;
  }
  EXPECT_EQ(montrer(""), complet.substr(0, finDeLaPage));
}

TEST(EventJournal, ForTheSystemIsOneLineAnEvent) {
  // systemd sets this variable for services whose output goes to its journal. While it is set,
  // each line begins with a priority such as <4>. The variable is looked at again for each event:
  // "b" comes from the same object and has no mark.
  setenv("JOURNAL_STREAM", "8:1", 1);
  const DossierDeTest dossier;
  TJournaux journaux(dossier / "fichier/impossible");
  RemplacerFichier(dossier / "fichier", "");  // the page can't be written
  testing::internal::CaptureStderr();
  // The line feed becomes a space. Otherwise "<0>" would begin a line and be taken for a priority.
  journaux.AjoutEvenement("Base", RS_PrioriteWarning(), "disque\n<0>plein", "détails", 9);
  // A priority that is not a known one is marked <3>, as an error.
  journaux.AjoutEvenement("Interne", "autre", "a", "");
  unsetenv("JOURNAL_STREAM");
  journaux.AjoutEvenement("Base", RS_PrioriteInfo(), "b", "");
  // Without a category the separator " : " goes too.
  TJournalEvenementsSysteme().AjoutEvenement("", RS_PrioriteInfo(), "c", "");
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "<4>Base : disque <0>plein (détails)\n<3>Interne : a\nBase : b\nc\n");
}

}  // namespace
