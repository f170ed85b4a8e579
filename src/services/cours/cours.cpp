#include "services/cours/cours.h"

#include "domaine/parametres/temps.h"

void Definir(IServiceCours& s, TServiceCX& c) { DefinirProprietesDesCours(s, c); }

void ExigerSemainesOuvertes(const TServiceCX& c, Cardinal cours) {
  if (c.Base.ParametresTemps->DomaineVerrouillage.Contient(c.Base.Cours.Get(cours).DomainePotentiel)) {
    Refuser<TResultatBaseModificationHorsDomaine>();
  }
}
