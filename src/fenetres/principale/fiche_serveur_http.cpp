#include "fenetres/principale/fiche_serveur_http.h"

#include <QMenuBar>
#include <QScreen>

#include "application/information_application.h"
#include "application/reglages/registre_fenetres.h"
#include "application/systeme/raccourcis.h"
#include "application/systeme/service_control_manager.h"
#include "application/systeme/textes_service.h"
#include "controles/boites/message_skinne.h"
#include "controles/champs/menu.h"
#include "controles/liste/saisie.h"
#include "controles/peau/gestion_skin.h"
#include "controles/peau/images.h"
#include "fenetres/outils/fiche_parametrage.h"
#include "web/liaison_du_site.h"

namespace {

constexpr Texte RS_MenuFichier{"FicheServeurHttp_RS_MenuFichier", "&Fichier"};
constexpr Texte RS_MenuDeconnecter{"FicheServeurHttp_RS_MenuDeconnecter", "Se &déconnecter"};
constexpr Texte RS_MenuVerrouiller{"FicheServeurHttp_RS_MenuVerrouiller", "&Verrouiller"};
constexpr Texte RS_MenuVerrouillageAutomatique{"FicheServeurHttp_RS_MenuVerrouillageAutomatique",
                                               "Verrouiller après &3 minutes d'inactivité"};
constexpr Texte RS_MenuRaccourci{"FicheServeurHttp_RS_MenuRaccourci", "Créer un &raccourci sur le bureau"};
constexpr Texte RS_MenuInstaller{"FicheServeurHttp_RS_MenuInstaller", "&Installer le service"};
constexpr Texte RS_MenuDesinstaller{"FicheServeurHttp_RS_MenuDesinstaller", "&Supprimer le service"};
constexpr Texte RS_MenuQuitter{"FicheServeurHttp_RS_MenuQuitter", "&Quitter"};
constexpr Texte RS_MenuAssistance{"FicheServeurHttp_RS_MenuAssistance", "&Assistance"};
constexpr Texte RS_MenuJournalSite{"FicheServeurHttp_RS_MenuJournalSite", "Journal du &site"};
constexpr Texte RS_MenuJournalEvenements{"FicheServeurHttp_RS_MenuJournalEvenements", "Journal des é&vénements"};
constexpr Texte RS_MenuJournalCache{"FicheServeurHttp_RS_MenuJournalCache", "Journal cache"};
constexpr Texte RS_MenuProtocole{"FicheServeurHttp_RS_MenuProtocole", "&Trace du protocole"};
constexpr Texte RS_MenuOptions{"FicheServeurHttp_RS_MenuOptions", "&Options"};
constexpr Texte RS_QuestionQuitter{"FicheServeurHttp_RS_QuestionQuitter",
                                   "Quitter le programme ? La publication du site sera arrêtée."};
constexpr Texte RS_RaccourciCree{"FicheServeurHttp_RS_RaccourciCree", "Le raccourci est sur le bureau."};
constexpr Texte RS_RaccourciNonCree{
    "FicheServeurHttp_RS_RaccourciNonCree",
    "Le raccourci n'a pas été créé : il existe déjà, ou le dossier du bureau ne peut pas être écrit."};
constexpr Texte RS_QuestionService{
    "FicheServeurHttp_RS_QuestionService",
    "Supprimer le service \"%s\" ? Le site ne sera plus publié au démarrage de la machine."};
constexpr Texte RS_ProfilEtCompte{"FicheServeurHttp_RS_ProfilEtCompte", "Profil : %s   ·   Utilisateur : %s"};
constexpr Texte RS_CompteSeul{"FicheServeurHttp_RS_CompteSeul", "Utilisateur : %s"};

constexpr std::string_view kNomDeLaFiche = "TFicheServeurHttp";
constexpr QSize kTailleInitiale{880, 580};

std::string TitreDuProgramme() {
  return GetInformationApplicationCX().StrVersionCX(0, true, true, TypeApplicationReseau::AR_Defaut);
}

QImage IconeDuBandeau(const QImage& icone) {
  QImage petite = icone.scaled(QSize(20, 20) * icone.devicePixelRatio(), Qt::KeepAspectRatio, Qt::SmoothTransformation);
  petite.setDevicePixelRatio(icone.devicePixelRatio());
  return petite;
}

PositionFenetre PositionDe(const QRect& place, bool maximisee) {
  const TRect bords = DepuisQt(place);
  return {maximisee, bords.Top, bords.Left, bords.Bottom, bords.Right};
}

}  // namespace

