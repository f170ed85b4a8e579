/*
 * Reads the browser, its version and the system out of a User-Agent text, and compares them with a
 * table of lowest versions. AnalyseUserAgent puts the text in lower case and sets its flags once;
 * its methods then go through ordered tests in which the first match wins, so moving a line can
 * change the answer. GetUserAgent gathers the results in a TypeUserAgent, from which the other
 * methods work. One table serves both to judge a client, in GetNiveauCompatibilite, and to list
 * browsers on a page, in ComposeLigneNavigateurCompatible.
 */
#include "http/navigateur.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "plateforme/textes.h"

namespace {

using enum TypeGenreNomNavigateur;
using enum TypeGenreNomSysteme;
using enum TypeGenreNiveauCompatibilite;

// Indexed by the value of TypeGenreNomNavigateur: a new enumerator needs its name at the same
// place. The first name is empty, which GetNavigateur takes as unknown.
constexpr std::array<std::string_view, 15> kNomsNavigateurs = {
    "",          "Internet Explorer", "Netscape", "Mozilla", "Firefox", "Iceweasel", "Safari",
    "Konqueror", "Omniweb",           "Opera",    "Icab",    "Aol",     "Camino",    "Chrome",
    "Fennec"};
// Indexed by TypeGenreNomSysteme, in the same order.
constexpr std::array<std::string_view, 6> kNomsSystemes = {"Inconnu", "Windows", "Macintosh",
                                                           "Unix",    "Linux",   "Android"};

std::string_view NomAffiche(TypeGenreNomNavigateur navigateur) {
  return kNomsNavigateurs[static_cast<std::size_t>(navigateur)];
}

// As French readers write it: "3,6", "8".
std::string EnNombreAffiche(double version) {
  // Fifteen significant digits hide the rounding of binary numbers, and "g" drops trailing zeros:
  // 3.10 gives "3.1", 8.0 gives "8".
  std::string texte = fmt::format("{:.15g}", version);
  std::ranges::replace(texte, '.', ',');
  return texte;
}

// The tests look for words anywhere in the text, in lower case.
class AnalyseUserAgent {
 public:
  explicit AnalyseUserAgent(std::string_view userAgent) : FTexte(MinusculesAscii(userAgent)) {
    // On an iPhone or an iPad every browser, and every other program that shows a page, is Safari under its own name.
    const bool moteurSafari = Contient("safari") || Contient("like mac os x");
    // Safari and Chrome write "like Gecko" in their texts, so the word alone does not prove the
    // engine. The flags below build on each other: gecko is needed by mozilla and firefox, chrome
    // by safari, opera by explorer.
    gecko = Contient("gecko") && !moteurSafari;
    chrome = Contient("chrome/");
    fennec = Contient("fennec/");
    // The text of Chrome contains "Safari" as well, hence the exclusion.
    safari = !chrome && moteurSafari;
    opera = Contient("opera");
    // Opera can present itself as "MSIE 6.0 ... Opera 8.5"; without the exclusion it would pass
    // for Internet Explorer.
    explorer = Contient("msie") && !opera && !Contient("webtv");
    // "gecko/" and eight digits make 14 characters: begun at position 51, they end at 64 = 51 +
    // 13. Any product name after the date makes the text longer and the flag false.
    mozilla = gecko && FTexte.size() == Position("gecko/") + 13;  // it ends with a date of eight digits
    firefox = gecko && Contient("firefox/");
  }

  TypeGenreNomNavigateur Navigateur() const {
    if (safari) return Safari;
    if (explorer) return Explorer;
    if (mozilla) return Mozilla;
    if (EstNetscape()) return Netscape;
    // Namoroka and Shiretoko are names under which test builds of Firefox announced themselves.
    // They do not set the firefox flag, so Version reads their number after the engine.
    if (firefox || GeckoAvec("namoroka/") || GeckoAvec("shiretoko/")) return Firefox;
    if (GeckoAvec("iceweasel/")) return Iceweasel;
    if (GeckoAvec("camino/")) return Camino;
    if (chrome) return Chrome;
    if (fennec) return Fennec;
    return opera ? Opera : NavigateurInconnu;
  }

