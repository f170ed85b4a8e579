#include "fenetres/publication/reglages.h"

#include <QGridLayout>
#include <algorithm>

#include "fenetres/commun/liste_articles.h"
#include "fenetres/publication/verifications.h"
#include "types/textes/chaine.h"

namespace {

constexpr Texte RS_PortDuSite{"Reglages_RS_PortDuSite", "Port du site"};
constexpr Texte RS_PortFige{"Reglages_RS_PortFige", "Arrêtez la publication pour le changer."};
constexpr Texte RS_PortImpose{"Reglages_RS_PortImpose", "Imposé par la ligne de commande."};
constexpr Texte RS_AutoPublication{"Reglages_RS_AutoPublication", "Publier automatiquement dès que la base est reçue"};
constexpr Texte RS_PagesDuSite{"Reglages_RS_PagesDuSite", "Pages du site"};
constexpr Texte RS_NomPropre{"Reglages_RS_NomPropre", "Nom personnalisé"};
constexpr Texte RS_NomPropreDe{"Reglages_RS_NomPropreDe", "%s : nom personnalisé"};
constexpr Texte RS_AdresseDe{"Reglages_RS_AdresseDe", "%s : adresse"};
constexpr Texte RS_PageAccueil{"Reglages_RS_PageAccueil", "Accueil"};
constexpr Texte RS_Enseignants{"Reglages_RS_Enseignants", "Enseignants"};
constexpr Texte RS_Administratifs{"Reglages_RS_Administratifs", "Administratifs"};
constexpr Texte RS_Etudiants{"Reglages_RS_Etudiants", "Étudiants"};
constexpr Texte RS_Invites{"Reglages_RS_Invites", "Invités"};

constexpr Texte RS_Integration{"Reglages_RS_Integration", "Emplois du temps que d'autres sites peuvent afficher"};
constexpr Texte RS_IntegrationNote{"Reglages_RS_IntegrationNote",
                                   "Quiconque en connaît l'adresse les consulte sans s'identifier."};
constexpr Texte RS_Diplomes{"Reglages_RS_Diplomes", "Promotions"};
constexpr Texte RS_Salles{"Reglages_RS_Salles", "Salles"};
constexpr Texte RS_Exemple{"Reglages_RS_Exemple", "Exemple d'adresse"};
constexpr Texte RS_ExempleNote{"Reglages_RS_ExempleNote",
                               "Le genre est ENSEIGNANT, ETUDIANT, DIPLOME (une promotion) ou SALLE."};

constexpr Texte RS_AccesPortail{"Reglages_RS_AccesPortail", "Accès par le portail"};
constexpr Texte RS_ActiverPortail{"Reglages_RS_ActiverPortail", "Activer l'accès par l'ENT"};
constexpr Texte RS_EnseignantsSansPortail{"Reglages_RS_EnseignantsSansPortail",
                                          "Les enseignants peuvent aussi entrer directement"};
constexpr Texte RS_EtudiantsSansPortail{"Reglages_RS_EtudiantsSansPortail",
                                        "Les étudiants peuvent aussi entrer directement"};
constexpr Texte RS_JournalCas{"Reglages_RS_JournalCas", "Tenir le journal des échanges (CAS)"};
constexpr Texte RS_Crypter{"Reglages_RS_Crypter", "Chiffrer les échanges"};
constexpr Texte RS_Cle{"Reglages_RS_Cle", "Clé"};
constexpr Texte RS_CleTropLongue{"Reglages_RS_CleTropLongue", "La clé est trop longue : elle a %d caractères au plus."};
constexpr Texte RS_AdressesPortail{"Reglages_RS_AdressesPortail", "Adresses du portail"};
constexpr Texte RS_AdresseIp{"Reglages_RS_AdresseIp", "Adresse IP autorisée"};
constexpr Texte RS_NouvelleAdresse{"Reglages_RS_NouvelleAdresse", "Nouvelle adresse"};
constexpr Texte RS_AjouterAdresse{"Reglages_RS_AjouterAdresse", "Ajouter"};
constexpr Texte RS_ModifierAdresse{"Reglages_RS_ModifierAdresse", "Modifier"};
constexpr Texte RS_QuestionAdresse{"Reglages_RS_QuestionAdresse", "Retirer l'adresse %s ?"};

constexpr Texte RS_Journaux{"Reglages_RS_Journaux", "Journaux"};
constexpr Texte RS_ActiverJournaux{"Reglages_RS_ActiverJournaux", "Tenir le journal des requêtes"};
constexpr Texte RS_AutoriserAssistance{"Reglages_RS_AutoriserAssistance",
                                       "Autoriser l'assistance technique à le consulter"};
constexpr Texte RS_Reponses{"Reglages_RS_Reponses", "Réponses"};
constexpr Texte RS_Compression{"Reglages_RS_Compression", "Compression"};
constexpr Texte RS_KeepAlive{"Reglages_RS_KeepAlive", "Connexions persistantes (keep-alive)"};
constexpr Texte kChoixKeepAlive[] = {Texte{"Reglages_RS_KeepAliveAutomatique", "Comme le navigateur le demande"},
                                     Texte{"Reglages_RS_KeepAliveToujours", "Toujours garder la connexion"},
                                     Texte{"Reglages_RS_KeepAliveJamais", "Toujours la fermer après la réponse"}};

constexpr std::size_t kLongueurCle = 12;

const Texte& TitreDePage(TypeHttpEspace espace) {
  switch (espace) {
    case HttpEspace_Enseignants:
      return RS_Enseignants;
    case HttpEspace_Administratifs:
      return RS_Administratifs;
    case HttpEspace_Etudiants:
      return RS_Etudiants;
    case HttpEspace_Invites:
      return RS_Invites;
    default:
      return RS_PageAccueil;
  }
}

}  // namespace

