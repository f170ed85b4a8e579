// The real web server, behind a main server that knows two more orders: it changes courses, and drops its clients.
#include <fmt/format.h>

#include <fstream>

#include "domaine/tables.h"
#include "mesures.h"
#include "plateforme/processus.h"
#include "serveur/serveur_principal.h"
#include "services/interfaces/planning/site.h"
#include "services/resultats.h"
#include "tests/serveur/client_de_test.h"
#include "tests/serveur/processus.h"

namespace fs = std::filesystem;

namespace {

struct ServeurDuBanc {
  ServeurPrincipal& serveur;
  Cardinal professeur;
  std::vector<Cardinal> cours;
  std::size_t prochain = 0;
};

// The mark is the name of a teacher, which his calendar shows. He has no courses: the page is to weigh as little as
// the yardstick's one key.
struct TOrdreChanger : TRequeteReseau {
  TProprietePubliee<Integer> Nombre{*this, "Nombre"};
  TProprietePubliee<std::string> Marque{*this, "Marque"};

  std::string_view NomClasse() const override { return "TOrdreChanger"; }
  bool EstPermis(const Appelant& appelant) const override { return appelant.Logue; }
  IResultat Traiter(const ContexteOrdre& contexte) override {
    auto& banc = contexte.Programme.Exiger<ServeurDuBanc>();
    TBaseXiCX& base = banc.serveur.Base;
    const auto transaction = base.CreerTransaction(false);
    for (Integer i = 1; i < Nombre; ++i) {
      base.Cours.Modifier(banc.cours[banc.prochain++ % banc.cours.size()],
                          [](TypeCours& cours) { cours.DateModif = cours.DateModif + 0.001; });
    }
    base.Ressource.Modifier(banc.professeur, [&](TypeRessource& professeur) { professeur.Nom = Marque; });
    transaction->Commit();
    return nullptr;
  }
  IResultat TraiterReponseAsynchrone(const ContexteOrdre& contexte) override {
    ++contexte.Programme.Exiger<int>();
    return nullptr;
  }
};

struct TOrdreChasser : TCommandeReseau {
  std::string_view NomClasse() const override { return "TOrdreChasser"; }
  bool EstPermis(const Appelant& appelant) const override { return appelant.Logue; }
  IResultat Traiter(const ContexteOrdre& contexte) override {
    ServeurPrincipal& serveur = contexte.Programme.Exiger<ServeurDuBanc>().serveur;
    serveur.Lien.Arreter();
    serveur.Lien.Ecouter({TIPAddress::Loopback(), serveur.Lien.Host().PortTCP});
    return nullptr;
  }
};

void DeclarerClassesDuBanc() {
  DeclarerClassesServices();
  TSingletonMetaInfo::Declarer<TOrdreChanger>();
  TSingletonMetaInfo::Declarer<TOrdreChasser>();
}

std::size_t NombreApres(const std::string& texte, std::string_view mot) {
  return std::stoul(texte.substr(texte.find(mot) + mot.size(), 20));
}

class LesNotres : public NotreReplication {
 public:
  LesNotres(const fs::path& programme, const fs::path& base)
      : FProgramme(programme),
        FDossier(base.parent_path()),
        FServeur({{CheminExecutable(), "--servir", base}, FDossier / "serveur"}),
        FPort(FServeur.PortApres("port ")),
        FCalendrier(fmt::format("/Telechargements/ical/x.ics?g=0&id={}", NombreApres(FServeur.Sortie(), "ident "))) {
    FClient.Net.Interlocuteurs.Programme.Offrir(FReponses);
    Loguer();
    InstallerServicesDistants(FClient.NetBase, FClient.Net.Connecte, FClient.Serveur());
  }

