/*
 * Turns the general application into the web server program, with its settings, language, journal,
 * traces and connection states. The constructor builds these members upon each other and adds the
 * product's own stage, which loads the language, takes the lock against a second instance and
 * reads the network settings before later stages initialise. The command line is looked at earlier
 * still: a request to install or remove the system service is carried out there and gives the exit
 * code, and no stage is started. Once the program serves, the idle callback moves the connection's
 * state machine forward.
 */
#include "application/application_serveur_http.h"

#include <fmt/format.h>

#include <algorithm>

#include "application/erreur_titree.h"
#include "application/information_application.h"
#include "application/journaux/pile_appels.h"
#include "application/langues/table_traductions.h"
#include "application/langues/traductions.h"
#include "application/systeme/raccourcis.h"
#include "application/systeme/service_control_manager.h"
#include "application/systeme/textes_service.h"
#include "fondation/resultats/declenchement.h"
#include "plateforme/processus.h"
#include "types/instance.h"

namespace {

// Each text pairs an identifier with its French wording. It is called like a function to get the
// words to show, and the arguments fill its %s, as in RS_NomRaccourci(nomProfil).
constexpr Texte RS_ServiceDescription{"ApplicationServeurHttpServiceDescription",
                                      "Publie les emplois du temps de CORMALEX sur Internet."};
constexpr Texte RS_DejaLance{"ApplicationServeurHttpNePeutEtreLance2Fois",
                             "CORMALEX.net ne peut être éxécuté qu'une seule fois."};
constexpr Texte RS_ExecutionImpossible{"ApplicationServeurHttpExecutionImpossible", "Exécution impossible"};
constexpr Texte RS_NomRaccourci{"ApplicationServeurHttpFormatNomRaccourci", "CORMALEX.net - %s"};
constexpr Texte RS_DescriptionRaccourci{"ApplicationServeurHttpFormatDescriptionRaccourci",
                                        "Lance CORMALEX.net sur le planning %s"};
constexpr Texte RS_CreationServiceNT{"ApplicationCommuneOrsolen_RS_CreationServiceNT",
                                     "Création du service Windows en cours ..."};
constexpr Texte RS_SuppressionServicesNT{"ApplicationCommuneOrsolen_RS_SuppressionServicesNT",
                                         "Suppression de services Windows en cours ..."};

constexpr Texte RS_ReglagesNonGardes{
    "ApplicationServeurHttp_RS_ReglagesNonGardes",
    "Le dossier de ce compte ne peut pas être écrit : les réglages et le journal des événements vont dans %s, et ne "
    "sont pas gardés. La variable XDG_DATA_HOME peut en nommer un autre."};
constexpr Texte RS_OperationRefusee{"ApplicationServeurHttp_RS_OperationRefusee", "Opération refusée : %s"};
constexpr Texte RS_CompteRequis{"ApplicationServeurHttp_RS_CompteRequis",
                                "Le service a besoin d'un compte du serveur principal : donnez son code, puis son mot "
                                "de passe."};

// Identifiers and names of the event journal's categories.
constexpr std::pair<std::string_view, Texte> kCategories[] = {
    {"Application", Texte{"ApplicationCX_RS_CategorieApplication", "Application"}},
    {"Base", Texte{"ApplicationCX_RS_CategorieBase", "Base de données"}},
    {"Archivage", Texte{"ApplicationCX_RS_CategorieArchivage", "Archivage"}},
    {"Sauvegarde", Texte{"ApplicationCX_RS_CategorieSauvegarde", "Sauvegarde"}},
    {"Import", Texte{"ApplicationCX_RS_CategorieImport", "Import"}},
    {"Export", Texte{"ApplicationCX_RS_CategorieExport", "Export"}},
};

// Binds the registry to this program's name and version, so that RegistreApplication needs no
// further details from its callers.
TRegistreApplication RegistreDuProgramme(TRegistre& registre) {
  const TypeVersion& version = GetInformationApplicationCX().Version;
  return {registre, version.NomApplication.Texte(), version.NoVersion, version.NoSousVersion};
}

// That program starts the one with windows by itself, when there is a display.
std::filesystem::path CheminSansFenetres() { return CheminExecutable().replace_extension(); }

// For developers, in the journal.
void TracerRefus(TApplicationServeurHttp& application, const IResultat& refus) {
  const TOptionsWrapperLibrairies& options = application.Options.Librairies;
  // Either option is enough for an entry in the journal, but only the second one adds the call
  // stack. With the first alone, pile stays empty.
  if (!options.ResultatBaseTracer && !options.ResultatBaseTracerPileAppel) return;
  std::string pile;
  if (options.ResultatBaseTracerPileAppel) {
    try {
      pile = TPileDAppel(1, options.ResultatBaseProfondeurPileAppels).StrPileDAppel();
    } catch (const std::system_error& erreur) {  // the refusal goes on, whatever hinders its trace
      pile = erreur.what();
    }
  }
  application.Journal.AjoutEvenement("Application", RS_PrioriteInfo(), RS_OperationRefusee(TexteComplet(refus)), pile);
}

// The order inside Initialiser matters: the language comes first because the texts that follow
// depend on it, and the instance check comes before the network settings are read. A throw from
// here reaches the guard around the start, which shows it and ends the program with code 1.
class EtageProduit : public Etage {
 public:
  explicit EtageProduit(TApplicationServeurHttp& application) : FApplication(application) {}

