#include "liaison/utilisateurs/serveur_base_utilisateur.h"

#include "application/client/parametres_connexion.h"
#include "liaison/utilisateurs/ordres.h"
#include "liaison/utilisateurs/services.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_resultat.h"
#include "types/textes/chaine.h"

namespace {

void RefuserSi(bool condition, const char* raison) {
  if (condition) Lever<EResultat>(raison);
}

std::string NomVerifie(std::string_view nom) {
  RefuserSi(SansBlancsAutour(nom).empty(), "Le nom ne peut pas être vide");
  return std::string(nom);
}

Octets DroitsVerifies(const IServiceGroupeUtilisateurs::Droits& droits) {
  RefuserSi(droits.size() != sizeof(TypeEnsembleDroits), "Les droits d'un groupe tiennent sur 32 octets");
  return {droits.begin(), droits.end()};
}

void RefuserSiPreExistant(const TXiClientServeur_& table, Cardinal numero) {
  if (!table.EstModifiable(numero)) DeclencherException(std::make_shared<TResultatBaseArticleParDefaut>(&table));
}

}  // namespace

ServeurBaseUtilisateur::ServeurBaseUtilisateur(Hote& programme, TGestionBaseUtilisateurs& gestion,
                                               TBaseXiCX& emploiDuTemps, const IUtilisateurConnecte& appelant,
                                               TGestionnaireIdentificationReseau& offres, TInterlocuteur& tousLesLogues)
    : FProgramme(programme),
      FGestion(gestion),
      FBase(gestion.GetBaseXiUTI()),
      FAppelant(appelant),
      FOffres(offres),
      FLienCopies(emploiDuTemps, FBase),
      FServices(DeclarerServicesBaseUtilisateurs(FBase)) {
  DefinirUtilisateurs();
  DefinirGroupes();
  DefinirAffectations();
  DefinirProfils();
  Diffuser(FBase.Utilisateur, tousLesLogues);
  Diffuser(FBase.GroupeUtilisateurs, tousLesLogues);
  Diffuser(FBase.AffectationUtilisateur, tousLesLogues);
  Diffuser(FBase.ProfilServeur, tousLesLogues);
  FOffres.DeclarerObjetReseau(kBaseUtilisateurs, *FServices);
  FProgramme.Offrir(FGestion);
}

ServeurBaseUtilisateur::~ServeurBaseUtilisateur() {
  FProgramme.Retirer<TGestionBaseUtilisateurs>();
  FOffres.EnleverObjetReseau(kBaseUtilisateurs);
}

// A client that cannot be reached has lost its link, and fetches the base again when it comes back.
template <typename R>
void ServeurBaseUtilisateur::Diffuser(TXiFusionnable<R>& table, TInterlocuteur& tousLesLogues) {
  FDiffusions.push_back(table.SurChangement.Add([this, &tousLesLogues](TypeGenreModif genre, Cardinal ident) {
    TOrdreModificationBaseUtilisateurs<R>(FBase, genre, ident)
        .Executer(tousLesLogues, kAutorisationBaseUtilisateurs, TComportementAsynchrone);
  }));
}

// The one way to a body: the caller's right, then a transaction that ends in the file.
template <typename Operation, typename Corps>
void ServeurBaseUtilisateur::Definir(Operation& operation, Corps corps) {
  operation.SansTransaction() = [this, corps](auto&... arguments) {
    RefuserSi(!FAppelant.EstAdministrateurDuProfil(), "Seul un administrateur peut modifier la base utilisateurs");
    FGestion.Modifier([&] { corps(arguments...); });
    if (SurModification) SurModification();
  };
}

void ServeurBaseUtilisateur::SupprimerAvecAffectations(TXiClientServeur_& table, Cardinal numero) {
  RefuserSiPreExistant(table, numero);
  for (const Cardinal affectation : table.NumerosReferencantsPourArticle(numero, FBase.AffectationUtilisateur)) {
    FBase.AffectationUtilisateur.DetruireCS(affectation);
  }
  table.DetruireCS(numero);
}

void ServeurBaseUtilisateur::DefinirUtilisateurs() {
  auto& s = FServices->Acceder<IServiceUtilisateur>();
  Definir(s.Creer,
          [this](const std::string& nom, const TypeLoginCrypte& login, TypeGenreUtilisateur genre, Cardinal& cree) {
            RefuserSi(SansBlancsAutour(DecrypterLogin(login)).empty(), "Le code ne peut pas être vide");
            RefuserSi((genre == GU_SuperUtilisateur || genre == GU_Invite) &&
                          FBase.Utilisateur.FIndexParGenre.Trouver(genre) != 0,
                      "Il n'y a qu'un superviseur et qu'un invité");
            cree = FBase.Utilisateur.Creer([&](TypeUtilisateur& utilisateur) {
              utilisateur.NomUtilisateur = NomVerifie(nom);
              utilisateur.LoginUtilisateur = CrypterLogin(DecrypterLogin(login));
              utilisateur.GenreUtilisateur = genre;
            });
          });
  Definir(s.Supprimer, [this](Cardinal numero) { SupprimerAvecAffectations(FBase.Utilisateur, numero); });
}

