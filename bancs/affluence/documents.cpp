/*
 * Times 100 simultaneous downloads of a 10 MB document, first alone and then while another address
 * keeps asking for other documents. A school is built on disk first: files are written or linked,
 * each gets a record in the base, and the base is saved before the program is given its path. One
 * event loop then drives all the connections on this thread, so the stranger's requests and the
 * students' reads take turns in it. The end of an answer is seen by the closing of its connection,
 * which is why requests ask for that.
 */
#include "bancs/affluence/documents.h"

#include <sys/epoll.h>

#include <fstream>
#include <list>
#include <random>

#include "bancs/liaison/mesures.h"
#include "bancs/publication/mesures.h"
#include "bancs/publication/programme_mesure.h"
#include "bancs/publication/visiteur.h"
#include "domaine/documents/fichier_externe.h"
#include "moteur/moteur.h"
#include "outils/ecole/ecole.h"
#include "plateforme/boucle.h"
#include "plateforme/chiffres.h"
#include "types/temps/dates.h"

namespace fs = std::filesystem;
using namespace std::chrono_literals;

namespace {

// The stranger needs 300 x 25 ms = 7.5 seconds before he asks for a document a second time.
constexpr std::size_t kTaille = 10'000'000, kEleves = 100, kAutresDocuments = 300;
constexpr auto kEntreDeuxDemandes = 25ms;  // of the stranger: 40 a second

// Half of it pictures, half texts: it shrinks, but not to nothing.
Octets Document(unsigned graine) {
  // The seed fixes the content: the same number gives the same bytes in each run, and the three
  // numbers used below give three documents with checksums of their own.
  std::mt19937 hasard(graine);
  Octets document(kTaille / 2, '\0');
  for (char& octet : document) octet = static_cast<char>(hasard());
  while (document.size() < kTaille) document += std::to_string(hasard() % 1000) + " ";
  // The last number added may reach past the end, so the text is cut to exactly kTaille bytes.
  document.resize(kTaille);
  return document;
}

class EcoleAvecDocuments {
 public:
  explicit EcoleAvecDocuments(const fs::path& dossier)
      : Fichier(dossier / "Documents.cmx"), FEcole({.PremiereDate = LundiDe(Maintenant())}, Fichier) {}

  // The address under which it is published, once for each of `noms`.
  std::vector<std::string> Publier(const Octets& document, const std::vector<std::string>& noms) {
    TXiFichierExterne& fichiers = FEcole.Xi.FichierExterne;
    // Computed once, since all names share the same content.
    const std::string md5 = Md5().Ajouter(document).EnHexa();
    std::vector<std::string> adresses;
    fs::path premier;
    for (const std::string& nom : noms) {
      const fs::path chemin = fichiers.CheminComplet(GenreDocumentJoint, nom);
      fs::create_directories(chemin.parent_path());
      // Only the first name gets the bytes; the others are hard links to it. So 300 documents of
      // 10 MB take 10 MB on the disk and not 3 GB. The temporary stream is closed at the end of
      // its statement, before the next turn links to the file.
      if (premier.empty()) {
        std::ofstream(premier = chemin, std::ios::binary) << document;
      } else {
        fs::create_hard_link(premier, chemin);
      }
      // Size and checksum in the record must describe the bytes written above.
      const Cardinal numero = fichiers.Creer([&](auto& r) {
        r.Genre = GenreDocumentJoint;
        r.CheminRelatif = nom;
        r.Taille = static_cast<std::int64_t>(document.size());
        r.Checksum = md5;
      });
      adresses.push_back("/" + fichiers.CheminRelatif(numero, TXiFichierExterne::TypeRepertoireGenre::Avec).string());
    }
    return adresses;
  }
  // Call it after the last Publier and before the program opens the file.
  void Ecrire() { FEcole.Ecrire(); }

  // Declared before FEcole, whose construction already needs the path.
  const fs::path Fichier;

 private:
  Ecole FEcole;
};

// The empty line that ends the request is the last \r\n, so kDeflate has to bring its own line
// end.
std::string Requete(std::string_view methode, std::string_view document, std::string_view visiteur) {
  return fmt::format("{} {} HTTP/1.1\r\nX-Forwarded-For: {}\r\nConnection: close\r\n{}\r\n", methode, document,
                     visiteur, kDeflate);
}

// Whoever asks reads as fast as he can, and remembers when he had all.
class Telechargements {
 public:
  Telechargements(Boucle& boucle, const ProgrammeMesure& programme) : FBoucle(boucle), FProgramme(programme) {}

