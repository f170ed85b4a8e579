#include "fenetres/principale/ecran_client_nouveau.h"

#include <QPointer>

#include "controles/liste/saisie.h"
#include "controles/peau/gestion_skin.h"
#include "controles/socle/bureau.h"
#include "fenetres/commun/liste_articles.h"
#include "fenetres/connexion/page_connexion.h"
#include "fenetres/publication/page_publication.h"
#include "fenetres/utilisateurs/fiche_profils_utilisateurs.h"
#include "fenetres/utilisateurs/page_profils.h"
#include "fenetres/utilisateurs/page_utilisateurs.h"
#include "plateforme/valeur_provisoire.h"

using enum TypeEtatClient;

namespace {

constexpr Texte RS_OngletConnexion{"EcranClient_RS_OngletConnexion", "&Connexion"};
constexpr Texte RS_OngletProfils{"EcranClient_RS_OngletProfils", "P&rofils"};
constexpr Texte RS_OngletPublication{"EcranClient_RS_OngletPublication", "&Publication"};
constexpr Texte RS_OngletUtilisateurs{"EcranClient_RS_OngletUtilisateurs", "&Utilisateurs"};
constexpr Texte RS_OngletGroupes{"EcranClient_RS_OngletGroupes", "&Groupes"};
constexpr Texte RS_Patientez{"EcranClient_RS_Patientez", "Un instant…"};
constexpr Texte RS_InviteIdentification{"EcranClient_RS_InviteIdentification", "Avec un compte du serveur principal"};
constexpr Texte RS_FenetreVerrouillee{"EcranClient_RS_FenetreVerrouillee", "La fenêtre est verrouillée"};
constexpr Texte RS_VerrouSansEffet{"EcranClient_RS_VerrouSansEffet", "Cela ne change rien pour les visiteurs du site."};
constexpr Texte RS_Deverrouiller{"EcranClient_RS_Deverrouiller", "Déverrouiller…"};
constexpr Texte RS_QuestionDeconnexion{"EcranClient_RS_QuestionDeconnexion",
                                       "Se déconnecter ? La publication du site sera arrêtée."};
constexpr Texte RS_EtatPublie{"EcranClient_RS_EtatPublie", "Site publié"};
constexpr Texte RS_EtatNonPublie{"EcranClient_RS_EtatNonPublie", "Site non publié"};
constexpr Texte RS_EtatSuspendu{"EcranClient_RS_EtatSuspendu", "Site suspendu, en attente du serveur principal"};
constexpr Texte RS_EtatDeconnecte{"EcranClient_RS_EtatDeconnecte", "Non connecté"};
constexpr Texte RS_EtatRecherche{"EcranClient_RS_EtatRecherche", "Recherche du contrôleur…"};
constexpr Texte RS_EtatControleur{"EcranClient_RS_EtatControleur", "Connecté au contrôleur"};
constexpr Texte RS_EtatVersion{"EcranClient_RS_EtatVersion", "Récupération de la version du Serveur ..."};
constexpr Texte RS_EtatConnexion{"EcranClient_RS_EtatConnexion", "Connexion au serveur principal…"};
constexpr Texte RS_EtatIdentification{"EcranClient_RS_EtatIdentification", "Identification…"};
constexpr Texte RS_EtatChargement{"EcranClient_RS_EtatChargement", "Réception de la base…"};

constexpr std::chrono::seconds kDureeAvisDeCoupure{5};

// The link tells what to do in its last sentence, which may name a switch.
std::string SansConseilDeLigneDeCommande(const std::string& message) {
  const std::size_t option = std::min(message.find("(--"), message.find(" -P "));
  const std::size_t fin = option == message.npos ? option : message.rfind(". ", option);
  return fin == message.npos ? message : message.substr(0, fin + 1);
}

}  // namespace

std::string TexteDeLEtat(const Poste& poste) {
  const TypeEtatClient etat = poste.Etat();
  if (poste.BaseDisponible()) return poste.SiteOuvert() ? RS_EtatPublie() : RS_EtatNonPublie();
  if (poste.SiteOuvert()) return RS_EtatSuspendu();
  if (poste.AuRepos()) return RS_EtatDeconnecte();
  if (etat < EHC_ConnecteAuControleur) return RS_EtatRecherche();
  if (etat == EHC_ConnecteAuControleur || etat == EHC_ConnecteAuServeur) return RS_EtatVersion();
  if (etat < EHC_ServeurSelectionne) return RS_EtatControleur();
  if (etat < EHC_EnCoursDeSaisieDuLogin) return RS_EtatConnexion();
  return etat < EHC_Logue ? RS_EtatIdentification() : RS_EtatChargement();
}