  // The order differs from that of Navigateur. Gecko browsers other than Mozilla and Firefox come
  // first, because their number follows a product name that is not looked for here.
  double Version() const {
    if (gecko && !mozilla && !firefox) return VersionApresGecko();
    if (chrome) return NombreApres("chrome/");
    if (fennec) return NombreApres("fennec/");
    if (firefox) return NombreApres("firefox/");
    if (mozilla) return NombreApres("rv:");
    if (explorer) return NombreApres("msie ");
    if (Contient("konqueror")) return NombreApres("konqueror/");
    // Without "version/", as in a program on an iPad, "CPU OS 5_1 like Mac OS X" gives 5: reading
    // stops at "_".
    if (safari) return NombreApres(Contient("version/") ? "version/" : " os ");  // it comes with the system
    if (Contient("omniweb")) return NombreApres("omniweb/");
    // Six characters on from the first letter skips the word and one separator, so "Opera/9.51"
    // and "Opera 9.51" both give 9.51. For "icab", one letter shorter, it is five.
    if (opera) return LireNombre(Position("opera") + 6);
    return Contient("icab") ? LireNombre(Position("icab") + 5) : 0;
  }

  TypeGenreNomSysteme Systeme() const {
    if (Contient("win") && ContientUnDe({"windows", "9x", "95", "98", "nt", "win32", "32bit", "xp"})) return Windows;
    // An iPhone or an iPad counts as Mac too, through "like Mac OS X".
    if (Contient("mac")) return Mac;
    // Before Linux, since Android texts usually name Linux as well. For the same reason "x11",
    // which Linux desktops also send, is looked for last.
    if (Contient("android")) return Android;
    if (Contient("linux")) return Linux;
    return ContientUnDe({"unix", "sunos", "bsd", "x11"}) ? Unix : SystemeInconnu;
  }

  std::string_view VersionWindows() const {
    // The first key found wins, so order matters: "nt 5.01" contains "nt 5.0" and must precede it.
    // Windows Millennium sends "Windows 98; Win 9x 4.90", so "9x" must precede "98".
    static constexpr std::pair<std::string_view, std::string_view> versions[] = {
        {"nt 6.1", "Seven"},     {"nt 6.0", "Vista"}, {"nt 5.2", "2003"},   {"nt 5.1", "XP"},
        {"nt 5.01", "2000 SP1"}, {"nt 5.0", "2000"},  {"9x", "Millennium"}, {"98", "98"}};
    const auto* version = std::ranges::find_if(versions, [&](const auto& v) { return Contient(v.first); });
    return version == std::end(versions) ? std::string_view() : version->second;
  }

 private:
  bool Contient(std::string_view mot) const { return FTexte.find(mot) != std::string::npos; }
  bool ContientUnDe(std::initializer_list<std::string_view> mots) const {
    return std::ranges::any_of(mots, [&](std::string_view mot) { return Contient(mot); });
  }
  bool GeckoAvec(std::string_view mot) const { return gecko && Contient(mot); }

  // Old Netscape versions say just "Mozilla/4.7" and the system. Many others begin with "Mozilla"
  // too, but give themselves away by "compatible" or by one of the flags; a Gecko browser has to
  // name Netscape itself.
  bool EstNetscape() const {
    if (gecko) return Contient("netscape");
    return Contient("mozilla") && !opera && !safari && !chrome &&
           !ContientUnDe({"spoofer", "compatible", "webtv", "hotjava "});
  }

  // From 1 on; 0 when the word is absent.
  std::size_t Position(std::string_view mot) const { return FTexte.find(mot) + 1; }
  // In "chrome/18" the word is at 1 and has 7 characters, so reading begins at position 8. The
  // word has to be in the text for the sum to mean anything.
  double NombreApres(std::string_view mot) const { return LireNombre(Position(mot) + mot.size()); }

  // Digits with at most one "." or ",", from `position` on, which counts from 1: "3.6.13" gives 3.6.
  double LireNombre(std::size_t position) const {
    // A word at the very end leaves nothing to read; substr would throw for a start further out.
    // Position must be at least 1, or the subtraction below would wrap around.
    if (position > FTexte.size()) return 0;
    std::string chiffres;
    bool separateur = false;
    for (const char c : std::string_view(FTexte).substr(position - 1)) {
      const bool estSeparateur = c == '.' || c == ',';
      // A separator ends the number if there was one before; any other character ends it unless it
      // is a digit.
      if (estSeparateur ? separateur : (c < '0' || c > '9')) break;
      separateur |= estSeparateur;
      chiffres += estSeparateur ? '.' : c;
    }
    // No digits at all gives 0, which GetNavigateur takes as no version.
    return EnNombre<double>(chiffres).value_or(0);
  }

