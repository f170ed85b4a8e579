#pragma once

#include <bitset>
#include <concepts>
#include <string>
#include <string_view>
#include <utility>

#include "domaine/web/types_http.h"
#include "types/graphisme/couleurs.h"
#include "types/semaines/domaine.h"

// The number by which browsers and the main server know an article: never its number in a table. See IdentDe.
struct TypeIdent {
  constexpr TypeIdent() = default;  // none
  template <std::integral T>
  constexpr explicit TypeIdent(T ident) : valeur(ident) {}
  bool operator==(const TypeIdent&) const = default;
  std::int64_t valeur = -1;
};

// What a category says of itself, in the order in which it is written; what is not given is not written.
struct Attributs {
  std::int64_t G = -1;  // a kind, a value of an enumeration, a rank
  TypeIdent N;
  std::int64_t P = -1;  // its place among others
  std::string_view L;   // its label
  bool A = true;        // false: inactive
};

// Elements 1 to 87 may travel; element 0 never does.
using TypeEnsembleHttp = std::bitset<88>;

// Writes an answer to a browser, straight into one text: categories, which hold other elements, and variables, which
// hold a value of some type.
//
//   Xml::Element salle(x, "Salle", {.N = IdentDe(base, numero), .L = LibelleDe(base, numero)});
//   x.CreerCardinal("Capacite", 30);
//
// gives <Salle N="812" L="B12"><Capacite T="1">30</Capacite></Salle>: a category closes at the end of its block, also
// when an exception leaves it. Any text may be given, it is escaped here.
class Xml {
 public:
  class Element {
   public:
    Element(Xml& xml, std::string_view nom, const Attributs& attributs = {});
    ~Element();
    Element(const Element&) = delete;
    Element& operator=(const Element&) = delete;

   private:
    Xml& FXml;
    std::size_t FNom;  // where its name stands in the text, and how long it is
    std::size_t FLongueurNom;
    std::size_t FContenu;
  };

  void CreerCategorie(std::string_view nom, const Attributs& attributs = {}) { Element(*this, nom, attributs); }

  void CreerCardinal(std::string_view nom, Cardinal valeur);
  void CreerBoolean(std::string_view nom, bool valeur);
  void CreerString(std::string_view nom, std::string_view valeur);
  void CreerColor(std::string_view nom, TColor valeur);
  void CreerDomaine(std::string_view nom, TypeDomaine valeur);
  // The day, and the time unless it is midnight. Nothing at all for no date, which is 0 or less.
  void CreerDateTime(std::string_view nom, TDateTime valeur);
  void CreerTraduction(std::string_view nom, std::string_view cle);  // the text of that key in the current language
  void CreerDouble(std::string_view nom, double valeur);
  void CreerEnsemble(std::string_view nom, const TypeEnsembleHttp& valeur, std::size_t nombre);
  template <std::size_t Nombre>
  void CreerChampsDeBits(std::string_view nom, const std::bitset<Nombre>& valeur) {  // bit 0 first
    std::string bits(Nombre, '0');
    for (std::size_t i = 0; i < Nombre; ++i) bits[i] = valeur[i] ? '1' : '0';
    CreerVariable(nom, TypeHttpChampsDeBits, bits);
  }
  void CreerTexte(std::string_view nom, std::string_view texte);  // an element that holds a text alone, without a type
  // Any type, from the text of the value.
  void CreerVariable(std::string_view nom, TypeHttpVariable type, std::string_view valeur);

  // Elements that another Xml wrote.
  void Inserer(std::string_view elements) { FTexte += elements; }
  const std::string& Texte() const { return FTexte; }
  std::string Prendre() { return std::exchange(FTexte, {}); }

 private:
  void EcrireValeur(std::string_view nom, std::int64_t type, std::string_view valeur);
  void EcrireAttribut(char nom, std::int64_t valeur);

  std::string FTexte;
};

// False when something of it would be left out: control characters and the like, which no document can hold.
bool EstSansRebut(std::string_view texte);
