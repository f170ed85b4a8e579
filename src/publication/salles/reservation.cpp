/*
 * Answers the calls of the booking form. CreerPageReservationDeSalle writes up to three
 * independent parts, according to flags in the call: the lists of the form, the teacher's
 * timetable, and a diagnosis of the described course at each place of the week. For the diagnosis,
 * LireParticipants gathers the teacher, the publics and the rooms, DiagnosticReservation finds the
 * reasons against each place, and a separate search counts the free rooms. CreerSallesDeDemande
 * answers a narrower question, the free rooms at one place of one week.
 */
#include "publication/salles/reservation.h"

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/relation_ressource_matiere.h"
#include "placement/diagnostic_reservation.h"
#include "placement/salles_au_creneau.h"
#include "publication/cours/domaine_presence.h"
#include "publication/cours/emploi_du_temps.h"
#include "publication/publication.h"
#include "publication/ressources/donnees_ressource.h"
#include "publication/vocabulaire/http_serialiser.h"
#include "publication/vocabulaire/liste_sans_doublon.h"
#include "regles/cours/cours.h"
#include "regles/cursus/matieres.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"
#include "regles/ressources/salles.h"

namespace {

using THttpSerialiser::CreerArticle;
using THttpSerialiser::CreerArticleRange;

void CreerListeTypologiesCours(Appel& a) {
  const Xml::Element liste(a.x, "ListeTypologiesCours");
  for (const Cardinal typologie : a.base.TypologieCours.NumerosArticlesSaufTypologieAucun()) {
    CreerArticle<TypeTypologieCours>(a, "TypologieCours", typologie);
  }
}

void CreerRessourcePublic(Appel& a, Num<TypeRessource> ressource) {
  const Xml::Element element(a.x, "Ressource",
                             {.G = static_cast<std::int64_t>(a.base.Ressource.GenreRessourceNumero(ressource)),
                              .N = ressource.Ident(a.base),
                              .P = ressource.Rang(a.base),
                              .L = ressource.Libelle(a.base)});
  // Linked resources may be reached through several links; each is written once.
  for (const Cardinal liee : SansDoublon(ListeRessourcesLieesParLiensPartie(a.base, ressource))) {
    CreerArticleRange<TypeRessource>(a, "Lien", liee);
  }
  const Cardinal mere = TRequetesRessources::NumeroMere(a.base, ressource);
  // A resource that is its own mother gets no "Pere", so that a browser building the tree does not
  // find a loop of one.
  if (mere != 0 && mere != ressource) CreerArticleRange<TypeRessource>(a, "Pere", mere);
}

void CreerListePublics(Appel& a, Cardinal professeur) {
  const Xml::Element liste(a.x, "ListeRessources");
  for (const Cardinal ressource : THttpDonneesRessource::GetListePublics(a.base, professeur))
    CreerRessourcePublic(a, ressource);
}

// Those that he is given, then the others that he teaches.
void CreerListeMatieresProfesseur(Appel& a, Cardinal professeur) {
  const Xml::Element liste(a.x, "ListeMatieres");
  // The set serves twice: it gives the first group of subjects, then remembers what has been
  // written while the courses are read.
  EnsembleCardinal vues(a.base.RelationRessourceMatiere.NumerosMatieresDeRessourceNumero(professeur));
  for (const Cardinal matiere : vues) CreerArticle<TypeMatiere>(a, "Matiere", matiere);
  const std::string reservation = LibelleMatiereReservationSalles();
  for (const Cardinal cours : a.base.RelationCours.ListeCoursDeRessource(professeur)) {
    const Cardinal matiere = a.base.Cours.Get(cours).NumeroMatiere;
    // Add comes first because it both tests and records: a subject met in ten courses is looked up
    // and written once. The subject that stands for room bookings is recognised by its label and
    // left out, but only here; among the subjects given to the teacher it would be kept.
    if (vues.Add(matiere) && a.base.Matiere.Get(matiere).Libelle != reservation) {
      CreerArticleRange<TypeMatiere>(a, "Matiere", matiere);
    }
  }
}

void CreerListesDemandeReservation(Appel& a) {
  const Cardinal professeur = a.GetNumero<TypeRessource>("Professeur");
  CreerListeTypologiesCours(a);
  CreerListePublics(a, professeur);
  CreerListeMatieresProfesseur(a, professeur);
  THttpSerialiser::ListeFamilles(a);
  THttpSerialiser::ListeSites(a);
  THttpSerialiser::ListeSalles(a, THttpSerialiser::PourReservation::Oui);
}

// Of those kinds only: the answer would tell the hours of any teacher who was named as a class.
TCardinalDynArray RessourcesNommees(const Appel& a, const char* nom, const TypeListeGenreRessource& genres) {
  // Names given twice count once. Resources of another kind are dropped silently, without an
  // error.
  ListeSansDoublon nommees;
  for (const Cardinal ressource : a.GetListeNumeros<TypeRessource>(nom)) {
    if (a.base.Ressource.ArticleNumeroEstDeGenre(ressource, genres)) nommees.Ajouter(ressource);
  }
  return nommees.Prendre();
}

TCardinalDynArray SallesCandidates(const Appel& a) {
  // Without the filter the candidates are all rooms open to booking. With it they are the rooms
  // named by the call, and an empty list stays empty instead of falling back to all.
  if (!a.GetBoolean("AvecFiltreSalle")) return SallesAccessiblesALaReservation(a.base);
  return RessourcesNommees(a, "SalleFiltree", {TypeGenreRessource::Salle});
}

// A resource of the described course, in the part that the form gives it.
struct Participant {
  TypeGenreRessource Role;
  Num<TypeRessource> Ressource;
};

// Each costs time that all visitors wait for.
constexpr std::size_t kParticipantsMax = 100;

std::vector<Participant> LireParticipants(const Appel& a) {
  // The teacher always comes first. An unknown one is kept as 0, which CreerDiagnosticsReservation
  // tests for.
  std::vector<Participant> participants = {{TypeGenreRessource::Professeur, a.GetNumero<TypeRessource>("Professeur")}};
  for (const Cardinal eleves : RessourcesNommees(a, "Promotion", kPublics)) {
    // The role is Classe whatever the kind of the public, so a TD or an option also travels with
    // the G of a class.
    participants.push_back({TypeGenreRessource::Classe, eleves});
  }
  for (const Cardinal salle : RessourcesNommees(a, "Salle", {TypeGenreRessource::Salle})) {
    participants.push_back({TypeGenreRessource::Salle, salle});
  }
  // The teacher counts too: 99 publics and rooms pass, 100 throw. The check stands before the
  // diagnosis is built, since its cost grows with the participants.
  if (participants.size() > kParticipantsMax) throw std::invalid_argument("Trop de participants");
  return participants;
}

void CreerDiagnosticsDePlace(Appel& a, Cardinal place, const DiagnosticReservation& diagnostic,
                             const std::vector<Participant>& participants) {
  // Reasons are the outer level: each is written once for the place, with the participants
  // concerned inside. If two of them are busy, there is one "Diagnostic" with two "Ressource". A
  // reason that comes from no participant gives an empty element.
  for (const TypeDiagnostic raison : diagnostic.Raisons(place)) {
    const Xml::Element element(a.x, "Diagnostic", {.G = raison});
    for (const auto& [role, ressource] : participants) {
      if (!diagnostic.RaisonsDeRessource(place, ressource).Contient(raison)) continue;
      a.x.CreerCategorie(
          "Ressource",
          {.G = static_cast<std::int64_t>(role), .N = ressource.Ident(a.base), .L = ressource.Libelle(a.base)});
    }
  }
}

void CreerDiagnosticsReservation(Appel& a) {
  const Cardinal duree = a.GetCardinal("Duree");
  const TypeDomaine domaine = a.GetDomaine("Domaine");
  const std::vector<Participant> participants = LireParticipants(a);
  TCardinalDynArray ressources;
  for (const Participant& participant : participants) ressources.push_back(participant.Ressource);
  // One participant without a number is enough to give up: nothing is written, not even an empty
  // "ListePlaces".
  if (FigureDans(ressources, 0)) return;
  const DiagnosticReservation diagnostic(a.base, a.GetNumero<TypeMatiere>("Matiere"), duree, domaine, ressources,
                                         a.publication.Site.CoursEstProtege);
  // Both searches must receive the same duration and domain, because their results are joined
  // place by place below.
  const std::vector<TCardinalDynArray> libres =
      a.publication.Salles().SallesLibresParPlace(SallesCandidates(a), duree, domaine);

  const Xml::Element liste(a.x, "ListePlaces");
  for (Cardinal place = 0; place < a.base.ParametresTemps->PlacesParSemaine; ++place) {
    // The label is the place and the number of free rooms. "12|0" says that no room is free,
    // whereas "12|" says that the search gave no result for that place.
    const std::string nombre = place < libres.size() ? std::to_string(libres[place].size()) : "";
    const Xml::Element element(a.x, "Place", {.L = std::to_string(place) + '|' + nombre});
    CreerDiagnosticsDePlace(a, place, diagnostic, participants);
  }
}

}  // namespace

void CreerPageReservationDeSalle(Appel& a) {
  // The flags are not exclusive: a call may ask for several parts, and they then come in this
  // order.
  if (a.GetBoolean("AvecDemande")) CreerListesDemandeReservation(a);
  if (a.GetBoolean("AvecCours")) {
    DomaineDePresence(a);
    THttpDonneesEmploiDuTemps::ListeCours(a);
  }
  if (a.GetBoolean("AvecDiagnostic")) CreerDiagnosticsReservation(a);
}

void CreerSallesDeDemande(Appel& a) {
  // Without a known teacher the answer stays empty, and the search is not run.
  if (a.GetNumero<TypeRessource>("Professeur") == 0) return;
  // One week by its number, where the diagnosis takes a whole domain: a room listed here may be
  // taken in the other weeks of the request.
  for (const Cardinal salle :
       SallesLibresAuCreneau(a.base, ListeRessourcesDuGenreParNom(a.base, TypeGenreRessource::Salle),
                             a.GetCardinal("Place"), a.GetCardinal("Duree"), a.GetCardinal("NumeroSemaine"))) {
    THttpSerialiser::AjouterSalle(a, salle, THttpSerialiser::PourReservation::Non);
  }
}
