/*
 * Orders resources for lists and finds the names, sites and recipients shown in them. The sorts by
 * site and by class or part settings hand a key function to TriesParCle, while the sort by full
 * name goes through the index of the room labels. Both recipient functions start from
 * TousLesDestinataires, so the plain text and the coloured list name the same groups and users.
 * The base is only read.
 */
#include "regles/affichage/listes.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/referentiel/site.h"
#include "domaine/reservations/demande_reservation_destinataire.h"
#include "domaine/ressources/libelle_classe.h"
#include "domaine/ressources/libelle_salle.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/relation_ressources.h"
#include "domaine/ressources/ressource.h"
#include "regles/affichage/champ.h"
#include "regles/affichage/textes.h"
#include "regles/droits/administres.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

constexpr TColor kDestinataireActuel = 0x000000, kDestinataireDisparu = 0x808080;

// Each key is computed once, before the sort, from an article known to exist; numbers without
// article are dropped here, but a number given twice stays twice.
template <typename Cle>
TCardinalDynArray TriesParCle(const TBaseXiCX& base, const TCardinalDynArray& numeros, Cle cle) {
  std::vector<TypeTriRessource> entrees;
  for (const Cardinal numero : numeros) {
    if (const TypeRessource* ressource = base.Ressource.TryGet(numero))
      entrees.push_back({numero, cle(numero, *ressource)});
  }
  // The comparer answers with a signed result, and "< 0" turns it into the strict order that the
  // sort needs. Being stable, the sort keeps resources with equal keys in the caller's order.
  std::ranges::stable_sort(entrees, [](const auto& a, const auto& b) { return TComparerRessource()(a, b) < 0; });
  TCardinalDynArray tries;
  for (const TypeTriRessource& entree : entrees) tries.push_back(entree.Numero);
  return tries;
}

TypeTableauAdministre TousLesDestinataires(const TBaseXiCX& base, Cardinal demande) {
  return base.DemandeReservationDestinataire.ListeDestinataire(demande,
                                                               {TypeGenreAdministre::Grp, TypeGenreAdministre::User});
}

}  // namespace

namespace TRequetesVisuRessources {

// A room takes its full name from the room labels, a class or a part from the class labels; other
// genres give an empty text.
std::string_view StrLibelleLongRessourceNumero(const TBaseXiCX& base, Cardinal ressource) {
  if (base.Ressource.ArticleNumeroEstDeGenre(ressource, {Salle})) return LibelleSalleNumero(base, ressource);
  return base.Ressource.ArticleNumeroEstDeGenre(ressource, kClassesEtParties) ? NomCompletClasseNumero(base, ressource)
                                                                              : "";
}

std::string_view StrSiteRessourceNumero(const TBaseXiCX& base, Cardinal salle) {
  // Get is reached only once the number has proved to be that of a room. A room whose site does
  // not exist gives an empty text, through ChampDe.
  if (!base.Ressource.ArticleNumeroEstDeGenre(salle, {Salle})) return {};
  return ChampDe(base.Site, base.Ressource.Get(salle).NumeroSite, &TypeSite::Nom);
}

bool LaRessourceNumeroEstDeployee(const TBaseXiCX& base, Cardinal numero, bool avecPartitions) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  // Parts answer false whatever they hold, and so does a number without article.
  if (!ressource || kParties.Contient(ressource->Genre)) return false;
  // With `avecPartitions` a class is judged by its partitions alone; its relations as a group are
  // then not looked at. Without it, a class is treated like the other resources below. In both
  // cases, nothing held means false.
  if (ressource->Genre == Classe && avecPartitions) {
    return std::ranges::any_of(base.Partition.NumerosArticlesDeClasseNumero(numero),
                               [&](Cardinal partition) { return base.Partition.Get(partition).EstExtrait; });
  }
  return std::ranges::any_of(TRequetesRessources::ListeRelationsDesComposantesDuGroupe(base, numero),
                             [&](Cardinal relation) { return base.RelationRessources.Get(relation).EstExtrait; });
}

