#pragma once

#include <string>
#include <string_view>

#include "regles/web/xml.h"

enum class TAlignment : std::uint8_t { taLeftJustify, taRightJustify, taCenter };

// Values as texts: in the documents that browsers send and get, in the settings of the published pages, in the
// arguments of some addresses. What cannot be read gives 0 or an empty value, unless told otherwise.
namespace THttpChaine {

constexpr std::string_view BooleanToString(bool valeur) { return valeur ? "true" : "false"; }
bool StringToBoolean(std::string_view valeur);  // "1" or "true", in any letter case

std::string CardinalToString(Cardinal valeur, std::size_t taille = 0);  // with at least so many digits
Cardinal StringToCardinal(std::string_view valeur);                     // the low 32 bits: "-1" is 4294967295

std::string TColorToString(TColor couleur);     // "#FF8000", red first
TColor StringToTColor(std::string_view texte);  // throws EConvertError

std::string TDateTimeToString(TDateTime date);        // "05/03/2011 14:07:09", the day alone at midnight
TDateTime StringToTDateTime(std::string_view texte);  // with "." for "/" too; 0 when there is no such day or time

std::string TypeDomaineToString(TypeDomaine domaine);  // 52 characters, "1" for each week of the set
TypeDomaine StringToTypeDomaine(std::string_view texte);
std::string TypeDomaineToStringCourte(TypeDomaine domaine);  // "[1..5,8]"
TypeDomaine StringCourteToTypeDomaine(std::string_view texte);

std::string TypeEnsembleToString(const TypeEnsembleHttp& ensemble, std::size_t nombre);  // "1" for each element from 1
TypeEnsembleHttp StringToTypeEnsemble(std::string_view texte, std::size_t nombre);

std::string_view TAlignmentToString(TAlignment alignement);
TAlignment StringToTAlignment(std::string_view texte);
std::string TFontStylesToString(const TFontStyles& styles);  // "fsBoldfsItalic"
TFontStyles StringToTFontStyles(std::string_view texte);

std::string DoubleToString(double valeur);  // "8,5", in as few digits as tell it
double StringToDouble(std::string_view texte);
std::string FormaterNombre(std::string_view texte);  // with "," for "." too
std::string FormaterDate(std::string_view texte);    // with "/" for "." too
// The digits from there on, with at most one "." or ",".
double ExtraireNombre(std::string_view texte, std::size_t debut);

// They cut the next piece off the front of `texte`, up to the separator, and answer whether it was what they read: the
// variable stays as it is otherwise. The last piece has no separator behind it.
std::string_view DecodageInformation(std::string_view& texte, std::string_view separateur);
bool DecoderString(std::string_view& texte, std::string_view separateur, std::string& valeur);
bool DecoderInteger(std::string_view& texte, std::string_view separateur, Integer& valeur);
bool DecoderCardinal(std::string_view& texte, std::string_view separateur, Cardinal& valeur);
// When the piece is `exception`, it stays in front and the value is `defaut`.
bool DecoderCardinalAvecDefaut(std::string_view& texte, std::string_view separateur, Cardinal& valeur,
                               std::string_view exception, Cardinal defaut);
bool DecoderNumeroConnexion(std::string_view& texte, std::string_view separateur, Cardinal& valeur);  // "" is 0
bool DecoderDate(std::string_view& texte, std::string_view separateur, TDateTime& valeur);  // 0 for a wrong date
bool DecoderBoolean(std::string_view& texte, std::string_view separateur, bool& valeur);    // "1", "0", "true", "false"

}  // namespace THttpChaine
