/*
 * Converts colours between the packed TColor, bytes, HSL, HSV and text, and holds the palettes of
 * the skin. Conversions to HSL and HSV go through floats from 0 to 1 and share one computation of
 * the hue; the ways back end in one function that rounds to bytes. Results in HSL and HSV are
 * rounded to whole numbers, so a colour that goes there and back can come out slightly changed.
 * The text functions accept more forms than they write.
 */
#include "types/graphisme/couleurs.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "plateforme/textes.h"
#include "types/erreurs.h"

namespace {

constexpr Texte RS_JeuSouris{"QoConstantes_RS_Souris", "Souris"};
constexpr Texte RS_JeuArdoise{"QoConstantes_RS_Ardoise", "Ardoise"};
constexpr Texte RS_JeuTomette{"QoConstantes_RS_Tomette", "Tomette"};
constexpr Texte RS_JeuOlive{"QoConstantes_RS_Olive", "Olive"};
constexpr Texte RS_JeuCaramel{"QoConstantes_RS_Caramel", "Caramel"};
constexpr Texte RS_JeuIris{"QoConstantes_RS_Iris", "Iris"};
constexpr Texte RS_JeuMenthe{"QoConstantes_RS_Menthe", "Menthe"};
constexpr Texte RS_JeuGivre{"QoConstantes_RS_Givre", "Givré"};
constexpr Texte RS_JeuViolette{"QoConstantes_RS_Violette", "Violette"};
constexpr Texte RS_JeuChocolat{"QoConstantes_RS_Chocolat", "Chocolat"};
constexpr Texte RS_JeuNoisette{"QoConstantes_RS_Noisette", "Noisette"};
constexpr Texte RS_JeuAmande{"QoConstantes_RS_Amande", "Amande"};
constexpr Texte RS_JeuBonbon{"QoConstantes_RS_Bonbon", "Bonbon"};
constexpr Texte RS_JeuMauve{"QoConstantes_RS_Mauve", "Mauve"};
constexpr Texte RS_JeuBleuet{"QoConstantes_RS_Bleuet", "Bleuet"};
constexpr Texte RS_JeuMandarine{"QoConstantes_RS_Mandarine", "Mandarine"};
constexpr Texte RS_JeuPrairie{"QoConstantes_RS_Prairie", "Prairie"};
constexpr Texte RS_JeuFraise{"QoConstantes_RS_Fraise", "Fraise"};
constexpr Texte RS_JeuChamois{"QoConstantes_RS_Chamois", "Chamois"};
constexpr Texte RS_JeuBanquise{"QoConstantes_RS_Banquise", "Banquise"};
constexpr Texte RS_JeuAzur{"QoConstantes_RS_Azur", "Azur"};

// Red, green and blue from 0 to 1. The least and the greatest decide most of the other models.
struct Composantes {
  float rouge;
  float vert;
  float bleu;
  float Minimum() const { return std::min({rouge, vert, bleu}); }
  float Maximum() const { return std::max({rouge, vert, bleu}); }
};

Composantes ComposantesDe(TColor couleur) {
  const TypeCouleurRGB rgb = TUtilitairesCouleur::GetRGB(couleur);
  return {rgb.Rouge / 255.0F, rgb.Vert / 255.0F, rgb.Bleu / 255.0F};
}

// From 0 to 1, for a colour that is no grey.
float TeinteDe(const Composantes& couleur) {
  // Maximum returns one of the three floats unchanged, so the tests with == below are exact.
  const float maximum = couleur.Maximum();
  const float ecart = maximum - couleur.Minimum();
  // Distance from the maximum in sixths of a turn, plus one half that cancels out in the
  // subtractions below. Orange 255, 128, 0 gives 1/6 for blue less about 0.083 for green, so
  // 0.084, or 30 degrees. A grey would divide by zero: callers return before that.
  const auto part = [&](float composante) { return ((maximum - composante) / 6 + ecart / 2) / ecart; };
  float teinte = 0;
  // On a tie the first test wins and the result is still right: magenta, with red equal to blue,
  // gives -1/6, then 5/6 after the last line, which is 300 degrees.
  if (couleur.rouge == maximum) {
    teinte = part(couleur.bleu) - part(couleur.vert);
  } else if (couleur.vert == maximum) {
    teinte = part(couleur.rouge) + 1.0F / 3 - part(couleur.bleu);
  } else {
    teinte = part(couleur.vert) + 2.0F / 3 - part(couleur.rouge);
  }
  return teinte < 0 ? teinte + 1 : teinte > 1 ? teinte - 1 : teinte;
}

// Halves go to the even number.
double Arrondir(float valeur) { return std::nearbyint(valeur); }

TColor DepuisComposantes(double rouge, double vert, double bleu) {
  // Components have to lie between 0 and 1, since a double that does not fit in a byte has no
  // defined conversion. A half goes to the even number: 0.5 gives 127.5, then 128.
  const auto octet = [](double composante) { return static_cast<std::uint8_t>(std::nearbyint(composante * 255)); };
  return TUtilitairesCouleur::SetRGB(octet(rouge), octet(vert), octet(bleu));
}

}  // namespace

