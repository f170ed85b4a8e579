#pragma once

#include "domaine/table.h"
#include "types/graphisme/couleurs.h"

// A subject that is taught.
struct TypeMatiere {
  Cardinal Ident = 0;
  std::string CodeMatiere, Identifiant, Libelle, NomComplet;
  TColor CouleurMatiere = 0x808080;
  Cardinal CoeffCCCA = 0;
  Cardinal MaxHeuresJour = 0, MaxHeuresHebdo = 0;  // in places of the grid
  bool EstPublie = true;
  bool NonImprimable = false;
  Cardinal Proprietaire = 0;
};

// What a text says of a subject.
struct TypePartiesMatiere {
  bool Code = false, Libelle = false, NomComplet = false;
};

class TXiMatiere : public TXiCX<TypeMatiere> {
 public:
  explicit TXiMatiere(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelleEtCodeMatiere(std::string_view libelle, std::string_view code) const {
    return FIndexParLibelleEtCodeMatiere.Trouver(libelle, code);
  }
  TCardinalDynArray NumerosArticlesDeProprietaireNumero(Cardinal copieUtilisateur) const {
    return FIndexParProprietaireEtLibelleEtCode.Lister(copieUtilisateur);
  }

  // "MATH - Mathématiques". The label stands there too when nothing else would; empty for no subject.
  std::string StrMatiereNumero(Cardinal numero, TypePartiesMatiere parties, std::string_view separateur) const;

  Cardinal NumeroParDefaut() const override { return FNumeroArticleVide; }
  bool EstSupprimable(Cardinal numero) const override { return numero != FNumeroArticleVide; }
  bool EstModifiable(Cardinal numero) const override { return EstSupprimable(numero); }

  void InitialiserArticle(R& matiere) const override;

  NombreSuivi FNumeroArticleVide{*this};  // the subject without label and code, for courses that have none

  IndexUnique<&R::Libelle, &R::CodeMatiere> FIndexParLibelleEtCodeMatiere{*this};
  IndexMultiple<&R::CodeMatiere, &R::Libelle> FIndexParCodeMatiereEtLibelle{*this};
  IndexMultiple<&R::NomComplet, &R::Libelle, &R::CodeMatiere> FIndexParNomComplet{*this};
  IndexMultiple<&R::Identifiant> FIndexParIdentifiant{*this};
  IndexMultiple<&R::Proprietaire, &R::Libelle, &R::CodeMatiere> FIndexParProprietaireEtLibelleEtCode{*this};
  IndexMultiple<&R::CouleurMatiere, &R::Libelle, &R::CodeMatiere> FIndexParCouleurEtNom{*this};

 protected:
  void ApresLecture(R& matiere, ContexteLecture& contexte) const override;
};
