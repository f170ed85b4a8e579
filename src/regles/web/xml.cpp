#include "regles/web/xml.h"

#include <fmt/format.h>

#include <array>

#include "application/langues/traductions.h"
#include "regles/web/http_chaine.h"

namespace {

enum class LieuTexteXml { Attribut, Contenu };

// The length of the first character when no document can hold it, else 0: a parser would refuse them all for it.
std::size_t LongueurRebut(std::string_view texte) {
  if (texte.starts_with("\uFFFE") || texte.starts_with("\uFFFF")) return 3;
  const auto c = static_cast<unsigned char>(texte.front());
  return c < ' ' && c != '\t' && c != '\n' && c != '\r' ? 1 : 0;
}

// The first character, or its first byte. A parser makes blanks of the line breaks of an attribute unless they are
// written by number.
std::string_view EntiteXml(std::string_view texte, LieuTexteXml lieu) {
  const bool attribut = lieu == LieuTexteXml::Attribut;
  switch (texte.front()) {
    case '&':
      return "&amp;";
    case '<':
      return "&lt;";
    case '>':
      return attribut ? ">" : "&gt;";
    case '"':
      return attribut ? "&quot;" : "\"";
    case '\t':
      return attribut ? "&#9;" : "\t";
    case '\n':
      return attribut ? "&#10;" : "\n";
    case '\r':
      return attribut ? "&#13;" : "\r";
    default:
      return texte.substr(0, 1);
  }
}

// By byte, whether it may stand as it is. Answers are long: one look decides.
constexpr auto kSursXml = [] {
  std::array<bool, 256> surs{};
  for (unsigned c = ' '; c < surs.size(); ++c) surs[c] = c != '&' && c != '<' && c != '>' && c != '"' && c != 0xEF;
  return surs;
}();

void EcrireTexteXml(std::string& destination, std::string_view texte, LieuTexteXml lieu) {
  while (!texte.empty()) {
    std::size_t surs = 0;
    while (surs < texte.size() && kSursXml[static_cast<unsigned char>(texte[surs])]) ++surs;
    destination += texte.substr(0, surs);
    if (surs == texte.size()) return;
    texte.remove_prefix(surs);
    if (const std::size_t rebut = LongueurRebut(texte)) {
      texte.remove_prefix(rebut);
    } else {
      destination += EntiteXml(texte, lieu);
      texte.remove_prefix(1);
    }
  }
}

}  // namespace

bool EstSansRebut(std::string_view texte) {
  while (!texte.empty() && LongueurRebut(texte) == 0) texte.remove_prefix(1);
  return texte.empty();
}

Xml::Element::Element(Xml& xml, std::string_view nom, const Attributs& attributs)
    : FXml(xml), FNom(xml.FTexte.size() + 1), FLongueurNom(nom.size()) {
  std::string& texte = xml.FTexte;
  texte += '<';
  texte += nom;
  xml.EcrireAttribut('G', attributs.G);
  xml.EcrireAttribut('N', attributs.N.valeur);
  xml.EcrireAttribut('P', attributs.P);
  if (!attributs.L.empty()) {
    texte += " L=\"";
    EcrireTexteXml(texte, attributs.L, LieuTexteXml::Attribut);
    texte += '"';
  }
  if (!attributs.A) texte += " A=\"false\"";
  texte += '>';
  FContenu = texte.size();
}

Xml::Element::~Element() {
  std::string& texte = FXml.FTexte;
  if (texte.size() == FContenu) {
    texte.back() = '/';
  } else {
    texte += "</";
    texte.append(texte, FNom, FLongueurNom);
  }
  texte += '>';
}

void Xml::EcrireAttribut(char nom, std::int64_t valeur) {
  if (valeur < 0) return;
  FTexte += ' ';
  FTexte += nom;
  FTexte += "=\"";
  const fmt::format_int chiffres(valeur);
  FTexte.append(chiffres.data(), chiffres.size());
  FTexte += '"';
}

void Xml::CreerCardinal(std::string_view nom, Cardinal valeur) {
  const fmt::format_int chiffres(valeur);
  CreerVariable(nom, TypeHttpCardinal, {chiffres.data(), chiffres.size()});
}

void Xml::CreerBoolean(std::string_view nom, bool valeur) {
  CreerVariable(nom, TypeHttpBoolean, THttpChaine::BooleanToString(valeur));
}

void Xml::CreerString(std::string_view nom, std::string_view valeur) { CreerVariable(nom, TypeHttpString, valeur); }

void Xml::CreerColor(std::string_view nom, TColor valeur) {
  CreerVariable(nom, TypeHttpColor, THttpChaine::TColorToString(valeur));
}

void Xml::CreerDomaine(std::string_view nom, TypeDomaine valeur) {
  CreerVariable(nom, TypeHttpDomaine, THttpChaine::TypeDomaineToStringCourte(valeur));
}

void Xml::CreerDateTime(std::string_view nom, TDateTime valeur) {
  if (valeur > TDateTime()) CreerVariable(nom, TypeHttpDateTime, THttpChaine::TDateTimeToString(valeur));
}

void Xml::CreerTraduction(std::string_view nom, std::string_view cle) {
  CreerVariable(nom, TypeHttpTraduction, TraduireCle(cle));
}

void Xml::CreerDouble(std::string_view nom, double valeur) {
  CreerVariable(nom, TypeHttpDouble, THttpChaine::DoubleToString(valeur));
}

void Xml::CreerEnsemble(std::string_view nom, const TypeEnsembleHttp& valeur, std::size_t nombre) {
  CreerVariable(nom, TypeHttpEnsemble, THttpChaine::TypeEnsembleToString(valeur, nombre));
}

void Xml::CreerTexte(std::string_view nom, std::string_view texte) { EcrireValeur(nom, -1, texte); }

void Xml::CreerVariable(std::string_view nom, TypeHttpVariable type, std::string_view valeur) {
  EcrireValeur(nom, type, valeur);
}

void Xml::EcrireValeur(std::string_view nom, std::int64_t type, std::string_view valeur) {
  FTexte += '<';
  FTexte += nom;
  EcrireAttribut('T', type);
  FTexte += '>';
  EcrireTexteXml(FTexte, valeur, LieuTexteXml::Contenu);
  FTexte += "</";
  FTexte += nom;
  FTexte += '>';
}
