/*
 * Records which sites are used in which weeks, finds the weeks that need two of them, and derives
 * the names and colours to show for a course. CreateAUsedSites fills a TUsedSites from the rooms
 * of courses without an own site, and GetUsedSitesDeCoursNumero pairs that set with the own site
 * for the display functions. Add cuts weeks to those under treatment and turns site 0 into the
 * default one, so the weeks must be set before sites are added. The set keeps a pointer to the
 * base, which must outlive it.
 */
#include "regles/planning/sites_des_cours.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "regles/planning/sites.h"

namespace {

Cardinal SitePropreDuCours(const TBaseXiCX& base, Cardinal numero) {
  const TypeCours* cours = base.Cours.TryGet(numero);
  return cours ? cours->NumeroSite : 0;
}

// The room's own site, whatever its group says, unlike NumeroSiteDeRessourceNumero.
Cardinal SitePropreDeSalle(const TBaseXiCX& base, Cardinal numero) {
  const TypeRessource* salle = base.Ressource.TryGet(numero);
  return salle ? salle->NumeroSite : 0;
}

}  // namespace

TUsedSites::TUsedSites(const TBaseXiCX& base, TypeDomaine domaineTraitement)
    : FBase(&base), FDomaineTraitement(domaineTraitement) {}

Cardinal TUsedSites::Normalise(Cardinal site) const {
  return site != 0 ? site : FBase->Site.GetNumeroSiteParDefaut(TypeGenreSiteDe::Site);
}

void TUsedSites::Add(Cardinal site, TypeDomaine domaine, Cardinal ressource, Cardinal relationCours) {
  domaine &= FDomaineTraitement;
  // Leaving before FSites is touched keeps sites without weeks out of the map, where they would
  // count in GetNombre.
  if (domaine.EstVide()) return;
  TUsedSite& utilise = FSites[Normalise(site)];
  utilise.Domaine |= domaine;
  utilise.Utilisateurs.push_back({ressource, relationCours, domaine});
}

void TUsedSites::AddSiteDeSalle(Cardinal salle, TypeDomaine domaine) {
  Add(TRequetesSites::NumeroSiteDeRessourceNumero(*FBase, salle), domaine, salle);
}

// Uses the room's own site, where AddSiteDeSalle takes that of the group, so the two may file one
// room under different sites.
void TUsedSites::AddSallesDuCours(Cardinal cours, Cardinal saufSalle) {
  for (const Visite& visite : RessourcesDuCours(*FBase, cours, {TypeGenreRessource::Salle}, FDomaineTraitement)) {
    if (visite.Ressource == saufSalle) continue;
    Add(SitePropreDeSalle(*FBase, visite.Ressource), visite.Domaine, visite.Ressource, visite.Relation);
  }
}

void TUsedSites::Fusionne(const TUsedSites& autres) {
  // Merging a set into itself would append to the vectors being walked.
  if (&autres == this || autres.FSites.empty()) return;
  // Widened first, or Add would cut off the weeks that only the other set treats.
  FDomaineTraitement |= autres.FDomaineTraitement;
  for (const auto& [site, utilise] : autres.FSites) {
    for (const auto& [ressource, relation, domaine] : utilise.Utilisateurs) Add(site, domaine, ressource, relation);
  }
}

TUsedSites TUsedSites::FusionneMasquant(const TUsedSites& autres) const {
  TUsedSites fusion(*FBase, FDomaineTraitement);
  if (autres.FSites.empty()) return fusion;
  fusion.Fusionne(autres);
  const TypeDomaine masquees = autres.GetDomaineDesUsedSites();
  // If this set has a site in weeks 1 to 10 and the others cover 4 to 6, weeks 1 to 3 and 7 to 10
  // stay. They go in as one block for the site, so its rooms and relations are not carried over.
  for (const auto& [site, utilise] : FSites) fusion.Add(site, utilise.Domaine - masquees);
  return fusion;
}

TypeDomaine TUsedSites::ReduitUsedSites(TypeDomaine domaine) {
  for (auto& [site, utilise] : FSites) {
    utilise.Domaine &= domaine;
    for (auto& utilisateur : utilise.Utilisateurs) utilisateur.Domaine &= domaine;
    std::erase_if(utilise.Utilisateurs, [](const auto& utilisateur) { return utilisateur.Domaine.EstVide(); });
  }
  std::erase_if(FSites, [](const auto& site) { return site.second.Domaine.EstVide(); });
  // The weeks under treatment shrink to those really used, which may be fewer than `domaine`:
  // sites used in weeks 1 to 5 and 8, reduced to 4 to 9, leave 4, 5 and 8. A later Add is cut to
  // these.
  return FDomaineTraitement = GetDomaineDesUsedSites();
}

TCardinalDynArray TUsedSites::NumerosDeSite() const {
  TCardinalDynArray numeros;
  for (const auto& [site, utilise] : FSites) numeros.push_back(site);
  return numeros;
}

// When two sites start in the same week, the lower number wins, as the map is walked in ascending
// order.
Cardinal TUsedSites::NumeroSitePremierUtilise() const {
  const auto premier =
      std::ranges::min_element(FSites, {}, [](const auto& site) { return site.second.Domaine.PremiereSemaine(); });
  return premier == FSites.end() ? 0 : premier->first;
}

