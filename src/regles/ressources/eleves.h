#pragma once

#include <string_view>

#include "domaine/ressources/genre_ressource.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// Students and what they attend. All of them: base.Eleve.ListeArticlesParIdent(); the resources of one:
// base.RelationRessourceEleve.

TCardinalDynArray ElevesDeClasse(const TBaseXiCX& base, Cardinal classe);
TCardinalDynArray ParcourirElevesDeRessource(const TBaseXiCX& base, TypeGenreRessource genre, Cardinal ressource);
Cardinal NumeroRelationRessourceEleve(const TBaseXiCX& base, Cardinal ressource, Cardinal eleve);
bool EleveEstDansClasse(const TBaseXiCX& base, Cardinal eleve, Cardinal classe);
bool EleveEstDansTDOuOption(const TBaseXiCX& base, Cardinal eleve, Cardinal partie);
bool EleveAUneClasse(const TBaseXiCX& base, Cardinal eleve);
TCardinalDynArray TDsDeLEleveDansClasse(const TBaseXiCX& base, Cardinal classe, Cardinal eleve);
TCardinalDynArray OptionsDeLEleveDansClasse(const TBaseXiCX& base, Cardinal classe, Cardinal eleve);
// His classes, then his TDs, then his options.
TCardinalDynArray ParcourirRessourcesDeLEleve(const TBaseXiCX& base, Cardinal eleve);
Cardinal PremiereRessourceDeLEleve(const TBaseXiCX& base, Cardinal eleve);  // the one with the lowest number

Cardinal NumeroEleveDeNomEtPrenom(const TBaseXiCX& base, std::string_view nom, std::string_view prenom);  // exactly
// Logins, letter for letter; an empty one is nobody's.
Cardinal NumeroEleveDIdentifiant(const TBaseXiCX& base, std::string_view identifiant);
Cardinal NumeroEleveDIdentifiantCAS(const TBaseXiCX& base, std::string_view identifiant);

// A class, a TD or an option may see a subject under the name of another one.
namespace TRelationRessourceMatiere {
// Without another one: the subject itself, or else 0.
Cardinal NumeroMatierePersoDeRessourceEtMatiere(const TBaseXiCX& base, Cardinal ressource, Cardinal matiere,
                                                bool avecMatiereSiVide = true);
// The subject of a course as a resource sees it, or a student in these weeks; 0 for one who does not attend.
Cardinal NumeroMatiereOuMatierePerso(const TBaseXiCX& base, bool estEleve, Cardinal numero, Cardinal cours,
                                     TypeDomaine domaine);
}  // namespace TRelationRessourceMatiere
// The relation by which it sees some subject as that one.
Cardinal NumeroRelationRessourceMatierePerso(const TBaseXiCX& base, Cardinal matierePerso, Cardinal ressource);
bool RessourceAMatierePerso(const TBaseXiCX& base, Cardinal matierePerso, Cardinal ressource);
TCardinalDynArray ParcourirMatieresDeRessource(const TBaseXiCX& base, Cardinal ressource);
