#include "regles/droits/protections.h"

#include "regles/affichage/listes.h"
#include "regles/droits/administres.h"
#include "regles/droits/mots_de_passe.h"
#include "regles/planning/demandes.h"
#include "tests/regles/ecole.h"
#include "tests/utilisateurs/base.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

namespace {

using enum TypeGenreAdministre;
constexpr auto kProtege = TypeProtectionAcces::AccesProtege;

// An administrator, a member of the office and two others, each with his copy.
struct Droits : Ecole {
  Droits() { connecte.Profil.SetIdentProfilServeurEnCours(comptes.Xi.ProfilServeur.NumeroEnIdent(profil)); }

  Cardinal copieDeGroupe(const std::string& nom, TypeGenreAutorisation autorisations = GA_Modif) {
    const Cardinal original = comptes.Xi.GroupeUtilisateurs.Creer([&](auto& g) {
      g.Nom = nom;
      g.Autorisations = autorisations;
    });
    return base.CopieGroupeUtilisateur.CreerArticle({++ident, original, nom});
  }
  Cardinal copie(const std::string& login, Cardinal copieGroupe) {
    const Cardinal original = comptes.Utilisateur(login);
    comptes.Affecter(original, base.CopieGroupeUtilisateur.Get(copieGroupe).Nom, profil);
    return base.CopieUtilisateur.CreerArticle({++ident, original, login, copieGroupe});
  }
  template <typename Condition>
  TCardinalDynArray ceuxQui(Condition condition) {
    TCardinalDynArray copies = {0, anne, bob, carl, chef};
    std::erase_if(copies, [&](Cardinal un) { return !condition(un); });
    return copies;
  }
  Cardinal demande(const TypeTableauAdministre& destinataires, Cardinal place = 0) {
    const Cardinal numero = base.DemandeReservation.CreerArticle({.Ident = ++ident,
                                                                  .GenreDemandeur = ddrUtilisateur,
                                                                  .NumeroDemandeur = carl,
                                                                  .DomaineDemande = TypeDomaine::Intervalle(1, 2),
                                                                  .Place = place});
    for (const TypeAdministre un : destinataires)
      base.DemandeReservationDestinataire.CreerArticle({++ident, numero, un});
    return numero;
  }

