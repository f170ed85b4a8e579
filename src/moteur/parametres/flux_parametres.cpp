/*
 * Passes each value in the direction chosen at construction: a Lecteur fills it, an IFormatter
 * writes it. Names and canaries take the same path and are then compared, so a shift in the block
 * stops the reading, whereas Ecarter notes a single unusable value and lets it go on.
 */
#include "moteur/parametres/flux_parametres.h"

#include <fmt/format.h>

#include <algorithm>

#include "plateforme/textes.h"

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
  // Kept even for blocks without names, since Ecarter cites it.
  FEnsemble = nom;
  if (Avant({7, 0, 0})) return;
  std::string trouve = nom;
  Passer(trouve);
  // When writing, trouve still equals nom, so this can fail in reading only.
  if (Majuscules(trouve) != Majuscules(nom)) RefuserParametres("Nom de paramètres de base incorrect (décalage ?)");
}

void FluxParametres::Canary() {
  Cardinal canary = kCanaryParametres;
  Passer(canary);
  if (canary != kCanaryParametres) RefuserParametres("Canary non vérifié (décalage ?)");
}

void FluxParametres::Ecarter(std::string_view lue) {
  const std::string ecart = fmt::format("Paramètres {}, {} : la valeur par défaut est gardée", FEnsemble, lue);
  AjouterAErreur(Ecarts, std::make_shared<TErreur>(ecart), "Des paramètres sont illisibles");
}

void FluxParametres::PasserTexte(std::string& texte) {
  if (!FLecteur) return FFormatter->Write(texte);
  texte = FLecteur->Read<std::string>();
}
