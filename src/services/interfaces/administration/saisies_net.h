#pragma once

#include "fondation/serialisation/flux.h"
#include "liaison/services/service.h"

class TServiceCX;

// What teachers enter on the web, on its way to the main server.
struct IServiceRirazOve : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceRirazOve", "{68671271-8CDE-40F5-AE28-FCF74AC2642C}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(TraiterSaisiesNet, const std::string& AXMSaisies,
            const std::shared_ptr<TDictionnaireFlux>& ADictionnaireFlux);
};

// Only the main server takes entries: it gives the operation a body of its own.
inline void Definir(IServiceRirazOve& s, TServiceCX&) {
  s.TraiterSaisiesNet = [](const auto&, const auto&) {};
}
