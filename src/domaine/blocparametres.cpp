#include "domaine/blocparametres.h"

namespace {

constexpr std::string_view kFinBlocParametres("\x03\x46\x49\x4E");

void PasserSections(FluxParametres& flux, TBaseXiCX& base) {
  const auto section = [&](TParametresBase& ensemble) {
    flux.EnLecture() ? ensemble.Lire(flux) : ensemble.Ecrire(flux);
  };
  section(base.ParametresTemps);
  section(base.DemiPension);
  section(base.LibelleHeure);
  section(base.ParametresSite);
  section(base.ParametresStatutProfesseur);
  section(base.ParametresConfiguration);
  section(base.ParametresTaches);
  flux.Canary();
  TypeInfosVerifications& infos = base.InfosVerifications;
  flux(infos.DateDerniereVerification, infos.DateDerniereReparation, infos.NombreCours, infos.NombreRessources);
  flux.Canary();
  section(base.ParametresEtablissementEntete);
}

}  // namespace

void EcrireBlocParametres(IFormatter& formatter, TBaseXiCX& base, const TypeVersion& version) {
  for (const Cardinal numero : {version.NoVersion, version.NoSousVersion, version.NoRelease, version.NoSousRelease}) {
    formatter.Write(static_cast<std::uint16_t>(numero));
  }
  formatter.WriteOctets(Octets(16, '\0'));
  FluxParametres flux(formatter, version);
  PasserSections(flux, base);
  formatter.WriteFlux(kFinBlocParametres);
}

TypeVersion LireBlocParametres(Lecteur& lecteur, TBaseXiCX& base) {
  std::array<std::uint16_t, 12> entete;
  for (std::uint16_t& mot : entete) mot = lecteur.Read<std::uint16_t>();
  const TypeVersion version = {"", entete[0], entete[1], entete[2], entete[3]};
  FluxParametres flux(lecteur, version);
  if (flux.Avant({8, 0, 0})) {
    base.ParametresTemps.Modifier([&](auto& grille) { flux(grille.PlacesParJour, grille.HeuresParJour); });
  }
  PasserSections(flux, base);
  lecteur.ReadFlux();  // the end, whatever it holds
  return version;
}
