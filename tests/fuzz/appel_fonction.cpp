// salle: web
#include <cstdint>

#include "http/cryptage_internet.h"
#include "tests/domaine/base.h"
#include "web/sessions/codage_flux.h"
#include "web/sessions/sessions.h"

namespace {

// A school that nobody has filled, and its visitors.
struct Site {
  BaseCX base;
  TPersistanceParametresApplicatif persistance{"", [](const std::string&) {}};
  TParametresServeurHttp parametres{persistance};
  Publication publication{base.Xi};
  THttpGestionJetonconnexionUtilisateur jetons;
  TTraceSimple trace{{}};
  TJournalEvenementsSysteme journal;
  THttpBufferSaisieClientLeger saisies{trace, journal};
  TZCompresseurHttp compresseur;
  TComptesVisiteurs comptes;
  Objet_AnalyseRequeteXML sessions{{.Reponses = publication,
                                    .Parametres = parametres,
                                    .Jetons = jetons,
                                    .Saisies = saisies,
                                    .Compresseur = compresseur,
                                    .Comptes = comptes,
                                    .GenererAleas = TCryptageInternet::GenererAleas}};
};

}  // namespace

// The first byte chooses the space; then come the name of a function, a line break and its parameters. Only what
// is no document at all makes a call fail.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  static Site site;
  if (taille == 0) return 0;
  const std::string_view entree(reinterpret_cast<const char*>(octets) + 1, taille - 1);
  LireCheminAppel(entree);
  const auto appeler = [&](Cardinal session, std::string_view nom, std::string_view document) {
    const std::string parametre = CoderFlux(document, "", TypeCodageFlux::ClientLeger);
    return site.sessions.Execute(
        session, {.Nom = std::string(nom), .Parametre = parametre, .SessionVerifiee = session, .Date = {}});
  };
  appeler(0, "FonctionParametres", "<P><Espace G=\"" + std::to_string(octets[0] % 8) + "\"/></P>");
  const Cardinal session = site.sessions.RenvoyerNumeroDerniereSessionConsultePourLog();
  const std::size_t ligne = std::min(entree.find('\n'), entree.size());
  try {
    appeler(session, entree.substr(0, ligne), entree.substr(std::min(ligne + 1, entree.size())));
  } catch (const std::runtime_error&) {  // the parameters are no document
  }
  return 0;
}
