#include "application/information_application.h"

#include <fmt/format.h>

#include "application/langues/traductions.h"

using enum TypeApplicationReseau;

namespace {

constexpr Texte SupConstMonoposte{"SupConstMonoposte1", "Monoposte"};
constexpr Texte SupVersionControleur{"SupVersionControleur", "Contrôleur"};
constexpr Texte SupVersionServeur{"SupVersionServeur", "Serveur"};
constexpr Texte SupVersionClient{"SupVersionClient", "Client"};
constexpr Texte SupVersionNet{"SupVersionNet", ".net"};
constexpr Texte SupVersionServiceWeb{"SupVersionServiceWeb", "Service Web"};

std::string AvecGenreApplication(std::string_view nom, TypeApplicationReseau genre) {
  const auto precede = [&](const Texte& texte) { return fmt::format("{} {}", texte(), nom); };
  switch (genre) {
    case AR_Monoposte:
      return fmt::format("{} {}", nom, SupConstMonoposte());
    case AR_Controleur:
      return precede(SupVersionControleur);
    case AR_Serveur:
      return precede(SupVersionServeur);
    case AR_Client:
      return precede(SupVersionClient);
    case AR_ServeurHttp:
      return fmt::format("{}{}", nom, SupVersionNet());
    case AR_ServiceWeb:
      return precede(SupVersionServiceWeb);
    case AR_Defaut:
      break;
  }
  return std::string(nom);
}

}  // namespace

std::string TInformationApplicationCX::StrVersionCX(const TypeVersion& version, int niveau, bool avecDetailReseau,
                                                    bool avecNomApplication,
                                                    TypeApplicationReseau applicationReseau) const {
  const std::string_view nom = avecNomApplication ? NomProduit : "";
  const auto genre = applicationReseau == AR_Defaut ? GenreApplicationReseau : applicationReseau;
  std::string texte = avecDetailReseau ? AvecGenreApplication(nom, genre) : fmt::format("{} ", nom);
  if (niveau < 1) return texte;
  // Versions 4 to 8 are known to users by their school year.
  const bool parMillesime = version.NoVersion >= 4 && version.NoVersion <= 8;
  texte += fmt::format(" {}", parMillesime ? version.NoVersion + 2002 : version.NoVersion);
  if (niveau >= 2 || !parMillesime) {
    texte += fmt::format("{}{}", version.NoVersion >= 4 ? " - " : ".", version.NoSousVersion);
  }
  if (niveau >= 3) texte += fmt::format(".{}", version.NoRelease);
  if (niveau >= 4) texte += fmt::format(".{}", version.NoSousRelease);
  return texte;
}

std::string TInformationApplicationCX::NumeroVersionEnChaine(const TypeVersion& version) const {
  return StrVersionCX(version, 4, false, true, AR_Defaut);
}

std::string TInformationApplicationCX::StrTitreApplicationCX() const { return StrVersionCX(4, true, true, AR_Defaut); }

const TInformationApplicationCX& GetInformationApplicationCX() {
  static const TInformationApplicationCX information{
      .Version = {"CORMALEX", 8, 0, 6, 7},
      .NomProduit = "CORMALEX",
      .NomApplication = "CORMALEX.net",
      .NomKrtMessage = "CORMALEX 2010",
      .Millesime = "2010",
      .IDNomProduit = "CORMALEX",
      .IDNomComposant = "RIRAZOVE",
      .NomLogicielMajFtp = "cxn",
      .LangueMaj = "",
      .GenreApplicationReseau = AR_ServeurHttp,
  };
  return information;
}
