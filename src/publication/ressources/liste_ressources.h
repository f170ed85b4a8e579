#pragma once

#include "publication/appel.h"

// Somebody, or a room, whom a search may find.
struct RessourceProposee {
  Cardinal Numero = 0, Ident = 0;
  bool EstPubliee = false;
  std::string Nom = {};  // by which it is found; nobody finds an empty one
};
using RessourcesProposees = std::vector<RessourceProposee>;

// FonctionRenvoyerListeDeRessource: a visitor writes the beginning of a name, or "*", and gets those who bear it.
namespace THttpDonneesListeRessources {

SujetAppel Sujet(const Appel& a);  // a kind, or the user alone
// Whether the teacher who has signed in is shown only the classes, or the students, of his own courses.
bool AvecFiltreOnglet(const Appel& a);
RessourcesProposees Etudiants(const TBaseXiCX& base);  // all of them, by name: see Publication::Etudiants
void Page(Appel& a);
void PageSurEchec(Appel& a);  // for a visitor who may not

// For those who sign in: they find themselves even when their pages are not published, if the call asks for it.
void PageIdentification(Appel& a);

}  // namespace THttpDonneesListeRessources
