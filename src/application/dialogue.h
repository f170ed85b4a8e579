#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>

#include "application/progression.h"

// How the program speaks to whoever sits before it. The titles say who speaks.
class IDialogue {
 public:
  virtual ~IDialogue() = default;
  virtual void Afficher(std::string_view titre, std::string_view message) = 0;  // waits until it has been read
  virtual bool Confirmer(std::string_view titre, std::string_view question) = 0;
  // Shows the text as long as the treatment lasts.
  virtual void FairePatienter(std::string_view titre, std::string_view texte,
                              const std::function<void()>& traitement) = 0;
  virtual void Informer(std::string_view titre, std::string_view texte) = 0;  // what the program does now

  // A report that may be long, and that can be copied.
  virtual void AfficherMessage(std::string_view titre, std::string_view message) { Afficher(titre, message); }
  // A notice that goes by itself.
  virtual void AfficherAvecDelai(std::string_view titre, std::string_view message, std::chrono::milliseconds) {
    Afficher(titre, message);
  }
  // Shown as long as it is held; null when nobody would see it.
  virtual std::shared_ptr<IProgression> CreerProgression() { return nullptr; }
  // `filtre` is like "Bases (*.cmx)|*.cmx". Nothing when nobody chooses one.
  virtual std::optional<std::filesystem::path> ChoisirFichierPourSauvegarde(
      std::string_view /*titre*/, const std::filesystem::path& /*proposition*/, std::string_view /*filtre*/) {
    return {};
  }
};

// Nobody sits there: what would be shown goes to the error output, questions are answered no, nothing waits.
class TDialogueSansFenetre : public IDialogue {
 public:
  void Afficher(std::string_view titre, std::string_view message) override;
  bool Confirmer(std::string_view titre, std::string_view question) override;
  void FairePatienter(std::string_view titre, std::string_view texte, const std::function<void()>& traitement) override;
  void Informer(std::string_view titre, std::string_view texte) override;
};
