/*
 * Holds a duration as a number of days, with what is needed to order, store and print it.
 * Comparisons end in ComparerReal and so share one tolerance. Text conversion sits behind an
 * abstract formatter whose derived classes supply the writing and the non-throwing reading, while
 * the TMethodes specialisation connects the type to generic value code.
 */
#pragma once

#include <cmath>
#include <memory>
#include <string>
#include <string_view>

#include "fondation/resultats/resultat.h"
#include "fondation/valeurs/methodes.h"
#include "types/erreurs.h"

// In days: 1.5 is 36 hours. May be infinite, or no number at all.
struct TypeDuree {
  double FValeur = 0;

  constexpr TypeDuree() = default;
  // Implicit, which lets a plain double be assigned or returned as a duration, as TryChaineEnDuree
  // and Deserialiser do.
  constexpr TypeDuree(double jours) : FValeur(jours) {}

  bool EstInfinie() const { return std::isinf(FValeur); }
  bool EstNaN() const { return std::isnan(FValeur); }
  // -1, 0 or 1; sums that differ in their last bits alone are equal.
  static int Comparer(TypeDuree a, TypeDuree b) { return ComparerReal(a.FValeur, b.FValeur); }
  int ComparerReel(double jours) const { return ComparerReal(FValeur, jours); }
  bool EgalReel(double jours) const { return ComparerReel(jours) == 0; }
  // A value that exceeds `jours` only within the tolerance counts as equal, hence not as greater.
  bool SuperieurReel(double jours) const { return ComparerReel(jours) > 0; }
};

inline int ComparerValeurs(const TypeDuree& a, const TypeDuree& b) { return TypeDuree::Comparer(a, b); }

class TErreurChaineEnDuree : public TErreur {
 public:
  TErreurChaineEnDuree() = default;
  explicit TErreurChaineEnDuree(std::string_view chaine, std::string_view precision = "");
  std::string_view NomClasse() const override { return "TErreurChaineEnDuree"; }
};

class TCustomFormateurDuree {
 public:
  virtual ~TCustomFormateurDuree() = default;

  virtual std::string DureeEnChaine(TypeDuree duree) const = 0;
  // Null on success; otherwise the duration is no number.
  virtual std::shared_ptr<TErreurChaineEnDuree> TryChaineEnDuree(std::string_view chaine, TypeDuree& duree) const = 0;

  // Both readers rest on TryChaineEnDuree, so a derived class that implements it gets them
  // unchanged.
  TypeDuree ChaineEnDureeDef(std::string_view chaine, TypeDuree defaut) const;
  TypeDuree ChaineEnDuree(std::string_view chaine) const;  // throws EConvertError
};

// "1.5 soit 1 jour 12 heures"
class TFormateurDureePourDebogage : public TCustomFormateurDuree {
 public:
  std::string DureeEnChaine(TypeDuree duree) const override;
  std::shared_ptr<TErreurChaineEnDuree> TryChaineEnDuree(std::string_view chaine, TypeDuree& duree) const override;
};

template <>
struct TMethodes<TypeDuree> : MethodesDeValeur<TypeDuree> {
  static constexpr std::array<std::string_view, 1> kNoms{"TypeDuree"};
  static constexpr std::string_view kParametre = "TParametreDuree";
  // The null value is NaN and not zero: a duration of 0 is a real value.
  static bool EstValeurNulle(TypeDuree valeur) { return valeur.EstNaN(); }
  // Durations have no reverse order.
  static int Comparer(TypeDuree a, TypeDuree b, int = 0) { return TypeDuree::Comparer(a, b); }
  // Writes the bare double whatever the format. Deserialiser reads back exactly one double, so the
  // two must change together.
  static void Serialiser(TypeDuree valeur, IFormatter& formatter, FormatSerialisation) {
    formatter.Write(valeur.FValeur);
  }
  static TypeDuree Deserialiser(Lecteur& lecteur, FormatSerialisation) { return lecteur.Read<double>(); }
  static std::string Texte(TypeDuree valeur) { return TFormateurDureePourDebogage().DureeEnChaine(valeur); }
};
using TMethodesDuree = TMethodes<TypeDuree>;
