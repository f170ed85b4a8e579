#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "controles/liste/abstract_list.h"
#include "controles/liste/colonnes.h"
#include "types/collections/association.h"

// The list of the windows: named columns that draw and edit their own cells.
//
//   liste.AdopterLeSkin();
//   liste.DefinirColonne({.Nom = "nom", .Largeur = 200, .ProcedureDrawCellTitre = TitreDeColonne("Nom"),
//                         .ProcedureDrawCell = CelluleDeTexte([&](Cardinal ligne) { return noms[ligne - 1]; })});
//   liste.InitialiserNombreLignes(noms.size());
//
// A column has a number, from 1 in the order of definition, and a position, from 1 as they are displayed; its column
// in the grid is that position less 1. What matches no column answers -1, false or an empty text.
class TKrTStringList : public TKrTDrawAbstractList {
 public:
  using TKrTDrawAbstractList::TKrTDrawAbstractList;

  // The step to the next cell: in creation along the creation order, in modification by positions and rows.
  std::function<void(TListCoord cellule, TypeToucheDeValidation toucheFinale, TListCoord& offsetSuivant)>
      SurContinuerEdition;
  std::function<bool()> SurTerminerCreation;  // a new row has been entered: does another follow? Yes without a handler
  TNotifyEvent SurTerminerEdition;            // the walk has ended, however
  std::function<void(int numero)> SurTailleColonneChangee;

  // An empty or repeated name is told in a box, and taken. The last two answer the column's number.
  std::shared_ptr<TInfoColonneCallbacks> CreerColonne(DefinitionColonne definition) const;
  int AjouterColonne(std::shared_ptr<TInfoColonne> colonne);
  int DefinirColonne(DefinitionColonne definition) { return AjouterColonne(CreerColonne(std::move(definition))); }
  bool SupprimerColonne(int numero);
  void SupprimerColonnes();
  void ActualiserColonnes();  // after changing a column's Largeur
  void DefinirOrdreCreation(int numero, int position);

  int NbInfoColonnes() const { return static_cast<int>(FTableColonnes.size()); }
  TInfoColonne* Colonne(int numero) const;  // null when there is none
  int NumeroColonneAffichee(int position) const;
  int NumeroColonneOrdre(int position) const { return NumeroColonneAffichee(position); }  // no column is ever hidden
  int NumeroColonneParNom(std::string_view nom) const;
  int PositionOrdreColonne(int numero) const;
  std::string NomColonneNumero(int numero) const;
  std::string NomColonneAffichee(int position) const { return NomColonneNumero(NumeroColonneAffichee(position)); }
  bool ColonneAffichee(int numero) const { return Colonne(numero) != nullptr; }
  bool ColonneAfficheeParNom(std::string_view nom) const { return NumeroColonneParNom(nom) > 0; }

  int LargeurColonneNumero(int numero) const;
  void SetLargeurColonneNumero(int numero, int largeur);
  int LargeurColonneParNom(std::string_view nom) const;
  void SetLargeurColonneParNom(std::string_view nom, int largeur);
  // In pixels from the outer edge of the list, as if it were not scrolled.
  std::string NomColonneALaPosition(int x) const;
  int PositionColParNom(std::string_view nom) const;
  int LargeurTotale() const;  // at which the list shows all its columns

  bool LaColonneAUnHint(int position) const;
  void DefinirHintColonne(int position, std::string_view hint);
  std::string TexteHintCellule(int col, int row) const override;

  // Titles over several columns. The rectangle of a title grows over its group, whose number is answered; that of a
  // column which is in no group grows over all the title rows.
  std::optional<TAssociationStringCardinal> DefinitionGroupeColonnes;
  bool GetAvecSurColonne() const { return DefinitionGroupeColonnes.has_value(); }
  void SetAvecSurColonne(bool avec);
  void AjouterColonneDansGroupeColonnes(std::string_view colonne, Cardinal idSurColonne, int row);
  Cardinal CalcRectPeintureTitre(std::string_view colonne, int position, TRect& rect, int row) const;

 protected:
  void DessinerCelluleListe(int col, int row, TListKrTDrawState etat, TRect& rect) override;
  void ColonneDeplacee(int origine, int cible) override;
  void LargeursColonnesChangees() override;
  void ParcourirCreation(TListCoord cellule) override;
  void ParcourirModification(TListCoord cellule, bool auPlusProche) override;

 private:
  TInfoColonne* ColonneDeGrille(int col) const { return Colonne(NumeroColonneAffichee(col + 1)); }
  Cardinal GroupeDe(std::string_view colonne, int row) const;
  void DessinerCreation(TInfoColonne& colonne, int col, int row, TListKrTDrawState etat, const TRect& rect);
  // edition.cpp
  bool EstColonneEditable(int col) const;
  int ColonneEditableDepuis(int col, int sens) const;
  bool Saisir(TListCoord cellule, TypeToucheDeValidation& toucheFinale);
  bool SaisirNouvelleLigne();
  TListCoord ContinuerEdition(TListCoord cellule, TypeToucheDeValidation toucheFinale) const;
  std::optional<TListCoord> CelluleSuivante(TListCoord cellule, TypeToucheDeValidation toucheFinale) const;

  std::vector<std::shared_ptr<TInfoColonne>> FTableColonnes;
  std::vector<int> FOrdreAffichage;  // these two hold numbers
  std::vector<int> FOrdreCreation;
  bool FOnActualise = false;
};
