#pragma once

#include <chrono>
#include <memory>
#include <set>
#include <string>

#include "application/dialogue.h"

// How the program speaks on a desktop. All that it tells also goes to the system's journal.
class TDialogueAvecFenetres : public TDialogueSansFenetre {
 public:
  // Waits for the user only outside the loop, when the program starts or ends. Inside, the caller may be a visitor's
  // request: the box comes once it has returned, and only once for a message that is repeated meanwhile.
  void Afficher(std::string_view titre, std::string_view message) override;
  void AfficherMessage(std::string_view titre, std::string_view message) override;
  void AfficherAvecDelai(std::string_view titre, std::string_view message, std::chrono::milliseconds delai) override;
  std::shared_ptr<IProgression> CreerProgression() override;  // a treatment that is over in a moment shows none
  std::optional<std::filesystem::path> ChoisirFichierPourSauvegarde(std::string_view titre,
                                                                    const std::filesystem::path& proposition,
                                                                    std::string_view filtre) override;
  bool Confirmer(std::string_view titre, std::string_view question) override;
  void FairePatienter(std::string_view titre, std::string_view texte, const std::function<void()>& traitement) override;
  void Informer(std::string_view titre, std::string_view texte) override;

  std::function<void(std::string_view texte)> SurInformation;  // for the status line

 private:
  void Dire(std::string_view titre, std::string_view message, std::function<void()> montrer);

  // Shared with the boxes that wait, which may outlive this.
  std::shared_ptr<std::set<std::string>> FNonLus = std::make_shared<std::set<std::string>>();
};
