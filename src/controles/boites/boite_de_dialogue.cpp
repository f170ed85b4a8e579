/*
 * Puts a frame and a row of standard buttons below it into a modal box. Sizes flow from the frame
 * outwards: RetaillerBoite derives the client size from it, MargesClient keeps a strip free for
 * the buttons, and Disposer places both. Button clicks, Escape and the cross of the title go
 * through FermerPar, which notes the button before it asks the box to close, so that OnCloseQuery
 * can read it. Afficher then answers with the noted button.
 */
#include "controles/boites/boite_de_dialogue.h"

#include "application/langues/traductions.h"
#include "controles/formes/skin_panel_titre.h"
#include "controles/peau/skin_data.h"
#include "controles/peau/traits.h"
#include "controles/socle/parente.h"

using enum TQoBDBouton;

namespace {

// Kept around the client area, and again between it and the buttons.
constexpr int kMargeBoite = 12;
constexpr int kEcartBoutons = 8;

struct GenreBouton {
  Texte titre;
  TModalResult resultat;
};

// In the order of TQoBDBouton.
constexpr GenreBouton kGenresBouton[] = {
    {{}, mrNone},
    {Texte{"SYesButton", "&Oui"}, mrYes},
    {Texte{"QoConstDialogueOuiTous", "Oui pour tous"}, mrYesToAll},
    {Texte{"SNoButton", "&Non"}, mrNo},
    {Texte{"QoConstDialogueNonTous", "Non pour tous"}, mrNoToAll},
    {Texte{"QoConstDialogueAnnuler", "&Annuler"}, mrCancel},
    {Texte{"QoConstDialogueValider", "&Valider"}, mrOk},
    {Texte{"QoConstDialogueReessayer", "&Réessayer"}, mrRetry},
    {Texte{"SCloseButton", "&Fermer"}, mrOk},
    {Texte{"QoConstDialogueCreer", "&Créer"}, mrNone},
    {Texte{"QoConstDialogueImterrompre", "&Interrompre"}, mrNone},
};

// The order of the candidates is the priority; the order of the set plays no part. Of {QoBNo,
// QoBCancel}, the list in BoutonDeFermeture picks QoBCancel.
TQoBDBouton PremierParmi(TQoBDBoutons boutons, std::initializer_list<TQoBDBouton> candidats, TQoBDBouton sinon) {
  const auto premier = std::ranges::find_if(candidats, [&](TQoBDBouton bouton) { return boutons.Contient(bouton); });
  return premier == candidats.end() ? sinon : *premier;
}

}  // namespace

// The value of the enumerator is the index, so a new button needs its row at the same rank in
// kGenresBouton. Results are not unique: QoBOK and QoBFermer both give mrOk.
TModalResult BoutonEnModalResult(TQoBDBouton bouton) {
  return kGenresBouton[static_cast<std::size_t>(bouton)].resultat;
}

std::string TitreBouton(TQoBDBouton bouton) { return kGenresBouton[static_cast<std::size_t>(bouton)].titre(); }

// Leaves the box without frame or buttons. The public constructors call CreerBoite from their own
// bodies, because a virtual call made during construction goes no further than the class under
// construction: from here, the AppliquerSkin of TQoSkinBoiteDeDialogue could not be reached.
TQoCustomBoiteDeDialogue::TQoCustomBoiteDeDialogue(QWidget* proprietaire, TQoCustomPanelTitre* titre)
    : AvecSkin(proprietaire, titre) {
  setWindowFlags(Qt::Dialog | Qt::FramelessWindowHint);
  const TJeuxCouleurs& violette = kJeuxCouleurs[8];
  PrendreCouleurs(violette);
  SetColor(violette.CouleurClaire);
  Titre().SetColor(violette.CouleurFoncee);
  SetFont(Titre(), {.Size = 9, .Color = clWhite, .Style = kGras});
}

