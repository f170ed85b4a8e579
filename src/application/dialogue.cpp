#include "application/dialogue.h"

#include <cstdio>

#include <fmt/format.h>

void TDialogueSansFenetre::Afficher(std::string_view titre, std::string_view message) {
  fmt::print(stderr, "{} : {}\n", titre, message);
}

bool TDialogueSansFenetre::Confirmer(std::string_view titre, std::string_view question) {
  fmt::print(stderr, "{} : {} Non.\n", titre, question);
  return false;
}

void TDialogueSansFenetre::FairePatienter(std::string_view texte, const std::function<void()>& traitement) {
  fmt::print(stderr, "{}\n", texte);
  traitement();
}