TypeDomaine TUsedSites::GetDomaineDesUsedSites() const {
  TypeDomaine semaines;
  for (const auto& [site, utilise] : FSites) semaines |= utilise.Domaine;
  return semaines;
}

TypeDomaine TUsedSites::DomaineEnCollision() const {
  TypeDomaine vues, communes;
  for (const auto& [site, utilise] : FSites) {
    // Compared with the earlier sites before its own weeks join `vues`, or each site would collide
    // with itself. Weeks 1 to 4, then 3 to 6, then 6 to 8 give 3, 4 and 6.
    communes |= vues & utilise.Domaine;
    vues |= utilise.Domaine;
  }
  return communes;
}

bool TUsedSites::EstEnCollision(Cardinal site, TypeDomaine domaine) const {
  return std::ranges::any_of(FSites, [&](const auto& autre) {
    // Normalised because the keys are: a room without site does not collide with the default site.
    return autre.first != Normalise(site) && !(autre.second.Domaine & domaine).EstVide();
  });
}

bool TUsedSites::EstSalleEnCollision(Cardinal salle, TypeDomaine domaine) const {
  return EstEnCollision(TRequetesSites::NumeroSiteDeRessourceNumero(*FBase, salle), domaine);
}

TUsedSites TUsedSites::GetUsedSitesDesSitesEnCollision(TypeDomaine domaine) const {
  TUsedSites enCollision(*FBase, DomaineEnCollision() & domaine);
  for (const auto& site : FSites) {
    // Copied whole, so a site keeps its weeks outside the shared ones too, and its users.
    if (!(site.second.Domaine & enCollision.FDomaineTraitement).EstVide()) enCollision.FSites.insert(site);
  }
  return enCollision;
}

TypeSitesDuCours TSites::GetUsedSitesDeCoursNumero(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine) {
  return {SitePropreDuCours(base, cours), CreateAUsedSites(base, domaine, {cours})};
}

TUsedSites TSites::GetUsedSitesSallesOuCours(const TBaseXiCX& base, Cardinal numero, TypeDomaine domaine,
                                             bool surDomaineCours) {
  TUsedSites sites = CreateAUsedSites(base, domaine, {numero});
  const TypeCours* cours = base.Cours.TryGet(numero);
  if (cours && cours->NumeroSite != 0) {
    // CreateAUsedSites adds nothing for a course with its own site, so that site stands alone
    // here. Add still cuts its weeks to `domaine`.
    sites.Add(cours->NumeroSite, surDomaineCours ? cours->DomaineCours : cours->DomainePotentiel);
  }
  return sites;
}

TUsedSites TSites::CreateAUsedSites(const TBaseXiCX& base, TypeDomaine domaine, const TCardinalDynArray& cours,
                                    Cardinal saufSalle) {
  TUsedSites sites(base, domaine);
  for (const Cardinal numero : cours) {
    // All the courses share one set: two of them in rooms on different sites in the same week make
    // it incoherent.
    if (SitePropreDuCours(base, numero) == 0) sites.AddSallesDuCours(numero, saufSalle);
  }
  return sites;
}

TypeNomsSitesDuCours TSites::NomsEtCouleursSitesDuCours(const TBaseXiCX& base, Cardinal numero, TypeDomaine domaine) {
  const TypeSitesDuCours duCours = GetUsedSitesDeCoursNumero(base, numero, domaine);
  TypeNomsSitesDuCours noms;
  noms.SiteIncoherent = !duCours.Salles.EstCoherent();
  noms.AvecChevrons = !noms.SiteIncoherent && duCours.Salles.GetNombre() != 0;

  // Without chevrons this single entry is the result; it is 0 when the rooms are incoherent, since
  // rooms are gathered only for a course without its own site.
  TCardinalDynArray sites = {duCours.NumeroSite};
  if (noms.AvecChevrons) {
    const TypeCours& cours = base.Cours.Get(numero);
    if (!cours.CoursMobile) domaine &= cours.DomaineCours;
    // Read again from the rooms because the keys in Salles have 0 replaced by the default site;
    // here 0 stays and shows as no site.
    sites = Convertis(TRequetesCours::ListeRessourcesDeCoursNumero(base, numero, domaine, {TypeGenreRessource::Salle}),
                      [&](Cardinal salle) { return SitePropreDeSalle(base, salle); });
  }
  for (const Cardinal site : TriesSansDoublon(std::move(sites))) {
    noms.Sites.push_back({base.Site.GetNom(site), site == 0 ? 0 : base.Site.GetColCouleur(site)});
  }
  return noms;
}

TColor CouleurSiteDeCoursNumero(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                                std::optional<Cardinal> salle) {
  auto [site, salles] = TSites::GetUsedSitesDeCoursNumero(base, cours, domaine);
  // An incoherent course keeps 0 even when `salle` is given.
  if (site == 0 && salles.EstCoherent()) {
    site = salle ? TRequetesSites::NumeroSiteDeRessourceNumero(base, *salle) : salles.NumeroSitePremierUtilise();
  }
  return base.Site.GetColCouleur(site);
}

Cardinal SiteDuCoursSiDifferent(const TBaseXiCX& base, Cardinal cours, Cardinal salle) {
  const Cardinal site = SitePropreDuCours(base, cours);
  // A course without its own site also gives 0, whatever the room's site.
  return site != TRequetesSites::NumeroSiteDeRessourceNumero(base, salle) ? site : 0;
}
