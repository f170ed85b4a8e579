#include "domaine/cours/matiere.h"
#include "domaine/ressources/relation_ressource_matiere.h"
#include "regles/cours/proprietes.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/ressources.h"
#include "services/bilan.h"
#include "services/ressources/ressources.h"

namespace {

// 0 when the resource does not have that subject. The caller must know its kind, and groups and rooms have no subjects.
Cardinal RelationAvecMatiere(const TBaseXiCX& base, Cardinal ressource, TypeGenreRessource genre, Cardinal matiere) {
  VerifierContexte(genre == TypeGenreRessource::Professeur || kClassesEtParties.Contient(genre));
  VerifierGenre(base.Ressource, ressource, {genre});
  return base.RelationRessourceMatiere.NumeroArticleDeGenreRessourceEtMatiere(genre, ressource, matiere);
}

Cardinal DonnerMatiere(TBaseXiCX& base, Cardinal ressource, TypeGenreRessource genre, Cardinal matiere,
                       Cardinal perso) {
  if (RelationAvecMatiere(base, ressource, genre, matiere) != 0) {
    Refuser<TResultatBaseCreationImpossible>(&base.RelationRessourceMatiere);
  }
  return base.RelationRessourceMatiere.Creer([&](TypeRelationRessourceMatiere& relation) {
    relation.GenreRessource = genre;
    relation.NumeroRessource = ressource;
    relation.NumeroMatiere = matiere;
    relation.NumeroMatierePerso = perso;
  });
}

void RetirerMatiere(TBaseXiCX& base, Cardinal ressource, TypeGenreRessource genre, Cardinal matiere) {
  const Cardinal relation = RelationAvecMatiere(base, ressource, genre, matiere);
  base.Matiere.VerifierReference(matiere, false);
  if (relation == 0) Refuser<TResultatBaseArticleInexistant>(&base.RelationRessourceMatiere);
  base.RelationRessourceMatiere.DetruireCS(relation);
}

// Each pair is an element of the result, under the number of its resource.
IResultat RetirerMatieres(TServiceCX& c, const TCardinalDynArray& matieres, const TCardinalDynArray& ressources,
                          TypeOptionOperationTableau option) {
  TBaseXiCX& base = c.Base;
  Bilan bilan = Bilan::De<TResultatBaseModificationTableauPartielle>(c, base.Ressource, option);
  for (const Cardinal ressource : ressources) {
    for (const Cardinal matiere : matieres) {
      bilan.Tenter(ressource, [&] { RetirerMatiere(base, ressource, base.Ressource.Get(ressource).Genre, matiere); });
    }
  }
  return bilan.Conclure();
}

// No chain is made: a subject that stands for another is not replaced, nor does one that is replaced stand for any.
void PersonnaliserMatiere(TBaseXiCX& base, Cardinal ressource, Cardinal matiere, Cardinal perso, bool siEnseignee) {
  const TypeGenreRessource genre = VerifierGenre(base.Ressource, ressource, kClassesEtParties);
  if (siEnseignee && NombreCoursDeMatiereEtRessource(base, matiere, ressource) == 0) return;
  const Cardinal relation = RelationAvecMatiere(base, ressource, genre, matiere);
  if (perso == 0 || perso == matiere) {
    if (relation != 0) base.RelationRessourceMatiere.DetruireCS(relation);
    return;
  }
  if (RessourceAMatierePerso(base, matiere, ressource)) return;
  if (TRelationRessourceMatiere::NumeroMatierePersoDeRessourceEtMatiere(base, ressource, perso, false) != 0) return;
  if (relation == 0) {
    DonnerMatiere(base, ressource, genre, matiere, perso);
  } else {
    Champ(base.RelationRessourceMatiere, &TypeRelationRessourceMatiere::NumeroMatierePerso)(relation, perso);
  }
}

}  // namespace

void DefinirMatieresDesRessources(IServiceRessource& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.AjouterMatiere = [&base](Cardinal ressource, Cardinal matiere, TypeGenreRessource genre, Cardinal& cree,
                             Cardinal perso) { cree = DonnerMatiere(base, ressource, genre, matiere, perso); };
  s.AjouterMatiereAuxRessources = [&](const TCardinalDynArray& ressources, Cardinal matiere, TypeGenreRessource genre,
                                      TypeOptionOperationTableau option, Cardinal perso) {
    return c.Tableau(base.Ressource, ressources, option,
                     [&](Cardinal ressource) { DonnerMatiere(base, ressource, genre, matiere, perso); });
  };
  s.ModifierMatierePerso = std::bind_front(PersonnaliserMatiere, std::ref(base));
  s.ModifierMatierePersoDuTableau = c.EnTableau(s.ModifierMatierePerso);

  s.EnleverMatiere = std::bind_front(RetirerMatiere, std::ref(base));
  s.EnleverMatieresDesRessources = std::bind_front(RetirerMatieres, std::ref(c));
  s.EnleverToutesLesMatieres = [&c, &relations = base.RelationRessourceMatiere](Cardinal ressource,
                                                                                TypeOptionOperationTableau option) {
    return c.Tableau(relations, relations.NumerosArticlesDeRessourceNumero(ressource), option,
                     [&](Cardinal relation) { relations.DetruireCS(relation); });
  };
}
