/*
 * Writes the cache's events to a journal that is kept only if some category has a level above 0.
 * Ouvrir reads the levels from a text and so decides whether FJournal holds a value; both forms of
 * Ecrire return at once when it does not.
 */
#include "web/documents/journal_cache.h"

#include <fmt/format.h>

#include "domaine/documents/fichier_externe.h"
#include "plateforme/textes.h"
#include "regles/web/http_chaine.h"

namespace {

// The first entry that matches counts. In "Analyse=2, TacheDeFond=1" the comma and the blank each
// end an element, so an empty one lies between them and is passed over.
Cardinal NiveauDemande(std::string_view niveaux, std::string_view categorie) {
  while (!niveaux.empty()) {
    std::string_view element = niveaux.substr(0, niveaux.find_first_of(", "));
    // The last element has no separator behind it; without the minimum, one character too many
    // would be removed.
    niveaux.remove_prefix(std::min(element.size() + 1, niveaux.size()));
    if (!EgauxSansCasseAscii(THttpChaine::DecodageInformation(element, "="), categorie)) continue;
    Cardinal niveau = 0;
    THttpChaine::DecoderCardinal(element, "", niveau);
    return niveau;
  }
  return 0;
}

}  // namespace

void JournalCache::Ouvrir(const std::filesystem::path& dossier, std::string_view niveaux) {
  FJournal.emplace(dossier, "JournalCache");
  bool demande = false;
  for (const std::string_view categorie : {EvenementCache::kAnalyse, EvenementCache::kTacheDeFond}) {
    const Cardinal niveau = NiveauDemande(niveaux, categorie);
    demande |= niveau > 0;
    FJournal->AjoutCategorie(categorie, {.nom = std::string(categorie),
                                         .description = std::string(categorie),
                                         .obligatoire = false,
                                         .niveauActivationMax = 2,
                                         .niveauActivation = niveau});
  }
  if (!demande) FJournal.reset();
}

void JournalCache::Ecrire(const EvenementCache& evenement, std::string_view details) {
  if (!FJournal) return;
  FJournal->AjoutEvenement(evenement.Categorie, evenement.Priorite(), evenement.Description, details, evenement.Niveau);
}

void JournalCache::Ecrire(const EvenementCache& evenement, Cardinal fichier, std::string_view suite) {
  // Tested here too, so that no path is composed for a closed journal.
  if (!FJournal) return;
  const std::string chemin = FFichiers.CheminRelatif(fichier, TXiFichierExterne::TypeRepertoireGenre::Avec);
  Ecrire(evenement, suite.empty() ? chemin : fmt::format("{} - {}", chemin, suite));
}
