/*
 * Answers questions about students: which classes and parts they attend, who attends a given one,
 * who bears a given name or login, and under which subject a course appears to them. The functions
 * keep no state: they read the indexes of the base passed in and filter the articles found.
 * Records are designated by number, and 0 stands for none. The subject functions build on one
 * another: a course gives its subject, the student's resources in that course are looked up, and
 * each one may replace that subject by its own.
 */
#include "regles/ressources/eleves.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/relation_ressource_matiere.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "regles/ressources/identifiants.h"
#include "regles/ressources/ressources.h"

using enum TypeGenreRessource;

TCardinalDynArray ElevesDeClasse(const TBaseXiCX& base, Cardinal classe) {
  return base.RelationRessourceEleve.FIndexParGenreRessourceEtEleve.Extraire(&TypeRelationRessourceEleve::NumeroEleve,
                                                                             Classe, classe);
}

TCardinalDynArray ParcourirElevesDeRessource(const TBaseXiCX& base, TypeGenreRessource genre, Cardinal ressource) {
  // The kind given must be that of the resource, and a class or a part; a mismatch gives an empty
  // list, not the students under the real kind.
  if (!kClassesEtParties.Contient(genre) || !base.Ressource.ArticleNumeroEstDeGenre(ressource, {genre})) return {};
  return base.RelationRessourceEleve.NumerosElevesDeRessourceNumero(ressource);
}

Cardinal NumeroRelationRessourceEleve(const TBaseXiCX& base, Cardinal ressource, Cardinal eleve) {
  // The index is keyed by kind, resource and student, so the kind is read from the resource first.
  return base.RelationRessourceEleve.NumeroArticleDeGenreRessourceEtEleve(
      base.Ressource.GenreRessourceNumero(ressource), ressource, eleve);
}

bool EleveEstDansClasse(const TBaseXiCX& base, Cardinal eleve, Cardinal classe) {
  return base.RelationRessourceEleve.NumeroArticleDeGenreRessourceEtEleve(Classe, classe, eleve) != 0;
}

bool EleveEstDansTDOuOption(const TBaseXiCX& base, Cardinal eleve, Cardinal partie) {
  // The kind is tested first: a class number gives false even for a student who attends that
  // class.
  return base.Ressource.ArticleNumeroEstDeGenre(partie, kParties) &&
         NumeroRelationRessourceEleve(base, partie, eleve) != 0;
}

bool EleveAUneClasse(const TBaseXiCX& base, Cardinal eleve) {
  return base.RelationRessourceEleve.NombreClassesDeLEleve(eleve) != 0;
}

TCardinalDynArray TDsDeLEleveDansClasse(const TBaseXiCX& base, Cardinal classe, Cardinal eleve) {
  // Starts from the student's own TDs and drops those that belong to another class.
  return Retenus(base.RelationRessourceEleve.ListeTDDeLEleve(eleve),
                 [&](Cardinal td) { return NumeroClasseDeRessource(base, td) == classe; });
}

TCardinalDynArray OptionsDeLEleveDansClasse(const TBaseXiCX& base, Cardinal classe, Cardinal eleve) {
  return Retenus(base.RelationRessourceEleve.ListeOptionsDeLEleve(eleve),
                 [&](Cardinal option) { return NumeroClasseDeRessource(base, option) == classe; });
}

TCardinalDynArray ParcourirRessourcesDeLEleve(const TBaseXiCX& base, Cardinal eleve) {
  return Retenus(base.RelationRessourceEleve.NumerosRessourcesDEleveNumero(eleve), [&](Cardinal ressource) {
    return base.Ressource.ArticleNumeroEstDeGenre(ressource, kClassesEtParties);
  });
}

Cardinal PremiereRessourceDeLEleve(const TBaseXiCX& base, Cardinal eleve) {
  const TCardinalDynArray ressources = ParcourirRessourcesDeLEleve(base, eleve);
  // The list runs kind by kind, not by number, so its front need not be the lowest: with class 12
  // and TD 5 the answer is 5. The empty test must come first, as min_element would then return the
  // end iterator.
  return ressources.empty() ? 0 : *std::ranges::min_element(ressources);
}

