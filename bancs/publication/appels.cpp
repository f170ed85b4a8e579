// Timetables over HTTP, by the processor time of the program.
#include <random>

#include "mesures.h"
#include "programme_mesure.h"
#include "visiteur.h"

bool MesurerAppels(ProgrammeMesure& programme) {
  constexpr int kVisiteurs = 32, kTours = 100;
  std::vector<Visiteur> visiteurs;
  for (int i = 0; i < kVisiteurs; ++i) visiteurs.emplace_back(programme.Connecter());
  const std::vector<std::string> classes = visiteurs.front().Idents(RessourceInternetDiplomes);
  if (visiteurs.front().Appeler("FonctionEmploiDuTemps", ParametresSemaine(classes.front(), 5)).find("<Cours ") ==
      std::string::npos) {
    throw std::runtime_error("the timetable is empty");
  }
  std::mt19937 hasard(1);
  const auto mesurer = [&](std::string_view entetes, int affichage) {
    const double debut = programme.Microsecondes();
    for (int tour = 0; tour < kTours; ++tour) {
      for (Visiteur& visiteur : visiteurs) {
        const std::string semaine =
            ParametresSemaine(classes[hasard() % classes.size()], 2 + static_cast<Cardinal>(hasard() % 30), affichage);
        visiteur.Envoyer(visiteur.Appel("FonctionEmploiDuTemps", semaine, entetes));
      }
      for (Visiteur& visiteur : visiteurs) visiteur.Recevoir();
    }
    return (programme.Microsecondes() - debut) / (kTours * kVisiteurs);
  };
  double brut = 1e9, deflate = 1e9, liste = 1e9;
  for (int passe = 0; passe < 7; ++passe) {
    brut = std::min(brut, mesurer("", 0));
    deflate = std::min(deflate, mesurer(kDeflate, 0));
    liste = std::min(liste, mesurer("", 1));
  }
  fmt::print("The demonstration university over HTTP\n");
  Afficher("a week of a class, plain", brut);
  Afficher("deflated", deflate);
  Afficher("as a list, plain", liste);
  return Comparer("rate deflated, to plain", brut / deflate, Cible::AuMoins, 0.7) &
         Comparer("list, to grid", liste / brut, Cible::AuPlus, 3);
}
