/*
 * Declares two services for the documents of teachers: one creates, changes, renames, deletes and
 * attaches them, the other hands a file's content back. Content travels as a shared
 * TFluxSerialisable in both directions. A document and its links to programme contents are handled
 * apart, so it can be attached and detached after it has been created.
 */
#pragma once

#include "domaine/base_xi.h"
#include "fondation/serialisation/flux.h"
#include "liaison/services/service.h"

class TServiceCX;

// Teachers' documents, each with its file, and the contents of programmes that they belong to.
struct IServiceDocumentJoint : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceDocumentJoint", "{D93BCA04-F7F0-4779-B58A-1E748E038616}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // `ANom` is the name of its file in the folder of the teacher. The content may be 0.
  OPERATION(Creer, Numero<TXiRessource> ANumeroProfesseur, const std::string& ANom,
            const std::string& APathOriginalSurClient, const std::shared_ptr<TFluxSerialisable>& AStream,
            Numero<TXiProgrammeContenu> ANumeroProgrammeContenu, Sortie<Numero<TXiDocumentJoint>> ANumeroCree);
  OPERATION(ModifierDocumentJoint, Numero<TXiDocumentJoint> ANumeroDocumentJoint,
            const std::string& APathOriginalSurClient, const std::shared_ptr<TFluxSerialisable>& AStream);
  // The name is also that of the file in the teacher's folder, so it has to be one that a file can
  // bear.
  OPERATION(ModifierNom, Numero<TXiDocumentJoint> ANumeroDocumentJoint, const std::string& ANomDocumentJoint);
  OPERATION(SupprimerTableau, const Numeros<TXiDocumentJoint>& ATableauDocumentJoints,
            TypeOptionOperationTableau AOption);
  // Creer takes a single programme content; each further one is attached by a call to this.
  OPERATION(AjouterAuProgrammeContenu, Numero<TXiDocumentJoint> ANumeroDocumentJoint,
            Numero<TXiProgrammeContenu> ANumeroProgrammeContenu);
  OPERATION(EnleverAuProgrammeContenu, Numero<TXiDocumentJoint> ANumeroDocumentJoint,
            Numero<TXiProgrammeContenu> ANumeroProgrammeContenu);
};
void Definir(IServiceDocumentJoint& s, TServiceCX& c);

struct IServiceDocumentJointServeur : TServiceInvocable {
  // The client kind and the mode flags are part of the identity and so hold for the whole service:
  // an operation added here gets them too.
  static constexpr IdentiteService kIdentite{"IServiceDocumentJointServeur",
                                             "{54F83237-FA3C-4E4B-9712-B3F12DD57F6C}"_guid, kClientBaseProduit,
                                             kEnConsultTemporaire | kEnModeExclusif};
  using TServiceInvocable::TServiceInvocable;

  // There are two answers, the bool and the content. Look at the bool before using AStream.
  FONCTION(bool, RecupererDocumentJointClient, Numero<TXiDocumentJoint> ANumeroDocumentJoint,
           Sortie<std::shared_ptr<TFluxSerialisable>> AStream);
};
void Definir(IServiceDocumentJointServeur& s, TServiceCX& c);
