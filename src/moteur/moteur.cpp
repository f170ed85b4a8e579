#include "moteur/moteur.h"

#include "moteur/modifications/commandes.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_resultat.h"
#include "types/types.h"

namespace {

template <typename... Classes>
void DeclarerClassesResultats() {
  (TSingletonMetaInfo::Declarer<Classes>(), ...);
}

}  // namespace

void DeclarerClassesMoteur() {
  DeclarerClassesTypes();
  TSingletonMetaInfo::Declarer<TCommandeModificationArticle>("MA");
  TSingletonMetaInfo::Declarer<TCommandeModificationParametreBase>("MP");
  DeclarerClassesResultats<TResultatBaseOperationTable, TResultatBaseArticleInexistant, TResultatBaseArticleParDefaut,
                           TResultatBaseInfosIndex, TResultatBaseCreationImpossible,
                           TResultatBaseModificationImpossible, TResultatBaseSuppressionImpossible,
                           EExceptionArretServeurNecessaire>();
}