// Written 0xBBGGRR.
const std::array<TJeuxCouleurs, 21> kJeuxCouleurs = {{
    {0xF2F2F2, 0xD9D9D9, 0xCCCCCC, 0xB3B3B3, 0x999999, 0x737373, 0x4D4D4D, RS_JeuSouris},
    {0xFFF0F1, 0xE5CFD1, 0xD6C3C5, 0xBBABAD, 0xA49395, 0x826B6D, 0x604F51, RS_JeuArdoise},
    {0xF2F4FF, 0xCED3F2, 0xB8BDE5, 0x8D96D9, 0x606BBF, 0x364199, 0x1D2773, RS_JeuTomette},
    {0xE5FFFE, 0xC2F2F1, 0x8DD9D6, 0x66CCC9, 0x3EB3AF, 0x1C8C89, 0x0A6663, RS_JeuOlive},
    {0xF2F9FF, 0xCCE7FF, 0x8CC6FF, 0x66B2FF, 0x3D97F2, 0x1369BF, 0x004C99, RS_JeuCaramel},
    {0xFFF4F2, 0xFADDD9, 0xF2BDB6, 0xF29D91, 0xCC7B70, 0xB35447, 0x8C362A, RS_JeuIris},
    {0xF5FFF2, 0xD5F2CE, 0xC1E5B8, 0xA5D998, 0x7ABF69, 0x50993D, 0x327322, RS_JeuMenthe},
    {0xFFFCF2, 0xF2EACE, 0xE5DAAC, 0xD9C782, 0xBFAA56, 0x99842E, 0x736017, RS_JeuGivre},
    {0xFFF2FA, 0xF9D8EC, 0xE5B8D4, 0xE5A1CB, 0xCC70A9, 0xA64280, 0x80265D, RS_JeuViolette},
    {0xF2F8FF, 0xCEDFF2, 0xA1BDE5, 0x7FA4D7, 0x5682BF, 0x2E5B99, 0x173D73, RS_JeuChocolat},
    {0xE5F7FF, 0xC3DBE5, 0x8FBACC, 0x71AEC8, 0x4B8AA6, 0x1C617E, 0x014664, RS_JeuNoisette},
    {0xF2FFFB, 0xCFE5DF, 0xAAD1C6, 0x8CCCB8, 0x63A692, 0x367D68, 0x11644B, RS_JeuAmande},
    {0xF9F2FF, 0xE0CEF2, 0xD7B2FB, 0xC893FB, 0xAB63F1, 0x852CDE, 0x6600CC, RS_JeuBonbon},
    {0xFFF2FF, 0xEFCDEF, 0xDFA1DE, 0xD683D5, 0xBF60BE, 0xA41FA1, 0x870285, RS_JeuMauve},
    {0xFFF6F2, 0xFCD5C6, 0xFCB89E, 0xFEA380, 0xFB7743, 0xFC4B05, 0x993B00, RS_JeuBleuet},
    {0xEDF5FF, 0xC8DEFC, 0xA1C7FB, 0x80B6FE, 0x4392FD, 0x0266EE, 0x0044CC, RS_JeuMandarine},
    {0xE5FFE5, 0xC8EFC8, 0x8CD88C, 0x6DD06D, 0x36A836, 0x177317, 0x015901, RS_JeuPrairie},
    {0xF2F2FF, 0xDADAF2, 0xAAAAF2, 0x9999FA, 0x5555E7, 0x2525CC, 0x080899, RS_JeuFraise},
    {0xEEFBFA, 0xD7EEED, 0xB2D7D6, 0x99CAC8, 0x7CB5B3, 0x619896, 0x517E7C, RS_JeuChamois},
    {0xFFF7E5, 0xE2D4B6, 0xE3CFA3, 0xE2C17A, 0xE3B44F, 0xB18525, 0xB07902, RS_JeuBanquise},
    {0xFFF2E6, 0xF3D8C2, 0xE6C1A1, 0xE6A873, 0xD4853F, 0xD37320, 0xD46300, RS_JeuAzur},
}};

