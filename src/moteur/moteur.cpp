#include "moteur/moteur.h"

#include "fondation/fondation.h"
#include "moteur/modifications/commandes.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_resultat.h"
#include "types/types.h"

void DeclarerClassesMoteur() {
  DeclarerClassesTypes();
  TSingletonMetaInfo::Declarer<TCommandeModificationArticle>("MA");
  TSingletonMetaInfo::Declarer<TCommandeModificationParametreBase>("MP");
  DeclarerClasses<TResultatBaseOperationTable, TResultatBaseArticleInexistant, TResultatBaseArticleParDefaut,
                  TResultatBaseInfosIndex, TResultatBaseCreationImpossible, TResultatBaseModificationImpossible,
                  TResultatBaseSuppressionImpossible, EExceptionArretServeurNecessaire>();
}
