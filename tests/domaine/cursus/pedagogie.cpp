#include "domaine/anciens/apport_matiere.h"
#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using namespace std::string_literals;

// One article of each table that others refer to, under an Ident that is not its number.
struct Pedagogie : ArticlesStockes {
  Pedagogie() {
    base.CopieGroupeUtilisateur.CreerArticle({.Ident = 7, .Nom = "Profs"});
    base.CopieUtilisateur.CreerArticle({.Ident = 8, .NoOriginal = 3, .Nom = "DUPONT"});
    base.Calendrier.CreerArticle({.Ident = 11, .Libelle = "Année"});
    base.Eleve.CreerArticle({.Ident = 12, .Nom = "Durand"});
    base.TypologieCours.CreerArticle({.Ident = 13, .Nom = "TD"});
    base.Matiere.CreerArticle({.Ident = 14, .Libelle = "Physique"});
    base.Site.CreerArticle({.Ident = 15, .Nom = "Nord"});
    base.Ressource.CreerArticle({.Ident = 16, .Genre = TypeGenreRessource::Classe, .Nom = "1 A"});
    base.Ressource.CreerArticle({.Ident = 31, .Nom = "Curie"});
    base.Cours.CreerArticle({.Ident = 17});
    base.ModeleCours.CreerArticle({.Ident = 18, .Nom = "TP"});
    base.Famille.CreerArticle({.Ident = 21, .Genres = {GF_Classes, GF_Salles}, .Nom = "Équipement"});
    base.SousFamille.CreerArticle({.Ident = 22, .NumeroFamille = 1, .Nom = "PC"});
    base.Cursus.CreerArticle({.Ident = 23, .Libelle = "Licence", .Code = "L1"});
    base.Module.CreerArticle({.Ident = 24, .Libelle = "Optique"});
    base.LibelleMatiereCursus.CreerArticle({.Ident = 25, .Libelle = "Majeure"});
    base.MatiereCursus.CreerArticle({.Ident = 26, .NumeroMatiere = 1, .NumeroElement = 1});
    base.ApportCursus.CreerArticle({.Ident = 27, .NumeroMatiereCursus = 1, .NumeroType = 1});
    base.RessourceCursus.CreerArticle({.Ident = 28, .NumeroRessource = 1, .NumeroCursus = 1});
    base.Programme.CreerArticle({.Ident = 29, .Nom = "Ondes", .NoRessource = 1});
    base.DemandeReservation.CreerArticle({.Ident = 30, .NumeroDemandeur = 1, .DomaineDemande = kSemaine3});
  }
};

