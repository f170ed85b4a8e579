#pragma once

#include "domaine/droits/administre.h"
#include "types/collections/collection.h"

class IUtilisateurConnecte;
class TBaseXiCX;

// A protected room or course is for its owner, the administrators of the server profile, and the users and groups that
// its protections name. What does not exist is not protected. `connecte` brings the user base and the profile, whoever
// is asked about.

// Only rooms can be protected.
bool RessourceAutoriseePourAdministre(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal ressource,
                                      TypeAdministre administre);
bool RessourceEstProtegeePourCopieUtilisateur(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                              Cardinal ressource, Cardinal copie);
// Never during a simulation.
bool RessourceEstProtegeePourUtilisateurConnecte(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                                 Cardinal ressource);

// A son has its own flag and owner, and the protections of its father.
bool CoursAutorisePourAdministre(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal cours,
                                 TypeAdministre administre);
bool CoursEstProtegePourCopieUtilisateur(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal cours,
                                         Cardinal copie);
bool CoursEstProtegePourUtilisateurConnecte(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                            Cardinal cours);

// Whether a protection names him. `groupe` is a number of the user base.
bool ProtectionRessourceExiste(const TBaseXiCX& base, Cardinal ressource, TypeAdministre administre);
bool ProtectionRessourceExistePourGroupe(const TBaseXiCX& base, Cardinal ressource, Cardinal groupe);
bool ProtectionCoursExiste(const TBaseXiCX& base, Cardinal cours, TypeAdministre administre);
bool ProtectionCoursExistePourGroupe(const TBaseXiCX& base, Cardinal cours, Cardinal groupe);

TCardinalDynArray ListeAdministresProtectionRessource(const TBaseXiCX& base, Cardinal ressource,
                                                      TypeGenreAdministre genre);
// The protection that names him or, failing that, the next one when it names somebody of the same name.
Cardinal NumeroProtectionRessourceDAdministre(const TBaseXiCX& base, Cardinal ressource, TypeAdministre administre);
