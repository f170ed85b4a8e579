#pragma once

#include <QWidget>
#include <functional>

#include "controles/socle/skinnable.h"

// A group of controls that any window can hold. A class of frames makes them in its constructor and gives itself its
// size, which a box then takes.
class TQoCustomFrame : public QWidget {
 public:
  explicit TQoCustomFrame(QWidget* parent = nullptr) : QWidget(parent) { resize(320, 240); }
};

class TQoFrame : public TQoCustomFrame {
 public:
  using TQoCustomFrame::TQoCustomFrame;
};

class TQoSkinFrame : public AvecSkin<TQoFrame> {
 public:
  explicit TQoSkinFrame(QWidget* parent = nullptr, TQobsSkinData* skinData = nullptr) : AvecSkin(parent) {
    QoSkinInformations().SetQoSkinData(skinData);
  }
};

// Makes a frame, which its parent owns: ClasseDeCadre<TQoFrame>.
using TQoCustomFrameClass = std::function<TQoFrame*(QWidget* parent)>;
template <typename Cadre>
TQoFrame* ClasseDeCadre(QWidget* parent) {
  return new Cadre(parent);
}
