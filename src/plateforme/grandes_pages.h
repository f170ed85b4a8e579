#pragma once

#include <cstddef>
#include <type_traits>
#include <vector>

// A hint for memory that is about to be filled: the system then hands it out in pages of 2 MB, where it can.
void DemanderGrandesPages(void* debut, std::size_t taille);

// Gives back what is about to be freed, and loses its content: among other memory it would stay as a hole.
void RendreGrandesPages(void* debut, std::size_t taille);

// Room for an array of many megabytes that soon goes again. In small pages, touching it for the first time costs more
// than sorting it.
template <typename T>
requires std::is_trivially_destructible_v<T>
class GrandTableau : public std::vector<T> {
 public:
  explicit GrandTableau(std::size_t capacite) {
    this->reserve(capacite);
    DemanderGrandesPages(this->data(), capacite * sizeof(T));
  }
  ~GrandTableau() { RendreGrandesPages(this->data(), this->capacity() * sizeof(T)); }
  GrandTableau(const GrandTableau&) = delete;
};