TypeCouleurRGB TUtilitairesCouleur::GetRGB(TColor couleur) {
  // Unsigned, so that the shifts bring in zeros. The top byte is dropped: a system colour is not
  // resolved here, and clBtnFace comes out as red 15, green 0, blue 0. The braces follow the order
  // of the fields, blue first.
  const auto bits = static_cast<Cardinal>(couleur);
  return {static_cast<std::uint8_t>(bits >> 16), static_cast<std::uint8_t>(bits >> 8), static_cast<std::uint8_t>(bits)};
}

TColor TUtilitairesCouleur::SetRGB(std::uint8_t rouge, std::uint8_t vert, std::uint8_t bleu) {
  // The top byte stays 0, so the result is never negative, and two pixels that differ by Reserved
  // alone give the same colour.
  return bleu << 16 | vert << 8 | rouge;
}

CouleurHSL TUtilitairesCouleur::RGBtoHSL(TColor couleur) {
  const Composantes composantes = ComposantesDe(couleur);
  const float somme = composantes.Maximum() + composantes.Minimum();
  const float ecart = composantes.Maximum() - composantes.Minimum();
  // Greys have no hue, and TeinteDe would divide by zero.
  if (ecart == 0) return {0, 0, Arrondir(somme / 2 * 100)};
  // The spread is compared with the widest one possible at this luminance. For 255, 128, 128 the
  // sum is about 1.502 and the spread 0.498, which is all that 2 - 1.502 allows: saturation 100.
  const float saturation = ecart / (somme / 2 < 0.5F ? somme : 2 - somme);
  return {Arrondir(TeinteDe(composantes) * 360), Arrondir(saturation * 100), Arrondir(somme / 2 * 100)};
}

TColor TUtilitairesCouleur::HSLtoRGB(const CouleurHSL& couleur) {
  const double saturation = couleur.Saturation / 100;
  const double luminance = couleur.Luminance / 100;
  // The greatest component, and below it the least; their mean is the luminance. With a saturation
  // of 0 both are equal and the result is grey.
  const double haut = luminance < 0.5 ? luminance * (1 + saturation) : luminance + saturation - saturation * luminance;
  const double bas = 2 * luminance - haut;
  // One curve serves the three components, read a third of a turn ahead for red and behind for
  // blue. For 120, 100, 50 the bounds are 1 and 0: green reads at 1/3 and gets 1, red at 2/3 and
  // blue at 0 get 0. One correction of a whole turn is enough for hues from 0 to 360.
  const auto composante = [&](double teinte) {
    if (teinte < 0) ++teinte;
    if (teinte > 1) --teinte;
    if (6 * teinte < 1) return bas + (haut - bas) * 6 * teinte;
    if (2 * teinte < 1) return haut;
    if (3 * teinte < 2) return bas + (haut - bas) * (2.0 / 3 - teinte) * 6;
    return bas;
  };
  const double teinte = couleur.Teinte / 360;
  return DepuisComposantes(composante(teinte + 1.0 / 3), composante(teinte), composante(teinte - 1.0 / 3));
}

CouleurHSV TUtilitairesCouleur::RGBtoHSV(TColor couleur) {
  const Composantes composantes = ComposantesDe(couleur);
  const float maximum = composantes.Maximum();
  const float ecart = maximum - composantes.Minimum();
  // Black leaves here too, so the division by the maximum below cannot meet a zero.
  if (ecart == 0) return {0, 0, Arrondir(maximum * 100)};
  // The hue can round up to 360: 255, 0, 1 lies at 359.76 degrees. HSVtoRGB does not read that as
  // red, so callers have to replace it by 0.
  return {Arrondir(TeinteDe(composantes) * 360), Arrondir(ecart / maximum * 100), Arrondir(maximum * 100)};
}