  void Initialiser() override {
    // This hook lies outside the stage and holds its address, hence the reset in Finaliser: a
    // refusal that came after the stage's destruction would otherwise call into a dead object.
    SurDeclenchement = [this](const IResultat& refus) { TracerRefus(FApplication, refus); };
    FApplication.ChargerLangue();
    // The constructor had already set this description, but before any language was loaded; it is
    // set again now that the translation can be found.
    FApplication.Service.Description = RS_ServiceDescription();
    if (!FApplication.GardeSesReglages()) {
      FApplication.GetDialogue().Informer(FApplication.Nom(),
                                          RS_ReglagesNonGardes(FApplication.RepertoireUserApplicationData().native()));
    }
    // The lock goes into a member and not into a local variable, which would give it up at the end
    // of this method and let a second instance start.
    if (InstanceDejaLancee(FApplication.RepertoireApplication(), FVerrou)) {
      throw EErreurTitree(RS_ExecutionImpossible(), RS_DejaLance());
    }
    // The names are asked for here, after ChargerLangue, while the identifiers stay the same in
    // every language.
    for (const auto& [ident, nom] : kCategories) FApplication.Journal.AjoutCategorie(ident, {.nom = nom()});
    FApplication.RegistreApplication.LireNombreBasesMemorisees(10);
    FApplication.LireParametresReseau();
  }

  // Announced only once every stage has initialised, so a start that fails earlier never shows
  // this line.
  void Lancer() override {
    FApplication.GetDialogue().Informer(FApplication.Nom(),
                                        fmt::format("{} dans {}", GetInformationApplicationCX().StrTitreApplicationCX(),
                                                    FApplication.RepertoireApplication().native()));
  }

  void Finaliser() noexcept override { SurDeclenchement = nullptr; }

 private:
  TApplicationServeurHttp& FApplication;
  Descripteur FVerrou;  // as long as the program runs
};

}  // namespace

// Members are built in the order of their declaration, whatever the order written here. FRegistre
// and FTraces come first in the class because AjouterTrace, called to build MachineEtat, uses
// both; Developpeur precedes Options, whose question callback reads it. Moving a declaration can
// therefore make a member use another that does not exist yet.
TApplicationServeurHttp::TApplicationServeurHttp(TCmdLine ligneDeCommande, IDialogue& dialogue)
    : TApplicationOrsolen(std::move(ligneDeCommande), dialogue),
      FRegistre(FichiersRegistre::ParDefaut(RepertoireUserApplicationData())),
      Developpeur(LigneDeCommande()),
      Options(
          RepertoireApplication(),
          [&](const std::string& question) { return Developpeur.Options || GetDialogue().Confirmer(Nom(), question); }),
      RegistreApplication(RegistreDuProgramme(FRegistre)),
      Journal(RepertoireUserApplicationData() / "JournalEvenements"),
      Langue(RepertoireApplication()),
      Service(ServiceServeurHttp(RS_ServiceDescription())),
      MachineEtat(GetBoucle(), AjouterTrace({.nom = "EtatsClient",
                                             .journal = {.fichier = RepertoireApplication() / (Nom() + ".Etats.traces"),
                                                         .boucle = &GetBoucle()},
                                             .controle = false})) {
  // True lets the loop fall asleep, false asks for another turn at once. Inside a nested wait the
  // answer is true without touching the state machine, so no state is entered while a handler is
  // still waiting.
  OnIdleProc = [this] { return GetBoucle().Profondeur() > 1 || MachineEtat.FaireSelonEtat(); };
  // Added by the constructor, so it initialises before any stage that the caller adds, and is
  // finalised after them.
  Ajouter<EtageProduit>(*this);
}

TTraceSimple& TApplicationServeurHttp::AjouterTrace(OptionsTrace options) {
  // Read before options is moved away on the next line, since the name is the key. Without a value
  // in the registry the level is 0.
  const Integer niveau = FRegistre.LireClefInt(Branche::Machine, R"(Software\Orsolen\Traces)", options.nom).value_or(0);
  TTraceSimple& trace = FTraces.Ajouter(std::move(options));
  trace.Activer(niveau);
  return trace;
}

void TApplicationServeurHttp::ChargerLangue() {
  // Registered before the loading, so that the dictionary hears of the module that is about to be
  // loaded.
  Langue.EnregistrerNotifiable(FDictionnaire);
  const IResultat erreur = Langue.ChargerModulePourLaLocale("");
  // Success is judged by the presence of translations and not by the returned result, which only
  // serves to complete the message when there are none.
  if (TraductionsChargees()) return;
  // In French whatever happens: there are no other texts.
  throw std::runtime_error("Installation incorrecte : impossible de charger le module de ressources." +
                           (erreur ? " (" + erreur->GetMessage() + ")" : ""));
}

