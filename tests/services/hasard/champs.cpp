// A setter that was copied and not finished writes its neighbour's field.

#include <fmt/format.h>

#include "liaison/services/codec.h"
#include "tests/services/banc.h"
#include "tests/services/hasard/tirage.h"

namespace {

struct ChampsDesOperations : BancEcole {
  // Of the first article that a call names, the fields that it changes. All is taken back.
  std::set<std::string> champsChanges(const AppelTire& appel) {
    const TXiClientServeur_* table = appel.PremiereTable;
    const Cardinal numero = premierNumero(appel);
    if (!table || !table->Existe(numero)) return {};
    const DeclarationTable& declaration = table->GetDeclaration();
    const ArticleIsole avant = CreerArticleIsole(*declaration.gestion, table->Contenu(numero));
    const auto simulation = base.CreerTransaction(true);
    try {
      appel.Appeler();
    } catch (const std::exception&) {
      return {};
    }
    std::set<std::string> changes;
    for (const TInfoChamp& champ : declaration.champs) {
      if (!table->Existe(numero) || champ.MemesOctets(avant.get(), table->Contenu(numero))) continue;
      changes.insert(declaration.nom + "." + champ.nom);
    }
    return changes;
  }

  static Cardinal premierNumero(const AppelTire& appel) {
    const std::type_info& type = appel.Operation->Codecs[1]->Type;
    if (type == typeid(Cardinal)) return *static_cast<Cardinal*>(appel.Valeurs[1].get());
    if (type != typeid(TCardinalDynArray)) return 0;
    const auto& numeros = *static_cast<TCardinalDynArray*>(appel.Valeurs[1].get());
    return numeros.empty() ? 0 : numeros.front();
  }

  Tirage tirage{ReglageDuHasard("HASARD_GRAINE", 1)};
};

TEST_F(ChampsDesOperations, NoTwoSettersShareOne) {
  int setters = 0, vus = 0;
  for (const auto& [guid, service] : ProxiesDe(base).Services()) {
    std::map<std::pair<bool, std::string>, std::string_view> parChamp;
    for (const OperationBase* operation : service->Operations) {
      if (!operation->Nom.starts_with("Modifier") || operation->Nom == "Modifier") continue;  // which writes them all
      std::set<std::string> changes;
      for (int essai = 0; essai < 60; ++essai) changes.merge(champsChanges(tirage.Appel(*service, *operation)));
      ++setters, vus += !changes.empty();
      if (changes.size() != 1) continue;
      const auto [autre, neuf] = parChamp.try_emplace({operation->EstParElement(), *changes.begin()}, operation->Nom);
      EXPECT_TRUE(neuf) << fmt::format("{}: {} and {} both change {}", service->Identite.Nom, autre->second,
                                       operation->Nom, *changes.begin());
    }
  }
  EXPECT_GT(vus, setters * 2 / 3) << "the arguments are too far from valid ones to show much";
}

}  // namespace
