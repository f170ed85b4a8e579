#include "web/saisies/buffer_saisie.h"

#include "tests/web/site.h"
#include "web/journaux/copies_requetes.h"

namespace {

struct BufferSaisie : SiteDeTest {
  Cardinal Ecrire(Cardinal auteur = 1) {
    pugi::xml_document document;
    document.load_string("<P><EcritureSurServeur/><A/><EcritureSurServeur/></P>");
    return saisies.EcrireRequeteSaisie({.GenreSaisieClientLeger = GS_Absences, .IdentAuteur = auteur},
                                       document.document_element());
  }
  std::size_t EcrireTantQuePossible(Cardinal auteur) {
    while (Ecrire(auteur) != 0) continue;
    return saisies.NombreRequetes();
  }
  THttpBufferSaisieClientLeger& saisies = site->Saisies;
};

TEST_F(BufferSaisie, TakesEntriesOnlyWithAMainServerAndUntilItIsSaturated) {
  EXPECT_EQ(Ecrire(), 0u);
  saisies.Activer();
  EXPECT_EQ(EcrireTantQuePossible(7), 2001u);  // by one teacher: the others have room
  for (Cardinal auteur = 100; Ecrire(auteur) != 0; ++auteur) continue;
  EXPECT_EQ(saisies.NombreRequetes(), 4001u);
  EXPECT_EQ(saisies.Accueil(), RER_BufferSature);
  EXPECT_EQ(saisies.LireRequete().Parametres, R"(<P><A/><EcritureSurServeur T="1">5</EcritureSurServeur></P>)");
  saisies.SupprimerRequete();
  EXPECT_EQ(Ecrire(), 4002u);
  EXPECT_FALSE(saisies.UneRequeteSaisiesEstEnAttente(1));
  EXPECT_TRUE(saisies.UneRequeteSaisiesEstEnAttente(4002));
}

TEST_F(BufferSaisie, OnlyTheFurtherEntriesOfOneAuthorStandBack) {
  saisies.Activer();
  std::vector<Cardinal> parties;
  const auto envoyer = [&] {
    parties.push_back(saisies.LireRequete().RequeteId);
    saisies.SupprimerRequete();
  };
  for (const Cardinal auteur : {7, 7, 7, 7, 1, 2, 1}) Ecrire(auteur);
  envoyer();
  Ecrire(3);  // 8: comes in time for the present round
  saisies.LireRequete();
  Ecrire(1);  // 9: the third one of his that waits
  Ecrire(4);
  while (!saisies.EstVide()) envoyer();
  Ecrire(7);
  Ecrire(1);
  envoyer();
  envoyer();
  EXPECT_THAT(parties, testing::ElementsAre(1, 5, 6, 8, 10, 2, 7, 3, 9, 4, 11, 12));
}

TEST_F(BufferSaisie, FurtherEntriesLeaveThoughOthersNeverStop) {
  saisies.Activer();
  Ecrire(7);
  const Cardinal deuxieme = Ecrire(7);
  for (Cardinal auteur = 100; auteur < 1000 && saisies.UneRequeteSaisiesEstEnAttente(deuxieme); ++auteur) {
    Ecrire(auteur);
    saisies.LireRequete();
    saisies.SupprimerRequete();
  }
  EXPECT_FALSE(saisies.UneRequeteSaisiesEstEnAttente(deuxieme));
}

TEST_F(BufferSaisie, WhatIsGivenUpIsToldToItsAuthorButWhatIsBeingSentEndsByItself) {
  saisies.Activer();
  const Cardinal partie = Ecrire(), suivante = Ecrire(7), duPortail = Ecrire(0);
  saisies.LireRequete();
  saisies.Abandonner("motif");
  EXPECT_TRUE(saisies.UneRequeteSaisiesEstEnAttente(partie));
  EXPECT_EQ(saisies.Echec(suivante, 7)->Message, "motif");
  EXPECT_FALSE(saisies.Echec(suivante, 1) || saisies.Echec(duPortail, 0));
}

TEST_F(BufferSaisie, WhoUploadsMostLeavesRoomForTheOthers) {
  saisies.Activer();
  const std::string fichier(THttpBufferSaisieClientLeger::kTailleMaxFichier, 'x');
  std::shared_ptr<TDictionnaireFlux> siens, autres;
  TypeReponseEcritureRequete reponse = RER_OK;
  for (int i = 0; reponse == RER_OK; ++i) {
    reponse = saisies.AjouterStream(siens, std::to_string(i), fichier, site->Serveur.Comptes.DeLaPersonne(1));
  }
  EXPECT_EQ(reponse, RER_BufferPlein);
  EXPECT_EQ(saisies.AjouterStream(autres, "1", fichier, site->Serveur.Comptes.DeLaPersonne(2)), RER_OK);
  siens.reset();
  EXPECT_EQ(saisies.AjouterStream(siens, "1", fichier, site->Serveur.Comptes.DeLaPersonne(1)), RER_OK);
}

TEST(TraceSaisie, ShowsNoPassword) {
  EXPECT_THAT(SansMotsDePasse("<P><MotDePasseNouveau>secret</MotDePasseNouveau><A>vu</A></P>"),
              testing::AllOf(testing::HasSubstr("vu"), testing::Not(testing::HasSubstr("secret"))));
}

}  // namespace
