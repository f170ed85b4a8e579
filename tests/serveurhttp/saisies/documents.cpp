// Attached documents: from the teacher's browser to the main server, and from there to every web server.
#include <future>
#include <random>

#include "liaison/fichiers/ordre_telechargement.h"
#include "services/interfaces/fichiers/fichier_externe.h"
#include "tests/serveurhttp/saisies/site_relie.h"

using testing::HasSubstr;

namespace {

constexpr std::size_t kTailleMaxFichier = THttpBufferSaisieClientLeger::kTailleMaxFichier;

Octets OctetsQuelconques(std::size_t taille) {
  std::minstd_rand hasard(taille);
  Octets octets(taille, '\0');
  for (char& octet : octets) octet = static_cast<char>(hasard());
  return octets;
}

struct DocumentsJoints : SiteRelie {
  explicit DocumentsJoints(std::chrono::milliseconds intervalle = std::chrono::milliseconds(1))
      : SiteRelie({.Intervalle = intervalle}) {
    site.DemarrerPublication(0);
  }

  std::string Joindre(const std::string& attributs, const Octets& contenu, std::string_view suite = "") {
    navigateur.arguments = "&IDSaisie=a1";
    EXPECT_EQ(navigateur.Televerser("envoi", "a1", "7", contenu), "envoi");
    return Saisir("SaisieProgramme", Documents(attributs + R"( I="7")") + std::string(suite));
  }
  Cardinal Fichier(const std::string& nom) {
    return Base().FichierExterne.NumeroArticleDeGenreEtCheminRelatif(
        GenreDocumentJoint, Base().DocumentJoint.MakePathRelatifFichier(Moi().Numero, nom));
  }
  std::string Document(const std::string& nom) {
    return N(Base().DocumentJoint, Base().DocumentJoint.NumerosArticlesDeFichierExterneNumero(Fichier(nom)).at(0));
  }
  // As his page gives it.
  std::string Url(const std::string& nom) {
    const std::string page = navigateur.Appeler("PageProgramme", "");
    return NavigateurDeTest::Variable(page.substr(page.rfind("L=\"" + nom + '"')), "Url");
  }
  // The whole answer, over a connection and without a session.
  std::string Telecharger(const std::string& url) {
    auto page = std::async([&, port = site.Serveur.Port()] { return Dialogueur(port).Page("/" + url); });
    Attendre([&] { return page.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    return page.get();
  }
  bool EstServi(const std::string& url, const Octets& contenu) {
    return Attendre([&] { return Lire(url).Statut == 200; }) && Telecharger(url).ends_with("\r\n\r\n" + contenu);
  }
  std::filesystem::path Copie(Cardinal fichier) {
    return programme / "wwwroot" /
           Base().FichierExterne.CheminRelatif(fichier, TXiFichierExterne::TypeRepertoireGenre::Avec);
  }
  std::string JournalDuCache() {
    const auto journaux = application->Journal.GetJournalHTML().NomFichier().parent_path();
    return TryLireFichier(journaux / "Ecole/JournalCache.log").value_or("");
  }
  // Copies that could not be written.
  int Refus() {
    const std::string journal = JournalDuCache();
    int nombre = 0;
    for (auto i = journal.find("Réception en"); i != journal.npos; i = journal.find("Réception en", i + 1)) ++nombre;
    return nombre;
  }
};

TEST_F(DocumentsJoints, ADocumentIsServedAsItWasUploadedAndFollowsItsChanges) {
  Commencer();
  const std::string nom = "Été 100% + n°1 #2?.pdf";
  const Octets cours = OctetsQuelconques(1'500'000);
  const std::string contenu = R"(<Contenu E="1" L="Avec document"><DocumentJoint E="1" N="4000000001"/></Contenu>)";
  ASSERT_EQ(Joindre(R"(E="1" N="4000000001" L=")" + nom + '"', cours,
                    Programmes(Balise("Programme", N(Base().Programme, Moi().Programme()), contenu))),
            kEnregistree);
  const Cardinal document = Base().DocumentJoint.NumerosArticlesDeFichierExterneNumero(Fichier(nom)).at(0);
  EXPECT_EQ(Base().RelationDocumentJoint.NumerosArticlesDeDocumentJointNumero(document).size(), 1u);
  const std::string url = Url(nom);
  EXPECT_THAT(url, testing::MatchesRegex("DocumentsJoints/[0-9]+/[-%._0-9a-zA-Z]+"));
  EXPECT_TRUE(EstServi(url, cours));
  EXPECT_EQ(Lire(url).Disposition, "");
  // Its files went with the entry.
  EXPECT_THAT(Saisir("SaisieProgramme", Documents(R"(E="1" N="4000000001" L="b" I="7")")), HasSubstr("pas été reçu"));

  ASSERT_EQ(Saisir("SaisieProgramme", Documents(R"(E="2" L="page.html")" + Document(nom))), kEnregistree);
  EXPECT_EQ(Lire(url).Statut, 404u);
  EXPECT_EQ(Lire(Url("page.html")).Statut, 200u);  // at once: the copy has followed
  EXPECT_THAT(Telecharger(Url("page.html")).substr(0, 400), HasSubstr("Content-Disposition: attachment\r\n"));
  ASSERT_EQ(Saisir("SaisieProgramme", Documents(R"(E="2" L="Page.html")" + Document("page.html"))), kEnregistree);
  EXPECT_EQ(Lire(Url("Page.html")).Statut, 200u);

  const Octets exact = OctetsQuelconques(65'536);
  ASSERT_EQ(Joindre(R"(E="2")" + Document("Page.html"), exact), kEnregistree);
  EXPECT_TRUE(EstServi(Url("Page.html"), exact));
  ASSERT_EQ(Joindre(R"(E="2")" + Document("Page.html"), ""), kEnregistree);
  EXPECT_TRUE(EstServi(Url("Page.html"), ""));

  const auto copie = Copie(Fichier("Page.html")), original = Base().FichierExterne.CheminComplet(Fichier("Page.html"));
  ASSERT_EQ(Saisir("SaisieProgramme", Documents(R"(E="3")" + Document("Page.html"))), kEnregistree);
  EXPECT_FALSE(exists(copie) || exists(original));
}

struct DocumentsSansTelechargement : DocumentsJoints {
  DocumentsSansTelechargement() : DocumentsJoints(std::chrono::hours(1)) {}
};

TEST_F(DocumentsSansTelechargement, ADocumentCanBeReadAsSoonAsItsEntryIsStored) {
  Commencer();
  ASSERT_EQ(Joindre(R"(E="1" N="4000000001" L="a.pdf")", "premier"), kEnregistree);
  EXPECT_THAT(Telecharger(Url("a.pdf")), testing::EndsWith("\r\n\r\npremier"));
  ASSERT_EQ(Joindre(R"(E="2")" + Document("a.pdf"), "second"), kEnregistree);
  EXPECT_THAT(Telecharger(Url("a.pdf")), testing::EndsWith("\r\n\r\nsecond"));

  std::string documents;
  navigateur.arguments = "&IDSaisie=a2";
  const Octets cours = OctetsQuelconques(3'000'000), contenus[] = {Octets(cours.size(), 'x'), cours, cours};
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(navigateur.Televerser("envoi", "a2", std::to_string(i), contenus[i]), "envoi");
    documents += Balise("DocumentJoint", fmt::format(R"(E="1" N="400000000{0}" L="{0}.pdf" I="{0}")", i));
  }
  ASSERT_EQ(Saisir("SaisieProgramme", Balise("ListeDocumentJoints", "", documents)), kEnregistree);
  for (int i = 0; i < 3; ++i)
    EXPECT_TRUE(Telecharger(Url(fmt::format("{}.pdf", i))).ends_with("\r\n\r\n" + contenus[i]));
}

TEST_F(DocumentsJoints, ABrowserSeesThatADocumentHasTakenTheNameOfAnother) {
  Relier();
  auto& service = Acceder<IServiceFichierExterne>(Base());
  Cardinal ancien = 0, nouveau = 0;
  Changer([&] {
    ancien = service.CreerFichier("d/a", GenreDocumentJoint, "ancien");
    nouveau = service.CreerFichier("d/b", GenreDocumentJoint, "nouveau");
  });
  ASSERT_TRUE(EstServi("DocumentsJoints/d/a", "ancien") && EstServi("DocumentsJoints/d/b", "nouveau"));
  const auto maintenant = std::filesystem::file_time_type::clock::now();
  last_write_time(Copie(ancien), maintenant - std::chrono::minutes(1));
  last_write_time(Copie(nouveau), maintenant - std::chrono::hours(2));
  const std::string date = DateHttp(Lire("DocumentsJoints/d/a").LastModified);
  Changer([&] {
    service.SupprimerFichier(ancien, false);
    service.RenommerFichier(nouveau, "d/a");
  });
  EXPECT_EQ(Repondre("GET /DocumentsJoints/d/a HTTP/1.1\r\nIf-Modified-Since: " + date + "\r\n\r\n", "").Statut, 200u);
}

// Each change meets the cache at another step of its download.
TEST_F(DocumentsJoints, ChangesDuringADownloadLeaveOnlyTheRightCopy) {
  Relier();
  auto& service = Acceder<IServiceFichierExterne>(Base());
  Cardinal fichier = 0;
  Changer([&] { fichier = service.CreerFichier("d/0", GenreDocumentJoint, "0"); });
  Octets contenu;
  for (int tour = 1; tour <= 40; ++tour) {
    contenu = OctetsQuelconques(1000 + tour);
    Changer([&] { service.EcrireContenu(fichier, contenu, false); });
    for (int pas = 0; pas < tour % 10; ++pas) boucle.Tourner(true);
    if (tour % 3 != 0) Changer([&] { service.RenommerFichier(fichier, fmt::format("d/{}", tour)); });
  }
  EXPECT_TRUE(Attendre([&] {
    return TryLireFichier(Copie(fichier)) == contenu &&
           std::ranges::distance(std::filesystem::directory_iterator(Copie(fichier).parent_path())) == 1;
  }));
}

TEST_F(DocumentsJoints, ACopyThatTheDiskRefusesIsFetchedUntilItTakesIt) {
  application->RegistreApplication.EcrireValeurSession("JournalCacheFichiersExternes", "TacheDeFond=2");
  Relier();
  const auto obstacle = programme / "wwwroot/DocumentsJoints/d";
  create_directories(obstacle.parent_path());
  RemplacerFichier(obstacle, "");  // where a folder is needed
  Cardinal fichier = 0;
  Changer([&] { fichier = Acceder<IServiceFichierExterne>(Base()).CreerFichier("d/1", GenreDocumentJoint, "1"); });
  ASSERT_TRUE(Attendre([&] { return Refus() > 6; }));
  std::filesystem::remove(obstacle);
  EXPECT_TRUE(Attendre([&] { return TryLireFichier(Copie(fichier)) == "1"; }));
}

TEST_F(DocumentsJoints, LentUploadsAreBoundedAndBelongToTheirSession) {
  Commencer();
  const std::string nouveau = Documents(R"(E="1" N="4000000000" L="a.pdf" I="1")");
  EXPECT_EQ(navigateur.Televerser("a.pdf", "s", "1", "contenu", "autre.pdf"), "");
  EXPECT_EQ(navigateur.Televerser("a.pdf", "s", "1", Octets(kTailleMaxFichier + 1, 'x')), "");
  NavigateurDeTest autre = Connecte(professeur.MotDePasse);
  EXPECT_EQ(autre.Televerser("a.pdf", "s", "1", "contenu"), "a.pdf");
  navigateur.arguments = "&IDSaisie=s";
  EXPECT_THAT(Saisir("SaisieProgramme", nouveau), HasSubstr("pas été reçu"));

  // Nine, since as much again is for the others. The tenth is refused, and takes them along.
  const Octets gros(kTailleMaxFichier, 'x');
  for (int fichier = 1; fichier <= 19; ++fichier) {
    EXPECT_EQ(autre.Televerser("a.pdf", "s", std::to_string(fichier), gros), fichier == 10 ? "" : "a.pdf") << fichier;
  }
  avance = std::chrono::minutes(20);
  EXPECT_EQ(navigateur.Televerser("a.pdf", "s", "1", gros), "");
  avance = std::chrono::minutes(40);  // the other has left
  EXPECT_EQ(navigateur.Televerser("a.pdf", "s", "1", gros), "a.pdf");
}

TEST_F(DocumentsJoints, WhatBrokenUploadsHaveLeftBehindGivesWayToTheNextAttempt) {
  Commencer();
  const Octets gros(10'000'000, 'x');
  const auto televerser = [&](const std::string& idSaisie) {
    navigateur.arguments = "&IDSaisie=" + idSaisie;
    for (int fichier = 1; fichier <= 5; ++fichier) {
      EXPECT_EQ(navigateur.Televerser("a.pdf", idSaisie, std::to_string(fichier), gros), "a.pdf") << idSaisie;
    }
  };
  for (const char* essai : {"a", "b", "c"}) televerser(essai);
  navigateur = Connecte(professeur.MotDePasse);  // the page was loaded again
  televerser("d");
  EXPECT_EQ(Saisir("SaisieProgramme", Documents(R"(E="1" N="4000000000" L="a.pdf" I="5")")), kEnregistree);
}

TEST_F(DocumentsJoints, AtTheStartCopiesAreBroughtInLineWithTheBase) {
  application->RegistreApplication.EcrireValeurSession("JournalCacheFichiersExternes", "Analyse=2, TacheDeFond=1");
  const Octets gros = OctetsQuelconques(200'000);
  TXiFichierExterne& fichiers = Base().FichierExterne;
  const auto creer = [&](const char* nom, const Octets& contenu) {
    return Acceder<IServiceFichierExterne>(Base()).CreerFichier(nom, GenreDocumentJoint, contenu);
  };
  const Cardinal bon = creer("bon", gros), altere = creer("altere", gros), coupe = creer("coupe", gros),
                 perdu = creer("perdu", gros), falsifie = creer("falsifie", "vrai");
  const TCardinalDynArray numeros = fichiers.GetListeFichiersExternesDuGenre(GenreDocumentJoint);
  create_directories(Copie(bon).parent_path());
  RemplacerFichier(Copie(bon), gros);
  RemplacerFichier(Copie(altere), Octets(gros.size(), 'x'));
  RemplacerFichier(Copie(coupe), "");
  std::filesystem::remove(fichiers.CheminComplet(perdu));
  RemplacerFichier(fichiers.CheminComplet(falsifie), "faux");
  const auto orphelin = programme / "wwwroot/DocumentsJoints/orphelin.pdf";
  RemplacerFichier(orphelin, "x");
  const auto etatDuBon = TryEtat(Copie(bon));

  Relier();
  EXPECT_TRUE(Attendre([&] {
    return std::ranges::all_of(numeros,
                               [&](Cardinal n) {
                                 return n == perdu || n == falsifie ||
                                        TryLireFichier(Copie(n)) == LireFichier(fichiers.CheminComplet(n));
                               }) &&
           JournalDuCache().find("CRFEX_FichierInexistant") != std::string::npos &&
           JournalDuCache().find("CRFEX_FichierDesynchroniseBase") != std::string::npos;
  }));
  EXPECT_EQ(TryEtat(Copie(bon)), etatDuBon);
  EXPECT_FALSE(exists(orphelin) || exists(Copie(perdu)) || exists(Copie(falsifie)));
  EXPECT_THAT(JournalDuCache(), testing::AllOf(HasSubstr("Fichier ok"), testing::Not(HasSubstr("bout suivant"))));

  const std::string url = Copie(bon).lexically_relative(programme / "wwwroot");
  EXPECT_EQ(Lire(url).Statut, 200u);
  serveur.reset();
  ASSERT_TRUE(Attendre([&] { return !client.Net.EstAJour(); }));
  EXPECT_EQ(Lire(url).Statut, 404u);
}

struct DocumentsParPasLents : DocumentsJoints {
  static constexpr std::chrono::milliseconds kPas{300};
  DocumentsParPasLents() : DocumentsJoints(kPas) {}
};

TEST_F(DocumentsParPasLents, OnlyAFailureWaitsForTheNextStep) {
  application->RegistreApplication.EcrireValeurSession("JournalCacheFichiersExternes", "TacheDeFond=2");
  const auto creer = [&](const std::string& nom) {
    return Acceder<IServiceFichierExterne>(Base()).CreerFichier(nom, GenreDocumentJoint, OctetsQuelconques(100'000));
  };
  TCardinalDynArray nouveaux;
  for (int i = 0; i < 120; ++i) nouveaux.push_back(creer(fmt::format("d/{}", i)));
  const auto debut = Boucle::Horloge::now();
  Relier();
  EXPECT_TRUE(Attendre([&] { return std::ranges::all_of(nouveaux, [&](Cardinal n) { return exists(Copie(n)); }); }));
  EXPECT_LT(Boucle::Horloge::now() - debut, nouveaux.size() * kPas / 2);

  RemplacerFichier(programme / "wwwroot/DocumentsJoints/refuse", "");  // where a folder is needed
  Changer([&] { creer("refuse/1"); });
  ASSERT_TRUE(Attendre([&] { return Refus() > 0; }));
  const auto premier = Boucle::Horloge::now();
  ASSERT_TRUE(Attendre([&] { return Refus() > 2; }));
  EXPECT_GT(Boucle::Horloge::now() - premier, kPas);
}

TEST_F(DeuxBoutsEcole, TheMainServerGivesOnlyPiecesThatExist) {
  Relier();
  const TXiFichierExterne& fichiers = serveur->Base.FichierExterne;
  const Cardinal numero = fichiers.GetListeFichiersExternesDuGenre(GenreDocumentJoint).at(0),
                 ident = fichiers.NumeroEnIdent(numero);
  const Octets contenu = fichiers.GetStream(numero);
  constexpr std::int64_t kTout = std::numeric_limits<std::int64_t>::max();
  const std::tuple<Cardinal, Cardinal, std::int64_t, std::int64_t, TypeCompteRenduActionFichierExterne, Octets> cas[] =
      {{0, ident, 0, kTout, CRFEX_OK, contenu},        {0, ident, 5, 3, CRFEX_OK, contenu.substr(5, 3)},
       {0, ident, kTout, kTout, CRFEX_OK, ""},         {0, ident, -1, 3, CRFEX_ErreurIndetermine, ""},
       {0, ident, 0, -1, CRFEX_ErreurIndetermine, ""}, {9, ident, 0, 3, CRFEX_ErreurIndetermine, ""},
       {0, 999999, 0, 3, CRFEX_ArticleInexistant, ""}};
  for (const auto& [base, identFichier, position, taille, compteRendu, octets] : cas) {
    TOrdreTelechargementFichierExterne ordre;
    std::tie(ordre.FIBase, ordre.FIdentFichierExterne, ordre.FPosition, ordre.FTailleATelecharger) =
        std::tie(base, identFichier, position, taille);
    EXPECT_EQ(ordre.Executer(client.Serveur()), nullptr);
    EXPECT_EQ(std::tie(ordre.FCompteRendu, ordre.FStream), std::tie(compteRendu, octets)) << position << ' ' << taille;
  }
}

}  // namespace
