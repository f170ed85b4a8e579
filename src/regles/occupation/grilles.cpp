/*
 * Lays a resource's courses and availabilities on grids with one cell for each place of the week.
 * RemplirOccupationRessource keeps a grid per week; RemplirFicheOccupation merges the weeks into
 * one grid and can take in the tied resources, but for a group of rooms it returns the summary of
 * the former. An optional ContexteFiche narrows the weeks on the way in and brings out the length,
 * per day, of courses in incompatible subjects. Cells can also be packed into a number and
 * unpacked.
 */
#include "regles/occupation/grilles.h"

#include <algorithm>
#include <span>

#include "domaine/base_xi.h"
#include "domaine/cours/disponibilite_cours.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/participants.h"
#include "regles/cours/proprietes.h"
#include "regles/numeros.h"
#include "regles/ressources/liens.h"

namespace {

// So many places from one on, as far as the week has them.
template <typename Case>
std::span<Case> CasesDe(std::vector<Case>& grille, std::size_t debut, std::size_t nombre) {
  // Both cuts keep the span inside the grid: 5 places from 48 on, in a grid of 50, give 2 cells,
  // and a start past the end gives none.
  const std::span<Case> suite = std::span(grille).subspan(std::min(debut, grille.size()));
  return suite.first(std::min(nombre, suite.size()));
}

template <typename Case>
std::span<Case> CasesDe(std::vector<Case>& grille, const TypeDisponibilite& plage) {
  // The end is included, so 3 to 5 makes 3 cells. A range that ends before it begins has to leave
  // here, or the unsigned subtraction would wrap round to a huge length.
  if (plage.PlaceFin < plage.PlaceDebut) return {};
  return CasesDe(grille, plage.PlaceDebut, std::size_t{plage.PlaceFin} - plage.PlaceDebut + 1);
}

// Flags are only ever added: once a cell is marked as always refused or wished for, a later range
// in fewer weeks does not take that back.
void MarquerCase(CaseOccupation& cellule, TypeGenreDisponibilite genre, bool toujours) {
  if (genre == GRDisponibilite) {
    cellule.Indisponible = true;
    cellule.ToujoursIndisponible |= toujours;
  } else {
    cellule.Souhaitee = true;
    cellule.ToujoursSouhaitee |= toujours;
  }
}

void MarquerDisponibilites(const TBaseXiCX& base, Cardinal ressource, TypeDomaine domaine,
                           OccupationRessource& occupation) {
  const bool groupe = base.Ressource.EstUnGroupeDeSalles(ressource);
  for (const TypeGenreDisponibilite genre : {GRDisponibilite, GRVoeu}) {
    for (const Cardinal numero : DisponibilitesDeRessource(base, ressource, genre, domaine)) {
      const TypeDisponibilite& plage = base.DisponibiliteRessource.Get(numero);
      const bool toujours = plage.DomaineDisponibilite.Contient(domaine);
      for (const Cardinal semaine : plage.DomaineDisponibilite& domaine) {
        std::ranges::fill(CasesDe(occupation.Semaines[semaine], plage),
                          CaseOccupation{.Indisponible = true, .ToujoursIndisponible = toujours});
      }
      // Only a group of rooms gets a summary; for another resource Resume keeps its blank cells.
      if (!groupe) continue;
      for (CaseOccupation& cellule : CasesDe(occupation.Resume, plage)) MarquerCase(cellule, genre, toujours);
    }
  }
}

void AjouterDisponibilitesALaFiche(const TBaseXiCX& base, Cardinal ressource, TypeDomaine domaine,
                                   FicheOccupation& fiche) {
  // The weeks are gathered for each place before a cell is marked, so that ranges can complete one
  // another: for weeks 1 to 4, a refusal in 1 and 2 and another in 3 and 4 make the place always
  // refused.
  std::vector<TypeDomainesIndispoVoeux> semaines(fiche.size());
  for (const Cardinal numero : base.DisponibiliteRessource.ListeDisponibilitesDeRessource(ressource, domaine)) {
    const TypeDisponibilite& plage = base.DisponibiliteRessource.Get(numero);
    for (TypeDomainesIndispoVoeux& place : CasesDe(semaines, plage)) {
      (plage.Genre == GRDisponibilite ? place.Indisponible : place.Souhaite) |= plage.DomaineDisponibilite & domaine;
    }
  }
  for (std::size_t place = 0; place < fiche.size(); ++place) {
    // A refusal wins over a wish in the same week: wished for in 1 to 3 and refused in 3, the
    // place stays wished for in 1 and 2.
    const TypeDomaine refusees = semaines[place].Indisponible, souhaitees = semaines[place].Souhaite - refusees;
    if (!refusees.EstVide()) MarquerCase(fiche[place], GRDisponibilite, refusees == domaine);
    if (!souhaitees.EstVide()) MarquerCase(fiche[place], GRVoeu, souhaitees == domaine);
  }
}

void CumulerSiIncompatible(const TBaseXiCX& base, const Visite& visite, ContexteFiche& contexte) {
  const TypeCours& cours = base.Cours.Get(visite.Cours);
  if (!kClassesEtParties.Contient(visite.Genre) || cours.Place >= base.ParametresTemps->NONPLACE ||
      FigureDans(contexte.CoursComptes, visite.Cours) ||
      !MatieresIncompatibles(base, contexte.Matiere, cours.NumeroMatiere)) {
    return;
  }
  // The same course can come up again through a tied resource; this list makes its length count
  // once. All of it goes to the day of its first place: with 10 places a day, place 23 is day 2,
  // counted from 0.
  contexte.CoursComptes.push_back(visite.Cours);
  contexte.DureesParJour.at(cours.Place / base.ParametresTemps->PlacesParJour) += cours.Duree;
}

void AjouterCoursALaFiche(const TBaseXiCX& base, Cardinal ressource, TypeDomaine domaine, FicheOccupation& fiche,
                          ContexteFiche* contexte) {
  for (const Visite& visite : CoursDeRessource(base, ressource, domaine)) {
    const TypeCours& cours = base.Cours.Get(visite.Cours);
    if (cours.EstPere() || !cours.EstPlace() || (visite.Domaine & cours.DomaineCours).EstVide()) continue;
    for (CaseOccupation& cellule : CasesDe(fiche, cours.Place, cours.Duree)) {
      // A cell holds the number of its only course, or kPlusieursCours once a second one falls on
      // it. Meeting course 12 twice, through two tied resources, keeps 12; course 15 after it sets
      // the marker.
      const bool seul = cellule.Numero == 0 || cellule.Numero == visite.Cours;
      cellule.Numero = seul ? visite.Cours & CaseOccupation::kPlusieursCours : CaseOccupation::kPlusieursCours;
    }
    if (contexte) CumulerSiIncompatible(base, visite, *contexte);
  }
}

}  // namespace

