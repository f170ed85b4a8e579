/*
 * Decides whether a user or a group gets through the protection of a room or a course, and looks
 * up the protections that name them. The questions about the connected user find his copy in the
 * base and pass on to those about a given copy, which negate those about an administre; these
 * share the ladder in PasseLaProtection. Users and groups are named here by their copies, whose
 * numbers are not those of the user base, so a number must be converted before a lookup. Number 0
 * matches no protection.
 */
#include "regles/droits/protections.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/droits/copie_groupe_utilisateur.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/droits/protection_cours.h"
#include "domaine/droits/protection_ressource.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/textes.h"
#include "regles/cours/cours.h"
#include "regles/droits/administres.h"
#include "regles/numeros.h"
#include "utilisateurs/affectation_utilisateur.h"
#include "utilisateurs/base_xi_utilisateurs.h"
#include "utilisateurs/utilisateur.h"
#include "utilisateurs/utilisateur_connecte.h"

using enum TypeGenreAdministre;
using namespace TRequetesAdministreUtilisateur;

namespace {

// Null means that nothing bars the way: an unknown number, a resource other than a room and a room
// in free access all end there, so the callers need no check of their own.
const TypeRessource* SalleProtegee(const TBaseXiCX& base, Cardinal numero) {
  const TypeRessource* salle = base.Ressource.TryGet(numero);
  const bool protegee =
      salle && salle->Genre == TypeGenreRessource::Salle && salle->Protection != TypeProtectionAcces::AccesLibre;
  return protegee ? salle : nullptr;
}

const TypeCours* CoursProtege(const TBaseXiCX& base, Cardinal numero) {
  const TypeCours* cours = base.Cours.TryGet(numero);
  return cours && cours->Protection != TypeProtectionAcces::AccesLibre ? cours : nullptr;
}

// Goes from a group of the user base to its copy in this base. Group 0, which GroupeDeLaCopie
// gives for an unknown user, keeps number 0, and the lookups refuse it.
TypeAdministre CopieDuGroupe(const TBaseXiCX& base, Cardinal groupe) {
  return {Grp, groupe == 0 ? 0 : base.CopieGroupeUtilisateur.GetCopieGroupeUtilisateurDeNoOriginal(groupe)};
}

// The group that the user base gives a user on this profile, whatever his copy remembers.
Cardinal GroupeDeLaCopie(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal numero) {
  const TypeCopieUtilisateur* copie = base.CopieUtilisateur.TryGet(numero);
  const TBaseXiUtilisateurs& utilisateurs = connecte.BaseUtilisateurs();
  // A copy whose original is not in the user base counts as being in no group.
  if (!copie || !utilisateurs.Utilisateur.Existe(copie->NoOriginal)) return 0;
  return utilisateurs.AffectationUtilisateur.NumeroGroupeDeLUtilisateurPourLeProfil(
      copie->NoOriginal, connecte.NumeroProfilServeurEnCours());
}

// `estNomme` tells whether a protection names an administre, so that rooms and courses can share
// these steps. A group has only the first line to pass by; a user has two more chances, as an
// administrator or through the group that he has on the current profile.
template <typename EstNomme>
bool PasseLaProtection(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, TypeAdministre administre,
                       Cardinal proprietaire, EstNomme estNomme) {
  if (AdministreEtCopieUtilisateurSontLesMemes(administre, proprietaire) || estNomme(administre)) return true;
  const Cardinal copie = administre.NumeroAdministre;
  return administre.Genre == User && (CopieEstAdministrateur(base, connecte, copie) ||
                                      estNomme(CopieDuGroupe(base, GroupeDeLaCopie(base, connecte, copie))));
}

// Gives 0 when nothing names him. The genre of the resource is part of the key, so it is read from
// the base first.
Cardinal ProtectionExacte(const TBaseXiCX& base, Cardinal ressource, TypeAdministre administre) {
  if (administre.NumeroAdministre == 0) return 0;
  return base.ProtectionRessource.NumeroArticleDeRessourceGenreEtNomAdministre(
      base.Ressource.GenreRessourceNumero(ressource), ressource, administre);
}

bool CopieExiste(const TBaseXiCX& base, TypeAdministre administre) {
  return administre.Genre == Grp ? base.CopieGroupeUtilisateur.Existe(administre.NumeroAdministre)
                                 : base.CopieUtilisateur.Existe(administre.NumeroAdministre);
}

}  // namespace

bool RessourceAutoriseePourAdministre(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal ressource,
                                      TypeAdministre administre) {
  const TypeRessource* salle = SalleProtegee(base, ressource);
  return !salle || PasseLaProtection(base, connecte, administre, salle->Proprietaire, [&](TypeAdministre nomme) {
    return ProtectionRessourceExiste(base, ressource, nomme);
  });
}

