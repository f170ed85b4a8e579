/*
 * Puts the settings sets and tables into one object and fixes their order by the order of its
 * members. Each of these members hands the object to AjouterParametresBase or AjouterTable and
 * binds a reference to the result, so construction runs from top to bottom, before the body of the
 * constructor. That body can then count on all of them being there. Code that reads old files
 * relies on the same order: it resolves positions in tables above the one being read and leaves
 * links to tables below it for a later step.
 */
#pragma once

#include "domaine/absenceeleve.h"
#include "domaine/appel.h"
#include "domaine/apportcursus.h"
#include "domaine/calendrier.h"
#include "domaine/civilite.h"
#include "domaine/conversiongrille.h"
#include "domaine/copiegroupeutilisateur.h"
#include "domaine/copieutilisateur.h"
#include "domaine/cours.h"
#include "domaine/cursus.h"
#include "domaine/demandereservation.h"
#include "domaine/demandereservationdestinataire.h"
#include "domaine/demandereservationressource.h"
#include "domaine/demandereservationsousfamille.h"
#include "domaine/disponibilitecours.h"
#include "domaine/disponibiliteressource.h"
#include "domaine/documentjoint.h"
#include "domaine/eleve.h"
#include "domaine/etablissement.h"
#include "domaine/famille.h"
#include "domaine/fichierexterne.h"
#include "domaine/formatimpression.h"
#include "domaine/genreetablissement.h"
#include "domaine/jourferie.h"
#include "domaine/lettreenvoyee.h"
#include "domaine/lettretype.h"
#include "domaine/libelleclasse.h"
#include "domaine/libellematierecursus.h"
#include "domaine/libellesalle.h"
#include "domaine/lienparente.h"
#include "domaine/lienspartie.h"
#include "domaine/lieu.h"
#include "domaine/matiere.h"
#include "domaine/matierecursus.h"
#include "domaine/memocours.h"
#include "domaine/modaliteadmission.h"
#include "domaine/modelecours.h"
#include "domaine/module.h"
#include "domaine/parametresconfiguration.h"
#include "domaine/parametresdemipension.h"
#include "domaine/parametresetablissemententete.h"
#include "domaine/parametreslibelleheure.h"
#include "domaine/parametressite.h"
#include "domaine/parametresstatutprofesseur.h"
#include "domaine/parametrestaches.h"
#include "domaine/parametrestemps.h"
#include "domaine/partition.h"
#include "domaine/pays.h"
#include "domaine/personnalisationcursus.h"
#include "domaine/ponderation.h"
#include "domaine/profession.h"
#include "domaine/programme.h"
#include "domaine/programmecontenu.h"
#include "domaine/protectioncours.h"
#include "domaine/protectionmodelecours.h"
#include "domaine/protectionressource.h"
#include "domaine/province.h"
#include "domaine/publicationsurinternet.h"
#include "domaine/quotitesprofesseur.h"
#include "domaine/regroupementcours.h"
#include "domaine/relationcours.h"
#include "domaine/relationcourscursus.h"
#include "domaine/relationcursusmodule.h"
#include "domaine/relationdocumentjoint.h"
#include "domaine/relationeleveresponsable.h"
#include "domaine/relationfamille.h"
#include "domaine/relationmatieres.h"
#include "domaine/relationparentecours.h"
#include "domaine/relationprofesseurdiplome.h"
#include "domaine/relationprogrammeressource.h"
#include "domaine/relationressourceeleve.h"
#include "domaine/relationressourcematiere.h"
#include "domaine/relationressourcepartition.h"
#include "domaine/relationressources.h"
#include "domaine/responsable.h"
#include "domaine/ressource.h"
#include "domaine/ressourcecursus.h"
#include "domaine/semaineetplace.h"
#include "domaine/site.h"
#include "domaine/situation.h"
#include "domaine/smsenvoye.h"
#include "domaine/smstype.h"
#include "domaine/sousfamille.h"
#include "domaine/statutprofesseur.h"
#include "domaine/trajetsite.h"
#include "domaine/typologiecours.h"
#include "moteur/basexi.h"

