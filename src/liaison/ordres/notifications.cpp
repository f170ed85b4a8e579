/*
 * Carries modifications of the base between programs: wraps commands as orders, groups them, and
 * applies them on arrival. TNetNotifiantReseau queues commands in FBuffer and sends them from the
 * front, oldest first, singly as OrdreModification or together in a TNotificationsReseau.
 * LireOrdre turns what a stream holds back into an order, and OrdreModification hands its command
 * to TNetBase. TraiterCommandeModificationRecue reads a separate binary form and checks it without
 * applying it.
 */
#include "liaison/ordres/notifications.h"

#include "liaison/ordres/interlocuteurs.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/interdit_attente.h"

void OrdreModification::SerialiserRequete(IFormatter& formatter) const {
  // The bare command is written, without its wrapper, which is why LireOrdre must accept a
  // TCommandeModification as well as an order.
  FCommande->SerialiserTout(formatter, FormatSerialisation::Complet);
}

IResultat OrdreModification::Traiter(const ContexteOrdre& contexte) {
  const InterditAttente interdit;
  TNetBase& netBase = contexte.Programme.Exiger<TNetBase>();
  // A peer that has proved nothing yet gets no line of the journal for each command.
  if (!netBase.EstChargee()) throw std::runtime_error("Aucune base n'est chargée");
  const IResultat erreur = netBase.TraiterCommande(*FCommande);
  if (erreur) netBase.Journaliser("Commande non appliquée : " + FCommande->NomDonnee(), erreur->GetMessage());
  return erreur;
}

std::shared_ptr<TOrdreReseau> LireOrdre(Lecteur& lecteur) {
  const auto objet = lecteur.DeserialiserObjet(FormatSerialisation::Complet);
  if (auto commande = std::dynamic_pointer_cast<TCommandeModification>(objet)) {
    return std::make_shared<OrdreModification>(std::move(commande));
  }
  if (auto ordre = std::dynamic_pointer_cast<TOrdreReseau>(objet)) return ordre;
  throw EReadError("L'objet de classe " + std::string(objet ? objet->NomClasse() : "NIL") +
                   " n'est pas un TOrdreReseau");
}

void TCommandeReseauComposee::SerialiserRequete(IFormatter& formatter) const {
  TCommandeReseau::SerialiserRequete(formatter);
  formatter.Write(static_cast<Integer>(FSousCommandes.size()));
  for (const auto& commande : FSousCommandes) formatter.SerialiserObjet(commande.get(), FormatSerialisation::Complet);
}

void TCommandeReseauComposee::DeserialiserRequete(Lecteur& lecteur) {
  TCommandeReseau::DeserialiserRequete(lecteur);
  FSousCommandes.clear();
  for (std::size_t reste = lecteur.ReadNombre(); reste > 0; --reste) AjouterSousCommande(LireOrdre(lecteur));
}

IResultat TCommandeReseauComposee::Traiter(const ContexteOrdre& contexte) {
  // The sub-orders run in turn for the same client, and their results are not passed on: an error
  // result from one does not stop the next.
  for (const auto& commande : FSousCommandes) commande->TraiterLocalement({contexte.Programme, 0, contexte.Client});
  return nullptr;
}

TNetNotifiantReseau::TNetNotifiantReseau(TInterlocuteur& destinataire, Integer seuil, Integer nbNotifications,
                                         Integer autorisations)
    : FDestinataire(destinataire), FAutorisationsSpeciales(autorisations) {
  // The threshold goes first, because SetNbNotifications refuses a number above it.
  SetSeuil(seuil);
  SetNbNotifications(nbNotifications);
}

void TNetNotifiantReseau::SetSeuil(Integer seuil) {
  if (seuil <= 0) return;
  FSeuil = seuil;
  FNbNotifications = std::min(FNbNotifications, seuil);
}

void TNetNotifiantReseau::SetNbNotifications(Integer nbNotifications) {
  if (nbNotifications > 0 && nbNotifications <= FSeuil) FNbNotifications = nbNotifications;
}

void TNetNotifiantReseau::AjouterCommandeModif(std::shared_ptr<TCommandeModification> commande) {
  FBuffer.push_back(std::move(commande));
  if (!FTraitementReseauEnCours) return EnvoyerLaPremiere();
  if (std::ssize(FBuffer) < FSeuil) return;
  // With a threshold of 10 and a number of 4, the tenth waiting command sends five and leaves
  // five. With a number of 1 it sends one alone, and the next command added pushes out another.
  FNbNotifications == 1 ? EnvoyerLaPremiere() : EnvoyerNotifications(static_cast<std::size_t>(FNbNotifications) + 1);
}

void TNetNotifiantReseau::TerminerTraitementReseau() {
  FTraitementReseauEnCours = false;
  // Empties the queue, so the next command added finds nothing ahead of it and leaves at once.
  if (!FBuffer.empty()) EnvoyerNotifications(FBuffer.size());
}

std::shared_ptr<TOrdreReseau> TNetNotifiantReseau::Prendre() {
  auto ordre = std::make_shared<OrdreModification>(std::move(FBuffer.front()));
  FBuffer.pop_front();
  return ordre;
}

void TNetNotifiantReseau::EnvoyerLaPremiere() {
  Prendre()->Executer(FDestinataire, FAutorisationsSpeciales, TComportementAsynchrone);
}

void TNetNotifiantReseau::EnvoyerNotifications(std::size_t nombreMax) {
  TNotificationsReseau notifications;
  // The buffer may run out first: a number and a threshold of 10 ask for 11 when 10 wait.
  for (; nombreMax > 0 && !FBuffer.empty(); --nombreMax) notifications.AjouterSousCommande(Prendre());
  notifications.Executer(FDestinataire, FAutorisationsSpeciales, TComportementAsynchrone);
}

std::optional<T_Commande> TraiterCommandeModificationRecue(const TNetBase& netBase, std::string_view octets) {
  constexpr std::size_t kEntete = 9, kZoneDonnees = 2048;
  // One byte and two numbers of four make the 9; with up to 2048 bytes of data, sizes from 9 to
  // 2057 pass.
  if (octets.size() < kEntete || octets.size() > kEntete + kZoneDonnees) return {};
  Lecteur lecteur(octets);
  // Braces evaluate from left to right, so the reads follow the order of the bytes; the arguments
  // of a call in parentheses would not promise it.
  const T_Commande commande{static_cast<T_NetCommande>(lecteur.Read<std::uint8_t>()), lecteur.Read<Cardinal>(),
                            lecteur.Read<Cardinal>(), octets.substr(kEntete)};
  if (commande.PourQuoi > T_NetCommande::S || commande.NumeroNetXi >= netBase.NetTables().size()) return {};
  return commande;
}
