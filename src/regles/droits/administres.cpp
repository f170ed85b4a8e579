/*
 * Links the local copies of users and groups to the user base, and decides from both what may be
 * deleted, who administers and which course models a person may apply. A copy has its own number,
 * and its NoOriginal leads to the user or group it stands for; mixing the two numbers gives wrong
 * answers. Rights depend on the server profile in progress, which the connected user's object
 * supplies together with the user base. The model rules at the end build on the administrator
 * test, and nothing here changes either base.
 */
#include "regles/droits/administres.h"

#include <fmt/format.h>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/modele_cours.h"
#include "domaine/droits/copie_groupe_utilisateur.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/droits/protection_modele_cours.h"
#include "domaine/eleves/eleve.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "utilisateurs/affectation_utilisateur.h"
#include "utilisateurs/base_xi_utilisateurs.h"
#include "utilisateurs/groupe_utilisateurs.h"
#include "utilisateurs/utilisateur.h"
#include "utilisateurs/utilisateur_connecte.h"

using enum TypeGenreAdministre;

namespace {

// The kind may come from outside: null for a value that is none.
const TXiClientServeur_* CopiesDuGenre(const TBaseXiCX& base, TypeGenreAdministre genre) {
  // Both tables are returned through their common base type, which is enough to convert between
  // numbers and Idents.
  if (genre == Grp) return &base.CopieGroupeUtilisateur;
  return genre == User ? &base.CopieUtilisateur : nullptr;
}

// Shows the kind as an integer, because a value outside the enumeration has no name to print.
IResultat GenreHorsBornes(TypeGenreAdministre genre) {
  return std::make_shared<TErreur>(fmt::format("Valeur hors bornes TypeGenreAdministre ({})", static_cast<int>(genre)));
}

}  // namespace

namespace TRequetesAdministre {

bool CopieUtilisateurEstProprietaire(const TBaseXiCX& base, Cardinal copie) {
  // A generic lambda, since the four tables have different types and share just the method that
  // finds articles by owner.
  const auto possede = [copie](const auto& table) { return !table.NumerosArticlesDeProprietaireNumero(copie).empty(); };
  return possede(base.Matiere) || possede(base.Ressource) || possede(base.Eleve) || possede(base.Cours);
}

// Looks at the last person to modify a course and at whoever dealt with a booking request; earlier
// modifiers of a course are not seen.
bool CopieUtilisateurEstModifiant(const TBaseXiCX& base, Cardinal copie) {
  return !base.Cours.NumerosArticlesDeDernierModifiantNumero(copie).empty() ||
         !base.DemandeReservation.NumerosArticlesDeTraiteeParNumero(copie).empty();
}

bool CopieUtilisateurEstReference(const TBaseXiCX& base, Cardinal copie) {
  return CopieUtilisateurEstProprietaire(base, copie) || CopieUtilisateurEstModifiant(base, copie);
}

// Any ownership or trace of a change blocks deletion, so that no article is left naming a copy
// that is gone.
bool CopieUtilisateurEstSupprimable(const TBaseXiCX& base, Cardinal copie) {
  return !CopieUtilisateurEstReference(base, copie);
}

bool CopieGroupeUtilisateurEstSupprimable(const TBaseXiCX& base, Cardinal copieGroupe) {
  return base.CopieUtilisateur.NumerosArticlesDeNoCopieGroupe(copieGroupe).empty();
}

// Whatever is not Grp is treated as a user here; the kind is not checked as CopiesDuGenre does, so
// it must be valid beforehand.
bool AdministreEstSupprimable(const TBaseXiCX& base, TypeAdministre administre) {
  return administre.Genre == Grp ? CopieGroupeUtilisateurEstSupprimable(base, administre.NumeroAdministre)
                                 : CopieUtilisateurEstSupprimable(base, administre.NumeroAdministre);
}

}  // namespace TRequetesAdministre

