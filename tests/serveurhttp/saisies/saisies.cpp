// Each entry from the browser to the file of the main server, and back to another visitor.
#include <span>

#include "regles/cours/appel.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "regles/planning/demandes.h"
#include "regles/verification/verification.h"
#include "services/interfaces/administration/saisies_net.h"
#include "tests/serveur/coupeur.h"
#include "tests/serveurhttp/saisies/site_relie.h"

using testing::HasSubstr;
using testing::Not;

namespace {

struct Saisies : SiteRelie {
  struct Seance {
    Cardinal Cours, Semaine;
  };
  // With students; unless told otherwise in a week to come, which has no roll call yet.
  Seance SeanceDe(Cardinal enseignant, TypeDomaine semaines = TypeDomaine::Intervalle(13, 52)) {
    for (const Cardinal numero : Base().RelationCours.ListeCoursDeRessource(enseignant)) {
      const TypeCours& cours = Base().Cours.Get(numero);
      if (!cours.EstPlace() || cours.EstPere()) continue;
      for (const Cardinal semaine : cours.DomaineCours& semaines) {
        if (ElevesDuCours(Base(), numero, TypeDomaine::Semaine(semaine)).size() > 1) return {numero, semaine};
      }
    }
    throw std::runtime_error("the school has no such course");
  }
  TCardinalDynArray Eleves(Seance seance) {
    const auto eleves = ElevesDuCours(Base(), seance.Cours, TypeDomaine::Semaine(seance.Semaine));
    return {eleves.begin(), eleves.end()};
  }
  std::string Appel(Seance seance, std::string_view eleves, bool termine = true) {
    return Balise("Cours", N(Base().Cours, seance.Cours)) + Nombre("NumeroSemaine", seance.Semaine) +
           fmt::format(R"(<AppelTermine T="2">{}</AppelTermine>)", termine) + Balise("ListeEleves", "", eleves);
  }
  std::string Absence(Cardinal eleve, int etat) {
    return Balise("Eleve", N(Base().Eleve, eleve), fmt::format(R"(<Absence E="{}"/>)", etat));
  }
  std::string Salle(Cardinal salle) { return Balise("Salle", N(Base().Ressource, salle)); }
  // Those that wait and say so.
  TCardinalDynArray DemandesCommentees(std::string_view commentaire) {
    TCardinalDynArray demandes = Base().DemandeReservation.NumerosArticles();
    std::erase_if(demandes, [&](Cardinal numero) {
      const TypeDemandeReservation& demande = Base().DemandeReservation.Get(numero);
      return demande.CommentaireDemandeur != commentaire || demande.EtatDemande != tdrDemandeAttente;
    });
    return demandes;
  }
  void RedemarrerServeur() {
    serveur.reset();
    ASSERT_TRUE(Attendre([this] { return !client.Net.EstAJour(); }));
    DemarrerServeur();
    ASSERT_TRUE(Attendre([this] { return client.Net.EstAJour(); }));
  }
};

TEST_F(Saisies, APasswordIsChangedForGood) {
  Commencer();
  const auto changer = [&](const std::string& motDePasse) {
    return Envoyer("SaisieMotDePasse", Chaine("MotDePasseNouveau", motDePasse));
  };
  const auto verifier = [&] { return navigateur.Appeler("FonctionVerifierMotDePasse", ""); };
  EXPECT_EQ(changer("x"), 0u);
  EXPECT_EQ(changer(std::string(100'000, 'x')), 0u);  // thousands of sessions would hold it
  EXPECT_EQ(changer("bien long " + Majuscules(Base().Ressource.Get(Moi().Numero).Prenom)), 0u);

  const Cardinal saisie = changer("été &amp; hiver 2000");
  EXPECT_EQ(NavigateurDeTest::Traitement(Suivre(saisie)), saisie);
  EXPECT_THAT(verifier(), HasSubstr(">false<"));
  EXPECT_EQ(Issue(saisie), kEnregistree);
  EXPECT_THAT(verifier(), HasSubstr(">true<"));
  RedemarrerServeur();
  Connecte("été & hiver 2000");
}

TEST_F(Saisies, WhoKnowsTheOldPasswordDoesNotBringItBack) {
  Commencer();
  NavigateurDeTest voleur = Connecte(professeur.MotDePasse);
  const auto choisir = [](NavigateurDeTest& client, const std::string& motDePasse) {
    return NavigateurDeTest::Traitement(client.Appeler("SaisieMotDePasse", Chaine("MotDePasseNouveau", motDePasse)));
  };
  // All wait at once: none has been heard of when the next one is sent.
  for (const char* nouveau : {"Nacelle-Topaze-91", "Nacelle-Topaze-92"}) {
    EXPECT_NE(choisir(navigateur, nouveau), 0u);
    EXPECT_NE(choisir(voleur, professeur.MotDePasse), 0u);
  }
  EXPECT_TRUE(Attendre([&] { return site.Saisies.EstVide() && client.Net.EstAJour(); }));
  EXPECT_EQ(Base().Ressource.Get(Moi().Numero).MotDePasse, "Nacelle-Topaze-92");
}

TEST_F(Saisies, HalfDaysAreClosedAndOpened) {
  Commencer();
  const auto fermees = [&] { return DemiJoursProfesseur(Base(), Moi().Numero).Jour(1)[DJ_ApresMidi].Indisponibilite; };
  const TypeDomaine avant = fermees();
  EXPECT_EQ(Saisir("SaisieIndisponibilites", DemiJour(2, 2, Semaines("Indisponibilite", "45..48"))), kEnregistree);
  EXPECT_EQ(Saisir("SaisieIndisponibilites",
                   DemiJour(2, 2, Semaines("Indisponibilite", "50") + Semaines("Disponibilite", "46,49"))),
            kEnregistree);
  const TypeDomaine attendues = (avant | TypeDomaine::Intervalle(45, 48) | TypeDomaine::Semaine(50)) -
                                TypeDomaine::Semaine(46) - TypeDomaine::Semaine(49);
  EXPECT_EQ(fermees(), attendues);
  EXPECT_THAT(Connecte(professeur.MotDePasse).Appeler("FonctionDisponibilite", Moi().Lui()),
              HasSubstr(R"(L="ApresMidi"><Indisponibilite T="8">)" + attendues.EnChaine()));

  // This is the eleventh week.
  Regler("AvecDelaiMinSaisieIndispos", "true");
  EXPECT_THAT(Saisir("SaisieIndisponibilites", DemiJour(2, 2, Semaines("Disponibilite", "13"))),
              HasSubstr("semaine du " + DateEnChaine(Base().ParametresTemps->PremiereDate + 12 * 7)));
  EXPECT_EQ(Saisir("SaisieIndisponibilites", DemiJour(2, 2, Semaines("Disponibilite", "14"))), kEnregistree);
}

TEST_F(Saisies, ARoomIsAskedForMovedAndGivenUp) {
  Commencer();
  const Cardinal salle = Moi().Salle();
  const TCardinalDynArray places = Moi().PlacesLibres(salle, 20);
  const auto demande = [&](Cardinal place) {
    return Demande(place, "20", Salle(salle) + Chaine("Commentaire", "Jury"));
  };
  const auto annulation = [&] {
    return Balise("Demande", R"(E="3")" + N(Base().DemandeReservation, DemandesCommentees("Jury").at(0)));
  };
  const Cardinal coursAvant = Base().Cours.NombreArticles();
  ASSERT_EQ(Saisir("SaisieReservationDeSalle", Demandes(demande(places[0]))), kEnregistree);
  const Cardinal numero = DemandesCommentees("Jury").at(0);
  const TypeCours cours = Base().Cours.Get(Base().DemandeReservation.Get(numero).NumeroCours);
  EXPECT_TRUE(cours.EstPlace());
  EXPECT_EQ(cours.Place, places[0]);
  EXPECT_NE(cours.Proprietaire, 0u);
  EXPECT_THAT(
      TRequetesDemandeReservation::ListeRessource(Base(), numero, {TypeGenreRessource::Salle}, {erd_InitialLibre}),
      testing::ElementsAre(salle));
  EXPECT_THAT(Connecte(professeur.MotDePasse).Appeler("PageDemandesReservationDeSalle", ""), HasSubstr(">Jury<"));

  // The browser says that the place is free: he is there himself by now.
  EXPECT_THAT(Saisir("SaisieReservationDeSalle", Demandes(demande(places[0]))), HasSubstr("libre"));
  EXPECT_EQ(Saisir("SaisieReservationDeSalle", Demandes(demande(places[0]) + annulation())), kEnregistree);
  EXPECT_EQ(Saisir("SaisieReservationDeSalle", Demandes(annulation() + demande(places[1]))), kEnregistree);
  EXPECT_EQ(Base().DemandeReservation.Get(DemandesCommentees("Jury").at(0)).Place, places[1]);
  EXPECT_EQ(Base().Cours.NombreArticles(), coursAvant + 1);

  Regler("AutoriserSaisieInvalide", "true");
  EXPECT_EQ(Saisir("SaisieReservationDeSalle", Demandes(Demande(places[1], "20", Chaine("Commentaire", "Tant pis")))),
            kEnregistree);
  EXPECT_EQ(Base().DemandeReservation.Get(DemandesCommentees("Tant pis").at(0)).EtatLorsDemande, eld_Problemes);
  EXPECT_EQ(Saisir("SaisieReservationDeSalle", Demandes(annulation())), kEnregistree);
  EXPECT_THAT(DemandesCommentees("Jury"), testing::IsEmpty());
  EXPECT_THAT(AnomaliesDeLaBase(Base()), testing::IsEmpty());
  EXPECT_TRUE(CopieEgale());
}

TEST_F(Saisies, AProgrammeIsWrittenReorderedAndDeleted) {
  Commencer();
  const Cardinal matiere = Base().Cours.Get(SeanceDe(Moi().Numero).Cours).NumeroMatiere;
  const std::string service =
      Balise("Service", R"(E="1")",
             Balise("Matiere", N(Base().Matiere, matiere)) + Balise("Professeur", N(Base().Ressource, Moi().Numero)));
  const auto nouveau = [](std::string_view nom, std::string_view suite = "") {
    return Balise("Contenu", fmt::format(R"(E="1" L="{}")", nom), suite);
  };
  ASSERT_EQ(
      Saisir("SaisieProgramme",
             Programmes(Balise("Programme", R"(E="1" L="Neuf")",
                               service + nouveau("A", Chaine("Descriptif", "un\ndeux") + Nombre("NbrSeances", 3)) +
                                   nouveau("B") + nouveau("C") + nouveau("D", Nombre("Ordre", 2))))),
      kEnregistree);
  const Cardinal programme = Base().Programme.NumeroArticleDeRessourceEtNom(Moi().Numero, "Neuf");
  const auto ordre = [&] {
    std::string noms;
    for (const Cardinal numero : Base().ProgrammeContenu.NumerosArticlesDeProgrammeNumero(programme)) {
      noms += fmt::format("{}{}", Base().ProgrammeContenu.Get(numero).NoOrdre, Base().ProgrammeContenu.Get(numero).Nom);
    }
    return noms;
  };
  const auto contenu = [&](std::string_view nom, std::string attributs, std::string_view suite = "") {
    const Cardinal numero = Base().ProgrammeContenu.NumeroArticleDeNoProgrammeEtNom(programme, nom);
    return Balise("Contenu", attributs + N(Base().ProgrammeContenu, numero), suite);
  };
  const auto changer = [&](std::string attributs, std::string_view suite) {
    return Saisir("SaisieProgramme",
                  Programmes(Balise("Programme", attributs + N(Base().Programme, programme), suite)));
  };
  EXPECT_EQ(ordre(), "1A2D3B4C");
  EXPECT_THAT(Connecte(professeur.MotDePasse).Appeler("PageProgramme", ""),
              HasSubstr("<Descriptif T=\"3\">un\r\ndeux</Descriptif>" + Nombre("NbrSeances", 3)));

  const auto& services = Base().RelationProgrammeRessource;
  const Cardinal identService = services.Get(services.NumerosArticlesDeProgrammeNumero(programme).at(0)).IdentRPR;
  EXPECT_EQ(changer(R"(E="2" L="Revu")", fmt::format(R"(<Service E="3" N="{}"/>)", identService) +
                                             contenu("A", R"(E="2" L="Z")", Nombre("Ordre", 9)) +
                                             contenu("D", R"(E="3")") + contenu("C", R"(E="2")", Nombre("Ordre", 1))),
            kEnregistree);
  EXPECT_EQ(ordre(), "1C2B3Z");
  EXPECT_EQ(Base().Programme.Get(programme).Nom, "Revu");
  EXPECT_THAT(services.NumerosArticlesDeProgrammeNumero(programme), testing::IsEmpty());
  EXPECT_EQ(changer(R"(E="3")", ""), kEnregistree);
  EXPECT_FALSE(Base().Programme.Existe(programme));
}

TEST_F(Saisies, NamesChangeHandsWithinAnEntry) {
  Commencer();
  const TXiProgrammeContenu& contenus = Base().ProgrammeContenu;
  const TXiProgramme& programmes = Base().Programme;
  const auto nommer = [](const char* balise, const TXiClientServeur_& table, Cardinal numero, std::string_view nom) {
    return Balise(balise, fmt::format(R"(E="{}" L="{}")", numero == 0 ? 1 : 2, nom) + N(table, numero));
  };
  std::string debut;
  for (const char* nom : {"A", "B", "C"}) {
    debut += Balise("Contenu", fmt::format(R"(E="1" L="{}")", nom), Chaine("Descriptif", Minuscules(nom)));
  }
  ASSERT_EQ(Saisir("SaisieProgramme", Programmes(Balise("Programme", R"(E="1" L="P")", debut))), kEnregistree);
  const Cardinal p = programmes.NumeroArticleDeRessourceEtNom(Moi().Numero, "P"), q = Moi().Programme();
  const std::string nomDeQ = programmes.Get(q).Nom;

  // What nobody bears yet is new.
  const struct {
    std::vector<std::pair<const char*, const char*>> Noms;
    std::string Apres;  // with the texts, which stay where they are
    std::string_view Issue = kEnregistree;
  } cas[] = {
      {{{"", "B"}, {"B", "C"}, {"C", "D"}}, "Aa B Cb Dc "},
      {{{"A", "C"}, {"C", "d"}, {"D", "a"}}, "ac B Ca db "},
      {{{"A", "b"}, {"C", "A"}}, "ac B Ca db ", "contenu nommé &quot;b&quot;"},
      {{{"A", "E"}, {"", "e"}}, "ac B Ca db ", "contenu nommé &quot;e&quot;"},
  };
  for (const auto& [noms, apres, issue] : cas) {
    std::string saisie;
    for (const auto& [avant, nom] : noms) {
      saisie += nommer("Contenu", contenus, contenus.NumeroArticleDeNoProgrammeEtNom(p, avant), nom);
    }
    EXPECT_THAT(Saisir("SaisieProgramme", Programmes(Balise("Programme", N(programmes, p), saisie))), HasSubstr(issue));
    std::string lus;
    for (const Cardinal contenu : contenus.FIndexParNoProgrammeEtNom.Lister(p)) {
      lus += contenus.Get(contenu).Nom + contenus.Get(contenu).Description + " ";
    }
    EXPECT_EQ(lus, apres);
  }

  // The second time its answer was lost.
  for (int fois = 0; fois < 2; ++fois) {
    EXPECT_EQ(Saisir("SaisieProgramme",
                     Programmes(nommer("Programme", programmes, p, nomDeQ) + nommer("Programme", programmes, q, "P"))),
              kEnregistree);
    EXPECT_EQ(programmes.Get(p).Nom, nomDeQ);
    EXPECT_EQ(programmes.Get(q).Nom, "P");
  }
  RedemarrerServeur();
  EXPECT_TRUE(CopieEgale());
}

TEST_F(Saisies, AServiceLeavesHisProgrammeAloneWhenOthersUseItsNumber) {
  Commencer();
  TXiRelationProgrammeRessource& lignes = Base().RelationProgrammeRessource;
  const Cardinal programme = Moi().Programme();
  const TCardinalDynArray siennes = lignes.NumerosArticlesDeProgrammeNumero(programme),
                          toutes = lignes.NumerosArticles();
  const Cardinal service = lignes.Get(siennes.at(0)).IdentRPR;
  const Cardinal autre = Retenus(toutes, [&](Cardinal ligne) { return !FigureDans(siennes, ligne); }).at(0);
  Changer([&] { lignes.Modifier(autre, [&](auto& ligne) { ligne.IdentRPR = service; }); });
  EXPECT_EQ(Saisir("SaisieProgramme", Programmes(Balise("Programme", N(Base().Programme, programme),
                                                        fmt::format(R"(<Service E="3" N="{}"/>)", service)))),
            kEnregistree);
  EXPECT_EQ(lignes.FIndexParIdent.Lister(service), TCardinalDynArray{autre});
}

TEST_F(Saisies, WhatAnEntryCostsFollowsItsSize) {
  Commencer();
  const auto contenus = [](int nombre) {
    std::string nouveaux;
    for (int i = 0; i < nombre; ++i) nouveaux += fmt::format(R"(<Contenu E="1" L="{}"/>)", i);
    return Programmes(Balise("Programme", R"(E="1" L="Long")", nouveaux));
  };
  EXPECT_THAT(Saisir("SaisieProgramme", contenus(2000)), HasSubstr("trop de changements"));
  std::string salles;
  for (int i = 0; i < 300; ++i) salles += Salle(Moi().Salle());
  EXPECT_THAT(Saisir("SaisieReservationDeSalle", Demandes(Demande(0, "20", salles))), HasSubstr("trop de changements"));
  const auto vide = file_size(fichier);
  ASSERT_EQ(Saisir("SaisieProgramme", contenus(100)), kEnregistree);
  const auto plein = file_size(fichier);

  const Cardinal programme = Base().Programme.NumeroArticleDeRessourceEtNom(Moi().Numero, "Long");
  const TCardinalDynArray parRang = Base().ProgrammeContenu.NumerosArticlesDeProgrammeNumero(programme);
  std::string suppressions;
  for (const Cardinal contenu : std::span(parRang).first(99)) {
    suppressions += Balise("Programme", N(Base().Programme, programme),
                           Balise("Contenu", R"(E="3")" + N(Base().ProgrammeContenu, contenu)));
  }
  ASSERT_EQ(Saisir("SaisieProgramme", Programmes(suppressions)), kEnregistree);
  EXPECT_LT(file_size(fichier) - plein, 3 * (plein - vide));
  EXPECT_EQ(Base().ProgrammeContenu.Get(parRang.back()).NoOrdre, 1);
}

TEST_F(Saisies, TheRollIsCalledAroundWhatIsSettled) {
  Commencer();
  const Seance seance = SeanceDe(Moi().Numero);
  const TypeCours cours = Base().Cours.Get(seance.Cours);
  const Cardinal excuse = Eleves(seance)[0], absent = Eleves(seance)[1];
  Changer([&] {
    Base().AbsenceEleve.Creer([&](TypeAbsenceEleve& absence) {
      absence.NumeroEleve = excuse;
      absence.SemaineDebut = absence.SemaineFin = seance.Semaine;
      absence.PlaceDebut = absence.PlaceFin = cours.Place + 1;
      absence.Reglee = true;
    });
  });
  // One sign for each place of the course.
  const auto vues = [&](Cardinal eleve) {
    std::string places;
    for (TypeSemaineEtPlace place{seance.Semaine, cours.Place}; places.size() < cours.Duree; ++place.Place) {
      const auto absences = Base().AbsenceEleve.NumerosAbsenceEleveParEleveEtPeriode(eleve, {place, place});
      places += absences.empty() ? '.' : Base().AbsenceEleve.Get(absences[0]).Reglee ? 'R' : 'A';
    }
    return places;
  };
  EXPECT_EQ(Saisir("SaisieAbsences", Appel(seance, Absence(excuse, 1) + Absence(absent, 1))), kEnregistree);
  EXPECT_EQ(vues(excuse), "AR" + std::string(cours.Duree - 2, 'A'));
  EXPECT_EQ(vues(absent), std::string(cours.Duree, 'A'));
  EXPECT_NE(Base().Appel.NumeroArticleDeCoursEtSemaine(seance.Cours, seance.Semaine), 0u);
  EXPECT_EQ(Saisir("SaisieAbsences", Appel(seance, Absence(excuse, 3), false)), kEnregistree);
  EXPECT_EQ(vues(excuse), ".R" + std::string(cours.Duree - 2, '.'));
  EXPECT_EQ(Base().Appel.NumeroArticleDeCoursEtSemaine(seance.Cours, seance.Semaine), 0u);
  EXPECT_TRUE(CopieEgale());
}

TEST_F(Saisies, ARollCountsAtTheHourThatItsPageHasShown) {
  Commencer();
  const Seance seance = SeanceDe(Moi().Numero);
  const auto modifier = [&](Cardinal TypeCours::*champ, Cardinal valeur) {
    Changer([&] { Base().Cours.Modifier(seance.Cours, [&](TypeCours& cours) { cours.*champ = valeur; }); });
  };
  const Cardinal place = Base().Cours.Get(seance.Cours).Place, absences = Base().AbsenceEleve.NombreArticles();
  const std::string appel = Appel(seance, Absence(Eleves(seance)[0], 1));
  modifier(&TypeCours::Place, place > 0 ? place - 1 : 1);
  EXPECT_THAT(Saisir("SaisieAbsences", appel + Nombre("Place", place)), HasSubstr("Ce cours a changé"));
  EXPECT_EQ(Base().AbsenceEleve.NombreArticles(), absences);
  EXPECT_EQ(Saisir("SaisieAbsences", appel), kEnregistree);  // from a page that does not tell
  modifier(&TypeCours::Place, place);
  EXPECT_EQ(Saisir("SaisieAbsences", appel + Nombre("Place", place)), kEnregistree);
}

TEST_F(Saisies, ThePortalGivesItsLoginToThoseItFindsByName) {
  Commencer();
  site.Parametres.Modifier([](auto& p) {
    p.ActiverLAccesENT = 1;
    p.ActiverEncryption = 0;
    p.IPAutorisees = {"127.0.0.1"};
  });
  const auto federer = [&](int espace, const auto& qui, std::string_view login, std::string_view suite = "") {
    const std::string requete = fmt::format(
        R"(<CAS_FederationIdentites><nom>{}</nom><prenom>{}</prenom><login>{}</login>{}<Espaces><Espace G="{}"/></Espaces></CAS_FederationIdentites>)",
        qui.Nom, qui.Prenom, login, suite, espace);
    const std::string reponse =
        navigateur.poster("/appelProxyCAS", "ParametresCAS=" + navigateur.Echapper(navigateur.EnAscii(requete)));
    EXPECT_TRUE(Attendre([&] { return site.Saisies.EstVide(); }));
    return reponse;
  };
  const TypeRessource& lui = Base().Ressource.Get(Moi().Numero);
  EXPECT_THAT(federer(0, lui, "p.neuf", R"(<Utilisateur G="2" N="1"/>)"), HasSubstr(Nombre("AvecSaisie", 1)));
  EXPECT_EQ(lui.IdentifiantCAS, "p.neuf");
  EXPECT_THAT(federer(0, lui, "p.neuf"), testing::AllOf(HasSubstr("<User"), Not(HasSubstr("AvecSaisie"))));
  const TypeEleve& eleve = Base().Eleve.Get(Eleves(SeanceDe(Moi().Numero))[0]);
  const std::string naissance =
      fmt::format(R"(<dateNaissance T="7">{}</dateNaissance>)", DateEnChaine(eleve.InfoNaissance.Date));
  federer(1, eleve, "e.neuf", naissance);
  EXPECT_EQ(eleve.IdentifiantCAS, "e.neuf");
}

TEST_F(Saisies, ForgedEntriesChangeNothing) {
  Commencer();
  const TBaseXiCX& b = Base();
  const Cardinal moi = Moi().Numero, monProgramme = Moi().Programme(), salle = Moi().Salle();
  const auto premier = [](const auto& table, auto condition) {
    for (const Cardinal numero : table.NumerosArticles()) {
      if (condition(table.Get(numero))) return numero;
    }
    throw std::runtime_error("the school has no such article in " + std::string(table.NomClasse()));
  };
  const Cardinal document = premier(b.DocumentJoint, [&](auto& d) { return d.NumeroProfesseur != moi; });
  const Cardinal collegue = b.DocumentJoint.Get(document).NumeroProfesseur;
  const Cardinal programme = b.Programme.NumerosArticlesDeRessourceNumero(collegue).at(0);
  const Cardinal contenu = b.ProgrammeContenu.NumerosArticlesDeProgrammeNumero(programme).at(0);
  const Cardinal service =
      b.RelationProgrammeRessource.Get(b.RelationProgrammeRessource.NumerosArticlesDeProgrammeNumero(programme).at(0))
          .IdentRPR;
  const Cardinal monDocument = b.DocumentJoint.NumerosArticlesDeProfesseurNumero(moi).at(0);
  const auto demandeDe = [&](bool mienne, bool enAttente) {
    const Cardinal numero = premier(b.DemandeReservation, [&](auto& d) {
      return (d.NumeroDemandeur == moi) == mienne && (d.EtatDemande == tdrDemandeAttente) == enAttente;
    });
    return Balise("Demande", R"(E="3")" + N(b.DemandeReservation, numero));
  };
  const Cardinal fermee = SallesAccessiblesALaReservation(b).at(1);
  Changer([&] {
    Base().Ressource.Modifier(fermee, [](TypeRessource& r) { r.AccessibleALaReservation = false; });
    Base().Ressource.Modifier(collegue, [](TypeRessource& r) { r.IdentifiantCAS = "pris"; });
  });
  Regler("AutoriserSaisieMultiSemaine", "false");
  Regler("AutoriserCommentaire", "false");
  const Cardinal libre = Moi().PlacesLibres(salle, 20).at(0), parJour = b.ParametresTemps->PlacesParJour;
  const Seance mienne = SeanceDe(moi);
  const TypeCours& monCours = b.Cours.Get(mienne.Cours);
  const Cardinal etranger =
      premier(b.Eleve, [&](auto& e) { return !FigureDans(Eleves(mienne), b.Eleve.IdentEnNumero(e.Ident)); });
  const std::string calendrier = N(b.Calendrier, b.Calendrier.NumeroDuCalendrierParDefaut());
  const auto dansLeMien = [&](std::string_view suite) {
    return Programmes(Balise("Programme", N(b.Programme, monProgramme), suite));
  };
  const std::string nouveauDocument = R"(E="1" N="4000000000" I="1" )";
  const std::string volDeLogin = Nombre("EcritureSurServeur", 4) + "<login>pirate</login>" +
                                 Balise("Utilisateur", R"(G="0")" + N(b.Ressource, collegue));
  const std::string incorrecte = "incorrecte", cloturee = "clôturée", coursChange = "Ce cours a changé";

  const std::string kI = "SaisieIndisponibilites", kR = "SaisieReservationDeSalle", kP = "SaisieProgramme",
                    kA = "SaisieAbsences";
  const std::array<std::string, 3> cas[] = {
      {kI, volDeLogin, incorrecte},
      {kI, DemiJour(2, 2, Semaines("Disponibilite", "2..40")),
       "La semaine du " + DateEnChaine(b.ParametresTemps->PremiereDate + 7) + " est clôturée."},
      {kI, DemiJour(7, 0, Semaines("Indisponibilite", "45")), incorrecte},
      {kI, DemiJour(258, 0, Semaines("Indisponibilite", "45")), incorrecte},
      {kI, DemiJour(2, 3, Semaines("Indisponibilite", "45")), incorrecte},
      {kI, DemiJour(2, 2, Semaines("Indisponibilite", "45,x")), incorrecte},
      {kI, DemiJour(2, 2, Semaines("Indisponibilite", "45") + Semaines("Disponibilite", "45")), incorrecte},
      {kI,
       DemiJour(monCours.Place / parJour + 1, monCours.Place % parJour < parJour / 2 - 1 ? 0 : 2,
                Semaines("Indisponibilite", std::to_string(mienne.Semaine))),
       "Vous avez cours"},
      {kR, Demandes(demandeDe(false, true)), "pas la vôtre"},
      {kR, Demandes(demandeDe(true, false)), "plus en attente"},
      {kR, Demandes(R"(<Demande E="3" N="999999"/>)"), "n'existe plus"},
      {kR, Demandes(demandeDe(true, true) + Demande(libre, "20", Salle(salle)) + Demande(libre, "2", "")), cloturee},
      {kR, Demandes(Demande(libre, "20", Salle(fermee))), "ne peut pas être réservée"},
      {kR, Demandes(Demande(libre, "20", Salle(collegue))), incorrecte},
      {kR, Demandes(Demande(libre, "20", Balise("Promotion", N(b.Ressource, fermee)))), incorrecte},
      {kR, Demandes(Demande(libre, "20", R"(<Matiere N="999999"/>)")), "n'existe plus"},
      {kR, Demandes(Demande(libre, "", "")), incorrecte},
      {kR, Demandes(Demande(libre, "20..21", "")), "choix de semaines"},
      {kR, Demandes(Demande(libre, "20", Balise("Periode", R"(G="5")" + calendrier))), incorrecte},
      {kR, Demandes(Demande(libre, "3..52", Balise("Periode", R"(G="1")" + calendrier))), incorrecte},
      {kR, Demandes(Demande(libre, "20", Chaine("Commentaire", "x"))), "commentaire"},
      {kR, Demandes(Demande(b.ParametresTemps->PlacesParSemaine, "20", "")), incorrecte},
      {kR, Demandes(Demande(parJour - 1, "20", "")), incorrecte},
      {kR, Demandes(Demande(libre, "20", "", 0)), incorrecte},
      {kR, Demandes(Demande(1, "20", "", 0xFFFFFFFF)), incorrecte},
      {kR, Demandes(Demande(monCours.Place, std::to_string(mienne.Semaine), "")), "libre"},
      {kP, Programmes(Balise("Programme", R"(E="3")" + N(b.Programme, programme))), "pas le vôtre"},
      {kP, Programmes(Balise("Programme", R"(E="2" L="x")" + N(b.Programme, programme))), "pas le vôtre"},
      {kP,
       Balise("Professeur", N(b.Ressource, collegue)) +
           Programmes(Balise("Programme", N(b.Programme, programme), R"(<Contenu E="1" L="x"/>)")),
       "pas le vôtre"},
      {kP, dansLeMien(Balise("Contenu", R"(E="3")" + N(b.ProgrammeContenu, contenu))), "de ce programme"},
      {kP, dansLeMien(Balise("Contenu", R"(E="2" L="x")" + N(b.ProgrammeContenu, contenu))), "de ce programme"},
      {kP, dansLeMien(fmt::format(R"(<Service E="3" N="{}"/>)", service)), "de ce programme"},
      {kP,
       dansLeMien(
           Balise("Contenu", R"(E="1" L="x")", Balise("DocumentJoint", R"(E="1")" + N(b.DocumentJoint, document)))),
       "pas le vôtre"},
      {kP, dansLeMien(R"(<Contenu E="1" L="x"/><Contenu E="1" L="X"/>)"), "déjà un contenu"},
      {kP, dansLeMien(R"(<Contenu E="1" L=" "/>)"), "un nom"},
      {kP, dansLeMien(R"(<Contenu E="1" L="&#xFFFF;"/>)"), incorrecte},
      {kP, dansLeMien(R"(<Contenu E="1" L="[&#1;-]faux.pdf"/>)"), incorrecte},
      {kP, dansLeMien(Balise("Contenu", R"(E="1" L="x")", Nombre("NbrSeances", 0xFFFFFFFF))), incorrecte},
      {kP, Documents(R"(E="3")" + N(b.DocumentJoint, document)), "pas le vôtre"},
      {kP, Documents(R"(E="2" I="1")" + N(b.DocumentJoint, document)), "pas le vôtre"},
      {kP, Documents(R"(E="1" N="4000000000" L="a.pdf" I="2")"), "pas été reçu"},
      {kP, Documents(R"(E="1" L="a.pdf" I="1")" + N(b.DocumentJoint, document)), incorrecte},
      {kP, Documents(nouveauDocument + R"(L="../a.pdf")"), "nom de fichier"},
      {kP, Documents(nouveauDocument + R"(L="..\1\a.pdf")"), "nom de fichier"},
      {kP, Documents(nouveauDocument + R"(L="a&#10;.pdf")"), "nom de fichier"},
      // The disk has been written to by the time these fail.
      {kP, Documents(nouveauDocument + R"(L="a.pdf")") + dansLeMien(R"(<Contenu E="1"/>)"), "un nom"},
      {kP,
       Balise("ListeDocumentJoints", "",
              Balise("DocumentJoint", nouveauDocument + R"(L="a.pdf")") +
                  Balise("DocumentJoint", R"(E="1" N="4000000001" I="1" L="b.pdf")")),
       "pas été reçu"},
      {kP, Documents(R"(E="2" L="b.pdf" I="1")" + N(b.DocumentJoint, monDocument)) + dansLeMien(R"(<Contenu E="1"/>)"),
       "un nom"},
      {kP,
       Balise("ListeDocumentJoints", "",
              Balise("DocumentJoint", R"(E="3")" + N(b.DocumentJoint, monDocument)) +
                  Balise("DocumentJoint", R"(E="3")" + N(b.DocumentJoint, document))),
       "pas le vôtre"},
      {kA, Appel(SeanceDe(collegue), ""), coursChange},
      {kA, Appel({mienne.Cours, 52}, ""), coursChange},
      {kA, Appel({mienne.Cours, 0}, ""), coursChange},
      {kA, Appel(SeanceDe(moi, TypeDomaine::Intervalle(1, 2)), ""), cloturee},
      {kA, Appel(mienne, Absence(Eleves(mienne)[0], 1) + Absence(etranger, 1)), "ne suit pas"},
  };
  const auto disque = Disque();
  navigateur.arguments = "&IDSaisie=s";
  for (const auto& [fonction, saisie, refus] : cas) {
    navigateur.Televerser("a.pdf", "s", "1", "contenu");
    EXPECT_THAT(Saisir(fonction, saisie), testing::AllOf(HasSubstr(R"(<Echec G="0")"), HasSubstr(refus))) << saisie;
    ASSERT_TRUE(Disque() == disque) << saisie;
  }
  EXPECT_THAT(LireFichier(application->Journal.GetJournalHTML().NomFichier()),
              HasSubstr(fmt::format("Appel, {} {} : ", b.Ressource.Get(moi).Nom, b.Ressource.Get(moi).Prenom)));

  // What a web server of ours would not let through.
  const std::string lui = Balise("Professeur", N(b.Ressource, moi));
  const std::string loginPris = "<login>pris</login>";
  for (const std::string& saisie :
       {Nombre("EcritureSurServeur", 1) + volDeLogin, volDeLogin + R"(<Utilisateur G="2" N="1"/>)",
        Nombre("EcritureSurServeur", 4) + loginPris + Balise("Utilisateur", R"(G="0")" + N(b.Ressource, moi)),
        Nombre("EcritureSurServeur", 6) + lui, Nombre("EcritureSurServeur", 0) + lui + Chaine("MotDePasseNouveau", "x"),
        std::string("<")}) {
    const IResultat resultat =
        Acceder<IServiceRirazOve>(client.Base).TraiterSaisiesNet("<P>" + saisie + "</P>", nullptr);
    EXPECT_TRUE(resultat && resultat->GetEstUneErreur()) << saisie;
    ASSERT_TRUE(Disque() == disque) << saisie;
  }
  EXPECT_TRUE(CopieEgale());
  EXPECT_THAT(Navigateur(HttpEspace_Etudiants).Appeler("TraitementEnCours", R"(<Traitement N="1"/>)"),
              Not(HasSubstr("Echec")));
}

TEST_F(Saisies, AnEntryNeedsItsTeacherItsSpaceAndItsPage) {
  Commencer();
  const std::string motDePasse = Chaine("MotDePasseNouveau", "un très long secret");
  const std::string fonctions[] = {"SaisieMotDePasse", "SaisieIndisponibilites", "SaisieReservationDeSalle",
                                   "SaisieProgramme", "SaisieAbsences"};
  NavigateurDeTest mobile = Navigateur(HttpMobile_Enseignants);
  mobile.SeConnecter(Moi().Lui(), professeur.MotDePasse);
  const auto publier = [&](bool publie) {
    TXiPublicationSurInternet& reglages = Base().PublicationSurInternet;
    for (const Cardinal numero : reglages.NumerosArticles()) {
      const bool saisie =
          reglages.Get(numero).Nom == "Onglet" && FigureDans({1, 6, 8, 9, 10, 13}, reglages.Get(numero).Indice);
      if (saisie) reglages.Modifier(numero, [&](auto& r) { r.Publie = publie; });
    }
  };
  Changer([&] { publier(false); });
  for (NavigateurDeTest visiteur : {Navigateur(HttpEspace_Enseignants), Navigateur(HttpEspace_Etudiants), mobile,
                                    Connecte(professeur.MotDePasse)}) {
    for (const std::string& fonction : fonctions) visiteur.Appeler(fonction, motDePasse);
    EXPECT_EQ(visiteur.Televerser("a.pdf", "s", "1", "contenu").find("a.pdf"), std::string::npos);
    EXPECT_TRUE(site.Saisies.EstVide());
  }
  for (const std::string& fonction : fonctions) EXPECT_EQ(Envoyer(fonction, motDePasse), 0u);  // came before the change
  Changer([&] { publier(true); });
  for (const std::string& fonction : fonctions) EXPECT_NE(Envoyer(fonction, motDePasse), 0u);
}

TEST_F(Saisies, ABookingIsMadeOnceWhereverTheLinkIsCut) {
  Coupeur coupeur(boucle, port);
  client.Connecter(coupeur.Port());
  ASSERT_TRUE(Attendre([&] { return client.Net.EstAJour(); }));
  navigateur = Connecte(professeur.MotDePasse);
  Regler("AutoriserSaisieInvalide", "true");  // or a second one would be refused
  const TCardinalDynArray places = Moi().PlacesLibres(Moi().Salle(), 20);
  const auto reserver = [&](const std::string& commentaire) {
    return Envoyer("SaisieReservationDeSalle", Demandes(Demande(places[0], "20", Chaine("Commentaire", commentaire))));
  };

  Cardinal saisie = reserver("avant");
  client.Net.ClientDonnees.Desactiver(MDA_Aucun, "coupé");
  EXPECT_EQ(reserver("pendant la coupure"), 0u);
  EXPECT_EQ(Issue(saisie), kEnregistree);
  EXPECT_EQ(DemandesCommentees("avant").size(), 1u);

  // The frames of a call: the request, the changes, the answer.
  for (const int trames : {1, 2, 3}) {
    saisie = reserver(std::to_string(trames));
    coupeur.Restantes = trames;
    ASSERT_TRUE(Attendre([&] { return !client.Net.EstAJour(); }));
    EXPECT_THAT(Issue(saisie), HasSubstr(trames < 3 ? R"(<Echec G="1")" : kEnregistree)) << trames;
    EXPECT_EQ(DemandesCommentees(std::to_string(trames)).size(), 1u) << trames;
  }
  EXPECT_TRUE(CopieEgale());

  // At the end of the program what waits is sent, and nothing more is taken.
  saisie = reserver("dernière");
  EXPECT_FALSE(liaison->Transmission.Arreter());
  EXPECT_EQ(reserver("trop tard"), 0u);
  EXPECT_TRUE(Attendre([&] { return liaison->Transmission.Arreter(); }));
  EXPECT_EQ(DemandesCommentees("dernière").size(), 1u);
}

TEST_F(Saisies, ARequestThatComesTwiceMakesOneEntry) {
  Commencer();
  navigateur.ordre += 3;  // calls that were lost on their way
  navigateur.poster = [poster = navigateur.poster](const std::string& chemin, const std::string& formulaire) {
    const std::string reponse = poster(chemin, formulaire);
    poster(chemin, formulaire);
    return reponse;
  };
  const Cardinal saisie = Envoyer("SaisieProgramme", Programmes(R"(<Programme E="1" L="Neuf"/>)"));
  EXPECT_EQ(site.Saisies.NombreRequetes(), 1u);
  EXPECT_EQ(Issue(saisie), kEnregistree);
}

// It may bear another name, or have come from another main server.
TEST_F(Saisies, ATeacherAndHisEntriesStayInTheirBase) {
  Commencer();
  for (const auto& [autre, autrePort] : {std::pair("Autre.cmx", port), {"ailleurs/Autre.cmx", std::uint16_t{0}}}) {
    SCOPED_TRACE(autre);
    Envoyer("SaisieMotDePasse", Chaine("MotDePasseNouveau", "un très long secret"));
    client.Net.ClientDonnees.Desactiver(MDA_Aucun, "coupé");
    serveur.reset();
    create_directories((dossier / autre).parent_path());
    std::filesystem::copy(fichier, dossier / autre);
    client.Connecter(serveur.emplace(boucle, journal, dossier / autre).Ecouter({TIPAddress::Loopback(), autrePort}));
    ASSERT_TRUE(Attendre([&] { return client.Net.EstAJour() && site.Saisies.EstVide(); }));
    EXPECT_EQ(Base().Ressource.Get(Moi().Numero).MotDePasse, professeur.MotDePasse);
    EXPECT_THAT(LireFichier(application->Journal.GetJournalHTML().NomFichier()), HasSubstr("Une autre base"));
    EXPECT_THAT(navigateur.Appeler("PageProgramme", ""), HasSubstr("<Erreur G="));
    navigateur = Connecte(professeur.MotDePasse);
  }
}

}  // namespace
