#include "web/site.h"

#include <algorithm>
#include <array>
#include <functional>
#include <utility>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "fondation/options/noeuds_xml.h"
#include "http/cryptage_internet.h"
#include "liaison/fichiers/ordre_telechargement.h"
#include "web/journaux/copies_requetes.h"
#include "web/noms_pages.h"
#include "web/routes.h"

namespace {

constexpr Texte RS_FichiersModifies{"SupHttp.Message.FichiersModifies", "Installation incorrecte"};
constexpr Texte RS_FichiersAlteres{"SupHttp.Message.FichiersAlteres", "Fichiers du site modifiés : %s. "};
constexpr Texte RS_FichiersManquants{"SupHttp.Message.FichiersManquants", "Fichiers du site manquants : %s. "};
constexpr Texte RS_PortIncorrect{"SiteWeb_RS_PortIncorrect",
                                 "\"%s\" n'est pas un port : indiquez un nombre de 1 à 65535 dans les paramètres."};
constexpr Texte RS_NomPageDejaPris{"SiteWeb_RS_NomPageDejaPris",
                                   "La page \"%s\" ne peut pas s'appeler \"%s\" : ce nom est déjà pris."};
constexpr Texte RS_ProxysIncorrects{
    "SiteWeb_RS_ProxysIncorrects",
    "\"%s\" n'est pas une liste de proxys : écrivez par exemple 10.0.0.1; 10.0.1.1-10.0.1.9."};
constexpr Texte RS_AssistanceIncorrecte{
    "SiteWeb_RS_AssistanceIncorrecte",
    "\"%s\" n'est pas une liste d'adresses de l'assistance : écrivez par exemple 10.0.0.1; 10.0.1.1-10.0.1.9."};
constexpr Texte RS_Publie{"SiteWeb_RS_Publie", "Le site est publié."};
constexpr Texte RS_NonPublie{"SiteWeb_RS_NonPublie", "Le site n'est plus publié."};
constexpr Texte RS_AutreBase{"SiteWeb_RS_AutreBase", "Une autre base a été publiée avant son enregistrement."};

constexpr Cardinal kTailleMaximaleJournalPortailMo = 1024;

// Tells the administrator, who does not look at the program.
void SignalerAnomalie(TApplicationServeurHttp& application, const std::string& message) {
  application.Journal.AjoutEvenement("Application", RS_PrioriteErreur(), message, "");
}

std::filesystem::path DossierJournaux(const TApplicationServeurHttp& application) {
  return application.RepertoireApplication() / "Journaux/ServeurHttp/ServeurHttp";
}

TTraceSimple& AjouterTraceSaisie(TApplicationServeurHttp& application) {
  return application.AjouterTrace({.nom = "Saisie",
                                   .journal = {.fichier = DossierJournaux(application) / "Saisie/.log",
                                               .journalier = true,
                                               .tailleMaximaleMo = 5,
                                               .boucle = &application.GetBoucle()}});
}

using NomsDesEspaces = std::array<std::string, kNombreEspaces>;

TAiguilleurHttp::Traitement TraitementDuNom(const TSiteWeb& site, std::string_view nom) {
  return site.Serveur.Aiguilleur.GetTraitementRequeteHttp(TypeGenreRequeteHttp::GRH_Get, EncoderChemin(nom));
}

std::ptrdiff_t CompterHomonymes(const NomsDesEspaces& noms, std::string_view nom) {
  const auto route = [](std::string_view texte) { return NormaliserChemin(EncoderChemin(texte)); };
  return std::ranges::count(noms, route(nom), route);
}

// This machine; the support too when that is allowed, from the addresses that the administrator has written down.
void AutoriserLecteursDesJournaux(const TSiteWeb& site) {
  const std::string assistance = site.Parametres->OptionAutoriserOrsolen
                                     ? TexteNoeudFils(site.Persistance.GetNodeRoot(), "ADRESSESASSISTANCE")
                                     : "";
  if (!TraitementDuNom(site, "log.html")->SetIpsAutorisees("127.0.0.1;" + assistance)) {
    SignalerAnomalie(site.Application, RS_AssistanceIncorrecte(assistance));
  }
}

// The names that the settings ask for. A page whose new name would be that of another page keeps its present one.
NomsDesEspaces NomsAccordes(const TSiteWeb& site, const NomsDesEspaces& actuels) {
  NomsDesEspaces noms = actuels;
  for (const TypeNomEspace& page : kNomsPages) {
    noms[page.Espace] = page.NomSelon(*site.Parametres);
    const TypeHttpEspace mobile = THttpEspace::EspaceToEspaceMobile(page.Espace);
    if (mobile != page.Espace) noms[mobile] = "mobile." + noms[page.Espace];
  }
  const auto estPris = [&](const std::string& nom) {
    const bool lie = !site.Serveur.Aiguilleur.GetUrlDuTraitement(*TraitementDuNom(site, nom)).empty();
    return CompterHomonymes(noms, nom) > 1 || (lie && CompterHomonymes(actuels, nom) == 0);
  };
  for (bool refus = true; std::exchange(refus, false);) {  // the name that is kept may be one that another counted on
    for (std::size_t i = 0; i < noms.size(); ++i) {
      if (noms[i] == actuels[i] || !estPris(noms[i])) continue;
      SignalerAnomalie(site.Application, RS_NomPageDejaPris("/" + actuels[i], noms[i]));
      noms[i] = actuels[i];
      refus = true;
    }
  }
  return noms;
}

}  // namespace

