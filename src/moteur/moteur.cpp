#include "moteur/moteur.h"

#include "moteur/commandes.h"
#include "moteur/exceptionsnet.h"
#include "moteur/netresultat.h"

namespace {

template <typename... Classes>
void DeclarerClassesResultats() {
  (TSingletonMetaInfo::Declarer<Classes>(), ...);
}

}  // namespace

void DeclarerClassesMoteur() {
  TSingletonMetaInfo::Declarer<TCommandeModificationArticle>("MA");
  TSingletonMetaInfo::Declarer<TCommandeModificationParametreBase>("MP");
  DeclarerClassesResultats<TResultatBaseOperationTable, TResultatBaseArticleInexistant, TResultatBaseArticleParDefaut,
                           TResultatBaseInfosIndex, TResultatBaseCreationImpossible,
                           TResultatBaseModificationImpossible, TResultatBaseSuppressionImpossible,
                           EExceptionArretServeurNecessaire>();
}
