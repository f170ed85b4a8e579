/*
 * Runs an order in one of three ways and turns its fields into bytes and back. Executer picks the
 * behaviour, notes whether an answer is expected, then does the work here or hands the order to
 * the interlocutor. A request is that flag and the parameters selected for it; an answer has only
 * its own parameters. An exception can be wrapped in an order too, from which the sender draws a
 * result.
 */
#include "liaison/ordres/ordre_reseau.h"

#include <fmt/format.h>

#include <utility>

#include "liaison/ordres/interlocuteurs.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/erreurs_systeme.h"

namespace {

// A class that was not declared could not be read at the other end: the result that it carries still travels.
std::shared_ptr<EExceptionSerialisable> ExceptionQuiVoyage(const EExceptionSerialisable& exception) {
  // The pointer owns nothing: built on an empty shared_ptr, it never deletes the exception, which
  // must therefore outlive it.
  if (TSingletonMetaInfo::EstDeclaree(exception.NomClasse())) {
    return {std::shared_ptr<void>(), const_cast<EExceptionSerialisable*>(&exception)};
  }
  const auto* avecResultat = dynamic_cast<const EResultat*>(&exception);
  return avecResultat ? std::make_shared<EResultat>(avecResultat->GetResultat()) : nullptr;
}

}  // namespace

void Hote::SignalerAbsence() { throw std::runtime_error("Ce programme ne traite pas cet ordre"); }

IResultat TOrdreReseau::Executer(TInterlocuteur& interlocuteur, Integer autorisations,
                                 std::optional<TComportementCS> comportement) {
  const TComportementCS choisi = comportement ? *comportement : ComportementParDefaut(interlocuteur);
  // Puts the former flag back on each way out, a throw included. A command built without answer
  // gets false || true = true when sent synchronously, and false when sent asynchronously.
  struct Remise {
    bool& attendue;
    const bool avant;
    ~Remise() { attendue = avant; }
  } const remise{FReponseAttendue, std::exchange(FReponseAttendue, FAvecReponse || choisi == TComportementSynchrone)};
  if (choisi == TComportementLocal) return TraiterLocalement({interlocuteur.Programme, autorisations});
  if (choisi == TComportementSynchrone) return interlocuteur.TraiterSynchrone(*this, autorisations);
  return interlocuteur.TraiterAsynchrone(*this, autorisations);
}

// If Traiter throws, ResultatTraiter keeps its former value and FaireApresTraitementLocal is not
// called.
IResultat TOrdreReseau::TraiterLocalement(const ContexteOrdre& contexte) {
  FaireAvantTraitementLocal();
  ResultatTraiter = Traiter(contexte);
  FaireApresTraitementLocal();
  return ResultatTraiter;
}

TComportementCS TOrdreReseau::ComportementParDefaut(const TInterlocuteur& interlocuteur) const {
  return interlocuteur.ComportementParDefaut;
}

// The flag goes first because AttendUneReponse reads it right behind the class name, without
// knowing the class.
void TOrdreReseau::SerialiserRequete(IFormatter& formatter) const {
  formatter.Write(FReponseAttendue);
  for (std::size_t i = 0; i < Parametres().size(); ++i) {
    if (EstParametreDeRequete(i)) Parametres()[i]->SerialiserTout(formatter, FormatSerialisation::Complet);
  }
}

// The loop follows this object's own parameters, so both ends must declare the same ones in the
// same order.
void TOrdreReseau::DeserialiserRequete(Lecteur& lecteur) {
  FReponseAttendue = lecteur.Read<bool>();
  for (std::size_t i = 0; i < Parametres().size(); ++i) {
    if (EstParametreDeRequete(i)) Parametres()[i]->DeserialiserTout(lecteur, FormatSerialisation::Complet);
  }
}

void TOrdreReseau::SerialiserReponse(IFormatter& formatter) const {
  for (std::size_t i = 0; i < Parametres().size(); ++i) {
    if (EstParametreDeReponse(i)) Parametres()[i]->SerialiserTout(formatter, FormatSerialisation::Complet);
  }
}

void TOrdreReseau::DeserialiserReponse(Lecteur& lecteur) {
  for (std::size_t i = 0; i < Parametres().size(); ++i) {
    if (EstParametreDeReponse(i)) Parametres()[i]->DeserialiserTout(lecteur, FormatSerialisation::Complet);
  }
}

// Has a say only when Executer was given no behaviour.
TComportementCS TRequeteReseau::ComportementParDefaut(const TInterlocuteur& interlocuteur) const {
  const TNetBase* netBase = GetNetBase();
  return netBase && netBase->EnSimulation() ? TComportementLocal : interlocuteur.ComportementParDefaut;
}

TOrdreDeclencherException::TOrdreDeclencherException(const std::exception& exception) {
  const auto* serialisable = dynamic_cast<const EExceptionSerialisable*>(&exception);
  ErreurPourException = std::make_shared<TErreur>(
      fmt::format("{} : {}", serialisable ? serialisable->NomClasse() : "Exception", RaisonSansChemin(exception)));
  if (serialisable) ExceptionSerialisable = ExceptionQuiVoyage(*serialisable);
}

// The result that the exception carried comes first, then the text made from it, then a fixed
// message, so that a failure cannot pass for success.
IResultat TOrdreDeclencherException::ResultatPourException() const {
  const auto* avecResultat = dynamic_cast<const EResultat*>(ExceptionSerialisable.Valeur.get());
  if (avecResultat && avecResultat->GetResultat()) return avecResultat->GetResultat();
  return ErreurPourException.Valeur ? ErreurPourException.Valeur : std::make_shared<TErreur>("Erreur inconnue");
}
