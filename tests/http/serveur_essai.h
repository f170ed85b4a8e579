#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "http/cryptage_internet.h"
#include "http/fichiers/traitement_fichier.h"
#include "http/serveur.h"

class TraitementEssai : public TTraitementRequeteHttp {
 public:
  using Composition = std::function<void(TQoConnexionHttp&, TReponseHttp&)>;
  explicit TraitementEssai(Composition composer) : FComposer(std::move(composer)) {}
  static constexpr std::size_t kTailleMax = 8 << 20;
  std::size_t TailleMaximaleCorps(const TQoConnexionHttp&) const override { return kTailleMax; }

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override { FComposer(connexion, reponse); }

 private:
  Composition FComposer;
};

class EcouteurEssai : public IEcouteurServeurHttp {
 public:
  std::vector<std::string> evenements;
  void SurActivation() override { evenements.emplace_back("activation"); }
  void SurDesactivation() override { evenements.emplace_back("desactivation"); }
  void SurEnteteRequete(const TQoConnexionHttp& c) override { evenements.push_back("entete " + c.Chemin); }
  void SurDonneesRequete(const TQoConnexionHttp& c) override { evenements.push_back("corps " + std::string(c.Corps)); }
  void SurReponse(const TQoConnexionHttp& c, const TReponseHttp& reponse, std::string_view entete) override {
    EXPECT_THAT(entete, testing::StartsWith(std::string(c.Requete.Version) + " " + std::to_string(reponse.Statut)));
    evenements.push_back(std::to_string(reponse.Statut) + " " + c.Chemin + " " + c.SuiviConnexion);
  }
};

class ServeurHttp : public testing::Test {
 protected:
  using enum TypeGenreRequeteHttp;

  ServeurHttp() : dossier(testing::TempDir() + "http" + TCryptageInternet::GenererAleas(12)) {
    std::filesystem::create_directory(dossier);
    serveur.Journaux = ecouteur;
    serveur.GestionnaireCompresseurs.Actif = true;
    Lier(GRH_Get, "ok", [](auto&, auto& reponse) { reponse.Corps = "bien"; });
    Lier(GRH_Post, "echo", [](auto& connexion, auto& reponse) { reponse.Corps = connexion.Corps; });
    serveur.Start(TIPAddress::Loopback(), 0);
  }
  ~ServeurHttp() override { std::filesystem::remove_all(dossier); }

  void Lier(TypeGenreRequeteHttp genre, std::string_view url, TraitementEssai::Composition composer) {
    serveur.Aiguilleur.Associer(genre, url, std::make_shared<TraitementEssai>(std::move(composer)));
  }

  struct Client {
    Descripteur prise;
    std::string recu;
    bool ferme = false;
  };
  Client Connecter() { return {ConnecterTcp(TIPAddress::Loopback(), serveur.Port()), {}, false}; }

  void Lire(Client& client) {
    std::string tampon(1 << 20, '\0');
    const auto lus = Recevoir(client.prise, tampon.data(), tampon.size());
    client.ferme |= lus == kPriseFermee;
    if (lus > 0) client.recu.append(tampon, 0, static_cast<std::size_t>(lus));
  }

  // Serves events until the client has received that many whole answers, or the server has closed.
  std::vector<std::string> Attendre(Client& client, std::size_t nombre, bool head = false) {
    std::vector<std::string> reponses;
    while (reponses.size() < nombre) {
      const auto fin = client.recu.find("\r\n\r\n");
      const auto longueur = client.recu.find("Content-Length: ");
      const std::size_t taille =
          fin == std::string::npos ? 0 : fin + 4 + (head ? 0 : std::stoul(client.recu.substr(longueur + 16)));
      if (taille > 0 && client.recu.size() >= taille) {
        reponses.push_back(client.recu.substr(0, taille));
        client.recu.erase(0, taille);
      } else if (client.ferme) {
        break;
      } else {
        boucle.Tourner(false);
        Lire(client);
      }
    }
    return reponses;
  }
  std::string Demander(Client& client, std::string_view octets) {
    EXPECT_EQ(Envoyer(client.prise, octets), static_cast<std::ptrdiff_t>(octets.size()));
    const auto reponses = Attendre(client, 1, octets.starts_with("HEAD"));
    return reponses.empty() ? "" : reponses[0];
  }
  std::string Demander(std::string_view octets) {
    Client client = Connecter();
    return Demander(client, octets);
  }
  // Serves an event. Whether the client has got an answer: then he asks again.
  bool DemanderEncore(Client& client, std::string_view requete) {
    boucle.Tourner(false);
    Lire(client);
    if (std::exchange(client.recu, {}).empty()) return false;
    Envoyer(client.prise, requete);
    return true;
  }
  bool EstFerme(Client& client) {
    while (!client.ferme && client.recu.empty()) {
      boucle.Tourner(false);
      Lire(client);
    }
    return client.ferme;
  }

  void Publier(const std::string& nom, const std::string& contenu) {
    std::ofstream(dossier + "/" + nom, std::ios::binary) << contenu;
    fichiers->AjouterFichier(std::make_shared<TInfosPublicationFichierServeurHttp>(
        nom, "", static_cast<Integer>(contenu.size()), TCryptageInternet::HashageMd5LowerCase(contenu)));
  }
  void ServirLesFichiers() {
    fichiers->Chemins.DepuisChaine(dossier + "/absent;" + dossier);
    serveur.Aiguilleur.SetTraitementParDefaut(GRH_Get, defaut);
  }

  Boucle boucle;
  std::string dossier;
  std::shared_ptr<EcouteurEssai> ecouteur = std::make_shared<EcouteurEssai>();
  std::shared_ptr<TGestionnaireFichiersPubliesRirazOve> fichiers =
      std::make_shared<TGestionnaireFichiersPubliesRirazOve>();
  std::shared_ptr<TTraitementRequeteFichierPublie> defaut = std::make_shared<TTraitementRequeteFichierPublie>(fichiers);
  TQoServeurHttp serveur{boucle};
};
