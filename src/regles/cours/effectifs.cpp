#include "regles/cours/effectifs.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/parametres/configuration.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/cours/proprietes.h"
#include "regles/ressources/ressources.h"
#include "types/collections/ensemble.h"

using enum TypeGenreRessource;

Cardinal EffectifCalculeCours(const TBaseXiCX& base, Cardinal cours) {
  const TypeDomaine domaine = DomaineEffectifCoursNumero(base, cours);
  const Visites visites = RessourcesDuCours(base, cours, kPublics, domaine);
  EnsembleCardinal comptes;
  Cardinal maximum = 0;
  for (const Cardinal semaine : domaine) {
    Cardinal effectif = 0;
    for (const Visite& visite : visites) {
      if (!visite.Domaine.Contient(semaine) || comptes.Contains(visite.Ressource)) continue;
      effectif += EffectifRessource(base, visite.Ressource);
      if (visite.Genre == Groupe) comptes.AddArray(TGroupe::ListeComposantesDeGroupeNumero(base, visite.Ressource));
    }
    maximum = std::max(maximum, effectif);
  }
  return maximum;
}

Cardinal EffectifRessource(const TBaseXiCX& base, Cardinal numero) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  if (!ressource) return 0;
  const TypeParametresConfiguration& reglages = *base.ParametresConfiguration;
  const bool saisi = !EstUnPublic(*ressource) || (!reglages.GestionParEleves && ressource->Genre != Groupe) ||
                     (!reglages.GestionEffectif && ressource->EffectifSaisi != 0);
  return saisi ? ressource->EffectifSaisi : ressource->EffectifCalcule;
}

std::string TexteEffectifCours(const TBaseXiCX& base, Cardinal cours) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return "-";
  const Cardinal effectif = article->EffectifCours != 0 ? article->EffectifCours : EffectifCalculeCours(base, cours);
  return effectif != 0 ? std::to_string(effectif) : "-";
}
