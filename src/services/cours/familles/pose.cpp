#include "domaine/cours/relation_parente_cours.h"
#include "domaine/parametres/temps.h"
#include "placement/evaluation/evaluateur.h"
#include "regles/numeros.h"
#include "services/cours/familles/familles.h"
#include "types/semaines/methodes_domaine.h"

namespace {

constexpr std::uint8_t kFamilleDesDeplaces = 1 << 5;

// One placement. It compacts nothing: that is for whoever made it, once it has succeeded.
class TPlacementCours {
 public:
  TPlacementCours(TServiceCX& service, const DemandeDePose& demande)
      : c(service),
        FBase(service.Base),
        FDemande(demande),
        FAutoriserDeposeCoursVerrouilles(service.ModePlacementManuel &&
                                         !demande.EtatsVerrouilles.Contient(TypeEtatCours::Impose)) {}

  TypeResultatPose PoserCoursSimpleOuFils(Cardinal cours, TypeEtatCours etat, TypeDomaine domaine);
  TypeResultatPose PoserCoursPere(Cardinal pere);

  TCardinalDynArray FCoursDeposes;  // the fathers of those that stood in the way

 private:
  // The weeks that a course will take, and those of its sessions that go there.
  struct Mouvement {
    TypeDomaine Vers, Depuis;
  };

  Mouvement MouvementVers(const TypeCours& cours, TypeDomaine domaine) const;
  IResultat PoserLesFils(Cardinal pere, bool& pose);
  bool TientALaPlace(Cardinal cours) const;
  bool DeposerGenants(Cardinal cours, TypeDomaine domaine);
  bool PeutDeposer(Cardinal cours) const {
    return FAutoriserDeposeCoursVerrouilles || !FBase.Cours.EstVerrouille(cours);
  }
  TypeResultatPose Deplacer(Cardinal cours, TypeEtatCours etat, const Mouvement& mouvement);
  void Ecrire(Cardinal cours, TypeEtatCours etat, TypeDomaine semaines);

