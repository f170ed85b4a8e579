/*
 * Checks the people that a message names, and makes letters and SMS forget one of them. The kind
 * chooses the table, since a number alone does not say whose it is.
 */
#include "services/messages/envois.h"

#include "domaine/documents/lettre_envoyee.h"
#include "domaine/documents/sms_envoye.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/responsable.h"
#include "domaine/ressources/ressource.h"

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

// Both tables need the call; a number left at 0 changes nothing.
void OublierDansLesMessages(const TServiceCX& c, TypeGenreIndividuMessage genre, Cardinal individu) {
  OubliDUnIndividu(c.Base.LettreEnvoyee)(genre, individu);
  OubliDUnIndividu(c.Base.SMSEnvoye)(genre, individu);
}
