// A day at school: both programs as processes, all kinds of visitors, one fault after the other, and what must hold in
// the evening.
#include <fmt/format.h>

#include "bancs/journee/bilan.h"
#include "bancs/journee/pannes.h"
#include "domaine/tables.h"
#include "ecole.h"
#include "plateforme/reseau/prises.h"
#include "regles/ressources/ressources.h"
#include "regles/ressources/salles.h"
#include "serveur/serveur_principal.h"
#include "services/resultats.h"
#include "types/temps/dates.h"
#include "web/sessions/codage_flux.h"

namespace {

struct Horaire {
  bool Grande;
  std::size_t PannesParDemiJournee;
  Duree Intervalle;  // between two faults
  bool AvecMesures;  // of time and size: they need minutes, an optimised build and a machine with nothing else to do
};

Horaire LireHoraire(std::span<const std::string> mots) {
  if (mots.size() == 2 && mots[1] == "essai") return {false, 3, Duree(3), false};
  const std::size_t minutes = mots.size() == 3 ? LireNombre(mots[1]) / 60 : 0;
  if (minutes >= 3 && (mots[2] == "grande" || mots[2] == "petite")) {
    return {mots[2] == "grande", minutes, Duree(30), true};
  }
  throw std::runtime_error(
      "usage: banc_journee FOLDER_OF_THE_PROGRAMS (essai | SECONDS grande|petite), 180 s at least");
}

std::vector<std::string> IdentsPublies(const auto& table, const TCardinalDynArray& numeros) {
  std::vector<std::string> idents;
  for (const Cardinal numero : numeros) {
    if (table.Get(numero).EstPublie) idents.push_back(std::to_string(table.NumeroEnIdent(numero)));
  }
  return idents;
}

Annuaire EcrireLEcole(const std::filesystem::path& fichier, bool grande) {
  remove_all(fichier.parent_path());
  create_directories(fichier.parent_path());
  Ecole ecole({.Grande = grande, .PremiereDate = LundiDe(Maintenant()) - 70}, fichier);
  ecole.Ecrire();
  const TBaseXiCX& base = ecole.Xi;
  const auto duGenre = std::bind_front(ListeRessourcesDuGenreParNom, std::cref(base));
  Annuaire qui{.Classes = IdentsPublies(base.Ressource, duGenre(TypeGenreRessource::Classe)),
               .Eleves = IdentsPublies(base.Eleve, base.Eleve.NumerosArticles()),
               .SallesReservables = IdentsPublies(base.Ressource, SallesAccessiblesALaReservation(base)),
               .PlacesParSemaine = base.ParametresTemps->PlacesParSemaine};
  for (const Cardinal numero : duGenre(TypeGenreRessource::Professeur)) {
    const TypeRessource& lui = base.Ressource.Get(numero);
    if (lui.EstPublie) qui.Enseignants.push_back({std::to_string(lui.Ident), lui.MotDePasse});
  }
  return qui;
}

void AttendreQueChacunTravaille(Journee& journee) {
  for (const auto& [quoi, compteur] : {std::pair{"a page", &journee.Lectures},
                                       {"a calendar", &journee.Calendriers},
                                       {"an entry", &journee.Enregistrements},
                                       {"a change of a course", &journee.Changements},
                                       {"a misdeed", &journee.Mefaits}}) {
    Patienter(quoi, [&apres = *compteur, avant = compteur->load()] { return apres > avant; });
  }
}

// Answers what `survivant` held between the faults.
Releves VivreUneDemiJournee(Journee& journee, const Horaire& horaire, std::span<const Panne> pannes,
                            const Programme& survivant) {
  Releves releves;
  for (std::size_t rang = 0; rang < horaire.PannesParDemiJournee; ++rang) {
    const auto ecoule = [debut = std::chrono::steady_clock::now()] {
      return Duree(std::chrono::steady_clock::now() - debut);
    };
    const Panne& panne = pannes[rang % pannes.size()];
    fmt::print("{:<32}", panne.Nom);
    panne.Subir(journee, horaire.Intervalle / 3);
    AttendreQueChacunTravaille(journee);
    fmt::print("all are served again after {:4.1f} s", ecoule().count());
    do {
      survivant.ExigerEnVie();
      releves.Megaoctets.push_back(survivant.Megaoctets());
      releves.Fichiers.push_back(survivant.FichiersOuverts());
      releves.Sessions.push_back(journee.Sessions);
      std::this_thread::sleep_for(std::chrono::milliseconds(200));
    } while (ecoule() < horaire.Intervalle);
    fmt::print("; {} holds {:.0f} MB and {} files\n", survivant.Nom, releves.Megaoctets.back(),
               releves.Fichiers.back());
  }
  return releves;
}

// Answers how many checks failed.
int VivreUneJournee(Journee& journee, const Horaire& horaire) {
  Installation& machines = journee.Machines;
  machines.Demarrer();
  Planificateur planificateur(journee);
  std::optional<Troupe> troupe(journee);
  EngagerEtudiants(*troupe);
  EngagerAgendas(*troupe);
  if (horaire.AvecMesures) std::this_thread::sleep_for(horaire.Intervalle / 2);
  const std::vector<PageNotee> auCalme = journee.Pages.Prendre();

  EngagerEnseignants(*troupe);
  EngagerIntrus(*troupe);
  planificateur.Engager(*troupe);
  AttendreQueChacunTravaille(journee);
  const Releves serveur = VivreUneDemiJournee(journee, horaire, PannesDuMatin(), machines.Serveur);
  const Releves site = VivreUneDemiJournee(journee, horaire, PannesDeLApresMidi(), machines.Site);
  troupe.reset();

  int echecs = VerifierLesDonnees(journee, planificateur) + VerifierLesJournaux(journee);
  if (horaire.AvecMesures) {
    echecs += VerifierLesPaliers(serveur, site);
    echecs += VerifierLesDelais(auCalme, journee.Pages.Prendre());
  }
  return echecs;
}

}  // namespace

int main(int nombre, char* parametres[]) try {
  const std::vector<std::string> mots(parametres + 1, parametres + nombre);
  const Horaire horaire = LireHoraire(mots);
  std::setvbuf(stdout, nullptr, _IONBF, 0);
  AutoriserDescripteurs();
  DeclarerClassesServices();
  const std::filesystem::path programmes = std::filesystem::absolute(mots[0]), base = programmes / "journee/Ecole.cmx";
  Journee journee{EcrireLEcole(base, horaire.Grande), Installation(programmes, base)};
  int echecs = 0;
  try {
    echecs = VivreUneJournee(journee, horaire);
  } catch (const std::exception& erreur) {  // the incidents may tell why
    echecs = Constater(false, "the day came to its end: " + TexteComplet(erreur));
  }
  return echecs + VerifierLeService(journee);
} catch (const std::exception& erreur) {
  fmt::print(stderr, "{}\n", TexteComplet(erreur));
  return 100;
}
