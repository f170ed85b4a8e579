/*
 * Keeps the named columns of the list and draws their cells through them. FTableColonnes holds the
 * columns by number, while FOrdreAffichage and FOrdreCreation hold those numbers in display and
 * creation order; adding or deleting a column must update all three before the grid is refreshed.
 * Widths live both in the columns and in the grid: ActualiserColonnes copies them to the grid, and
 * LargeursColonnesChangees brings back what the user changed. Drawing goes from a grid column to
 * its number, then to the column object, which paints a title, a creation cell or a data cell.
 */
#include "controles/liste/string_list.h"

#include <fmt/format.h>

#include <QScrollBar>
#include <algorithm>

#include "controles/boites/message_skinne.h"
#include "moteur/tables/xi.h"
#include "plateforme/valeur_provisoire.h"
#include "types/textes/chaine.h"

namespace {

// The row comes first, as in "0##nom": its digits end at the first #, so no column name can make
// two different pairs share a key.
std::string CleDeGroupe(std::string_view colonne, int row) { return fmt::format("{}##{}", row, colonne); }

// Closes the gap left by a deleted number: removing 1 from {3, 1, 2} leaves {3, 2}, then {2, 1}.
void OublierNumero(std::vector<int>& numeros, int supprime) {
  std::erase(numeros, supprime);
  for (int& numero : numeros) numero -= numero > supprime ? 1 : 0;
}

}  // namespace

std::shared_ptr<TInfoColonneCallbacks> TKrTStringList::CreerColonne(DefinitionColonne definition) const {
  if (definition.Nom.empty()) {
    AfficherMessageSkinne({.Texte = "ATTENTION : impossible de gérer une colonne nommée '' "});
  } else if (NumeroColonneParNom(definition.Nom) > 0) {
    AfficherMessageSkinne({.Texte = "ATTENTION : la colonne nommée '" + definition.Nom + "' existe déjà "});
  }
  return std::make_shared<TInfoColonneCallbacks>(std::move(definition));
}

int TKrTStringList::AjouterColonne(std::shared_ptr<TInfoColonne> colonne) {
  // The number is taken before the column is stored, and both orders receive it before
  // ActualiserColonnes, which finds each width through FOrdreAffichage.
  const int numero = colonne->Numero = NbInfoColonnes() + 1;
  colonne->KrtStringList = this;
  FTableColonnes.push_back(std::move(colonne));
  FOrdreAffichage.push_back(numero);
  FOrdreCreation.push_back(numero);
  SetRightFixedCols(0);
  ActualiserColonnes();
  return numero;
}

bool TKrTStringList::SupprimerColonne(int numero) {
  if (!Colonne(numero)) return false;
  FTableColonnes.erase(FTableColonnes.begin() + numero - 1);
  // A number is always the index plus one, so the columns after the gap are renumbered: deleting 2
  // out of 4 turns 3 and 4 into 2 and 3. Numbers kept by a caller from before no longer hold.
  for (int suivante = numero; suivante <= NbInfoColonnes(); ++suivante) Colonne(suivante)->Numero = suivante;
  OublierNumero(FOrdreAffichage, numero);
  OublierNumero(FOrdreCreation, numero);
  ActualiserColonnes();
  return true;
}

void TKrTStringList::SupprimerColonnes() {
  FTableColonnes.clear();
  FOrdreAffichage.clear();
  FOrdreCreation.clear();
  Invalidate();
}

void TKrTStringList::ActualiserColonnes() {
  // While this is set, LargeursColonnesChangees copies nothing back. Otherwise a change of count
  // or of one width could overwrite the widths still waiting to be applied.
  const ValeurProvisoire enCours(FOnActualise, true);
  SetColCount(NbInfoColonnes());
  for (int col = 0; col < NbInfoColonnes(); ++col) SetColWidth(col, ColonneDeGrille(col)->Largeur);
}

void TKrTStringList::LargeursColonnesChangees() {
  // The grid and the table can differ in count, so only the columns present in both are compared.
  for (int col = 0; !FOnActualise && col < std::min(GetColCount(), NbInfoColonnes()); ++col) {
    TInfoColonne& colonne = *ColonneDeGrille(col);
    // The exchange stores the grid's width and compares the former one: 100 against 120 goes on to
    // the notification, 120 against 120 is skipped.
    if (std::exchange(colonne.Largeur, GetColWidth(col)) == GetColWidth(col)) continue;
    colonne.LargeurMM = 0;
    Declencher(SurTailleColonneChangee, colonne.Numero);
  }
  TKrTDrawAbstractList::LargeursColonnesChangees();
}

