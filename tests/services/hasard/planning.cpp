// A scheduler's days at random. A longer run: HASARD_GRAINE=2 HASARD_PASSES=20 test_services --gtest_filter=Planning*

#include <random>

#include "domaine/cours/appel.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/reservations/demande_reservation.h"
#include "regles/cours/relations.h"
#include "regles/numeros.h"
#include "regles/occupation/semaines_libres.h"
#include "services/interfaces/planning/temps.h"
#include "services/interfaces/ressources/professeur.h"
#include "services/interfaces/ressources/publics.h"
#include "services/interfaces/ressources/salle.h"
#include "tests/services/cours/banc_familles.h"
#include "tests/services/hasard/invariants.h"
#include "tests/services/hasard/lecons.h"

namespace {

// Without those for which `garder`, which may change them, answers false.
Lecons Revues(const Lecons& lecons, const auto& garder) {
  Lecons revues;
  // Each lesson is copied because the elements of a multiset cannot be changed in place. Inserting
  // the copy afterwards sorts it by its new value.
  for (Lecon lecon : lecons) {
    if (garder(lecon)) revues.insert(lecon);
  }
  return revues;
}

// What a step may change.
struct Portee {
  // True lifts the check that families which were not chosen keep their lessons.
  bool AutresFamilles = false;  // also when it fails half way
  // True by default: the locked weeks are compared only after steps that set this to false.
  bool SemainesVerrouillees = true;
  bool Demandes = false;           // they may lose their courses
  std::set<std::string> Presents;  // who may come or go
  // While it is empty, the names in Presents may come or go in any week of any family.
  std::string SeulementAvec;       // only where this one attended
};

// Whatever is done to a few courses and to those who attend them, in any order, they stay consistent, and no lesson
// changes that was not meant to.
struct PlanningAuHasard : BancFamilles {
  // Gives 0 to nombre - 1, so nombre must not be 0. All choices come from this one generator,
  // which lets a seed repeat a whole run.
  Cardinal tire(std::size_t nombre) { return static_cast<Cardinal>(hasard() % nombre); }
  bool parfois() { return tire(3) == 0; }
  Cardinal parmi(const TCardinalDynArray& numeros) { return numeros[tire(numeros.size())]; }
  // One time in six the whole year. Otherwise up to five weeks that begin in weeks 1 to 10: draws
  // of 3 and then 2 give weeks 4 to 6.
  TypeDomaine semaines() {
    const Cardinal debut = 1 + tire(10);
    return tire(6) == 0 ? kAnnee : De(debut, debut + tire(5));
  }
  TypeDomaine peutEtre() { return parfois() ? semaines() : TypeDomaine(); }
  // One of the places 0, 2 and 4. So few make courses meet often.
  Cardinal place() { return 2 * tire(3); }
  // With a class or a group, others of them may come and go.
  Cardinal bouge(Cardinal ressource) {
    // The resource is given back unchanged so that a call can note it and pass it on at once. The
    // names go into portee, which must have been reset before.
    for (const Cardinal une : FigureDans(publics, ressource) ? publics : TCardinalDynArray{ressource}) {
      portee.Presents.insert(base.Ressource.Get(une).Nom);
    }
    return ressource;
  }
  TCardinalDynArray tous() const { return {ada, bob, eve, salle, labos, un, deux, trois, amphi, gradin}; }
  Cardinal qui() { return bouge(parmi(tous())); }

  Lecons lecons() const { return LeconsDe(base, base.Cours.NumerosArticles()); }
  // The father of a son; any other course stands for its own family.
  Cardinal chef(Cardinal cours) const {
    return base.Cours.EstFils(cours) ? TRequetesCours::NumeroPere(base, cours) : cours;
  }

