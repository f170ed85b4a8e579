#pragma once

#include "services/service_cx.h"

// The result of an array operation whose steps are not one for each article, as those of TServiceCX::Tableau are. Each
// step is told under the number of an article of `table`.
class Bilan {
 public:
  template <typename Total>
  static Bilan De(const TServiceCX& c, const TXiClientServeur_& table, TypeOptionOperationTableau option) {
    return Bilan(c, std::make_shared<Total>(&table), option);
  }
  Bilan(const TServiceCX& c, std::shared_ptr<TResultatOperationTableau> total, TypeOptionOperationTableau option)
      : FService(c), FTotal(std::move(total)), FOption(option) {}

  // A step in a transaction of its own. It answers an IResultat, or nothing.
  template <typename Etape>
  void Tenter(Cardinal numero, Etape etape) {
    Relever(numero, [&] { return FService.Transaction(etape); });
  }
  // A step that is an array operation itself: what succeeded of it stays.
  void Relever(Cardinal numero, const std::function<IResultat()>& etape) {
    ReleverResultat(*FTotal, numero, FOption, etape);
  }
  IResultat Conclure() const {
    IResultat resultat;
    FTotal->Renseigner(resultat, FOption);
    return resultat;
  }

 private:
  const TServiceCX& FService;
  std::shared_ptr<TResultatOperationTableau> FTotal;
  TypeOptionOperationTableau FOption;
};
