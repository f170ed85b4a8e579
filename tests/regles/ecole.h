#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "domaine/tables.h"
#include "types/temps/dates.h"

using testing::ElementsAre;
using testing::IsEmpty;

// In the messages of failures: "[DOccupe, DPauses]", "[1..10]".
template <Enumere E>
void PrintTo(const EnsembleDe<E>& ensemble, std::ostream* flux) {
  *flux << ValeurEnumereeEnTexte(ensemble);
}
inline void PrintTo(const TypeDomaine& semaines, std::ostream* flux) { *flux << semaines.EnChaine(); }

// A small school, Monday to Saturday, ten hours of two places a day, from 5 September 2011 on.
struct Ecole : testing::Test {
  static constexpr Cardinal kParJour = 20;

  Ecole() {
    base.ParametresTemps.Modifier([](auto& temps) { temps.PremiereDate = EncoderDate({2011, 9, 5}); });
    matiere("");  // number 1 stands for none
  }

  Cardinal matiere(const std::string& libelle) {
    return base.Matiere.CreerArticle({.Ident = ++ident, .Libelle = libelle});
  }
  Cardinal ressource(TypeGenreRessource genre, const std::string& nom, const std::string& code = "") {
    TypeRessource ressource;
    base.Ressource.InitialiserRessource(ressource, genre);
    ressource.Ident = ++ident;
    ressource.Nom = nom;
    ressource.Code = code;
    return base.Ressource.CreerArticle(ressource);
  }
  Cardinal professeur(const std::string& nom) { return ressource(TypeGenreRessource::Professeur, nom); }
  Cardinal classe(const std::string& nom) { return ressource(TypeGenreRessource::Classe, nom); }
  Cardinal salle(const std::string& nom, Cardinal nombre = 1) {
    const Cardinal salle = ressource(TypeGenreRessource::Salle, nom);
    modifie(base.Ressource, salle, [&](auto& r) { r.NombreSalles = nombre; });
    return salle;
  }
  Cardinal groupe(const std::string& nom, const TCardinalDynArray& composantes) {
    const Cardinal groupe = ressource(TypeGenreRessource::Groupe, nom);
    for (const Cardinal composante : composantes) contient(groupe, composante);
    return groupe;
  }
  // A TD or an option of a class, in a partition of its own.
  Cardinal partie(Cardinal classe, TypeGenreRessource genre, const std::string& nom, const std::string& partition) {
    const Cardinal partie = ressource(genre, nom);
    const Cardinal numero = base.Partition.CreerArticle({.Ident = ++ident, .Nom = partition, .NumeroClasse = classe});
    base.RelationRessourcePartition.CreerArticle(
        {.Ident = ++ident, .NumeroRessource = partie, .NumeroPartition = numero});
    contient(classe, partie);
    return partie;
  }
  void contient(Cardinal contenant, Cardinal contenu) {
    base.RelationRessources.CreerArticle({.Ident = ++ident,
                                          .NumeroRessource1 = contenant,
                                          .NumeroRessource2 = contenu,
                                          .GenreRessource1 = base.Ressource.Get(contenant).Genre,
                                          .GenreRessource2 = base.Ressource.Get(contenu).Genre});
  }
  void relie(Cardinal partie1, Cardinal partie2) {
    base.LiensPartie.CreerArticle({.Ident = ++ident, .NumeroRessource1 = partie1, .NumeroRessource2 = partie2});
  }

  // One hour at that place of the week, or not placed.
  Cardinal cours(Cardinal matiere, Cardinal place, const TCardinalDynArray& ressources,
                 TypeDomaine semaines = TypeDomaine::Intervalle(1, 10)) {
    TypeCours cours{.Ident = ++ident,
                    .Etat = place < base.ParametresTemps->NONPLACE ? TypeEtatCours::Pose : TypeEtatCours::APoser,
                    .DomaineCours = semaines,
                    .DomainePotentiel = semaines,
                    .Place = place,
                    .Duree = 2,
                    .NumeroMatiere = matiere};
    const Cardinal numero = base.Cours.CreerArticle(cours);
    for (const Cardinal ressource : ressources) assiste(ressource, numero, semaines);
    return numero;
  }
  void assiste(Cardinal ressource, Cardinal cours, TypeDomaine semaines) {
    base.RelationCours.CreerArticle({.Ident = ++ident,
                                     .NumeroRessource = ressource,
                                     .NumeroCours = cours,
                                     .Genre = base.Ressource.Get(ressource).Genre,
                                     .DomaineRelation = semaines});
  }

  template <typename Table, typename Changement>
  void modifie(Table& table, Cardinal numero, Changement changement) {
    typename Table::R article = table.Get(numero);
    changement(article);
    ASSERT_TRUE(table.ModifierArticle(numero, article));
  }

  TBaseXiCX base{0};
  Cardinal ident = 0;
};
