#include "utilisateurs/identification.h"

#include <fmt/format.h>

#include "application/langues/traductions.h"

namespace {

constexpr Texte RS_Lutilisateur{"SupConstLutilisateur1", "L'utilisateur"};
constexpr Texte RS_AffecteAAucunProfil{"EcrLicencesAffecteAAuncunProfil", "n'est affecté à aucun groupe du profil"};
constexpr Texte RS_EffectuerOperation{"EcrLicencesEffectuerOperation",
                                      "Un administrateur doit d'abord l'affecter à un groupe."};

}  // namespace

void TSaisieIdentification::Retenir(std::string_view login, std::string_view motDePasse) {
  FConnecte.SetValeurLogin(kLoginInvite);
  FIdentification = {CrypterLogin(kLoginInvite), CrypterLogin(login), CrypterMotDePasse(""),
                     CrypterMotDePasse(motDePasse)};
  NetUserDernierLogin = FIdentification.LoginEtendu;
}

void TSaisieIdentification::Valider(std::string_view login, std::string_view motDePasse, IMachineEtatClient& machine) {
  Retenir(login, motDePasse);
  machine.DemanderPassageEtat(TypeEtatClient::EHC_LoginControleurSaisi);
}

std::string TSaisieIdentification::AvertissementSansGroupe(std::string_view login) const {
  const TBaseXiUtilisateurs& base = FConnecte.BaseUtilisateurs();
  const Cardinal utilisateur = base.Utilisateur.NumeroDeLoginEnClair(login);
  const Cardinal profil = FConnecte.NumeroProfilServeurEnCours();
  if (utilisateur == 0 || profil == 0 || utilisateur == base.Utilisateur.FNumeroSuperviseur) return {};
  if (base.AffectationUtilisateur.NumeroGroupeDeLUtilisateurPourLeProfil(utilisateur, profil) != 0) return {};
  return fmt::format("{} {} {} {}.\r\n{}", RS_Lutilisateur(),
                     DecrypterLogin(base.Utilisateur.LoginUtilisateurDeNumero(utilisateur)), RS_AffecteAAucunProfil(),
                     base.ProfilServeur.Get(profil).Nom, RS_EffectuerOperation());
}
