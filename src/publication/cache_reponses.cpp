#include "publication/cache_reponses.h"

#include "domaine/base_xi.h"
#include "domaine/tables.h"

namespace {

// Beside its text an answer keeps its coded form and the deflated one, neither of them larger.
std::size_t TailleEntree(const std::string& cle, const std::string& texte) {
  constexpr std::size_t kTailleFixe = 512;
  return kTailleFixe + cle.size() + 3 * texte.size();
}

std::uint64_t SommeRevisions(const auto&... tables) { return (std::uint64_t{0} + ... + tables.Revision()); }

}  // namespace

std::shared_ptr<const ReponseCommune> CacheReponses::Trouver(const std::string& cle, TypeRevisions depend) const {
  const auto entree = FEntrees.find(cle);
  if (entree == FEntrees.end() || entree->second.revision != Revision(depend)) return nullptr;
  return entree->second.reponse;
}

std::shared_ptr<const ReponseCommune> CacheReponses::Garder(const std::string& cle, TypeRevisions depend,
                                                            std::string texte) {
  const std::size_t taille = TailleEntree(cle, texte);
  if (taille > kTailleMaxEntree) return std::make_shared<const ReponseCommune>(std::move(texte));
  if (FTaille + taille > kTailleMax) Vider();
  FTaille += taille;
  texte.shrink_to_fit();
  const auto reponse = std::make_shared<const ReponseCommune>(std::move(texte));
  FEntrees.insert_or_assign(cle, Entree{Revision(depend), reponse});
  return reponse;
}

void CacheReponses::Vider() {
  FEntrees.clear();
  FTaille = 0;
}

// Revisions only grow: their sum is the same as long as each one is.
std::uint64_t CacheReponses::Revision(TypeRevisions depend) const {
  std::uint64_t parametres = SommeRevisions(FBase.PublicationSurInternet, FBase.Famille, FBase.JourFerie);
  const std::uint64_t emploiDuTemps =
      SommeRevisions(FBase.Cours, FBase.RelationCours, FBase.RelationParenteCours, FBase.MemoCours,
                     FBase.DisponibiliteCours, FBase.DisponibiliteRessource);
  const std::uint64_t noms = SommeRevisions(FBase.Ressource, FBase.LibelleClasse, FBase.Partition,
                                            FBase.RelationRessourcePartition, FBase.Eleve);
  std::uint64_t autres = 0;
  for (const auto& table : FBase.Tables()) autres += table->Revision();
  autres -= parametres + noms + emploiDuTemps;
  for (const auto& ensemble : FBase.EnsemblesDeParametres()) parametres += ensemble->Revision();

  const auto selon = [&](TypeRevision partie, std::uint64_t revision) {
    return depend.Contient(partie) ? revision : 0;
  };
  return selon(TypeRevision::Parametres, parametres) + selon(TypeRevision::Noms, noms) +
         selon(TypeRevision::EmploiDuTemps, emploiDuTemps) + selon(TypeRevision::Autres, autres);
}