  // What `vue` shows of the timetable is the same afterwards, whether the call succeeds or not.
  void conserve(const auto& appel, const auto& vue) {
    // Both sides pass through the same view, which can drop lessons or blank what may change. As
    // essaie absorbs a refusal, the comparison is made in that case too.
    const Lecons avant = Revues(lecons(), vue);
    essaie(appel);
    EXPECT_EQ(Revues(lecons(), vue), avant);
  }
  void conserve(const auto& appel) {
    conserve(appel, [](const Lecon&) { return true; });
  }
  // A call that fails changes nothing, unless some of its courses succeeded.
  void essaie(const auto& appel) const {
    // The whole image is compared, not just the lessons. An operation on several courses that
    // reports some successes is exempt, and an exception of another type goes through to the
    // caller.
    const Octets avant = image();
    try {
      appel();
    } catch (const EResultat& refus) {
      const auto* total = dynamic_cast<const TResultatOperationTableau*>(refus.GetResultat().get());
      if (!total || total->GetNombreSucces() == 0) EXPECT_TRUE(image() == avant) << TexteComplet(refus);
    }
  }

  void supprime(const TCardinalDynArray& cours, TypeDomaine domaine) {
    const Lecons avant = lecons();
    // Locked weeks are taken out of the target, so their lessons must survive: deleting weeks 3 to
    // 6 while 1 to 4 are locked may touch 5 and 6 only.
    const TypeDomaine visees = domaine - base.ParametresTemps->DomaineVerrouillage;
    conserve([&] { s.SupprimerTableau(cours, domaine, false, {Impose}, kOption); },
             [&](const Lecon& lecon) { return !visees.Contient(lecon.Semaine); });
    // Whatever is left was there before: a deletion may not create or alter a lesson. Both
    // multisets are sorted, as includes requires.
    EXPECT_TRUE(std::ranges::includes(avant, lecons()));
  }

  template <typename V>
  void changeSur(TypeDomaine domaine, V Lecon::*propriete, const auto& appel) {
    // The property is blanked in the weeks of the domain before and after, so any value is
    // accepted there, while the other properties and weeks must stay equal.
    conserve(appel, [&](Lecon& lecon) {
      if (domaine.Contient(lecon.Semaine)) lecon.*propriete = V();
      return true;
    });
  }

  // The same; and unless the call is refused, the lessons that a simple course has there get the value.
  template <typename V>
  void donneSur(const TCardinalDynArray& cours, TypeDomaine domaine, V Lecon::*propriete, const V& valeur,
                const auto& appel) {
    // Chosen before the call, which can turn a simple course into a father with sons.
    const TCardinalDynArray simples =
        Retenus(cours, [&](Cardinal n) { return base.Cours.Get(n).ParenteCours == TypeParenteCours::CoursSimple; });
    changeSur(domaine, propriete, [&] {
      // A refusal leaves by exception here, so the values below are looked at only after a
      // success.
      appel();
      for (const Cardinal simple : simples) {
        // If the call has split the course, its sons hold the lessons now and are read in its
        // place.
        for (const Lecon& lecon : LeconsDe(base, FilsOuCoursSeul(base, simple))) {
          if (domaine.Contient(lecon.Semaine)) EXPECT_EQ(lecon.*propriete, valeur) << lecon.Semaine;
        }
      }
    });
  }

  void scindePuisCompacte(Cardinal cours, TypeDomaine domaine) {
    // Neither son nor father. For such a course, splitting and then compacting should give back
    // the very same course.
    const bool simple = chef(cours) == cours && !base.Cours.EstPere(cours);
    const auto portrait = [&] {
      return fmt::format("{} {} {}", base.Cours.NumeroEnIdent(cours), etat(cours), presences(cours));
    };
    const std::string avant = portrait();
    Cardinal dans = 0, hors = 0;
    conserve([&] { s.Fractionner(cours, domaine, 1, dans, hors); });
    // Compaction may leave another number in charge, so the second compaction below starts from
    // the one that it returned.
    Cardinal compact = cours;
    conserve([&] { compact = compacte(cours); });
    if (simple && !groupesFiges) EXPECT_EQ(portrait(), avant);  // an exact group stays apart from one that is not
    // Revisions rise with each write, so an equal sum shows that the second compaction wrote
    // nothing to either table.
    const std::uint64_t revision = base.Cours.Revision() + base.RelationCours.Revision();
    compacte(compact);
    EXPECT_EQ(base.Cours.Revision() + base.RelationCours.Revision(), revision) << "a second compaction found work";
  }

