#pragma once

#include <string_view>

#include "domaine/droits/administre.h"
#include "types/collections/collection.h"

class IUtilisateurConnecte;
class TBaseXiCX;
class TBaseXiUtilisateurs;

// The copies of users and groups that the timetable keeps, and those for whom they stand in the user base. `connecte`
// brings that base and the server profile, whoever is asked about.

namespace TRequetesAdministre {
bool CopieUtilisateurEstProprietaire(const TBaseXiCX& base, Cardinal copie);  // of a subject, resource, student, course
bool CopieUtilisateurEstModifiant(const TBaseXiCX& base, Cardinal copie);     // of a course or a booking request
bool CopieUtilisateurEstReference(const TBaseXiCX& base, Cardinal copie);     // either
bool CopieUtilisateurEstSupprimable(const TBaseXiCX& base, Cardinal copie);
bool CopieGroupeUtilisateurEstSupprimable(const TBaseXiCX& base, Cardinal copieGroupe);  // it has no member
bool AdministreEstSupprimable(const TBaseXiCX& base, TypeAdministre administre);
}  // namespace TRequetesAdministre

namespace TRequetesAdministreUtilisateur {

// These throw EExceptionArticleInexistant for a copy that does not exist.
bool CopieUtilisateurExisteDansTableUtilisateur(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                                Cardinal copie);
bool CopieGroupeUtilisateurExisteDansTableUtilisateur(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                                      Cardinal copieGroupe);
bool AdministreExisteDansTableUtilisateur(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                          TypeAdministre administre);
bool EstCopieUtilisateurDeSPR(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs, Cardinal copie);
std::string_view NomAdministre(const TBaseXiCX& base, TypeAdministre administre);

// A holder as files and other programs name him: by the Ident of his copy.
struct TypeNetAdministre {
  TypeGenreAdministre Genre = TypeGenreAdministre::Grp;
  Cardinal IdentAdministre = 0;
  auto operator<=>(const TypeNetAdministre&) const = default;
};
// Null, or what is wrong. A copy that is gone is an error on the way out; an Ident that nobody bears becomes 0.
IResultat AdministreEnNetAdministre(const TBaseXiCX& base, TypeAdministre administre, TypeNetAdministre& net);
IResultat NetAdministreEnAdministre(const TBaseXiCX& base, TypeNetAdministre net, TypeAdministre& administre);

// Numbers of the user base. 0 for the supervisor.
Cardinal GetGroupeUtilisateurDUtilisateur(const IUtilisateurConnecte& connecte, Cardinal utilisateur);
bool AdministreEtCopieUtilisateurSontLesMemes(TypeAdministre administre, Cardinal copie);  // 0 is nobody
Cardinal CopieDeLUtilisateurConnecte(const TBaseXiCX& base, const IUtilisateurConnecte& connecte);
bool CopieEstAdministrateur(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal copie);

}  // namespace TRequetesAdministreUtilisateur

namespace TRequetesModelesCours {
bool LeModeleEstAccessibleA(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal modele,
                            Cardinal copie);
// By name.
TCardinalDynArray ListeModelesApplicablesParLUtilisateur(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                                         Cardinal copie);
}  // namespace TRequetesModelesCours
