#include "serveur/consultation.h"

#include <algorithm>

#include "services/interfaces/administration/saisies_net.h"
#include "services/interfaces/eleves/absence.h"
#include "services/interfaces/fichiers/format_impression.h"
#include "services/interfaces/messages/lettres.h"
#include "services/interfaces/messages/sms.h"
#include "services/interfaces/planning/demande_reservation.h"
#include "services/interfaces/planning/temps.h"
#include "services/resultats.h"
#include "utilisateurs/utilisateur_connecte.h"

namespace {

// The rights that a consulting group can be given, and that are of no use without a service.
constexpr std::pair<TGuid, TypeDroit> kServicesSurDroit[] = {
    {IServiceDemandeReservation::kIdentite.Guid, TypeDroit::AutoriserCreationDemandeReservation},
    {IServiceCalendrier::kIdentite.Guid, TypeDroit::AutoriserEditionCalendrier},
    {IServiceAbsenceEleve::kIdentite.Guid, TypeDroit::AutoriserAccesAbsences},
    {IServiceLettreTypeCX::kIdentite.Guid, TypeDroit::ActivationLettresEtSMSTypes},
    {IServiceSMSTypeCX::kIdentite.Guid, TypeDroit::ActivationLettresEtSMSTypes},
    {IServiceLettreEnvoyeeCX::kIdentite.Guid, TypeDroit::ActivationEnvoiMails},
    {IServiceFormatImpression::kIdentite.Guid, TypeDroit::ActivationImpressions}};

}  // namespace

void ExigerAccesAuService(const IUtilisateurConnecte& utilisateur, const IdentiteService& service) {
  if (utilisateur.AutorisationsUtilisateurConnecte() != GA_Consult) return;
  // What teachers enter does not depend on the web server's account.
  if (service.Guid == IServiceRirazOve::kIdentite.Guid) return;
  if (AutoriseeEnConsultTemporaire(service.AutorisationsSpeciales)) return;
  const auto ouvre = [&](const auto& sur) { return sur.first == service.Guid && utilisateur.ALeDroit(sur.second); };
  if (std::ranges::none_of(kServicesSurDroit, ouvre)) Refuser<TResultatBaseDroitsInsuffisants>();
}
