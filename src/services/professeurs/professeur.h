#pragma once

#include "services/interfaces/ressources/professeur.h"
#include "services/ressources/ressources.h"

void DefinirQuotitesDesProfesseurs(IServiceProfesseur& s, TServiceCX& c);

// Checks for Champ.
inline void EstUnProfesseurModifiable(const TXiRessource& ressources, Cardinal numero) {
  VerifierModifiableDuGenre(ressources, numero, {TypeGenreRessource::Professeur});
}
inline auto AuPlus(Integer borne) {
  return [borne](const TXiRessource&, Cardinal, Integer valeur) { VerifierContexte(valeur <= borne); };
}

// Champ for a teacher: the right, the checks of the value, then whether he is one.
template <typename Acces, typename... Controles>
auto ChampDeProfesseur(TServiceCX& c, Acces champ, Controles... controles) {
  return Champ(c.Base.Ressource, champ, Droit(c, TypeDroit::ModificationDeProf), controles...,
               EstUnProfesseurModifiable);
}
