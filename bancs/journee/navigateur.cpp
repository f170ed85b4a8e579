#include "bancs/journee/navigateur.h"

#include <fmt/format.h>

#include "bancs/publication/visiteur.h"
#include "plateforme/flux_zlib.h"

namespace {

constexpr std::string_view kErreurDAppel = "0##0&&";

// Browsers get the stream without the header and the checksum of zlib.
std::string Decompresser(const std::string& deflate) {
  Octets corps;
  if (DecompresseurZlib().Ajouter("\x78\x9C" + deflate, corps, 1 << 30) == DecompresseurZlib::Etat::Invalide) {
    throw std::runtime_error("an answer cannot be inflated");
  }
  return corps;
}

}  // namespace

void ExigerDans(const std::string& reponse, std::string_view attendu) {
  if (reponse.find(attendu) == reponse.npos)
    throw std::runtime_error(fmt::format("no {} in {:.300}", attendu, reponse));
}

Navigateur::Navigateur(Journee& journee, std::string adresse) : FJournee(journee), FAdresse(std::move(adresse)) {
  poster = [this](const std::string& chemin, const std::string& formulaire) {
    return Demander(Entete(chemin, formulaire), formulaire);
  };
}

std::string Navigateur::AdresseAuHasard() { return fmt::format("10.{}.{}.{}", Tirer(256), Tirer(256), Tirer(256)); }

void Navigateur::Ouvrir(TypeHttpEspace espace) {
  NavigateurDeTest::Ouvrir(espace);
  for (Cardinal vue = FJournee.Sessions; vue < session && !FJournee.Sessions.compare_exchange_weak(vue, session);) {
  }
}

void Navigateur::SeConnecter(const Annuaire::Compte& enseignant) {
  Ouvrir(HttpEspace_Enseignants);
  const std::string lui = fmt::format(R"(<RessourceInternet G="0" N="{}"/>)", enseignant.Ident);
  if (!NavigateurDeTest::SeConnecter(lui, enseignant.MotDePasse)) throw std::runtime_error("not signed in");
}

std::string Navigateur::Page(const std::string& chemin) { return Demander("GET " + chemin + " HTTP/1.1\r\n\r\n", ""); }

std::string Navigateur::Calendrier(TypeHttpRessourceInternet genre, const std::string& ident) {
  std::string calendrier = Page(fmt::format("/Telechargements/ical/x.ics?g={}&f=111&id={}", int{genre}, ident));
  ExigerDans(calendrier, "END:VCALENDAR");
  return calendrier;
}

void Navigateur::Dire(std::string_view octets) {
  while (!octets.empty()) {
    const std::string_view morceau = octets.substr(0, 100'000);
    std::this_thread::sleep_for(ParMegaoctet * 1e-6 * morceau.size());
    FConnexion.Dire(morceau);
    octets.remove_prefix(morceau.size());
  }
}

// A suspended site has done nothing of what was asked: the visitor asks again until it is back.
std::string Navigateur::Demander(std::string entete, const std::string& corps) {
  entete.insert(entete.size() - 2,
                fmt::format("User-Agent: Mozilla/5.0 (X11; Linux x86_64; rv:128.0) Gecko/20100101 Firefox/128.0\r\n"
                            "X-Forwarded-For: {}\r\n{}",
                            FAdresse, kDeflate));
  for (;; std::this_thread::sleep_for(std::chrono::milliseconds(100 + Tirer(400)))) {
    const int epoque = FJournee.Machines.Epoque();
    const auto debut = std::chrono::steady_clock::now();
    Dire(entete + corps);
    auto [statut, reponse] = FConnexion.LireReponse();
    FDerniere = std::chrono::steady_clock::now() - debut;

    if (statut.find("Content-Encoding: deflate") != statut.npos) reponse = Decompresser(reponse);
    const bool erreur = reponse.starts_with(kErreurDAppel);
    if (erreur) reponse = Lire(reponse);
    const bool suspendu =
        statut.starts_with("HTTP/1.1 503") || reponse.find("Publication suspendue") != std::string::npos;
    if (!erreur && !suspendu && statut.starts_with("HTTP/1.1 200")) return reponse;
    if (!suspendu || FJournee.Machines.SansRechargeDepuis(epoque)) {
      throw std::runtime_error(fmt::format("{}: {:.300}", statut.substr(0, statut.find('\r')), reponse));
    }
  }
}
