// Time for lunch must be left, within the hours of service, before the course or after it.

#include "domaine/parametres/demi_pension.h"
#include "domaine/base_xi.h"
#include "placement/contraintes/contraintes.h"

namespace {

// One resource in one day. For each start, the weeks in which no meal fits before the course, and none after it.
class OccupationDP {
 public:
  OccupationDP(const TContexteEval& c, const TypeParametresDemiPension& reglages)
      : FDuree(c.Duree),
        FDebut(EnHoraire(reglages.Debut)),
        FFin(EnHoraire(reglages.Fin)),
        FService(EnHoraire(reglages.Duree)),
        FPremier(std::max(0, FDebut - FDuree + 1)),
        FDernier(std::min(FFin, c.Master.NbHoraires() - 1)),
        FFinDuJour(c.Master.NbHoraires() - 1) {}

  // A course so long that no start leaves time for a meal is not held to one.
  bool Applicable() const {
    return FPremier <= FDernier && (FFin >= FDuree + FService || FFinDuJour - FDebut >= FDuree + FService);
  }
  auto Horaires() const { return std::views::iota(FPremier, FDernier + 1); }

  void Initialiser() {
    for (const TypeHoraire h : Horaires()) {
      FSansAvant[h] = SiTropCourt(h - FDebut);
      FSansApres[h] = SiTropCourt(FFin - h - FDuree);
    }
  }

  // What lies beyond a cousin is known only from those that came before it: their order matters.
  void Ajouter(const TCousinage& cousin) {
    if (!cousin.Chevauche(FDebut, FFin - FDebut)) return;
    const TypeDomaine sansApres = cousin.Domaine & Lire(FSansApres, cousin.Fin() - FDuree);
    const TypeDomaine sansAvant = cousin.Domaine & Lire(FSansAvant, cousin.Coord.Horaire);
    for (TypeHoraire h = FPremier; h <= std::min(FDernier, cousin.Coord.Horaire - FDuree); ++h) {
      FSansApres[h] |= sansApres & SiTropCourt(cousin.Coord.Horaire - h - FDuree);
    }
    for (TypeHoraire h = cousin.Fin(); h <= std::min(FDernier, FFin - 1); ++h) {
      FSansAvant[h] |= sansAvant & SiTropCourt(h - cousin.Fin());
    }
  }

  TypeDomaine SansRepas(TypeHoraire h) const {
    return (h <= FDebut ? TypeDomaine::Complet() : FSansAvant[h]) &
           (h >= FFin - 1 ? TypeDomaine::Complet() : FSansApres[h]);
  }

 private:
  TypeDomaine SiTropCourt(TypeHoraire libres) const {
    return libres < FService ? TypeDomaine::Complet() : TypeDomaine();
  }
  TypeDomaine Lire(const ParHoraire<TypeDomaine>& sansRepas, TypeHoraire h) const {
    return h < FPremier || h > FDernier ? TypeDomaine::Complet() : sansRepas[h];
  }

  const TypeHoraire FDuree, FDebut, FFin, FService;
  const TypeHoraire FPremier, FDernier;  // the starts from which the course touches the hours of service
  const TypeHoraire FFinDuJour;
  ParHoraire<TypeDomaine> FSansAvant, FSansApres;
};

}  // namespace

void ContrainteDemiPension(const TContexteEval& c, Marques& marques) {
  const TypeParametresDemiPension& reglages = *c.Base().DemiPension;
  if (!reglages.Activation || reglages.Debut >= reglages.Fin) return;
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    if (!reglages.GenresRessources.Contient(GenreRessourceEnGenreRessourceEx(ressource.Genre()))) continue;
    OccupationDP occupation(c, reglages);
    if (!occupation.Applicable()) return;
    for (const Integer jour : c.Jours()) {
      occupation.Initialiser();
      for (const TCousinage& cousin : ressource.Fixes[jour]) occupation.Ajouter(cousin);
      for (const TypeHoraire h : occupation.Horaires()) {
        marques.Ajouter(&ressource, DDemiPension, GrilleDuJour(jour, h, h),
                        occupation.SansRepas(h) & ressource.DomaineRessource);
      }
    }
  }
}
