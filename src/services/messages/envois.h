#pragma once

#include "domaine/documents/message.h"
#include "services/service_cx.h"

// What letters and SMS that were sent have in common.

// The teacher, the student or the guardian exists.
void VerifierIndividu(const TBaseXiCX& base, TypeGenreIndividuMessage genre, Cardinal numero);

// The body of GererSuppressionCibleOuDestinataire.
template <typename Table>
auto OubliDUnIndividu(Table& envois) {
  return [&envois](TypeGenreIndividuMessage genre, Cardinal individu) {
    if (individu == 0) return;
    for (const Cardinal numero : envois.NumerosArticlesDestinataireNumeroEtGenre(individu, genre)) {
      envois.Modifier(numero, [](auto& envoi) { envoi.NumeroDestinataire = 0; });
    }
    for (const Cardinal numero : envois.NumerosArticlesCibleNumeroEtGenre(individu, genre)) {
      envois.Modifier(numero, [](auto& envoi) { envoi.NumeroCible = 0; });
    }
  };
}

// Before somebody is deleted, in that transaction: letters and SMS forget his number.
void OublierDansLesMessages(const TServiceCX& c, TypeGenreIndividuMessage genre, Cardinal individu);
