/*
 * Decides, request by request, whether the visitor may have what he asks for, from the rights of
 * his session, the space he is in, the settings of the tab and the resource he names. The small
 * questions at the top each settle one of these points, and the functions of TControleSecurite
 * join them with "and" and "or", so a change to one of the small ones reaches several answers.
 * Nothing is written here. ControlerParametresRequete stands apart: it looks at the form of the
 * parameters and at no right.
 */
#include "web/acces/controle_securite.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/eleves/eleve.h"
#include "domaine/parametres/configuration.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/ressource.h"
#include "publication/parametres/http_parametres.h"
#include "publication/parametres/periode_consultation.h"
#include "publication/publication.h"
#include "regles/cours/appel.h"
#include "types/semaines/methodes_domaine.h"

namespace {

// Diplomas, groups and options share one right. A kind outside the list gives AccesSurRien, so
// PeutVoirGenre asks for that instead of borrowing the right of another kind.
TypeGenreAccesSurSite GenreRessourceEnAccesSurSite(Cardinal genre) {
  switch (genre) {
    case RessourceInternetEnseignants:
      return AccesSurSiteOnglet_EmploiDuTempsEnseignant;
    case RessourceInternetEtudiants:
      return AccesSurSiteOnglet_EmploiDuTempsEtudiant;
    case RessourceInternetSalles:
      return AccesSurSiteOnglet_EmploiDuTempsSalle;
    case RessourceInternetDiplomes:
    case RessourceInternetTD:
    case RessourceInternetOption:
      return AccesSurSiteOnglet_EmploiDuTempsDiplome;
    default:
      return AccesSurRien;
  }
}

// Where guests find resources of a kind.
TypeHttpOngletInternet OngletDuGenre(Cardinal genre) {
  // The default here is a real tab, unlike the default of the rights above, so the tab alone does
  // not prove that a kind is known. PeutVoirGenre therefore asks for the right as well.
  switch (genre) {
    case RessourceInternetEnseignants:
      return OngletInternetEnseignants;
    case RessourceInternetEtudiants:
      return OngletInternetEtudiants;
    case RessourceInternetSalles:
      return OngletInternetSalles;
    default:
      return OngletInternetDiplomes;
  }
}

// Outside the guests' space a tab is closed only by the rule on students. For guests, a tab with
// AvecMotDePasse set stays closed until OngletsValides holds true for it in their session; a tab
// without it is open at once.
bool EstOngletOuvert(const Appel& a, TypeHttpOngletInternet onglet) {
  // Stands before the test of the space, so that it holds in all of them.
  if (onglet == OngletInternetEtudiants && !a.base.ParametresConfiguration->GestionParEleves) return false;
  if (a.espace != HttpEspace_Invites) return true;
  const CategoriePublication reglages = a.reglages.Categorie("Espace", HttpEspace_Invites).Categorie("Onglet", onglet);
  return !reglages.GetBoolean("AvecMotDePasse") || a.session.OngletsValides[onglet];
}

bool PeutVoirGenre(const Appel& a, Cardinal genre) {
  return a.session.PeutLire(GenreRessourceEnAccesSurSite(genre)) && EstOngletOuvert(a, OngletDuGenre(genre));
}

// The school may publish when courses begin without the timetables.
bool PeutVoirDebutDesCours(const Appel& a, TypeHttpOngletInternet onglet) {
  // Without this line rooms would fall through to the last branch below and be judged by the right
  // of diplomas.
  if (onglet == OngletInternetSalles) return false;
  const TypeGenreAccesSurSite acces = onglet == OngletInternetEnseignants ? AccesSurSiteOnglet_DebutDesCoursEnseignant
                                      : onglet == OngletInternetEtudiants ? AccesSurSiteOnglet_DebutDesCoursEtudiant
                                                                          : AccesSurSiteOnglet_DebutDesCoursDiplome;
  // Mobile spaces skip the question whether the sub-tab is published; the right and the open tab
  // are still required.
  return a.session.PeutLire(acces) && EstOngletOuvert(a, onglet) &&
         (EstUnEspaceMobile(a.espace) || EstPublieOnglet(a.reglages, a.espace, onglet, OngletInternetDebutDesCours,
                                                         TypePublicationEspace::Indifferente));
}

// Numero counts in one of two tables, and Genre says which. The same number in the other table is
// somebody else, so the two must stay together.
bool EstRessourcePubliee(const TBaseXiCX& base, const RessourceInternet& ressource) {
  return ressource.Genre == RessourceInternetEtudiants ? base.Eleve.Get(ressource.Numero).EstPublie
                                                       : base.Ressource.Get(ressource.Numero).EstPublie;
}

// The session keeps an Ident and the request a number in the base, so the resource is turned into
// its Ident before they are compared. The kind is tested first, because the Ident of a room or a
// student could have the same value.
bool EstLuiMeme(const Appel& a) {
  const auto ressource = a.GetRessourceInternet();
  return ressource && ressource->Genre == RessourceInternetEnseignants &&
         ressource->Ident(a.base).valeur == a.session.IdentUtilisateur;
}

bool EstSonPropreEmploiDuTemps(const Appel& a) { return a.espace == HttpEspace_Enseignants && EstLuiMeme(a); }

// Whom lists and links leave out is not found by his Ident either. Other sites are given everybody's address.
bool EstSujetVisible(const Appel& a) {
  // A request that names nobody passes, which lets lists of a whole kind through. Callers have to
  // settle by other tests whether the kind itself may be seen.
  const auto ressource = a.GetRessourceInternet();
  return !ressource || EstRessourcePubliee(a.base, *ressource) || EstLuiMeme(a) || a.espace == HttpEspace_KRT;
}

bool PeutVoirRessource(const Appel& a) {
  // There are two ways in. The first is the general right to the kind, with a subject who is
  // visible. The second is for a teacher in his own space: with the personal timetable or the roll
  // call alone, he sees his own resource and not that of a colleague.
  if (a.sujet.Genre && PeutVoirGenre(a, *a.sujet.Genre) && EstSujetVisible(a)) return true;
  const bool personnel = a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsPersonel) ||
                         a.session.PeutLire(AccesSurSiteOnglet_SaisieAbsence);
  return personnel && EstSonPropreEmploiDuTemps(a);
}

