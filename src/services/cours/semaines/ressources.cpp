// Resources enter a course, leave it, or take one another's place.

#include "regles/ressources/ressources.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/temps.h"
#include "regles/numeros.h"
#include "regles/occupation/affectation.h"
#include "regles/occupation/semaines_libres.h"
#include "regles/ressources/controles.h"
#include "services/cours/familles/relations.h"
#include "services/cours/semaines/groupes.h"
#include "services/cours/semaines/semaines.h"

namespace {

// What one resource gains and loses in a course. A week in both sets counts as lost once
// ChangerPresence has run its subtraction.
struct ChangementDePresence {
  TypeDomaine Ajoutees = {}, Enlevees = {};
  // Without it, a resource that has no relation with the course gets none, whatever weeks are
  // added.
  bool CreerSiInexistante = false;
};

bool EstUnRegroupement(const TBaseXiCX& base, Cardinal ressource) {
  return base.Ressource.Get(ressource).Genre == TypeGenreRessource::Groupe;
}

// Those that leave a course with it: the components of a group, the parts of a class.
TCardinalDynArray RessourcesContenues(const TBaseXiCX& base, Cardinal ressource) {
  using enum TypeGenreRessource;
  if (!base.Ressource.ArticleNumeroEstDeGenre(ressource, {Groupe, Classe})) return {};
  return TRequetesRessources::ListeComposantesDuGroupe(base, ressource);
}

// Its own and, for a group, those of its components.
TCardinalDynArray RelationsDeLaPresence(const TBaseXiCX& base, Cardinal cours, Cardinal ressource) {
  TCardinalDynArray relations = base.RelationCours.NumerosArticlesDeCoursEtRessource(cours, ressource);
  // A group occupies its components too. When its relations are to be ignored in a search for free
  // weeks, theirs must be as well, or the course would stand in its own way.
  if (!EstUnRegroupement(base, ressource)) return relations;
  for (const Cardinal composante : RessourcesContenues(base, ressource)) {
    Prolonger(relations, base.RelationCours.NumerosArticlesDeCoursEtRessource(cours, composante));
  }
  return relations;
}

// Applies the change to each relation of the resource with the course, one entry of parRang per
// relation. Weeks 1-3 with 3 removed and 4 added become 1, 2 and 4, provided somebody attends the
// course in 4. Added weeks win over removed ones here, so the caller must have made the two sets
// disjoint.
void ChangerSesRelations(TServiceCX& c, Cardinal cours, Cardinal ressource, const ChangementDePresence& changement) {
  const TypeDomaine ajoutees = changement.Ajoutees & DomaineDesPresences(c.Base, cours);
  SemainesParRang parRang = LireRelations(c.Base, cours, ressource);
  for (TypeDomaine& semaines : parRang) semaines = (semaines - changement.Enlevees) | ajoutees;
  if (parRang.empty() && changement.CreerSiInexistante) parRang.push_back(ajoutees);
  EcrireRelations(c, cours, ressource, parRang);
}

// Of a son or a simple course. Answers whether something changed. A group brings its classes and parts, and only where
// nobody else attends. It takes them along from its own weeks: those in which they attend without it are theirs.
bool ChangerPresence(TServiceCX& c, Cardinal cours, Cardinal ressource, ChangementDePresence changement) {
  // Both snapshots must precede the first write: this one decides the answer at the end, the next
  // one tells a mobile course whose attendance changed.
  const Presences avant = LirePresences(c.Base, cours);
  const bool mobile = c.Base.Cours.Get(cours).CoursMobile;
  const Publics publics = mobile ? PublicsDuCours(c.Base, cours) : Publics();
  const bool regroupement = EstUnRegroupement(c.Base, ressource);
  // A group brings its components only if it is in the course already or may be created there. For
  // a class this is false, so its parts can leave with it but do not come with it.
  const bool amene = regroupement && (changement.CreerSiInexistante || avant.contains(ressource));
  // Removal wins for a week asked both ways.
  changement.Ajoutees -= changement.Enlevees;
  if (regroupement) {
    changement.Ajoutees = SemainesOuvertesAuGroupe(c.Base, ressource, cours, changement.Ajoutees);
  }
  // Taken before the group's own relations change, since these weeks are read from them. With a
  // group in weeks 1-4 and one of its classes also there alone in 5, removing 4-5 takes the class
  // out of 4 only.
  const TypeDomaine quittees =
      regroupement ? changement.Enlevees & DomaineDesRelations(c.Base, ressource, cours) : changement.Enlevees;
  ChangerSesRelations(c, cours, ressource, changement);
  for (const Cardinal contenue : RessourcesContenues(c.Base, ressource)) {
    // Weeks that a component already has are left out, so that only missing ones are written.
    const TypeDomaine ajoutees =
        amene ? changement.Ajoutees - DomaineRessourceLieeAuCours(c.Base, contenue, cours) : TypeDomaine();
    ChangerSesRelations(c, cours, contenue, {ajoutees, quittees, amene});
  }
  if (mobile) SeparerGroupesDuCours(c, cours, publics);  // at once: it may refuse
  return LirePresences(c.Base, cours) != avant;
}

bool ChangerPresenceDansLaFamille(TServiceCX& c, Cardinal cours, Cardinal ressource,
                                  const ChangementDePresence& changement) {
  bool change = false;
  for (const Cardinal membre : FilsOuCoursSeul(c.Base, cours)) {
    // The call stands on the right of |=, which does not short-circuit, so the remaining sons are
    // treated even after one has changed.
    change |= ChangerPresence(c, membre, ressource, changement);
  }
  return change;
}

void ExigerRessourceAjoutable(const TServiceCX& c, Cardinal cours, Cardinal ressource) {
  c.Base.Cours.VerifierReference(cours, false);
  VerifierModifiable(c.Base.Ressource, ressource);
  if (RessourceInterditeDansCours(c.Base, c.Utilisateur, ressource, cours)) Refuser<TResultatBaseDroitsInsuffisants>();
}

// Whether it is busy elsewhere is for the caller to know. Only a group may be added where it is already.
void AjouterRessource(TServiceCX& c, Cardinal cours, Cardinal ressource, TypeDomaine domaine) {
  ExigerRessourceAjoutable(c, cours, ressource);
  // Asked for weeks 1-5 where the resource already has 1-2, only 3-5 are new.
  const TypeDomaine nouvelles = domaine - DomaineRessourceLieeAuCours(c.Base, ressource, cours);
  const bool vient =
      ChangerPresenceDansLaFamille(c, cours, ressource, {.Ajoutees = nouvelles, .CreerSiInexistante = true});
  // A group is refused when nothing changed although some new weeks are attended in the course;
  // having no new week at all is no refusal for it. Any other resource is refused when it already
  // has every week asked for, but an empty request passes.
  const bool refusee = EstUnRegroupement(c.Base, ressource)
                           ? !vient && !(nouvelles & DomaineDesPresences(c.Base, cours)).EstVide()
                           : nouvelles.EstVide() && !domaine.EstVide();
  if (refusee) Refuser<TResultatBaseModificationElementImpossible>();
}

void SoustraireRessource(TServiceCX& c, Cardinal cours, Cardinal ressource, TypeDomaine domaine) {
  c.Base.Cours.VerifierReference(cours, false);
  VerifierModifiable(c.Base.Ressource, ressource);
  if (RessourceNonModifiableDansCours(c.Base, c.Utilisateur, ressource, cours)) {
    Refuser<TResultatBaseDroitsInsuffisants>();
  }
  // Weeks outside the potential ones of the course are dropped from the request without a refusal.
  ChangerPresenceDansLaFamille(c, cours, ressource, {.Enlevees = domaine & DomainePotentielDeReference(c.Base, cours)});
}

// `changer` is one of these two.
void ChangerUnCours(TServiceCX& c, Cardinal cours, Cardinal ressource, TypeDomaine domaine,
                    decltype(&AjouterRessource) changer) {
  // The attendance must be read before the change, and groups separated before the course is
  // compacted. For a resource that is no class, part or group the map is empty and the separation
  // loop does nothing.
  const PublicsParCours avant = PublicsAvant(c.Base, {cours}, {ressource});
  changer(c, cours, ressource, domaine);
  for (const auto& [membre, publics] : avant) SeparerGroupesDuCours(c, membre, publics);
  CompacterCours(c, cours);
}

// One more room in each of these weeks. The first relation holds the weeks of the second, and so on.
void AjouterGroupeDeSalles(TServiceCX& c, Cardinal cours, Cardinal groupe, TypeDomaine domaine) {
  domaine &= DomaineDesPresences(c.Base, cours);
  VerifierModifiable(c.Base.Ressource, groupe);
  SemainesParRang parRang = LireRelations(c.Base, cours, groupe);
  // Each relation takes the weeks it lacks and passes on those it already had. With relations
  // holding 1-2 and 1, adding 1-3 makes the first 1-3 and passes on 1-2; the second becomes 1-2
  // and passes on 1, which gets a third relation below.
  for (TypeDomaine& semaines : parRang) domaine &= std::exchange(semaines, semaines | domaine);
  if (!domaine.EstVide()) {
    ExigerAccesALaRessource(c, groupe);
    // A first relation is open to any resource that passed the access check; a further one
    // requires a group of rooms.
    VerifierContexte(parRang.empty() || c.Base.Ressource.EstUnGroupeDeSalles(groupe));
    parRang.push_back(domaine);
  }
  EcrireRelations(c, cours, groupe, parRang);
  AccorderLaFamille(c, cours);
}

// --- One resource in many courses

// Answers the courses that now stand for these.
TCardinalDynArray SeparerPuisCompacter(TServiceCX& c, const PublicsParCours& avant, const TCardinalDynArray& cours) {
  for (const auto& [membre, publics] : avant) {
    // Each course is separated within its own CloreFamille, and compaction waits until all of them
    // are done, because it may change which courses stand for the list.
    CloreFamille(c, membre, [&] { SeparerGroupesDuCours(c, membre, publics); });
  }
  return TraitementCompacterCoursTableau(c, cours);
}

// It would leave the course, which has nobody else.
bool LaisseraitLeCoursVide(const TBaseXiCX& base, Cardinal cours, Cardinal ressource, TypeDomaine enlevees) {
  // The answer is true only if both tests hold: no attended week remains for the resource, and it
  // may not be withdrawn over the open weeks. With weeks 1-3 and 1-2 removed, week 3 remains and
  // the second test is not reached.
  const TypeDomaine restantes =
      (DomaineDesRelations(base, ressource, cours) & DomaineDesPresences(base, cours)) - enlevees;
  return restantes.EstVide() &&
         !RessourceEstRetirableDuCours(base, ressource, cours, ~base.ParametresTemps->DomaineVerrouillage);
}

// The weeks of the target in which it is free, and a group would be among its own.
TypeDomaine SemainesPossibles(const TBaseXiCX& base, Cardinal cours, Cardinal ressource, TypeDomaine cible,
                              const BesoinDeRessource& besoin) {
  cible = DomaineLibreRessourcesDuCours(base, ressource, cours, cible, besoin);
  if (!EstUnRegroupement(base, ressource)) return cible;
  return SemainesOuvertesAuGroupe(base, ressource, cours, cible, besoin.RelationsIgnorees);
}

// As many rooms of a group as the course has relations with it.
TypeDomaine SemainesPossiblesPourSaPresence(const TBaseXiCX& base, Cardinal cours, Cardinal ressource,
                                            TypeDomaine cible) {
  // A resource that is not yet in the course has no relation, which would ask for zero rooms; the
  // minimum of one below prevents that.
  const auto salles = static_cast<Cardinal>(LireRelations(base, cours, ressource).size());
  return SemainesPossibles(base, cours, ressource, cible,
                           {.NombreSalles = std::max<Cardinal>(salles, 1),
                            .RelationsIgnorees = RelationsDeLaPresence(base, cours, ressource)});
}

// What the user may do of it, and what the resource can.
ChangementDePresence PartPermise(const TServiceCX& c, Cardinal cours, Cardinal ressource,
                                 ChangementDePresence changement, bool partielle) {
  const TBaseXiCX& base = c.Base;
  if (RessourceInterditeDansCours(base, c.Utilisateur, ressource, cours)) changement.Ajoutees = {};
  // Rights and the risk of an empty course are judged on the removal as asked, before it is cut
  // down to the open weeks. A blocked removal is cleared without touching the addition.
  if (RessourceNonModifiableDansCours(base, c.Utilisateur, ressource, cours) ||
      LaisseraitLeCoursVide(base, cours, ressource, changement.Enlevees)) {
    changement.Enlevees = {};
  }
  const TypeDomaine ouvertes = DomainePotentielDeReference(base, cours) - base.ParametresTemps->DomaineVerrouillage;
  changement.Ajoutees &= ouvertes;
  changement.Enlevees &= ouvertes;
  if (changement.Ajoutees.EstVide()) return changement;
  const TypeDomaine possibles = SemainesPossiblesPourSaPresence(base, cours, ressource, changement.Ajoutees);
  // All or nothing unless partielle. Asked for weeks 3-6 with 3-5 possible, a partial request adds
  // 3-5 and a strict one adds nothing; removals go through in both cases.
  changement.Ajoutees = partielle || possibles == changement.Ajoutees ? possibles : TypeDomaine();
  return changement;
}

// Treats one son or simple course and answers whether its attendance changed. It refuses when
// PartPermise leaves nothing to do, whereas a permitted change without effect merely answers
// false.
bool ModifierDomaineRessourceCours(TServiceCX& c, Cardinal ressource, Cardinal cours,
                                   const ChangementDePresence& demande, bool partielle) {
  c.Base.Cours.VerifierReference(cours, false);
  VerifierModifiable(c.Base.Ressource, ressource);
  const ChangementDePresence changement = PartPermise(c, cours, ressource, demande, partielle);
  if ((changement.Ajoutees | changement.Enlevees).EstVide()) Refuser<TResultatBaseModificationImpossible>();
  return ChangerPresence(c, cours, ressource, changement);
}

IResultat ModifierDomaineRessourceDesCours(TServiceCX& c, Cardinal ressource, const TCardinalDynArray& cours,
                                           const ChangementDePresence& changement, bool partielle, Cardinal& traites,
                                           TypeOptionOperationTableau option) {
  TCardinalDynArray membres;
  for (const Cardinal numero : cours) {
    // A father is replaced by his sons, since attendance is written on them. A son listed beside
    // his father appears twice, which the sort without duplicates below puts right.
    Prolonger(membres, c.Base.Cours.EstPere(numero) ? FilsOuCoursSeul(c.Base, numero) : TCardinalDynArray{numero});
  }
  // Read before the loop writes anything; the closing step compares against it once all the
  // courses are done.
  const PublicsParCours avant = PublicsAvant(c.Base, cours, {ressource});
  const auto boucle = [&] {
    return c.Tableau(c.Base.Cours, TriesSansDoublon(membres), option, [&](Cardinal membre) {
      // The bool adds 1 for a course that changed and 0 otherwise.
      traites += ModifierDomaineRessourceCours(c, ressource, membre, changement, partielle);
    });
  };
  // Compaction works on whole families, so sons in the request are turned into their fathers
  // first.
  return PlacerPuisClore(c, boucle,
                         [&] { SeparerPuisCompacter(c, avant, RemplacerFilsParPeres(c.Base, cours, true)); });
}

// --- Replacement. Without the old one it is an addition, without the new one a removal.

struct Remplacement {
  // Zero means that there is no old resource, and so an addition.
  Cardinal Ancienne;
  TypeDomaine Domaine;
  // Allows a replacement in only some of the wanted weeks.
  bool Partiel;
};

void RetirerRessource(TServiceCX& c, Cardinal cours, const Remplacement& remplacement) {
  const TypeDomaine siennes = DomaineDesRelations(c.Base, remplacement.Ancienne, cours);
  // A course where the resource does not stand is passed over without a refusal.
  if (siennes.EstVide()) return;
  SoustraireRessource(c, cours, remplacement.Ancienne, siennes & remplacement.Domaine);
  // Checked after the removal, as only then is it known whether any relation is left.
  if (c.Base.RelationCours.NombreRelationsDuCours(cours) == 0) Refuser<TResultatBaseModificationElementImpossible>();
}

void RemplacerRessource(TServiceCX& c, Cardinal cours, const Remplacement& remplacement, Cardinal nouvelle) {
  const TBaseXiCX& base = c.Base;
  // Works on a son or a simple course; a father fails here, unlike in RetirerRessource, whose
  // removal goes down to the sons.
  VerifierContexte(!base.Cours.Get(cours).EstPere());
  if (nouvelle == remplacement.Ancienne) return;
  TypeDomaine voulues = remplacement.Domaine & DomaineDesPresences(base, cours);
  BesoinDeRessource besoin;
  if (remplacement.Ancienne != 0) {
    voulues &= DomaineDesRelations(base, remplacement.Ancienne, cours);
    // The old resource is about to go, so its relations must not make the new one look busy, for
    // instance when the two share a component.
    besoin.RelationsIgnorees = RelationsDeLaPresence(base, cours, remplacement.Ancienne);
  }
  const TypeDomaine possibles = SemainesPossibles(base, cours, nouvelle, voulues, besoin);
  // Wanted in weeks 1-4 and possible in 1-3, a partial replacement goes on with 1-3, while a
  // strict one leaves the course alone. Neither case is an error.
  if (possibles.EstVide() || (possibles != voulues && !remplacement.Partiel)) return;

  // Only the weeks that the new resource can take are removed, so the old one keeps the others.
  // This comes before the addition, which then finds those weeks vacated.
  if (remplacement.Ancienne != 0) SoustraireRessource(c, cours, remplacement.Ancienne, possibles);
  if (!base.Ressource.EstUnGroupeDeSalles(nouvelle)) return AjouterRessource(c, cours, nouvelle, possibles);
  // AjouterRessource makes this check itself; the path for a group of rooms does not go through it
  // and needs it here.
  ExigerRessourceAjoutable(c, cours, nouvelle);
  AjouterGroupeDeSalles(c, cours, nouvelle, possibles);
}

// A course that fails stays as it was, and is not reported.
IResultat RemplacerRessourceDesCours(TServiceCX& c, const TCardinalDynArray& cours, const Remplacement& remplacement,
                                     const TCardinalDynArray& nouvelles, TCardinalDynArray& porteurs,
                                     TypeOptionOperationTableau option) {
  c.Base.Ressource.VerifierReference(remplacement.Ancienne, true);
  TCardinalDynArray ressources = nouvelles;
  // The old resource counts as well: a class that leaves can cost a group its weeks just as one
  // that comes.
  ressources.push_back(remplacement.Ancienne);
  const PublicsParCours avant = PublicsAvant(c.Base, cours, ressources);
  const auto boucle = [&] {
    if (nouvelles.empty()) {
      for (const Cardinal numero : cours) c.Reussit([&] { RetirerRessource(c, numero, remplacement); });
    }
    return c.Tableau(c.Base.Ressource, nouvelles, option, [&](Cardinal nouvelle) {
      c.Base.Ressource.VerifierReference(nouvelle, false);
      // New resources are tried in turn on what the old one still holds. If it had weeks 1-4 and
      // the first took 1-2 in a partial replacement, the second can have only 3-4. With no old
      // resource, each may take the whole domain.
      for (const Cardinal numero : cours) c.Reussit([&] { RemplacerRessource(c, numero, remplacement, nouvelle); });
    });
  };
  return PlacerPuisClore(c, boucle, [&] {
    // Splitting and compacting can change the list of courses, so the answer is built after them,
    // without duplicates and with only those that still exist.
    porteurs = Retenus(TriesSansDoublon(SeparerPuisCompacter(c, avant, cours)),
                       [&](Cardinal numero) { return c.Base.Cours.Existe(numero); });
  });
}

}  // namespace

