// The tests of who attends a course, and when.

#include <algorithm>
#include <span>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "regles/cours/parente.h"
#include "regles/numeros.h"
#include "regles/occupation/semaines_libres.h"
#include "regles/ressources/controles.h"
#include "regles/ressources/liens.h"
#include "regles/verification/tests_cours.h"

using enum TypeCauseReparation;

namespace {

Remede GarderSemaines(Cardinal relation, TypeDomaine semaines) {
  // A relation without weeks is deleted instead of written empty, so callers may pass whatever is
  // left.
  if (semaines.EstVide()) return remede::SupprimerRelationCours{relation};
  return remede::ModifierRelationCours{relation, semaines};
}

// A father has the relations of his sons: he follows when theirs change.
void FaireSuivreLePere(const TBaseXiCX& base, Cardinal cours, Anomalie& anomalie) {
  if (base.Cours.EstFils(cours) && CoursPere(base, cours)) {
    anomalie.Remedes.push_back(remede::RefaireRelationsDuPere{TRequetesCours::NumeroPere(base, cours)});
  }
}

// Calls visiter(the relations with one resource) for each resource.
template <typename Visiter>
void ParRessource(const TBaseXiCX& base, Cardinal cours, Visiter visiter) {
  // The cut into groups relies on the relations with one resource following one another; one that
  // came back later would be visited apart. The spans lie on this local list and are never empty:
  // a visitor may change them, but must not keep them.
  Visites relations = RessourcesDuCours(base, cours, kToutesRessources, {}, Liens::Separes);
  for (auto debut = relations.begin(); debut != relations.end();) {
    const auto fin =
        std::find_if(debut, relations.end(), [&](const Visite& v) { return v.Ressource != debut->Ressource; });
    visiter(std::span(debut, fin));
    debut = fin;
  }
}

// The first relation holds the weeks of all the others, so that it can stand for them.
void TesterRelationSuivante(const TBaseXiCX& base, Visite& premiere, const Visite& suivante, Anomalies& anomalies) {
  if (premiere.Domaine.Contient(suivante.Domaine)) return;
  Anomalie anomalie{
      {RelationCoursInvalide}, Porteur::Cours, suivante.Cours, "relation hors des semaines de la première"};
  if (base.Cours.EstPere(suivante.Cours)) {
    anomalie.Remedes = {remede::RefaireRelationsDuPere{suivante.Cours}};
  } else {
    // Taken before the first is widened. With weeks 1 to 4 in the first and 3 to 6 in the second,
    // the first gets 1 to 6 and the second keeps 3 to 4: each week still has as many relations as
    // before. Without common weeks the second is deleted.
    const TypeDomaine communes = suivante.Domaine & premiere.Domaine;
    // Kept in the list as well, so that the next relations are compared with the widened weeks.
    premiere.Domaine |= suivante.Domaine;
    anomalie.Remedes = {GarderSemaines(premiere.Relation, premiere.Domaine),
                        GarderSemaines(suivante.Relation, communes)};
  }
  anomalies.push_back(std::move(anomalie));
}

void TesterRelationsDuPere(const TBaseXiCX& base, Cardinal pere, Anomalies& anomalies) {
  const TCardinalDynArray tous = FilsOuCoursSeul(base, pere);
  ParRessource(base, pere, [&](std::span<const Visite> relations) {
    TypeDomaine desFils;
    for (const Cardinal fils : tous) desFils |= DomaineDesRelations(base, relations.front().Ressource, fils);
    // It is enough that one relation with the resource has exactly the united weeks of the sons;
    // others beside it are not judged here.
    if (std::ranges::find(relations, desFils, &Visite::Domaine) != relations.end()) return;
    anomalies.push_back({{RelationCoursInvalide},
                         Porteur::Cours,
                         pere,
                         "relation autre que celles des fils",
                         {remede::RefaireRelationsDuPere{pere}}});
  });
}

}  // namespace

void TesterDoublonsRelationsCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies) {
  ParRessource(base, cours, [&](std::span<Visite> relations) {
    Visite& premiere = relations.front();
    const Cardinal admises =
        premiere.Genre == TypeGenreRessource::Salle ? TSalle::NombreOccurrences(base, premiere.Ressource) : 1;
    for (std::size_t rang = 1; rang < relations.size(); ++rang) {
      const Visite& suivante = relations[rang];
      if (rang <= admises) {
        TesterRelationSuivante(base, premiere, suivante, anomalies);
        continue;
      }
      // The surplus goes into the following relation: with weeks 1 to 3 in the first and 2 to 5 in
      // the next, the next is rewritten with 1 to 5 and the first is deleted.
      premiere.Domaine |= suivante.Domaine;
      Anomalie anomalie{{DoublonRelationCours}, Porteur::Cours, cours, "trop de relations avec une ressource"};
      if (base.Cours.EstPere(cours)) {
        anomalie.Remedes = {remede::RefaireRelationsDuPere{cours}};
      } else {
        anomalie.Remedes = {GarderSemaines(suivante.Relation, premiere.Domaine),
                            remede::SupprimerRelationCours{premiere.Relation}};
      }
      anomalies.push_back(std::move(anomalie));
      // The survivor takes the place of the first, weeks included, so that a further surplus does
      // not aim at a relation already deleted.
      premiere.Relation = suivante.Relation;
    }
  });
}

void TesterGroupesDuCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies) {
  Anomalie anomalie{{RelationCoursInvalide}, Porteur::Cours, cours, "groupe autre que les classes et parties du cours"};
  for (const auto& [relation, semaines] : ControlerGroupesDuCoursNumero(base, cours)) {
    anomalie.Remedes.push_back(GarderSemaines(relation, semaines));
  }
  if (anomalie.Remedes.empty()) return;
  // Added last, because remedies keep their order: the father's relations are redone from those of
  // the son once corrected.
  FaireSuivreLePere(base, cours, anomalie);
  anomalies.push_back(std::move(anomalie));
}

void TesterRelationsCours(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  const TypeCours& cours = base.Cours.Get(numero);
  if (cours.EstPere()) return TesterRelationsDuPere(base, numero, anomalies);

  const TypeDomaine reference = DomainePotentielDeReference(base, numero);
  Anomalie anomalie{{base.Cours.EstFils(numero) ? DomaineRelationFilsInvalide : DomaineRelationInvalide},
                    Porteur::Cours,
                    numero,
                    "relation hors des semaines du cours"};
  bool ilEnReste = false;
  for (const Visite& relation : RessourcesDuCours(base, numero, kToutesRessources, {}, Liens::Separes)) {
    TypeDomaine gardees = relation.Domaine & reference;
    // In a course that is not mobile, a relation that meets none of the weeks held is dropped
    // whole, even if it lies within the reference.
    if (!cours.CoursMobile && (gardees & cours.DomaineCours).EstVide()) gardees = {};
    // Emptiness is tested apart, because a relation that was already empty equals what is kept of
    // it and would otherwise stay.
    if (gardees.EstVide() || gardees != relation.Domaine) {
      anomalie.Remedes.push_back(GarderSemaines(relation.Relation, gardees));
    }
    ilEnReste |= !gardees.EstVide();
  }
  if (anomalie.Remedes.empty()) return;
  if (!ilEnReste) FaireSuivreLePere(base, numero, anomalie);
  anomalies.push_back(std::move(anomalie));
}

void TesterSuperpositionInterne(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies) {
  Visites relations = RessourcesDuCours(base, cours, kClassesEtParties, {}, Liens::Separes);
  if (relations.size() < 2) return;
  Anomalie anomalie{{Superposition}, Porteur::Cours, cours, "mêmes étudiants par deux ressources"};
  for (const Visite& relation : relations) {
    const TCardinalDynArray liees = relation.Genre == TypeGenreRessource::Classe
                                        ? TRequetesRessources::ListePartiesDeRessourceNumero(
                                              base, relation.Ressource, TRequetesRessources::Parties::Elargies)
                                        : ListeRessourcesLieesParLiensPartie(base, relation.Ressource);
    for (Visite& autre : relations) {
      if ((autre.Domaine & relation.Domaine).EstVide() || !FigureDans(liees, autre.Ressource)) continue;
      // Taken out of the list too, so that only one of the two gives way. With a class on weeks 1
      // to 10 and its part on 5 to 12, the part keeps 11 to 12, and shares nothing with the class
      // when its own turn comes. A relation cut several times gets several remedies, of which the
      // last holds.
      autre.Domaine -= relation.Domaine;
      anomalie.Remedes.push_back(GarderSemaines(autre.Relation, autre.Domaine));
    }
  }
  if (anomalie.Remedes.empty()) return;
  FaireSuivreLePere(base, cours, anomalie);
  anomalies.push_back(std::move(anomalie));
}

void TesterSuperposition(const TBaseXiCX& base, Agendas& agendas, Cardinal numero, Anomalies& anomalies) {
  const TypeCours& cours = base.Cours.Get(numero);
  if (!cours.EstPlace() || cours.Persistance == epLocale) return;
  const TypeDomaine seances = cours.DomaineCours & DomainePotentielDeReference(base, numero);
  for (const Visite& relation : RessourcesDuCours(base, numero, kToutesRessources, seances, Liens::Separes)) {
    if (relation.Genre == TypeGenreRessource::Groupe) continue;
    // Could it enter the course, if it were not there yet?
    const BesoinDeRessource besoin{.AvecIndisponibilites = false, .RelationsIgnorees = {relation.Relation}};
    // The relation itself is ignored, or the course would hinder itself. All its weeks must be
    // free: one taken week is enough for the anomaly.
    if (agendas.DomaineLibre(relation.Ressource, numero, relation.Domaine, besoin) != relation.Domaine) {
      anomalies.push_back(
          {{Superposition}, Porteur::Cours, numero, "ressource déjà occupée", {remede::SortirDeLaGrille{numero}}});
      // One anomaly suffices, as its remedy takes the whole course off the grid.
      return;
    }
  }
}
