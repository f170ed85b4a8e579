/*
 * Holds the student record and its table. Some lookups go through an index with Trouver or Lister,
 * others test the records with Filtrer; they give article numbers, which Get turns into records.
 * The indexes are bound to the table through *this, and the overrides adjust a record when it is
 * set up, copied or read.
 */
#pragma once

#include "domaine/referentiel/adresse.h"
#include "domaine/ressources/ressource_ex.h"
#include "domaine/table.h"
#include "types/cryptage/login_crypte.h"

struct TypeTelephoneEleve {
  std::string Fixe;
  TypeTelephonePortable Portable;
};
struct TypeInfoNaissance {
  TDateTime Date;  // 0 or less when it is not known
  // 0 when none is set.
  Cardinal NumeroLieu = 0, Nationalite = 0;
  bool Sexe = false;
};
struct TypeInfoAnnee {
  bool Redoublant = false;
  std::string Cursus;
  Cardinal NumeroModaliteAdmission = 0;
};

struct TypeEleve {
  Cardinal Ident = 0;
  std::string Identifiant, IdentifiantCAS;  // logins, here and on the single sign-on service
  // 0 is allowed; InitialiserArticle puts the default one here.
  Cardinal NumeroCivilite = 0;
  std::string Nom, NomJF, Prenom;
  TypeAdresse Adresse;
  TypeTelephoneEleve Telephone;
  std::string NumeroNational;
  TypeInfoNaissance InfoNaissance;
  TypeInfoAnnee InfoAnnee;
  std::string Email;
  bool EstExtrait = true;  // among the students on display
  bool EstPublie = true;   // on the web
  // Leads the sort of FIndexParVisualisableExtraitNomEtPrenom, ahead of EstExtrait.
  bool EstVisualisable = true;
  TypeMotDePasseCrypte Password;
  Cardinal Proprietaire = 0;  // a user copy
  bool AvecReceptionSMS = false;
  bool DestinataireEnvoiInfo = true;
};

class TXiEleve : public TXiCX<TypeEleve> {
 public:
  explicit TXiEleve(TBaseXiCX& base);

  // The three values form the whole key of a unique index, so there is at most one answer.
  Cardinal NumeroArticleDeNomPrenomEtDateNaissance(std::string_view nom, std::string_view prenom,
                                                   TDateTime dateNaissance) const {
    return FIndexParNomPrenomEtDateNaissance.Trouver(nom, prenom, dateNaissance);
  }

  // Ascending.
  TCardinalDynArray NumerosArticlesDeProprietaireNumero(Cardinal copieUtilisateur) const {
    return FIndexParProprietaire.Lister(copieUtilisateur);
  }
  TCardinalDynArray NumerosArticlesDeVilleAdresseNumero(Cardinal ville) const { return FIndexParVille.Lister(ville); }
  TCardinalDynArray NumerosArticlesDePaysAdresseNumero(Cardinal pays) const { return FIndexParPays.Lister(pays); }
  TCardinalDynArray NumerosArticlesDeModaliteAdmissionNumero(Cardinal modalite) const {
    return FIndexParModaliteAdmission.Lister(modalite);
  }
  TCardinalDynArray NumerosArticlesDeCiviliteNumero(Cardinal civilite) const {
    // No index has the civility as a key, so the records are compared by value.
    return Filtrer(&R::NumeroCivilite, civilite);
  }
  TCardinalDynArray NumerosArticlesDeProvinceAdresseNumero(Cardinal province) const {
    // The province lies inside the address and has no index, hence a condition on the record.
    return Filtrer([province](const R& eleve) { return eleve.Adresse.NumeroProvince == province; });
  }
  TCardinalDynArray NumerosArticlesDeLieuNaissanceNumero(Cardinal lieu) const {
    return Filtrer([lieu](const R& eleve) { return eleve.InfoNaissance.NumeroLieu == lieu; });
  }
  TCardinalDynArray NumerosArticlesDeNationaliteNaissanceNumero(Cardinal pays) const {
    // The nationality is the second key of FIndexParLieuNaissanceEtNationalite, whose order does
    // not help a search by nationality alone.
    return Filtrer([pays](const R& eleve) { return eleve.InfoNaissance.Nationalite == pays; });
  }

  // Just pairs the number with the student kind; it does not check that the student exists.
  static TypeRessourceEx GetRessourceEx(Cardinal numero) { return {TypeGenreRessourceEx::EleveEx, numero}; }
  // From the 18th birthday on; never without a birth date. Throws for no student.
  bool LEleveNumeroEstMajeur(Cardinal numero) const;

  // Discards what the record held before filling in the defaults.
  void InitialiserArticle(R& eleve) const override;

  IndexUnique<&R::Nom, &R::Prenom, Dans<&R::InfoNaissance, &TypeInfoNaissance::Date>> FIndexParNomPrenomEtDateNaissance{
      *this};
  // Decroissant puts true before false: a visible, displayed student named Z comes before a hidden
  // one named A. Names decide among students with the same two flags.
  IndexMultiple<Decroissant<&R::EstVisualisable>, Decroissant<&R::EstExtrait>, &R::Nom, &R::Prenom>
      FIndexParVisualisableExtraitNomEtPrenom{*this};
  IndexMultiple<&R::NumeroNational> FIndexParNumeroNational{*this};
  IndexMultiple<&R::Identifiant> FIndexParIdentifiant{*this};
  IndexMultiple<&R::IdentifiantCAS> FIndexParIdentifiantCAS{*this};
  // Leaves out the given name, so several students, such as twins, may share a key.
  IndexMultiple<&R::Nom, Dans<&R::InfoNaissance, &TypeInfoNaissance::Date>> FIndexParNomEtDateDeNaissance{*this};
  IndexMultiple<&R::Nom, &R::Prenom> FIndexParNomEtPrenom{*this};
  IndexMultiple<Dans<&R::InfoNaissance, &TypeInfoNaissance::NumeroLieu>,
                Dans<&R::InfoNaissance, &TypeInfoNaissance::Nationalite>>
      FIndexParLieuNaissanceEtNationalite{*this};
  IndexMultiple<Dans<&R::Adresse, &TypeAdresse::Ville>> FIndexParVille{*this};
  IndexMultiple<Dans<&R::Adresse, &TypeAdresse::NumeroPays>> FIndexParPays{*this};
  IndexMultiple<Dans<&R::InfoAnnee, &TypeInfoAnnee::NumeroModaliteAdmission>> FIndexParModaliteAdmission{*this};
  IndexMultiple<&R::Proprietaire> FIndexParProprietaire{*this};

 protected:
  void RecopierChamps(R& eleve) const override;
  void ApresLecture(R& eleve, ContexteLecture& contexte) const override;
};
