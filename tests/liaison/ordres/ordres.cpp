/*
 * Checks how orders travel between programs: how modifications are grouped into notifications,
 * which bytes an answer has, and how exceptions and wrong answers turn into results. The tests
 * write with EcrireRequete or EcrireReponse and read the bytes back with LireRequete or
 * LireReponse, so both directions are exercised without a network.
 */
#include <gmock/gmock.h>

#include "liaison/liaison.h"
#include "liaison/ordres/auto_test.h"
#include "liaison/ordres/notifications.h"
#include "liaison/ordres/transport.h"
#include "moteur/netbase/exceptions_net.h"
#include "plateforme/fichiers/fichiers.h"

using namespace std::string_literals;

namespace {

// Reads what it is given as the other end would, and notes how many commands each order holds; 0 for one alone.
struct Compteur : TInterlocuteurLocal {
  using TInterlocuteurLocal::TInterlocuteurLocal;
  IResultat TraiterAsynchrone(TOrdreReseau& ordre, Integer autorisations) override {
    const auto relu = LireRequete(EcrireRequete({{}, ordre, autorisations, nullptr}).Donnees, nullptr);
    EXPECT_TRUE(relu->EstOrdreModificationBase() && !relu->ReponseAttendue());
    const auto* composee = dynamic_cast<const TNotificationsReseau*>(relu.get());
    // Adds one digit for each order, which stays readable only while a batch holds fewer than ten
    // commands.
    tailles += std::to_string(composee ? composee->SousCommandes().size() : 0);
    return nullptr;
  }
  std::string tailles;
};

struct Ordres : testing::Test {
  // Runs again for each test, so declaring the classes repeatedly in one process has to work.
  Ordres() { DeclarerClassesLiaison(); }
  Hote programme;
};

TEST_F(Ordres, TheNotifierSendsBatchesDuringAProcessing) {
  // The first 0 is the command given before any processing. The seven that follow leave as 3+3+1,
  // as five alone and then 2, or as one batch of 7; the second processing, which is empty, adds no
  // digit.
  for (const auto& [seuil, nombre, tailles] :
       {std::tuple{3, 2, "0331"}, {3, 1, "0000002"}, {3, 9, "0000002"}, {8, 8, "07"}}) {
    Compteur compteur(programme);
    TNetNotifiantReseau notifiant(compteur, seuil, nombre, 1);
    // The same object is given each time and still counted each time: equal commands are not
    // merged.
    const auto commande = std::make_shared<TCommandeModificationArticle>("Site", T_NetCommande::S, 1, 0, "");
    notifiant.AjouterCommandeModif(commande);
    for (const int commandes : {7, 0}) {
      notifiant.CommencerTraitementReseau();
      for (int i = 0; i < commandes; ++i) notifiant.AjouterCommandeModif(commande);
      notifiant.TerminerTraitementReseau();
    }
    EXPECT_EQ(compteur.tailles, tailles);
  }
}

TEST_F(Ordres, AnAnswerHasTheBytesThatPeersExpect) {
  TPremierOrdre ordre;
  ordre.Identificateur = 9;
  const ReponseOrdre reponse = EcrireReponse(ordre, nullptr);
  EXPECT_EQ((*reponse.Tete.NomOrdre).Texte(), "TPremierOrdre");
  // A name follows its length in four little-endian bytes, 0x0D = 13 for TPREMIERORDRE. The class
  // is in capitals here, though the header of the answer keeps its case.
  EXPECT_EQ(reponse.Donnees,
            "\x0D\0\0\0TPREMIERORDRE\0\x0F\0\0\0ResultatTraiter\0\0\0\0\0\3\0\0\0NIL"
            "\0\x0E\0\0\0Identificateur\0\0\0\0\0\x09\0\0\0"s);
}

TEST_F(Ordres, WhatWasThrownComesBackAsAResult) {
  // Takes the base class by reference, so EcrireReponse has to find the real class at run time to
  // choose the message.
  const auto message = [](const std::exception& exception) {
    TPremierOrdre ordre;
    return LireReponse(ordre, EcrireReponse(exception, nullptr).Donnees, nullptr)->GetMessage();
  };
  const IResultat cause = std::make_shared<TErreur>("plein");
  EXPECT_EQ(message(std::runtime_error("plein")), "Exception : plein");
  EXPECT_EQ(message(EFichier("writing", "/srv/ecole", std::make_error_code(std::errc::no_space_on_device))),
            "Exception : Il n'y a plus de place sur le disque");
  EXPECT_EQ(message(EResultat(cause)), "plein");
  EXPECT_EQ(message(EExceptionEcritureDisqueNonPret(cause)), "plein");  // of a class that the peer may not know
}

TEST_F(Ordres, AnAnswerToAnotherOrderIsAnError) {
  TPremierOrdre ordre;
  // Bytes that name another class, or no bytes at all, must give an error as the result, not an
  // exception.
  EXPECT_NE(LireReponse(ordre, EcrireReponse(TDeuxiemeOrdre(), nullptr).Donnees, nullptr), nullptr);
  EXPECT_NE(LireReponse(ordre, "", nullptr), nullptr);
}

}  // namespace
