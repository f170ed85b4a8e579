/*
 * Turns a property tree into XML elements and back. One table, kFormes, ties each kind of value to
 * its element name and to the place of its text, and both directions use it. Ecrire gets the text
 * of a value by visiting it with EnTexteXML; Lire finds the kind from the element name and lets
 * LireValeurXML parse it. A sub-tree is handled by a new TSauvegardeurXML on its own element, so
 * nesting in the file follows nesting in the tree.
 */
#include "fondation/options/sauvegardeur_xml.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "fondation/langue/texte.h"
#include "plateforme/chiffres.h"

namespace {

// By kind of value: the name of its element, and whether the value is the attribute "val" or the text inside.
struct FormeXML {
  const char* element;
  bool enAttribut;
};
// Rows must follow the order of TypeValeurProp: Ecrire indexes them by the variant's position and
// Lire turns a row's position back into a TypeTypeProp. "Boolean" is row 5, thus tvBoolean.
constexpr std::array<FormeXML, std::variant_size_v<TypeValeurProp>> kFormes = {{{"Integer", true},
                                                                                {"Cardinal", true},
                                                                                {"Int64", true},
                                                                                {"Extended", true},
                                                                                {"String", false},
                                                                                {"Boolean", true},
                                                                                {"Proprietes", false},
                                                                                {"Set", false},
                                                                                {"Blob", false},
                                                                                {"TDateTime", true}}};

struct EnTexteXML {
  // The children hold the content, so there is no text to add.
  std::string operator()(const SousProprietes&) const { return {}; }
  std::string operator()(const std::string& valeur) const { return valeur; }
  std::string operator()(const TypeByteSet& valeur) const { return EnHexa(valeur.EnOctets()); }
  std::string operator()(const TypeBlob& valeur) const { return EnHexa(valeur.octets); }
  // Being no template, this overload wins over the integral one below, which would write 1 for
  // true.
  std::string operator()(bool valeur) const { return valeur ? "-1" : "0"; }
  // Fifteen significant digits keep 0.1 as "0.1"; a double that needs more comes back rounded.
  std::string operator()(double valeur) const { return fmt::format("{:.15g}", valeur); }
  std::string operator()(TDateTime valeur) const { return (*this)(valeur.jours); }
  std::string operator()(std::integral auto valeur) const { return std::to_string(valeur); }
};

template <typename T>
T LireNombreXML(std::string_view texte) {
  if (const auto nombre = EnNombre<T>(texte)) return *nombre;
  throw EExceptionSauvegardeurXML(fmt::format("Valeur incorrecte : \"{}\"", texte));
}

// Accepts more than Ecrire produces: "True" in any letter case, and any non-zero number, so "1"
// and "-1" are both true.
bool LireBooleenXML(std::string_view texte) {
  const std::string minuscules = MinusculesAscii(texte);
  if (minuscules == "true" || minuscules == "false") return minuscules == "true";
  return LireNombreXML<double>(texte) != 0;
}

Octets LireHexaXML(std::string_view texte) {
  Octets octets;
  if (DepuisHexa(texte, octets)) return octets;
  throw EExceptionSauvegardeurXML(fmt::format("Valeur incorrecte : \"{}\"", texte));
}

// A missing "val" attribute reads as an empty text, because pugixml answers an empty string and
// not null.
TypeValeurProp LireValeurXML(TypeTypeProp type, pugi::xml_node element) {
  const std::string_view valeur = element.attribute("val").value();
  const std::string_view texte = element.child_value();
  switch (type) {
    case TypeTypeProp::tvInteger:
      return LireNombreXML<Integer>(valeur);
    case TypeTypeProp::tvCardinal:
      // Parsed as a signed 64-bit number and then cast, so a negative text such as "-1" wraps
      // around instead of being refused.
      return static_cast<Cardinal>(LireNombreXML<std::int64_t>(valeur));
    case TypeTypeProp::tvInt64:
      return LireNombreXML<std::int64_t>(valeur);
    case TypeTypeProp::tvExtended:
      return LireNombreXML<double>(valeur);
    case TypeTypeProp::tvString:
      return AvecRetoursChariot(texte);  // the parser hands out single line feeds
    case TypeTypeProp::tvBoolean:
      return LireBooleenXML(valeur);
    case TypeTypeProp::tvBlob:
      return TypeBlob{LireHexaXML(texte)};
    case TypeTypeProp::tvTDateTime:
      return TDateTime(LireNombreXML<double>(valeur));
    case TypeTypeProp::tvSet: {
      Octets octets = LireHexaXML(texte);
      // Shorter data is filled with zero bytes and longer data is cut, which gives DepuisOctets
      // exactly the size of a set; its result is dereferenced without a test.
      octets.resize(sizeof(TypeByteSet));
      return *TypeByteSet::DepuisOctets(octets);
    }
    case TypeTypeProp::tvProprietes:
      // Leaves the switch for the code below, which reads the children of this element as a tree
      // of their own.
      break;
  }
  const auto proprietes = std::make_shared<TProprietes>();
  TSauvegardeurXML(element).Lire(*proprietes);
  return proprietes;
}

}  // namespace

void TSauvegardeurXML::Lire(TProprietes& proprietes) {
  proprietes.Vider();
  for (const pugi::xml_node element : FNoeud.children()) {
    // Skips comments and the text between elements.
    if (element.type() != pugi::node_element) continue;
    // The string_view makes this a comparison of texts and not of addresses. Letter case counts,
    // so "integer" is unknown.
    const auto* forme = std::ranges::find(kFormes, std::string_view(element.name()), &FormeXML::element);
    if (forme == kFormes.end()) {
      throw EExceptionSauvegardeurXML(fmt::format("Tag de type inconnu : {}", element.name()));
    }
    const auto type = static_cast<TypeTypeProp>(forme - kFormes.begin());
    // Ajouter treats the name as a path: nom="a.b" would create a sub-tree "a". Two siblings whose
    // names differ only by letter case throw EDoublon.
    proprietes.Ajouter(element.attribute("nom").value(), LireValeurXML(type, element));
  }
}

// The recursion fills the element of a sub-tree before the text step, which then adds nothing to
// it.
void TSauvegardeurXML::Ecrire(const TProprietes& proprietes) {
  for (const auto& [nom, valeur] : proprietes.Props()) {
    const auto& [nomElement, enAttribut] = kFormes[valeur.index()];
    pugi::xml_node element = FNoeud.append_child(nomElement);
    element.append_attribute("nom").set_value(nom.c_str());
    if (const auto* sousArbre = std::get_if<SousProprietes>(&valeur)) TSauvegardeurXML(element).Ecrire(**sousArbre);
    const std::string texte = std::visit(EnTexteXML(), valeur);
    if (enAttribut) {
      element.append_attribute("val").set_value(texte.c_str());
    } else if (!texte.empty()) {
      // An empty string gets no text node, and reads back as empty since child_value then answers
      // an empty string.
      element.text().set(texte.c_str());
    }
  }
}
