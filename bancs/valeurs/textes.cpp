/*
 * Times the order of names given by ComparerTextes against ICU's French collator, first on single
 * comparisons and then on a whole sort. Both sides get the same random names in the same sequence.
 * Those for ICU are converted to UnicodeString beforehand, so the conversion is no part of the
 * work handed to Comparer. Each piece of work is a lambda that returns a number computed from its
 * results, so that the comparisons are not idle.
 */
#include <unicode/coll.h>

#include "mesures.h"
#include "plateforme/textes.h"

namespace {

// Names as a school has them: few first names, accents, both cases, long common beginnings.
std::vector<std::string> Noms(std::size_t nombre) {
  constexpr std::array kNoms = {"Lefèvre",   "LEFEVRE", "Lefebvre", "Müller",  "Durand", "Dupré",
                                "d'Aubigné", "Éluard",  "Garçon",   "Le Goff", "Noël",   "Saint-Exupéry"};
  constexpr std::array kPrenoms = {"Zoé", "Jean-Paul", "Jean Paul", "Hélène", "HELENE", "François", "Anaïs", "Luc"};
  Hasard hasard;
  std::vector<std::string> noms;
  // 12 last names, 8 first names and 100 numbers make 9,600 combinations, so 20,000 names hold
  // many equal ones.
  while (noms.size() < nombre) {
    noms.push_back(
        fmt::format("{} {} {}", kNoms[hasard(kNoms.size())], kPrenoms[hasard(kPrenoms.size())], hasard(100)));
  }
  return noms;
}

template <typename Texte>
auto Trier(const std::vector<Texte>& textes, const auto& avant) {
  // Sorts new indices at each call, so the names stay unsorted for the next one. They are held by
  // reference and must outlive the lambda.
  return [&textes, avant] {
    std::vector<std::size_t> rangs(textes.size());
    for (std::size_t i = 0; i < rangs.size(); ++i) rangs[i] = i;
    std::ranges::stable_sort(rangs, [&](std::size_t a, std::size_t b) { return avant(textes[a], textes[b]); });
    std::uint64_t somme = 0;
    // Depends on the order: indices 1, 0 give 31, and 0, 1 give 1.
    for (const std::size_t rang : rangs) somme = somme * 31 + rang;
    return somme;
  };
}

}  // namespace

void MesurerTextes() {
  UErrorCode etat = U_ZERO_ERROR;
  const std::unique_ptr<icu::Collator> collateur(icu::Collator::createInstance(icu::Locale::getFrench(), etat));
  collateur->setStrength(icu::Collator::SECONDARY);
  const auto noms = Noms(20'000);
  std::vector<icu::UnicodeString> nomsIcu;
  for (const std::string& nom : noms) nomsIcu.push_back(icu::UnicodeString::fromUTF8(nom));

  const auto ordreIcu = [&](const auto& a, const auto& b) { return collateur->compare(a, b, etat) == UCOL_LESS; };
  const auto comparaisons = [](const auto& textes, const auto& avant) {
    return [&textes, avant] {
      std::uint64_t somme = 0;
      for (std::size_t i = 1; i < textes.size(); ++i) somme += avant(textes[i - 1], textes[i]);
      return somme;
    };
  };
  const auto notreOrdre = [](const std::string& a, const std::string& b) { return ComparerTextes(a, b) < 0; };
  Comparer("compare two names", noms.size(), comparaisons(noms, notreOrdre), kIcu, comparaisons(nomsIcu, ordreIcu));
  Comparer("sort names, each", noms.size(), Trier(noms, notreOrdre), kIcu, Trier(nomsIcu, ordreIcu));
}
