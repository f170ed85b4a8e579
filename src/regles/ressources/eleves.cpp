#include "regles/ressources/eleves.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/relation_ressource_matiere.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/ressources/identifiants.h"

using enum TypeGenreRessource;

TCardinalDynArray ElevesDeClasse(const TBaseXiCX& base, Cardinal classe) {
  return base.RelationRessourceEleve.FIndexParGenreRessourceEtEleve.Extraire(&TypeRelationRessourceEleve::NumeroEleve,
                                                                             Classe, classe);
}

Cardinal PremiereRessourceDeLEleve(const TBaseXiCX& base, Cardinal eleve) {
  const TCardinalDynArray ressources = base.RelationRessourceEleve.NumerosRessourcesDEleveNumero(eleve);
  return ressources.empty() ? 0 : *std::ranges::min_element(ressources);
}

Cardinal NumeroEleveDIdentifiant(const TBaseXiCX& base, std::string_view identifiant) {
  return AvecCetIdentifiant(base.Eleve, base.Eleve.FIndexParIdentifiant.Egaux(identifiant), &TypeEleve::Identifiant,
                            identifiant);
}

Cardinal NumeroEleveDIdentifiantCAS(const TBaseXiCX& base, std::string_view identifiant) {
  return AvecCetIdentifiant(base.Eleve, base.Eleve.FIndexParIdentifiantCAS.Egaux(identifiant),
                            &TypeEleve::IdentifiantCAS, identifiant);
}

namespace TRelationRessourceMatiere {

Cardinal NumeroMatierePersoDeRessourceEtMatiere(const TBaseXiCX& base, Cardinal ressource, Cardinal matiere) {
  const TypeGenreRessource genre = base.Ressource.GenreRessourceNumero(ressource);
  const Cardinal relation =
      base.RelationRessourceMatiere.NumeroArticleDeGenreRessourceEtMatiere(genre, ressource, matiere);
  const Cardinal perso = relation == 0 ? 0 : base.RelationRessourceMatiere.Get(relation).NumeroMatierePerso;
  return perso != 0 ? perso : matiere;
}

Cardinal NumeroMatiereOuMatierePerso(const TBaseXiCX& base, bool estEleve, Cardinal numero, Cardinal cours,
                                     TypeDomaine domaine) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return 0;
  const TypeListeGenreRessource genres = {Classe, TD, Option};
  const auto vueDe = [&](Cardinal ressource) {
    return NumeroMatierePersoDeRessourceEtMatiere(base, ressource, article->NumeroMatiere);
  };
  if (!estEleve) return base.Ressource.ArticleNumeroEstDeGenre(numero, genres) ? vueDe(numero) : article->NumeroMatiere;

  Cardinal matiere = 0;
  for (const Visite& visite : RessourcesDuCours(base, cours, genres, domaine)) {
    if (base.RelationRessourceEleve.NumeroArticleDeGenreRessourceEtEleve(visite.Genre, visite.Ressource, numero) == 0) {
      continue;
    }
    const Cardinal vue = vueDe(visite.Ressource);
    if (matiere != 0 && vue != matiere) return vueDe(PremiereRessourceDeLEleve(base, numero));
    matiere = vue;
  }
  return matiere;
}

}  // namespace TRelationRessourceMatiere
