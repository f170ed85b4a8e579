// What visitors without a password can do to the program.
#include <deque>
#include <random>

#include "http/serveur.h"
#include "mesures.h"
#include "programme_mesure.h"
#include "publication/cache_reponses.h"
#include "visiteur.h"
#include "web/sessions/traitement_appel_fonction.h"

namespace {

// The third bound that documents/exploitation.md states: sessions, the request in hand, and what the allocator keeps
// for later.
constexpr std::size_t kTailleDeTravail = 56 << 20;
constexpr std::size_t kTailleMaxCorps = TTraitementRequeteAppelFonction::kTailleMaxSansCompte;

// The best of three: a busy machine slows some down.
bool MesurerRequetes(ProgrammeMesure& programme, const std::string& classe) {
  Visiteur visiteur(programme.Connecter());
  std::vector<std::pair<const char*, double>> durees;
  for (std::size_t passe = 0; passe < 3; ++passe) {
    for (std::size_t rang = 0; const auto& [nom, octets] : RequetesCouteuses(visiteur, classe, passe)) {
      const double debut = programme.Microsecondes();
      visiteur.Envoyer(octets);
      visiteur.Recevoir();
      const double duree = (programme.Microsecondes() - debut) / 1000;
      if (passe == 0) durees.emplace_back(nom, duree);
      durees[rang].second = std::min(durees[rang].second, duree);
      ++rang;
    }
  }
  fmt::print("Milliseconds of one request\n");
  bool atteintes = true;
  for (const auto& [nom, duree] : durees) atteintes &= Comparer(nom, duree, Cible::AuPlus, 100);
  return atteintes;
}

// Connections that make the program hold something, and never let go. They come from an address of their own: whoever
// shares it would lose his connections too.
class Encombreurs {
 public:
  explicit Encombreurs(const ProgrammeMesure& programme) : FProgramme(programme) {}

  void Ajouter() {
    constexpr const char* kAdresse = "X-Forwarded-For: 127.0.0.66\r\n";
    const std::string requete = RequetePost("/uploadfichier", std::string(kTailleMaxCorps, 'a'), kAdresse);
    Garder(FCorps, FProgramme.Connecter());
    Envoyer(FCorps.back(), std::string_view(requete).substr(0, requete.size() - 1));

    Garder(FSourds, Visiteur(FProgramme.Connecter(), kAdresse));
    std::string appels;
    for (int i = 0; i < 4; ++i) {
      appels +=
          FSourds.back().Appel("FonctionRenvoyerListeDeRessource", ParametresListe(RessourceInternetEtudiants, "*"));
    }
    FSourds.back().Envoyer(appels);
  }

 private:
  static void Garder(auto& tous, auto nouveau) {
    if (tous.size() == 300) tous.pop_front();
    tous.push_back(std::move(nouveau));
  }

  const ProgrammeMesure& FProgramme;
  std::deque<Descripteur> FCorps;
  std::deque<Visiteur> FSourds;
};

}  // namespace

bool MesurerCharge(ProgrammeMesure& programme, std::chrono::seconds duree) {
  Visiteur honnete(programme.Connecter()), hostile(programme.Connecter());
  const std::vector<std::string> classes = honnete.Idents(RessourceInternetDiplomes);
  const bool breves = MesurerRequetes(programme, classes.front());

  Encombreurs encombreurs(programme);
  std::mt19937 hasard(1);
  std::size_t tours = 0;
  for (const auto fin = std::chrono::steady_clock::now() + duree; std::chrono::steady_clock::now() < fin; ++tours) {
    for (const auto& [nom, octets] : RequetesCouteuses(hostile, classes[hasard() % classes.size()], tours)) {
      hostile.Envoyer(octets);
      encombreurs.Ajouter();
      for (int i = 0; i < 10; ++i)
        honnete.Appeler("FonctionEmploiDuTemps", ParametresSemaine(classes[hasard() % classes.size()], 5));
      hostile.Recevoir();
    }
  }
  const double bornes = (CacheReponses::kTailleMax + TQoServeurHttp::kOctetsRetenusMax + kTailleDeTravail) >> 20;
  fmt::print("{} rounds of mixed and hostile load: {:.0f} MB after loading, {:.0f} MB at the most, bounds {:.0f} MB\n",
             tours, programme.MegaoctetsCharge(), programme.Megaoctets(), bornes);
  return breves & Comparer("growth, to the bounds", (programme.Megaoctets() - programme.MegaoctetsCharge()) / bornes,
                           Cible::AuPlus, 1);
}
