#include <random>

#include "domaine/cours/appel.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/reservations/demande_reservation.h"
#include "regles/numeros.h"
#include "tests/services/cours/banc_familles.h"
#include "tests/services/hasard/invariants.h"

namespace {

// What takes place in one week.
struct Lecon {
  Cardinal Semaine;
  Cardinal Place, Duree;
  std::string Ressources;
  std::string Memo;
  Cardinal Typologie, Matiere, Ponderation, PonderationT2, Site;
  auto operator<=>(const Lecon&) const = default;
  friend void PrintTo(const Lecon& l, std::ostream* os) {
    *os << fmt::format("week {}: {}+{}{} '{}' {} {} {} {} {}", l.Semaine, l.Place, l.Duree, l.Ressources, l.Memo,
                       l.Typologie, l.Matiere, l.Ponderation, l.PonderationT2, l.Site);
  }
};
using Lecons = std::multiset<Lecon>;

// Without those for which `garder`, which may change them, answers false.
Lecons Revues(const Lecons& lecons, const auto& garder) {
  Lecons revues;
  for (Lecon lecon : lecons) {
    if (garder(lecon)) revues.insert(lecon);
  }
  return revues;
}

// Whatever is done to the weeks of a few courses, in any order, they stay consistent, and no lesson changes that was
// not meant to.
struct SemainesAuHasard : BancFamilles {
  Cardinal tire(std::size_t nombre) { return static_cast<Cardinal>(hasard() % nombre); }
  bool parfois() { return tire(3) == 0; }
  Cardinal parmi(const TCardinalDynArray& numeros) { return numeros[tire(numeros.size())]; }
  TypeDomaine semaines() {
    const Cardinal debut = 1 + tire(10);
    return tire(6) == 0 ? kAnnee : De(debut, debut + tire(5));
  }
  TypeDomaine peutEtre() { return parfois() ? semaines() : TypeDomaine(); }
  Cardinal place() { return 2 * tire(3); }
  Cardinal qui() { return parmi({ada, bob, un, deux, trois, labos, amphi, gradin}); }

  void ajouteLecons(Cardinal numero, Lecons& lecons) const {
    const TypeCours& cours = base.Cours.Get(numero);
    if (cours.EstPere() || !cours.EstPlace()) return;
    for (const Cardinal semaine : cours.DomaineCours) {
      std::string texte;
      for (const Cardinal lien : base.RelationCours.RelationsDuCours(numero)) {
        const TypeRelationCours& relation = base.RelationCours.Get(lien);
        if (relation.DomaineRelation.Contient(semaine)) texte += " " + base.Ressource.Get(relation.NumeroRessource).Nom;
      }
      lecons.insert({semaine, cours.Place, cours.Duree, texte, std::string(StrMemoCoursNumero(base, numero)),
                     cours.NumeroTypologie, cours.NumeroMatiere, cours.NumeroPonderation, cours.NumeroPonderationT2,
                     cours.NumeroSite});
    }
  }
  Lecons lecons(const TCardinalDynArray& cours) const {
    Lecons toutes;
    for (const Cardinal numero : cours) {
      if (base.Cours.Existe(numero)) ajouteLecons(numero, toutes);
    }
    return toutes;
  }
  Lecons lecons() const { return lecons(base.Cours.NumerosArticles()); }
  Cardinal chef(Cardinal cours) const {
    return base.Cours.EstFils(cours) ? TRequetesCours::NumeroPere(base, cours) : cours;
  }

  // What `vue` shows of the timetable is the same afterwards, whether the call succeeds or not.
  void conserve(const auto& appel, const auto& vue) {
    const Lecons avant = Revues(lecons(), vue);
    essaie(appel);
    EXPECT_EQ(Revues(lecons(), vue), avant);
  }
  void conserve(const auto& appel) {
    conserve(appel, [](const Lecon&) { return true; });
  }
  // A call that fails changes nothing, unless some of its courses succeeded.
  void essaie(const auto& appel) const {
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
    const TypeDomaine visees = domaine - base.ParametresTemps->DomaineVerrouillage;
    conserve([&] { s.SupprimerTableau(cours, domaine, false, {Impose}, kOption); },
             [&](const Lecon& lecon) { return !visees.Contient(lecon.Semaine); });
    EXPECT_TRUE(std::ranges::includes(avant, lecons()));
  }

