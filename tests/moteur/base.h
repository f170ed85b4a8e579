#pragma once

#include <filesystem>

#include "moteur/formats.h"
#include "moteur/netbase.h"
#include "moteur/reglages.h"
#include "tables.h"

// A small base: five tables, one settings set.

struct TypeGrille {
  Cardinal PlacesParJour = 20;
  std::string Nom;
  bool operator==(const TypeGrille&) const = default;
};
class TParametresGrille : public TParametresDe<TypeGrille> {
 public:
  TParametresGrille() : TParametresDe("TPS") {}

 protected:
  void Reglages(FluxReglages& flux, TypeGrille& v) const override {
    flux(4, v.PlacesParJour);
    flux(5, v.Nom);
  }
  void Section(FluxParametres& flux, TypeGrille& v) const override { flux(v.PlacesParJour, v.Nom); }
};

struct TBaseXiEssai : TBaseXi {
  explicit TBaseXiEssai(Cardinal rang = 0) : TBaseXi(rang) { DeclarerReferences(); }

  TParametresGrille& Grille = AjouterParametresBase<TParametresGrille>();
  TXiSite& Sites = AjouterTable<TXiSite>();
  TXiTrajetSite& Trajets = AjouterTable<TXiTrajetSite>();
  TXiRessource& Ressources = AjouterTable<TXiRessource>();
  TXiCours& Cours = AjouterTable<TXiCours>();
  TXiRelationCours& Relations = AjouterTable<TXiRelationCours>(Ressources);
};

struct TNetBaseEssai : TNetBase {
  explicit TNetBaseEssai(TBaseXiEssai& baseXi, IPersonnalisationNetBase* personnalisation = nullptr)
      : TNetBase(baseXi, ".cmx",
                 {.VersionEcriture = {"CORMALEX", 8, 0, 6, 7},
                  .Formats = &ListeNetFormatterClassCX(),
                  .Personnalisation = personnalisation,
                  .Journaliser = [this](auto& description, auto& details) {
                    journal.push_back(description + " : " + details);
                  }}),
        grille(baseXi.Grille) {
  }

  std::vector<std::string> journal;

 protected:
  void LireParametres(Lecteur& lecteur) override {
    FluxParametres flux(lecteur, GetVersion());
    grille.Lire(flux);
  }
  void EcrireParametres(IFormatter& formatter) override {
    FluxParametres flux(formatter, GetVersion());
    grille.Ecrire(flux);
  }

 private:
  TParametresGrille& grille;
};

// The pair, with something in it.
struct BaseEssai {
  explicit BaseEssai(Cardinal rang = 0) : xi(rang) {}
  // Two sites, the way between them, a room, a course in it and a local copy of that course.
  void Remplir() {
    net.CreerBaseMemoire(nullptr, true);
    xi.Grille.Modifier([](auto& v) { v.Nom = "Lycée"; });
    const Cardinal a = xi.Sites.CreerCS({.Nom = "Été", .Couleur = 7}), b = xi.Sites.CreerCS({.Nom = "Hiver"});
    xi.Trajets.CreerCS({.NumeroSiteA = a, .NumeroSiteB = b, .DureeTrajet = 10});
    const Cardinal salle = xi.Ressources.CreerCS({.Nom = "A1", .Genre = TypeGenreRessource::Salle, .NumeroSite = b});
    const Cardinal cours = xi.Cours.CreerCS({.DomaineCours = TypeDomaine::Semaine(3), .Place = 5, .NumeroSite = a});
    xi.Relations.CreerCS({.NumeroRessource = salle, .NumeroCours = cours, .Genre = TypeGenreRessource::Salle});
    xi.Cours.CreerCS({.Place = 6, .NumeroCoursCopie = cours});
  }
  Octets Image() {
    Octets image;
    EXPECT_FALSE(net.ControleBase().EcrireImage(image));
    return image;
  }
  IResultat LireImage(std::string_view image) {
    TBinaryFormatter flux;
    flux.WriteFlux(image);
    Lecteur lecteur(flux.Contenu());
    return net.LireBaseDepuisStream(lecteur);
  }

  TBaseXiEssai xi;
  TNetBaseEssai net{xi};
};