TEST_F(Pedagogie, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  const std::vector<Cas> cas = {
      {base.Famille, Net(101u, '\5', "Langues")},
      {base.SousFamille, Net(102u, 21u, "Vidéo")},
      {base.RelationFamille, Net(103u, 12u, '\3', 21u, 22u)},
      {base.RelationFamille, Net(104u, 24u, '\6', 21u, 22u)},
      {base.ProtectionRessource, Net(105u, '\2', 16u, '\0', 7u)},
      {base.ProtectionCours, Net(106u, 17u, '\1', 8u)},
      {base.ProtectionModeleCours, Net(107u, 18u, '\0', 7u)},
      {base.DemandeReservation,
       Net(108u, 4u, 1, 8u, kSemaine52, 13u, 14u, 30u, 15u, 11u, 2, 0xFFFFFFFF, 1, 45000.5, 3, 45001.5, 8u, 17u) +
           Net("Avec un piano", "Absent", 8u)},
      {base.DemandeReservationRessource, Net(109u, 30u, 16u, kSemaine52, '\2')},
      {base.DemandeReservationDestinataire, Net(110u, 30u, '\0', 7u)},
      {base.DemandeReservationSousFamille, Net(111u, 30u, 22u)},
      {base.Cursus, Net(112u, "Licence", "L2", 8u)},
      {base.Module, Net(113u, "Ondes", "", 0u)},
      {base.RelationCursusModule, Net(114u, 23u, 24u)},
      {base.LibelleMatiereCursus, Net(115u, "Mineure", 2.5)},
      {base.MatiereCursus, Net(116u, 14u, '\1', 24u, 25u, '\1', 4.5)},
      {base.ApportCursus, Net(117u, 26u, 0u, 36000)},
      {base.RessourceCursus, Net(118u, 31u, 23u, 11u, 2u)},
      {base.PersonnalisationCursus, Net(119u, 28u, 27u)},
      {base.Programme, Net(120u, "Optique", 16u, true)},
      {base.ProgrammeContenu, Net(121u, 29u, "Sons", "Vitesse du son", 3, 2)},
      {base.RelationProgrammeRessource, Net(122u, 29u, 14u, 16u, 5u)},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
}

TEST_F(Pedagogie, OlderLayoutsBecomeCurrentRecords) {
  base.CopieUtilisateur.SetUtilisateurConnecte([] { return 3; });  // who would own a new curriculum
  NoterPositions();
  const NumeroVersion avant7 = {6, 0, 98}, avant8 = {7, 0, 98}, avant804 = {8, 0, 3}, avant805 = {8, 0, 4};
  const Octets profs = "\0"s + Ansi("profs", 32), dupont = "\1"s + AncienLogin("dupont");
  const auto demande = [](char etat) {
    return Net(99, 120u + etat, 16u, 4u, kSemaine52, 13u, 14u, 30u, 15u, 7u, '\1', 45000.5, etat, 45001.5) +
           AncienLogin("Dupont") + Net(17u);
  };
  const auto demandeLue = [](char etat, Cardinal traiteePar) {
    return Net(120u + etat, 4u, 0, 16u, kSemaine52, 13u, 14u, 30u, 15u, 0u, 0, 7u, 1, 45000.5, int{etat}, 45001.5) +
           Net(traiteePar, 17u, "", "", 0u);
  };
  struct Cas {
    TXiClientServeur_& table;
    NumeroVersion version;
    Octets ancien, actuel;
  };
  const std::vector<Cas> cas = {
      {base.Famille, avant7, "\4" + Ansi("Langues", 13), Net(1u, '\x10', "Langues")},
      {base.Famille, avant7, "\2" + Ansi("LANGUES", 13), Net(2u, '\4', "LANGUES (1)")},
      {base.Famille, avant7, "\1" + Ansi("Langues", 13), Net(3u, '\2', "Langues (2)")},
      {base.Famille, avant8, Net(101u, '\5') + Ansi("Sports", 30), Net(101u, '\5', "Sports")},
      {base.SousFamille, avant7, Net(100) + Ansi("Vid\xE9o", 13) + Zeros(2), Net(1u, 21u, "Vidéo")},
      {base.SousFamille, avant8, Net(102u, 21u) + Ansi("Wifi", 30), Net(102u, 21u, "Wifi")},
      {base.RelationFamille, avant7, Net(100, 100, 100), Net(1u, 16u, '\4', 21u, 22u)},
      {base.ProtectionRessource, avant7, "\2" + Zeros(3) + Net(100) + profs + Zeros(2), Net(1u, '\2', 16u, '\0', 7u)},
      {base.ProtectionRessource, avant8, Net(103u, '\2', 16u) + dupont, Net(103u, '\2', 16u, '\1', 8u)},
      {base.ProtectionCours, avant7, Net(100) + profs + Zeros(2), Net(1u, 17u, '\0', 7u)},
      {base.ProtectionCours, avant8, Net(104u, 17u) + dupont, Net(104u, 17u, '\1', 8u)},
      {base.DemandeReservation, avant8, demande(0), demandeLue(0, 0)},
      {base.DemandeReservation, avant8, demande(3), demandeLue(3, 8)},
      {base.DemandeReservation, avant805, demandeLue(1, 8).erase(8, 4).replace(0, 4, Net(130u)),
       demandeLue(1, 8).replace(0, 4, Net(130u))},
      {base.DemandeReservationRessource, avant8, Net(99, 105u, 30u, 16u, '\2'), Net(105u, 30u, 16u, kSemaine3, '\2')},
      {base.DemandeReservationDestinataire, avant8, Net(99, 106u, 30u) + dupont, Net(106u, 30u, '\1', 8u)},
      {base.DemandeReservationSousFamille, avant8, Net(99, 107u, 30u, 22u), Net(107u, 30u, 22u)},
      {base.Cursus, avant7, Ansi("Master", 30) + Ansi("M1", 20), Net(1u, "Master", "M1", 0u)},
      {base.Cursus, avant8, Net(108u) + Ansi("Master", 50) + Ansi("M2", 20), Net(108u, "Master", "M2", 0u)},
      {base.Cursus, avant804, Net(109u, "Licence", "L3"), Net(109u, "Licence", "L3", 0u)},
      {base.Module, avant7, Ansi("Ondes", 30) + Ansi("O", 20), Net(1u, "Ondes", "O", 0u)},
      {base.Module, avant8, Net(110u) + Ansi("Sons", 50) + Ansi("S", 20) + "\1", Net(110u, "Sons", "S", 0u)},
      {base.RelationCursusModule, avant7, Net(100, 100), Net(1u, 23u, 24u)},
      {base.LibelleMatiereCursus, avant805, Net(111u, "Mineure", 3), Net(111u, "Mineure", 3.0)},
      {base.MatiereCursus, avant805, Net(112u, 14u, '\1', 24u, 0u, '\1', 3), Net(112u, 14u, '\1', 24u, 0u, '\1', 3.0)},
      {base.Programme, avant8, Net(113u) + Ansi("Sons", 40) + Zeros(3) + Net(16u, 14u, true) + Zeros(3),
       Net(113u, "Sons", 16u, true)},
      {base.Programme, avant804, Net(114u, "Lentilles", 16u, 0u, false), Net(114u, "Lentilles", 16u, false)},
      {base.ProgrammeContenu, avant8, Net(115u, 29u) + Ansi("A", 20) + Ansi("B", 80) + Zeros(2) + Net(3, 2),
       Net(115u, 29u, "A", "B", 3, 2)},
      {base.RelationProgrammeRessource, avant804, Net(116u, 113u, 16u), Net(116u, 113u, 14u, 16u, 1u)},
      {base.RelationProgrammeRessource, avant804, Net(117u, 114u, 16u), Net(117u, 114u, 0u, 16u, 1u)},
  };
  for (const auto& [table, version, ancien, actuel] : cas) {
    contexte.version = version;
    const Cardinal numero = Charge(table, ancien);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), actuel) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
  EXPECT_EQ(base.CopieUtilisateur.NombreArticles(), 1u);
  EXPECT_EQ(base.CopieGroupeUtilisateur.NombreArticles(), 1u);

  contexte.version = avant8;  // a request that is gone leaves no weeks for its resources
  EXPECT_EQ(Charge(base.DemandeReservationRessource, Net(99, 118u, 777u, 16u, '\0')), 0u);

  base.Programme.Vider();
  EXPECT_TRUE(base.Programme.LDictionnaireConversionProgrammme8040.empty());
}

