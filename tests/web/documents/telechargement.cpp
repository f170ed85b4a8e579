/*
 * Tests the download of a file in pieces, and the list that decides which file comes next. In the
 * first test ServeurMuet only takes the request, and the test itself hands the bytes to the
 * download manager and reads its state. The second test works on the list alone, through states,
 * priorities and errors. Both use a fresh base and journal from the fixture.
 */
#include "web/documents/telechargement.h"

#include <gmock/gmock.h>

#include "liaison/fichiers/ordre_telechargement.h"
#include "liaison/ordres/interlocuteurs.h"
#include "tests/domaine/base.h"
#include "web/documents/table_infos_fichier.h"

namespace {

// Notes the last request, and answers none.
struct ServeurMuet : TInterlocuteur {
  ServeurMuet(const Hote& hote) : TInterlocuteur(hote, TComportementAsynchrone) {}
  IResultat TraiterSynchrone(TOrdreReseau&, Integer) override { throw std::logic_error("the cache never waits"); }
  IResultat TraiterAsynchrone(TOrdreReseau& ordre, Integer) override {
    // The cast to a reference throws for any other order, so a wrong request fails the test. The
    // Guid is kept because each download has its own.
    Guid = dynamic_cast<TOrdreTelechargementFichierExterne&>(ordre).FGuidSession;
    return nullptr;
  }
  std::string Guid;
};

struct CacheDocuments : testing::Test {
  BaseCX base;
  JournalCache journal{base.Xi.FichierExterne};
};

TEST_F(CacheDocuments, ADownloadEndsWhateverTheMainServerSends) {
  const Cardinal fichier = base.Xi.FichierExterne.Creer([](TypeFichierExterne& r) {
    r.Genre = GenreDocumentJoint;
    r.CheminRelatif = "a";
    r.Taille = 4;
    r.Checksum = Md5().Ajouter("abcd").EnHexa();
  });
  // The download is started by number but awaited by ident, so both are needed.
  const Cardinal ident = base.Xi.FichierExterne.NumeroEnIdent(fichier);
  Hote hote;
  ServeurMuet serveur(hote);
  TGestionnaireTelechargementFichierExterne telechargement(base.Xi, serveur, journal);
  // After "ab", "cd" completes the four bytes and "c" leaves one to come. Nothing at all, a fifth
  // byte, and "abxx" with the right length but the wrong checksum are errors.
  for (const auto& [suite, etat] : {std::pair("cd", ET_Termine),
                                    {"c", ET_PretPourBoutSuivant},
                                    {"", ET_EnErreur},
                                    {"cde", ET_EnErreur},
                                    {"xx", ET_EnErreur}}) {
    // The Guid of the round before, empty in the first round. It must no longer be awaited once a
    // new download has begun.
    const std::string precedent = serveur.Guid;
    telechargement.CommencerTelechargement(fichier);
    EXPECT_TRUE(telechargement.Attend(ident, serveur.Guid));
    EXPECT_FALSE(telechargement.Attend(ident, precedent));
    EXPECT_FALSE(telechargement.EnAttenteDepuisTropLongtemps(std::chrono::minutes(1)));
    // Any wait is longer than minus one millisecond, so the test need not sleep.
    EXPECT_TRUE(telechargement.EnAttenteDepuisTropLongtemps(std::chrono::milliseconds(-1)));
    telechargement.NotificationArriveeFlux("ab");
    telechargement.TelechargerBoutSuivant();
    telechargement.NotificationArriveeFlux(suite);
    EXPECT_EQ(telechargement.Etat(), etat) << suite;
  }
}

TEST_F(CacheDocuments, UrgentFilesComeFirstAndThoseThatKeepFailingAreGivenUp) {
  TTableInfosFichierATraiter liste(journal);
  for (const Cardinal fichier : {3, 1, 2}) liste.AjouterOuModifierInfosFichier(fichier, EFX_ATransferer);
  liste.AjouterOuModifierInfosFichier(4, EFX_AAnalyser);
  // Entered as 3, 1, 2: the order of entry counts, not the number.
  EXPECT_EQ(liste.GetProchainFichierATelecharger(), 3u);
  // An error sends 3 behind the others, which is why the last list reads 2, 3.
  liste.MettreFichierEnErreur(3);
  EXPECT_EQ(liste.GetProchainFichierATelecharger(), 1u);
  liste.ModifierPriorite(4, 2);
  // 9 is not in the list, and a priority alone must not add it.
  liste.ModifierPriorite(9, 2);
  // Errors do not drive out a file that is still to be analysed, however many they are.
  for (int echec = 0; echec < 20; ++echec) liste.MettreFichierEnErreur(4);
  EXPECT_THAT(liste.ListeInfosFichiersParEtat(EFX_AAnalyser, 10), testing::ElementsAre(4));
  liste.ModifierEtat(4, EFX_ATransferer);
  // The twenty earlier errors no longer count after the change of state. 4 stays first through
  // five more, and the sixth takes it off the list.
  for (int echec = 0; echec < 6; ++echec) {
    EXPECT_EQ(liste.GetProchainFichierATelecharger(), 4u);
    liste.MettreFichierEnErreur(4);
  }
  liste.MettreFichierEnErreur(1, TTableInfosFichierATraiter::TypeErreur::Definitive);
  EXPECT_THAT(liste.ListeInfosFichiersParEtat(EFX_ATransferer, 10), testing::ElementsAre(2, 3));
}

}  // namespace
