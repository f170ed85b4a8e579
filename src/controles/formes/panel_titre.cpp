/*
 * Lays out and runs a title band: a picture at the left, a wrapping title, and buttons placed from
 * the right edge. A table gives the standard buttons their name, picture, group and event, and one
 * click handler serves them through it; custom buttons stand to their left and keep their own
 * handlers. Changes of title, picture, font, size or buttons pass through Disposer, which measures
 * the title in the width that the visible buttons leave, may change the band's height, and tells
 * the owner through SurHauteurChange.
 */
#include "controles/formes/panel_titre.h"

#include <QLabel>
#include <QMouseEvent>
#include <QPainter>
#include <algorithm>

#include "application/langues/traductions.h"
#include "controles/champs/panneaux.h"
#include "controles/peau/dessins.h"
#include "controles/peau/images.h"
#include "controles/socle/monsieur_fiche.h"
#include "plateforme/textes.h"

namespace {

constexpr int kEcartTitre = 8;

// The event is a pointer to a member, so one constant table serves all bands. A group other than 0
// makes the button one that stays down, and an empty image means that its picture is supplied
// separately.
struct GenreBoutonTitre {
  Texte nom;  // for a spoken interface
  std::string_view image;
  int groupe;
  TNotifyEvent TQoCustomPanelTitre::*evenement;
};

// In the order of BoutonTitre.
constexpr GenreBoutonTitre kGenresBoutonTitre[] = {
    {Texte{"QoPanelTitre_RS_Fermer", "Fermer"}, "CroixPourFermetureFenetre", 0, &TQoPanelTitre::OnFermerClick},
    {Texte{"QoPanelTitre_RS_PleinEcran", "Plein écran"}, "PleinEcranPourBandeauTitre", 5,
     &TQoPanelTitre::OnPleinEcranClick},
    {Texte{"QoPanelTitre_RS_Agrandir", "Agrandir"}, "FenetreTailleMaximiser", 0, &TQoPanelTitre::OnMaximiserClick},
    {Texte{"QoPanelTitre_RS_Restaurer", "Restaurer"}, "FenetreTaillePersonnalisee", 0,
     &TQoPanelTitre::OnMaximiserClick},
    {Texte{"QoPanelTitre_RS_Reduire", "Réduire"}, "FenetreReduite", 0, &TQoPanelTitre::OnReduireClick},
    {Texte{"QoPanelTitre_RS_Configuration", "Configuration"}, "OutilsPourBandeauTitre", 0,
     &TQoPanelTitre::OnConfigurationClick},
    {Texte{"QoPanelTitre_RS_Aide", "Aide"}, "MonsieurFiche", 0, &TQoPanelTitre::OnAideClick},
    {Texte{"QoPanelTitre_RS_Punaise", "Épingler"}, "PunaisePourBandeauTitre", 1, &TQoPanelTitre::OnPunaiseClick},
    {Texte{"QoPanelTitre_RS_Contact", "Contact"}, "ContactPourBandeauTitre", 3, &TQoPanelTitre::OnContactClick},
    {Texte{"QoPanelTitre_RS_Photo", "Photo"}, "PhotoPourBandeauTitre", 2, &TQoPanelTitre::OnPhotoClick},
    {Texte{"QoPanelTitre_RS_Assistant", "Assistant"}, "AssistantSaisieAppreciation", 4,
     &TQoPanelTitre::OnAssistantClick},
    {Texte{"QoPanelTitre_RS_BasculeCours", "Cours sélectionnés"}, "", 1, &TQoPanelTitre::OnBasculeCoursClick},
};

const GenreBoutonTitre& GenreDe(BoutonTitre bouton) { return kGenresBoutonTitre[static_cast<std::size_t>(bouton)]; }

}  // namespace

TQoCustomPanelTitre::TQoCustomPanelTitre(QWidget* parent)
    : TQoCustomPanelArrondi(parent), FLabelTitre(Etiquette("", this)) {
  // Word wrap makes the label's height depend on its width, which Disposer relies on.
  FLabelTitre->setWordWrap(true);
  SetColor(kJeuxCouleurs[0].CouleurFoncee);
  SetFont(*this, {.Color = clWhite, .Style = kGras});
}

std::string TQoCustomPanelTitre::GetCaption() const { return DepuisQt(FLabelTitre->text()); }

