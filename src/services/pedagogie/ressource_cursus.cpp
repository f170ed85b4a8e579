/*
 * Assigns curricula to resources of the kinds in kClassesEtParties, for the whole year or for a
 * period of their calendar, and records the choices ticked on each assignment. The ways of
 * assigning, whether one, many, by copy or by period, end in AffecterCursus, which holds the
 * checks. The ways of removing end in SupprimerAffectation, which deletes the ticks along with the
 * assignment. A tick is a row of PersonnalisationCursus naming an assignment and an ApportCursus,
 * and CocherApport adds or deletes it.
 */
#include "domaine/cursus/ressource_cursus.h"

#include "domaine/cursus/apport_cursus.h"
#include "domaine/cursus/cursus.h"
#include "domaine/cursus/matiere_cursus.h"
#include "domaine/cursus/personnalisation_cursus.h"
#include "domaine/ressources/ressource.h"
#include "regles/cursus/cursus.h"
#include "regles/ressources/ressources.h"
#include "services/articles.h"
#include "services/bilan.h"
#include "services/interfaces/pedagogie/cursus.h"
#include "services/ressources/ressources.h"

namespace {

// Answers the assignment. One for the whole year stands alone.
Cardinal AffecterCursus(const TServiceCX& c, Cardinal ressource, Cardinal cursus, Cardinal calendrier,
                        Cardinal periode) {
  TXiRessourceCursus& affectations = c.Base.RessourceCursus;
  c.Base.Cursus.VerifierReference(cursus, false);
  const TypeRessource& sienne = c.Base.Ressource.Get(ressource);
  // The calendar asked for must be the resource's own, so 0, the whole year, is accepted only for
  // a resource whose calendar number is 0.
  VerifierContexte(kClassesEtParties.Contient(sienne.Genre) && calendrier == sienne.NumeroCalendrier);
  ExigerDroitDuGenre(c, Geste::Modification, sienne.Genre);
  // Refuses as soon as the resource has an assignment and either that one or the new one is for
  // the whole year. Repeating a whole-year assignment of the same curriculum is thus refused too,
  // not treated as a change.
  for (const Cardinal numero : affectations.NumerosArticlesDeRessourceNumero(ressource)) {
    if (calendrier == 0 || affectations.Get(numero).NumeroCalendrier == 0) {
      Refuser<TResultatBaseCreationImpossible>(&affectations);
    }
  }
  const auto remplir = [&](TypeRessourceCursus& affectation) {
    affectation.NumeroRessource = ressource;
    affectation.NumeroCursus = cursus;
    affectation.NumeroCalendrier = calendrier;
    affectation.PeriodeCalendrier = periode;
  };
  // With curriculum 7 in period 0, asking for 7 in period 1 rewrites the period of that row and
  // returns its number, so the ticks that name it stay attached.
  const Cardinal existante = affectations.NumeroArticleDeRessourceEtCursus(ressource, cursus);
  if (existante == 0) return affectations.Creer(remplir);
  affectations.Modifier(existante, remplir);
  return existante;
}

void SupprimerAffectation(TBaseXiCX& base, Cardinal affectation) {
  TXiPersonnalisationCursus& choix = base.PersonnalisationCursus;
  // Asked before the ticks go, so that a refusal leaves them in place.
  VerifierSupprimable(base.RessourceCursus, affectation);
  DetruireArticles(choix, choix.NumerosArticlesDeRessourceCursusNumero(affectation));
  base.RessourceCursus.DetruireCS(affectation);
}

void EnleverCursusALaRessource(TBaseXiCX& base, Cardinal ressource, Cardinal cursus) {
  const Cardinal affectation = base.RessourceCursus.NumeroArticleDeRessourceEtCursus(ressource, cursus);
  // The next line counts on Refuser not returning, since 0 is no assignment to delete.
  if (affectation == 0) Refuser<TResultatBaseArticleInexistant>(&base.RessourceCursus);
  SupprimerAffectation(base, affectation);
}

// The presence of the row is the tick, so ticking twice, or unticking what is not ticked, changes
// nothing and is not refused.
void CocherApport(TXiPersonnalisationCursus& choix, Cardinal affectation, Cardinal apport, bool coche) {
  const Cardinal existant = choix.NumeroArticleDeRessourceCursusEtApportCursus(affectation, apport);
  if (coche && existant == 0) {
    choix.Creer([&](auto& neuf) {
      neuf.NoRessourceCursus = affectation;
      neuf.NoApportCursus = apport;
    });
  } else if (!coche && existant != 0) {
    choix.DetruireCS(existant);
  }
}

void CopierAffectation(const TServiceCX& c, Cardinal numero, Cardinal ressource) {
  TXiPersonnalisationCursus& choix = c.Base.PersonnalisationCursus;
  // Held by value because AffecterCursus writes to this same table.
  const TypeRessourceCursus source = c.Base.RessourceCursus.Get(numero);
  const Cardinal copie =
      AffecterCursus(c, ressource, source.NumeroCursus, source.NumeroCalendrier, source.PeriodeCalendrier);
  // Only adds ticks: if the destination already had this curriculum, AffecterCursus reuses its row
  // and the ticks already on it remain.
  for (const Cardinal apport : choix.NumerosApportCursusDeRessourceCursusNumero(numero)) {
    CocherApport(choix, copie, apport, true);
  }
}

// All that must go goes first: a curriculum may move to another period.
void AffecterParPeriode(const TServiceCX& c, Cardinal ressource, Cardinal calendrier, const TCardinalDynArray& voulus) {
  TBaseXiCX& base = c.Base;
  VerifierContexte(calendrier == base.Ressource.Get(ressource).NumeroCalendrier);
  TCardinalDynArray periodesAPourvoir;
  // The list is indexed by period from 0, and a 0 in it means no curriculum. Going from 7, 8 to 8,
  // 7, this loop removes both and notes periods 0 and 1, then the last one assigns 8 and 7. An
  // unchanged period is skipped and keeps its ticks; a removed assignment loses them, even when
  // its curriculum comes back in another period.
  for (Cardinal periode = 0; periode < voulus.size(); ++periode) {
    const Cardinal actuel =
        base.RessourceCursus.NumeroCursusDeLaRessourceSurLaPeriodeDuCalendrier(ressource, calendrier, periode);
    if (actuel == voulus[periode]) continue;
    if (actuel != 0) EnleverCursusALaRessource(base, ressource, actuel);
    if (voulus[periode] != 0) periodesAPourvoir.push_back(periode);
  }
  for (const Cardinal periode : periodesAPourvoir) AffecterCursus(c, ressource, voulus[periode], calendrier, periode);
}

void DefinirPersonnalisations(IServiceRessourceCursus& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  TXiPersonnalisationCursus& choix = base.PersonnalisationCursus;

  s.PersonnaliserLeCursus = [&](Cardinal affectation, Cardinal matiereCursus, Cardinal type, bool coche) {
    base.RessourceCursus.VerifierReference(affectation, false);
    const Cardinal apport = base.ApportCursus.NumeroArticleDeMatiereCursusEtType(matiereCursus, type);
    // The subject has nothing of this type to tick.
    if (apport == 0) Refuser<TResultatBaseAnnulationTraitementSansErreur>();
    CocherApport(choix, affectation, apport, coche);
  };
  s.PersonnaliserTableauCursus = c.EnTableau(s.PersonnaliserLeCursus);
  s.PersonnaliserCursusDeRessourcesEtType = [&](const auto& ressources, Cardinal type, bool coche, auto option) {
    Bilan bilan = Bilan::De<TResultatBaseModificationTableauPartielle>(c, base.MatiereCursus, option);
    for (const Cardinal ressource : ressources) {
      for (const Cardinal affectation : base.RessourceCursus.NumerosArticlesDeRessourceNumero(ressource)) {
        for (const Cardinal matiere : TRequetesCursus::NumerosMatiereCursusDeRessourceCursus(base, affectation)) {
          // Each attempt is reported under the subject's number, which can come up several times
          // when resources share a curriculum.
          bilan.Tenter(matiere, [&] { return s.PersonnaliserLeCursus(affectation, matiere, type, coche); });
        }
      }
    }
    return bilan.Conclure();
  };
  s.EnleverToutesLesPersonnalisationsDApportCursus = [&](Cardinal apport, auto option) {
    base.ApportCursus.VerifierReference(apport, false);
    return c.Transaction([&] {
      return c.Tableau<TResultatBaseSuppressionTableauPartielle>(
          choix, choix.NumerosArticlesDApportCursusNumero(apport), option, SuppressionDArticle(choix));
    });
  };
}

}  // namespace

