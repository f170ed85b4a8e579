/*
 * Test fixture that runs HTTP requests through a site inside the test process. A request is built
 * as text, parsed, routed to its handler and logged, and the composed response comes back to the
 * test. Settings are edited through the same base.Xi that the site was built on.
 */
#pragma once

#include <gmock/gmock.h>

#include "domaine/web/publication_sur_internet.h"
#include "tests/application/dossier.h"
#include "tests/domaine/base.h"
#include "web/site.h"

// A published site without sockets: a new school, the browser client of the repository, a folder of its own.
class SiteDeTest : public testing::Test {
 protected:
  static constexpr std::string_view kFirefox = "Mozilla/5.0 (X11; Linux x86_64; rv:120.0) Gecko/20100101 Firefox/120.0";

  SiteDeTest() {
    // The final 1 overwrites a value inherited from the shell. The environment and the wwwroot
    // link are set up before the application is built.
    setenv("ORSOLEN_DOSSIER", (dossier / "").c_str(), 1);
    setenv("ORSOLEN_REGISTRE_MACHINE", (dossier / "machine.reg").c_str(), 1);
    setenv("APPDATA", (dossier / "utilisateur").c_str(), 1);
    std::filesystem::create_directory_symlink(WWWROOT, dossier / "wwwroot");
    application.emplace(TCmdLine({"CxServeurHttp"}), dialogue);
    site.emplace(*application, base.Xi);
    site->Publier("Ecole.cmx");
  }
  // The site goes first because it was built on the application; the variables are unset once both
  // are gone.
  ~SiteDeTest() override {
    site.reset();
    application.reset();
    for (const char* variable : {"ORSOLEN_DOSSIER", "ORSOLEN_REGISTRE_MACHINE", "APPDATA"}) unsetenv(variable);
  }

  TReponseHttp Demander(const std::string& cible, std::string_view agent = kFirefox,
                        TIPAddress adresse = TIPAddress::Loopback()) {
    const std::string octets = "GET " + cible + " HTTP/1.1\r\nUser-Agent: " + std::string(agent) + "\r\n\r\n";
    // std::get throws if parsing yielded anything but a request, so a malformed cible stops the
    // test here.
    TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), adresse, 7);
    TReponseHttp reponse(true);
    site->Serveur.Aiguilleur.GetTraitementRequeteHttp(TypeGenreRequeteHttp::GRH_Get, connexion.Chemin)
        ->VerifierEtComposerReponse(connexion, reponse);
    site->Serveur.Journaux->SurReponse(connexion, reponse, "");
    return reponse;
  }

  void Publier(std::string_view categorie, Cardinal indice, bool publie) {
    Changer(base.Xi.PublicationSurInternet.NumeroArticleDIdentPereNomEtIndice(0, categorie, indice),
            [&](auto& reglage) { reglage.Publie = publie; });
  }
  // Two lookups: the first category entry under parent 0 gives the Ident under which nom is then
  // sought.
  void Regler(std::string_view categorie, std::string_view nom, const std::string& valeur) {
    const TXiPublicationSurInternet& reglages = base.Xi.PublicationSurInternet;
    const Cardinal pere = reglages.NumeroArticleDIdentPereNomEtIndice(0, categorie, 0);
    Changer(reglages.NumeroArticleDIdentPereNomEtIndice(reglages.Get(pere).Ident, nom, 0),
            [&](auto& reglage) { reglage.Valeur = valeur; });
  }

  DossierDeTest dossier;
  TDialogueSansFenetre dialogue;
  BaseCX base;
  std::optional<TApplicationServeurHttp> application;
  std::optional<TSiteWeb> site;

 private:
  // Edits a local copy, so nothing changes until ModifierCS writes it back; fields the callback
  // leaves alone keep their values.
  template <typename Fonction>
  void Changer(Cardinal numero, Fonction changer) {
    TypePublicationSurInternet reglage = base.Xi.PublicationSurInternet.Get(numero);
    changer(reglage);
    base.Xi.PublicationSurInternet.ModifierCS(numero, reglage);
  }
};
