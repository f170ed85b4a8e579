#include "utilisateurs/comptes_serveur.h"

#include <fmt/format.h>

#include "moteur/netbase/exceptions_net.h"
#include "types/temps/dates.h"
#include "types/textes/chaine.h"

namespace {

constexpr std::uint16_t kPortDuPremierProfil = 49300;

TypeCandidat CandidatDe(const TypeUtilisateur& utilisateur) {
  return {utilisateur.GenreUtilisateur, utilisateur.Ident, DecrypterLogin(utilisateur.LoginUtilisateur),
          DecrypterMotDePasse(utilisateur.MotDePasse)};
}

TypeStatutConnection StatutDe(TypeGenreAutorisation autorisations) {
  if (autorisations == GA_Consult) return AutoriseConsult;
  return autorisations == GA_ModifRestreinte ? AutoriseModifRestreinte : AutoriseModif;
}

// What is cut without a word would let in whoever knows the beginning.
void VerifierNouveauCompte(std::string_view login, std::string_view motDePasse) {
  const std::string stocke = DecrypterLogin(CrypterLogin(login));
  if (stocke.empty() || stocke != Majuscules(SansBlancsAutour(login))) {
    Lever<EResultat>("Le code d'un utilisateur compte de 1 à 32 caractères.");
  }
  if (stocke == kLoginInvite) Lever<EResultat>("Le code INV est celui de l'invité : choisissez-en un autre.");
  if (DecrypterMotDePasse(CrypterMotDePasse(motDePasse)) != Majuscules(motDePasse)) {
    Lever<EResultat>("Un mot de passe compte au plus 12 caractères.");
  }
}

}  // namespace

TComptesServeur::TComptesServeur(const std::filesystem::path& fichierProfils, std::string_view nomProfil)
    : FSontNouveaux(!std::filesystem::exists(fichierProfils)),
      FGestion(modeSrv, std::filesystem::absolute(fichierProfils)) {
  if (const IResultat erreur = FGestion.Ouvrir(false)) DeclencherException(erreur);
  TXiProfilServeur& profils = FBase.ProfilServeur;
  Cardinal numero = profils.FIndexParNom.Trouver(nomProfil);
  if (numero == 0 && profils.NombreArticles() == 1) numero = *profils.Numeros().begin();
  if (numero == 0) {
    FGestion.Modifier([&] {
      numero = profils.Creer([&](TypeProfilServeur& profil) {
        profil.Nom = nomProfil;
        profil.PortTcpEcoute = std::to_string(profils.GetPremierPortTCPLibre(kPortDuPremierProfil));
      });
    });
  }
  FIdentProfil = profils.NumeroEnIdent(numero);
}

void TComptesServeur::MettreEnService(std::string_view nomBase, std::uint16_t port) {
  TXiProfilServeur& profils = FBase.ProfilServeur;
  const Cardinal occupant = profils.FIndexParPortTcp.Trouver(std::to_string(port));
  if (occupant != 0 && occupant != NumeroProfil()) {
    Lever<EResultat>(
        fmt::format("Le port {} est celui du profil {} : choisissez-en un autre.", port, profils.Get(occupant).Nom));
  }
  FGestion.Modifier([&] {
    profils.Modifier(NumeroProfil(), [&](TypeProfilServeur& profil) {
      profil.BaseAssociee = nomBase;
      profil.PortTcpEcoute = std::to_string(port);
      profil.PortHote = port;
      profil.Charge = profil.EnService = true;
      profil.HeureActivation = Maintenant();
    });
  });
}

std::optional<TypeCandidat> TComptesServeur::Identifier(const Essai& essayer) const {
  const TXiUtilisateur& utilisateurs = FBase.Utilisateur;
  const TypeUtilisateur* const invite = utilisateurs.TryGet(utilisateurs.FNumeroInvite);
  const std::string loginInvite = invite ? DecrypterLogin(invite->LoginUtilisateur) : "";
  for (const Cardinal numero : utilisateurs.Numeros()) {
    const TypeUtilisateur& utilisateur = utilisateurs.Get(numero);
    const std::string login = DecrypterLogin(utilisateur.LoginUtilisateur);
    if (essayer(login, "")) return CandidatDe(utilisateur);
    if (!invite || !essayer(loginInvite, login)) continue;
    TypeCandidat candidat = CandidatDe(*invite);
    candidat.IdentEtendu = utilisateur.Ident;
    candidat.LoginEtendu = login;
    candidat.MotDePasseEtendu = DecrypterMotDePasse(utilisateur.MotDePasse);
    return candidat;
  }
  return {};
}

