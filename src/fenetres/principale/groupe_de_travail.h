#pragma once

#include <map>

#include "application/client/pilote.h"
#include "fenetres/commun/formulaire.h"
#include "types/graphisme/couleurs.h"

// "TRAVAIL/PRM_PUB/PUB_HTTP_ADRESSE": a work group, one of its tabs, a display of that tab. Missing parts are empty.
struct AdresseAffichage {
  std::string GroupeDeTravail, Onglet, Affichage;
};
std::vector<std::string> SplitAdresse(std::string_view adresse);
AdresseAffichage AnalyseAdresse(std::string_view adresse);

// Tabs by name, in a set of colours. A tab that holds tabs has those as its displays, named by their `objectName`.
class TGroupeDeTravailCX : public Onglets, public IOngletsClient {
 public:
  explicit TGroupeDeTravailCX(std::string id) : ID(std::move(id)) {}

  const std::string ID;
  void Ajouter(std::string nom, std::string_view titre, QWidget* page);  // inactive at first
  void Masquer(std::string_view onglet);
  void PermuterSurAdresse(std::string_view adresse);  // of another group: nothing

  bool EstActif(std::string_view onglet) const override { return isTabEnabled(Rang(onglet)); }
  void Activer(std::string_view onglet, bool actif) override;
  void PermuterSurAffichage(std::string_view onglet, std::string_view affichage) override;
  bool PermuterSur1erAffichageAccessible() override;
  void Rafraichir() override { update(); }

  const TJeuxCouleurs& GetJeuxCouleurs() const { return FJeuxCouleurs; }
  void SetJeuxCouleurs(const TJeuxCouleurs& jeu);
  const TJeuxCouleurs& GetJeuxCouleursDefaut() const { return FJeuxCouleursDefaut; }
  void SetJeuxCouleursDefaut(const TJeuxCouleurs& jeu) { SetJeuxCouleurs(FJeuxCouleursDefaut = jeu); }
  const QImage& GetImage(const std::string& identifiant);  // loaded once; throws for an unknown one

 private:
  int Rang(std::string_view onglet) const;

  std::vector<std::string> FNoms;
  TJeuxCouleurs FJeuxCouleurs{}, FJeuxCouleursDefaut{};
  std::map<std::string, QImage> FListeImage;
};
