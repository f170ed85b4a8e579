#include "domaine/cours/cours.h"

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/memo_cours.h"
#include "domaine/cours/ponderation.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/parametres/temps.h"
#include "types/temps/dates.h"

namespace {

Declare<TypeCours> DeclareCours() {
  using R = TypeCours;
  return Declare<R>("TXiCours", "COURS")
      .champ("Ident", &R::Ident)
      .champ("ParenteCours", &R::ParenteCours)
      .champ("Etat", &R::Etat)
      .champ("DomaineCours", &R::DomaineCours)
      .champ("DomainePotentiel", &R::DomainePotentiel)
      .champ("CoursMobile", &R::CoursMobile)
      .champ("Compactabilite", &R::Compactabilite)
      .champ("Fractionnement", &R::Fractionnement)
      .champ("Place", &R::Place)
      .champ("Duree", &R::Duree)
      .champ("NombreSemaines", &R::NombreSemaines)
      .ref("NumeroMatiere", &R::NumeroMatiere, "TXiMatiere", Nul::Interdit, kParDefaut)
      .ref("NumeroPonderation", &R::NumeroPonderation, "TXiPonderation", Nul::Interdit, kParDefaut)
      .ref("NumeroPonderationT2", &R::NumeroPonderationT2, "TXiPonderation", Nul::Interdit, kParDefaut)
      .ref("NumeroTypologie", &R::NumeroTypologie, "TXiTypologieCours", Nul::Interdit, kInconnuParDefaut)
      .ref("NumeroRegroupement", &R::NumeroRegroupement, "TXiRegroupementCours", Nul::Autorise, kMuette)
      .vide(1)  // the reason of a failure, which belongs to each server
      .champ("Couleur", &R::Couleur)
      .champ("Protection", &R::Protection)
      .ref("Proprietaire", &R::Proprietaire, "TXiCopieUtilisateur", Nul::Autorise, kMuette)
      .ref("NumeroMemo", &R::NumeroMemo, "TXiMemoCours", Nul::Autorise)
      .champ("EffectifCours", &R::EffectifCours)
      .ref("DernierModifiant", &R::DernierModifiant, "TXiCopieUtilisateur", Nul::Autorise, kMuette)
      .champ("DateModif", &R::DateModif)
      .champ("DerniereModif", &R::DerniereModif)
      .ref("NumeroSite", &R::NumeroSite, "TXiSite", Nul::Autorise)
      .champ("StatusExportationVespalis", &R::StatusExportationVespalis)
      .champ("RespecterPauses", &R::RespecterPauses)
      .champ("AppelOblig", &R::AppelOblig)

      .ref("NumeroCoursCopie", &R::NumeroCoursCopie, "TXiCours", Nul::Autorise)
      .enMemoire()
      .ref("NumeroRessourceEchec", &R::NumeroRessourceEchec, "TXiRessource", Nul::Autorise)
      .enMemoire()
      .champ("DansDomaine", &R::DansDomaine)
      .enMemoire()
      .champ("EstExtrait", &R::EstExtrait)
      .enMemoire()
      .champ("EstVisualisable", &R::EstVisualisable)
      .enMemoire()
      .champ("ValeurTri1BlocPere", &R::ValeurTri1BlocPere)
      .enMemoire()
      .champ("ValeurTri2BlocPere", &R::ValeurTri2BlocPere)
      .enMemoire()
      .champ("ValeurTri3BlocPere", &R::ValeurTri3BlocPere)
      .enMemoire()
      .champ("ValeurTri1", &R::ValeurTri1)
      .enMemoire()
      .champ("ValeurTri2", &R::ValeurTri2)
      .enMemoire()
      .fichier(".CRS");
}

// The oldest bases knew a sixth state, 5: placed for good.
void LireAncienEtat(TypeCours& cours, std::string_view octets, ContexteLecture&) {
  const auto etat = static_cast<std::uint8_t>(octets.front());
  if (etat <= 4) cours.Etat = static_cast<TypeEtatCours>(etat);
  if (etat == 5) cours.Etat = TypeEtatCours::Pose;
}

void LireAncienneModif(TypeCours& cours, std::string_view octets, ContexteLecture&) {
  cours.DerniereModif = TOperationUtilisateur::Convertir(Lecteur(octets).Read<Cardinal>());
}

// A memo that is gone is no error there.
auto LireAncienMemo(const TXiMemoCours& memos) {
  return [&memos](TypeCours& cours, std::string_view octets, ContexteLecture&) {
    cours.NumeroMemo = memos.IdentEnNumero(Lecteur(octets).Read<Cardinal>());
  };
}

}  // namespace

