#include "publication/cache_reponses.h"

#include <algorithm>

#include "domaine/base_xi.h"

namespace {

// Visitors choose what they ask for: together the answers never take more than this.
constexpr std::size_t kTailleCacheReponses = 64 << 20;

constexpr std::string_view kTablesParametres[] = {"TXiPublicationSurInternet", "TXiFamille", "TXiJourFerie"};
constexpr std::string_view kTablesEmploiDuTemps[] = {
    "TXiCours",     "TXiRelationCours",      "TXiRelationParenteCours",
    "TXiMemoCours", "TXiDisponibiliteCours", "TXiDisponibiliteRessource"};

TypeRevision RevisionDeTable(const TXiClientServeur_& table) {
  const std::string_view classe = table.NomClasse();
  if (std::ranges::find(kTablesParametres, classe) != std::end(kTablesParametres)) return TypeRevision::Parametres;
  const bool emploiDuTemps = std::ranges::find(kTablesEmploiDuTemps, classe) != std::end(kTablesEmploiDuTemps);
  return emploiDuTemps ? TypeRevision::EmploiDuTemps : TypeRevision::Autres;
}

}  // namespace

std::shared_ptr<const ReponseCommune> CacheReponses::Trouver(const std::string& cle, TypeRevisions depend) const {
  const auto entree = FEntrees.find(cle);
  if (entree == FEntrees.end() || entree->second.revision != Revision(depend)) return nullptr;
  return entree->second.reponse;
}

std::shared_ptr<const ReponseCommune> CacheReponses::Garder(const std::string& cle, TypeRevisions depend,
                                                            std::string texte) {
  const std::size_t taille = cle.size() + texte.size();
  if (FTaille + taille > kTailleCacheReponses) Vider();
  FTaille += taille;
  const auto reponse = std::make_shared<const ReponseCommune>(ReponseCommune{std::move(texte), nullptr});
  FEntrees.insert_or_assign(cle, Entree{Revision(depend), reponse});
  return reponse;
}

void CacheReponses::Vider() {
  FEntrees.clear();
  FTaille = 0;
}

// Revisions only grow: their sum is the same as long as each one is.
std::uint64_t CacheReponses::Revision(TypeRevisions depend) const {
  std::uint64_t revision = 0;
  for (const auto& table : FBase.Tables()) {
    if (depend.Contient(RevisionDeTable(*table))) revision += table->Revision();
  }
  if (depend.Contient(TypeRevision::Parametres)) {
    for (const auto& ensemble : FBase.EnsemblesDeParametres()) revision += ensemble->Revision();
  }
  return revision;
}
