#pragma once

#include <string>
#include <string_view>

#include "fondation/options/proprietes.h"

// Sets of numbers as texts: "[1..3,7]".
class TEncodageSetOf {
 public:
  TEncodageSetOf() = delete;
  static std::string EncoderSetOfEnChaine(const TypeByteSet& ensemble);
  // False at the first wrong item: what stands before it is kept. Numbers above 255 are wrong.
  static bool DecoderChaineEnSetOf(std::string_view chaine, TypeByteSet& ensemble);
};
