/*
 * Runs the consistency tests on one course or on the whole base, marks the causes on what bears
 * them and, when asked, applies the remedies. Both entry points build a Verification, feed it and
 * read its Bilan last. Without repair, it receives the complete list of anomalies at once. With
 * repair, tests run one after the other and each one's remedies are applied before the next
 * starts, so the order of the tests matters. Superpositions come last, on the courses that the
 * other repairs have left.
 */
#include "services/verification/verification.h"

#include <optional>
#include <utility>

#include "application/langues/traductions.h"
#include "application/progression.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "regles/occupation/semaines_libres.h"
#include "regles/verification/tests_base.h"
#include "regles/verification/tests_cours.h"
#include "services/cours/cours.h"

namespace {

constexpr Texte RS_VerificationEnCours{"SupConstTraitement_en_cours_...7", "Traitement en cours ..."};

// Serves for one run: causes, counts and courses to report pile up in it and are not reset.
class Verification {
 public:
  Verification(TServiceCX& service, Reparation reparation)
      : c(service), FBase(service.Base), FReparer(reparation == Reparation::Avec) {}

  void Traiter(const Anomalies& anomalies) {
    for (const Anomalie& anomalie : anomalies) {
      // Marked before any remedy, since a remedy may delete the article or change its family.
      MarquerCause(anomalie);
      if (!FReparer) continue;
      // The father is looked up now because a remedy can cut the relation or delete the course. He
      // is remembered only if a remedy succeeds.
      const Cardinal pere = anomalie.Genre == Porteur::Cours ? TRequetesCours::NumeroPere(FBase, anomalie.Numero) : 0;
      for (const Remede& remede : anomalie.Remedes) {
        if (AppliquerRemede(c, remede) && pere != 0) FFamillesRetouchees.push_back(pere);
      }
      // The remedies may have changed the timetable, so the agendas are built again at the next
      // need.
      FAgendas.reset();
    }
  }

  // Each test sees what the repairs before it have left.
  void ReparerCours(Cardinal cours) {
    for (const EtapeDeTestCours& etape : kEtapesDeTestCours) {
      // Asked again before each step: a repair of the step before may have deleted the course.
      if (FBase.Cours.EstPersistanceBase(cours)) Tester(etape.Tester, etape.Sujet(FBase, cours));
    }
  }

  void ReparerSuperpositions(const TCardinalDynArray& tous) {
    for (const Cardinal cours : tous) {
      // The list was made before the repairs, so a course in it may be gone. Fathers are passed
      // over, as their sons are tested instead.
      if (!FBase.Cours.Existe(cours) || FBase.Cours.EstPere(cours)) continue;
      Tester(TesterSuperpositionInterne, cours);
      // Built after the internal test, whose repairs may have dropped the agendas, and reused from
      // course to course while no anomaly is repaired.
      if (!FAgendas) FAgendas.emplace(FBase);
      Tester(TesterSuperposition, *FAgendas, cours);
    }
  }

  void ReparerBase() {
    Tester(TesterDisponibilites, remede::Disponibilites::DeCours);
    Tester(TesterDisponibilites, remede::Disponibilites::DeRessources);
    for (const Cardinal cours : FBase.Cours.NumerosArticles()) ReparerCours(cours);
    RevoirLesFamillesRetouchees();
    Tester(TesterRelationsRessources);
    Tester(TesterIdentitesRessources);
    Tester(TesterRessources);
    Tester(TesterLiensPartie);
    // The numbers are read anew, since the repairs above may have deleted or created courses.
    ReparerSuperpositions(FBase.Cours.NumerosArticles());
  }

  BilanVerification Bilan() const {
    BilanVerification bilan = FBilan;
    const TCardinalDynArray numeros =
        Convertis(FIdentsSignales, [&](Cardinal i) { return FBase.Cours.IdentEnNumero(i); });
    // An identity whose course is gone gives 0 and is dropped. Two sons of one father both signal
    // him, and he appears once.
    bilan.CoursRepares = Retenus(TriesSansDoublon(numeros), [](Cardinal numero) { return numero != 0; });
    return bilan;
  }

 private:
  // A repair may leave what an earlier test looks for: a father with one son, relations outside the new weeks.
  void RevoirLesFamillesRetouchees() {
    // Bounds the work if two remedies keep undoing each other.
    constexpr int kToursMax = 3;
    for (int tour = 0; tour < kToursMax; ++tour) {
      // The list is emptied before the tests, so what this round touches is queued for the next.
      // If nothing was touched, the remaining rounds do nothing.
      for (const Cardinal pere : TriesSansDoublon(std::exchange(FFamillesRetouchees, {}))) {
        ReparerCours(pere);
        for (const Cardinal fils : FBase.RelationParenteCours.ListeFils(pere)) ReparerCours(fils);
      }
    }
  }

