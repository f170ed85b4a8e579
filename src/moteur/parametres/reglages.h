#pragma once

#include <vector>

#include "moteur/parametres/flux_parametres.h"
#include "moteur/parametres/parametres_base.h"

// The parameters that tell which element of an array a setting is: {{"POS", 1}, {"PLA", 12}}.
using TypeIndicesReglage = std::vector<std::pair<std::string_view, Cardinal>>;

// Walks over the settings of a set by the method ids and parameter names of its "MP" commands: the one description of
// the settings serves to take a received change and to tell a local one. Settings with the same method and the same
// indices form a record: only its changed fields travel, together.
class FluxReglages {
 public:
  struct Changement {
    Integer methode;
    TypeIndicesReglage indices;
    TDictionnaireParametres parametres;
  };

  // Takes a received change into the values that are walked over.
  FluxReglages(Integer methode, const TDictionnaireParametres& recus) : FMethode(methode), FRecus(&recus) {}
  // Throws EExceptionLectureFichier when the change names a setting of the set but does not bring its value.
  void VerifierValeurRecue() const;

  // Finds the changes that lead from the values of a first walk to those of a second.
  FluxReglages() = default;
  void CommencerSecondParcours() { FRang = 0; }
  const std::vector<Changement>& Changements() const { return FChangements; }

  // A small number or an enumeration travels as a Cardinal.
  template <typename T>
  void operator()(Integer methode, T& valeur) {
    (*this)(methode, "", valeur);
  }
  template <typename T>
  void operator()(Integer methode, std::string_view nom, T& valeur, const TypeIndicesReglage& indices = {}) {
    if constexpr (std::is_enum_v<T> || (std::unsigned_integral<T> && sizeof(T) < 4 && !std::same_as<T, bool>)) {
      Comme<Cardinal>(methode, nom, valeur, indices);
    } else {
      Comme<T>(methode, nom, valeur, indices);
    }
  }
  // A setting whose parameter holds another type: flux.Comme<Integer>(6, "", ligne.Hauteur).
  template <typename Transmise, typename T>
  void Comme(Integer methode, std::string_view nom, T& valeur, const TypeIndicesReglage& indices = {});

 private:
  static constexpr std::size_t kPremierParcours = static_cast<std::size_t>(-1);

  bool EstConcerne(Integer methode, const TypeIndicesReglage& indices) const;
  TDictionnaireParametres& ParametresDe(Integer methode, const TypeIndicesReglage& indices);

  Integer FMethode = 0;
  const TDictionnaireParametres* FRecus = nullptr;
  bool FConcerne = false;
  bool FRecu = false;

  std::vector<const void*> FAvant;  // the settings met by the first walk
  std::size_t FRang = kPremierParcours;
  std::vector<Changement> FChangements;
};

template <typename Transmise, typename T>
void FluxReglages::Comme(Integer methode, std::string_view nom, T& valeur, const TypeIndicesReglage& indices) {
  if (FRecus) {
    if (!EstConcerne(methode, indices)) return;
    FConcerne = true;
    auto recue = static_cast<Transmise>(valeur);
    if (!FRecus->TryGet(nom, recue)) return;
    FRecu = true;
    if constexpr (std::is_enum_v<T>) {
      if (static_cast<std::size_t>(recue) >= kNombreValeurs<T>) return;
    }
    valeur = static_cast<T>(recue);
  } else if (FRang == kPremierParcours) {
    FAvant.push_back(&valeur);
  } else if (*static_cast<const T*>(FAvant[FRang++]) != valeur) {
    ParametresDe(methode, indices)
        .Ajouter(std::make_shared<TParametre<Transmise>>(nom, static_cast<Transmise>(valeur)));
  }
}

// A set whose values are a V: a plain record, compared with ==. A concrete set says what its settings are, once for
// the commands (Reglages) and once for the settings block (Section).
template <typename V>
class TParametresDe : public TParametresBase {
 public:
  using TParametresBase::TParametresBase;

  // grille->PlacesParJour
  const V& operator*() const { return FValeurs; }
  const V* operator->() const { return &FValeurs; }

  // grille.Modifier([](auto& v) { v.PlacesParJour = 24; }): no effect when nothing changes by it.
  template <typename Changement>
  void Modifier(Changement changement) {
    V valeurs = FValeurs;
    changement(valeurs);
    Remplacer(std::move(valeurs));
  }

  void Initialiser() override { FValeurs = V{}; }
  void TraiterCommandeModification(Integer methode, const TDictionnaireParametres& parametres) override {
    FluxReglages flux(methode, parametres);
    V valeurs = FValeurs;
    Reglages(flux, valeurs);
    flux.VerifierValeurRecue();
    Remplacer(std::move(valeurs));
  }
  void Lire(FluxParametres& flux) override {
    flux.Nom(FNom);
    V valeurs = FValeurs;
    Section(flux, valeurs);
    Remplacer(std::move(valeurs));
  }
  void Ecrire(FluxParametres& flux) const override {
    flux.Nom(FNom);
    V valeurs = FValeurs;
    Section(flux, valeurs);
  }
  std::function<void()> Image() override {
    return [this, image = FValeurs] {
      ++FRevision;
      FValeurs = image;
    };
  }

 protected:
  virtual void Reglages(FluxReglages& flux, V& valeurs) const = 0;
  virtual void Section(FluxParametres& flux, V& valeurs) const = 0;
  // Whether the set takes these values, which come from a user, a command or a file; it may put them right first.
  virtual bool Accepter(V&) const { return true; }

  void Remplacer(V valeurs) {
    if (!Accepter(valeurs) || valeurs == FValeurs) return;
    CheckInitTransaction();
    ++FRevision;
    std::swap(FValeurs, valeurs);
    if (!GestionLocale()) Annoncer(valeurs);
  }

  V FValeurs{};

 private:
  void Annoncer(V& avant) {
    FluxReglages flux;
    Reglages(flux, avant);
    flux.CommencerSecondParcours();
    Reglages(flux, FValeurs);
    for (const auto& changement : flux.Changements()) {
      FPersistance->NetModifier(*this, changement.methode, changement.parametres);
    }
  }
};
