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

void GarderLePremier(const auto& index, Cardinal& retenu, Cardinal autre) {
  if (autre != retenu && index.RangDuNumero(autre) < index.RangDuNumero(retenu)) retenu = autre;
}

void CumulerProprietesDesFils(const TBaseXiCX& base, TypeCours& pere, const TCardinalDynArray& tous) {
  const TypeCours& aine = base.Cours.Get(tous.front());
  pere.Duree = aine.Duree;
  pere.Protection = aine.Protection;
  pere.Proprietaire = aine.Proprietaire;
  pere.NumeroTypologie = aine.NumeroTypologie;
  pere.NumeroPonderation = aine.NumeroPonderation;
  pere.NumeroPonderationT2 = aine.NumeroPonderationT2;
  pere.AppelOblig = false;
  for (const Cardinal numero : tous) {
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

std::vector<const TypeCours*> Articles(const TBaseXiCX& base, const TCardinalDynArray& cours) {
  std::vector<const TypeCours*> articles;
  for (const Cardinal numero : cours) articles.push_back(&base.Cours.Get(numero));
  return articles;
}

void PartagerLesSemaines(TServiceCX& c, Cardinal pere, const TCardinalDynArray& tous) {
  const TypeCours& article = c.Base.Cours.Get(pere);
  if (!article.CoursMobile) return;
  const TypeDomaine placees = DomainePlaceDesFilsDeCoursNumero(c.Base, pere);
  for (const Cardinal fils : tous) {
    const TypeDomaine ouvertes = SemainesOuvertesAuFils(article, placees, c.Base.Cours.Get(fils));
    if (ouvertes == c.Base.Cours.Get(fils).DomainePotentiel) continue;
    c.Base.Cours.Modifier(fils, [&](TypeCours& r) { r.DomainePotentiel = ouvertes; });
  }
}

}  // namespace

void EcrireCours(TServiceCX& c, Cardinal numero, const TypeCours& cours) {
  if (ChampsDeFamille(cours) == ChampsDeFamille(c.Base.Cours.Get(numero))) return;
  c.Base.Cours.ModifierCS(numero, cours);
  FaireSuivreLaDemande(c, numero);
}

void CreerRelationParenteCours(TServiceCX& c, Cardinal pere, Cardinal fils) {
  c.Base.RelationParenteCours.Creer([&](TypeRelationParenteCours& lien) {
    lien.NumeroCoursPere = pere;
    lien.NumeroCoursFils = fils;
  });
}

void AccorderLaFamille(TServiceCX& c, Cardinal cours) {
  const TBaseXiCX& base = c.Base;
  if (!CoursPere(base, cours)) return;
  const Cardinal pere = TRequetesCours::NumeroPere(base, cours);
  const TCardinalDynArray fils = base.RelationParenteCours.ListeFils(pere);
  VerifierContexte(std::ranges::all_of(fils, [&](Cardinal un) { return base.Cours.EstFils(un); }));

  PartagerLesSemaines(c, pere, fils);
  MAJRelationsCoursPourPere(c, pere);
  if (!fils.empty()) ModifierMemoCours(c, pere, MemoDesFils(base, fils));
  const TypeEnsembleCompactabilite differences =
      DifferencesEntreFils(base, pere) - TypeEnsembleCompactabilite{TypeGenreCompactabilite::NonIdentique};
  for (const Cardinal un : fils) ChangerCours(c, un, [&](TypeCours& r) { r.Compactabilite = differences; });
  ChangerCours(c, pere, [&](TypeCours& article) {
    ReprendreSemainesEtEtatDesFils(base, article, Articles(base, fils));
    if (!fils.empty()) CumulerProprietesDesFils(base, article, fils);
    article.Compactabilite = differences;
  });
}
