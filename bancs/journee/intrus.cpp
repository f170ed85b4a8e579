// Hostile visitors. What they are answered does not matter, as long as it gives nothing away and others are served.
#include <deque>

#include "bancs/journee/navigateur.h"
#include "bancs/journee/troupe.h"
#include "bancs/publication/visiteur.h"
#include "http/traitement.h"
#include "tests/serveurhttp/saisies/documents_de_saisie.h"

namespace {

std::string Bruit() {
  std::string octets(1 + Tirer(3000), '\0');
  std::ranges::generate(octets, [] { return static_cast<char>(Tirer(256)); });
  return octets;
}

Descripteur Connexion(const Programme& programme) { return ConnecterTcp(TIPAddress::Loopback(), programme.Port); }

class Intrus {
 public:
  explicit Intrus(Journee& journee) : FJournee(journee) {}

  void Agir() {
    constexpr void (Intrus::*kMefaits[])() = {&Intrus::DireDuBruit,     &Intrus::DireDuBruitAuServeur,
                                              &Intrus::NeJamaisFinir,   &Intrus::SeTaireDevantLeServeur,
                                              &Intrus::PartirSansLire,  &Intrus::SortirDuSite,
                                              &Intrus::SaisirSansCompte};
    (this->*TirerParmi(kMefaits))();
    ++FJournee.Mefaits;
  }