TEST_F(Pedagogie, ANewTimeGridMovesOrDropsTheSlotOfARequest) {
  TypeParametresTemps nouvelle;
  nouvelle.PlacesParJour = 40;
  nouvelle.HeuresParJour = 10;
  nouvelle.JoursOuvres = {1, 2, 4, 5};
  base.ConversionGrille.emplace(nouvelle);
  TypeParametresTemps ancienne;  // 20 places from Monday to Saturday
  base.ConversionGrille->Remplacer(ancienne);
  constexpr Cardinal kSansCreneau = TypeDemandeReservation::kSansCreneau;
  struct Cas {
    Cardinal duree, place, nouvelleDuree, nouvellePlace;
  };
  for (const auto& [duree, place, nouvelleDuree, nouvellePlace] : std::initializer_list<Cas>{
           {3, 25, 6, 50},                       // Tuesday
           {3, 62, 6, 84},                       // Thursday, now the third day
           {3, 45, 6, kSansCreneau},             // Wednesday, now free
           {3, 38, 6, kSansCreneau},             // would end after its day
           {30, kSansCreneau, 40, kSansCreneau}  // one day at most
       }) {
    TypeDemandeReservation demande = base.DemandeReservation.Get(1);
    demande.DureeDemande = duree;
    demande.Place = place;
    demande.Ident = 200 + base.DemandeReservation.NombreArticles();
    const TypeDemandeReservation& lue =
        Lit(base.DemandeReservation, Ecrit(base.DemandeReservation, base.DemandeReservation.CreerArticle(demande))
                                         .replace(0, 4, Net(demande.Ident + 100)));
    EXPECT_EQ(lue.DureeDemande, nouvelleDuree) << place;
    EXPECT_EQ(lue.Place, nouvellePlace) << place;
  }
}

