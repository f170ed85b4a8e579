/*
 * Enters the services for students and guardians, documents, messages, subjects and reference
 * tables. Ajouter treats its types from left to right, declaring each one and then calling its
 * Definir if the list runs here. A new service of these subjects needs its header above and its
 * name in one of the calls.
 */
#include "services/interfaces/eleves/absence.h"
#include "services/interfaces/eleves/eleve.h"
#include "services/interfaces/eleves/responsable.h"
#include "services/interfaces/fichiers/document_joint.h"
#include "services/interfaces/fichiers/fichier_parametre_utilisateur.h"
#include "services/interfaces/fichiers/format_impression.h"
#include "services/interfaces/messages/lettres.h"
#include "services/interfaces/messages/sms.h"
#include "services/interfaces/pedagogie/cursus.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/pedagogie/matiere.h"
#include "services/interfaces/pedagogie/matiere_cursus.h"
#include "services/interfaces/pedagogie/programme.h"
#include "services/interfaces/references/etablissement.h"
#include "services/interfaces/references/libelles.h"
#include "services/interfaces/references/lieux.h"
#include "services/listes/proxies_cx.h"

void TProxiesServicesCX::AjouterReferences() {
  Ajouter<IServiceAbsenceEleve, IServiceEleve, IServiceResponsable, IServiceRelationEleveResponsable>();
  // Attached documents have two services, as letters do below.
  Ajouter<IServiceDocumentJoint, IServiceDocumentJointServeur, IServiceFormatImpression,
          IServiceFichierParametreUtilisateur>();
  // For letters, the CX service makes and changes rows, while the Serveur one offers the reading
  // of the file. Both have to be entered, as neither inherits the other's operations.
  Ajouter<IServiceLettreTypeCX, IServiceLettreTypeServeur, IServiceLettreEnvoyeeCX, IServiceLettreEnvoyeeServeur,
          IServiceSMSTypeCX, IServiceSMSEnvoyeCX>();
  Ajouter<IServiceCursus, IServiceModule, IServiceRessourceCursus, IServiceFamille, IServiceSousFamille,
          IServiceMatiere, IServiceIncompatibiliteMatieres, IServiceMatiereCursus, IServiceProgramme,
          IServiceProgrammeContenu>();
  Ajouter<IServiceEtablissement, IServiceGenreEtablissement, IServiceCivilite, IServiceLienParente,
          IServiceModaliteAdmission, IServiceProfession, IServiceSituation, IServicePays, IServiceProvince,
          IServiceLieu>();
}
