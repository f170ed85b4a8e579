#pragma once

#include <map>
#include <optional>
#include <vector>

#include "domaine/ressources/ressource_ex.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// A course takes place on its own site or, when it has none, on those of its rooms. It is coherent as long as it needs
// no two sites in the same week.

struct TUsedSite {
  struct Utilisateur {  // what brought the site; 0 for the course itself
    Cardinal NumeroRessource = 0, NumeroRelationCours = 0;
    TypeDomaine Domaine;
  };
  TypeDomaine Domaine;
  std::vector<Utilisateur> Utilisateurs;
};

// Which sites are used in which of the weeks under treatment. No site, 0, counts as the principal one.
class TUsedSites {
 public:
  TUsedSites(const TBaseXiCX& base, TypeDomaine domaineTraitement);

  void Add(Cardinal site, TypeDomaine domaine, Cardinal ressource = 0, Cardinal relationCours = 0);
  void AddSiteDeSalle(Cardinal salle, TypeDomaine domaine);       // that of its group when it has one
  void AddSallesDuCours(Cardinal cours, Cardinal saufSalle = 0);  // the own site of each
  void Fusionne(const TUsedSites& autres);                        // the weeks under treatment too
  // The others in the weeks that they cover, these in the rest.
  TUsedSites FusionneMasquant(const TUsedSites& autres) const;
  TypeDomaine ReduitUsedSites(TypeDomaine domaine);  // answers the weeks that stay, now those under treatment

  const std::map<Cardinal, TUsedSite>& ListeDesUsedSite() const { return FSites; }
  TCardinalDynArray NumerosDeSite() const;
  Cardinal GetNombre() const { return static_cast<Cardinal>(FSites.size()); }
  bool EstSitePresent(Cardinal site) const { return FSites.contains(Normalise(site)); }
  bool MemesNumerosDeSite(const TUsedSites& autres) const { return NumerosDeSite() == autres.NumerosDeSite(); }
  Cardinal GetNumeroSite() const { return FSites.size() == 1 ? FSites.begin()->first : 0; }  // the only one
  Cardinal NumeroSitePremierUtilise() const;
  TypeDomaine GetDomaineDesUsedSites() const;
  TypeDomaine DomaineTraitement() const { return FDomaineTraitement; }

  bool EstCoherent() const { return DomaineEnCollision().EstVide(); }
  bool EstEnCollision(Cardinal site, TypeDomaine domaine) const;  // another one is used in some of these weeks
  bool EstSalleEnCollision(Cardinal salle, TypeDomaine domaine) const;
  // Those that share one of these weeks with another; the shared weeks are the ones under treatment there.
  TUsedSites GetUsedSitesDesSitesEnCollision(TypeDomaine domaine) const;

 private:
  Cardinal Normalise(Cardinal site) const;
  TypeDomaine DomaineEnCollision() const;

  const TBaseXiCX* FBase;
  TypeDomaine FDomaineTraitement;
  std::map<Cardinal, TUsedSite> FSites;
};

struct TypeSitesDuCours {
  Cardinal NumeroSite = 0;  // its own
  TUsedSites Salles;        // empty when it has one
};

struct TypeNomsSitesDuCours {
  std::vector<TypeNomEtCouleur> Sites;  // an empty name for no site
  bool SiteIncoherent = false;
  bool AvecChevrons = false;  // they are those of its rooms
};

namespace TSites {
TypeSitesDuCours GetUsedSitesDeCoursNumero(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine);
// Both in one set: its own site stands there in the weeks in which it takes place, or else in those in which it may.
TUsedSites GetUsedSitesSallesOuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine, bool surDomaineCours);
// The sites of the rooms of those courses that have no site of their own.
TUsedSites CreateAUsedSites(const TBaseXiCX& base, TypeDomaine domaine, const TCardinalDynArray& cours,
                            Cardinal saufSalle = 0);
TypeNomsSitesDuCours NomsEtCouleursSitesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine);
}  // namespace TSites

// The colour of its own site; else of the site of that room, or of the one that it uses first. clBtnFace without any,
// and when it is not coherent.
TColor CouleurSiteDeCoursNumero(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                                std::optional<Cardinal> salle = {});
// Its own site when that is not the site of the room, else 0.
Cardinal SiteDuCoursSiDifferent(const TBaseXiCX& base, Cardinal cours, Cardinal salle);
