#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "domaine/cours/cours.h"
#include "domaine/ressources/disponibilite.h"

// What the consistency tests find, and what would put it right. They change nothing themselves.

namespace remede {

// The rows of courses are written before their marks: a content holds the marks as they were.
struct RecrireCours {
  Cardinal Cours;
  TypeCours Contenu;
};
struct CompacterCours {
  Cardinal Pere;
};
struct SupprimerCours {
  Cardinal Cours;
};  // even an imposed one, and without the changes that follow a deletion
struct SortirDeLaGrille {
  Cardinal Cours;
};
struct SupprimerParente {
  Cardinal Relation;
};
struct ModifierRelationCours {
  Cardinal Relation;
  TypeDomaine Domaine;
};
struct SupprimerRelationCours {
  Cardinal Relation;
};  // with those of the sons
struct RefaireRelationsDuPere {
  Cardinal Pere;
};

enum class Disponibilites : std::uint8_t { DeCours, DeRessources };
struct EcrireDisponibilite {
  Disponibilites Table;
  Cardinal Numero;
  TypeDisponibilite Contenu;
};  // 0: a new one
struct SupprimerDisponibilite {
  Disponibilites Table;
  Cardinal Numero;
};

struct SupprimerRessource {
  Cardinal Ressource;
};
struct NommerParLeCode {
  Cardinal Ressource;
};
struct EffacerPrenom {
  Cardinal Ressource;
};
struct CreerPartitionSansNom {
  Cardinal Classe;
};
struct LibererAcces {
  Cardinal Salle;
};
struct EnleverProtection {
  Cardinal Protection;
};
struct CreerRelationRessources {
  Cardinal Contenant, Contenu;
};
struct SupprimerRelationRessources {
  Cardinal Relation;
};
struct SeparerRessources {
  Cardinal Mere, Partie;
};
struct SupprimerLienPartie {
  Cardinal Lien;
};  // even an obligatory one

struct SupprimerRelationFamille {
  Cardinal Relation;
};
struct ModifierPlaceDemiJournee {
  Cardinal Place;
};

}  // namespace remede

using Remede =
    std::variant<remede::RecrireCours, remede::CompacterCours, remede::SupprimerCours, remede::SortirDeLaGrille,
                 remede::SupprimerParente, remede::ModifierRelationCours, remede::SupprimerRelationCours,
                 remede::RefaireRelationsDuPere, remede::EcrireDisponibilite, remede::SupprimerDisponibilite,
                 remede::SupprimerRessource, remede::NommerParLeCode, remede::EffacerPrenom,
                 remede::CreerPartitionSansNom, remede::LibererAcces, remede::EnleverProtection,
                 remede::CreerRelationRessources, remede::SupprimerRelationRessources, remede::SeparerRessources,
                 remede::SupprimerLienPartie, remede::SupprimerRelationFamille, remede::ModifierPlaceDemiJournee>;

// What bears the mark of a cause. The others are only counted.
enum class Porteur : std::uint8_t { Cours, Ressource, Autre };

struct Anomalie {
  TypeCausesReparation Causes;
  Porteur Genre = Porteur::Cours;
  Cardinal Numero = 0;          // of the course, of the resource, or of what the motive names
  std::string_view Motif;       // for journals
  std::vector<Remede> Remedes;  // in this order; there may be none

  std::string Description() const;  // "cours 12 : durée impossible [DureeInvalide]"
};
using Anomalies = std::vector<Anomalie>;

TypeCausesReparation CausesDe(const Anomalies& anomalies);
// Whether users are told of a course with these causes; small matters of book-keeping are not worth it.
bool MeriteDEtreSignale(const TypeCours& cours, const TypeCausesReparation& causes);