void TQoCustomPanelTitre::SetCaption(std::string_view titre) {
  FLabelTitre->setText(EnQt(titre));
  Disposer();
}

void TQoCustomPanelTitre::SetAlignment(Qt::Alignment alignement) { FLabelTitre->setAlignment(alignement); }

void TQoCustomPanelTitre::SetImage(QImage image, TColor transparente) {
  FImage = AvecTransparence(std::move(image), transparente);
  Disposer();
}

void TQoCustomPanelTitre::SetDegrade(bool degrade) {
  FDegrade = degrade;
  update();
}

void TQoCustomPanelTitre::SetCouleursDegrade(TColor debut, TColor fin) {
  FCouleurDebutDegrade = debut;
  FCouleurFinDegrade = fin;
  update();
}

void TQoCustomPanelTitre::SetBouton(BoutonTitre bouton, bool present) {
  if (present == (Bouton(bouton) != nullptr)) return;
  if (present) {
    CreerBouton(bouton);
  } else {
    delete std::exchange(FBoutons[static_cast<std::size_t>(bouton)], nullptr);
  }
  // The restore button is created and deleted along with this one. The nested call stops there, as
  // it is not for Maximiser, and the visibility is then set so that only one of the pair takes a
  // place.
  if (bouton == BoutonTitre::Maximiser) {
    SetBouton(BoutonTitre::TailleNormal, present);
    SetVisibiliteMaximiser(true);
  }
  Disposer();
}

void TQoCustomPanelTitre::CreerBouton(BoutonTitre bouton) {
  const GenreBoutonTitre& genre = GenreDe(bouton);
  auto* cree = FBoutons[static_cast<std::size_t>(bouton)] = new TQoFlatBoutonImage(this);
  cree->setAccessibleName(EnQt(genre.nom()));
  // The group comes before SetDown below, as Qt ignores setChecked on a button that is not
  // checkable. Allowing all up lets a second click release it.
  cree->SetGroupIndex(genre.groupe);
  cree->SetAllowAllUp(true);
  cree->OnClick = [this, bouton] { Cliquer(bouton); };
  if (!genre.image.empty()) AffecterGlyph(*cree, genre.image);
  if (bouton == BoutonTitre::Aide) cree->setToolTip(EnQt(FHintBoutonAide));
  if (bouton == BoutonTitre::BasculeCours) cree->SetDown(!FCoursSelection);
  // Without this, isHidden() would stay true and BoutonsVisibles would leave the button out, even
  // in a band that is not shown yet.
  cree->show();
}

void TQoCustomPanelTitre::AffecterGlyph(TQoFlatBoutonImage& bouton, std::string_view nom) {
  bouton.AffecterGlyphDepuisRessourceBmp(nom);
}

void TQoCustomPanelTitre::AffecterGlyphs() {
  for (std::size_t i = 0; i < FBoutons.size(); ++i) {
    if (FBoutons[i] && !kGenresBoutonTitre[i].image.empty()) AffecterGlyph(*FBoutons[i], kGenresBoutonTitre[i].image);
  }
  // Setting a strip resizes the button to one of its images, so its place and size in the band
  // must be restored.
  Disposer();
}

void TQoCustomPanelTitre::Cliquer(BoutonTitre bouton) {
  // When the assistant answers, OnAideClick is not raised. Without an identifier or an assistant,
  // the click goes on to that event.
  if (bouton == BoutonTitre::Aide && !FIdentifiantAide.empty()) {
    if (const auto assistant = MonsieurFiche()) return assistant->AfficherAide(std::string(FIdentifiantAide));
  }
  // Qt has already toggled the button. From true, the button is now down, the flag becomes false
  // and SetDown(true) changes nothing more. This comes before the event, so its handler reads the
  // new state.
  if (bouton == BoutonTitre::BasculeCours) SetAfficherCoursSelection(!FCoursSelection);
  Declencher(this->*GenreDe(bouton).evenement);
}

void TQoCustomPanelTitre::SetVisibiliteMaximiser(bool maximiserVisible) {
  if (auto* bouton = Bouton(BoutonTitre::Maximiser)) bouton->setVisible(maximiserVisible);
  if (auto* bouton = Bouton(BoutonTitre::TailleNormal)) bouton->setVisible(!maximiserVisible);
  Disposer();
}

