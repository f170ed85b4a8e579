#pragma once

#include "tests/regles/ecole.h"

// Two classes: the first has two TDs and an option, the second one TD.
struct Diplomes : Ecole {
  using enum TypeGenreRessource;

  Cardinal eleve(const std::string& nom, const std::string& prenom, const TCardinalDynArray& ressources) {
    const Cardinal numero = base.Eleve.CreerArticle({.Ident = ++ident, .Nom = nom, .Prenom = prenom});
    for (const Cardinal ressource : ressources) {
      base.RelationRessourceEleve.CreerArticle({++ident, base.Ressource.Get(ressource).Genre, ressource, numero});
    }
    return numero;
  }
  Cardinal site(const std::string& nom, TColor couleur = 0) { return base.Site.CreerArticle({++ident, nom, couleur}); }
  Cardinal salleSur(Cardinal site, const std::string& nom, Cardinal nombre = 1) {
    const Cardinal numero = salle(nom, nombre);
    modifie(base.Ressource, numero, [&](auto& r) { r.NumeroSite = site; });
    return numero;
  }
  void refuse(Cardinal ressource, Cardinal debut, Cardinal fin, TypeDomaine semaines) {
    base.DisponibiliteRessource.CreerArticle({++ident, ressource, GRDisponibilite, debut, fin, semaines});
  }
  static TypeDomaine semaines(Cardinal debut, Cardinal fin) { return TypeDomaine::Intervalle(debut, fin); }

  const Cardinal premiere = classe("Première A"), seconde = classe("Seconde");
  const Cardinal td1 = partie(premiere, TD, "gr1", "Groupes"), td2 = partie(premiere, TD, "gr2", "Langues");
  const Cardinal latin = partie(premiere, Option, "Latin", ""), autre = partie(seconde, TD, "gr1", "Groupes");
};
