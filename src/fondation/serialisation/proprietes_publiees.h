#pragma once

#include <vector>

#include "fondation/valeurs/parametres.h"

// An object whose content is a list of typed properties, each declared where it is used:
//
//   class TOrdreSalle : public TSerializable {
//    public:
//     std::string_view NomClasse() const override { return "TOrdreSalle"; }
//     TProprietePubliee<Cardinal> NumeroSalle{*this, "NumeroSalle"};
//     TProprietePubliee<std::string> Motif{*this, "Motif"};
//   };
//
// Properties are numbered from 0 in the order of their declaration, those of the base class first. Peers count on that
// order: it is the only thing that tells one from the other in a stream.
class TSerializable : public TObjetSerialisable {
 public:
  TSerializable() = default;
  TSerializable(const TSerializable&) = delete;  // the list points into the object
  TSerializable& operator=(const TSerializable&) = delete;

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

  std::string TraceDebug() const override;  // empty when TraceActive is off

  bool TraceActive = true;

  const std::vector<TCustomParametre*>& Parametres() const { return FParametres; }
  // By number; a property of another type throws EInvalidCast.
  template <typename T>
  const T& GetValeurParametre(std::size_t numero) const {
    return EnParametre<T>(*FParametres.at(numero)).Valeur;
  }
  template <typename T>
  void SetValeurParametre(std::size_t numero, T valeur) {
    EnParametre<T>(*FParametres.at(numero)).Valeur = std::move(valeur);
  }

 private:
  template <typename T>
  friend class TProprietePubliee;
  std::vector<TCustomParametre*> FParametres;
};

// Behaves as the value that it holds.
template <typename T>
class TProprietePubliee : public TParametre<T> {
 public:
  TProprietePubliee(TSerializable& objet, std::string_view nom, T valeur = {}) {
    this->Nom = nom;
    this->Valeur = std::move(valeur);
    objet.FParametres.push_back(this);
  }
  TProprietePubliee(const TProprietePubliee&) = delete;

  TProprietePubliee& operator=(T valeur) {
    this->Valeur = std::move(valeur);
    return *this;
  }
  TProprietePubliee& operator=(const TProprietePubliee& autre) { return *this = autre.Valeur; }
  operator const T&() const { return this->Valeur; }
};
