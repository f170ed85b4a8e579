/*
 * Chooses a room for a placed course by comparing the day that each candidate room would have. For
 * each room ChoisirSalle builds a JourneeDeSalle, which gathers the courses held there that day
 * and the places to avoid, then adds up its marks week by week. The number of weeks served counts
 * first and the marks only separate equals. Nothing is written to the base: the courses in the way
 * are returned for the caller to move.
 */
#include "services/salles/choix.h"

#include "domaine/cours/cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"

namespace {

// The weights rank the reasons: one week beside a week already held in this room outweighs both
// gap bonuses together, 1000 against 800.
constexpr Integer kMemeSalleQueLaSemaineVoisine = 1000, kSansTrou = 400;
constexpr Integer kParPlaceLibre = 1, kParPlaceDeconseillee = -10;
constexpr Integer kParProfesseurQuiReste = 100, kParClasseQuiReste = 200;

// One room, on the day of the course that looks for one.
class JourneeDeSalle {
 public:
  JourneeDeSalle(const TBaseXiCX& base, Cardinal salle, Cardinal cours, TypeDomaine semaines);

  bool EstLibreAuDebut(Cardinal semaine) const { return CoursEn(FDebut, semaine) == 0; }
  Integer Note(Cardinal semaine) const;
  std::vector<OccupantDeSalle> Genants(TypeDomaine semaines) const;

 private:
  Cardinal CoursEn(Cardinal place, Cardinal semaine) const;
  Integer NoteDesPlaces(Cardinal semaine) const;
  Integer NoteDuCoursPrecedent(Cardinal semaine) const;