// Wider than PeutVoirRessource, as the right to the beginnings of courses is enough. Use it for
// dates of beginning and for names, not for the contents of a timetable.
bool PeutVoirRessourceOuSesDebuts(const Appel& a) {
  return PeutVoirRessource(a) ||
         (a.sujet.Genre && PeutVoirDebutDesCours(a, OngletDuGenre(*a.sujet.Genre)) && EstSujetVisible(a));
}

// Speaks of the kind and not of one student: DonneesReleveAbsence adds EstSujetVisible itself.
bool PeutVoirReleves(const Appel& a) {
  return a.session.PeutLire(AccesSurSiteOnglet_ReleveAbsence) && EstOngletOuvert(a, OngletInternetEtudiants);
}

// Names stand on the pages that show timetables, and on those that lead there: students are chosen by their class.
bool PeutNommerEtudiants(const Appel& a) {
  return PeutVoirGenre(a, RessourceInternetEtudiants) || PeutVoirDebutDesCours(a, OngletInternetEtudiants) ||
         PeutVoirReleves(a);
}
// Whoever may name students may name diplomas, but not the other way round.
bool PeutNommerDiplomes(const Appel& a) {
  return PeutVoirGenre(a, RessourceInternetDiplomes) || PeutVoirDebutDesCours(a, OngletInternetDiplomes) ||
         PeutNommerEtudiants(a);
}
bool PeutNommer(const Appel& a) {
  if (!a.sujet.Genre) return true;                              // the answer is empty
  if (a.espace == HttpEspace_KRT) return PeutVoirRessource(a);  // other sites choose nobody
  if (!EstSujetVisible(a)) return false;
  // The switch is on the tab rather than on the kind, so that diplomas, groups and options share
  // one case. Teachers and rooms reach the default.
  switch (OngletDuGenre(*a.sujet.Genre)) {
    case OngletInternetEtudiants:
      return PeutNommerEtudiants(a);
    case OngletInternetDiplomes:
      return PeutNommerDiplomes(a);
    default:
      return PeutVoirRessourceOuSesDebuts(a);
  }
}

bool FaitLAppelALaDate(const Appel& a) {
  // The same date is given as both ends, so the domain covers that day alone and its first week is
  // the week of the date, counted from PremiereDate.
  const TDateTime date = a.GetDateTime("Date");
  const TypeDomaine semaine = TMethodesDomaine::CreerDepuisDates(date, date, a.base.ParametresTemps->PremiereDate);
  return FaitLAppel(a.base, a.base.Ressource.IdentEnNumero(a.session.IdentUtilisateur), a.GetNumero<TypeCours>("Cours"),
                    semaine.PremiereSemaine());
}

