/*
 * Writes and reads the settings block through one walk, ParcourirBloc, so that both directions
 * meet the sections in the same order. The walk takes the names of kSections, then the later sets,
 * and each set passes its own values through the shared FluxParametres. The header is read before
 * LireBlocParametres is called; the version taken from it decides which sections are expected.
 */
#include "moteur/parametres/bloc_parametres.h"

#include <fmt/format.h>

#include "moteur/netbase/exceptions_net.h"

namespace {

// Those of version 7. The sets that came later stand behind them, in the order of the base.
constexpr std::array<std::string_view, 8> kSections = {"TPS", "DP", "LIBH", "SIT", "STPR", "CFG", "PT", "ETAB"};
constexpr std::string_view kFinDuBloc("\x03\x46\x49\x4E");

TParametresBase& EnsembleDuBloc(const TBaseXi& baseXi, std::string_view nom) {
  if (TParametresBase* ensemble = baseXi.ParametresDeNom(nom)) return *ensemble;
  throw std::logic_error(fmt::format("The base lacks the settings set {}", nom));
}

// `traiter` writes or reads one section.
template <typename Traiter>
void ParcourirBloc(FluxParametres& flux, const TBaseXi& baseXi, TypeEtatVerifications& etat, Traiter traiter) {
  for (const std::string_view nom : kSections) {
    // The state of the tests stands just before the last section, between two canaries that reveal
    // a shift on either side of it.
    if (nom == kSections.back()) {
      flux.Canary();
      flux.Octets(etat);
      flux.Canary();
    }
    traiter(EnsembleDuBloc(baseXi, nom));
  }
  // A later set has a section only if the version of the block is not below its Depuis: one dated
  // 8.1.0 is passed over in a block of 8.0.0.
  for (const auto& ensemble : baseXi.EnsemblesDeParametres()) {
    const auto& [version, sousVersion, release] = ensemble->Depuis();
    const bool estRecent = std::ranges::find(kSections, ensemble->Nom()) == kSections.end();
    if (estRecent && !flux.Avant({version, sousVersion, release})) traiter(*ensemble);
  }
}

}  // namespace

void EcrireBlocParametres(IFormatter& formatter, const TBaseXi& baseXi, const TypeVersion& version,
                          const TypeEtatVerifications& etat) {
  for (const Cardinal numero : {version.NoVersion, version.NoSousVersion, version.NoRelease, version.NoSousRelease}) {
    formatter.Write(static_cast<std::uint16_t>(numero));
  }
  // With the four 16-bit numbers this makes 24 bytes, the twelve std::uint16_t of
  // TypeEnteteParametres.
  formatter.WriteOctets(std::string(16, '\0'));
  FluxParametres flux(formatter, version);
  // Octets takes a writable span because it also reads, so the const state goes through a copy.
  TypeEtatVerifications copie = etat;
  ParcourirBloc(flux, baseXi, copie, [&](const TParametresBase& ensemble) { ensemble.Ecrire(flux); });
  formatter.WriteFlux(kFinDuBloc);
}

IResultat LireBlocParametres(Lecteur& lecteur, const TypeEnteteParametres& entete, TBaseXi& baseXi,
                             TypeEtatVerifications& etat) {
  FluxParametres flux(lecteur, {"", entete[0], entete[1], entete[2], entete[3]});
  if (flux.Avant({8, 0, 0})) flux(flux.AncienneGrille.PlacesParJour, flux.AncienneGrille.HeuresParJour);
  ParcourirBloc(flux, baseXi, etat, [&](TParametresBase& ensemble) { ensemble.Lire(flux); });
  lecteur.ReadFlux();  // the end of the block, whatever it holds
  return flux.Ecarts;
}
