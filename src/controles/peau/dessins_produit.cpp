/*
 * Draws the small timetable symbols, each a shape from a few shared motifs filled with one colour.
 * DessinerImageDuProduit looks the name up in kSymboles, scales the painter and lets the motif
 * draw in its square of 16. A name that starts with kPrefixeDaltonien asks for the same shape in
 * its second colour. NomsImagesAVarianteDaltonienne lists the names that have such a colour,
 * without the prefix.
 */
#include <algorithm>

#include "controles/peau/dessins.h"
#include "controles/peau/images.h"
#include "controles/peau/traits.h"

namespace {

// A colour, and the one that stays apart from the others for colour-blind eyes; none when it needs no other.
struct Ton {
  QRgb ordinaire;
  // 0 means that there is no variant, so black written as 0x000000 cannot serve as one.
  QRgb daltonien = 0;
};
constexpr Ton kRouge{0xD32F2F, 0xD55E00};
constexpr Ton kVert{0x2E9E44, 0x0072B2};
constexpr Ton kOrange{0xF57C00, 0xE69F00};
constexpr Ton kBleu{0x1E56D0, 0x332288};
constexpr Ton kBleuClair{0x8FD3F4, 0x56B4E9};
constexpr Ton kMagenta{0xD81B9A, 0xCC79A7};
constexpr Ton kViolet{0x7B3FC4, 0x882255};

// Each fills a square of 16.
using Motif = void (*)(QPainter&, const QColor&);

// The border is a darker shade of the fill, so a white square still shows its outline.
void Case(QPainter& p, const QColor& c) { DessinerBoite(p, {0, 0, 16, 16}, c, c.darker(135), 1, 2); }

void DemiCase(QPainter& p, const QColor& c) {
  DessinerBoite(p, {0, 0, 16, 16}, Qt::white, c.darker(135), 1, 2);
  // Covers columns 1 to 14 and rows 8 to 14: the lower half, inside the border of 1.
  p.fillRect(QRect(1, 8, 14, 7), c);
}

void Disque(QPainter& p, const QColor& c) { DessinerBoite(p, {1, 1, 14, 14}, c, Qt::transparent, 1, 7); }

// The disc comes first, as it would cover the white mark.
void Oui(QPainter& p, const QColor& c) {
  Disque(p, c);
  DessinerCoche(p, {4, 4, 8, 8}, Qt::white);
}

void Non(QPainter& p, const QColor& c) {
  Disque(p, c);
  DessinerLigneBrisee(p, {{5.5, 5.5}, {10.5, 10.5}}, Qt::white);
  DessinerLigneBrisee(p, {{10.5, 5.5}, {5.5, 10.5}}, Qt::white);
}

void Plus(QPainter& p, const QColor& c) {
  Disque(p, c);
  DessinerLigneBrisee(p, {{8, 5}, {8, 11}}, Qt::white);
  DessinerLigneBrisee(p, {{5, 8}, {11, 8}}, Qt::white);
}

// The shaft overlaps the head of the arrow, so no gap shows between them.
void Export(QPainter& p, const QColor& c) {
  Case(p, c);
  DessinerLigneBrisee(p, {{4, 8}, {11, 8}}, Qt::white);
  DessinerChevron(p, {10, 8}, Qt::RightArrow, Qt::white, 3);
}

void Silhouette(QPainter& p, const QColor& c) {
  DessinerBoite(p, {5, 1, 6, 6}, c, Qt::transparent, 1, 3);
  DessinerBoite(p, {2, 8, 12, 7}, c, Qt::transparent, 1, 3);
}

// Only the tip takes the colour; the handle stays grey in the variants too.
void Pinceau(QPainter& p, const QColor& c) {
  DessinerLigneBrisee(p, {{14, 2}, {8, 8}}, Qt::darkGray, 2.5);
  DessinerLigneBrisee(p, {{6, 10}, {4, 12}}, c, 5.5);
}

// The shackle is a whole outlined box from 1 to 11 in height. The body, which starts at 7, is
// drawn afterwards and hides its lower part, so the order matters.
void Verrou(QPainter& p, const QColor& c) {
  DessinerBoite(p, {4.5, 1, 7, 10}, Qt::transparent, c, 1.6, 2.7);
  DessinerBoite(p, {2.5, 7, 11, 8}, c, Qt::transparent, 1, 2);
}

void VerrouBarre(QPainter& p, const QColor& c) {
  Verrou(p, c);
  // Black whatever the tone, so that the bar stands out from the lock.
  DessinerLigneBrisee(p, {{1.5, 14.5}, {14.5, 1.5}}, Qt::black);
}

// One row for each picture. The name is what callers ask for, and the search stops at the first
// match, so a second row with the same name would have no effect.
struct Symbole {
  std::string_view nom;
  Motif motif;
  Ton ton;
  // Side of the finished picture. The motif still draws as if it were 16.
  int cote = 16;
};

constexpr Symbole kSymboles[] = {
    {"AbsProfMotifAdministratif", Silhouette, kVert},
    {"AbsProfMotifPersonnel", Silhouette, kRouge},
    {"CoursExportPNCours", Export, kVert},
    {"CoursExportPNCours&Service", Export, kBleu},
    {"CoursExportPNCours&ServiceRouge", Export, kMagenta},
    {"CoursExportPNCoursRouge", Export, kRouge},
    {"CoursExportSTSExportable", Oui, kVert},
    {"CoursExportSTSNonExportable", Non, kRouge},
    {"CoursPerso", Case, kVert},
    {"CoursPersoFils", DemiCase, kVert},
    {"CoursPersoFilsMalPrecise", DemiCase, kRouge},
    {"CoursPersoMalPrecise", Case, kRouge},
    {"DiagFicheCoursDemiIndispo", DemiCase, kRouge},
    {"DiagFicheCoursDemiIndispoOptionnelle", DemiCase, kOrange},
    {"DiagFicheCoursDemiVoeu", DemiCase, kVert},
    {"DiagFicheCoursIndispo", Case, kRouge},
    {"DiagFicheCoursIndispoOptionnelle", Case, kOrange},
    {"DiagFicheCoursVoeu", Case, kVert},
    {"EtatEnEchec", Non, kRouge},
    {"i+Rouge", Plus, kRouge},
    {"i+Vert", Plus, kVert},
    {"PinceauBleu", Pinceau, kBleu},
    {"PinceauBleuClair", Pinceau, kBleuClair},
    {"PinceauMagenta", Pinceau, kMagenta},
    {"PinceauOrange", Pinceau, kOrange},
    {"PinceauRouge", Pinceau, kRouge},
    {"PinceauVert", Pinceau, kVert},
    {"PinceauViolet", Pinceau, kViolet},
    {"RencontrePasDeRencontre", Non, kRouge},
    {"RencontrePrioritaire", Plus, kOrange},
    {"RencontreSouhaitee", Oui, kVert},
    {"VerrouRouge", Verrou, kRouge},
    {"VerrouRougeBarre", VerrouBarre, kRouge},
    {"VerrouRougePetit", Verrou, kRouge, 12},
    {"VerrouVert", Verrou, kVert},
    // Badges of cursors.
    {"Pinceau", Pinceau, {0x202020}},
    {"PinceauGris", Pinceau, {0xA0A0A0}},
    // Backgrounds of letters.
    {"CarreBlanc16", Case, {0xFFFFFF}},
    {"CarreOrange16", Case, {0xE56A00}},
    {"CarreMarron16", Case, {0x8A5A33}},
    {"CarreBlanc12", Case, {0xFFFFFF}, 12},
    {"CarreOrange12", Case, {0xE56A00}, 12},
    {"CarreMarron12", Case, {0x8A5A33}, 12},
    {"DiagFicheCoursBlanc", Case, {0xFFFFFF}},
    {"DiagFicheCoursMarron", Case, {0x8A5A33}},
    {"DiagFicheCoursBleuClair", Case, {0xA8DCF5}},
    {"DiagFicheCoursRose", Case, {0xDE5C96}},
    {"DiagFicheCoursJaune", Case, {0xFFE066}},
    {"DiagFicheCoursMauve", Case, {0xD0B3F0}},
    {"DiagFicheCoursMauveDemi", DemiCase, {0xD0B3F0}},
};

}  // namespace

