// banc_http serveur PORT FOLDER: publishes the files of a folder, and answers "/fixe" with a text of 100 characters.
// banc_http inactives PORT NUMBER: opens connections, asks once for "/fixe" on each and keeps them open.
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <string>
#include <vector>

#include "http/cryptage_internet.h"
#include "http/fichiers/traitement_fichier.h"
#include "http/serveur.h"
#include "plateforme/reseau/prises.h"

namespace {

class TraitementFixe : public TTraitementRequeteHttp {
 protected:
  void ComposerReponse(TQoConnexionHttp&, TReponseHttp& reponse) override { reponse.Corps.assign(100, 'a'); }
};

std::shared_ptr<TGestionnaireFichiersPubliesServeurHttp> Publier(const std::filesystem::path& dossier) {
  auto gestionnaire = std::make_shared<TGestionnaireFichiersPubliesServeurHttp>();
  gestionnaire->Chemins.Ajouter(dossier.string());
  for (const auto& fichier : std::filesystem::directory_iterator(dossier)) {
    const std::string nom = fichier.path().filename().string();
    gestionnaire->AjouterFichier(std::make_shared<TInfosPublicationFichierServeurHttp>(
        nom, "", static_cast<Integer>(fichier.file_size()), TCryptageInternet::HashageMd5File(fichier.path())));
  }
  return gestionnaire;
}

void Servir(std::uint16_t port, const std::filesystem::path& dossier) {
  Boucle boucle;
  TQoServeurHttp serveur(boucle);
  serveur.GestionnaireCompresseurs.Actif = true;
  serveur.Aiguilleur.Associer(TypeGenreRequeteHttp::GRH_Get, "fixe", std::make_shared<TraitementFixe>());
  serveur.Aiguilleur.SetTraitementParDefaut(TypeGenreRequeteHttp::GRH_Get,
                                            std::make_shared<TTraitementRequeteFichierPublie>(Publier(dossier)));
  serveur.Start(TIPAddress::Loopback(), port);
  boucle.Executer();
}

void OuvrirInactives(std::uint16_t port, int nombre) {
  AutoriserDescripteurs();
  std::vector<Descripteur> prises;
  for (int i = 0; i < nombre; ++i) {
    prises.push_back(ConnecterTcp(TIPAddress::Loopback(), port));
    Envoyer(prises.back(), "GET /fixe HTTP/1.1\r\n\r\n");
    char tampon[1024];
    while (Recevoir(prises.back(), tampon, sizeof(tampon)) == 0) continue;
  }
  std::cout << "ouvertes" << std::endl;
  std::cin.get();
}

}  // namespace

int main(int nombre, char** arguments) {
  if (nombre != 4) return 2;
  const auto port = static_cast<std::uint16_t>(std::stoi(arguments[2]));
  if (std::string_view(arguments[1]) == "serveur") Servir(port, arguments[3]);
  if (std::string_view(arguments[1]) == "inactives") OuvrirInactives(port, std::stoi(arguments[3]));
}
