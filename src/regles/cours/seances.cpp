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
#include "types/collections/ensemble.h"

using enum TypeGenreRessource;

namespace {

bool ADesSeances(const TypeCours& cours) { return cours.EstPlace() && !cours.EstPere(); }

// Every course that some of these attend, or none of them when nobody is given. A few more come too.
TCardinalDynArray CoursPossibles(const TBaseXiCX& base, const TCardinalDynArray& presents) {
  if (presents.empty()) return base.Cours.NumerosArticles();
  // A teacher stands in his courses himself, a class may hide behind its groups.
  const auto professeur = std::ranges::find_if(
      presents, [&](Cardinal present) { return base.Ressource.GenreRessourceNumero(present) == Professeur; });
  const Cardinal choisi = professeur == presents.end() ? presents.front() : *professeur;
  EnsembleCardinal cours(TRequetesCours::NumerosCoursDeRessourceNumero(base, choisi));
  for (const Cardinal groupe : ListeRessourcesDeGenreContenantRessource(base, choisi, Groupe)) {
    cours.AddArray(TRequetesCours::NumerosCoursDeRessourceNumero(base, groupe));
  }
  return {cours.begin(), cours.end()};
}

// Calls visiter(number, course, weeks) for each course that has sessions of the series.
template <typename Visiter>
void ParcourirSerie(const TBaseXiCX& base, Cardinal cours, Cardinal semaine, TypeNumeroOrdreSeance serie,
                    Visiter visiter) {
  const TypeCours* modele = base.Cours.TryGet(cours);
  if (!modele || serie == TNOS_Sans) return;
  const bool avecProfesseurs = serie != TNOS_FonctionDePublicMatiere;
  const TypeListeGenreRessource genres = avecProfesseurs ? kPublics | TypeListeGenreRessource{Professeur} : kPublics;
  const bool memeMatiere = serie != TNOS_FonctionDePublicEnseignant;
  const TCardinalDynArray presents = Assistance(base, cours, genres).Presents(TypeDomaine::Semaine(semaine));

  const bool parMatiere = memeMatiere && presents.empty();
  for (const Cardinal numero :
       parMatiere ? base.Cours.NumerosArticlesDeMatiereNumero(modele->NumeroMatiere) : CoursPossibles(base, presents)) {
    const TypeCours& candidat = base.Cours.Get(numero);
    if (!ADesSeances(candidat) || (memeMatiere && candidat.NumeroMatiere != modele->NumeroMatiere)) continue;
    const TypeDomaine semaines = candidat.DomaineCours & Assistance(base, numero, genres).SemainesDe(presents);
    if (!semaines.EstVide()) visiter(numero, candidat, semaines);
  }
}

std::vector<Seance> SeancesDeLaSerie(const TBaseXiCX& base, Cardinal cours, Cardinal semaine,
                                     TypeNumeroOrdreSeance serie) {
  std::vector<Seance> seances;
  ParcourirSerie(base, cours, semaine, serie, [&](Cardinal numero, const TypeCours&, TypeDomaine semaines) {
    for (const Cardinal autre : semaines) seances.push_back({numero, autre});
  });
  return seances;
}

}  // namespace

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
  BilanSeances bilan;
  const TypeCours* seance = base.Cours.TryGet(cours);
  if (!seance || seance->Place >= base.ParametresTemps->NONPLACE) return bilan;
  const TypeDomaine avant = semaine > 1 ? TypeDomaine::Intervalle(1, semaine - 1) : TypeDomaine();

  ParcourirSerie(base, cours, semaine, serie, [&](Cardinal, const TypeCours& autre, TypeDomaine semaines) {
    semaines &= publication;
    if (semaines.EstVide()) return;
    const bool premiere = bilan.Nombre == 0;
    const TDateTime debut = DateDePlace(base, semaines.PremiereSemaine(), autre.Place);
    const TDateTime fin = DateDePlace(base, semaines.DerniereSemaine(), autre.Place);
    bilan.DateDebut = premiere ? debut : std::min(bilan.DateDebut, debut);
    bilan.DateFin = premiere ? fin : std::max(bilan.DateFin, fin);
    const bool pasApres = std::pair(autre.Place, autre.Ident) <= std::pair(seance->Place, seance->Ident);
    bilan.Nombre += semaines.NombreSemaines();
    bilan.Rang += (semaines & avant).NombreSemaines() + (pasApres && semaines.Contient(semaine) ? 1 : 0);
  });
  return bilan;
}

}  // namespace TCours

TDateTime DateSeanceCours(const TBaseXiCX& base, Cardinal cours, Cardinal semaine) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article || !article->EstPlace()) {
    return TJourCX::DateDuJourCXEtDeLaSemaineNumero(temps.JoursOuvres.RecupererLeDernierJourOuvre(),
                                                    static_cast<int>(semaine), temps.PremiereDate) +
           0.999;
  }
  return DateDePlace(base, semaine, article->Place) +
         article->Place % temps.PlacesParJour / (24.0 * temps.PlacesParHeure);
}
