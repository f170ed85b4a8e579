/*
 * Writes the settings of a base as one block and reads it back, for the current format and for
 * older ones. BaseDeNombres gives each set a single number, so that a section read at the wrong
 * place shows up as a wrong value. LireBloc consumes the header itself before calling
 * LireBlocParametres and checks that no byte is left over.
 */
#include "moteur/parametres/bloc_parametres.h"

#include <gmock/gmock.h>

#include "moteur/parametres/reglages.h"

namespace {

struct TypeNombre {
  Cardinal Valeur = 0;
  bool operator==(const TypeNombre&) const = default;
};
// A set of one number; the one that older blocks keep before the first section is the size of the day.
struct TParametresNombre : TParametresDe<TypeNombre> {
  using TParametresDe::TParametresDe;
  void Reglages(FluxReglages&, TypeNombre&) const override {}
  void Section(FluxParametres& flux, TypeNombre& v) const override {
    // In older blocks TPS reads nothing from its own section and takes the value from the numbers
    // placed before it. The other sets read their number as usual.
    if (flux.Avant({8, 0, 0}) && Nom() == "TPS") {
      v.Valeur = flux.AncienneGrille.PlacesParJour;
    } else {
      flux(v.Valeur);
    }
  }
};

struct BaseDeNombres : TBaseXi {
  BaseDeNombres() : TBaseXi(0) {
    for (const char* nom : {"TPS", "LIBH", "DP", "PT", "STPR", "SIT", "CFG", "ETAB"}) {
      AjouterParametresBase<TParametresNombre>(nom);
    }
  }
  TParametresNombre& Ensemble(const char* nom) { return dynamic_cast<TParametresNombre&>(*ParametresDeNom(nom)); }
};

void LireBloc(std::string_view bloc, TBaseXi& base, TypeEtatVerifications& etat) {
  Lecteur lecteur(bloc);
  TypeEnteteParametres entete;
  for (std::uint16_t& numero : entete) numero = lecteur.Read<std::uint16_t>();
  LireBlocParametres(lecteur, entete, base, etat);
  EXPECT_TRUE(lecteur.Fini());
}

TEST(BlocParametres, HoldsTheSectionsInTheirOrder) {
  BaseDeNombres base, relue;
  Cardinal valeur = 1;
  // Numbers the sets from 1 to 8 in the order they were added. In the bytes below TPS with 1 is
  // followed directly by DP with 3, so the order of the sections is not that of the list.
  for (const auto& ensemble : base.EnsemblesDeParametres()) {
    base.Ensemble(ensemble->Nom().c_str()).Modifier([&](auto& v) { v.Valeur = valeur++; });
  }
  const TypeEtatVerifications etat{'e', 't', 'a', 't'};
  TBinaryFormatter bloc;
  EcrireBlocParametres(bloc, base, {"", 8, 0, 6, 7}, etat);
  const Octets& octets = bloc.Contenu();
  EXPECT_TRUE(octets.starts_with(Octets("\x08\0\0\0\x06\0\x07\0", 8) + Octets(16, '\0') +
                                 Octets("\x03\0\0\0TPS\x01\0\0\0\x02\0\0\0DP\x03", 18)));
  EXPECT_TRUE(octets.ends_with(Octets("\xAB\xCD\xEF\xFF\x04\0\0\0ETAB\x08\0\0\0\x04\0\0\0\x03\x46\x49\x4E", 24)));

  TypeEtatVerifications etatRelu{};
  LireBloc(octets, relue, etatRelu);
  EXPECT_EQ(etatRelu, etat);
  for (const auto& ensemble : base.EnsemblesDeParametres()) {
    EXPECT_EQ(*relue.Ensemble(ensemble->Nom().c_str()), *base.Ensemble(ensemble->Nom().c_str())) << ensemble->Nom();
  }

  // Version 7: two numbers more, and none in the first section.
  Octets ancien = octets;
  ancien[0] = 7;
  // Offset 31 is the value of TPS: 24 bytes before the first section, 4 for the length of the name
  // and 3 for the name. It has to be erased before the insertion at 24, which would shift it by 8.
  // TPS then takes the inserted 24, and ETAB still reading 8 shows that the later sections stayed
  // aligned.
  ancien.erase(31, 4);
  ancien.insert(24, Octets("\x18\0\0\0\x0C\0\0\0", 8));
  LireBloc(ancien, relue, etatRelu);
  EXPECT_EQ(relue.Ensemble("TPS")->Valeur, 24u);
  EXPECT_EQ(relue.Ensemble("ETAB")->Valeur, 8u);
}

TEST(BlocParametres, ASetIsMissedOnlyByVersionsThatHaveIt) {
  BaseDeNombres base;
  const auto& nouveau = base.AjouterParametresBase<TParametresNombre>("NOUV", NumeroVersion{8, 0, 7});
  for (const auto& [release, relue] : {std::pair(6, 5u), std::pair(7, 9u)}) {
    base.Ensemble("NOUV").Modifier([](auto& v) { v.Valeur = 9; });
    TypeEtatVerifications etat{};
    TBinaryFormatter bloc;
    EcrireBlocParametres(bloc, base, {"", 8, 0, static_cast<Cardinal>(release)}, etat);
    // Replaces the written 9, so that the value after reading tells whether the block held the
    // set. Release 6 precedes 8.0.7, so 5 stays without an error; release 7 brings back 9.
    base.Ensemble("NOUV").Modifier([](auto& v) { v.Valeur = 5; });
    LireBloc(bloc.Contenu(), base, etat);
    EXPECT_EQ(nouveau->Valeur, relue) << release;
  }
}

}  // namespace
