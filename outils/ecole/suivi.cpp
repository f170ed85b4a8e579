// Roll calls and absences of the weeks that have gone by when the school is first looked at.
#include "chantier.h"
#include "domaine/cours/appel.h"
#include "domaine/cours/cours.h"
#include "domaine/eleves/absence_eleve.h"
#include "domaine/parametres/temps.h"

namespace {

constexpr TypeDomaine kPassees = TypeDomaine::Intervalle(1, 10);

void RemplirAppels(Chantier& c) {
  // One ceiling for all courses together, not one for each. With reste at 2, two roll calls are
  // created while it falls to 1 and then 0, and the next pass leaves both loops.
  Cardinal reste = c.Selon(40, 100'000);
  for (const Cardinal numero : c.Cours) {
    const TypeCours& cours = c.Base.Cours.Get(numero);
    if (!cours.AppelOblig) continue;
    for (const Cardinal semaine : cours.DomaineCours& kPassees) {
      if (reste-- == 0) return;
      c.Base.Appel.Creer([&](auto& r) {
        r.NumeroCours = numero;
        r.Semaine = semaine;
      });
    }
  }
}

}  // namespace

void RemplirSuivi(Chantier& c) {
  RemplirAppels(c);
  const Cardinal placesParJour = c.Base.ParametresTemps->PlacesParJour;
  const Cardinal nombre = c.Selon(25, 50'000);
  for (Cardinal i = 0; i < nombre; ++i) {
    const Chantier::Classe& classe = c.Classes[i % c.Classes.size()];
    const Cardinal tour = static_cast<Cardinal>(i / c.Classes.size());
    // Weeks run from 3 to 8. With 10 classes of 30 pupils, i = 23 gives tour 2: the third pupil of
    // the fourth class, in week 3 + (0 + 23) % 6 = 8.
    const Cardinal semaine = 3 + (tour / classe.Eleves.size() + i) % 6, jour = i % kJours;
    auto absence = c.Base.AbsenceEleve.Nouveau();
    absence.SemaineDebut = semaine;
    absence.PlaceDebut = jour * placesParJour;
    absence.SemaineFin = semaine;
    // The last place belongs to the absence: with 8 places a day, jour 2 covers 16 to 23.
    absence.PlaceFin = (jour + 1) * placesParJour - 1;
    absence.NumeroEleve = classe.Eleves[tour % classe.Eleves.size()];
    absence.Reglee = i % 3 == 0;

    if (jour + 1 == kJours && i % 2 == 0) {  // until Monday evening
      ++absence.SemaineFin;
      absence.PlaceFin = placesParJour - 1;
    }
    c.Base.AbsenceEleve.CreerCS(absence);
  }
}
