/*
 * Checks how a command line is split into switches and values, which words it reports as unknown,
 * and how connection settings are read from it and written back. Ligne puts a program name in
 * front of the given words, as a real command line has. The tables pair a line with its expected
 * outcome. The settings start from a base with recognisable values, so a test can tell a value
 * that was kept from a default.
 */
#include "application/systeme/ligne_de_commande.h"

#include <gtest/gtest.h>

#include "application/client/parametres_reseau_client.h"

namespace {

using Parametres = std::vector<std::string>;

TCmdLine Ligne(Parametres parametres) {
  parametres.insert(parametres.begin(), "CxServeurHttp");
  return TCmdLine(std::move(parametres));
}

TEST(LigneDeCommande, ASwitchTakesWhateverFollowsAndDevelopersKeepTheirOwn) {
  const TCmdLine ligne = Ligne({"-P", "-ST", "/SA", "hote", "-L", "--", "-X", "1"});
  // The program name is not counted, nor is anything from the double dash on, which leaves -P,
  // -ST, /SA, hote and -L.
  EXPECT_EQ(ligne.ParamCount(), 5);
  // -P takes the next word even when it looks like a switch, so -ST is a mere value here.
  EXPECT_EQ(ligne.ValeurParam("P"), "-ST");
  EXPECT_EQ(ligne.ValeurParam("SA"), "hote");
  // A switch with nothing after it gives an empty value, whereas an absent one gives no value at
  // all.
  EXPECT_EQ(ligne.ValeurParam("L"), "");
  // Names of switches are case-sensitive, except the one for the service, which is accepted as
  // /Svc too.
  EXPECT_FALSE(ligne.ValeurParam("sa"));
  EXPECT_FALSE(ligne.ValeurParam("X"));
  EXPECT_EQ(ligne.ParamsDbg(), (Parametres{"-X", "1"}));
  EXPECT_FALSE(ligne.EstLanceCommeService());
  EXPECT_TRUE(Ligne({"/Svc"}).EstLanceCommeService());
}

TEST(LigneDeCommande, WhatNothingKnowsIsNamed) {
  // A bare word is accepted when it stands alone, as a profile name, but not after switches. In
  // the long row, --port passes because it is the value of -P.
  const struct {
    Parametres ligne;
    std::optional<std::string> inconnu;
  } cas[] = {
      {{}, {}},
      {{"Lycée"}, {}},
      {{"/SVC"}, {}},
      {{"-P", "--port", "/ST", "50003", "-SA", "hote", "-L", "secret", "-svc"}, {}},
      {{"-ST"}, {}},
      {{"--desinstaller"}, "--desinstaller"},
      {{"--port", "8081"}, "--port"},
      {{"-ST", "50003", "Lycée"}, "Lycée"},
      {{"-st", "50003"}, "-st"},
  };
  for (const auto& [ligne, inconnu] : cas) {
    EXPECT_EQ(Ligne(ligne).ParametreInconnu(), inconnu) << testing::PrintToString(ligne);
  }
}

TEST(LigneDeCommande, ConnectionParametersKeepWhatIsNotGiven) {
  using enum TypeModeConnexion;
  // The address ancien and the port 50000 are the marks that show which settings a line left
  // alone.
  TParametresReseauClientCx depart;
  depart.ParametresConnexionAuControleur.AdresseIpServeur = "ancien";
  depart.ParametresConnexionAuServeur.PortTcpServeur = "50000";
  const auto controleur = [&](bool udp, const char* adresse, const char* portUdp, const char* portTcp) {
    TParametresReseauClientCx p = depart;
    p.ParametresConnexionAuControleur = {udp, adresse, true, portUdp, portTcp};
    return p;
  };
  const auto serveur = [&](const char* adresse, const char* port) {
    TParametresReseauClientCx p = depart;
    p.ModeConnexion = MC_Serveur;
    p.ParametresConnexionAuServeur.AdresseIpServeur = adresse;
    p.ParametresConnexionAuServeur.PortTcpServeur = port;
    return p;
  };
  const auto profil = [](TParametresReseauClientCx p, const char* nom) {
    p.NomProfil = nom;
    return p;
  };
  // -CU keeps the address already set, while -CT without -CA falls back to localhost. -CA without
  // a port switch changes nothing. -ST without a value still selects the server mode and keeps
  // port 50000.
  const struct {
    Parametres ligne;
    TParametresReseauClientCx attendus;
  } cas[] = {
      {{}, depart},
      {{"-svc"}, depart},  // a service installed before a profile was chosen
      {{"Lycée"}, profil(depart, "Lycée")},
      {{"-P", "Lycée"}, profil(depart, "Lycée")},
      {{"-CU", "50001"}, controleur(true, "ancien", "50001", "49300")},
      {{"-CT", "50002"}, controleur(false, "localhost", "49300", "50002")},
      {{"-CT", "50002", "-CA", "hote"}, controleur(false, "hote", "49300", "50002")},
      {{"-CA", "hote", "-svc"}, depart},
      {{"-P", "Lycée", "-ST", "50003", "-SA", "hote", "-svc"}, profil(serveur("hote", "50003"), "Lycée")},
      {{"-SA", "hote", "-ST"}, serveur("hote", "50000")},
  };
  for (const auto& [ligne, attendus] : cas) {
    // Each row reads into a fresh copy, so no row depends on the one before.
    TParametresReseauClientCx lus = depart;
    lus.Lire(Ligne(ligne));
    EXPECT_EQ(lus, attendus) << testing::PrintToString(ligne);
  }
}

TEST(LigneDeCommande, ConnectionParametersComeBackFromTheirOwnLine) {
  for (const Parametres& ligne :
       {Parametres{"-P", "Lycée \"B\"", "-CU", "50001"}, Parametres{"-P", "a", "-CT", "50002", "-CA", "hote"},
        Parametres{"-P", "a", "-ST", "50003", "-SA", "hote"}}) {
    TParametresReseauClientCx parametres;
    parametres.Lire(Ligne(ligne));
    // The comparison is word by word, so the order counts: profile, port, then address. Quotes in
    // a profile name stay as they are, because the words are not joined into one text.
    EXPECT_EQ(parametres.ConstruireParametresLigneDeCommande(parametres.NomProfil), ligne);
  }
}

TEST(LigneDeCommande, PortsAreNumbersOrServices) {
  // A number too long for an integer must be invalid rather than wrap round to some port. Text
  // that is not a number, even empty, is taken as the name of a service.
  const struct {
    const char* texte;
    ClassePort classe;
  } cas[] = {{"49300", ClassePort::Valide},
             {"8080", ClassePort::Reserve},
             {"0", ClassePort::Invalide},
             {"70000", ClassePort::Invalide},
             {"99999999999999999999", ClassePort::Invalide},
             {"", ClassePort::ServiceInconnu},
             {"port-inconnu", ClassePort::ServiceInconnu}};
  for (const auto& [texte, classe] : cas) EXPECT_EQ(ClasserPort(texte, Protocole::Tcp), classe) << texte;
}

}  // namespace