TQoCustomBoiteDeDialogue::TQoCustomBoiteDeDialogue(QWidget* proprietaire, TQoBDBoutons boutons, std::string_view titre,
                                                   const TQoCustomFrameClass& classeCadre, TQobsSkinData* skinData)
    : TQoCustomBoiteDeDialogue(proprietaire, new TQoPanelTitre) {
  CreerBoite(boutons, titre, classeCadre, skinData);
}

void TQoCustomBoiteDeDialogue::CreerBoite(TQoBDBoutons boutons, std::string_view titre,
                                          const TQoCustomFrameClass& classeCadre, TQobsSkinData* skinData) {
  SetCaption(titre);
  QoSkinInformations().SetQoSkinData(skinData);
  SetClassOfCadre(classeCadre);
  SetBoutons(boutons);
}

TQoCustomBoiteDeDialogue* TQoCustomBoiteDeDialogue::GetBoiteDeDialogueParent(const QWidget* controle) {
  return Ancetre<TQoCustomBoiteDeDialogue>(controle);
}

TQoBDBouton TQoCustomBoiteDeDialogue::Afficher() {
  FDernierBoutonClique = QoBAucun;
  // Ended without a button by its delay it has a result; hidden by the program it has none.
  if (TQoCustomFormArrondie::Afficher() == mrCancel && FDernierBoutonClique == QoBAucun) {
    FDernierBoutonClique = BoutonDeFermeture();
  }
  return FDernierBoutonClique;
}

// {QoBYes, QoBNo} closes as QoBNo. With QoBOK alone the answer is QoBFermer, a button that the box
// does not have, so callers must expect it.
TQoBDBouton TQoCustomBoiteDeDialogue::BoutonDeFermeture() const {
  return PremierParmi(FBoutonsVisibles, {QoBCancel, QoBNoToAll, QoBNo}, QoBFermer);
}

// The button is noted first because both `avant` and OnCloseQuery may ask for DernierBoutonClique.
// A refused close takes it back.
void TQoCustomBoiteDeDialogue::FermerPar(TQoBDBouton bouton, TNotifyEvent avant) {
  FDernierBoutonClique = bouton;
  try {
    Declencher(std::move(avant));
    if (!Close()) FDernierBoutonClique = QoBAucun;
  } catch (...) {
    FDernierBoutonClique = QoBAucun;  // the box is still open: nothing has been agreed to
    throw;
  }
}

// FCadre is null while the new frame is being built. A frame that lays itself out in its
// constructor therefore does not resize the box; the call below does it once the frame is known.
void TQoCustomBoiteDeDialogue::SetClassOfCadre(const TQoCustomFrameClass& classe) {
  delete std::exchange(FCadre, nullptr);
  if (classe) FCadre = classe(&Client());
  RetaillerBoite();
  if (FCadre) FCadre->show();
}

// The client is never narrower than the row of buttons. An invalid size hint, -1 by -1 in Qt,
// counts as 0 by 0, and a box without a frame gets 300 by 100. The minimum is set on the whole
// window, hence the added margins, while SetClientSize takes the client alone.
void TQoCustomBoiteDeDialogue::RetaillerBoite() {
  const auto clientPour = [this](QSize cadre) {
    return cadre.grownBy(Client().contentsMargins()).expandedTo({LargeurBoutons(), 0});
  };
  const QSize minimum = clientPour(FCadre ? FCadre->minimumSizeHint().expandedTo({0, 0}) : QSize(0, 0));
  const QSize voulu = clientPour(FCadre ? FCadre->size() : QSize(300, 100)).expandedTo(minimum);
  setMinimumSize(minimum.grownBy(MargesClient()));
  SetClientSize(voulu);
}

