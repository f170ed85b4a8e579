/*
 * Compares the time it takes to write a calendar of 1200 sessions with TExportIcalCX and with
 * libical. The school is built in memory, with one class whose courses last 30 weeks and one whose
 * courses last a single week. libical is timed once and serves as the yardstick for three exports,
 * each of which has to be at least ten times as fast. The exit code is the number of targets
 * missed.
 */
#include <fmt/format.h>
#include <libical/ical.h>

#include <chrono>

#include "domaine/tables.h"
#include "publication/calendriers/export_ical.h"
#include "types/temps/dates.h"

namespace {

// Both classes have this many sessions: 40 courses of 30 weeks or 1200 of one week. The time of an
// event is a round divided by it.
constexpr Cardinal kSeances = 1200;
constexpr int kCible = 10;  // times as fast

struct Etablissement {
  TBaseXiCX base{0};
  // One counter for all tables, raised before each use, so no two records share a number and 0 is
  // never given.
  Cardinal ident = 0;

  Cardinal ressource(TypeGenreRessource genre, const std::string& nom) {
    TypeRessource ressource;
    base.Ressource.InitialiserRessource(ressource, genre);
    ressource.Ident = ++ident;
    ressource.Nom = nom;
    return base.Ressource.CreerArticle(ressource);
  }
  // A class whose sessions belong to courses of that many weeks.
  Cardinal classe(Cardinal semaines) {
    const Cardinal classe = ressource(TypeGenreRessource::Classe, fmt::format("Première {}", semaines));
    const Cardinal professeur = ressource(TypeGenreRessource::Professeur, "Martin");
    const Cardinal salle = ressource(TypeGenreRessource::Salle, "Salle B12");
    const Cardinal matiere = base.Matiere.CreerArticle({.Ident = ++ident, .Libelle = "Mathématiques"});
    // `semaines` should divide kSeances, or the class gets fewer sessions than Mesurer divides by.
    for (Cardinal i = 0; i < kSeances / semaines; ++i) {
      // Keeps the last week at 40 or below: courses of 30 weeks begin in weeks 1 to 11 and end in
      // weeks 30 to 40, those of one week lie in weeks 1 to 40.
      const Cardinal premiere = i % (41 - semaines) + 1;
      const TypeDomaine domaine = TypeDomaine::Intervalle(premiere, premiere + semaines - 1);
      // The places run from 0 to 117 and then start again.
      const Cardinal cours = base.Cours.CreerArticle({.Ident = ++ident,
                                                      .Etat = TypeEtatCours::Pose,
                                                      .DomaineCours = domaine,
                                                      .DomainePotentiel = domaine,
                                                      .Place = i % 118,
                                                      .Duree = 2,
                                                      .NumeroMatiere = matiere,
                                                      .DateModif = Maintenant()});
      // The class, the teacher and the room are each tied to the course for all of its weeks.
      for (const Cardinal numero : {classe, professeur, salle}) {
        base.RelationCours.CreerArticle({.Ident = ++ident,
                                         .NumeroRessource = numero,
                                         .NumeroCours = cours,
                                         .Genre = base.Ressource.Get(numero).Genre,
                                         .DomaineRelation = domaine});
      }
    }
    return classe;
  }
};

// Nanoseconds an event: the best of many rounds, so that a busy machine does not decide.
double Mesurer(const auto& rediger) {
  // Higher than any real round, so the first one replaces it.
  double meilleur = 1e9;
  for (int tour = 0; tour < 200; ++tour) {
    const auto debut = std::chrono::steady_clock::now();
    rediger();
    const std::chrono::duration<double, std::nano> duree = std::chrono::steady_clock::now() - debut;
    meilleur = std::min(meilleur, duree.count() / kSeances);
  }
  return meilleur;
}

// What a program that already knows the sessions would do.
void RedigerAvecLibical() {
  // The list of properties has no count; the null pointer ends it. The component owns what it is
  // given.
  icalcomponent* calendrier = icalcomponent_vanew(ICAL_VCALENDAR_COMPONENT, icalproperty_new_version("2.0"), nullptr);
  const icaltimetype debut = icaltime_from_string("20110926T103000"), fin = icaltime_from_string("20110926T120000");
  const icaltimetype maintenant = icaltime_from_string("20110921T081500Z");
  for (Cardinal i = 0; i < kSeances; ++i) {
    // From here the calendar owns the event, so nothing is freed in the loop.
    icalcomponent_add_component(
        calendrier,
        icalcomponent_vanew(ICAL_VEVENT_COMPONENT, icalproperty_new_categories("CORMALEX"),
                            icalproperty_new_dtstamp(maintenant), icalproperty_new_lastmodified(maintenant),
                            icalproperty_new_uid(" ©Orsolen - cours - 813 - 4"), icalproperty_new_dtstart(debut),
                            icalproperty_new_dtend(fin), icalproperty_new_summary("Mathématiques"),
                            icalproperty_new_location("Salle B12"),
                            icalproperty_new_description("Matière : Mathématiques\nEnseignant : Martin\n"), nullptr));
  }
  // Writing the text is part of what is timed. The variant with _r hands over a string that the
  // caller has to free.
  free(icalcomponent_as_ical_string_r(calendrier));
  // Frees the events and their properties along with the calendar.
  icalcomponent_free(calendrier);
}

}  // namespace

int main() {
  Etablissement etablissement;
  etablissement.base.ParametresTemps.Modifier([](auto& temps) { temps.PremiereDate = EncoderDate({2011, 9, 5}); });
  etablissement.base.LibelleHeure.Initialiser();
  const Cardinal hebdomadaire = etablissement.classe(30), isolee = etablissement.classe(1);
  const double libical = Mesurer(RedigerAvecLibical);
  int manques = 0;
  const auto afficher = [&](std::string_view nom, Cardinal classe, bool utc) {
    // Made outside the timed part; collecting the sessions of the class lies inside it, while
    // libical gets its values ready.
    const TExportIcalCX exportation(etablissement.base, {.GestionFuseauHoraire = utc}, Maintenant());
    const double nous = Mesurer([&] {
      exportation.GenererFluxICAL(RessourcesParGrilleDeRessources(
          etablissement.base, {classe}, {TypeOptionFiltreCours::impAvecClassePourClasse}, Deploiement::SansEgard));
    });
    // With libical at 5000 ns, 400 ns of ours are 12.5 times as fast and enough, 600 ns are 8.3
    // times and a miss.
    const bool atteinte = libical / nous >= kCible;
    fmt::print("{:<36}ours {:>6.0f} ns   libical {:>6.0f} ns, times {:.1f}   target: at least {}{}\n", nom, nous,
               libical, libical / nous, kCible, atteinte ? "" : "   MISSED");
    manques += !atteinte;
  };
  afficher("courses of 30 weeks", hebdomadaire, false);
  afficher("the same in UTC", hebdomadaire, true);
  afficher("each session a course of its own", isolee, false);
  return manques;
}
