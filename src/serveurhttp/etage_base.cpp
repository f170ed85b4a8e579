#include "serveurhttp/etage_base.h"

#include "application/information_application.h"
#include "moteur/fichiers/formats.h"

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
  if (!std::filesystem::exists(fichier)) return NetBase().CreerBaseAvecFichiers(fichier);
  const IResultat erreurs = NetBase().LireBaseDepuisFichiers(fichier, {.Strategies = {GOF_LectureSeule}});
  if (erreurs) NetBase().Journaliser(fichier.native(), erreurs->GetMessage());
}
