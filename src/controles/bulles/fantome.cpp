/*
 * Makes, sizes, places and paints the label window that floats beside the pointer over a list. A
 * factory fixes its kind, font and colours, and setting a caption then measures the text, resizes
 * the window and cuts its mask. Placing moves the window and cuts the mask again only when the
 * balloon changes side. Mask and painting both take their outline from the same size, side and
 * pointer, so they agree.
 */
#include "controles/bulles/fantome.h"

#include <algorithm>

#include "controles/bulles/placement.h"
#include "controles/liste/texte_cellule.h"
#include "controles/peau/traits.h"

namespace {

constexpr TColor kJauneFantome = 0x00FFFF;
constexpr TColor kJaunePaleDiffere = 0xDBFFFF;
constexpr TColor kJaunePaleTitre = 0xE1FFFF;
constexpr int kRayonFantome = 8;
constexpr int kRayonSansPointe = 3;
constexpr int kPointeFantome = 5;

QSize TailleDuTexte(const TFont& police, std::string_view texte) {
  // With flags at 0 each line feed starts a new line; the carriage returns go so that they add
  // nothing to the width.
  return QFontMetrics(EnQt(police)).size(0, EnQt(texte).remove('\r'));
}

// A pure colour would glare beside the skin.
QColor Adoucir(const QColor& couleur) {
  // Only a full saturation of 255 is mixed: yellow has it and is toned down, white has 0 and stays
  // as it is.
  return couleur.hsvSaturation() < 255 ? couleur : Melange(couleur, {90, 100, 115}, 0.3);
}

}  // namespace

TFantome::TFantome(const ModeleFantome& modele, Genre genre)
    : QWidget(nullptr, Qt::ToolTip | Qt::WindowTransparentForInput),
      FGenre(genre),
      FSurQoSkinListe(modele.SurQoSkinListe),
      FFont{.Name = modele.Police.Name, .Size = modele.Police.Size} {
  setObjectName("Fantome");
  setAttribute(Qt::WA_TransparentForMouseEvents);
  resize(modele.Cellule);
}

std::unique_ptr<TFantome> TFantome::CreerFantomeDeplacement(const ModeleFantome& modele, bool suppression) {
  std::unique_ptr<TFantome> fantome(new TFantome(modele, Genre::Deplacement));
  // The style must be in before the caption, which measures with this font.
  fantome->FFont.Style = modele.Police.Style;
  fantome->SetCouleurs(suppression ? clRed : clGreen, clWhite);
  fantome->SetCaption("Sélection");
  return fantome;
}

std::unique_ptr<TFantome> TFantome::CreerFantomeHint(const ModeleFantome& modele, bool bottomFixe) {
  std::unique_ptr<TFantome> fantome(new TFantome(modele, Genre::PourKrTHint));
  fantome->FBottomFixe = bottomFixe;
  fantome->FColor = modele.SurQoSkinListe ? clWhite : kJaunePaleTitre;
  return fantome;
}

std::unique_ptr<TFantome> TFantome::CreerFantomeHintDiffere(const ModeleFantome& modele) {
  std::unique_ptr<TFantome> fantome(new TFantome(modele, Genre::PourHint));
  fantome->FColor = kJaunePaleDiffere;
  return fantome;
}

int TFantome::LargeurTexteMultiligne(const TFont& police, std::string_view texte) {
  return TailleDuTexte(police, texte).width();
}

int TFantome::Pointe() const { return FSurQoSkinListe && FGenre == Genre::PourKrTHint ? kPointeFantome : 0; }

void TFantome::SetCaption(std::string texte) {
  FCaption = std::move(texte);
  setAccessibleName(EnQt(FCaption));
  // A text of 100 by 15 gives 126 by 32 for a skinned title hint, whose pointer takes 5 of the
  // height, and 110 by 21 without the skin.
  QSize taille = TailleDuTexte(FFont, FCaption) + (FSurQoSkinListe ? QSize(26, 12 + Pointe()) : QSize(10, 6));
  // A dragged row keeps the height of the cell it was given when built.
  if (FGenre == Genre::Deplacement) taille.setHeight(height());
  // The corner moves back by what the window gains, so the edge near the point stays: a flipped
  // balloon that goes from 80 to 126 wide moves 46 to the left.
  const QPoint croissance(FInverserBulle ? taille.width() - width() : 0, FBottomFixe ? taille.height() - height() : 0);
  setGeometry({pos() - croissance, taille});
  DecouperFenetre(*this, CalculerRegionFantome());
  update();
}

void TFantome::SetCouleurs(TColor fond, TColor forme) {
  if (fond == FColor && forme == FFont.Color) return;
  FColor = fond;
  FFont.Color = forme;
  update();
}

void TFantome::PlacerFantome(QPoint ecran, bool ajuster) {
  const PlaceDeBulle place =
      PositionnerFantome(ecran + QPoint(0, Pointe()), size(), MoniteurProcheDe(ecran), FSurQoSkinListe, ajuster);
  move(place.Rect.topLeft());
  // The size does not change here, so the mask stays right as long as the side does.
  if (std::exchange(FInverserBulle, EstADroite(place.Pointe)) == EstADroite(place.Pointe)) return;
  DecouperFenetre(*this, CalculerRegionFantome());
  update();
}

void TFantome::PlacerFantomeLigne(QPoint ecran, QPoint pointTest, QSize liste) {
  // The test point counts from the list's own corner: for a list of 200 by 100, (199, 99) is still
  // inside.
  QRect({}, liste).contains(pointTest) ? SetCouleurs(kJauneFantome, clBlack) : SetCouleurs(clRed, clWhite);
  PlacerFantome(ecran, false);
}

QPainterPath TFantome::CalculerRegionFantome() const {
  // Half a side is the limit, so a window 10 wide gets a radius of 5 at most.
  const int rayon =
      FSurQoSkinListe ? std::min({Pointe() > 0 ? kRayonFantome : kRayonSansPointe, width() / 2, height() / 2}) : 0;
  using enum TypePositionPointe;
  return FormeDeBulle(size(), FInverserBulle ? ppBottomRight : ppBottomLeft, Pointe(), rayon);
}

void TFantome::paintEvent(QPaintEvent*) {
  using enum TypePositionPointe;
  TCanvas canvas(*this);
  canvas.Font = FFont;
  const bool hint = FGenre != Genre::Deplacement;
  const QColor fond = FSurQoSkinListe ? Adoucir(EnQt(FColor)) : EnQt(FColor);
  // A dragged row is outlined in its own colour, so no border shows.
  PeindreForme(canvas, CalculerRegionFantome(), fond, hint ? palette().dark().color() : fond);
  TRect corps = DepuisQt(CorpsDeBulle(size(), FInverserBulle ? ppBottomRight : ppBottomLeft, Pointe()));
  if (!hint) return DessinerTexteDansRect(canvas, corps, FCaption, Qt::AlignCenter);
  // The block is centred while its lines stay left aligned: a text of 100 in a body of 121 moves
  // right by 10.
  corps.Left += (corps.Width() - LargeurTexteMultiligne(FFont, FCaption)) / 2;
  DessinerTexteDansRect(canvas, corps, DepuisQt(EnQt(FCaption).remove('\r')), Qt::AlignVCenter | Qt::TextWordWrap);
}
