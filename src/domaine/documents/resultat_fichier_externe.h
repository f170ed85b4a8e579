/*
 * Carries the outcome of an action on an external file as a result that can be tested, shown,
 * thrown or sent. Everything derives from one code, and anything other than CRFEX_OK is an error.
 */
#pragma once

#include "fondation/resultats/resultat.h"

// What became of an action on a file of the base. These numbers travel: keep the order.
enum TypeCompteRenduActionFichierExterne : std::uint8_t {
  // Must remain 0, the position of the success text.
  CRFEX_OK,
  CRFEX_ErreurIndetermine,
  CRFEX_FichierInexistant,
  CRFEX_FichierVerrouille,
  CRFEX_FichierDesynchroniseBase,
  CRFEX_ErreurCopieFlux,
  CRFEX_ArticleInexistant,
  CRFEX_ErreurCreationRepertoire,
  CRFEX_ErreurRenommageFichierPhysique,
  CRFEX_ErreurSuppressionFichierPhysique
};

class TResultatFichierExterne : public TResultat {
 public:
  // Success by default, so an object can be built first and then filled by DeserialiserTout.
  explicit TResultatFichierExterne(TypeCompteRenduActionFichierExterne compteRendu = CRFEX_OK)
      : FCompteRendu(compteRendu) {}
  std::string_view NomClasse() const override { return "TResultatFichierExterne"; }

  TypeCompteRenduActionFichierExterne GetCompteRendu() const { return FCompteRendu; }
  std::string GetMessage() const override;
  bool GetEstUneErreur() const override { return FCompteRendu != CRFEX_OK; }

  // Does not return, so callers need no code path after it.
  [[noreturn]] static void RaiseException(TypeCompteRenduActionFichierExterne compteRendu);

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

 private:
  TypeCompteRenduActionFichierExterne FCompteRendu;
};
