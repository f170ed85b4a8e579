#include "services/messages/envois.h"

#include "domaine/eleves/eleve.h"
#include "domaine/eleves/responsable.h"
#include "domaine/ressources/ressource.h"
#include "services/interfaces/messages/lettres.h"
#include "services/interfaces/messages/sms.h"

void VerifierIndividu(const TBaseXiCX& base, TypeGenreIndividuMessage genre, Cardinal numero) {
  switch (genre) {
    case GIM_Enseignant:
      return base.Ressource.VerifierReference(numero, false);
    case GIM_Etudiant:
      return base.Eleve.VerifierReference(numero, false);
    case GIM_Parent:
      return base.Responsable.VerifierReference(numero, false);
  }
}

void OublierDansLesMessages(const TServiceCX& c, TypeGenreIndividuMessage genre, Cardinal individu) {
  c.Acceder<IServiceLettreEnvoyeeCX>().GererSuppressionCibleOuDestinataire(genre, individu);
  c.Acceder<IServiceSMSEnvoyeCX>().GererSuppressionCibleOuDestinataire(genre, individu);
}
