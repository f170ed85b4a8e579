#pragma once

#include <QPainterPath>
#include <QWidget>

#include "controles/socle/conversions.h"

enum class TCoinsArrondisKind : std::uint8_t { akHautGauche, akBasGauche, akHautDroit, akBasDroit };
using TCoinsArrondis = EnsembleDe<TCoinsArrondisKind>;
inline constexpr TCoinsArrondis kTousLesCoins{Cardinal{0b1111}};
inline constexpr TCoinsArrondis kCoinsMaison = kTousLesCoins - TCoinsArrondis{TCoinsArrondisKind::akHautGauche};

// A colour for each of the two states of a control, which is painted again when one changes.
class TQoCouleurActive {
 public:
  explicit TQoCouleurActive(QWidget* parent = nullptr) : FParent(parent) {}

  TColor GetCouleur(bool active) const { return active ? FCouleurActive : FCouleurInactive; }
  void SetCouleur(bool active, TColor couleur);

 private:
  QWidget* FParent;
  TColor FCouleurActive = clBlack;
  TColor FCouleurInactive = kJeuxCouleurs[0].CouleurMoyen1;
};

// The rounded corners and the border of a control. A window is cut to that shape; a child only paints it, which gives
// smooth edges. Radius and corners pass to the descendants that follow their parent, as a font does.
class TQoCustomArrondi : private QObject {
 public:
  explicit TQoCustomArrondi(QWidget& parent);

  int GetRayonCourbure() const { return FRayonCourbure.valeur; }
  void SetRayonCourbure(int rayon);  // another than the ancestor's ends following it
  bool GetParentRayonCourbure() const { return FRayonCourbure.suitParent; }
  void SetParentRayonCourbure(bool suivre);
  TCoinsArrondis GetCoinsArrondis() const { return FCoinsArrondis.valeur; }
  void SetCoinsArrondis(TCoinsArrondis coins);
  bool GetParentCoinsArrondis() const { return FCoinsArrondis.suitParent; }
  void SetParentCoinsArrondis(bool suivre);
  void Fixer(int rayon, TCoinsArrondis coins);  // both, whatever the ancestors have

  bool GetBordure() const { return FBordure; }
  void SetBordure(bool bordure);
  int GetLargeurBordure() const { return FLargeurBordure; }
  void SetLargeurBordure(int largeur);
  int Epaisseur() const { return FBordure ? FLargeurBordure : 0; }
  TQoCouleurActive CouleurBordure;

  // For the control's paint event: its background inside the border, and the border.
  void AppliquerArrondis(QPainter& peintre, const QBrush& fond = Qt::NoBrush) const;
  static QPainterPath CalculerRegion(const QRectF& rect, TCoinsArrondis coins, double rayon);
  static QRegion CalculerMasque(QSize taille, TCoinsArrondis coins, int rayon);  // the same in whole pixels

 private:
  template <typename T>
  struct Heritable {
    T valeur;
    bool suitParent = true;
  };
  template <typename T>
  void Changer(Heritable<T> TQoCustomArrondi::*propriete, T valeur);
  template <typename T>
  void Suivre(Heritable<T> TQoCustomArrondi::*propriete, bool suivre);
  void Actualiser();
  bool eventFilter(QObject* objet, QEvent* evenement) override;

  QWidget& FParent;
  Heritable<int> FRayonCourbure{8};
  Heritable<TCoinsArrondis> FCoinsArrondis{kCoinsMaison};
  bool FBordure = false;
  int FLargeurBordure = 2;
};

class IArrondi {
 public:
  virtual TQoCustomArrondi& Arrondi() = 0;

 protected:
  ~IArrondi() = default;
};

// Gives a class of controls its rounding: `class Bulle : public AvecArrondi<QWidget>`.
template <typename Base>
class AvecArrondi : public Base, public IArrondi {
 public:
  using Base::Base;
  TQoCustomArrondi& Arrondi() final { return FArrondi; }
  const TQoCustomArrondi& Arrondi() const { return FArrondi; }

 private:
  TQoCustomArrondi FArrondi{*this};
};
