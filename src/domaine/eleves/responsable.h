/*
 * Keeps the guardians' records and answers lookups on them with article numbers. Searches by
 * identity, town or country go through the three indexes declared at the end of the table class,
 * each bound to the table itself. Searches by civility, province, profession or situation filter
 * the records instead, and need no index to be declared.
 */
#pragma once

#include "domaine/referentiel/adresse.h"
#include "domaine/table.h"

// A guardian of students: a parent, as a rule.
struct TypeResponsable {
  Cardinal Ident = 0;
  std::string Nom, Prenoms;
  TypeAdresse Adresse;
  std::string EMail;
  bool EMailModifier = false;
  Cardinal NumeroSituation = 0, NumeroCivilite = 0;
  std::string TelephoneFixe;
  bool PortableModifie = false;
  TypeTelephonePortable TelephonePortable;
  std::string TelephoneBureau;
  bool SMSAutorise = false;
  bool DestinataireEnvoiInfo = false;  // of letters and e-mails
  Cardinal NumeroProfession = 0;
};

class TXiResponsable : public TXiCX<TypeResponsable> {
 public:
  explicit TXiResponsable(TBaseXiCX& base);

  // The four values form one key: two guardians with the same names and first address line but
  // different civilities are distinct records.
  Cardinal NumeroArticleDeNomPrenomAdresseEtCivilite(std::string_view nom, std::string_view prenoms,
                                                     std::string_view adresse1, Cardinal civilite) const {
    return FIndexParNomPrenomAdresseEtCivilite.Trouver(nom, prenoms, adresse1, civilite);
  }

  // Ascending.
  TCardinalDynArray NumerosArticlesDeCiviliteNumero(Cardinal civilite) const {
    return Filtrer(&R::NumeroCivilite, civilite);
  }
  TCardinalDynArray NumerosArticlesDeVilleAdresseNumero(Cardinal ville) const { return FIndexParVille.Lister(ville); }
  TCardinalDynArray NumerosArticlesDePaysAdresseNumero(Cardinal pays) const { return FIndexParPays.Lister(pays); }
  TCardinalDynArray NumerosArticlesDeProvinceAdresseNumero(Cardinal province) const {
    // The province lies inside the nested address, hence a predicate where the other filters pass
    // a plain member pointer.
    return Filtrer([province](const R& r) { return r.Adresse.NumeroProvince == province; });
  }
  TCardinalDynArray NumerosArticlesDeProfessionNumero(Cardinal profession) const {
    return Filtrer(&R::NumeroProfession, profession);
  }
  TCardinalDynArray NumerosArticlesDeSituationNumero(Cardinal situation) const {
    return Filtrer(&R::NumeroSituation, situation);
  }

  // Whether one of these guardians at least can be told of an absence: by letter or else by SMS, and by e-mail.
  bool AuMoinsUnResponsableDestinataireDesMessagesAbsence(const TCardinalDynArray& responsables,
                                                          bool estSupportLettre) const;
  bool AuMoinsUnResponsableDestinataireDesEmailAbsence(const TCardinalDynArray& responsables) const;

  // The order of these keys has to match the order of the arguments given to Trouver. Dans reaches
  // the first address line through Adresse.
  IndexUnique<&R::Nom, &R::Prenoms, Dans<&R::Adresse, &TypeAdresse::Adresse1>, &R::NumeroCivilite>
      FIndexParNomPrenomAdresseEtCivilite{*this};
  // Many guardians may live in one town, so the index gives a list.
  IndexMultiple<Dans<&R::Adresse, &TypeAdresse::Ville>> FIndexParVille{*this};
  IndexMultiple<Dans<&R::Adresse, &TypeAdresse::NumeroPays>> FIndexParPays{*this};
};
