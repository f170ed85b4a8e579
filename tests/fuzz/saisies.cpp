// salle: serveur
#include <fmt/format.h>

#include <unistd.h>

#include <cstdlib>

#include "application/information_application.h"
#include "domaine/tables.h"
#include "moteur/fichiers/formats.h"
#include "serveur/serveur_principal.h"
#include "services/interfaces/administration/saisies_net.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/fichiers/document_joint.h"
#include "services/interfaces/pedagogie/programme.h"
#include "services/interfaces/ressources/ressource.h"
#include "services/resultats.h"

namespace fs = std::filesystem;

namespace {

// Behind the resources that every base has; their numbers are their Idents.
constexpr Cardinal kAuteur = 7, kCollegue = 8, kClasse = 9, kSalle = 10;

// Course, programme, content and document 1 are those of the author, 2 those of his colleague. Student 1, subject 2.
struct EcoleServie {
  // The steps build on each other: the classes are declared, the folder and the base file made,
  // then the server opens that file and the base is filled.
  EcoleServie() {
    DeclarerClassesServices();
    fs::create_directories(dossier);
    {
      // The block ends the life of this base and its files before the server opens the same path.
      TBaseXiCX neuve(0);
      TNetBaseCX(neuve,
                 {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()})
          .CreerBaseAvecFichiers(dossier / "Ecole.cmx");
    }
    serveur.emplace(boucle, journal, dossier / "Ecole.cmx");
    // Occuper fetches this stream by its key "1", so it must be there before Remplir runs.
    fichiers->Ajouter("1", TFluxSerialisable("contenu"));
    serveur->Lien.Traiter([this] { Remplir(serveur->Base); });
  }
  ~EcoleServie() {
    // The server goes first because it works on files in the folder; left to the members' own
    // destruction, it would outlive the folder.
    serveur.reset();
    fs::remove_all(dossier);
  }

  void Remplir(TBaseXiCX& base) {
    using enum TypeGenreRessource;
    // The order must match the constants above: teachers 7 and 8, class 9, room 10.
    for (const TypeGenreRessource genre : {Professeur, Professeur, Classe, Salle}) {
      Cardinal cree = 0;
      Acceder<IServiceRessource>(base).CreerRessource(genre, "", "R" + std::to_string(base.Ressource.NombreArticles()),
                                                      "", 0, false, 0, false, 0, cree);
    }
    base.Ressource.Modifier(kSalle, [](TypeRessource& salle) { salle.AccessibleALaReservation = true; });
    const Cardinal eleve = base.Eleve.Creer([](TypeEleve& r) { r.Nom = "E"; });
    base.RelationRessourceEleve.Creer([&](auto& r) {
      r.NumeroRessource = kClasse;
      r.NumeroEleve = eleve;
    });
    const Cardinal matiere = base.Matiere.Creer([](TypeMatiere& r) { r.Libelle = "M"; });
    // The author comes first, so his course, programme, content and document get number 1 and the
    // colleague's number 2, which BiensDuCollegue relies on.
    for (const Cardinal professeur : {kAuteur, kCollegue}) Occuper(base, professeur, matiere);
  }

  // Each service hands back the number of what it created through its last argument, and the next
  // step uses it: the programme carries the content, and the content the document.
  void Occuper(TBaseXiCX& base, Cardinal professeur, Cardinal matiere) {
    constexpr TypeDomaine kSemaines = TypeDomaine::Intervalle(1, 30);
    Cardinal cours = 0, programme = 0, contenu = 0, document = 0;
    Acceder<IServiceCours>(base).Creer(matiere, 2, {professeur, kClasse}, {kSemaines, kSemaines}, false, kSemaines,
                                       kSemaines, 30, false, false, {}, cours);
    base.Cours.Modifier(cours, [&](TypeCours& r) {
      r.Etat = TypeEtatCours::Pose;
      // Course 1 stands at place 2 and course 2 at place 4, so the class they share is not booked
      // twice at one place.
      r.Place = 2 * cours;
    });
    Acceder<IServiceProgramme>(base).Creer(professeur, "P", programme);
    Acceder<IServiceProgramme>(base).AssocierUnService(programme, {kClasse}, {professeur}, matiere);
    Acceder<IServiceProgrammeContenu>(base).Creer(programme, "C", contenu);
    Acceder<IServiceDocumentJoint>(base).Creer(professeur, "d.pdf", "", fichiers->Get("1"), contenu, document);
  }