TColor TUtilitairesCouleur::HSVtoRGB(const CouleurHSV& couleur) {
  const double saturation = couleur.Saturation / 100;
  const double v = couleur.Valeur / 100;
  if (saturation == 0) return DepuisComposantes(v, v, v);
  // The whole part chooses a sixth of the circle, the fraction the place within it: p is the least
  // component, q falls and t rises. For 90, 100, 100 this is 1.5, so case 1 with q = 0.5 and p =
  // 0, which gives 128, 255, 0.
  const double teinte = couleur.Teinte / 360 * 6;
  const double fraction = teinte - std::floor(teinte);
  const double p = v * (1 - saturation);
  const double q = v * (1 - saturation * fraction);
  const double t = v * (1 - saturation * (1 - fraction));
  switch (static_cast<int>(std::floor(teinte))) {
    case 0:
      return DepuisComposantes(v, t, p);
    case 1:
      return DepuisComposantes(q, v, p);
    case 2:
      return DepuisComposantes(p, v, t);
    case 3:
      return DepuisComposantes(p, q, v);
    case 4:
      return DepuisComposantes(t, p, v);
    // The last sixth, from 300 degrees. At 360 the fraction is back to 0 and q equals v, hence the
    // magenta.
    default:
      return DepuisComposantes(v, p, q);
  }
}

TColor TUtilitairesCouleur::CouleurDominante(std::span<const TypeCouleurRGB> pixels) {
  std::unordered_map<TColor, std::size_t> nombres;
  TColor dominante = 0;
  std::size_t meilleur = 0;
  for (const TypeCouleurRGB pixel : pixels) {
    const TColor couleur = SetRGB(pixel);
    const std::size_t nombre = ++nombres[couleur];
    // Strict, so a tie does not dethrone the current colour: red, blue, blue, red gives blue, the
    // first to reach 2.
    if (nombre <= meilleur) continue;
    meilleur = nombre;
    dominante = couleur;
  }
  return dominante;
}

TColor TMethodesConversionGraphique::StringToTColor(std::string_view texte) {
  const bool hexadecimal = texte.starts_with('$');
  if (hexadecimal) texte.remove_prefix(1);
  // Read in 64 bits so that both writings of a system colour pass: "$FF00000F" is 4278190095,
  // which the cast turns into -16777201, the number TColorToString writes. Anything beyond 32 bits
  // gives 0.
  const auto valeur = EnNombre<std::int64_t>(texte, hexadecimal ? 16 : 10).value_or(0);
  return valeur >= INT32_MIN && valeur <= UINT32_MAX ? static_cast<TColor>(valeur) : 0;
}

std::string TMethodesConversionGraphique::TColorToStringHtml(TColor couleur) {
  constexpr std::string_view kChiffres = "0123456789ABCDEF";
  const TypeCouleurRGB rgb = TUtilitairesCouleur::GetRGB(couleur);
  std::string texte = "#";
  for (const std::uint8_t octet : {rgb.Rouge, rgb.Vert, rgb.Bleu}) {
    texte += kChiffres[octet >> 4];
    texte += kChiffres[octet & 15];
  }
  return texte;
}

TColor TMethodesConversionGraphique::StringHtmlToTColor(std::string_view texte) {
  std::string chiffres(texte);
  // The sign is optional: "FF8000" and "#FF8000" give the same colour.
  std::erase(chiffres, '#');
  const auto rgb = EnNombre<Cardinal>(chiffres, 16);
  // The length is checked apart, because "#F80" is a valid number but not a full colour. The
  // message quotes the text as it was received.
  if (chiffres.size() != 6 || !rgb) throw EConvertError(fmt::format("Couleur incorrecte : \"{}\"", texte));
  return TUtilitairesCouleur::SetRGB(static_cast<std::uint8_t>(*rgb >> 16), static_cast<std::uint8_t>(*rgb >> 8),
                                     static_cast<std::uint8_t>(*rgb));
}

TFontStyles TMethodesConversionGraphique::StringToTFontStyles(std::string_view texte) {
  TFontStyles styles;
  for (std::size_t rang = 0; rang < TFontStyles::kNombre; ++rang) {
    const auto style = static_cast<TFontStyle>(rang);
    // Searching for each name makes order and separators indifferent, and unknown words are passed
    // over.
    if (texte.find(NomValeur(style)) != std::string_view::npos) styles.Ajouter(style);
  }
  return styles;
}

std::string TMethodesConversionGraphique::TFontStylesToString(const TFontStyles& styles) {
  std::string texte;
  // No separator is needed, since StringToTFontStyles finds the names wherever they stand.
  for (const TFontStyle style : styles) texte += NomValeur(style);
  return texte;
}