void TQoCustomBoiteDeDialogue::SetBoutons(TQoBDBoutons boutons) {
  for (TQobsSkinButton*& bouton : FBoutons) delete std::exchange(bouton, nullptr);
  // QoBAucun never gets a widget: its slot in FBoutons stays null, and SetBoutonFocused relies on
  // that to give the focus to the box itself.
  FBoutonsVisibles = boutons - TQoBDBoutons{QoBAucun};
  const TQoBDBouton parDefaut = PremierParmi(boutons, {QoBOK, QoBCreer, QoBYes, QoBRetry, QoBFermer}, QoBAucun);
  for (const TQoBDBouton genre : FBoutonsVisibles) {
    auto* bouton = FBoutons[static_cast<std::size_t>(genre)] = new TQobsSkinButton(this, TitreBouton(genre));
    // OnBoutonsClick is read at the time of the click, so it may be set after the buttons are
    // made.
    bouton->OnClick = [this, genre] { FermerPar(genre, [this, genre] { Declencher(OnBoutonsClick, genre); }); };
    bouton->setDefault(genre == parDefaut);
    bouton->show();
  }
  RetaillerBoite();
}

TQoBDBouton TQoCustomBoiteDeDialogue::GetBoutonFocused() const {
  for (const TQoBDBouton bouton : FBoutonsVisibles) {
    if (Bouton(bouton) == focusWidget()) return bouton;
  }
  return QoBAucun;
}

void TQoCustomBoiteDeDialogue::SetBoutonFocused(TQoBDBouton bouton) {
  Bouton(bouton) ? Bouton(bouton)->setFocus() : setFocus();
}

// Starts one gap below zero, as n buttons have n - 1 gaps: three of 80 pixels give -8 + 3 * 88 =
// 256.
int TQoCustomBoiteDeDialogue::LargeurBoutons() const {
  int largeur = -kEcartBoutons;
  for (const TQoBDBouton bouton : FBoutonsVisibles) largeur += Bouton(bouton)->width() + kEcartBoutons;
  return largeur;
}

QMargins TQoCustomBoiteDeDialogue::MargesClient() const {
  const int bord = Arrondi().Epaisseur() + kMargeBoite;
  const int bandeau = TQoCustomFormArrondie::MargesClient().top() - GetBorderWidth();
  return {bord, bord + bandeau, bord, bord + (FBoutonsVisibles.EstVide() ? 0 : kHauteurChamp + kMargeBoite)};
}

// The row is aligned to the right: 256 pixels of buttons in a box 500 wide with a right margin of
// 15 start at 229.
void TQoCustomBoiteDeDialogue::Disposer() {
  TQoCustomFormArrondie::Disposer();
  if (FCadre) FCadre->setGeometry(Client().contentsRect());
  const QMargins marges = MargesClient();
  int x = width() - marges.right() - LargeurBoutons();
  for (const TQoBDBouton genre : FBoutonsVisibles) {
    Bouton(genre)->move(x, height() - marges.bottom() + kMargeBoite);
    x += Bouton(genre)->width() + kEcartBoutons;
  }
}

TQoSkinBoiteDeDialogue::TQoSkinBoiteDeDialogue(QWidget* proprietaire, TQoBDBoutons boutons, std::string_view titre,
                                               const TQoCustomFrameClass& classeCadre, TQobsSkinData* skinData,
                                               QImage image)
    : TQoCustomBoiteDeDialogue(proprietaire, new TQoSkinPanelTitreDlg) {
  Titre().SetImage(std::move(image));
  CreerBoite(boutons, titre, classeCadre, skinData);
}

// The title must implement ISkinnable, else the cast to a reference throws.
void TQoSkinBoiteDeDialogue::AppliquerSkin(TQobsSkinData& skinData) {
  PrendreCouleurs(skinData.GetSkinJeuxCouleurs());
  // The band may have found the skin of the owner, before the plain box gave it its own colour.
  TQoCustomSkinnable& bandeau = dynamic_cast<ISkinnable&>(Titre()).QoSkinInformations();
  bandeau.SetQoSkinData(&skinData);
  bandeau.Rafraichir();
}
