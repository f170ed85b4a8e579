#include "serveurhttp/etage_base.h"

#include <fstream>

#include "application/information_application.h"
#include "domaine/parametres/sauvegarde_en_minutes.h"
#include "moteur/fichiers/formats.h"
#include "moteur/netbase/exceptions_net.h"

namespace {

constexpr Texte RS_ChargementEnCours{"SupFichierChargementEnCours", "Chargement en cours"};
constexpr Texte RS_BaseIllisible{"EtageBase_RS_BaseIllisible", "La base \"%s\" ne peut pas être lue. %s"};
constexpr Texte RS_BaseAncienne{"EtageBase_RS_BaseAncienne",
                                "Elle est d'une version antérieure : convertissez-la d'abord, avec la commande "
                                "CxServeur \"%s\" --convertir SPR"};
constexpr Texte RS_PasUneBase{"EtageBase_RS_PasUneBase",
                              "Ce n'est pas une base d'emplois du temps : indiquez un fichier .cmx."};

// Who waits for the program to start sees how far it is; without a window one line tells why it takes longer than a
// moment.
class Chargement : public IProgression {
 public:
  explicit Chargement(TApplicationServeurHttp& application)
      : FApplication(application), FFenetre(application.GetDialogue().CreerProgression()) {}

  void Commencer(const std::string&, std::size_t maximum) override {
    if (FFenetre) FFenetre->Commencer(RS_ChargementEnCours(), maximum);
  }
  void Avancer() override {
    if (FFenetre) return FFenetre->Avancer();
    if (FDit || Boucle::Horloge::now() < FDebut + std::chrono::milliseconds(500)) return;
    FDit = true;
    FApplication.GetDialogue().Informer(FApplication.Nom(), RS_ChargementEnCours());
  }

 private:
  TApplicationServeurHttp& FApplication;
  const std::shared_ptr<IProgression> FFenetre;
  const Boucle::Horloge::time_point FDebut = Boucle::Horloge::now();
  bool FDit = false;
};

std::string PourquoiIllisible(const std::filesystem::path& fichier, const std::exception& erreur) {
  if (dynamic_cast<const EExceptionConversionReservee*>(&erreur)) return RS_BaseAncienne(fichier.native());
  // The engine only calls such a file invalid.
  const bool inconnu = std::ifstream(fichier) && !ListeNetFormatterClassCX().LireInfosVersionFichier(fichier).format;
  return inconnu ? RS_PasUneBase() : TexteComplet(erreur);
}

}  // namespace

TInstanciateurBaseServeurHttp::TInstanciateurBaseServeurHttp(TApplicationServeurHttp& application)
    : FApplication(application) {
  using enum TypeOptionVerification;
  FVerifiables = std::make_shared<TServiceVerifiables>(
      application.GetEvenements(), TypeOptionsVerification{OV_AvecCorrection, OV_AvecTrace, OV_AvecMessage});
  FVerifiables->SurErreur([this](const TOptionsVerification& options, const IResultat& erreur) {
    if (options.Avec(OV_AvecMessage)) AfficherBoiteTrace(erreur);
  });
  application.GetServices().Ajouter(FVerifiables, TServicesApplication::TypeGenreService::S_Defaut,
                                    TServicesApplication::TypePriorite::PS_3, false);
}

void TInstanciateurBaseServeurHttp::AfficherBoiteTrace(const IResultat& resultat) const {
  FApplication.GetDialogue().AfficherMessage("Erreur Base de données", TexteComplet(resultat));
}

TypeCoupleBaseXiNetBase TInstanciateurBaseServeurHttp::InstancierBase(Cardinal rang) {
  SetSauvegardeEnMinutes(FApplication.Options.Debug.SauvegardeEnMinutes);
  auto baseXi = std::make_unique<TBaseXiCX>(rang);
  const TOptionsWrapperLibrairies& options = FApplication.Options.Librairies;
  for (const auto& table : baseXi->Tables()) {
    table->SetControles(
        {.debug = options.Debug, .verifXiModifie = options.XiVerifXiModifie, .checkIndexes = options.XiCheckIndexes});
  }
  const auto compteRendu = [this, &options](const IResultat& resultat) {
    if (resultat && options.NetBaseAffichageTrace) AfficherBoiteTrace(resultat);
  };
  auto netBase = std::make_unique<TNetBaseCX>(
      *baseXi, TypeEnvironnementNetBase{.VersionEcriture = GetInformationApplicationCX().Version,
                                        .Formats = &ListeNetFormatterClassCX(),
                                        .Personnalisation = this,
                                        .Journal = &FApplication.Journal,
                                        .Evenements = &FApplication.GetEvenements(),
                                        .Verifiables = FVerifiables.get(),
                                        .Dialogue = &FApplication.GetDialogue(),
                                        .CompteRendu = compteRendu});
  return {std::move(baseXi), std::move(netBase)};
}

void EtageBase::Initialiser() {
  const std::filesystem::path& fichier = FApplication.Developpeur.Base;
  if (fichier.empty()) return;
  try {
    Chargement chargement(FApplication);
    const IResultat erreurs =
        NetBase().LireBaseDepuisFichiers(fichier, {.Strategies = {GOF_LectureSeule}, .Progression = &chargement});
    if (erreurs) NetBase().Journaliser(fichier.native(), TexteComplet(erreurs));
  } catch (const std::exception& erreur) {
    throw std::runtime_error(RS_BaseIllisible(fichier.native(), PourquoiIllisible(fichier, erreur)));
  }
}
