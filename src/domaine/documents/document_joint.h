#pragma once

#include "domaine/table.h"

// A document that a teacher attaches to what he teaches.
struct TypeDocumentJoint {
  Cardinal Ident = 0;
  Cardinal NumeroProfesseur = 0;
  Cardinal NumeroFichierExterne = 0;
  std::string PathOriginalSurClient;  // where it came from: a path of another machine
};

class TXiDocumentJoint : public TXiCX<TypeDocumentJoint> {
 public:
  explicit TXiDocumentJoint(TBaseXiCX& base);

  TCardinalDynArray NumerosArticlesDeProfesseurNumero(Cardinal professeur) const {
    return FIndexParProfesseur.Lister(professeur);
  }
  TCardinalDynArray NumerosArticlesDeFichierExterneNumero(Cardinal fichier) const {
    return Filtrer(&R::NumeroFichierExterne, fichier);
  }

  // What the external file of that name is called in the documents of the teacher, who must exist.
  std::string MakePathRelatifFichier(Cardinal professeur, std::string_view nomFichier) const;

  IndexMultiple<&R::NumeroProfesseur> FIndexParProfesseur{*this};
};