TQoSkinCheckBox* PageDeReglages::Drapeau(const Texte& titre, TypeDrapeau Parametres::*champ,
                                         TypeDrapeau Parametres::*condition) {
  TQoSkinCheckBox* const coche = Case(
      titre(), [=, this] { return Valeurs().*champ != 0; },
      [=, this](bool valeur) { FPoste.Regler([&](Parametres& p) { p.*champ = valeur; }); });
  coche->SetWordWrap(true);
  if (condition) SuivreActivation(*coche, [=, this] { return Valeurs().*condition != 0; });
  return coche;
}

void PageDeReglages::Section(const Texte& titre) {
  if (!FPage->isEmpty()) FPage->addSpacing(kEspace + 4);
  FPage->addWidget(Intertitre(titre()));
}

// --- Addresses

ReglagesAdresses::ReglagesAdresses(Poste& poste) : PageDeReglages(poste) {
  AjouterPort();
  FPage->addWidget(Drapeau(RS_AutoPublication, &Parametres::AutoPublication));
  Section(RS_PagesDuSite);
  FPage->addWidget(FRefus);
  auto* grille = new QGridLayout;
  grille->setHorizontalSpacing(2 * kEspace);
  grille->setVerticalSpacing(6);
  grille->setColumnStretch(3, 1);
  FPage->addLayout(grille);
  for (const TypeNomEspace& page : kNomsPages) AjouterPage(*grille, page);
  FPage->addStretch();
}

void ReglagesAdresses::AjouterPort() {
  auto* refus = new Refus;
  TQobsSkinEdit* const port = Champ(
      *refus, [this] { return FPoste.PortDuSite(); },
      [this](const std::string& texte) {
        const std::string_view numero = SansBlancsAutour(texte);
        std::string motif = RefusDuPort(numero);
        if (motif.empty()) FPoste.Regler([&](Parametres& p) { p.Port = numero; });
        return motif;
      });
  port->setFixedWidth(72);
  QLabel* const note = Note();
  Suivre([=, this] {
    const bool impose = FPoste.Application.Developpeur.Port.has_value();
    port->setEnabled(!impose && !FPoste.SiteOuvert());
    note->setText(EnQt(impose ? RS_PortImpose() : FPoste.SiteOuvert() ? RS_PortFige() : ""));
    if (FPoste.SiteOuvert()) refus->Dire("");
  });
  QHBoxLayout* const rangee = Rangee({Libelle(RS_PortDuSite(), *port), port});
  rangee->addWidget(note, 1);
  FPage->addLayout(rangee);
  FPage->addWidget(refus);
}