bool RessourceEstProtegeePourCopieUtilisateur(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                              Cardinal ressource, Cardinal copie) {
  return !RessourceAutoriseePourAdministre(base, connecte, ressource, {User, copie});
}

// The room is tested first, so the user's copy is looked up only for a protected one. The
// simulation counts here alone: RessourceEstProtegeePourCopieUtilisateur, asked directly, does not
// look at it.
bool RessourceEstProtegeePourUtilisateurConnecte(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                                 Cardinal ressource) {
  return SalleProtegee(base, ressource) && !base.EnSimulation() &&
         RessourceEstProtegeePourCopieUtilisateur(base, connecte, ressource,
                                                  CopieDeLUtilisateurConnecte(base, connecte));
}

bool CoursAutorisePourAdministre(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal numero,
                                 TypeAdministre administre) {
  const TypeCours* cours = CoursProtege(base, numero);
  if (!cours) return true;
  const Cardinal pere = TRequetesCours::NumeroPere(base, numero);
  return PasseLaProtection(base, connecte, administre, cours->Proprietaire, [&](TypeAdministre nomme) {
    // The flag and the owner were those of the course asked about, but the names are read from its
    // father. Son 12 of father 7 is looked up under 7; a course without a father, for which `pere`
    // is 0, under its own number.
    return ProtectionCoursExiste(base, pere != 0 ? pere : numero, nomme);
  });
}

bool CoursEstProtegePourCopieUtilisateur(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal cours,
                                         Cardinal copie) {
  return !CoursAutorisePourAdministre(base, connecte, cours, {User, copie});
}

bool CoursEstProtegePourUtilisateurConnecte(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                            Cardinal cours) {
  return CoursProtege(base, cours) &&
         CoursEstProtegePourCopieUtilisateur(base, connecte, cours, CopieDeLUtilisateurConnecte(base, connecte));
}

bool ProtectionRessourceExiste(const TBaseXiCX& base, Cardinal ressource, TypeAdministre administre) {
  return ProtectionExacte(base, ressource, administre) != 0;
}

bool ProtectionRessourceExistePourGroupe(const TBaseXiCX& base, Cardinal ressource, Cardinal groupe) {
  return ProtectionRessourceExiste(base, ressource, CopieDuGroupe(base, groupe));
}

// The course number is used as given: going from a son to his father is up to the caller, as in
// CoursAutorisePourAdministre.
bool ProtectionCoursExiste(const TBaseXiCX& base, Cardinal cours, TypeAdministre administre) {
  return administre.NumeroAdministre != 0 &&
         base.ProtectionCours.NumeroArticleDeCoursGenreEtNomAdministre(cours, administre) != 0;
}

bool ProtectionCoursExistePourGroupe(const TBaseXiCX& base, Cardinal cours, Cardinal groupe) {
  return ProtectionCoursExiste(base, cours, CopieDuGroupe(base, groupe));
}

TCardinalDynArray ListeAdministresProtectionRessource(const TBaseXiCX& base, Cardinal ressource,
                                                      TypeGenreAdministre genre) {
  TCardinalDynArray copies;
  for (const Cardinal protection : base.ProtectionRessource.NumerosArticlesDeRessourceNumero(ressource)) {
    const TypeAdministre nomme = base.ProtectionRessource.Get(protection).Administre;
    if (nomme.Genre == genre) copies.push_back(nomme.NumeroAdministre);
  }
  // NumeroProtectionRessourceDAdministre searches this list by halves, so the order has to be
  // kept.
  return TriesSansDoublon(std::move(copies));
}

// Only the first number not below the one asked for is tried. With 3, 8 and 12 named, 8 finds
// itself; 7 falls on 8 and gets its protection if both copies bear the same name, else 0, without
// a look at 12. Both copies must exist, even when the two numbers are the same.
Cardinal NumeroProtectionRessourceDAdministre(const TBaseXiCX& base, Cardinal ressource, TypeAdministre administre) {
  const TCardinalDynArray nommes = ListeAdministresProtectionRessource(base, ressource, administre.Genre);
  const auto suivant = std::ranges::lower_bound(nommes, administre.NumeroAdministre);
  if (suivant == nommes.end()) return 0;
  const TypeAdministre nomme = {administre.Genre, *suivant};
  const bool memeNom = CopieExiste(base, administre) && CopieExiste(base, nomme) &&
                       ComparerTextes(NomAdministre(base, administre), NomAdministre(base, nomme)) == 0;
  return memeNom ? ProtectionExacte(base, ressource, nomme) : 0;
}
