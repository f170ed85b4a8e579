#include "fenetres/aide/monsieur_fiche.h"

#include <QApplication>
#include <exception>

#include "application/dialogue.h"
#include "application/langues/langue.h"
#include "controles/peau/gestion_skin.h"
#include "fenetres/aide/traduction_editeur.h"

TModalResult TMonsieurFiche::AfficherMessageFormate(const std::string& identifiant) try {
  if (identifiant.empty() || !FLangue.Module()) return mrNone;
  TQoTraductionEditeur message(QApplication::activeWindow(), TypeEnvironnementEditeur::EEApplication,
                               SkinDataDe(kSkinBoites));
  message.Charger(*FLangue.Module(), identifiant);
  return message.MessageFormatte() ? BoutonEnModalResult(message.MessageFormatte()->Afficher()) : mrNone;
} catch (const std::exception& erreur) {
  TDialogueSansFenetre().Afficher(identifiant, erreur.what());
  return mrNone;
}

std::string TMonsieurFiche::TitreMessageFormate(const std::string& identifiant) try {
  return identifiant.empty() || !FLangue.Module() ? ""
                                                  : DescriptionMessage::Charger(*FLangue.Module(), identifiant).Titre;
} catch (const std::exception& erreur) {
  TDialogueSansFenetre().Afficher(identifiant, erreur.what());
  return {};
}