Cardinal NumeroEleveDeNomEtPrenom(const TBaseXiCX& base, std::string_view nom, std::string_view prenom) {
  for (const Cardinal numero : base.Eleve.FIndexParNomEtPrenom.Egaux(nom, prenom)) {
    const TypeEleve& eleve = base.Eleve.Get(numero);
    // The index ignores letter case, so it may also offer "LEA" for "Lea"; this comparison keeps
    // the exact spelling. Among exact namesakes the first in index order is returned.
    if (eleve.Nom == nom && eleve.Prenom == prenom) return numero;
  }
  return 0;
}

Cardinal NumeroEleveDIdentifiant(const TBaseXiCX& base, std::string_view identifiant) {
  // The index only narrows down the candidates; AvecCetIdentifiant then compares letter for letter
  // and answers 0 for an empty login.
  return AvecCetIdentifiant(base.Eleve, base.Eleve.FIndexParIdentifiant.Egaux(identifiant), &TypeEleve::Identifiant,
                            identifiant);
}

Cardinal NumeroEleveDIdentifiantCAS(const TBaseXiCX& base, std::string_view identifiant) {
  return AvecCetIdentifiant(base.Eleve, base.Eleve.FIndexParIdentifiantCAS.Egaux(identifiant),
                            &TypeEleve::IdentifiantCAS, identifiant);
}

namespace TRelationRessourceMatiere {

Cardinal NumeroMatierePersoDeRessourceEtMatiere(const TBaseXiCX& base, Cardinal ressource, Cardinal matiere,
                                                bool avecMatiereSiVide) {
  const TypeGenreRessource genre = base.Ressource.GenreRessourceNumero(ressource);
  const Cardinal relation =
      base.RelationRessourceMatiere.NumeroArticleDeGenreRessourceEtMatiere(genre, ressource, matiere);
  // Both a missing relation and a relation without a replacement give 0 here. The next line then
  // falls back on the subject if asked to: subject 7 without a replacement gives 7, or 0 when
  // avecMatiereSiVide is false.
  const Cardinal perso = relation == 0 ? 0 : base.RelationRessourceMatiere.Get(relation).NumeroMatierePerso;
  return perso == 0 && avecMatiereSiVide ? matiere : perso;
}

Cardinal NumeroMatiereOuMatierePerso(const TBaseXiCX& base, bool estEleve, Cardinal numero, Cardinal cours,
                                     TypeDomaine domaine) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return 0;
  const auto vueDe = [&](Cardinal ressource) {
    return NumeroMatierePersoDeRessourceEtMatiere(base, ressource, article->NumeroMatiere);
  };
  // A class or a part may have its own view of the subject; a resource of another kind gets the
  // subject of the course as it stands.
  if (!estEleve)
    return base.Ressource.ArticleNumeroEstDeGenre(numero, kClassesEtParties) ? vueDe(numero) : article->NumeroMatiere;

  Cardinal matiere = 0;
  for (const Visite& visite : RessourcesDuCours(base, cours, kClassesEtParties, domaine)) {
    if (base.RelationRessourceEleve.NumeroArticleDeGenreRessourceEtEleve(visite.Genre, visite.Ressource, numero) == 0) {
      continue;
    }
    const Cardinal vue = vueDe(visite.Ressource);
    // Two attended resources disagree, say one sees subject 7 and the other 9. The view of the
    // student's lowest-numbered resource then decides, whether or not that resource takes part in
    // this course.
    if (matiere != 0 && vue != matiere) return vueDe(PremiereRessourceDeLEleve(base, numero));
    matiere = vue;
  }
  return matiere;
}

}  // namespace TRelationRessourceMatiere

Cardinal NumeroRelationRessourceMatierePerso(const TBaseXiCX& base, Cardinal matierePerso, Cardinal ressource) {
  // Goes from the replacement back to the relation by walking those of the resource; the first
  // match is returned. Passing 0 as matierePerso finds a relation without a replacement.
  for (const Cardinal relation : base.RelationRessourceMatiere.NumerosArticlesDeRessourceNumero(ressource)) {
    if (base.RelationRessourceMatiere.Get(relation).NumeroMatierePerso == matierePerso) return relation;
  }
  return 0;
}

bool RessourceAMatierePerso(const TBaseXiCX& base, Cardinal matierePerso, Cardinal ressource) {
  return NumeroRelationRessourceMatierePerso(base, matierePerso, ressource) != 0;
}

TCardinalDynArray ParcourirMatieresDeRessource(const TBaseXiCX& base, Cardinal ressource) {
  return TriesSansDoublon(base.RelationRessourceMatiere.NumerosMatieresDeRessourceNumero(ressource));
}
