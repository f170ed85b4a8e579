#include "services/disponibilites/disponibilites.h"

#include <map>

#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "regles/droits/protections.h"
#include "regles/ressources/ressources.h"
#include "services/ressources/ressources.h"

// A room of a group is unavailable only where the group is: so it is closed after its group, and opened before it.

namespace {

enum class Retouche { Ajout, Retrait };

void Retoucher(TServiceCX& c, Retouche retouche, Cardinal ressource, TypeGenreDisponibilite genre, const Plages& plages,
               TypeDomaine semaines) {
  if (semaines.EstVide()) return;
  const auto changer = retouche == Retouche::Ajout ? AjouterDisponibiliteRessource : EnleverDisponibiliteRessource;
  changer(c, ressource, genre, plages, semaines);
}

// Whose unavailabilities bound that change: the group of a room that closes, the rooms of a group that opens.
TCardinalDynArray SallesQuiLimitent(const TBaseXiCX& base, Retouche retouche, Cardinal ressource) {
  if (base.Ressource.Get(ressource).Genre != TypeGenreRessource::Salle) return {};
  const bool estUnGroupe = base.Ressource.EstUnGroupeDeSalles(ressource);
  if (estUnGroupe != (retouche == Retouche::Retrait)) return {};
  if (estUnGroupe) return TRequetesSalles::ListeSallesDuGroupeDeSalles(base, ressource);
  const Cardinal groupe = TRequetesSalles::NumeroGroupeDeSalles(base, ressource);
  return groupe == 0 ? TCardinalDynArray() : TCardinalDynArray{groupe};
}

// The places, sorted by the weeks in which the change may be made there.
std::map<TypeDomaine, Plages> PlacesParSemainesPermises(const TBaseXiCX& base, Retouche retouche,
                                                        const TCardinalDynArray& limitantes, const Plages& plages,
                                                        TypeDomaine semaines) {
  if (limitantes.empty()) return {{semaines, plages}};
  std::map<TypeDomaine, Plages> places;
  for (const auto [debut, fin] : plages) {
    for (Cardinal place = debut; place <= fin; ++place) {
      const TypeDomaine fermees =
          base.DisponibiliteRessource.GetDomaineIndipoVoeuxRessources(limitantes, place, semaines).Indisponible;
      places[retouche == Retouche::Ajout ? semaines & fermees : semaines - fermees].push_back({place, place});
    }
  }
  return places;
}

auto RetoucheDeRectangle(TServiceCX& c, Retouche retouche) {
  return [&c, &base = c.Base, retouche](Cardinal ressource, TypeGenreDisponibilite genre, TypeDomaine domaine,
                                        Cardinal premierJour, Cardinal dernierJour, Cardinal debut, Cardinal fin,
                                        TypeResultatModificationDisponibilite& bilan) -> IResultat {
    VerifierModifiable(base.Ressource, ressource);
    const TypeGenreRessource genreRessource = base.Ressource.Get(ressource).Genre;
    if (kParties.Contient(genreRessource)) Refuser<TResultatBaseDroitsInsuffisants>();
    ExigerDroitDuGenre(c, Geste::Modification, genreRessource);
    if (RessourceEstProtegeePourUtilisateurConnecte(base, c.Utilisateur, ressource)) {
      bilan = RMI_Protege;
      return std::make_shared<TResultatBaseDroitsInsuffisants>();
    }
    VerifierContexte(premierJour <= dernierJour);
    const Plages plages = PlagesDesJours(c, premierJour, dernierJour, debut, fin);
    const TypeDomaine semaines = domaine - base.ParametresTemps->DomaineVerrouillage;
    const TCardinalDynArray limitantes =
        genre == GRDisponibilite ? SallesQuiLimitent(base, retouche, ressource) : TCardinalDynArray();
    bilan = RMI_OK;
    for (const auto& [permises, places] : PlacesParSemainesPermises(base, retouche, limitantes, plages, semaines)) {
      if (permises != semaines) bilan = RMI_Partielle;
      Retoucher(c, retouche, ressource, genre, places, permises);
    }
    return nullptr;
  };
}

// Those that the others bound come last, by number.
TCardinalDynArray DansLOrdreDeRetouche(const TXiRessource& table, Retouche retouche, TCardinalDynArray ressources) {
  const auto passeDAbord = [&](Cardinal numero) {
    return !table.ArticleNumeroEstDeGenre(numero, {TypeGenreRessource::Salle}) ||
           table.EstUnGroupeDeSalles(numero) == (retouche == Retouche::Ajout);
  };
  std::sort(std::stable_partition(ressources.begin(), ressources.end(), passeDAbord), ressources.end());
  return ressources;
}

auto RetoucheEnTableau(TServiceCX& c, Retouche retouche) {
  return [&c, retouche, seule = RetoucheDeRectangle(c, retouche)](
             const TCardinalDynArray& ressources, TypeGenreDisponibilite genre, TypeDomaine domaine,
             Cardinal premierJour, Cardinal dernierJour, Cardinal debut, Cardinal fin, Cardinal& entieres,
             Cardinal& partielles, Cardinal& protegees, TypeOptionOperationTableau option) {
    const TXiRessource& table = c.Base.Ressource;
    return c.Tableau(table, DansLOrdreDeRetouche(table, retouche, ressources), option, [&](Cardinal ressource) {
      TypeResultatModificationDisponibilite bilan = RMI_Erreur;
      const IResultat resultat = seule(ressource, genre, domaine, premierJour, dernierJour, debut, fin, bilan);
      ++(bilan == RMI_OK ? entieres : bilan == RMI_Partielle ? partielles : protegees);
      return resultat;
    });
  };
}

}  // namespace

void DefinirDisponibilitesDesRessources(IServiceRessource& s, TServiceCX& c) {
  s.AjouterUneDisponibilite = RetoucheDeRectangle(c, Retouche::Ajout);
  s.AjouterUneDisponibiliteDuTableau = RetoucheEnTableau(c, Retouche::Ajout);
  s.EnleverUneDisponibilite = RetoucheDeRectangle(c, Retouche::Retrait);
  s.EnleverUneDisponibiliteDuTableau = RetoucheEnTableau(c, Retouche::Retrait);

  s.AjouterDisponibilite = [&c](Cardinal ressource, Cardinal debut, Cardinal fin, TypeDomaine semaines,
                                TypeGenreDisponibilite genre) {
    AjouterDisponibiliteRessource(c, ressource, genre, {{debut, fin}}, semaines);
  };
  s.SupprimerDisponibilites = std::bind_front(SupprimerDisponibilitesRessource, std::ref(c));
  s.SuppressionDisponibiliteTableau = [&c](const TCardinalDynArray& ressources) {
    for (const Cardinal ressource : ressources) SupprimerDisponibilitesRessource(c, ressource);
  };
}
