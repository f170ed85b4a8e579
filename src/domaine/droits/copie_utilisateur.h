#pragma once

#include "domaine/table.h"

// A user as the timetable names him: the user base is another file, with numbers of its own.
struct TypeCopieUtilisateur {
  Cardinal Ident = 0;
  Cardinal NoOriginal = 0;  // his number in the user base
  std::string Nom;
  Cardinal NoCopieGroupe = 0;
};

class TXiCopieUtilisateur : public TXiCX<TypeCopieUtilisateur> {
 public:
  explicit TXiCopieUtilisateur(TBaseXiCX& base);

  // 0 when there is none, and for 0 or an empty name.
  Cardinal GetCopieUtilisateurDeNoOriginal(Cardinal original) const {
    return original ? FIndexParOriginal.Trouver(original) : 0;
  }
  Cardinal GetCopieUtilisateurDeNom(std::string_view nom) const { return nom.empty() ? 0 : FIndexParNom.Trouver(nom); }
  Cardinal GetCopieUtilisateurDUtilisateurConnecte() const {
    return FUtilisateurConnecte ? GetCopieUtilisateurDeNoOriginal(FUtilisateurConnecte()) : 0;
  }
  TCardinalDynArray NumerosArticlesDeNoCopieGroupe(Cardinal copieGroupe) const {
    return FIndexParNoCopieGroupe.Lister(copieGroupe);
  }

  // The user who works with this program: his number in the user base, 0 for nobody.
  void SetUtilisateurConnecte(std::function<Cardinal()> numero) { FUtilisateurConnecte = std::move(numero); }

  // Bases below 7.0.99 name users where later ones refer to their copies. 0 for an empty name.
  Cardinal TrouverOuCreerCopieUtilisateur(std::string_view nom);
  Cardinal CopieUtilisateurDeNomStocke(std::string_view octets);  // a short text in code page 1252
  Cardinal CopieUtilisateurDeLoginCrypte(std::string_view octets);
  // Such a name in an older layout: {4, base.CopieUtilisateur.ParNom(&R::Proprietaire)}, 36 bytes for a login.
  template <typename T>
  auto ParNom(Cardinal T::*champ) {
    return [this, champ](T& article, std::string_view octets, ContexteLecture&) {
      article.*champ = CopieUtilisateurDeNomStocke(octets);
    };
  }
  template <typename T>
  auto ParLogin(Cardinal T::*champ) {
    return [this, champ](T& article, std::string_view octets, ContexteLecture&) {
      article.*champ = CopieUtilisateurDeLoginCrypte(octets);
    };
  }

  IndexMultiple<&R::Nom> FIndexParNom{*this};
  IndexMultiple<&R::NoOriginal> FIndexParOriginal{*this};
  IndexMultiple<&R::NoCopieGroupe> FIndexParNoCopieGroupe{*this};

 private:
  std::function<Cardinal()> FUtilisateurConnecte;
};
