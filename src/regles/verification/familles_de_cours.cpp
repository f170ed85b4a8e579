// The tests of what the rows of a course, of its father and of its sons say.

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/parametres/temps.h"
#include "regles/cours/modification.h"
#include "regles/cours/parente.h"
#include "regles/numeros.h"
#include "regles/verification/tests_cours.h"

using enum TypeCauseReparation;

namespace {

// A course and what it should be.
struct Correction : TypeCours {
  // The base class is a copy to be corrected, while Avant points to the row in the base, which
  // must therefore stay unchanged as long as the correction lives.
  Correction(const TBaseXiCX& base, Cardinal numero)
      : TypeCours(base.Cours.Get(numero)), Numero(numero), Avant(&base.Cours.Get(numero)) {}

  // Compares the copy with the row, so a test has only to correct fields and need not say what it
  // touched. A field that is not listed here, such as RaisonEchec, gives no cause when it alone
  // changes.
  TypeCausesReparation Causes() const {
    TypeCausesReparation causes;
    const auto noter = [&](bool change, TypeCauseReparation cause) {
      if (change) causes.Ajouter(cause);
    };
    noter(Duree != Avant->Duree, DureeInvalide);
    noter(Protection != Avant->Protection || Proprietaire != Avant->Proprietaire, ProtectionInvalide);
    noter(Place != Avant->Place, EstPere() ? PlacePereInvalide : PlaceInvalide);
    noter(Etat != Avant->Etat, EstPere() ? EtatPereInvalide : EtatInvalide);
    // Bit for bit: equal sets may differ outside the year.
    noter(DomaineCours.EnInt64() != Avant->DomaineCours.EnInt64(), DomaineCoursInvalide);
    noter(DomainePotentiel.EnInt64() != Avant->DomainePotentiel.EnInt64(), DomainePotentielInvalide);
    noter(CoursMobile != Avant->CoursMobile, MobiliteInvalide);
    noter(Fractionnement != Avant->Fractionnement, FractionnementInvalide);
    noter(NombreSemaines != Avant->NombreSemaines, NombreSeancesInvalide);
    noter(Compactabilite != Avant->Compactabilite, CompactabiliteInvalide);
    return causes;
  }

  void Signaler(std::string_view motif, Anomalies& anomalies) const {
    const TypeCausesReparation causes = Causes();
    if (causes.EstVide()) return;
    anomalies.push_back({causes, Porteur::Cours, Numero, motif, {remede::RecrireCours{Numero, *this}}});
  }

