/*
 * Finds the place where a course does best, and the weeks to use there. TrouverMeilleurs goes
 * through the places once, takes the possible weeks of each, and compares the result with the best
 * so far. When a place offers more weeks than wanted, ChoisirSemaines picks among them: priority
 * weeks first, then groups of equal value from the highest down, with CompleterSemaines settling
 * the group that does not fit whole. Along the way the table receives the values that the
 * accessors of TValPlaces read afterwards.
 */
#include <tuple>

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "placement/resultats/val_places.h"
#include "types/mathematique.h"

namespace {

struct SemainesChoisies {
  TypeDomaine Domaine;
  Integer Total = 0;
  Cardinal Prioritaires = 0;

  // The weeks must not have been taken already: their values would be added to Total a second
  // time.
  void Prendre(TypeDomaine semaines, const TypeIntegerParSemaine& valeurs) {
    Domaine |= semaines;
    for (const Cardinal semaine : semaines) TMethodesMathematique::IncrementerSansDebordement(Total, valeurs[semaine]);
  }
};

// Those that share the highest value; a week below -32767 is never among them.
TypeDomaine MeilleuresSemaines(const TypeIntegerParSemaine& valeurs, TypeDomaine candidates) {
  Integer meilleure = -32767;
  for (const Cardinal semaine : candidates) meilleure = std::max(meilleure, valeurs[semaine]);
  // Values are integers, so exceeding the best minus one means reaching the best: with 5, 8 and 8
  // the threshold is 7 and both weeks at 8 remain.
  return valeurs.DomaineDepassantSeuil(meilleure - 1, candidates);
}

// Among weeks of equal value: first those that close a gap, then those that prolong a run, then any.
void CompleterSemaines(SemainesChoisies& choix, const TypeIntegerParSemaine& valeurs, TypeDomaine egales,
                       Cardinal nombre) {
  for (const int voisinesRequises : {2, 1, 0}) {
    // The candidates are fixed when a pass starts, but choix grows during it, so a week just taken
    // counts as a neighbour for those after it. With 3 and 5 chosen, 1, 4, 6 and 9 equal and four
    // wanted, the first pass takes 4 between its neighbours and the second takes 6 beside 5.
    for (const Cardinal semaine : egales - choix.Domaine) {
      if (choix.Domaine.NombreSemaines() == nombre) return;
      const TypeDomaine voisines = TypeDomaine::Semaine(semaine - 1) | TypeDomaine::Semaine(semaine + 1);
      const bool convient = voisinesRequises == 2   ? choix.Domaine.Contient(voisines)
                            : voisinesRequises == 1 ? !(choix.Domaine & voisines).EstVide()
                                                    : true;
      if (convient) choix.Prendre(TypeDomaine::Semaine(semaine), valeurs);
    }
  }
}

SemainesChoisies ChoisirSemaines(const TypeIntegerParSemaine& valeurs, TypeDomaine candidates, TypeDomaine prioritaires,
                                 Cardinal nombre) {
  SemainesChoisies choix{.Prioritaires = std::min(nombre, prioritaires.NombreSemaines())};
  // With too many priority weeks the choice is made among them alone; otherwise all are taken,
  // whatever their value.
  if (nombre < prioritaires.NombreSemaines()) {
    candidates = prioritaires;
  } else {
    choix.Prendre(prioritaires, valeurs);
  }
  for (;;) {
    const TypeDomaine egales = MeilleuresSemaines(valeurs, candidates - choix.Domaine);
    // Wanting 4, with priority weeks 2 and 7, value 10 in week 4 and 8 in weeks 5 and 6: 2, 7 and
    // 4 are taken, then the last two would make 5, so only one of them is added. Each other turn
    // takes at least one week, which ends the loop.
    if (egales.EstVide() || (choix.Domaine | egales).NombreSemaines() > nombre) {
      CompleterSemaines(choix, valeurs, egales, nombre);
      return choix;
    }
    choix.Prendre(egales, valeurs);
  }
}

}  // namespace

PlaceEtDomaine TValPlaces::TrouverMeilleurs(const DemandeMeilleurs& demande) {
  const Cardinal voulues = demande.NombreSemaines;
  // A place equal to Nombre() is one past the last and stands for none found.
  PlaceEtDomaine meilleure{Nombre()};
  Cardinal meilleurNombre = 0, meilleuresPrioritaires = 0;
  Integer meilleurTotal = -TMethodesMathematique::kInfini<Integer>;
  Integer meilleureDistance = TMethodesMathematique::kInfini<Integer>;

  for (Cardinal place = 0; place < Nombre(); ++place) {
    TypeValPlace& valPlace = FTable[place];
    const TypeDomaine possibles = demande.DomainePotentiel - valPlace.Impossible;
    const Cardinal nombre = possibles.NombreSemaines();
    if (nombre == 0 && voulues > 0) continue;
    valPlace.PlacePossible = nombre >= voulues;
    valPlace.ValeurPlace = 0;
    const bool auChoix = nombre > voulues;
    // Such a place cannot win, since the number of weeks is compared first; its value is worked
    // out only for a diagnosis.
    if (!auChoix && !demande.AvecDiagnostic && nombre < meilleurNombre) continue;

    // A place whose possible weeks are all taken counts as level with the best on priority weeks,
    // so the total decides between equal numbers of weeks.
    SemainesChoisies choix{.Prioritaires = meilleuresPrioritaires};
    if (auChoix) {
      choix = ChoisirSemaines(GetValeurs(place), possibles, demande.DomainePrioritaire & possibles, voulues);
    } else {
      choix.Prendre(possibles, GetValeurs(place));
    }
    if (valPlace.PlacePossible) valPlace.MeilleurDomaine = choix.Domaine;
    valPlace.ValeurPlace = choix.Total;

    const bool actuelle = demande.PlacesActuelles.Contains(place);
    const Integer distance =
        DistanceDemiPension(*FBase, static_cast<Integer>(place % FBase->ParametresTemps->PlacesParJour),
                            static_cast<Integer>(demande.DureeDuCours));
    // Weeks beyond the wanted number give no advantage: 12 possible weeks rank like 10 when 10 are
    // wanted.
    const Cardinal retenues = std::min(nombre, voulues);
    const auto ordre = std::tie(retenues, choix.Prioritaires, choix.Total) <=>
                       std::tie(meilleurNombre, meilleuresPrioritaires, meilleurTotal);
    if (ordre < 0 || (ordre == 0 && !actuelle && distance >= meilleureDistance)) continue;
    meilleure = {place, choix.Domaine};
    std::tie(meilleurNombre, meilleuresPrioritaires, meilleurTotal) =
        std::tie(retenues, choix.Prioritaires, choix.Total);
    // No distance is below 0, so once a current place leads, another place needs a strictly better
    // rank to replace it.
    meilleureDistance = actuelle ? 0 : distance;
  }
  return meilleure;
}
