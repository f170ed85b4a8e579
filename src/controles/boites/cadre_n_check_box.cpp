/*
 * Stacks labels, choices and a bottom check box in one column on an inner panel, and slides that
 * panel behind the frame when it is too tall. Changes of text or size, and choices added or
 * removed, end in DisposerCadre: it has Placer measure the column, adjusts the scroll bar and the
 * frame, then lets the box follow. FListeBoutonChoix holds the choices in display order, and
 * ControleDe finds them there by name for the accessors.
 */
#include "controles/boites/cadre_n_check_box.h"

#include <QApplication>
#include <QLabel>
#include <QWheelEvent>
#include <algorithm>

#include "controles/boites/boite_de_dialogue.h"
#include "plateforme/textes.h"

namespace {

constexpr int kMargeMessage = 15;
// More than the bar's own offset of 18: in a frame of 418 the column ends at 397 and the bar
// starts at 400.
constexpr int kPlaceAscenseur = 21;

}  // namespace

TFrameNCheckBox::TFrameNCheckBox(QWidget* parent)
    : TQoFrame(parent),
      FPanelMessages(new QWidget(this)),
      FCheckBoxBas(new TQoSkinCheckBox(FPanelMessages)),
      FScrollBar(new TQobsSkinScrollBar(Qt::Vertical, this)) {
  setFont(EnQt(TFont{.Size = 9}));
  for (std::size_t i = 0; i < FLabels.size(); ++i) {
    FLabels[i] = Etiquette("", FPanelMessages);
    FLabels[i]->setWordWrap(true);
    // Even ranks are the titles, odd ranks the texts under them.
    if (i % 2 == 0) FLabels[i]->setFont(EnQt(TFont{.Size = 9, .Style = kGras}));
  }
  FCheckBoxBas->QoSkinInformations().UseSkinFont = false;
  FCheckBoxBas->SetWordWrap(true);
  FScrollBar->setFocusPolicy(Qt::TabFocus);  // else the end of a long text is out of the keyboard's reach
  FScrollBar->setSingleStep(fontMetrics().lineSpacing());
  FScrollBar->OnChange = [this] { FPanelMessages->move(0, -FScrollBar->value()); };
  connect(qApp, &QApplication::focusChanged, &FLiens,
          [this](const QWidget*, const QWidget* choisi) { Montrer(choisi); });
  DisposerCadre();
}

std::string TFrameNCheckBox::TexteDe(std::size_t rang) const { return DepuisQt(FLabels[rang]->text()); }

void TFrameNCheckBox::Ecrire(std::size_t rang, std::string_view texte) {
  FLabels[rang]->setText(EnQt(texte));
  DisposerCadre();
}

void TFrameNCheckBox::SetTexteCheckBoxBas(std::string_view texte) {
  FCheckBoxBas->SetCaption(texte);
  DisposerCadre();
}

void TFrameNCheckBox::Changer(int& mesure, int valeur) {
  if (std::exchange(mesure, valeur) != valeur) DisposerCadre();
}

// OnClick is set after SetChecked, so the initial state cannot trigger it.
template <typename Case>
void TFrameNCheckBox::AjouterCase(std::string_view texte, OptionsChoix options) {
  auto* choix = new Case(FPanelMessages, texte);
  choix->QoSkinInformations().UseSkinFont = false;
  choix->SetWordWrap(true);
  choix->SetChecked(options.Checked);
  choix->OnClick = options.OnClick;
  AjouterChoix(choix, options);
}

void TFrameNCheckBox::AjouterUneCheckBox(std::string_view texte, OptionsChoix options) {
  AjouterCase<TQoSkinCheckBox>(texte, std::move(options));
}

void TFrameNCheckBox::AjouterUnRadioButton(std::string_view texte, OptionsChoix options) {
  AjouterCase<TQoSkinRadioButton>(texte, std::move(options));
}

void TFrameNCheckBox::AjouterUnBouton(std::string_view titre, OptionsChoix options) {
  AjouterChoix(new TQobsSkinButton(FPanelMessages, titre, options.OnClick), options);
}

