/*
 * Changes the properties of an existing resource: names and codes, hour limits, logins,
 * headcounts, calendar, publication, owner and access. The functions above build or implement each
 * single operation, and DefinirProprietesDesRessources binds them to c and derives the versions
 * for several resources from them. Most begin by checking that the article can be modified and
 * that the user has the right for its kind. Some changes reach further: a new name rewrites the
 * relations of the resource, a new headcount recounts groups, and a new calendar removes
 * curricula.
 */
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/referentiel/adresse.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/relation_ressources.h"
#include "domaine/temps/calendrier.h"
#include "regles/cours/effectifs.h"
#include "regles/ressources/liens.h"
#include "services/interfaces/pedagogie/cursus.h"
#include "services/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

// The kind is read from the stored article, so the right asked for depends on what the resource is
// now. For a group the second check always passes.
void ExigerRessourceModifiable(const TServiceCX& c, Cardinal ressource) {
  VerifierModifiable(c.Base.Ressource, ressource);
  ExigerDroitDuGenre(c, Geste::Modification, c.Base.Ressource.Get(ressource).Genre);
}

template <typename V>
auto ChampDeRessource(TServiceCX& c, V TypeRessource::*champ) {
  // The lambda is the check handed to Champ along with the field; it only needs the number of the
  // article.
  return Champ(c.Base.Ressource, champ, [&c](const auto&, Cardinal numero) { ExigerRessourceModifiable(c, numero); });
}

// Written even when it stays the same.
auto LimiteHoraire(TServiceCX& c, Cardinal TypeRessource::*champ) {
  return [&c, champ](Cardinal numero, Cardinal places) {
    ExigerRessourceModifiable(c, numero);
    c.Base.Ressource.Modifier(numero, [&](TypeRessource& ressource) { ressource.*champ = places; });
  };
}

// --- Names

auto Renommage(TServiceCX& c, std::string TypeRessource::*champ) {
  // Works on a copy of the article, which is written back only once the checks have passed.
  return [&c, &base = c.Base, champ](Cardinal numero, const std::string& texte) {
    VerifierModifiable(base.Ressource, numero);
    TypeRessource ressource = base.Ressource.Get(numero);
    // exchange puts the new text in the copy and gives back the old one. When they are equal the
    // function ends here, before the right is asked for and without touching the relations.
    if (std::exchange(ressource.*champ, texte) == texte) return;
    ExigerDroitDuGenre(c, Geste::Modification, ressource.Genre);
    // Name, first name and code are compared together, so a name may be used twice if the codes
    // differ.
    RecrireRessourceUnique(base, numero, ressource);
    // A relation takes the names and codes of its resources whenever it is written.
    for (const Cardinal relation : TRequetesRessources::ListeRelationsRessourcesDeRessourceNumero(base, numero)) {
      // The empty change is deliberate: it is the writing itself that refreshes the copied names
      // and codes. It must come after the resource is rewritten, or the old text would be copied
      // again.
      base.RelationRessources.Modifier(relation, [](auto&) {});
    }
  };
}

template <typename Seule>
auto RenommageEnTableau(TServiceCX& c, const Seule& seule) {
  // The version for several resources is built once, here, and kept by value in the lambda.
  return [&c, chacune = c.EnTableau(seule)](const TCardinalDynArray& ressources, const std::string& texte,
                                            TypeOptionOperationTableau option) {
    return ToutOuRienSiAnnulation(c, option, [&] { return chacune(ressources, texte, option); });
  };
}

// Replaces the whole article by the one given, which is also completed in place: the caller finds
// the calendar and the Ident in it afterwards.
void ModifierToutLArticle(TServiceCX& c, Cardinal numero, TypeRessource& ressource) {
  ExigerRessourceModifiable(c, numero);
  // The kind cannot be changed this way: the stored one must equal that of the new article.
  VerifierGenre(c.Base.Ressource, numero, {ressource.Genre});
  if (ressource.Genre == Salle) c.Base.Site.VerifierReference(ressource.NumeroSite, false);
  if (ressource.Genre == Professeur) c.Base.Civilite.VerifierReference(ressource.NumeroCivilite, false);
  if (EstUnPublic(ressource) && ressource.NumeroCalendrier == 0) {  // as its copies will read it
    ressource.NumeroCalendrier = c.Base.Calendrier.NumeroDuCalendrierParDefaut();
  }
  // The Ident is always derived from the number, whatever the caller had put there.
  ressource.Ident = c.Base.Ressource.NumeroEnIdent(numero);
  RecrireRessourceUnique(c.Base, numero, ressource);
}

// --- Logins: one that is taken changes nothing, and that is no error

