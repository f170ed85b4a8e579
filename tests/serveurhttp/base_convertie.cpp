// What visitors see of a base of an older version, once it is converted.
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <sstream>

#include "application/information_application.h"
#include "bancs/publication/visiteur.h"
#include "ecole.h"
#include "moteur/fichiers/formats.h"
#include "moteur/moteur.h"
#include "tests/application/dossier.h"
#include "tests/serveur/base_ancienne.h"
#include "tests/serveur/processus.h"
#include "types/temps/dates.h"

namespace {

// Without the lines that tell when it was written.
std::string SansLHeure(const std::string& calendrier) {
  std::istringstream lignes(calendrier);
  std::string reste;
  for (std::string ligne; std::getline(lignes, ligne);) {
    constexpr std::string_view kDatees[] = {"DTSTAMP", "LAST-MODIFIED", "X-WR-CALDESC", "Content-Length", "Date"};
    if (std::ranges::none_of(kDatees, [&](std::string_view nom) { return ligne.starts_with(nom); })) reste += ligne;
  }
  return reste;
}

struct BaseConvertie : testing::TestWithParam<NumeroVersion> {
  // The timetable of a class in the fifth week, and its calendar.
  std::pair<std::string, std::string> Montrer() const {
    const Processus site({{PROGRAMME, "--", "--port", "0", "--base", fichier}, dossier / "site"});
    const std::uint16_t port = site.PortApres("http://localhost:");
    Visiteur visiteur(ConnecterTcp(TIPAddress::Loopback(), port));
    const std::string classe = visiteur.Idents(RessourceInternetDiplomes).back();
    return {visiteur.Appeler("FonctionEmploiDuTemps", ParametresSemaine(classe, 5)),
            SansLHeure(Dialogueur(port).Page("/Telechargements/ical/x.ics?g=1&f=111&id=" + classe))};
  }

  const DossierDeTest dossier;
  const std::filesystem::path fichier = dossier / "Ecole.cmx";
};

TEST_P(BaseConvertie, ShowsTheSameTimetableAndCalendar) {
  DeclarerClassesMoteur();
  Ecole ecole({.PremiereDate = LundiDe(Maintenant()) - 28}, fichier);
  ecole.Ecrire();
  const auto avant = Montrer();
  EXPECT_THAT(avant, testing::Pair(testing::HasSubstr("<Cours "), testing::HasSubstr("BEGIN:VEVENT")));
  BaseAncienne(ecole.Net, GetParam()).Ecrire(fichier);
  Processus conversion({{SERVEUR, fichier, "--convertir", "SPR"}, dossier / "serveur", "\n"});
  ASSERT_EQ(conversion.Arreter(0), 0) << conversion.Sortie();
  const auto apres = Montrer();
  EXPECT_EQ(apres.first, avant.first);
  EXPECT_EQ(apres.second, avant.second);
}

INSTANTIATE_TEST_SUITE_P(Versions, BaseConvertie,
                         testing::Values(NumeroVersion{5, 0, 9}, NumeroVersion{7, 0, 98}, NumeroVersion{8, 0, 5}),
                         [](const auto& cas) { return fmt::format("{}", fmt::join(cas.param, "_")); });

}  // namespace