  // These leave it to their caller whether somebody is free, and to compact: sons may have become alike.
  void changeUneRelation(Cardinal cours, TypeDomaine d) {
    const Cardinal presente = bouge(parmi({ada, bob, eve, salle, un, deux, trois}));
    // Once a class or a group has been changed by itself this stays set, until recommence has
    // removed the courses.
    groupesFiges |= FigureDans(publics, presente);
    // Only free weeks are given to the newcomer, since the call itself does not look for clashes
    // and the test accepts no double booking.
    const TypeDomaine libres = DomaineLibreRessourcesDuCours(base, presente, cours, d);
    Cardinal relation = NumeroRelationCoursDeRessourceEtCours(base, presente, cours);
    if (relation == 0) {
      s.CreerRelationCours(cours, presente, libres, true, relation);
    } else if (parfois()) {
      // The weeks of d that the relation already has are put back, as the resource may count as
      // busy in them through this very course.
      s.ModifierRelationCours(relation, libres | (d & base.RelationCours.Get(relation).DomaineRelation));
    } else if (parfois()) {
      s.SupprimerRelationCoursCoursEtRessource(cours, presente);
    } else {
      s.SupprimerRelationCours(relation, parfois());
    }
  }

  // Those who go leave all courses first.
  void supprimeUneRessource(IServiceRessource& genre, Cardinal partante) {
    TCardinalDynArray sortie;
    // An empty list of successors means that the one who leaves is not replaced.
    s.RemplacerRessourcesPourTableau(base.Cours.NumerosArticles(), sortie, bouge(partante), {}, kAnnee, true, kOption);
    genre.Supprimer(partante);
  }

  void changeUnGroupe(Cardinal groupe) {
    const Cardinal classe = bouge(parmi({un, deux, trois}));
    // Changing the group may only affect those who attended where the group itself did, so the
    // check on attendance is loosened there alone.
    portee.SeulementAvec = base.Ressource.Get(groupe).Nom;
    IServiceGroupe& groupes = service<IServiceGroupe>();
    parfois() ? groupes.SoustraireComposante(classe, groupe) : groupes.AjouterComposante(classe, groupe);
  }

