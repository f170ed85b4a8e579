#include <fmt/format.h>

#include "bancs/liaison/mesures.h"
#include "ecole.h"
#include "plateforme/aleatoire.h"
#include "serveur/serveur_principal.h"
#include "services/interfaces/planning/site.h"
#include "services/resultats.h"
#include "tests/serveur/client_de_test.h"
#include "tests/serveur/processus.h"
#include "tests/serveurhttp/saisies/documents_de_saisie.h"
#include "tests/web/navigateur.h"
#include "types/temps/dates.h"

namespace fs = std::filesystem;

namespace {

constexpr int kTours = 200, kReservations = 30, kRafale = 1000;
constexpr double kCible = 3, kAttenteMax = 0.010;
constexpr int kDocuments = 5;
constexpr std::size_t kTailleDocument = 10'000'000;
constexpr double kAttenteMaxDocument = 0.030;
constexpr int kDocumentsEnsemble = 8;
constexpr double kAttenteMaxEnsemble = 0.100;

// What an entry cannot do without: one write that reaches the disk, and one call of the main server.
class Etalon {
 public:
  Etalon(const fs::path& dossier, std::uint16_t port)
      : FFichier(RemplacerFichier(dossier / "fsync", "")), FClient(FBoucle, dossier) {
    TQoClient& lien = FClient.Net.ClientDonnees;  // without a copy of its own: it only calls
    lien.SurReponseLogin = nullptr;
    lien.SurReceptionHostServeur = [&](const auto&) { lien.DemanderIdentification({"SPR"}, DemandeModif); };
    lien.DemarrerConnexionAuServeur("127.0.0.1", std::to_string(port));
    FBoucle.AttendreQue([&] { return lien.EstLogue(); });
    InstallerServicesDistants(FClient.NetBase, FClient.Net.Connecte, FClient.Serveur());
  }

  double Fsync() {
    const Octets commande(200, 'x');
    EcrireMorceau(FFichier, std::exchange(FTaille, FTaille + commande.size()), commande);
    return Secondes([&] { SynchroniserFichier(FFichier); });
  }
  double Appel() {
    return Secondes([&] { Acceder<IServiceSite>(FClient.Base).ModifierPositionPause(9, 0); });  // there is none
  }

 private:
  const Descripteur FFichier;
  std::size_t FTaille = 0;
  Boucle FBoucle;
  ClientDeTest FClient;
};

class Banc {
 public:
  Banc(const fs::path& programmes, const fs::path& dossier, const Ecole& ecole)
      : FEcole(ecole),
        FServeur({{programmes / "CxServeur", dossier / "Ecole.cmx", "--port", "0"}, dossier / "serveur"}),
        FPort(FServeur.PortApres("127.0.0.1:")),
        FSite({{programmes / "CxServeurHttp", "-ST", std::to_string(FPort), "--", "--port", "0"}, dossier / "site"}),
        FPortSite(FSite.PortApres("http://localhost:")),
        FEtalon(dossier, FPort) {
    if (FSite.PortApres("est publi"); FSite.Sortie().find("est publi") == std::string::npos)
      throw std::runtime_error(FSite.Sortie());
    FAuteur = Connecte();
    FTemoin = Connecte();
  }

  // Each answers how many targets were missed.
  int Indisponibilites() {
    return Delai("an unavailability", kTours, [this](int tour) {
      const std::string semaine = Semaines(tour % 2 ? "Disponibilite" : "Indisponibilite", "52");
      return SaisirPuisVoir(
          "SaisieIndisponibilites", DemiJour(1, 0, semaine), "FonctionDisponibilite", FMoi.Lui(),
          [=](const std::string& page) { return (page.find("52]") == page.npos) == (tour % 2 != 0); });
    });
  }
  int Programme() {
    return Delai("a programme", kTours, [this](int tour) {
      const std::string nom = fmt::format(R"(L="Tour {}")", tour);
      return SaisirPuisVoir("SaisieProgramme", Programmes(Balise("Programme", R"(E="2")" + SonProgramme() + nom)),
                            "PageProgramme", "", Montre(nom));
    });
  }
  int Reservations() {
    return Delai("a booking", kReservations, [this](int tour) {
      const Cardinal semaine = 13 + static_cast<Cardinal>(tour);
      const TCardinalDynArray places = FMoi.PlacesLibres(FMoi.Salle(), semaine);
      const std::string commentaire = Chaine("Commentaire", fmt::format("Tour {}", tour));
      const std::string demande = Demande(places.at(0), std::to_string(semaine),
                                          Balise("Salle", N(FEcole.Xi.Ressource, FMoi.Salle())) + commentaire);
      return SaisirPuisVoir("SaisieReservationDeSalle", Demandes(demande), "PageDemandesReservationDeSalle", "",
                            Montre(commentaire));
    });
  }

