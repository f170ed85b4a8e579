#pragma once

#include <string>
#include <unordered_map>

#include "publication/fonction.h"

// Answers that serve again as long as the parts of the base on which they depend stay as they are.
class CacheReponses {
 public:
  // Visitors choose what they ask for: together the answers, in all their forms, never take more bytes than this.
  static constexpr std::size_t kTailleMax = 64 << 20;
  // What takes more than this is not kept: some visitors could push out the answers of all others with it.
  static constexpr std::size_t kTailleMaxEntree = 1 << 20;

  explicit CacheReponses(const TBaseXiCX& base) : FBase(base) {}

  // `cle` says everything else that the answer follows from. Null when there is none.
  std::shared_ptr<const ReponseCommune> Trouver(const std::string& cle, TypeRevisions depend) const;
  // Answers it, kept or not.
  std::shared_ptr<const ReponseCommune> Garder(const std::string& cle, TypeRevisions depend, std::string texte);
  void Vider();

 private:
  struct Entree {
    std::uint64_t revision;
    std::shared_ptr<const ReponseCommune> reponse;
  };
  std::uint64_t Revision(TypeRevisions depend) const;

  const TBaseXiCX& FBase;
  std::unordered_map<std::string, Entree> FEntrees;
  std::size_t FTaille = 0;
};