TFicheServeurHttp::TFicheServeurHttp(Poste& poste)
    : TQoSkinFormArrondie(nullptr, TitreDuProgramme(), SkinDataDe(kSkinFenetres)),
      Ecran(new TEcranClientNouveau(poste)),
      FPoste(poste),
      FMenus(new QMenuBar) {
  const QImage icone = ChercherGraphiqueRessource("IconeCXNet").value_or(Ecran->Travail->GetImage("IconeProgramme"));
  setWindowIcon(QPixmap::fromImage(icone));
  Titre().SetImage(IconeDuBandeau(icone));
  Titre().SetBouton(BoutonTitre::Maximiser, true);
  Titre().SetBouton(BoutonTitre::Reduire, true);
  Titre().SetBouton(BoutonTitre::Aide, true);
  Titre().SetIdentifiantAide("AidePublication");
  SetDblClickTitreMaximiser(true);
  Resizeable = true;
  FermerParEchap = false;
  OnCloseQuery = [this] { return PeutFermer(); };
  OnClose = [this] { FPoste.Application.Terminer(); };

  FMenus->setNativeMenuBar(false);
  CreerMenuFichier();
  CreerMenuAssistance();
  QVBoxLayout* const fenetre = Colonne(&Client());
  fenetre->setContentsMargins(kEspace, 0, kEspace, 4);
  fenetre->setSpacing(6);
  fenetre->addWidget(FMenus);
  fenetre->addWidget(Ecran, 1);
  fenetre->addLayout(CreerLigneDEtat());
  resize(kTailleInitiale);
  TOutilSkinnable::TransmettreSkinData(*this, SkinData());  // the pages were made outside any window

  const auto actualiser = [this] {
    MettreAJourMenu();
    MettreAJourLigneDEtat();
  };
  FAbonnement = poste.SurChangement.Add(actualiser);
  actualiser();
}

void TFicheServeurHttp::Montrer() {
  const auto position = RestaurerPositionFenetre(FPoste.Application.RegistreApplication, {}, kNomDeLaFiche,
                                                 PositionDe(screen()->virtualGeometry(), false));
  if (position) setGeometry(EnQt(TRect{position->gauche, position->haut, position->droite, position->bas}));
  position && position->maximisee ? showMaximized() : show();
}

void TFicheServeurHttp::RetenirPosition() {
  SauverPositionFenetre(FPoste.Application.RegistreApplication, {}, kNomDeLaFiche,
                        PositionDe(isMaximized() ? normalGeometry() : geometry(), isMaximized()));
}

void TFicheServeurHttp::PasserDevant() {
  setWindowState(windowState() & ~Qt::WindowMinimized);
  raise();
  activateWindow();
}

void TFicheServeurHttp::keyPressEvent(QKeyEvent* touche) {
  if (touche->key() == Qt::Key_F1) return Titre().Bouton(BoutonTitre::Aide)->click();
  // Enter in a list or on a check box must not stop the site.
  if (!EstEntree(*touche)) TQoSkinFormArrondie::keyPressEvent(touche);
}

// --- The status line

QLayout* TFicheServeurHttp::CreerLigneDEtat() {
  FEtat->setFont(EnQt(TFont{.Style = kGras}));
  FInformation->setWordWrap(false);
  FInformation->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
  QHBoxLayout* const ligne = Rangee({FEtat, FInformation, FCompte});
  ligne->setStretch(1, 1);
  ligne->setSpacing(2 * kEspace);
  ligne->setContentsMargins(4, 0, 4, 0);
  return ligne;
}

void TFicheServeurHttp::MettreAJourLigneDEtat() {
  FEtat->setText(EnQt(TexteDeLEtat(FPoste)));
  if (!FPoste.BaseDisponible()) FInformation->clear();
  const TypeProfilServeur* const profil = FPoste.Client.ProfilEnCours();
  const std::string login = FPoste.GetLoginUtilisateurConnecte();
  FCompte->setText(EnQt(login.empty() ? "" : profil ? RS_ProfilEtCompte(profil->Nom, login) : RS_CompteSeul(login)));
}

// --- The menus

QAction& TFicheServeurHttp::Ajouter(QMenu& menu, const Texte& titre, TNotifyEvent executer,
                                    std::function<bool()> permise) {
  QAction& element = AjouterElement(menu, titre(), std::move(executer));
  if (permise) FCommandes.push_back({&element, std::move(permise)});
  return element;
}

void TFicheServeurHttp::CreerMenuFichier() {
  QMenu& menu = *FMenus->addMenu(EnQt(RS_MenuFichier()));
  const auto surUnProfil = [this] { return FPoste.BaseDisponible() && FPoste.Client.ProfilEnCours(); };
  Ajouter(
      menu, RS_MenuDeconnecter,
      [this] {
        if (QuitterLaSaisie()) Ecran->Deconnecter();
      },
      [this] { return !FPoste.SansServeur && (!FPoste.AuRepos() || FPoste.SiteOuvert()); });
  Ajouter(
      menu, RS_MenuVerrouiller, [this] { Ecran->SetVerrouillageActif(true); }, [this] { return FPoste.AUnCompte(); });
  FVerrouillageAutomatique = &Ajouter(
      menu, RS_MenuVerrouillageAutomatique,
      [this] { FPoste.ReglerVerrouillageAutomatique(FVerrouillageAutomatique->isChecked()); },
      [this] { return !FPoste.SansServeur; });
  FVerrouillageAutomatique->setCheckable(true);
  menu.addSeparator();
  Ajouter(
      menu, RS_MenuRaccourci, [this] { CreerRaccourci(); }, surUnProfil);
  Ajouter(
      menu, RS_MenuInstaller, [this] { InstallerService(); }, surUnProfil);
  Ajouter(menu, RS_MenuDesinstaller, [this] { DesinstallerService(); });
  menu.addSeparator();
  Ajouter(menu, RS_MenuQuitter, [this] { Close(); });
}

