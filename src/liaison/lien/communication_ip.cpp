#include "liaison/lien/communication_ip.h"

#include "application/journaux/traces.h"
#include "plateforme/reseau/noms.h"

std::string_view Reception::Donnees(std::size_t taille) const {
  if (taille > Suite.size()) throw EReadError("Taille erronée !");
  return Suite.substr(0, taille);
}

std::string TCommunicationIp::StrOrdreReseau(Cardinal ordreId) const {
  const auto trouve = FOrdres.find(ordreId);
  return trouve == FOrdres.end() ? fmt::format("{:x}", ordreId) : std::string(trouve->second.ordre->Nom);
}

bool TCommunicationIp::TraiterOrdreReseau(const Trame& trame, TIPEndPoint emetteur) {
  const auto trouve = FOrdres.find(trame.OrdreID);
  if (trouve == FOrdres.end()) return true;
  const TypeOrdreReseau& ordre = *trouve->second.ordre;
  Tracer(9, "TraiterOrdreReseau", emetteur, ordre.Nom);
  if (trame.Charge.size() < ordre.TailleMin || trame.Charge.size() > ordre.TailleMax) {
    Environnement.SignalerAnomalie(emetteur, fmt::format("{} : Taille erronée !", ordre.Nom));
    return false;
  }
  Environnement.Protocole.EnregistrerTraceProtocole(ordre, emetteur, trame.Echange.IdentConnexion);
  try {
    Reception reception{emetteur, trame.Echange, trame.Chiffree, trame.Charge, trame.Ordre};
    trouve->second.traiter(reception);
  } catch (const std::exception& erreur) {
    Environnement.SignalerAnomalie(emetteur, fmt::format("{} : {}", ordre.Nom, erreur.what()));
  }
  return true;
}

void TCommunicationIp::Tracer(int niveau, std::string_view evenement, TIPEndPoint pair, std::string_view ordre) const {
  TTraceSimple* const trace = Environnement.TraceReseau;
  if (!trace || !trace->Ecrit(niveau)) return;
  trace->FormatterEtTracer(niveau, "TCommunicationIp({}).{} ({})", pair.ToString(), evenement, ordre);
}

TypeEnvoiHostClient DecrireHostClient(TypeGenreProcess genre, const TypeVersion& version) {
  return {genre, NomHoteLocal(), version};
}