bool FermerFenetresProfilSurEcranClient(const QWidget& fenetre) {
  std::vector<QPointer<QWidget>> ouvertes;
  for (QWidget* autre : QApplication::topLevelWidgets()) {
    if (autre != &fenetre && autre->isVisible()) ouvertes.emplace_back(autre);
  }
  for (const QPointer<QWidget>& autre : ouvertes) {
    if (autre) autre->close();
  }
  return !ouvertes.empty();
}

TEcranClientNouveau::TEcranClientNouveau(Poste& poste)
    : Activite(poste.Application.GetBoucle(), [this] { SetVerrouillageActif(true); }), FPoste(poste) {
  CreerOnglets();
  CreerPanneaux();
  FAbonnements = {poste.SurChangement.Add([this] { Actualiser(); }),
                  poste.Client.SurEchec.Add([this](const std::string& message) { SurEchec(message); })};
  Actualiser();
}

void TEcranClientNouveau::CreerOnglets() {
  addWidget(Travail);
  Travail->SetJeuxCouleursDefaut(SkinDataDe(kSkinFenetres)->GetSkinJeuxCouleurs());
  Travail->Ajouter("PRM_CNX", RS_OngletConnexion(), new PageConnexion(FPoste));
  Travail->Ajouter("PLANGS", RS_OngletProfils(), new PageProfils(FPoste, [this] { IdentifierAuControleur(); }));
  Travail->Ajouter("PRM_PUB", RS_OngletPublication(), new PagePublication(FPoste));
  Travail->Ajouter("UTILISATEURS", RS_OngletUtilisateurs(), new PageUtilisateurs(FPoste));
  Travail->Ajouter("GROUPES", RS_OngletGroupes(), new TFicheProfilsUtilisateurs(FPoste));
  Travail->Activer(FPoste.SansServeur ? "PRM_PUB" : "PRM_CNX", true);
  if (!FPoste.SansServeur) return;
  for (const char* onglet : {"PRM_CNX", "PLANGS", "UTILISATEURS", "GROUPES"}) Travail->Masquer(onglet);
}

QWidget* TEcranClientNouveau::Panneau(const char* image, QLabel* titre, QWidget* detail, QWidget* commande) {
  auto* panneau = new QWidget;
  panneau->setAutoFillBackground(true);
  panneau->setBackgroundRole(QPalette::Base);
  panneau->setFocusProxy(commande);
  QLabel* const dessin = Etiquette("");
  const QImage* const teintee = SkinDataDe(kSkinFenetres)->GetImageSkinnee(image);
  dessin->setPixmap(QPixmap::fromImage(teintee ? *teintee : Travail->GetImage(image)));
  if (auto* texte = dynamic_cast<QLabel*>(detail)) texte->setWordWrap(false);
  QVBoxLayout* const colonne = Colonne(panneau);
  colonne->addStretch(2);
  for (QWidget* controle : std::initializer_list<QWidget*>{dessin, titre, detail, commande}) {
    if (controle == titre || controle == commande) colonne->addSpacing(kEspace + 4);
    // In a row of its own, not merely centred: it is measured at its own width, at which a text may take two lines.
    colonne->addLayout(Rangee({nullptr, controle, nullptr}));
  }
  colonne->addStretch(3);
  addWidget(panneau);
  return panneau;
}

void TEcranClientNouveau::CreerPanneaux() {
  const auto abandonner = [this] { Deconnecter(); };
  Patience = Panneau("Sablier", Intertitre(RS_Patientez(), 11), FEtape, Bouton(SupConstAnnuler(), abandonner));
  Patience->setFocusProxy(nullptr);  // it comes under the hands of who types: one Enter too many would cancel
  FIdentification->BtnValider->OnClick = [this] { ValiderIdentification(); };
  FIdentification->BtnAnnuler->OnClick = abandonner;
  FPanneauIdentification = Panneau("IconeProgramme", Intertitre(RS_TitreIdentification(), 11),
                                   Note(RS_InviteIdentification()), FIdentification);
  FPanneauVerrou = Panneau("IconeProgramme", Intertitre(RS_FenetreVerrouillee(), 11), Note(RS_VerrouSansEffet()),
                           Bouton(RS_Deverrouiller(), [this] { Deverrouiller(); }));
}

