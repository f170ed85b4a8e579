#pragma once

#include <chrono>
#include <functional>
#include <string>

#include "controles/champs/bouton.h"
#include "fondation/resultats/resultat.h"

// Errors, information and help always have the one button Fermer.
enum class GenreMessageSkinne : std::uint8_t { Erreur = 0, Confirmation = 1, Autre = 2, Information = 3, Aide = 4 };

// To be added up. mbOK is Valider beside mbCancel alone, else Fermer.
inline constexpr int mbYes = 1, mbNo = 2, mbCancel = 4, mbOK = 8, mbRetry = 16, mbYesToAll = 64, mbNoToAll = 128;

struct MessageSkinne {
  std::string Texte;
  std::string Titre;
  GenreMessageSkinne Type = GenreMessageSkinne::Information;
  int Boutons = mbOK;
  QWidget* Controle = nullptr;  // shown in place of the texts, then given back to its parent
  bool Afficher = true;         // false: nothing is shown, and the answer is yes
  bool Traiter = true;          // false: an error or an information waits until the caller has returned to the loop
};

// Shows the message and answers its button. An error or an information waits while another message is on the screen:
// the answer is then mrNone, at once. Not from a request or an order, which would wait for the user: defer it.
//
//   AfficherMessageSkinne({.Texte = "Arrêter ?", .Type = Confirmation, .Boutons = mbYes | mbNo}) == mrYes
TModalResult AfficherMessageSkinne(const MessageSkinne& message);
void AfficherMessageSkinneAvecDelai(const MessageSkinne& message, std::chrono::milliseconds delai);  // closes by itself

// The two above call these, which a program may replace.
TModalResult AfficherMessageSkinneParDefaut(const MessageSkinne& message);
void AfficherMessageSkinneAvecDelaiParDefaut(const MessageSkinne& message, std::chrono::milliseconds delai);
inline auto* ProcAfficherMessageSkinne = AfficherMessageSkinneParDefaut;
inline auto* ProcAfficherMessageSkinneAvecDelai = AfficherMessageSkinneAvecDelaiParDefaut;

TModalResult AfficherResultat(const IResultat& resultat, std::string titre,
                              bool ignorerAnnulation = true);  // null: nothing
std::string TexteCompletResultat(const IResultat& resultat);   // with those of its descendants
