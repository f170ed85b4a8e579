#include "web/acces/controle_securite.h"

#include "publication/parametres/periode_consultation.h"
#include "publication/publication.h"

namespace {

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

bool EstOngletOuvert(const Appel& a, TypeHttpOngletInternet onglet) {
  if (a.espace != HttpEspace_Invites) return true;
  const CategoriePublication reglages = a.reglages.Categorie("Espace", HttpEspace_Invites).Categorie("Onglet", onglet);
  return !reglages.GetBoolean("AvecMotDePasse") || a.session.OngletsValides[onglet];
}

bool PeutVoirGenre(const Appel& a, Cardinal genre) {
  return a.session.PeutLire(GenreRessourceEnAccesSurSite(genre)) && EstOngletOuvert(a, OngletDuGenre(genre));
}

Cardinal GenreDemande(const Appel& a) { return a.GetGenre("RessourceInternet"); }

// The server names the teacher who has signed in, see Objet_SessionutilisateurXML.
bool EstSonPropreEmploiDuTemps(const Appel& a) {
  const auto ressource = a.GetRessourceInternet();
  return a.espace == HttpEspace_Enseignants && ressource && ressource->Genre == RessourceInternetEnseignants &&
         ressource->Numero == a.GetNumero<TypeRessource>("Professeur");
}

bool PeutVoirRessource(const Appel& a) {
  if (PeutVoirGenre(a, GenreDemande(a))) return true;
  const bool personnel = a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsPersonel) ||
                         a.session.PeutLire(AccesSurSiteOnglet_SaisieAbsence);
  return personnel && EstSonPropreEmploiDuTemps(a);
}

bool EstPourReserverUneSalle(const Appel& a) {
  return a.session.PeutLire(AccesSurSiteOnglet_DemanderUneSalle) && EstSonPropreEmploiDuTemps(a);
}

TypeDomaine PeriodeDemandee(const Appel& a) {
  return GetPeriodeConsultation(a, a.GetRessourceInternet().value_or(RessourceInternet()));
}

bool EstSemaineConsultable(const Appel& a) {
  const Cardinal semaine = a.GetCardinal("NumeroSemaine");
  return !TypeDomaine::Complet().Contient(semaine) || PeriodeDemandee(a).Contient(semaine);
}

bool EstEspaceEnseignants(const Appel& a, TypeGenreAccesSurSite acces) {
  return a.espace == HttpEspace_Enseignants && a.session.PeutLire(acces);
}

}  // namespace

namespace TControleSecurite {

bool DonneesDomaineDePresence(const Appel& a) { return PeutVoirRessource(a); }
bool DonneesDateDebutCours(const Appel& a) { return PeutVoirRessource(a); }
bool DonneesEmploiDuTemps(const Appel& a) { return PeutVoirRessource(a) && EstSemaineConsultable(a); }

bool DonneesRenvoyerFicheCours(const Appel& a) {
  return EstPourReserverUneSalle(a) || (PeutVoirRessource(a) && EstSemaineConsultable(a));
}

bool DonneesListeDeSeances(const Appel& a) {
  if (a.GetGenre("SousOnglet") == OngletInternetSaisieReserverSalle && EstPourReserverUneSalle(a)) return true;
  const TypeDomaine domaine = a.GetDomaine("Domaine");
  return !domaine.EstVide() && PeutVoirRessource(a) && PeriodeDemandee(a).Contient(domaine & TypeDomaine::Complet());
}

// Names are no secret, unless the school hides them behind a password or shows nobody of that kind within other sites.
bool DonneesListeDeRessource(const Appel& a) {
  const Cardinal genre = a.GetCardinal("GenreRessource");
  if (a.espace == HttpEspace_KRT) return PeutVoirGenre(a, genre);
  const bool par_classe = genre == RessourceInternetDiplomes && PeutVoirGenre(a, RessourceInternetEtudiants);
  return par_classe || EstOngletOuvert(a, OngletDuGenre(genre));
}

bool DonneesListeDeTDEtOptionDuDiplome(const Appel& a) {
  return PeutVoirGenre(a, RessourceInternetDiplomes) || PeutVoirGenre(a, RessourceInternetEtudiants) ||
         (a.session.PeutLire(AccesSurSiteOnglet_DebutDesCoursDiplome) && EstOngletOuvert(a, OngletInternetDiplomes));
}

bool DonneesSallesLibres(const Appel& a) { return EstOngletOuvert(a, OngletInternetSalles); }
bool DonneesReleveAbsence(const Appel& a) { return a.session.PeutLire(AccesSurSiteOnglet_ReleveAbsence); }
bool DonneesSaisieAbsence(const Appel& a) { return a.session.PeutLire(AccesSurSiteOnglet_SaisieAbsence); }
bool DonneesDisponibiliteEnseignant(const Appel& a) {
  return EstEspaceEnseignants(a, AccesSurSiteOnglet_SaisieIndisponibilite);
}
bool DonneesProgramme(const Appel& a) { return EstEspaceEnseignants(a, AccesSurSiteOnglet_SaisieProgramme); }
bool DonneesTousLesDocumentsJoints(const Appel& a) {
  return a.publication.Site.AvecDebug && a.espace == HttpEspace_Enseignants;
}

bool DonneesMotDePasseOngletValide(const Appel& a) {
  if (a.espace != HttpEspace_Invites) return false;
  return a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsEnseignant) ||
         a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsDiplome) ||
         a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsEtudiant) ||
         a.session.PeutLire(AccesSurSiteOnglet_EmploiDuTempsSalle);
}

bool TraiterAnnonceTransfertDeFichier(const Appel& a) { return a.espace == HttpEspace_Enseignants; }

}  // namespace TControleSecurite

bool ControlerParametresRequete(const Appel& a) {
  const bool autre_genre = GenreDemande(a) != RessourceInternetEtudiants &&
                           a.GetNumero<TypeRessource>("RessourceInternet") != 0 && !a.GetRessourceInternet();
  return !(a.Existe("NumeroSemaine") && !TypeDomaine::Complet().Contient(a.GetCardinal("NumeroSemaine"))) &&
         !autre_genre && a.GetCardinal("NumeroGenreOnglet") <= OngletInternetAucun &&
         a.GetGenre("GenreRecherche") < 3 && !(a.Existe("Password") && a.GetString("Password").empty());
}
