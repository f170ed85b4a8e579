/*
 * Puts students into resources and takes them out, keeping the relations, the calculated head
 * counts and the links between resources in step. InsererEleve checks, creates the relation,
 * recounts and then adds the links. Departures go through QuitterLaRessource, which collects the
 * resources left so that RecompterLesEleves can count each of them once at the end. Whoever calls
 * RetirerEleveDePartout has to do that recount with the list it returns.
 */
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/liens_partie.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "regles/ressources/controles.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/liens.h"
#include "services/articles.h"
#include "services/bilan.h"
#include "services/eleves/eleve.h"
#include "services/interfaces/ressources/ressource.h"
#include "services/ressources/ressources.h"

namespace {

Cardinal InsererEleve(const TServiceCX& c, Cardinal eleve, Cardinal ressource) {
  TBaseXiCX& base = c.Base;
  // The kind is read first because the right to ask for depends on it.
  const TypeGenreRessource genre = base.Ressource.Get(ressource).Genre;
  base.Eleve.VerifierReference(eleve, false);
  ExigerDroitDuGenre(c, Geste::Modification, genre);
  const TypeControleAffectation controle = ControlerAffectationEleve(base, eleve, ressource);
  // Refused before the first write, so a student who may not enter leaves no trace.
  if (!controle.Possible) Refuser<TResultatBaseCreationImpossible>(&base.RelationRessourceEleve);
  const Cardinal relation = base.RelationRessourceEleve.Creer([&](TypeRelationRessourceEleve& neuve) {
    neuve.GenreRessource = genre;
    neuve.NumeroRessource = ressource;
    neuve.NumeroEleve = eleve;
  });
  const IServiceRessource& ressources = c.Acceder<IServiceRessource>();
  // Counted once the relation exists, so that the new student is included.
  ressources.MettreAJourEffectifCalcule(ressource);
  Cardinal nombreLiens = 0;
  ressources.AjouterLiensAvecTableauRessources(ressource, controle.Liees, nombreLiens, kAnnulerSiErreur, true);
  return relation;
}

// The links of a TD or an option that no other student makes necessary.
void RelacherLiensDeLaPartie(const TServiceCX& c, Cardinal partie, Cardinal eleve, bool supprimerLiensAuto) {
  const IServiceRessource& ressources = c.Acceder<IServiceRessource>();
  for (const Cardinal autre : ListeRessourcesLieesParLiensPartie(c.Base, partie)) {
    const Cardinal lien = LienPartieEntreRessources(c.Base, partie, autre, Extremites::Toutes);
    // Links that are not mandatory are left as they are.
    if (lien == 0 || !c.Base.LiensPartie.Get(lien).Obligatoire) continue;
    // The student who leaves still has his relation at this point and must be excluded, or he
    // would keep the link in place himself.
    if (NombreElevesCommunsHorsEleve(c.Base, partie, autre, eleve) != 0) continue;
    // Either the link goes, or it stays and merely stops being mandatory.
    if (supprimerLiensAuto) {
      ressources.SupprimerLien(partie, autre, true);
    } else {
      ressources.ModifierObligatoireLiensEntreLesRessources(partie, autre, false);
    }
  }
}

// Links with other classes last as long as they have a student in common.
void SupprimerLiensSansEleveCommun(const TServiceCX& c, Cardinal ressource, Cardinal eleve) {
  const TBaseXiCX& base = c.Base;
  for (const Cardinal numero : ListeLiensPartieDeRessource(base, ressource, Meres::UneAutre)) {
    // Tested again at each turn, since the deletion of links in an earlier turn may have taken
    // this one too.
    if (!base.LiensPartie.Existe(numero)) continue;
    // A copy, because SupprimerLien below needs both resource numbers while it removes the link
    // they come from.
    const TypeLiensPartie lien = base.LiensPartie.Get(numero);
    // Goes through the students of one end and looks for one, other than the one leaving, who is
    // also in the other end.
    const bool partage = std::ranges::any_of(
        base.RelationRessourceEleve.NumerosElevesDeRessourceNumero(lien.NumeroRessource1), [&](Cardinal autre) {
          return autre != eleve && NumeroRelationRessourceEleve(base, lien.NumeroRessource2, autre) != 0;
        });
    if (!partage) c.Acceder<IServiceRessource>().SupprimerLien(lien.NumeroRessource1, lien.NumeroRessource2, true);
  }
}

// Expects the student to be in the resource. Appends to quittees and recounts nothing, so callers
// can remove several relations before one recount.
void QuitterLaRessource(const TServiceCX& c, Cardinal eleve, Cardinal ressource, bool supprimerLiensAuto,
                        TCardinalDynArray& quittees) {
  TBaseXiCX& base = c.Base;
  const Cardinal relation = NumeroRelationRessourceEleve(base, ressource, eleve);
  const TypeGenreRessource genre = base.RelationRessourceEleve.Get(relation).GenreRessource;
  if (genre == TypeGenreRessource::Classe) {
    // A class is left from the bottom up: first his TDs and options in it, each with its own
    // links, then the class itself. The list is complete before the first relation goes.
    TCardinalDynArray parties = TDsDeLEleveDansClasse(base, ressource, eleve);
    Prolonger(parties, OptionsDeLEleveDansClasse(base, ressource, eleve));
    for (const Cardinal partie : parties) QuitterLaRessource(c, eleve, partie, supprimerLiensAuto, quittees);
  } else if (kParties.Contient(genre)) {
    RelacherLiensDeLaPartie(c, ressource, eleve, supprimerLiensAuto);
  }
  SupprimerLiensSansEleveCommun(c, ressource, eleve);
  base.RelationRessourceEleve.DetruireCS(relation);
  quittees.push_back(ressource);
}

void RetirerEleve(const TServiceCX& c, Cardinal eleve, Cardinal ressource, bool supprimerLiensAuto) {
  TCardinalDynArray quittees;
  QuitterLaRessource(c, eleve, ressource, supprimerLiensAuto, quittees);
  // The class and the parts left with it are counted after their relations have gone.
  RecompterLesEleves(c, quittees);
}

IResultat RetirerDesRessources(const IServiceEleve& s, const TServiceCX& c, const TCardinalDynArray& eleves,
                               const TCardinalDynArray& ressources, TypeOptionOperationTableau option) {
  Bilan bilan = Bilan::De<TResultatBaseSuppressionTableauPartielle>(c, c.Base.Ressource, option);
  // Without the duplicates, since a second removal of the same student would find no relation.
  const TCardinalDynArray tries = TriesSansDoublon(eleves);
  for (const Cardinal ressource : ressources) {
    const TCardinalDynArray siens =
        Retenus(tries, [&](Cardinal eleve) { return NumeroRelationRessourceEleve(c.Base, ressource, eleve) != 0; });
    // Of students 4, 7 and 9 with 7 alone in the resource, just 7 is passed on. A resource that
    // holds none of them is not an error and does not appear in the result.
    if (!siens.empty())
      bilan.Relever(ressource, [&] { return s.RetirerTableauDeLaRessource(siens, ressource, option); });
  }
  return bilan.Conclure();
}

}  // namespace

