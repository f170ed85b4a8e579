/*
 * Lists the fields that make up an address and a mobile number, with no table name or file, and
 * strips the plus signs before a dialling code.
 */
#include "domaine/referentiel/adresse.h"

Declare<TypeAdresse> DeclareAdresse() {
  using R = TypeAdresse;
  return Declare<R>()
      .champ("Adresse1", &R::Adresse1)
      .champ("Adresse2", &R::Adresse2)
      .champ("Adresse3", &R::Adresse3)
      .champ("Adresse4", &R::Adresse4)
      .champ("CodePostal", &R::CodePostal)
      .ref("Ville", &R::Ville, "TXiLieu", Nul::Autorise, kMuette)
      .ref("NumeroPays", &R::NumeroPays, "TXiPays", Nul::Autorise, kMuette)
      .ref("NumeroProvince", &R::NumeroProvince, "TXiProvince", Nul::Autorise, kMuette);
}

Declare<TypeTelephonePortable> DeclareTelephonePortable() {
  using R = TypeTelephonePortable;
  return Declare<R>().champ("Indicatif", &R::Indicatif).champ("Numero", &R::Numero);
}

// Takes off each leading plus, so "+33" and "++33" both give "33"; an empty text or one made of
// plus signs gives an empty text.
std::string IndicatifSansPlus(std::string_view indicatif) {
  while (indicatif.starts_with('+')) indicatif.remove_prefix(1);
  return std::string(indicatif);
}
