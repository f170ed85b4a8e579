#pragma once

#include <cstdint>
#include <string>

#include "controles/boites/messages.h"
#include "fenetres/aide/description_message.h"

class QTextEdit;

enum class TQoModeEditeur : std::uint8_t { QoMVisualisation, QoMConception };

// A rich text, to be read or to be written.
class TQoSkinCadreEditeur : public TQoSkinFrame {
 public:
  explicit TQoSkinCadreEditeur(QWidget* parent = nullptr);

  QTextEdit* const Editeur;

  const TEnteteTexteRiche& GetHeader() const { return FHeader; }
  void SetHeader(const TEnteteTexteRiche& entete);
  std::string GetRTFText() const;  // HTML; the very text that was given, as long as nobody has changed it
  void SetRTFText(std::string texte);
  TQoModeEditeur GetMode() const;
  void SetMode(TQoModeEditeur mode);
  void SetTypeEditeur(TQoTypeEditeur type);  // a message has a white page of its own; elsewhere the text is framed

 private:
  TEnteteTexteRiche FHeader;
  std::string FTexteDonne;
};

// A help sheet with such a text.
class TQoMrFicheEditeur : public TQoMrFiche {
 public:
  TQoMrFicheEditeur(QWidget* proprietaire, TQoModeEditeur mode, TQobsSkinData* skinData);
  void SetMode(TQoModeEditeur mode) { static_cast<TQoSkinCadreEditeur*>(Cadre())->SetMode(mode); }
};
