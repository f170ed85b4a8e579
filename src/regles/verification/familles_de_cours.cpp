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
  Correction(const TBaseXiCX& base, Cardinal numero)
      : TypeCours(base.Cours.Get(numero)), Numero(numero), Avant(&base.Cours.Get(numero)) {}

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
  const bool tient =
      cours.Place < temps.NONPLACE && cours.Duree <= temps.PlacesParJour - cours.Place % temps.PlacesParJour;
  if (ValeurEnumereeValide(cours.Etat) && (cours.EstPlace() ? tient : cours.Place == temps.NONPLACE)) return;
  cours.Place = temps.NONPLACE;
  cours.Etat = TypeEtatCours::EnEchec;
  cours.RaisonEchec = TypeRaisonEchec::Indetermine;
}

void RamenerALAnnee(TypeCours& cours) {
  cours.DomaineCours &= TypeDomaine::Complet();
  cours.DomainePotentiel |= cours.DomaineCours;
}

void CorrigerDomainesSimples(TypeCours& cours) {
  using enum TypeGenreFractionnement;
  RamenerALAnnee(cours);
  if (cours.Fractionnement != Superposable) {
    cours.NombreSemaines = std::min(cours.NombreSemaines, cours.DomainePotentiel.NombreSemaines());
  } else if (!cours.CoursMobile && cours.DomaineCours.NombreSemaines() == cours.NombreSemaines) {
    cours.Fractionnement = SansSuperposition;
  } else {
    cours.CoursMobile = true;
  }

  if (cours.CoursMobile && !cours.EstPlace()) {
    cours.DomaineCours = {};
    cours.NombreSemaines = std::clamp<Cardinal>(cours.NombreSemaines, 1, kSeancesMax);
    return;
  }
  if (!cours.CoursMobile) {
    if (cours.DomaineCours.EstVide()) cours.DomaineCours = cours.DomainePotentiel;
    cours.DomainePotentiel = cours.DomaineCours;
  }
  cours.NombreSemaines = cours.DomaineCours.NombreSemaines();
}

struct CumulDesFils {
  void Ajouter(const TypeCours& fils) {
    DernierSuperpose = !(fils.DomaineCours & Semaines).EstVide();
    Potentielles |= fils.DomainePotentiel;
    Semaines |= fils.DomaineCours;
    Mobile |= fils.CoursMobile && fils.DomaineCours != fils.DomainePotentiel;
    if (fils.EstPlace()) {
      Placees |= fils.DomaineCours;
      SeancesPlacees += fils.DomaineCours.NombreSemaines();
    } else {
      SeancesDemandees += std::clamp<Cardinal>(fils.NombreSemaines, 1, kSeancesMax);
    }
  }
  Cardinal SeancesAPlacer() const {
    return std::min(SeancesDemandees, kSeancesMax - std::min(SeancesPlacees, kSeancesMax));
  }
  Cardinal Seances() const { return SeancesPlacees + SeancesAPlacer(); }

  TypeDomaine Potentielles, Semaines, Placees;
  Cardinal SeancesPlacees = 0, SeancesDemandees = 0;
  bool DernierSuperpose = false, Mobile = false;
};

void CorrigerDomainesDuPere(TypeCours& pere, const CumulDesFils& cumul) {
  if (cumul.Placees.NombreSemaines() < cumul.SeancesPlacees || cumul.DernierSuperpose ||
      cumul.Potentielles.NombreSemaines() < cumul.Seances()) {
    pere.Fractionnement = TypeGenreFractionnement::Superposable;
  }
  pere.CoursMobile |= cumul.Mobile || pere.Fractionnement == TypeGenreFractionnement::Superposable;
  pere.DomaineCours = pere.CoursMobile ? cumul.Placees : cumul.Semaines;
  pere.DomainePotentiel = pere.CoursMobile ? cumul.Potentielles : cumul.Semaines;
  pere.NombreSemaines = pere.CoursMobile ? cumul.Seances() : cumul.Semaines.NombreSemaines();
}

void CorrigerDomainesDuFils(TypeCours& fils, const TypeCours& pere, const CumulDesFils& cumul, Cardinal& aPlacer) {
  fils.Fractionnement = pere.Fractionnement;
  fils.CoursMobile = pere.CoursMobile;
  if (fils.CoursMobile && !fils.EstPlace()) {
    fils.DomaineCours = {};
    fils.NombreSemaines = std::min(std::max<Cardinal>(fils.NombreSemaines, 1), aPlacer);
    aPlacer -= fils.NombreSemaines;
  } else {
    fils.NombreSemaines = fils.DomaineCours.NombreSemaines();
  }
  const bool superposable = fils.Fractionnement == TypeGenreFractionnement::Superposable;
  const TypeDomaine offertes = superposable ? cumul.Potentielles : cumul.Potentielles - cumul.Semaines;
  fils.DomainePotentiel = fils.CoursMobile ? offertes | fils.DomaineCours : fils.DomaineCours;
}

Anomalie ACompacter(Cardinal pere, std::string_view motif) {
  return {{CompactageInvalide}, Porteur::Cours, pere, motif, {remede::CompacterCours{pere}}};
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
  for (Correction& fils : FilsACorriger(base, numero)) {
    fils.Protection = cours.Protection;
    fils.Proprietaire = cours.Proprietaire;
    fils.Signaler("protégé autrement que son père", anomalies);
  }
}

void TesterPlacementCours(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  constexpr std::string_view kMotif = "place ou état impossible";
  Correction cours(base, numero);
  if (cours.EstPere()) {
    cours.Place = base.ParametresTemps->NONPLACE;
    cours.Etat = TypeEtatCours::NonPlacable;
    for (Correction& fils : FilsACorriger(base, numero)) {
      CorrigerPlacement(*base.ParametresTemps, fils);
      fils.Signaler(kMotif, anomalies);
      cours.Etat = EtatCoursLePlusFort(cours.Etat, fils.Etat);
    }
  } else {
    CorrigerPlacement(*base.ParametresTemps, cours);
  }
  cours.Signaler(kMotif, anomalies);
}

void TesterDomainesCours(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  constexpr std::string_view kMotif = "semaines et séances en désaccord";
  Correction cours(base, numero);
  if (!cours.EstPere()) {
    CorrigerDomainesSimples(cours);
    return cours.Signaler(kMotif, anomalies);
  }
  std::vector<Correction> tous = FilsACorriger(base, numero);
  CumulDesFils cumul;
  for (Correction& fils : tous) {
    RamenerALAnnee(fils);
    cumul.Ajouter(fils);
  }
  CorrigerDomainesDuPere(cours, cumul);
  cours.Signaler(kMotif, anomalies);
  Cardinal aPlacer = cumul.SeancesAPlacer();
  for (Correction& fils : tous) {
    CorrigerDomainesDuFils(fils, cours, cumul, aPlacer);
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
    cours.Compactabilite = differences - TypeEnsembleCompactabilite{TypeGenreCompactabilite::NonIdentique};
    cours.Signaler("compactabilité autre que celle des fils", anomalies);
  }
  if (differences.EstVide()) anomalies.push_back(ACompacter(numero, "fils tous identiques"));
}