// The school's base in memory: every settings set and every table, for instance base.Cours.Get(numero).
// The tables stand in the order in which files hold them; each refers only to those above it, or to itself.
class TBaseXiCX : public TBaseXi {
 public:
  // explicit keeps a bare number from turning into a whole base where a base is expected.
  explicit TBaseXiCX(Cardinal rangBase);

  // Default values of the sets that follow from the time grid: after it was changed for a new base.
  void InitialiserParametresDeLaGrille();
  // When it is set, the reader of old settings hands it the file's grid and then passes the counts
  // of places through its Nombre; when it is empty, they stay unchanged.
  std::optional<TConversionGrille> ConversionGrille;  // while the base gets another time grid: see TNetBaseCX

  // The time grid, from which other sets take their defaults: after it was changed for a new base,
  // InitialiserParametresDeLaGrille makes LibelleHeure, DemiPension and ParametresSite follow.
  TParametresTemps& ParametresTemps = AjouterParametresBase<TParametresTemps>(*this);
  TParametresLibelleHeure& LibelleHeure = AjouterParametresBase<TParametresLibelleHeure>(*this);
  // Its start, end and duration are counts of places, so values from an old file with another grid
  // go through ConversionGrille first.
  TParametresDemiPension& DemiPension = AjouterParametresBase<TParametresDemiPension>(*this);
  // An old settings block fills this set in two separate steps, first the saves and later the
  // export.
  TParametresParametresTaches& ParametresTaches = AjouterParametresBase<TParametresParametresTaches>(*this);
  TParametresStatutProfesseur& ParametresStatutProfesseur = AjouterParametresBase<TParametresStatutProfesseur>(*this);
  TParametresSite& ParametresSite = AjouterParametresBase<TParametresSite>(*this);
  // Old bases spread these values over several places of the settings block, so the set is changed
  // in several steps, and each one touches only its own fields.
  TParametresConfiguration& ParametresConfiguration = AjouterParametresBase<TParametresConfiguration>(*this);
  TParametresEtablissementEntete& ParametresEtablissementEntete =
      AjouterParametresBase<TParametresEtablissementEntete>(*this);

  // Must stay below ParametresTemps and LibelleHeure: members are initialised in the order of
  // their declaration, and using a reference before it is bound is undefined behaviour.
  const TFactoryTypeSemaineEtPlace FactoryTypeSemaineEtPlace{ParametresTemps, LibelleHeure};