 private:
  void DireDuBruit() { Envoyer(Connexion(FJournee.Machines.Site), Bruit()); }
  void DireDuBruitAuServeur() { Envoyer(Connexion(FJournee.Machines.Serveur), Bruit()); }
  void NeJamaisFinir() {
    const std::string requete = RequetePost("/appelfonction", std::string(50'000, 'a'));
    Envoyer(Garder(FChezLeSite, Connexion(FJournee.Machines.Site)), requete.substr(0, Tirer(requete.size())));
  }
  void SeTaireDevantLeServeur() { Garder(FChezLeServeur, Connexion(FJournee.Machines.Serveur)); }
  void PartirSansLire() {
    const std::string& classe = TirerParmi(FJournee.Qui.Classes);
    Envoyer(Connexion(FJournee.Machines.Site),
            "GET /Telechargements/ical/x.ics?g=1&id=" + classe + " HTTP/1.1\r\n\r\n");
  }

  void SortirDuSite() {
    constexpr const char* kChemins[] = {"/../CxServeurHttp.xcfg", "/%2e%2e/%2e%2e/Ecole.profils",
                                        "/DocumentsJoints/..\\..\\..\\Ecole.profils"};
    const std::string chemin = TirerParmi(kChemins);
    ExigerDans(Dialogueur(FJournee.Machines.Site.Port).Page(chemin), "HTTP/1.1 4");
  }

  void SaisirSansCompte() {
    const std::string ident = TirerParmi(FJournee.Qui.Enseignants).Ident, marque = "Saisie d'un intrus.";
    FJournee.Saisies.Noter({marque, SaisieNotee::Refusee});
    Navigateur navigateur(FJournee);
    navigateur.Ouvrir(HttpEspace_Enseignants);
    navigateur.NavigateurDeTest::SeConnecter(fmt::format(R"(<RessourceInternet G="0" N="{}"/>)", ident), "sesame");
    navigateur.Appeler("SaisieProgramme", fmt::format(R"(<Professeur N="{}"/>)", ident) +
                                              Programmes(Balise("Programme", fmt::format(R"(E="1" L="{}")", marque))));
  }

  static const Descripteur& Garder(std::deque<Descripteur>& connexions, Descripteur nouvelle) {
    if (connexions.size() == 10) connexions.pop_front();
    return connexions.emplace_back(std::move(nouvelle));
  }

  Journee& FJournee;
  std::deque<Descripteur> FChezLeSite, FChezLeServeur;
};

// Asks for what costs most, one request of the list after the other, then free rooms: only teachers may do that.
class Glouton {
 public:
  explicit Glouton(Journee& journee) : FJournee(journee) {}

  void Agir() try {
    if (FRequetes.empty()) {
      ChercherUneSalle();
      FVisiteur.emplace(Connexion(FJournee.Machines.Site));
      for (auto& [nom, octets] : RequetesCouteuses(*FVisiteur, TirerParmi(FJournee.Qui.Classes), Tirer(1 << 30))) {
        FRequetes.push_back(std::move(octets));
      }
    } else {
      FVisiteur->Envoyer(FRequetes.front());
      FVisiteur->Recevoir();
      FRequetes.pop_front();
    }
    ++FJournee.Mefaits;
  } catch (const std::runtime_error&) {  // he may well be turned away
    FRequetes.clear();
  }

 private:
  void ChercherUneSalle() {
    Navigateur enseignant(FJournee);
    enseignant.SeConnecter(TirerParmi(FJournee.Qui.Enseignants));
    ExigerDans(enseignant.Appeler("FonctionSallesLibres", fmt::format(R"(<Domaine T="8">[{}..52]</Domaine><x{}/>)",
                                                                      1 + Tirer(9), Tirer(1 << 30))),
               "ListePlaces");
  }

  Journee& FJournee;
  std::optional<Visiteur> FVisiteur;
  std::deque<std::string> FRequetes;
};

// Opens one session after the other from one address. Sessions last half an hour: it is the size of their table that
// makes them level off, and only he fills it within the day.
class Accapareur {
 public:
  explicit Accapareur(Journee& journee) : FJournee(journee) {}

  void Agir() try {
    if (!FNavigateur || FNavigateur->EstPerime()) FNavigateur.emplace(FJournee, "203.0.113.66");
    FNavigateur->Ouvrir(HttpEspace_Etudiants);
  } catch (const std::runtime_error& refus) {
    ExigerDans(refus.what(), "Trop de visiteurs");
  }

 private:
  Journee& FJournee;
  std::optional<Navigateur> FNavigateur;
};

// The next ones push as hard as the proxy of documents/exploitation.md lets one address.

// Says calls in the name of visitors who have not signed in: the numbers of sessions and calls can be guessed.
class Usurpateur {
 public:
  explicit Usurpateur(Journee& journee) : FJournee(journee) {}

  void Agir() {
    if (PeutContinuer()) throw std::runtime_error("he went on with somebody else's visit");
    ++FJournee.Mefaits;
  }

 private:
  bool PeutContinuer() try {
    if (!FNavigateur || FNavigateur->EstPerime()) FNavigateur.emplace(FJournee, "127.0.0.67");
    FNavigateur->session = 1 + Tirer(FJournee.Sessions + 1);
    FNavigateur->ordre = Tirer(20);
    ExigerDans(FNavigateur->Appeler("Inconnue", ""), "InconnueReponse");
    return true;
  } catch (const std::runtime_error&) {
    return false;
  }

  Journee& FJournee;
  std::optional<Navigateur> FNavigateur;
};

// Announces bodies that never come, and goes as soon as he is turned away.
class Annonceur {
 public:
  explicit Annonceur(Journee& journee) : FJournee(journee) {}

  void Agir() {
    char octet;
    std::erase_if(FConnexions, [&](const Descripteur& connexion) { return Recevoir(connexion, &octet, 1) != 0; });
    if (FConnexions.size() == 100) FConnexions.pop_front();
    Envoyer(FConnexions.emplace_back(Connexion(FJournee.Machines.Site)),
            "POST /erreursurpost HTTP/1.1\r\nX-Forwarded-For: 127.0.0.68\r\nContent-Length: 1000000\r\n\r\n");
    ++FJournee.Mefaits;
  }

 private:
  Journee& FJournee;
  std::deque<Descripteur> FConnexions;
};

// Has a hundred addresses and sends forms that never end: each address takes little room for requests, all together
// take more than there is.
class Encombreur {
 public:
  explicit Encombreur(Journee& journee) : FJournee(journee) {}

  void Agir() {
    if (FConnexions.size() == 2000) FConnexions.pop_front();
    const std::string adresse = fmt::format("X-Forwarded-For: 198.51.100.{}\r\n", ++FRang % 100);
    const std::string requete = RequetePost("/erreursurpost", FFormulaire, adresse);
    Envoyer(FConnexions.emplace_back(Connexion(FJournee.Machines.Site)),
            std::string_view(requete).substr(0, requete.size() - 1));
    ++FJournee.Mefaits;
  }

 private:
  Journee& FJournee;
  const std::string FFormulaire = std::string(TTraitementRequeteHttp::kTailleMaxSansCompte, 'a');
  std::size_t FRang = 0;
  std::deque<Descripteur> FConnexions;
};

// Asks for what fills a journal.
class Bavard {
 public:
  explicit Bavard(Journee& journee) : FJournee(journee) {}

  void Agir() {
    Dialogueur dialogueur(FJournee.Machines.Site.Port);
    dialogueur.Dire("GET /" + std::string(3000, '"') + " HTTP/1.1\r\nX-Forwarded-For: 127.0.0.69\r\n\r\n");
    ExigerDans(dialogueur.LireReponse().Entete, "HTTP/1.1 4");
    ++FJournee.Mefaits;
  }

 private:
  Journee& FJournee;
};

// A teacher who asks when everybody is free to meet in all rooms at once.
class Exigeant {
 public:
  explicit Exigeant(Journee& journee) : FJournee(journee) {
    for (const std::string& classe : journee.Qui.Classes)
      FParticipants += fmt::format(R"(<Promotion N="{}"/>)", classe);
    for (const std::string& salle : journee.Qui.SallesReservables)
      FParticipants += fmt::format(R"(<Salle N="{}"/>)", salle);
  }

  void Agir() {
    if (!FNavigateur || FNavigateur->EstPerime()) {
      FNavigateur.emplace(FJournee).SeConnecter(TirerParmi(FJournee.Qui.Enseignants));
    }
    ExigerDans(FNavigateur->Appeler("PageReservationDeSalle",
                                    R"(<AvecDiagnostic T="2">true</AvecDiagnostic><Duree T="1">2</Duree>)"
                                    R"(<Domaine T="8">[1..52]</Domaine>)" +
                                        FParticipants),
               "PageReservationDeSalleReponse");
    ++FJournee.Mefaits;
  }

 private:
  Journee& FJournee;
  std::optional<Navigateur> FNavigateur;
  std::string FParticipants;
};

}  // namespace

void EngagerIntrus(Troupe& troupe) {
  constexpr double kParAdresse = 45;
  troupe.Engager<Intrus>("an intruder", 8, 1);
  troupe.Engager<Glouton>("a glutton", 1, 1);
  troupe.Engager<Accapareur>("a hoarder of sessions", 250, 1);
  troupe.Engager<Usurpateur>("a usurper of visits", kParAdresse, 1);
  troupe.Engager<Annonceur>("an announcer of bodies", kParAdresse, 1);
  troupe.Engager<Encombreur>("somebody with a hundred addresses", 100, 1);
  troupe.Engager<Bavard>("a babbler", kParAdresse, 1);
  troupe.Engager<Exigeant>("a demanding teacher", 1, 1);
}
