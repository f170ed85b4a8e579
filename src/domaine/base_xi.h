#pragma once

#include "domaine/anciens/conversion_grille.h"
#include "moteur/base_xi.h"

// The school's base in memory: every settings set and every table, for instance base.Cours.Get(numero). Include the
// header of each table that you read ("domaine/cours/cours.h"), or "domaine/tables.h" for all of them.
// The tables stand in the order in which files hold them; each refers only to those above it, or to itself.
class TBaseXiCX : public TBaseXi {
 public:
  explicit TBaseXiCX(Cardinal rangBase);

  // Places in the weeks of the year, by this base's time grid ("domaine/temps/semaine_et_place.h").
  class TFactoryTypeSemaineEtPlace FactoryTypeSemaineEtPlace() const;

  // Default values of the sets that follow from the time grid: after it was changed for a new base.
  void InitialiserParametresDeLaGrille();
  std::optional<TConversionGrille> ConversionGrille;  // while the base gets another time grid: see TNetBaseCX
  const class IInfosNetBase* InfosNetBase = nullptr;  // of the network base behind this one, when there is one

  class TParametresTemps& ParametresTemps;
  class TParametresLibelleHeure& LibelleHeure;
  class TParametresDemiPension& DemiPension;
  class TParametresParametresTaches& ParametresTaches;
  class TParametresStatutProfesseur& ParametresStatutProfesseur;
  class TParametresSite& ParametresSite;
  class TParametresConfiguration& ParametresConfiguration;
  class TParametresEtablissementEntete& ParametresEtablissementEntete;

  class TXiFichierExterne& FichierExterne;
  class TXiCivilite& Civilite;
  class TXiCopieGroupeUtilisateur& CopieGroupeUtilisateur;
  class TXiCopieUtilisateur& CopieUtilisateur;
  class TXiPonderation& Ponderation;
  class TXiCalendrier& Calendrier;
  class TXiJourFerie& JourFerie;
  class TXiModaliteAdmission& ModaliteAdmission;
  class TXiPays& Pays;
  class TXiProvince& Province;
  class TXiLieu& Lieu;
  class TXiEleve& Eleve;
  class TXiFamille& Famille;
  class TXiSousFamille& SousFamille;
  class TXiTypologieCours& TypologieCours;
  class TXiMatiere& Matiere;
  class TXiRelationMatieres& RelationMatieres;
  class TXiCursus& Cursus;
  class TXiModule& Module;
  class TXiStatutProfesseur& StatutProfesseur;
  class TXiSite& Site;
  class TXiTrajetSite& TrajetSite;
  class TXiRessource& Ressource;
  class TXiPartition& Partition;
  class TXiRelationRessourcePartition& RelationRessourcePartition;
  class TXiRelationFamille& RelationFamille;
  class TXiRelationRessources& RelationRessources;
  class TXiLiensPartie& LiensPartie;
  class TXiLibelleClasse& LibelleClasse;
  class TXiRegroupementCours& RegroupementCours;
  class TXiMemoCours& MemoCours;
  class TXiCours& Cours;
  class TXiRelationCours& RelationCours;
  class TXiRelationParenteCours& RelationParenteCours;
  class TXiDisponibiliteRessource& DisponibiliteRessource;
  class TXiDisponibiliteCours& DisponibiliteCours;
  class TXiModeleCours& ModeleCours;
  class TXiLibelleMatiereCursus& LibelleMatiereCursus;
  class TXiMatiereCursus& MatiereCursus;
  class TXiApportCursus& ApportCursus;
  class TXiRessourceCursus& RessourceCursus;
  class TXiPersonnalisationCursus& PersonnalisationCursus;
  class TXiRelationCoursCursus& RelationCoursCursus;
  class TXiProtectionRessource& ProtectionRessource;
  class TXiProtectionCours& ProtectionCours;
  class TXiProtectionModeleCours& ProtectionModeleCours;
  class TXiQuotitesProfesseur& QuotitesProfesseur;
  class TXiRelationRessourceEleve& RelationRessourceEleve;
  class TXiLibelleSalle& LibelleSalle;
  class TXiGenreEtablissement& GenreEtablissement;
  class TXiEtablissement& Etablissement;
  class TXiPublicationSurInternet& PublicationSurInternet;
  class TXiRelationRessourceMatiere& RelationRessourceMatiere;
  class TXiRelationCursusModule& RelationCursusModule;
  class TXiProgramme& Programme;
  class TXiProgrammeContenu& ProgrammeContenu;
  class TXiRelationProgrammeRessource& RelationProgrammeRessource;
  class TXiDocumentJoint& DocumentJoint;
  class TXiRelationDocumentJoint& RelationDocumentJoint;
  class TXiDemandeReservation& DemandeReservation;
  class TXiDemandeReservationRessource& DemandeReservationRessource;
  class TXiDemandeReservationDestinataire& DemandeReservationDestinataire;
  class TXiDemandeReservationSousFamille& DemandeReservationSousFamille;
  class TXiSituation& Situation;
  class TXiProfession& Profession;
  class TXiLienParente& LienParente;
  class TXiResponsable& Responsable;
  class TXiRelationEleveResponsable& RelationEleveResponsable;
  class TXiLettreTypeCX& LettreType;
  class TXiLettreEnvoyeeCX& LettreEnvoyee;
  class TXiSMSTypeCX& SMSType;
  class TXiSMSEnvoyeCX& SMSEnvoye;
  class TXiRelationProfesseurDiplome& RelationProfesseurDiplome;
  class TXiAbsenceEleve& AbsenceEleve;
  class TXiAppel& Appel;
  class TXiFormatImpression& FormatImpression;
};
