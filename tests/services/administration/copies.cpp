/*
 * Tests how copies of users, kept in the school's base, relate to their originals in the separate
 * user base. Copies are created through the owner's service and accounts directly on the server
 * side, while synchronisation goes through the remote proxies; the results are then read in the
 * owner's base. The tests cover what blocks or follows a deletion, how an account finds its copy
 * by login or by name, and what is left when the account is gone.
 */
#include "services/interfaces/administration/copies.h"

#include "tests/services/ressources/banc_ressources.h"
#include "utilisateurs/base_xi_utilisateurs.h"

namespace {

struct CopiesDesUtilisateurs : BancRessources {
  Cardinal copieNommee(const std::string& nom) {
    copies.Creer(0, nom, sortie);
    return sortie;
  }
  Cardinal compte(const std::string& login, const std::string& nom) {
    comptes.DefinirAdministrateur(login, "secret");
    // The account is looked up by login and then renamed, so login and name can differ, which the
    // matching tests depend on.
    const Cardinal numero = originaux.Utilisateur.NumeroDeLoginEnClair(login);
    originaux.Utilisateur.Modifier(numero, [&](TypeUtilisateur& u) { u.NomUtilisateur = nom; });
    return numero;
  }
  void synchronise(Cardinal version) { distant<IServiceAdministreUtilisateur>().Synchroniser({.NoVersion = version}); }

  IServiceCopieUtilisateur& copies = service<IServiceCopieUtilisateur>();
  TBaseXiUtilisateurs& originaux = comptes.Gestion().GetBaseXiUTI();
};

TEST_F(CopiesDesUtilisateurs, ACopyTakesItsProtectionsAlongButAnOwnerStays) {
  const Cardinal anne = copieNommee("Anne"), salle = cree(Salle, "B1"), martin = cree(Professeur, "Martin");
  ressources.AjouterProtectionsAuTableau({salle}, {}, {anne}, kAnnulerSiErreur);
  const Cardinal demande = base.DemandeReservation.Creer([&](TypeDemandeReservation& d) {
    d.NumeroDemandeur = martin;
    d.TransfererPar = anne;
  });
  ressources.ModifierProprio(salle, anne);
  // While the copy owns the room its deletion is refused. With the owner back to 0 the same call
  // succeeds, removes the protection and clears TransfererPar.
  EXPECT_EQ(refuse(copies.Supprimer, anne), "L'élement est déjà affecté");
  ressources.ModifierProprio(salle, 0);
  copies.Supprimer(anne);
  EXPECT_EQ(base.ProtectionRessource.NombreArticles(), 0u);
  EXPECT_EQ(base.DemandeReservation.Get(demande).TransfererPar, 0u);
}

TEST_F(CopiesDesUtilisateurs, CopiesAreFoundByNameAndFollowTheirOriginals) {
  utilisateur.Profil.SetIdentProfilServeurEnCours(comptes.IdentProfil());
  const Cardinal anne = compte("AD", "Anne Durand"), parLogin = copieNommee("AD");
  synchronise(7);
  // This reference and the one to the group are read again after later synchronisations, so the
  // checks need the articles to be updated in place.
  const TypeCopieUtilisateur& sienne = base.CopieUtilisateur.Get(parLogin);
  EXPECT_EQ(sienne.NoOriginal, anne);
  EXPECT_EQ(sienne.Nom, "Anne Durand");
  const TypeCopieGroupeUtilisateur& groupe = base.CopieGroupeUtilisateur.Get(sienne.NoCopieGroupe);

  const Cardinal paul = compte("PM", "Paul Martin"), parNom = copieNommee("Paul Martin");
  originaux.GroupeUtilisateurs.Modifier(groupe.NoOriginal, [](auto& g) { g.Nom = "Direction"; });
  synchronise(8);
  EXPECT_EQ(base.CopieUtilisateur.Get(parNom).NoOriginal, paul);
  EXPECT_EQ(groupe.Nom, "Direction");

  for (const Cardinal n : originaux.AffectationUtilisateur.NumerosArticlesDUtilisateurNumero(anne)) {
    originaux.AffectationUtilisateur.DetruireCS(n);
  }
  originaux.Utilisateur.DetruireCS(anne);
  // The version is still 8, yet the vanished account must be noticed: the link drops to 0 and the
  // name stays.
  synchronise(8);
  EXPECT_EQ(sienne.NoOriginal, 0u);
  EXPECT_EQ(sienne.Nom, "Anne Durand");
}

TEST_F(CopiesDesUtilisateurs, ALoginTakesNoCopyFromTheUserOfThatName) {
  // MARTIN is the name of the first user and the login of the second. The first takes the copy
  // "PM" by login, and the second must still end up with a copy of its own.
  const Cardinal premier = compte("PM", "MARTIN"), second = compte("MARTIN", "Anne Martin");
  const Cardinal sienne = copieNommee("PM");
  synchronise(7);
  EXPECT_EQ(base.CopieUtilisateur.Get(sienne).NoOriginal, premier);
  EXPECT_NE(base.CopieUtilisateur.GetCopieUtilisateurDeNoOriginal(second), 0u);
}

}  // namespace