std::optional<QImage> DessinerImageDuProduit(std::string_view nom) {
  const bool daltonien = nom.starts_with(kPrefixeDaltonien);
  // "DaltonienVerrouRouge" is looked up as "VerrouRouge" and drawn with 0xD55E00 instead of
  // 0xD32F2F.
  if (daltonien) nom.remove_prefix(kPrefixeDaltonien.size());
  const auto symbole = std::ranges::find(kSymboles, nom, &Symbole::nom);
  // A variant asked of a symbol that has none gives nothing, rather than the ordinary picture:
  // "DaltonienCarreBlanc16" is empty.
  if (symbole == std::end(kSymboles) || (daltonien && symbole->ton.daltonien == 0)) return {};
  QImage image = NouvelleImage({symbole->cote, symbole->cote});
  QPainter peintre(&image);
  // For a side of 12 the scale is 0.75, which brings the motif's 16 units down to 12.
  peintre.scale(symbole->cote / 16.0, symbole->cote / 16.0);
  symbole->motif(peintre, QColor(daltonien ? symbole->ton.daltonien : symbole->ton.ordinaire));
  // Painting must be over before the image is handed to the caller.
  peintre.end();
  return image;
}

// These names are declared to the image loader, which adds the prefix itself when the colour-blind
// mode is on.
std::vector<std::string_view> NomsImagesAVarianteDaltonienne() {
  std::vector<std::string_view> noms;
  for (const Symbole& symbole : kSymboles) {
    // The cursor badges and letter backgrounds have a single colour, so they are left out.
    if (symbole.ton.daltonien != 0) noms.push_back(symbole.nom);
  }
  return noms;
}