TypeAcces TComptesServeur::Accorder(const TypeCandidat& candidat, Cardinal identProfil, TIPAddress pair) const {
  const Cardinal numero = FBase.Utilisateur.IdentEnNumero(candidat.IdentCompte());
  if (numero == 0) return {NonAutorise, LoginInconnu};
  const TypeUtilisateur& compte = FBase.Utilisateur.Get(numero);
  const std::string motDePasse = DecrypterMotDePasse(compte.MotDePasse);
  const std::string& prouve = candidat.IdentEtendu != 0 ? candidat.MotDePasseEtendu : candidat.MotDePasse;
  if (prouve != motDePasse) return {NonAutorise, MotDePasseIncorrect};  // changed since he was identified
  if (compte.GenreUtilisateur == GU_Invite) return {NonAutorise, ConnexionRefusee};
  if (motDePasse.empty() && !pair.IsLoopback()) return {NonAutorise, ConnexionInternetInterdite};
  if (identProfil != FIdentProfil || !EstAdmis(compte.Ident)) return {NonAutorise, GroupeInconnu};
  const TXiAffectationUtilisateur& affectations = FBase.AffectationUtilisateur;
  return {StatutDe(affectations.AutorisationsDeLUtilisateurPourLeProfil(numero, NumeroProfil())), LoginOk};
}

bool TComptesServeur::EstAdmis(Cardinal identCompte) const {
  const Cardinal numero = FBase.Utilisateur.IdentEnNumero(identCompte);
  return FBase.AffectationUtilisateur.LUtilisateurEstConnuDuProfilServeur(numero, NumeroProfil());
}

bool TComptesServeur::DefinirAdministrateur(std::string_view login, std::string_view motDePasse) {
  VerifierNouveauCompte(login, motDePasse);
  const Cardinal existant = FBase.Utilisateur.NumeroDeLoginEnClair(login);
  FGestion.Modifier([&] {
    const Cardinal numero = existant != 0 ? existant : CreerCompte(CrypterLogin(login));
    FBase.Utilisateur.Modifier(numero, [&](TypeUtilisateur& compte) {
      compte.MotDePasse = CrypterMotDePasse(motDePasse);
      compte.AdminPotentiel = true;
    });
    AffecterALAdministration(numero);
  });
  return existant == 0;
}

Cardinal TComptesServeur::CreerCompte(const TypeLoginCrypte& login) {
  std::string nom = DecrypterLogin(login);
  for (int rang = 2; FBase.Utilisateur.FIndexParNom.Trouver(nom) != 0; ++rang) {
    nom = fmt::format("{} ({})", DecrypterLogin(login), rang);
  }
  return FBase.Utilisateur.Creer([&](TypeUtilisateur& compte) {
    compte.NomUtilisateur = nom;
    compte.LoginUtilisateur = login;
  });
}

void TComptesServeur::AffecterALAdministration(Cardinal utilisateur) {
  TXiAffectationUtilisateur& affectations = FBase.AffectationUtilisateur;
  if (affectations.LUtilisateurEstAdministrateurDuProfilServeur(utilisateur, NumeroProfil())) return;
  const auto remplir = [&](TypeAffectationUtilisateur& affectation) {
    affectation.NumeroProfilServeur = NumeroProfil();
    affectation.NumeroUtilisateur = utilisateur;
    affectation.NumeroGroupeUtilisateurs = FBase.GroupeUtilisateurs.FNumeroGroupeAdministration;
  };
  if (const Cardinal numero = affectations.TrouverAffectationDeLUtilisateurPourLeProfil(utilisateur, NumeroProfil())) {
    affectations.Modifier(numero, remplir);
  } else {
    affectations.Creer(remplir);
  }
}