  // From the start of the program on.
  double Copier() override {
    FSite.reset();
    return Secondes([&] {
      FSite.emplace(
          Processus::Depart{{FProgramme, "-ST", std::to_string(FPort), "--", "--port", "0"}, FDossier / "site"});
      FPortSite = FSite->PortApres("http://localhost:");
      AttendreStatut("200");
    });
  }
  void Changer(int nombre, const std::string& marque) override {
    TOrdreChanger ordre;
    ordre.Nombre = nombre;
    ordre.Marque = marque;
    FReponses = 0;
    if (const IResultat erreur = ordre.Executer(FClient.Serveur(), 1, TComportementAsynchrone))
      DeclencherException(erreur);
  }
  void AttendreReponse(int) override {
    FBoucle.AttendreQue([this] { return FReponses > 0; });
  }
  std::function<bool(const std::string&)> Visiteur() override {
    return [this, site = std::make_shared<Dialogueur>(FPortSite)](const std::string& marque) {
      return site->Page(FCalendrier).find(marque) < 1000;
    };
  }

  void AppelerSansEffet() override {
    Acceder<IServiceSite>(FClient.Base).ModifierPositionPause(9, 0);
  }  // there is none
  int PidServeur() const override { return FServeur.Pid(); }
  void Reconnecter() override {
    TOrdreChasser().Executer(FClient.Serveur());
    AttendreStatut("503");
    AttendreStatut("200");
    Loguer();
  }
  double Megaoctets() const override {
    std::ifstream etat(fmt::format("/proc/{}/status", FSite->Pid()));
    return static_cast<double>(NombreApres({std::istreambuf_iterator<char>(etat), {}}, "VmRSS:")) / 1024;
  }
  std::size_t NombreArticles() const override { return NombreApres(FServeur.Sortie(), "articles "); }

 private:
  // Without a copy of its own: it only gives orders.
  void Loguer() {
    TQoClient& lien = FClient.Net.ClientDonnees;
    lien.SurReponseLogin = nullptr;
    lien.SurDeconnexionServeur = nullptr;
    lien.SurReceptionHostServeur = [&](const auto&) { lien.DemanderIdentification({"SPR"}, DemandeModif); };
    lien.DemarrerConnexionAuServeur("127.0.0.1", std::to_string(FPort));
    FBoucle.AttendreQue([&] { return lien.EstLogue(); });
  }
  void AttendreStatut(std::string_view statut) {
    const auto limite = Horloge::now() + std::chrono::minutes(2);
    while (Dialogueur(FPortSite).Page(FCalendrier).substr(9, 3) != statut) {
      if (Horloge::now() > limite) throw std::runtime_error(FSite->Sortie());
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
  }

  const fs::path FProgramme, FDossier;
  Processus FServeur;
  const std::uint16_t FPort;
  const std::string FCalendrier;
  std::optional<Processus> FSite;
  std::uint16_t FPortSite = 0;
  Boucle FBoucle;
  ClientDeTest FClient{FBoucle, FDossier};
  int FReponses = 0;
};

}  // namespace

std::unique_ptr<NotreReplication> DemarrerLesNotres(const fs::path& programme, const fs::path& base) {
  DeclarerClassesDuBanc();
  return std::make_unique<LesNotres>(programme, base);
}

int ServirLaBase(const fs::path& fichier) {
  DeclarerClassesDuBanc();
  Boucle boucle;
  TJournalEvenementsSysteme journal;
  ServeurPrincipal serveur(boucle, journal, fichier);
  TBaseXiCX& base = serveur.Base;
  ServeurDuBanc banc{serveur, 0};
  for (const Cardinal numero : base.Cours.Numeros()) banc.cours.push_back(numero);
  banc.professeur = base.Ressource.Creer(TypeGenreRessource::Professeur, [](TypeRessource& professeur) {
    professeur.Nom = "Marque";
    professeur.EstPublie = true;
  });
  serveur.Lien.Programme.Offrir(banc);
  std::size_t articles = 0;
  for (const auto& table : base.Tables()) articles += table->NombreArticles();
  fmt::print(stderr, "articles {} ident {} port {}\n", articles, base.Ressource.NumeroEnIdent(banc.professeur),
             serveur.Ecouter({TIPAddress::Loopback(), 0}));
  boucle.Executer();
  return 0;
}
