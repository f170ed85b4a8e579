// Weightings, typologies and groupings.

#include "domaine/cours/cours.h"
#include "domaine/cours/ponderation.h"
#include "domaine/cours/regroupement_cours.h"
#include "domaine/cursus/apport_cursus.h"
#include "services/interfaces/cours/references.h"
#include "services/service_cx.h"

namespace {

// The body of a deletion that is refused while one of these tables names the article.
template <typename Refus>
auto SuppressionSiInutilise(TXiClientServeur_& table, std::vector<const TXiClientServeur_*> usagers) {
  // The lambda outlives this call, so it keeps its own copy of the list of tables. The tables
  // themselves are held by address and must live as long as the service.
  return [&table, usagers](Cardinal numero) {
    VerifierSupprimable(table, numero);
    // The first table that names the article ends the deletion, with the refusal chosen by the
    // caller.
    for (const TXiClientServeur_* usager : usagers) {
      if (table.ArticleEstReferencePar(numero, *usager)) Refuser<Refus>();
    }
    table.DetruireCS(numero);
  };
}

}  // namespace

void Definir(IServicePonderation& s, TServiceCX& c) {
  TXiPonderation& table = c.Base.Ponderation;

  s.Creer = [&table](Cardinal valeur, Cardinal& cree) {
    cree = table.Creer([&](TypePonderation& ponderation) { ponderation.Valeur = valeur; });
  };
  s.ModifierValeur = Champ(table, &TypePonderation::Valeur, VerifierModifiable);
  s.Supprimer = SuppressionSiInutilise<TResultatBaseAnnulationElementAffecteAAutreElement>(table, {&c.Base.Cours});
  // Built on the deletion above, so the search for lessons that use a weighting is made for each
  // number.
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceTypologieCours& s, TServiceCX& c) {
  TXiTypologieCours& table = c.Base.TypologieCours;

  s.Creer = [&table](const std::string& nom, Cardinal& cree) {
    VerifierContexte(!nom.empty());
    cree = table.Creer([&](TypeTypologieCours& typologie) { typologie.Nom = nom; });
  };
  s.ModifierNom = Champ(table, &TypeTypologieCours::Nom, VerifierModifiable);
  // The duration and the colour are written without the VerifierModifiable check that guards the
  // name.
  s.ModifierDuree = Champ(table, &TypeTypologieCours::Duree);
  s.ModifierCouleur = Champ(table, &TypeTypologieCours::Couleur);
  s.ModifierAppelObligatoire = Champ(table, &TypeTypologieCours::AppelObligatoire, VerifierModifiable);
  // A typology can be named by an ApportCursus as well as by a lesson, so both tables are
  // searched, lessons first.
  s.Supprimer = SuppressionSiInutilise<TResultatBaseAnnulationElementAffecteAAutreElement>(
      table, {&c.Base.Cours, &c.Base.ApportCursus});
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceRegroupementCours& s, TServiceCX& c) {
  TXiRegroupementCours& table = c.Base.RegroupementCours;

  s.Creer = [&table](const std::string& nom, Cardinal& cree) {
    cree = table.Creer([&](TypeRegroupementCours& regroupement) { regroupement.Nom = nom; });
  };
  // The same rule as for weightings, with another result type for the refusal.
  s.Supprimer = SuppressionSiInutilise<TResultatBaseElementAffecteAAutreElement>(table, {&c.Base.Cours});
}
