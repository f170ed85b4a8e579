#pragma once

#include <string>
#include <string_view>

#include "plateforme/types.h"

// The codings in which the browser client and the server exchange texts.
enum class TypeCodageFlux : std::uint8_t {
  Aucun,
  AES,          // order numbers, challenges, keys
  Hexadecimal,  // the common page
  ClientLeger   // documents
};

std::string CoderFlux(std::string_view texte, std::string_view cle, TypeCodageFlux codage);
// Empty when the text was altered, or coded with another key. What is too short to be in AES is taken as it is: where
// that matters, see DechiffrerFlux.
std::string DecoderFlux(std::string_view code, std::string_view cle, TypeCodageFlux codage);

// What AES hides: a text, "##" and characters drawn by lot. Empty unless `code` was made with this key.
std::string DechiffrerFlux(std::string_view code, std::string_view cle);
std::string_view AvantRemplissage(std::string_view dechiffre);

// A number that a browser sends; 0 for another text.
Cardinal LireNombre(std::string_view texte);
