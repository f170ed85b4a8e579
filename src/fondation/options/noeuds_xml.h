#pragma once

#include <optional>
#include <pugixml.hpp>
#include <string>

#include "plateforme/types.h"

// Nodes of XML documents, chosen by XPath. Where none is found the answer is empty.
pugi::xpath_node_set SelectionnerNoeuds(pugi::xml_node noeud, const char* xpath);
pugi::xml_node SelectionnerNoeud(pugi::xml_node noeud, const char* xpath);
bool NoeudExiste(pugi::xml_node noeud, const char* xpath);
std::string ValeurNoeud(pugi::xml_node noeud, const char* xpath);  // of an attribute or a text
std::string TexteNoeud(pugi::xml_node noeud);
std::string TexteNoeudFils(pugi::xml_node noeud, const char* xpath);
Integer EntierNoeudFils(pugi::xml_node noeud, const char* xpath, Integer defaut);  // also when it is no number

void AffecterAttribut(pugi::xml_node noeud, const char* nom,
                      const std::optional<std::string>& valeur);  // none: removes
pugi::xml_node AjouterElement(pugi::xml_node parent, const char* nom, const std::string& texte = {});
pugi::xml_node AjouterElementEntier(pugi::xml_node parent, const char* nom, Integer entier);