TXiCours::TXiCours(TBaseXiCX& base)
    : TXiCX(base, DeclareCours()
                      .avant({6, 0, 99}, {"ParenteCours",
                                          {1, LireAncienEtat},
                                          {"DomaineCours", kSurSeptOctets},
                                          {"DomainePotentiel", kSurSeptOctets},
                                          "CoursMobile",
                                          "Compactabilite",
                                          "Fractionnement",
                                          {"Place", kSurMot},
                                          {"Duree", kSurMot},
                                          {"NombreSemaines", kSurMot},
                                          2,
                                          {"NumeroMatiere", kParPosition},
                                          {"NumeroPonderation", kParPosition},
                                          {"NumeroPonderationT2", kParPosition},
                                          {"NumeroTypologie", kParPosition},
                                          4,
                                          {"NumeroRegroupement", kParPosition},
                                          13,
                                          "Couleur",
                                          1,
                                          "Protection",
                                          {4, base.CopieUtilisateur.ParNom(&R::Proprietaire)},
                                          {4, LireAncienMemo(base.MemoCours)},
                                          "EffectifCours",
                                          {4, base.CopieUtilisateur.ParNom(&R::DernierModifiant)},
                                          "DateModif",
                                          {4, LireAncienneModif},
                                          "NumeroSite"})
                      .avant({7, 0, 99}, {"Ident",
                                          "ParenteCours",
                                          "Etat",
                                          "DomaineCours",
                                          "DomainePotentiel",
                                          "CoursMobile",
                                          "Compactabilite",
                                          "Fractionnement",
                                          "Place",
                                          "Duree",
                                          "NombreSemaines",
                                          "NumeroMatiere",
                                          "NumeroPonderation",
                                          "NumeroPonderationT2",
                                          "NumeroTypologie",
                                          4,
                                          "NumeroRegroupement",
                                          1,
                                          "Couleur",
                                          1,
                                          "Protection",
                                          {36, base.CopieUtilisateur.ParLogin(&R::Proprietaire)},
                                          "NumeroMemo",
                                          "EffectifCours",
                                          {36, base.CopieUtilisateur.ParLogin(&R::DernierModifiant)},
                                          "DateModif",
                                          "DerniereModif",
                                          "NumeroSite",
                                          "StatusExportationVespalis",
                                          "RespecterPauses"})) {}

bool TXiCours::PresenceCoursLocaux() const {
  for (const Cardinal numero : Numeros()) {
    if (Get(numero).Persistance == epLocale) return true;
  }
  return false;
}

bool TXiCours::NotifierDebutOperation(TypeOperationUtilisateur operation) {
  if (FOperationUtilisateur != TO_OperationNulle) return false;
  FOperationUtilisateur = operation;
  FDateOperation = Maintenant();
  FAuteurOperation = FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
  return true;
}

void TXiCours::NotifierFinOperation(bool primaire) {
  if (primaire) FOperationUtilisateur = TO_OperationNulle;
}

void TXiCours::NotifierChangementCoursIndirect(Cardinal numero) {
  if (FOperationUtilisateur == TO_OperationNulle) return;
  R cours = Get(numero);
  Signer(cours);
  if (cours != Get(numero)) ModifierCS(numero, cours);
}

// Each course that an operation changes says who did what, and when. One that is written as it stands is not changed,
// whatever families it shows in. Nothing is read while an operation runs.
void TXiCours::RecopierChamps(R& cours) const {
  if (FOperationUtilisateur == TO_OperationNulle) return;
  if (const R* present = TryGet(IdentEnNumero(cours.Ident))) {
    R inchange = *present;
    inchange.Familles = cours.Familles;
    if (cours == inchange) return;
  }
  Signer(cours);
}

void TXiCours::Signer(R& cours) const {
  cours.DernierModifiant = FAuteurOperation;
  cours.DateModif = FDateOperation;
  cours.DerniereModif = FOperationUtilisateur;
}

void TXiCours::InitialiserArticle(R& cours) const {
  cours = R();
  cours.Place = FBase.ParametresTemps->NONPLACE;
  if (const Cardinal vide = FBase.Matiere.FNumeroArticleVide) cours.NumeroMatiere = vide;
  cours.NumeroPonderation = cours.NumeroPonderationT2 = FBase.Ponderation.FNumeroArticleDefaut;
  cours.NumeroTypologie = FBase.TypologieCours.FNumeroTypologieAucun;
}

void TXiCours::ApresLecture(R& cours, ContexteLecture& contexte) const {
  if (contexte.commande == T_NetCommande::C) cours.EstExtrait = false;
  if (cours.NumeroTypologie == 0 && contexte.version < NumeroVersion{6, 0, 99}) {
    cours.NumeroTypologie = FBase.TypologieCours.FNumeroTypologieAucun;
  }
  if (FBase.ConversionGrille) TraduireCours(cours, *FBase.ConversionGrille);
}

// Every course leaves the old grid unplaced; the conversion keeps where it fits into the new one.
void TXiCours::TraduireCours(R& cours, TConversionGrille& conversion) const {
  TypeInfosPositionCours position{FBase.ParametresTemps->NONPLACE, cours.Etat, cours.DomaineCours};
  cours.Duree = conversion.Duree(cours.Duree);
  if (cours.EstPlace() && cours.Place != conversion.Ancienne().NONPLACE) {
    if (const auto place = conversion.Place(cours.Place, cours.Duree)) {
      position.Place = *place;
    } else {
      cours.Etat = TypeEtatCours::EnEchec;
    }
  }
  cours.Place = FBase.ParametresTemps->NONPLACE;
  conversion.PositionsCours[cours.Ident] = position;
}

void TXiCours::RectifierCoursApresLecture() {
  for (const Cardinal numero : Filtrer([](const R& cours) { return cours.Duree == 0; })) {
    R cours = Get(numero);
    cours.Duree = FBase.ParametresTemps->PlacesParJour;
    cours.Etat = TypeEtatCours::EnEchec;
    cours.EstExtrait = true;
    ModifierArticle(numero, cours);
  }
}

std::string_view TXiCours::RefusEcriture(const R& cours) const {
  return cours.Persistance == epLocale ? "Cours local" : "";
}

TypeEtatCours EtatCoursLePlusFort(TypeEtatCours a, TypeEtatCours b) {
  static constexpr std::array<int, 5> kForces = {5, 2, 3, 4, 1};  // by state
  const auto force = [](TypeEtatCours etat) { return kForces.at(static_cast<std::size_t>(etat)); };
  return force(a) > force(b) ? a : b;
}