TCardinalDynArray GetTableauSallesTrieesParLibelleLong(const TBaseXiCX& base, const TCardinalDynArray& salles) {
  const TXiLibelleSalle& table = base.LibelleSalle;
  // The index sorts label articles, not rooms: rooms become labels, the labels are sorted, and
  // each then gives back its room.
  const TCardinalDynArray libelles =
      Convertis(salles, [&](Cardinal salle) { return table.NumeroArticleDeSalleNumero(salle); });
  return Convertis(table.FIndexParLibelle.TrierNumeros(libelles),
                   [&](Cardinal libelle) { return table.Get(libelle).NumeroSalle; });
}

TCardinalDynArray GetTableauSallesTrieesParSite(const TBaseXiCX& base, const TCardinalDynArray& salles) {
  return TriesParCle(base, salles, [&](Cardinal, const TypeRessource& salle) {
    const TypeSite* site = base.Site.TryGet(salle.NumeroSite);
    // Within a site the name decides, then the code. Without a site the key starts at the name,
    // one element shorter.
    return site ? ListeString{site->Nom, salle.Nom, salle.Code} : ListeString{salle.Nom, salle.Code};
  });
}

TCardinalDynArray GetTableauPromotionsTrieesSelonParams(const TBaseXiCX& base, const TCardinalDynArray& promotions,
                                                        TypeParamsChampTri params) {
  TypeParamChampTri desClasses = CT_Nom, desParties = CT_NomTDOpt;
  // The conditional yields the variable itself, so each value overwrites one of the two rules and
  // the last one visited wins. {CT_Code, CT_CodeTDOpt} sorts both kinds by code; {CT_Code} alone
  // leaves the parts by name. The test relies on CT_Code, CT_LibelleLong and CT_Nom being
  // neighbours in the enumeration.
  for (const TypeParamChampTri param : params) (param >= CT_Code && param <= CT_Nom ? desClasses : desParties) = param;

  return TriesParCle(base, promotions, [&](Cardinal numero, const TypeRessource& promotion) {
    // A resource that is neither class nor part goes by full name, whatever the settings.
    TypeParamChampTri regle = kParties.Contient(promotion.Genre) ? desParties : CT_LibelleLong;
    if (promotion.Genre == Classe) regle = desClasses;
    if (regle == CT_Code || regle == CT_CodeTDOpt) return ListeString{promotion.Code, promotion.Nom};
    const TypeLibelleClasse* libelle =
        base.LibelleClasse.TryGet(base.LibelleClasse.NumeroArticleDeClasseNumero(numero));
    // A rule that is neither code nor name ends at the full name, CT_Couleur and CT_Site included.
    // Where no label article exists, name and code replace it, so the promotion still has a key
    // and stays in the list.
    if (regle == CT_Nom || regle == CT_NomTDOpt || !libelle) return ListeString{promotion.Nom, promotion.Code};
    return ListeString{libelle->NomComplet, promotion.Nom, promotion.Code};
  });
}

}  // namespace TRequetesVisuRessources

namespace TRequetesVisuDemandeReservation {

using TRequetesAdministreUtilisateur::NomAdministre;

std::vector<TypeNomEtCouleur> ListeChaineDestinataireCouleur(const TBaseXiCX& base,
                                                             const TBaseXiUtilisateurs& utilisateurs,
                                                             Cardinal demande) {
  std::vector<TypeNomEtCouleur> noms;
  for (const TypeAdministre destinataire : TousLesDestinataires(base, demande)) {
    // A recipient who is no longer found keeps his place in the list; only his colour changes.
    const bool existe =
        TRequetesAdministreUtilisateur::AdministreExisteDansTableUtilisateur(base, utilisateurs, destinataire);
    noms.push_back(
        {std::string(NomAdministre(base, destinataire)), existe ? kDestinataireActuel : kDestinataireDisparu});
  }
  return noms;
}

// Unlike the coloured list, this does not tell who is gone: the names follow one another as "A,
// B".
std::string ChaineDestinataire(const TBaseXiCX& base, Cardinal demande) {
  std::string noms;
  for (const TypeAdministre destinataire : TousLesDestinataires(base, demande)) {
    noms.append(noms.empty() ? "" : ", ").append(NomAdministre(base, destinataire));
  }
  return noms;
}

}  // namespace TRequetesVisuDemandeReservation