TEST_F(Pedagogie, RequestsAreListedByStateAndWeeks) {
  TXiDemandeReservation& demandes = base.DemandeReservation;
  auto demande = demandes.Nouveau();
  EXPECT_GT(demande.DateDemande, TDateTime());
  EXPECT_THROW(demandes.CreerCS(demande), EExceptionReferencementInvalide);  // nobody asks

  demande.GenreDemandeur = ddrUtilisateur;
  demande.NumeroDemandeur = demande.NumeroCours = 1;
  demande.DomaineDemande = kSemaine52;
  const Cardinal avecCours = demandes.CreerCS(demande);
  demande.EtatDemande = tdrDemandeRefusee;
  demande.EstExtrait = false;
  const Cardinal refusee = demandes.CreerCS(demande);
  const TypeDomaine annee = TypeDomaine::Complet();
  const TypeEnsembleEtatDemandeReservation tous = {tdrDemandeAttente, tdrDemandeRefusee};
  EXPECT_THAT(demandes.ListeDemandeReservation(tous, annee), ElementsAre(1, avecCours, refusee));
  EXPECT_THAT(demandes.ListeDemandeReservation(true, tous, annee), ElementsAre(1, avecCours));
  EXPECT_THAT(demandes.ListeDemandeReservation({tdrDemandeRefusee}, annee), ElementsAre(refusee));
  EXPECT_THAT(demandes.ListeDemandeReservation(tous, {}), IsEmpty());
  EXPECT_THAT(demandes.ListeDemandeReservationParDemandeur(ddrProfesseur, 1, tous, annee), ElementsAre(1));
  EXPECT_THAT(demandes.ListeCoursDeDemandeReservation({refusee, 1, avecCours}), ElementsAre(1));
  EXPECT_EQ(demandes.NombreDemandeEnAttente({1, avecCours, refusee}, true, false), 2u);
  EXPECT_EQ(demandes.NombreDemandeEnAttente({1, avecCours, refusee}, false, true), 1u);

  TXiDemandeReservationRessource& ressources = base.DemandeReservationRessource;
  const Cardinal salle = ressources.Creer([&](auto& r) {
    r.NumeroDemandeReservation = refusee;
    r.NumeroRessource = 1;
    r.DomaineRessource = kSemaine3;
  });
  EXPECT_THAT(ressources.NumerosArticlesDeRessourceNumeroEtDomaine(1, kSemaine3, tdrDemandeRefusee),
              ElementsAre(salle));
  EXPECT_THAT(ressources.NumerosArticlesDeRessourceNumeroEtDomaine(1, kSemaine52, tdrDemandeRefusee), IsEmpty());
  EXPECT_THAT(ressources.NumerosArticlesDeRessourceNumeroEtDomaine(1, kSemaine3, tdrDemandeAttente), IsEmpty());
}

