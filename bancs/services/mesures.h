#pragma once

#include <ctime>

#include "domaine/net_base_proprietaire.h"
#include "domaine/tables.h"
#include "services/listes.h"
#include "services/resultats.h"
#include "utilisateurs/comptes_serveur.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

// Of the processor: a busy machine does not decide.
double Microsecondes(const auto& travail) {
  const std::clock_t debut = std::clock();
  travail();
  return 1e6 * static_cast<double>(std::clock() - debut) / CLOCKS_PER_SEC;
}

// Prints a line. False when the ratio of the two times is above the target; 0 is none.
bool Juger(std::string_view titre, double microsecondes, double etalon, double cible);
void Reussir(const IResultat& resultat);  // a refusal is quick, and must not pass for a measure

inline TypeDomaine SemainesDeBord(const TypeCours& cours) {
  return TypeDomaine::Semaine(cours.DomaineCours.PremiereSemaine()) |
         TypeDomaine::Semaine(cours.DomaineCours.DerniereSemaine());
}

// A demonstration school, read from its file by its owner.
struct EcoleServie {
  EcoleServie(const std::filesystem::path& fichier, bool grande);

  // Placed, neither split, locked nor protected, with more than a few weeks; at random, and the same at each run.
  TCardinalDynArray CoursOrdinaires(std::size_t nombre) const;

  TComptesServeur Comptes;
  TBaseXiCX Base{0};
  TGestionUtilisateurConnecte Utilisateur{Comptes.Gestion().GetBaseXiUTI(), Base};
  TNetBaseProprietaire Net;
  double Chargement = 1e12;  // in microseconds
};

// Each answers whether its targets are reached. The last one empties the school.
bool MesurerOperationsSurUnCours(EcoleServie& grande, EcoleServie& petite);
bool MesurerEcritures(EcoleServie& ecole);
