#pragma once

#include <optional>

#include "application/journaux/journal_evenements.h"

class TXiFichierExterne;

// A kind of line of the cache's journal.
struct EvenementCache {
  static constexpr std::string_view kAnalyse = "Analyse", kTacheDeFond = "TacheDeFond";

  std::string_view Categorie;
  const Texte& Priorite;
  std::string_view Description;
  Cardinal Niveau;
};

// What the cache of external files does, for who asks for it in the registry. Closed, it writes nothing.
class JournalCache {
 public:
  explicit JournalCache(const TXiFichierExterne& fichiers) : FFichiers(fichiers) {}

  // `niveaux`: "Analyse=2,TacheDeFond=1". Without any above 0 it is closed.
  void Ouvrir(const std::filesystem::path& dossier, std::string_view niveaux);
  const TJournalEvenementsHTML* Ouvert() const { return FJournal ? &*FJournal : nullptr; }

  void Ecrire(const EvenementCache& evenement, std::string_view details);
  // The path of the file, then " - " and what follows, if anything does.
  void Ecrire(const EvenementCache& evenement, Cardinal fichier, std::string_view suite = {});

 private:
  const TXiFichierExterne& FFichiers;
  std::optional<TJournalEvenementsHTML> FJournal;
};
