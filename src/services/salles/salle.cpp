/*
 * Gives the operations of the room service their bodies, as lambdas, bound functions or field
 * setters built by Champ. The helpers before Definir hold the refusals, and several are shaped to
 * serve as Champ's checks. Group links are made and removed through the service's own general
 * resource operations. The bodies keep references to the service and its context, so both must
 * outlive the operations.
 */
#include "services/interfaces/ressources/salle.h"

#include "domaine/referentiel/site.h"
#include "domaine/ressources/libelle_salle.h"
#include "regles/ressources/liens.h"
#include "regles/ressources/salles.h"
#include "services/cours/cours.h"
#include "services/ressources/ressources.h"
#include "services/salles/generation.h"

namespace {

void EstUneSalle(const TXiRessource& ressources, Cardinal numero) {
  VerifierGenre(ressources, numero, {TypeGenreRessource::Salle});
}

auto SalleNonProtegee(const TServiceCX& c) {
  return [&c](const TXiRessource&, Cardinal salle) { ExigerRessourceNonProtegee(c, salle); };
}

// Zero is refused first, then a number that is no room, and only then is the rule asked for its
// verdict. A verdict that matches none of the tests below lets the change through.
void ExigerNombreDeSallesPossible(const TBaseXiCX& base, Cardinal salle, Cardinal nombre) {
  using enum TypeControleNombreSalles;
  if (nombre == 0) Refuser<TResultatBaseModificationImpossible>(&base.Ressource);
  EstUneSalle(base.Ressource, salle);
  const TypeControleNombreSalles verdict = ControlerNombreSalles(base, salle, nombre);
  if (verdict == DejaDansUnGroupe) Refuser<TResultatBaseRessourceDansGroupe>();
  if (verdict == PasUneSalle) Refuser<TResultatBaseRessourceErronnee>();
  if (verdict == TropPeuDeSalles) Refuser<TResultatBaseNombreSallesTropFaible>();
  if (verdict == CoursAPlusieursSalles) Refuser<TResultatBasePlusDUneSalleUtilisee>();
  if (verdict == CoursSuperposes) Refuser<TResultatBasePlusDUneSalleSimultanee>();
  if (verdict == PlusieursSallesNommees) Refuser<TResultatBaseGroupeDeSalleNonVide>();
}

// A group takes its rooms along.
void Demenager(TServiceCX& c, Cardinal salle, Cardinal site) {
  TBaseXiCX& base = c.Base;
  c.Exiger(TypeDroit::ModificationDeSalle);
  base.Site.VerifierReference(site, false);
  EstUneSalle(base.Ressource, salle);
  // With the same site nothing is written or marked, and the rooms of such a group are not visited
  // either.
  if (base.Ressource.Get(salle).NumeroSite == site) return;
  base.Ressource.Modifier(salle, [&](TypeRessource& ressource) { ressource.NumeroSite = site; });
  MarquerDomaineModifieDesCoursSansSite(c, salle);
  if (!base.Ressource.EstUnGroupeDeSalles(salle)) return;
  for (const Cardinal membre : TRequetesSalles::ListeSallesDuGroupeDeSalles(base, salle)) Demenager(c, membre, site);
}

// Group 0 is none.
void RangerDansLeGroupe(IServiceSalle& s, TBaseXiCX& base, const TCardinalDynArray& salles, Cardinal groupe) {
  if (groupe != 0) {
    EstUneSalle(base.Ressource, groupe);
    const Cardinal capacite = base.Ressource.Get(groupe).NombreSalles;
    // A capacity below 2 takes no members. Otherwise present and new rooms must fit together: with
    // 5 places and 3 taken, 2 more pass (5 < 5 is false) and 3 more are refused (5 < 6).
    if (capacite < 2 || capacite < NombreSallesDuGroupe(base, groupe) + salles.size()) {
      Refuser<TResultatBaseNombreSallesTropFaible>();
    }
  }
  for (const Cardinal salle : salles) {
    VerifierSalleSimple(base.Ressource, salle);
    const Cardinal ancien = ConteneurUniqueDeMemeGenre(base, salle, TypeGenreRessource::Salle);
    // The old link goes before the new one is made. With group 0 the work on this room ends here,
    // which leaves it in no group.
    if (ancien != 0) s.SupprimerRelationsEntreLesRessources(ancien, salle);
    Cardinal relation = 0;
    if (groupe != 0) s.CreerRelationRessources(groupe, salle, relation, false);
  }
}

void Dissocier(IServiceSalle& s, TBaseXiCX& base, Cardinal groupe) {
  EstUneSalle(base.Ressource, groupe);
  // A capacity of 1 is a simple room, with nothing to split. For a group, the loop below removes
  // links and does not delete the group itself.
  if (base.Ressource.Get(groupe).NombreSalles == 1) Refuser<TResultatBaseModificationImpossible>(&base.Ressource);
  for (const Cardinal salle : TRequetesSalles::ListeSallesDuGroupeDeSalles(base, groupe)) {
    s.SupprimerRelationsEntreLesRessources(groupe, salle);
  }
}

void DefinirLibellesDesSalles(IServiceSalle& s, TServiceCX& c) {
  TXiLibelleSalle& libelles = c.Base.LibelleSalle;
  s.AjouterLibelleSalle = [&](Cardinal salle, const std::string& nom, bool pourCreation, Cardinal& article) {
    EstUneSalle(c.Base.Ressource, salle);
    c.Exiger(pourCreation ? TypeDroit::CreationDeSalle : TypeDroit::ModificationDeSalle);
    article = PoserNomComplet(libelles, libelles.NumeroArticleDeSalleNumero(salle), &TypeLibelleSalle::NumeroSalle,
                              salle, nom);
  };
  s.EffacerLibelleSalle = [&](Cardinal salle) {
    if (c.Base.Ressource.Get(salle).Genre == TypeGenreRessource::Salle) c.Exiger(TypeDroit::ModificationDeSalle);
    // Article 0 means that the room has no label, so nothing is destroyed.
    if (const Cardinal article = libelles.NumeroArticleDeSalleNumero(salle)) libelles.DetruireCS(article);
  };
}

}  // namespace

