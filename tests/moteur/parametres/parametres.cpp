/*
 * Tests a set of settings that travels in two forms: as commands with a method number and named
 * parameters, described by Reglages, and as a section of a file, described by Section. Modifier
 * compares values and sends what changed through the persistence, while
 * TraiterCommandeModification applies what arrives. PersistanceEssai records the images and
 * messages instead of sending them. In both directions an input that cannot be used must leave the
 * values as they were.
 */
#include <gmock/gmock.h>

#include "moteur/parametres/reglages.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

enum class TypeActivation { Aucune, ToutMoment };
struct TypePause {
  bool Active = false;
  std::uint8_t Place = 0;
  bool operator==(const TypePause&) const = default;
};
struct TypeValeurs {
  Cardinal PlacesParJour = 20;
  std::string Nom;
  TypeActivation Activation = TypeActivation::Aucune;
  std::array<TypePause, 4> Pauses;
  bool SauvegardeActive = false;
  Integer Frequence = 1;
  bool operator==(const TypeValeurs&) const = default;
};

struct TParametresEssai : TParametresDe<TypeValeurs> {
  TParametresEssai() : TParametresDe("ESSAI") {}
  void Reglages(FluxReglages& flux, TypeValeurs& v) const override {
    flux(4, v.PlacesParJour);
    flux(5, v.Nom);
    flux(6, v.Activation);
    for (Cardinal i = 0; i < 4; ++i) {
      // APause counts from 1 and the array from 0, so Pauses[2] is sent with APause=3.
      flux(9, "AActive", v.Pauses[i].Active, {{"APause", i + 1}});
      flux(10, "APlace", v.Pauses[i].Place, {{"APause", i + 1}});
    }
    // Two settings that share a method number travel in one command, as "11 AC=... FREQ=..."
    // shows.
    flux(11, "AC", v.SauvegardeActive);
    flux(11, "FREQ", v.Frequence);
  }
  void Section(FluxParametres& flux, TypeValeurs& v) const override {
    flux(v.PlacesParJour, v.Activation);
    flux.Canary();
    // Written only from 8.0.4 on, and between the canary and the pauses. The same function serves
    // reading and writing, so both sides agree on whether the name is present.
    if (!flux.Avant({8, 0, 4})) flux(v.Nom);
    for (TypePause& pause : v.Pauses) flux(pause.Active, pause.Place);
  }
  bool Accepter(TypeValeurs& v) const override { return v.PlacesParJour >= 1 && v.PlacesParJour <= 144; }
};

struct PersistanceEssai : IPersistanceParametresBase {
  // The image is a function that puts back the state at the time of the call; it has to be taken
  // before the change.
  void CheckInitTransaction(TParametresBase& ensemble) override { images.push_back(ensemble.Image()); }
  void NetModifier(TParametresBase&, Integer methode, const TDictionnaireParametres& parametres) override {
    std::string texte = std::to_string(methode);
    for (const auto& [nom, parametre] : parametres) {
      texte += " " + nom + "=" + std::string(parametre->NomClasse()) + ":" + parametre->TexteValeur();
    }
    envois.push_back(texte);
  }
  bool GestionLocale() override { return locale; }
  Integer GetRangBase() const override { return 0; }
  std::string GetNomFichier() const override { return {}; }
  bool NetBaseEstChargee() const override { return true; }

  bool locale = false;
  std::vector<std::function<void()>> images;
  std::vector<std::string> envois;
};

struct EnsembleDeReglages : testing::Test {
  EnsembleDeReglages() { ensemble.SetPersistance(&persistance); }
  // Builds the dictionary as a command would bring it. The type T of each pair decides the class
  // of the parameter, which is why the callers write Cardinal{24} or Integer{5}.
  template <typename... T>
  void Recevoir(Integer methode, std::pair<const char*, T>... parametres) {
    TDictionnaireParametres dictionnaire;
    (dictionnaire.Ajouter(std::make_shared<TParametre<T>>(parametres.first, parametres.second)), ...);
    ensemble.TraiterCommandeModification(methode, dictionnaire);
  }

  TParametresEssai ensemble;
  PersistanceEssai persistance;
};