  template <typename V>
  void changeSur(TypeDomaine domaine, V Lecon::*propriete, const auto& appel) {
    conserve(appel, [&](Lecon& lecon) {
      if (domaine.Contient(lecon.Semaine)) lecon.*propriete = V();
      return true;
    });
  }

  // The same; and unless the call is refused, the lessons that a simple course has there get the value.
  template <typename V>
  void donneSur(const TCardinalDynArray& cours, TypeDomaine domaine, V Lecon::*propriete, const V& valeur,
                const auto& appel) {
    const TCardinalDynArray simples =
        Retenus(cours, [&](Cardinal n) { return base.Cours.Get(n).ParenteCours == TypeParenteCours::CoursSimple; });
    changeSur(domaine, propriete, [&] {
      appel();
      for (const Cardinal simple : simples) {
        for (const Lecon& lecon : lecons(FilsOuCoursSeul(base, simple))) {
          if (domaine.Contient(lecon.Semaine)) EXPECT_EQ(lecon.*propriete, valeur) << lecon.Semaine;
        }
      }
    });
  }

  void scindePuisCompacte(Cardinal cours, TypeDomaine domaine) {
    const bool simple = chef(cours) == cours && !base.Cours.EstPere(cours);
    const auto portrait = [&] {
      return fmt::format("{} {} {}", base.Cours.NumeroEnIdent(cours), etat(cours), presences(cours));
    };
    const std::string avant = portrait();
    Cardinal dans = 0, hors = 0;
    conserve([&] { s.Fractionner(cours, domaine, 1, dans, hors); });
    Cardinal compact = cours;
    conserve([&] { compact = compacte(cours); });
    if (simple) EXPECT_EQ(portrait(), avant);
    const std::uint64_t revision = base.Cours.Revision() + base.RelationCours.Revision();
    compacte(compact);
    EXPECT_EQ(base.Cours.Revision() + base.RelationCours.Revision(), revision) << "a second compaction found work";
  }

  // `chezLesAutres`: other families may change, also when it fails half way.
  void agit(const TCardinalDynArray& choisis, Cardinal action, TypeDomaine d, bool& chezLesAutres) {
    TCardinalDynArray sortie;
    Cardinal n = 0;
    const Cardinal cours = choisis.front();
    const bool force = parfois();
    chezLesAutres = action == 8 || (force && (action < 2 || action == 20 || action > 21));
    switch (action) {
      case 0:
      case 1:
        s.ModifierPlaceSurDomaine(cours, n, place(), tire(8) == 0 ? Impose : Pose, d, true, force, false, {}, kAnnee);
        break;
      case 2:
        s.ModifierPlaceSurDomaine(cours, n, nulle, tire(4) == 0 ? NonPlacable : APoser, d, true, force, false, {}, d);
        break;
      case 3:
        supprime(choisis, d);
        break;
      case 4:
        scindePuisCompacte(cours, d);
        break;
      case 5:
        s.RemplacerRessourcesPourTableau(choisis, sortie, qui(), {qui()}, d, force, kOption);
        break;
      case 6:
        s.ModifierDomaineRessourceNumeroTableau(qui(), choisis, d, peutEtre(), true, true, false, n, kOption);
        break;
      case 7:
        conserve([&] { s.ModifierProprietesPlacementTableau(choisis, true, TypeMobiliteCours(tire(3)), kOption); });
        break;
      case 8:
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
        verrouille(force ? De(1, 1 + tire(3)) : TypeDomaine());
        groupesFiges |= force;
        break;
      case 13:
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
        changeSur(d, &Lecon::Duree,
                  [&] { s.ModifierDureeTableau(choisis, 1 + tire(3), false, force, d, sortie, kOption); });
        break;
      case 17:
        changeSur(d, &Lecon::Ressources, [&] { s.SoustraireRessourceNumero(cours, qui(), d, kAnnee, 0, false); });
        break;
      case 18:
        conserve([&] { s.DupliquerTableau(choisis, d, sortie, kOption); });
        break;
      case 19:
        conserve([&] { s.DepositionnerTableau(choisis, {}, d, sortie, kOption); },
                 [&](const Lecon& lecon) { return !d.Contient(lecon.Semaine); });
        break;
      case 20:
        s.ModifierPlaceSurDomaine(cours, n, place(), Pose, d, parfois(), force, false, {Impose}, semaines());
        break;
      case 21:
        conserve([&] {
          force ? s.RendreNonPlacableTableau(choisis, sortie, kOption)
                : s.RendrePlacableTableau(choisis, sortie, kOption);
        });
        break;
      default:
        s.ModifierDomainesTableau(choisis, peutEtre(), peutEtre(), peutEtre(), peutEtre(), parfois(),
                                  parfois() ? static_cast<Integer>(tire(8)) : 0, true, {}, false,
                                  parfois() ? place() : nulle, force, parfois(), kAnnee, sortie, kOption);
    }
  }

