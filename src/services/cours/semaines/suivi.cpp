// The weeks in which the timetable of a resource has changed.

#include "domaine/cours/relation_cours.h"
#include "regles/cours/modification.h"
#include "regles/ressources/liens.h"
#include "services/cours/cours.h"
#include "services/interfaces/ressources/ressource.h"

namespace {

// Nothing is marked unless the base is tracking changes. With Marquage::Toujours the course has to
// exist; otherwise it has to be placed.
bool EstAMarquer(const TBaseXiCX& base, Cardinal cours, Marquage marquage) {
  return SuiviModificationPageHTMLActif(base) &&
         (marquage == Marquage::Toujours ? base.Cours.Existe(cours) : base.Cours.EstPlace(cours));
}

// A mark that fails takes nothing away from the change itself.
void MarquerRessourceEtSesLiees(TServiceCX& c, Cardinal ressource, TypeDomaine semaines) {
  if (semaines.EstVide()) return;
  for (const Cardinal liee : ParcourirRessourceEtRessourcesTiees(c.Base, ressource, true, false)) {
    if (c.Base.Ressource.Get(liee).DomaineModifie.Contient(semaines)) continue;  // most are: spare the transactions
    c.Reussit([&] { return c.Acceder<IServiceRessource>().MettreAJourDomaineModifie(liee, true, semaines); });
  }
}

}  // namespace

// A relation that no longer exists, or whose course fails the test, is passed over without an
// error.
void MarquerDomaineModifieDeRelationCoursNumero(TServiceCX& c, Cardinal numero, TypeDomaine domaine,
                                                Marquage marquage) {
  const TypeRelationCours* relation = c.Base.RelationCours.TryGet(numero);
  if (!relation || !EstAMarquer(c.Base, relation->NumeroCours, marquage)) return;
  // The weeks marked are those that the relation and the change share: a relation on weeks 3 to 10
  // and a change on 8 to 12 mark 8 to 10, and no common week marks nothing.
  MarquerRessourceEtSesLiees(c, relation->NumeroRessource, relation->DomaineRelation & domaine);
}

void MarquerDomaineModifieDesRessourcesDuCoursNumero(TServiceCX& c, Cardinal cours, TypeDomaine domaine,
                                                     Marquage marquage) {
  // Tested before the course is read below; the same test runs again for each relation.
  if (!EstAMarquer(c.Base, cours, marquage)) return;
  const TypeDomaine semaines = c.Base.Cours.Get(cours).DomaineCours;
  for (const Cardinal relation : c.Base.RelationCours.ListeRelationsDuCours(cours, kToutesRessources, semaines)) {
    MarquerDomaineModifieDeRelationCoursNumero(c, relation, domaine, marquage);
  }
}

void MarquerDomaineModifieDesCours(TServiceCX& c, const TCardinalDynArray& cours) {
  // Weeks and marking mode are left to the defaults of the declaration.
  for (const Cardinal numero : cours) MarquerDomaineModifieDesRessourcesDuCoursNumero(c, numero);
}

void MarquerDomaineModifieDesCoursSansSite(TServiceCX& c, Cardinal salle) {
  for (const Visite& visite : CoursDeRessource(c.Base, salle, TypeDomaine::Complet())) {
    // A course with a site of its own is passed over, whichever weeks it uses the room.
    if (c.Base.Cours.Get(visite.Cours).NumeroSite != 0) continue;
    MarquerDomaineModifieDesRessourcesDuCoursNumero(c, visite.Cours);
  }
}
