/*
 * Holds what is known of a sent SMS and the table that finds it again by provider identifier,
 * recipient, person concerned, template or delivery status. Names, telephone number and label are
 * kept in the record beside the numbers, so it can be read on its own. Most searches use the
 * leading keys of an index; those by template or by failed delivery go through Filtrer.
 */
#pragma once

#include "domaine/documents/message.h"
#include "domaine/table.h"

// An SMS that was sent. Names are those of that day; numbers are of teachers, students or guardians, by the kind.
struct TypeSMSEnvoye {
  Cardinal Ident = 0;
  std::string PNSMID;  // what the provider calls it
  TDateTime DateEnvoi;
  Integer GenreCible = 0;  // the person concerned
  std::string NomCible, NomClasseCible;
  Cardinal NumeroCible = 0;
  Integer GenreDestinataire = 0;
  std::string NomDestinataire, TelDestinataire;
  Cardinal NumeroDestinataire = 0;
  std::string LibelleSMSType;
  Cardinal NumeroSMSType = 0;
  std::string Texte;
  Integer CodeStatut = 0;  // of the provider; 0 when it arrived
  std::string Erreur;
  double Cout = 0;
  // The default is among the products VerifierProduitsMessage accepts, so a fresh record passes
  // the check.
  TypeProduitMessage ProduitEnvoyeur = PQO_CX;
  // Stored with the record here, unlike the field of the same name in a letter template.
  bool EstExtrait = false;
};

class TXiSMSEnvoyeCX : public TXiCX<TypeSMSEnvoye> {
 public:
  explicit TXiSMSEnvoyeCX(TBaseXiCX& base);

  // The index is unique, so one identifier leads to one SMS at most.
  Cardinal NumeroArticleDePNSMID(std::string_view identifiant) const { return FIndexParPNSMID.Trouver(identifiant); }
  TCardinalDynArray NumerosArticlesDeSMSTypeNumero(Cardinal smsType) const {
    return Filtrer(&R::NumeroSMSType, smsType);
  }
  // A condition replaces the index on status because "not 0" is no single key: codes 7 and -1 are
  // both kept, 0 is left out.
  TCardinalDynArray NumerosArticlesNonRecus() const {
    return Filtrer([](const R& sms) { return sms.CodeStatut != 0; });
  }
  // Both dates included; by date.
  TCardinalDynArray NumerosArticlesGenreDestinataireEntreDeuxDates(TypeGenreIndividuMessage genre, TDateTime debut,
                                                                   TDateTime fin) const;
  TCardinalDynArray NumerosArticlesGenreDestinataire(TypeGenreIndividuMessage genre) const {
    return FIndexParGenreDestinataireEtDateEnvoi.Lister(genre);
  }
  // The kind must come with the number, as the same number may belong to a teacher and to a
  // student. The index has the kind first.
  TCardinalDynArray NumerosArticlesDestinataireNumeroEtGenre(Cardinal numero, TypeGenreIndividuMessage genre) const {
    return FIndexParGenreDestinataireEtDestinataire.Lister(genre, numero);
  }
  TCardinalDynArray NumerosArticlesCibleNumeroEtGenre(Cardinal numero, TypeGenreIndividuMessage genre) const {
    return FIndexParGenreCibleEtCible.Lister(genre, numero);
  }

  // A plain cast without a range check, so the result may match no enumerator.
  static TypeGenreIndividuMessage GenreDestinataire(const R& sms) {
    return static_cast<TypeGenreIndividuMessage>(sms.GenreDestinataire);
  }
  static TypeGenreIndividuMessage GenreCible(const R& sms) {
    return static_cast<TypeGenreIndividuMessage>(sms.GenreCible);
  }

  IndexUnique<&R::PNSMID> FIndexParPNSMID{*this};
  IndexMultiple<&R::DateEnvoi> FIndexParDateEnvoi{*this};
  IndexMultiple<&R::CodeStatut, &R::Erreur> FIndexParCodeStatutEtErreur{*this};
  // The date as second key is what keeps the SMS of one kind in date order for the search between
  // two dates.
  IndexMultiple<&R::GenreDestinataire, &R::DateEnvoi> FIndexParGenreDestinataireEtDateEnvoi{*this};
  IndexMultiple<&R::GenreDestinataire, &R::NumeroDestinataire> FIndexParGenreDestinataireEtDestinataire{*this};
  IndexMultiple<&R::ProduitEnvoyeur, &R::DateEnvoi> FIndexParProduitEnvoyeurEtDateEnvoi{*this};
  IndexMultiple<&R::GenreCible, &R::NumeroCible> FIndexParGenreCibleEtCible{*this};

 protected:
  void ApresLecture(R& sms, ContexteLecture& contexte) const override;
};
