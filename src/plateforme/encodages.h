#pragma once

#include <string_view>

#include "plateforme/types.h"

// How the bytes of a text file stand for its characters.
enum class TypeEncodage { Utf8, Utf16, Utf16Inverse, Cp1252, Ascii };  // Utf16Inverse: high byte first

Octets EncoderTexte(std::string_view texte, TypeEncodage encodage);  // a character it lacks becomes "?"
std::string DecoderTexte(std::string_view octets, TypeEncodage encodage);

// The bytes that begin a file in this encoding; none for those without a signature.
std::string_view SignatureEncodage(TypeEncodage encodage);
// Tells the encoding by the signature that `octets` begin with and answers its length; without one: `parDefaut` and 0.
std::size_t DetecterEncodage(std::string_view octets, TypeEncodage& encodage, TypeEncodage parDefaut);
