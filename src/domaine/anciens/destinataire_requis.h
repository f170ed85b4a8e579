#pragma once

#include <string_view>

#include "domaine/base_xi.h"
#include "domaine/documents/message.h"
#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"

// Bases below 7.0.99 knew no letter or SMS without a recipient. In their layouts this stands behind that field, which
// still holds the Ident: {0, ExigerDestinataire<R>(base, "TXiSMSEnvoyeCX")}.
template <typename Message>
auto ExigerDestinataire(const TBaseXiCX& base, std::string_view classe) {
  return [&base, classe](Message& message, std::string_view, ContexteLecture& contexte) {
    if (message.NumeroDestinataire != 0) return;
    const TXiClientServeur_* table = &base.Ressource;
    if (message.GenreDestinataire == GIM_Etudiant) table = &base.Eleve;
    IdentEnNumeroReference(table, 0, kRequise, classe, contexte.erreurs);
  };
}
