#pragma once

#include <QPainterPath>
#include <QWidget>
#include <memory>
#include <string>

#include "controles/socle/conversions.h"

struct ModeleFantome {  // what it takes from its list
  bool SurQoSkinListe;
  TFont Police;
  QSize Cellule;
};

// What floats beside the pointer over a list: the row that is dragged, or the hint of a title.
class TFantome : public QWidget {
 public:
  static std::unique_ptr<TFantome> CreerFantomeDeplacement(const ModeleFantome& modele, bool suppression);
  static std::unique_ptr<TFantome> CreerFantomeHint(const ModeleFantome& modele, bool bottomFixe);
  static std::unique_ptr<TFantome> CreerFantomeHintDiffere(const ModeleFantome& modele);

  const std::string& GetCaption() const { return FCaption; }
  void SetCaption(std::string texte);  // it takes the size of that text
  TColor GetColor() const { return FColor; }
  void SetCouleurs(TColor fond, TColor forme);
  bool InverserBulle() const { return FInverserBulle; }  // it lies left of its point

  void PlacerFantome(QPoint ecran, bool ajuster);
  void PlacerFantomeLigne(QPoint ecran, QPoint pointTest, QSize liste);  // yellow inside the list, red outside
  static int LargeurTexteMultiligne(const TFont& police, std::string_view texte);

 protected:
  void paintEvent(QPaintEvent* evenement) override;

 private:
  enum class Genre : std::uint8_t { Deplacement, PourKrTHint, PourHint };
  TFantome(const ModeleFantome& modele, Genre genre);

  int Pointe() const;
  QPainterPath CalculerRegionFantome() const;

  const Genre FGenre;
  const bool FSurQoSkinListe;
  TFont FFont;
  TColor FColor = clWhite;
  std::string FCaption;
  bool FInverserBulle = false;
  bool FBottomFixe = false;
};