namespace TRequetesAdministreUtilisateur {

bool CopieUtilisateurExisteDansTableUtilisateur(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                                Cardinal copie) {
  // Goes from the copy to its original: the copy's own number means nothing in the user base.
  return utilisateurs.Utilisateur.Existe(base.CopieUtilisateur.Get(copie).NoOriginal);
}

bool CopieGroupeUtilisateurExisteDansTableUtilisateur(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                                      Cardinal copieGroupe) {
  return utilisateurs.GroupeUtilisateurs.Existe(base.CopieGroupeUtilisateur.Get(copieGroupe).NoOriginal);
}

bool AdministreExisteDansTableUtilisateur(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                          TypeAdministre administre) {
  return administre.Genre == Grp
             ? CopieGroupeUtilisateurExisteDansTableUtilisateur(base, utilisateurs, administre.NumeroAdministre)
             : CopieUtilisateurExisteDansTableUtilisateur(base, utilisateurs, administre.NumeroAdministre);
}

bool EstCopieUtilisateurDeSPR(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs, Cardinal copie) {
  // The original must still exist in the user base before its number is compared with the
  // supervisor's.
  return CopieUtilisateurExisteDansTableUtilisateur(base, utilisateurs, copie) &&
         base.CopieUtilisateur.Get(copie).NoOriginal == utilisateurs.Utilisateur.FNumeroSuperviseur;
}

// The result is a view of the name held in the table, so copy it if it must outlive a change to
// that article.
std::string_view NomAdministre(const TBaseXiCX& base, TypeAdministre administre) {
  return administre.Genre == Grp ? base.CopieGroupeUtilisateur.Get(administre.NumeroAdministre).Nom
                                 : base.CopieUtilisateur.Get(administre.NumeroAdministre).Nom;
}

// Numbers are local to the base, so the copy's number is exchanged for its Ident on the way out.
IResultat AdministreEnNetAdministre(const TBaseXiCX& base, TypeAdministre administre, TypeNetAdministre& net) {
  // Cleared first, so that a wrong kind leaves the default value and not what the caller had
  // there.
  net = {};
  const TXiClientServeur_* const copies = CopiesDuGenre(base, administre.Genre);
  if (!copies) return GenreHorsBornes(administre.Genre);
  net = {administre.Genre, copies->NumeroEnIdent(administre.NumeroAdministre)};
  // An Ident of 0 means the copy was not found. The error comes back with the kind already filled
  // in, so check the result before using net.
  return net.IdentAdministre == 0 ? std::make_shared<TErreur>(std::string(kAdministreInvalide)) : nullptr;
}

// The way back from AdministreEnNetAdministre, with one difference: an unknown Ident is not an
// error. The caller gets null and must look for NumeroAdministre 0 itself.
IResultat NetAdministreEnAdministre(const TBaseXiCX& base, TypeNetAdministre net, TypeAdministre& administre) {
  administre = {};
  const TXiClientServeur_* const copies = CopiesDuGenre(base, net.Genre);
  if (!copies) return GenreHorsBornes(net.Genre);
  administre = {net.Genre, copies->IdentEnNumero(net.IdentAdministre)};
  return nullptr;
}

// Takes a user's own number, not a copy's, and returns the group assigned to that user under the
// current server profile. The same user may have another group under another profile.
Cardinal GetGroupeUtilisateurDUtilisateur(const IUtilisateurConnecte& connecte, Cardinal utilisateur) {
  const TBaseXiUtilisateurs& utilisateurs = connecte.BaseUtilisateurs();
  // Answered before any assignment is looked up, so the supervisor has no group whatever the table
  // holds.
  if (utilisateur == utilisateurs.Utilisateur.FNumeroSuperviseur) return 0;
  const TXiAffectationUtilisateur& affectations = utilisateurs.AffectationUtilisateur;
  const TypeAffectationUtilisateur* affectation = affectations.TryGet(
      affectations.TrouverAffectationDeLUtilisateurPourLeProfil(utilisateur, connecte.NumeroProfilServeurEnCours()));
  // 0 also when the user has no assignment for this profile, so 0 alone does not single out the
  // supervisor.
  return affectation ? affectation->NumeroGroupeUtilisateurs : 0;
}

bool AdministreEtCopieUtilisateurSontLesMemes(TypeAdministre administre, Cardinal copie) {
  // Without the first test, {User, 0} and copy 0 would count as the same person. The kind matters
  // too: group 12 is not user copy 12.
  return copie != 0 && administre == TypeAdministre{User, copie};
}

Cardinal CopieDeLUtilisateurConnecte(const TBaseXiCX& base, const IUtilisateurConnecte& connecte) {
  // Translates the connected user's number into that of the copy kept in this base.
  return base.CopieUtilisateur.GetCopieUtilisateurDeNoOriginal(connecte.GetNumero());
}

bool CopieEstAdministrateur(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal numero) {
  const TypeCopieUtilisateur* copie = base.CopieUtilisateur.TryGet(numero);
  const TBaseXiUtilisateurs& utilisateurs = connecte.BaseUtilisateurs();
  // The order matters: the copy must exist before NoOriginal is read, and the original must exist
  // before its assignment is examined. The right holds for the current profile, not for others.
  return copie && utilisateurs.Utilisateur.Existe(copie->NoOriginal) &&
         utilisateurs.AffectationUtilisateur.LUtilisateurEstAdministrateurDuProfilServeur(
             copie->NoOriginal, connecte.NumeroProfilServeurEnCours());
}

}  // namespace TRequetesAdministreUtilisateur

// One reason is enough: the model is open, it is open to the profile's users, the person
// administers the profile, or the model is granted to the copy or to its group.
bool TRequetesModelesCours::LeModeleEstAccessibleA(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                                   Cardinal numeroModele, Cardinal numeroCopie) {
  const TypeModeleCours* modele = base.ModeleCours.TryGet(numeroModele);
  const TypeCopieUtilisateur* copie = base.CopieUtilisateur.TryGet(numeroCopie);
  // An unknown model or copy is refused before any rule applies, even if the model is open to
  // everyone.
  if (!modele || !copie) return false;
  return modele->ProtectionCours == TypeProtectionAcces::AccesLibre || modele->AccesLimiteUtilProfil ||
         TRequetesAdministreUtilisateur::CopieEstAdministrateur(base, connecte, numeroCopie) ||
         base.ProtectionModeleCours.LeModeleALAdministreNumeroEtGenre(numeroModele, numeroCopie, User) ||
         base.ProtectionModeleCours.LeModeleALAdministreNumeroEtGenre(numeroModele, copie->NoCopieGroupe, Grp);
}

TCardinalDynArray TRequetesModelesCours::ListeModelesApplicablesParLUtilisateur(const TBaseXiCX& base,
                                                                                const IUtilisateurConnecte& connecte,
                                                                                Cardinal copie) {
  // Filtering the name index keeps its order, so no sort is needed. For a copy that does not exist
  // every model is refused and the list is empty.
  return Retenus(base.ModeleCours.FIndexParNom.NumerosArticles(),
                 [&](Cardinal modele) { return LeModeleEstAccessibleA(base, connecte, modele, copie); });
}