  void Tester(auto test, auto&&... sujet) {
    Anomalies anomalies;
    // The test fills its own list and ends before any remedy runs, so the tables do not change
    // under it.
    test(FBase, sujet..., anomalies);
    Traiter(anomalies);
  }

  void MarquerCause(const Anomalie& anomalie) {
    FBilan.Causes |= anomalie.Causes;
    switch (anomalie.Genre) {
      case Porteur::Cours:
        // Counts anomalies, not courses: a course with two of them counts twice.
        ++FBilan.NombreCours;
        Marquer(FBase.Cours, anomalie);
        return Signaler(anomalie);
      case Porteur::Ressource:
        ++FBilan.NombreRessources;
        return Marquer(FBase.Ressource, anomalie);
      case Porteur::Autre:
        ++FBilan.NombreAutres;
    }
  }

  // The article may be gone, or be one that the base would refuse.
  void Marquer(auto& table, const Anomalie& anomalie) {
    c.Reussit([&] { table.Modifier(anomalie.Numero, [&](auto& r) { r.CauseReparation |= anomalie.Causes; }); });
  }

  void Signaler(const Anomalie& anomalie) {
    const TypeCours* cours = FBase.Cours.TryGet(anomalie.Numero);
    if (!cours || !MeriteDEtreSignale(*cours, anomalie.Causes)) return;
    const TypeCours* pere = CoursPere(FBase, anomalie.Numero);
    // The identity is taken while the course still stands, before its remedies.
    FIdentsSignales.push_back((pere ? pere : cours)->Ident);
  }

  TServiceCX& c;
  TBaseXiCX& FBase;
  const bool FReparer;
  BilanVerification FBilan;
  TCardinalDynArray FIdentsSignales;      // repairs delete courses and create others under their numbers
  TCardinalDynArray FFamillesRetouchees;  // fathers and simple courses
  std::optional<Agendas> FAgendas;        // as long as nothing changes
};

// Courses hold their marks in memory alone: nobody is told.
void EffacerMarquesDesCours(TXiCours& table) {
  // Marquer only adds causes, so without this the marks of an earlier run would mix with the new
  // ones.
  for (const Cardinal numero : table.Filtrer([](const TypeCours& r) { return !r.CauseReparation.EstVide(); })) {
    TypeCours cours = table.Get(numero);
    cours.CauseReparation = {};
    table.ModifierArticle_(numero, &cours);
  }
}

}  // namespace

bool TesterCoursNumero(TServiceCX& c, Cardinal cours, Reparation reparation) {
  // During a verification of the whole base, a repair that comes back here must not start a second
  // one inside it.
  if (!c.Base.Cours.Existe(cours) || c.Base.Cours.OperationUtilisateur() == TO_VerificationBase) return true;
  Verification verification(c, reparation);
  if (reparation == Reparation::Avec) {
    verification.ReparerCours(cours);
    // The sons are listed after the repairs, which may have changed the family.
    verification.ReparerSuperpositions(FilsOuCoursSeul(c.Base, cours));
  } else {
    verification.Traiter(AnomaliesDuCours(c.Base, cours));
  }
  // Causes stay in the result once repaired, so a course that was just put right still answers
  // false.
  return verification.Bilan().Causes.EstVide();
}

BilanVerification VerifierCoherenceBase(TServiceCX& c, TypeGenreVerification genre, IProgression* progression) {
  const auto garde = OperationSurCours(c, TO_VerificationBase);
  EffacerMarquesDesCours(c.Base.Cours);
  if (progression) progression->Commencer(RS_VerificationEnCours(), 0);
  // Applied for every kind of verification, even one without repair. They add nothing to the
  // result, and a refused one is passed over.
  for (const Remede& retouche : RetouchesSansCause(c.Base)) {
    AppliquerRemede(c, retouche);
    if (progression) progression->Avancer();
  }

  const bool reparer = genre == TypeGenreVerification::AvecReparation;
  Verification verification(c, reparer ? Reparation::Avec : Reparation::Sans);
  if (reparer) {
    verification.ReparerBase();
  } else {
    verification.Traiter(AnomaliesDeLaBase(c.Base, genre));
  }
  BilanVerification bilan = verification.Bilan();
  // Only the list of courses is emptied; the causes and counts remain.
  if (genre == TypeGenreVerification::AvecArret) bilan.CoursRepares.clear();
  return bilan;
}
