/*
 * Lets a test act as a teacher's browser and follow what it submits through the site and the
 * client end down to the main server's file, with one event loop shared by all. The application is
 * built first, because the two ends borrow its loop, and the site and its link are then built over
 * the client end. Browser requests are parsed from text and handed straight to the handler that
 * the site's dispatcher picks. A test calls Commencer before it submits anything, since that joins
 * the ends and logs the browser in.
 */
#pragma once

#include "tests/serveur/deux_bouts.h"
#include "tests/serveur/processus.h"
#include "tests/serveurhttp/saisies/documents_de_saisie.h"
#include "tests/web/navigateur.h"
#include "web/liaison_du_site.h"

struct ApplicationDeTest {
  ApplicationDeTest() {
    // The variables and the web root are in place before the application is constructed below.
    // Each path is a temporary, which is enough because setenv copies the string.
    setenv("ORSOLEN_DOSSIER", (programme / "").c_str(), 1);
    setenv("ORSOLEN_REGISTRE_MACHINE", (programme / "machine.reg").c_str(), 1);
    setenv("APPDATA", (programme / "utilisateur").c_str(), 1);
    PreterWwwroot(std::filesystem::path(PROGRAMME).parent_path(), programme / "");
    application.emplace(TCmdLine({"CxServeurHttp"}), dialogue);
    application->Journal.SetAvecJEW(false);
    application->Journal.AjoutCategorie("Application", {});
  }
  ~ApplicationDeTest() {
    // The application goes while its variables are still set; unsetting them afterwards keeps a
    // later test from inheriting these paths.
    application.reset();
    for (const char* variable : {"ORSOLEN_DOSSIER", "ORSOLEN_REGISTRE_MACHINE", "APPDATA"}) unsetenv(variable);
  }

  DossierDeTest programme;
  TDialogueSansFenetre dialogue;
  std::optional<TApplicationServeurHttp> application;
};

// From the browser to the file of the main server, on one loop: the demonstration school and its teacher.
class SiteRelie : public ApplicationDeTest, public DeuxBouts {
 protected:
  static constexpr std::string_view kEnregistree = "<TraitementEnCoursReponse></TraitementEnCoursReponse>";

  // ApplicationDeTest must stay the first base: DeuxBouts takes the address of the loop while it
  // is being constructed, and the optional has to be filled by then.
  explicit SiteRelie(CadenceCache cadence = {.Intervalle = std::chrono::hours(1)})
      : DeuxBouts(Contenu::PetiteEcole, &application->GetBoucle()) {
    liaison.emplace(site, client.Net, client.NetBase, cadence);
  }

  TBaseXiCX& Base() { return serveur->Base; }
  Enseignant Moi() { return {Base(), professeur.Identifiant}; }
  void Commencer() {
    Relier();
    navigateur = Connecte(professeur.MotDePasse);
  }
  NavigateurDeTest Navigateur(TypeHttpEspace espace) {
    // The callback captures this fixture, so a browser must not outlive it.
    NavigateurDeTest nouveau{[this](const std::string& chemin, const std::string& formulaire) {
      return Corps(Repondre(NavigateurDeTest::Entete(chemin, formulaire), formulaire));
    }};
    nouveau.Ouvrir(espace);
    return nouveau;
  }
  NavigateurDeTest Connecte(const std::string& motDePasse) {
    NavigateurDeTest nouveau = Navigateur(HttpEspace_Enseignants);
    EXPECT_TRUE(nouveau.SeConnecter(Moi().Lui(), motDePasse));
    return nouveau;
  }

  Cardinal Envoyer(const std::string& fonction, const std::string& document) {
    return NavigateurDeTest::Traitement(navigateur.Appeler(fonction, document));
  }
  std::string Suivre(Cardinal saisie) {
    return navigateur.Appeler("TraitementEnCours", fmt::format(R"(<Traitement N="{}"/>)", saisie));
  }
  // What the browser is told in the end.
  std::string Issue(Cardinal saisie) {
    // Zero stands for a submission that was given no place in the queue, so there is no progress
    // to ask for.
    if (saisie == 0) return "not queued";
    EXPECT_TRUE(Attendre([&] { return site.Saisies.EstVide() && client.Net.EstAJour(); }));
    const std::string reponse = Suivre(saisie);
    // Cuts after the XML declaration, which the reply must have: `<?xml version="1.0"?><A/>`
    // becomes `<A/>`, ready to compare with kEnregistree.
    return reponse.substr(reponse.find("?>") + 2);
  }
  std::string Saisir(const std::string& fonction, const std::string& document) {
    return Issue(Envoyer(fonction, document));
  }

  TReponseHttp Lire(const std::string& url) { return Repondre("GET /" + url + " HTTP/1.1\r\n\r\n", ""); }
  TReponseHttp Repondre(const std::string& entete, std::string_view corps) {
    // A header that does not parse to a request makes std::get throw. Raising avance lets time
    // pass between two requests without waiting.
    TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(entete)), TIPAddress::Loopback(), 7,
                               Boucle::Horloge::now() + avance);
    connexion.Corps = corps;
    const bool post = entete.starts_with("POST");
    if (post) site.Serveur.SurEvenementPostSurCommunicationAvecServeur(connexion);
    const auto traitement = site.Serveur.Aiguilleur.GetTraitementRequeteHttp(
        post ? TypeGenreRequeteHttp::GRH_Post : TypeGenreRequeteHttp::GRH_Get, connexion.Chemin);
    // A handler that needs work done leaves it in the reply. It is run here on the spot and the
    // same handler is asked again with a fresh reply, so one piece of work means two passes.
    for (;;) {
      TReponseHttp reponse(true);
      traitement->VerifierEtComposerReponse(connexion, reponse);
      if (!reponse.Travail) return reponse;
      reponse.Travail->Calculer();
      reponse.Travail->Retenir();
    }
  }
  static std::string Corps(const TReponseHttp& reponse) {
    return reponse.CorpsStream ? reponse.CorpsStream->Brut().octets : reponse.Corps;
  }

  // Every setting of that name.
  void Regler(std::string_view nom, const std::string& valeur) {
    Changer([&] {
      TXiPublicationSurInternet& reglages = Base().PublicationSurInternet;
      for (const Cardinal numero : reglages.NumerosArticles()) {
        // Several articles may bear the name, so the loop goes on after a match; a name found
        // nowhere changes nothing and reports nothing.
        if (reglages.Get(numero).Nom == nom) reglages.Modifier(numero, [&](auto& r) { r.Valeur = valeur; });
      }
    });
  }
  // The file of the main server, and all that lies beside it.
  std::map<std::filesystem::path, Octets> Disque() {
    std::map<std::filesystem::path, Octets> fichiers{{fichier, LireFichier(fichier)}};
    // Without an error_code, a missing folder throws. Folders themselves are left out, so a new
    // empty one does not show.
    for (const auto& entree : std::filesystem::recursive_directory_iterator(dossier / "Ecole")) {
      if (entree.is_regular_file()) fichiers[entree.path()] = LireFichier(entree.path());
    }
    return fichiers;
  }

  TSiteWeb site{*application, client.Base};
  // Declared after the site it is built on, and therefore destroyed before it.
  std::optional<LiaisonDuSite> liaison;
  NavigateurDeTest navigateur;
  std::chrono::minutes avance{0};  // of the clock of requests
};
