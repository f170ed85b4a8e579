#include "liaison/services/codec.h"

#include "moteur/base_xi.h"

bool Trajet::Porte(const Codec* codec) const { return codec && (EstReponse ? codec->Sortant() : codec->Entrant()); }

TXiClientServeur_& Trajet::Table(const std::type_info& classe) const {
  if (classe == typeid(void))
    throw std::runtime_error("Il ne peut pas y avoir de numéro associé à cette valeur du genre");
  for (const auto& table : Base->Tables()) {
    if (const TXiClientServeur_& candidate = *table; typeid(candidate) == classe) return *table;
  }
  throw std::logic_error(std::string("La base n'a pas de table de classe ") + classe.name());
}

std::string Trajet::NomTable(const std::type_info& classe) const {
  return classe == typeid(void) ? std::string() : Table(classe).GetDeclaration().nom;
}

Cardinal Trajet::EnIdent(const TXiClientServeur_& table, Cardinal numero) const {
  table.VerifierReference(EstReponse ? 0 : numero, true);
  return table.NumeroEnIdent(numero);
}

Cardinal Trajet::EnNumero(const TXiClientServeur_& table, Cardinal ident) const {
  const Cardinal numero = table.IdentEnNumero(ident);
  if (numero == 0 && ident != 0 && !EstReponse) throw EExceptionArticleInexistant(&table, ident);
  return numero;
}

void Trajet::EcrireArticle(const std::type_info& classe, IFormatter& formatter, const void* article) const {
  const TXiClientServeur_& table = Table(classe);
  if (!EstReponse) table.ExceptionSurReferencesInvalides(article);
  IResultat erreurs;
  table.EcrireArticle(formatter, article, erreurs);
  if (erreurs) DeclencherException(erreurs);
}

void Trajet::LireArticle(const std::type_info& classe, Lecteur& lecteur, void* article) const {
  TXiClientServeur_& table = Table(classe);
  ContexteLecture contexte;
  table.InitialiserArticle_(article);
  if (!table.LireArticle(lecteur, article, contexte)) throw EReadError();
  if (contexte.erreurs) DeclencherException(contexte.erreurs);
}
