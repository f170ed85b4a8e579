/*
 * Fetches one file in pieces and checks the whole. CommencerTelechargement sends the first
 * request; NotificationArriveeFlux adds an answer and sets the state that tells whether to ask for
 * the next piece, take the content or give up. Attend tells beforehand whether an answer belongs
 * to the pending request.
 */
#include "web/documents/telechargement.h"

#include "domaine/base_xi.h"
#include "fondation/valeurs/guid.h"
#include "liaison/fichiers/ordre_telechargement.h"

void TGestionnaireTelechargementFichierExterne::CommencerTelechargement(Cardinal fichier) {
  const TypeFichierExterne* article = FBase.FichierExterne.TryGet(fichier);
  if (!article) return;
  // Replacing the whole record also empties Recu and Empreinte, and the new GUID makes late
  // answers to an earlier download fail in Attend.
  FEnCours = {.Numero = fichier, .Fichier = *article, .GuidSession = TQoFactoryGUID::CreateGUID()};
  TelechargerBoutSuivant();
}

// A request that could not leave ends as one without an answer.
void TGestionnaireTelechargementFichierExterne::TelechargerBoutSuivant() {
  FEnCours.Etat = ET_EnAttente;
  FEnCours.DerniereRequete = Boucle::Horloge::now();
  TOrdreTelechargementFichierExterne ordre;
  ordre.FIBase = FBase.RangBase();
  ordre.FIdentFichierExterne = FEnCours.Fichier.Ident;
  ordre.FGuidSession = FEnCours.GuidSession;
  // A file of 100,000 bytes is asked for at 0 and, after a full piece, at 65,536; the remaining
  // 34,464 complete it.
  ordre.FPosition = std::ssize(FEnCours.Recu);
  ordre.FTailleATelecharger = kTailleBout;
  if (const IResultat erreur = ordre.Executer(FServeur, 0, TComportementAsynchrone)) {
    FJournal.Ecrire({EvenementCache::kTacheDeFond, RS_PrioriteWarning, "Exception sur Ordre", 1}, TexteComplet(erreur));
  }
}

void TGestionnaireTelechargementFichierExterne::NotificationArriveeFlux(std::string_view octets) {
  FEnCours.Recu += octets;
  FEnCours.Empreinte.Ajouter(octets);
  if (std::ssize(FEnCours.Recu) < FEnCours.Fichier.Taille) {
    // An empty answer before the end is an error, since the next request would only ask for the
    // same position again.
    FEnCours.Etat = octets.empty() ? ET_EnErreur : ET_PretPourBoutSuivant;
    return;
  }
  const bool conforme =
      std::ssize(FEnCours.Recu) == FEnCours.Fichier.Taille && FEnCours.Empreinte.EnHexa() == FEnCours.Fichier.Checksum;
  FEnCours.Etat = conforme ? ET_Termine : ET_EnErreur;
}

bool TGestionnaireTelechargementFichierExterne::Attend(Cardinal identFichier, std::string_view guidSession) const {
  return FEnCours.Etat == ET_EnAttente && FEnCours.Fichier.Ident == identFichier && FEnCours.GuidSession == guidSession;
}

bool TGestionnaireTelechargementFichierExterne::EnAttenteDepuisTropLongtemps(std::chrono::milliseconds patience) const {
  return FEnCours.Etat == ET_EnAttente && Boucle::Horloge::now() - FEnCours.DerniereRequete > patience;
}
