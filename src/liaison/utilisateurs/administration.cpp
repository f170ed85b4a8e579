#include "liaison/utilisateurs/administration.h"

#include "liaison/utilisateurs/services.h"

bool TAdministrationUtilisateurs::Appeler(const std::function<IResultat()>& appel) {
  try {
    FDerniereErreur = appel();
  } catch (const std::exception& erreur) {
    FDerniereErreur = std::make_shared<TErreur>(TexteComplet(erreur));
  }
  return !FDerniereErreur || !FDerniereErreur->GetEstUneErreur();
}

// --- Users

bool TAdministrationUtilisateurs::CreerUtilisateur(const std::string& nom, std::string_view login,
                                                   Cardinal& utilisateur) {
  return Appeler(
      [&] { return Acceder<IServiceUtilisateur>(FBase).Creer(nom, CrypterLogin(login), GU_Standard, utilisateur); });
}

bool TAdministrationUtilisateurs::SupprimerUtilisateur(Cardinal utilisateur) {
  return Appeler([&] { return Acceder<IServiceUtilisateur>(FBase).Supprimer(utilisateur); });
}

// --- Groups

const TypeGroupeUtilisateurs* TAdministrationUtilisateurs::GroupeModifiable(Cardinal groupe) const {
  const TypeGroupeUtilisateurs* article = FBase.GroupeUtilisateurs.TryGet(groupe);
  return article && article->Autorisations != GA_Admin ? article : nullptr;
}

bool TAdministrationUtilisateurs::CreerGroupeUtilisateurs(const std::string& nom, TypeGenreAutorisation autorisations,
                                                          const Octets& droits, Cardinal& groupe) {
  return Appeler([&] {
    return Acceder<IServiceGroupeUtilisateurs>(FBase).Creer(autorisations, nom, {droits.begin(), droits.end()}, groupe);
  });
}

bool TAdministrationUtilisateurs::RenommerGroupeUtilisateurs(Cardinal groupe, const std::string& nom) {
  return Appeler([&] { return Acceder<IServiceGroupeUtilisateurs>(FBase).Renommer(groupe, nom); });
}

bool TAdministrationUtilisateurs::ModifierDeconnexionAutomatiqueGroupe(Cardinal groupe, bool active,
                                                                       Cardinal secondes) {
  return Appeler([&] {
    return Acceder<IServiceGroupeUtilisateurs>(FBase).ModifierDeconnexionAutomatique(groupe, active, secondes);
  });
}

bool TAdministrationUtilisateurs::ModifierAutorisationsGroupe(Cardinal groupe, TypeGenreAutorisation autorisations) {
  const TypeGroupeUtilisateurs* article = GroupeModifiable(groupe);
  if (!article || article->Autorisations == autorisations) return false;
  return Appeler(
      [&] { return Acceder<IServiceGroupeUtilisateurs>(FBase).ModifierAutorisations(groupe, autorisations); });
}

bool TAdministrationUtilisateurs::ModifierDroitsGroupe(Cardinal groupe, const Octets& droits) {
  const TypeGroupeUtilisateurs* article = GroupeModifiable(groupe);
  if (!article || article->Droits.size() != droits.size() || article->Droits == droits) return false;
  return Appeler([&] {
    return Acceder<IServiceGroupeUtilisateurs>(FBase).ModifierDroits(groupe, {droits.begin(), droits.end()});
  });
}

bool TAdministrationUtilisateurs::EnregistrerDroitsFonctionnelsGroupe(Cardinal groupe,
                                                                      const TypeDroitsFonctionnels& droits) {
  return ModifierDroitsGroupe(groupe, EnsembleEnTableauDroits(DroitsFonctionnelsEnEnsemble(droits)));
}

bool TAdministrationUtilisateurs::SupprimerGroupeUtilisateurs(Cardinal groupe, Membres membres) {
  std::set<Cardinal> idents;  // numbers do not outlast a wait
  for (const Cardinal affectation : FBase.AffectationUtilisateur.FIndexParGroupe.Egaux(groupe)) {
    const Cardinal utilisateur = FBase.AffectationUtilisateur.Get(affectation).NumeroUtilisateur;
    if (membres == Membres::Supprimes && FBase.Utilisateur.EstSupprimable(utilisateur)) {
      idents.insert(FBase.Utilisateur.NumeroEnIdent(utilisateur));
    }
  }
  if (!Appeler([&] { return Acceder<IServiceGroupeUtilisateurs>(FBase).Supprimer(groupe); })) return false;
  return std::ranges::all_of(idents, [&](Cardinal ident) {
    const Cardinal utilisateur = FBase.Utilisateur.IdentEnNumero(ident);
    return utilisateur == 0 || SupprimerUtilisateur(utilisateur);
  });
}

// --- Assignments

bool TAdministrationUtilisateurs::CreerAffectationUtilisateur(const TypeAffectationUtilisateur& affectation) {
  Cardinal cree = 0;
  return Appeler([&] {
    return Acceder<IServiceAffectationUtilisateur>(FBase).Creer(
        affectation.NumeroProfilServeur, affectation.NumeroUtilisateur, affectation.NumeroGroupeUtilisateurs, cree);
  });
}

bool TAdministrationUtilisateurs::AffecterUtilisateur(Cardinal utilisateur, Cardinal groupe, Cardinal profil) {
  const Cardinal numero =
      FBase.AffectationUtilisateur.TrouverAffectationDeLUtilisateurPourLeProfil(utilisateur, profil);
  if (numero == 0) return CreerAffectationUtilisateur({0, profil, groupe, utilisateur});
  if (FBase.AffectationUtilisateur.Get(numero).NumeroGroupeUtilisateurs == groupe) return true;
  return Appeler([&] { return Acceder<IServiceAffectationUtilisateur>(FBase).ModifierGroupe(numero, groupe); });
}

bool TAdministrationUtilisateurs::SupprimerAffectationUtilisateur(Cardinal affectation) {
  return Appeler([&] { return Acceder<IServiceAffectationUtilisateur>(FBase).Supprimer(affectation); });
}

// --- Profiles

bool TAdministrationUtilisateurs::CreerProfilServeur(const TypeProfilServeur& profil, Cardinal& numero) {
  return Appeler([&] { return Acceder<IServiceProfilServeur>(FBase).Creer(profil.Nom, profil.PortTcpEcoute, numero); });
}

bool TAdministrationUtilisateurs::SupprimerProfilServeur(Cardinal profil) {
  return Appeler([&] { return Acceder<IServiceProfilServeur>(FBase).Supprimer(profil); });
}
