#pragma once

#include <array>

#include "domaine/parametres/parametres.h"

enum TypeAlignementTexte : std::uint8_t { at_Gauche, at_Centre, at_Droit };

// How the letterhead is laid out. Arrays have one entry a line of text.
struct TypeInfosLogo {
  bool AfficherLeLogo = true;
  Cardinal TailleR = 0;   // across, in 252ths of the width
  Cardinal TailleB = 84;  // down, in 84ths of the height
  bool AfficherLeTexte = true;
  bool Proportions = true;       // of the picture are kept
  bool AffichageADroite = true;  // the text, else below the picture
  bool AffichageCadre = true;
  std::array<std::string, 5> Texte;
  std::array<bool, 5> AutorisationTexte = {true, true, true, true, true};
  std::array<std::string, 2> Police = {"Arial", "Arial"};  // of the first line, of the others
  std::array<std::uint16_t, 5> Height = {9, 9, 9, 9, 9};   // in points
  std::array<std::uint16_t, 5> Style = {};                 // 1 italic + 2 bold + 4 underlined
  std::array<Integer, 5> Couleur = {};
  TypeAlignementTexte AlignementTexte = at_Gauche;

  bool operator==(const TypeInfosLogo&) const = default;
};

struct TypeParametresEtablissementEntete : TypeInfosLogo {
  Octets BitmapLogo;  // a BMP file
  bool operator==(const TypeParametresEtablissementEntete&) const = default;
};

// What stands at the top of printed documents.
class TParametresEtablissementEntete : public TParametresCX<TypeParametresEtablissementEntete> {
 public:
  explicit TParametresEtablissementEntete(TBaseXiCX& base) : TParametresCX(base, "ETAB") {}

  const TypeInfosLogo& GetInfosLogo() const { return FValeurs; }
  void SetInfosLogo(const TypeInfosLogo& infos) {
    Modifier([&](TypeInfosLogo& v) { v = infos; });
  }
  void SetBitmapLogo(Octets bitmap);  // empty: back to the default picture and its size

  void Initialiser() override;
  void TraiterCommandeModification(Integer methode, const TDictionnaireParametres& parametres) override;

 protected:
  std::string_view Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const override;
  void Reglages(FluxReglages& flux, TypeParametresEtablissementEntete& v) const override;
  void Section(FluxParametres& flux, TypeParametresEtablissementEntete& v) const override;
};