  // What only the colleague may change.
  std::string BiensDuCollegue() const {
    // Every 2 is a record of the colleague. Of the relations, absences and availabilities only the
    // number is kept, so swapping one for another would not show.
    const TBaseXiCX& base = serveur->Base;
    return fmt::format(
        "{} {} {} {} {} {} {} {}", base.Ressource.Get(kCollegue).MotDePasse, base.Programme.Get(2).Nom,
        base.ProgrammeContenu.Get(2).Nom, base.FichierExterne.GetStream(base.DocumentJoint.Get(2).NumeroFichierExterne),
        base.RelationProgrammeRessource.NumerosArticlesDeProgrammeNumero(2).size(),
        base.RelationDocumentJoint.NumerosArticlesDeDocumentJointNumero(2).size(),
        base.Appel.NumerosArticlesDeCoursNumero(2).size(),
        base.DisponibiliteRessource.ListeDisponibilitesDeRessource(kCollegue, TypeDomaine::Complet()).size());
  }
  // Maps each path to its bytes, so that a file added, removed or altered makes two maps differ.
  // Only the folder Ecole is walked, not Ecole.cmx beside it, and empty folders do not count.
  std::map<fs::path, Octets> Disque() const {
    std::map<fs::path, Octets> contenus;
    for (const auto& entree : fs::recursive_directory_iterator(dossier / "Ecole")) {
      if (entree.is_regular_file()) contenus[entree.path()] = LireFichier(entree.path());
    }
    return contenus;
  }

  // The process number keeps runs side by side out of each other's folder.
  const fs::path dossier = fs::temp_directory_path() / ("fuzz_saisies." + std::to_string(getpid()));
  Boucle boucle;
  TJournalEvenementsSysteme journal;
  // Optional because the server can only be built once the base file exists. It stands after the
  // loop and the journal it is given, so they outlive it.
  std::optional<ServeurPrincipal> serveur;
  const std::shared_ptr<TDictionnaireFlux> fichiers = std::make_shared<TDictionnaireFlux>();
};

}  // namespace

// An entry of the author: the digit of its kind, then what stands below its root. It is applied or refused, never
// touches what is his colleague's, and leaves the disk as it was once it is taken back.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  static EcoleServie ecole;
  // Both pictures are taken once, before the first entry is applied, and serve for all later
  // inputs.
  static const std::string biens = ecole.BiensDuCollegue();
  static const auto disque = ecole.Disque();
  // The first byte is read on its own below.
  if (taille == 0) return 0;
  const std::string_view entree(reinterpret_cast<const char*>(octets), taille);
  // With the input 3abc, the 3 goes inside EcritureSurServeur and abc after it, directly under the
  // root.
  const std::string saisie =
      fmt::format(R"(<P><Professeur N="{}"/><EcritureSurServeur T="1">{}</EcritureSurServeur>{}</P>)", kAuteur,
                  entree[0], entree.substr(1));
  TBaseXiCX& base = ecole.serveur->Base;
  // Opened before the entry is applied, so that the rollback covers all of it and the next input
  // finds the same school.
  const auto transaction = base.CreerTransaction(false);
  Acceder<IServiceRirazOve>(base).TraiterSaisiesNet(saisie, ecole.fichiers);
  // Checked before the rollback, which would otherwise undo the very change looked for.
  if (ecole.BiensDuCollegue() != biens) std::abort();
  transaction->Rollback();
  // The disk is compared only after the rollback, as an accepted entry may change files until
  // then.
  if (ecole.Disque() != disque) std::abort();
  return 0;
}
