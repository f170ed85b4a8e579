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

namespace {

struct DocumentsRecus : DeuxBoutsEcole {
  // The first of these files becomes a document. What the teacher is told.
  std::string Joindre(int nombre, std::size_t taille) {
    const Enseignant moi(client.Base, professeur.Identifiant);
    const auto fichiers = std::make_shared<TDictionnaireFlux>();
    for (int i = 1; i <= nombre; ++i) {
      fichiers->Ajouter(std::to_string(i), std::make_shared<TFluxSerialisable>(Octets(taille, 'x')));
    }
    return TexteComplet(Acceder<IServiceRirazOve>(client.Base)
                            .TraiterSaisiesNet(Balise("P", "",
                                                      Nombre(kVariableGenreSaisie, GS_Programme) +
                                                          Balise("Professeur", N(client.Base.Ressource, moi.Numero)) +
                                                          Documents(R"(E="1" N="4000000000" L="d.pdf" I="1")")),
                                               fichiers));
  }
};

TEST_F(DocumentsRecus, WhatTheDiskRefusesIsTheAdministratorsBusiness) {
  Relier();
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
  Relier();
  EXPECT_EQ(Joindre(1, 2 << 20), "");
  struct stat infos {};
  for (const auto& fichier : std::filesystem::recursive_directory_iterator(documents)) {
    if (fichier.path().filename() == "d.pdf") stat(fichier.path().c_str(), &infos);
  }
  EXPECT_EQ(infos.st_gid, kGroupe);
}

TEST_F(DocumentsRecus, ThousandsInOneEntryLeaveTheProgramItsDescriptors) {
  Relier();
  rlimit avant;
  getrlimit(RLIMIT_NOFILE, &avant);
  const rlimit peu{static_cast<rlim_t>(VerrouillerFichier(dossier / "suivant").Numero()) + 100, avant.rlim_max};
  setrlimit(RLIMIT_NOFILE, &peu);
  EXPECT_EQ(Joindre(3000, 1000), "");
  setrlimit(RLIMIT_NOFILE, &avant);
}

}  // namespace