// Position counts from 0 and includes hidden choices. Among three choices, 1 inserts before the
// second, while 3, 7 and -1 all append.
void TFrameNCheckBox::AjouterChoix(QAbstractButton* controle, const OptionsChoix& options) {
  const bool aLaFin = options.Position < 0 || options.Position > std::ssize(FListeBoutonChoix);
  FListeBoutonChoix.insert(aLaFin ? FListeBoutonChoix.end() : FListeBoutonChoix.begin() + options.Position,
                           {options.Nom.empty() ? DepuisQt(controle->text()) : options.Nom, options.Niveau, controle});
  // Qt creates a child hidden. Showing it also clears the state that isHidden reports, on which
  // GetNbCheckBox and GetNomCheckBox depend, even if the box is not yet on screen.
  controle->show();
  // Tab goes down through them, before the check box at the bottom and the box's buttons.
  std::vector<QWidget*> ordre{FCheckBoxBas};
  for (const UnChoix& choix : FListeBoutonChoix) ordre.push_back(choix.controle);
  ordre.push_back(FCheckBoxBas);
  for (std::size_t i = 1; i < ordre.size(); ++i) setTabOrder(ordre[i - 1], ordre[i]);
  DisposerCadre();
}

// The first match wins: a second choice of the same name is out of reach until the first is
// removed.
QAbstractButton* TFrameNCheckBox::ControleDe(std::string_view nom) const {
  const auto choix =
      std::ranges::find_if(FListeBoutonChoix, [&](const UnChoix& c) { return ComparerTextes(c.nom, nom) == 0; });
  return choix == FListeBoutonChoix.end() ? nullptr : choix->controle;
}

// The entry leaves the list before its control is destroyed, so nothing that the destruction sets
// off can find a dangling pointer there. An unknown name removes nothing.
void TFrameNCheckBox::SupprimerChoix(std::string_view nom) {
  QAbstractButton* controle = ControleDe(nom);
  std::erase_if(FListeBoutonChoix, [&](const UnChoix& choix) { return choix.controle == controle; });
  delete controle;
  DisposerCadre();
}

bool TFrameNCheckBox::GetCheckBoxChecked(std::string_view nom) const {
  const TQoCustomCBRB* choix = Choix(nom);
  return choix && choix->GetChecked();
}

void TFrameNCheckBox::SetCheckBoxChecked(std::string_view nom, bool coche) {
  if (TQoCustomCBRB* choix = Choix(nom)) choix->SetChecked(coche);
}

// Asks for the state relative to the panel: a choice left enabled still answers true while the
// whole box is disabled.
bool TFrameNCheckBox::GetCheckBoxEnabled(std::string_view nom) const {
  const QWidget* choix = ControleDe(nom);
  return choix && choix->isEnabledTo(FPanelMessages);
}

void TFrameNCheckBox::SetCheckBoxEnabled(std::string_view nom, bool actif) {
  if (QWidget* choix = ControleDe(nom)) choix->setEnabled(actif);
}

int TFrameNCheckBox::GetRadioButtonGroupe(std::string_view nom) const {
  const auto* choix = Choix<TQoSkinRadioButton>(nom);
  return choix ? choix->GroupeIndex : 0;
}

void TFrameNCheckBox::SetRadioButtonGroupe(std::string_view nom, int groupe) {
  if (auto* choix = Choix<TQoSkinRadioButton>(nom)) choix->GroupeIndex = groupe;
}

TNotifyEvent TFrameNCheckBox::GetCheckBoxOnClick(std::string_view nom) const {
  const TQoCustomCBRB* choix = Choix(nom);
  return choix ? choix->OnClick : nullptr;
}

void TFrameNCheckBox::SetCheckBoxOnClick(std::string_view nom, TNotifyEvent surClic) {
  if (TQoCustomCBRB* choix = Choix(nom)) choix->OnClick = std::move(surClic);
}

int TFrameNCheckBox::GetNbCheckBox() const {
  return static_cast<int>(
      std::ranges::count(FListeBoutonChoix, false, [](const UnChoix& c) { return c.controle->isHidden(); }));
}

// Zero and negative positions also give an empty name, since the countdown then never meets 0.
std::string TFrameNCheckBox::GetNomCheckBox(int position) const {
  for (const UnChoix& choix : FListeBoutonChoix) {
    if (!choix.controle->isHidden() && --position == 0) return choix.nom;
  }
  return {};
}

