// Time for lunch must be left, within the hours of service, before the course or after it.

#include "domaine/parametres/demi_pension.h"
#include "domaine/base_xi.h"
#include "placement/contraintes/contraintes.h"

namespace {

class Repas {
 public:
  Repas(const TContexteEval& c, const TypeParametresDemiPension& reglages)
      : FContexte(c),
        FDebut(EnHoraire(reglages.Debut)),
        FFin(EnHoraire(reglages.Fin)),
        FDuree(EnHoraire(reglages.Duree)) {}

  // A course so long that no start leaves time for a meal is not held to one.
  bool Applicable() const {
    const TypeHoraire ensemble = FContexte.Duree + FDuree;
    return FFin >= ensemble || FContexte.Master.NbHoraires() - 1 - FDebut >= ensemble;
  }

  void Marquer(const TRessourceEvaluee& ressource, Integer jour, Marques& marques) {
    FCousins.clear();
    for (const TCousinage& cousin : ressource.Fixes[jour]) {
      if (cousin.Chevauche(FDebut, FFin - FDebut)) FCousins.push_back(&cousin);
    }
    for (const TypeHoraire h : FContexte.Horaires()) {
      if (h >= FFin || h + FContexte.Duree <= FDebut) continue;  // outside the hours of service
      marques.Ajouter(&ressource, DDemiPension, GrilleDuJour(jour, h, h), SansRepas(h, ressource.DomaineRessource));
    }
  }

 private:
  // A cousin that the course would replace leaves its time.
  TypeDomaine SansRepas(TypeHoraire debutDuCours, TypeDomaine semaines) const {
    const TypeHoraire finDuCours = debutDuCours + FContexte.Duree;
    for (TypeHoraire h = FDebut; h + FDuree <= FFin && !semaines.EstVide(); ++h) {
      if (h < finDuCours && debutDuCours < h + FDuree) continue;
      TypeDomaine prises;
      for (const TCousinage* cousin : FCousins) {
        if (cousin->Chevauche(h, FDuree) && !cousin->Chevauche(debutDuCours, FContexte.Duree))
          prises |= cousin->Domaine;
      }
      semaines &= prises;
    }
    return semaines;
  }

  const TContexteEval& FContexte;
  const TypeHoraire FDebut, FFin, FDuree;
  std::vector<const TCousinage*> FCousins;  // of the day, in the hours of service
};

}  // namespace

void ContrainteDemiPension(const TContexteEval& c, Marques& marques) {
  const TypeParametresDemiPension& reglages = *c.Base().DemiPension;
  Repas repas(c, reglages);
  if (!reglages.Activation || reglages.Debut >= reglages.Fin || !repas.Applicable()) return;
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    if (!reglages.GenresRessources.Contient(GenreRessourceEnGenreRessourceEx(ressource.Genre()))) continue;
    for (const Integer jour : c.Jours()) repas.Marquer(ressource, jour, marques);
  }
}
