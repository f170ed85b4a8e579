#pragma once

#include <QImage>
#include <array>
#include <deque>
#include <string>

#include "controles/socle/conversions.h"

enum class EnumModeleFont : std::uint8_t {
  MF_RADIO,
  MF_CHECKBOX,
  MF_PUCETITRE,
  MF_PANELTITRE,
  MF_GROUPBOX,
  MF_PANELTITRESECONDAIRE,
  MF_PANELTITREDESACTIVE,
};

// MICC_REFERENCE tints untouched copies; without it the pictures pass from each set to the next.
enum class EnumModeImageChangementCouleur : std::uint8_t { MICC_VOLEE, MICC_REFERENCE, MICC_STORE };
using EnumModesImageChangementCouleur = EnsembleDe<EnumModeImageChangementCouleur>;

inline const TJeuxCouleurs& JeuDeDessin() { return kJeuxCouleurs[3]; }  // in which the program's pictures are drawn
std::string CleJeuxCouleurs(const TJeuxCouleurs& jeu);                  // equal for equal colours, whatever the name

// What skinned controls draw themselves from: a colour set, fonts, and pictures that follow the set.
class TQobsSkinData {
 public:
  TQobsSkinData();

  const TJeuxCouleurs& GetSkinJeuxCouleurs() const { return FSkinJeuxCouleurs; }
  // The first set tints nothing: it is taken as the one that the pictures are drawn in. Bound controls follow.
  void SetSkinJeuxCouleurs(const TJeuxCouleurs& jeu);
  EnumModesImageChangementCouleur ModeGestionImage{EnumModeImageChangementCouleur::MICC_REFERENCE};

  TFont& GetFont(EnumModeleFont modele) { return FListFont[static_cast<std::size_t>(modele)]; }

  // With `changeCouleur` it is tinted from `source` to the current set.
  void AddImageASkinnee(QImage image, std::string nom, bool changeCouleur, const TJeuxCouleurs& source = JeuDeDessin());
  const QImage* GetImageSkinnee(std::string_view nom) const;  // null when there is none
  void RechargerImagesASkinnees();
  void ChangeCouleurImagesSkinnes(const TJeuxCouleurs& source = JeuDeDessin());

  // To the current set when `destination` is null. False for an empty picture.
  bool ChangeCouleurBitmap(QImage& image, const TJeuxCouleurs& source, const TJeuxCouleurs* destination = nullptr,
                           bool seulementCouleursDuJeu = false) const;
  static bool ChangeCouleurBitmap(QImage& image, TColor source, TColor destination, bool seulementCetteCouleur = false);

 private:
  struct ImageSkinnee {
    std::string nom;
    QImage image;
    QImage reference;
  };

  TJeuxCouleurs FSkinJeuxCouleurs{};
  TJeuxCouleurs FSkinJeuxCouleursReference{};
  std::array<TFont, kNombreValeurs<EnumModeleFont>> FListFont;
  std::deque<ImageSkinnee> FListeBitmapSkinnes;
};
