/*
 * Writes, shifts, converts and stores the labels at the start and end of each place of the day.
 * RemplirDepuis computes a run of labels from one time and serves the first filling, the refill on
 * demand and the change of grid. Text typed by a user may be anything, so shifting goes through
 * LireLibelleHeure, which can find no time in it. Section reads with the grid the record was
 * written in, converts if needed, then aligns the visibility flags. ParametresTemps must be valid
 * before any of this runs.
 */
#include "domaine/parametres/libelle_heure.h"

#include "domaine/base_xi.h"
#include "domaine/parametres/heure_minutes.h"
#include "domaine/parametres/temps.h"
#include "fondation/valeurs/chaine_courte.h"
#include "types/textes/chaine.h"

namespace {

constexpr std::array kPositionsPlage = {H_Debut, H_Fin};
constexpr TypeHeureMinutes kPremiereHeure = {8, 0};

std::string CouperLibelleHeure(const std::string& texte) { return TypeChaineCourte6(texte).Texte(); }

// Needs at least one place per hour. From 08h00 at two an hour, place 0 gets "08h00" and "08h30",
// place 1 "08h30" and "09h00". A first place beyond the end of the day writes nothing.
void RemplirDepuis(TypeParametresLibelleHeure& v, Cardinal premierePlace, TypeHeureMinutes debut,
                   const TypeParametresTemps& grille) {
  const int pas = static_cast<int>(60 / grille.PlacesParHeure);
  int minutes = debut.EnMinutes();
  const auto ecrire = [&](TypePositionPlage position, Cardinal place, bool visible) {
    v.Heure(position, place) = {ComposerHeure(minutes / 60, minutes % 60, '0', true), visible, visible};
  };
  // The last turn is for the place after the day, whose start closes the grid.
  for (Cardinal place = premierePlace; place <= grille.PlacesParJour; ++place) {
    // Only full hours counted from place 0 are shown: with two places an hour, the starts of even
    // places and the ends of odd ones.
    ecrire(H_Debut, place, place % grille.PlacesParHeure == 0);
    // Advancing between the two calls makes the end of a place equal to the start of the next.
    minutes += pas;
    ecrire(H_Fin, place, (place + 1) % grille.PlacesParHeure == 0);
  }
}

void DecalerHeure(std::string& heure, int minutes) {
  const std::optional<TypeHeureMinutes> lue = LireLibelleHeure(heure);
  const int total = lue.value_or(TypeHeureMinutes()).EnMinutes() + minutes;
  // A total below zero is carried by ComposerHeure: 00h30 less 60 minutes is -30, which gives
  // 23h30. A label that tells no time becomes empty.
  heure = lue ? ComposerHeure(total / 60, total % 60, '0', true) : "";
}

// Both sides of a line of the grid are shown together.
void VerifierCoherenceLibellesHeures(TypeParametresLibelleHeure& v, Cardinal placesParJour) {
  const auto montrer = [](TypeInfosHeure& heure) { heure.VisibleEcran = heure.VisibleImpression = true; };
  // The outer edges of the day are shown whatever was stored. Inside, the start of a place decides
  // for the end of the one before.
  montrer(v.Heure(H_Debut, 0));
  montrer(v.Heure(H_Fin, placesParJour - 1));
  for (Cardinal place = 1; place < placesParJour; ++place) {
    const TypeInfosHeure& debut = v.Heure(H_Debut, place);
    TypeInfosHeure& fin = v.Heure(H_Fin, place - 1);
    fin.VisibleEcran = debut.VisibleEcran;
    fin.VisibleImpression = debut.VisibleImpression;
  }
}

// The labels of another grid at the places of the same hours.
TypeParametresLibelleHeure ConvertirLibelles(const TypeParametresLibelleHeure& anciens,
                                             const TypeParametresTemps& ancienne, const TypeParametresTemps& nouvelle) {
  const std::string& premier = anciens.Heure(H_Debut, 0).StrHeure;
  TypeParametresLibelleHeure v;
  // Every place first gets a computed label, so those with no counterpart in the old grid are
  // filled too.
  RemplirDepuis(v, 0, premier.empty() ? kPremiereHeure : DecomposerHeure(premier), nouvelle);
  for (Cardinal place = 0; place < ancienne.PlacesParJour; ++place) {
    // Multiplying by the new places per hour avoids fractions; a boundary exists in both grids
    // when the division leaves no rest. From 2 to 4 an hour, old place 3 gives 12 and 16, so its
    // start goes to place 6 and its end to place 7.
    const Cardinal debut = place * nouvelle.PlacesParHeure, fin = debut + nouvelle.PlacesParHeure;
    const Cardinal premiere = debut / ancienne.PlacesParHeure, suivante = fin / ancienne.PlacesParHeure;
    // From 4 to 2 an hour, old place 1 starts at 2, which 4 does not divide: that start is
    // dropped, but its end is kept at place 0.
    if (debut % ancienne.PlacesParHeure == 0 && premiere < nouvelle.PlacesParJour) {
      v.Heure(H_Debut, premiere) = anciens.Heure(H_Debut, place);
    }
    if (fin % ancienne.PlacesParHeure == 0 && suivante > 0 && suivante <= nouvelle.PlacesParJour) {
      v.Heure(H_Fin, suivante - 1) = anciens.Heure(H_Fin, place);
    }
  }
  const TypeInfosHeure& derniere = anciens.Heure(H_Fin, ancienne.PlacesParJour - 1);
  // First new place after the old day: 20 places at 2 an hour cover 40 at 4 an hour. From there
  // the times continue from the last old label, which may differ from the computed one.
  const Cardinal suite = ancienne.PlacesParJour * nouvelle.PlacesParHeure / ancienne.PlacesParHeure;
  if (!derniere.StrHeure.empty()) RemplirDepuis(v, suite, DecomposerHeure(derniere.StrHeure), nouvelle);
  return v;
}

template <typename TexteStocke>
void PasserHeure(FluxParametres& flux, TypeInfosHeure& heure) {
  // The template argument sets how the text is laid out in the record; the flags are the same for
  // both.
  TexteStocke texte(heure.StrHeure);
  flux(texte, heure.VisibleEcran, heure.VisibleImpression);
  if (!flux.EnLecture()) return;
  try {
    heure.StrHeure = texte.Texte();
  } catch (const EExceptionChaineCourte& erreur) {
    // The text is refused with its message, and the label keeps what it held before.
    return flux.Ecarter(erreur.what());
  }
  TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(heure.StrHeure);
}

void PasserHeures(FluxParametres& flux, TypeParametresLibelleHeure& v, Cardinal placesParJour) {
  // The start and end of one place follow each other in the record. The count must be that of the
  // grid it was written with, or the values read next would be out of step.
  for (Cardinal place = 0; place < placesParJour; ++place) {
    for (const TypePositionPlage position : kPositionsPlage) {
      TypeInfosHeure& heure = v.Heure(position, place);
      flux.Avant({7, 0, 99}) ? PasserHeure<TypeChaineCourte6Ansi>(flux, heure)
                             : PasserHeure<TypeChaineCourte6>(flux, heure);
    }
  }
}

}  // namespace

