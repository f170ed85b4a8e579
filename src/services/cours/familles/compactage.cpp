#include <fmt/format.h>

#include "domaine/cours/relation_parente_cours.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"
#include "regles/cours/modification.h"
#include "services/cours/familles/familles.h"
#include "services/cours/familles/relations.h"

namespace {

void AbsorberFils(TServiceCX& c, Cardinal garde, Cardinal absorbe) {
  VerifierContexte(c.Base.Cours.EstFils(absorbe));
  CopierCursusDuCours(c, absorbe, garde);
  TransfererAppels(c, absorbe, garde, TypeDomaine::Complet());
  TransfererDemande(c, absorbe, garde);
  DetruireCours(c, absorbe);
}

void ReunirSeances(TypeCours& garde, const TypeCours& absorbe) {
  using enum TypeEtatCours;
  garde.DomaineCours |= absorbe.DomaineCours;
  garde.DomainePotentiel |= absorbe.DomainePotentiel;
  garde.NombreSemaines += absorbe.NombreSemaines;
  garde.EffectifCours = std::max(garde.EffectifCours, absorbe.EffectifCours);
  garde.AppelOblig |= absorbe.AppelOblig;
  if (absorbe.Etat == Impose || absorbe.Etat == EnEchec) garde.Etat = absorbe.Etat;
  if (garde.Etat == EnEchec && garde.RaisonEchec == TypeRaisonEchec::Indetermine) {
    garde.RaisonEchec = absorbe.RaisonEchec;
  }
}

// False when they differ.
bool FusionnerCours(TServiceCX& c, Cardinal garde, Cardinal absorbe) {
  if (!ComparerCours(c.Base, garde, absorbe).EstVide()) return false;
  ChangerCours(c, garde, [&](TypeCours& cours) { ReunirSeances(cours, c.Base.Cours.Get(absorbe)); });
  EcrirePresences(c, garde, PresencesReunies(c.Base, {garde, absorbe}));
  AbsorberFils(c, garde, absorbe);
  return true;
}

// Those that it takes in leave the list.
void AbsorberLesSemblables(TServiceCX& c, Cardinal garde, TCardinalDynArray& freres, Correspondances& correspondances) {
  std::erase_if(freres, [&](Cardinal frere) {
    if (!FusionnerCours(c, garde, frere)) return false;
    correspondances[garde] = correspondances[frere] = garde;
    return true;
  });
}

void FusionnerLesFils(TServiceCX& c, Cardinal cours, Correspondances& correspondances) {
  TCardinalDynArray freres = TRequetesCours::ListeFreres(c.Base, cours);
  if (c.Base.Cours.EstFils(cours)) return AbsorberLesSemblables(c, cours, freres, correspondances);
  while (freres.size() > 1) {
    const Cardinal garde = freres.front();
    freres.erase(freres.begin());
    AbsorberLesSemblables(c, garde, freres, correspondances);
  }
}

// The father agrees with this son.
void RendreSimple(TServiceCX& c, Cardinal pere, Cardinal fils) {
  const TypeCours unique = c.Base.Cours.Get(fils);
  AbsorberFils(c, pere, fils);
  ChangerCours(c, pere, [&](TypeCours& cours) {
    cours.ParenteCours = TypeParenteCours::CoursSimple;
    cours.Compactabilite = {};
    cours.NumeroMatiere = unique.NumeroMatiere;
    cours.NumeroSite = unique.NumeroSite;
    cours.Place = unique.Place;
  });
}

Cardinal CompacterFamille(TServiceCX& c, Cardinal cours, Correspondances& correspondances) {
  const Cardinal pere = TRequetesCours::NumeroPere(c.Base, cours);
  FusionnerLesFils(c, cours, correspondances);
  AccorderLaFamille(c, pere);
  const TCardinalDynArray fils = c.Base.RelationParenteCours.ListeFils(pere);
  if (fils.size() != 1) return cours;
  RendreSimple(c, pere, fils.front());
  correspondances[fils.front()] = pere;
  for (auto& [ancien, nouveau] : correspondances) nouveau = pere;
  return pere;
}

}  // namespace

std::exception_ptr CloreFamille(TServiceCX& c, Cardinal cours, const std::function<void()>& etape) {
  const Cardinal ident = c.Base.Cours.Get(cours).Ident;
  try {
    c.Transaction(etape);
  } catch (const EExceptionArretServeurNecessaire&) {
    throw;
  } catch (const std::exception& exception) {
    c.NetBase.Journaliser(fmt::format("Le cours {} et ses parties ne s'accordent pas : réparez la base", ident),
                          TexteComplet(exception));
    return std::current_exception();
  }
  return nullptr;
}

Cardinal CompacterCours(TServiceCX& c, Cardinal cours, Correspondances* correspondances) {
  Correspondances fusions;
  Cardinal compacte = cours;
  const std::exception_ptr echec = CloreFamille(c, cours, [&] {
    if (EstEnPlacementCours(c)) return AccorderLaFamille(c, cours);
    if (CoursPere(c.Base, cours)) compacte = CompacterFamille(c, cours, fusions);
  });
  if (echec) std::rethrow_exception(echec);
  if (correspondances) *correspondances = std::move(fusions);
  return compacte;
}

TCardinalDynArray TraitementCompacterCoursTableau(TServiceCX& c, const TCardinalDynArray& cours,
                                                  TCardinalDynArray suivis) {
  if (EstEnPlacementCours(c)) return suivis;
  Correspondances absorbes;  // no course is created meanwhile: a number that is freed stays free
  for (const Cardinal numero : cours) {
    Correspondances fusions;
    if (!CoursPere(c.Base, numero) || CloreFamille(c, numero, [&] { CompacterFamille(c, numero, fusions); })) continue;
    std::erase_if(fusions, [](const auto& fusion) { return fusion.first == fusion.second; });
    absorbes.merge(fusions);
  }
  for (Cardinal& numero : suivis) {
    for (auto suite = absorbes.find(numero); suite != absorbes.end(); suite = absorbes.find(numero)) {
      numero = suite->second;
    }
  }
  return suivis;
}