  // Carries out one step. Each case says in portee what it may change before it makes its call,
  // because a refusal leaves by exception and the checks that follow still read portee.
  void agit(const TCardinalDynArray& choisis, Cardinal action, TypeDomaine d) {
    TCardinalDynArray sortie;
    Cardinal n = 0;
    const Cardinal cours = choisis.front();
    const bool force = parfois();
    // Must come before any draw through qui or bouge, which add names to it.
    portee = {};
    switch (action) {
      case 0:
      case 1:
        // A forced placement may push courses of other families out of the way.
        portee.AutresFamilles = force;
        s.ModifierPlaceSurDomaine(cours, n, place(), tire(8) == 0 ? Impose : Pose, d, true, force, false, {}, kAnnee);
        break;
      case 2:
        s.ModifierPlaceSurDomaine(cours, n, nulle, tire(4) == 0 ? NonPlacable : APoser, d, true, force, false, {}, d);
        break;
      case 3:
        portee.SemainesVerrouillees = false;
        portee.Demandes = true;
        for (const Cardinal present : tous()) bouge(present);  // who attends one course of a family only
        supprime(choisis, d);
        break;
      case 4:
        scindePuisCompacte(cours, d);
        break;
      case 5:
        // Both the one who leaves and the one who takes over are drawn through qui, so either may
        // come or go.
        s.RemplacerRessourcesPourTableau(choisis, sortie, qui(), {qui()}, d, force, kOption);
        break;
      case 6:
        portee.SemainesVerrouillees = false;
        s.ModifierDomaineRessourceNumeroTableau(qui(), choisis, d, peutEtre(), true, true, false, n, kOption);
        break;
      case 7:
        if (std::ranges::any_of(choisis, [&](Cardinal n) { return base.Cours.EstPere(n); })) {
          for (const Cardinal present : tous()) bouge(present);  // a mobile son may attend in weeks that a brother gets
        }
        conserve([&] { s.ModifierProprietesPlacementTableau(choisis, true, TypeMobiliteCours(tire(3)), kOption); });
        break;
      case 8:
        // The second course may belong to a family that was not chosen. The check on other
        // families is lifted, but conserve still compares all lessons.
        portee.AutresFamilles = true;
        conserve([&] {
          s.RegrouperCoursSimpleDansCoursPere({cours, parmi(base.Cours.NumerosArticles())}, true, force, false, n);
        });
        break;
      case 9:
        conserve([&] { force ? s.VerrouillerTableau(choisis, kOption) : s.DeverrouillerTableau(choisis, kOption); });
        break;
      case 10:
        donneSur(choisis, d, &Lecon::Memo, std::string(force ? "Examen" : ""),
                 [&] { s.ModifierMemoTableau(choisis, force ? "Examen" : "", d, sortie, kOption); });
        break;
      case 11:
        donneSur(choisis, d, &Lecon::Typologie, typologies[force],
                 [&] { s.ModifierTypologieTableau(choisis, typologies[force], d, sortie, kOption); });
        break;
      case 12:
        // Locks the first one to three weeks, or unlocks them all. Later steps work under that
        // lock until another draw or recommence changes it.
        verrouille(force ? De(1, 1 + tire(3)) : TypeDomaine());
        groupesFiges |= force;
        break;
      case 13:
        portee.SemainesVerrouillees = false;
        // Locked weeks are left out, so no new value is expected there and a change in them would
        // be noticed.
        donneSur({cours}, d - base.ParametresTemps->DomaineVerrouillage, &Lecon::Matiere, matieres[force],
                 [&] { s.ModifierMatiere(cours, matieres[force], d, n); });
        break;
      case 14:
        donneSur(choisis, d, &Lecon::Site, force ? nord : 0,
                 [&] { s.ModifierSiteTableau(choisis, force ? nord : 0, d, sortie, kOption); });
        break;
      case 15:
        donneSur(choisis, d, &Lecon::Ponderation, ponderations[force],
                 [&] { s.ModifierPonderationTableau(choisis, ponderations[force], d, sortie, kOption); });
        break;
      case 16:
        // Only the rest of each lesson is checked here, not whether it got the new duration.
        changeSur(d, &Lecon::Duree,
                  [&] { s.ModifierDureeTableau(choisis, 1 + tire(3), false, force, d, sortie, kOption); });
        break;
      case 17:
        // The number is kept in n because the same resource is needed for its name and for the
        // call.
        portee.SeulementAvec = base.Ressource.Get(n = qui()).Nom;
        changeSur(d, &Lecon::Ressources, [&] { s.SoustraireRessourceNumero(cours, n, d, kAnnee, 0, false); });
        break;
      case 18:
        conserve([&] { s.DupliquerTableau(choisis, d, sortie, kOption); });
        break;
      case 19:
        // Lessons in these weeks lose their place and leave the timetable, so the view shows the
        // other weeks only.
        conserve([&] { s.DepositionnerTableau(choisis, {}, d, sortie, kOption); },
                 [&](const Lecon& lecon) { return !d.Contient(lecon.Semaine); });
        break;
      case 20:
        portee.AutresFamilles = force;
        s.ModifierPlaceSurDomaine(cours, n, place(), Pose, d, parfois(), force, false, {Impose}, semaines());
        break;
      case 21:
        conserve([&] {
          force ? s.RendreNonPlacableTableau(choisis, sortie, kOption)
                : s.RendrePlacableTableau(choisis, sortie, kOption);
        });
        break;
      case 22:
        changeUneRelation(cours, d);
        // changeUneRelation does not compact, so it is done here before the state is checked.
        compacte(cours);
        break;
      case 23:
        portee.AutresFamilles = true;
        force ? supprimeUneRessource(service<IServiceProfesseur>(), eve)
              : supprimeUneRessource(service<IServiceSalle>(), salle);
        break;
      case 24:
        // These groups are used by courses of any family, so a change to one can reach courses
        // that were not chosen.
        portee.AutresFamilles = groupesFiges = true;
        changeUnGroupe(force ? amphi : gradin);
        break;
      case 25:
        portee.Demandes = true;
        conserve([&] {
          // Moves the first date by 0 or 7 days. Lessons are counted by week number and must look
          // the same afterwards.
          service<IServiceParametresTemps>().ModifierPremiereDate(base.ParametresTemps->PremiereDate + 7 * tire(2));
        });
        break;
      // Actions 26 and 27 both come here, so this call with its many drawn options is tried twice
      // as often as most others.
      default:
        portee.AutresFamilles = force;
        portee.SemainesVerrouillees = false;
        s.ModifierDomainesTableau(choisis, peutEtre(), peutEtre(), peutEtre(), peutEtre(), parfois(),
                                  parfois() ? static_cast<Integer>(tire(8)) : 0, true, {}, false,
                                  parfois() ? place() : nulle, force, parfois(), kAnnee, sortie, kOption);
    }
  }

