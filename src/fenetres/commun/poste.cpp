#include "fenetres/commun/poste.h"

#include <fmt/format.h>

#include <algorithm>

#include "plateforme/reseau/noms.h"

namespace {

constexpr Texte RS_ParametresNonEnregistres{
    "Poste_RS_ParametresNonEnregistres",
    "Les paramètres n'ont pas pu être enregistrés : ils ne vaudront que jusqu'à l'arrêt du programme. Vérifiez que "
    "vous pouvez écrire dans %s."};
constexpr Texte RS_PublicationImpossible{"Poste_RS_PublicationImpossible", "Le site ne peut pas être publié. %s"};
constexpr Texte RS_PublicationArretee{"Poste_RS_PublicationArretee", "La publication est arrêtée."};

}  // namespace

Poste::Poste(TApplicationServeurHttp& application, const Etages& etages)
    : Application(application),
      Site(etages.ServeurHttp.Site()),
      Client(etages.Liaison.Client()),
      Liens(etages.Liaison.Liens()),
      Comptes(Client.Utilisateurs.GetBaseXiUTI()),
      SansServeur(etages.Base.NetBase().EstChargee()),
      FEtages(etages) {
  const auto changement = [this](TypeGenreModif, Cardinal) { SurChangement.Invoke(); };
  FAbonnements = {
      Comptes.Utilisateur.SurChangement.Add(changement), Comptes.GroupeUtilisateurs.SurChangement.Add(changement),
      Comptes.AffectationUtilisateur.SurChangement.Add(changement), Comptes.ProfilServeur.SurChangement.Add(changement),
      SurChangement.Add([this] { NoterQuiDeverrouille(); })};
}

// --- The connection

void Poste::Connecter() {
  Client.Abandonner();
  Client.EffacerErreurs();
  Application.MachineEtat.Interrompre(TypeEtatClient::EHC_DeconnecteDuControleur);
}

bool Poste::Enregistrer(const TParametresReseauClientCx& reseau) {
  reseau.Ecrire(Application.RegistreApplication);
  // Either branch of the registry may be closed to this user: what counts is what the next start will read.
  TParametresReseauClientCx relus;
  relus.Lire(Application.RegistreApplication);
  const bool enregistres =
      relus.ConstruireParametresLigneDeCommande({}) == reseau.ConstruireParametresLigneDeCommande({}) &&
      relus.VerrouillageAutomatique == reseau.VerrouillageAutomatique;
  if (!enregistres) Signaler(RS_ParametresNonEnregistres(Application.RepertoireUserApplicationData().native()));
  return enregistres;
}

void Poste::ReglerVerrouillageAutomatique(bool actif) {
  Application.ParametresReseau.VerrouillageAutomatique = actif;
  TParametresReseauClientCx enregistres;  // without what the command line or the page of the connection has changed
  enregistres.Lire(Application.RegistreApplication);
  enregistres.VerrouillageAutomatique = actif;
  Enregistrer(enregistres);
  SurChangement.Invoke();
}

void Poste::OuvrirProfil(const std::string& nom) {
  Application.ParametresReseau.NomProfil = nom;  // for a connection that has to be made again
  Client.OuvrirProfil(nom);
}

void Poste::Deconnecter() {
  if (SiteOuvert()) ArreterPublication();
  Application.MachineEtat.LoginAutomatique = false;
  Application.ParametresReseau.NomProfil.clear();
  DerniereErreur.clear();
  Client.EffacerErreurs();
  Client.Abandonner();
}

// --- The account

bool Poste::EstIdentifie() const { return Client.ClientDonnees.EstLogue() || Client.ClientLicences.EstLogue(); }

bool Poste::ComptesRecus() const {
  return Etat() == TypeEtatClient::EHC_LogueAuControleur || Etat() >= TypeEtatClient::EHC_Logue;
}

Cardinal Poste::GetNumeroUtilisateurConnecte() const {
  return EstIdentifie() ? Comptes.Utilisateur.NumeroDeLogin(Client.Saisie.Identification().LoginEtendu) : 0;
}

std::string Poste::GetLoginUtilisateurConnecte() const {
  return EstIdentifie() ? DecrypterLogin(Client.Saisie.Identification().LoginEtendu) : "";
}

