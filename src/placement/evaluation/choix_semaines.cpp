// Which weeks a course takes at one start.

#include <algorithm>

#include "placement/evaluation/evaluation.h"

namespace {

// What a teacher with limited days said of the weeks of one start.
struct AvisDuProfesseur {
  // Points into FPresences of the evaluation, so a refusal noted through it outlasts this object,
  // which lives for one call.
  PresenceAnnuelle* Presence;
  TypeDomaine Refusees;
  bool ToutRefuse = true;

  bool AccepterSemaine(Integer jour, Cardinal semaine, bool avecResidu, TypeDomaine prises) {
    // The week is judged together with those already taken, so the answer depends on the order in
    // which weeks are offered.
    const bool acceptee = Presence->DomaineAcceptable(jour, avecResidu, prises | TypeDomaine::Semaine(semaine));
    if (acceptee) ToutRefuse = false;
    if (!acceptee) Refusees.InclureSemaine(semaine);
    return acceptee;
  }
};

}  // namespace

ChoixSemaines TEvaluation::MeilleurDomaine(TypeCoordGrille coord, TypeDomaine domaine, bool avecDomaineResidu) {
  return Choisir(coord, domaine, 0, avecDomaineResidu);
}

ChoixSemaines TEvaluation::Choisir(TypeCoordGrille coord, TypeDomaine domaine, Integer nombreSeances,
                                   bool avecDomaineResidu) {
  const TypeDomaine evaluees = domaine & FContexte.Domaine();
  const TypeDomaine impossibles = DomaineParSymptomes(coord, kSymptomesProblemes, evaluees);
  // Weeks with a symptom that cannot be forced leave here for good; the loop below can only narrow
  // what remains.
  const TypeDomaine forcables = evaluees - DomaineParSymptomes(coord, kSymptomesNonForcables, evaluees);
  TypeDomaine meilleures = forcables;
  // From the gravest category to the mildest. Say weeks 1 and 2 have a holiday symptom, 3 a
  // blocking one and 4 a tolerated one: the passes leave 3 and 4, then 4, then nothing, so the
  // loop stops and keeps 4.
  for (const TypeSymptomes& pires : {kSymptomesFeries, kSymptomesBloquants, kSymptomesToleres}) {
    const TypeDomaine sans = meilleures - DomaineParSymptomes(coord, pires, evaluees);
    if (sans.EstVide()) break;  // all share this category: milder ones make no difference between them
    meilleures = sans;
  }
  // Refusals are worth a symptom only if no category set any week apart, since otherwise the
  // candidates are already a reduced choice.
  const bool aSignaler = avecDomaineResidu && meilleures == forcables;
  return {AccepterSemaines(coord, meilleures, nombreSeances, avecDomaineResidu,
                           aSignaler ? domaine - impossibles : TypeDomaine()),
          impossibles};
}

// One by one, for a mobile course and under limits of the year. When all are refused, those of `aSignaler` get a
// symptom.
TypeDomaine TEvaluation::AccepterSemaines(TypeCoordGrille coord, TypeDomaine candidates, Integer nombreSeances,
                                          bool avecDomaineResidu, TypeDomaine aSignaler) {
  const TypeCours& cours = FContexte.Cours.Contenu;
  std::vector<AvisDuProfesseur> avis;
  for (PresenceAnnuelle& presence : FPresences) {
    if (GrilleContient(FContexte.GrilleEval, coord)) avis.push_back({&presence});
  }
  // Nothing can refuse a week and there is no number to limit, so the candidates stand as they
  // are.
  if (!cours.CoursMobile && avis.empty()) return candidates;

  TCardinalDynArray semaines;
  for (const Cardinal semaine : candidates) semaines.push_back(semaine);
  std::int64_t voulues = TypeDomaine::kDerniereSemaine;
  if (cours.CoursMobile) {
    const TypeIntegerParSemaine valeurs = ValeursEstimeesPlace(coord);
    // Highest value first; the stable sort leaves weeks of equal value in the order of the domain.
    std::ranges::stable_sort(semaines, std::greater(), [&](Cardinal semaine) { return valeurs[semaine]; });
    // Zero sessions asked means as many as the course has; a larger request is capped at that
    // number.
    voulues = nombreSeances == 0 ? cours.NombreSemaines : std::min<std::int64_t>(nombreSeances, cours.NombreSemaines);
  }
  TypeDomaine prises;
  for (const Cardinal semaine : semaines) {
    // Leaving here skips the notes below, which concern a start where the search ran out of weeks.
    if (prises.NombreSemaines() >= voulues) return prises;
    const auto accepte = [&](AvisDuProfesseur& un) {
      return un.AccepterSemaine(coord.Jour, semaine, avecDomaineResidu, prises);
    };
    // The first refusal ends the round, so teachers further on are not asked about that week and
    // it does not enter their Refusees.
    if (std::ranges::all_of(avis, accepte)) prises.InclureSemaine(semaine);
  }
  for (const AvisDuProfesseur& un : avis) {
    const TypeDomaine refusees = un.Refusees & aSignaler;
    // A teacher who accepted some week is not the cause, even if another one then refused it; one
    // who was never asked has no refused week to note.
    if (prises.EstVide() && un.ToutRefuse && !refusees.EstVide()) un.Presence->NoterRefusCauseResidu(refusees);
  }
  return prises;
}
