#include "regles/web/http_chaine.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "plateforme/textes.h"
#include "types/semaines/methodes_domaine.h"
#include "types/temps/dates.h"

namespace THttpChaine {

namespace {

constexpr std::array<std::string_view, 3> kNomsAlignements = {"taLeftJustify", "taRightJustify", "taCenter"};

// A sign, then decimal digits, or hexadecimal ones after "$" or "0x".
bool LireEntier(std::string_view texte, std::int64_t& valeur) {
  texte.remove_prefix(std::min(texte.find_first_not_of(' '), texte.size()));
  const bool negatif = texte.starts_with('-');
  if (negatif || texte.starts_with('+')) texte.remove_prefix(1);
  const std::size_t prefixe = texte.starts_with('$') ? 1 : texte.starts_with("0x") || texte.starts_with("0X") ? 2 : 0;
  texte.remove_prefix(prefixe);
  const auto nombre = EnNombre<std::int64_t>(texte, prefixe != 0 ? 16 : 10);
  if (!nombre || texte.starts_with('-')) return false;
  valeur = negatif ? -*nombre : *nombre;
  return true;
}

std::string Remplacer(std::string_view texte, char ancien, char nouveau) {
  std::string resultat(texte);
  std::ranges::replace(resultat, ancien, nouveau);
  return resultat;
}

}  // namespace

bool StringToBoolean(std::string_view valeur) { return valeur == "1" || EgauxSansCasseAscii(valeur, "true"); }

std::string CardinalToString(Cardinal valeur, std::size_t taille) { return fmt::format("{:0{}}", valeur, taille); }

Cardinal StringToCardinal(std::string_view valeur) {
  std::int64_t nombre = 0;
  return LireEntier(valeur, nombre) ? static_cast<Cardinal>(nombre) : 0;
}

std::string TColorToString(TColor couleur) { return TMethodesConversionGraphique::TColorToStringHtml(couleur); }
TColor StringToTColor(std::string_view texte) { return TMethodesConversionGraphique::StringHtmlToTColor(texte); }

std::string TDateTimeToString(TDateTime date) { return DateHeureEnChaine(date); }

TDateTime StringToTDateTime(std::string_view texte) {
  const std::string jour = FormaterDate(DecodageInformation(texte, " "));
  std::string_view reste = jour;
  Cardinal numero = 0, mois = 0, annee = 0;
  if (!DecoderCardinal(reste, "/", numero) || !DecoderCardinal(reste, "/", mois) || !DecoderCardinal(reste, "/", annee))
    return {};
  std::array<Cardinal, 3> heure{};  // hours, minutes, seconds
  for (Cardinal& partie : heure) {
    if (!texte.empty() && !DecoderCardinal(texte, ":", partie)) return {};
  }
  const ChampsDate champs{.annee = static_cast<int>(annee),
                          .mois = static_cast<int>(mois),
                          .jour = static_cast<int>(numero),
                          .heures = static_cast<int>(heure[0]),
                          .minutes = static_cast<int>(heure[1]),
                          .secondes = static_cast<int>(heure[2])};
  return TryEncoderDate(champs).value_or(TDateTime());
}

std::string TypeDomaineToString(TypeDomaine domaine) { return TMethodesDomaine::ToStringWithoutBracket(domaine); }

TypeDomaine StringToTypeDomaine(std::string_view texte) {
  TypeDomaine domaine;
  for (std::size_t i = 0; i < std::min<std::size_t>(texte.size(), TypeDomaine::kDerniereSemaine); ++i) {
    if (texte[i] == '1') domaine.InclureSemaine(static_cast<Cardinal>(i + 1));
  }
  return domaine;
}

std::string TypeDomaineToStringCourte(TypeDomaine domaine) { return domaine.EnChaine(); }

TypeDomaine StringCourteToTypeDomaine(std::string_view texte) {
  TypeDomaine domaine;
  domaine.DepuisChaine(texte);  // what stands before a wrong item counts
  return domaine;
}

std::string TypeEnsembleToString(const TypeEnsembleHttp& ensemble, std::size_t nombre) {
  std::string texte(nombre, '0');
  for (std::size_t i = 1; i <= std::min(nombre, ensemble.size() - 1); ++i) texte[i - 1] = ensemble[i] ? '1' : '0';
  return texte;
}

TypeEnsembleHttp StringToTypeEnsemble(std::string_view texte, std::size_t nombre) {
  TypeEnsembleHttp ensemble;
  for (std::size_t i = 1; i <= std::min({nombre, texte.size(), ensemble.size() - 1}); ++i) {
    ensemble[i] = texte[i - 1] == '1';
  }
  return ensemble;
}

std::string_view TAlignmentToString(TAlignment alignement) {
  return kNomsAlignements[static_cast<std::size_t>(alignement)];
}
TAlignment StringToTAlignment(std::string_view texte) {
  const auto nom = std::ranges::find(kNomsAlignements, texte);
  return nom == kNomsAlignements.end() ? TAlignment::taLeftJustify
                                       : static_cast<TAlignment>(nom - kNomsAlignements.begin());
}
std::string TFontStylesToString(const TFontStyles& styles) {
  return TMethodesConversionGraphique::TFontStylesToString(styles);
}
TFontStyles StringToTFontStyles(std::string_view texte) {
  return TMethodesConversionGraphique::StringToTFontStyles(texte);
}

std::string DoubleToString(double valeur) { return FormaterNombre(fmt::format("{}", valeur)); }

double StringToDouble(std::string_view texte) { return EnNombre<double>(Remplacer(texte, ',', '.')).value_or(0); }

std::string FormaterNombre(std::string_view texte) { return Remplacer(texte, '.', ','); }
std::string FormaterDate(std::string_view texte) { return Remplacer(texte, '.', '/'); }

double ExtraireNombre(std::string_view texte, std::size_t debut) {
  texte.remove_prefix(std::min(debut, texte.size()));
  std::size_t fin = texte.find_first_not_of("0123456789");
  if (fin < texte.size() && (texte[fin] == '.' || texte[fin] == ','))
    fin = texte.find_first_not_of("0123456789", fin + 1);
  return StringToDouble(texte.substr(0, fin));
}

std::string_view DecodageInformation(std::string_view& texte, std::string_view separateur) {
  const std::size_t position = separateur.empty() ? std::string_view::npos : texte.find(separateur);
  const std::string_view information = texte.substr(0, position);
  texte = position == std::string_view::npos ? std::string_view() : texte.substr(position + separateur.size());
  return information;
}

bool DecoderString(std::string_view& texte, std::string_view separateur, std::string& valeur) {
  valeur = DecodageInformation(texte, separateur);
  return true;
}

bool DecoderInteger(std::string_view& texte, std::string_view separateur, Integer& valeur) {
  std::int64_t nombre = 0;
  if (!LireEntier(DecodageInformation(texte, separateur), nombre) || nombre != static_cast<Integer>(nombre))
    return false;
  valeur = static_cast<Integer>(nombre);
  return true;
}

bool DecoderCardinal(std::string_view& texte, std::string_view separateur, Cardinal& valeur) {
  Integer nombre = 0;
  if (!DecoderInteger(texte, separateur, nombre) || nombre < 0) return false;
  valeur = static_cast<Cardinal>(nombre);
  return true;
}

bool DecoderCardinalAvecDefaut(std::string_view& texte, std::string_view separateur, Cardinal& valeur,
                               std::string_view exception, Cardinal defaut) {
  std::string_view reste = texte;
  if (DecodageInformation(reste, separateur) != exception) return DecoderCardinal(texte, separateur, valeur);
  valeur = defaut;
  return true;
}

bool DecoderNumeroConnexion(std::string_view& texte, std::string_view separateur, Cardinal& valeur) {
  if (!texte.empty()) return DecoderCardinal(texte, separateur, valeur);
  valeur = 0;
  return true;
}

bool DecoderDate(std::string_view& texte, std::string_view separateur, TDateTime& valeur) {
  valeur = StringToTDateTime(DecodageInformation(texte, separateur));
  return true;
}

bool DecoderBoolean(std::string_view& texte, std::string_view separateur, bool& valeur) {
  const std::string_view information = DecodageInformation(texte, separateur);
  const bool vrai = StringToBoolean(information);
  if (!vrai && information != "0" && !EgauxSansCasseAscii(information, "false")) return false;
  valeur = vrai;
  return true;
}

}  // namespace THttpChaine
