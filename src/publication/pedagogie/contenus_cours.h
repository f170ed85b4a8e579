#pragma once

#include "publication/cours/http_cours.h"

enum GenreTypeAffichageKRT : std::uint8_t {
  AffichageInternetKRT_EnGrille,
  AffichageInternetKRT_EnListe,
  AffichageInternetKRT_EnPlanning,
  AffichageInternetKRT_EnListeDeroulante,
};

// What the boxes of courses hold: one field for each item, in this order. An answer announces them by its categories
// "Contenu".
class ContenusCours {
 public:
  using Champs = std::vector<TypeGenreContenuCours>;
  // Those that the school shows in the timetables of such a resource.
  ContenusCours(const Appel& a, TypeHttpRessourceInternet affichee, GenreTypeAffichageKRT affichage);
  explicit ContenusCours(Champs champs) : FChamps(std::move(champs)) {}

  void CreerContenus(Xml& x) const;
  // Of the chosen course; the text holds until the next one.
  const std::string& StrContenuCours(THttpCours& cours);

 private:
  Champs FChamps;
  bool FEstUneGrille = false;  // or a list: groups stand for their classes there, and requests say when they were made
  bool FAvecSeparateurFinal = true;
  std::string FTexte;
};