  // Taken back, a step leaves no trace.
  void defait(const auto& geste) {
    const Octets avant = image();
    // The generator is kept with the state, so the step that the test makes next draws the same
    // values as the one taken back.
    const std::mt19937 suite = hasard;
    {
      // The transaction ends with this block, and the image can only be compared once that has
      // happened.
      const auto transaction = base.CreerTransaction(parfois());
      essaie(geste);
    }
    EXPECT_TRUE(image() == avant) << "it was not taken back";
    hasard = suite;
  }

  void recommence() {
    // Locks on weeks and on courses are lifted first, since they would keep courses from being
    // deleted.
    verrouille({});
    for (const Cardinal cours : base.Cours.NumerosArticles()) {
      if (base.Cours.EstVerrouille(cours)) change(cours, [](TypeCours& r) { r.Etat = Pose; });
    }
    // Sons are gone with their father when their turn comes.
    std::ignore = s.SupprimerTableau(base.Cours.NumerosArticles(), kAnnee, false, {}, OOT_ContinuerSiErreur);
    ASSERT_EQ(base.Cours.NombreArticles(), 0u);
    // With no course left, no group can differ from its classes any more, so portraits may be
    // compared again.
    groupesFiges = false;
  }

  // At least three courses, and a successor for whoever was deleted.
  void complete() {
    // The number is 0 on the first turn and that of a deleted article after case 23. In both cases
    // a new one is made, and tous picks it up at its next call.
    if (!base.Ressource.Existe(eve)) eve = ressource(TypeGenreRessource::Professeur, "Eve");
    if (!base.Ressource.Existe(salle)) salle = ressource(TypeGenreRessource::Salle, "Salle");
    while (base.Cours.NombreArticles() < 3) {
      const Cardinal neuf =
          parfois() ? mobile(4, De(1, 10), {bob, labos}) : fixe(De(1, 4 + tire(6)), {ada, un, labos, labos});
      // The group may be refused for this course, which is no failure as long as nothing has
      // changed.
      if (parfois()) essaie([&] { s.AjouterRessourceNumero(neuf, amphi, kAnnee, false); });
    }
  }

  Lecons verrouillees() const {
    return Revues(lecons(), [&](const Lecon& lecon) {
      return base.ParametresTemps->DomaineVerrouillage.Contient(lecon.Semaine);
    });
  }

