#include "utilisateurs/droits.h"

namespace {

constexpr std::uint8_t BitDe(TypeDroit droit) { return static_cast<std::uint8_t>(droit); }

constexpr TypeEnsembleDroits kBitsDesDroits = [] {
  TypeEnsembleDroits bits;
  for (std::uint8_t bit = 0; bit < kNombreValeurs<TypeDroit>; ++bit) {
    if (!NomValeur(static_cast<TypeDroit>(bit)).empty()) bits.Ajouter(bit);
  }
  return bits;
}();

void CompleterAnciensDroits(TypeEnsembleDroits& ensemble) {
  using enum TypeDroit;
  if (ensemble.Contient(BitDe(NouvelleVersion))) return;
  ensemble |= DroitsDesBits(BitDe(CreationDeMatiere), BitDe(ModificationDeSalle));
  ensemble |= DroitsFonctionnelsEnEnsemble({ModificationDeCours, CreationDeCursus, SuppressionDeCursus,
                                            ModificationDeCursus, NouvelleVersion, VisualisationReservationSalle});
  if (ensemble.Contient(BitDe(ActivationUsageExclusif))) {
    ensemble |= DroitsFonctionnelsEnEnsemble({LancementPlacementAuto, RepartirSalles});
  }
  if (ensemble.Contient(BitDe(CreationSuppressionDeCours))) {
    ensemble |= DroitsFonctionnelsEnEnsemble({CreationDeCours, SuppressionDeCours});
  }
}

}  // namespace

TypeEnsembleDroits DroitsParDefautSelonAutorisations(TypeGenreAutorisation autorisations) {
  if (autorisations == GA_Admin) return MasqueDroitsModification;
  return autorisations == GA_Modif ? DroitsParDefautModification : DroitsParDefautConsultation;
}

TypeEnsembleDroits MasqueDroitsSelonAutorisations(TypeGenreAutorisation autorisations) {
  return autorisations == GA_Admin || autorisations == GA_Modif ? MasqueDroitsModification : MasqueDroitsConsultation;
}

TypeEnsembleDroits DroitsFonctionnelsEnEnsemble(const TypeDroitsFonctionnels& droits) {
  TypeEnsembleDroits ensemble;
  for (const TypeDroit droit : droits) ensemble.Ajouter(BitDe(droit));
  return ensemble;
}

TypeDroitsFonctionnels EnsembleEnDroitsFonctionnels(TypeEnsembleDroits ensemble) {
  CompleterAnciensDroits(ensemble);
  ensemble &= kBitsDesDroits;
  return TypeDroitsFonctionnels::DepuisOctets(ensemble.EnOctets().substr(0, sizeof(TypeDroitsFonctionnels))).value();
}

Octets EnsembleEnTableauDroits(const TypeEnsembleDroits& ensemble) { return Octets(ensemble.EnOctets()); }

TypeEnsembleDroits TableauEnEnsembleDroits(Octets tableau) {
  tableau.resize(sizeof(TypeEnsembleDroits));
  return *TypeEnsembleDroits::DepuisOctets(tableau);
}
