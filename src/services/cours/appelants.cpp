// What whoever calls an operation must be allowed, as its declaration says.

#include "services/cours/cours.h"

namespace {

using Refus = void (*)();

// Null for who may call it.
Refus RefusDeLAppelant(const TServiceCX& c, DroitDAppel droit) {
  switch (droit) {
    case DroitDAppel::Creation:
      return c.ALeDroit(TypeDroit::CreationDeCours) ? nullptr : Refuser<TResultatBaseDroitsInsuffisants>;
    case DroitDAppel::Modification:
      return c.ALeDroit(TypeDroit::ModificationDeCours) ? nullptr : Refuser<TResultatBaseDroitsInsuffisants>;
    case DroitDAppel::ModificationDesSemaines:
      return c.ALeDroit(TypeDroit::ModificationDeCours) ? nullptr : Refuser<TResultatBaseModificationImpossible>;
    case DroitDAppel::Aucun:
    case DroitDAppel::Suppression:
      break;
  }
  return nullptr;
}

class RefusEnCours {
 public:
  RefusEnCours(TServiceCX& c, Refus refus) : FRefus(c.RefusDesElements), FAvant(std::exchange(FRefus, refus)) {}
  ~RefusEnCours() { FRefus = FAvant; }
  RefusEnCours(const RefusEnCours&) = delete;

 private:
  Refus& FRefus;
  const Refus FAvant;
};

}  // namespace

void DemanderLeurDroitAuxAppelants(IServiceCours& s, TServiceCX& c) {
  for (OperationBase* operation : s.Operations) {
    operation->Encadrer([&c, operation](const std::function<void()>& corps) {
      const Refus refus = RefusDeLAppelant(c, operation->Droit);
      if (refus && !operation->EstParElement()) refus();
      const RefusEnCours elements(c, refus);
      corps();
    });
  }
}