bool EstPourReserverUneSalle(const Appel& a) {
  return a.session.PeutLire(AccesSurSiteOnglet_DemanderUneSalle) && EstSonPropreEmploiDuTemps(a);
}

TypeDomaine PeriodeDemandee(const Appel& a) {
  return GetPeriodeConsultation(a, a.GetRessourceInternet().value_or(RessourceInternet()));
}

// Only a number that Complet() contains is compared with the period; another one names no week and
// passes. ControlerParametresRequete refuses such a number when the parameter was really sent.
bool EstSemaineConsultable(const Appel& a) {
  const Cardinal semaine = a.GetCardinal("NumeroSemaine");
  return !TypeDomaine::Complet().Contient(semaine) || PeriodeDemandee(a).Contient(semaine);
}

bool EstEspaceEnseignants(const Appel& a, TypeGenreAccesSurSite acces) {
  return a.espace == HttpEspace_Enseignants && a.session.PeutLire(acces);
}

// Both rights have the same type, so swapping them would still compile: the entry comes first and
// is tested for writing, the page second and is tested for reading.
bool EcrireRequeteSaisie(const Appel& a, TypeGenreAccesSurSite saisie, TypeGenreAccesSurSite page) {
  return EstEspaceEnseignants(a, page) && a.session.PeutEcrire(saisie);
}

// For the pages of teachers that hold a timetable among other things.
bool PeutJoindreEmploiDuTemps(const Appel& a) {
  // Number 0 means that no timetable is joined. His own passes whatever the week, while that of
  // another goes through the test of weeks too.
  return a.sujet.Numero == 0 || EstSonPropreEmploiDuTemps(a) || TControleSecurite::DonneesEmploiDuTemps(a);
}

}  // namespace

namespace TControleSecurite {

bool DonneesDomaineDePresence(const Appel& a) { return PeutVoirRessource(a); }
bool DonneesDateDebutCours(const Appel& a) { return PeutVoirRessourceOuSesDebuts(a); }
bool DonneesEmploiDuTemps(const Appel& a) { return PeutVoirRessource(a) && EstSemaineConsultable(a); }

bool DonneesRenvoyerFicheCours(const Appel& a) {
  return EstPourReserverUneSalle(a) || (PeutVoirRessource(a) && EstSemaineConsultable(a));
}

bool DonneesListeDeSeances(const Appel& a) {
  if (a.GetGenre("SousOnglet") == OngletInternetSaisieReserverSalle && EstPourReserverUneSalle(a)) return true;
  const TypeDomaine domaine = a.GetDomaine("Domaine");
  // Weeks outside Complet() are cut off first, then all that remain must lie in the period. With a
  // period of weeks 1 to 4, a request for 3 to 5 is refused whole because of week 5.
  return !domaine.EstVide() && PeutVoirRessource(a) && PeriodeDemandee(a).Contient(domaine & TypeDomaine::Complet());
}

bool DonneesListeDeRessource(const Appel& a) { return PeutNommer(a); }
bool DonneesListeDeTDEtOptionDuDiplome(const Appel& a) {
  // For a student the answer is about him, so he must be visible himself; for the other kinds the
  // right to name diplomas is enough.
  return a.sujet.Genre == RessourceInternetEtudiants ? PeutNommerEtudiants(a) && EstSujetVisible(a)
                                                     : PeutNommerDiplomes(a);
}

// No space is given a right for free rooms: they have a tab, where the school may hide them.
bool DonneesSallesLibres(const Appel& a) {
  // One readable right, whichever it is, shows that the session may see something; the tab and its
  // setting decide the rest.
  return std::ranges::count(a.session.Droits, Droit_Lecture) > 0 && EstOngletOuvert(a, OngletInternetSalles) &&
         EstPublieOnglet(a.reglages, a.espace, OngletInternetSalles, OngletInternetSallesLibres,
                         TypePublicationEspace::Indifferente);
}
bool DonneesReleveAbsence(const Appel& a) { return PeutVoirReleves(a) && EstSujetVisible(a); }
bool DonneesSaisieAbsence(const Appel& a) {
  return a.session.PeutLire(AccesSurSiteOnglet_SaisieAbsence) && FaitLAppelALaDate(a);
}
bool DonneesDisponibiliteEnseignant(const Appel& a) {
  return a.session.PeutLire(AccesSurSiteOnglet_SaisieIndisponibilite) && EstSonPropreEmploiDuTemps(a);
}
bool DonneesProgramme(const Appel& a) {
  return EstEspaceEnseignants(a, AccesSurSiteOnglet_SaisieProgramme) && PeutJoindreEmploiDuTemps(a);
}
bool DonneesReservationDeSalle(const Appel& a) {
  // The subject counts only when AvecCours asks for a timetable beside the rooms.
  return DonneesReservationDeSalle_SallesDeDemande(a) && (!a.GetBoolean("AvecCours") || PeutJoindreEmploiDuTemps(a));
}
bool DonneesReservationDeSalle_SallesDeDemande(const Appel& a) {
  return EstEspaceEnseignants(a, AccesSurSiteOnglet_DemanderUneSalle);
}
bool DonneesDemandesReservationDeSalle(const Appel& a) {
  return EstEspaceEnseignants(a, AccesSurSiteOnglet_HistoriqueDemandeSalle);
}
bool DonneesTousLesDocumentsJoints(const Appel& a) {
  return a.publication.Site.AvecDebug && a.espace == HttpEspace_Enseignants;
}

// Asked while the password is being given, so it looks at the rights alone: EstOngletOuvert would
// refuse the very guests who have yet to enter it. One of the four timetables is enough.
bool DonneesMotDePasseOngletValide(const Appel& a) {
  if (a.espace != HttpEspace_Invites) return false;
  return a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsEnseignant) ||
         a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsDiplome) ||
         a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsEtudiant) ||
         a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsSalle);
}