  TXiFichierExterne& FichierExterne = AjouterTable<TXiFichierExterne>(*this);
  TXiCivilite& Civilite = AjouterTable<TXiCivilite>(*this);
  TXiCopieGroupeUtilisateur& CopieGroupeUtilisateur = AjouterTable<TXiCopieGroupeUtilisateur>(*this);
  // Above Ressource, because old resources give their owner by name or login, which is looked up
  // here while they are read.
  TXiCopieUtilisateur& CopieUtilisateur = AjouterTable<TXiCopieUtilisateur>(*this);
  TXiPonderation& Ponderation = AjouterTable<TXiPonderation>(*this);
  // Above Ressource: resources of bases below 6.0.99 give their calendar as a position in this
  // table.
  TXiCalendrier& Calendrier = AjouterTable<TXiCalendrier>(*this);
  TXiJourFerie& JourFerie = AjouterTable<TXiJourFerie>(*this);
  TXiModaliteAdmission& ModaliteAdmission = AjouterTable<TXiModaliteAdmission>(*this);
  TXiPays& Pays = AjouterTable<TXiPays>(*this);
  TXiProvince& Province = AjouterTable<TXiProvince>(*this);
  TXiLieu& Lieu = AjouterTable<TXiLieu>(*this);
  // Students have a table of their own; the recipient of an old message is looked for here or in
  // Ressource, depending on the kind.
  TXiEleve& Eleve = AjouterTable<TXiEleve>(*this);
  TXiFamille& Famille = AjouterTable<TXiFamille>(*this);
  TXiSousFamille& SousFamille = AjouterTable<TXiSousFamille>(*this);
  TXiTypologieCours& TypologieCours = AjouterTable<TXiTypologieCours>(*this);
  TXiMatiere& Matiere = AjouterTable<TXiMatiere>(*this);
  TXiRelationMatieres& RelationMatieres = AjouterTable<TXiRelationMatieres>(*this);
  // Above Ressource, so that a curriculum stored as a position can be turned into an Ident while
  // the resource is read.
  TXiCursus& Cursus = AjouterTable<TXiCursus>(*this);
  TXiModule& Module = AjouterTable<TXiModule>(*this);
  TXiStatutProfesseur& StatutProfesseur = AjouterTable<TXiStatutProfesseur>(*this);
  TXiSite& Site = AjouterTable<TXiSite>(*this);
  TXiTrajetSite& TrajetSite = AjouterTable<TXiTrajetSite>(*this);
  // Teachers, classes, TD and options share this table and are told apart by Genre, so a number
  // alone does not tell the kind; code that needs a certain kind must test it.
  TXiRessource& Ressource = AjouterTable<TXiRessource>(*this);
  // Below Ressource: a partition named in an old resource cannot be looked up yet, which is why
  // its Ident is kept until the base is read.
  TXiPartition& Partition = AjouterTable<TXiPartition>(*this);
  // For bases below 7.0.99 the links are made after the reading, from the partition that a TD or
  // an option named.
  TXiRelationRessourcePartition& RelationRessourcePartition = AjouterTable<TXiRelationRessourcePartition>(*this);
  TXiRelationFamille& RelationFamille = AjouterTable<TXiRelationFamille>(*this);
  TXiRelationRessources& RelationRessources = AjouterTable<TXiRelationRessources>(*this);
  TXiLiensPartie& LiensPartie = AjouterTable<TXiLiensPartie>(*this);
  TXiLibelleClasse& LibelleClasse = AjouterTable<TXiLibelleClasse>(*this);
  TXiRegroupementCours& RegroupementCours = AjouterTable<TXiRegroupementCours>(*this);
  TXiMemoCours& MemoCours = AjouterTable<TXiMemoCours>(*this);
  TXiCours& Cours = AjouterTable<TXiCours>(*this);
  TXiRelationCours& RelationCours = AjouterTable<TXiRelationCours>(*this);
  TXiRelationParenteCours& RelationParenteCours = AjouterTable<TXiRelationParenteCours>(*this);
  TXiDisponibiliteRessource& DisponibiliteRessource = AjouterTable<TXiDisponibiliteRessource>(*this);
  TXiDisponibiliteCours& DisponibiliteCours = AjouterTable<TXiDisponibiliteCours>(*this);
  TXiModeleCours& ModeleCours = AjouterTable<TXiModeleCours>(*this);
  TXiLibelleMatiereCursus& LibelleMatiereCursus = AjouterTable<TXiLibelleMatiereCursus>(*this);
  TXiMatiereCursus& MatiereCursus = AjouterTable<TXiMatiereCursus>(*this);
  // Exists since 8.0.0, so older bases bring no articles for it.
  TXiApportCursus& ApportCursus = AjouterTable<TXiApportCursus>(*this);
  // For bases below 7.0.99, made from the curriculum that a class, TD or option named, with the
  // calendar copied from the resource.
  TXiRessourceCursus& RessourceCursus = AjouterTable<TXiRessourceCursus>(*this);
  TXiPersonnalisationCursus& PersonnalisationCursus = AjouterTable<TXiPersonnalisationCursus>(*this);
  TXiRelationCoursCursus& RelationCoursCursus = AjouterTable<TXiRelationCoursCursus>(*this);
  TXiProtectionRessource& ProtectionRessource = AjouterTable<TXiProtectionRessource>(*this);
  TXiProtectionCours& ProtectionCours = AjouterTable<TXiProtectionCours>(*this);
  TXiProtectionModeleCours& ProtectionModeleCours = AjouterTable<TXiProtectionModeleCours>(*this);
  TXiQuotitesProfesseur& QuotitesProfesseur = AjouterTable<TXiQuotitesProfesseur>(*this);
  // Gives the classes of a student, whose names are then looked up in Ressource; it stands below
  // both tables that it ties together.
  TXiRelationRessourceEleve& RelationRessourceEleve = AjouterTable<TXiRelationRessourceEleve>(*this);
  TXiLibelleSalle& LibelleSalle = AjouterTable<TXiLibelleSalle>(*this);
  TXiGenreEtablissement& GenreEtablissement = AjouterTable<TXiGenreEtablissement>(*this);
  TXiEtablissement& Etablissement = AjouterTable<TXiEtablissement>(*this);
  TXiPublicationSurInternet& PublicationSurInternet = AjouterTable<TXiPublicationSurInternet>(*this);
  TXiRelationRessourceMatiere& RelationRessourceMatiere = AjouterTable<TXiRelationRessourceMatiere>(*this);
  TXiRelationCursusModule& RelationCursusModule = AjouterTable<TXiRelationCursusModule>(*this);
  TXiProgramme& Programme = AjouterTable<TXiProgramme>(*this);
  TXiProgrammeContenu& ProgrammeContenu = AjouterTable<TXiProgrammeContenu>(*this);
  TXiRelationProgrammeRessource& RelationProgrammeRessource = AjouterTable<TXiRelationProgrammeRessource>(*this);
  TXiDocumentJoint& DocumentJoint = AjouterTable<TXiDocumentJoint>(*this);
  TXiRelationDocumentJoint& RelationDocumentJoint = AjouterTable<TXiRelationDocumentJoint>(*this);
  TXiDemandeReservation& DemandeReservation = AjouterTable<TXiDemandeReservation>(*this);
  TXiDemandeReservationRessource& DemandeReservationRessource = AjouterTable<TXiDemandeReservationRessource>(*this);
  TXiDemandeReservationDestinataire& DemandeReservationDestinataire =
      AjouterTable<TXiDemandeReservationDestinataire>(*this);
  TXiDemandeReservationSousFamille& DemandeReservationSousFamille =
      AjouterTable<TXiDemandeReservationSousFamille>(*this);
  TXiSituation& Situation = AjouterTable<TXiSituation>(*this);
  TXiProfession& Profession = AjouterTable<TXiProfession>(*this);
  TXiLienParente& LienParente = AjouterTable<TXiLienParente>(*this);
  TXiResponsable& Responsable = AjouterTable<TXiResponsable>(*this);
  TXiRelationEleveResponsable& RelationEleveResponsable = AjouterTable<TXiRelationEleveResponsable>(*this);
  // Letters and SMS come late: converting an old one looks up names in Eleve and Ressource and
  // classes in RelationRessourceEleve, which all stand above.
  TXiLettreTypeCX& LettreType = AjouterTable<TXiLettreTypeCX>(*this);
  TXiLettreEnvoyeeCX& LettreEnvoyee = AjouterTable<TXiLettreEnvoyeeCX>(*this);
  TXiSMSTypeCX& SMSType = AjouterTable<TXiSMSTypeCX>(*this);
  TXiSMSEnvoyeCX& SMSEnvoye = AjouterTable<TXiSMSEnvoyeCX>(*this);
  TXiRelationProfesseurDiplome& RelationProfesseurDiplome = AjouterTable<TXiRelationProfesseurDiplome>(*this);
  TXiAbsenceEleve& AbsenceEleve = AjouterTable<TXiAbsenceEleve>(*this);
  // Its articles hold nothing but their Ident.
  TXiAppel& Appel = AjouterTable<TXiAppel>(*this);
  // Last in the file order, so no table above may refer to it. A table inserted higher up would
  // move all those after it.
  TXiFormatImpression& FormatImpression = AjouterTable<TXiFormatImpression>(*this);
};
