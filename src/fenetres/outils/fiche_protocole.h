#pragma once

#include "controles/formes/forme_arrondie.h"
#include "controles/liste/sorted_string_list.h"
#include "liaison/lien/environnement.h"

// The last orders that the links have received.
class TFicheProtocole : public TQoSkinFormArrondie {
 public:
  TFicheProtocole(QWidget* proprietaire, TXiTraceProtocole& traces);

  TKrTSortedStringList* const ListeTraces = new TKrTSortedStringList;

  void AfficherTraceProtocole();
  void MasquerTraceProtocole() { Close(); }
  void Actualiser();  // nothing while it is hidden

 private:
  void DefinirColonnes();

  const TXiTraceProtocole& FTraces;
  AbonnementEvenement FAbonnement;
};