  // Whom nobody took out attends as before.
  void verifieLesPresents(const Presents& avant) const {
    const Presents apres = PresentsDe(base);
    for (const auto& [semaine, presents] : avant) {
      const auto trouves = apres.find(semaine);
      // A family that no longer takes place in that week has nobody to compare. Whether it was
      // allowed to go is for the checks on lessons.
      if (trouves == apres.end()) continue;
      const bool peuventChanger = portee.SeulementAvec.empty() || presents.contains(portee.SeulementAvec);
      const auto restes = [&](std::set<std::string> noms) {
        // Names that may change are removed from both sides and the rest must be equal. If Bob and
        // Eve may, {Ada, Bob} and {Ada, Eve} both come down to {Ada}.
        std::erase_if(noms, [&](const std::string& nom) { return peuventChanger && portee.Presents.contains(nom); });
        return noms;
      };
      EXPECT_EQ(restes(trouves->second), restes(presents)) << "week " << semaine.second;
    }
  }

  // Now and then the roll of a course is called. That stays with its session, or goes with it.
  void faitLAppel(Cardinal cours) {
    const TypeCours& article = base.Cours.Get(cours);
    if (article.EstPere() || !article.EstPlace() || !parfois()) return;
    const Cardinal semaine = article.DomaineCours.PremiereSemaine();
    // One roll call per course and week is enough, so a second is not created.
    if (base.Appel.NumeroArticleDeCoursEtSemaine(cours, semaine) != 0) return;
    base.Appel.Creer([&](TypeAppel& r) {
      r.NumeroCours = cours;
      r.Semaine = semaine;
    });
  }

  // Now and then somebody has asked for a course. His request follows it as long as it waits.
  void demande(Cardinal numero) {
    const TypeCours& cours = base.Cours.Get(numero);
    if (cours.ParenteCours != TypeParenteCours::CoursSimple || tire(6) != 0) return;
    if (!base.DemandeReservation.NumerosArticlesDeCoursNumero(numero).empty()) return;
    base.DemandeReservation.Creer([&](TypeDemandeReservation& r) {
      r.GenreDemandeur = ddrUtilisateur;
      r.NumeroDemandeur = demandeur;
      r.NumeroCours = numero;
      r.NumeroMatiere = cours.NumeroMatiere;
      r.NumeroTypologie = cours.NumeroTypologie;
      // The request is copied from the course and agrees with it at first, so a later difference
      // comes from a step.
      r.DomaineDemande = cours.DomaineEffectif();
      r.DureeDemande = cours.Duree;
      r.Place = cours.Place;
    });
  }
  std::size_t demandesDeCours() const {
    return base.DemandeReservation.Filtrer([](const auto& r) { return r.NumeroCours != 0; }).size();
  }

  // Now and then by somebody who may change nothing but who attends.
  void changeDUtilisateur() {
    // Rights are given back on each turn, and about one turn in ten then goes without the three
    // that concern courses.
    utilisateur.Refuses.clear();
    if (tire(10) == 0) {
      utilisateur.Refuses = {TypeDroit::CreationDeCours, TypeDroit::ModificationDeCours, TypeDroit::SuppressionDeCours};
    }
  }

