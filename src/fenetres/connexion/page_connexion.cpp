#include "fenetres/connexion/page_connexion.h"

#include "controles/liste/saisie.h"
#include "fenetres/commun/liste_articles.h"
#include "types/textes/chaine.h"

namespace {

constexpr Texte RS_ServeurPrincipal{"PageConnexion_RS_ServeurPrincipal", "Où se trouve le serveur principal ?"};
constexpr Texte RS_ModeControleur{"PageConnexion_RS_ModeControleur",
                                  "Le demander au contrôleur, puis choisir un profil"};
constexpr Texte RS_ModeServeur{"PageConnexion_RS_ModeServeur", "L'appeler directement"};
constexpr Texte RS_RechercheUdp{"PageConnexion_RS_RechercheUdp", "Rechercher le contrôleur sur le réseau local (UDP)"};
constexpr Texte RS_NomOuAdresse{"PageConnexion_RS_NomOuAdresse", "Nom ou adresse IP"};
constexpr Texte RS_MachineRefusee{
    "PageConnexion_RS_MachineRefusee",
    "\"%s\" n'est ni un nom de machine ni une adresse IP : écrivez par exemple 10.0.0.1."};
constexpr Texte RS_Ports{"PageConnexion_RS_Ports", "Ports"};
constexpr Texte RS_Usage{"PageConnexion_RS_Usage", "Usage"};
constexpr Texte RS_NumeroPort{"PageConnexion_RS_NumeroPort", "Port"};
constexpr Texte RS_ChangerPort{"PageConnexion_RS_ChangerPort", "Changer le port"};
constexpr Texte RS_SeConnecter{"PageConnexion_RS_SeConnecter", "Se connecter"};
constexpr Texte RS_ArreterRecherche{"PageConnexion_RS_ArreterRecherche", "Arrêter la recherche"};
constexpr Texte RS_PortARevoir{"PageConnexion_RS_PortARevoir",
                               "Ce port n'est pas utilisable : corrigez-le dans la liste."};

struct PortDeConnexion {
  Texte Usage;
  Protocole LeProtocole;
  TParametresConnexionClient TParametresReseauClientCx::*LePair;

  std::string& Dans(TParametresReseauClientCx& reseau) const {
    return LeProtocole == Protocole::Udp ? (reseau.*LePair).PortUdpServeur : (reseau.*LePair).PortTcpServeur;
  }
};

constexpr PortDeConnexion kPorts[] = {
    {Texte{"PageConnexion_RS_PortUdpControleur", "Recherche du contrôleur (UDP)"}, Protocole::Udp,
     &TParametresReseauClientCx::ParametresConnexionAuControleur},
    {Texte{"PageConnexion_RS_PortTcpControleur", "Contrôleur (TCP)"}, Protocole::Tcp,
     &TParametresReseauClientCx::ParametresConnexionAuControleur},
    {Texte{"PageConnexion_RS_PortTcpServeur", "Serveur principal (TCP)"}, Protocole::Tcp,
     &TParametresReseauClientCx::ParametresConnexionAuServeur},
};

bool EstUneMachine(std::string_view texte) {
  if (texte.find_first_not_of("0123456789.") == texte.npos) return TIPAddress::TryParse(texte).has_value();
  return std::ranges::all_of(texte,
                             [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '-' || c == '_'; });
}

}  // namespace

bool SaisirPort(TKrTCustomAbstractList& liste, TListCoord cellule, std::string& port, Protocole protocole,
                IDialogue& dialogue) {
  TypeToucheDeValidation touche{};
  const OptionsSaisie options{
      .FonctionTest = TestValidationRetourTabulation, .SaisieObligatoire = true, .LongueurMax = 30};
  const bool saisi = SaisirTexteDansCellule(liste, cellule.X, cellule.Y, port, touche, options);
  if (!saisi || !liste.isEnabled()) return false;  // the window was locked over what is half typed
  std::erase(port, ' ');
  return VerifierPort(port, protocole, dialogue);
}

PageConnexion::PageConnexion(Poste& poste)
    : Page(poste.SurChangement), FPoste(poste), FReseau(poste.Application.ParametresReseau) {
  Suivre([this] {
    if (FPoste.BaseDisponible()) FReseau = FPoste.Application.ParametresReseau;
  });
  FPage->addWidget(Intertitre(RS_ServeurPrincipal()));
  AjouterModes();
  AjouterAdresse();
  FPage->addWidget(FRefus);
  FPage->addSpacing(kEspace + 4);
  FPage->addWidget(Intertitre(RS_Ports()));
  AjouterPorts();
  FPage->addStretch();
  AjouterCommandes();
}

