// The tests of resources and of what ties them.

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/droits/protection_ressource.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/parametres/configuration.h"
#include "domaine/ressources/liens_partie.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/relation_ressources.h"
#include "regles/ressources/liens.h"
#include "regles/verification/tests_base.h"

using enum TypeCauseReparation;
using enum TypeGenreRessource;

namespace {

Anomalie DeRessource(TypeCauseReparation cause, Cardinal ressource, std::string_view motif, Remede remede) {
  return {{cause}, Porteur::Ressource, ressource, motif, {std::move(remede)}};
}

Anomalie DeRelation(Cardinal article, std::string_view motif, Remede remede) {
  return {{RelationRessourceInvalide}, Porteur::Autre, article, motif, {std::move(remede)}};
}

bool PeutContenir(const TypeRelationRessources& relation) {
  const bool elleMeme = relation.NumeroRessource1 == relation.NumeroRessource2;
  const TypeGenreRessource contenu = relation.GenreRessource2;
  switch (relation.GenreRessource1) {
    case Professeur:
      return elleMeme;
    case Groupe:
      return elleMeme || kClassesEtParties.Contient(contenu);
    case Classe:
      return elleMeme || kParties.Contient(contenu);
    case TD:
    case Option:
      return kParties.Contient(contenu);
    case Salle:
      return contenu == Salle;
  }
  return true;  // goes with its resource, whose kind is unknown
}

Remede RemedeAuNomVide(const TBaseXiCX& base, Cardinal numero) {
  const TypeRessource& ressource = base.Ressource.Get(numero);
  const bool groupeInutile = ressource.Genre == Groupe && ListeComposantesDuGroupe(base, numero).empty() &&
                             base.RelationCours.NumerosArticlesDeRessourceNumero(numero).empty();
  if (ressource.Code.empty() || groupeInutile) return remede::SupprimerRessource{numero};
  return remede::NommerParLeCode{numero};
}

void TesterSalleSansProprietaire(const TBaseXiCX& base, Cardinal salle, Anomalies& anomalies) {
  constexpr std::string_view kMotif = "protégée sans propriétaire";
  if (base.Ressource.Get(salle).Protection != TypeProtectionAcces::AccesLibre) {
    anomalies.push_back(DeRessource(ProtectionInvalide, salle, kMotif, remede::LibererAcces{salle}));
  }
  for (const Cardinal protection : base.ProtectionRessource.NumerosArticlesDeRessourceNumero(salle)) {
    anomalies.push_back(DeRessource(ProtectionInvalide, salle, kMotif, remede::EnleverProtection{protection}));
  }
}

void TesterClasseDeLaPartie(const TBaseXiCX& base, Cardinal partie, Anomalies& anomalies) {
  const auto relationDe = [&](Cardinal classe) {
    return base.RelationRessources.NumeroArticleDeRessource1EtRessource2(classe, partie);
  };
  const Cardinal mere = TRequetesRessources::NumeroMere(base, partie);
  const TypeRessource* classe = base.Ressource.TryGet(mere);
  const bool avecClasse = classe && classe->Genre == Classe && !base.Ressource.EstUnNumeroArticleVide(mere);
  if (classe && !avecClasse) {
    anomalies.push_back(
        DeRelation(partie, "partie dont la mère n'est pas une classe", remede::SeparerRessources{mere, partie}));
  }
  for (const Cardinal autre : ListeRessourcesDeGenreContenantRessource(base, partie, Classe)) {
    if (autre == mere) continue;
    anomalies.push_back(DeRelation(partie, "partie tenue par une autre classe",
                                   remede::SupprimerRelationRessources{relationDe(autre)}));
  }
  if (!avecClasse) {
    anomalies.push_back(DeRelation(partie, "partie sans classe", remede::SupprimerRessource{partie}));
  } else if (relationDe(mere) == 0) {
    anomalies.push_back(
        DeRelation(partie, "partie que sa classe ne tient pas", remede::CreerRelationRessources{mere, partie}));
  }
}

void TesterRessource(const TBaseXiCX& base, Cardinal numero, Anomalies& anomalies) {
  const TypeRessource& ressource = base.Ressource.Get(numero);
  if (ressource.Genre == Classe && !base.Ressource.EstUnNumeroArticleVide(numero) &&
      base.Partition.NumeroArticleDeClasseEtNom(numero, "") == 0) {
    anomalies.push_back(DeRessource(PartitionOptionManquante, numero, "classe sans partition pour ses options",
                                    remede::CreerPartitionSansNom{numero}));
  }
  if (ressource.Genre != Professeur && !ressource.Prenom.empty()) {
    anomalies.push_back(
        DeRessource(PrenomInvalide, numero, "prénom sans être un enseignant", remede::EffacerPrenom{numero}));
  }
  if (ressource.Genre == Salle && ressource.Proprietaire == 0) TesterSalleSansProprietaire(base, numero, anomalies);
  if (ressource.Nom.empty()) return;
  if (base.RelationRessources.NumeroArticleDeRessource1EtRessource2(numero, numero) == 0) {
    anomalies.push_back(
        DeRelation(numero, "ressource sans relation avec elle-même", remede::CreerRelationRessources{numero, numero}));
  }
  if (kParties.Contient(ressource.Genre)) TesterClasseDeLaPartie(base, numero, anomalies);
}

bool PeuventEtreLiees(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  const Cardinal classe1 = NumeroClasseDeRessource(base, ressource1),
                 classe2 = NumeroClasseDeRessource(base, ressource2);
  if (classe1 == ressource2 || classe2 == ressource1) return false;
  TCardinalDynArray eleves1, eleves2;
  return classe1 == classe2 || !base.ParametresConfiguration->GestionParEleves ||
         base.RelationRessourceEleve.RessourcesOntDesElevesCommuns(ressource1, ressource2, eleves1, eleves2);
}

}  // namespace