  static constexpr auto kOption = kAnnulerSiErreur;
  const Cardinal trois = ressource(TypeGenreRessource::Classe, "Trois");
  // Both groups contain deux, so a course of one and a course of the other compete for the same
  // class.
  const Cardinal amphi = regroupement({un, deux}), gradin = regroupement({deux, trois}, "Gradin");
  // Members are initialised in the order of their declaration, so this list has to stay below the
  // classes and groups that it names.
  const TCardinalDynArray publics = {un, deux, trois, amphi, gradin};
  Cardinal eve = 0, salle = 0;  // who may be deleted
  // In this array and the two after it, index 0 is the default and index 1 a new article, so
  // `force` serves as the index.
  const std::array<Cardinal, 2> typologies = {base.TypologieCours.NumeroParDefaut(),
                                              base.TypologieCours.Creer([](auto& r) { r.Nom = "Oral"; })};
  const std::array<Cardinal, 2> matieres = {base.Matiere.FNumeroArticleVide,
                                            base.Matiere.Creer([](auto& r) { r.Libelle = "Chimie"; })};
  const std::array<Cardinal, 2> ponderations = {base.Ponderation.FNumeroArticleDefaut,
                                                base.Ponderation.Creer([](auto& r) { r.Valeur = 54001; })};
  const Cardinal demandeur = base.CopieUtilisateur.Creer([](auto& r) { r.Nom = "Moi"; });
  const Cardinal nord = base.Site.Creer([](auto& r) { r.Nom = "Nord"; });
  const unsigned graine = ReglageDuHasard("HASARD_GRAINE", 12);
  // Declared after graine, which has to be initialised before it can seed the generator.
  std::mt19937 hasard{graine};
  Portee portee;
};

TEST_F(PlanningAuHasard, NoOperationLeavesAnAnomalyOrChangesAnotherLesson) {
  c.ModePlacementManuel = true;
  base.Ressource.Modifier(labos, [](auto& r) { r.NombreSalles = 50; });  // a forced placement may overfill a group
  // Stops at the first failure, so the trace describes the turn that caused it and not what
  // followed from it.
  for (unsigned tour = 0; tour < 900 * ReglageDuHasard("HASARD_PASSES", 1) && !HasFailure(); ++tour) {
    // Every 60 turns the courses are cleared, which makes 15 fresh starts in 900 turns.
    if (tour % 60 == 0) recommence();
    complete();
    TCardinalDynArray choisis = {parmi(base.Cours.NumerosArticles())};
    while (parfois()) choisis.push_back(parmi(base.Cours.NumerosArticles()));
    // The families are noted before the step, which may delete courses or give them another
    // father.
    const TCardinalDynArray familles = Convertis(choisis, [&](Cardinal n) { return chef(n); });
    const Cardinal action = tire(28);
    const TypeDomaine domaine = semaines();
    changeDUtilisateur();
    std::string vus;
    // Written down now, because the chosen courses may be gone when a check fails.
    for (const Cardinal n : choisis) vus += fmt::format(" {} of {} with {};", etat(n), etat(chef(n)), presences(n));
    SCOPED_TRACE(fmt::format("seed {}, turn {}, action {} in {}, locked {}, {} on{}", graine, tour, action,
                             domaine.EnChaine(), base.ParametresTemps->DomaineVerrouillage.EnChaine(),
                             utilisateur.Refuses.empty() ? "" : "without rights,", vus));
    // The courses outside the chosen families. If a step deletes one, LeconsDe passes over its
    // number and the missing lessons show in the comparison.
    TCardinalDynArray autres = base.Cours.NumerosArticles();
    std::erase_if(autres, [&](Cardinal autre) { return FigureDans(familles, chef(autre)); });
    const Lecons desAutres = LeconsDe(base, autres);
    const Lecons figees = verrouillees();
    const std::size_t demandes = demandesDeCours();
    const Presents presents = PresentsDe(base);
    const auto geste = [&] { agit(choisis, action, domaine); };
    // One time in three the step is first made and taken back. The snapshots above stay valid for
    // the real attempt, as the state must be the same again.
    if (parfois()) defait(geste);
    essaie(geste);
    if (!portee.AutresFamilles) EXPECT_EQ(LeconsDe(base, autres), desAutres);
    if (!portee.SemainesVerrouillees) EXPECT_EQ(verrouillees(), figees);
    if (!portee.Demandes) EXPECT_EQ(demandesDeCours(), demandes) << "a request has lost its course";
    verifieLesPresents(presents);
    EXPECT_EQ(AppelsSansSeance(base) + DemandesEnDesaccord(base), "");
    EXPECT_TRUE(ChercherDoublesReservations(base).empty()) << "a double booking";
    // The next turn may begin with recommence and complete, which need the right to delete and
    // create courses.
    utilisateur.Refuses.clear();
    for (const Cardinal numero : base.Cours.Numeros()) {
      // Roll calls and requests are added after the checks on this step, so the steps of later
      // turns have something to carry along.
      faitLAppel(numero);
      demande(numero);
    }
    EXPECT_EQ(anomalies(), "") << vus;
  }
}

}  // namespace
