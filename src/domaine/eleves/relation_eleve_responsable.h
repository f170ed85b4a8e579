/*
 * Links students to their guardians and lets callers walk the link from either end. The lookups by
 * student or guardian use the three indexes, whose key order decides how the results are sorted.
 * Some methods give the numbers of the links, others those of the people.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationEleveResponsable {
  Cardinal Ident = 0;
  Cardinal NumeroEleve = 0, NumeroResponsable = 0;
  Cardinal Niveau = 0;  // the rank among the guardians of the student
  Cardinal NumeroLienParente = 0;
  bool DestinataireBulletin = false, DestinataireCourrier = false;  // what the guardian receives about the student
};

class TXiRelationEleveResponsable : public TXiCX<TypeRelationEleveResponsable> {
 public:
  explicit TXiRelationEleveResponsable(TBaseXiCX& base);

  Cardinal NumeroArticleDEleveEtResponsable(Cardinal eleve, Cardinal responsable) const {
    return FIndexParEleveEtResponsable.Trouver(eleve, responsable);
  }
  Cardinal NumeroArticleDEleveEtNiveau(Cardinal eleve, Cardinal niveau) const {
    return FIndexParEleveEtNiveau.Trouver(eleve, niveau);
  }
  TCardinalDynArray NumerosArticlesDEleveNumero(Cardinal eleve) const {
    // Fixing the student, the first key, leaves the links sorted by Niveau, the second.
    return FIndexParEleveEtNiveau.Lister(eleve);
  }  // by rank
  TCardinalDynArray NumerosArticlesDeResponsableNumero(Cardinal responsable) const {
    return FIndexParResponsableEtEleve.Lister(responsable);
  }
  TCardinalDynArray NumerosArticlesDeLienParenteNumero(Cardinal lien) const {
    // No index has this field as a key, so the links are compared by value.
    return Filtrer(&R::NumeroLienParente, lien);
  }

  // The people at the other end, ascending.
  TCardinalDynArray NumerosResponsablesDEleveNumero(Cardinal eleve) const {
    // Uses this index and not the one by rank, as its second key puts the guardians in ascending
    // order.
    return FIndexParEleveEtResponsable.Extraire(&R::NumeroResponsable, eleve);
  }
  TCardinalDynArray NumerosElevesDeResponsableNumero(Cardinal responsable) const {
    return FIndexParResponsableEtEleve.Extraire(&R::NumeroEleve, responsable);
  }

  // A guardian is linked to a given student at most once.
  IndexUnique<&R::NumeroEleve, &R::NumeroResponsable> FIndexParEleveEtResponsable{*this};
  IndexMultiple<&R::NumeroResponsable, &R::NumeroEleve> FIndexParResponsableEtEleve{*this};
  // Two guardians of one student do not share a rank here, so a rank leads to at most one link.
  IndexUnique<&R::NumeroEleve, &R::Niveau> FIndexParEleveEtNiveau{*this};
};
