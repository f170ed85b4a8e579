// What web servers send of their visitors' entries, without a web server.
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>

#include "regles/web/genre_saisie.h"
#include "services/interfaces/administration/saisies_net.h"
#include "tests/serveur/deux_bouts.h"
#include "tests/serveurhttp/saisies/documents_de_saisie.h"

using testing::HasSubstr;
using testing::Not;
using enum TypeGenreRessource;

namespace {

struct SaisiesRecues : DeuxBoutsEcole {
  // What the teacher is told.
  std::string Saisir(TypeGenreSaisie genre, std::string_view contenu,
                     const std::shared_ptr<TDictionnaireFlux>& fichiers = {}) {
    const auto qui = Balise("Professeur", N(client.Base.Ressource, lui));
    return TexteComplet(
        Acceder<IServiceRirazOve>(client.Base)
            .TraiterSaisiesNet(Balise("P", "", Nombre(kVariableGenreSaisie, genre) + qui + std::string(contenu)),
                               fichiers));
  }
  void SetUp() override {
    Relier();
    lui = Enseignant(client.Base, professeur.Identifiant).Numero;
  }
  Cardinal lui = 0;
};

TEST_F(SaisiesRecues, OneTeacherDoesNotFillTheDiskOfAll) {
  const Cardinal moi = lui, collegue = client.Base.Ressource.FIndexParGenreEtIdentifiant.Lister(Professeur).back();
  ASSERT_NE(moi, collegue);
  const auto saisir = [&](Cardinal qui, std::size_t taille) {
    lui = qui;
    return Saisir(GS_Programme, std::string(taille, ' '));
  };
  for (int i = 0; i < 9; ++i) EXPECT_EQ(saisir(moi, 5'000'000), "");
  EXPECT_THAT(saisir(moi, 5'000'000), HasSubstr("continuez demain"));
  EXPECT_THAT(Saisir(GS_IdentiteCAS, ""), Not(HasSubstr("continuez demain")));  // the portal names whom it likes
  EXPECT_EQ(Saisir(GS_MotDePasse, R"(<MotDePasseNouveau T="3">Nacelle-Topaze-91</MotDePasseNouveau>)"), "");
  EXPECT_EQ(saisir(collegue, 1'000'000), "");
}

TEST_F(SaisiesRecues, WhatFewBytesHaveTheServerWriteAgainCounts) {
  const std::string cree = Balise("Contenu", R"(E="1" L="B")", Chaine("Descriptif", std::string(99'000, 'd')));
  ASSERT_EQ(Saisir(GS_Programme, Programmes(Balise("Programme", R"(E="1" L="A")", cree))), "");
  const Cardinal programme = client.Base.Programme.FIndexParRessourceEtNom.Trouver(lui, "A");
  const Cardinal contenu = client.Base.ProgrammeContenu.NumerosArticlesDeProgrammeNumero(programme).back();
  const auto changer = [&](int fois) {
    std::string changements;
    for (int i = 0; i < fois; ++i) {
      changements += Balise("Contenu", N(client.Base.ProgrammeContenu, contenu) + R"( E="2")", Nombre("NbrSeances", i));
    }
    return Saisir(GS_Programme, Programmes(Balise("Programme", N(client.Base.Programme, programme), changements)));
  };
  EXPECT_EQ(changer(200), "");  // more than anybody saves on a long day
  const auto taille = std::filesystem::file_size(fichier);
  EXPECT_THAT(changer(500), HasSubstr("continuez demain"));
  EXPECT_EQ(std::filesystem::file_size(fichier), taille);
  EXPECT_TRUE(CopieEgale());
}

TEST_F(SaisiesRecues, WaitUntilTheDiskHasRoomForAllOthers) {
  const auto saisir = [&] { return Saisir(GS_MotDePasse, Chaine("MotDePasseNouveau", "Nacelle-Topaze-91")); };
  std::uint64_t& laissee = serveur->Saisies.PlaceLaissee;
  for (const std::size_t annonces : {1, 2}) {
    const std::uint64_t ordinaire = std::exchange(laissee, std::filesystem::space(dossier / "").capacity);
    EXPECT_THAT(saisir(), HasSubstr("réessayez plus tard"));
    EXPECT_THAT(saisir(), HasSubstr("réessayez plus tard"));
    std::size_t lignes = 0;
    for (std::size_t i = 0; (i = journal.Texte.find("presque plein", i)) != std::string::npos; ++i) ++lignes;
    EXPECT_EQ(lignes, annonces) << journal.Texte;
    laissee = ordinaire;
    EXPECT_EQ(saisir(), "");
  }
}

// What a teacher has is written on one page of his, while everybody waits.
TEST_F(SaisiesRecues, WhatATeacherHasFitsOnAPage) {
  const auto programme = [&](const std::string& nom, int contenus, std::size_t taille) {
    std::string texte;
    for (int i = 0; i < contenus; ++i) {
      texte += Balise("Contenu", fmt::format(R"(E="1" L="{}")", i), Chaine("Descriptif", std::string(taille, 'd')));
    }
    return Saisir(GS_Programme, Programmes(Balise("Programme", fmt::format(R"(E="1" L="{}")", nom), texte)));
  };
  EXPECT_THAT(programme("A", 1, 100'000), HasSubstr("partagez-le"));
  EXPECT_EQ(programme("A", 45, 20'000) + programme("B", 45, 20'000) + programme("C", 45, 20'000), "");
  EXPECT_THAT(programme("D", 45, 20'000), HasSubstr("supprimez d'abord"));
  EXPECT_EQ(programme("D", 1, 20'000), "");

  const Enseignant moi(client.Base, professeur.Identifiant);
  const auto demander = [&] {
    return Saisir(GS_ReservationDeSalle, Demandes(Demande(moi.PlacesLibres(moi.Salle(), 30).at(0), "30", "")));
  };
  EXPECT_EQ(demander(), "");
  TXiDemandeReservation& demandes = serveur->Base.DemandeReservation;
  const Cardinal annulee = demandes.FIndexParDemandeur.Lister(ddrProfesseur, lui).front();
  Changer([&] {
    demandes.Modifier(annulee, [](TypeDemandeReservation& d) { d.CommentaireDemandeur.resize(1'000'000, 'c'); });
  });
  EXPECT_THAT(demander(), HasSubstr("liste de demandes est pleine"));
  const Cardinal derniere = demandes.FIndexParDemandeur.Lister(ddrProfesseur, lui).back();
  EXPECT_EQ(Saisir(GS_ReservationDeSalle, Demandes(Balise("Demande", R"(E="3")" + N(demandes, derniere)))), "");
}

struct DocumentsRecus : SaisiesRecues {
  // The first of these files becomes a document.
  std::string Joindre(int nombre, std::size_t taille, const std::string& nom = "d.pdf") {
    const auto fichiers = std::make_shared<TDictionnaireFlux>();
    for (int i = 1; i <= nombre; ++i) {
      fichiers->Ajouter(std::to_string(i), std::make_shared<TFluxSerialisable>(Octets(taille, 'x')));
    }
    return Saisir(GS_Programme, Documents(fmt::format(R"(E="1" N="4000000000" L="{}" I="1")", nom)), fichiers);
  }
};

TEST_F(DocumentsRecus, NobodysTakeMoreRoomThanTheyLeaveFree) {
  EXPECT_EQ(Joindre(1, 1000, "a.pdf"), "");
  TXiFichierExterne& fichiers = serveur->Base.FichierExterne;
  const Cardinal document = serveur->Base.DocumentJoint.NumerosArticlesDeProfesseurNumero(lui).back();
  const Cardinal fichier = serveur->Base.DocumentJoint.Get(document).NumeroFichierExterne;
  const auto libre = static_cast<std::int64_t>(std::filesystem::space(dossier / "").available);
  Changer([&] { fichiers.Modifier(fichier, [&](TypeFichierExterne& f) { f.Taille = libre; }); });
  EXPECT_THAT(Joindre(1, 1000, "b.pdf"), HasSubstr("supprimez ceux qui ne servent plus"));
  lui = client.Base.Ressource.FIndexParGenreEtIdentifiant.Lister(Professeur).back();
  EXPECT_EQ(Joindre(1, 1000, "b.pdf"), "");
}

TEST_F(DocumentsRecus, WhatTheDiskRefusesIsTheAdministratorsBusiness) {
  const auto joindre = [&] { return Joindre(1, 30 << 20); };
  const auto gestion = std::signal(SIGXFSZ, SIG_IGN);
  rlimit avant;
  getrlimit(RLIMIT_FSIZE, &avant);
  const rlimit pleine{20 << 20, avant.rlim_max};
  setrlimit(RLIMIT_FSIZE, &pleine);
  EXPECT_THAT(joindre(), testing::AllOf(HasSubstr("prévenez l'établissement"), Not(HasSubstr("d.pdf"))));
  setrlimit(RLIMIT_FSIZE, &avant);
  std::signal(SIGXFSZ, gestion);
  EXPECT_THAT(journal.Texte, HasSubstr("d.pdf"));
  EXPECT_TRUE(CopieEgale());
  EXPECT_EQ(joindre(), "");
}

TEST_F(DocumentsRecus, EachBelongsToTheGroupOfItsFolder) {
  constexpr gid_t kGroupe = 12345;
  const auto documents = serveur->Base.FichierExterne.GetRepertoireRacinePourGenre(GenreDocumentJoint);
  for (const auto& dossier : std::filesystem::recursive_directory_iterator(documents.parent_path())) {
    if (!dossier.is_directory()) continue;
    if (chown(dossier.path().c_str(), static_cast<uid_t>(-1), kGroupe) < 0) GTEST_SKIP() << "only root may do this";
    chmod(dossier.path().c_str(), 02775);
  }
  EXPECT_EQ(Joindre(1, 2 << 20), "");
  struct stat infos {};
  for (const auto& fichier : std::filesystem::recursive_directory_iterator(documents)) {
    if (fichier.path().filename() == "d.pdf") stat(fichier.path().c_str(), &infos);
  }
  EXPECT_EQ(infos.st_gid, kGroupe);
}

TEST_F(DocumentsRecus, ThousandsInOneEntryLeaveTheProgramItsDescriptors) {
  rlimit avant;
  getrlimit(RLIMIT_NOFILE, &avant);
  const rlimit peu{static_cast<rlim_t>(VerrouillerFichier(dossier / "suivant").Numero()) + 100, avant.rlim_max};
  setrlimit(RLIMIT_NOFILE, &peu);
  EXPECT_EQ(Joindre(3000, 1000), "");
  setrlimit(RLIMIT_NOFILE, &avant);
}

}  // namespace
