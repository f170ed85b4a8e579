#include "utilisateurs/affectation_utilisateur.h"

TXiAffectationUtilisateur::TXiAffectationUtilisateur(const TXiProfilServeur& profils,
                                                     const TXiUtilisateur& utilisateurs,
                                                     const TXiGroupeUtilisateurs& groupes)
    : TXiFusionnable(
          Declare<R>("TXiAffectationUtilisateur", "AffectationUtilisateur")
              .champ("Ident", &R::Ident)
              .ref("NumeroProfilServeur", &R::NumeroProfilServeur, "TXiProfilServeur", Nul::Interdit)
              .ref("NumeroUtilisateur", &R::NumeroUtilisateur, "TXiUtilisateur", Nul::Interdit)
              .ref("NumeroGroupeUtilisateurs", &R::NumeroGroupeUtilisateurs, "TXiGroupeUtilisateurs", Nul::Interdit)),
      FTableProfilServeur(profils),
      FTableUtilisateur(utilisateurs),
      FTableGroupeUtilisateurs(groupes) {}

TypeAffectationUtilisateur TXiAffectationUtilisateur::Traduire(const R& article, const TXiFusionnable& autre) const {
  const auto& source = static_cast<const TXiAffectationUtilisateur&>(autre);
  const auto traduire = [](Cardinal numero, const TXiClientServeur_& depuis, const TXiClientServeur_& vers) {
    return vers.IdentEnNumero(depuis.NumeroEnIdent(numero));
  };
  return {article.Ident, traduire(article.NumeroProfilServeur, source.FTableProfilServeur, FTableProfilServeur),
          traduire(article.NumeroGroupeUtilisateurs, source.FTableGroupeUtilisateurs, FTableGroupeUtilisateurs),
          traduire(article.NumeroUtilisateur, source.FTableUtilisateur, FTableUtilisateur), article.Synchronise};
}

// Both numbers are 0 in a base without these users: that must not make a supervisor of nobody.
bool TXiAffectationUtilisateur::EstSuperviseur(Cardinal utilisateur) const {
  return utilisateur != 0 && utilisateur == FTableUtilisateur.FNumeroSuperviseur;
}

bool TXiAffectationUtilisateur::EstInvite(Cardinal utilisateur) const {
  return utilisateur != 0 && utilisateur == FTableUtilisateur.FNumeroInvite;
}

TCardinalDynArray TXiAffectationUtilisateur::NumerosArticlesDUtilisateurNumero(Cardinal utilisateur) const {
  return FIndexParUtilisateur.Lister(utilisateur);
}

TCardinalDynArray TXiAffectationUtilisateur::NumerosArticlesDeGroupeUtilisateurNumero(Cardinal groupe) const {
  return FIndexParGroupe.Lister(groupe);
}

TCardinalDynArray TXiAffectationUtilisateur::NumerosArticlesDeProfilServeurNumero(Cardinal profil) const {
  return FIndexParProfilEtUtilisateur.Lister(profil);
}

TCardinalDynArray TXiAffectationUtilisateur::NumerosUtilisateursDeGroupeEtDeProfilNumero(Cardinal groupe,
                                                                                         Cardinal profil) const {
  TCardinalDynArray utilisateurs;
  for (const Cardinal numero : FIndexParGroupe.Egaux(groupe)) {
    if (Get(numero).NumeroProfilServeur == profil) utilisateurs.push_back(Get(numero).NumeroUtilisateur);
  }
  return utilisateurs;
}

bool TXiAffectationUtilisateur::GroupeUtilisateurEstLibre(Cardinal groupe) const {
  return FIndexParGroupe.Trouver(groupe) == 0;
}

Cardinal TXiAffectationUtilisateur::TrouverAffectationDeLUtilisateurPourLeProfil(Cardinal utilisateur,
                                                                                 Cardinal profil) const {
  return FIndexParProfilEtUtilisateur.Trouver(profil, utilisateur);
}

