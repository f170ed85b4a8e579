/*
 * Turns the command line into a school on disk. LireDemande checks the parameters and gathers them
 * in a Demande; the school is then built in memory, Regler changes its published settings, and
 * only after that is the base written, so the settings are part of the file. The account of one
 * teacher is printed at the end. The program returns 0 on success, 2 when the parameters make no
 * sense and 1 when anything throws.
 */
#include <fmt/format.h>

#include <optional>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "domaine/web/publication_sur_internet.h"
#include "ecole.h"
#include "moteur/moteur.h"
#include "plateforme/textes.h"
#include "serveur/serveur_principal.h"
#include "types/temps/dates.h"

namespace {

constexpr const char* kUsage =
    R"(usage: ecole FILE.cmx [--grande] [--graine N] [--date DD/MM/YYYY] [--reglage PATH=VALUE]...
Writes a demonstration school: a small one, or one with 200,000 courses. The same seed and first date give the same
bytes. Without a date the year began ten weeks ago. A PATH leads to a setting of the published pages, as
Espace#0/ReservationDeSalle/AutoriserCommentaire does; that of a category takes true or false: whether it is published.
)";

struct Demande {
  PlanEcole Plan;
  std::string Fichier = {};
  // Views into the program's parameters, which live as long as main does.
  std::vector<std::string_view> Reglages = {};
};

// Nothing when the parameters make no sense.
std::optional<Demande> LireDemande(int nombre, char* parametres[]) {
  // Seventy days are ten whole weeks, so the result is a Monday again, as PlanEcole requires.
  Demande demande{.Plan = {.PremiereDate = LundiDe(Maintenant()) - 70}};
  for (int i = 1; i < nombre; ++i) {
    const std::string_view parametre = parametres[i];
    // Empty after the last parameter. A final --reglage then finds no '=' and ends in the refusal
    // below.
    const std::string_view suivant = i + 1 < nombre ? parametres[i + 1] : "";
    if (parametre == "--grande") {
      demande.Plan.Grande = true;
    } else if (parametre == "--graine") {
      const auto graine = EnNombre<std::uint64_t>(suivant);
      if (!graine) return {};
      demande.Plan.Graine = *graine;
      ++i;
    } else if (parametre == "--date") {
      const std::optional<TDateTime> date = LireDate(suivant);
      if (!date) return {};
      // Any day may be given; the year begins on the Monday of its week.
      demande.Plan.PremiereDate = LundiDe(*date);
      ++i;
    } else if (parametre == "--reglage" && suivant.find('=') != std::string_view::npos) {
      demande.Reglages.push_back(suivant);
      ++i;
    } else if (demande.Fichier.empty() && !parametre.starts_with("--")) {
      // Only one file name is taken: a second one, like an unknown option, is refused.
      demande.Fichier = parametre;
    } else {
      return {};
    }
  }
  if (demande.Fichier.empty()) return {};
  return demande;
}

// Follows the path down from number 0, the root, looking up each step by its parent, its name and
// its index. "Espace#0/ReservationDeSalle" looks for Espace with index 0, then for
// ReservationDeSalle below it, also with index 0, as no '#' is given. LireDemande has already made
// sure that there is an '='.
void Regler(TXiPublicationSurInternet& reglages, std::string_view demande) {
  const std::size_t egal = demande.find('=');
  // Cut at the first '=', so the value may contain others.
  const std::string valeur(demande.substr(egal + 1));
  std::istringstream chemin{std::string(demande.substr(0, egal))};
  Cardinal numero = 0;
  for (std::string etape; std::getline(chemin, etape, '/');) {
    const std::size_t diese = etape.find('#');
    const auto indice = static_cast<Cardinal>(diese == std::string::npos ? 0 : std::stoul(etape.substr(diese + 1)));
    numero =
        reglages.NumeroArticleDIdentPereNomEtIndice(reglages.NumeroEnIdent(numero), etape.substr(0, diese), indice);
    if (numero == 0) throw std::invalid_argument("Réglage inconnu : " + etape);
  }
  reglages.Modifier(numero, [&](TypePublicationSurInternet& reglage) {
    if (reglage.TypeVariable == TypeHttpCategorie) {
      // Anything other than exactly "true" withdraws the category.
      reglage.Publie = valeur == "true";
    } else {
      reglage.Valeur = valeur;
    }
    reglage.Modifie = true;
  });
}

}  // namespace

int main(int nombre, char* parametres[]) try {
  const std::optional<Demande> demande = LireDemande(nombre, parametres);
  if (!demande) {
    fmt::print(stderr, "{}", kUsage);
    return 2;
  }
  DeclarerClassesMoteur();
  Ecole ecole(demande->Plan, demande->Fichier);
  for (const std::string_view reglage : demande->Reglages) Regler(ecole.Xi.PublicationSurInternet, reglage);
  ecole.Ecrire();
  OuvrirComptes(demande->Fichier);  // creates them
  fmt::print(
      "Espace Enseignants : {}, identifiant {}, mot de passe {}\n"
      "Espaces Étudiants et Invités : sans mot de passe, par exemple L1 MIAGE\n",
      ecole.Compte.Nom, ecole.Compte.Identifiant, ecole.Compte.MotDePasse);
  return 0;
} catch (const std::exception& erreur) {
  fmt::print(stderr, "{}\n", erreur.what());
  return 1;
}