  // The product that follows the engine: "Gecko/20101206 Iceweasel/3.6" gives the number after the second "/".
  double VersionApresGecko() const {
    // Position counts from 1 and find from 0, so adding 5 starts the search just after the first
    // "/". In "gecko/20101206 iceweasel/3.6" suite is 6 and barre is 24; the "3" stands at 26 =
    // barre + 2. Without a second "/", the number read is the one right after "gecko/".
    const std::size_t suite = Position("gecko/") + 5;
    const std::size_t barre = FTexte.find('/', suite);
    return LireNombre(barre == std::string::npos ? suite + 1 : barre + 2);
  }

  std::string FTexte;
  bool gecko, chrome, fennec, safari, opera, explorer, mozilla, firefox;
};

// The lowest version of a browser that reaches a level.
struct TypeNavigateurCompatibilite {
  Cardinal GenreEspace;
  TypeGenreNomSysteme NomSysteme;
  TypeGenreNomNavigateur NomNavigateur;
  TypeGenreNiveauCompatibilite NiveauCompatibilite;
  // Compared as a decimal number, not part by part: a client that sends "3.10" has 3.1, which is
  // below 3.5.
  double Version;
  std::string_view Url;  // where to get it
  std::string_view Commentaire = {};
  // When false, the row still counts for GetNiveauCompatibilite but stays out of the HTML list.
  bool AfficherSurPage = true;
};

constexpr std::string_view kExplorer = "https://www.microsoft.com/windows/internet-explorer/";
constexpr std::string_view kFirefox = "https://www.mozilla.org/firefox/";
constexpr std::string_view kChrome = "https://www.google.com/chrome/";
constexpr std::string_view kSafari = "https://www.apple.com/safari/";
constexpr std::string_view kCamino = "http://caminobrowser.org/";
constexpr std::string_view kOpera = "https://www.opera.com/mobile/";

// The two kinds of space that the table knows. Any other number matches no row: every client is
// then incompatible and the lists are empty.
constexpr Cardinal kOrdinaire = 3;
constexpr Cardinal kMobile = 5;

// In the order in which pages list them.
constexpr TypeNavigateurCompatibilite kNavigateurs[] = {
    {kOrdinaire, Windows, Explorer, Compatible, 7, kExplorer},
    {kOrdinaire, Windows, Firefox, Compatible, 3, kFirefox},
    {kOrdinaire, Windows, Safari, Compatible, 3.1, ""},
    {kOrdinaire, Windows, Chrome, Compatible, 2, kChrome},
    {kOrdinaire, Mac, Safari, Compatible, 3.1, kSafari},
    {kOrdinaire, Mac, Firefox, Compatible, 3, kFirefox},
    {kOrdinaire, Mac, Camino, Compatible, 1.5, kCamino, "à partir de Mac OS 10.2"},
    {kOrdinaire, Mac, Chrome, Compatible, 5, kChrome},
    {kOrdinaire, Linux, Firefox, Compatible, 3, kFirefox},
    {kOrdinaire, Linux, Iceweasel, Compatible, 3, ""},
    {kOrdinaire, Linux, Chrome, Compatible, 5, kChrome},
    {kMobile, Windows, Explorer, Compatible, 7, kExplorer},
    {kMobile, Windows, Firefox, Compatible, 3, kFirefox},
    {kMobile, Windows, Chrome, Compatible, 2, kChrome},
    {kMobile, Windows, Safari, Compatible, 3.1, ""},
    {kMobile, Windows, Opera, Compatible, 9.51, kOpera},
    {kMobile, Mac, Safari, Compatible, 3.1, kSafari},
    {kMobile, Android, Safari, Compatible, 3.1, ""},
    {kMobile, Linux, Firefox, Compatible, 3, kFirefox},
    {kMobile, Linux, Iceweasel, Compatible, 3, ""},
    {kMobile, Linux, Chrome, Compatible, 5, kChrome},

    // Browsers that came later: let in, but the lists of the pages stay as they are.
    {kOrdinaire, Android, Chrome, Compatible, 18, "", "", false},
    {kOrdinaire, Android, Firefox, Compatible, 14, "", "", false},
    {kOrdinaire, Unix, Chrome, Compatible, 5, "", "", false},
    {kMobile, Android, Chrome, Compatible, 18, "", "", false},
    {kMobile, Android, Firefox, Compatible, 14, "", "", false},
    {kMobile, Unix, Chrome, Compatible, 5, "", "", false},
};

}  // namespace