  // Each entry adds one more line to a programme: one that is lost or applied twice shows in their number.
  int Rafale() {
    const std::string ligne =
        Balise("Service", R"(E="1")",
               Balise("Matiere", N(FEcole.Xi.Matiere, 2)) + Balise("Professeur", N(FEcole.Xi.Ressource, FMoi.Numero)));
    const std::string saisie = Programmes(Balise("Programme", SonProgramme(), ligne));
    const int avant = NombreServices();
    double duree = 0;
    const double attente = AttenteDesAutres([&] {
      duree = Secondes([&] {
        Cardinal derniere = 0;
        for (int i = 0; i < kRafale; ++i) derniere = Envoyer("SaisieProgramme", saisie);
        AttendreTraitement(derniere);
      });
    });
    const int appliquees = NombreServices() - avant;
    fmt::print("{} entries at once: {} applied in {:.2f} s   target: all, once each{}\n", kRafale, appliquees, duree,
               Verdict(appliquees == kRafale));
    fmt::print("the longest wait of a page meanwhile: {:.2f} ms, times {:.2f} the limit   target: below 1{}\n",
               1e3 * attente, attente / kAttenteMax, Verdict(attente < kAttenteMax));
    return (appliquees != kRafale) + (attente >= kAttenteMax);
  }

  int DocumentsLourds() {
    const std::string contenu = OctetsAleatoires(kTailleDocument);
    double envoi = 0, saisie = 0;
    for (int i = 0; i < kDocuments; ++i) {
      const std::string id = fmt::format("document{}", i);
      envoi = std::max(envoi, AttenteDesAutres([&] {
                         if (FAuteur.Televerser("d.pdf", id, "1", contenu) != "d.pdf") throw std::runtime_error(id);
                       }));
      FAuteur.arguments = "&IDSaisie=" + id;
      saisie =
          std::max(saisie, AttenteDesAutres([&] {
                     AttendreTraitement(Envoyer(
                         "SaisieProgramme", Documents(fmt::format(R"(E="1" N="4000000000" L="{}.pdf" I="1")", id))));
                   }));
      FAuteur.arguments.clear();
    }
    const double attente = std::max(envoi, saisie);
    fmt::print("the longest wait of a page while 10 MB are uploaded: {:.1f} ms, sent on: {:.1f} ms   target: 30{}\n",
               1e3 * envoi, 1e3 * saisie, Verdict(attente <= kAttenteMaxDocument));
    return attente > kAttenteMaxDocument;
  }

