#include "serveurhttp/etage_liaison.h"

#include "http/cryptage_internet.h"
#include "plateforme/terminal.h"
#include "regles/droits/protections.h"
#include "services/listes.h"

EtageLiaison::EtageLiaison(TApplicationServeurHttp& application, EtageBase& base, EtageServeurHttp& serveurHttp)
    : FApplication(application), FBase(base), FServeurHttp(serveurHttp) {
  FApplication.CrypterService = TCryptageInternet::CrypterStringService;
}

void EtageLiaison::CreerLiens() {
  EnvironnementLien& liens = FLiens.emplace(FApplication.GetBoucle(), FApplication.Journal);
  const auto tracer = [this](const char* nom, const char* extension) {
    return &FApplication.AjouterTrace(
        {.nom = nom,
         .journal = {.fichier = FApplication.RepertoireApplication() / (FApplication.Nom() + extension),
                     .boucle = &FApplication.GetBoucle()}});
  };
  const TOptionsApplication& options = FApplication.Options;
  liens.TraceReseau = tracer("Reseau", ".Reseau.traces");
  liens.TraceTempsTransfertFlux = tracer("TraceTempsTransfertFlux", ".TempsTransfertFlux.traces");
  if (const Cardinal niveau = options.Librairies.ReseauTraceChargementBase) {
    liens.TraceTempsTransfertFlux->Activer(static_cast<int>(niveau));
  }
  liens.TaillePaquetsFlux = std::clamp<Cardinal>(options.Librairies.ReseauTaillePaquetsFlux, 1, 1 << 14) << 10;
  liens.TailleMaxFlux = std::size_t{options.CommunProduits.ReseauTailleMaxFlux} << 20;
}

void EtageLiaison::Initialiser() {
  CreerLiens();
  TNetBaseCX& base = FBase.NetBase();
  TNetClient& client = FClient.emplace(EntourageClient{
      *FLiens, base, FApplication.MachineEtat, FApplication.ParametresReseau, FApplication.GetDialogue(),
      FApplication.GetEvenements(), FApplication.RepertoireUserApplicationData()});
  FApplication.SuivreModeExclusif([&client] { return client.ClientDonnees.EtatServeur().ModeExclusif; });
  FAbonnements = {client.SurLoginSaisi.Add([this] { InitialiserParametresServiceNT(); }), client.SurBaseLue.Add([&] {
                    InstallerServicesLocaux(base, client.Connecte);
                    InstallerServicesDistants(base, client.Connecte, client.ClientDonnees.Interlocuteur);
                  })};
  if (!base.EstChargee()) FSite.emplace(FServeurHttp.Site(), client, base);
}

void EtageLiaison::Lancer() {
  if (FBase.NetBase().EstChargee()) return;
  FServeurHttp.Site().CoursEstProtege = [this](Cardinal cours) {
    return CoursEstProtegePourUtilisateurConnecte(FBase.Base(), FClient->Connecte, cours);
  };
  if (FFenetres) return FApplication.MachineEtat.Demarrer(*FClient, *FFenetres, false);
  if (!FApplication.ParametresReseau.Verifier()) throw std::runtime_error(RS_PortInutilisable());
  const IdentifiantsService compte = Compte();
  FClient->Saisie.Retenir(compte.Login, compte.MotDePasse);
  FApplication.MachineEtat.Demarrer(*FClient, FSansFenetre.emplace(FApplication.GetBoucle(), *FClient), true);
}

// Started by hand it asks; where nobody can answer, it tries the supervisor of a new user base, who has no password.
IdentifiantsService EtageLiaison::Compte() {
  const TCmdLine& ligne = FApplication.LigneDeCommande();
  const IdentifiantsService recu = IdentifiantsRecus(ligne, LireClePartagee(FApplication.RegistreApplication),
                                                     TCryptageInternet::DecrypterStringService);
  if (!recu.Login.empty() || ligne.EstLanceCommeService()) return recu;
  const auto saisi = EntreeEstUnTerminal() ? DemanderIdentifiants() : std::nullopt;
  return saisi.value_or(IdentifiantsService{std::string(kLoginSuperviseur)});
}

// A service that is installed from now on logs in as this program does.
void EtageLiaison::InitialiserParametresServiceNT() {
  const TypeProfilServeur* const profil = FClient->ProfilEnCours();
  if (!profil) return;
  TServiceNTOrsolen& service = FApplication.Service;
  service = ServiceServeurHttp(service.Description, {profil->Ident, profil->Nom}, FApplication.ParametresReseau);
  const TypeCompteSaisi& compte = FClient->Saisie.Identification();
  ConfierIdentifiants(service, {DecrypterLogin(compte.LoginEtendu), DecrypterMotDePasse(compte.MotDePasseEtendu)},
                      FApplication.CrypterService);
}

void EtageLiaison::Finaliser() noexcept {
  FApplication.MachineEtat.Arreter();
  FApplication.SuivreModeExclusif(nullptr);
  FSansFenetre.reset();
  if (!FClient) return;
  FClient->Arreter();
  FSite.reset();
  // The lists of services were lent the user and the link.
  FBase.NetBase().SetProxiesServicesDistants(nullptr);
  FBase.NetBase().SetProxiesServicesLocaux(nullptr);
  FClient.reset();
}
