#pragma once

#include "fondation/serialisation/formatter.h"

// Bytes whose largest pieces stay with those who hold them until somebody needs all in one: a helper thread, as a rule.
// Nobody may change them meanwhile.
struct OctetsPartages {
  struct Piece {
    std::size_t Place;  // it belongs before this one of Ecrits
    std::shared_ptr<const Octets> Contenu;
  };
  Octets Ecrits;
  std::vector<Piece> Pieces = {};  // in their order

  std::size_t Taille() const;
  Octets Reunir() const;
};

class FormatterPartage : public TBinaryFormatter {
 public:
  void Partager(std::shared_ptr<const Octets> contenu);  // the bytes of WriteFlux
  OctetsPartages Prendre() { return {std::move(FContenu), std::move(FPieces)}; }

 private:
  std::vector<OctetsPartages::Piece> FPieces;
};
