#pragma once

#include <memory>

class TCommandeModification;

// What a base asks of the link with other programs. The link provides these; a base without them keeps to itself.

// Sends the changes made here, in batches while a processing goes on.
class INotifiantReseau {
 public:
  virtual ~INotifiantReseau() = default;
  virtual void CommencerTraitementReseau() = 0;
  virtual void AjouterCommandeModif(std::shared_ptr<TCommandeModification> commande) = 0;
  virtual void TerminerTraitementReseau() = 0;
};

// The services that change a base, here or at the main server.
class IListeProxiesServices {
 public:
  virtual ~IListeProxiesServices() = default;
  virtual void Vider() = 0;
};

// Holds back the changes that arrive from the main server, then lets them through.
class IVerrouMiseAJour {
 public:
  virtual ~IVerrouMiseAJour() = default;
  virtual void VerrouillerMAJ() = 0;
  virtual void DeverrouillerMAJ() = 0;
};
