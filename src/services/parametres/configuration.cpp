#include "services/interfaces/parametres/configuration.h"

#include "domaine/parametres/configuration.h"
#include "domaine/referentiel/famille.h"
#include "domaine/referentiel/sous_famille.h"
#include "domaine/ressources/liens_partie.h"
#include "regles/ressources/liens.h"
#include "services/interfaces/ressources/publics.h"
#include "services/service_cx.h"

namespace {

// Schools of apprentices have families of their own. The flag is announced again once these exist.
void ActiverCFA(TServiceCX& c, bool actif) {
  c.Base.ParametresConfiguration.SetCFAActive(actif);
  if (actif) {
    c.Base.GestionnaireDe(c.Base.Famille)->GererArticlesPreExistants(false);
    c.Base.GestionnaireDe(c.Base.SousFamille)->GererArticlesPreExistants(false);
  }
  c.Base.ParametresConfiguration.SetCFAActive(actif);
}

// One of those that say which headcount of a class counts.
void ReglerLesEffectifs(TServiceCX& c, bool TypeParametresConfiguration::*reglage, bool valeur) {
  Reglage(c.Base.ParametresConfiguration, reglage)(valeur);
  // The setting holds, also where a group cannot be counted anew.
  std::ignore = c.Acceder<IServiceGroupe>().MettreAJourEffectifCalculeTousLesGroupes(
      TypeOptionOperationTableau::OOT_ContinuerSiErreur);
}

// Only students link one class with another.
void GererParEleves(TServiceCX& c, bool parEleves) {
  ReglerLesEffectifs(c, &TypeParametresConfiguration::GestionParEleves, parEleves);
  if (parEleves) return;
  for (const Cardinal numero : ListeLiensPartieEntreClassesDifferentes(c.Base)) {
    const TypeLiensPartie lien = c.Base.LiensPartie.Get(numero);
    c.Acceder<IServiceRessource>().SupprimerLien(lien.NumeroRessource1, lien.NumeroRessource2, true);
  }
}

}  // namespace

void Definir(IServiceParametresConfiguration& s, TServiceCX& c) {
  using R = TypeParametresConfiguration;
  TParametresConfiguration& reglages = c.Base.ParametresConfiguration;

  s.ModifierLienSelonAutresClasses = Reglage(reglages, &R::LienSelonAutresClasses);
  s.ModifierActivationModuleEtCursus = Reglage(reglages, &R::ModulesEtCursusActives);
  s.ModifierSuiviModificationPageHTML = Reglage(reglages, &R::SuiviModificationPageHTML);
  s.ModifierActivationCFA = std::bind_front(ActiverCFA, std::ref(c));
  s.ModifierFichierRacineHTML = Reglage(reglages, &R::FichierRacineHTML);
  s.ModifierGestionParEleves = std::bind_front(GererParEleves, std::ref(c));
  s.ModifierGestionEffectif = std::bind_front(ReglerLesEffectifs, std::ref(c), &R::GestionEffectif);
  s.ModifierConserverTrace = Reglage(reglages, &R::ConserverTrace);
  s.ModifierJoursConservationJournal = Reglage(reglages, &R::JoursConservationJournaux);
  s.SupprimerLesJournauxInutiles = [] {};  // no journal of operations is kept
  s.ModifierIndicatifSMSDefaut = Reglage(reglages, &R::IndicatifSMSDefaut);
}
