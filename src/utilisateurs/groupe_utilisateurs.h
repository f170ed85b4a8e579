#pragma once

#include "utilisateurs/droits.h"
#include "utilisateurs/table_fusionnable.h"

struct TypeGroupeUtilisateurs {
  Cardinal Ident = 0;
  std::string Nom;
  TypeGenreAutorisation Autorisations = GA_Modif;
  Octets Droits;  // see TableauEnEnsembleDroits
  bool DeconnexionAuto = false;
  Cardinal DelaiDeconnexion = 900;  // seconds without activity
  bool Synchronise = true;
};

class TXiGroupeUtilisateurs : public TXiFusionnable<TypeGroupeUtilisateurs> {
 public:
  TXiGroupeUtilisateurs();

  void Assign(const TXiGroupeUtilisateurs& autre);
  bool EstSuperGroupe(Cardinal numero) const { return Get(numero).Autorisations == GA_Admin; }
  Cardinal NumeroDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }

  NombreSuivi FNumeroGroupeAdministration{*this};
  IndexUnique<&R::Nom> FIndexParNom{*this};
  IndexMultiple<&R::Autorisations> FIndexParAutorisations{*this};

 private:
  void ApresLecture(R&, ContexteLecture& contexte) const override;
};