void TesterRelationsRessources(const TBaseXiCX& base, Anomalies& anomalies) {
  for (const Cardinal numero : base.RelationRessources.Numeros()) {
    if (PeutContenir(base.RelationRessources.Get(numero))) continue;
    anomalies.push_back(
        DeRelation(numero, "relation entre des genres qui n'en ont pas", remede::SupprimerRelationRessources{numero}));
  }
}

void TesterIdentitesRessources(const TBaseXiCX& base, Anomalies& anomalies) {
  TypeListeGenreRessource avecArticleVide;
  for (const Cardinal numero : base.Ressource.Numeros()) {
    const TypeRessource& ressource = base.Ressource.Get(numero);
    if (!ValeurEnumereeValide(ressource.Genre)) {
      anomalies.push_back(DeRessource(GenreInvalide, numero, "genre inconnu", remede::SupprimerRessource{numero}));
    } else if (ressource.Nom.empty() && ressource.Code.empty() && !avecArticleVide.Contient(ressource.Genre)) {
      avecArticleVide.Ajouter(ressource.Genre);
    } else if (ressource.Nom.empty()) {
      anomalies.push_back(DeRessource(NomRessourceVide, numero, "sans nom", RemedeAuNomVide(base, numero)));
    }
  }
}

void TesterRessources(const TBaseXiCX& base, Anomalies& anomalies) {
  for (const Cardinal numero : base.Ressource.Numeros()) {
    if (ValeurEnumereeValide(base.Ressource.Get(numero).Genre)) TesterRessource(base, numero, anomalies);
  }
}

void TesterLiensPartie(const TBaseXiCX& base, Anomalies& anomalies) {
  for (const Cardinal numero : base.LiensPartie.Numeros()) {
    const TypeLiensPartie& lien = base.LiensPartie.Get(numero);
    if (PeuventEtreLiees(base, lien.NumeroRessource1, lien.NumeroRessource2)) continue;
    anomalies.push_back({{LiensPartieInvalide},
                         Porteur::Autre,
                         numero,
                         "lien sans raison entre deux parties",
                         {remede::SupprimerLienPartie{numero}}});
  }
}