// Takes the number out and puts it back at the target, counted after the removal: moving 0 to 2
// turns {1, 2, 3, 4} into {2, 3, 1, 4}.
void TKrTStringList::ColonneDeplacee(int origine, int cible) {
  if (std::max(origine, cible) < NbInfoColonnes()) {
    const int numero = FOrdreAffichage[origine];
    FOrdreAffichage.erase(FOrdreAffichage.begin() + origine);
    FOrdreAffichage.insert(FOrdreAffichage.begin() + cible, numero);
  }
  TKrTDrawAbstractList::ColonneDeplacee(origine, cible);
}

// Replaces the number at that position, without shifting the others; a complete new order
// therefore takes a call for each position. With three columns, position 9 is taken as 3, and 0 or
// less does nothing.
void TKrTStringList::DefinirOrdreCreation(int numero, int position) {
  position = std::min(position, static_cast<int>(FOrdreCreation.size()));
  if (position >= 1) FOrdreCreation[position - 1] = numero;
}

TInfoColonne* TKrTStringList::Colonne(int numero) const {
  return numero >= 1 && numero <= NbInfoColonnes() ? FTableColonnes[numero - 1].get() : nullptr;
}

int TKrTStringList::NumeroColonneAffichee(int position) const {
  return position >= 1 && position <= NbInfoColonnes() ? FOrdreAffichage[position - 1] : -1;
}

// When a name is repeated, the column with the lowest number answers.
int TKrTStringList::NumeroColonneParNom(std::string_view nom) const {
  const auto colonne = std::ranges::find(FTableColonnes, nom, &TInfoColonne::Nom);
  return colonne == FTableColonnes.end() ? -1 : (*colonne)->Numero;
}

int TKrTStringList::PositionOrdreColonne(int numero) const {
  const auto place = std::ranges::find(FOrdreAffichage, numero);
  return place == FOrdreAffichage.end() ? -1 : static_cast<int>(place - FOrdreAffichage.begin()) + 1;
}

std::string TKrTStringList::NomColonneNumero(int numero) const { return Colonne(numero) ? Colonne(numero)->Nom : ""; }

// A number without a column is read as a grid column, so that a grid with no named columns can be
// asked too.
int TKrTStringList::LargeurColonneNumero(int numero) const {
  return Colonne(numero) ? Colonne(numero)->Largeur : GetColWidth(numero - 1);
}

void TKrTStringList::SetLargeurColonneNumero(int numero, int largeur) {
  if (TInfoColonne* colonne = Colonne(numero)) {
    if (std::exchange(colonne->Largeur, largeur) != largeur) ActualiserColonnes();
  } else if (numero >= 1 && numero <= GetColCount()) {
    SetColWidth(numero - 1, largeur);
  }
}

int TKrTStringList::LargeurColonneParNom(std::string_view nom) const {
  const TInfoColonne* colonne = Colonne(NumeroColonneParNom(nom));
  return colonne ? colonne->Largeur : GetColWidth(0);
}

void TKrTStringList::SetLargeurColonneParNom(std::string_view nom, int largeur) {
  SetLargeurColonneNumero(NumeroColonneParNom(nom), largeur);
}

std::string TKrTStringList::NomColonneALaPosition(int x) const {
  if (x < 0) return "";
  // The frame and one more pixel are taken off to reach grid coordinates. A place where no column
  // is found counts as the last displayed one.
  const int col = Geometrie().Colonnes.Chercher(0, NbInfoColonnes(), x - frameWidth() - 1);
  return NomColonneAffichee(col < 0 ? NbInfoColonnes() : col + 1);
}

int TKrTStringList::PositionColParNom(std::string_view nom) const {
  const int position = PositionOrdreColonne(NumeroColonneParNom(nom));
  // Position 3 sums grid columns 0 and 1, those before it. An unknown name gives the right end of
  // all columns.
  return 1 + frameWidth() + Geometrie().Colonnes.Etendue(0, position < 0 ? GetColCount() : position - 1);
}

int TKrTStringList::LargeurTotale() const {
  int largeur = 1 + 2 * frameWidth();
  for (int col = 0; col < GetColCount(); ++col) largeur += GetColWidth(col) + Geometrie().Colonnes.Trait;
  // The scroll bar takes its width only when there is something to scroll.
  return largeur + (verticalScrollBar()->maximum() > 0 ? verticalScrollBar()->sizeHint().width() : 0);
}

bool TKrTStringList::LaColonneAUnHint(int position) const {
  const TInfoColonne* colonne = ColonneDeGrille(position - 1);
  return colonne && !SansBlancsAutour(colonne->HintCelluleTitre()).empty();
}

void TKrTStringList::DefinirHintColonne(int position, std::string_view hint) {
  if (TInfoColonne* colonne = ColonneDeGrille(position - 1)) colonne->DefaultHintCelluleTitre = SansBlancsAutour(hint);
}

