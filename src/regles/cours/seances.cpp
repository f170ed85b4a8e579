/*
 * Groups sessions into series that share a public and, depending on the kind, a subject or
 * teachers, then counts, ranks and dates them. Serie turns a session into a key made of its
 * subject and those present that week, and Chercher runs only for a key not met before. Chercher
 * takes its candidates from CoursPossibles and keeps the weeks in which the attendance fits. Bilan
 * sums up the result. The caches are never emptied, so an object must not outlive a change in the
 * base.
 */
#include "regles/cours/seances.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/assistance.h"
#include "regles/cours/cours.h"
#include "regles/planning/calendrier.h"
#include "regles/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

bool ADesSeances(const TypeCours& cours) { return cours.EstPlace() && !cours.EstPere(); }

std::vector<Seance> SeancesDeLaSerie(const TBaseXiCX& base, Cardinal cours, Cardinal semaine,
                                     TypeNumeroOrdreSeance serie) {
  std::vector<Seance> seances;
  // The finder lives for this call only. To ask about many sessions, keep one SeriesDeSeances, so
  // that its caches are reused.
  SeriesDeSeances series(base, serie);
  for (const auto& membre : series.Serie(cours, semaine)) {
    for (const Cardinal autre : membre.Semaines) seances.push_back({membre.Numero, autre});
  }
  return seances;
}

}  // namespace

Assistance SeriesDeSeances::AssistanceDe(Cardinal cours) const {
  // Teachers belong to the key in every series but the one by public and subject, where sessions
  // given by different teachers must fall together.
  const bool avecProfesseurs = FGenreSerie != TNOS_FonctionDePublicMatiere;
  return {FBase, cours, avecProfesseurs ? kPublics | TypeListeGenreRessource{Professeur} : kPublics};
}

const std::vector<SeriesDeSeances::CoursDeSerie>& SeriesDeSeances::Serie(Cardinal cours, Cardinal semaine) {
  // The function returns a reference, so the empty answer needs an object that outlives the call.
  static const std::vector<CoursDeSerie> kAucune;
  const TypeCours* modele = FBase.Cours.TryGet(cours);
  if (!modele || FGenreSerie == TNOS_Sans) return kAucune;
  // The exchange records the new course and compares the former one in a single step, so
  // successive weeks of one course share an Assistance. FCours starts at 0, so the first course
  // with another number fills the optional before it is read below.
  if (std::exchange(FCours, cours) != cours) FAssistance = AssistanceDe(cours);
  // Those present are taken for this week alone, so one course can belong to different series in
  // different weeks. The map keeps its elements in place, so references returned earlier stay
  // valid when new series are added.
  const auto [serie, nouvelle] =
      FSeries.try_emplace({modele->NumeroMatiere, FAssistance->Presents(TypeDomaine::Semaine(semaine))});
  if (nouvelle) serie->second = Chercher(serie->first.first, serie->first.second);
  return serie->second;
}

std::vector<SeriesDeSeances::CoursDeSerie> SeriesDeSeances::Chercher(Cardinal matiere,
                                                                     const TCardinalDynArray& presents) {
  std::vector<CoursDeSerie> serie;
  const auto retenir = [&](Cardinal cours) {
    const TypeCours& article = FBase.Cours.Get(cours);
    if (!ADesSeances(article)) return;
    // A course may join for only part of its weeks: those in which the attendance matches
    // `presents`.
    const TypeDomaine semaines = article.DomaineCours & AssistanceDe(cours).SemainesDe(presents);
    if (!semaines.EstVide()) serie.push_back({cours, &article, semaines});
  };
  const bool memeMatiere = FGenreSerie != TNOS_FonctionDePublicEnseignant;
  // With nobody present there is no resource to start from, so every course of the subject is
  // tried, or every course of the base when the subject does not matter.
  if (presents.empty()) {
    std::ranges::for_each(
        memeMatiere ? FBase.Cours.NumerosArticlesDeMatiereNumero(matiere) : FBase.Cours.NumerosArticles(), retenir);
    return serie;
  }
  for (const CoursEtMatiere& possible : CoursPossibles(presents)) {
    if (!memeMatiere || possible.Matiere == matiere) retenir(possible.Cours);
  }
  return serie;
}

