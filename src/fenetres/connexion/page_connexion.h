#pragma once

#include "controles/liste/abstract_list.h"
#include "fenetres/commun/formulaire.h"
#include "fenetres/commun/poste.h"

class ListeArticles;

// How the main server is reached.
class PageConnexion : public Page {
 public:
  explicit PageConnexion(Poste& poste);

 private:
  void AjouterModes();
  void AjouterAdresse();
  void AjouterPorts();
  void AjouterCommandes();
  bool EstDirect() const { return FReseau.ModeConnexion == TypeModeConnexion::MC_Serveur; }
  std::string& Adresse();
  void Connecter();

  Poste& FPoste;
  TParametresReseauClientCx FReseau;  // as he writes it: a site that waits for its server goes on calling the old one
  QVBoxLayout* const FPage = Colonne(this);
  Refus* const FRefus = new Refus;
  ListeArticles* FPorts = nullptr;
};

// Edits a port in a cell. True, with the text without its blanks, when it was confirmed and can be one.
bool SaisirPort(TKrTCustomAbstractList& liste, TListCoord cellule, std::string& port, Protocole protocole,
                IDialogue& dialogue);
