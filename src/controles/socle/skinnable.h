#pragma once

#include <QWidget>
#include <functional>

class TQobsSkinData;

using TEventInitSkinData = std::function<void(TQobsSkinData&)>;

// Binds a control to skin data. A window is given its data; the controls below it find it when they are first shown or
// change parent. Binding gives the control the palette of the data's colour set.
class TQoCustomSkinnable : private QObject {
 public:
  // `appliquer` is the control's own reaction; it comes before OnInitialiseSkinData.
  explicit TQoCustomSkinnable(QWidget& controle, TEventInitSkinData appliquer = {});

  TQobsSkinData* GetQoSkinData() const { return FQoSkinData; }
  // Also reaches the descendants that have none; null unbinds them all.
  virtual void SetQoSkinData(TQobsSkinData* skinData);
  virtual void ResetSkinData(bool traiteControleFils);
  bool IsInitialized() const { return FQoSkinData != nullptr; }
  bool Init();  // with the data of the nearest ancestor that has some; false when none has
  void InitSiNecessaire();
  void Rafraichir();  // the data have another colour set

  TEventInitSkinData OnInitialiseSkinData;
  bool UseSkinFont = true;

 protected:
  void Lier(TQobsSkinData* skinData, bool transmettre);

 private:
  bool eventFilter(QObject* objet, QEvent* evenement) override;

  QWidget& FControl;
  TEventInitSkinData FAppliquer;
  TQobsSkinData* FQoSkinData = nullptr;  // the skin service's
};

// The binding of fields and buttons: it tells of the same data again, and never unbinds a descendant.
class TQoBSCustomSkinnable : public TQoCustomSkinnable {
 public:
  using TQoCustomSkinnable::TQoCustomSkinnable;
  void SetQoSkinData(TQobsSkinData* skinData) override;
  void ResetSkinData(bool) override { Lier(nullptr, false); }
};

class ISkinnable {
 public:
  virtual TQoCustomSkinnable& QoSkinInformations() = 0;

 protected:
  ~ISkinnable() = default;
};

// Makes a class of controls skinnable: `class TQoSkinMemo : public AvecSkin<QPlainTextEdit>`.
template <typename Base, typename Liaison = TQoCustomSkinnable>
class AvecSkin : public Base, public ISkinnable {
 public:
  using Base::Base;
  TQoCustomSkinnable& QoSkinInformations() final { return FQoSkinnable; }
  TQobsSkinData* SkinData() const { return FQoSkinnable.GetQoSkinData(); }  // null until bound

 protected:
  virtual void AppliquerSkin(TQobsSkinData&) {}  // for what the palette does not carry

 private:
  Liaison FQoSkinnable{*this, [this](TQobsSkinData& skinData) { AppliquerSkin(skinData); }};
};
template <typename Base>
using ChampAvecSkin = AvecSkin<Base, TQoBSCustomSkinnable>;

class TOutilSkinnable {
 public:
  TOutilSkinnable() = delete;

  // Null when there are none.
  static TQobsSkinData* ChercherSkinData(QWidget& controle);  // its own, else those of an ancestor
  static TQobsSkinData* ChercherSkinDataParent(const QWidget& controle);
  static void TransmettreSkinData(const QWidget& controle, TQobsSkinData* skinData);
  static void RafraichirControlesDe(const TQobsSkinData& skinData);
};
