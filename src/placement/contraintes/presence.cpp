// Limits on the days of a teacher: in the year, and days and half-days in a week.

#include "placement/contraintes/presence.h"

#include "domaine/base_xi.h"
#include "domaine/parametres/demi_pension.h"
#include "placement/contraintes/contraintes.h"
#include "placement/contraintes/cumul.h"

namespace {

// The weeks in which a teacher comes on one day.
struct JourDeTravail {
  // Present is more than the union of the two halves: a course that begins and stays within lunch
  // sets neither of them.
  TypeDomaine Present, Matin, ApresMidi;

  // A day with courses at lunch time only is one half-day.
  TypeDomaine DeuxDemiJours() const { return Matin & ApresMidi; }
};

// A course is work in the half-day in which it begins, and the first place of lunch counts as morning. It may run over
// into the first place after lunch.
class Midi {
 public:
  explicit Midi(const TypeParametresDemiPension& reglages) {
    // Without a usable lunch, both bounds fall on PlaceDemiJournee and no place lies between the
    // halves.
    const bool avecRepas = reglages.Activation && reglages.Debut < reglages.Fin;
    FApresMidi = EnHoraire(avecRepas ? reglages.Fin : reglages.PlaceDemiJournee);
    FFinMatin = avecRepas ? EnHoraire(reglages.Debut) + 1 : FApresMidi;
    FDebordementAdmis = avecRepas ? 1 : 0;
  }
  void Ajouter(JourDeTravail& jour, TypeHoraire debut, TypeHoraire duree, TypeDomaine semaines) const {
    jour.Present |= semaines;
    if (debut < FFinMatin) jour.Matin |= semaines;
    // With lunch from 8 to 10, a course from 6 may end at 11 and remain morning work only; ending
    // at 12, it counts in both halves.
    if (debut >= FApresMidi || debut + duree > FApresMidi + FDebordementAdmis) jour.ApresMidi |= semaines;
  }

 private:
  TypeHoraire FFinMatin, FApresMidi, FDebordementAdmis;
};

struct AutresJours {
  TCumul Jours, DemiJours;
};

// The day `sauf` is left out because what it holds depends on the start being tried. Each day
// present gives one half-day and a second one if both halves are worked: a full day and a single
// morning make 2 days and 3 half-days.
AutresJours CompterAutresJours(const std::array<JourDeTravail, 7>& semaine, Integer sauf) {
  AutresJours autres;
  for (const JourDeTravail& jour : semaine) {
    // Compares addresses, so another day with the same contents is still counted.
    if (&jour == &semaine[sauf]) continue;
    autres.Jours.Incrementer(jour.Present);
    autres.DemiJours.Incrementer(jour.Present);
    autres.DemiJours.Incrementer(jour.DeuxDemiJours());
  }
  return autres;
}

// Only a start that adds a day or a half-day is marked, and none as long as the course is the teacher's only one.
void MarquerJoursTravailles(const TContexteEval& c, const TRessourceEvaluee& professeur, const Midi& midi, Integer jour,
                            const AutresJours& autres, Marques& marques) {
  // The weeks in which the other days leave fewer than `besoin`.
  const auto sansReserve = [&](const TCumul& pris, Integer maximum, Integer besoin) {
    // With a maximum of 4 and a need of 1, the weeks whose other days exceed 3 are full. A need
    // above the maximum gives a negative threshold, which DomaineDepassantSeuil answers with all
    // the weeks.
    return maximum > 0 ? pris.DomaineDepassantSeuil(maximum - besoin, c.Domaine()) : TypeDomaine();
  };
  const TypeDomaine sansJour = sansReserve(autres.Jours, professeur.Contenu->JoursParSemaineMaximum, 1);
  const TypeDomaine sansUnDemi = sansReserve(autres.DemiJours, professeur.Contenu->DemiJoursParSemaineMaximum, 1);
  const TypeDomaine sansDeuxDemis = sansReserve(autres.DemiJours, professeur.Contenu->DemiJoursParSemaineMaximum, 2);
  // Equal sizes mean that the teacher's fixed courses are all on this day.
  const bool seulJour = professeur.Fixes[jour].size() == professeur.Fixes.Tous.size();

  for (const TypeHoraire h : c.Horaires()) {
    // Rebuilt for each start, because which cousins count depends on where the course would go.
    JourDeTravail sans;
    for (const TCousinage& cousin : professeur.Fixes[jour]) {
      if (c.Compte(cousin, h)) midi.Ajouter(sans, cousin.Coord.Horaire, cousin.Duree, cousin.Domaine);
    }
    if (seulJour && sans.Present.EstVide()) continue;
    JourDeTravail avec = sans;
    midi.Ajouter(avec, h, c.Duree, c.Domaine());
    // In weeks when the teacher already comes that day, the course adds no day.
    marques.Ajouter(&professeur, DMaxJoursTravailles, GrilleDuJour(jour, h, h), sansJour - sans.Present);
    // Two cases: a day not yet worked when no half-day is left, and a day that this course turns
    // into two half-days when fewer than two are left. With a maximum of 5 and 4 taken on other
    // days, a lone morning passes, but a day with both halves would make 6.
    marques.Ajouter(&professeur, DMaxDemiJoursTravailles, GrilleDuJour(jour, h, h),
                    (sansUnDemi - sans.Present) | ((sansDeuxDemis & avec.DeuxDemiJours()) - sans.DeuxDemiJours()));
  }
}

}  // namespace

