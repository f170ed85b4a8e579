// salle: web
#include <unistd.h>

#include <cstdlib>

#include "domaine/tables.h"
#include "domaine/web/publication_sur_internet.h"
#include "tests/domaine/base.h"
#include "web/site.h"

namespace fs = std::filesystem;

namespace {

// Idents: teacher 10, class 11, its student 12, a room 13, their course 20.
struct SiteOuvert {
  // The application and the site are optionals so that they can be built in this body, after the
  // folder, the link to the pages and the environment variables exist. The site takes references
  // to the application and to the base, so the application comes before it.
  SiteOuvert() {
    fs::create_directories(dossier);
    fs::create_directory_symlink(WWWROOT, dossier / "wwwroot");
    setenv("ORSOLEN_DOSSIER", dossier.c_str(), 1);
    setenv("ORSOLEN_REGISTRE_MACHINE", (dossier / "machine.reg").c_str(), 1);
    setenv("APPDATA", dossier.c_str(), 1);
    application.emplace(TCmdLine({"CxServeurHttp"}), dialogue);
    site.emplace(*application, base.Xi);
    site->Parametres.Modifier([](auto& p) {
      p.IntegrerLesKRTPourLesEnseignants = p.IntegrerLesKRTPourLesEtudiants = 1;
      p.ActiverLAccesENT = p.PermettreAccesEnseignant = p.PermettreAccesEtudiant = 1;
      p.ActiverEncryption = 0;
      p.IPAutorisees = {"127.0.0.1"};
    });
    Remplir(base.Xi);
    site->Publier("Ecole.cmx");
  }
  // The site goes first because it was built on the application, and the folder goes last, when
  // neither can use it any more. remove_all deletes the link "wwwroot" itself and doesn't follow
  // it, so the real WWWROOT keeps its files.
  ~SiteOuvert() {
    site.reset();
    application.reset();
    fs::remove_all(dossier);
  }

  static void Remplir(TBaseXiCX& xi) {
    using enum TypeGenreRessource;
    const Cardinal cours = xi.Cours.CreerArticle({.Ident = 20,
                                                  .Etat = TypeEtatCours::Pose,
                                                  .DomaineCours = TypeDomaine::Complet(),
                                                  .DomainePotentiel = TypeDomaine::Complet(),
                                                  .Duree = 2,
                                                  .NumeroMatiere = xi.Matiere.CreerArticle({.Ident = 9})});
    const Cardinal eleve = xi.Eleve.CreerArticle({.Ident = 12, .Identifiant = "e", .Nom = "E"});
    // The first element is written out as a pair to give the list its type. Each ident serves
    // twice, for the resource and for its relation to the course.
    for (const auto& [genre, ident] : {std::pair(Professeur, 10u), {Classe, 11u}, {Salle, 13u}}) {
      TypeRessource ressource;
      xi.Ressource.InitialiserRessource(ressource, genre);
      ressource.Ident = ident;
      ressource.Nom = ressource.Identifiant = "R";
      const Cardinal numero = xi.Ressource.CreerArticle(ressource);
      xi.RelationCours.CreerArticle({.Ident = ident,
                                     .NumeroRessource = numero,
                                     .NumeroCours = cours,
                                     .Genre = genre,
                                     .DomaineRelation = TypeDomaine::Complet()});
      // The student hangs on the class alone, so he reaches the course through it and has no
      // relation of his own.
      if (genre == Classe) {
        xi.RelationRessourceEleve.CreerArticle({.Ident = 1, .NumeroRessource = numero, .NumeroEleve = eleve});
      }
    }
  }

  // The process number keeps fuzzers that run side by side out of each other's folders.
  const fs::path dossier = fs::temp_directory_path() / ("fuzz_site." + std::to_string(getpid()));
  TDialogueSansFenetre dialogue;
  BaseCX base;
  std::optional<TApplicationServeurHttp> application;
  std::optional<TSiteWeb> site;
};

}  // namespace

// Whoever asks for whatever gets an answer, whose header has no line of his.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  // Built at the first input and kept for those that follow, so whatever a request changes in the
  // site is still there for the next one.
  static SiteOuvert ouvert;
  TQoServeurHttp& serveur = ouvert.site->Serveur;
  const std::string_view entree(reinterpret_cast<const char*>(octets), taille);
  const TLectureRequete lecture = LireRequete(entree);
  const auto* requete = std::get_if<TRequeteHttp>(&lecture);
  if (!requete) return 0;
  // Loopback is the address that IPAutorisees lists. The connection is given the request inside
  // `lecture`, which lives until the end of the function.
  TQoConnexionHttp connexion(*requete, TIPAddress::Loopback(), 1);
  connexion.Corps = entree.substr(requete->Taille);
  const bool post = requete->Methode == "POST";
  // This stands outside the try below, so an exception that leaves it stops the run. Whatever
  // isn't a POST, HEAD for example, is looked up as a GET.
  if (post) serveur.SurEvenementPostSurCommunicationAvecServeur(connexion);
  const auto traitement = serveur.Aiguilleur.GetTraitementRequeteHttp(
      post ? TypeGenreRequeteHttp::GRH_Post : TypeGenreRequeteHttp::GRH_Get, connexion.Chemin);
  if (!traitement) return 0;
  TReponseHttp reponse(true);
  try {
    traitement->VerifierEtComposerReponse(connexion, reponse);
  } catch (const std::exception&) {  // which answers 500
  }
  // A reply whose handler threw is checked too, with what it had filled in by then. A CR or LF in
  // one of these texts would end its header line early and begin another.
  for (const std::string* ligne :
       {&reponse.Description, &reponse.TypeMime, &reponse.Disposition, &reponse.Authentification}) {
    if (ligne->find_first_of("\r\n") != std::string::npos) std::abort();
  }
  serveur.Journaux->SurReponse(connexion, reponse, "");
  return 0;
}
