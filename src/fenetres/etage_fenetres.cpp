/*
 * Builds the main window with the client behind it, ties both to the desktop and takes them down
 * again. The window is given the Poste when it is built, and several callbacks reach into the
 * window, so creation and destruction follow opposite orders. Preparation makes the objects and
 * the links, launching shows the window, and finalising cuts the links before it destroys what
 * they point to.
 */
#include "fenetres/etage_fenetres.h"

#include "controles/liste/saisie.h"
#include "controles/peau/cache_images.h"
#include "controles/socle/bureau.h"
#include "fenetres/aide/monsieur_fiche.h"
#include "fondation/objets/extensions.h"

namespace {

constexpr Texte RS_AttenteDuServeur{"EtageFenetres_RS_AttenteDuServeur",
                                    "En attente de la réponse du serveur principal…"};

}  // namespace

EtageFenetres::EtageFenetres(TApplicationServeurHttp& application, const Etages& etages,
                             TDialogueAvecFenetres& dialogue)
    : FApplication(application), FEtages(etages), FDialogue(dialogue) {
  // The server must not open by itself at launch: Lancer starts it once the window is shown.
  etages.ServeurHttp.OuvertureAuLancement = false;
  Bureau::Courant().Rejoindre(application.GetBoucle());
}

EtageFenetres::~EtageFenetres() { Bureau::Courant().Quitter(); }

void EtageFenetres::Initialiser() {
  // The pictures come before the window is built.
  PreparerImages();
  TSingletonDictionnaireExtensions::AjouterExtension<IMonsieurFiche>(
      std::make_shared<TMonsieurFiche>(FApplication.Langue));
  FInfosDynamiques = {.Statut = TInfosDynamiques::LireStatut(FApplication.RegistreApplication),
                      .Demande = InitDemandeInfosDynamiques()};
  // The inner emplace returns the new Poste, to which the window is bound; it must stay in place
  // as long as the window lives.
  FFiche.emplace(FPoste.emplace(FApplication, FEtages));
  FSonnette.emplace(FApplication.GetBoucle(), FApplication.RepertoireApplication(), [this] { FFiche->PasserDevant(); });
  Bureau& bureau = Bureau::Courant();
  // An exception that reaches the desktop is told in a box under the application's name.
  bureau.SurErreur = [this](const std::exception& erreur) {
    FDialogue.Afficher(FApplication.Nom(), TexteComplet(erreur));
  };
  bureau.Activite = &FFiche->Ecran->Activite;
  BrancherLiaison();
}

// Their letters and their replacements are those of the language module.
void EtageFenetres::PreparerImages() {
  PrendreImagesDe(&FApplication.Langue);
  DeclarerRessourcesDaltoniennes();
  InitTraitementsImage(*TSingletonDictionnaireExtensions::GetExtension<TGestionCacheImages>());
}

void EtageFenetres::BrancherLiaison() {
  TNetClient& client = FPoste->Client;
  FEtages.Liaison.ConfierAuxFenetres(*FFiche->Ecran);
  // It captures the dialogue alone, by reference, and so does not depend on the window.
  client.ClientDonnees.OnRequeteProgressionAttenteReponse = [&dialogue = FDialogue] {
    const std::shared_ptr<IProgression> attente = dialogue.CreerProgression();
    attente->Commencer(RS_AttenteDuServeur(), 0);
    return attente;
  };
  FAbonnements = {client.SurPublication.Add(
      [this, &client] { FInfosDynamiques.NotifierUtilisateur(client.Saisie.Identification().LoginEtendu); })};
}

void EtageFenetres::Lancer() {
  FDialogue.SurInformation = [this](std::string_view texte) { FFiche->Informer(texte); };
  FFiche->Montrer();
  // From the loop: a busy port is told in a box, behind which the window must work.
  if (FPoste->SansServeur) FApplication.GetBoucle().Differer([this] { FPoste->DemarrerPublication(); });
}

// The edit in progress ends first, then the window leaves its pages and is hidden. It is not
// destroyed here, and closing is never refused.
bool EtageFenetres::Fermer() {
  TerminerSaisieEnCours(true);  // nobody has confirmed what is half typed
  FFiche->Ecran->SortirDesFichesEtDesSaisies();
  FFiche->hide();
  return true;
}

void EtageFenetres::Finaliser() noexcept {
  FApplication.MachineEtat.Arreter();
  Bureau& bureau = Bureau::Courant();
  // These callbacks and this pointer lead into the window or this stage, so they are cleared
  // before anything is destroyed.
  bureau.SurErreur = nullptr;
  bureau.Activite = nullptr;
  FDialogue.SurInformation = nullptr;
  FSonnette.reset();
  // The position is kept while the window still exists; there is none if preparation stopped
  // before creating it.
  if (FFiche) FFiche->RetenirPosition();
  FFiche.reset();
  // The subscriptions belong to an event of the client, so they are released before the Poste that
  // holds it.
  FAbonnements.clear();
  FPoste.reset();
  TSingletonDictionnaireExtensions::SupprimerExtension<IMonsieurFiche>();
  PrendreImagesDe(nullptr);
}
