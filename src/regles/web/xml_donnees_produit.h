#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <pugixml.hpp>

#include "regles/web/xml.h"
#include "types/collections/collection.h"

// What the browser did to an element that it sends back.
enum GenreXmlEtat : std::uint8_t {
  XmlEtat_Aucun,
  XmlEtat_Creation,
  XmlEtat_Modification,
  XmlEtat_Suppression,
  XmlEtat_FilsModification,  // only to elements below it; reads as XmlEtat_Aucun
};

// Reads the documents of browsers, which are made of the elements that Xml writes. Each call takes the element itself,
// as GetCardinal(parametres.child("Duree")), and answers nothing when there is none.
namespace TXmlDonneesProduit {

using Noeud = pugi::xml_node;

// False unless the text is a document with one root.
bool LireDocument(std::string_view texte, pugi::xml_document& document);

// Attributes of a category: 0 when it lacks one.
std::optional<Cardinal> GetGenre(Noeud categorie);     // G
std::optional<Cardinal> GetNumero(Noeud categorie);    // N: an Ident
std::optional<Cardinal> GetPosition(Noeud categorie);  // P
std::optional<Cardinal> GetIndice(Noeud categorie);    // I
std::optional<GenreXmlEtat> GetEtat(Noeud categorie);  // E
std::string GetLibelle(Noeud categorie);               // L

// Values of variables: one of another type is false, 0 or empty. Lines of texts end with CR LF.
std::optional<std::string> GetValeur(Noeud variable, TypeHttpVariable type);
std::optional<bool> GetBoolean(Noeud variable);
std::optional<Cardinal> GetCardinal(Noeud variable);
std::optional<std::string> GetString(Noeud variable);
std::optional<TypeDomaine> GetDomaine(Noeud variable);
std::optional<TDateTime> GetDateTime(Noeud variable);  // with its time
std::optional<TypeEnsembleHttp> GetEnsemble(Noeud variable, std::size_t nombre);

// The N of the children of that name, without those that have none.
TCardinalDynArray GetListeIdents(Noeud pere, const char* nom);
// The first child of that name with this G, N or L; no element when there is none.
Noeud GetCategorieParGenre(Noeud pere, const char* nom, Cardinal genre);
Noeud GetCategorieParNumero(Noeud pere, const char* nom, Cardinal ident);
Noeud GetCategorieParLibelle(Noeud pere, const char* nom, std::string_view libelle);

// Puts elements at the end of another one: what the server adds to the document of a call.
void Ajouter(Noeud pere, const Xml& elements);
void Retirer(Noeud pere, const char* nom);  // all its children of that name
// For developers: writes the document into a file of that folder, named after its root. What cannot be written is left.
void Sauver(const pugi::xml_document& document, const std::filesystem::path& dossier);
// Gives all elements below this one their new N: browsers make up those of what they create.
void ActualiserNumeros(Noeud noeud, const std::map<Cardinal, Cardinal>& nouveauxParAnciens);

}  // namespace TXmlDonneesProduit