bool IdentifierUtilisateur(const Appel& a) { return a.sujet.Genre == RessourceInternetEnseignants; }

bool DonneesCalendrier(const Publication& publication, const RessourceInternet& ressource) {
  return EstRessourcePubliee(publication.Base, ressource) &&
         publication.Parametres().Categorie("Ressource", ressource.Genre).GetBoolean("AvecExportICAL");
}

bool TraiterAnnonceTransfertDeFichier(const Appel& a) { return a.espace == HttpEspace_Enseignants; }

bool EcrireMotDePasse(const Appel& a) {
  return EcrireRequeteSaisie(a, SaisieSurServeur_ChangerMotDePasse, AccesSurSiteOnglet_Compte);
}
bool EcrireIndisponibilites(const Appel& a) {
  return EcrireRequeteSaisie(a, SaisieSurServeur_SaisieIndisponibilite, AccesSurSiteOnglet_SaisieIndisponibilite);
}
// The entry can be made from two pages, and reading either is enough. The right to write is the
// same for both.
bool EcrireReservationDeSalle(const Appel& a) {
  return EcrireRequeteSaisie(a, SaisieSurServeur_ReservationDeSalle, AccesSurSiteOnglet_DemanderUneSalle) ||
         EcrireRequeteSaisie(a, SaisieSurServeur_ReservationDeSalle, AccesSurSiteOnglet_HistoriqueDemandeSalle);
}
bool EcrireProgramme(const Appel& a) {
  return EcrireRequeteSaisie(a, SaisieSurServeur_Programme, AccesSurSiteOnglet_SaisieProgramme);
}
bool EcrireAbsences(const Appel& a) {
  return EcrireRequeteSaisie(a, SaisieSurServeur_Absence, AccesSurSiteOnglet_SaisieAbsence);
}

}  // namespace TControleSecurite

bool ControlerParametresRequete(const Appel& a) {
  // True when a resource number was sent but the subject ended up with none, students excepted.
  const bool autreGenre = a.sujet.Genre != RessourceInternetEtudiants && a.sujet.Numero == 0 &&
                          a.GetNumero<TypeRessource>("RessourceInternet") != 0;
  // Week and password are judged only if present: leaving them out is allowed, while an empty
  // password or a week outside Complet() is not. GenreRecherche may be 0, 1 or 2, and
  // OngletInternetAucun itself is still accepted as a tab.
  return !(a.Existe("NumeroSemaine") && !TypeDomaine::Complet().Contient(a.GetCardinal("NumeroSemaine"))) &&
         !autreGenre && a.GetCardinal("NumeroGenreOnglet") <= OngletInternetAucun && a.GetGenre("GenreRecherche") < 3 &&
         !(a.Existe("Password") && a.GetString("Password").empty());
}
