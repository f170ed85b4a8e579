#pragma once

#include <functional>
#include <string>

#include "controles/liste/types_liste.h"
#include "controles/socle/conversions.h"

class TKrTStringList;

// Draws on `liste.Canvas()`, whose brush and font are those of the cell.
using TKrTDrawCellProc = std::function<void(TKrTStringList& liste, int col, int row, TRect& rect, TListKrTDrawState)>;
// Makes the entry (see saisie.h), tells the key that ended it, and clears `continuerEdition` to end the walk.
using TKrTEditCellProc = std::function<void(TKrTStringList& liste, int col, int row,
                                            TypeToucheDeValidation& toucheFinale, bool& continuerEdition)>;

// The usual drawings: a bold title, and the text of a data row (numbered from 1; 0 is the creation row).
TKrTDrawCellProc TitreDeColonne(std::string titre, Qt::AlignmentFlag alignement = Qt::AlignLeft);
TKrTDrawCellProc CelluleDeTexte(std::function<std::string(Cardinal ligne)> texte,
                                Qt::AlignmentFlag alignement = Qt::AlignLeft);

class TInfoColonne {
 public:
  TInfoColonne(std::string nom, int largeur, std::string hint = {}, int largeurMM = 0)
      : Nom(std::move(nom)), Largeur(largeur), LargeurMM(largeurMM), DefaultHintCelluleTitre(std::move(hint)) {}
  virtual ~TInfoColonne() = default;

  std::string Nom;
  int Largeur;
  int LargeurMM;  // 0 once the user has resized it
  std::string DefaultHintCelluleTitre;
  bool Autorisee = true;
  bool Editable = true;
  TKrTStringList* KrtStringList = nullptr;  // these two are given by the list
  int Numero = 0;

  virtual std::string HintCelluleTitre() const { return DefaultHintCelluleTitre; }
  virtual void DessinerCellule(int /*col*/, int /*row*/, TRect&, TListKrTDrawState) {}
  virtual void DessinerCelluleTitre(int /*col*/, int /*row*/, TRect&, TListKrTDrawState) {}
  virtual void DessinerCelluleCreation(int /*col*/, int /*row*/, TRect&, TListKrTDrawState) {}
  virtual void AppliquerProcedureEdition(int /*col*/, int /*row*/, TypeToucheDeValidation&, bool& /*continuer*/) {}
  virtual bool EditableAvecProcedureEdition() const { return Editable; }
};

// A column as DefinirColonne takes it; any procedure may be missing.
struct DefinitionColonne {
  std::string Nom;
  int Largeur = 64;
  TKrTDrawCellProc ProcedureDrawCellTitre;
  TKrTDrawCellProc ProcedureDrawCellCreation;
  TKrTDrawCellProc ProcedureDrawCell;
  TKrTEditCellProc ProcedureEdition;
  std::string HintCelluleTitre;
  int LargeurMM = 0;
};

class TInfoColonneCallbacks : public TInfoColonne {
 public:
  explicit TInfoColonneCallbacks(DefinitionColonne definition);

  TKrTDrawCellProc ProcedureDrawCellTitre;
  TKrTDrawCellProc ProcedureDrawCellCreation;
  TKrTDrawCellProc ProcedureDrawCell;
  TKrTEditCellProc ProcedureEdition;
  bool AvecProcedureEdition() const { return ProcedureEdition != nullptr; }

  void DessinerCellule(int col, int row, TRect& rect, TListKrTDrawState etat) override;
  void DessinerCelluleTitre(int col, int row, TRect& rect, TListKrTDrawState etat) override;
  void DessinerCelluleCreation(int col, int row, TRect& rect, TListKrTDrawState etat) override;
  void AppliquerProcedureEdition(int col, int row, TypeToucheDeValidation& toucheFinale, bool& continuer) override;
  bool EditableAvecProcedureEdition() const override { return Editable && AvecProcedureEdition(); }
};