std::string TKrTStringList::TexteHintCellule(int col, int row) const {
  std::string texte = TKrTDrawAbstractList::TexteHintCellule(col, row);
  // The text of the base class comes first; the column's hint fills in when that is empty,
  // whatever the row.
  return texte.empty() && LaColonneAUnHint(col + 1) ? ColonneDeGrille(col)->HintCelluleTitre() : texte;
}

void TKrTStringList::SetAvecSurColonne(bool avec) {
  if (!avec) return DefinitionGroupeColonnes.reset();
  // Existing groups survive a second call, which AjouterColonneDansGroupeColonnes relies on as it
  // calls this for each column.
  if (!DefinitionGroupeColonnes) DefinitionGroupeColonnes.emplace();
}

void TKrTStringList::AjouterColonneDansGroupeColonnes(std::string_view colonne, Cardinal idSurColonne, int row) {
  SetAvecSurColonne(true);
  DefinitionGroupeColonnes->SetValeur(CleDeGroupe(colonne, row), idSurColonne);
}

// DefinitionGroupeColonnes must hold a value here; the callers see to it.
Cardinal TKrTStringList::GroupeDe(std::string_view colonne, int row) const {
  return DefinitionGroupeColonnes->GetValeur(CleDeGroupe(colonne, row));
}

Cardinal TKrTStringList::CalcRectPeintureTitre(std::string_view colonne, int position, TRect& rect, int row) const {
  if (!DefinitionGroupeColonnes) return 0;
  if (const Cardinal groupe = GroupeDe(colonne, row); groupe != 0) {
    const auto duGroupe = [&](int col) {
      return ColonneDeGrille(col) && GroupeDe(ColonneDeGrille(col)->Nom, row) == groupe;
    };
    // Positions count from 1 and grid columns from 0: the title's own column is position - 1, its
    // neighbours position - 2 and position. For position 2, grouped with position 3 only, Right
    // grows by the step of grid column 2. Past either end there is no column, which stops the
    // loops.
    for (int col = position - 2; duGroupe(col); --col) rect.Left -= Geometrie().Colonnes.Pas(col);
    for (int col = position; duGroupe(col); ++col) rect.Right += Geometrie().Colonnes.Pas(col);
    return groupe;
  }
  // A column grouped on another title row keeps its own cell here, since growing would cover that
  // group's title.
  for (int autre = 0; autre < NombreLignesDeTitre(); ++autre) {
    if (GroupeDe(colonne, autre) != 0) return 0;
  }
  // On row 1 of three title rows, Top rises by row 0 and Bottom goes down by row 2.
  rect.Top -= Geometrie().Lignes.Etendue(0, row);
  rect.Bottom += Geometrie().Lignes.Etendue(row + 1, NombreLignesDeTitre());
  return 0;
}

void TKrTStringList::DessinerCelluleListe(int col, int row, TListKrTDrawState etat, TRect& rect) {
  try {
    if (TInfoColonne* colonne = ColonneDeGrille(col)) {
      if (row >= GetFixedRows()) {
        // The base class draws after the column, in the same rectangle and even where no column
        // exists.
        colonne->DessinerCellule(col, row, rect, etat);
      } else if (EstLigneDeCreation(row)) {
        DessinerCreation(*colonne, col, row, etat, rect);
      } else {
        colonne->DessinerCelluleTitre(col, row, rect, etat);
      }
    }
    TKrTDrawAbstractList::DessinerCelluleListe(col, row, etat, rect);
  } catch (const EExceptionArticleInexistant&) {
    Canvas().FillRect(rect);  // deleted, and its owner has not been told yet
  }
}

void TKrTStringList::DessinerCreation(TInfoColonne& colonne, int col, int row, TListKrTDrawState etat,
                                      const TRect& rect) {
  // The first column gives up room for an image on the left, the last scrolling one on the right;
  // a place of 0 means no image. The entry cell is drawn in what remains.
  const int aGauche = col == 0 ? PlaceImageDeCreation(false) : 0;
  const int aDroite = col == Geometrie().Colonnes.FinDefilants() - 1 ? PlaceImageDeCreation(true) : 0;
  TRect reste{rect.Left + aGauche, rect.Top, rect.Right - aDroite, rect.Bottom};
  colonne.DessinerCelluleCreation(col, row, reste, etat);
  const auto dessiner = [&](bool droite) {
    const QImage& image = ImageDeCreation(droite);
    const QSize taille = image.deviceIndependentSize().toSize();
    // Each image stands one pixel away from the text: with Left 0, 20 pixels reserved and an image
    // 16 wide, x is 3. The size is in device-independent pixels, so a high-density image is not
    // placed as if it were larger.
    const int x = droite ? rect.Right - aDroite + 1 : rect.Left + aGauche - taille.width() - 1;
    Canvas().Draw(x, rect.Top + (rect.Height() - taille.height()) / 2, image);
  };
  if (aGauche > 0) dessiner(false);
  if (aDroite > 0) dessiner(true);
}
