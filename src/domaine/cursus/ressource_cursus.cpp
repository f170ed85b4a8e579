/*
 * Declares the table of the curricula that resources follow over periods of a calendar, and
 * answers which curriculum applies at a given time and who follows a given one.
 */
#include "domaine/cursus/ressource_cursus.h"

TXiRessourceCursus::TXiRessourceCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRessourceCursus", "RESSOURCECURSUS")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                      .ref("NumeroCursus", &R::NumeroCursus, "TXiCursus", Nul::Interdit)
                      .ref("NumeroCalendrier", &R::NumeroCalendrier, "TXiCalendrier", Nul::Autorise)
                      .champ("PeriodeCalendrier", &R::PeriodeCalendrier)
                      .fichier(".RCU")
                      .existeDepuis({8, 0, 0})) {}

Cardinal TXiRessourceCursus::NumeroCursusDeLaRessourceSurLaPeriodeDuCalendrier(Cardinal ressource, Cardinal calendrier,
                                                                               Cardinal periode) const {
  // The index knows the resource and the period but not the calendar, and period 2 of one calendar
  // is not period 2 of another, hence the test in the loop.
  for (const Cardinal numero : FIndexParRessourceEtPeriode.Egaux(ressource, periode)) {
    if (Get(numero).NumeroCalendrier == calendrier) return Get(numero).NumeroCursus;
  }
  // No curriculum for that period.
  return 0;
}

TCardinalDynArray TXiRessourceCursus::NumerosPromotionsDeCursus(Cardinal cursus) const {
  TCardinalDynArray ressources;
  for (const Cardinal numero : NumerosArticlesDeCursusNumero(cursus)) ressources.push_back(Get(numero).NumeroRessource);
  // Sorted by number with repeats kept: a resource with two articles for this curriculum appears
  // twice.
  std::sort(ressources.begin(), ressources.end());
  return ressources;
}
