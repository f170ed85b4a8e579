#pragma once

#include <stdexcept>

// A position, a size or a number outside what is allowed.
struct ERangeError : std::out_of_range {
  ERangeError() : std::out_of_range("Erreur de vérification d'étendue") {}
  using std::out_of_range::out_of_range;
};

// A text that does not stand for a value.
struct EConvertError : std::invalid_argument {
  using std::invalid_argument::invalid_argument;
};

struct EDivByZero : std::domain_error {
  EDivByZero() : std::domain_error("Division par zéro") {}
};