  BaseDeComptes comptes;
  TGestionUtilisateurConnecte connecte{comptes.Xi, base};
  const Cardinal profil = comptes.Profil("Lycée", "49200");
  const Cardinal bureau = copieDeGroupe("Bureau"), equipe = copieDeGroupe("Équipe");
  const Cardinal direction = copieDeGroupe("Direction", GA_Admin);
  const Cardinal anne = copie("ANNE", bureau), bob = copie("BOB", equipe), carl = copie("CARL", equipe);
  const Cardinal chef = copie("CHEF", direction);
};

TEST_F(Droits, AProtectedRoomIsForThoseWhomItNames) {
  const Cardinal amphi = salle("Amphi");
  const auto admis = [&] {
    return ceuxQui([&](Cardinal un) { return !RessourceEstProtegeePourCopieUtilisateur(base, connecte, amphi, un); });
  };
  EXPECT_THAT(admis(), ElementsAre(0, anne, bob, carl, chef));
  modifie(base.Ressource, amphi, [](auto& r) { r.Protection = kProtege; });
  EXPECT_THAT(admis(), ElementsAre(chef));  // who has no copy does not own what has no owner
  const Cardinal ligne =
      base.ProtectionRessource.CreerArticle({++ident, TypeGenreRessource::Salle, amphi, {User, carl}});
  base.ProtectionRessource.CreerArticle({++ident, TypeGenreRessource::Salle, amphi, {Grp, bureau}});
  EXPECT_THAT(admis(), ElementsAre(anne, carl, chef));
  EXPECT_EQ(NumeroProtectionRessourceDAdministre(base, amphi, {User, carl}), ligne);
  EXPECT_EQ(NumeroProtectionRessourceDAdministre(base, amphi, {User, bob}), 0u);

  connecte.SetValeurLogin("BOB");
  EXPECT_TRUE(RessourceEstProtegeePourUtilisateurConnecte(base, connecte, amphi));
  modifie(base.Ressource, amphi, [&](auto& r) { r.Proprietaire = bob; });
  EXPECT_FALSE(RessourceEstProtegeePourUtilisateurConnecte(base, connecte, amphi));

  const auto destinataires = TDemandeReservation::DetermineListeDestinatairePourLesSalles(base, {amphi});
  EXPECT_THAT(destinataires.CopiesGroupes, ElementsAre(bureau));
  EXPECT_THAT(destinataires.CopiesUtilisateurs, ElementsAre(bob, carl));
  const auto avecLibre = TDemandeReservation::DetermineListeDestinatairePourLesSalles(base, {amphi, salle("B12")});
  EXPECT_THAT(avecLibre.CopiesGroupes, ElementsAre(bureau, equipe, direction));
  EXPECT_THAT(avecLibre.CopiesUtilisateurs, ElementsAre(bob, carl));
}

TEST_F(Droits, ASonHasTheProtectionsOfItsFather) {
  const Cardinal pere = cours(1, 0, {}), fils = cours(1, 0, {});
  modifie(base.Cours, pere, [](auto& c) {
    c.ParenteCours = TypeParenteCours::CoursPere;
    c.Protection = kProtege;
  });
  modifie(base.Cours, fils, [](auto& c) { c.ParenteCours = TypeParenteCours::CoursFils; });
  base.RelationParenteCours.CreerArticle({.Ident = ++ident, .NumeroCoursPere = pere, .NumeroCoursFils = fils});
  base.ProtectionCours.CreerArticle({++ident, pere, {Grp, bureau}});
  base.ProtectionCours.CreerArticle({++ident, fils, {User, carl}});
  EXPECT_FALSE(CoursEstProtegePourCopieUtilisateur(base, connecte, fils, carl));

  modifie(base.Cours, fils, [&](auto& c) {
    c.Protection = kProtege;
    c.Proprietaire = bob;
  });
  EXPECT_THAT(ceuxQui([&](Cardinal un) { return !CoursEstProtegePourCopieUtilisateur(base, connecte, fils, un); }),
              ElementsAre(anne, bob, chef));
  ASSERT_EQ(equipe, bob);
  EXPECT_FALSE(CoursAutorisePourAdministre(base, connecte, fils, {Grp, equipe}));  // the owner's number, another kind
  EXPECT_FALSE(CoursEstProtegePourUtilisateurConnecte(base, connecte, 99));
}

TEST_F(Droits, ModelsFollowTheGroupOfTheCopy) {
  const Cardinal libre = base.ModeleCours.CreerArticle({.Ident = ++ident, .Nom = "TP"});
  const Cardinal examen =
      base.ModeleCours.CreerArticle({.Ident = ++ident, .Nom = "Examen", .ProtectionCours = kProtege});
  base.ProtectionModeleCours.CreerArticle({++ident, examen, {Grp, equipe}});
  using namespace TRequetesModelesCours;
  EXPECT_THAT(ceuxQui([&](Cardinal un) { return LeModeleEstAccessibleA(base, connecte, examen, un); }),
              ElementsAre(bob, carl, chef));
  EXPECT_THAT(ListeModelesApplicablesParLUtilisateur(base, connecte, bob), ElementsAre(examen, libre));
}

TEST_F(Droits, ACopyStaysWhileSomethingNamesIt) {
  using namespace TRequetesAdministre;
  modifie(base.DemandeReservation, demande({}), [&](auto& d) { d.TraiteePar = anne; });
  modifie(base.Matiere, matiere("Maths"), [&](auto& m) { m.Proprietaire = chef; });
  EXPECT_THAT(ceuxQui([&](Cardinal un) { return AdministreEstSupprimable(base, {User, un}); }), ElementsAre(bob, carl));
  EXPECT_FALSE(AdministreEstSupprimable(base, {Grp, bureau}));
  EXPECT_TRUE(AdministreEstSupprimable(base, {Grp, copieDeGroupe("Vide")}));
}

TEST_F(Droits, ARequestWhoseRecipientsAreGoneIsForEverybody) {
  using namespace TRequetesDemandeReservation;
  const Cardinal disparu = base.CopieGroupeUtilisateur.CreerArticle({++ident, 0, "Disparu"});
  const Cardinal orpheline = demande({{Grp, disparu}}), duBureau = demande({{Grp, bureau}, {Grp, disparu}});
  const Cardinal ouverte = demande({}, kParJour), deBob = demande({{User, bob}});
  EXPECT_THAT(ListeDemandeReservation(base, comptes.Xi, {User, bob}), ElementsAre(orpheline, ouverte, deBob));
  EXPECT_THAT(TRequetesVisuDemandeReservation::ListeChaineDestinataireCouleur(base, comptes.Xi, duBureau),
              ElementsAre(TypeNomEtCouleur{"Bureau", 0}, TypeNomEtCouleur{"Disparu", 0x808080}));

  // The open one ends on that Tuesday, the others the day before.
  const TypeAdministre duGroupe[] = {{Grp, bureau}};
  const auto avant = [&](TDateTime date) {
    return ListeDemandeReservationParDestinataire(base, comptes.Xi, duGroupe, true, {tdrDemandeAttente},
                                                  TypeDomaine::Semaine(1), date);
  };
  EXPECT_THAT(avant(EncoderDate({2011, 9, 13})), ElementsAre(orpheline, duBureau));
  EXPECT_THAT(avant({}), ElementsAre(orpheline, duBureau, ouverte));

  EXPECT_THAT(TDemandeReservation::FiltreEstModifiablePar(base, connecte, {deBob, duBureau, 99}, anne),
              ElementsAre(duBureau));
  EXPECT_TRUE(EstModifiablePar(base, connecte, Role::Destinataire, {deBob}, 0, chef));
  modifie(base.DemandeReservation, deBob, [](auto& d) { d.EtatDemande = tdrDemandeValidee; });
  EXPECT_FALSE(EstModifiablePar(base, connecte, Role::Destinataire, {deBob}, 0, chef));
  EXPECT_FALSE(EstModifiablePar(base, connecte, Role::Demandeur, {deBob}, carl, bob));
  EXPECT_THAT(FiltreDemandeModifiable(base, {deBob, ouverte}, {tdrDemandeAttente}, carl), ElementsAre(ouverte));
}

TEST_F(Droits, TheLengthOfPasswordsComesFromTheTeachersSpace) {
  EXPECT_EQ(THttpParametres::GetLongueurMotDePasseProfesseur(base), 0u);
  for (const auto& reglage : ReglagesPublicationParDefaut("Lycée", 9))
    base.PublicationSurInternet.CreerArticle(reglage);
  EXPECT_EQ(THttpParametres::GetLongueurMotDePasseProfesseur(base), 9u);
}

TEST_F(Droits, HoldersTravelByTheIdentOfTheirCopy) {
  using namespace TRequetesAdministreUtilisateur;
  const Cardinal identDAnne = base.CopieUtilisateur.Get(anne).Ident;
  const Cardinal identDuBureau = base.CopieGroupeUtilisateur.Get(bureau).Ident;
  const auto genreInconnu = static_cast<TypeGenreAdministre>(2);
  const char* const parti = "Numero d'administré invalide !";
  const char* const horsBornes = "Valeur hors bornes TypeGenreAdministre (2)";
  for (const auto& [administre, net, erreur] :
       std::initializer_list<std::tuple<TypeAdministre, TypeNetAdministre, std::string>>{
           {{User, anne}, {User, identDAnne}, ""},
           {{Grp, bureau}, {Grp, identDuBureau}, ""},
           {{User, 9999}, {User, 0}, parti},
           {{Grp, 0}, {Grp, 0}, parti},
           {{genreInconnu, anne}, {}, horsBornes}}) {
    TypeNetAdministre ecrit{User, 1};
    EXPECT_EQ(TexteComplet(AdministreEnNetAdministre(base, administre, ecrit)), erreur);
    EXPECT_EQ(ecrit, net);
  }
  for (const auto& [net, administre, erreur] :
       std::initializer_list<std::tuple<TypeNetAdministre, TypeAdministre, std::string>>{
           {{User, identDAnne}, {User, anne}, ""},
           {{User, identDuBureau}, {User, 0}, ""},
           {{genreInconnu, identDAnne}, {}, horsBornes}}) {
    TypeAdministre lu{User, 1};
    EXPECT_EQ(TexteComplet(NetAdministreEnAdministre(base, net, lu)), erreur);
    EXPECT_EQ(lu, administre);
  }
}

}  // namespace
