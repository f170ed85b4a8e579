#include "services/cours/cours.h"

#include "domaine/parametres/temps.h"
#include "regles/cours/cours.h"
#include "regles/planning/demandes.h"
#include "services/interfaces/planning/demande_reservation.h"

namespace {

// Then the base must stay as it was, even where there would be something to compact.
bool ToutAEchoue(const IResultat& resultat) {
  const auto* total = dynamic_cast<const TResultatOperationTableau*>(resultat.get());
  return total && total->GetEstUneErreur() && total->GetNombreSucces() == 0;
}

}  // namespace

void Definir(IServiceCours& s, TServiceCX& c) {
  DefinirFamillesDesCours(s, c);
  DefinirSemainesDesCours(s, c);
  DefinirProprietesDesCours(s, c);
  DemanderLeurDroitAuxAppelants(s, c);
}

CoursSuivi::CoursSuivi(const TBaseXiCX& base, Cardinal cours)
    : FCours(cours),
      FIdent(base.Cours.NumeroEnIdent(cours)),
      FPere(base.Cours.Existe(cours) ? TRequetesCours::NumeroPere(base, cours) : 0) {}

TCardinalDynArray NumerosDesCours(const TBaseXiCX& base, const std::vector<CoursSuivi>& suivis) {
  TCardinalDynArray numeros;
  for (const CoursSuivi& suivi : suivis) numeros.push_back(suivi.Numero(base));
  return numeros;
}

IResultat PlacerPuisClore(TServiceCX& c, const std::function<IResultat()>& boucle,
                          const std::function<void()>& cloture) {
  IResultat resultat;
  std::exception_ptr arret;
  c.Transaction([&] {
    try {
      const PlacementEnCours placement(c);
      resultat = boucle();
    } catch (const EResultat& arretee) {
      arret = std::current_exception();
      resultat = arretee.GetResultat();
    }
    if (!ToutAEchoue(resultat)) cloture();
  });
  if (arret) std::rethrow_exception(arret);
  return resultat;
}

void ExigerSemainesOuvertes(const TServiceCX& c, Cardinal cours) {
  if (c.Base.ParametresTemps->DomaineVerrouillage.Contient(c.Base.Cours.Get(cours).DomainePotentiel)) {
    Refuser<TResultatBaseModificationHorsDomaine>();
  }
}

void FaireSuivreLaDemande(TServiceCX& c, Cardinal cours) {
  if (c.Base.Cours.Get(cours).ParenteCours != TypeParenteCours::CoursSimple) return;
  const Cardinal demande = TDemandeReservation::DemandeDesSeances(c.Base, cours);
  if (demande == 0 || c.Base.DemandeReservation.Get(demande).GenreDemandeur != ddrUtilisateur) return;
  const TypeCours article = c.Base.Cours.Get(cours);
  const auto& demandes = c.Acceder<IServiceDemandeReservation>();
  demandes.ModifierDomaine(demande, article.DomaineEffectif());
  demandes.ModifierDuree(demande, article.Duree);
  if (article.EstPlace()) demandes.ModifierPlace(demande, article.Place);
}

TypeGenreFractionnement FractionnementDemande(bool variable, bool cumulable) {
  if (!variable) return TypeGenreFractionnement::NonFractionnable;
  return cumulable ? TypeGenreFractionnement::Superposable : TypeGenreFractionnement::SansSuperposition;
}
