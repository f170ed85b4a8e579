#include "web/acces/autorisation_utilisateur.h"

#include <algorithm>

#include "publication/parametres/http_parametres.h"

namespace {

using Acces = TypeGenreAccesSurSite;

struct TypeDroitsEspace {
  TypeHttpEspace Espace;
  TypeDroitHttp Droit;
  Acces Premier, Dernier;
};
constexpr TypeDroitsEspace kDroitsEspaces[] = {
    {HttpEspace_Enseignants, Droit_LectureAuthentifie, AccesSurSiteOnglet_Compte,
     AccesSurSiteOnglet_EmploiDuTempsSalle},
    {HttpEspace_Enseignants, Droit_LectureAuthentifie, AccesSurSiteOnglet_DebutDesCoursPersonnel,
     AccesSurSiteOnglet_ReleveAbsence},
    {HttpEspace_Enseignants, Droit_EcritureAuthentifie, SaisieSurServeur_SaisieIndisponibilite,
     SaisieSurServeur_Absence},
    {HttpEspace_Etudiants, Droit_Lecture, AccesSurSiteOnglet_EmploiDuTempsEnseignant,
     AccesSurSiteOnglet_EmploiDuTempsSalle},
    {HttpEspace_Etudiants, Droit_Lecture, AccesSurSiteOnglet_DebutDesCoursEnseignant, AccesSurSiteOnglet_ReleveAbsence},
    {HttpEspace_Invites, Droit_Lecture, AccesSurSiteOnglet_EmploiDuTempsEnseignant,
     AccesSurSiteOnglet_EmploiDuTempsSalle},
    {HttpEspace_Invites, Droit_Lecture, AccesSurSiteOnglet_DebutDesCoursEnseignant,
     AccesSurSiteOnglet_DebutDesCoursEtudiant},
    {HttpEspace_KRT, Droit_Lecture, AccesSurSiteOnglet_EmploiDuTempsPersonel, AccesSurSiteOnglet_EmploiDuTempsPersonel},
    {HttpEspace_KRT, Droit_Lecture, AccesSurSiteOnglet_EmploiDuTempsEnseignant, AccesSurSiteOnglet_EmploiDuTempsSalle},
    {HttpMobile_Enseignants, Droit_Lecture, AccesSurSiteOnglet_ListeRessourceEnseignant,
     AccesSurSiteOnglet_ListeRessourceEnseignant},
    {HttpMobile_Enseignants, Droit_Lecture, AccesSurSiteOnglet_EmploiDuTempsEnseignant,
     AccesSurSiteOnglet_EmploiDuTempsEnseignant},
    {HttpMobile_Enseignants, Droit_Lecture, AccesSurSiteOnglet_DebutDesCoursEnseignant,
     AccesSurSiteOnglet_DebutDesCoursEnseignant},
    {HttpMobile_Etudiants, Droit_Lecture, AccesSurSiteOnglet_ListeRessourceEtudiant,
     AccesSurSiteOnglet_ListeRessourceEtudiant},
    {HttpMobile_Etudiants, Droit_Lecture, AccesSurSiteOnglet_EmploiDuTempsEtudiant,
     AccesSurSiteOnglet_EmploiDuTempsEtudiant},
    {HttpMobile_Etudiants, Droit_Lecture, AccesSurSiteOnglet_DebutDesCoursEtudiant,
     AccesSurSiteOnglet_DebutDesCoursEtudiant},
};

// What closes with a tab that the school does not publish.
struct TypeDroitOnglet {
  Cardinal Onglet;
  Acces Ferme;
  TypeDroitHttp Droit = Droit_Refuse;
};
constexpr TypeDroitOnglet kDroitsSousOnglets[] = {
    {OngletInternetMesDonnees, AccesSurSiteOnglet_EmploiDuTempsPersonel},
    {OngletInternetCompte, AccesSurSiteOnglet_Compte},
    {OngletInternetEnseignants, AccesSurSiteOnglet_EmploiDuTempsEnseignant},
    {OngletInternetDiplomes, AccesSurSiteOnglet_EmploiDuTempsDiplome},
    {OngletInternetEtudiants, AccesSurSiteOnglet_EmploiDuTempsEtudiant},
    {OngletInternetSalles, AccesSurSiteOnglet_EmploiDuTempsSalle},
    {OngletInternetSaisieIndisponibilites, AccesSurSiteOnglet_SaisieIndisponibilite},
    {OngletInternetSaisieIndisponibilites, SaisieSurServeur_SaisieIndisponibilite},
    {OngletInternetSaisieReserverSalle, AccesSurSiteOnglet_DemanderUneSalle},
    {OngletInternetDemandesEnCours, AccesSurSiteOnglet_HistoriqueDemandeSalle},
    {OngletInternetSaisieProgramme, AccesSurSiteOnglet_SaisieProgramme},
    {OngletInternetSaisieProgramme, SaisieSurServeur_Programme},
    {OngletInternetSallesLibres, AccesSurSiteOnglet_SallesLibres},
    {OngletInternetSaisieAbsence, AccesSurSiteOnglet_SaisieAbsence},
    {OngletInternetReleveAbsence, AccesSurSiteOnglet_ReleveAbsence},
};
// The beginnings of courses, by the tab that holds theirs, when neither of the two is published.
constexpr TypeDroitOnglet kDroitsDebutDesCours[] = {
    {OngletInternetMesDonnees, AccesSurSiteOnglet_DebutDesCoursPersonnel},
    {OngletInternetEnseignants, AccesSurSiteOnglet_DebutDesCoursEnseignant},
    {OngletInternetDiplomes, AccesSurSiteOnglet_DebutDesCoursDiplome},
    {OngletInternetEtudiants, AccesSurSiteOnglet_DebutDesCoursEtudiant},
};
// Tabs that hold no others.
constexpr TypeDroitOnglet kDroitsOngletsSimples[] = {
    {OngletInternetMesDonnees, AccesSurSiteOnglet_Compte},
    {OngletInternetMesDonnees, AccesSurSiteOnglet_EmploiDuTempsPersonel},
    {OngletInternetMesDonnees, AccesSurSiteOnglet_SaisieIndisponibilite},
    {OngletInternetMesDonnees, AccesSurSiteOnglet_SaisieProgramme},
    {OngletInternetMesDonnees, AccesSurSiteOnglet_DebutDesCoursPersonnel},
    {OngletInternetMesDonnees, SaisieSurServeur_SaisieIndisponibilite},
    {OngletInternetMesDonnees, SaisieSurServeur_Programme},
    {OngletInternetMesDonnees, SaisieSurServeur_ChangerMotDePasse, Droit_EcritureRefusee},
    {OngletInternetEtudiants, AccesSurSiteOnglet_ReleveAbsence},
    {OngletInternetSalles, AccesSurSiteOnglet_SallesLibres},
    {OngletInternetMesDemandes, AccesSurSiteOnglet_DemanderUneSalle},
    {OngletInternetMesDemandes, SaisieSurServeur_ReservationDeSalle},
};

// The tabs in which teachers enter something. A school may keep each for reading only.
struct TypeSaisieOnglet {
  Cardinal Onglet, SousOnglet;
  Acces Saisie;
};
constexpr TypeSaisieOnglet kSaisiesOnglets[] = {
    {OngletInternetMesDonnees, OngletInternetSaisieIndisponibilites, SaisieSurServeur_SaisieIndisponibilite},
    {OngletInternetMesDonnees, OngletInternetSaisieProgramme, SaisieSurServeur_Programme},
    {OngletInternetMesDonnees, OngletInternetSaisieAbsence, SaisieSurServeur_Absence},
    {OngletInternetMesDemandes, OngletInternetSaisieReserverSalle, SaisieSurServeur_ReservationDeSalle},
    {OngletInternetMesDemandes, OngletInternetDemandesEnCours, SaisieSurServeur_ReservationDeSalle},
};

void Fermer(TypeAutorisationUtilisateur& droits, std::span<const TypeDroitOnglet> table, Cardinal onglet) {
  for (const TypeDroitOnglet& ligne : table) {
    if (ligne.Onglet == onglet) droits[ligne.Ferme] = ligne.Droit;
  }
}

void FermerOngletsNonPublies(TypeAutorisationUtilisateur& droits, const CategoriePublication& espace) {
  for (Cardinal numero = 0; numero < OngletInternetAucun; ++numero) {
    const CategoriePublication onglet = espace.Categorie("Onglet", numero);
    if (!onglet.Existe()) continue;
    if (onglet.NombreCategories("Onglet") == 0 && !onglet.EstPubliee()) Fermer(droits, kDroitsOngletsSimples, numero);
    for (Cardinal sousNumero = 0; sousNumero < OngletInternetAucun; ++sousNumero) {
      const CategoriePublication sousOnglet = onglet.Categorie("Onglet", sousNumero);
      if (!sousOnglet.Existe() || (onglet.EstPubliee() && sousOnglet.EstPubliee())) continue;
      Fermer(droits, kDroitsSousOnglets, sousNumero);
      if (sousNumero == OngletInternetDebutDesCours && !onglet.EstPubliee()) {
        Fermer(droits, kDroitsDebutDesCours, numero);
      }
    }
  }
}

// What two tabs enter stays possible until both are hidden or for reading only.
void FermerSaisies(TypeAutorisationUtilisateur& droits, const CategoriePublication& espace) {
  const auto estSansSaisie = [&](const TypeSaisieOnglet& ligne) {
    const CategoriePublication onglet = espace.Categorie("Onglet", ligne.Onglet).Categorie("Onglet", ligne.SousOnglet);
    const bool cache = onglet.Existe() && !onglet.EstPubliee();
    return cache || (onglet.EstPublie("AvecSaisie") && !onglet.GetBoolean("AvecSaisie"));
  };
  for (const TypeSaisieOnglet& ligne : kSaisiesOnglets) {
    const bool fermee = std::ranges::all_of(kSaisiesOnglets, [&](const TypeSaisieOnglet& autre) {
      return autre.Saisie != ligne.Saisie || estSansSaisie(autre);
    });
    if (fermee) droits[ligne.Saisie] = Droit_Refuse;
  }
}

// A space for phones has tabs of one kind of person, none of which holds others.
void FermerOngletsMobiles(TypeAutorisationUtilisateur& droits, const ParametresPublication& reglages,
                          TypeHttpEspace mobile) {
  const auto estCache = [&](Cardinal onglet) {
    return !reglages.Categorie("Espace", mobile).EstPublie("Onglet", onglet) ||
           !EstPublieOngletMobile(reglages, mobile, onglet);
  };
  const Cardinal personnes = mobile == HttpMobile_Enseignants ? OngletInternetEnseignants : OngletInternetEtudiants;
  if (estCache(personnes)) Fermer(droits, kDroitsSousOnglets, personnes);
  if (estCache(OngletInternetDebutDesCours)) Fermer(droits, kDroitsDebutDesCours, personnes);
}

// Who sees students chooses them by their class.
void OuvrirDiplomes(TypeAutorisationUtilisateur& droits, const CategoriePublication& espace,
                    TypeHttpEspace genreEspace) {
  const CategoriePublication etudiants = espace.Categorie("Onglet", OngletInternetEtudiants);
  const bool publies = etudiants.EstPubliee() && etudiants.NombreCategories("Onglet") > 0;
  const bool etudiant =
      genreEspace == HttpEspace_Etudiants && droits[AccesSurSiteOnglet_EmploiDuTempsEtudiant] == Droit_Lecture;
  if (!publies && !etudiant) return;
  droits[AccesSurSiteOnglet_EmploiDuTempsDiplome] =
      genreEspace == HttpEspace_Enseignants ? Droit_LectureAuthentifie : Droit_Lecture;
}

}  // namespace

TypeAutorisationUtilisateur RemplirAutorisationUtilisateur(const ParametresPublication& reglages,
                                                           TypeHttpEspace espace) {
  TypeAutorisationUtilisateur droits;
  droits.fill(Droit_Refuse);
  if (!EstPublieEspace(reglages, espace)) return droits;
  for (const TypeDroitsEspace& ligne : kDroitsEspaces) {
    if (ligne.Espace == espace) std::fill(&droits[ligne.Premier], &droits[ligne.Dernier] + 1, ligne.Droit);
  }
  const CategoriePublication categorie = reglages.Categorie("Espace", espace);
  FermerOngletsNonPublies(droits, categorie);
  FermerSaisies(droits, categorie);
  if (EstUnEspaceMobile(espace)) FermerOngletsMobiles(droits, reglages, espace);
  OuvrirDiplomes(droits, categorie, espace);
  return droits;
}

void ElargirAutorisationUtilisateur(TypeAutorisationUtilisateur& droits) {
  std::ranges::replace(droits, Droit_LectureAuthentifie, Droit_Lecture);
  std::ranges::replace(droits, Droit_EcritureAuthentifie, Droit_Ecriture);
}
