/*
 * Describes the partitions of a class, with their name, their colour and the state of their
 * display. A partition is found by class and name, with or without its extracted state.
 */
#pragma once

#include "domaine/table.h"
#include "types/graphisme/couleurs.h"

struct TypePartition {
  Cardinal Ident = 0;
  std::string Nom;
  Cardinal NumeroClasse = 0;
  TColor CouleurParties = 0;
  bool EstExtrait = false, EstDeployee = false;  // of the display
};

// The ways in which a class is divided into parts.
class TXiPartition : public TXiCX<TypePartition> {
 public:
  explicit TXiPartition(TBaseXiCX& base);

  Cardinal NumeroArticleDeClasseEtNom(Cardinal classe, std::string_view nom) const {
    return FIndexParClasseEtNom.Trouver(classe, nom);
  }
  // Finds nothing if the partition exists but its EstExtrait differs from the one asked for.
  Cardinal NumeroArticleDEstExtraitClasseEtNom(bool estExtrait, Cardinal classe, std::string_view nom) const {
    return FIndexParEstExtraitClasseEtNom.Trouver(estExtrait, classe, nom);
  }
  TCardinalDynArray NumerosArticlesDeClasseNumero(Cardinal classe) const { return FIndexParClasseEtNom.Lister(classe); }
  bool LaPartitionEstDeployee(Cardinal numero) const;  // false for no partition

  // A name is unique within its class, so two classes may each have a partition of that name. The
  // class comes first so that it can be searched alone.
  IndexUnique<&R::NumeroClasse, &R::Nom> FIndexParClasseEtNom{*this};
  IndexUnique<&R::EstExtrait, &R::NumeroClasse, &R::Nom> FIndexParEstExtraitClasseEtNom{*this};

 protected:
  void ApresLecture(R& partition, ContexteLecture& contexte) const override;
};
