// Runs a fuzz target over its corpus, each file also cut short at a few places.
#include <cstddef>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille);

int main(int nombre, char** arguments) {
  std::size_t entrees = 0;
  for (int i = 1; i < nombre; ++i) {
    for (const auto& fichier : std::filesystem::directory_iterator(arguments[i])) {
      std::ifstream flux(fichier.path(), std::ios::binary);
      const std::string contenu{std::istreambuf_iterator<char>(flux), {}};
      for (std::size_t part = 0; part <= 8; ++part, ++entrees) {
        const std::string debut = contenu.substr(0, contenu.size() * part / 8);
        LLVMFuzzerTestOneInput(reinterpret_cast<const std::uint8_t*>(debut.data()), debut.size());
      }
    }
  }
  std::printf("%zu inputs\n", entrees);
  return entrees == 0;  // an empty corpus proves nothing
}