void TEcranClientNouveau::Actualiser() {
  const TypeEtatClient etat = FPoste.Etat();
  const bool comptesRecus = FPoste.ComptesRecus();
  Travail->Activer("PLANGS", comptesRecus || (etat >= EHC_PretPourChargerProfil && etat < EHC_ServeurSelectionne));
  Travail->Activer("UTILISATEURS", comptesRecus);
  Travail->Activer("GROUPES", comptesRecus);
  // Calls that nobody asked for leave the user to what he is doing, until one is answered.
  const bool rappel = FReprises && etat < EHC_ConnecteAuServeur;
  // What the lock covers gets no key: Qt gives the focus to hidden controls, too.
  const bool active = !FVerrouille && (FReglage.active || rappel), reactive = active && !Travail->isEnabled();
  Travail->setEnabled(active);
  FPanneauIdentification->setEnabled(!FVerrouille);
  FEtape->setText(EnQt(TexteDeLEtat(FPoste)));

  const bool enChemin = !rappel && (FReglage.patience || (etat >= EHC_ServeurSelectionne && etat < EHC_BaseChargee));
  QWidget* const dessus = FVerrouille               ? FPanneauVerrou
                          : FReglage.identification ? FPanneauIdentification
                          : enChemin                ? Patience
                                                    : Travail;
  if (dessus != currentWidget()) {
    setCurrentWidget(dessus);
    dessus->setFocus();
  }
  // A page that is disabled loses the focus.
  if (reactive && dessus == Travail) Travail->setFocus();

  // A link that breaks must not leave the window open for ever.
  const bool aSurveiller = FPoste.AUnCompte() && FPoste.Application.ParametresReseau.VerrouillageAutomatique;
  aSurveiller && !FVerrouille ? Activite.Demarrer() : Activite.Arreter();
}

// --- The states of the connection

void TEcranClientNouveau::ReglerFenetre(const ReglageFenetre& reglage) {
  FReglage = reglage;
  if (reglage.identification) {
    FIdentification->Preparer(DecrypterLogin(FPoste.Client.Saisie.NetUserDernierLogin),
                              std::exchange(FPoste.DerniereErreur, {}));
  }
  Actualiser();
}

void TEcranClientNouveau::ActualiserSelonEtat(IMachineEtatClient& machine) {
  const TypeEtatClient etat = machine.GetEtatCourant();
  if (etat < EHC_ConnecteAuControleur) {
    FIdentificationProposee = false;
    if (std::exchange(FRelie, false)) SortirDesFichesEtDesSaisies();
  }
  FRelie |= etat == EHC_DelogueDuControleur || etat == EHC_Logue;
  if (etat == EHC_DelogueDuControleur && !std::exchange(FIdentificationProposee, true)) {
    FPoste.Application.GetBoucle().Differer([this] { IdentifierAuControleur(); });
  }
  if (etat == EHC_EnEdition) {
    FPoste.DerniereErreur.clear();
    if (FPoste.Site.Parametres->AutoPublication) FPoste.DemarrerPublication();
  }
  Reprendre(machine);
  FPoste.SurChangement.Invoke();
}

// A refused account is asked for again, once somebody is there. A site that waits for its server calls it again and
// again, as the service does: behind the lock also with an account that is refused, which may be a slip.
void TEcranClientNouveau::Reprendre(IMachineEtatClient& machine) {
  TImplMachineEtatServeurHttp& etats = FPoste.Application.MachineEtat;
  if (FPoste.Etat() == EHC_RechercheControleurSuspendue && FPoste.Client.CompteRefuse() && !FVerrouille) {
    etats.LoginAutomatique = false;
    FPoste.Connecter();
  }
  if (!FPoste.SiteOuvert() || !etats.LoginAutomatique || FPoste.Etat() == EHC_DelogueDuControleur)
    return FReprises.reset();
  if (!FReprises) FReprises.emplace(FPoste.Application.GetBoucle(), FPoste.Client);
  FReprises->ActualiserSelonEtat(machine);
}