bool Poste::EstAdministrateur(Cardinal utilisateur) const {
  if (utilisateur == 0) return false;
  if (utilisateur == Comptes.Utilisateur.FNumeroSuperviseur) return true;
  const TXiAffectationUtilisateur& affectations = Comptes.AffectationUtilisateur;
  const Cardinal profil = Client.Connecte.NumeroProfilServeurEnCours();
  return profil != 0 ? affectations.LUtilisateurEstAdministrateurDuProfilServeur(utilisateur, profil)
                     : affectations.UtilisateurEstAdministrateurDAuMoinsUnServeur(utilisateur);
}

// The next connection empties the users before it logs in, and the account that has opened this one may be refused
// then. Whoever was dismissed before the link ended, or has lost his group, is not among them.
void Poste::NoterQuiDeverrouille() {
  if (!EstIdentifie() || !ComptesRecus()) return;
  const Cardinal profil = Client.Connecte.NumeroProfilServeurEnCours(), connecte = GetNumeroUtilisateurConnecte();
  const bool admisEncore =
      profil == 0 || Comptes.AffectationUtilisateur.LUtilisateurEstConnuDuProfilServeur(connecte, profil);
  const Cardinal lui = admisEncore ? connecte : 0;
  std::vector<TypeUtilisateur> admis, sansMotDePasse;
  for (const Cardinal numero : Comptes.Utilisateur.Numeros()) {
    if (numero != lui && !EstAdministrateur(numero)) continue;
    const TypeUtilisateur& utilisateur = Comptes.Utilisateur.Get(numero);
    const bool protege = numero == lui || !DecrypterMotDePasse(utilisateur.MotDePasse).empty();
    (protege ? admis : sansMotDePasse).push_back(utilisateur);
  }
  // Whoever knows the code of an account without a password gets in: they count only where nobody else is left.
  FDeverrouillent = std::move(admis.empty() ? sansMotDePasse : admis);
}

bool Poste::PeutDeverrouiller(std::string_view login, std::string_view motDePasse) const {
  const TypeLoginCrypte saisi = CrypterLogin(login);
  const std::string secret = DecrypterMotDePasse(CrypterMotDePasse(motDePasse));
  return std::ranges::any_of(FDeverrouillent, [&](const TypeUtilisateur& utilisateur) {
    return ComparerLoginsCryptes(saisi, utilisateur.LoginUtilisateur) == 0 &&
           secret == DecrypterMotDePasse(utilisateur.MotDePasse);
  });
}

// --- The site

void Poste::DemarrerPublication() {
  if (SiteOuvert()) return;
  try {
    FEtages.ServeurHttp.Ouvrir();
  } catch (const std::exception& erreur) {
    ArreterPublication();
    return Signaler(RS_PublicationImpossible(erreur.what()));
  }
  Site.Reprendre();
  if (!SansServeur) Site.Saisies.Activer();
  Site.StopperPublicationUrgence = false;
  SurChangement.Invoke();
}

void Poste::ArreterPublication() {
  Site.StopperPublicationUrgence = true;
  Site.Saisies.Arreter();
  Site.Suspendre();
  Site.ArreterPublication();
  Application.GetDialogue().Informer(Application.Nom(), RS_PublicationArretee());
  SurChangement.Invoke();
}

std::string Poste::PortDuSite() const {
  if (SiteOuvert()) return std::to_string(Site.Serveur.Port());
  if (Application.Developpeur.Port) return std::to_string(*Application.Developpeur.Port);
  return Site.Parametres->Port.empty() ? "80" : Site.Parametres->Port;
}

std::string Poste::Adresse(std::string_view chemin) const {
  const std::string port = PortDuSite();
  return fmt::format("http://{}{}{}", NomHoteLocal(), port == "80" ? "" : ":" + port, chemin);
}

void Poste::Regler(const std::function<void(TypeParametresServeurHttp&)>& changer) {
  const bool enregistre = Site.Parametres.Modifier(changer);
  Site.AppliquerParametres();
  SurChangement.Invoke();
  if (!enregistre) Signaler(RS_ParametresNonEnregistres(Application.RepertoireApplication().native()));
}
