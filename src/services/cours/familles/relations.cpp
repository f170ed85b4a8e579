#include "services/cours/familles/relations.h"

#include "domaine/cours/relation_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "regles/cours/relations.h"
#include "regles/droits/protections.h"
#include "regles/ressources/controles.h"

namespace {

// The course has changed and, in these weeks, the timetable of the resource. A father only repeats what his sons say.
void NoterChangement(TServiceCX& c, Cardinal relation, TypeDomaine semaines) {
  const Cardinal cours = c.Base.RelationCours.Get(relation).NumeroCours;
  c.Base.Cours.NotifierChangementCoursIndirect(cours);
  if (!c.Base.Cours.EstPere(cours)) MarquerDomaineModifieDeRelationCoursNumero(c, relation, semaines);
}

void FaireSuivreLePere(TServiceCX& c, Cardinal cours) {
  if (c.Base.Cours.EstFils(cours)) MAJRelationsCoursPourPere(c, TRequetesCours::NumeroPere(c.Base, cours));
}

// changer(its weeks by rank, those in which the course may be attended) for each son of a father, or for the course
// itself. The family follows.
template <typename Changer>
void ChangerRelations(TServiceCX& c, Cardinal cours, Cardinal ressource, Changer changer) {
  for (const Cardinal membre : FilsOuCoursSeul(c.Base, cours)) {
    SemainesParRang semaines = LireRelations(c.Base, membre, ressource);
    changer(semaines, DomaineDesPresences(c.Base, membre));
    EcrireRelations(c, membre, ressource, semaines);
  }
  AccorderLaFamille(c, cours);
}

Cardinal CreerRelationCours(TServiceCX& c, Cardinal cours, Cardinal ressource, TypeDomaine domaine) {
  const TBaseXiCX& base = c.Base;
  domaine &= DomaineDesPresences(base, cours);
  VerifierModifiable(base.Ressource, ressource);
  const TypeRessource& article = base.Ressource.Get(ressource);
  VerifierContexte(LireRelations(base, cours, ressource).empty() ||
                   (article.Genre == TypeGenreRessource::Salle && article.NombreSalles != 1));
  if (domaine.EstVide()) return 0;
  ChangerRelations(c, cours, ressource,
                   [&](SemainesParRang& semaines, TypeDomaine permises) { semaines.push_back(domaine & permises); });
  const TCardinalDynArray relations = base.RelationCours.NumerosArticlesDeCoursEtRessource(cours, ressource);
  return relations.empty() ? 0 : relations.back();
}

// The sons of a father go on without the resource only when the caller names them.
void SupprimerRelationCours(TServiceCX& c, Cardinal relation, bool aussiLesFils) {
  const Cardinal cours = c.Base.RelationCours.Get(relation).NumeroCours;
  VerifierContexte(aussiLesFils || !c.Base.Cours.EstPere(cours));
  for (const Cardinal fils : c.Base.RelationParenteCours.ListeFils(cours)) {
    if (const Cardinal homologue = NumeroRelationHomologue(c.Base, relation, fils)) {
      EcrireRelationCours(c, homologue, {});
    }
  }
  EcrireRelationCours(c, relation, {});
  AccorderLaFamille(c, cours);
}

// Of a father: each son keeps what he has of these weeks, and those that nobody has go to all who take place there.
void ModifierRelationCours(TServiceCX& c, Cardinal numero, TypeDomaine domaine) {
  const TBaseXiCX& base = c.Base;
  const TypeRelationCours relation = base.RelationCours.Get(numero);
  VerifierModifiable(base.Ressource, relation.NumeroRessource);
  domaine &= DomaineDesPresences(base, relation.NumeroCours);
  if (domaine.EstVide()) return SupprimerRelationCours(c, numero, false);
  const std::size_t rang = RangRelationCours(base, numero);
  TypeDomaine nouvelles = domaine;  // asked of the sons: the father of an older base may claim more than they have
  for (const Cardinal membre : FilsOuCoursSeul(base, relation.NumeroCours)) {
    const TypeRelationCours* homologue = base.RelationCours.TryGet(NumeroRelationHomologue(base, numero, membre));
    if (homologue) nouvelles -= homologue->DomaineRelation;
  }
  ChangerRelations(c, relation.NumeroCours, relation.NumeroRessource,
                   [&](SemainesParRang& semaines, TypeDomaine permises) {
                     semaines.resize(std::max(semaines.size(), rang));
                     TypeDomaine& siennes = semaines[rang - 1];
                     siennes = ((siennes & domaine) | nouvelles) & permises;
                   });
}

}  // namespace

SemainesParRang LireRelations(const TBaseXiCX& base, Cardinal cours, Cardinal ressource) {
  SemainesParRang semaines;
  for (const Cardinal relation : base.RelationCours.FIndexParRessourceEtCours.Egaux(ressource, cours)) {
    semaines.push_back(base.RelationCours.Get(relation).DomaineRelation);
  }
  return semaines;
}

Presences LirePresences(const TBaseXiCX& base, Cardinal cours) { return PresencesReunies(base, {cours}); }

Presences PresencesReunies(const TBaseXiCX& base, const TCardinalDynArray& cours) {
  Presences presences;
  for (const Cardinal numero : cours) {
    Cardinal precedente = 0, rang = 0;
    for (const Cardinal lien : base.RelationCours.RelationsDuCours(numero)) {
      const TypeRelationCours& relation = base.RelationCours.Get(lien);
      rang = std::exchange(precedente, relation.NumeroRessource) == relation.NumeroRessource ? rang + 1 : 0;
      SemainesParRang& semaines = presences[relation.NumeroRessource];
      if (rang == semaines.size()) semaines.emplace_back();
      semaines[rang] |= relation.DomaineRelation;
    }
  }
  return presences;
}