TEST_F(EnsembleDeReglages, TellsEachChangeByItsMethod) {
  ensemble.Modifier([](auto& v) {
    v.PlacesParJour = 24;
    // One assignment gives two commands, 9 for Active and 10 for Place, and both repeat APause to
    // say which pause is meant.
    v.Pauses[2] = {true, 7};
    v.SauvegardeActive = true;
    v.Frequence = 3;
  });
  EXPECT_THAT(persistance.envois,
              ElementsAre("4 =TParametreCardinal:24", "9 AActive=TParametreBooleen:TRUE APause=TParametreCardinal:3",
                          "10 APause=TParametreCardinal:3 APlace=TParametreCardinal:7",
                          "11 AC=TParametreBooleen:TRUE FREQ=TParametreInteger:3"));
  // The value is already 24, so no second image is taken and nothing is sent.
  ensemble.Modifier([](auto& v) { v.PlacesParJour = 24; });
  EXPECT_EQ(persistance.images.size(), 1u);
  persistance.images[0]();
  EXPECT_EQ(*ensemble, TypeValeurs());
  // With local handling a change is no longer sent: the count stays at the four messages of the
  // first Modifier. Calling the image did not add to it either.
  persistance.locale = true;
  ensemble.Modifier([](auto& v) { v.PlacesParJour = 12; });
  EXPECT_EQ(persistance.envois.size(), 4u);
}

TEST_F(EnsembleDeReglages, TakesReceivedChangesAsFarAsTheyMakeSense) {
  Recevoir(4, std::pair("", Cardinal{24}));
  // An enumeration arrives as its number; 1 is ToutMoment.
  Recevoir(6, std::pair("", Cardinal{1}));
  Recevoir(10, std::pair("APause", Cardinal{4}), std::pair("APlace", Cardinal{7}));
  // A command may bring only part of its method's parameters: AC is absent here and
  // SauvegardeActive keeps its value.
  Recevoir(11, std::pair("FREQ", Integer{5}));
  TypeValeurs attendues;
  attendues.PlacesParJour = 24;
  attendues.Activation = TypeActivation::ToutMoment;
  attendues.Pauses[3].Place = 7;
  attendues.Frequence = 5;
  EXPECT_EQ(*ensemble, attendues);

  // These three are ignored without an exception: there is no method 99, APause stops at 4, and
  // Accepter allows 144 at most.
  Recevoir(99, std::pair("", Cardinal{1}));                                          // unknown method
  Recevoir(10, std::pair("APause", Cardinal{5}), std::pair("APlace", Cardinal{7}));  // beyond the array
  Recevoir(4, std::pair("", Cardinal{145}));                                         // refused by the set
  // A parameter under an unexpected name or of the wrong type does throw, even when its number
  // would fit. The values must survive that as well.
  EXPECT_THROW(Recevoir(4, std::pair("PLACES", Cardinal{24})), EExceptionLectureFichier);
  EXPECT_THROW(Recevoir(4, std::pair("", Integer{24})), EInvalidCast);
  EXPECT_EQ(*ensemble, attendues);
}

TEST_F(EnsembleDeReglages, SectionsAreReadWholeOrNotAtAll) {
  const TypeVersion version{"", 8, 0, 6, 7};
  ensemble.Modifier([](auto& v) {
    v.Nom = "Lycée";
    v.Pauses[1] = {true, 3};
  });
  TBinaryFormatter formatter;
  FluxParametres ecriture(formatter, version);
  std::as_const(ensemble).Ecrire(ecriture);
  Octets section = formatter.Prendre();

  // Cuts the section at each length, from empty to complete. PlacesParJour may already have been
  // read when the bytes run out, yet relu must still hold its defaults.
  for (std::size_t taille = 0; taille <= section.size(); ++taille) {
    TParametresEssai relu;
    Lecteur lecteur(std::string_view(section).substr(0, taille));
    FluxParametres lecture(lecteur, version);
    if (taille < section.size()) {
      EXPECT_THROW(relu.Lire(lecture), EReadError) << taille;
      EXPECT_EQ(*relu, TypeValeurs());
    } else {
      relu.Lire(lecture);
      EXPECT_EQ(*relu, *ensemble);
    }
  }

  // Flips one bit at the given position and returns the message of the reading error, or an empty
  // text if the section is accepted.
  const auto message = [&](std::size_t position) {
    Octets abimee = section;
    abimee[position] ^= 1;
    TParametresEssai relu;
    Lecteur lecteur(abimee);
    FluxParametres lecture(lecteur, version);
    try {
      relu.Lire(lecture);
    } catch (const EExceptionLectureFichier& e) {
      return std::string(e.what());
    }
    return std::string();
  };
  EXPECT_EQ(message(4), "Nom de paramètres de base incorrect (décalage ?)");
  // The name takes 4 bytes of length and 5 of text, then PlacesParJour and Activation take 8, so
  // byte 17 is the first of the canary. Position 4 above is the first letter of the name.
  EXPECT_EQ(message(4 + 5 + 8), "Canary non vérifié (décalage ?)");
}

}  // namespace
