#pragma once

#include "publication/appel.h"

// Somebody, or a room, whom a search may find.
struct RessourceProposee {
  Cardinal Ident = 0;
  bool EstPubliee = false;
  std::string Nom = {};         // by which it is found
  std::string NomComplet = {};  // with what tells it apart from others of that name
  std::string Cherche = {};     // the name, ready to be searched
  Cardinal Premier = 0;         // the rank of the first one that has this name
};
using RessourcesProposees = std::vector<RessourceProposee>;

// By what a visitor finds a resource, and how it is called then.
enum GenreRecherche : Cardinal { ParCode, ParNom, ParLibelleLong, ParRien };

// FonctionRenvoyerListeDeRessource: a visitor writes the beginning of a name, or "*", and gets those who bear it.
namespace THttpDonneesListeRessources {

SujetAppel Sujet(const Appel& a);  // a kind, or the user alone
// Whether the teacher who has signed in is shown only the classes, or the students, of his own courses.
bool AvecFiltreOnglet(const Appel& a);
// All of a kind that have such a name, in the order in which they are shown. Publication keeps them.
RessourcesProposees Proposees(const TBaseXiCX& base, TypeHttpRessourceInternet genre, GenreRecherche par);
void Page(Appel& a);
void PageSurEchec(Appel& a);  // for a visitor who may not

// For those who sign in: they find themselves even when their pages are not published, if the call asks for it.
void PageIdentification(Appel& a);

}  // namespace THttpDonneesListeRessources