  Cardinal Numero;
  const TypeCours* Avant;
};

// Those that are sons indeed; what else hangs on a course is a matter of its parent relations.
std::vector<Correction> FilsACorriger(const TBaseXiCX& base, Cardinal pere) {
  std::vector<Correction> fils;
  if (!base.Cours.EstPere(pere)) return fils;
  for (const Cardinal numero : base.RelationParenteCours.ListeFils(pere)) {
    if (base.Cours.EstFils(numero)) fils.emplace_back(base, numero);
  }
  return fils;
}

void CorrigerPlacement(const TypeParametresTemps& temps, TypeCours& cours) {
  // The rest of the division is the place within the day, and a course may not run into the next
  // one. With 10 places a day, place 27 is place 7 of its day and leaves 3: a duration of 3 fits,
  // 4 does not.
  const bool tient =
      cours.Place < temps.NONPLACE && cours.Duree <= temps.PlacesParJour - cours.Place % temps.PlacesParJour;
  // A placed course must fit, and one that is not placed must hold exactly NONPLACE. Any other
  // combination, or a state outside the enumeration, ends as a failure without a place.
  if (ValeurEnumereeValide(cours.Etat) && (cours.EstPlace() ? tient : cours.Place == temps.NONPLACE)) return;
  cours.Place = temps.NONPLACE;
  cours.Etat = TypeEtatCours::EnEchec;
  cours.RaisonEchec = TypeRaisonEchec::Indetermine;
}

// A course that is not mobile has the same weeks twice. Where they differ, those that are as many as its sessions are
// right.
void AccorderSemainesFixes(TypeCours& cours) {
  const auto confirmees = [&](TypeDomaine semaines) { return semaines.NombreSemaines() == cours.NombreSemaines; };
  // With 4 sessions, 3 weeks held and 4 potential ones, the potential weeks win. When both counts
  // agree with the sessions, or neither does, the held weeks stay, unless they are empty.
  if (cours.DomaineCours.EstVide() || (!confirmees(cours.DomaineCours) && confirmees(cours.DomainePotentiel))) {
    cours.DomaineCours = cours.DomainePotentiel;
  }
}

void RamenerALAnnee(TypeCours& cours) {
  cours.DomaineCours &= TypeDomaine::Complet();
  cours.DomainePotentiel |= cours.DomaineCours;
}

// Placed in no week, a mobile course waits. Answers whether it does.
bool MettreEnAttente(const TypeParametresTemps& temps, TypeCours& cours) {
  // Only a placed course that still has weeks escapes. A placed one without weeks loses its place,
  // and whoever waits ends with no weeks and with 1 to kSeancesMax sessions.
  if (cours.EstPlace() && !cours.DomaineCours.EstVide()) return false;
  if (cours.EstPlace()) {
    cours.Etat = TypeEtatCours::APoser;
    cours.Place = temps.NONPLACE;
  }
  cours.DomaineCours = {};
  cours.NombreSemaines = std::clamp<Cardinal>(cours.NombreSemaines, 1, kSeancesMax);
  return true;
}

void CorrigerDomainesSimples(const TypeParametresTemps& temps, TypeCours& cours) {
  using enum TypeGenreFractionnement;
  if (!cours.CoursMobile) AccorderSemainesFixes(cours);
  RamenerALAnnee(cours);
  // Without superposition there is at most one session a week: 12 sessions over 10 potential weeks
  // become 10. A superposable course must be mobile, unless it is fixed with as many weeks as
  // sessions; then nothing is superposed and Fractionnement changes instead.
  if (cours.Fractionnement != Superposable) {
    cours.NombreSemaines = std::min(cours.NombreSemaines, cours.DomainePotentiel.NombreSemaines());
  } else if (!cours.CoursMobile && cours.DomaineCours.NombreSemaines() == cours.NombreSemaines) {
    cours.Fractionnement = SansSuperposition;
  } else {
    cours.CoursMobile = true;
  }
  if (cours.CoursMobile && MettreEnAttente(temps, cours)) return;
  if (!cours.CoursMobile) cours.DomainePotentiel = cours.DomaineCours;
  cours.NombreSemaines = cours.DomaineCours.NombreSemaines();
}

using Fils = std::vector<Correction>;

// What most members of a family say; the father, when they are divided.
template <typename V>
V AvisDeLaFamille(const TypeCours& pere, const Fils& tous, V TypeCours::*champ) {
  // Only the value of the first son that differs from the father is put to the vote, and the
  // father counts as one member. With 3 sons, 2 against him give 4 > 4, which fails, and he
  // prevails; with 3 against him, 6 > 4 and their value wins.
  const auto autre = std::ranges::find_if(tous, [&](const TypeCours& un) { return un.*champ != pere.*champ; });
  if (autre == tous.end()) return pere.*champ;
  const auto voix = std::ranges::count_if(tous, [&](const TypeCours& un) { return un.*champ == (*autre).*champ; });
  return 2 * voix > std::ssize(tous) + 1 ? (*autre).*champ : pere.*champ;
}

Cardinal TotalDesSeances(const Fils& tous) {
  Cardinal total = 0;
  for (const Correction& un : tous) total += un.NombreSemaines;
  return total;
}

// Of the sons that wait, the one that asks for the most gives way first, and keeps a session.
void LimiterLesSeances(Fils& tous, Cardinal possibles) {
  // What a son can give up: nothing when placed, since his weeks make his sessions, otherwise all
  // but one session.
  const auto enTrop = [](const Correction& un) { return un.EstPlace() ? 0 : un.NombreSemaines - 1; };
  // With two waiting sons of 5 and 3 sessions and 6 possible, the first gives min(4, 2) = 2 and
  // the total falls to 6. The loop also ends when nobody has anything left to give, so the total
  // may stay above the limit; the caller must check it again.
  for (Cardinal total = TotalDesSeances(tous); total > possibles; total = TotalDesSeances(tous)) {
    Correction& premier = *std::ranges::max_element(tous, {}, enTrop);
    if (enTrop(premier) == 0) return;
    premier.NombreSemaines -= std::min(enTrop(premier), total - possibles);
  }
}

struct Semaines {
  TypeDomaine Potentielles, Placees;
  bool Partagees = false;
};
Semaines SemainesDesFils(const Fils& tous) {
  Semaines semaines;
  TypeDomaine prises;
  for (const Correction& un : tous) {
    semaines.Partagees |= !(un.DomaineCours & prises).EstVide();
    prises |= un.DomaineCours;
    semaines.Potentielles |= un.DomainePotentiel;
    if (un.EstPlace()) semaines.Placees |= un.DomaineCours;
  }
  return semaines;
}

// The father has the weeks of all his sons: beside those of the others, his tell where a placed one was.
void RetrouverSemainesDuFils(const TypeCours& pere, const Fils& tous, Correction& fils) {
  if (!fils.EstPlace() || fils.DomaineCours.NombreSemaines() == fils.NombreSemaines) return;
  // If the father has weeks 1 to 6 and the other sons hold 1 to 3, then 4 to 6 are left; they are
  // taken only when their count is that of the son's sessions, here 3. Otherwise his weeks stay as
  // they are.
  TypeDomaine siennes = pere.DomaineCours;
  for (const Correction& autre : tous) {
    if (&autre != &fils) siennes -= autre.DomaineCours;
  }
  if (siennes.NombreSemaines() == fils.NombreSemaines) fils.DomaineCours = siennes;
}

// The same with his sessions, for one that waits with none, or with more than the family has weeks for.
void RetrouverSeancesDuFils(const TypeCours& pere, const Fils& tous, Correction& fils) {
  const Cardinal total = TotalDesSeances(tous), autres = total - fils.NombreSemaines;
  const bool possible =
      pere.Fractionnement == TypeGenreFractionnement::Superposable || total <= pere.DomainePotentiel.NombreSemaines();
  if (fils.EstPlace() || (fils.NombreSemaines != 0 && possible)) return;
  // With 10 sessions for the father and 7 for the other sons, the son gets 3. The test also keeps
  // the subtraction from going below zero.
  if (pere.NombreSemaines > autres) fils.NombreSemaines = pere.NombreSemaines - autres;
}

void CorrigerDomainesDeLaFamille(const TBaseXiCX& base, TypeCours& pere, Fils& tous) {
  using enum TypeGenreFractionnement;
  // The order matters: first the fields the family must share, then each son against the father's
  // weeks and sessions as his row has them, and only then the father from his sons. Sons are
  // mended in turn, so a later one is compared with the already corrected earlier ones.
  pere.Fractionnement = AvisDeLaFamille(pere, tous, &TypeCours::Fractionnement);
  pere.CoursMobile = AvisDeLaFamille(pere, tous, &TypeCours::CoursMobile);
  for (Correction& fils : tous) {
    if (!pere.CoursMobile) AccorderSemainesFixes(fils);
    RetrouverSemainesDuFils(pere, tous, fils);
    RetrouverSeancesDuFils(pere, tous, fils);
    RamenerALAnnee(fils);
    if (!pere.CoursMobile || !MettreEnAttente(*base.ParametresTemps, fils)) {
      fils.NombreSemaines = fils.DomaineCours.NombreSemaines();
    }
  }
  const Semaines semaines = SemainesDesFils(tous);
  const bool partagees = pere.Fractionnement == Superposable || semaines.Partagees;
  // If weeks are shared, only kSeancesMax limits the sessions; otherwise the sons that wait give
  // way until all fit in the potential weeks. If that does not suffice, sessions must share weeks,
  // and the next line makes the family superposable.
  LimiterLesSeances(tous, partagees ? kSeancesMax : semaines.Potentielles.NombreSemaines());
  if (partagees || TotalDesSeances(tous) > semaines.Potentielles.NombreSemaines()) pere.Fractionnement = Superposable;

  pere.CoursMobile |= pere.Fractionnement == Superposable;
  pere.DomainePotentiel = semaines.Potentielles;
  std::vector<const TypeCours*> articles;
  for (Correction& fils : tous) {
    fils.Fractionnement = pere.Fractionnement;
    fils.CoursMobile = pere.CoursMobile;
    // Needed for a fixed family that has just become mobile by being superposable: its sons did
    // not pass through MettreEnAttente above.
    if (fils.CoursMobile && !fils.EstPlace()) fils.DomaineCours = {};
    fils.DomainePotentiel = SemainesOuvertesAuFils(pere, semaines.Placees, fils);
    // These pointers lead into tous, which must not grow or shrink before the last call.
    articles.push_back(&fils);
  }
  ReprendreSemainesEtEtatDesFils(base, pere, articles);
}

Anomalie ACompacter(Cardinal pere, std::string_view motif) {
  return {{CompactageInvalide}, Porteur::Cours, pere, motif, {remede::CompacterCours{pere}}};
}

// Several sons name it as their father, and nobody as his son: that is what it is, whatever its row says.
bool EstPereSelonSesFils(const TBaseXiCX& base, Cardinal cours) {
  const TCardinalDynArray fils = base.RelationParenteCours.ListeFils(cours);
  // The existence test matters to TesterParenteCours as well, which reads the row of this course
  // as soon as the answer is yes. A course that names itself as its son does not count as a
  // father.
  return fils.size() > 1 && base.Cours.Existe(cours) && base.RelationParenteCours.NumeroDuPere(cours) == 0 &&
         std::ranges::all_of(fils, [&](Cardinal un) { return un != cours && base.Cours.EstFils(un); });
}

}  // namespace

