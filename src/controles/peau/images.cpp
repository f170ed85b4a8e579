/*
 * Finds pictures by name, first in the language module and then among those drawn by code, and
 * offers the image operations that the controls share. The module, the colour-blind mode and the
 * keys declared for it are kept in one static object. Nothing is cached here, so a change of mode
 * or language counts from the next load; copies held elsewhere must be dropped by their holders.
 */
#include "controles/peau/images.h"

#include <fmt/format.h>

#include <QGuiApplication>
#include <set>

#include "application/langues/langue.h"
#include "controles/peau/dessins.h"
#include "controles/socle/canvas.h"

namespace {

constexpr char kMarquePictogramme[] = "pictogramme";

struct RessourcesGraphiques {
  // Borrowed, not owned: it must stay alive while pictures are looked up, or be replaced through
  // PrendreImagesDe.
  const TChangementDeLangue* langue = nullptr;
  bool modeDaltonien = false;
  std::set<std::string> clesDaltoniennes;
};

RessourcesGraphiques& Ressources() {
  static RessourcesGraphiques ressources;
  return ressources;
}

}  // namespace

std::string CleImage(ClasseGraphique classe, std::string_view nom) {
  return fmt::format("{}-#{}", NomValeur(classe), nom);
}

void PrendreImagesDe(const TChangementDeLangue* langue) { Ressources().langue = langue; }

std::optional<QImage> ChercherGraphiqueRessource(std::string_view nom) {
  const TChangementDeLangue* langue = Ressources().langue;
  if (const auto octets = langue && langue->Module() ? langue->Module()->Lire(std::string(nom)) : std::nullopt) {
    const QImage image = QImage::fromData(QByteArrayView(*octets));
    // Bytes that Qt cannot decode count as no picture, and the drawn one is tried.
    if (!image.isNull()) return image;
  }
  return DessinerImage(nom);
}

QImage ChargerGraphiqueRessource(ClasseGraphique classe, std::string_view nom) {
  // The variant needs both the mode and a declaration for this very class and name.
  const bool variante = ModeDaltonien() && EstRessourceDaltonien(classe, nom);
  if (auto image = ChercherGraphiqueRessource(std::string(variante ? kPrefixeDaltonien : "").append(nom)))
    return *image;
  // An unknown name gives a small transparent image, so callers need no test for null.
  QImage vide(2, 2, QImage::Format_ARGB32);
  vide.fill(Qt::transparent);
  return vide;
}

void SetModeDaltonien(bool actif) { Ressources().modeDaltonien = actif; }

bool ModeDaltonien() { return Ressources().modeDaltonien; }

void DeclarerRessourceDaltonien(ClasseGraphique classe, std::string_view nom) {
  Ressources().clesDaltoniennes.insert(CleImage(classe, nom));
}

bool CleDaltonienDeclaree(const std::string& cle) { return Ressources().clesDaltoniennes.contains(cle); }

bool EstRessourceDaltonien(ClasseGraphique classe, std::string_view nom) {
  return CleDaltonienDeclaree(CleImage(classe, nom));
}

QImage NouvelleImage(QSize taille) {
  // A ratio of 1.5 becomes 2: a strip of 108 by 18 then has 216 by 36 pixels, and each of its six
  // parts is 36 wide.
  const int finesse = qCeil(qGuiApp->devicePixelRatio());  // whole, so that a strip is cut between pixels
  QImage image(taille * finesse, QImage::Format_ARGB32);
  image.setDevicePixelRatio(finesse);
  image.fill(Qt::transparent);
  return image;
}

QImage AvecTransparence(QImage image, TColor transparente) {
  // Its own transparency is kept, and the key colour is not looked for.
  if (image.hasAlphaChannel()) return image;
  image.convertTo(QImage::Format_ARGB32);
  // A pixel takes 4 bytes in this format, so rows have no padding and one span covers the whole
  // image.
  const std::span pixels(reinterpret_cast<QRgb*>(image.bits()), image.sizeInBytes() / sizeof(QRgb));
  std::ranges::replace(pixels, EnQt(transparente).rgb(), QRgb{0});
  return image;
}

QImage ImageDeBande(const QImage& bande, int rang, int nombre) {
  // Counted in device pixels, as copy expects; rang starts at 0.
  const int largeur = bande.width() / nombre;
  return bande.copy(rang * largeur, 0, largeur, bande.height());
}

void EcrireTexteSurGraphique(QImage& image, std::string_view texte, const TFont& police) {
  image.convertTo(QImage::Format_ARGB32);
  // The logical size, so that the text is centred the same way at any pixel ratio.
  const QSize taille = image.deviceIndependentSize().toSize();
  TCanvas canvas(image);
  canvas.Font = police;
  canvas.TextOut(taille.width() / 2 - canvas.TextWidth(texte) / 2, taille.height() / 2 - canvas.TextHeight() / 2,
                 texte);
}

void MarquerCommePictogramme(QImage& image) { image.setText(kMarquePictogramme, "1"); }

QImage ALEncre(QImage image, const QColor& encre) {
  if (image.text(kMarquePictogramme).isEmpty()) return image;
  QPainter peintre(&image);
  // Keeps the opacity of each pixel and replaces its colour, so a stroke at 100 stays at 100 in
  // the new ink.
  peintre.setCompositionMode(QPainter::CompositionMode_SourceIn);
  peintre.fillRect(image.rect(), encre);
  peintre.end();
  return image;
}

QImage TTraitementImageEcriture::Traitement() const {
  // The background follows the colour-blind mode if its name is declared.
  QImage image = ChargerGraphiqueRessource(FClassGraphic, FNomRessource);
  EcrireTexteSurGraphique(image, FTexte, FFont);
  return image;
}
