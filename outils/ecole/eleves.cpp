// Students, and where they belong.
#include <fmt/format.h>

#include <map>

#include "chantier.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/modalite_admission.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/referentiel/lieu.h"
#include "domaine/referentiel/pays.h"
#include "domaine/ressources/ressource.h"
#include "noms.h"
#include "types/temps/dates.h"

namespace {

struct Origines {
  // References only: the lists belong to RemplirEleves and must outlive the call that receives
  // them.
  const TCardinalDynArray &Villes, &Pays, &Modalites;
};

// Nearly everything is drawn at random from the seeded plan, so a draw added, removed or moved
// here changes the students that follow for the same seed. `rang` must be unique in the whole
// school, as the identifier, the national number and the e-mail are made from it.
Cardinal CreerEleve(Chantier& c, Cardinal rang, const Origines& origines) {
  const auto une = [&](const TCardinalDynArray& numeros) {
    return numeros[c.Hasard(static_cast<Cardinal>(numeros.size()))];
  };
  TXiEleve& eleves = c.Base.Eleve;
  auto eleve = eleves.Nouveau();
  eleve.InfoNaissance.Sexe = c.Hasard(2) != 0;
  eleve.NumeroCivilite = c.Base.Civilite.NumeroArticleDeNom(eleve.InfoNaissance.Sexe ? "Mme" : "M.");
  eleve.Nom = c.UnDe(kNomsDeFamille);
  eleve.Prenom = c.UnDe(eleve.InfoNaissance.Sexe ? kPrenomsFeminins : kPrenomsMasculins);
  // Names may repeat, but name, first name and birth date together may not. Only the date is drawn
  // again, out of 2,920 possible days.
  do {
    // Between 6,205 and 9,124 days before the first date, so from about 17 to just under 25 years
    // old.
    eleve.InfoNaissance.Date = c.Plan.PremiereDate - (17.0 * 365 + c.Hasard(8 * 365));
  } while (eleves.NumeroArticleDeNomPrenomEtDateNaissance(eleve.Nom, eleve.Prenom, eleve.InfoNaissance.Date) != 0);
  eleve.InfoNaissance.NumeroLieu = une(origines.Villes);
  // Nine times out of ten the first country of the list; otherwise any of them, the first
  // included.
  eleve.InfoNaissance.Nationalite = c.Hasard(10) ? origines.Pays.front() : une(origines.Pays);
  eleve.InfoAnnee.NumeroModaliteAdmission = une(origines.Modalites);
  eleve.Adresse = {.Adresse1 = fmt::format("{}, rue des Lilas", 1 + c.Hasard(90)),
                   .CodePostal = "61000",
                   .Ville = une(origines.Villes),
                   .NumeroPays = origines.Pays.front()};
  eleve.Identifiant = fmt::format("e{:06}", rang);
  eleve.NumeroNational = fmt::format("{:010}A", rang);
  eleve.Email = eleve.Identifiant + "@etu.univ-valmont.example";
  return eleves.CreerCS(eleve);
}

}  // namespace

void RemplirEleves(Chantier& c) {
  const TCardinalDynArray villes = c.Base.Lieu.NumerosArticles(), pays = c.Base.Pays.NumerosArticles();
  const TCardinalDynArray modalites = c.Base.ModaliteAdmission.NumerosArticles();
  Cardinal rang = 0;
  for (Chantier::Classe& classe : c.Classes) {
    // Counts the students of each resource for this class alone. The totals are written over
    // EffectifCalcule at the end, so a group or an option must belong to one class only.
    std::map<Cardinal, Cardinal> effectifs;
    const auto inscrire = [&](Cardinal eleve, TypeGenreRessource genre, Cardinal ressource) {
      ++effectifs[ressource];
      c.Base.RelationRessourceEleve.Creer([&](auto& r) {
        r.GenreRessource = genre;
        r.NumeroRessource = ressource;
        r.NumeroEleve = eleve;
      });
    };
    for (Cardinal i = 0; i < c.Tailles.ElevesParClasse; ++i) {
      const Cardinal eleve = CreerEleve(c, ++rang, {villes, pays, modalites});
      classe.Eleves.push_back(eleve);
      inscrire(eleve, TypeGenreRessource::Classe, classe.Numero);
      inscrire(eleve, TypeGenreRessource::TD, classe.TD[i % classe.TD.size()]);
      // One student in five takes no option. Dividing by 2 gives neighbours the same option
      // although they are in different groups: with two of each, students 2 and 3 share the second
      // option but not the group.
      if (!classe.Options.empty() && i % 5 != 0) {
        inscrire(eleve, TypeGenreRessource::Option, classe.Options[i / 2 % classe.Options.size()]);
      }
    }
    for (const auto& [ressource, effectif] : effectifs) {
      c.Base.Ressource.Modifier(ressource, [&](TypeRessource& r) { r.EffectifCalcule = effectif; });
    }
  }
}
