#include "moteur/base_xi.h"

#include <fmt/ranges.h>

namespace {

std::vector<TXiClientServeur_*> TablesDe(const TBaseXi& base) {
  std::vector<TXiClientServeur_*> tables;
  for (const auto& table : base.Tables()) tables.push_back(table.get());
  return tables;
}

}  // namespace

void TBaseXi::DeclarerReferences() {
  const std::vector<std::string> absentes = RelierTables(TablesDe(*this));
  if (!absentes.empty()) throw std::logic_error(fmt::format("Missing tables: {}", fmt::join(absentes, ", ")));
}

void TBaseXi::RelierAutreBase(const TBaseXi* autre) {
  const std::vector<TXiClientServeur_*> tables = autre ? TablesDe(*autre) : std::vector<TXiClientServeur_*>();
  for (const auto& table : FListeTable) {
    for (const auto& reference : table->References()) {
      if (reference->DUneAutreBase()) reference->Relier(tables);
    }
  }
}

void TBaseXi::RetirerTable(const TXiClientServeur_& table) {
  FContexte.SetObjetConnu(table.NomTable(), nullptr);
  FGestionnaires.erase(&table);
  std::erase_if(FListeTable, [&](const auto& t) { return t.get() == &table; });
}

TParametresBase* TBaseXi::ParametresDeNom(std::string_view nom) const {
  const auto trouve =
      std::ranges::find(FListeParametresBase, nom, [](const auto& e) { return std::string_view(e->Nom()); });
  return trouve == FListeParametresBase.end() ? nullptr : trouve->get();
}

TGestionnaireArticlesInitiaux* TBaseXi::GestionnaireDe(const TXiClientServeur_& table) const {
  const auto trouve = FGestionnaires.find(&table);
  return trouve == FGestionnaires.end() ? nullptr : trouve->second.get();
}

void TBaseXi::Vider() {
  for (const auto& table : FListeTable) table->Vider();
}
