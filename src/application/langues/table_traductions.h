#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "application/langues/langue.h"

// The texts of one language.
class TTableTraductions {
 public:
  // Reads <chaine cle="...">...</chaine> items, however they are framed. Throws EConvertError on a wrong entity.
  explicit TTableTraductions(std::string_view chaines);

  const std::string* ChercherTraduction(std::string_view cle) const;  // null when there is none
  bool EstVide() const { return FTraductions.empty(); }
  bool AUnTexte() const;

 private:
  struct Hachage {
    using is_transparent = void;
    std::size_t operator()(std::string_view cle) const;
  };
  struct Egalite {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const;
  };
  std::unordered_map<std::string, std::string, Hachage, Egalite> FTraductions;
};

// Gives the whole program the texts of each language module.
class TDictionnaire : public INotifiableChangementDeLangue {
 public:
  IResultat ChangementDeLanguePossible(const Archive& module) override;
  void EffectuerChangementDeLangue() override;

 private:
  std::shared_ptr<const TTableTraductions> FNouvellesTraductions;
};
