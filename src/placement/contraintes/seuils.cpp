// Limits on the hours of a subject or of a resource, and subjects that do not go together in a day.

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_matieres.h"
#include "placement/contraintes/contraintes.h"
#include "placement/contraintes/cumul.h"

namespace {

// Jour sums the cousins of one day at a time; Semaine sums those of all days, so hours held on one
// day can close starts on another.
enum class Etendue { Jour, Semaine };

// What one cousin adds to the sum. It points into the Fixes of the resource, so a list of these is
// good only while they stand. Zero values are never put in it.
struct Contribution {
  const TCousinage* Cousin;
  Cardinal Valeur;
};

// The starts of a day at which the cousins that count there pass the threshold.
void MarquerSeuilDuJour(const TContexteEval& c, const TRessourceEvaluee& ressource, TypeSymptome symptome,
                        std::int64_t seuil, std::span<const Contribution> toutes, TCumul cumul, Integer jour,
                        Marques& marques) {
  // The binary search needs `toutes` in order of day. MarquerSeuil keeps the order of Fixes, so
  // Fixes.Tous has to be sorted by day for the weekly limits; for a daily limit the list holds a
  // single day.
  const auto duJour =
      std::ranges::equal_range(toutes, jour, {}, [](const Contribution& x) { return x.Cousin->Coord.Jour; });
  // `cumul` is a copy that comes in with every contribution counted. Each step changes only the
  // cousins of the day whose answer from Compte differs between h - 1 and h; those of other days
  // stay in throughout.
  for (const TypeHoraire h : c.Horaires()) {
    for (const auto& [cousin, valeur] : duJour) {
      // The first start has no step before it, and `avant` is true there because the cousin is
      // already in the sum: one that does not count is taken out, one that does is left alone.
      // With false it would be added twice.
      const bool avant = h == c.GrilleEval.Debut.Horaire || c.Compte(*cousin, h - 1), ici = c.Compte(*cousin, h);
      if (ici && !avant) cumul.Incrementer(cousin->Domaine, valeur);
      if (avant && !ici) cumul.Decrementer(cousin->Domaine, valeur);
    }
    if (!marques.Ajouter(&ressource, symptome, GrilleDuJour(jour, h, h),
                         cumul.DomaineDepassantSeuil(seuil, c.Domaine()))) {
      continue;
    }
    // Blamed are the cousins in the sum at h: those of other days, which only a weekly limit
    // brings in, and those of the day that count at this start.
    for (const auto& [cousin, valeur] : toutes) {
      if (cousin->Coord.Jour != jour || c.Compte(*cousin, h))
        marques.AjouterGenant(*cousin, static_cast<Integer>(valeur));
    }
  }
}

// `contribution(cousin)` is 0 for those that do not count. A course alone is never too much.
template <typename Contribuer>
void MarquerSeuil(const TContexteEval& c, const TRessourceEvaluee& ressource, TypeSymptome symptome, Etendue etendue,
                  std::int64_t seuil, Contribuer contribution, Marques& marques) {
  // The threshold is what the others may already hold. A course of 6 under a maximum of 4 gives
  // -2, which even a sum of 0 would pass; raised to 0, it takes at least one other contribution to
  // mark a start.
  seuil = std::max<std::int64_t>(seuil, 0);
  std::vector<Contribution> contributions;
  TCumul cumul;
  // Refills `contributions` and `cumul`, which the loop below hands to MarquerSeuilDuJour. All the
  // cousins given are counted, whatever the start, so this is the largest sum that a start can
  // meet, and false rules out every one.
  const auto depasse = [&](std::span<const TCousinage> cousins) {
    contributions.clear();
    cumul = {};
    for (const TCousinage& cousin : cousins) {
      const auto valeur = static_cast<Cardinal>(contribution(cousin));
      if (valeur == 0) continue;
      contributions.push_back({&cousin, valeur});
      cumul.Incrementer(cousin.Domaine, valeur);
    }
    return !cumul.DomaineDepassantSeuil(seuil, c.Domaine()).EstVide();
  };
  // For a week, one filling serves all the days; for a day, the test inside the loop does the
  // filling and so must come before the marking.
  if (etendue == Etendue::Semaine && !depasse(ressource.Fixes.Tous)) return;
  for (const Integer jour : c.Jours()) {
    if (etendue == Etendue::Jour && !depasse(ressource.Fixes[jour])) continue;
    MarquerSeuilDuJour(c, ressource, symptome, seuil, contributions, cumul, jour, marques);
  }
}

// Told by exclusion: each genre that is neither teacher nor room passes.
bool EstClasseOuPartie(const TRessourceEvaluee& ressource) {
  return !ressource.EstProfesseur() && !ressource.EstSalle();
}

// The courses of its parts do not count for a class.
TypeHoraire HeuresDe(const TRessourceEvaluee& ressource, const TCousinage& cousin) {
  return ressource.Genre() != TypeGenreRessource::Classe || cousin.Genre == TypeGenreRessource::Classe ? cousin.Duree
                                                                                                       : 0;
}

// The range relies on the order of TypeGenreRessource. A cousin of a genre outside Classe to
// Option never matches, whatever its subject.
bool MatiereParmi(const TCousinage& cousin, std::span<const Cardinal> matieres) {
  const bool eleves = cousin.Genre >= TypeGenreRessource::Classe && cousin.Genre <= TypeGenreRessource::Option;
  return eleves && std::ranges::find(matieres, cousin.Cours->NumeroMatiere) != matieres.end();
}

TypeHoraire HeuresDeLaMatiere(const TContexteEval& c, const TRessourceEvaluee& ressource, const TCousinage& cousin) {
  return MatiereParmi(cousin, {&c.Cours.Contenu.NumeroMatiere, 1}) ? HeuresDe(ressource, cousin) : 0;
}

// 0 stands for no limit, and also for a subject that is not in the table; callers test for it
// before they use the maximum.
Cardinal MaximumDeLaMatiere(const TContexteEval& c, Etendue etendue) {
  const TypeMatiere* matiere = c.Base().Matiere.TryGet(c.Cours.Contenu.NumeroMatiere);
  return !matiere ? 0 : etendue == Etendue::Jour ? matiere->MaxHeuresJour : matiere->MaxHeuresHebdo;
}

void MarquerMaxMatiere(const TContexteEval& c, TypeSymptome symptome, Etendue etendue, Marques& marques) {
  const std::int64_t maximum = MaximumDeLaMatiere(c, etendue);
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    if (maximum == 0 || !EstClasseOuPartie(ressource)) continue;
    const auto heures = [&](const TCousinage& cousin) { return HeuresDeLaMatiere(c, ressource, cousin); };
    // With a maximum of 6 and a course of 2 the threshold is 4: others that hold 4 make 6 exactly,
    // which is allowed, and at 5 the start is marked.
    MarquerSeuil(c, ressource, symptome, etendue, maximum - c.Duree, heures, marques);
  }
}

