/*
 * Turns orders and answers into payloads and back. Each payload's data begins with the class name,
 * which tells the reader what to create or whether the answer belongs to the order that was sent.
 * On the executing side a failure to write an answer becomes an answer itself; on the sending side
 * a failure to read one becomes an error result, so a waiting sender gets a result either way.
 */
#include "liaison/ordres/transport.h"

#include "liaison/lien/trame.h"
#include "liaison/ordres/notifications.h"

namespace {

// The peer would ignore a larger one, and the answers would be out of step.
Cardinal TailleDesDonnees(std::size_t taille) {
  // Subtracted from the limit, not added to the size, so that a huge size cannot overflow the sum.
  constexpr Cardinal kEnveloppes = 32 << 10;  // all headers, and five bytes for each stored block of 64 KB
  if (taille > kTailleMaxTrame - kEnveloppes) throw EWriteError();
  return static_cast<Cardinal>(taille);
}

// The name is in capitals in the data but unchanged in the header; LireReponse compares it without
// regard to case.
ReponseOrdre ComposerReponse(const TOrdreReseau& ordre, TContexteSerialisation* contexte) {
  TBinaryFormatter formatter;
  formatter.Contexte = contexte;
  formatter.Write(MajusculesAscii(ordre.NomClasse()));
  ordre.SerialiserReponse(formatter);
  return {{ChaineCourte<128>(ordre.NomClasse()), TailleDesDonnees(formatter.Contenu().size())}, formatter.Prendre()};
}

}  // namespace

ChargeOrdre<TypeEnteteOrdreReseau> EcrireRequete(const EnvoiOrdre& envoi) {
  TBinaryFormatter formatter;
  formatter.Contexte = envoi.Contexte;
  formatter.Write(MajusculesAscii(envoi.Ordre.NomClasse()));
  envoi.Ordre.SerialiserRequete(formatter);
  // Leaves the order without its Suite: writing the same order a second time would send a shorter
  // request.
  OctetsPartages suite = std::exchange(envoi.Ordre.Suite, {});
  return {{.Echange = envoi.Echange,
           .NomOrdre = ChaineCourte<128>(envoi.Ordre.NomClasse()),
           .Autorisations = envoi.Autorisations,
           .Taille = TailleDesDonnees(formatter.Contenu().size() + suite.Taille())},
          formatter.Prendre(),
          std::move(suite)};
}

std::shared_ptr<TOrdreReseau> LireRequete(std::string_view donnees, TContexteSerialisation* contexte) {
  Lecteur lecteur(donnees);
  lecteur.Contexte = contexte;
  return LireOrdre(lecteur);
}

// Skips the name and reads the flag that SerialiserRequete writes first. An override that wrote
// something before it would break this.
bool AttendUneReponse(std::string_view donnees) try {
  Lecteur lecteur(donnees);
  lecteur.ReadFlux();
  return lecteur.Read<bool>();
} catch (const EReadError&) {
  return true;
}

ReponseOrdre EcrireReponse(const TOrdreReseau& ordre, TContexteSerialisation* contexte) try {
  return ComposerReponse(ordre, contexte);
} catch (const std::exception& exception) {
  return EcrireReponse(exception, contexte);
}

// The order may only borrow the exception, which is still alive throughout this call.
ReponseOrdre EcrireReponse(const std::exception& exception, TContexteSerialisation* contexte) {
  TOrdreDeclencherException ordre(exception);
  try {
    return ComposerReponse(ordre, contexte);
  } catch (const std::exception&) {  // its message can always be written
    ordre.ExceptionSerialisable = nullptr;
    return ComposerReponse(ordre, contexte);
  }
}

IResultat LireReponse(TOrdreReseau& ordre, std::string_view donnees, TContexteSerialisation* contexte) try {
  Lecteur lecteur(donnees);
  lecteur.Contexte = contexte;
  if (EgauxSansCasseAscii(lecteur.ReadFlux(), ordre.NomClasse())) {
    ordre.DeserialiserReponse(lecteur);
    return ordre.ResultatTraiter;
  }
  // Starts again from the first byte, as the reader above has already consumed the name.
  const auto exception = std::dynamic_pointer_cast<TOrdreDeclencherException>(LireReponse(donnees, contexte));
  if (!exception) throw EReadError("Réponse à un autre ordre");
  return exception->ResultatPourException();
} catch (const std::exception& erreur) {
  return std::make_shared<TErreur>(erreur.what());
}

std::shared_ptr<TOrdreReseau> LireReponse(std::string_view donnees, TContexteSerialisation* contexte) {
  Lecteur lecteur(donnees);
  lecteur.Contexte = contexte;
  // The cast gives null for an object that is no order.
  const auto ordre = std::dynamic_pointer_cast<TOrdreReseau>(TSingletonMetaInfo::CreerInstance(lecteur.ReadFlux()));
  if (!ordre) throw EReadError();
  ordre->DeserialiserReponse(lecteur);
  return ordre;
}