void TFicheServeurHttp::CreerMenuAssistance() {
  TApplicationServeurHttp& application = FPoste.Application;
  QMenu& menu = *FMenus->addMenu(EnQt(RS_MenuAssistance()));
  // That page answers this machine only.
  Ajouter(
      menu, RS_MenuJournalSite, [this] { OuvrirSurLeBureau("http://127.0.0.1:" + FPoste.PortDuSite() + "/log.html"); },
      [this] { return FPoste.SiteOuvert(); });
  Ajouter(menu, RS_MenuJournalEvenements,
          [&application] { application.Journal.GetJournalHTML().AfficherJournal(application.RepertoireUserTemp()); });
  FJournalCache = &Ajouter(menu, RS_MenuJournalCache, [this] { FPoste.Site.CacheDocuments->AfficherJournal(); });
  connect(&menu, &QMenu::aboutToShow, this, [this] { MettreAJourMenu(); });
  if (application.Options.ModeDebug) CreerMenuDebug(menu);
}

void TFicheServeurHttp::CreerMenuDebug(QMenu& menu) {
  menu.addSeparator();
  Ajouter(menu, RS_MenuProtocole, [this] {
    if (!FProtocole) FProtocole.emplace(this, FPoste.Liens.Protocole);
    FProtocole->AfficherTraceProtocole();
  });
  QMenu& tables = *menu.addMenu(EnQt(RS_MenuOptions()));
  TOptionsApplication& options = FPoste.Application.Options;
  for (TOptionsWrapper* table : std::initializer_list<TOptionsWrapper*>{
           &options.Librairies, &options.CommunProduits, &options.Debug, &options.HttpCX, &options.ImpressionCX}) {
    AjouterElement(tables, NomDesOptions(*table), [this, table] {
      TQoFicheParametrageOrsolen(this, *table, FPoste.Application.RepertoireApplication()).Afficher();
    });
  }
}

void TFicheServeurHttp::MettreAJourMenu() {
  for (QAction* menu : FMenus->actions()) menu->setEnabled(!Ecran->GetVerrouillageActif());
  for (const Commande& commande : FCommandes) commande.Element->setEnabled(commande.Permise());
  FVerrouillageAutomatique->setChecked(FPoste.Application.ParametresReseau.VerrouillageAutomatique);
  FJournalCache->setVisible(FPoste.Site.CacheDocuments && FPoste.Site.CacheDocuments->JournalActif());
}

void TFicheServeurHttp::CreerRaccourci() {
  const TypeProfilServeur* const profil = FPoste.Client.ProfilEnCours();
  if (!profil || !FPoste.EnregistrerConnexion()) return;  // a shortcut names only the profile
  FPoste.Application.CreerRaccourci(profil->Nom) ? Informer(RS_RaccourciCree())
                                                 : FPoste.Signaler(RS_RaccourciNonCree());
}

void TFicheServeurHttp::InstallerService() {
  if (const IResultat erreur = FPoste.Application.InstallerServiceNT()) {
    return FPoste.Application.GetDialogue().Afficher(RS_CreationServiceNTImpossibleTitre(), erreur->GetMessage());
  }
  AfficherMessageSkinne({RS_ServiceNTInstalle(FPoste.Application.Nom()), RS_CreationServiceNTTermineeTitre()});
}

void TFicheServeurHttp::DesinstallerService() {
  if (!FPoste.Confirmer(RS_QuestionService(FPoste.Application.Service.Titre))) return;
  if (FPoste.Application.DesinstallerServiceNT()) return Informer(RS_ServiceSupprime());
  FPoste.Application.GetDialogue().Afficher(RS_SuppressionServiceNTImpossibleTitre(), RS_ServiceNonSupprime());
}

// As anywhere, the click that ends an entry does nothing else: he sees first what becomes of it.
bool TFicheServeurHttp::QuitterLaSaisie() { return !TerminerSaisieEnCours(false) && QuitterLeChamp(*this); }

bool TFicheServeurHttp::PeutFermer() {
  return Ecran->Deverrouiller() && QuitterLaSaisie() &&
         (!FPoste.SiteOuvert() || FPoste.Confirmer(RS_QuestionQuitter()));
}