void TQoCustomPanelTitre::SetAfficherCoursSelection(bool afficher) {
  FCoursSelection = afficher;
  if (auto* bascule = Bouton(BoutonTitre::BasculeCours)) bascule->SetDown(!afficher);
}

void TQoCustomPanelTitre::AffecterGraphicBasculeCours(QImage bande) {
  // The strip is not kept for later, so the button must be present first.
  if (auto* bascule = Bouton(BoutonTitre::BasculeCours)) bascule->SetGraphic(std::move(bande));
  Disposer();
}

void TQoCustomPanelTitre::SetIdentifiantAide(std::string identifiant) {
  FIdentifiantAide = std::move(identifiant);
  const auto assistant = MonsieurFiche();
  // This replaces any hint set before, with an empty one if there is no identifier or no
  // assistant; a hint of one's own must be set afterwards.
  SetHintBoutonAide(assistant && !FIdentifiantAide.empty() ? assistant->TitreAide(FIdentifiantAide) : "");
}

void TQoCustomPanelTitre::SetHintBoutonAide(std::string bulle) {
  FHintBoutonAide = std::move(bulle);
  if (auto* aide = Bouton(BoutonTitre::Aide)) aide->setToolTip(EnQt(FHintBoutonAide));
}

TQoFlatBoutonImage& TQoCustomPanelTitre::AjouterUnBouton(int position, std::string nom) {
  auto* bouton = new TQoFlatBoutonImage(this);
  bouton->setAccessibleName(EnQt(nom));
  bouton->show();
  // With two custom buttons, 0 puts the new one nearest the standard buttons, while 2, 3 or -1 put
  // it at the end, farthest left.
  const bool aLaFin = position < 0 || position > std::ssize(FListeBoutonPerso);
  FListeBoutonPerso.insert(aLaFin ? FListeBoutonPerso.end() : FListeBoutonPerso.begin() + position,
                           {std::move(nom), bouton});
  Disposer();
  return *bouton;
}

auto TQoCustomPanelTitre::ChercherBoutonPerso(std::string_view nom) const -> std::vector<BoutonPerso>::const_iterator {
  return std::ranges::find_if(FListeBoutonPerso,
                              [&](const BoutonPerso& perso) { return ComparerTextes(perso.nom, nom) == 0; });
}

bool TQoCustomPanelTitre::BoutonPersoExiste(std::string_view nom) const {
  return ChercherBoutonPerso(nom) != FListeBoutonPerso.end();
}

void TQoCustomPanelTitre::SupprimerUnBouton(std::string_view nom) {
  // Names are not checked for duplicates when added, so this removes the first match.
  const auto perso = ChercherBoutonPerso(nom);
  if (perso == FListeBoutonPerso.end()) return;
  delete perso->bouton;
  FListeBoutonPerso.erase(perso);
  Disposer();
}

void TQoCustomPanelTitre::SetVertAutoSize(bool automatique, int hauteurMinimale) {
  FVerticalAutoSize = automatique;
  FHauteurMinimale = hauteurMinimale;
  Disposer();
}

void TQoCustomPanelTitre::SetVerticalAlignment(Qt::AlignmentFlag alignement) {
  FVerticalAlignment = alignement;
  Disposer();
}

std::vector<TQoFlatBoutonImage*> TQoCustomPanelTitre::BoutonsVisibles() const {
  std::vector<TQoFlatBoutonImage*> boutons(FBoutons.begin(), FBoutons.end());
  for (const BoutonPerso& perso : FListeBoutonPerso) boutons.push_back(perso.bouton);
  // isHidden is used because isVisible would be false for every button until the window itself is
  // shown.
  std::erase_if(boutons, [](const QWidget* bouton) { return !bouton || bouton->isHidden(); });
  return boutons;
}

int TQoCustomPanelTitre::HautDe(int hauteur, int marge) const {
  // The margin plays no part when centred: a height of 16 in a band of 34 starts at 9.
  if (FVerticalAlignment == Qt::AlignVCenter) return (height() - hauteur) / 2;
  return FVerticalAlignment == Qt::AlignBottom ? std::max(height() - hauteur - marge, 0) : std::min(height(), marge);
}

