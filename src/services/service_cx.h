#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"
#include "services/resultats.h"
#include "utilisateurs/utilisateur_connecte.h"

class TNetBase;

// HOW TO WRITE AN OPERATION: planning/site.cpp shows it. Its body is given once, in Definir(IServiceX&, TServiceCX&).
//
// It runs in a transaction of its own, with its out values emptied. It fails by Refuser<Resultat>(), or by what a table
// throws: everything is taken back. Its arguments come from another program: a number may be 0, a day, a place or a
// week outside the grid (VerifierContexte). What Get lends shows later changes and dies with its article: copy what is
// read after a write. A freed number is given to the next new article: "still there" means the same Ident.

// All that the body of an operation can reach.
class TServiceCX {
 public:
  TServiceCX(const TListeProxiesServicesInvocables& liste, TNetBase& netBase, const IUtilisateurConnecte& utilisateur);
  TServiceCX(const TServiceCX&) = delete;

  TBaseXiCX& Base;
  TNetBase& NetBase;
  const IUtilisateurConnecte& Utilisateur;  // the main server changes him for each call

  Cardinal NiveauPlacement = 0;          // see PlacementEnCours
  bool ModePlacementManuel = false;      // somebody has placed a course by hand; it stays set
  void (*RefusDesElements)() = nullptr;  // throws, while an array operation runs for a caller without its right

  // Another service of the same list: its transactions nest in the caller's.
  template <typename I>
  I& Acceder() const {
    return FListeProxies.Acceder<I>();
  }
  bool ALeDroit(TypeDroit droit) const;  // a trial has every right
  void Exiger(TypeDroit droit) const;    // "Droits insuffisants"

  // An exception or an error takes back what `travail` did. It answers an IResultat, or nothing.
  template <typename Travail>
  IResultat Transaction(Travail travail) const {
    const auto transaction = Base.CreerTransaction(false);
    const IResultat resultat = ResultatDe(travail);
    CommitOuRollback(*transaction, resultat);
    return resultat;
  }

  // The same for a step whose failure does not concern the caller: nothing stays of it, and nothing is thrown.
  template <typename Travail>
  bool Reussit(Travail travail) const {
    return Tenter([&] { return ResultatDe(travail); });
  }

  // element(numero) for each article of the table, each in a transaction of its own. Answers what the option asks for.
  template <typename Total = TResultatBaseModificationTableauPartielle, typename Element>
  IResultat Tableau(const TXiClientServeur_& table, const TCardinalDynArray& numeros, TypeOptionOperationTableau option,
                    Element element) const {
    if (numeros.empty() && option != TypeOptionOperationTableau::OOT_ContinuerSiErreurRetourSucces) return nullptr;
    return Parcourir(std::make_shared<Total>(&table), table, numeros, option,
                     [&](Cardinal numero) { return ResultatDe(element, numero); });
  }

  // The body of the array form of an operation: it takes the numbers, the other parameters, then the option.
  template <typename Total = TResultatBaseModificationTableauPartielle, typename Table, typename... P>
  auto EnTableau(const Operation<IResultat(Numero<Table>, P...)>& seule) const {
    return [this, &seule, &table = *Base.TableDeClasse<Table>()](
               const TCardinalDynArray& numeros, parametres::Argument<P>... suite, TypeOptionOperationTableau option) {
      return Tableau<Total>(table, numeros, option, [&](Cardinal numero) { return seule(numero, suite...); });
    };
  }
  template <typename Suppression>
  auto SuppressionEnTableau(const Suppression& seule) const {
    return EnTableau<TResultatBaseSuppressionTableauPartielle>(seule);
  }

 private:
  template <typename F, typename... A>
  static IResultat ResultatDe(F& fonction, A... arguments) {
    if constexpr (std::is_void_v<std::invoke_result_t<F&, A...>>) {
      fonction(arguments...);
      return nullptr;
    } else {
      return fonction(arguments...);
    }
  }
  bool Tenter(const std::function<IResultat()>& travail) const;
  IResultat Parcourir(const std::shared_ptr<TResultatOperationTableau>& total, const TXiClientServeur_& table,
                      const TCardinalDynArray& numeros, TypeOptionOperationTableau option,
                      const std::function<IResultat(Cardinal)>& element) const;

  const TListeProxiesServicesInvocables& FListeProxies;
};

// Beside kAnnulerSiErreur, for a step whose single failures do not concern the caller.
inline constexpr auto kContinuerSiErreur = TypeOptionOperationTableau::OOT_ContinuerSiErreur;

// Tells `total` what the step answers or throws, under that number. It opens no transaction.
void ReleverResultat(TResultatOperationTableau& total, Cardinal numero, TypeOptionOperationTableau option,
                     const std::function<IResultat()>& etape);

// The article exists, and is not one that the base cannot do without.
void VerifierModifiable(const TXiClientServeur_& table, Cardinal numero);
void VerifierSupprimable(const TXiClientServeur_& table, Cardinal numero);

// The body of an operation (number, value) that sets one field, when it differs. `champ` is a member, or for a nested
// one [](auto& r) -> auto& { return r.Adresse.Ville; }. The checks run first, in their order; each takes
// (table, number) or (table, number, value).
template <typename Table, typename Acces, typename... Controles>
auto Champ(Table& table, Acces champ, Controles... controles) {
  using R = typename Table::R;
  using V = std::remove_cvref_t<std::invoke_result_t<Acces, R&>>;
  return [&table, champ, controles...](Cardinal numero, const V& valeur) {
    [[maybe_unused]] const auto controler = [&](const auto& controle) {
      if constexpr (std::invocable<decltype(controle), Table&, Cardinal>) {
        controle(table, numero);
      } else {
        controle(table, numero, valeur);
      }
    };
    (controler(controles), ...);
    if (std::invoke(champ, table.Get(numero)) == valeur) return;
    table.Modifier(numero, [&](R& article) { std::invoke(champ, article) = valeur; });
  };
}
// A right, as one of these checks.
inline auto Droit(const TServiceCX& c, TypeDroit droit) {
  return [&c, droit](const TXiClientServeur_&, Cardinal) { c.Exiger(droit); };
}

// The body of an operation (value) that changes one setting.
template <typename Ensemble, typename R, typename V>
auto Reglage(Ensemble& ensemble, V R::*champ) {
  return [&ensemble, champ](const V& valeur) { ensemble.Modifier([&](R& valeurs) { valeurs.*champ = valeur; }); };
}