TEST_F(Pedagogie, AUserAndAGroupOfTheSameNumberAreTwoHolders) {
  const TypeAdministre groupe = {TypeGenreAdministre::Grp, 1}, utilisateur = {TypeGenreAdministre::User, 1};
  const Cardinal duGroupe = base.ProtectionModeleCours.Creer([&](auto& r) {
    r.NumeroModeleCours = 1;
    r.Administre = groupe;
  });
  EXPECT_FALSE(base.ProtectionModeleCours.LeModeleALAdministreNumeroEtGenre(1, 1, TypeGenreAdministre::User));
  EXPECT_TRUE(base.ProtectionModeleCours.LeModeleALAdministreNumeroEtGenre(1, 1, TypeGenreAdministre::Grp));
  EXPECT_EQ(base.ProtectionModeleCours.Creer([&](auto& r) {
    r.NumeroModeleCours = 1;
    r.Administre = groupe;
  }),
            0u);
  EXPECT_NE(base.ProtectionModeleCours.Creer([&](auto& r) {
    r.NumeroModeleCours = 1;
    r.Administre = utilisateur;
  }),
            duGroupe);
  EXPECT_THROW(base.CopieGroupeUtilisateur.DetruireCS(1), EExceptionReferencementArticleSurSuppression);

  TXiDemandeReservationDestinataire& destinataires = base.DemandeReservationDestinataire;
  destinataires.Creer([&](auto& r) {
    r.NumeroDemandeReservation = 1;
    r.Destinataire = utilisateur;
  });
  destinataires.Creer([&](auto& r) {
    r.NumeroDemandeReservation = 1;
    r.Destinataire = groupe;
  });
  EXPECT_THAT(destinataires.ListeDestinataire(1, {TypeGenreAdministre::Grp}), ElementsAre(groupe));
  EXPECT_EQ(destinataires.NumeroRelationDestinataires(1, utilisateur), 1u);
}

TEST_F(Pedagogie, ResourcesFollowCurriculaByPeriod) {
  const Cardinal master = base.Cursus.Creer([&](auto&r) { r.Libelle = "Master"; }),
                 doctorat = base.Cursus.Creer([&](auto&r) { r.Libelle = "D"; });
  const auto inscrit = [&](Cardinal ressource, Cardinal cursus, Cardinal periode) {
    return base.RessourceCursus.Creer([&](auto& r) {
      r.NumeroRessource = ressource;
      r.NumeroCursus = cursus;
      r.NumeroCalendrier = 1;
      r.PeriodeCalendrier = periode;
    });
  };
  const Cardinal seconde = inscrit(2, master, 2), premiere = inscrit(2, doctorat, 1);
  inscrit(1, master, 1);
  const TXiRessourceCursus& inscriptions = base.RessourceCursus;
  EXPECT_THAT(inscriptions.NumerosArticlesDeRessourceNumero(2), ElementsAre(premiere, seconde));
  EXPECT_EQ(inscriptions.NumeroCursusDeLaRessourceSurLaPeriodeDuCalendrier(2, 1, 2), master);
  EXPECT_EQ(inscriptions.NumeroCursusDeLaRessourceSurLaPeriodeDuCalendrier(2, 1, 5), 0u);
  EXPECT_EQ(inscriptions.NumeroCursusDeLaRessourceSurLaPeriodeDuCalendrier(2, 9, 2), 0u);
  EXPECT_THAT(inscriptions.NumerosPromotionsDeCursus(master), ElementsAre(1, 2));
  EXPECT_EQ(inscrit(2, master, 4), 0u);

  EXPECT_TRUE(base.MatiereCursus.IlYAUneMatiereCursusDeMatiere({1, 777}, 1));
  EXPECT_THROW(base.MatiereCursus.IlYAUneMatiereCursusDeMatiere({777, 1}, 1), EExceptionArticleInexistant);
}

