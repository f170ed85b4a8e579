#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>

#include "fondation/langue/texte.h"
#include "fondation/valeurs/ensemble_de.h"
#include "plateforme/types.h"

// Red in the low byte, then green and blue: 0x00BBGGRR. Negative for a colour that the system chooses.
using TColor = Integer;
inline constexpr TColor clBtnFace = static_cast<TColor>(0xFF00000F);

// A pixel as bitmaps hold it.
struct TypeCouleurRGB {
  std::uint8_t Bleu = 0;
  std::uint8_t Vert = 0;
  std::uint8_t Rouge = 0;
  std::uint8_t Reserved = 0;
};
static_assert(sizeof(TypeCouleurRGB) == 4);

// Whole numbers: degrees, then hundredths.
struct CouleurHSL {
  double Teinte;
  double Saturation;
  double Luminance;
};
struct CouleurHSV {
  double Teinte;
  double Saturation;
  double Valeur;
};

class TUtilitairesCouleur {
 public:
  TUtilitairesCouleur() = delete;

  static TypeCouleurRGB GetRGB(TColor couleur);
  static TColor SetRGB(std::uint8_t rouge, std::uint8_t vert, std::uint8_t bleu);
  static TColor SetRGB(TypeCouleurRGB couleur) { return SetRGB(couleur.Rouge, couleur.Vert, couleur.Bleu); }

  static CouleurHSL RGBtoHSL(TColor couleur);
  static TColor HSLtoRGB(const CouleurHSL& couleur);
  static CouleurHSV RGBtoHSV(TColor couleur);
  // A hue of 360 is magenta, not red: take 0 for it.
  static TColor HSVtoRGB(const CouleurHSV& couleur);

  static bool EstUnNiveauDeGris(TypeCouleurRGB couleur) {
    return couleur.Rouge == couleur.Vert && couleur.Vert == couleur.Bleu;
  }
  static bool EstUnNiveauDeGris(TColor couleur) { return EstUnNiveauDeGris(GetRGB(couleur)); }
  static bool CouleursIdentique(TypeCouleurRGB a, TypeCouleurRGB b) { return SetRGB(a) == SetRGB(b); }
  // The most frequent one; among equals the first to reach that number; 0 without pixels.
  static TColor CouleurDominante(std::span<const TypeCouleurRGB> pixels);
};

// A colour of the skin in seven shades, from the lightest to the darkest.
struct TJeuxCouleurs {
  TColor CouleurLight;
  TColor CouleurLegere;
  TColor CouleurClaire;
  TColor CouleurMoyen1;
  TColor CouleurMoyen2;
  TColor CouleurFoncee;
  TColor CouleurSombre;
  Texte Nom;
};
extern const std::array<TJeuxCouleurs, 21> kJeuxCouleurs;

enum class TFontStyle : std::uint8_t { fsBold, fsItalic, fsUnderline, fsStrikeOut };
using TFontStyles = EnsembleDe<TFontStyle>;

class TMethodesConversionGraphique {
 public:
  TMethodesConversionGraphique() = delete;

  static TColor StringToTColor(std::string_view texte);  // decimal, or hexadecimal after "$"; 0 when it is neither
  static std::string TColorToString(TColor couleur) { return std::to_string(couleur); }
  static std::string TColorToStringHtml(TColor couleur);              // "#FF8000", red first
  static TColor StringHtmlToTColor(std::string_view texte);           // throws EConvertError
  static TFontStyles StringToTFontStyles(std::string_view texte);     // the styles whose names it contains
  static std::string TFontStylesToString(const TFontStyles& styles);  // "fsBoldfsItalic"
};
