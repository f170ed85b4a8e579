#pragma once

#include <functional>

#include "fondation/resultats/resultat.h"

// Hears of each result that stops an operation of this thread, before it is thrown. It must not throw itself.
extern thread_local std::function<void(const IResultat&)> SurDeclenchement;

template <typename Exception>
[[noreturn]] void Declencher(const IResultat& resultat) {
  if (SurDeclenchement) SurDeclenchement(resultat);
  throw Exception(resultat);
}
