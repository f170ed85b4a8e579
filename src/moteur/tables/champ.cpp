/*
 * Handles one field of a record through its position and its genre, without knowing the type of
 * the record. Ordre turns a field into an unsigned number that sorts as the field does, and
 * Comparer relies on it except for texts. CreerArticleIsole makes the records that stand outside
 * the tables.
 */
#include "moteur/tables/champ.h"

#include <bit>
#include <cstring>

#include "plateforme/textes.h"

namespace {

constexpr std::uint64_t kSigne = std::uint64_t{1} << 63;

// Values closer than about 1e-12 of their size, 4 ms on a date, are one and the same key.
std::uint64_t OrdreReel(double valeur) {
  // Adding 0x800 and clearing the low 12 bits rounds to the nearest multiple of 0x1000. Negative
  // zero becomes 0.0 first, so both zeros give one key.
  const std::uint64_t bits = (std::bit_cast<std::uint64_t>(valeur == 0 ? 0.0 : valeur) + 0x800) & ~std::uint64_t{0xFFF};
  // Inverting a negative puts larger magnitudes lower, and the sign bit lifts positives above
  // them: -1.0 gives 0x400FFFFFFFFFFFFF, 1.0 gives 0xBFF0000000000000.
  return bits & kSigne ? ~bits : bits | kSigne;
}

}  // namespace

ArticleIsole CreerArticleIsole(const TypeGestionContenuArticle& gestion, const void* source) {
  void* place = ::operator new(gestion.taille);
  try {
    source ? gestion.copier(place, source) : gestion.initialiser(place);
  } catch (...) {
    ::operator delete(place);
    throw;
  }
  // The deleter keeps a pointer to gestion, which must therefore outlive the record.
  return ArticleIsole(place, LibererArticle{&gestion});
}

std::int64_t TInfoChamp::EnNombre(const void* article) const {
  return genre == GenreChamp::Octet ? De<std::uint8_t>(article) : De<Integer>(article);
}

void TInfoChamp::AffecterNombre(void* article, std::int64_t valeur) const {
  if (genre == GenreChamp::Octet) {
    De<std::uint8_t>(article) = static_cast<std::uint8_t>(valeur);
  } else {
    De<Integer>(article) = static_cast<Integer>(valeur);
  }
}

void TInfoChamp::Couper(void* article) const {
  if (capacite == 0) return;
  auto& texte = De<std::string>(article);
  texte.resize(CouperUtf16(texte, capacite).size());
}

void TInfoChamp::Effacer(void* article) const {
  // A std::string owns memory, so zeroing its bytes would corrupt it.
  if (genre == GenreChamp::Texte) {
    De<std::string>(article).clear();
  } else {
    std::memset(&De<char>(article), 0, taille);
  }
}

int TInfoChamp::Bits() const {
  switch (genre) {
    case GenreChamp::Octet:
      return 8;
    case GenreChamp::Entier:
      return 32;
    default:
      return 64;
  }
}

std::uint64_t TInfoChamp::Ordre(const void* article) const {
  switch (genre) {
    case GenreChamp::Octet:
      return De<std::uint8_t>(article);
    case GenreChamp::Entier:
      // Flipping the sign bit makes unsigned order follow signed order: -1 gives 0x7FFFFFFF, 0
      // gives 0x80000000.
      return De<Cardinal>(article) ^ 0x80000000;
    case GenreChamp::Reel:
      return OrdreReel(De<double>(article));
    case GenreChamp::Domaine:
      return static_cast<std::uint64_t>((De<TypeDomaine>(article) & TypeDomaine::Complet()).EnInt64());
    case GenreChamp::Texte:
      return PrefixeDeTri(De<std::string>(article));
    case GenreChamp::Brut:
      break;
  }
  return 0;
}

int TInfoChamp::Comparer(const void* a, const void* b) const {
  if (genre == GenreChamp::Texte) return ComparerTextes(De<std::string>(a), De<std::string>(b));
  const std::uint64_t x = Ordre(a), y = Ordre(b);
  return (x > y) - (x < y);
}

// Stricter than Comparer, which finds two Brut fields equal whatever they hold, and two doubles
// equal when they round to the same key.
bool TInfoChamp::MemesOctets(const void* a, const void* b) const {
  if (genre == GenreChamp::Texte) return De<std::string>(a) == De<std::string>(b);
  return std::memcmp(&De<char>(a), &De<char>(b), taille) == 0;
}