Cardinal EtapeDeTestCours::Sujet(const TBaseXiCX& base, Cardinal cours) const {
  const Cardinal pere = DeFamille ? TRequetesCours::NumeroPere(base, cours) : cours;
  return base.Cours.EstPere(pere) ? pere : cours;
}

void TesterNombreFils(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies) {
  if (base.Cours.EstPere(cours) && base.RelationParenteCours.NombreDeFils(cours) < 2) {
    anomalies.push_back(ACompacter(cours, "père de moins de deux fils"));
  }
}

void TesterParenteCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies) {
  const Cardinal sien = base.RelationParenteCours.NumeroDuPere(cours), pere = sien != 0 ? sien : cours;
  if (!base.Cours.EstPere(pere) && EstPereSelonSesFils(base, pere)) {
    TypeCours retrouve = base.Cours.Get(pere);
    retrouve.ParenteCours = TypeParenteCours::CoursPere;
    anomalies.push_back({{ParenteInvalide},
                         Porteur::Cours,
                         pere,
                         "père qui ne se connaît pas",
                         {remede::RecrireCours{pere, retrouve}}});
    // Stops before the relations are judged: as long as the row does not say father, each of them
    // would fail the test below and be marked for deletion.
    return;
  }
  bool apparente = false;
  for (const Cardinal numero : TriesSansDoublon(TRelationParenteCours::Liste(base, cours))) {
    const TypeRelationParenteCours& relation = base.RelationParenteCours.Get(numero);
    if (base.Cours.EstPere(relation.NumeroCoursPere) && base.Cours.EstFils(relation.NumeroCoursFils)) {
      apparente = true;
    } else {
      anomalies.push_back({{RelationParenteInvalide},
                           Porteur::Cours,
                           cours,
                           "parenté qui ne joint pas un père à un fils",
                           {remede::SupprimerParente{numero}}});
    }
  }
  TypeCours simple = base.Cours.Get(cours);
  if (apparente || simple.ParenteCours == TypeParenteCours::CoursSimple) return;
  // Asked before ParenteCours is rewritten, while the course is still a father. His placed state
  // is not kept by the simple course.
  if (simple.EstPere() && simple.EstPlace()) simple.Etat = TypeEtatCours::APoser;
  simple.ParenteCours = TypeParenteCours::CoursSimple;
  anomalies.push_back({{ParenteInvalide},
                       Porteur::Cours,
                       cours,
                       "père sans fils ou fils sans père",
                       {remede::RecrireCours{cours, simple}}});
}

