/*
 * Fills in the operations on families, their sub-families and the links that class an element
 * under them. Each Definir assigns lambdas to the members of a service, and these work later on
 * the database reached through the service context. A link is a row of RelationFamille holding the
 * element, its kind, the sub-family and that sub-family's family, so the two must agree. The kinds
 * listed in a family decide what may be classed there, which is checked when a link is made.
 * Deleting a family or a sub-family also takes the links that point to it.
 */
#include "services/interfaces/pedagogie/famille.h"

#include "domaine/cours/matiere.h"
#include "domaine/cursus/module.h"
#include "domaine/eleves/eleve.h"
#include "domaine/referentiel/relation_famille.h"
#include "domaine/referentiel/sous_famille.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "regles/ressources/familles.h"
#include "regles/ressources/ressources.h"
#include "services/articles.h"
#include "services/bilan.h"
#include "services/ressources/ressources.h"

namespace {

// Teachers, classes and rooms fall into the default case. A new kind with a table of its own needs
// a case here, or its numbers would be looked up among the resources.
const TXiClientServeur_& TableDesElementsDeFamille(const TBaseXiCX& base, TypeGenreFamilles genre) {
  switch (genre) {
    case GF_Matieres:
      return base.Matiere;
    case GF_Eleves:
      return base.Eleve;
    case GF_Cursus:
      return base.Cursus;
    case GF_Modules:
      return base.Module;
    default:
      return base.Ressource;
  }
}

// The family of a sub-family, which must be one for that kind.
Cardinal FamillePourLeGenre(const TBaseXiCX& base, Cardinal sousFamille, TypeGenreFamilles genre) {
  // Reading the family from the sub-family's row means that a caller can't name a family that
  // disagrees with it.
  const Cardinal famille = base.SousFamille.Get(sousFamille).NumeroFamille;
  VerifierContexte(base.Famille.Get(famille).Genres.Contient(genre));
  return famille;
}

// Teachers, classes and rooms share a table. A room that stood among teachers could no longer be deleted.
void VerifierElementDeFamille(const TBaseXiCX& base, TypeGenreFamilles genre, Cardinal element) {
  // Other kinds pass straight through, since their numbers point into tables of their own.
  if (genre == GF_Professeurs) VerifierGenre(base.Ressource, element, {TypeGenreRessource::Professeur});
  if (genre == GF_Classes) VerifierGenre(base.Ressource, element, kClassesEtParties);
  if (genre == GF_Salles) VerifierGenre(base.Ressource, element, {TypeGenreRessource::Salle});
}

// Both checks come before the creation, so a refusal leaves no link behind. An existing link is
// not looked for here; AffecterSousFamilles does that before calling.
Cardinal ClasserDansSousFamille(TBaseXiCX& base, Cardinal sousFamille, TypeGenreFamilles genre, Cardinal element) {
  const Cardinal famille = FamillePourLeGenre(base, sousFamille, genre);
  VerifierElementDeFamille(base, genre, element);
  return base.RelationFamille.Creer([&](TypeRelationFamille& relation) {
    relation.NumeroElement = element;
    relation.GenreFamille = genre;
    relation.NumeroFamille = famille;
    relation.NumeroSousFamille = sousFamille;
  });
}

// Brings the links of one element to a wanted state: sub-families in vertes end up linked, those
// in grises stay as they are, and the others are unlinked. With links to 1, 2 and 3, vertes {4}
// and grises {2}, links 1 and 3 go, 2 stays and 4 is added.
void AffecterSousFamilles(TBaseXiCX& base, TypeGenreFamilles genre, Cardinal element, const TCardinalDynArray& vertes,
                          const TCardinalDynArray& grises) {
  TXiRelationFamille& relations = base.RelationFamille;
  for (const Cardinal relation : relations.NumerosArticlesDElementNumeroEtGenre(element, genre)) {
    // A sub-family that is linked and in vertes but not in grises loses its link here and gets a
    // new one below, so link numbers do not survive this call.
    if (!FigureDans(grises, relations.Get(relation).NumeroSousFamille)) relations.DetruireCS(relation);
  }
  // Must run after the removals: tested earlier, a link about to be removed would count as present
  // and would not be made again. The test also absorbs a number given twice in vertes.
  for (const Cardinal verte : vertes) {
    if (NumeroRelationFamille(base, verte, element, genre) == 0) ClasserDansSousFamille(base, verte, genre, element);
  }
}

void DefinirElementsDesFamilles(IServiceFamille& s, TServiceCX& c) {
  using Suppression = TResultatBaseSuppressionTableauPartielle;
  using Liste = TCardinalDynArray;
  // The lambdas outlive this function. Capturing these local references is possible because the
  // capture binds to the object they name; a plain local value captured by reference would dangle.
  TBaseXiCX& base = c.Base;
  TXiRelationFamille& relations = base.RelationFamille;

  s.AjouterSousFamilleAElement = [&](Cardinal sousFamille, TypeGenreFamilles genre, Cardinal element, Cardinal& cree) {
    cree = ClasserDansSousFamille(base, sousFamille, genre, element);
  };
  s.AffecterSousFamillesElements = [&](TypeGenreFamilles genre, const Liste& elements, const Liste& vertes,
                                       const Liste& grises, auto option) {
    // The table must match the numbers in elements, so genre has to be the kind of those very
    // elements.
    return c.Tableau(TableDesElementsDeFamille(base, genre), elements, option,
                     [&](Cardinal element) { AffecterSousFamilles(base, genre, element, vertes, grises); });
  };
  s.DupliquerPourLElementDuGenre = [&](Cardinal source, TypeGenreFamilles genre, Cardinal element) {
    for (const Cardinal numero : relations.NumerosArticlesDElementNumeroEtGenre(source, genre)) {
      // Reached only if the source has a link to copy; with none, the element is neither checked
      // nor changed.
      VerifierElementDeFamille(base, genre, element);
      relations.Creer([&](TypeRelationFamille& copie) {
        // The whole row is copied first and the element replaced next. In the other order the
        // source's number would come back.
        copie = relations.Get(numero);
        copie.NumeroElement = element;
      });
    }
  };
  s.SupprimerTableauRelationsFamille = [&](const Liste& numeros, auto option) {
    return c.Tableau<Suppression>(relations, numeros, option, SuppressionDArticle(relations));
  };
  s.EnleverSousFamilleAElement = [&](Cardinal sousFamille, TypeGenreFamilles genre, Cardinal element) {
    // Refuses if the family no longer takes this kind, unlike the removal by kind below, which
    // does not ask.
    const Cardinal famille = FamillePourLeGenre(base, sousFamille, genre);
    SuppressionDArticle(relations)(
        relations.NumeroArticleDElementFamilleGenreEtSousFamille(element, famille, genre, sousFamille));
  };
  // Its families are read from its relations: one may no longer be for that kind.
  s.EnleverSousFamillesAElementDuGenre = [&](TypeGenreFamilles genre, Cardinal element, auto option) {
    // An element in two sub-families of one family yields that family twice. Families 5, 5, 8 are
    // reduced to 5, 8, and one step then removes all the links under 5.
    const Liste familles =
        relations.FIndexParElementEtGenre.Extraire(&TypeRelationFamille::NumeroFamille, element, genre);
    return c.Tableau<Suppression>(base.Famille, TriesSansDoublon(familles), option, [&](Cardinal famille) {
      DetruireArticles(relations, relations.NumerosArticlesDeFamilleEtDElementNumeroEtGenre(famille, element, genre));
    });
  };
}

void VerifierGenreRetirable(const TBaseXiCX& base, Cardinal famille, TypeGenreFamilles genre) {
  if (genre == GF_Matieres && !base.Famille.EstModifiable(famille)) {
    Refuser<TResultatBaseModifArticleParDefautFamilles>(&base.Famille);
  }
  // The search gives family and kind but no element, so one linked element of that kind, whichever
  // it is, is enough to refuse.
  if (base.RelationFamille.FIndexParFamilleGenreEtElement.Trouver(famille, genre) != 0) {
    Refuser<TResultatBaseModificationElementImpossible>();
  }
}

void DefinirGenresDesFamilles(IServiceFamille& s, TServiceCX& c) {
  TXiFamille& familles = c.Base.Famille;
  const auto genres = Champ(familles, &TypeFamille::Genres);

  // The setter is captured by value because it is local to this function.
  s.AjouterGenre = [&familles, genres](Cardinal famille, TypeGenreFamilles genre) {
    // The setter replaces the whole set, hence the union with the current one. Adding a kind
    // already there changes nothing.
    genres(famille, familles.Get(famille).Genres | TypeGenresFamilles{genre});
  };
  // Does not look at the links itself; ModifierGenres calls VerifierGenreRetirable first.
  s.EnleverGenre = [&familles, genres](Cardinal famille, TypeGenreFamilles genre) {
    genres(famille, familles.Get(famille).Genres - TypeGenresFamilles{genre});
  };
  s.ModifierGenres = [&](Cardinal famille, TypeGenresFamilles ajoutes, TypeGenresFamilles soustraits, auto option) {
    // Choices are made against the set as it was before the call. From {Matieres, Eleves}, adding
    // {Eleves, Salles} and removing {Matieres} skips Eleves, adds Salles and tries to remove
    // Matieres. A kind given in both lists is therefore switched: added if absent, removed if
    // present.
    const TypeGenresFamilles anciens = familles.Get(famille).Genres;
    Bilan bilan = Bilan::De<TResultatBaseSuppressionTableauPartielle>(c, familles, option);
    // A kind missing from this list would be ignored without a word.
    for (const auto genre : {GF_Matieres, GF_Professeurs, GF_Classes, GF_Eleves, GF_Salles, GF_Cursus, GF_Modules}) {
      if (ajoutes.Contient(genre) && !anciens.Contient(genre)) {
        bilan.Tenter(famille, [&] { return s.AjouterGenre(famille, genre); });
      } else if (soustraits.Contient(genre) && anciens.Contient(genre)) {
        bilan.Tenter(famille, [&] {
          VerifierGenreRetirable(c.Base, famille, genre);
          return s.EnleverGenre(famille, genre);
        });
      }
    }
    return bilan.Conclure();
  };
}

}  // namespace

