#include "application/systeme/service_nt.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "application/langues/traductions.h"
#include "plateforme/aleatoire.h"
#include "plateforme/processus.h"
#include "plateforme/terminal.h"
#include "plateforme/textes.h"

namespace {

constexpr const char* kSecretIdentifiants = "identifiants";
constexpr const char* kSecretCle = "cle";
constexpr const char* kClePartageeParDefaut = "5C0E7A91D3B46F28A";

constexpr Texte RS_QuestionLogin{"ServiceNT_RS_QuestionLogin", "Code de l'utilisateur du serveur principal : "};
constexpr Texte RS_QuestionMotDePasse{"ServiceNT_RS_QuestionMotDePasse", "Mot de passe : "};

// Identifiers and titles hold the version and the sub-version.
constexpr std::string_view kIdentifiantSansProfil = ".NETCX80Service";
constexpr std::string_view kTitreSansProfil = "Serveur Http CX80";

// "%" begins what systemd fills in itself. A unit has one line for each setting.
std::string EchapperUnite(std::string_view texte) {
  std::string resultat;
  for (const char c : texte) {
    if (c == '%') resultat += '%';
    resultat += static_cast<unsigned char>(c) < ' ' ? ' ' : c;
  }
  return resultat;
}

// A backslash at the end of a line would join the next one to it.
std::string FinDeLigneUnite(std::string_view texte) {
  return EchapperUnite(texte) + (texte.ends_with('\\') ? " " : "");
}

std::string EntreGuillemets(std::string_view texte) {
  std::string resultat = "\"";
  for (const char c : EchapperUnite(texte)) {
    if (c == '"' || c == '\\') resultat += '\\';
    resultat += c;
  }
  return resultat + '"';
}

bool EstUnCommutateur(std::string_view parametre) {
  return parametre.starts_with('-') && std::ranges::all_of(parametre.substr(1), [](char c) { return std::isalpha(c); });
}

// Unlike the path of the program, its parameters may name variables: "$" is written twice.
std::string ParametreUnite(std::string_view parametre) {
  if (EstUnCommutateur(parametre)) return std::string(parametre);
  std::string texte;
  for (const char c : parametre) texte.append(c == '$' ? 2 : 1, c);
  return EntreGuillemets(texte);
}

// The account of the service owns the folder, but root starts programs of it, such as for the next installation: the
// service may not change them.
std::string ProgrammesProteges(const std::filesystem::path& executable) {
  std::string chemins = EntreGuillemets(executable.native());
  for (const char* const autre : {"CxServeur", "CxServeurHttp.fenetres"}) {
    chemins += ' ' + EntreGuillemets("-" + (executable.parent_path() / autre).native());  // "-": where there is one
  }
  return chemins;
}

}  // namespace

TServiceNTOrsolen ServiceServeurHttp(std::string description) {
  return {.Identifiant = std::string(kIdentifiantSansProfil),
          .Titre = std::string(kTitreSansProfil),
          .Description = std::move(description)};
}

TServiceNTOrsolen ServiceServeurHttp(std::string description, const ProfilServeur& profil,
                                     const TParametresReseauClientCx& reseau) {
  return {.Identifiant = fmt::format("{}{}", kIdentifiantSansProfil, profil.Ident),
          .Titre = fmt::format("{} {}", kTitreSansProfil, profil.Nom),
          .Description = std::move(description),
          .ParametresLigneDeCommande = reseau.ConstruireParametresLigneDeCommande(profil.Nom)};
}

// In large pages of memory a base is loaded in half the time, and an upload holds up nobody's page.
std::string UniteSystemd(const TServiceNTOrsolen& service, const std::filesystem::path& executable, unsigned compte,
                         const std::filesystem::path& secrets) {
  std::string commande = EntreGuillemets(executable.native());
  for (const std::string& parametre : service.ParametresLigneDeCommande) commande += ' ' + ParametreUnite(parametre);
  std::string unite = fmt::format(
      "# {}\n"
      "[Unit]\n"
      "Description=Orsolen - {}\n"
      "Wants=network-online.target\n"
      "After=network-online.target cxserveur.service\n"
      "StartLimitIntervalSec=0\n"
      "\n"
      "[Service]\n"
      "Type=notify\n"
      "Environment=GLIBC_TUNABLES=glibc.malloc.hugetlb=1\n"
      "ExecStart={} -svc\n"
      "User={}\n"
      "Restart=on-failure\n"
      "RestartSec=5\n"
      "StateDirectory=orsolen\n"
      "AmbientCapabilities=CAP_NET_BIND_SERVICE\n"
      "NoNewPrivileges=yes\n"
      "ReadOnlyPaths={}\n",
      FinDeLigneUnite(service.Description), FinDeLigneUnite(service.Titre), commande, compte,
      ProgrammesProteges(executable));
  for (const auto& [nom, _] : service.Secrets) {
    unite += fmt::format("LoadCredential={}:{}\n", nom, EchapperUnite((secrets / nom).native()));
  }
  return unite + "\n[Install]\nWantedBy=multi-user.target\n";
}

std::string EcrireIdentifiantsService(const IdentifiantsService& identifiants) {
  return fmt::format("{} {}{}", LongueurUtf16(identifiants.Login), identifiants.Login, identifiants.MotDePasse);
}

IdentifiantsService LireIdentifiantsService(std::string_view texte) {
  const std::size_t blanc = texte.find(' ');
  if (blanc == std::string_view::npos) return {};
  unsigned longueur = 0;
  std::from_chars(texte.data(), texte.data() + blanc, longueur);
  const std::u16string suite = EnUtf16(texte.substr(blanc + 1));
  const std::u16string_view login = std::u16string_view(suite).substr(0, longueur);
  return {DepuisUtf16(login), DepuisUtf16(std::u16string_view(suite).substr(login.size(), 255))};
}

std::optional<IdentifiantsService> DemanderIdentifiants() {
  const auto login = DemanderLigne(RS_QuestionLogin(), Echo::Avec);
  if (!login || login->empty()) return {};
  return IdentifiantsService{*login, DemanderLigne(RS_QuestionMotDePasse(), Echo::Sans).value_or("")};
}

std::string LireClePartagee(TRegistreApplication& registre) {
  return registre.Registre()
      .LireClefStr(Branche::Machine, registre.RacineRegistre() + "Connexion", "Clef du service")
      .value_or(kClePartageeParDefaut);
}

void ConfierIdentifiants(TServiceNTOrsolen& service, const IdentifiantsService& identifiants,
                         const TCryptageService& crypter) {
  const std::string cle = TexteAleatoire("0123456789ABCDEF", 17);
  service.Secrets = {{kSecretIdentifiants, crypter(EcrireIdentifiantsService(identifiants), cle)}, {kSecretCle, cle}};
}

void ConfierIdentifiants(TServiceNTOrsolen& service, std::string identifiantsCryptes) {
  service.Secrets = {{kSecretIdentifiants, std::move(identifiantsCryptes)}};
}

IdentifiantsService IdentifiantsRecus(const TCmdLine& ligne, std::string_view clePartagee,
                                      const TCryptageService& decrypter) {
  std::string cryptes = LireSecretService(kSecretIdentifiants);
  if (cryptes.empty()) cryptes = ligne.ValeurParam("L").value_or("");
  const std::string cle = LireSecretService(kSecretCle);
  return LireIdentifiantsService(decrypter(cryptes, cle.empty() ? clePartagee : cle));
}
