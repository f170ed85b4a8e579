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
  bool EstVisualisable = true;
  TypeMotDePasseCrypte Password;
  Cardinal Proprietaire = 0;  // a user copy
  bool AvecReceptionSMS = false;
  bool DestinataireEnvoiInfo = true;
};

class TXiEleve : public TXiCX<TypeEleve> {
 public:
  explicit TXiEleve(TBaseXiCX& base);

  Cardinal NumeroArticleDeNomPrenomEtDateNaissance(std::string_view nom, std::string_view prenom,
                                                   TDateTime dateNaissance) const {
    return Trouver(2, nom, prenom, dateNaissance);
  }

  // Ascending.
  TCardinalDynArray NumerosArticlesDeProprietaireNumero(Cardinal copieUtilisateur) const {
    return Lister(13, copieUtilisateur);
  }
  TCardinalDynArray NumerosArticlesDeVilleAdresseNumero(Cardinal ville) const { return Lister(10, ville); }
  TCardinalDynArray NumerosArticlesDePaysAdresseNumero(Cardinal pays) const { return Lister(11, pays); }
  TCardinalDynArray NumerosArticlesDeModaliteAdmissionNumero(Cardinal modalite) const { return Lister(12, modalite); }
  TCardinalDynArray NumerosArticlesDeCiviliteNumero(Cardinal civilite) const {
    return Filtrer(&R::NumeroCivilite, civilite);
  }
  TCardinalDynArray NumerosArticlesDeProvinceAdresseNumero(Cardinal province) const {
    return Filtrer([province](const R& eleve) { return eleve.Adresse.NumeroProvince == province; });
  }
  TCardinalDynArray NumerosArticlesDeLieuNaissanceNumero(Cardinal lieu) const {
    return Filtrer([lieu](const R& eleve) { return eleve.InfoNaissance.NumeroLieu == lieu; });
  }
  TCardinalDynArray NumerosArticlesDeNationaliteNaissanceNumero(Cardinal pays) const {
    return Filtrer([pays](const R& eleve) { return eleve.InfoNaissance.Nationalite == pays; });
  }

  static TypeRessourceEx GetRessourceEx(Cardinal numero) { return {TypeGenreRessourceEx::EleveEx, numero}; }
  // From the 18th birthday on; never without a birth date. Throws for no student.
  bool LEleveNumeroEstMajeur(Cardinal numero) const;

  void InitialiserArticle(R& eleve) const override;

 protected:
  void ApresLecture(R& eleve, ContexteLecture& contexte) const override;
};
