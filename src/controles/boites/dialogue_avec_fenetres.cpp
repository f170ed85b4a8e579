#include "controles/boites/dialogue_avec_fenetres.h"

#include <QScopeGuard>

#include "controles/boites/message_skinne.h"
#include "controles/boites/messages.h"
#include "controles/boites/patience.h"
#include "controles/socle/bureau.h"

void TDialogueAvecFenetres::Afficher(std::string_view titre, std::string_view message) {
  AfficherAvecDelai(titre, message, {});
}

void TDialogueAvecFenetres::AfficherAvecDelai(std::string_view titre, std::string_view message,
                                              std::chrono::milliseconds delai) {
  TDialogueSansFenetre::Afficher(titre, message);
  const MessageSkinne boite{std::string(message), std::string(titre), GenreMessageSkinne::Erreur};
  if (Bureau::Courant().GetBoucle().Profondeur() == 0) return AfficherMessageSkinneAvecDelai(boite, delai);
  const std::string cle = boite.Titre + '\n' + boite.Texte;
  if (!FNonLus->insert(cle).second) return;
  TQoCustomMessage::Empiler([boite, delai, cle, nonLus = FNonLus] {
    const auto lu = qScopeGuard([&] { nonLus->erase(cle); });
    AfficherMessageSkinneAvecDelai(boite, delai);
  });
}

bool TDialogueAvecFenetres::Confirmer(std::string_view titre, std::string_view question) {
  return AfficherMessageSkinne(
             {std::string(question), std::string(titre), GenreMessageSkinne::Confirmation, mbYes | mbNo}) == mrYes;
}

void TDialogueAvecFenetres::FairePatienter(std::string_view titre, std::string_view texte,
                                           const std::function<void()>& traitement) {
  TDialogueSansFenetre::Informer(titre, texte);
  FairePatienterSkinne(texte, traitement);
}

void TDialogueAvecFenetres::Informer(std::string_view titre, std::string_view texte) {
  TDialogueSansFenetre::Informer(titre, texte);
  Declencher(SurInformation, texte);
}