TSiteWeb::TSiteWeb(TApplicationServeurHttp& application, const TBaseXiCX& base)
    : Application(application),
      Base(base),
      Persistance(application.RepertoireApplication() / (application.Nom() + ".xcfg"),
                  [&application](const std::string& message) { SignalerAnomalie(application, message); }),
      Parametres(Persistance),
      Fichiers(std::make_shared<TGestionnaireFichiersPubliesRirazOve>()),
      Declarations(*Fichiers, application.RepertoireApplication()),
      Serveur(application.GetBoucle()),
      ListeJournaux(Persistance),
      JournalPortail({.nom = "CAS",
                      .journal = {.fichier = application.RepertoireApplication() / "journaux/CAS/CAS_Activite_.log",
                                  .journalier = true,
                                  .tailleMaximaleMo = kTailleMaximaleJournalPortailMo}}),
      Reponses(base, DecrireSite()),
      Saisies(AjouterTraceSaisie(application), application.Journal),
      Sessions({.Reponses = Reponses,
                .Parametres = Parametres,
                .Jetons = Jetons,
                .Saisies = Saisies,
                .Compresseur = Serveur.GestionnaireCompresseurs.Compresseur(),
                .Comptes = Serveur.Comptes,
                .GenererAleas = TCryptageInternet::GenererAleas,
                .Copier = [this](const std::string& document) { CopierPourDeveloppeurs(document); }}) {
  // Whoever looks for the settings finds them all, with their usual values.
  if (!Persistance.GetNodeRoot().first_child()) Parametres.Modifier([](auto&) {});
  VerifierFichiers();
  CreerJournaux();
  std::ranges::copy(kUrlsEspaces, FUrlsEspaces.begin());
  LierRoutes(*this);
  Serveur.SurEvenementPostSurCommunicationAvecServeur = [this](TQoConnexionHttp& connexion) {
    Sessions.SurEvenementPostSurCommunicationAvecServeur(connexion);
  };
  AppliquerParametres();
  Application.Langue.EnregistrerNotifiable(Reponses);
}

void TSiteWeb::CopierPourDeveloppeurs(const std::string& document) const {
  if (Application.Options.HttpCX.Debug) EnregistrerDocument(Application.RepertoireApplication(), document);
}

SitePublication TSiteWeb::DecrireSite() const {
  return {.UrlEspace = [this](TypeHttpEspace espace) { return UrlEspace(espace); },
          .UrlFichierExterne = [this](Cardinal fichier) { return UrlFichierExterne(fichier); },
          .CoursEstProtege = [this](Cardinal cours) { return CoursEstProtege(cours); },
          .Journaliser = [this](const std::string& ligne) { SignalerAnomalie(Application, ligne); },
          .EstSuspendu = [this] { return !FSitePublie; },
          .AvecDebug = Application.Options.HttpCX.Debug,
          .AvecFenetreDebug = Application.Options.HttpCX.FenetreDebug};
}

// Somebody is about to ask for it.
std::string TSiteWeb::UrlFichierExterne(Cardinal fichier) const {
  constexpr Cardinal kPriorite = 2;
  if (CacheDocuments) CacheDocuments->RendrePrioritaireTelechargementFichierExterne(fichier, kPriorite);
  const TInfosPublicationFichierExterne* infos = Fichiers->GetInfosPublicationFichierExterne(fichier);
  return infos ? EncoderChemin(infos->NomFichier.substr(1)) : "";
}

void TSiteWeb::VerifierFichiers() const {
  const auto [absents, modifies] = GetFichiersAlteres(*Fichiers);
  if (absents.empty() && modifies.empty()) return;
  throw std::runtime_error(RS_FichiersModifies() + " : " + (modifies.empty() ? "" : RS_FichiersAlteres(modifies)) +
                           (absents.empty() ? "" : RS_FichiersManquants(absents)));
}

void TSiteWeb::CreerJournaux() {
  const std::filesystem::path dossier = DossierJournaux(Application);
  Boucle& boucle = Application.GetBoucle();
  FLogger = std::make_shared<TLogHttpCommun>(dossier, boucle);
  const auto traces = std::make_shared<TTraceHttpCommun>(dossier, boucle);
  const auto gestionnaire = std::make_shared<TGestionnaireJournauxHttp>();
  gestionnaire->AjouterJournal(FLogger);
  gestionnaire->AjouterJournal(traces);
  Serveur.Journaux = gestionnaire;

  ListeJournaux.AjouterJournal(*FLogger);
  ListeJournaux.AjouterJournal(*traces);
  ListeJournaux.AjouterJournal(Saisies.Trace, "PARAMETRESTRACESSAISIESERVEURHTTP");
}

