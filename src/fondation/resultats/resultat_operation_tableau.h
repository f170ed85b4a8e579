#pragma once

#include "fondation/resultats/resultat.h"
#include "fondation/resultats/table_articles.h"
#include "fondation/valeurs/array_of.h"

enum class TypeOptionOperationTableau {
  OOT_AnnulerSiErreur,  // the first error ends it; what came before stays, unless the operation is "all or none"
  OOT_ContinuerSiErreur,
  OOT_ContinuerSiErreurRetourSucces,  // and the result is wanted even when all went well
};

// What came of one operation on many articles. For each of them:
//
//   try {
//     total->GererResultat(Supprimer(numero), numero, option);
//   } catch (const std::exception& exception) {
//     total->GererException(exception, numero, option);
//   }
//
// and at the end Renseigner tells what to answer.
class TResultatOperationTableau : public TResultat {
 public:
  // The table is lent: it must outlive the result.
  explicit TResultatOperationTableau(const ITableArticles* table = nullptr) : FTable(table) {}
  std::string_view NomClasse() const override { return "TResultatOperationTableau"; }

  const ITableArticles* TableXi() const { return FTable; }
  Integer GetNombreSucces() const { return FNombreSucces; }
  const TArrayOfNumero& GetEchecs() const { return FEchecs; }
  const TArrayOfNumero& GetAnnulations() const { return FAnnulations; }
  bool GetEstUneErreur() const override { return FEchecs.NombreElements() > 0; }
  bool GetEstAnnulation() const override;  // nothing succeeded, and what failed was cancelled

  void DeclarerSucces(Cardinal) { ++FNombreSucces; }
  void DeclarerEchec(Cardinal numero) { FEchecs.AjouterElement(numero); }
  void DeclarerAnnulation(Cardinal numero) { FAnnulations.AjouterElement(numero); }
  // False for an error and for a cancellation. With OOT_AnnulerSiErreur an error throws this whole result.
  bool GererResultat(const IResultat& resultat, Cardinal numero, TypeOptionOperationTableau option);
  // The same with the result that the exception carries, or with its message. Always true.
  bool GererException(const std::exception& exception, Cardinal numero, TypeOptionOperationTableau option);
  // Whether there is something to answer: then `resultat` is this result, else null.
  bool Renseigner(IResultat& resultat, TypeOptionOperationTableau option);

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

 private:
  void EcrireNumeros(IFormatter& formatter, const TArrayOfNumero& numeros) const;
  void LireNumeros(Lecteur& lecteur, TArrayOfNumero& numeros) const;

  const ITableArticles* FTable;
  Integer FNombreSucces = 0;
  TArrayOfNumero FEchecs;
  TArrayOfNumero FAnnulations;
};