void Definir(IServiceFamille& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  s.Creer = [&base](TypeGenresFamilles genres, const std::string& nom, Cardinal& cree) {
    cree = base.Famille.Creer([&](TypeFamille& famille) {
      famille.Genres = genres;
      famille.Nom = nom;
    });
  };
  s.ModifierNom = Champ(base.Famille, &TypeFamille::Nom, VerifierModifiable);
  DefinirGenresDesFamilles(s, c);
  DefinirElementsDesFamilles(s, c);
  // The links go before the sub-families, whose own deletion then has none of this family's links
  // left to remove. The other service is fetched at call time, so the two may be defined in either
  // order.
  s.Supprimer = SuppressionDArticle(base.Famille, [&](Cardinal famille) {
    DetruireArticles(base.RelationFamille, base.RelationFamille.NumerosArticlesDeFamilleNumero(famille));
    c.Acceder<IServiceSousFamille>().SupprimerTableau(base.SousFamille.NumerosArticlesDeFamilleNumero(famille),
                                                      kAnnulerSiErreur);
  });
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceSousFamille& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  s.Creer = [&base](const std::string& nom, Cardinal famille, Cardinal& cree) {
    // Checked before the creation, so that no sub-family is made under a refused family.
    base.Famille.VerifierReference(famille, false);
    cree = base.SousFamille.Creer([&](TypeSousFamille& neuve) {
      neuve.Nom = nom;
      neuve.NumeroFamille = famille;
    });
  };
  s.ModifierNom = Champ(base.SousFamille, &TypeSousFamille::Nom, VerifierModifiable);
  // Only the links go with a sub-family: its family stays, even when this was the last one.
  s.Supprimer = SuppressionDArticle(base.SousFamille, [&base](Cardinal sousFamille) {
    DetruireArticles(base.RelationFamille, base.RelationFamille.NumerosArticlesDeSousFamilleNumero(sousFamille));
  });
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
