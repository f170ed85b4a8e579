#pragma once

#include <array>
#include <numeric>

#include "fondation/valeurs/ensemble_de.h"
#include "types/graphisme/couleurs.h"

class TProprietes;

// Whether an element of a course is shown, and in which letters.
struct TypeRenduInfoCours {
  bool Actif = false;
  TFontStyles Style = {};
};

// How a timetable or a calendar tells what its courses are.
struct TRenduCoursCX {
  enum class TypeEltRendu : std::uint8_t { impAffCode, impAffLibelle, impAffLibLong };
  enum class TypeEltRenduProf : std::uint8_t {
    impAffProfCode,
    impAffProfNom,
    impAffProfPrenom,
    impAffProfCivilite,
    impAffProfNomMajuscule,
    impAffProfPrenomComplet,
    impAffProfInitialePrenom,
  };
  using TypeRendu = EnsembleDe<TypeEltRendu>;
  using TypeRenduProf = EnsembleDe<TypeEltRenduProf>;

  // What the description of a course tells, in this order. Numbers without a name here are not for calendars.
  enum TypeContenu : std::uint8_t {
    Contenu_Matiere = 1,
    Contenu_Enseignants,
    Contenu_Regroupements,
    Contenu_Diplomes,
    Contenu_TDs,
    Contenu_Options,
    Contenu_Ponderation = 12,
    Contenu_Memo,
    Contenu_Effectif,
  };
  std::array<Integer, 16> FOrdreContenu = [] {
    std::array<Integer, 16> ordre{};
    std::iota(ordre.begin(), ordre.end(), 0);
    return ordre;
  }();

  bool FInsertSessions = false;
  TypeRenduInfoCours FMatiere = {true, {TFontStyle::fsBold}};
  TypeRenduInfoCours FEnseignant = {true};
  TypeRenduInfoCours FRegroupement;
  TypeRenduInfoCours FDiplome = {true};
  TypeRenduInfoCours FTD, FOption;
  TypeRenduInfoCours FSalle = {true, {TFontStyle::fsItalic}};
  TypeRenduInfoCours FSite = {false, {TFontStyle::fsItalic}};
  TypeRenduInfoCours FDateSeance = {false, {TFontStyle::fsUnderline}};
  TypeRenduInfoCours FNumeroSeance, FTypologie, FPonderation, FDuree, FDureePonderee, FMemo, FEffectif;

  TypeRendu FRenduMatiere = {TypeEltRendu::impAffLibelle};
  TypeRenduProf FRenduProf = {TypeEltRenduProf::impAffProfNom, TypeEltRenduProf::impAffProfCivilite};
  TypeRendu FRenduDiplome = FRenduMatiere, FRenduGroupe = FRenduMatiere, FRenduTD = FRenduMatiere;
  TypeRendu FRenduOption = FRenduMatiere, FRenduSalle = FRenduMatiere;

  // As settings keep it, without the letters. What they lack stays as it is; an order of another length too.
  void LireProps(const TProprietes& proprietes);
  void EcrireProps(TProprietes& proprietes) const;
};
