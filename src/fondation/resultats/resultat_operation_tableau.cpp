/*
 * Keeps the tally of an operation run article by article: successes as a count, failures and
 * cancellations as lists of numbers, and the results themselves as children. GererResultat does
 * the sorting, and GererException turns an exception into a result and passes it on. When the
 * tally travels, article numbers are exchanged for identifiers through the table, which the reader
 * finds again by its name.
 */
#include "fondation/resultats/resultat_operation_tableau.h"

#include <algorithm>
#include <unordered_set>

#include "plateforme/erreurs_systeme.h"

bool TResultatOperationTableau::GetEstAnnulation() const {
  // A cancelled error is in both lists. Failures 4 and 7 with only 4 cancelled make an error, not
  // a cancellation.
  if (FNombreSucces != 0 || FAnnulations.NombreElements() == 0) return false;
  const std::unordered_set<Cardinal> annules(FAnnulations.begin(), FAnnulations.end());
  return std::all_of(FEchecs.begin(), FEchecs.end(), [&](Cardinal numero) { return annules.contains(numero); });
}

bool TResultatOperationTableau::GererResultat(const IResultat& resultat, Cardinal numero,
                                              TypeOptionOperationTableau option) {
  // Null is not added, and counts as a success below.
  Add(resultat);
  const bool annulation = resultat && resultat->GetEstAnnulation();
  const bool erreur = resultat && resultat->GetEstUneErreur();
  if (annulation) DeclarerAnnulation(numero);
  if (erreur) DeclarerEchec(numero);
  // Thrown only after the child and the number are recorded, so the exception carries the full
  // tally up to this article.
  if (erreur && option == TypeOptionOperationTableau::OOT_AnnulerSiErreur) DeclencherException();
  if (!erreur && !annulation) DeclarerSucces(numero);
  return !erreur && !annulation;
}

bool TResultatOperationTableau::GererException(const std::exception& exception, Cardinal numero,
                                               TypeOptionOperationTableau option) {
  const auto* porteur = dynamic_cast<const EResultat*>(&exception);
  IResultat resultat = porteur ? porteur->GetResultat() : nullptr;
  if (resultat.get() == this) DeclencherException();  // GererResultat threw it: it must not become its own child
  if (!resultat) resultat = std::make_shared<TErreur>(RaisonSansChemin(exception));
  GererResultat(resultat, numero, option);
  return true;
}

bool TResultatOperationTableau::Renseigner(IResultat& resultat, TypeOptionOperationTableau option) {
  // A child that is no error also makes the result worth answering.
  const bool utile = NombreFils() > 0 || option == TypeOptionOperationTableau::OOT_ContinuerSiErreurRetourSucces;
  resultat = utile ? shared_from_this() : nullptr;
  return utile;
}

void TResultatOperationTableau::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TResultat::SerialiserTout(formatter, format);
  // The name goes before the lists because the reader needs the table to turn identifiers back
  // into numbers.
  formatter.Write(FTable ? FTable->NomTable() : std::string());
  formatter.Write(FNombreSucces);
  EcrireNumeros(formatter, FEchecs);
  EcrireNumeros(formatter, FAnnulations);
}

void TResultatOperationTableau::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  TResultat::DeserialiserTout(lecteur, format);
  const std::string nomTable = lecteur.Read<std::string>();
  if (!lecteur.Contexte) throw EListError();
  FTable = dynamic_cast<const ITableArticles*>(&lecteur.Contexte->GetObjetConnu(nomTable));
  if (!FTable) throw EReadError();
  FNombreSucces = lecteur.Read<Integer>();
  LireNumeros(lecteur, FEchecs);
  LireNumeros(lecteur, FAnnulations);
}

void TResultatOperationTableau::EcrireNumeros(IFormatter& formatter, const TArrayOfNumero& numeros) const {
  formatter.Write(numeros.NombreElements());
  // Without a table the numbers are written as they are.
  for (const Cardinal numero : numeros) formatter.Write(FTable ? FTable->NumeroEnIdent(numero) : numero);
}

void TResultatOperationTableau::LireNumeros(Lecteur& lecteur, TArrayOfNumero& numeros) const {
  for (const Cardinal ident : lecteur.Read<std::vector<Cardinal>>()) {
    // Adds to what the list holds, so it expects a fresh result; FTable was checked by the caller.
    numeros.AjouterElement(FTable->IdentEnNumero(ident));
  }
}
