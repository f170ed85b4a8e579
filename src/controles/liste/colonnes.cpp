#include "controles/liste/colonnes.h"

#include "controles/liste/string_list.h"
#include "controles/liste/texte_cellule.h"

namespace {

void EcrireDansCellule(TCanvas& canvas, const TRect& rect, std::string_view texte, Qt::AlignmentFlag alignement) {
  const TRect dedans{rect.Left + kMargeCellule, rect.Top, rect.Right - kMargeCellule, rect.Bottom};
  DessinerTexteDansRect(canvas, dedans, texte, alignement | Qt::AlignVCenter);
}

}  // namespace

TKrTDrawCellProc TitreDeColonne(std::string titre, Qt::AlignmentFlag alignement) {
  return [titre = std::move(titre), alignement](TKrTStringList& liste, int, int, TRect& rect, TListKrTDrawState) {
    liste.Canvas().Font.Style = kGras;
    EcrireDansCellule(liste.Canvas(), rect, titre, alignement);
  };
}

TKrTDrawCellProc CelluleDeTexte(std::function<std::string(Cardinal)> texte, Qt::AlignmentFlag alignement) {
  return [texte = std::move(texte), alignement](TKrTStringList& liste, int, int row, TRect& rect, TListKrTDrawState) {
    EcrireDansCellule(liste.Canvas(), rect, texte(liste.NumeroDeLigne(row)), alignement);
  };
}

TInfoColonneCallbacks::TInfoColonneCallbacks(DefinitionColonne definition)
    : TInfoColonne(std::move(definition.Nom), definition.Largeur, std::move(definition.HintCelluleTitre),
                   definition.LargeurMM),
      ProcedureDrawCellTitre(std::move(definition.ProcedureDrawCellTitre)),
      ProcedureDrawCellCreation(std::move(definition.ProcedureDrawCellCreation)),
      ProcedureDrawCell(std::move(definition.ProcedureDrawCell)),
      ProcedureEdition(std::move(definition.ProcedureEdition)) {}

void TInfoColonneCallbacks::DessinerCellule(int col, int row, TRect& rect, TListKrTDrawState etat) {
  if (ProcedureDrawCell) ProcedureDrawCell(*KrtStringList, col, row, rect, etat);
}

void TInfoColonneCallbacks::DessinerCelluleTitre(int col, int row, TRect& rect, TListKrTDrawState etat) {
  if (ProcedureDrawCellTitre) ProcedureDrawCellTitre(*KrtStringList, col, row, rect, etat);
}

void TInfoColonneCallbacks::DessinerCelluleCreation(int col, int row, TRect& rect, TListKrTDrawState etat) {
  if (ProcedureDrawCellCreation) ProcedureDrawCellCreation(*KrtStringList, col, row, rect, etat);
}

void TInfoColonneCallbacks::AppliquerProcedureEdition(int col, int row, TypeToucheDeValidation& toucheFinale,
                                                      bool& continuer) {
  Declencher(ProcedureEdition, *KrtStringList, col, row, toucheFinale, continuer);
}
