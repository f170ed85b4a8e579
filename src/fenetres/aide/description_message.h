#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "controles/boites/boite_de_dialogue.h"

class Archive;

// Where a formatted message is shown: bare, in a dialog box, as an information, as a question, on a help sheet.
enum class TQoTypeEditeur : std::uint8_t { QoAucun, QoBoite, QoInformation, QoConfirmation, QoAide };

struct TEditeurPossible {
  bool Possible = false;
  TQoBDBoutons Boutons;
  bool operator==(const TEditeurPossible&) const = default;
};

// The margins of a rich text, in pixels.
struct TEnteteTexteRiche {
  int Gauche = 0, Haut = 0, Droite = 0, Bas = 0;
  bool operator==(const TEnteteTexteRiche&) const = default;
};

// A formatted message as it is stored; documents/messages_formates.md tells its XML.
struct DescriptionMessage {
  using enum TQoBDBouton;

  TEnteteTexteRiche Header;
  std::string TexteRiche;  // HTML
  std::string Titre;
  int LargeurEditeur = 0, HauteurEditeur = 0;  // 0: as its window comes
  std::array<TEditeurPossible, kNombreValeurs<TQoTypeEditeur>> TypesPossibles{
      {{}, {false, {QoBFermer}}, {false, {QoBFermer}}, {false, {QoBCancel, QoBOK}}, {true, {QoBFermer}}}};
  TQoTypeEditeur TypeCourant = TQoTypeEditeur::QoAide;

  // Both throw EReadError. What a description leaves out keeps the value above.
  static DescriptionMessage Lire(std::string_view xml);
  static DescriptionMessage Charger(const Archive& module, const std::string& identifiant);
  std::string Ecrire() const;

  bool operator==(const DescriptionMessage&) const = default;
};