void ContrainteDJT(const TContexteEval& c, Marques& marques) {
  const Midi midi(*c.Base().DemiPension);
  for (const TRessourceEvaluee& professeur : c.RessourcesEvaluees) {
    const TypeRessource& limites = *professeur.Contenu;
    if (!professeur.EstProfesseur() ||
        (limites.JoursParSemaineMaximum <= 0 && limites.DemiJoursParSemaineMaximum <= 0)) {
      continue;
    }
    std::array<JourDeTravail, 7> semaine;
    for (const TCousinage& cousin : professeur.Fixes.Tous) {
      midi.Ajouter(semaine[cousin.Coord.Jour], cousin.Coord.Horaire, cousin.Duree, cousin.Domaine);
    }
    for (const Integer jour : c.Jours()) {
      MarquerJoursTravailles(c, professeur, midi, jour, CompterAutresJours(semaine, jour), marques);
    }
  }
}

void ContrainteMaxPresenceAnnuelle(const TContexteEval& c, Marques& marques) {
  for (const PresenceAnnuelle& presence : PresenceAnnuelle::DuCours(c)) {
    for (const Integer jour : c.Jours()) {
      // The hour plays no part in the count of days, so the whole day is marked at once.
      marques.Ajouter(&presence.Professeur(), DMaxJoursAnnuelsRessource, c.DebutsDuJour(jour),
                      presence.DomaineEnTrop(jour));
    }
  }
}

// Each element keeps a pointer to an evaluated resource, so the context must outlive the result.
std::vector<PresenceAnnuelle> PresenceAnnuelle::DuCours(const TContexteEval& contexte) {
  std::vector<PresenceAnnuelle> presences;
  for (const TRessourceEvaluee& ressource : contexte.RessourcesEvaluees) {
    if (contexte.LimiteeDansLAnnee(ressource)) presences.push_back({contexte, ressource});
  }
  return presences;
}

PresenceAnnuelle::PresenceAnnuelle(const TContexteEval& contexte, const TRessourceEvaluee& professeur)
    : FProfesseur(&professeur) {
  for (const TCousinage& cousin : professeur.Fixes.Tous) FJours[cousin.Coord.Jour] |= cousin.Domaine;
  // The limit covers the year, so courses outside the evaluated weeks count too; this is why the
  // kind asks for HorsDomaine.
  for (const TCousinage& cousin : professeur.HorsDomaine) FJours[cousin.Coord.Jour] |= cousin.Domaine;
  const TypeCoordGrille coord = contexte.CoordDuCours();
  // The course's own sessions stay apart from the others, since a move may take them off their
  // day.
  if (!CoordEstNulle(coord)) FSeancesSoiMeme[coord.Jour] = contexte.Cours.Contenu.DomaineCours & contexte.Domaine();
}

// Weeks are merged for each day beforehand, so two courses on the same day of a week count once.
// One day in 3 weeks and another in 2 make 5.
Integer PresenceAnnuelle::NombreDeJours(const SemainesParJour& jours) {
  Cardinal nombre = 0;
  for (const TypeDomaine semaines : jours) nombre += semaines.NombreSemaines();
  return static_cast<Integer>(nombre);
}

bool PresenceAnnuelle::DomaineAcceptable(Integer jour, bool avecResidu, TypeDomaine domaine) const {
  domaine &= FProfesseur->DomainePresence;
  SemainesParJour jours = FJours;
  // The weeks of the course that are not being placed stay on their present day and still count
  // there.
  for (std::size_t i = 0; avecResidu && i < jours.size(); ++i) jours[i] |= FSeancesSoiMeme[i] - domaine;
  // No day is added here, so the answer is yes even if the maximum is already exceeded.
  if (jours[jour].Contient(domaine)) return true;
  jours[jour] |= domaine;
  // Reaching the maximum exactly is allowed: with 98 days taken and a maximum of 100, two new
  // weeks pass and three do not.
  return NombreDeJours(jours) <= FProfesseur->Contenu->JoursParAnMaximum;
}

TypeDomaine PresenceAnnuelle::DiagSpecial(Integer jour, TypeDomaine diagnostiquees) const {
  // When Atteint() holds, the special weeks are given only if DomaineEnTrop(jour) meets the
  // diagnosed ones; otherwise that test is not made.
  if (FDiagSpecial.EstVide() || (Atteint() && (DomaineEnTrop(jour) & diagnostiquees).EstVide())) return {};
  return FDiagSpecial & diagnostiquees;
}
