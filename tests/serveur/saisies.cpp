// What web servers send of their visitors' entries, without a web server.
#include <sys/resource.h>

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
