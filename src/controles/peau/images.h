#pragma once

#include <QImage>
#include <optional>
#include <string>
#include <string_view>

#include "controles/socle/conversions.h"

class TChangementDeLangue;

// Pictures by name. Their sizes are logical ones: ask `deviceIndependentSize`, not `size`.

enum class ClasseGraphique : std::uint8_t { TBitmap, TIcon, TQoPngImage, TJPEGImage };
std::string CleImage(ClasseGraphique classe, std::string_view nom);  // "TQoPngImage-#VerrouVert"

// An entry of the language module comes before the program's own drawing of that name. Null: no module any more.
void PrendreImagesDe(const TChangementDeLangue* langue);
std::optional<QImage> ChercherGraphiqueRessource(std::string_view nom);
// Its colour-blind variant in that mode, when one was declared. An empty picture of 2 by 2 when there is none.
QImage ChargerGraphiqueRessource(ClasseGraphique classe, std::string_view nom);

void SetModeDaltonien(bool actif);
bool ModeDaltonien();
void DeclarerRessourceDaltonien(ClasseGraphique classe, std::string_view nom);
bool CleDaltonienDeclaree(const std::string& cle);
bool EstRessourceDaltonien(ClasseGraphique classe, std::string_view nom);

QImage NouvelleImage(QSize taille);  // clear, and as fine as the screen
// A picture without opacity of its own loses the pixels of that colour.
QImage AvecTransparence(QImage image, TColor transparente);
// The image of this rank, from 0, among `nombre` that stand side by side.
QImage ImageDeBande(const QImage& bande, int rang, int nombre);
void EcrireTexteSurGraphique(QImage& image, std::string_view texte, const TFont& police);  // in its middle

// A pictogram has only a shape, and takes the colour of the text around it.
void MarquerCommePictogramme(QImage& image);
QImage ALEncre(QImage image, const QColor& encre);  // any other picture stays as it is

class TTraitementImage {
 public:
  virtual ~TTraitementImage() = default;
  virtual QImage Traitement() const = 0;
};

class TTraitementImageEcriture : public TTraitementImage {
 public:
  TTraitementImageEcriture(ClasseGraphique classe, std::string nomRessource, std::string texte, TFont police)
      : FClassGraphic(classe),
        FNomRessource(std::move(nomRessource)),
        FTexte(std::move(texte)),
        FFont(std::move(police)) {}
  QImage Traitement() const override;

 private:
  ClasseGraphique FClassGraphic;
  std::string FNomRessource;
  std::string FTexte;
  TFont FFont;
};