void TEcranClientNouveau::SurEchec(const std::string& message) {
  FPoste.DerniereErreur = SansConseilDeLigneDeCommande(message);
  const TypeEtatClient etat = FPoste.Etat();
  // The profile that was asked for is not there, or its server does not serve it: next time the user chooses. A
  // published site waits for its own, and a refused account is asked for again.
  const bool sansBase = etat >= EHC_ServeurSelectionne && etat < EHC_EnEdition;
  const bool abandonne = sansBase && !FPoste.SiteOuvert() && !FPoste.Client.CompteRefuse();
  if (etat == EHC_PretPourChargerProfil || abandonne) FPoste.Application.ParametresReseau.NomProfil.clear();
  if (etat == EHC_EnEdition && !FVerrouille) {
    FPoste.Application.GetDialogue().AfficherAvecDelai({}, message, kDureeAvisDeCoupure);
  }
}

void TEcranClientNouveau::Deconnecter() {
  SortirDesFichesEtDesSaisies();
  if (!FPoste.SiteOuvert() || FPoste.Confirmer(RS_QuestionDeconnexion())) FPoste.Deconnecter();
}

void TEcranClientNouveau::AfficherProfils() { Travail->PermuterSurAdresse("TRAVAIL/PLANGS/ACCES"); }

// --- Identification

void TEcranClientNouveau::ValiderIdentification() {
  if (FPoste.Etat() != EHC_EnCoursDeSaisieDuLogin) return;
  FPoste.Client.Saisie.Retenir(FIdentification->Login(), FIdentification->MotDePasse());
  FIdentification->EditMotDePasse->clear();
  FPoste.Application.MachineEtat.DemanderPassageEtat(EHC_LoginSaisi);
}

void TEcranClientNouveau::IdentifierAuControleur() {
  if (FPoste.Etat() != EHC_DelogueDuControleur || FPoste.EstIdentifie() || FVerrouille || FLicence) return;
  TImplMachineEtatServeurHttp& machine = FPoste.Application.MachineEtat;
  TEcranLicenceServeur fiche(window(), FPoste);
  const ValeurProvisoire ouverte(FLicence, &fiche);
  machine.DemanderPassageEtat(EHC_ALoguerAuControleur);
  const bool accepte = fiche.Afficher() == mrOk;
  if (!FPoste.Client.ClientLicences.ActifTcp()) return;
  FPoste.Client.EffacerErreurs();
  Travail->currentWidget()->setFocus();
  if (!accepte) machine.DemanderPassageEtat(EHC_ConnexionControleurPrete);
}

void TEcranClientNouveau::ReglerIdentificationControleur(bool active) {
  if (FLicence) FLicence->SetActive(active);
}

void TEcranClientNouveau::FermerIdentificationControleur() {
  FPoste.Application.MachineEtat.LoginAutomatique = true;  // the profile's server is given the same account
  if (FLicence) FLicence->done(mrOk);
}

// --- The lock

void TEcranClientNouveau::SortirDesFichesEtDesSaisies() {
  TerminerSaisieEnCours(false);
  FermerFenetresProfilSurEcranClient(*window());
}

void TEcranClientNouveau::SetVerrouillageActif(bool actif) {
  if (actif) {
    FTexteEnSaisie = RetenirLeTexteEnSaisie(*window());
    SortirDesFichesEtDesSaisies();
  }
  FVerrouille = actif;
  FPoste.SurChangement.Invoke();
  if (actif) return;
  Declencher(std::exchange(FTexteEnSaisie, {}));
  Reprendre(FPoste.Application.MachineEtat);
}

// A colleague who goes elsewhere would store what somebody else has half typed.
void TEcranClientNouveau::OublierLesSaisies() {
  FTexteEnSaisie = {};
  for (QWidget* controle : Travail->findChildren<QWidget*>()) {
    if (auto* liste = dynamic_cast<ListeArticles*>(controle)) liste->OublierNouveau();
  }
}

bool TEcranClientNouveau::Deverrouiller() {
  const TypeLoginCrypte avant = FPoste.Client.Saisie.NetUserDernierLogin;
  if (!FVerrouille || !TPasswordDlgSkinee::LoginDialog(window(), FPoste)) return !FVerrouille;
  if (ComparerLoginsCryptes(avant, FPoste.Client.Saisie.NetUserDernierLogin) != 0) OublierLesSaisies();
  SetVerrouillageActif(false);
  return true;
}
