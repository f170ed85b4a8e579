#include "http/requete.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "plateforme/textes.h"

namespace {

constexpr std::size_t kTailleMaxLigne = 8 << 10;
constexpr std::size_t kTailleMaxEntetes = 64 << 10;

std::string_view Rogner(std::string_view texte) {
  const auto debut = texte.find_first_not_of(" \t");
  if (debut == std::string_view::npos) return {};
  return texte.substr(debut, texte.find_last_not_of(" \t") - debut + 1);
}

// Takes the next line off `reste`, without its end; nothing when it is not complete.
std::optional<std::string_view> PrendreLigne(std::string_view& reste) {
  const auto fin = reste.find('\n');
  if (fin == std::string_view::npos) return {};
  std::string_view ligne = reste.substr(0, fin);
  reste.remove_prefix(fin + 1);
  if (ligne.ends_with('\r')) ligne.remove_suffix(1);
  return ligne;
}

std::string_view PrendreMot(std::string_view& reste) {
  reste.remove_prefix(std::min(reste.find_first_not_of(' '), reste.size()));
  const std::string_view mot = reste.substr(0, reste.find(' '));
  reste.remove_prefix(mot.size());
  return mot;
}

// Reads the lines up to the empty one from `reprise` on, the beginning of a line.
TLectureRequete LireLignes(std::string_view octets, std::size_t debut, std::size_t reprise) {
  TRequeteHttp requete;
  requete.Entetes.reserve(16);
  std::string_view reste = octets.substr(reprise);
  while (const auto ligne = PrendreLigne(reste)) {
    requete.Taille = octets.size() - reste.size();
    if (ligne->empty()) return requete;
    if (ligne->size() > kTailleMaxLigne) break;
    if (requete.Taille - debut > kTailleMaxEntetes) return TypeRefusRequete::RequestEntityTooLarge;
    requete.Entetes.push_back(*ligne);
    reprise = requete.Taille;
  }
  if (octets.size() - reprise <= kTailleMaxLigne) return TEnteteIncomplet{reprise};
  return reprise == debut ? TypeRefusRequete::RequestUriTooLong : TypeRefusRequete::RequestEntityTooLarge;
}

void LireLigneRequete(std::string_view ligne, TRequeteHttp& requete) {
  requete.Methode = PrendreMot(ligne);
  requete.Chemin = PrendreMot(ligne);
  requete.Version = PrendreMot(ligne);
  // Where a proxy sees the end of the address: what it closes must not be answered under another ending.
  requete.Chemin = requete.Chemin.substr(0, requete.Chemin.find('#'));
  if (const auto question = requete.Chemin.find('?'); question != std::string_view::npos) {
    requete.Parametres = requete.Chemin.substr(question + 1);
    requete.Chemin = requete.Chemin.substr(0, question);
  }
  if (requete.Version.size() != 8 || !requete.Version.starts_with("HTTP/")) requete.Version = "HTTP/1.0";
  requete.KeepAlive = requete.Version == "HTTP/1.1";
}

// What is not a number counts as 0: old clients send such texts with an empty body.
std::variant<std::size_t, TypeRefusRequete> LireLongueur(std::string_view texte) {
  std::size_t longueur = 0;
  const bool negatif = texte.starts_with('-');
  const char* fin = texte.data() + texte.size();
  const auto lecture = std::from_chars(texte.data() + negatif, fin, longueur);
  if (lecture.ptr != fin) return std::size_t{0};
  if (lecture.ec == std::errc::result_out_of_range) return TypeRefusRequete::RequestEntityTooLarge;
  if (negatif && lecture.ec == std::errc{}) return TypeRefusRequete::BadRequest;
  return longueur;
}

// Reads the headers that tell where the request ends and whether another may follow.
class LecteurEntetes {
 public:
  explicit LecteurEntetes(TRequeteHttp& requete) : FRequete(requete) {}

  std::optional<TypeRefusRequete> Lire(std::string_view ligne) {
    const auto separateur = ligne.find(':');
    if (separateur == std::string_view::npos || separateur == 0) return {};
    // A proxy in front may read such a line as another header than we do, and let a second request through.
    if (EstBlanc(ligne.front()) || EstBlanc(ligne[separateur - 1])) return TypeRefusRequete::BadRequest;
    const std::string_view nom = ligne.substr(0, separateur);
    const std::string_view valeur = Rogner(ligne.substr(separateur + 1));
    if (EgauxSansCasseAscii(nom, "connection")) LireConnexion(valeur);
    if (EgauxSansCasseAscii(nom, "content-length")) return LireLongueurCorps(valeur);
    if (EgauxSansCasseAscii(nom, "transfer-encoding")) return TypeRefusRequete::LengthRequired;
    return {};
  }

 private:
  static bool EstBlanc(char c) { return c == ' ' || c == '\t'; }

  void LireConnexion(std::string_view valeur) {
    if (FRequete.Version == "HTTP/1.0") FRequete.KeepAlive = EgauxSansCasseAscii(valeur, "keep-alive");
    if (FRequete.Version == "HTTP/1.1") FRequete.KeepAlive = !EgauxSansCasseAscii(valeur, "close");
  }

  std::optional<TypeRefusRequete> LireLongueurCorps(std::string_view valeur) {
    const auto lecture = LireLongueur(valeur);
    if (const auto* refus = std::get_if<TypeRefusRequete>(&lecture)) return *refus;
    const std::size_t longueur = std::get<std::size_t>(lecture);
    if (FLongueurLue && longueur != FRequete.LongueurCorps) return TypeRefusRequete::BadRequest;
    FLongueurLue = true;
    FRequete.LongueurCorps = longueur;
    return {};
  }

  TRequeteHttp& FRequete;
  bool FLongueurLue = false;
};

std::optional<std::string_view> ChercherEntete(const auto& lignes, std::string_view nom) {
  for (const std::string_view ligne : lignes) {
    if (ligne.size() > nom.size() && ligne[nom.size()] == ':' &&
        EgauxSansCasseAscii(ligne.substr(0, nom.size()), nom)) {
      return Rogner(ligne.substr(nom.size() + 1));
    }
  }
  return {};
}

}  // namespace

std::string_view TRequeteHttp::Entete(std::string_view nom) const { return ChercherEntete(Entetes, nom).value_or(""); }

std::optional<std::string_view> TRequeteHttp::DernierEntete(std::string_view nom) const {
  return ChercherEntete(std::ranges::subrange(Entetes.rbegin(), Entetes.rend()), nom);
}

TLectureRequete LireRequete(std::string_view octets, std::size_t reprise) {
  // Empty lines before a request do not count: some browsers send one after the body of a POST.
  const std::size_t debut = std::min(octets.find_first_not_of("\r\n"), octets.size());
  if (debut > kTailleMaxLigne) return TypeRefusRequete::BadRequest;
  TLectureRequete lecture = LireLignes(octets, debut, std::max(debut, reprise));
  auto* requete = std::get_if<TRequeteHttp>(&lecture);
  if (!requete) return lecture;
  if (reprise > debut) return LireRequete(octets);  // it came in pieces: now all its lines

  LireLigneRequete(requete->Entetes.front(), *requete);
  requete->Entetes.erase(requete->Entetes.begin());
  LecteurEntetes lecteur(*requete);
  for (const std::string_view ligne : requete->Entetes) {
    if (const auto refus = lecteur.Lire(ligne)) return *refus;
  }
  return lecture;
}