// The whole series is among the courses of anybody who is present, and those of his groups.
const std::vector<SeriesDeSeances::CoursEtMatiere>& SeriesDeSeances::CoursPossibles(const TCardinalDynArray& presents) {
  // The two comparisons are equal for a teacher when teachers are the shared side, and for anybody
  // else when the public is. The choice affects only how often the cache serves again, not the
  // result.
  const auto commun = std::ranges::find_if(presents, [&](Cardinal present) {
    return (FBase.Ressource.GenreRessourceNumero(present) == Professeur) == (FEnCommun == EnCommun::Professeur);
  });
  // front() needs a list that is not empty; Chercher deals with the empty one before it calls
  // this.
  const Cardinal ressource = commun == presents.end() ? presents.front() : *commun;
  const auto [entree, nouvelle] = FCoursParRessource.try_emplace(ressource);
  std::vector<CoursEtMatiere>& possibles = entree->second;
  if (!nouvelle) return possibles;
  TCardinalDynArray cours = TRequetesCours::NumerosCoursDeRessourceNumero(FBase, ressource);
  // A course may name a group instead of its members, so the courses of each group containing the
  // resource are added. One reached by both ways would appear twice.
  for (const Cardinal groupe : ListeRessourcesDeGenreContenantRessource(FBase, ressource, Groupe)) {
    std::ranges::copy(TRequetesCours::NumerosCoursDeRessourceNumero(FBase, groupe), std::back_inserter(cours));
  }
  // unique removes only neighbours that are equal, so the order must come first. It also gives the
  // series its order by course number.
  if (!std::ranges::is_sorted(cours)) std::ranges::sort(cours);
  cours.erase(std::unique(cours.begin(), cours.end()), cours.end());
  possibles.reserve(cours.size());
  for (const Cardinal numero : cours) possibles.push_back({numero, FBase.Cours.Get(numero).NumeroMatiere});
  return possibles;
}

BilanSeances SeriesDeSeances::Bilan(Cardinal cours, Cardinal semaine, TypeDomaine publication) {
  BilanSeances bilan;
  const TypeCours* seance = FBase.Cours.TryGet(cours);
  if (!seance || seance->Place >= FBase.ParametresTemps->NONPLACE) return bilan;
  // Week 1 has none before it, and an interval from 1 to 0 must not be requested.
  const TypeDomaine avant = semaine > 1 ? TypeDomaine::Intervalle(1, semaine - 1) : TypeDomaine();

  for (const auto& [numero, autre, toutes] : Serie(cours, semaine)) {
    const TypeDomaine semaines = toutes & publication;
    if (semaines.EstVide()) continue;
    const bool premiere = bilan.Nombre == 0;
    const TDateTime debut = DateDePlace(FBase, semaines.PremiereSemaine(), autre->Place);
    const TDateTime fin = DateDePlace(FBase, semaines.DerniereSemaine(), autre->Place);
    // The first course with published weeks sets both dates, as there is nothing to compare them
    // with yet; the others can only widen the span.
    bilan.DateDebut = premiere ? debut : std::min(bilan.DateDebut, debut);
    bilan.DateFin = premiere ? fin : std::max(bilan.DateFin, fin);
    // Within the week, sessions are ordered by place, then by course number, so two at the same
    // place still get different ranks. The session is not after itself, so it counts too.
    const bool pasApres = std::pair(autre->Place, autre->Ident) <= std::pair(seance->Place, seance->Ident);
    bilan.Nombre += semaines.NombreSemaines();
    // The rank adds the sessions of earlier weeks to those of this week that do not come later. If
    // two courses run in weeks 1 to 3 at places 4 and 10, the session at place 10 in week 3 gets
    // (2 + 1) + (2 + 1) = 6.
    bilan.Rang += (semaines & avant).NombreSemaines() + (pasApres && semaines.Contient(semaine) ? 1 : 0);
  }
  return bilan;
}

namespace TCours {

TCardinalDynArray ListePublic(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine) {
  return Assistance(base, cours, kPublics).Presents(domaine);
}

std::vector<Seance> GetListeSeancesDuMemeService(const TBaseXiCX& base, Cardinal cours, Cardinal semaine) {
  return SeancesDeLaSerie(base, cours, semaine, TNOS_FonctionDuService);
}

std::vector<Seance> GetListeSeancesAvecMemeClassesEtMatiere(const TBaseXiCX& base, Cardinal cours, Cardinal semaine) {
  return SeancesDeLaSerie(base, cours, semaine, TNOS_FonctionDePublicMatiere);
}

std::vector<Seance> GetListeSeancesAvecMemeClassesEtProfs(const TBaseXiCX& base, Cardinal cours, Cardinal semaine) {
  return SeancesDeLaSerie(base, cours, semaine, TNOS_FonctionDePublicEnseignant);
}

BilanSeances GetDatesEtNbrSeances(const TBaseXiCX& base, Cardinal cours, Cardinal semaine, TypeNumeroOrdreSeance serie,
                                  TypeDomaine publication) {
  return SeriesDeSeances(base, serie).Bilan(cours, semaine, publication);
}

}  // namespace TCours

TDateTime DateSeanceCours(const TBaseXiCX& base, Cardinal cours, Cardinal semaine) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  const TypeCours* article = base.Cours.TryGet(cours);
  // Without a usable place, the date is the last working day of the week plus 0.999 of a day,
  // which stays within that day.
  if (!article || !article->EstPlace()) {
    return TJourCX::DateDuJourCXEtDeLaSemaineNumero(temps.JoursOuvres.RecupererLeDernierJourOuvre(),
                                                    static_cast<int>(semaine), temps.PremiereDate) +
           0.999;
  }
  // The remainder is the position within the day, turned into a fraction of 24 hours. With 20
  // places a day and 2 an hour, place 45 gives 5 / 48 of a day, or 2.5 hours. The 24.0 keeps the
  // division from being done on integers.
  return DateDePlace(base, semaine, article->Place) +
         article->Place % temps.PlacesParJour / (24.0 * temps.PlacesParHeure);
}
