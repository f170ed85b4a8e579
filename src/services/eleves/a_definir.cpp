/*
 * Gives a set of service interfaces a Definir that does nothing. The overload is chosen by the
 * type of the first argument, and each body leaves both arguments untouched, so the members of the
 * interface keep the values they had before the call. The calls need no particular order, as no
 * state is read or written.
 */
#include "services/interfaces/eleves/absence.h"
#include "services/interfaces/eleves/eleve.h"
#include "services/interfaces/eleves/responsable.h"
#include "services/interfaces/fichiers/document_joint.h"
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

void Definir(IServiceAbsenceEleve&, TServiceCX&) {}
void Definir(IServiceEleve&, TServiceCX&) {}
void Definir(IServiceResponsable&, TServiceCX&) {}
void Definir(IServiceRelationEleveResponsable&, TServiceCX&) {}
// The two document interfaces are distinct types, so each needs an overload of its own; the same
// holds for the CX and Serveur pairs of letters below.
void Definir(IServiceDocumentJoint&, TServiceCX&) {}
void Definir(IServiceDocumentJointServeur&, TServiceCX&) {}
void Definir(IServiceFormatImpression&, TServiceCX&) {}
void Definir(IServiceLettreTypeCX&, TServiceCX&) {}
void Definir(IServiceLettreTypeServeur&, TServiceCX&) {}
void Definir(IServiceLettreEnvoyeeCX&, TServiceCX&) {}
void Definir(IServiceLettreEnvoyeeServeur&, TServiceCX&) {}
void Definir(IServiceSMSTypeCX&, TServiceCX&) {}
void Definir(IServiceSMSEnvoyeCX&, TServiceCX&) {}
// The parameters have no names because the bodies do not use them. A body that assigns members
// would have to name both, the service to fill and the context its closures work with.
void Definir(IServiceCursus&, TServiceCX&) {}
void Definir(IServiceModule&, TServiceCX&) {}
void Definir(IServiceRessourceCursus&, TServiceCX&) {}
void Definir(IServiceFamille&, TServiceCX&) {}
void Definir(IServiceSousFamille&, TServiceCX&) {}
void Definir(IServiceMatiere&, TServiceCX&) {}
void Definir(IServiceIncompatibiliteMatieres&, TServiceCX&) {}
void Definir(IServiceMatiereCursus&, TServiceCX&) {}
void Definir(IServiceProgramme&, TServiceCX&) {}
void Definir(IServiceProgrammeContenu&, TServiceCX&) {}
void Definir(IServiceEtablissement&, TServiceCX&) {}
void Definir(IServiceGenreEtablissement&, TServiceCX&) {}
void Definir(IServiceCivilite&, TServiceCX&) {}
void Definir(IServiceLienParente&, TServiceCX&) {}
void Definir(IServiceModaliteAdmission&, TServiceCX&) {}
void Definir(IServiceProfession&, TServiceCX&) {}
void Definir(IServiceSituation&, TServiceCX&) {}
void Definir(IServicePays&, TServiceCX&) {}
void Definir(IServiceProvince&, TServiceCX&) {}
void Definir(IServiceLieu&, TServiceCX&) {}