// The number keeps the low bits, the wish takes bits 27 and 28, the refusal 29 and 30. Each pair
// is 0 for no, 2 for some weeks and 3 for all. Course 5, always refused, gives 5 + 3 * 2^29 =
// 1610612741.
Cardinal EncoderCaseOccupation(CaseOccupation valeur) {
  const auto drapeaux = [](bool parfois, bool toujours) { return parfois ? toujours ? 3u : 2u : 0u; };
  return valeur.Numero | drapeaux(valeur.Indisponible, valeur.ToujoursIndisponible) << 29 |
         drapeaux(valeur.Souhaitee, valeur.ToujoursSouhaitee) << 27;
}

// Undoes EncoderCaseOccupation, so both must keep the same shifts. A pair equal to 1, which the
// encoder does not produce, reads as no.
CaseOccupation DecoderCaseOccupation(Cardinal code) {
  const Cardinal refus = code >> 29 & 3, voeu = code >> 27 & 3;
  return {code & CaseOccupation::kPlusieursCours, refus >= 2, refus == 3, voeu >= 2, voeu == 3};
}

OccupationRessource RemplirOccupationRessource(const TBaseXiCX& base, Cardinal ressource, bool avecIndisponibilites,
                                               TypeDomaine domaine) {
  OccupationRessource occupation;
  occupation.Resume.resize(base.ParametresTemps->PlacesParSemaine);
  // Each week starts as a copy of the blank summary, so the grids have the same size and a place
  // found in one is valid in the other.
  occupation.Semaines.fill(occupation.Resume);
  // Has to come before the courses: it overwrites whole cells of the weeks and would wipe out
  // their numbers.
  if (avecIndisponibilites) MarquerDisponibilites(base, ressource, domaine, occupation);

  const bool groupe = base.Ressource.EstUnGroupeDeSalles(ressource);
  for (const Visite& visite : groupe ? CoursDuGroupeDeSalles(base, ressource, domaine, Liens::Separes)
                                     : CoursDeRessource(base, ressource, domaine)) {
    const TypeCours& cours = base.Cours.Get(visite.Cours);
    if (cours.EstPere() || cours.Persistance == epLocale) continue;
    for (const Cardinal semaine : visite.Domaine& cours.DomaineCours) {
      Cardinal place = cours.Place;
      for (CaseOccupation& cellule : CasesDe(occupation.Semaines[semaine], cours.Place, cours.Duree)) {
        // For a group of rooms the number is a count of courses, not the number of one.
        cellule.Numero = (groupe ? cellule.Numero + 1u : visite.Cours) & CaseOccupation::kPlusieursCours;
        CaseOccupation& resume = occupation.Resume[place++];
        // The summary keeps the busiest week: 2 courses on a place in one week and 4 in another
        // give 4.
        if (groupe && resume.Numero < cellule.Numero) resume.Numero = cellule.Numero;
      }
    }
  }
  return occupation;
}

