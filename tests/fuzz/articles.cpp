// salle: moteur

#include "tests/moteur/tables.h"

namespace {

constexpr NumeroVersion kVersions[] = {{4, 0, 0}, {6, 0, 0}, {7, 0, 0}, {8, 0, 0}, {9, 0, 0}};

struct Positions : ITraducteurPositions {
  Cardinal NumeroDeLaPosition(const TXiClientServeur_&, Integer position) const override { return position == 1; }
};

}  // namespace

// The first byte chooses the table, the second one the version of the base; articles follow. What is read can be
// written, and every table keeps its order.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  if (taille < 2) return 0;
  Tables base;
  const Positions positions;
  ContexteLecture contexte{.version = kVersions[octets[1] % std::size(kVersions)], .positions = &positions};
  TXiClientServeur_& table = *base.toutes[octets[0] % base.toutes.size()];
  Lecteur lecteur(std::string_view(reinterpret_cast<const char*>(octets) + 2, taille - 2));
  try {
    while (!lecteur.Fini()) table.ChargerArticle(lecteur, contexte);
  } catch (const EReadError&) {
  }
  TBinaryFormatter formatter;
  for (const Cardinal numero : table.Numeros()) table.EcrireArticle(formatter, table.Contenu(numero), contexte.erreurs);
  for (const auto& index : table.ListeIndex()) index->VerifierIndex();
  return 0;
}
