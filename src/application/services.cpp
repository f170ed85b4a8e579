#include "application/services.h"

#include <exception>
#include <utility>

void TServiceOrsolen::SetServiceActif(bool actif) {
  if (std::exchange(FServiceActif, actif) != actif) FEvenements.Event<TActivationServiceEvent>().Invoke(*this);
}

IResultat TServiceOrsolen::Invoquer() {
  if (FInvocationEnCours) return nullptr;
  FInvocationEnCours = true;
  const std::unique_ptr<TServiceOrsolen, void (*)(TServiceOrsolen*)> fin(this, [](TServiceOrsolen* service) {
    service->FInvocationEnCours = false;
    if (service->InvoquerUneSeuleFois) service->SetServiceActif(false);
  });
  const IResultat resultat = Traiter();
  if (resultat) FEvenements.Event<TErreurServiceEvent>().Invoke(*this, resultat);
  return resultat;
}

bool TServicesApplication::Ajouter(std::shared_ptr<TServiceOrsolen> service, TypeGenreService genre,
                                   TypePriorite priorite, bool activerService) {
  const bool nouveau = !Enlever(*service);
  if (activerService) service->SetServiceActif(true);
  FServices[static_cast<std::size_t>(genre)][static_cast<std::size_t>(priorite)].push_back(std::move(service));
  return nouveau;
}

bool TServicesApplication::Enlever(const TServiceOrsolen& service) {
  for (auto& priorites : FServices) {
    for (Liste& liste : priorites) {
      const auto place = std::ranges::find(liste, &service, &std::shared_ptr<TServiceOrsolen>::get);
      if (place == liste.end()) continue;
      FInvocations > 0 ? place->reset() : static_cast<void>(liste.erase(place));
      return true;
    }
  }
  return false;
}

void TServicesApplication::Invoquer(TypeGenreService genre) {
  std::exception_ptr premiere;
  ++FInvocations;
  for (Liste& liste : FServices[static_cast<std::size_t>(genre)]) {
    // One that joins the list now has its first turn next time.
    for (std::size_t i = 0, nombre = liste.size(); i < nombre; ++i) {
      const std::shared_ptr<TServiceOrsolen> service = liste[i];
      if (!service || !service->GetServiceActif()) continue;
      try {
        service->Invoquer();
      } catch (...) {
        if (!premiere) premiere = std::current_exception();
      }
    }
  }
  if (--FInvocations == 0) {
    for (auto& priorites : FServices) {
      for (Liste& liste : priorites) std::erase(liste, nullptr);
    }
  }
  if (premiere) std::rethrow_exception(premiere);
}

void TServicesApplication::Arreter() {
  for (const auto& priorites : FServices) {
    for (const Liste& liste : priorites) {
      // A copy: whoever is told may take the service away.
      for (const auto& service : Liste(liste)) {
        if (service) service->SetServiceActif(false);
      }
    }
  }
}