TEST_F(Pedagogie, FamiliesAreFoundByNameAndKind) {
  const Cardinal batiment = base.Famille.Creer([&](auto& r) {
    r.Genres = {GF_Salles};
    r.Nom = "Bâtiment";
  });
  base.Famille.Creer([&](auto& r) {
    r.Genres = {GF_Matieres};
    r.Nom = "Domaine";
  });
  EXPECT_EQ(base.Famille.NumeroFamilleDuRangDansLeGenre(1, GF_Salles), batiment);
  EXPECT_EQ(base.Famille.NumeroFamilleDuRangDansLeGenre(2, GF_Salles), 1u);
  EXPECT_EQ(base.Famille.NumeroFamilleDuRangDansLeGenre(3, GF_Salles), 0u);
}

TEST(FamilleCFA, StandsWhileApprenticesAreTrained) {
  BaseCX ecole;
  TBaseXiCX& xi = ecole.Xi;
  EXPECT_EQ(xi.Famille.NombreArticles(), 0u);
  const auto trouver = [](TBaseXiCX& base, bool chercherSeulement) {
    base.GestionnaireDe(base.Famille)->GererArticlesPreExistants(chercherSeulement);
    base.GestionnaireDe(base.SousFamille)->GererArticlesPreExistants(chercherSeulement);
  };
  xi.ParametresConfiguration.Modifier([](auto& v) { v.CFAActive = true; });
  trouver(xi, true);
  EXPECT_EQ(xi.Famille.NombreArticles(), 0u);
  trouver(xi, false);
  const Cardinal cfa = xi.Famille.FNumeroFamilleCFA, autre = xi.SousFamille.Creer([&](auto&r) {
    r.NumeroFamille = cfa;
    r.Nom = "B";
  });
  EXPECT_EQ(xi.Famille.Get(cfa).Nom, "CFA");
  EXPECT_EQ(xi.SousFamille.NombreArticles(), 6u);
  EXPECT_FALSE(xi.Famille.EstModifiable(cfa) || xi.SousFamille.EstSupprimable(1));
  EXPECT_TRUE(xi.SousFamille.EstSupprimable(autre));
  xi.ParametresConfiguration.Modifier([](auto& v) { v.CFAActive = false; });
  EXPECT_TRUE(xi.Famille.EstModifiable(cfa) && xi.SousFamille.EstSupprimable(1));

  // Its name in older bases: only their owner changes it.
  TypeFamille famille = xi.Famille.Get(cfa);
  famille.Nom = "CCCA";
  xi.Famille.ModifierCS(cfa, famille);
  BaseCX copie;
  copie.Lire(ecole.Image());
  EXPECT_EQ(copie.Xi.Famille.Get(copie.Xi.Famille.FNumeroFamilleCFA).Nom, "CCCA");
  trouver(xi, false);
  EXPECT_EQ(xi.Famille.Get(cfa).Nom, "CFA");
}

using AnciennesPeriodes = ArticlesStockes;

TEST_F(AnciennesPeriodes, NameTheirCalendarByPosition) {
  base.AjouterTable<TXiApportMatiere>(base).CreerArticle({.Ident = 1});
  auto& relations = base.AjouterTable<TXiRelationApportPeriode>(base);
  base.DeclarerReferences();
  base.Ressource.CreerArticle({.Ident = 1, .Genre = TypeGenreRessource::Classe, .Nom = "1 A"});
  base.Calendrier.CreerArticle({.Ident = 1});
  NoterPositions();
  contexte.version = {6, 0, 98};
  const auto lit = [&](Integer calendrier) { return Lit(relations, Net(100, 100, calendrier, 2, true) + Zeros(3)); };
  EXPECT_EQ(lit(100).NoCalendrier, 1u);
  EXPECT_EQ(lit(100).IndicePeriode, 2u);
  EXPECT_EQ(lit(0).IndicePeriode, 0u);
  EXPECT_THAT(Erreurs(), testing::IsEmpty());
  EXPECT_EQ(lit(7).NoCalendrier, 0u);
  EXPECT_THAT(Erreurs(), testing::Contains("Article inexistant TXiCalendrier - Position = 7"));
}