TypeUserAgent THttpNavigateur::GetUserAgent(std::string_view userAgent) {
  const AnalyseUserAgent analyse(userAgent);
  TypeUserAgent agent{std::string(userAgent), analyse.Navigateur(), analyse.Version(), analyse.Systeme(), {}};
  // Left empty for other systems, whose texts could contain a short key such as "98" by chance.
  if (agent.NomSysteme == Windows) agent.VersionSysteme = analyse.VersionWindows();
  return agent;
}

std::string THttpNavigateur::GetNavigateur(const TypeUserAgent& agent) {
  std::string texte(NomAffiche(agent.NomNavigateur));
  // An unknown browser stays an empty text, even if a version was read.
  if (!texte.empty() && agent.VersionNavigateur > 0) texte += " " + EnNombreAffiche(agent.VersionNavigateur);
  return texte;
}

std::string THttpNavigateur::GetSysteme(const TypeUserAgent& agent) {
  return fmt::format("{} {}", kNomsSystemes[static_cast<std::size_t>(agent.NomSysteme)], agent.VersionSysteme);
}

// Space, system and browser must all match a row, and the version must be at least its own: on
// Windows in an ordinary space, Firefox 3.6 passes the row with 3, Firefox 2 does not. An unknown
// browser has no row and is incompatible.
TypeGenreNiveauCompatibilite THttpNavigateur::GetNiveauCompatibilite(const TypeUserAgent& agent, Cardinal genreEspace) {
  const auto atteint = [&](TypeGenreNiveauCompatibilite niveau) {
    return std::ranges::any_of(kNavigateurs, [&](const TypeNavigateurCompatibilite& ligne) {
      return ligne.GenreEspace == genreEspace && ligne.NomSysteme == agent.NomSysteme &&
             ligne.NomNavigateur == agent.NomNavigateur && ligne.NiveauCompatibilite == niveau &&
             agent.VersionNavigateur >= ligne.Version;
    });
  };
  // The better level is tried first, as a client may reach rows of both.
  if (atteint(Compatible)) return Compatible;
  return atteint(CompatiblePartiellement) ? CompatiblePartiellement : Incompatible;
}

std::string THttpNavigateur::ComposeLigneNavigateurCompatible(Cardinal genreEspace, TypeGenreNomSysteme systeme,
                                                              TypeGenreNiveauCompatibilite niveau,
                                                              std::string_view titre) {
  std::string lignes;
  for (const TypeNavigateurCompatibilite& ligne : kNavigateurs) {
    if (ligne.GenreEspace != genreEspace || ligne.NomSysteme != systeme || ligne.NiveauCompatibilite != niveau ||
        !ligne.AfficherSurPage) {
      continue;
    }
    const std::string_view nom = NomAffiche(ligne.NomNavigateur);
    lignes += "&nbsp;-&nbsp;";
    // A row without an address shows the plain name instead of a link.
    lignes +=
        ligne.Url.empty() ? std::string(nom) : fmt::format("<A HREF=\"{}\" target=\"_blank\">{}</A>", ligne.Url, nom);
    lignes += fmt::format(" version {} et suivantes", EnNombreAffiche(ligne.Version));
    if (!ligne.Commentaire.empty()) lignes += fmt::format(" ({})", ligne.Commentaire);
    lignes += "\r\n<BR>\r\n";
  }
  // Without this, a system with no browser to list would show a title above an empty table.
  if (lignes.empty()) return {};
  return fmt::format(
      "<TABLE width=\"100%\" border=\"0\" cellspacing=\"0\" cellpadding=\"0\">\r\n"
      " <TR><TD class=\"Texte12 Gras\">{}</TD></TR>\r\n"
      " <TR><TD class=\"Texte12\">\r\n{} </TD></TR>\r\n</TABLE>\r\n",
      titre, lignes);
}
