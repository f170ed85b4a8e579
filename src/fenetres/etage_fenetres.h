#pragma once

#include "controles/boites/dialogue_avec_fenetres.h"
#include "fenetres/infos_dynamiques.h"
#include "fenetres/principale/fiche_serveur_http.h"
#include "plateforme/instances.h"

// The last stage of the program on a desktop: its main window. The desktop shares the application's loop as long as the
// stage exists.
class EtageFenetres : public Etage {
 public:
  EtageFenetres(TApplicationServeurHttp& application, const Etages& etages, TDialogueAvecFenetres& dialogue);
  ~EtageFenetres() override;

  // Both from Initialiser on.
  Poste& GetPoste() { return *FPoste; }
  TFicheServeurHttp& Fiche() { return *FFiche; }

  void Initialiser() override;
  void Lancer() override;
  bool Fermer() override;
  void Finaliser() noexcept override;

 private:
  void PreparerImages();
  void BrancherLiaison();

  TApplicationServeurHttp& FApplication;
  const Etages FEtages;
  TDialogueAvecFenetres& FDialogue;
  TGestionInfosDynamiques FInfosDynamiques;
  std::optional<Poste> FPoste;
  std::optional<TFicheServeurHttp> FFiche;
  std::optional<Sonnette> FSonnette;
  std::vector<AbonnementEvenement> FAbonnements;
};
