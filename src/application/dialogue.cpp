#include "application/dialogue.h"

#include "application/journaux/journal_evenements.h"

void TDialogueSansFenetre::Afficher(std::string_view titre, std::string_view message) {
  TJournalEvenementsSysteme().AjoutEvenement(titre, RS_PrioriteErreur(), message, "");
}

bool TDialogueSansFenetre::Confirmer(std::string_view titre, std::string_view question) {
  TJournalEvenementsSysteme().AjoutEvenement(titre, RS_PrioriteWarning(), question, "réponse : non");
  return false;
}

void TDialogueSansFenetre::FairePatienter(std::string_view titre, std::string_view texte,
                                          const std::function<void()>& traitement) {
  Informer(titre, texte);
  traitement();
}

void TDialogueSansFenetre::Informer(std::string_view titre, std::string_view texte) {
  TJournalEvenementsSysteme().AjoutEvenement(titre, RS_PrioriteInfo(), texte, "");
}