void TApplicationServeurHttp::LireParametresReseau() {
  ParametresReseau.Lire(RegistreApplication);
  // Read after the settings, so that the command line has the last word.
  ParametresReseau.Lire(LigneDeCommande());
}

bool TApplicationServeurHttp::IsModeExclusifInfo(TypeInfoModeExclusif info) const {
  // Every other question gets false, and so does this one as long as SuivreModeExclusif has
  // provided no function.
  return info == TypeInfoModeExclusif::IME_ConsultationTemporaire && FModeExclusifServeur && FModeExclusifServeur();
}

bool TApplicationServeurHttp::CreerRaccourci(const std::string& nomProfil) const {
  std::string nom = RS_NomRaccourci(nomProfil);
  std::ranges::replace(nom, '/', '-');  // "2010/2011" names no folder
  // The leading :: is needed: without it the name would be looked up in the class and find this
  // very method. Profile "2010/2011" gives a shortcut named "CORMALEX.net - 2010-2011", while the
  // argument keeps its slash, so that the program still finds the profile.
  return ::CreerRaccourci({.nom = nom,
                           .cible = CheminSansFenetres(),
                           .arguments = {nomProfil},
                           .description = RS_DescriptionRaccourci(nomProfil)},
                          TypeEmplacementRaccourci::ER_Bureau) == TypeRetourCreationRaccourci::ECR_OK;
}

std::optional<int> TApplicationServeurHttp::TraiterLigneDeCommande() {
  // Looked at before the installation: when both are asked for, only the removal takes place.
  if (Developpeur.Desinstaller) {
    const bool supprime = DesinstallerServiceNT();
    supprime ? GetDialogue().Informer(Nom(), RS_ServiceSupprime())
             : GetDialogue().Afficher(RS_SuppressionServiceNTImpossibleTitre(), RS_ServiceNonSupprime());
    return supprime ? 0 : 1;
  }
  if (!Developpeur.Installer) return {};
  // The service's account has settings of its own: it needs those of whoever installs it.
  LireParametresReseau();
  Service.ParametresLigneDeCommande = ParametresReseau.ConstruireParametresLigneDeCommande(ParametresReseau.NomProfil);
  // Each step runs only if the one before succeeded: settings checked, account entrusted, service
  // installed. The first error is the one shown, and after an error nothing is installed.
  IResultat erreur = ParametresReseau.Verifier() ? ConfierCompte() : std::make_shared<TErreur>(RS_PortInutilisable());
  if (!erreur) erreur = InstallerServiceNT();
  if (erreur) {
    GetDialogue().Afficher(RS_CreationServiceNTImpossibleTitre(), erreur->GetMessage());
  } else {
    GetDialogue().Informer(RS_CreationServiceNTTermineeTitre(),
                           TServiceControlManager().SuiteDeLInstallation(Service.Identifiant, Nom()));
  }
  return erreur ? 1 : 0;
}

IResultat TApplicationServeurHttp::ConfierCompte() {
  // An account given with L is taken without a question. Otherwise one is asked for only when
  // CrypterService has been provided and the command line has parameters, and giving no answer
  // stops the installation. In the remaining case the result is null and the service is installed
  // without an account.
  if (const auto identifiants = LigneDeCommande().ValeurParam("L")) {
    ConfierIdentifiants(Service, *identifiants);
  } else if (CrypterService && LigneDeCommande().ParamCount() > 0) {
    const auto compte = DemanderIdentifiants();
    if (!compte) return std::make_shared<TErreur>(RS_CompteRequis());
    ConfierIdentifiants(Service, *compte, CrypterService);
  }
  return nullptr;
}

IResultat TApplicationServeurHttp::InstallerServiceNT() {
  // A process that itself runs as a service does not install one.
  if (LigneDeCommande().EstLanceCommeService()) {
    return std::make_shared<TErreur>(RS_ErreurDesinstallationServiceNTImpossibleLanceEnService(Nom()));
  }
  IResultat resultat;
  GetDialogue().FairePatienter(Nom(), RS_CreationServiceNT(), [&] {
    resultat = TServiceControlManager().InstallerServiceNT(Service, CheminSansFenetres());
  });
  return resultat;
}

// Known by the program that it starts: its name depends on who installed it, and may be that of another folder's.
bool TApplicationServeurHttp::DesinstallerServiceNT() {
  // Filled in by reference while the waiting message is shown, and read once FairePatienter has
  // returned.
  bool supprime = false;
  GetDialogue().FairePatienter(Nom(), RS_SuppressionServicesNT(), [&] {
    const TServiceControlManager gestionnaire;
    const auto services = gestionnaire.ChercherServicesOrsolen("", CheminSansFenetres());
    supprime = !services.empty();
    // &= does not stop at a failure, unlike &&: with two services, if the first cannot be removed,
    // the second is still tried and the answer is false. Finding no service at all also gives
    // false, hence exit code 1.
    for (const auto& service : services) supprime &= gestionnaire.DesinstallerServiceNT(service.identifiant);
  });
  return supprime;
}
