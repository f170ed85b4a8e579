/*
 * Opens a field over a cell or a rectangle and waits in a nested event loop until it is validated,
 * cancelled, hidden or destroyed, or until an error is reported. The public functions first end
 * any entry that runs, then build the kind of field they need and leave the rest to
 * SaisieEnCours::Attendre. The flags and the pointer to the current field are shared by the whole
 * program, which is how other code can end, move or test an entry from inside the wait.
 */
#include "controles/liste/saisie.h"

#include <QPointer>
#include <algorithm>

#include "controles/liste/abstract_list.h"
#include "controles/liste/champs_saisie.h"
#include "controles/socle/bureau.h"

namespace {

// Outlives the entry, so that callers can still ask how the last one ended.
EnsembleDe<DrapeauSaisie> etatDeLaSaisie;
TChampsSaisieSimple* champEnCours = nullptr;

// The field's parent owns it, and may go during the wait.
class SaisieEnCours {
 public:
  explicit SaisieEnCours(TChampsSaisieSimple* champ) : FChamp(champ) {
    champEnCours = champ;
    // Covers both ends of the field, deleted here or with its parent. FChamp becomes null in the
    // second case, and the destructor then deletes nothing.
    QObject::connect(champ, &QObject::destroyed, [] { champEnCours = nullptr; });
  }
  ~SaisieEnCours() { delete FChamp; }

  bool Attendre(const TRect& rect, std::string& texte, TypeToucheDeValidation& toucheFinale, int longueurMax) {
    using enum DrapeauSaisie;
    const QString initial = EnQt(texte);
    // A text that is already too long is not cut behind the user's back.
    if (longueurMax > 0) FChamp->setMaxLength(std::max(longueurMax, static_cast<int>(initial.size())));
    FChamp->setText(initial);
    FChamp->Move(rect);
    Bureau& bureau = Bureau::Courant();
    // Only errors that come during the wait count, hence the comparison with the number at the
    // start.
    const int erreurs = bureau.NombreErreurs();
    bureau.GetBoucle().AttendreUtilisateur([&] {
      return !etatDeLaSaisie.EstVide() || !FChamp || !FChamp->isVisible() || bureau.NombreErreurs() != erreurs;
    });
    if (bureau.NombreErreurs() != erreurs) etatDeLaSaisie = {Erreur};
    // No flag means that the field was merely hidden. A field that is gone counts as cancelled
    // even after an error.
    if (!FChamp || etatDeLaSaisie.EstVide()) etatDeLaSaisie = {Annulee};
    toucheFinale = FChamp ? FChamp->ToucheFinale() : TypeToucheDeValidation::tvAucune;
    // Only if the field still has the focus: a user who clicked elsewhere keeps it there.
    if (FChamp && FChamp->window()->focusWidget() == FChamp) FChamp->parentWidget()->setFocus();
    // Sortie beside Validee is still a success. A lost field has been marked Annulee above, so the
    // line that reads its value is not reached without one.
    const bool validee = etatDeLaSaisie.Contient(Validee) && !etatDeLaSaisie.Contient(Annulee);
    if (validee) texte = FChamp->Valeur();
    return validee;
  }

 private:
  QPointer<TChampsSaisieSimple> FChamp;
};

bool SaisirDansCellule(TKrTCustomAbstractList& liste, TListCoord cellule, QLineEdit::EchoMode echo, std::string& texte,
                       TypeToucheDeValidation& toucheFinale, const OptionsSaisie& options) {
  if (TerminerSaisieEnCours(false)) return false;
  // Read before the field exists, since it draws the title cell; it names the field for screen
  // readers.
  const std::string titre = liste.GetFixedRows() > 0 ? liste.TexteCellule(cellule.X, 0) : "";
  auto* champ = new TChampsSaisieSimple(*liste.viewport(), options, etatDeLaSaisie);
  champ->setEchoMode(echo);
  champ->setAccessibleName(EnQt(titre));
  return SaisieEnCours(champ).Attendre(liste.CellRect(cellule.X, cellule.Y), texte, toucheFinale, options.LongueurMax);
}

}  // namespace

EnsembleDe<DrapeauSaisie> EtatSaisie() { return etatDeLaSaisie; }

bool EstSaisieEnCours() { return champEnCours != nullptr; }

bool TerminerSaisieEnCours(bool annuler) {
  // The test can be replaced through its pointer and may answer true with no field here, so the
  // pointer is tested on its own.
  if (!TesterSaisieEnCours()) return false;
  if (champEnCours) champEnCours->SortirSiPossible(!annuler);
  return true;
}

void DeplacerSaisieEnCours(const TRect& rect) {
  if (champEnCours) champEnCours->setGeometry(EnQt(rect));
}

std::optional<TypeToucheDeValidation> TestValidationParDefaut(int touche, Qt::KeyboardModifiers, bool, bool) {
  if (touche == Qt::Key_Return) return TypeToucheDeValidation::tvRetour;
  return {};
}

std::optional<TypeToucheDeValidation> TestValidationRetourTabulation(int touche, Qt::KeyboardModifiers shift,
                                                                     bool estAGauche, bool estADroite) {
  using enum TypeToucheDeValidation;
  if (touche == Qt::Key_Tab) return shift.testFlag(Qt::ShiftModifier) ? tvTabulationArriere : tvTabulationAvant;
  // Return still validates, as do any keys added to the default test.
  return TestValidationParDefaut(touche, shift, estAGauche, estADroite);
}

bool SaisirTexteDansCellule(TKrTCustomAbstractList& liste, int col, int row, std::string& texte,
                            TypeToucheDeValidation& toucheFinale, const OptionsSaisie& options) {
  return SaisirDansCellule(liste, {col, row}, QLineEdit::Normal, texte, toucheFinale, options);
}

bool SaisirMotDePasseDansCellule(TKrTCustomAbstractList& liste, int col, int row, std::string& texte,
                                 TypeToucheDeValidation& toucheFinale, const OptionsSaisie& options) {
  return SaisirDansCellule(liste, {col, row}, QLineEdit::Password, texte, toucheFinale, options);
}

bool SaisirTexteDansRect(QWidget& parent, const TRect& rect, std::string& texte, TypeToucheDeValidation& toucheFinale,
                         const OptionsSaisie& options) {
  if (TerminerSaisieEnCours(false)) return false;
  // The temporary lives until the end of the statement, so the field is deleted once the result is
  // known.
  return SaisieEnCours(new TChampsSaisieSimple(parent, options, etatDeLaSaisie))
      .Attendre(rect, texte, toucheFinale, options.LongueurMax);
}

bool SaisirNombreDansRect(QWidget& parent, const TRect& rect, std::string& texte, TypeToucheDeValidation& toucheFinale,
                          const FormatNombre& format, const OptionsSaisie& options) {
  if (TerminerSaisieEnCours(false)) return false;
  // Kept and deleted through the base type, which QObject's virtual destructor allows.
  return SaisieEnCours(new TChampsSaisieNumerique(parent, options, etatDeLaSaisie, format))
      .Attendre(rect, texte, toucheFinale, options.LongueurMax);
}
