#pragma once

#include <algorithm>
#include <cstddef>
#include <memory>
#include <string_view>

// Bytes received and not used yet, in one piece. Large ones lie in an unnamed temporary file instead of the memory.
class Tampon {
 public:
  explicit Tampon(std::size_t capacite) : FZone(Allouer(capacite)), FCapacite(capacite) {}

  std::string_view Contenu() const { return {FZone.get() + FDebut, FFin - FDebut}; }
  std::size_t Capacite() const { return FCapacite; }
  std::size_t Occupation() const;  // the bytes that it takes: of the disk all at once, of the memory as they come

  // Makes room for `taille` bytes from the first of the content on: the content may move.
  void Reserver(std::size_t taille);
  char* Fin() { return FZone.get() + FFin; }  // where `Place()` bytes may be written, then told to `Ajouter`
  std::size_t Place() const { return FCapacite - FFin; }
  void Ajouter(std::size_t nombre) { FEcrits = std::max(FEcrits, FFin += nombre); }

  void Retirer(std::size_t nombre);  // the first ones

 private:
  struct Liberer {
    std::size_t projetes = 0;  // bytes of a mapped file
    void operator()(char* zone) const;
  };
  using Zone = std::unique_ptr<char, Liberer>;
  static Zone Allouer(std::size_t capacite);

  Zone FZone;
  std::size_t FCapacite;
  std::size_t FDebut = 0;
  std::size_t FFin = 0;
  std::size_t FEcrits = 0;  // the furthest that FFin has come
};