// The limit belongs to the resource here, so courses of all subjects count, and teachers are
// included, unlike in MarquerMaxMatiere.
void MarquerMaxRessource(const TContexteEval& c, TypeSymptome symptome, Etendue etendue, Marques& marques) {
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    const std::int64_t maximum =
        etendue == Etendue::Jour ? ressource.Contenu->MaxHeuresJour : ressource.Contenu->MaxHeuresHebdo;
    if (maximum == 0 || ressource.EstSalle()) continue;
    const auto heures = [&](const TCousinage& cousin) { return HeuresDe(ressource, cousin); };
    MarquerSeuil(c, ressource, symptome, etendue, maximum - c.Duree, heures, marques);
  }
}

}  // namespace

void ContrainteMaxHoraireSemaineMatiere(const TContexteEval& c, Marques& marques) {
  MarquerMaxMatiere(c, DMaxHeureHebdoMatiere, Etendue::Semaine, marques);
}

void ContrainteMaxHoraireJourMatiere(const TContexteEval& c, Marques& marques) {
  MarquerMaxMatiere(c, DMaxHeureJourMatiere, Etendue::Jour, marques);
}

void ContrainteMaxHoraireSemaineRessource(const TContexteEval& c, Marques& marques) {
  MarquerMaxRessource(c, DMaxHeureHebdoRessource, Etendue::Semaine, marques);
}

void ContrainteMaxHoraireJourRessource(const TContexteEval& c, Marques& marques) {
  MarquerMaxRessource(c, DMaxHeureJourRessource, Etendue::Jour, marques);
}

void ContrainteIncompatibiliteMatiere(const TContexteEval& c, Marques& marques) {
  const TCardinalDynArray matieres = c.Base().RelationMatieres.MatieresIncompatibles(c.Cours.Contenu.NumeroMatiere);
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    if (matieres.empty() || !EstClasseOuPartie(ressource)) continue;
    const auto incompatible = [&](const TCousinage& cousin) { return MatiereParmi(cousin, matieres); };
    // The predicate gives 1 for each incompatible course, whatever its length; with a threshold of
    // 0, a single one that counts on the day is enough.
    MarquerSeuil(c, ressource, DMatieresIncompatibles, Etendue::Jour, 0, incompatible, marques);
  }
}

// A course of the subject weighs on its own day as many times as the week has days, and once on the days beside it.
void ValeurRepulsionMatiere(const TContexteEval& c, Ponderateur& valeurs) {
  if (!valeurs.Veut(GVP_RepulsionMatiere) || MaximumDeLaMatiere(c, Etendue::Jour) == 0) return;
  const Integer nbJours = c.Master.GrilleMaster().NbJours();
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    if (!EstClasseOuPartie(ressource)) continue;
    auto cousins =
        ressource.Fixes.Tous | std::views::filter([&](const TCousinage& cousin) {
          return GrilleContientJour(c.GrilleEval, cousin.Coord.Jour) && HeuresDeLaMatiere(c, ressource, cousin) != 0;
        });
    // Asked at the first and the last start only. If no cousin counts at either, the resource adds
    // nothing, not even on the days beside.
    const auto compteQuelquePart = [&](const TCousinage& cousin) {
      return c.Compte(cousin, c.GrilleEval.Debut.Horaire) || c.Compte(cousin, c.GrilleEval.Fin.Horaire);
    };
    if (std::ranges::none_of(cousins, compteQuelquePart)) continue;
    for (const TCousinage& cousin : cousins) {
      const Integer jour = cousin.Coord.Jour;
      // In a week of 5 days, a cousin of 2 gives 10 at the starts of its day where it counts and 0
      // at the others.
      valeurs.Ajouter(GVP_RepulsionMatiere, c.DebutsDuJour(jour), cousin.Domaine,
                      [&](TypeHoraire h) { return c.Compte(cousin, h) ? cousin.Duree * nbJours : 0; });
      // Beside that day the same cousin gives 2 at every start, without asking Compte.
      for (const Integer voisin : {jour - 1, jour + 1}) {
        valeurs.Ajouter(GVP_RepulsionMatiere, c.DebutsDuJour(voisin), cousin.Domaine,
                        [&](TypeHoraire) { return cousin.Duree; });
      }
    }
  }
}