TEST(AnciensApports, BecomeContributionsToCurricula) {
  BaseCX ecole;
  TBaseXiCX& base = ecole.Xi;
  auto& apports = base.AjouterTable<TXiApportMatiere>(base);
  auto& relations = base.AjouterTable<TXiRelationApportPeriode>(base);
  base.DeclarerReferences();
  const Cardinal autre = base.TypologieCours.Creer([&](auto&r) { r.Nom = "A"; }),
                 deClasse = base.TypologieCours.Creer([&](auto&r) { r.Nom = "B"; });
  base.TypologieCours.FTypesDeGenreClasse = {deClasse};
  const Cardinal cursus = base.Cursus.Creer([&](auto&r) { r.Libelle = "Licence"; }),
                 module = base.Module.Creer([&](auto&r) { r.Libelle = "Ondes"; });
  base.RelationCursusModule.Creer([&](auto& r) {
    r.NumeroCursus = cursus;
    r.NumeroModule = module;
  });
  const Cardinal ressourceClasse = base.Ressource.Creer(TypeGenreRessource::Classe, [&](auto& r) { r.Nom = "1 A"; });
  const Cardinal ressourceTD = base.Ressource.Creer(TypeGenreRessource::TD, [&](auto& r) { r.Nom = "TD 1"; });
  const Cardinal classe = base.RessourceCursus.Creer([&](auto& r) {
    r.NumeroRessource = ressourceClasse;
    r.NumeroCursus = cursus;
  });
  const Cardinal td = base.RessourceCursus.Creer([&](auto& r) {
    r.NumeroRessource = ressourceTD;
    r.NumeroCursus = cursus;
  });

  using enum TypeGenreApportAvant8_0_0;
  apports.CreerArticle({4, 60, 1, ApportClasse, 0, autre});  // of a kind that no longer exists
  apports.CreerArticle({1, 0, 1, ApportCursus, cursus, autre});
  apports.CreerArticle({2, 3600, 1, ApportModule, module, deClasse});
  apports.CreerArticle({3, 60, 1, ApportModule, module, autre});
  const auto cocher = [&](Cardinal ident, Cardinal apport, Cardinal periode, bool estCoche) {
    relations.CreerArticle({ident, ressourceTD, apport + 1, 0, periode, estCoche});
  };
  cocher(1, 1, 0, true);
  cocher(2, 2, 0, false);
  cocher(3, 3, 0, true);
  cocher(4, 3, 1, true);
  EXPECT_THAT(TexteComplet(apports.Convertir()), testing::HasSubstr("NumeroElement"));
  EXPECT_EQ(relations.Convertir(), nullptr);

  const auto matiere = [&](TypeGenreApport genre, Cardinal element) {
    return base.MatiereCursus.NumeroArticleDeGenreElementEtMatiere(genre, element, 1);
  };
  const Cardinal duCursus = matiere(TypeGenreApport::ApportCursus, cursus),
                 duModule = matiere(TypeGenreApport::ApportModule, module);
  EXPECT_NE(duCursus, 0u);
  EXPECT_THAT(base.ApportCursus.NumerosTypesDeMatiereCursusNumero(duCursus), IsEmpty());
  EXPECT_THAT(base.ApportCursus.NumerosTypesDeMatiereCursusNumero(duModule), ElementsAre(autre, deClasse));
  EXPECT_THAT(base.PersonnalisationCursus.NumerosApportCursusDeRessourceCursusNumero(classe),
              ElementsAre(base.ApportCursus.NumeroArticleDeMatiereCursusEtType(duModule, deClasse)));
  EXPECT_THAT(base.PersonnalisationCursus.NumerosApportCursusDeRessourceCursusNumero(td),
              ElementsAre(base.ApportCursus.NumeroArticleDeMatiereCursusEtType(duModule, autre)));
}

}  // namespace