  void Demander(const std::string& requete) {
    // The entry exists before the socket is watched because the callback keeps its iterator. A
    // list leaves that iterator valid while other entries come and go.
    const auto lecture = FLectures.insert(FLectures.end(), {FProgramme.Connecter(), {}, {}});
    Envoyer(lecture->prise, requete);
    lecture->abonnement =
        FBoucle.Surveiller(lecture->prise.Numero(), EPOLLIN, [this, lecture](std::uint32_t) { Lire(lecture); });
  }
  std::size_t Servis() const { return FAttentes.size(); }
  const std::vector<double>& Attentes() const { return FAttentes; }  // seconds

 private:
  // Members are destroyed from last to first: the subscription goes before the socket it watches.
  struct Lecture {
    Descripteur prise;
    std::string debut;
    Boucle::Abonnement abonnement;
  };
  // Reads one piece for each event. The content is dropped, except for the first 100 bytes, which
  // are enough to check the status once the connection closes.
  void Lire(std::list<Lecture>::iterator lecture) {
    const std::ptrdiff_t lus = Recevoir(lecture->prise, FTampon.data(), FTampon.size());
    if (lus != kPriseFermee) {
      if (lecture->debut.empty()) lecture->debut = FTampon.substr(0, 100);
      return;
    }
    if (!lecture->debut.starts_with("HTTP/1.1 200")) throw std::runtime_error("refused: " + lecture->debut);
    // Counted from the construction of this object, not from each request. Answers are added as
    // they finish, so the list is already in ascending order.
    FAttentes.push_back(std::chrono::duration<double>(Horloge::now() - FDebut).count());
    // Last, because the iterator is invalid from here on.
    FLectures.erase(lecture);
  }

  Boucle& FBoucle;
  const ProgrammeMesure& FProgramme;
  const Horloge::time_point FDebut = Horloge::now();
  // One buffer of 1 MiB for all connections: reads follow one another on the loop's thread and
  // nothing is kept in it.
  std::string FTampon = std::string(1 << 20, '\0');
  std::list<Lecture> FLectures;
  std::vector<double> FAttentes;
};

// All students come from one address, as a class does. The single & makes both comparisons run
// even when the first target is missed.
bool OuvrirEnsemble(Boucle& boucle, const ProgrammeMesure& programme, const std::string& document, double cible) {
  Telechargements classe(boucle, programme);
  for (std::size_t i = 0; i < kEleves; ++i) classe.Demander(Requete("GET", document, "10.0.2.1"));
  const auto fin = Horloge::now() + 60s;
  boucle.AttendreQue([&] { return classe.Servis() == kEleves || Horloge::now() > fin; });
  // Whoever is not served within the minute counts as 60 seconds, which misses either target.
  const double dernier = classe.Servis() == kEleves ? classe.Attentes().back() : 60;
  // Index 50 is the 51st answer, so at least 51 must be there.
  const double median = classe.Servis() > kEleves / 2 ? classe.Attentes()[kEleves / 2] : 60;
  return Comparer("half of the students", median, Cible::AuPlus, cible) &
         Comparer("the last one", dernier, Cible::AuPlus, cible);
}

}  // namespace

bool MesurerDocuments(const fs::path& programme, const fs::path& dossier) {
  fs::create_directories(dossier);
  DeclarerClassesMoteur();
  EcoleAvecDocuments ecole(dossier);
  const auto cours = ecole.Publier(Document(1), {"Cours/calme.doc"});
  // Another content and another name for the second round: nothing that was kept from serving the
  // first can help it.
  const auto cours2 = ecole.Publier(Document(2), {"Cours/agite.doc"});
  std::vector<std::string> noms;
  for (std::size_t i = 0; i < kAutresDocuments; ++i) noms.push_back(fmt::format("Autres/{}.doc", i));
  const auto autres = ecole.Publier(Document(3), noms);
  ecole.Ecrire();

  const ProgrammeMesure site(programme, ecole.Fichier);
  Boucle boucle;
  fmt::print("Seconds until {} students have a document of 10 MB\n", kEleves);
  bool atteintes = OuvrirEnsemble(boucle, site, cours.front(), 1);

  // He does not even read them. Each is another one, and there are more than the program remembers.
  Telechargements etranger(boucle, site);
  std::size_t rang = 0;
  // Declared after `etranger`, so the timer ends before the object its callback uses. It goes on
  // during the second round, which runs on the same loop.
  const auto minuterie = boucle.Minuterie(kEntreDeuxDemandes, true, [&] {
    etranger.Demander(Requete("HEAD", autres[rang++ % autres.size()], "10.9.9.9"));
  });
  // About 80 of the stranger's requests are sent before the class begins.
  const auto fin = Horloge::now() + 2s;
  boucle.AttendreQue([&] { return Horloge::now() >= fin; });
  fmt::print("The same, while a stranger asks for 40 other documents a second\n");
  atteintes &= OuvrirEnsemble(boucle, site, cours2.front(), 2);
  return atteintes;
}