void ReglagesAdresses::AjouterPage(QGridLayout& grille, const TypeNomEspace& page) {
  const std::string titre = TitreDePage(page.Espace)();
  const auto precise = [this, &page] { return Valeurs().*page.Preciser != 0; };
  TQoSkinCheckBox* const coche = Case(RS_NomPropre(), precise, [this, &page](bool valeur) {
    FRefus->Dire(Nommer(page, [&](Parametres& p) {
      p.*page.Preciser = valeur;
      // The name that it once had may be another page's by now.
      if (valeur && !RefusDuNomDePage(FPoste.Site, page.Espace, p.*page.Nom).empty())
        p.*page.Nom = kUrlsEspaces[page.Espace];
    }));
  });
  coche->setAccessibleName(EnQt(RS_NomPropreDe(titre)));
  TQobsSkinEdit* const nom = Champ(
      *FRefus, [this, &page] { return page.NomSelon(Valeurs()); },
      [this, &page](const std::string& texte) {
        return Nommer(page, [&](Parametres& p) { p.*page.Nom = SansBlancsAutour(texte); });
      });
  nom->setAccessibleName(EnQt(titre));
  nom->setFixedWidth(150);
  SuivreActivation(*nom, precise);
  QLabel* const adresse = TexteACopier(RS_AdresseDe(titre));
  Suivre([this, &page, adresse] { adresse->setText(EnQt(FPoste.Adresse(FPoste.Site.UrlEspace(page.Espace)))); });

  const int ligne = static_cast<int>(&page - kNomsPages);
  int col = 0;
  for (QWidget* controle : std::initializer_list<QWidget*>{Etiquette(titre), coche, nom, adresse}) {
    grille.addWidget(controle, ligne, col++);
  }
}

std::string ReglagesAdresses::Nommer(const TypeNomEspace& page, const std::function<void(Parametres&)>& changer) {
  Parametres essai = Valeurs();
  changer(essai);
  std::string motif = RefusDuNomDePage(FPoste.Site, page.Espace, page.NomSelon(essai));
  if (motif.empty()) FPoste.Regler(changer);
  return motif;
}

// --- Timetables within other sites

ReglagesIntegration::ReglagesIntegration(Poste& poste) : PageDeReglages(poste) {
  Section(RS_Integration);
  FPage->addWidget(Note(RS_IntegrationNote()));
  FPage->addWidget(Drapeau(RS_Enseignants, &Parametres::IntegrerLesKRTPourLesEnseignants));
  FPage->addWidget(Drapeau(RS_Etudiants, &Parametres::IntegrerLesKRTPourLesEtudiants));
  FPage->addWidget(Drapeau(RS_Diplomes, &Parametres::IntegrerLesKRTPourLesDiplomes));
  FPage->addWidget(Drapeau(RS_Salles, &Parametres::IntegrerLesKRTPourLesSalles));
  Section(RS_Exemple);
  QLabel* const exemple = TexteACopier(RS_Exemple());
  Suivre([=, this] {
    exemple->setText(EnQt(FPoste.Adresse(FPoste.Site.UrlEspace(HttpEspace_KRT) + "?genre=SALLE&identifiant=A101")));
  });
  FPage->addWidget(exemple);
  FPage->addWidget(Note(RS_ExempleNote()));
  FPage->addStretch();
}

// --- The portal

ReglagesPortail::ReglagesPortail(Poste& poste) : PageDeReglages(poste) {
  FPage->addWidget(FRefus);
  QHBoxLayout* const moities = Rangee({});
  moities->setSpacing(kMargePage);
  FPage->addLayout(moities, 1);
  moities->addLayout(CreerAcces(), 1);
  moities->addLayout(CreerAdresses(), 1);
}

QLayout* ReglagesPortail::CreerAcces() {
  constexpr auto actif = &Parametres::ActiverLAccesENT;
  QVBoxLayout* const acces = Colonne();
  acces->addWidget(Intertitre(RS_AccesPortail()));
  acces->addWidget(Case(
      RS_ActiverPortail(), [this] { return Valeurs().*actif != 0; }, [this](bool valeur) { Activer(valeur); }));
  acces->addWidget(Drapeau(RS_EnseignantsSansPortail, &Parametres::PermettreAccesEnseignant, actif));
  acces->addWidget(Drapeau(RS_EtudiantsSansPortail, &Parametres::PermettreAccesEtudiant, actif));
  acces->addWidget(Drapeau(RS_JournalCas, &Parametres::OptionENTLog, actif));
  acces->addWidget(Drapeau(RS_Crypter, &Parametres::ActiverEncryption, actif));
  TQobsSkinEdit* const cle = CreerCle();
  acces->addLayout(Rangee({Libelle(RS_Cle(), *cle), cle, nullptr}));
  acces->addStretch();
  return acces;
}

// Until an address is allowed the portal lets nobody in: teachers and students go on entering as they did. What he has
// closed since then stays closed when he switches it off and on again.
void ReglagesPortail::Activer(bool valeur) {
  FPoste.Regler([valeur](Parametres& p) {
    p.ActiverLAccesENT = valeur;
    const bool sansEntree = p.IPAutorisees.empty() && !p.PermettreAccesEnseignant && !p.PermettreAccesEtudiant;
    if (valeur && sansEntree) p.PermettreAccesEnseignant = p.PermettreAccesEtudiant = true;
  });
}