void ModifierIdentifiantDeRessource(TServiceCX& c, Cardinal numero, const std::string& identifiant) {
  const TypeGenreRessource genre = c.Base.Ressource.Get(numero).Genre;
  ExigerDroitDuGenre(c, Geste::Modification, genre);
  // The resource itself counts too: giving it the login that it already has ends here.
  if (RessourceDuGenreParIdentifiant(c.Base, genre, identifiant) != 0) return;
  if (kClassesEtParties.Contient(genre)) {  // they sign in at the same place
    for (const TypeGenreRessource autre : kClassesEtParties) {
      // A login held by another kind of the list is refused, while one held by the same kind was
      // silently left alone above. For a TD, a login of another TD changes nothing, but one of a
      // class throws.
      if (RessourceDuGenreParIdentifiant(c.Base, autre, identifiant) == 0) continue;
      Refuser<TResultatBaseModificationImpossible>(&c.Base.Ressource);
    }
  }
  Champ(c.Base.Ressource, &TypeRessource::Identifiant)(numero, identifiant);
}

void ModifierIdentifiantCASDeProfesseur(TServiceCX& c, Cardinal numero, const std::string& identifiant) {
  // Another kind is answered as a lack of rights, before the right itself is looked at.
  if (c.Base.Ressource.Get(numero).Genre != Professeur) Refuser<TResultatBaseDroitsInsuffisants>();
  c.Exiger(TypeDroit::ModificationDeProf);
  if (ProfesseurParIdentifiantCAS(c.Base, identifiant) != 0) return;
  Champ(c.Base.Ressource, &TypeRessource::IdentifiantCAS)(numero, identifiant);
}

template <typename Seule>
auto EffacementEnTableau(TServiceCX& c, const Seule& seule) {
  return [chacune = c.EnTableau(seule)](const TCardinalDynArray& ressources, TypeOptionOperationTableau option) {
    // Erasing is giving an empty text through the ordinary operation, so the same checks apply.
    return chacune(ressources, "", option);
  };
}

// --- Headcounts

void RecompterLesGroupesDe(TBaseXiCX& base, Cardinal composante) {
  for (const Cardinal groupe : ListeGroupesDeLaRessource(base, composante)) {
    MettreAJourEffectifCalculeGroupe(base, groupe);
  }
}

// Sets the headcount that is typed in, EffectifSaisi, as opposed to the counted one in
// EffectifCalcule.
void SaisirEffectif(TServiceCX& c, Cardinal numero, Cardinal effectif) {
  TXiRessource& ressources = c.Base.Ressource;
  const TypeGenreRessource genre = VerifierModifiableDuGenre(ressources, numero, {Groupe, Classe, TD, Option, Salle});
  ExigerDroitDuGenre(c, Geste::Modification, genre);
  ExigerRessourceNonProtegee(c, numero);
  const Cardinal groupeDeSalles = genre == Salle ? TRequetesSalles::NumeroGroupeDeSalles(c.Base, numero) : 0;
  // A room may not go below the figure typed for its group of rooms: with 30 on the group, 25 is
  // refused and 30 accepted. A room outside any group has no such limit.
  if (groupeDeSalles != 0 && effectif < ressources.Get(groupeDeSalles).EffectifSaisi) {
    Refuser<TResultatBaseModificationElementImpossible>();
  }
  Champ(ressources, &TypeRessource::EffectifSaisi)(numero, effectif);
  // Groups add up their components, so those that contain this resource are counted again, after
  // the new figure is written.
  if (kClassesEtParties.Contient(genre)) RecompterLesGroupesDe(c.Base, numero);
}

void CalculerEffectif(TBaseXiCX& base, Cardinal numero) {
  const TypeGenreRessource genre = VerifierModifiableDuGenre(base.Ressource, numero, {Groupe, Classe, TD, Option});
  // A group has no students counted directly: its figure is the sum over its components.
  if (genre == Groupe) return MettreAJourEffectifCalculeGroupe(base, numero);
  const Cardinal eleves = base.RelationRessourceEleve.FIndexParGenreRessourceEtEleve.Compter(genre, numero);
  base.Ressource.Modifier(numero, [&](TypeRessource& ressource) { ressource.EffectifCalcule = eleves; });
  // Must follow the writing of EffectifCalcule, since the groups read their components again.
  RecompterLesGroupesDe(base, numero);
}

// --- Weeks

