#pragma once

#include "domaine/table.h"

// A group of users as the timetable names it: see TypeCopieUtilisateur.
struct TypeCopieGroupeUtilisateur {
  Cardinal Ident = 0;
  Cardinal NoOriginal = 0;  // its number in the user base
  std::string Nom;
};

class TXiCopieGroupeUtilisateur : public TXiCX<TypeCopieGroupeUtilisateur> {
 public:
  explicit TXiCopieGroupeUtilisateur(TBaseXiCX& base);

  Cardinal GetCopieGroupeUtilisateurDeNoOriginal(Cardinal original) const {
    return FIndexParOriginal.Trouver(original);
  }
  Cardinal GetCopieGroupeUtilisateurDeNom(std::string_view nom) const {
    return nom.empty() ? 0 : FIndexParNom.Trouver(nom);
  }
  // For bases below 7.0.99, which name groups. 0 for an empty name.
  Cardinal TrouverOuCreerCopieGroupeUtilisateur(std::string_view nom);

  IndexMultiple<&R::Nom> FIndexParNom{*this};
  IndexMultiple<&R::NoOriginal> FIndexParOriginal{*this};
};
