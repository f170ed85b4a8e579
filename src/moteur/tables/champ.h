#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "plateforme/types.h"
#include "types/semaines/domaine.h"

// How records of one type are made, copied and released: the tables hold them without knowing their type.
struct TypeGestionContenuArticle {
  std::size_t taille;
  void (*initialiser)(void* place);                   // a blank record
  void (*copier)(void* place, const void* source);    // where there is none yet
  void (*affecter)(void* cible, const void* source);  // over an existing one
  void (*detruire)(void* article);
};

template <typename R>
inline constexpr TypeGestionContenuArticle kGestionContenu = {
    sizeof(R), [](void* place) { new (place) R(); },
    [](void* place, const void* source) { new (place) R(*static_cast<const R*>(source)); },
    [](void* cible, const void* source) { *static_cast<R*>(cible) = *static_cast<const R*>(source); },
    [](void* article) { static_cast<R*>(article)->~R(); }};

// A record outside any table: what a transaction saves, a search key, an article being read.
struct LibererArticle {
  const TypeGestionContenuArticle* gestion;
  void operator()(void* article) const {
    gestion->detruire(article);
    ::operator delete(article);
  }
};
using ArticleIsole = std::unique_ptr<void, LibererArticle>;
ArticleIsole CreerArticleIsole(const TypeGestionContenuArticle& gestion, const void* source = nullptr);

// Kinds of fields, by what tells them apart when they are compared and stored.
enum class GenreChamp : std::uint8_t {
  Octet,    // bool, enumeration, set of one byte
  Entier,   // Cardinal and Integer: both compare as signed
  Reel,     // double, TDateTime
  Domaine,  // TypeDomaine
  Texte,    // std::string
  Brut,     // other bytes, which have no order
};

// One field of a record.
struct TInfoChamp {
  std::string nom;
  Cardinal position = 0;
  Cardinal taille = 0;
  GenreChamp genre = GenreChamp::Brut;
  bool estEnumeration = false;
  std::uint8_t derniereValeur = 255;                // of an Octet
  std::string_view nomType = {};                    // of an enumeration
  std::function<bool(const void*)> condition = {};  // the field means something in these records only; none: in all
  bool estDate = false, estSigne = false;
  std::string (*enTexte)(const void* valeur) = nullptr;  // of an enumeration, or of a set of its values
  Cardinal capacite = 0;                                 // of a short text, in UTF-16 units; 0: any length

  template <typename T>
  const T& De(const void* article) const {
    return *reinterpret_cast<const T*>(static_cast<const char*>(article) + position);
  }
  template <typename T>
  T& De(void* article) const {
    return *reinterpret_cast<T*>(static_cast<char*>(article) + position);
  }

  bool EstBooleen() const { return genre == GenreChamp::Octet && derniereValeur == 1 && !estEnumeration; }
  std::int64_t EnNombre(const void* article) const;               // Octet and Entier only
  void AffecterNombre(void* article, std::int64_t valeur) const;  // the same
  void Couper(void* article) const;                               // a short text to its capacity
  void Effacer(void* article) const;

  int Bits() const;  // of Ordre
  // A number that orders records as the field does. For a text: the beginning of its sort key, equal for many texts.
  std::uint64_t Ordre(const void* article) const;
  int Comparer(const void* a, const void* b) const;
  bool MemesOctets(const void* a, const void* b) const;  // texts: letter by letter
};
