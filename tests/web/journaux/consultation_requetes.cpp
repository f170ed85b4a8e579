/*
 * Checks which saved requests can be read over HTTP, and from where. One file lies under
 * wwwroot/requetes and one just outside it; demander passes a raw GET straight to the handler and
 * returns the status.
 */
#include "web/journaux/consultation_requetes.h"

#include "tests/application/dossier.h"

namespace {

TEST(ConsultationRequetes, ShowsSavedRequestsAndNothingElse) {
  const DossierDeTest dossier;
  std::filesystem::create_directories(dossier / "wwwroot/requetes/2011");
  RemplacerFichier(dossier / "wwwroot/requetes/2011/é.xml", "<A/>");
  RemplacerFichier(dossier / "wwwroot/secret.xml", "<B/>");
  TTraitementRequeteConsultationRequetes traitement(dossier / "");

  const auto demander = [&](const std::string& chemin, TIPAddress adresse = TIPAddress::Loopback()) {
    const std::string octets = "GET " + chemin + " HTTP/1.1\r\n\r\n";
    TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), adresse, 1);
    TReponseHttp reponse(true);
    traitement.VerifierEtComposerReponse(connexion, reponse);
    // Holds both ways: XML comes with 200, and with no other status.
    EXPECT_EQ(reponse.TypeMime == "text/xml", reponse.Statut == 200) << chemin;
    return reponse.Statut;
  };
  // %C3%A9 is é in UTF-8, so the path has to be decoded before the file is looked up.
  EXPECT_EQ(demander("/requetes/2011/%C3%A9.xml"), 200u);
  EXPECT_EQ(demander("/requetes/2011/%C3%A9.xml", *TIPAddress::TryParse("10.0.0.1")), 403u);
  // Folders, a plain climb, a climb with encoded dots and slash, and a double slash that would
  // make the rest an absolute path.
  for (const char* chemin : {"/requetes/", "/requetes/2011", "/requetes/../secret.xml",
                             "/requetes/2011/%2E%2E/..%2F../secret.xml", "/requetes//etc/passwd"}) {
    EXPECT_EQ(demander(chemin), 404u) << chemin;
  }
}

}  // namespace
