#include "serveurhttp/etage_base.h"

#include <fstream>

#include "application/information_application.h"
#include "moteur/fichiers/formats.h"

namespace {

constexpr Texte RS_BaseIllisible{"EtageBase_RS_BaseIllisible", "La base \"%s\" ne peut pas être lue. %s"};
constexpr Texte RS_PasUneBase{"EtageBase_RS_PasUneBase",
                              "Ce n'est pas une base d'emplois du temps : indiquez un fichier .cmx."};

// The engine only calls such a file invalid.
std::string PourquoiIllisible(const std::filesystem::path& fichier, const std::exception& erreur) {
  const bool inconnu = std::ifstream(fichier) && !ListeNetFormatterClassCX().LireInfosVersionFichier(fichier).format;
  return inconnu ? RS_PasUneBase() : TexteComplet(erreur);
}

}  // namespace

TypeCoupleBaseXiNetBase TInstanciateurBaseServeurHttp::InstancierBase(Cardinal rang) {
  auto baseXi = std::make_unique<TBaseXiCX>(rang);
  const TOptionsWrapperLibrairies& options = FApplication.Options.Librairies;
  for (const auto& table : baseXi->Tables()) {
    table->SetControles({.debug = options.XiDebugXi,
                         .verifXiModifie = options.XiVerifXiModifie,
                         .checkIndexes = options.XiCheckIndexes});
  }
  auto netBase = std::make_unique<TNetBaseCX>(
      *baseXi, TypeEnvironnementNetBase{.VersionEcriture = GetInformationApplicationCX().Version,
                                        .Formats = &ListeNetFormatterClassCX(),
                                        .Personnalisation = this,
                                        .Journal = &FApplication.Journal,
                                        .Evenements = &FApplication.GetEvenements()});
  return {std::move(baseXi), std::move(netBase)};
}

void EtageBase::Initialiser() {
  const std::filesystem::path& fichier = FApplication.Developpeur.Base;
  if (fichier.empty()) return;
  try {
    const IResultat erreurs = NetBase().LireBaseDepuisFichiers(fichier, {.Strategies = {GOF_LectureSeule}});
    if (erreurs) NetBase().Journaliser(fichier.native(), TexteComplet(erreurs));
  } catch (const std::exception& erreur) {
    throw std::runtime_error(RS_BaseIllisible(fichier.native(), PourquoiIllisible(fichier, erreur)));
  }
}
