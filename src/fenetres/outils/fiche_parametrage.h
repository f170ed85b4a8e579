#pragma once

#include "controles/formes/forme_arrondie.h"
#include "fenetres/commun/liste_articles.h"
#include "fondation/options/options.h"

// Edits one table of options, on a copy of its values.
class TQoFicheParametrageOrsolen : public TQoSkinFormArrondie {
 public:
  TQoFicheParametrageOrsolen(QWidget* proprietaire, TOptionsWrapper& options, std::filesystem::path dossier);

 private:
  DefinitionListe Definir();
  void Editer(Cardinal rang);
  void Enregistrer();
  void SupprimerFichier();

  TOptionsWrapper& FOptions;
  const std::filesystem::path FDossier;
  ListeArticles* FListe;
  Refus* const FRefus = new Refus;
};

std::string NomDesOptions(const TOptionsWrapper& options);
