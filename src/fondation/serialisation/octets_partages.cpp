#include "fondation/serialisation/octets_partages.h"

std::size_t OctetsPartages::Taille() const {
  std::size_t taille = Ecrits.size();
  for (const Piece& piece : Pieces) taille += piece.Contenu->size();
  return taille;
}

Octets OctetsPartages::Reunir() const {
  Octets tout;
  tout.reserve(Taille());
  std::size_t faits = 0;
  for (const Piece& piece : Pieces) {
    tout.append(Ecrits, faits, piece.Place - faits).append(*piece.Contenu);
    faits = piece.Place;
  }
  return tout.append(Ecrits, faits);
}

void FormatterPartage::Partager(std::shared_ptr<const Octets> contenu) {
  Ajouter(EnTaille(contenu->size()));
  FPieces.push_back({FContenu.size(), std::move(contenu)});
}
