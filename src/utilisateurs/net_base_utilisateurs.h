#pragma once

#include "moteur/netbase/net_base_mono_fichier.h"
#include "utilisateurs/base_xi_utilisateurs.h"

// Keeps a user base in a ".profils" file, or reads it from the main server (documents/utilisateurs.md).
class TNetBaseUtilisateurs : public TNetBaseMonoFichier {
 public:
  explicit TNetBaseUtilisateurs(TBaseXiUtilisateurs& base);

  // A file that somebody else holds, or that may not be written, is opened all the same, for reading.
  bool FAutoriseVerrouillageLectureSeule = false;

  // The state of the running servers, which no file holds: it follows the image in a stream.
  void SerialiserDonneesMemoire(IFormatter& formatter) const;
  void DeserialiserDonneesMemoire(Lecteur& lecteur);

 protected:
  void InstancierNetDonnees() override;
  bool ArticlesAvecCanary() const override { return true; }
  IResultat LireParametres(Lecteur&) override;
  void NetModifier(const TNetXi& table, T_NetCommande commande, Cardinal numero) override;

 private:
  TBaseXiUtilisateurs& FBase;
};