void TSiteWeb::AppliquerParametres() {
  Serveur.GestionKeepAlive = Parametres->KeepAlive;
  Serveur.GestionnaireCompresseurs.Actif = Parametres->OptionActiverCompression;
  if (!Serveur.SetProxysAutorises(Parametres->ProxysAutorises)) {
    SignalerAnomalie(Application, RS_ProxysIncorrects(Parametres->ProxysAutorises));
  }
  FLogger->SetActif(Parametres->OptionActiverLesLogs);
  AutoriserLecteursDesJournaux(*this);
  // Somebody else may have come that way while it stood open.
  if (auto garde = Parametres->GardePortail(); std::exchange(FGardePortail, garde) != garde) {
    Sessions.TerminerSessions(&Objet_SessionXML::VientDuPortail);
    Jetons.SupprimerJetons([](const TypeAccesJeton&) { return true; });
  }
  // A page may take the name that another gives up: all that move first step aside, to where no link leads.
  const NomsDesEspaces noms = NomsAccordes(*this, FUrlsEspaces);
  for (std::uint8_t i = 0; i < kNombreEspaces; ++i) {
    if (noms[i] != FUrlsEspaces[i]) NommerEspace(THttpEspace::IndiceToEspace(i), "\n" + std::to_string(i));
  }
  for (std::uint8_t i = 0; i < kNombreEspaces; ++i) NommerEspace(THttpEspace::IndiceToEspace(i), noms[i]);
  Reponses.OublierReponses();  // the menu of the home page holds these names
}

void TSiteWeb::NommerEspace(TypeHttpEspace espace, const std::string& url) {
  std::string& actuelle = FUrlsEspaces[espace];
  if (url == actuelle) return;
  const auto traitement = TraitementDuNom(*this, actuelle);
  if (Serveur.Aiguilleur.ModifierUrlRequeteHttp(*traitement, TypeGenreRequeteHttp::GRH_Get, url)) actuelle = url;
}

std::uint16_t TSiteWeb::PortDesParametres() const {
  const std::string& texte = Parametres->Port;
  const std::uint16_t port = texte.empty() ? 80 : EnNombre<std::uint16_t>(texte).value_or(0);
  if (port == 0) throw std::runtime_error(RS_PortIncorrect(texte));
  return port;
}

void TSiteWeb::DemarrerPublication(std::uint16_t port) {
  Serveur.Start(TIPAddress(), port);
  NoterPublication();
}

void TSiteWeb::ArreterPublication() {
  Serveur.Stop();
  NoterPublication();
}

void TSiteWeb::Suspendre() {
  if (std::exchange(FSitePublie, false)) FPersonnes.Retenir(Base);
  NoterPublication();
}

// Visitors see the timetable while there is one and the port is open, whichever came first.
void TSiteWeb::NoterPublication() {
  const bool visible = FSitePublie && Serveur.Started();
  if (std::exchange(FVisible, visible) == visible) return;
  Application.Journal.AjoutEvenement("Application", RS_PrioriteInfo(), visible ? RS_Publie() : RS_NonPublie(), "");
}

void TSiteWeb::Publier(const std::string& origine) {
  const std::string annee = origine + ' ' + std::to_string(Base.ParametresTemps->PremiereDate.jours);
  const bool autreBase = std::exchange(FOrigineBase, annee) != annee;
  const auto estUnAutre = [&](TypeHttpRessourceInternet genre, Cardinal ident) {
    return autreBase || FPersonnes.EstUnAutre(Base, genre, ident);
  };
  const auto estUnAutreProfesseur = std::bind_front(estUnAutre, RessourceInternetEnseignants);
  Sessions.TerminerSessions(
      [&](const Objet_SessionXML& session) { return estUnAutreProfesseur(session.IdentUtilisateur()); });
  Jetons.SupprimerJetons([&](const TypeAccesJeton& a) { return estUnAutre(a.Genre, a.IdentUtilisateur); });
  Saisies.Abandonner(RS_AutreBase(), [&](const TypeEnregistrementRequeteHttp& saisie) {
    return estUnAutreProfesseur(saisie.IdentAuteur) || estUnAutre(saisie.GenreNomme, saisie.IdentNomme);
  });
  Reprendre();
}

void TSiteWeb::Reprendre() {
  // Every timetable needs these orders of the largest table: the first visitor is not to wait while they are sorted.
  Base.RelationCours.FIndexParRessourceEtCours.Ordre().Preparer();
  Base.RelationCours.FIndexParCoursGenreEtRessource.Ordre().Preparer();
  FSitePublie = true;
  NoterPublication();
}
