#include "visiteur.h"

#include <fmt/format.h>
#include <poll.h>

#include "web/sessions/codage_flux.h"
#include "web/sessions/traitement_appel_fonction.h"

namespace {

void Attendre(const Descripteur& prise, short evenement) {
  pollfd attente{prise.Numero(), evenement, 0};
  if (poll(&attente, 1, 60'000) != 1) throw std::runtime_error("the program does not answer");
}

std::string Echapper(std::string_view texte) {
  std::string echappe;
  for (const char c : texte) c == '&' || c == '%' || c == '+' ? echappe += fmt::format("%{:02X}", c) : echappe += c;
  return echappe;
}

// The longest form that a visitor may send, less what stands beside the part that he fills.
constexpr std::size_t kPlace = TTraitementRequeteAppelFonction::kTailleMaxSansCompte - 2'000;

std::string Repeter(std::string_view texte, std::size_t place = kPlace) {
  std::string textes;
  while (textes.size() + texte.size() <= place) textes += texte;
  return textes;
}

}  // namespace

Visiteur::Visiteur(Descripteur prise, std::string entetes) : FPrise(std::move(prise)), FEntetes(std::move(entetes)) {
  Envoyer(Appel("FonctionParametres", fmt::format("<Espace G=\"{}\"/>", int{HttpEspace_Etudiants})));
  FSession = static_cast<Cardinal>(std::stoul(Recevoir()));
  if (FSession == 0) throw std::runtime_error("no session");
}

std::string Visiteur::Appel(std::string_view nom, std::string_view parametres, std::string_view entetes) {
  const std::string ordre = CoderFlux(std::to_string(++FOrdre), "", TypeCodageFlux::AES);
  const std::string document = CoderFlux(fmt::format("<P>{}</P>", parametres), "", TypeCodageFlux::ClientLeger);
  return RequetePost(fmt::format("/appelfonctionz{:05}n{}y", FSession, ordre),
                     fmt::format("nomdefonction={}&session={}&numeroordrecommunication={}&parametre={}", nom, FSession,
                                 ordre, Echapper(document)),
                     FEntetes + std::string(entetes));
}

void Visiteur::Envoyer(std::string_view octets) {
  while (!octets.empty()) {
    const std::ptrdiff_t passes = ::Envoyer(FPrise, octets);
    if (passes == kPriseFermee) throw std::runtime_error("the program has closed");
    if (passes == 0) Attendre(FPrise, POLLOUT);
    octets.remove_prefix(static_cast<std::size_t>(passes));
  }
}

std::string Visiteur::Recevoir() {
  constexpr std::string_view kLongueur = "Content-Length: ";
  while (true) {
    if (const std::size_t fin = FRecu.find("\r\n\r\n"); fin != std::string::npos) {
      const std::size_t taille = std::stoul(FRecu.substr(FRecu.find(kLongueur) + kLongueur.size(), 20));
      if (FRecu.size() >= fin + 4 + taille) {
        if (!FRecu.starts_with("HTTP/1.1 200")) throw std::runtime_error(FRecu.substr(0, FRecu.find('\r')));
        std::string corps = FRecu.substr(fin + 4, taille);
        FRecu.erase(0, fin + 4 + taille);
        return corps;
      }
    }
    char tampon[1 << 16];
    const std::ptrdiff_t lus = ::Recevoir(FPrise, tampon, sizeof(tampon));
    if (lus == kPriseFermee) throw std::runtime_error("the program has closed");
    if (lus == 0) Attendre(FPrise, POLLIN);
    FRecu.append(tampon, static_cast<std::size_t>(lus));
  }
}

std::string Visiteur::Appeler(std::string_view nom, std::string_view parametres) {
  Envoyer(Appel(nom, parametres));
  const std::string corps = Recevoir();
  if (corps.starts_with("0##")) throw std::runtime_error("the session is over");
  return DecoderFlux(corps.substr(corps.find("&&") + 2), "", TypeCodageFlux::ClientLeger);
}

std::vector<std::string> Visiteur::Idents(TypeHttpRessourceInternet genre) {
  constexpr std::string_view kNumeros = "<Numero T=\"3\">";
  const std::string liste = Appeler("FonctionRenvoyerListeDeRessource", ParametresListe(genre, "*"));
  std::vector<std::string> idents;
  for (std::size_t debut = liste.find(kNumeros) + kNumeros.size(), fin = 0; liste.at(fin) != '<' || fin == 0;
       debut = fin + 2) {
    fin = liste.find_first_of("!<", debut);
    idents.push_back(liste.substr(debut, fin - debut));
  }
  if (idents.front().empty()) throw std::runtime_error("nobody is listed");
  return idents;
}

std::string RequetePost(std::string_view chemin, std::string_view corps, std::string_view entetes) {
  return fmt::format(
      "POST {} HTTP/1.1\r\nHost: ecole\r\nUser-Agent: Mozilla/5.0 (X11; Linux x86_64; rv:128.0) Gecko/20100101 "
      "Firefox/128.0\r\n{}Content-Length: {}\r\n\r\n{}",
      chemin, entetes, corps.size(), corps);
}

std::string ParametresListe(TypeHttpRessourceInternet genre, std::string_view debut) {
  return fmt::format(R"(<GenreRessource T="1">{}</GenreRessource><GenreRecherche T="1">1</GenreRecherche>)"
                     R"(<NomRessource T="3">{}</NomRessource>)",
                     int{genre}, debut);
}

std::string ParametresSemaine(std::string_view classe, Cardinal semaine, int affichage) {
  return fmt::format(R"(<RessourceInternet G="1" N="{}"/><GenrePeriodeKRT T="1">1</GenrePeriodeKRT>)"
                     R"(<NumeroSemaine T="1">{}</NumeroSemaine><GenreAffichageKRT T="1">{}</GenreAffichageKRT>)",
                     classe, semaine, affichage);
}

std::vector<std::pair<const char*, std::string>> RequetesCouteuses(Visiteur& visiteur, const std::string& classe,
                                                                   std::size_t n) {
  const std::string inconnu = fmt::format("<x{}/>", n);
  const std::string page = fmt::format(R"(<RessourceInternet G="1" N="{}"/><AvecTdOption T="2">true</AvecTdOption>)"
                                       R"(<Domaine T="8">[1..52]</Domaine>)",
                                       classe);
  const std::string detail = R"(<AvecDetailSeance T="2">true</AvecDetailSeance><AvecPromotion/><AvecLien/>)";
  const auto appel = [&](std::string_view nom, const std::string& parametres) {
    return visiteur.Appel(nom, parametres, kDeflate);
  };
  const std::string frontiere(70, '-');
  return {
      {"all students",
       appel("FonctionRenvoyerListeDeRessource", ParametresListe(RessourceInternetEtudiants, "*") + inconnu)},
      {"students by a letter",
       appel("FonctionRenvoyerListeDeRessource", ParametresListe(RessourceInternetEtudiants, "é") + inconnu)},
      {"all students, in a long form",
       appel("FonctionRenvoyerListeDeRessource",
             Repeter("<a/>") + ParametresListe(RessourceInternetEtudiants, "*") + inconnu)},
      {"a year as a list",
       appel("FonctionEmploiDuTemps",
             page + R"(<GenrePeriodeKRT T="1">2</GenrePeriodeKRT><GenreAffichageKRT T="1">1</GenreAffichageKRT>)")},
      {"first sessions", appel("FonctionDateDebutCours", page + detail)},
      {"forced parameters", appel("Inconnue", Repeter("<a/>", kPlace / 2) + Repeter("<Espace/>", kPlace / 2))},
      {"a long name", appel(Repeter("<"), "")},
      {"empty arguments", RequetePost("/appelfonction", Repeter("&"))},
      {"boundaries", RequetePost("/appelfonction", Repeter("-"),
                                 "Content-Type: multipart/form-data; boundary=" + frontiere + "\r\n")},
      {"a calendar",
       fmt::format("GET /Telechargements/ical/x.ics?g=1&f=111&id={} HTTP/1.1\r\n{}\r\n", classe, kDeflate)},
  };
}
