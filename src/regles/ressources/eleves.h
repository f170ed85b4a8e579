#pragma once

#include <string_view>

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// Students and what they attend. All of them: base.Eleve.ListeArticlesParIdent(); the resources of one:
// base.RelationRessourceEleve.

TCardinalDynArray ElevesDeClasse(const TBaseXiCX& base, Cardinal classe);
Cardinal PremiereRessourceDeLEleve(const TBaseXiCX& base, Cardinal eleve);  // the one with the lowest number

// Logins, letter for letter; an empty one is nobody's.
Cardinal NumeroEleveDIdentifiant(const TBaseXiCX& base, std::string_view identifiant);
Cardinal NumeroEleveDIdentifiantCAS(const TBaseXiCX& base, std::string_view identifiant);

// A class, a TD or an option may see a subject under the name of another one.
namespace TRelationRessourceMatiere {
Cardinal NumeroMatierePersoDeRessourceEtMatiere(const TBaseXiCX& base, Cardinal ressource, Cardinal matiere);
// The subject of a course as a resource sees it, or a student in these weeks; 0 for one who does not attend.
Cardinal NumeroMatiereOuMatierePerso(const TBaseXiCX& base, bool estEleve, Cardinal numero, Cardinal cours,
                                     TypeDomaine domaine);
}  // namespace TRelationRessourceMatiere
