#pragma once

#include "domaine/table.h"

// A course of study; or a module, a block of teaching that several of them may share.
struct TypeCursus {
  Cardinal Ident = 0;
  std::string Libelle, Code;
  Cardinal Proprietaire = 0;  // a user copy
};

// What the tables of both have in common.
class TXiCursusOuModule : public TXiCX<TypeCursus> {
 public:
  Cardinal NumeroArticleDeLibelleEtCode(std::string_view libelle, std::string_view code) const {
    return FIndexParLibelleEtCode.Trouver(libelle, code);
  }
  TCardinalDynArray NumerosArticlesDeProprietaireNumero(Cardinal copie) const {
    return FIndexParProprietaire.Lister(copie);
  }

  void InitialiserArticle(R& article) const override;

  IndexUnique<&R::Libelle, &R::Code> FIndexParLibelleEtCode{*this};
  IndexMultiple<&R::Code, &R::Libelle> FIndexParCodeEtLibelle{*this};
  IndexMultiple<&R::Proprietaire> FIndexParProprietaire{*this};

 protected:
  // `declaration` gives the names. Bases below 7.0.99 end their articles with so many bytes that nobody needs.
  TXiCursusOuModule(TBaseXiCX& base, const Declare<TypeCursus>& declaration, Cardinal anciensOctets);
};

class TXiCursus : public TXiCursusOuModule {
 public:
  explicit TXiCursus(TBaseXiCX& base);
};
