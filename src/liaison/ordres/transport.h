#pragma once

#include "liaison/lien/charges.h"
#include "liaison/ordres/interlocuteurs.h"

// Network orders and their answers as payloads of the link, for both ends. No socket in here.

template <typename Entete>
struct ChargeOrdre {
  Entete Tete;
  Octets Donnees;
  OctetsPartages Suite = {};  // of a request, behind its other data
};

// Takes the order's Suite. What cannot be written throws.
ChargeOrdre<TypeEnteteOrdreReseau> EcrireRequete(const EnvoiOrdre& envoi);
// Throws EReadError for what is damaged, or is no order.
std::shared_ptr<TOrdreReseau> LireRequete(std::string_view donnees, TContexteSerialisation* contexte);
// Can be told of any request, even of an unknown class. One too short to say so is taken to expect an answer.
bool AttendUneReponse(std::string_view donnees);

using ReponseOrdre = ChargeOrdre<TypeEnteteReponseOrdreReseau>;
ReponseOrdre EcrireReponse(const TOrdreReseau& ordre, TContexteSerialisation* contexte);  // or what writing it threw
ReponseOrdre EcrireReponse(const std::exception& exception, TContexteSerialisation* contexte);
// Fills the order that was sent and answers its result; what was thrown over there, or cannot be read, is an error.
IResultat LireReponse(TOrdreReseau& ordre, std::string_view donnees, TContexteSerialisation* contexte);
// A new order from an answer. Throws EReadError.
std::shared_ptr<TOrdreReseau> LireReponse(std::string_view donnees, TContexteSerialisation* contexte);
