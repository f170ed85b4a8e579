#include "moteur/parametres/flux_parametres.h"

#include <algorithm>

#include "fondation/resultats/resultat.h"

namespace {

constexpr Cardinal kCanaryParametres = 0xFFEFCDAB;

[[noreturn]] void RefuserParametres(const char* message) {
  throw EExceptionLectureFichier(std::make_shared<TErreur>(message));
}

}  // namespace

void FluxParametres::Octets(std::span<char> octets) {
  if (FLecteur) {
    std::ranges::copy(FLecteur->ReadOctets(octets.size()), octets.begin());
  } else {
    FFormatter->WriteOctets({octets.data(), octets.size()});
  }
}

void FluxParametres::Flux(std::string& octets) {
  if (FLecteur) {
    octets = FLecteur->ReadFlux();
  } else {
    FFormatter->WriteFlux(octets);
  }
}

void FluxParametres::Nom(const std::string& nom) {
  if (Avant({7, 0, 0})) return;
  std::string trouve = nom;
  Passer(trouve);
  if (Majuscules(trouve) != Majuscules(nom)) RefuserParametres("Nom de paramètres de base incorrect (décalage ?)");
}

void FluxParametres::Canary() {
  Cardinal canary = kCanaryParametres;
  Passer(canary);
  if (canary != kCanaryParametres) RefuserParametres("Canary non vérifié (décalage ?)");
}
