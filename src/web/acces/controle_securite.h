#pragma once

#include "publication/appel.h"

// Whether a visitor may have what he asks for: each function of the browser client has its question here, and
// nothing else decides who sees a person.
namespace TControleSecurite {

// Whose timetable it is. A tab that has a password is open to guests who gave it; what a teacher sees only because it
// is his own stays his own. Who is not published is seen by himself alone, or within the pages of other sites.
bool DonneesDomaineDePresence(const Appel& a);
bool DonneesDateDebutCours(const Appel& a);
// The same, in weeks that may be seen.
bool DonneesEmploiDuTemps(const Appel& a);
bool DonneesRenvoyerFicheCours(const Appel& a);
bool DonneesListeDeSeances(const Appel& a);

// A space that cannot show those of a kind does not name them.
bool DonneesListeDeRessource(const Appel& a);
bool DonneesListeDeTDEtOptionDuDiplome(const Appel& a);
// Before any password: only teachers sign in, so only they are named.
bool IdentifierUtilisateur(const Appel& a);
// Without a session: he is published, and the school lets his kind be exported.
bool DonneesCalendrier(const Publication& publication, const RessourceInternet& ressource);

bool DonneesSallesLibres(const Appel& a);
bool DonneesReleveAbsence(const Appel& a);
bool DonneesSaisieAbsence(const Appel& a);            // of a course whose roll he calls in that week
bool DonneesDisponibiliteEnseignant(const Appel& a);  // his own
bool DonneesProgramme(const Appel& a);
bool DonneesReservationDeSalle(const Appel& a);
bool DonneesReservationDeSalle_SallesDeDemande(const Appel& a);
bool DonneesDemandesReservationDeSalle(const Appel& a);
bool DonneesTousLesDocumentsJoints(const Appel& a);  // for developers
bool DonneesMotDePasseOngletValide(const Appel& a);
bool TraiterAnnonceTransfertDeFichier(const Appel& a);

// An entry needs the right of its page as well as its own: to hide a sub-tab does not always take that one away.
bool EcrireMotDePasse(const Appel& a);
bool EcrireIndisponibilites(const Appel& a);
bool EcrireReservationDeSalle(const Appel& a);
bool EcrireProgramme(const Appel& a);
bool EcrireAbsences(const Appel& a);

}  // namespace TControleSecurite

// False when a parameter has a value that no browser sends.
bool ControlerParametresRequete(const Appel& a);
