#pragma once

#include <string>
#include <vector>

#include "fondation/valeurs/ensemble_de.h"
#include "types/graphisme/couleurs.h"

class TProprietes;

// Whether an element of a course is shown, and in which letters.
struct TypeRenduInfoCours {
  bool Actif = false;
  TFontStyles Style = {};
};

// The order of a fixed number of things.
class TOrdresNodeTreeControl {
 public:
  explicit TOrdresNodeTreeControl(std::size_t longueur) : FItems(longueur, -1) {}
  const std::vector<Integer>& Items() const { return FItems; }
  void SetOrdre(std::size_t position, Integer valeur) { FItems.at(position) = valeur; }

 private:
  std::vector<Integer> FItems;
};

class TOrdresNodeTreeControlCX : public TOrdresNodeTreeControl {
 public:
  using TOrdresNodeTreeControl::TOrdresNodeTreeControl;
  // As the properties "NAME.Elt_0", "NAME.Elt_1"... An order of another length, or with a gap, is not read.
  void LireProps(const TProprietes& proprietes, const std::string& nom);
  void EcrireProps(TProprietes& proprietes, const std::string& nom) const;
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
  TOrdresNodeTreeControlCX FOrdreContenu = [] {
    TOrdresNodeTreeControlCX ordre(16);
    for (std::size_t i = 0; i < ordre.Items().size(); ++i) ordre.SetOrdre(i, static_cast<Integer>(i));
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

  void MettreRenduMatiere(TypeEltRendu element, bool present) { Mettre(FRenduMatiere, element, present); }
  void MettreRenduProf(TypeEltRenduProf element, bool present) { Mettre(FRenduProf, element, present); }
  void MettreRenduDiplome(TypeEltRendu element, bool present) { Mettre(FRenduDiplome, element, present); }
  void MettreRenduGroupe(TypeEltRendu element, bool present) { Mettre(FRenduGroupe, element, present); }
  void MettreRenduTD(TypeEltRendu element, bool present) { Mettre(FRenduTD, element, present); }
  void MettreRenduOption(TypeEltRendu element, bool present) { Mettre(FRenduOption, element, present); }
  void MettreRenduSalle(TypeEltRendu element, bool present) { Mettre(FRenduSalle, element, present); }

  // As settings keep it, without the letters. What they lack stays as it is; an order of another length too.
  void LireProps(const TProprietes& proprietes);
  void EcrireProps(TProprietes& proprietes) const;

 private:
  template <typename Element>
  static void Mettre(EnsembleDe<Element>& rendu, Element element, bool present) {
    if (static_cast<int>(element) > 7) return;  // settings keep one byte
    present ? rendu.Ajouter(element) : rendu.Enlever(element);
  }
};