TCardinalDynArray RetirerEleveDePartout(const TServiceCX& c, Cardinal eleve) {
  TCardinalDynArray quittees;
  for (const Cardinal ressource : c.Base.RelationRessourceEleve.NumerosRessourcesDEleveNumero(eleve)) {
    // Leaving a class is leaving its parts.
    if (NumeroRelationRessourceEleve(c.Base, ressource, eleve) != 0)
      QuitterLaRessource(c, eleve, ressource, false, quittees);
  }
  return quittees;
}

void RecompterLesEleves(const TServiceCX& c, const TCardinalDynArray& ressources) {
  // A resource left by 30 students appears 30 times in the list and is counted once.
  for (const Cardinal ressource : TriesSansDoublon(ressources)) {
    c.Acceder<IServiceRessource>().MettreAJourEffectifCalcule(ressource);
  }
}

void DefinirAffectations(IServiceEleve& s, TServiceCX& c) {
  using Option = TypeOptionOperationTableau;
  TBaseXiCX& base = c.Base;

  s.InsererDansLaRessource = [&c](Cardinal eleve, Cardinal ressource, Cardinal& cree) {
    cree = InsererEleve(c, eleve, ressource);
  };
  s.InsererTableauDansLaRessource = [&](const TCardinalDynArray& eleves, Cardinal ressource, Option option) {
    return c.Tableau(base.Eleve, eleves, option, [&](Cardinal eleve) { InsererEleve(c, eleve, ressource); });
  };
  s.ModifierDiplome = [&](Cardinal eleve, Cardinal classe) {
    c.Exiger(TypeDroit::ModificationDeEleve);
    base.Eleve.VerifierReference(eleve, false);
    // A class number inserts the student there; 0 takes him out of each class he is in, and so out
    // of their TDs and options.
    if (classe != 0) {
      InsererEleve(c, eleve, classe);
      return;
    }
    for (const Cardinal sienne : base.RelationRessourceEleve.ListeClassesDeLEleve(eleve)) {
      RetirerEleve(c, eleve, sienne, false);
    }
  };
  s.ModifierDiplomeDuTableau = c.EnTableau(s.ModifierDiplome);

  s.RetirerDeLaRessource = [&c](Cardinal eleve, Cardinal ressource, bool supprimerLiensAuto) {
    RetirerEleve(c, eleve, ressource, supprimerLiensAuto);
  };
  s.RetirerTableauDeLaRessource = [&](const TCardinalDynArray& eleves, Cardinal ressource, Option option) {
    // Passes false, so mandatory links of a TD or an option that lose their last common student
    // become optional in RelacherLiensDeLaPartie.
    return c.SuppressionEnTableau(s.RetirerDeLaRessource)(eleves, ressource, false, option);
  };
  s.RetirerTableauDuTableauRessources = [&](const auto& eleves, const auto& ressources, Option option) {
    // One transaction spans all the resources; the removal for each resource runs inside it.
    return c.Transaction([&] { return RetirerDesRessources(s, c, eleves, ressources, option); });
  };
}
