#pragma once

#include <deque>

#include "liaison/ordres/ordre_reseau.h"
#include "moteur/modifications/commandes.h"
#include "moteur/netbase/liaison_base.h"

// How the changes of a base travel from its owner to its copies.

// A command of the engine as an order: it travels under its own name, and is applied to the program's timetable.
class OrdreModification : public TCommandeReseau {
 public:
  explicit OrdreModification(std::shared_ptr<TCommandeModification> commande) : FCommande(std::move(commande)) {}
  std::string_view NomClasse() const override { return FCommande->NomClasse(); }
  bool EstOrdreModificationBase() const override { return true; }
  void SerialiserRequete(IFormatter& formatter) const override;

 protected:
  IResultat Traiter(const ContexteOrdre& contexte) override;  // a failure goes to the base's journal too

 private:
  std::shared_ptr<TCommandeModification> FCommande;
};

// The next object, which must be an order or a command: else EReadError.
std::shared_ptr<TOrdreReseau> LireOrdre(Lecteur& lecteur);

// Several commands in one, executed in their order whatever each answers.
class TCommandeReseauComposee : public TCommandeReseau {
 public:
  void AjouterSousCommande(std::shared_ptr<TOrdreReseau> commande) { FSousCommandes.push_back(std::move(commande)); }
  const std::vector<std::shared_ptr<TOrdreReseau>>& SousCommandes() const { return FSousCommandes; }

  void SerialiserRequete(IFormatter& formatter) const override;
  void DeserialiserRequete(Lecteur& lecteur) override;
  void SerialiserReponse(IFormatter&) const override {}
  void DeserialiserReponse(Lecteur&) override {}

 protected:
  using TCommandeReseau::TCommandeReseau;
  IResultat Traiter(const ContexteOrdre& contexte) override;

 private:
  std::vector<std::shared_ptr<TOrdreReseau>> FSousCommandes;
};

class TNotificationsReseau : public TCommandeReseauComposee {
 public:
  std::string_view NomClasse() const override { return "TNotificationsReseau"; }
  bool EstOrdreModificationBase() const override { return true; }
};

// Sends the commands of a base: each at once, but in batches during a processing. What cannot be sent is dropped.
class TNetNotifiantReseau : public INotifiantReseau {
 public:
  TNetNotifiantReseau(TInterlocuteur& destinataire, Integer seuil, Integer nbNotifications, Integer autorisations);

  // When `seuil` commands wait a batch leaves: one command alone for 1, else up to `nbNotifications` + 1 together.
  void SetSeuil(Integer seuil);                      // above 0
  void SetNbNotifications(Integer nbNotifications);  // 1 to the threshold

  void CommencerTraitementReseau() override { FTraitementReseauEnCours = true; }
  void AjouterCommandeModif(std::shared_ptr<TCommandeModification> commande) override;
  void TerminerTraitementReseau() override;

 private:
  void EnvoyerLaPremiere();
  void EnvoyerNotifications(std::size_t nombreMax);
  std::shared_ptr<TOrdreReseau> Prendre();

  TInterlocuteur& FDestinataire;
  std::deque<std::shared_ptr<TCommandeModification>> FBuffer;
  Integer FSeuil = 1, FNbNotifications = 1;
  const Integer FAutorisationsSpeciales;
  bool FTraitementReseauEnCours = false;
};

// A change in the raw form of older servers: u8 kind, u32 place of the table, u32 Ident, a record.
struct T_Commande {
  T_NetCommande PourQuoi;
  Cardinal NumeroNetXi, IdentArticle;
  std::string_view ZoneDonnees;
};
// Nothing when it is too short or too long, of no kind, or for a table that the base does not have. Today's tables take
// their changes from orders alone: nobody applies such a command.
std::optional<T_Commande> TraiterCommandeModificationRecue(const TNetBase& netBase, std::string_view octets);
