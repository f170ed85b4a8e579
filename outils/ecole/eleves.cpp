// Students, and where they belong.
#include <fmt/format.h>

#include "chantier.h"
#include "domaine/civilite.h"
#include "domaine/eleve.h"
#include "domaine/relationressourceeleve.h"
#include "domaine/ressource.h"
#include "noms.h"
#include "types/dates.h"

namespace {

Cardinal CreerEleve(Chantier& c, Cardinal rang) {
  TXiEleve& eleves = c.Base.Eleve;
  TypeEleve eleve;
  eleves.InitialiserArticle(eleve);
  eleve.InfoNaissance.Sexe = c.Hasard(2) != 0;
  eleve.NumeroCivilite = c.Base.Civilite.NumeroArticleDeNom(eleve.InfoNaissance.Sexe ? "Mme" : "M.");
  eleve.Nom = c.UnDe(kNomsDeFamille);
  eleve.Prenom = c.UnDe(eleve.InfoNaissance.Sexe ? kPrenomsFeminins : kPrenomsMasculins);
  do {
    eleve.InfoNaissance.Date = c.Plan.PremiereDate - (17.0 * 365 + c.Hasard(8 * 365));
  } while (eleves.NumeroArticleDeNomPrenomEtDateNaissance(eleve.Nom, eleve.Prenom, eleve.InfoNaissance.Date) != 0);
  eleve.Identifiant = fmt::format("e{:06}", rang);
  eleve.NumeroNational = fmt::format("{:010}A", rang);
  eleve.Email = eleve.Identifiant + "@etu.univ-valmont.example";
  return eleves.CreerCS(eleve);
}

}  // namespace

void RemplirEleves(Chantier& c) {
  Cardinal rang = 0;
  for (Chantier::Classe& classe : c.Classes) {
    const auto inscrire = [&](Cardinal eleve, TypeGenreRessource genre, Cardinal ressource) {
      c.Base.RelationRessourceEleve.CreerCS(
          {.GenreRessource = genre, .NumeroRessource = ressource, .NumeroEleve = eleve});
    };
    for (Cardinal i = 0; i < c.Tailles.ElevesParClasse; ++i) {
      const Cardinal eleve = CreerEleve(c, ++rang);
      classe.Eleves.push_back(eleve);
      inscrire(eleve, TypeGenreRessource::Classe, classe.Numero);
      inscrire(eleve, TypeGenreRessource::TD, classe.TD[i % classe.TD.size()]);
      if (!classe.Options.empty() && i % 5 != 0) {
        inscrire(eleve, TypeGenreRessource::Option, classe.Options[i / 2 % classe.Options.size()]);
      }
    }
  }
}
