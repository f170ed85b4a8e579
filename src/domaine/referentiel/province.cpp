/*
 * Describes how provinces are stored, from 8.0.5 on and so without older layouts, and lists them
 * for a choice by walking the index of names.
 */
#include "domaine/referentiel/province.h"

TXiProvince::TXiProvince(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProvince", "PROVINCE")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom)
                      .fichier(".PRV")
                      .existeDepuis({8, 0, 5})) {}

std::vector<std::pair<std::string, Cardinal>> TXiProvince::RemplirProvinces() const {
  std::vector<std::pair<std::string, Cardinal>> textes = {{"", 0}};
  for (const Cardinal numero : FIndexParNom.NumerosArticles()) textes.emplace_back(Get(numero).Nom, numero);
  return textes;
}
