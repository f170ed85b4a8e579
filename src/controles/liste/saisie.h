#pragma once

#include <functional>
#include <optional>
#include <string>

#include "controles/liste/types_liste.h"
#include "controles/socle/conversions.h"

class TKrTCustomAbstractList;

// One value typed in place. The call returns when the user has validated, cancelled or left the field; the program is
// served meanwhile, so that its tables may have changed by then. One entry runs at a time: a call during another
// validates that one and answers false.

enum class DrapeauSaisie : std::uint8_t { Validee = 0, Annulee = 1, Erreur = 2, Sortie = 4 };
EnsembleDe<DrapeauSaisie> EtatSaisie();  // of the entry that runs, or of the last one
// For `continuerEdition`: the last entry was neither cancelled, nor failed, nor left.
inline bool SaisieValideeParTouche() { return EtatSaisie() == EnsembleDe<DrapeauSaisie>{DrapeauSaisie::Validee}; }

bool EstSaisieEnCours();
inline bool (*TesterSaisieEnCours)() = EstSaisieEnCours;
bool TerminerSaisieEnCours(bool annuler);  // false when none runs; its call returns once the caller has
void DeplacerSaisieEnCours(const TRect& rect);

// What a Qt::Key ends the entry with; nothing when it is the field's. The flags: the caret is at that end, alone.
using TypeFctTestToucheDeValidation = std::function<std::optional<TypeToucheDeValidation>(
    int touche, Qt::KeyboardModifiers shift, bool estAGauche, bool estADroite)>;
std::optional<TypeToucheDeValidation> TestValidationParDefaut(int touche, Qt::KeyboardModifiers, bool, bool);
std::optional<TypeToucheDeValidation> TestValidationRetourTabulation(int touche, Qt::KeyboardModifiers, bool, bool);

struct OptionsSaisie {
  TypeFctTestToucheDeValidation FonctionTest;  // without one, Enter only
  bool SaisieObligatoire = false;              // an empty field cannot be validated; leaving it cancels
  bool AutoSelect = true;
  int LongueurMax = 0;  // 0: any
  bool AvecBordures = false;
};

struct FormatNombre {
  std::string Masque = "999999999";  // a "9", "#" or "i" for each digit; "." before the decimals
  bool AutoriseValeurNegative = false;
  bool AvecBoutons = false;
};

// True, with the new text without its trailing blanks, when validated or left; else the text is unchanged.
bool SaisirTexteDansCellule(TKrTCustomAbstractList& liste, int col, int row, std::string& texte,
                            TypeToucheDeValidation& toucheFinale, const OptionsSaisie& options = {});
bool SaisirMotDePasseDansCellule(TKrTCustomAbstractList& liste, int col, int row, std::string& texte,
                                 TypeToucheDeValidation& toucheFinale, const OptionsSaisie& options = {});
// Over a cell, these take `*liste.viewport()` and `liste.CellRect(col, row)`.
bool SaisirTexteDansRect(QWidget& parent, const TRect& rect, std::string& texte, TypeToucheDeValidation& toucheFinale,
                         const OptionsSaisie& options = {});
bool SaisirNombreDansRect(QWidget& parent, const TRect& rect, std::string& texte, TypeToucheDeValidation& toucheFinale,
                          const FormatNombre& format = {}, const OptionsSaisie& options = {});
