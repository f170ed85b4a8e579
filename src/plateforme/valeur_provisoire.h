#pragma once

#include <utility>

// Gives a variable another value until the end of the block, however that ends.
template <typename T>
class [[nodiscard]] ValeurProvisoire {
 public:
  ValeurProvisoire(T& variable, T valeur)
      : FVariable(variable), FAncienne(std::exchange(variable, std::move(valeur))) {}
  ~ValeurProvisoire() { FVariable = std::move(FAncienne); }
  ValeurProvisoire(const ValeurProvisoire&) = delete;
  ValeurProvisoire& operator=(const ValeurProvisoire&) = delete;

 private:
  T& FVariable;
  T FAncienne;
};
