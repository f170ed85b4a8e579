#include "regles/verification/verification.h"

#include <cstring>

#include "domaine/base_xi.h"
#include "regles/cours/parente.h"
#include "regles/occupation/semaines_libres.h"
#include "regles/verification/tests_base.h"
#include "regles/verification/tests_cours.h"

namespace {

enum class Familles { Toujours, ParLePere };

void TesterCours(const TBaseXiCX& base, Cardinal cours, Familles familles, Anomalies& anomalies) {
  if (!base.Cours.EstPersistanceBase(cours)) return;
  for (const EtapeDeTestCours& etape : kEtapesDeTestCours) {
    const Cardinal sujet = etape.Sujet(base, cours);
    if (sujet == cours || familles == Familles::Toujours) etape.Tester(base, sujet, anomalies);
  }
}

void TesterSuperpositions(const TBaseXiCX& base, const TCardinalDynArray& tous, Anomalies& anomalies) {
  Agendas agendas(base);
  for (const Cardinal cours : tous) {
    if (base.Cours.EstPere(cours)) continue;
    TesterSuperpositionInterne(base, cours, anomalies);
    TesterSuperposition(base, agendas, cours, anomalies);
  }
}

// Where files hold each one.
template <typename Infos, typename Copier>
void ParcourirInfos(Infos& infos, Copier copier) {
  copier(0, infos.DerniereVerification.jours);
  copier(8, infos.DerniereReparation.jours);
  copier(16, infos.NombreCours);
  copier(18, infos.NombreRessources);
}

}  // namespace

Anomalies AnomaliesDuCours(const TBaseXiCX& base, Cardinal cours) {
  Anomalies anomalies;
  TesterCours(base, cours, Familles::Toujours, anomalies);
  TesterSuperpositions(base, FilsOuCoursSeul(base, cours), anomalies);
  return anomalies;
}

Anomalies AnomaliesDeLaBase(const TBaseXiCX& base, TypeGenreVerification genre) {
  Anomalies anomalies;
  const auto continuer = [&] { return genre != TypeGenreVerification::AvecArret || anomalies.empty(); };
  TesterDisponibilites(base, remede::Disponibilites::DeCours, anomalies);
  if (continuer()) TesterDisponibilites(base, remede::Disponibilites::DeRessources, anomalies);
  for (const Cardinal cours : base.Cours.Numeros()) {
    if (continuer()) TesterCours(base, cours, Familles::ParLePere, anomalies);
  }
  if (continuer()) TesterRelationsRessources(base, anomalies);
  if (continuer()) {
    TesterIdentitesRessources(base, anomalies);
    TesterRessources(base, anomalies);
  }
  if (continuer()) TesterLiensPartie(base, anomalies);
  if (continuer()) TesterSuperpositions(base, base.Cours.NumerosArticles(), anomalies);
  return anomalies;
}

TypeEtatVerifications EcrireInfosVerifications(const TypeInfosVerifications& infos) {
  TypeEtatVerifications etat{};
  ParcourirInfos(infos,
                 [&](std::size_t position, const auto& champ) { std::memcpy(&etat[position], &champ, sizeof champ); });
  return etat;
}

TypeInfosVerifications LireInfosVerifications(const TypeEtatVerifications& etat) {
  TypeInfosVerifications infos;
  ParcourirInfos(infos, [&](std::size_t position, auto& champ) { std::memcpy(&champ, &etat[position], sizeof champ); });
  return infos;
}
