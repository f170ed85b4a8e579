#pragma once

#include "domaine/table.h"
#include "types/semaines/valeurs_par_semaine.h"

struct TypeQuotitesProfesseur {
  Cardinal Ident = 0, NumeroProfesseur = 0;
  TFixedArrayOfValeurHebdomadaire Quotites;
};

// What a teacher owes in each week of the year; at most one article for each teacher.
class TXiQuotitesProfesseur : public TXiCX<TypeQuotitesProfesseur> {
 public:
  explicit TXiQuotitesProfesseur(TBaseXiCX& base);

  Cardinal NumeroArticleDeProfesseurNumero(Cardinal professeur) const {
    return FIndexParProfesseur.Trouver(professeur);
  }
  TCardinalDynArray NumerosArticlesDeProfesseurNumero(Cardinal professeur) const {
    return FIndexParProfesseur.Lister(professeur);
  }
  // A new article for that teacher, or for none with 0: his service, or that of the default status, in equal parts.
  void InitialiserPourProfesseur(Cardinal professeur, R& quotites) const;

  IndexUnique<&R::NumeroProfesseur> FIndexParProfesseur{*this};

 protected:
  void ApresLecture(R& quotites, ContexteLecture& contexte) const override;
};