  // All of one entry, as any teacher may send them.
  int SaisieDeDocuments() {
    const std::string contenu = OctetsAleatoires(kTailleDocument);
    std::string documents;
    FAuteur.arguments = "&IDSaisie=ensemble";
    for (int i = 1; i <= kDocumentsEnsemble; ++i) {
      if (FAuteur.Televerser("d.pdf", "ensemble", std::to_string(i), contenu) != "d.pdf") throw std::runtime_error("d");
      documents +=
          Balise("DocumentJoint", fmt::format(R"(E="1" N="{}" L="ensemble {}.pdf" I="{}")", 4'000'000'000 + i, i, i));
    }
    const double attente = AttenteDesAutres(
        [&] { AttendreTraitement(Envoyer("SaisieProgramme", Balise("ListeDocumentJoints", "", documents))); });
    FAuteur.arguments.clear();
    fmt::print("the longest wait of a page while {} documents of 10 MB are sent on: {:.1f} ms   target: {}{}\n",
               kDocumentsEnsemble, 1e3 * attente, 1e3 * kAttenteMaxEnsemble, Verdict(attente <= kAttenteMaxEnsemble));
    return attente > kAttenteMaxEnsemble;
  }

 private:
  using Condition = std::function<bool(const std::string& page)>;
  static Condition Montre(const std::string& marque) {
    return [marque](const std::string& page) { return page.find(marque) != page.npos; };
  }
  static std::string_view Verdict(bool atteinte) { return atteinte ? "" : "   MISSED"; }
  std::string SonProgramme() const { return N(FEcole.Xi.Programme, FMoi.Programme()); }

  NavigateurDeTest Connecte() {
    NavigateurDeTest navigateur{
        [site = std::make_shared<Dialogueur>(FPortSite)](const std::string& chemin, const std::string& formulaire) {
          site->Dire(NavigateurDeTest::Entete(chemin, formulaire) + formulaire);
          return site->LireReponse().Corps;
        }};
    navigateur.Ouvrir(HttpEspace_Enseignants);
    if (!navigateur.SeConnecter(FMoi.Lui(), FEcole.Compte.MotDePasse)) throw std::runtime_error("no sign-in");
    return navigateur;
  }
  Cardinal Envoyer(const std::string& fonction, const std::string& document) {
    const Cardinal saisie = NavigateurDeTest::Traitement(FAuteur.Appeler(fonction, document));
    if (saisie == 0) throw std::runtime_error(fonction + " was not queued");
    return saisie;
  }
  bool EstTraitee(Cardinal saisie) {
    const std::string reponse = FAuteur.Appeler("TraitementEnCours", fmt::format(R"(<Traitement N="{}"/>)", saisie));
    if (reponse.find("<Echec") != reponse.npos) throw std::runtime_error(reponse);
    return NavigateurDeTest::Traitement(reponse) == 0;
  }
  void AttendreTraitement(Cardinal saisie) {
    while (!EstTraitee(saisie)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // The longest that a page takes meanwhile.
  double AttenteDesAutres(const std::function<void()>& travail) {
    double attente = 0;
    {
      const std::jthread visiteur([&](std::stop_token fin) {
        for (; !fin.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
          attente = std::max(attente, Secondes([&] { FTemoin.Appeler("FonctionDisponibilite", FMoi.Lui()); }));
        }
      });
      travail();
    }
    return attente;
  }
  int NombreServices() {
    const std::string page = FAuteur.Appeler("PageProgramme", "");
    int nombre = 0;
    for (std::size_t i = 0; (i = page.find("<Service ", i + 1)) != page.npos;) ++nombre;
    return nombre;
  }

  // From the click until another session has read the change. What the two browsers do is counted too.
  double SaisirPuisVoir(const std::string& fonction, const std::string& document, const std::string& page,
                        const std::string& parametres, const Condition& montre) {
    return Secondes([&] {
      const Cardinal saisie = Envoyer(fonction, document);
      while (!EstTraitee(saisie)) continue;
      if (!montre(FTemoin.Appeler(page, parametres))) throw std::runtime_error(page + " does not show the entry");
    });
  }

  // Ours and the yardstick take turns, so that a busy machine slows both.
  int Delai(std::string_view quoi, int tours, const std::function<double(int tour)>& mesurer) {
    std::vector<double> nous, fsyncs, appels;
    for (int tour = 0; tour < tours; ++tour) {
      nous.push_back(mesurer(tour));
      fsyncs.push_back(FEtalon.Fsync());
      appels.push_back(FEtalon.Appel());
    }
    const double delai = Centile(nous, 0.5), fsync = Centile(fsyncs, 0.5), appel = Centile(appels, 0.5);
    const double rapport = delai / (fsync + appel);
    fmt::print(
        "{:<18} on another page: {:.3f} ms; fsync {:.3f} + remote call {:.3f}, times {:.2f}   target: at most {}{}\n",
        quoi, 1e3 * delai, 1e3 * fsync, 1e3 * appel, rapport, kCible, Verdict(rapport <= kCible));
    return rapport > kCible;
  }

  const Ecole& FEcole;
  const Enseignant FMoi{FEcole.Xi, FEcole.Compte.Identifiant};
  Processus FServeur;
  const std::uint16_t FPort;
  Processus FSite;
  const std::uint16_t FPortSite;
  Etalon FEtalon;
  NavigateurDeTest FAuteur, FTemoin;
};

}  // namespace

int main(int nombre, char* parametres[]) try {
  if (nombre != 3) throw std::runtime_error("usage: banc_saisies FOLDER_OF_THE_PROGRAMS EMPTY_FOLDER");
  DeclarerClassesServices();
  const fs::path dossier = fs::absolute(parametres[2]);
  Ecole ecole({.Grande = true, .PremiereDate = LundiDe(Maintenant()) - 70}, dossier / "Ecole.cmx");
  ecole.Ecrire();
  Banc banc(fs::absolute(parametres[1]), dossier, ecole);
  int manques = banc.Indisponibilites();
  manques += banc.Programme();
  manques += banc.Reservations();
  manques += banc.Rafale();
  manques += banc.DocumentsLourds();
  return manques + banc.SaisieDeDocuments();
} catch (const std::exception& erreur) {
  fmt::print(stderr, "{}\n", TexteComplet(erreur));
  return 10;
}
