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

TEST_F(DeuxBoutsEcole, ADocumentThatTheDiskRefusesIsTheAdministratorsBusiness) {
  Relier();
  const Enseignant moi(client.Base, professeur.Identifiant);
  const auto joindre = [&] {
    const auto fichiers = std::make_shared<TDictionnaireFlux>();
    fichiers->Ajouter("1", std::make_shared<TFluxSerialisable>(Octets(30 << 20, 'x')));
    return TexteComplet(Acceder<IServiceRirazOve>(client.Base)
                            .TraiterSaisiesNet(Balise("P", "",
                                                      Nombre(kVariableGenreSaisie, GS_Programme) +
                                                          Balise("Professeur", N(client.Base.Ressource, moi.Numero)) +
                                                          Documents(R"(E="1" N="4000000000" L="d.pdf" I="1")")),
                                               fichiers));
  };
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

}  // namespace
