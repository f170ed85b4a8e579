/*
 * Runs the work of operations in transactions and turns failures into a bool or into entries of an
 * array total. Tenter handles one step, while Parcourir takes a list of numbers and passes each
 * outcome to ReleverResultat. In both, the exception that calls for a server stop goes through to
 * the caller.
 */
#include "services/service_cx.h"

#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"

TServiceCX::TServiceCX(const TListeProxiesServicesInvocables& liste, TNetBase& netBase,
                       const IUtilisateurConnecte& utilisateur)
    : Base(dynamic_cast<TBaseXiCX&>(netBase.BaseXi())),
      NetBase(netBase),
      Utilisateur(utilisateur),
      FListeProxies(liste) {}

bool TServiceCX::ALeDroit(TypeDroit droit) const { return Base.EnSimulation() || Utilisateur.ALeDroit(droit); }

void TServiceCX::Exiger(TypeDroit droit) const {
  if (!ALeDroit(droit)) Refuser<TResultatBaseDroitsInsuffisants>();
}

// The transaction lies inside the try, so the work is already taken back when a handler runs. An
// empty answer counts as success; an error answer gives false without a journal entry.
bool TServiceCX::Tenter(const std::function<IResultat()>& travail) const {
  try {
    const IResultat resultat = Transaction(travail);
    return !resultat || !resultat->GetEstUneErreur();
  } catch (const EExceptionArretServeurNecessaire&) {
    throw;
  } catch (const EResultat&) {  // a refusal, which is no news
    return false;
  } catch (const std::exception& exception) {
    NetBase.Journaliser("Une étape d'un traitement a échoué et a été annulée", TexteComplet(exception));
    return false;
  }
}

void ReleverResultat(TResultatOperationTableau& total, Cardinal numero, TypeOptionOperationTableau option,
                     const std::function<IResultat()>& etape) {
  IResultat resultat;
  try {
    resultat = etape();
  } catch (const EExceptionArretServeurNecessaire&) {
    throw;
  } catch (const std::exception& exception) {
    total.GererException(exception, numero, option);
    return;
  }
  total.GererResultat(resultat, numero, option);  // outside the try: it may throw the total itself
}

IResultat TServiceCX::Parcourir(const std::shared_ptr<TResultatOperationTableau>& total, const TXiClientServeur_& table,
                                const TCardinalDynArray& numeros, TypeOptionOperationTableau option,
                                const std::function<IResultat(Cardinal)>& element) const {
  // One element may delete a later one, whose number then goes to a new article.
  const Cardinal dernierIdent = table.GetCompteurIdent();
  for (const Cardinal numero : numeros) {
    const auto etape = [&] {
      if (RefusDesElements) RefusDesElements();
      // With the counter at 40 on entry, an article created during the loop gets Ident 41 or more.
      // If it has taken over a listed number, 41 > 40 reports the listed article as missing
      // instead of changing the newcomer.
      if (table.NumeroEnIdent(numero) > dernierIdent) throw EExceptionArticleInexistant(&table, numero);
      return Transaction([&] { return element(numero); });
    };
    ReleverResultat(*total, numero, option, std::cref(etape));
  }
  IResultat resultat;
  total->Renseigner(resultat, option);
  return resultat;
}

// The reference is checked first, so EstModifiable is asked only about an article that exists.
void VerifierModifiable(const TXiClientServeur_& table, Cardinal numero) {
  table.VerifierReference(numero, false);
  if (!table.EstModifiable(numero)) Refuser<TResultatBaseArticleParDefaut>(&table);
}

void VerifierSupprimable(const TXiClientServeur_& table, Cardinal numero) {
  table.VerifierReference(numero, false);
  if (!table.EstSupprimable(numero)) Refuser<TResultatBaseArticleParDefaut>(&table);
}