void Definir(IServiceSalle& s, TServiceCX& c) {
  using R = TypeRessource;
  TBaseXiCX& base = c.Base;
  const auto droit = Droit(c, TypeDroit::ModificationDeSalle);
  Definir(static_cast<IServiceRessource&>(s), c);
  DefinirLibellesDesSalles(s, c);

  s.Creer = [&c](const std::string& code, const std::string& nom, Cardinal effectif, Cardinal& cree) {
    cree = CreerRessource(c, {.Genre = TypeGenreRessource::Salle, .Code = code, .Nom = nom, .Effectif = effectif});
  };
  s.ModifierSite = std::bind_front(Demenager, std::ref(c));
  // EnTableau keeps a reference to the single operation, not a copy, and runs it for each room in
  // a separate transaction.
  s.ModifierSiteDuTableau = c.EnTableau(s.ModifierSite);
  s.ModifierEmailResponsable =
      Champ(base.Ressource, &R::EmailResponsable, droit, SalleNonProtegee(c), VerifierModifiable, EstUneSalle);
  // `droit` is captured by copy because it is a local of Definir, gone when the operation runs.
  s.ModifierAccessibleALaReservationTableau = [&, droit](const TCardinalDynArray& salles, bool accessible,
                                                         TypeOptionOperationTableau option) {
    const auto ouvrir = Champ(base.Ressource, &R::AccessibleALaReservation, droit, EstUneSalle);
    return c.Tableau(base.Ressource, salles, option, [&](Cardinal salle) { ouvrir(salle, accessible); });
  };

  // The last check takes the value as well, so Champ hands it the wanted number; it runs once
  // right, protection and default article have passed.
  s.ModifierNombreSalles = Champ(
      base.Ressource, &R::NombreSalles, droit, SalleNonProtegee(c), VerifierModifiable,
      [&base](const auto&, Cardinal salle, Cardinal nombre) { ExigerNombreDeSallesPossible(base, salle, nombre); });
  s.ModifierNBSalleDuTableau = c.EnTableau(s.ModifierNombreSalles);
  // One transaction covers the whole list, whatever the option: a refusal for one room takes back
  // the moves of those before it.
  s.ModifierGroupeDeSalleDuTableau = [&](const TCardinalDynArray& salles, Cardinal groupe, TypeOptionOperationTableau) {
    return c.Transaction([&] { RangerDansLeGroupe(s, base, salles, groupe); });
  };
  s.DissocierLesSallesDuGroupe = [&](Cardinal groupe) { Dissocier(s, base, groupe); };
  s.GenererSallesDuGroupe.SansTransaction() = std::bind_front(GenererSallesDuGroupe, std::ref(c));
}
