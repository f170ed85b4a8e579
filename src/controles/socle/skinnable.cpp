/*
 * Binds controls to skin data and carries that binding through the widget tree. Lier does the
 * work: it stores the data, sets the palette, passes the data down, then runs the handlers. An
 * unbound control looks upwards for data when Qt polishes it or changes its parent, and
 * TransmettreSkinData goes downwards from a control that has just been bound.
 */
#include "controles/socle/skinnable.h"

#include <QApplication>
#include <QEvent>

#include "controles/peau/skin_data.h"
#include "controles/peau/style.h"
#include "controles/socle/conversions.h"
#include "controles/socle/evenement.h"
#include "controles/socle/parente.h"

TQoCustomSkinnable::TQoCustomSkinnable(QWidget& controle, TEventInitSkinData appliquer)
    : FControl(controle), FAppliquer(std::move(appliquer)) {
  controle.installEventFilter(this);
}

void TQoCustomSkinnable::SetQoSkinData(TQobsSkinData* skinData) {
  // The same data again runs no handler; Rafraichir is the way to run them anew.
  if (skinData != FQoSkinData) Lier(skinData, true);
}

void TQoCustomSkinnable::ResetSkinData(bool traiteControleFils) {
  traiteControleFils ? SetQoSkinData(nullptr) : Lier(nullptr, false);
}

bool TQoCustomSkinnable::Init() {
  TQobsSkinData* skinData = TOutilSkinnable::ChercherSkinDataParent(FControl);
  if (skinData) SetQoSkinData(skinData);
  return skinData != nullptr;
}

void TQoCustomSkinnable::InitSiNecessaire() {
  if (!IsInitialized()) Init();
}

void TQoCustomSkinnable::Rafraichir() { Lier(FQoSkinData, false); }

void TQoCustomSkinnable::Lier(TQobsSkinData* skinData, bool transmettre) {
  FQoSkinData = skinData;
  if (skinData) SetPalette(FControl, PaletteDe(skinData->GetSkinJeuxCouleurs()));
  // Descendants are bound before the handlers run, so a handler already finds them with their
  // data. Null is passed on too, but runs no handler.
  if (transmettre) TOutilSkinnable::TransmettreSkinData(FControl, skinData);
  if (!skinData) return;
  Declencher(FAppliquer, *skinData);
  Declencher(OnInitialiseSkinData, *skinData);
}

bool TQoCustomSkinnable::eventFilter(QObject*, QEvent* evenement) {
  if (evenement->type() == QEvent::Polish || evenement->type() == QEvent::ParentChange) InitSiNecessaire();
  // The event is only observed: false lets it go on to the control.
  return false;
}

void TQoBSCustomSkinnable::SetQoSkinData(TQobsSkinData* skinData) {
  // The handlers run even for the same data, but only new data that is not null goes down.
  Lier(skinData, skinData && skinData != GetQoSkinData());
}

TQobsSkinData* TOutilSkinnable::ChercherSkinData(QWidget& controle) {
  auto* skinnable = dynamic_cast<ISkinnable*>(&controle);
  TQobsSkinData* siennes = skinnable ? skinnable->QoSkinInformations().GetQoSkinData() : nullptr;
  return siennes ? siennes : ChercherSkinDataParent(controle);
}

// Beyond the window too: a drop-down looks like the field that opens it.
TQobsSkinData* TOutilSkinnable::ChercherSkinDataParent(const QWidget& controle) {
  return controle.parentWidget() ? ChercherSkinData(*controle.parentWidget()) : nullptr;
}

void TOutilSkinnable::TransmettreSkinData(const QWidget& controle, TQobsSkinData* skinData) {
  PourLesPremiersDescendants<ISkinnable>(controle, [&](ISkinnable& enfant) {
    TQoCustomSkinnable& liaison = enfant.QoSkinInformations();
    // A descendant that has data keeps it, and the walk does not look below it. One that is bound
    // here passes the data on itself.
    if (!skinData || !liaison.IsInitialized()) liaison.SetQoSkinData(skinData);
  });
}

void TOutilSkinnable::RafraichirControlesDe(const TQobsSkinData& skinData) {
  for (QWidget* controle : QApplication::allWidgets()) {
    auto* skinnable = dynamic_cast<ISkinnable*>(controle);
    if (skinnable && skinnable->QoSkinInformations().GetQoSkinData() == &skinData) {
      // Nothing is passed down, because the loop reaches the descendants by itself.
      skinnable->QoSkinInformations().Rafraichir();
    }
  }
}
