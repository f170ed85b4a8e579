#pragma once

#include "fenetres/utilisateurs/page_de_comptes.h"

// The main servers of the school, of which one is opened.
class PageProfils : public PageDeComptes {
 public:
  PageProfils(Poste& poste, TNotifyEvent identifier);

 private:
  DefinitionListe Definir();
  bool AChoisir() const;
  void Ouvrir();
  IssueCreation Creer(const std::string& nom, const std::string& port);
  void Supprimer(Cardinal ident);

  const TXiProfilServeur& FProfils = FComptes.ProfilServeur;
};
