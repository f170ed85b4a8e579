#pragma once

#include <memory>
#include <string>

#include "controles/champs/bouton.h"
#include "fondation/objets/extensions.h"

// The help assistant. An identifier that is empty or unknown shows nothing and has no title.
class IMonsieurFiche {
 public:
  virtual ~IMonsieurFiche() = default;
  virtual TModalResult AfficherMessageFormate(const std::string& identifiant) = 0;  // mrNone when nothing was shown
  virtual std::string TitreMessageFormate(const std::string& identifiant) = 0;
  virtual void AfficherAide(const std::string& identifiant) { AfficherMessageFormate(identifiant); }
  virtual std::string TitreAide(const std::string& identifiant) { return TitreMessageFormate(identifiant); }
};

// Null when the program has none.
inline std::shared_ptr<IMonsieurFiche> MonsieurFiche() {
  return TSingletonDictionnaireExtensions::GetExtension<IMonsieurFiche>();
}
