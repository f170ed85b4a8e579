#pragma once

#include "fondation/serialisation/flux.h"
#include "tests/services/ressources/banc_ressources.h"

// Calls an operation whose last parameter is the number that it answers.
template <typename Operation, typename... A>
Cardinal Cree(const Operation& operation, const A&... arguments) {
  Cardinal numero = 0;
  EXPECT_EQ(TexteComplet(operation(arguments..., numero)), "");
  return numero;
}

inline std::shared_ptr<TFluxSerialisable> FluxDe(Octets contenu) {
  return std::make_shared<TFluxSerialisable>(std::move(contenu));
}

inline TCardinalDynArray EchecsDe(const IResultat& resultat) {
  if (!resultat) return {};
  const TArrayOfNumero& echecs = dynamic_cast<const TResultatOperationTableau&>(*resultat).GetEchecs();
  return {echecs.begin(), echecs.end()};
}

// A new base, and short words for its refusals and its files.
struct BancDeCreations : BancRessources {
  // The folder of the base must stay as it was, too.
  template <typename Operation, typename... A>
  std::string refuse(const Operation& operation, A&&... arguments) {
    const auto avant = disque();
    const std::string message = BancRessources::refuse(operation, arguments...);
    EXPECT_TRUE(message.empty() || disque() == avant) << "changed the files, then failed: " << message;
    return message;
  }
};