void Definir(IServiceRessourceCursus& s, TServiceCX& c) {
  using Suppression = TResultatBaseSuppressionTableauPartielle;
  TBaseXiCX& base = c.Base;
  TXiRessourceCursus& affectations = base.RessourceCursus;

  s.AffecterUnCursusALaRessource = [&c](Cardinal ressource, Cardinal cursus, Cardinal calendrier, Cardinal periode,
                                        Cardinal& cree) {
    cree = AffecterCursus(c, ressource, cursus, calendrier, periode);
  };
  s.AffecterUnCursusAuxRessources = [&](const TCardinalDynArray& ressources, Cardinal cursus, Cardinal calendrier,
                                        Cardinal periode, auto option) {
    return c.Tableau(base.Ressource, ressources, option,
                     [&](Cardinal ressource) { AffecterCursus(c, ressource, cursus, calendrier, periode); });
  };
  // The report is about the source's assignments, not about resources. Each copy passes the checks
  // of AffecterCursus, so the destination must have the calendar that the assignment names.
  s.AffecterLesCursusDeLaRessource = [&](Cardinal source, Cardinal destination, auto option) {
    return c.Tableau<TResultatBaseCreationTableauPartielle>(
        affectations, affectations.NumerosArticlesDeRessourceNumero(source), option,
        [&](Cardinal affectation) { CopierAffectation(c, affectation, destination); });
  };
  s.AffecterLesNumerosCursusParPeriode = [&c](Cardinal ressource, Cardinal calendrier,
                                              const TCardinalDynArray& voulus) {
    AffecterParPeriode(c, ressource, calendrier, voulus);
  };
  DefinirPersonnalisations(s, c);

  s.EnleverCursusAuxRessources = [&](const TCardinalDynArray& ressources, Cardinal cursus, auto option) {
    return c.Tableau<Suppression>(base.Ressource, ressources, option,
                                  [&](Cardinal ressource) { EnleverCursusALaRessource(base, ressource, cursus); });
  };
  s.EnleverTousLesCursusDeLaRessource = [&](Cardinal ressource, auto option) {
    base.Ressource.VerifierReference(ressource, false);
    return c.Transaction([&] {
      return c.Tableau<Suppression>(affectations, affectations.NumerosArticlesDeRessourceNumero(ressource), option,
                                    [&](Cardinal affectation) { SupprimerAffectation(base, affectation); });
    });
  };
  s.EnleverTousLesCursusAuxRessources = [&](const TCardinalDynArray& ressources, auto option) {
    // The same option governs the run over the resources and, inside it, the run over the
    // assignments of each.
    return c.SuppressionEnTableau(s.EnleverTousLesCursusDeLaRessource)(ressources, option, option);
  };
}