TQobsSkinEdit* ReglagesPortail::CreerCle() {
  TQobsSkinEdit* const cle = Champ(
      *FRefus, [this] { return Valeurs().GetCleDEncryption(); },
      [this](const std::string& texte) {
        const std::string_view nouvelle = SansBlancsAutour(texte);
        if (LongueurUtf16(nouvelle) > kLongueurCle) return RS_CleTropLongue(kLongueurCle);
        FPoste.Regler([&](Parametres& p) { p.SetCleDEncryption(nouvelle); });
        return std::string();
      });
  cle->setEchoMode(QLineEdit::Password);
  cle->setFixedWidth(150);
  SuivreActivation(*cle, [this] { return Valeurs().ActiverLAccesENT && Valeurs().ActiverEncryption; });
  return cle;
}

QLayout* ReglagesPortail::CreerAdresses() {
  const auto lire = [this](Cardinal rang) {
    return rang - 1 < Valeurs().IPAutorisees.size() ? Valeurs().IPAutorisees[rang - 1] : "";
  };
  auto* liste = new ListeArticles(
      {.Nom = RS_AdressesPortail(),
       .Colonnes = {{.Titre = RS_AdresseIp(),
                     .Lire = lire,
                     .Ecrire = [=, this](Cardinal rang,
                                         const std::string& texte) { return RemplacerAdresse(lire(rang), texte); },
                     .ALaCreation = true}},
       .Lister = [this] { return IdentsDeUnA(Valeurs().IPAutorisees.size()); },
       .PeutCreer = [this] { return Valeurs().ActiverLAccesENT != 0; },
       .LibelleCreation = RS_NouvelleAdresse(),
       .Creer =
           [this](const std::vector<std::string>& textes) {
             return RemplacerAdresse("", textes[0]) ? std::optional<Cardinal>(Valeurs().IPAutorisees.size())
                                                    : std::nullopt;
           },
       .Supprimer =
           [=, this](Cardinal rang) {
             const std::string adresse = lire(rang);
             if (FPoste.Confirmer(RS_QuestionAdresse(adresse))) RemplacerAdresse(adresse, "");
           }});
  liste->SurFinDeSaisie = [this] { FRefus->Dire(""); };
  Suivre([liste] { liste->Actualiser(); });
  QVBoxLayout* const adresses = Colonne();
  adresses->addWidget(Intertitre(RS_AdressesPortail()));
  adresses->addWidget(liste, 1);
  adresses->addLayout(Rangee({liste->BoutonCreer(RS_AjouterAdresse()), liste->BoutonModifier(RS_ModifierAdresse(), 0),
                              liste->BoutonSupprimer(), nullptr}));
  return adresses;
}

bool ReglagesPortail::RemplacerAdresse(const std::string& ancienne, const std::string& nouvelle) {
  const std::string motif = nouvelle.empty() ? "" : RefusDeLAdresseIp(nouvelle);
  FRefus->Dire(motif);
  if (!motif.empty()) return false;
  FPoste.Regler([&](Parametres& p) {
    if (nouvelle.empty()) return void(std::erase(p.IPAutorisees, ancienne));
    const std::string adresse = TIPAddress::TryParse(nouvelle)->EnChaine();  // as requests are compared
    if (adresse == ancienne) return;
    std::erase(p.IPAutorisees, adresse);
    // In its place, by which the list knows it: else another one would be selected.
    const auto place = std::ranges::find(p.IPAutorisees, ancienne);
    place == p.IPAutorisees.end() ? p.IPAutorisees.push_back(adresse) : void(*place = adresse);
  });
  return true;
}

// --- Options

ReglagesOptions::ReglagesOptions(Poste& poste) : PageDeReglages(poste) {
  Section(RS_Journaux);
  FPage->addWidget(Drapeau(RS_ActiverJournaux, &Parametres::OptionActiverLesLogs));
  FPage->addWidget(Drapeau(RS_AutoriserAssistance, &Parametres::OptionAutoriserOrsolen));
  Section(RS_Reponses);
  FPage->addWidget(Drapeau(RS_Compression, &Parametres::OptionActiverCompression));
  Section(RS_KeepAlive);
  for (const Texte& titre : kChoixKeepAlive) {
    const auto mode = static_cast<TypeGestionKeepAlive>(&titre - kChoixKeepAlive);
    FPage->addWidget(Choix(
        titre(), [=, this] { return Valeurs().KeepAlive == mode; },
        [=, this] { FPoste.Regler([&](Parametres& p) { p.KeepAlive = mode; }); }));
  }
  FPage->addStretch();
}
