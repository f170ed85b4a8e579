#include <bitset>
#include <vector>

#include "mesures.h"
#include "types/semaines/domaine.h"

namespace {

using Bits = std::bitset<TypeDomaine::kDerniereSemaine + 1>;

struct Intervalle {
  Cardinal debut, fin;
};

Bits EnBits(Intervalle intervalle) {
  Bits bits;
  for (Cardinal semaine = intervalle.debut; semaine <= intervalle.fin; ++semaine) bits.set(semaine);
  return bits;
}
TypeDomaine EnDomaine(Intervalle intervalle) { return TypeDomaine::Intervalle(intervalle.debut, intervalle.fin); }

std::uint64_t SommeSemaines(TypeDomaine domaine) {
  std::uint64_t somme = 0;
  for (const Cardinal semaine : domaine) somme += semaine;
  return somme;
}
std::uint64_t SommeSemaines(const Bits& bits) {
  std::uint64_t somme = 0;
  for (std::size_t semaine = bits._Find_first(); semaine < bits.size(); semaine = bits._Find_next(semaine)) {
    somme += semaine;
  }
  return somme;
}

// Sums what `mesure` answers of each element and the next.
auto Voisins(const auto& elements, const auto& mesure) {
  return [&elements, mesure] {
    std::uint64_t somme = 0;
    for (std::size_t i = 1; i < elements.size(); ++i) somme += mesure(elements[i - 1], elements[i]);
    return somme;
  };
}

}  // namespace

void MesurerSemaines() {
  Hasard hasard;
  std::vector<Intervalle> intervalles;
  std::vector<TypeDomaine> domaines;
  std::vector<Bits> bits;
  for (int i = 0; i < 20'000; ++i) {
    const Cardinal debut = hasard(40) + 1;
    intervalles.push_back({debut, debut + hasard(13)});
    domaines.push_back(EnDomaine(intervalles.back()));
    bits.push_back(EnBits(intervalles.back()));
  }
  const auto comparer = [&](std::string_view titre, const auto& mesure) {
    Comparer(titre, bits.size(), Voisins(domaines, mesure), kBitset, Voisins(bits, mesure));
  };

  Comparer("weeks from first to last", bits.size(),
           Voisins(intervalles, [](Intervalle a, Intervalle) { return EnDomaine(a).NombreSemaines(); }), kBitset,
           Voisins(intervalles, [](Intervalle a, Intervalle) { return EnBits(a).count(); }));
  comparer("weeks in common", [](const auto& a, const auto& b) { return (a & b) != std::decay_t<decltype(a)>(); });
  comparer("walk through the weeks of either", [](const auto& a, const auto& b) { return SommeSemaines(a | b); });
}
