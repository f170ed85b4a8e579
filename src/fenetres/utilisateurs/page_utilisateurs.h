#pragma once

#include "controles/champs/combo.h"
#include "fenetres/utilisateurs/page_de_comptes.h"

// The users, each with his group on one profile.
class PageUtilisateurs : public PageDeComptes {
 public:
  explicit PageUtilisateurs(Poste& poste);

 private:
  DefinitionListe Definir();
  void ListerProfils();
  Cardinal NumeroProfil() const { return FComptes.ProfilServeur.IdentEnNumero(FProfils->currentData().toUInt()); }
  std::string NomDuGroupe(Cardinal ident) const;
  void ChoisirGroupe(Cardinal ident, TListCoord cellule);
  void Affecter(Cardinal identUtilisateur, Cardinal identGroupe);  // 0: to none
  IssueCreation Creer(const std::string& nom, const std::string& code);
  void Supprimer(Cardinal ident);

  const TXiUtilisateur& FUtilisateurs = FComptes.Utilisateur;
  TQobsSkinComboBox* const FProfils = new TQobsSkinComboBox;
};
