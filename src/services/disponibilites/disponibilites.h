#pragma once

#include <vector>

#include "domaine/ressources/disponibilite.h"

class TServiceCX;

// The wishes and the unavailabilities of courses and of resources. Articles of one owner and kind share no place, those
// that touch and have the same weeks are one, and no wish lies under an unavailability.
//
// These run in the transaction of their caller and ask for no right. For an owner that does not exist they do nothing.

// Places of the week, both bounds included. Outside the grid or backwards: "Contexte d'appel incorrect".
struct Plage {
  Cardinal Debut = 0, Fin = 0;
};
using Plages = std::vector<Plage>;

// The same places on each of these days, which count from 0. None when the last day is before the first.
Plages PlagesDesJours(const TServiceCX& c, Cardinal premierJour, Cardinal dernierJour, Cardinal placeJourDebut,
                      Cardinal placeJourFin);

void AjouterDisponibiliteCours(TServiceCX& c, Cardinal cours, TypeGenreDisponibilite genre, const Plages& plages,
                               TypeDomaine semaines);
void EnleverDisponibiliteCours(TServiceCX& c, Cardinal cours, TypeGenreDisponibilite genre, const Plages& plages,
                               TypeDomaine semaines);
void CopierDisponibilitesCours(TServiceCX& c, Cardinal source, Cardinal cible);  // over those that it has
void SupprimerDisponibilitesCours(TServiceCX& c, Cardinal cours);
void SupprimerDisponibilitesCoursDuGenre(TServiceCX& c, Cardinal cours, TypeGenreDisponibilite genre);

void AjouterDisponibiliteRessource(TServiceCX& c, Cardinal ressource, TypeGenreDisponibilite genre,
                                   const Plages& plages, TypeDomaine semaines);
void EnleverDisponibiliteRessource(TServiceCX& c, Cardinal ressource, TypeGenreDisponibilite genre,
                                   const Plages& plages, TypeDomaine semaines);
void CopierDisponibilitesRessource(TServiceCX& c, Cardinal source, Cardinal cible);  // over those that it has
void SupprimerDisponibilitesRessource(TServiceCX& c, Cardinal ressource);

// The places of its articles, whatever their weeks, become those of the other course in every week.
void CopierPlacesDesDisponibilitesCours(TServiceCX& c, Cardinal source, Cardinal cible);
