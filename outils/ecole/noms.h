#pragma once

#include <array>
#include <span>
#include <string_view>

// The words of the demonstration school.

struct Departement {
  std::string_view Sigle, Nom;
  std::array<std::string_view, 10> Matieres;
};
struct ClasseNommee {
  std::string_view Nom, NomComplet;
};

extern const std::array<Departement, 12> kDepartements;  // a small school has the first four
extern const std::array<ClasseNommee, 6> kClasses;
extern const std::span<const std::string_view> kNomsDeFamille;    // without accents: logins are made of them
extern const std::span<const std::string_view> kPrenomsFeminins;  // as many as there are masculine ones
extern const std::span<const std::string_view> kPrenomsMasculins;
extern const std::span<const std::string_view> kMotsDePasse;
extern const std::span<const std::string_view> kAmphis;
extern const std::span<const std::string_view> kOptions;
extern const std::span<const std::string_view> kVilles;