void TesterCoursSansRessource(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies) {
  const auto tester = [&](Cardinal numero) {
    if (base.Cours.Get(numero).DomainePotentiel.EstVide() &&
        RessourcesDuCours(base, numero, kToutesRessources, TypeDomaine::Complet()).empty()) {
      anomalies.push_back(
          {{CoursSansRessource}, Porteur::Cours, numero, "ni semaine ni ressource", {remede::SupprimerCours{numero}}});
    }
  };
  tester(cours);
  for (const Correction& fils : FilsACorriger(base, cours)) tester(fils.Numero);
}

void TesterDureeCours(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  Correction cours(base, numero);
  cours.Duree = cours.Duree == 0 ? temps.PlacesParHeure : std::min(cours.Duree, temps.PlacesParJour);
  cours.Signaler("durée impossible", anomalies);
}

void TesterProtectionCours(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  Correction cours(base, numero);
  if (cours.Proprietaire == 0) cours.Protection = TypeProtectionAcces::AccesLibre;
  cours.Signaler("protégé sans propriétaire", anomalies);
  // The sons are held to the corrected copy, not to the father's row: if he has just been set
  // free, they are too.
  for (Correction& fils : FilsACorriger(base, numero)) {
    fils.Protection = cours.Protection;
    fils.Proprietaire = cours.Proprietaire;
    fils.Signaler("protégé autrement que son père", anomalies);
  }
}

