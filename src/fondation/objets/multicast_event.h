#pragma once

#include <functional>
#include <map>
#include <memory>
#include <typeindex>
#include <vector>

// Keeps a handler subscribed; letting it go ends that, even while the event is being fired.
using AbonnementEvenement = std::shared_ptr<void>;

// An event that calls every handler in the order of subscription. Main thread only.
template <typename... Arguments>
class TMulticastEvent {
 public:
  using Gestionnaire = std::function<void(Arguments...)>;

  [[nodiscard]] AbonnementEvenement Add(Gestionnaire gestionnaire) {
    std::erase_if(FGestionnaires, [](const auto& parti) { return parti.expired(); });
    auto abonne = std::make_shared<Gestionnaire>(std::move(gestionnaire));
    FGestionnaires.push_back(abonne);
    return abonne;
  }

  // Calls nobody as long as Disable was called more often than Enable.
  void Disable() { ++FDisableCount; }
  void Enable() { --FDisableCount; }

  // Whoever subscribes meanwhile waits for the next time. What a handler throws ends the firing.
  void Invoke(const Arguments&... arguments) const {
    if (FDisableCount > 0) return;
    for (const auto& gestionnaire : std::vector(FGestionnaires)) {
      if (const auto abonne = gestionnaire.lock()) (*abonne)(arguments...);
    }
  }

 private:
  int FDisableCount = 0;
  std::vector<std::weak_ptr<Gestionnaire>> FGestionnaires;
};

// One event a type, created when first asked for:
//
//   struct TDomaineEvent : TMulticastEvent<TypeDomaine> {};
//   gestionnaire.Event<TDomaineEvent>().Invoke(domaine);
class TMulticastEventsManager {
 public:
  template <typename Evenement>
  Evenement& Event() {
    std::shared_ptr<void>& evenement = FEvenements[typeid(Evenement)];
    if (!evenement) evenement = std::make_shared<Evenement>();
    return *static_cast<Evenement*>(evenement.get());
  }

 private:
  std::map<std::type_index, std::shared_ptr<void>> FEvenements;
};
