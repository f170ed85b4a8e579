#pragma once

#include <array>
#include <map>
#include <string>

#include "domaine/web/types_http.h"
#include "plateforme/types.h"

// What a visitor may read or enter.
enum TypeGenreAccesSurSite : std::uint8_t {
  AccesSurRien,
  AccesSurSiteOnglet_ListeRessourceEnseignant,
  AccesSurSiteOnglet_ListeRessourceEtudiant,
  AccesSurSiteOnglet_Compte,
  AccesSurSiteOnglet_EmploiDuTempsPersonel,
  AccesSurSiteOnglet_SaisieIndisponibilite,
  AccesSurSiteOnglet_SaisieProgramme,
  AccesSurSiteOnglet_SaisieAbsence,
  AccesSurSiteOnglet_DemanderUneSalle,
  AccesSurSiteOnglet_HistoriqueDemandeSalle,
  AccesSurSiteOnglet_EmploiDuTempsEnseignant,
  AccesSurSiteOnglet_EmploiDuTempsDiplome,
  AccesSurSiteOnglet_EmploiDuTempsEtudiant,
  AccesSurSiteOnglet_EmploiDuTempsSalle,
  AccesSurSiteOnglet_SallesLibres,
  AccesSurSiteOnglet_DebutDesCoursPersonnel,
  AccesSurSiteOnglet_DebutDesCoursEnseignant,
  AccesSurSiteOnglet_DebutDesCoursDiplome,
  AccesSurSiteOnglet_DebutDesCoursEtudiant,
  AccesSurSiteOnglet_ReleveAbsence,
  SaisieSurServeur_SaisieIndisponibilite,
  SaisieSurServeur_ReservationDeSalle,
  SaisieSurServeur_Programme,
  SaisieSurServeur_ChangerMotDePasse,
  SaisieSurServeur_Absence,
};

enum TypeDroitHttp : std::uint8_t {
  Droit_Refuse = 1,
  Droit_LectureAuthentifie = 2,  // becomes Droit_Lecture once the visitor has signed in
  Droit_Lecture = 8,
  Droit_EcritureRefusee = 32,
  Droit_EcritureAuthentifie = 64,  // becomes Droit_Ecriture
  Droit_Ecriture = 128,
};

// One right for each access.
using TypeAutorisationUtilisateur = std::array<TypeDroitHttp, 25>;

enum class TypeEtapeSession : std::uint8_t { Ouverte, Identifiee, Authentifiee };

// The session of a browser, as far as answers depend on it.
struct TypeSessionHttp {
  Cardinal Numero = 0;
  std::string ChallengeBis;
  TypeHttpEspace Espace = HttpEspace_Accueil;
  TypeEtapeSession Etape = TypeEtapeSession::Ouverte;
  // Of the teacher who has signed in. Not his number: after a deletion or a reload that is somebody else's.
  Cardinal IdentUtilisateur = 0;
  TypeAutorisationUtilisateur Droits{};
  std::map<Cardinal, std::string> MotsDePasseOnglets;  // that the visitor gave, by tab

  bool PeutLire(TypeGenreAccesSurSite acces) const { return Droits[acces] == Droit_Lecture; }
  bool PeutEcrire(TypeGenreAccesSurSite acces) const { return Droits[acces] == Droit_Ecriture; }
};