  TServiceCX& c;
  const TBaseXiCX& FBase;
  const DemandeDePose& FDemande;
  const bool FAutoriserDeposeCoursVerrouilles;
};

// A placed mobile course moves sessions from other weeks into those that it lacks, as far as it has some to move.
TPlacementCours::Mouvement TPlacementCours::MouvementVers(const TypeCours& cours, TypeDomaine domaine) const {
  domaine = TMethodesDomaine::PremieresSemaines(domaine & cours.DomainePotentiel, cours.NombreSemaines);
  if (!cours.CoursMobile || !cours.EstPlace()) return {domaine, domaine};
  const TypeDomaine ouvertes =
      c.ModePlacementManuel ? FDemande.DomaineTraitement : ~FBase.ParametresTemps->DomaineVerrouillage;
  const TypeDomaine gardees = domaine & cours.DomaineCours, manquantes = domaine - cours.DomaineCours;
  const TypeDomaine quittees =
      TMethodesDomaine::PremieresSemaines((cours.DomaineCours - domaine) & ouvertes, manquantes.NombreSemaines());
  return {gardees | TMethodesDomaine::PremieresSemaines(manquantes, quittees.NombreSemaines()), gardees | quittees};
}

bool TPlacementCours::TientALaPlace(Cardinal cours) const {
  const TContexteMaster master(FBase, TypeDomaine::Complet());
  return GrilleContient(master.GrilleDesDebuts(FBase.Cours.Get(cours).Duree), master.PlaceEnCoord(FDemande.Place));
}

// All of them, or none.
bool TPlacementCours::DeposerGenants(Cardinal cours, TypeDomaine domaine) {
  const TypeNumerosEtDomaines genants = TEvaluateurCours::GetGenantsDirects(FBase, cours, domaine, FDemande.Place);
  const auto cede = [&](const TypeNumeroEtDomaine& genant) {
    return FDemande.DeposerGenants && genant.Numero != cours && PeutDeposer(genant.Numero);
  };
  if (!std::ranges::all_of(genants, cede)) return false;
  for (const TypeNumeroEtDomaine& genant : genants) {
    FCoursDeposes.push_back(TRequetesCours::NumeroPere(FBase, genant.Numero));
    MarquerDomaineModifieDesRessourcesDuCoursNumero(c, genant.Numero, genant.Domaine);
    PoserCoursSimpleOuFils(genant.Numero, TypeEtatCours::APoser, genant.Domaine);
  }
  return true;
}

void TPlacementCours::Ecrire(Cardinal numero, TypeEtatCours etat, TypeDomaine semaines) {
  ChangerCours(c, numero, [&](TypeCours& cours) {
    cours.Etat = etat;
    cours.Place = cours.EstPlace() ? FDemande.Place : FBase.ParametresTemps->NONPLACE;
    cours.RaisonEchec = TypeRaisonEchec::Indetermine;
    const bool deplace = cours.AnciennePlace != cours.Place || (cours.EstPlace() && semaines != cours.DomaineCours);
    cours.Familles = deplace ? cours.Familles | kFamilleDesDeplaces : cours.Familles & ~kFamilleDesDeplaces;
    if (cours.CoursMobile) cours.DomaineCours = cours.EstPlace() ? semaines : TypeDomaine();
  });
  // Sessions that wait may come back to their weeks, and be called there already.
  if (kEtatsPlaces.Contient(etat)) SupprimerAppels(c, numero, ~FBase.Cours.Get(numero).DomaineCours);
  AccorderLaFamille(c, numero);
}

TypeResultatPose TPlacementCours::Deplacer(Cardinal cours, TypeEtatCours etat, const Mouvement& mouvement) {
  TypeResultatPose resultat{.NumCours = cours, .NumCoursPose = cours, .Pose = true};
  if (const auto fraction = FractionnerCours(c, cours, mouvement.Depuis, mouvement.Depuis.NombreSemaines())) {
    resultat.NumCoursPose = resultat.NumCoursDansFraction = fraction->Dans;
    resultat.NumCoursHorsFraction = fraction->Hors;
    resultat.NumCours = TRequetesCours::NumeroPere(FBase, fraction->Dans);
  }
  Ecrire(resultat.NumCoursPose, etat, mouvement.Vers);
  return resultat;
}

TypeResultatPose TPlacementCours::PoserCoursSimpleOuFils(Cardinal numero, TypeEtatCours etat, TypeDomaine domaine) {
  const TypeCours& cours = FBase.Cours.Get(numero);
  TypeResultatPose surPlace{.NumCours = numero, .NumCoursPose = numero};
  if (kEtatsPlaces.Contient(etat)) {
    const Mouvement mouvement = MouvementVers(cours, domaine);
    const bool possible = !mouvement.Vers.EstVide() && TientALaPlace(numero) && DeposerGenants(numero, mouvement.Vers);
    if (!possible) return surPlace;
    // Weeks in which it stands there already need no course of their own.
    const bool yEstDeja = cours.Etat == etat && cours.Place == FDemande.Place && mouvement.Vers == mouvement.Depuis;
    return Deplacer(numero, etat, yEstDeja ? Mouvement{cours.DomaineCours, cours.DomaineCours} : mouvement);
  }
  if (cours.EstPlace()) {
    domaine &= cours.DomaineCours;
    return domaine.EstVide() ? surPlace : Deplacer(numero, etat, {domaine, domaine});
  }
  surPlace.Pose = cours.Etat != etat;
  if (surPlace.Pose) Ecrire(numero, etat, cours.DomaineCours);
  return surPlace;
}

// An error when they have left their places and none was given the new one.
IResultat TPlacementCours::PoserLesFils(Cardinal pere, bool& pose) {
  bool deposes = false;
  for (const Cardinal fils : FBase.RelationParenteCours.ListeFils(pere)) {
    if (!FBase.Cours.EstPlace(fils) || !PeutDeposer(fils)) continue;
    deposes |= PoserCoursSimpleOuFils(fils, TypeEtatCours::APoser, FDemande.DomaineTraitement).Pose;
  }
  TypeDomaine restantes = FDemande.DomaineChoisi;  // for mobile sons
  for (const Cardinal numero : TRequetesCours::ListeFils(FBase, pere, kEtatsNonPlaces, FDemande.DomaineChoisi)) {
    const TypeCours& fils = FBase.Cours.Get(numero);
    TypeDomaine semaines = FDemande.DomaineChoisi;
    if (fils.CoursMobile) {
      if (restantes.EstVide()) break;
      semaines = TMethodesDomaine::PremieresSemaines(restantes & fils.DomainePotentiel, fils.NombreSemaines);
      restantes -= semaines;
    }
    pose |= PoserCoursSimpleOuFils(numero, FDemande.Etat, semaines).Pose;
  }
  if (!kEtatsPlaces.Contient(FDemande.Etat)) pose |= deposes;
  return deposes && !pose ? std::make_shared<TResultatBaseModificationElementImpossible>() : nullptr;
}

TypeResultatPose TPlacementCours::PoserCoursPere(Cardinal pere) {
  TypeResultatPose resultat{.NumCoursPose = pere};
  const auto deborde = [&](Cardinal fils) {
    return !(FBase.Cours.Get(fils).DomainePotentiel & FDemande.DomaineChoisi).EstVide() && !TientALaPlace(fils);
  };
  if (!kEtatsPlaces.Contient(FDemande.Etat) || std::ranges::none_of(FilsOuCoursSeul(FBase, pere), deborde)) {
    c.Transaction([&] { return PoserLesFils(pere, resultat.Pose); });
  }
  return resultat;
}

}  // namespace

TypeResultatPose PoserCours(TServiceCX& c, Cardinal cours, const DemandeDePose& demande) {
  TPlacementCours placement(c, demande);
  TypeResultatPose resultat = c.Base.Cours.Get(cours).EstPere()
                                  ? placement.PoserCoursPere(cours)
                                  : placement.PoserCoursSimpleOuFils(cours, demande.Etat, demande.DomaineChoisi);
  TCardinalDynArray touches = TriesSansDoublon(std::move(placement.FCoursDeposes));
  touches.push_back(resultat.NumCoursPose);
  resultat.NumCoursPose = TraitementCompacterCoursTableau(c, touches).back();
  return resultat;
}
