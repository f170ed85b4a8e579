#pragma once

#include "fenetres/utilisateurs/libelles_droits.h"
#include "fenetres/utilisateurs/page_de_comptes.h"

// The groups of users, and the rights of the one that is selected.
class TFicheProfilsUtilisateurs : public PageDeComptes {
 public:
  explicit TFicheProfilsUtilisateurs(Poste& poste);

 private:
  struct Rubrique {
    QLabel* Titre;
    std::vector<std::pair<TypeDroit, TQoSkinCheckBox*>> Cases;
  };

  DefinitionListe Definir();
  const TypeGroupeUtilisateurs* Groupe(Cardinal ident) const { return FGroupes.TryGet(FGroupes.IdentEnNumero(ident)); }
  std::optional<Cardinal> Creer(const std::string& nom);
  void ChoisirAcces(Cardinal ident, TListCoord cellule);
  void SaisirDelai(Cardinal ident, TListCoord cellule);
  void Supprimer(Cardinal ident);

  QWidget* CreerDroits();
  void MontrerDroits();
  void ChangerDroit(TypeDroit droit, bool donne);

  const TXiGroupeUtilisateurs& FGroupes = FComptes.GroupeUtilisateurs;
  QLabel* const FNoteDroits = Note();
  std::vector<Rubrique> FRubriques;
};
