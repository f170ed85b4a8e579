#pragma once

#include <filesystem>

#include "application/information_application.h"
#include "moteur/fichiers/formats.h"
#include "moteur/moteur.h"
#include "moteur/netbase/net_base_mono_fichier.h"
#include "moteur/parametres/reglages.h"
#include "tests/moteur/tables.h"

// A small base, five tables and one settings set, for the tests of what keeps a base.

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

class TNetBaseEssai : public TNetBaseMonoFichier {
 public:
  explicit TNetBaseEssai(TBaseXiEssai& baseXi, IPersonnalisationNetBase* personnalisation = nullptr,
                         TServiceVerifiables* verifiables = nullptr)
      : TNetBaseMonoFichier(baseXi, ".cmx",
                            {.VersionEcriture = GetInformationApplicationCX().Version,
                             .Formats = &ListeNetFormatterClassCX(),
                             .Personnalisation = personnalisation,
                             .Journal = &Journal,
                             .Verifiables = verifiables}),
        FGrille(baseXi.Grille) {
    DeclarerClassesMoteur();
  }
  struct : IJournalEvenements {
    void AjoutCategorie(std::string_view, TCategorie) override {}
    void AjoutEvenement(std::string_view, std::string_view, std::string_view description, std::string_view,
                        Cardinal) override {
      Descriptions.emplace_back(description);
    }
    std::vector<std::string> Descriptions;
  } Journal;
  std::vector<Integer> MethodesAnnoncees;

 protected:
  void NetModifierParametres(const TParametresBase&, Integer methode, const TDictionnaireParametres&) override {
    MethodesAnnoncees.push_back(methode);
  }
  IResultat LireParametres(Lecteur& lecteur) override {
    FluxParametres flux(lecteur, GetVersion());
    if (GetVersion().NoVersion < 7) {
      lecteur.ReadOctets(lecteur.Reste());
    } else {
      FGrille.Lire(flux);
    }
    return flux.Ecarts;
  }
  void EcrireParametres(IFormatter& formatter) override {
    FluxParametres flux(formatter, GetVersion());
    FGrille.Ecrire(flux);
  }

 private:
  TParametresGrille& FGrille;
};

struct BaseEssai {
  explicit BaseEssai(Cardinal rang = 0) : Xi(rang) {}

  // Two sites, the way between them, a room, a course in it.
  void Remplir() {
    Net.CreerBaseMemoire(nullptr, true);
    Xi.Grille.Modifier([](auto& v) { v.Nom = "Lycée"; });
    const Cardinal ete = Xi.Sites.Creer([](auto& r) {
      r.Nom = "Été";
      r.Couleur = 7;
    });
    const Cardinal hiver = Xi.Sites.Creer([](auto& r) { r.Nom = "Hiver"; });
    Xi.Trajets.Creer([&](auto& r) {
      r.NumeroSiteA = ete;
      r.NumeroSiteB = hiver;
      r.DureeTrajet = 10;
    });
    const Cardinal salle = Xi.Ressources.Creer([&](auto& r) {
      r.Nom = "A1";
      r.Genre = TypeGenreRessource::Salle;
      r.NumeroSite = ete;
    });
    const Cardinal cours = Xi.Cours.Creer([&](auto& r) {
      r.DomaineCours = TypeDomaine::Semaine(3);
      r.Place = 5;
      r.NumeroSite = hiver;
    });
    Xi.Relations.Creer([&](auto& r) {
      r.NumeroRessource = salle;
      r.NumeroCours = cours;
      r.Genre = TypeGenreRessource::Salle;
    });
  }
  Octets Image() const {
    Octets image;
    if (const IResultat erreur = Net.ControleBase().EcrireImage(image)) DeclencherException(erreur);
    return image;
  }
  IResultat Lire(std::string_view image) {
    TBinaryFormatter flux;
    flux.WriteFlux(image);
    Lecteur lecteur(flux.Contenu());
    return Net.LireBaseDepuisStream(lecteur);
  }
  Cardinal NombreArticles() const {
    Cardinal nombre = 0;
    for (const auto& table : Xi.Tables()) nombre += table->NombreArticles();
    return nombre;
  }

  TBaseXiEssai Xi;
  TNetBaseEssai Net{Xi};
};