  void recommence() {
    verrouille({});
    for (const Cardinal cours : base.Cours.NumerosArticles()) {
      if (base.Cours.EstVerrouille(cours)) change(cours, [](TypeCours& r) { r.Etat = Pose; });
    }
    // Sons are gone with their father when their turn comes.
    std::ignore = s.SupprimerTableau(base.Cours.NumerosArticles(), kAnnee, false, {}, OOT_ContinuerSiErreur);
    ASSERT_EQ(base.Cours.NombreArticles(), 0u);
    groupesFiges = false;
  }

  // Whatever weeks they are given: deletion, another subject, other weeks for the course or for a resource.
  static bool respecteLeVerrou(Cardinal action) { return action == 3 || action == 6 || action == 13 || action > 21; }
  Lecons verrouillees() const {
    return Revues(lecons(), [&](const Lecon& lecon) {
      return base.ParametresTemps->DomaineVerrouillage.Contient(lecon.Semaine);
    });
  }

  // Now and then the roll of a course is called. That stays with its session, or goes with it.
  void faitLAppel(Cardinal cours) {
    const TypeCours& article = base.Cours.Get(cours);
    if (article.EstPere() || !article.EstPlace() || !parfois()) return;
    const Cardinal semaine = article.DomaineCours.PremiereSemaine();
    if (base.Appel.NumeroArticleDeCoursEtSemaine(cours, semaine) != 0) return;
    base.Appel.Creer([&](TypeAppel& r) {
      r.NumeroCours = cours;
      r.Semaine = semaine;
    });
  }
  void verifieLesAppels() const {
    for (const Cardinal appel : base.Appel.Numeros()) {
      const auto& [ident, numero, semaine] = base.Appel.Get(appel);
      const TypeCours& cours = base.Cours.Get(numero);
      const bool attend = cours.CoursMobile && !cours.EstPlace();  // it may come back to these weeks
      EXPECT_TRUE(!cours.EstPere() && (attend || cours.DomaineCours.Contient(semaine)))
          << "the roll call of week " << semaine << " for " << etat(numero);
    }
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
      r.DomaineDemande = cours.DomaineEffectif();
      r.DureeDemande = cours.Duree;
      r.Place = cours.Place;
    });
  }
  std::size_t demandesDeCours() const {
    return base.DemandeReservation.Filtrer([](const auto& r) { return r.NumeroCours != 0; }).size();
  }
  void verifieLesDemandes() const {
    for (const Cardinal numero : base.DemandeReservation.Numeros()) {
      const TypeDemandeReservation& r = base.DemandeReservation.Get(numero);
      const TypeCours* cours = base.Cours.TryGet(r.NumeroCours);
      if (!cours || cours->ParenteCours != TypeParenteCours::CoursSimple) continue;
      EXPECT_EQ(std::pair(r.DomaineDemande, r.DureeDemande), std::pair(cours->DomaineEffectif(), cours->Duree))
          << "request for " << etat(r.NumeroCours);
      if (cours->EstPlace()) EXPECT_EQ(r.Place, cours->Place) << "request for " << etat(r.NumeroCours);
    }
  }

  // Now and then by somebody who may change nothing but who attends.
  void changeDUtilisateur() {
    utilisateur.Refuses.clear();
    if (tire(10) == 0) {
      utilisateur.Refuses = {TypeDroit::CreationDeCours, TypeDroit::ModificationDeCours, TypeDroit::SuppressionDeCours};
    }
  }

  static constexpr auto kOption = kAnnulerSiErreur;
  const Cardinal trois = ressource(TypeGenreRessource::Classe, "Trois");
  const Cardinal amphi = regroupement({un, deux}), gradin = regroupement({deux, trois});
  const std::array<Cardinal, 2> typologies = {base.TypologieCours.NumeroParDefaut(),
                                              base.TypologieCours.Creer([](auto& r) { r.Nom = "Oral"; })};
  const std::array<Cardinal, 2> matieres = {base.Matiere.FNumeroArticleVide,
                                            base.Matiere.Creer([](auto& r) { r.Libelle = "Chimie"; })};
  const std::array<Cardinal, 2> ponderations = {base.Ponderation.FNumeroArticleDefaut,
                                                base.Ponderation.Creer([](auto& r) { r.Valeur = 54001; })};
  const Cardinal demandeur = base.CopieUtilisateur.Creer([](auto& r) { r.Nom = "Moi"; });
  const Cardinal nord = base.Site.Creer([](auto& r) { r.Nom = "Nord"; });
  std::mt19937 hasard{ReglageDuHasard("HASARD_GRAINE", 12)};
};

