#pragma once

#include "services/interfaces/fichiers/fichier_externe.h"
#include "services/service_cx.h"

// For the services whose articles each own a file, their NumeroFichierExterne.

inline IServiceFichierExterne& FichiersDe(const TServiceCX& c) { return c.Acceder<IServiceFichierExterne>(); }

// "Contexte d'appel incorrect" when the caller sent no stream.
inline ContenuFichier ContenuDuFlux(const std::shared_ptr<TFluxSerialisable>& flux) {
  VerifierContexte(flux != nullptr);
  return *flux;
}

// The body of an operation (number, out stream).
template <typename Table>
auto RecuperationDuFichier(const TServiceCX& c, const Table& table) {
  return [&c, &table](Cardinal numero, std::shared_ptr<TFluxSerialisable>& flux) {
    flux = std::make_shared<TFluxSerialisable>(c.Base.FichierExterne.GetStream(table.Get(numero).NumeroFichierExterne));
  };
}

// A file that is gone already is no failure.
template <typename Table>
void DetruireAvecSonFichier(const TServiceCX& c, Table& table, Cardinal numero) {
  const Cardinal fichier = table.Get(numero).NumeroFichierExterne;
  table.DetruireCS(numero);
  FichiersDe(c).SupprimerFichier(fichier, true);
}
