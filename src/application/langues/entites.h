#pragma once

#include <array>
#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "plateforme/encodages.h"
#include "types/erreurs.h"

struct Entite {
  char32_t caractere;
  std::string_view texte;  // "&amp;"
};

// The named entities of a markup language. The others are written by number: "&#233;".
class TEntitesSgml {
 public:
  constexpr TEntitesSgml() : FEntites(kEntitesSgml) {}

  std::string EntiteDuCaractere(char32_t caractere) const;

  // Each entity of `chaine` replaced by what the function answers for its text and its character. Throws
  // EConvertError on an entity that does not end or that is unknown.
  using Remplacement = std::function<std::string(std::string_view entite, char32_t caractere)>;
  std::string RemplacerEntites(std::string_view chaine, const Remplacement& remplacer) const;
  std::string RemplacerNomsEntitesParCodes(std::string_view chaine) const;
  std::string RemplacerCodesEntitesParNoms(std::string_view chaine) const;

 protected:
  constexpr explicit TEntitesSgml(std::span<const Entite> entites) : FEntites(entites) {}

 private:
  static constexpr std::array<Entite, 4> kEntitesSgml{{{34, "&quot;"}, {38, "&amp;"}, {60, "&lt;"}, {62, "&gt;"}}};

  char32_t CaractereDe(std::string_view entite, std::string_view chaine, std::size_t position) const;

  std::span<const Entite> FEntites;
};

class TEntitesXml : public TEntitesSgml {
 public:
  constexpr TEntitesXml() : TEntitesSgml(kEntitesXml) {}

 private:
  static constexpr std::array<Entite, 5> kEntitesXml{
      {{34, "&quot;"}, {38, "&amp;"}, {39, "&apos;"}, {60, "&lt;"}, {62, "&gt;"}}};
};

// With `garderCodesSous128`, what stands for a character of ASCII stays an entity: markup characters stay harmless.
std::string RemplacerEntitesParCaracteres(std::string_view chaine, const TEntitesSgml& table, bool garderCodesSous128);
// What the encoding lacks becomes an entity.
std::string RemplacerCaracteresNonEncodables(std::string_view chaine, TypeEncodage encodage, const TEntitesSgml& table);
// "&", "<", ">" and, when asked, the double quote.
std::string EchapperCaracteresXml(std::string_view chaine, bool avecGuillemets);