TEST_F(SemainesAuHasard, NoOperationLeavesAnAnomalyOrChangesAnotherLesson) {
  c.ModePlacementManuel = true;
  base.Ressource.Modifier(labos, [](auto& r) { r.NombreSalles = 50; });  // a forced placement may overfill a group
  for (unsigned tour = 0; tour < 900 * ReglageDuHasard("HASARD_PASSES", 1) && !HasFailure(); ++tour) {
    if (tour % 60 == 0) recommence();
    while (base.Cours.NombreArticles() < 3) {
      parfois() ? mobile(4, De(1, 10), {bob, labos}) : fixe(De(1, 4 + tire(6)), {ada, un, labos, labos});
    }
    TCardinalDynArray choisis = {parmi(base.Cours.NumerosArticles())};
    while (parfois()) choisis.push_back(parmi(base.Cours.NumerosArticles()));
    const TCardinalDynArray familles = Convertis(choisis, [&](Cardinal n) { return chef(n); });
    const Cardinal action = tire(24);
    const TypeDomaine domaine = semaines();
    changeDUtilisateur();
    std::string vus;
    for (const Cardinal n : choisis) vus += fmt::format(" {} of {} with {};", etat(n), etat(chef(n)), presences(n));
    SCOPED_TRACE(fmt::format("turn {}, action {} in {}, locked {}, {} on{}", tour, action, domaine.EnChaine(),
                             base.ParametresTemps->DomaineVerrouillage.EnChaine(),
                             utilisateur.Refuses.empty() ? "" : "without rights,", vus));
    TCardinalDynArray autres = base.Cours.NumerosArticles();
    std::erase_if(autres, [&](Cardinal autre) { return FigureDans(familles, chef(autre)); });
    const Lecons desAutres = lecons(autres);
    const Lecons figees = verrouillees();
    const std::size_t demandes = demandesDeCours();
    bool chezLesAutres = false;
    essaie([&] { agit(choisis, action, domaine, chezLesAutres); });
    if (!chezLesAutres) EXPECT_EQ(lecons(autres), desAutres);
    if (respecteLeVerrou(action)) EXPECT_EQ(verrouillees(), figees);
    if (action != 3) EXPECT_EQ(demandesDeCours(), demandes) << "a request has lost its course";
    verifieLesAppels();
    verifieLesDemandes();
    EXPECT_TRUE(ChercherDoublesReservations(base).empty()) << "a double booking";
    utilisateur.Refuses.clear();
    for (const Cardinal numero : base.Cours.Numeros()) {
      faitLAppel(numero);
      demande(numero);
    }
    EXPECT_EQ(anomalies(), "") << vus;
  }
}

}  // namespace