void TesterPlacementCours(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  const auto tester = [&](Correction cours) {
    CorrigerPlacement(*base.ParametresTemps, cours);
    cours.Signaler("place ou état impossible", anomalies);
  };
  if (!base.Cours.EstPere(numero)) tester(Correction(base, numero));
  for (const Correction& fils : FilsACorriger(base, numero)) tester(fils);
}

void TesterDomainesCours(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  constexpr std::string_view kMotif = "semaines et séances en désaccord";
  Correction cours(base, numero);
  if (!cours.EstPere()) {
    CorrigerDomainesSimples(*base.ParametresTemps, cours);
    return cours.Signaler(kMotif, anomalies);
  }
  Fils tous = FilsACorriger(base, numero);
  if (tous.empty()) return;
  CorrigerDomainesDeLaFamille(base, cours, tous);
  cours.Signaler(kMotif, anomalies);
  for (const Correction& fils : tous) {
    // A son left without sessions is deleted rather than rewritten. The cause is added by hand,
    // since Causes finds none when the row already had 0.
    if (fils.NombreSemaines != 0) {
      fils.Signaler(kMotif, anomalies);
    } else {
      anomalies.push_back({fils.Causes() | TypeCausesReparation{NombreSeancesInvalide},
                           Porteur::Cours,
                           fils.Numero,
                           "fils sans séance",
                           {remede::SupprimerCours{fils.Numero}}});
    }
  }
}

void TesterCompactabilite(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  std::vector<Correction> famille = FilsACorriger(base, numero);
  if (famille.size() < 2) return;
  famille.emplace_back(base, numero);
  const TypeEnsembleCompactabilite differences = DifferencesEntreFils(base, numero);
  for (Correction& cours : famille) {
    // NonIdentique is not written, but it counts below: sons that differ by it alone get an empty
    // set and are still not compacted.
    cours.Compactabilite = differences - TypeEnsembleCompactabilite{TypeGenreCompactabilite::NonIdentique};
    cours.Signaler("compactabilité autre que celle des fils", anomalies);
  }
  if (differences.EstVide()) anomalies.push_back(ACompacter(numero, "fils tous identiques"));
}
