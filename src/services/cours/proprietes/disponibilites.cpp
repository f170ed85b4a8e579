// When a course wishes or refuses to take place.

#include "services/disponibilites/disponibilites.h"

#include "domaine/parametres/temps.h"
#include "regles/droits/protections.h"
#include "services/cours/proprietes/proprietes.h"

namespace {

// To add, or to remove.
struct SaisieDeDisponibilite {
  // Has the type of AjouterDisponibiliteCours, so the function that removes must keep the same
  // signature.
  decltype(&AjouterDisponibiliteCours) Ecrire;
  TypeResultatModificationDisponibilite SiVerrouille;  // all its weeks
};
constexpr SaisieDeDisponibilite kAjoutDeDisponibilite{AjouterDisponibiliteCours, RMI_Erreur};
// When all weeks are locked, a removal answers RMI_Protege and is counted in `proteges` by the
// table version; an addition answers RMI_Erreur and is not.
constexpr SaisieDeDisponibilite kRetraitDeDisponibilite{EnleverDisponibiliteCours, RMI_Protege};

// `resultat` is set even when it throws. Sons have the availabilities of their father.
auto SaisieParJours(TServiceCX& c, const SaisieDeDisponibilite& saisie) {
  // `saisie` is copied because the function returned here is stored in the service; `c` is held by
  // reference and must outlive it.
  return [&c, saisie](Cardinal cours, TypeGenreDisponibilite genre, TypeDomaine semaines, Cardinal premierJour,
                      Cardinal dernierJour, Cardinal debut, Cardinal fin,
                      TypeResultatModificationDisponibilite& resultat) {
    const auto garde = OperationSurCours(c, TO_CoursIndispoSaisie);
    // Stands for a failure in any later step, until the last line replaces it.
    resultat = RMI_Erreur;
    if (CoursEstProtegePourUtilisateurConnecte(c.Base, c.Utilisateur, cours)) {
      resultat = RMI_Protege;
      Refuser<TResultatBaseAnnulationTraitementAvecErreur>();
    }
    // Refuses only if every potential week is locked: with potential weeks 1 to 10 and 1 to 9
    // locked, the entry goes on. `semaines` is passed on uncut.
    if (c.Base.ParametresTemps->DomaineVerrouillage.Contient(c.Base.Cours.Get(cours).DomainePotentiel)) {
      resultat = saisie.SiVerrouille;
      Refuser<TResultatBaseModificationHorsDomaine>();
    }
    const Plages plages = PlagesDesJours(c, premierJour, dernierJour, debut, fin);
    // The checks looked at the course that was given, but the entry is written on its father when
    // it is a son.
    saisie.Ecrire(c, TRequetesCours::NumeroPere(c.Base, cours), genre, plages, semaines);
    resultat = RMI_OK;
  };
}

// No course is ever treated in part.
auto SaisieParJoursEnTableau(TServiceCX& c, const SaisieDeDisponibilite& saisie) {
  // The single entry is built once and kept in the closure. Both counters are added to, not reset,
  // so the caller sets their start.
  return [&c, saisir = SaisieParJours(c, saisie)](
             const TCardinalDynArray& cours, TypeGenreDisponibilite genre, TypeDomaine semaines, Cardinal premierJour,
             Cardinal dernierJour, Cardinal debut, Cardinal fin, Cardinal& traites, Cardinal& /*partiels*/,
             Cardinal& proteges, TypeOptionOperationTableau option) {
    return TableauDeCours(c, TO_CoursIndispoSaisie, cours, option, [&](Cardinal numero) {
      TypeResultatModificationDisponibilite resultat = RMI_Erreur;
      try {
        saisir(numero, genre, semaines, premierJour, dernierJour, debut, fin, resultat);
      } catch (const EResultat&) {
        // `resultat` is readable here because the single entry sets it before it throws. The
        // comparison adds 1 or 0, and the exception goes on so that TableauDeCours learns of the
        // failure.
        proteges += resultat == RMI_Protege;
        throw;
      }
      ++traites;
    });
  };
}

// Takes places instead of days: the one range goes to the writer as it is, for the given number,
// which is not replaced by that of the father.
auto SaisieParPlaces(TServiceCX& c, const SaisieDeDisponibilite& saisie) {
  return
      [&c, saisie](Cardinal cours, Cardinal debut, Cardinal fin, TypeDomaine semaines, TypeGenreDisponibilite genre) {
        saisie.Ecrire(c, cours, genre, {{debut, fin}}, semaines);
      };
}

}  // namespace

void DefinirDisponibilitesDesCours(IServiceCours& s, TServiceCX& c) {
  s.AjouterUneDisponibilite = SaisieParJours(c, kAjoutDeDisponibilite);
  s.AjouterUneDisponibiliteDuTableau = SaisieParJoursEnTableau(c, kAjoutDeDisponibilite);
  s.AjouterDisponibilite = SaisieParPlaces(c, kAjoutDeDisponibilite);
  s.EnleverUneDisponibilite = SaisieParJours(c, kRetraitDeDisponibilite);
  s.EnleverUneDisponibiliteDuTableau = SaisieParJoursEnTableau(c, kRetraitDeDisponibilite);
  s.EnleverDisponibilite = SaisieParPlaces(c, kRetraitDeDisponibilite);
  // std::ref is needed because bind_front would otherwise store a copy of the service context.
  s.SupprimerDisponibilitesDuGenre = std::bind_front(SupprimerDisponibilitesCoursDuGenre, std::ref(c));
}
