#include "services/cours/cours.h"

#include "domaine/parametres/temps.h"

void Definir(IServiceCours& s, TServiceCX& c) {
  DefinirFamillesDesCours(s, c);
  DefinirSemainesDesCours(s, c);
  DefinirProprietesDesCours(s, c);
}

IResultat PlacerPuisClore(TServiceCX& c, const std::function<IResultat()>& boucle,
                          const std::function<void()>& cloture) {
  IResultat resultat;
  try {
    const PlacementEnCours placement(c);
    resultat = boucle();
  } catch (const EResultat&) {
    cloture();
    throw;
  }
  cloture();
  return resultat;
}

void ExigerSemainesOuvertes(const TServiceCX& c, Cardinal cours) {
  if (c.Base.ParametresTemps->DomaineVerrouillage.Contient(c.Base.Cours.Get(cours).DomainePotentiel)) {
    Refuser<TResultatBaseModificationHorsDomaine>();
  }
}