void ServeurBaseUtilisateur::DefinirGroupes() {
  using Droits = IServiceGroupeUtilisateurs::Droits;
  auto& s = FServices->Acceder<IServiceGroupeUtilisateurs>();
  TXiGroupeUtilisateurs& groupes = FBase.GroupeUtilisateurs;
  const auto modifier = [&groupes]<typename V>(Cardinal numero, V TypeGroupeUtilisateurs::*champ, const V& valeur) {
    RefuserSiPreExistant(groupes, numero);
    groupes.Modifier(numero, [&](TypeGroupeUtilisateurs& groupe) { groupe.*champ = valeur; });
  };
  Definir(s.Creer,
          [&groupes](TypeGenreAutorisation genre, const std::string& nom, const Droits& droits, Cardinal& cree) {
            cree = groupes.Creer([&](TypeGroupeUtilisateurs& groupe) {
              groupe.Nom = NomVerifie(nom);
              groupe.Autorisations = genre;
              groupe.Droits = DroitsVerifies(droits);
            });
          });
  Definir(s.Renommer, [modifier](Cardinal numero, const std::string& nom) {
    modifier(numero, &TypeGroupeUtilisateurs::Nom, NomVerifie(nom));
  });
  Definir(s.ModifierDroits, [modifier](Cardinal numero, const Droits& droits) {
    modifier(numero, &TypeGroupeUtilisateurs::Droits, DroitsVerifies(droits));
  });
  Definir(s.ModifierAutorisations, [this, modifier](Cardinal numero, TypeGenreAutorisation genre) {
    modifier(numero, &TypeGroupeUtilisateurs::Autorisations, genre);
    for (const Cardinal affectation : FBase.AffectationUtilisateur.FIndexParGroupe.Egaux(numero)) {
      VerifierAffectation(FBase.AffectationUtilisateur.Get(affectation).NumeroUtilisateur, numero);
    }
  });
  Definir(s.ModifierDeconnexionAutomatique, [&groupes](Cardinal numero, bool active, Cardinal delai) {
    groupes.Modifier(numero, [&](TypeGroupeUtilisateurs& groupe) {
      groupe.DeconnexionAuto = active;
      groupe.DelaiDeconnexion = delai;
    });
  });
  Definir(s.Supprimer, [this](Cardinal numero) { SupprimerAvecAffectations(FBase.GroupeUtilisateurs, numero); });
}

void ServeurBaseUtilisateur::VerifierAffectation(Cardinal utilisateur, Cardinal groupe) const {
  RefuserSi(FBase.GroupeUtilisateurs.EstSuperGroupe(groupe) && !FBase.Utilisateur.EstAdminPotentiel(utilisateur),
            "Cet utilisateur ne peut pas être administrateur");
}

void ServeurBaseUtilisateur::DefinirAffectations() {
  auto& s = FServices->Acceder<IServiceAffectationUtilisateur>();
  Definir(s.Creer, [this](Cardinal profil, Cardinal utilisateur, Cardinal groupe, Cardinal& cree) {
    VerifierAffectation(utilisateur, groupe);
    cree = FBase.AffectationUtilisateur.Creer([&](TypeAffectationUtilisateur& affectation) {
      affectation.NumeroProfilServeur = profil;
      affectation.NumeroUtilisateur = utilisateur;
      affectation.NumeroGroupeUtilisateurs = groupe;
    });
  });
  Definir(s.ModifierGroupe, [this](Cardinal numero, Cardinal groupe) {
    FBase.AffectationUtilisateur.Modifier(numero, [&](TypeAffectationUtilisateur& affectation) {
      VerifierAffectation(affectation.NumeroUtilisateur, groupe);
      affectation.NumeroGroupeUtilisateurs = groupe;
    });
  });
  Definir(s.Supprimer, [this](Cardinal numero) { FBase.AffectationUtilisateur.DetruireCS(numero); });
}

void ServeurBaseUtilisateur::DefinirProfils() {
  auto& s = FServices->Acceder<IServiceProfilServeur>();
  Definir(s.Creer, [this](const std::string& nom, const std::string& port, Cardinal& cree) {
    const ClassePort classe = ClasserPort(port, Protocole::Tcp);
    RefuserSi(classe == ClassePort::Invalide || classe == ClassePort::ServiceInconnu, "Ce port TCP n'est pas valide");
    cree = FBase.ProfilServeur.Creer([&](TypeProfilServeur& profil) {
      profil.Nom = NomVerifie(nom);
      profil.PortTcpEcoute = port;
    });
  });
  Definir(s.Supprimer, [this](Cardinal numero) {
    RefuserSi(numero == FAppelant.NumeroProfilServeurEnCours(), "Un profil en service ne peut pas être supprimé");
    SupprimerAvecAffectations(FBase.ProfilServeur, numero);
  });
}