// Its curricula were given for the periods of the former one.
void ChangerDeCalendrier(TServiceCX& c, Cardinal numero, Cardinal calendrier) {
  TBaseXiCX& base = c.Base;
  base.Calendrier.VerifierReference(calendrier, true);
  // A lack of rights is reported here as an impossible modification, unlike in the other
  // operations.
  if (!ALeDroitDuGenre(c, Geste::Modification, VerifierModifiableDuGenre(base.Ressource, numero, kClassesEtParties))) {
    Refuser<TResultatBaseModificationImpossible>(&base.Ressource);
  }
  if (calendrier == 0) calendrier = base.Calendrier.NumeroDuCalendrierParDefaut();
  // Compared after 0 has become the default calendar. If the default is 5 and the resource has 5,
  // asking for 0 stops here and its curricula are kept.
  if (calendrier == base.Ressource.Get(numero).NumeroCalendrier) return;
  base.Ressource.Modifier(numero, [&](TypeRessource& ressource) { ressource.NumeroCalendrier = calendrier; });
  c.Acceder<IServiceRessourceCursus>().EnleverTousLesCursusDeLaRessource(numero, kAnnulerSiErreur);
}

void NoterSemainesModifiees(TXiRessource& ressources, Cardinal numero, bool ajout, TypeDomaine semaines) {
  VerifierModifiable(ressources, numero);
  const TypeDomaine notees = ressources.Get(numero).DomaineModifie;
  // Adds weeks to those noted or takes them away. With 3 and 4 noted and 4 and 5 given, adding
  // leaves 3, 4, 5 and taking away leaves 3.
  Champ(ressources, &TypeRessource::DomaineModifie)(numero, ajout ? notees | semaines : notees - semaines);
}

}  // namespace

void MettreAJourEffectifCalculeGroupe(TBaseXiCX& base, Cardinal groupe) {
  // Lets callers pass a resource of any kind without testing it first.
  if (base.Ressource.Get(groupe).Genre != Groupe) return;
  Cardinal effectif = 0;
  for (const Cardinal composante : TGroupe::ListeComposantesDeGroupeNumero(base, groupe)) {
    // Components of 24 and 12 give 36; a group without components gets 0.
    effectif += EffectifRessource(base, composante);
  }
  Champ(base.Ressource, &TypeRessource::EffectifCalcule)(groupe, effectif);
}

void DefinirProprietesDesRessources(IServiceRessource& s, TServiceCX& c) {
  using R = TypeRessource;
  // std::ref is needed because bind_front would otherwise store a copy of c. The context must
  // therefore outlive s.
  s.Modifier = std::bind_front(ModifierToutLArticle, std::ref(c));
  s.ModifierNom = Renommage(c, &R::Nom);
  s.ModifierNomTableau = RenommageEnTableau(c, s.ModifierNom);
  s.ModifierCode = Renommage(c, &R::Code);
  s.ModifierCodeTableau = RenommageEnTableau(c, s.ModifierCode);

  s.ModifierMaxHeuresJour = LimiteHoraire(c, &R::MaxHeuresJour);
  s.ModifierMHJDuTableau = c.EnTableau(s.ModifierMaxHeuresJour);
  s.ModifierMaxHeuresHebdo = LimiteHoraire(c, &R::MaxHeuresHebdo);
  s.ModifierMHHDuTableau = c.EnTableau(s.ModifierMaxHeuresHebdo);

  s.ModifierEffectifSaisi = std::bind_front(SaisirEffectif, std::ref(c));
  s.ModifierEffectifDuTableau = c.EnTableau(s.ModifierEffectifSaisi);
  s.MettreAJourEffectifCalcule = std::bind_front(CalculerEffectif, std::ref(c.Base));

  s.ModifierCalendrier = std::bind_front(ChangerDeCalendrier, std::ref(c));
  s.ModifierCalendrierDuTableau = c.EnTableau(s.ModifierCalendrier);
  s.MettreAJourDomaineModifie = std::bind_front(NoterSemainesModifiees, std::ref(c.Base.Ressource));

  s.ModifierPublication = ChampDeRessource(c, &R::EstPublie);
  s.ModifierPublicationTableau = c.EnTableau(s.ModifierPublication);
  s.ModifierProprio = ChampDeRessource(c, &R::Proprietaire);
  s.ModifierProprioTableau = c.EnTableau(s.ModifierProprio);
  s.ModifierAccesLimite = [&](Cardinal numero, TypeProtectionAcces protection, Cardinal proprietaire) {
    // The owner goes first because its operation checks that the resource can be modified and that
    // the user has the right. The protection below is written with no such check of its own, so
    // the order must stay.
    s.ModifierProprio(numero, proprietaire);
    Champ(c.Base.Ressource, &R::Protection)(numero, protection);
  };
  s.ModifierAccesLimiteTableau = c.EnTableau(s.ModifierAccesLimite);

  s.ModifierIdentifiant = std::bind_front(ModifierIdentifiantDeRessource, std::ref(c));
  s.EffacerIdentifiantTableau = EffacementEnTableau(c, s.ModifierIdentifiant);
  s.ModifierIdentifiantCAS = std::bind_front(ModifierIdentifiantCASDeProfesseur, std::ref(c));
  s.EffacerIdentifiantCASTableau = EffacementEnTableau(c, s.ModifierIdentifiantCAS);
}
