/*
 * Adds and removes the protections that tie a resource to user groups and users. The two lists
 * received are merged into one list of TypeAdministre, and each entry becomes, or is used to find,
 * one article of ProtectionRessource. Removals by group and user, or of all the protections of a
 * resource, first collect article numbers and then pass through LeverProtections, which deletes
 * them in one transaction.
 */
#include "regles/droits/protections.h"

#include "domaine/droits/protection_ressource.h"
#include "services/ressources/ressources.h"

namespace {

// Both lists keep their order and nothing is sorted out: groups 4, 5 and user 9 give three
// entries, the user last. The genre tells a group from a user with the same number.
std::vector<TypeAdministre> GroupesPuisUtilisateurs(const TCardinalDynArray& groupes,
                                                    const TCardinalDynArray& utilisateurs) {
  std::vector<TypeAdministre> administres;
  for (const Cardinal groupe : groupes) administres.push_back({TypeGenreAdministre::Grp, groupe});
  for (const Cardinal utilisateur : utilisateurs) administres.push_back({TypeGenreAdministre::User, utilisateur});
  return administres;
}

// Writes one article per entry. The kind of the resource is stored beside its number, so it is
// read once before the loop.
void Proteger(TBaseXiCX& base, Cardinal ressource, const std::vector<TypeAdministre>& administres) {
  const TypeGenreRessource genre = base.Ressource.Get(ressource).Genre;
  for (const TypeAdministre& administre : administres) {
    base.ProtectionRessource.Creer([&](TypeProtectionRessource& protection) {
      protection.GenreRessource = genre;
      protection.NumeroRessource = ressource;
      protection.Administre = administre;
    });
  }
}

// 0 stands for one that was not found.
IResultat LeverProtections(TServiceCX& c, const TCardinalDynArray& protections, TypeOptionOperationTableau option) {
  // The transaction is opened whatever the option, unlike with ToutOuRienSiAnnulation.
  TXiProtectionRessource& table = c.Base.ProtectionRessource;
  return c.Transaction([&] {
    return c.Tableau(table, protections, option, [&](Cardinal protection) {
      // This is where a protection that was asked for but does not exist becomes a failure of its
      // own element.
      if (!table.Existe(protection)) Refuser<TResultatBaseArticleInexistant>(&table);
      table.DetruireCS(protection);
    });
  });
}

}  // namespace

void DefinirProtectionsDesRessources(IServiceRessource& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.AjouterProtectionsAuTableau = [&](const TCardinalDynArray& ressources, const TCardinalDynArray& groupes,
                                      const TCardinalDynArray& utilisateurs, TypeOptionOperationTableau option) {
    // Built once, then shared by all the resources of the list.
    const std::vector<TypeAdministre> administres = GroupesPuisUtilisateurs(groupes, utilisateurs);
    return c.Tableau(base.Ressource, ressources, option,
                     [&](Cardinal ressource) { Proteger(base, ressource, administres); });
  };
  s.EnleverProtections = [&](Cardinal ressource, const TCardinalDynArray& groupes,
                             const TCardinalDynArray& utilisateurs, TypeOptionOperationTableau option) {
    base.Ressource.VerifierReference(ressource, false);
    TCardinalDynArray protections;
    for (const TypeAdministre& administre : GroupesPuisUtilisateurs(groupes, utilisateurs)) {
      // A 0 is kept in the list on purpose: dropping it would hide that nothing was found for this
      // group or user.
      protections.push_back(NumeroProtectionRessourceDAdministre(base, ressource, administre));
    }
    return LeverProtections(c, protections, option);
  };
  s.EnleverProtectionsAuTableau = [&](const TCardinalDynArray& ressources, const TCardinalDynArray& groupes,
                                      const TCardinalDynArray& utilisateurs, TypeOptionOperationTableau option) {
    return c.Tableau(base.Ressource, ressources, option, [&](Cardinal ressource) {
      // Returns the result of the single operation, so that Tableau receives what happened for
      // each resource. Each one has its own transaction inside.
      return s.EnleverProtections(ressource, groupes, utilisateurs, option);
    });
  };
  s.EnleverToutesLesProtections = [&](Cardinal ressource, TypeOptionOperationTableau option) {
    // The numbers are copied before the deletions, which therefore do not disturb the list being
    // walked.
    const TCardinalDynArray protections = base.ProtectionRessource.NumerosArticlesDeRessourceNumero(ressource);
    // A resource without protections gives a null result and opens no transaction.
    return protections.empty() ? nullptr : LeverProtections(c, protections, option);
  };
  s.SupprimerProtectionNumero = [&base](Cardinal protection) { base.ProtectionRessource.DetruireCS(protection); };
}
