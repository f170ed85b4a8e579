// A setter that was copied and not finished writes its neighbour's field.

#include <fmt/ranges.h>

#include "liaison/services/codec.h"
#include "tests/services/banc.h"
#include "tests/services/hasard/tirage.h"

namespace {

// Finds out what an operation writes by calling it. effets draws random calls, champsChanges
// compares the named article or the settings around each call, and the test then holds the fields
// found against the operation's name.
struct ChampsDesOperations : BancEcole {
  // The fields that a call changes in the first article that it names or, without one, where the settings begin to
  // differ. All is taken back.
  std::set<std::string> champsChanges(const AppelTire& appel) {
    const TXiClientServeur_* table = appel.PremiereTable;
    const Cardinal numero = premierNumero(appel);
    // An article that does not exist has no bytes to compare, so the call is not even made.
    if (table && !table->Existe(numero)) return {};
    // The former contents are set apart before the call, since the loop below compares them with
    // what the table holds afterwards.
    const ArticleIsole article =
        table ? CreerArticleIsole(*table->GetDeclaration().gestion, table->Contenu(numero)) : ArticleIsole();
    const Octets reglages = table ? Octets() : ReglagesDe(net);
    // It stays open until the return value is built, so the comparisons below still see what the
    // call changed.
    const auto simulation = base.CreerTransaction(true);
    try {
      appel.Appeler();
    } catch (const std::exception&) {
      // A refused call counts as one that changes nothing, so it adds no field to the result.
      return {};
    }
    if (!table) return premiereDifference(reglages, ReglagesDe(net));
    std::set<std::string> changes;
    for (const TInfoChamp& champ : table->GetDeclaration().champs) {
      // The call may have deleted the article. Then there is nothing left to compare and no field
      // is reported.
      if (!table->Existe(numero) || champ.MemesOctets(article.get(), table->Contenu(numero))) continue;
      changes.insert(table->NomClasse() + "." + champ.nom);
    }
    return changes;
  }

  // Looks at the argument at index 1 alone, so the operation needs at least two codecs. The array
  // {7, 9} gives 7; an empty array or another type gives 0.
  static Cardinal premierNumero(const AppelTire& appel) {
    const std::type_info& type = appel.Operation->Codecs[1]->Type;
    if (type == typeid(Cardinal)) return *static_cast<Cardinal*>(appel.Valeurs[1].get());
    if (type != typeid(TCardinalDynArray)) return 0;
    const auto& numeros = *static_cast<TCardinalDynArray*>(appel.Valeurs[1].get());
    return numeros.empty() ? 0 : numeros.front();
  }
  // Gives the first differing position and no more: {1, 2, 3} against {1, 5, 6} answers "the
  // settings at 1".
  static std::set<std::string> premiereDifference(const Octets& avant, const Octets& apres) {
    const auto ou = std::ranges::mismatch(avant, apres).in1;
    if (ou == avant.end()) return {};
    return {fmt::format("the settings at {}", ou - avant.begin())};
  }

  // All of them over some calls, and whether the operation has the name of a field that is not one of them.
  std::pair<std::set<std::string>, bool> effets(const TServiceInvocable& service, const OperationBase& operation) {
    std::set<std::string> changes;
    const TXiClientServeur_* table = nullptr;
    // One draw may be refused or may give a field the value that it already has, so the effects of
    // sixty are put together.
    for (int essai = 0; essai < 60; ++essai) {
      const AppelTire appel = tirage.Appel(service, operation);
      changes.merge(champsChanges(appel));
      if (appel.PremiereTable) table = appel.PremiereTable;
    }
    // The name must begin with the prefix, which the test ensures: "ModifierLibelle" leaves
    // "Libelle" to be looked up among the fields.
    const std::string_view nom = operation.Nom.substr(std::string_view("Modifier").size());
    if (changes.empty() || !table || !std::ranges::count(table->GetDeclaration().champs, nom, &TInfoChamp::nom)) {
      return {changes, false};
    }
    return {changes, !changes.contains(fmt::format("{}.{}", table->NomClasse(), nom))};
  }

  Tirage tirage{ReglageDuHasard("HASARD_GRAINE", 1)};
};

TEST_F(ChampsDesOperations, EachSetterWritesItsOwn) {
  constexpr std::array<std::string_view, 2> kDeToutLArticle = {"Modifier", "ModifierInfosLogo"};
  int setters = 0, vus = 0;
  for (const auto& [guid, service] : ProxiesDe(base).Services()) {
    // Made anew for each service, so setters are compared within one service. The flag in the key
    // lets a setter by element share a field with one that is not.
    std::map<std::pair<bool, std::string>, std::string_view> parChamp;
    for (const OperationBase* operation : service->Operations) {
      if (!operation->Nom.starts_with("Modifier") || std::ranges::count(kDeToutLArticle, operation->Nom)) continue;
      const std::string nom = fmt::format("{}.{}", service->Identite.Nom, operation->Nom);
      const auto [changes, autreQueDit] = effets(*service, *operation);
      EXPECT_FALSE(autreQueDit) << fmt::format("{} changes {}", nom, fmt::join(changes, " "));
      ++setters;
      vus += !changes.empty();
      // A setter that touches several fields cannot be tied to one of them and takes no part in
      // the search for duplicates.
      if (changes.size() != 1) continue;
      const auto [autre, neuf] = parChamp.try_emplace({operation->EstParElement(), *changes.begin()}, operation->Nom);
      EXPECT_TRUE(neuf) << fmt::format("{} and {} both change {}", nom, autre->second, *changes.begin());
    }
  }
  // The division is between integers: with 10 setters the bound is 6, so at least 7 must have
  // shown a change.
  EXPECT_GT(vus, setters * 2 / 3) << "the arguments are too far from valid ones to show much";
}

}  // namespace