Presences PresencesDans(Presences presences, TypeDomaine domaine) {
  for (auto& [ressource, parRang] : presences) {
    for (TypeDomaine& semaines : parRang) semaines &= domaine;
  }
  return presences;
}

void EcrireRelationCours(TServiceCX& c, Cardinal relation, TypeDomaine domaine) {
  TXiRelationCours& relations = c.Base.RelationCours;
  const TypeDomaine avant = relations.Get(relation).DomaineRelation;
  if (domaine == avant && !domaine.EstVide()) return;
  NoterChangement(c, relation, avant - domaine);
  if (domaine.EstVide()) return relations.DetruireCS(relation);
  relations.Modifier(relation, [&](TypeRelationCours& r) { r.DomaineRelation = domaine; });
  NoterChangement(c, relation, domaine - avant);
}

void EcrireRelations(TServiceCX& c, Cardinal cours, Cardinal ressource, SemainesParRang semaines) {
  TXiRelationCours& relations = c.Base.RelationCours;
  std::erase(semaines, TypeDomaine());
  TCardinalDynArray numeros = relations.NumerosArticlesDeCoursEtRessource(cours, ressource);
  while (numeros.size() < semaines.size()) {
    numeros.push_back(relations.Creer([&](TypeRelationCours& r) {
      r.NumeroCours = cours;
      r.NumeroRessource = ressource;
      r.DomaineRelation = semaines[numeros.size()];
    }));
    NoterChangement(c, numeros.back(), TypeDomaine::Complet());
  }
  // Ranks go by number, and a new relation may have been given a low one that was free.
  std::ranges::sort(numeros);
  semaines.resize(numeros.size());
  for (std::size_t rang = 0; rang < numeros.size(); ++rang) EcrireRelationCours(c, numeros[rang], semaines[rang]);
}

void EcrirePresences(TServiceCX& c, Cardinal cours, const Presences& presences) {
  const Presences avant = LirePresences(c.Base, cours);
  for (const auto& [ressource, semaines] : avant) {
    if (!presences.contains(ressource)) EcrireRelations(c, cours, ressource, {});
  }
  for (const auto& [ressource, semaines] : presences) {
    const auto presente = avant.find(ressource);
    if (presente == avant.end() || presente->second != semaines) EcrireRelations(c, cours, ressource, semaines);
  }
}

void AjusterRelationsAuDomaineDuCours(TServiceCX& c, Cardinal cours) {
  const TypeDomaine semaines = c.Base.Cours.Get(cours).DomaineCours;
  for (const Cardinal relation : c.Base.RelationCours.NumerosArticlesDeCoursNumero(cours)) {
    EcrireRelationCours(c, relation, c.Base.RelationCours.Get(relation).DomaineRelation & semaines);
  }
}

void MAJRelationsCoursPourPere(TServiceCX& c, Cardinal pere) {
  VerifierContexte(c.Base.Cours.Get(pere).EstPere());
  EcrirePresences(c, pere, PresencesReunies(c.Base, c.Base.RelationParenteCours.ListeFils(pere)));
}

bool ReparerGroupesDuCours(TServiceCX& c, Cardinal cours) {
  const std::vector<TypeRelationGroupeFautive> fautives = ControlerGroupesDuCoursNumero(c.Base, cours);
  if (fautives.empty()) return false;
  for (const auto& [relation, semaines] : fautives) EcrireRelationCours(c, relation, semaines);
  FaireSuivreLePere(c, cours);
  return true;
}

TypeDomaine DomaineDesPresences(const TBaseXiCX& base, Cardinal cours) {
  const TypeCours& article = base.Cours.Get(cours);
  return article.CoursMobile ? DomainePotentielDeReference(base, cours) : article.DomaineCours;
}

void ExigerAccesALaRessource(const TServiceCX& c, Cardinal ressource) {
  if (RessourceEstProtegeePourUtilisateurConnecte(c.Base, c.Utilisateur, ressource)) {
    Refuser<TResultatBaseDroitsInsuffisants>();
  }
}

void DefinirRelationsDesCours(IServiceCours& s, TServiceCX& c) {
  s.CreerRelationCours = [&c](Cardinal cours, Cardinal ressource, TypeDomaine domaine, bool testerSiProtegee,
                              Cardinal& cree) {
    const auto garde = OperationSurCours(c, TO_CoursPeriode);
    if (testerSiProtegee) ExigerAccesALaRessource(c, ressource);
    cree = CreerRelationCours(c, cours, ressource, domaine);
  };
  s.ModifierRelationCours = [&c](Cardinal relation, TypeDomaine domaine) {
    const auto garde = OperationSurCours(c, TO_CoursPeriode);
    ModifierRelationCours(c, relation, domaine);
  };
  s.SupprimerRelationCours = [&c](Cardinal relation, bool aussiLesFils) {
    const auto garde = OperationSurCours(c, TO_CoursPeriode);
    SupprimerRelationCours(c, relation, aussiLesFils);
  };
  s.SupprimerRelationCoursCoursEtRessource = [&c](Cardinal cours, Cardinal ressource) {
    const auto garde = OperationSurCours(c, TO_CoursPeriode);
    c.Base.Cours.VerifierReference(cours, false);
    VerifierModifiable(c.Base.Ressource, ressource);
    for (const Cardinal relation : c.Base.RelationCours.NumerosArticlesDeCoursEtRessource(cours, ressource)) {
      SupprimerRelationCours(c, relation, false);
    }
  };
}
