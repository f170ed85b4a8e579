#pragma once

#include "services/interfaces/ressources/professeur.h"
#include "services/interfaces/ressources/publics.h"
#include "services/interfaces/ressources/salle.h"
#include "tests/services/banc.h"

// Verbs to furnish a base with resources. Numbers are those of the owner.
struct BancRessources : BancServices {
  using BancServices::BancServices;
  using enum TypeGenreRessource;
  using enum TypeOptionOperationTableau;
  static constexpr TypeDomaine kAnnee = TypeDomaine::Complet();

  Cardinal cree(TypeGenreRessource genre, const std::string& nom, Cardinal partition = 0) {
    Cardinal numero = 0;
    ressources.CreerRessource(genre, "", nom, "", partition, true, 0, false, 0, numero);
    return numero;
  }
  Cardinal partition(Cardinal classe, const std::string& nom) {
    Cardinal numero = base.Partition.NumeroArticleDeClasseEtNom(classe, nom);
    if (numero == 0) service<IServicePartition>().Creer(nom, classe, numero);
    return numero;
  }
  Cardinal groupeDeSalles(const std::string& nom, Cardinal nombre, const TCardinalDynArray& membres) {
    const Cardinal groupe = cree(Salle, nom);
    salles.ModifierNombreSalles(groupe, nombre);
    salles.ModifierGroupeDeSalleDuTableau(membres, groupe, kAnnulerSiErreur);
    return groupe;
  }
  Cardinal matiere(const std::string& libelle) {
    return base.Matiere.Creer([&](TypeMatiere& m) { m.Libelle = libelle; });
  }
  Cardinal eleve(const TCardinalDynArray& publics) {
    const Cardinal numero =
        base.Eleve.Creer([&](TypeEleve& e) { e.Nom = "Élève " + std::to_string(base.Eleve.NombreArticles()); });
    for (const Cardinal ressource : publics) {
      base.RelationRessourceEleve.Creer([&](TypeRelationRessourceEleve& r) {
        r.GenreRessource = lue(ressource).Genre;
        r.NumeroRessource = ressource;
        r.NumeroEleve = numero;
      });
    }
    return numero;
  }
  // Simple, placed and on display.
  Cardinal cours(Cardinal place, Cardinal duree, const TCardinalDynArray& participants,
                 TypeDomaine semaines = TypeDomaine::Intervalle(1, 4)) {
    const Cardinal numero = base.Cours.Creer([&](TypeCours& c) {
      c.Etat = TypeEtatCours::Pose;
      c.Place = place;
      c.Duree = duree;
      c.DansDomaine = true;
      c.DomaineCours = c.DomainePotentiel = semaines;
      c.NombreSemaines = semaines.NombreSemaines();
    });
    for (const Cardinal ressource : participants) {
      base.RelationCours.Creer([&](TypeRelationCours& r) {
        r.NumeroCours = numero;
        r.NumeroRessource = ressource;
        r.DomaineRelation = semaines;
      });
    }
    return numero;
  }
  // For somebody else than the connected user, who is no administrator any more.
  void protege(Cardinal salle) {
    const Cardinal autre = base.CopieUtilisateur.Creer([](TypeCopieUtilisateur& copie) { copie.Nom = "Autre"; });
    ressources.ModifierAccesLimite(salle, TypeProtectionAcces::AccesProtege, autre);
    utilisateur.Administrateur = false;
  }

  const TypeRessource& lue(Cardinal ressource) const { return base.Ressource.Get(ressource); }
  std::vector<std::string> noms(const TCardinalDynArray& numeros) const {
    std::vector<std::string> textes;
    for (const Cardinal numero : numeros) textes.push_back(lue(numero).Nom);
    return textes;
  }
  TCardinalDynArray parties(Cardinal numeroPartition) const {
    return base.RelationRessourcePartition.ListeRessourcesDePartitionNumero(numeroPartition);
  }
  // "2-5[1..4]" for each article, by place.
  std::string fermetures(Cardinal ressource) const {
    std::map<Cardinal, std::string> plages;
    for (const Cardinal n :
         base.DisponibiliteRessource.FIndexParNumeroArticleEtGenre.Egaux(ressource, GRDisponibilite)) {
      const TypeDisponibilite& d = base.DisponibiliteRessource.Get(n);
      plages[d.PlaceDebut] =
          std::to_string(d.PlaceDebut) + '-' + std::to_string(d.PlaceFin) + d.DomaineDisponibilite.EnChaine();
    }
    std::string texte;
    for (const auto& [place, plage] : plages) texte += (texte.empty() ? "" : " ") + plage;
    return texte;
  }
  // refus for an operation and its arguments.
  template <typename Op, typename... A>
  std::string refuse(const Op& operation, A&&... arguments) {
    return refus([&] {
      if constexpr (std::is_void_v<decltype(operation(arguments...))>) {
        return operation(arguments...), IResultat();
      } else {
        return operation(arguments...);
      }
    });
  }

  IServiceRessource& ressources = service<IServiceRessource>();
  IServiceProfesseur& professeurs = service<IServiceProfesseur>();
  IServiceSalle& salles = service<IServiceSalle>();
  Cardinal sortie = 0;
};

inline const std::string kDejaLa = "Cet article existe déjà", kHorsContexte = "Contexte d'appel incorrect";
inline const std::string kSansLeDroit = "Droits insuffisants";
