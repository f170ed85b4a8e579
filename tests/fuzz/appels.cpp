// salle: publication
#include <cstdlib>

#include "domaine/tables.h"
#include "publication/cours/domaine_presence.h"
#include "publication/cours/emploi_du_temps.h"
#include "publication/cours/fiche_cours.h"
#include "publication/cours/liste_seances.h"
#include "publication/pedagogie/programmes.h"
#include "publication/publication.h"
#include "publication/ressources/liste_ressources.h"
#include "publication/salles/reservation.h"
#include "types/temps/dates.h"

namespace {

// Idents: teacher 10, class 11, TD 12, room 13, student 14; courses 20 to 23.
struct EcoleMinuscule {
  // Records are linked by the numbers that CreerArticle gives in order of creation, not by their
  // Idents, so moving a line here can change what a relation or a course points to.
  EcoleMinuscule() {
    base.ParametresTemps.Modifier([](auto& temps) { temps.PremiereDate = EncoderDate({2011, 9, 5}); });
    base.LibelleHeure.Initialiser();
    for (const auto& reglage : ReglagesPublicationParDefaut("Lycée")) base.PublicationSurInternet.CreerArticle(reglage);
    // This subject without a label comes first, so Maths is not the first record of its table;
    // courses take its number from the return value.
    base.Matiere.CreerArticle({.Ident = 1});
    const Cardinal maths = base.Matiere.CreerArticle({.Ident = 2, .Libelle = "Maths"});
    using enum TypeGenreRessource;
    for (const TypeGenreRessource genre : {Professeur, Classe, TD, Salle}) {
      TypeRessource ressource;
      base.Ressource.InitialiserRessource(ressource, genre);
      // The count is read before the record is added: 10 + 0 for the teacher, then 11 for the
      // class, 12 for the TD and 13 for the room.
      ressource.Ident = 10 + base.Ressource.NombreArticles();
      ressource.Nom = "R";
      base.Ressource.CreerArticle(ressource);
    }
    const Cardinal eleve = base.Eleve.CreerArticle({.Ident = 14, .Nom = "E"});
    // Resource 2 is the class, created second; its Ident is 11.
    base.RelationRessourceEleve.CreerArticle({.Ident = 1, .NumeroRessource = 2, .NumeroEleve = eleve});
    // The places lie at both ends of the range: 119 is the last one that CreerCours marks as Pose,
    // 120 the first that it marks as APoser.
    for (const Cardinal place : {0, 1, 119, 120}) CreerCours(maths, place);
  }

  // Ties the new course to every resource present, so the resources must exist before the first
  // call. Four courses with four resources give sixteen relations.
  void CreerCours(Cardinal matiere, Cardinal place) {
    const Cardinal cours = base.Cours.CreerArticle({.Ident = 20 + base.Cours.NombreArticles(),
                                                    .Etat = place < 120 ? TypeEtatCours::Pose : TypeEtatCours::APoser,
                                                    .DomaineCours = TypeDomaine::Intervalle(2, 50),
                                                    .DomainePotentiel = TypeDomaine::Complet(),
                                                    .Place = place,
                                                    .Duree = 2,
                                                    .NumeroMatiere = matiere});
    for (const Cardinal ressource : base.Ressource.NumerosArticles()) {
      // The relation covers weeks 1 to 52 but the course only 2 to 50, so the two domains differ
      // at both ends.
      base.RelationCours.CreerArticle({.Ident = 1 + base.RelationCours.NombreArticles(),
                                       .NumeroRessource = ressource,
                                       .NumeroCours = cours,
                                       .Genre = base.Ressource.Get(ressource).Genre,
                                       .DomaineRelation = TypeDomaine::Intervalle(1, 52)});
    }
  }

  // One figure stands for the whole base: a single comparison covers all tables, though it does
  // not tell which of them moved.
  std::uint64_t Revisions() const {
    std::uint64_t somme = 0;
    for (const auto& table : base.Tables()) somme += table->Revision();
    return somme;
  }

  // The order matters: publication is built from base, and the constructor's body fills the base
  // only once both exist.
  TBaseXiCX base{0};
  Publication publication{base};
};

// The element type is deduced, so every entry must have the same function type. A new entry that
// needs a Sujet of its own must also be named in the loop below.
constexpr std::array kFonctions = {DomaineDePresence,
                                   THttpDonneesEmploiDuTemps::ListeCours,
                                   THttpDonneesEmploiDuTemps::ListeCoursSurIntervalle,
                                   CreerFicheCours,
                                   ComposerListeDeSeances,
                                   ValiderMotDePasseOnglet,
                                   THttpDonneesListeRessources::Page,
                                   THttpDonneesListeRessources::PageIdentification,
                                   PageProgrammesProfesseur,
                                   CreerPageReservationDeSalle,
                                   CreerSallesDeDemande,
                                   CreerPageDemandesReservation};

}  // namespace

// Whatever a browser sends, it gets a document, and no table changes: that would drop the cached answers of all.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* donnees, std::size_t taille) {
  // Built on the first call and kept for all later inputs, so a change made by one input would
  // reach the next ones.
  static EcoleMinuscule ecole;
  pugi::xml_document appele, repondu;
  if (!TXmlDonneesProduit::LireDocument({reinterpret_cast<const char*>(donnees), taille}, appele)) return 0;
  const std::uint64_t revisions = ecole.Revisions();
  for (const auto fonction : kFonctions) {
    // Each function gets a new session, so nothing that one page leaves in it can alter the next.
    TypeSessionHttp session{.ChallengeBis = "f3Kq"};
    Appel appel(ecole.publication, session, appele.document_element());
    // The two functions of the resource list go with their own Sujet; the other ten share
    // SujetDeLaPage.
    const bool liste =
        fonction == THttpDonneesListeRessources::Page || fonction == THttpDonneesListeRessources::PageIdentification;
    const Fonction ligne{.Nom = "F",
                         .Ecrire = fonction,
                         .Sujet = liste ? THttpDonneesListeRessources::Sujet : SujetDeLaPage,
                         .Droit = PourTous};
    const std::string reponse = ecole.publication.Repondre(ligne, appel).Texte();
    // An empty answer fails here too, since pugixml reports a text without a root element as an
    // error. The revisions were taken before the loop, so a change made by any of the functions
    // counts.
    if (!repondu.load_string(reponse.c_str()) || ecole.Revisions() != revisions) std::abort();
  }
  return 0;
}