void TQoCustomPanelTitre::Disposer() {
  const std::vector<TQoFlatBoutonImage*> boutons = BoutonsVisibles();
  // For a glyph side of 16, the step is 24. In a band of 300 with two buttons and no picture, the
  // title starts at 8 and gets 300 - 48 - 8 = 244, so it ends at 252, where the second button
  // begins. A picture moves the start to 32 and leaves 220.
  constexpr int kPas = kCoteGlyphe + kEcartTitre;
  const int gauche = FImage.isNull() ? kEcartTitre : kEcartTitre + kPas;
  const int largeur = std::max(width() - static_cast<int>(boutons.size()) * kPas - gauche, 0);
  // An empty title still takes the height of one line.
  const int hauteurTitre = std::max(FLabelTitre->heightForWidth(largeur), fontMetrics().height());
  const int ancienne = height();
  // In a visible band this resize runs Disposer again through resizeEvent. The inner call finds
  // the height already right and reports nothing, so the outer one reports the change once.
  // Placement follows because HautDe reads the new height.
  if (FVerticalAutoSize) resize(width(), std::max(hauteurTitre + 8, FHauteurMinimale));

  FLabelTitre->setGeometry(gauche, HautDe(hauteurTitre, 4), largeur, hauteurTitre);
  int x = width();
  for (QWidget* bouton : boutons) bouton->setGeometry(x -= kPas, HautDe(kCoteGlyphe, 2), kCoteGlyphe, kCoteGlyphe);
  update();
  if (height() != ancienne) Declencher(SurHauteurChange, ancienne, height());
}

int TQoCustomPanelTitre::PositionApresTexte() const {
  // The text is measured as a single line in the band's font, so the position suits a title that
  // is at the left and does not wrap.
  return FLabelTitre->x() + fontMetrics().horizontalAdvance(FLabelTitre->text()) + 4;
}

int TQoCustomPanelTitre::PositionAvantPermierBouton() const {
  const std::vector<TQoFlatBoutonImage*> boutons = BoutonsVisibles();
  // The list runs from the right, so its last button is the leftmost.
  return boutons.empty() ? 0 : boutons.back()->x() - kEcartTitre;
}

QBrush TQoCustomPanelTitre::Fond() const {
  if (!FDegrade) return TQoCustomPanelArrondi::Fond();
  QLinearGradient degrade(0, 0, width(), 0);
  degrade.setStops({{0, EnQt(FCouleurDebutDegrade, palette())}, {1, EnQt(FCouleurFinDegrade, palette())}});
  return degrade;
}

void TQoCustomPanelTitre::paintEvent(QPaintEvent* evenement) {
  TQoCustomPanelArrondi::paintEvent(evenement);
  if (FImage.isNull()) return;
  // Scaled in device pixels to stay sharp: at a ratio of 2, a side of 16 is prepared as 32.
  const QImage image = FImage.scaled(QSize(kCoteGlyphe, kCoteGlyphe) * devicePixelRatio(), Qt::KeepAspectRatio,
                                     Qt::SmoothTransformation);
  QPainter(this).drawImage(QRect(kEcartTitre, HautDe(kCoteGlyphe, 2), kCoteGlyphe, kCoteGlyphe),
                           ALEncre(image, EnQt(GetFont(*this).Color)));
}

void TQoCustomPanelTitre::resizeEvent(QResizeEvent* evenement) {
  TQoCustomPanelArrondi::resizeEvent(evenement);
  Disposer();
}

void TQoCustomPanelTitre::changeEvent(QEvent* evenement) {
  if (evenement->type() == QEvent::FontChange) Disposer();
  TQoCustomPanelArrondi::changeEvent(evenement);
}

void TQoCustomPanelTitre::mousePressEvent(QMouseEvent* evenement) {
  evenement->ignore();  // its window may move with it
  Declencher(OnMouseDown, *evenement);
}

void TQoCustomPanelTitre::mouseReleaseEvent(QMouseEvent* evenement) {
  evenement->ignore();
  // A release outside the band is no click. A double click raises OnClick at both releases, with
  // OnDblClick between them.
  if (evenement->button() == Qt::LeftButton && rect().contains(evenement->pos())) Declencher(OnClick);
}

void TQoCustomPanelTitre::mouseDoubleClickEvent(QMouseEvent* evenement) {
  // Unlike the press, this event is not ignored, so the window does not see it and the second
  // click cannot begin a move.
  if (evenement->button() == Qt::LeftButton) Declencher(OnDblClick);
}
