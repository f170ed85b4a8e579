// salle: domaine
// Articles of any content, in any table and any layout, read with or without a change of the time grid. The rank of its
// table stands before each.
#include <cstdint>

#include "domaine/tables.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  static constexpr NumeroVersion kVersions[] = {{4, 0, 0}, {5, 0, 8},  {5, 0, 99}, {6, 0, 99},
                                                {7, 0, 3}, {7, 0, 99}, {8, 0, 4},  {9, 0, 0}};
  static TBaseXiCX base(0);
  base.Vider();
  base.ConversionGrille.reset();
  Lecteur lecteur({reinterpret_cast<const char*>(octets), taille});
  try {
    const auto options = lecteur.Read<std::uint8_t>();
    ContexteLecture contexte{.version = kVersions[options % 8]};
    if (options >= 128) {
      TypeParametresTemps ancienne{.PlacesParJour = 48};
      ancienne.CalculerGrille();
      base.ConversionGrille.emplace(*base.ParametresTemps).Remplacer(ancienne);
    }
    while (!lecteur.Fini()) {
      base.Tables()[lecteur.Read<std::uint8_t>() % base.Tables().size()]->ChargerArticle(lecteur, contexte);
    }
  } catch (const EReadError&) {
  }
  for (const auto& table : base.Tables()) {
    for (const Cardinal numero : table->Numeros()) {
      TBinaryFormatter formatter;
      IResultat erreurs;
      table->EcrireArticle(formatter, table->Contenu(numero), erreurs);
    }
  }
  return 0;
}