void PageConnexion::AjouterModes() {
  using enum TypeModeConnexion;
  FPage->addWidget(Choix(
      RS_ModeServeur(), [this] { return EstDirect(); }, [this] { FReseau.ModeConnexion = MC_Serveur; }));
  FPage->addWidget(Choix(
      RS_ModeControleur(), [this] { return !EstDirect(); }, [this] { FReseau.ModeConnexion = MC_Controleur; }));
  bool& recherche = FReseau.ParametresConnexionAuControleur.RechercheUdpActivee;
  TQoSkinCheckBox* const coche = Case(
      RS_RechercheUdp(), [&recherche] { return recherche; }, [&recherche](bool active) { recherche = active; });
  SuivreActivation(*coche, [this] { return !EstDirect(); });
  QHBoxLayout* const retrait = Rangee({coche, nullptr});
  retrait->insertSpacing(0, 22);
  FPage->addLayout(retrait);
}

std::string& PageConnexion::Adresse() {
  return (EstDirect() ? FReseau.ParametresConnexionAuServeur : FReseau.ParametresConnexionAuControleur)
      .AdresseIpServeur;
}

void PageConnexion::AjouterAdresse() {
  TQobsSkinEdit* const adresse = Champ(
      *FRefus, [this] { return Adresse(); },
      [this](const std::string& texte) {
        if (!EstUneMachine(SansBlancsAutour(texte))) return RS_MachineRefusee(texte);
        Adresse() = SansBlancsAutour(texte);
        return std::string();
      });
  adresse->setFixedWidth(240);
  SuivreActivation(*adresse,
                   [this] { return EstDirect() || !FReseau.ParametresConnexionAuControleur.RechercheUdpActivee; });
  FPage->addLayout(Rangee({Libelle(RS_NomOuAdresse(), *adresse), adresse, nullptr}));
}

void PageConnexion::AjouterPorts() {
  const auto port = [](Cardinal rang) -> const PortDeConnexion& { return kPorts[std::max(rang, 1u) - 1]; };
  FPorts =
      new ListeArticles({.Nom = RS_Ports(),
                         .Colonnes = {{.Titre = RS_Usage(), .Lire = [=](Cardinal rang) { return port(rang).Usage(); }},
                                      {.Titre = RS_NumeroPort(),
                                       .Largeur = 110,
                                       .Lire = [=, this](Cardinal rang) { return port(rang).Dans(FReseau); },
                                       .Saisir =
                                           [=, this](Cardinal rang, TListCoord cellule) {
                                             std::string texte = port(rang).Dans(FReseau);
                                             if (SaisirPort(*FPorts, cellule, texte, port(rang).LeProtocole,
                                                            FPoste.Application.GetDialogue())) {
                                               port(rang).Dans(FReseau) = texte;
                                             }
                                           }}},
                         .Triee = false,
                         .Lister = [] { return IdentsDeUnA(std::size(kPorts)); }});
  FPorts->EditerAuPlusProche = true;
  FPorts->Actualiser();
  FPorts->setFixedSize(380, FPorts->Geometrie().Lignes.Etendue(0, FPorts->GetRowCount()) + 2 * FPorts->frameWidth());
  QHBoxLayout* const rangee = Rangee({FPorts, nullptr});
  rangee->insertWidget(1, FPorts->BoutonModifier(RS_ChangerPort(), 1), 0, Qt::AlignTop);
  FPage->addLayout(rangee);
}

void PageConnexion::AjouterCommandes() {
  auto* erreur = new Refus;
  Suivre([=, this] { erreur->Dire(FPoste.DerniereErreur); });
  FPage->addWidget(erreur);
  TQobsSkinButton* const arreter = Bouton(RS_ArreterRecherche(), [this] { FPoste.Client.Abandonner(); });
  SuivreActivation(*arreter, [this] {  // for a published site it would begin again by itself
    return FPoste.Etat() == TypeEtatClient::EHC_EnRechercheDuControleur && !FPoste.SiteOuvert();
  });
  FPrincipal = Bouton(RS_SeConnecter(), [this] { Connecter(); });
  FPage->addLayout(Rangee({nullptr, arreter, FPrincipal}));
}

void PageConnexion::Connecter() {
  FRefus->Dire(FReseau.Verifier() ? "" : RS_PortARevoir());
  if (!FReseau.Verifier()) return;
  TParametresReseauClientCx& enVigueur = FPoste.Application.ParametresReseau;
  enVigueur.ModeConnexion = FReseau.ModeConnexion;
  enVigueur.ParametresConnexionAuControleur = FReseau.ParametresConnexionAuControleur;
  enVigueur.ParametresConnexionAuServeur = FReseau.ParametresConnexionAuServeur;
  FPoste.EnregistrerConnexion();
  FPoste.DerniereErreur.clear();
  FPoste.Connecter();
}
