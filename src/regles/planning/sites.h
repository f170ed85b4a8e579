#pragma once

#include <span>

#include "domaine/ressources/genre_ressource.h"
#include "types/collections/collection.h"
#include "types/semaines/association_domaine.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;
struct TypeCours;
struct Visite;

// Whether people go from one site to another is in base.ParametresSite, names and colours are in base.Site, and the
// sites by name base.Site.FIndexParNom.

namespace TSites {

inline constexpr Cardinal TailleMaxNomSite = 30;

// Pauses 1 to 3; another one is off, and stands at the last place of the day.
bool GetActivationPause(const TBaseXiCX& base, Integer pause);
Cardinal GetPlacePause(const TBaseXiCX& base, Integer pause);
Integer GetMaxChangements(const TBaseXiCX& base, TypeGenreRessource genre);  // in a day

bool EstSiteUtilise(const TBaseXiCX& base, Cardinal site);  // by a course or a room
bool EstUnSiteParDefaut(const TBaseXiCX& base, Cardinal site);
Cardinal GetNumeroSite(const TBaseXiCX& base, Cardinal ordreTri);
Cardinal GetOrdreDansTri(const TBaseXiCX& base, Cardinal site);  // from 1 by name; what is no site comes last
// Where a course takes place: its own site or, when it has none, those of its rooms in these weeks.
TCardinalDynArray NumerosSitesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine);

}  // namespace TSites

namespace TRequetesSites {

Cardinal NumeroSiteDeRessourceNumero(const TBaseXiCX& base, Cardinal salle);  // that of its group when it has one

// The sites to which a course brings people, each with its weeks in `domaine`: its own one, and those of its rooms; a
// room without site counts for nothing. With `aussiHorsPotentiel` a room that it uses in some week would serve in the
// weeks outside its potential too. `sites` is filled anew, by number; false when it stays empty.
bool GetSitesConcernesParCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine, TypeNumerosEtDomaines& sites,
                               bool aussiHorsPotentiel);
// The same for a course that is only described.
bool GetSitesConcernesParCours(const TBaseXiCX& base, const TypeCours& cours, std::span<const Visite> relations,
                               TypeDomaine domaine, TypeNumerosEtDomaines& sites, bool aussiHorsPotentiel);

}  // namespace TRequetesSites