  const TBaseXiCX& FBase;
  const Cardinal FCours, FDebut, FFin, FMatin, FSoir;
  const TypeDomaine FDejaUtilisee;
  std::vector<OccupantDeSalle> FOccupants;  // by place
  std::vector<TypeDomaine> FDeconseillees;  // by place of the course: the room is not available, or has a wish
};

// Places are numbered through the week. With 10 places a day, a course at 23 gives FMatin 20 and
// FSoir 30, the latter excluded. Each of these members uses earlier ones, so their order of
// declaration matters.
JourneeDeSalle::JourneeDeSalle(const TBaseXiCX& base, Cardinal salle, Cardinal cours, TypeDomaine semaines)
    : FBase(base),
      FCours(cours),
      FDebut(base.Cours.Get(cours).Place),
      FFin(FDebut + base.Cours.Get(cours).Duree),
      FMatin(FDebut - FDebut % base.ParametresTemps->PlacesParJour),
      FSoir(FMatin + base.ParametresTemps->PlacesParJour),
      FDejaUtilisee(DomaineDesRelations(base, salle, cours)) {
  for (const Visite& visite : CoursDeRessource(base, salle, semaines, Liens::Separes)) {
    const TypeCours& autre = base.Cours.Get(visite.Cours);
    // Parent courses, local ones and those that begin on another day do not count as occupants.
    if (autre.EstPere() || autre.Persistance == epLocale || autre.Place < FMatin || autre.Place >= FSoir) continue;
    FOccupants.push_back(
        {visite.Cours, visite.Relation, autre.Place, autre.Place + autre.Duree, visite.Domaine & autre.DomaineCours});
  }
  // NoteDuCoursPrecedent relies on this order to find the latest start.
  std::ranges::stable_sort(FOccupants, {}, &OccupantDeSalle::Debut);
  for (Cardinal place = FDebut; place < std::min(FFin, FSoir); ++place) {
    const auto [refusee, souhaitee] =
        base.DisponibiliteRessource.GetDomaineIndipoVoeuxRessources({salle}, place, semaines);
    FDeconseillees.push_back(refusee | souhaitee);
  }
}

// Answers 0 when the place is free that week. An occupant from 4 to 6 holds places 4 and 5.
Cardinal JourneeDeSalle::CoursEn(Cardinal place, Cardinal semaine) const {
  const auto trouve = std::ranges::find_if(FOccupants, [&](const OccupantDeSalle& occupant) {
    return occupant.Debut <= place && place < occupant.Fin && occupant.Semaines.Contient(semaine);
  });
  return trouve == FOccupants.end() ? 0 : trouve->Cours;
}

Integer JourneeDeSalle::Note(Cardinal semaine) const {
  Integer note = NoteDesPlaces(semaine) + NoteDuCoursPrecedent(semaine);
  if (FDejaUtilisee.Contient(semaine - 1) || FDejaUtilisee.Contient(semaine + 1)) note += kMemeSalleQueLaSemaineVoisine;
  // No gap before the course: it opens the day, or the place before is taken. Testing the morning
  // first avoids reading place -1.
  if (FDebut == FMatin || CoursEn(FDebut - 1, semaine) != 0) note += kSansTrou;
  return note;
}

// Two places, one free and one to avoid, followed by a taken place, give 1 - 10 + 400 = 391. If
// another course begins inside, the count stops there, without the bonus for a full end.
Integer JourneeDeSalle::NoteDesPlaces(Cardinal semaine) const {
  Integer note = 0;
  Cardinal place = FDebut;
  for (const TypeDomaine deconseillee : FDeconseillees) {
    if (CoursEn(place++, semaine) != 0) return note;
    note += deconseillee.Contient(semaine) ? kParPlaceDeconseillee : kParPlaceLibre;
  }
  return place == FSoir || CoursEn(place, semaine) != 0 ? note + kSansTrou : note;
}

// The last match is the course that started latest before this one, even if a gap follows it. One
// shared teacher and one shared class give 100 + 200 = 300.
Integer JourneeDeSalle::NoteDuCoursPrecedent(Cardinal semaine) const {
  Cardinal precedent = 0;
  for (const OccupantDeSalle& occupant : FOccupants) {
    if (occupant.Debut < FDebut && occupant.Semaines.Contient(semaine)) precedent = occupant.Cours;
  }
  if (precedent == 0) return 0;
  const auto communs = [&](const TypeListeGenreRessource& genres) {
    const auto ressourcesDe = [&](Cardinal cours) {
      return TRequetesCours::ListeRessourcesDeCoursNumero(FBase, cours, TypeDomaine::Semaine(semaine), genres);
    };
    const TCardinalDynArray avant = ressourcesDe(precedent);
    return static_cast<Integer>(
        std::ranges::count_if(ressourcesDe(FCours), [&](Cardinal ressource) { return FigureDans(avant, ressource); }));
  };
  return kParProfesseurQuiReste * communs({TypeGenreRessource::Professeur}) +
         kParClasseQuiReste * communs(kClassesEtParties);
}

std::vector<OccupantDeSalle> JourneeDeSalle::Genants(TypeDomaine semaines) const {
  std::vector<OccupantDeSalle> genants;
  // Copied on purpose, since its weeks are cut down to those asked for.
  for (OccupantDeSalle occupant : FOccupants) {
    occupant.Semaines &= semaines;
    if (occupant.Debut > FDebut && occupant.Debut < FFin && !occupant.Semaines.EstVide()) genants.push_back(occupant);
  }
  return genants;
}

}  // namespace

ChoixDeSalle ChoisirSalle(const TBaseXiCX& base, Cardinal cours, const TCardinalDynArray& salles,
                          TypeDomaine semaines) {
  ChoixDeSalle choix;
  Integer meilleureNote = 0;
  for (const Cardinal salle : salles) {
    const JourneeDeSalle journee(base, salle, cours, semaines);
    TypeDomaine libres;
    Integer note = 0;
    for (const Cardinal semaine : semaines) {
      // Stops at the first taken week instead of skipping it: with weeks 3, 4, 6 and week 4 taken,
      // only 3 is kept.
      if (!journee.EstLibreAuDebut(semaine)) break;
      libres.InclureSemaine(semaine);
      note += journee.Note(semaine);
    }
    // Pairs compare weeks first: 3 weeks at -20 beat 2 weeks at 900. Equality keeps the earlier
    // room, and a room with no free week stays at (0, 0) and is never chosen.
    if (std::pair(libres.NombreSemaines(), note) <= std::pair(choix.Semaines.NombreSemaines(), meilleureNote)) continue;
    choix = {salle, libres, journee.Genants(libres)};
    meilleureNote = note;
  }
  return choix;
}
