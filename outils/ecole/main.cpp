#include <fmt/format.h>

#include <charconv>
#include <optional>

#include "ecole.h"
#include "fondation/fondation.h"
#include "moteur/moteur.h"
#include "types/temps/dates.h"
#include "types/types.h"

namespace {

constexpr const char* kUsage = R"(usage: ecole FILE.cmx [--grande] [--graine N] [--date DD/MM/YYYY]
Writes a demonstration school: a small one, or one with 200,000 courses. The same seed and first date give the same
bytes. Without a date the year began ten weeks ago.
)";

struct Demande {
  PlanEcole Plan;
  std::string Fichier;
};

// Nothing when the parameters make no sense.
std::optional<Demande> LireDemande(int nombre, char* parametres[]) {
  Demande demande{.Plan = {.PremiereDate = LundiDe(Maintenant()) - 70}};
  for (int i = 1; i < nombre; ++i) {
    const std::string_view parametre = parametres[i];
    const std::string_view suivant = i + 1 < nombre ? parametres[i + 1] : "";
    if (parametre == "--grande") {
      demande.Plan.Grande = true;
    } else if (parametre == "--graine") {
      const auto [fin, erreur] = std::from_chars(suivant.begin(), suivant.end(), demande.Plan.Graine);
      if (erreur != std::errc() || fin != suivant.end()) return {};
      ++i;
    } else if (parametre == "--date") {
      const std::optional<TDateTime> date = LireDate(suivant);
      if (!date) return {};
      demande.Plan.PremiereDate = LundiDe(*date);
      ++i;
    } else if (demande.Fichier.empty() && !parametre.starts_with("--")) {
      demande.Fichier = parametre;
    } else {
      return {};
    }
  }
  if (demande.Fichier.empty()) return {};
  return demande;
}

}  // namespace

int main(int nombre, char* parametres[]) try {
  const std::optional<Demande> demande = LireDemande(nombre, parametres);
  if (!demande) {
    fmt::print(stderr, "{}", kUsage);
    return 2;
  }
  DeclarerClassesFondation();
  DeclarerClassesTypes();
  DeclarerClassesMoteur();
  Ecole ecole(demande->Plan, demande->Fichier);
  ecole.Ecrire();
  fmt::print(
      "Espace Enseignants : {}, identifiant {}, mot de passe {}\n"
      "Espaces Étudiants et Invités : sans mot de passe, par exemple L1 MIAGE\n",
      ecole.Compte.Nom, ecole.Compte.Identifiant, ecole.Compte.MotDePasse);
  return 0;
} catch (const std::exception& erreur) {
  fmt::print(stderr, "{}\n", erreur.what());
  return 1;
}