// Binds the service entries to the functions above. Each opens its operation guard before any work
// and holds it in a local until it returns, so the changes run under it.
void DefinirRessourcesDesCours(IServiceCours& s, TServiceCX& c) {
  s.AjouterRessourceNumero = [&c](Cardinal cours, Cardinal ressource, TypeDomaine domaine, bool /*partielle*/) {
    const auto garde = OperationSurCours(c, To_CoursAjoutRessource);
    ChangerUnCours(c, cours, ressource, domaine, AjouterRessource);
  };
  s.SoustraireRessourceNumero = [&c](Cardinal cours, Cardinal ressource, TypeDomaine domaine, TypeDomaine traitement,
                                     Cardinal /*relation*/, bool /*remplacement*/) {
    const auto garde = OperationSurCours(c, TO_CoursRetraitRessources);
    // Only weeks in both sets are withdrawn: 1-5 and 4-8 give 4-5.
    ChangerUnCours(c, cours, ressource, domaine & traitement, SoustraireRessource);
  };
  s.AjouterGroupeDeSalles = [&c](Cardinal cours, Cardinal groupe, TypeDomaine domaine) {
    const auto garde = OperationSurCours(c, To_CoursAjoutRessource);
    AjouterGroupeDeSalles(c, cours, groupe, domaine);
  };
  s.ModifierDomaineRessourceNumeroTableau =
      [&c](Cardinal ressource, const TCardinalDynArray& cours, TypeDomaine ajoutees, TypeDomaine enlevees, bool creer,
           bool partielle, bool /*remplacement*/, Cardinal& traites, TypeOptionOperationTableau option) {
        const auto garde = OperationSurCours(c, TO_CoursPeriodeRessource);
        return ModifierDomaineRessourceDesCours(c, ressource, cours, {ajoutees, enlevees, creer}, partielle, traites,
                                                option);
      };
  s.RemplacerRessourcesPourTableau = [&c](const TCardinalDynArray& cours, TCardinalDynArray& porteurs,
                                          Cardinal ancienne, const TCardinalDynArray& nouvelles, TypeDomaine domaine,
                                          bool partiel, TypeOptionOperationTableau option) {
    // The operation depends on which side is missing. The test on the old resource comes first, so
    // a request with neither side counts as an addition.
    const auto garde = OperationSurCours(c, ancienne == 0       ? To_CoursAjoutRessource
                                            : nouvelles.empty() ? TO_CoursRetraitRessources
                                                                : TO_CoursRemplacementRessources);
    return RemplacerRessourceDesCours(c, cours, {ancienne, domaine, partiel}, nouvelles, porteurs, option);
  };
}
