/*
 * Declares the service that keeps print layouts, each an article with a name, a kind and a file.
 * The file's content goes in through Creer or ModifierStreamFichier and comes out through
 * RecupererStreamFichier.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/documents/format_impression.h"
#include "fondation/serialisation/flux.h"
#include "liaison/services/service.h"

class TServiceCX;

// Layouts of printed documents, each with its file.
struct IServiceFormatImpression : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceFormatImpression", "{830BFEE8-D816-4037-960A-3CF8732547AD}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // No number is answered, so the caller must look the new layout up before he can change or
  // delete it.
  OPERATION(Creer, std::string ANomDuFormat, TypeGenreFormatImpression AGenreFormat,
            std::shared_ptr<TFluxSerialisable> AStreamFichier);
  OPERATION(ModifierNom, Numero<TXiFormatImpression> ANumeroFormatImpression, std::string ANomDuFormat);
  OPERATION(RecupererStreamFichier, Numero<TXiFormatImpression> ANumeroFormatImpression,
            Sortie<std::shared_ptr<TFluxSerialisable>> AStreamFichier);
  OPERATION(ModifierStreamFichier, Numero<TXiFormatImpression> ANumeroFormatImpression,
            std::shared_ptr<TFluxSerialisable> AStreamFichier);
  OPERATION(Supprimer, Numero<TXiFormatImpression> ANumeroFormatImpression);
  // The answer is in AFichierSynchrone; the success of the call itself does not tell it.
  OPERATION(VerifierStreamFichier, Numero<TXiFormatImpression> ANumeroFormatImpression, Sortie<bool> AFichierSynchrone);
};
void Definir(IServiceFormatImpression& s, TServiceCX& c);
