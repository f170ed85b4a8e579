/*
 * Maps the name of each function that a browser may ask for to its handler and to the conditions
 * under which it is answered. Nothing is run or checked here: a row only states the handler, the
 * right, and where needed the session step, the check of the parameters and the page given on
 * refusal, for the caller to apply. Fonctions gives out the whole table, TrouverFonction one row
 * of it. EstUnNomDeFonction is independent of the table and judges only the form of a name.
 */
#include "web/sessions/fonctions.h"

#include <algorithm>

#include "publication/cours/date_debut_cours.h"
#include "publication/cours/domaine_presence.h"
#include "publication/cours/emploi_du_temps.h"
#include "publication/cours/fiche_cours.h"
#include "publication/cours/liste_seances.h"
#include "publication/pedagogie/absences.h"
#include "publication/pedagogie/programmes.h"
#include "publication/ressources/disponibilites.h"
#include "publication/ressources/liste_ressources.h"
#include "publication/ressources/parties_diplome.h"
#include "publication/salles/page_salles_libres.h"
#include "publication/salles/reservation.h"
#include "web/acces/controle_securite.h"
#include "web/saisies/fonctions_saisie.h"
#include "web/sessions/session_utilisateur.h"

namespace {

using enum TypeEtapeSession;
using namespace TControleSecurite;

// Each row gives at least a name, a handler and a right; fields left out take the defaults of
// Fonction, so a forgotten Etape or Parametres goes unnoticed by the compiler. Designated fields
// must follow the order in which Fonction declares them. The rows that queue an entry all ask for
// the step Authentifiee, since the entry is filed under the user of the session. The password has
// a handler of its own instead of Saisir<GS_MotDePasse>, which would queue it without looking at
// the current password or at whether the new one is acceptable.
constexpr Fonction kFonctions[] = {
    {.Nom = "FonctionRenvoyerListeDeRessource",
     .Ecrire = THttpDonneesListeRessources::Page,
     .Sujet = THttpDonneesListeRessources::Sujet,
     .Droit = DonneesListeDeRessource,
     .Parametres = ControlerParametresRequete,
     .Refus = THttpDonneesListeRessources::PageSurEchec,
     .Depend = {TypeRevision::Parametres, TypeRevision::Noms},
     .EstPersonnelle = THttpDonneesListeRessources::AvecFiltreOnglet,
     .SansProfesseur = true},
    {.Nom = "FonctionDomaineDePresence",
     .Ecrire = DomaineDePresence,
     .Droit = DonneesDomaineDePresence,
     .Parametres = ControlerParametresRequete,
     .Refus = InfosRessourceVides},
    {.Nom = "FonctionEmploiDuTemps",
     .Ecrire = THttpDonneesEmploiDuTemps::ListeCours,
     .Droit = DonneesEmploiDuTemps,
     .Parametres = ControlerParametresRequete},
    {.Nom = "FonctionRenvoyerKRTCoursMultiple",
     .Ecrire = THttpDonneesEmploiDuTemps::ListeCoursSurIntervalle,
     .Droit = DonneesEmploiDuTemps,
     .Parametres = ControlerParametresRequete},
    {.Nom = "FonctionRenvoyerFicheCours",
     .Ecrire = CreerFicheCours,
     .Droit = DonneesRenvoyerFicheCours,
     .Parametres = ControlerParametresRequete,
     .Refus = CreerFicheCoursNonAutorisee},
    {.Nom = "FonctionListeDeSeances",
     .Ecrire = ComposerListeDeSeances,
     .Droit = DonneesListeDeSeances,
     .Parametres = ControlerParametresRequete},
    {.Nom = "FonctionListeDeTDEtOptionDuDiplome",
     .Ecrire = THttpDonneesListeDeTDEtOptionDuDiplome::Page,
     .Droit = DonneesListeDeTDEtOptionDuDiplome,
     .Parametres = ControlerParametresRequete},
    {.Nom = "FonctionDateDebutCours", .Ecrire = THttpDonneesDateDebutDesCours::Donnees, .Droit = DonneesDateDebutCours},
    {.Nom = "FonctionSallesLibres",
     .Ecrire = THttpDonneesSallesLibres::Page,
     .Droit = DonneesSallesLibres,
     .Depend = kTouteLaBase,
     .SansProfesseur = true},
    {.Nom = "FonctionMotDePasseOngletValide",
     .Ecrire = ValiderMotDePasseOnglet,
     .Droit = DonneesMotDePasseOngletValide},
    {.Nom = "PageReleveAbsence", .Ecrire = THttpDonneesAbsence::PageReleve, .Droit = DonneesReleveAbsence},

    {.Nom = "FonctionIdentificationSecurise",
     .Ecrire = IdentificationSecurisee,
     .Sujet = THttpDonneesListeRessources::Sujet,
     .Droit = IdentifierUtilisateur,
     .Parametres = ControlerParametresRequete,
     .Refus = THttpDonneesListeRessources::PageSurEchec},
    {.Nom = "FonctionConfirmationIdentification", .Ecrire = ConfirmationIdentification, .Droit = PourTous},
    {.Nom = "FonctionAuthentificationSecurise",
     .Ecrire = AuthentificationSecurisee,
     .Etape = Identifiee,
     .Droit = PourTous},

    {.Nom = "SaisieMotDePasse", .Ecrire = SaisirMotDePasse, .Etape = Authentifiee, .Droit = EcrireMotDePasse},
    {.Nom = "SaisieIndisponibilites",
     .Ecrire = Saisir<GS_Indisponibilites>,
     .Etape = Authentifiee,
     .Droit = EcrireIndisponibilites},
    {.Nom = "SaisieReservationDeSalle",
     .Ecrire = Saisir<GS_ReservationDeSalle>,
     .Etape = Authentifiee,
     .Droit = EcrireReservationDeSalle},
    {.Nom = "SaisieProgramme", .Ecrire = Saisir<GS_Programme>, .Etape = Authentifiee, .Droit = EcrireProgramme},
    {.Nom = "SaisieAbsences", .Ecrire = Saisir<GS_Absences>, .Etape = Authentifiee, .Droit = EcrireAbsences},
    {.Nom = "FonctionVerifierMotDePasse",
     .Ecrire = VerifierMotDePasseModifie,
     .Etape = Authentifiee,
     .Droit = PourTous},
    {.Nom = "TraitementEnCours", .Ecrire = TraiterTraitementEnCours, .Droit = PourTous},
    {.Nom = "AnnonceTransfertDeFichier",
     .Ecrire = AnnoncerTransfertDeFichier,
     .Etape = Authentifiee,
     .Droit = TraiterAnnonceTransfertDeFichier},

    {.Nom = "PageSaisieAbsence",
     .Ecrire = THttpDonneesAbsence::Page,
     .Etape = Authentifiee,
     .Droit = DonneesSaisieAbsence},
    {.Nom = "FonctionDisponibilite",
     .Ecrire = PageDisponibilite,
     .Etape = Authentifiee,
     .Droit = DonneesDisponibiliteEnseignant},
    {.Nom = "PageReservationDeSalle",
     .Ecrire = CreerPageReservationDeSalle,
     .Etape = Authentifiee,
     .Droit = DonneesReservationDeSalle},
    {.Nom = "PageReservationDeSalle_SallesDeDemande",
     .Ecrire = CreerSallesDeDemande,
     .Etape = Authentifiee,
     .Droit = DonneesReservationDeSalle_SallesDeDemande},
    {.Nom = "PageDemandesReservationDeSalle",
     .Ecrire = CreerPageDemandesReservation,
     .Etape = Authentifiee,
     .Droit = DonneesDemandesReservationDeSalle},
    {.Nom = "PageProgramme",
     .Ecrire = PageProgrammesProfesseur,
     .Etape = Authentifiee,
     .Droit = DonneesProgramme,
     .Parametres = ControlerParametresRequete},
    {.Nom = "PageProgramme_TousLesDocumentsJoints",
     .Ecrire = PageDocumentsJoints,
     .Etape = Authentifiee,
     .Droit = DonneesTousLesDocumentsJoints},
};

}  // namespace

// The table has static storage, so the span, like the pointers from TrouverFonction, stays valid
// as long as the program runs.
std::span<const Fonction> Fonctions() { return kFonctions; }

const Fonction* TrouverFonction(std::string_view nom) {
  // The comparison is exact, case included: "PageProgramme" is found, "pageprogramme" is not. The
  // search stops at the first match, so a second row with the same name would never be reached.
  const Fonction* fonction = std::ranges::find(kFonctions, nom, &Fonction::Nom);
  // Null for an unknown name: callers must test it before reading the row.
  return fonction != std::end(kFonctions) ? fonction : nullptr;
}

// True does not mean that the function exists: "Page_1" passes, yet TrouverFonction returns null
// for it. The names in the table all have this form, and a new one must keep to it to pass here.
bool EstUnNomDeFonction(std::string_view nom) {
  constexpr std::size_t kTailleMax = 100;
  // The length is tested before the characters, so a very long name is turned down without being
  // read through. The ranges are written out to stay independent of the locale; a hyphen, a space
  // or any byte of an accented UTF-8 letter fails.
  return !nom.empty() && nom.size() <= kTailleMax && std::ranges::all_of(nom, [](unsigned char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
  });
}