// Controls whose height depends on their width take all the room from `gauche` to the right
// margin; others keep their size hint. At a width of 418, a choice of level 1 starts at 38 and may
// be 365 wide.
int TFrameNCheckBox::Placer(int largeur) {
  int y = 0;
  const auto poser = [&](QWidget& controle, int gauche, int ecart) {
    const int place = largeur - kMargeMessage - gauche;
    const QSize taille =
        controle.hasHeightForWidth() ? QSize(place, controle.heightForWidth(place)) : controle.sizeHint();
    controle.setGeometry({{gauche, y}, taille});
    y += taille.height() + ecart;
  };
  for (QLabel* etiquette : FLabels) {
    etiquette->setVisible(!etiquette->text().isEmpty());
    if (!etiquette->isHidden()) poser(*etiquette, kMargeMessage, kMargeMessage);
  }
  if (!FListeBoutonChoix.empty()) {
    // Takes back 7 of the 15 pixels left under the last label, to bring the choices nearer.
    // Without a label, y stays at 0.
    y = std::max(y - 7, 0);
    for (const UnChoix& choix : FListeBoutonChoix) poser(*choix.controle, 2 * kMargeMessage + 8 * choix.niveau, 4);
    y += 3;
  }
  FCheckBoxBas->setVisible(!FCheckBoxBas->text().isEmpty());
  if (!FCheckBoxBas->isHidden()) {
    // Pushes the check box down to the foot of a short frame: 20 pixels high under a minimum of
    // 118, it starts at 94 and, with its gap of 4, ends at 118.
    y = std::max(y, FHauteurMin - FCheckBoxBas->heightForWidth(largeur - 2 * kMargeMessage) - 4);
    poser(*FCheckBoxBas, kMargeMessage - 1, 4);
  }
  FPanelMessages->setGeometry(0, 0, largeur, y);
  return y;
}

// Measures at full width first. Only a column that is too tall is placed again, narrower, to make
// room for the bar, and the wrapped texts may then grow. A final height of 600 with a maximum of
// 418 scrolls from 0 to 182. Each layout returns to the top, and the minimum height wins over the
// maximum.
void TFrameNCheckBox::DisposerCadre() {
  int hauteur = Placer(FLargeur);
  const bool defile = hauteur > FHauteurMax;
  if (defile) hauteur = Placer(FLargeur - kPlaceAscenseur);
  FScrollBar->setVisible(defile);
  FScrollBar->setGeometry(FLargeur - 18, 0, FScrollBar->sizeHint().width(), FHauteurMax);
  FScrollBar->setRange(0, std::max(hauteur - FHauteurMax, 0));
  FScrollBar->setPageStep(FHauteurMax);
  FScrollBar->setValue(0);
  resize(FLargeur, std::max(std::min(hauteur, FHauteurMax), FHauteurMin));
  auto* boite = TQoCustomBoiteDeDialogue::GetBoiteDeDialogueParent(this);
  if (boite && boite->Cadre() == this) boite->RetaillerBoite();
}

// The keyboard leads to no choice that is out of sight. Under a click nothing moves.
void TFrameNCheckBox::Montrer(const QWidget* controle) {
  if (!controle || controle->parentWidget() != FPanelMessages || QApplication::mouseButtons() != Qt::NoButton) return;
  const QRect place = controle->geometry();
  // Scrolls down just enough to show the bottom, then never past the top, so that a control taller
  // than the frame shows its beginning. In a frame of 418, a control from 500 to 519 moves the
  // value from 0 to 102.
  FScrollBar->setValue(std::min(std::max(FScrollBar->value(), place.bottom() + 1 - height()), place.top()));
}

// Three lines for each notch. Multiplying before dividing keeps the partial notches of fine
// devices: with lines of 15 pixels, a third of a notch still scrolls 15.
void TFrameNCheckBox::wheelEvent(QWheelEvent* evenement) {
  const int lignes = 3 * FScrollBar->singleStep();
  FScrollBar->setValue(FScrollBar->value() - lignes * evenement->angleDelta().y() / QWheelEvent::DefaultDeltasPerStep);
}
