/*
 * Finds a picture by name in kDessins and draws it on a new transparent image; a name that is not
 * there is passed on to DessinerImageDuProduit. Each row gives a size and a function that fills an
 * image of that size. The glyph functions only trace strokes with the current pen, so Bande can
 * repeat one for six button states and Pastille can set one on a coloured disc. Coordinates are in
 * logical units, as NouvelleImage gives the image its pixel ratio.
 */
#include "controles/peau/dessins.h"

#include <QPainterPath>
#include <algorithm>

#include "controles/peau/images.h"
#include "controles/peau/skin_data.h"
#include "controles/peau/traits.h"

namespace {

// A glyph is drawn with the painter's pen, in a square of 18.
using Glyphe = void (*)(QPainter&);

// A dot 2 across, centred on (x, y). It is filled with the pen's colour, so it takes the same
// opacity as the strokes around it.
void Point(QPainter& p, double x, double y) {
  DessinerBoite(p, {x - 1, y - 1, 2, 2}, p.pen().color(), Qt::transparent, 1, 1);
}

// The hook goes from the left over the top to the right, then curls back to the middle, above the
// dot.
void Interrogation(QPainter& p) {
  QPainterPath crosse({6.6, 7});
  crosse.cubicTo(6.6, 4, 11.4, 4, 11.4, 7);
  crosse.cubicTo(11.4, 8.8, 9, 8.6, 9, 10.4);
  p.drawPath(crosse);
  Point(p, 9, 13.2);
}

void LettreI(QPainter& p) {
  Point(p, 9, 5.4);
  p.drawLine(QLineF(9, 8.4, 9, 13));
}

void Baguette(QPainter& p) {
  p.drawLines({QLineF(4, 14, 10, 8), QLineF(13, 3, 13, 7), QLineF(11, 5, 15, 5)});
  Point(p, 7, 4.5);
  Point(p, 13.5, 11);
}

void Croix(QPainter& p) { p.drawLines({QLineF(5, 5, 13, 13), QLineF(13, 5, 5, 13)}); }

void Reglages(QPainter& p) {
  p.drawLines({QLineF(3.5, 6, 9, 6), QLineF(13, 6, 14.5, 6), QLineF(3.5, 12, 5, 12), QLineF(9, 12, 14.5, 12)});
  p.drawEllipse(QPointF(11, 6), 2, 2);
  p.drawEllipse(QPointF(7, 12), 2, 2);
}

// The signs x and y choose the corner, and the arms run from it towards the centre. For -1 and -1
// the corner is (4.5, 4.5), with arms ending at (7, 4.5) and (4.5, 7).
void QuatreCoins(QPainter& p) {
  for (const double x : {-1, 1}) {
    for (const double y : {-1, 1}) {
      const QPointF coin(9 + 4.5 * x, 9 + 4.5 * y);
      p.drawPolyline(QPolygonF({coin - QPointF(2.5 * x, 0), coin, coin - QPointF(0, 2.5 * y)}));
    }
  }
}

void AppareilPhoto(QPainter& p) {
  p.drawRoundedRect(QRectF(3, 5.5, 12, 8.5), 1.5, 1.5);
  p.drawLine(QLineF(7, 4, 11, 4));
  p.drawEllipse(QPointF(9, 9.7), 2, 2);
}

void Punaise(QPainter& p) {
  p.drawPolygon(QPolygonF({{6.5, 3.5}, {11.5, 3.5}, {11, 8}, {13, 10.5}, {5, 10.5}, {7, 8}}));
  p.drawLine(QLineF(9, 10.5, 9, 15));
}

void Personne(QPainter& p) {
  p.drawEllipse(QPointF(9, 6.2), 2.5, 2.5);
  // Qt counts angles in sixteenths of a degree, so this is the upper half of the ellipse: the
  // shoulders.
  p.drawArc(QRectF(4, 11, 10, 7), 0, 180 * 16);
}

void Carre(QPainter& p) { p.drawRoundedRect(QRectF(4.5, 4.5, 9, 9), 1.5, 1.5); }

void DeuxCarres(QPainter& p) {
  p.drawRoundedRect(QRectF(4.5, 6.5, 7, 7), 1.5, 1.5);
  // Only the top and right sides of the square behind, as the one in front hides the rest.
  p.drawPolyline(QPolygonF({{7, 4}, {14, 4}, {14, 11}}));
}

void Trait(QPainter& p) { p.drawLine(QLineF(5, 12.5, 13, 12.5)); }

// Glyphs rely on this pen and smoothing being set just before they are called.
void PrendrePlume(QPainter& peintre, const QColor& couleur) {
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.setPen(QPen(couleur, 1.4, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
}

// Draws the glyph once per state, side by side, in white. Only the opacities differ, so ALEncre
// can later replace the white with another ink and keep the states distinct.
template <Glyphe glyphe>
void Bande(QImage& image) {
  // In the order given beside kImagesParBande, with opacities from 0 to 255. The disabled state,
  // second, has no background and strokes at 100; the pressed one, third, has a background at 100
  // and full strokes.
  constexpr struct {
    int fond;
    int trait;
  } kOpacites[kImagesParBande] = {{0, 255}, {0, 100}, {100, 255}, {70, 255}, {50, 255}, {90, 255}};
  // ALEncre leaves an image without this mark as it is.
  MarquerCommePictogramme(image);
  QPainter peintre(&image);
  for (const auto& [fond, trait] : kOpacites) {
    DessinerBoite(peintre, {0, 0, kCoteGlyphe, kCoteGlyphe}, QColor(255, 255, 255, fond), Qt::transparent, 1, 4);
    PrendrePlume(peintre, QColor(255, 255, 255, trait));
    glyphe(peintre);
    // Moves the origin to the next square, so that the glyph keeps its own coordinates from 0 to
    // 18.
    peintre.translate(kCoteGlyphe, 0);
  }
}

// A corner radius of half the side turns the box into a disc. QColor ignores the alpha of a QRgb,
// so a colour such as 0x226B35 is opaque. There is no pictogram mark here, so ALEncre keeps these
// colours.
template <Glyphe glyphe, QRgb couleur>
void Pastille(QImage& image) {
  QPainter peintre(&image);
  DessinerBoite(peintre, {0, 0, kCoteGlyphe, kCoteGlyphe}, QColor(couleur), Qt::transparent, 1, kCoteGlyphe / 2);
  PrendrePlume(peintre, Qt::white);
  glyphe(peintre);
}

template <Qt::ArrowType sens>
void BoutDeCreation(QImage& image) {
  QPainter peintre(&image);
  // The middle of an image of 8 by 14.
  DessinerChevron(peintre, {4, 7}, sens, EnQt(JeuDeDessin().CouleurFoncee), 3);
}

void PlusDeCreation(QImage& image) {
  QPainter peintre(&image);
  DessinerBoite(peintre, {1, 1, 12, 12}, EnQt(JeuDeDessin().CouleurFoncee), Qt::transparent, 1, 6);
  // Two bars of 6 by 2 that cross at (7, 7), the centre of the disc.
  peintre.fillRect(QRect(4, 6, 6, 2), Qt::white);
  peintre.fillRect(QRect(6, 4, 2, 6), Qt::white);
}

// A timetable.
void IconeDuProgramme(QImage& image) {
  QPainter peintre(&image);
  // A fixed set of colours, so the icon does not follow the one that JeuDeDessin returns.
  DessinerBoite(peintre, {2, 2, 60, 60}, EnQt(kJeuxCouleurs[2].CouleurFoncee), Qt::white, 3, 13);
  constexpr QRect kCours[] = {{14, 14, 10, 22}, {14, 39, 10, 11}, {27, 14, 10, 10}, {27, 27, 10, 23}, {40, 20, 10, 18}};
  for (const QRect& cours : kCours) DessinerBoite(peintre, cours, Qt::white, Qt::transparent, 1, 2.5);
}

// The sand is filled first, so that the strokes of the glass cover its edges. The two sides mirror
// each other about x = 32: 18 answers to 46, and 30 to 34.
void Sablier(QImage& image) {
  QPainter peintre(&image);
  const QColor sable = EnQt(JeuDeDessin().CouleurMoyen1), verre = EnQt(JeuDeDessin().CouleurFoncee);
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.setPen(Qt::NoPen);
  peintre.setBrush(sable);
  peintre.drawPolygon(QPolygonF({{22, 20}, {42, 20}, {32, 31}}));
  peintre.drawPolygon(QPolygonF({{32, 42}, {45, 52}, {19, 52}}));
  DessinerLigneBrisee(peintre, {{18, 9}, {18, 17}, {30, 32}, {18, 47}, {18, 55}}, verre, 3);
  DessinerLigneBrisee(peintre, {{46, 9}, {46, 17}, {34, 32}, {46, 47}, {46, 55}}, verre, 3);
  for (const double y : {9, 55}) DessinerLigneBrisee(peintre, {{13, y}, {51, y}}, verre, 3);
}

struct Dessin {
  std::string_view nom;
  // In logical units; the image may have more pixels.
  QSize taille;
  void (*dessiner)(QImage&);
  // Whether TGestionSkinCX puts a copy of the picture into its skin data.
  bool skinnable = false;
};

// 108 by 18.
constexpr QSize kTailleBande(kImagesParBande* kCoteGlyphe, kCoteGlyphe);

constexpr Dessin kDessins[] = {
    {"MonsieurFiche", kTailleBande, Bande<Interrogation>, true},
    {"AssistantSaisieAppreciation", kTailleBande, Bande<Baguette>, true},
    {"CroixPourFermetureFenetre", kTailleBande, Bande<Croix>, true},
    {"OutilsPourBandeauTitre", kTailleBande, Bande<Reglages>, true},
    {"PleinEcranPourBandeauTitre", kTailleBande, Bande<QuatreCoins>, true},
    {"PhotoPourBandeauTitre", kTailleBande, Bande<AppareilPhoto>, true},
    {"PunaisePourBandeauTitre", kTailleBande, Bande<Punaise>, true},
    {"ContactPourBandeauTitre", kTailleBande, Bande<Personne>, true},
    {"FenetreTailleMaximiser", kTailleBande, Bande<Carre>},
    {"FenetreTaillePersonnalisee", kTailleBande, Bande<DeuxCarres>},
    {"FenetreReduite", kTailleBande, Bande<Trait>},
    {"MessageInformationIcone", {kCoteGlyphe, kCoteGlyphe}, Pastille<LettreI, 0x226B35>},
    {"MessageConfirmationIcone", {kCoteGlyphe, kCoteGlyphe}, Pastille<Interrogation, 0x85302B>},
    {"CREATIONGAUCHE", {8, 14}, BoutDeCreation<Qt::RightArrow>, true},
    {"CREATIONDROITE", {8, 14}, BoutDeCreation<Qt::LeftArrow>, true},
    {"CREATIONPLUS", {14, 14}, PlusDeCreation, true},
    {"Sablier", {64, 64}, Sablier, true},
    {"IconeProgramme", {64, 64}, IconeDuProgramme},
};

}  // namespace

std::optional<QImage> DessinerImage(std::string_view nom) {
  const auto dessin = std::ranges::find(kDessins, nom, &Dessin::nom);
  // This table comes first, so a name present in both would be drawn from here. A name unknown to
  // both gives an empty result.
  if (dessin == std::end(kDessins)) return DessinerImageDuProduit(nom);
  QImage image = NouvelleImage(dessin->taille);
  dessin->dessiner(image);
  return image;
}

// The views point to string literals, so they stay valid after the vector is gone.
std::vector<std::string_view> NomsImagesSkinnables() {
  std::vector<std::string_view> noms;
  for (const Dessin& dessin : kDessins) {
    if (dessin.skinnable) noms.push_back(dessin.nom);
  }
  return noms;
}
