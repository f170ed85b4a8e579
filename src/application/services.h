#pragma once

#include <algorithm>
#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "fondation/objets/multicast_event.h"
#include "fondation/resultats/resultat.h"

class TServiceOrsolen;

struct TActivationServiceEvent : TMulticastEvent<TServiceOrsolen&> {};                // became active or inactive
struct TErreurServiceEvent : TMulticastEvent<TServiceOrsolen&, const IResultat&> {};  // its work answered an error

// Work that the program does when nothing else waits. It must be short: requests wait for its end.
class TServiceOrsolen {
 public:
  TServiceOrsolen(std::string nom, TMulticastEventsManager& evenements)
      : FNom(std::move(nom)), FEvenements(evenements) {}
  virtual ~TServiceOrsolen() { SetServiceActif(false); }
  TServiceOrsolen(const TServiceOrsolen&) = delete;
  TServiceOrsolen& operator=(const TServiceOrsolen&) = delete;

  const std::string& GetNom() const { return FNom; }
  bool GetServiceActif() const { return FServiceActif; }
  void SetServiceActif(bool actif);
  // After one run the service is no longer active.
  bool InvoquerUneSeuleFois = false;

  // Null when the work succeeded, and when it is already going on.
  IResultat Invoquer();

 protected:
  virtual IResultat Traiter() = 0;

 private:
  std::string FNom;
  TMulticastEventsManager& FEvenements;
  bool FInvocationEnCours = false;
  bool FServiceActif = false;
};

// A service that works on objects it does not own.
template <typename T>
class TServiceInterfaces : public TServiceOrsolen {
 public:
  using TServiceOrsolen::TServiceOrsolen;

  bool Ajouter(T& objet) {  // false when it was there
    if (std::ranges::find(FDonnees, &objet) != FDonnees.end()) return false;
    FDonnees.push_back(&objet);
    return true;
  }
  bool Enlever(T& objet) { return std::erase(FDonnees, &objet) > 0; }

 protected:
  const std::vector<T*>& GetDonnees() const { return FDonnees; }

 private:
  std::vector<T*> FDonnees;
};

// The services, by the moment at which they run and by priority.
class TServicesApplication {
 public:
  enum class TypeGenreService {
    S_Defaut,  // when nothing waits to be served, but never inside a wait
    S_OnIdle,  // the same, and inside waits too
  };
  enum class TypePriorite { PS_1, PS_2, PS_3 };  // PS_1 runs first

  // Moves a service that was already there; true when it was not.
  bool Ajouter(std::shared_ptr<TServiceOrsolen> service, TypeGenreService genre, TypePriorite priorite,
               bool activerService);
  bool Enlever(const TServiceOrsolen& service);  // true when it was there
  // The active ones of this kind. One that throws does not keep the others from their turn; the first exception
  // leaves at the end.
  void Invoquer(TypeGenreService genre);
  void Arreter();  // none is active any more

 private:
  using Liste = std::vector<std::shared_ptr<TServiceOrsolen>>;  // null: removed while services were running
  std::array<std::array<Liste, 3>, 2> FServices;
  int FInvocations = 0;
};