FicheOccupation RemplirFicheOccupation(const TBaseXiCX& base, Cardinal ressource, TypeDomaine domaine, bool avecTiees,
                                       ContexteFiche* contexte) {
  if (contexte) domaine &= contexte->Domaine;
  // The context's totals are not filled on this way out.
  if (base.Ressource.EstUnGroupeDeSalles(ressource)) {
    return RemplirOccupationRessource(base, ressource, true, domaine).Resume;
  }
  FicheOccupation fiche(base.ParametresTemps->PlacesParSemaine);
  for (const Cardinal numero :
       avecTiees ? ParcourirRessourceEtRessourcesTiees(base, ressource, true, false) : TCardinalDynArray{ressource}) {
    AjouterDisponibilitesALaFiche(base, numero, domaine, fiche);
    AjouterCoursALaFiche(base, numero, domaine, fiche, contexte);
  }
  return fiche;
}

TCardinalDynArray DisponibilitesDeRessource(const TBaseXiCX& base, Cardinal ressource, TypeGenreDisponibilite genre,
                                            TypeDomaine domaine) {
  return Retenus(base.DisponibiliteRessource.ListeDisponibilitesDeRessource(ressource, domaine),
                 [&](Cardinal numero) { return base.DisponibiliteRessource.Get(numero).Genre == genre; });
}

TypeOccupation OccupationDesDisponibilitesCours(const TBaseXiCX& base, Cardinal cours, TypeGenreDisponibilite genre) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  TypeOccupation occupation = CreerOccupation(temps);
  for (const Cardinal numero :
       base.DisponibiliteCours.NumerosArticlesDArticleNumero(TRequetesCours::NumeroPere(base, cours))) {
    const TypeDisponibilite& plage = base.DisponibiliteCours.Get(numero);
    if (plage.Genre != genre || plage.DomaineDisponibilite.EstVide()) continue;
    // The loop stops at the last place of the week, even when the range goes on. The result tells
    // only that a place is covered in some week, not in which.
    for (Cardinal place = plage.PlaceDebut; place <= std::min(plage.PlaceFin, temps.PlacesParSemaineMoins1());
         ++place) {
      TMethodesBitSet::IncludeBit(place, occupation);
    }
  }
  return occupation;
}