void TParametresLibelleHeure::Initialiser() {
  FValeurs = {};
  RemplirDepuis(FValeurs, 0, kPremiereHeure, *FBase.ParametresTemps);
}

void TParametresLibelleHeure::RemplirLibelleHeures(Cardinal placeDebut, TypePositionPlage position, bool repercuter,
                                                   bool depuisSaisie, const std::string& horaire) {
  const TypeParametresTemps& grille = *FBase.ParametresTemps;
  // Cut before it is compared with the stored label, which is cut as well.
  const std::string saisi = CouperLibelleHeure(horaire);
  Modifier([&](TypeParametresLibelleHeure& v) {
    // The end of a place is the start of the next, so the refill then begins one place later.
    if (!depuisSaisie) return RemplirDepuis(v, placeDebut + (position == H_Fin), DecomposerHeure(saisi), grille);
    std::string& edite = v.Heure(position, placeDebut).StrHeure;
    const std::string ancien = std::exchange(edite, saisi);
    const std::optional<TypeHeureMinutes> avant = LireLibelleHeure(ancien);
    // Only the edited label changes when there is no usable shift: an empty or identical text, or
    // an old label that tells no time.
    if (!repercuter || saisi.empty() || saisi == ancien || !avant) return;
    // The old text is put back because the loop moves this label along with the others. Changing
    // 10h00 to 10h10 adds 10 minutes to each, so 10h30 becomes 10h40.
    edite = ancien;
    const int decalage = DecomposerHeure(saisi).EnMinutes() - avant->EnMinutes();
    for (Cardinal place = placeDebut; place <= grille.PlacesParJour; ++place) {
      // When an end was edited, the start of that same place comes before it and stays.
      if (place > placeDebut || position == H_Debut) DecalerHeure(v.Heure(H_Debut, place).StrHeure, decalage);
      DecalerHeure(v.Heure(H_Fin, place).StrHeure, decalage);
    }
  });
}

bool TParametresLibelleHeure::Accepter(TypeParametresLibelleHeure& v) const {
  for (auto& heures : v.LibelleHeures) {
    for (TypeInfosHeure& heure : heures) {
      if (heure.StrHeure.size() > 6) heure.StrHeure = CouperLibelleHeure(heure.StrHeure);
    }
  }
  return true;
}

void TParametresLibelleHeure::Reglages(FluxReglages& flux, TypeParametresLibelleHeure& v) const {
  for (const TypePositionPlage position : kPositionsPlage) {
    // Runs over the whole array, whatever the length of the day.
    for (Cardinal place = 0; place < v.LibelleHeures[position].size(); ++place) {
      const TypeIndicesReglage indices = {{"POS", position}, {"PLA", place}};
      TypeInfosHeure& heure = v.Heure(position, place);
      flux(0, "H", heure.StrHeure, indices);
      flux(1, "VE", heure.VisibleEcran, indices);
      flux(2, "VI", heure.VisibleImpression, indices);
    }
  }
}

void TParametresLibelleHeure::Section(FluxParametres& flux, TypeParametresLibelleHeure& v) const {
  const TypeParametresTemps& grille = *FBase.ParametresTemps;
  if (flux.EnLecture() && FBase.ConversionGrille) {
    const TypeParametresTemps& ancienne = FBase.ConversionGrille->Ancienne();
    PasserHeures(flux, v, ancienne.PlacesParJour);
    v = ConvertirLibelles(v, ancienne, grille);
  } else {
    PasserHeures(flux, v, grille.PlacesParJour);
  }
  // Comes after the conversion, since it works on the places of the current grid.
  if (flux.EnLecture()) VerifierCoherenceLibellesHeures(v, grille.PlacesParJour);
}
