#include "fondation/options/noeuds_xml.h"

#include "plateforme/textes.h"

pugi::xpath_node_set SelectionnerNoeuds(pugi::xml_node noeud, const char* xpath) { return noeud.select_nodes(xpath); }

pugi::xml_node SelectionnerNoeud(pugi::xml_node noeud, const char* xpath) { return noeud.select_node(xpath).node(); }

bool NoeudExiste(pugi::xml_node noeud, const char* xpath) { return static_cast<bool>(noeud.select_node(xpath)); }

std::string ValeurNoeud(pugi::xml_node noeud, const char* xpath) {
  const pugi::xpath_node trouve = noeud.select_node(xpath);
  return trouve.attribute() ? trouve.attribute().value() : trouve.node().value();
}

std::string TexteNoeud(pugi::xml_node noeud) { return noeud.child_value(); }

std::string TexteNoeudFils(pugi::xml_node noeud, const char* xpath) {
  return TexteNoeud(SelectionnerNoeud(noeud, xpath));
}

Integer EntierNoeudFils(pugi::xml_node noeud, const char* xpath, Integer defaut) {
  return EnNombre<Integer>(TexteNoeudFils(noeud, xpath)).value_or(defaut);
}

void AffecterAttribut(pugi::xml_node noeud, const char* nom, const std::optional<std::string>& valeur) {
  pugi::xml_attribute attribut = noeud.attribute(nom);
  if (!valeur) {
    noeud.remove_attribute(attribut);
    return;
  }
  if (!attribut) attribut = noeud.append_attribute(nom);
  attribut.set_value(valeur->c_str());
}

pugi::xml_node AjouterElement(pugi::xml_node parent, const char* nom, const std::string& texte) {
  pugi::xml_node element = parent.append_child(nom);
  if (!texte.empty()) element.text().set(texte.c_str());
  return element;
}

pugi::xml_node AjouterElementEntier(pugi::xml_node parent, const char* nom, Integer entier) {
  return AjouterElement(parent, nom, std::to_string(entier));
}
