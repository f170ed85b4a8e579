#pragma once

#include "domaine/base_xi.h"
#include "moteur/netbase/liste_net_bases.h"
#include "moteur/netbase/net_base_client_serveur.h"

// The school's base together with what keeps it: files, the main server's stream, commands.
class TNetBaseCX : public TNetBaseClientServeurCX {
 public:
  TNetBaseCX(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement);
  ~TNetBaseCX() override { FBaseXiCX.InfosNetBase = nullptr; }

  TBaseXiCX& BaseXiCX() const { return FBaseXiCX; }

  // What is read from now on gets the places and hours per day and the working days of `grille`.
  void CommencerConversionGrilleHoraire(const TypeParametresTemps& grille);
  void TerminerConversionGrilleHoraire();

 protected:
  IResultat FaireApresChargementBase(IProgression* progression) override;
  void InstancierNetDonnees() override;
  IResultat LireAnciensParametres(Lecteur& lecteur, const TypeEnteteParametres& entete) override;

 private:
  TBaseXiCX& FBaseXiCX;
  AbonnementEvenement FSurNomBase;
};

// The real base, of rank 0, which everybody reads; null while there is none. A program's list holds bases of this kind.
inline TNetBaseCX* NetBaseCXCourante(const TListeNetBases& bases) {
  return static_cast<TNetBaseCX*>(bases.TryGetNetBase(0));
}
inline TBaseXiCX* BaseXiCXCourante(const TListeNetBases& bases) { return static_cast<TBaseXiCX*>(bases.GetBaseXi(0)); }