Cardinal TXiAffectationUtilisateur::NumeroGroupeDeLUtilisateurPourLeProfil(Cardinal utilisateur,
                                                                           Cardinal profil) const {
  if (utilisateur == 0) return 0;  // assignments whose user is gone name nobody
  if (EstSuperviseur(utilisateur)) return FTableGroupeUtilisateurs.FNumeroGroupeAdministration;
  const R* affectation = TryGet(TrouverAffectationDeLUtilisateurPourLeProfil(utilisateur, profil));
  return affectation ? affectation->NumeroGroupeUtilisateurs : 0;
}

const TypeGroupeUtilisateurs* TXiAffectationUtilisateur::GroupeDeLUtilisateurPourLeProfil(Cardinal utilisateur,
                                                                                          Cardinal profil) const {
  const Cardinal groupe = NumeroGroupeDeLUtilisateurPourLeProfil(utilisateur, profil);
  return groupe != 0 ? &FTableGroupeUtilisateurs.Get(groupe) : nullptr;
}

TypeGenreAutorisation TXiAffectationUtilisateur::AutorisationsDeLUtilisateurPourLeProfil(Cardinal utilisateur,
                                                                                         Cardinal profil) const {
  if (!FTableUtilisateur.Existe(utilisateur)) return GA_Consult;
  const auto* groupe = EstSuperviseur(utilisateur)
                           ? FTableGroupeUtilisateurs.TryGet(FTableGroupeUtilisateurs.FNumeroGroupeAdministration)
                           : GroupeDeLUtilisateurPourLeProfil(utilisateur, profil);
  return groupe ? groupe->Autorisations : GA_Consult;
}

bool TXiAffectationUtilisateur::UtilisateurEstAdministrateurDAuMoinsUnServeur(Cardinal utilisateur) const {
  return EstSuperviseur(utilisateur) ||
         std::ranges::any_of(FTableProfilServeur.NumerosArticles(), [&](Cardinal profil) {
           return AutorisationsDeLUtilisateurPourLeProfil(utilisateur, profil) == GA_Admin;
         });
}

bool TXiAffectationUtilisateur::LUtilisateurEstAdministrateurDuProfilServeur(Cardinal utilisateur,
                                                                             Cardinal profil) const {
  if (EstInvite(utilisateur)) return false;
  const auto* groupe = FTableGroupeUtilisateurs.TryGet(NumeroGroupeDeLUtilisateurPourLeProfil(utilisateur, profil));
  return EstSuperviseur(utilisateur) || (groupe && groupe->Autorisations == GA_Admin);
}

bool TXiAffectationUtilisateur::LUtilisateurEstModifiantDuProfilServeur(Cardinal utilisateur, Cardinal profil) const {
  const auto* groupe = FTableGroupeUtilisateurs.TryGet(NumeroGroupeDeLUtilisateurPourLeProfil(utilisateur, profil));
  return EstSuperviseur(utilisateur) || (groupe && groupe->Autorisations != GA_Consult);
}

bool TXiAffectationUtilisateur::LUtilisateurEstConnuDuProfilServeur(Cardinal utilisateur, Cardinal profil) const {
  if (!FTableUtilisateur.Existe(utilisateur) || !FTableProfilServeur.Existe(profil)) return false;
  return TXiUtilisateur::EstSuperUtilisateur(FTableUtilisateur.Get(utilisateur)) || EstInvite(utilisateur) ||
         NumeroGroupeDeLUtilisateurPourLeProfil(utilisateur, profil) != 0;
}

bool TXiAffectationUtilisateur::LUtilisateurEstAffecte(Cardinal utilisateur) const {
  if (!FTableUtilisateur.Existe(utilisateur)) return false;
  return TXiUtilisateur::EstSuperUtilisateur(FTableUtilisateur.Get(utilisateur)) ||
         FIndexParUtilisateur.Trouver(utilisateur) != 0;
}
