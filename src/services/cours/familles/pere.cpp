// A father follows his sons.

#include <tuple>

#include "domaine/cours/ponderation.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/parametres/temps.h"
#include "plateforme/textes.h"
#include "regles/affichage/textes.h"
#include "regles/cours/modification.h"
#include "services/cours/familles/familles.h"

namespace {

auto ChampsDeFamille(const TypeCours& r) {
  return std::tie(r.ParenteCours, r.Compactabilite, r.Etat, r.Place, r.RaisonEchec, r.Familles, r.DomaineCours,
                  r.DomainePotentiel, r.NombreSemaines, r.CoursMobile, r.Fractionnement, r.Duree, r.NumeroMatiere,
                  r.NumeroTypologie, r.NumeroPonderation, r.NumeroPonderationT2, r.NumeroSite, r.Protection,
                  r.Proprietaire, r.EffectifCours, r.AppelOblig);
}

void CumulerPlacementsDesFils(const TBaseXiCX& base, TypeCours& pere, const TCardinalDynArray& tous) {
  pere.Etat = TypeEtatCours::NonPlacable;
  pere.Place = base.ParametresTemps->NONPLACE;
  pere.DomaineCours = pere.DomainePotentiel = {};
  pere.NombreSemaines = 0;
  for (const Cardinal numero : tous) {
    const TypeCours& fils = base.Cours.Get(numero);
    pere.Etat = EtatCoursLePlusFort(pere.Etat, fils.Etat);
    pere.DomaineCours |= fils.DomaineCours;
    pere.DomainePotentiel |= fils.DomainePotentiel;
    pere.NombreSemaines += fils.NombreSemaines;
  }
}

void GarderLePremier(const auto& index, Cardinal& retenu, Cardinal autre) {
  if (autre != retenu && index.RangDuNumero(autre) < index.RangDuNumero(retenu)) retenu = autre;
}

void CumulerProprietesDesFils(const TBaseXiCX& base, TypeCours& pere, const TCardinalDynArray& tous) {
  const TypeCours& aine = base.Cours.Get(tous.front());
  pere.Duree = aine.Duree;
  pere.Protection = aine.Protection, pere.Proprietaire = aine.Proprietaire;
  pere.NumeroTypologie = aine.NumeroTypologie;
  pere.NumeroPonderation = aine.NumeroPonderation, pere.NumeroPonderationT2 = aine.NumeroPonderationT2;
  pere.AppelOblig = false;
  for (const Cardinal numero : tous) {
    VerifierContexte(base.Cours.EstFils(numero));
    const TypeCours& fils = base.Cours.Get(numero);
    GarderLePremier(base.TypologieCours.FIndexParNom, pere.NumeroTypologie, fils.NumeroTypologie);
    GarderLePremier(base.Ponderation.FIndexParValeur, pere.NumeroPonderation, fils.NumeroPonderation);
    GarderLePremier(base.Ponderation.FIndexParValeur, pere.NumeroPonderationT2, fils.NumeroPonderationT2);
    pere.EffectifCours = std::max(pere.EffectifCours, fils.EffectifCours);
    pere.AppelOblig |= fils.AppelOblig;
    if (fils.Etat == TypeEtatCours::EnEchec && pere.RaisonEchec == TypeRaisonEchec::Indetermine) {
      pere.RaisonEchec = fils.RaisonEchec;
    }
  }
}

// That of the first son, as the last one who has it spells it.
std::string MemoDesFils(const TBaseXiCX& base, const TCardinalDynArray& tous) {
  std::string_view memo = StrMemoCoursNumero(base, tous.front());
  for (const Cardinal fils : tous) {
    if (const std::string_view sien = StrMemoCoursNumero(base, fils); ComparerTextes(sien, memo) == 0) memo = sien;
  }
  return std::string(memo);
}

}  // namespace

void EcrireCours(TServiceCX& c, Cardinal numero, const TypeCours& cours) {
  if (ChampsDeFamille(cours) != ChampsDeFamille(c.Base.Cours.Get(numero))) c.Base.Cours.ModifierCS(numero, cours);
}

void CreerRelationParenteCours(TServiceCX& c, Cardinal pere, Cardinal fils) {
  c.Base.RelationParenteCours.Creer(
      [&](TypeRelationParenteCours& lien) { lien.NumeroCoursPere = pere, lien.NumeroCoursFils = fils; });
}

void ReconstituerCoursPere(TServiceCX& c, Cardinal pere) {
  VerifierContexte(c.Base.Cours.Get(pere).EstPere());
  const TCardinalDynArray fils = c.Base.RelationParenteCours.ListeFils(pere);
  if (!fils.empty()) ModifierMemoCours(c, pere, MemoDesFils(c.Base, fils));
  ChangerCours(c, pere, [&](TypeCours& article) {
    CumulerPlacementsDesFils(c.Base, article, fils);
    if (!fils.empty()) CumulerProprietesDesFils(c.Base, article, fils);
  });
}

void RecalculerDomainesDuPere(TServiceCX& c, Cardinal pere) {
  ChangerCours(c, pere, [&](TypeCours& article) {
    CumulerPlacementsDesFils(c.Base, article, c.Base.RelationParenteCours.ListeFils(pere));
  });
  MAJRelationsCoursPourPere(c, pere);
}

void RecalculerEtatPere(TServiceCX& c, Cardinal fils) {
  const Cardinal pere = c.Base.RelationParenteCours.NumeroDuPere(fils);
  if (pere == 0) return;
  TypeEtatCours etat = TypeEtatCours::NonPlacable;
  for (const Cardinal frere : c.Base.RelationParenteCours.ListeFils(pere)) {
    etat = EtatCoursLePlusFort(etat, c.Base.Cours.Get(frere).Etat);
  }
  ChangerCours(c, pere, [&](TypeCours& article) { article.Etat = etat; });
}

void MettreAJourDomainesPotentielsDesFilsMobiles(TServiceCX& c, Cardinal cours) {
  const TypeCours* article = CoursPere(c.Base, cours);
  if (!article || !article->CoursMobile) return;
  const Cardinal pere = TRequetesCours::NumeroPere(c.Base, cours);
  TypeDomaine offertes = article->DomainePotentiel;
  if (!c.Base.Cours.EstCumulable(pere)) offertes -= DomainePlaceDesFilsDeCoursNumero(c.Base, pere);
  for (const Cardinal fils : c.Base.RelationParenteCours.ListeFils(pere)) {
    const TypeCours& avant = c.Base.Cours.Get(fils);
    const TypeDomaine potentielles = offertes | avant.DomaineCours;
    if (potentielles == avant.DomainePotentiel) continue;
    c.Base.Cours.Modifier(fils, [&](TypeCours& r) { r.DomainePotentiel = potentielles; });
    ReparerGroupesDuCours(c, fils);  // a group is judged within the potential weeks
  }
}

void MettreAJourCompactabiliteFils(TServiceCX& c, Cardinal cours) {
  if (!CoursPere(c.Base, cours)) return;
  const Cardinal pere = TRequetesCours::NumeroPere(c.Base, cours);
  TypeEnsembleCompactabilite differences = DifferencesEntreFils(c.Base, pere);
  differences.Enlever(TypeGenreCompactabilite::NonIdentique);
  TCardinalDynArray famille = c.Base.RelationParenteCours.ListeFils(pere);
  famille.push_back(pere);
  for (const Cardinal membre : famille) ChangerCours(c, membre, [&](TypeCours& r) { r.Compactabilite = differences; });
}
