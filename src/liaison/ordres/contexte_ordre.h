#pragma once

#include <map>
#include <typeindex>

#include "liaison/lien/echange.h"
#include "plateforme/reseau/adresses.h"

// What a program lends to the orders that it executes, one object a type: `TNetBase` is its timetable, the user base
// and the lists of services come under their own types.
class Hote {
 public:
  template <typename T>
  void Offrir(T& objet) {
    FObjets[typeid(T)] = &objet;
  }
  template <typename T>
  void Retirer() {
    FObjets.erase(typeid(T));
  }
  template <typename T>
  T* Chercher() const {  // null when the program has none
    const auto trouve = FObjets.find(typeid(T));
    return trouve == FObjets.end() ? nullptr : static_cast<T*>(trouve->second);
  }
  template <typename T>
  T& Exiger() const {  // throws when the program has none
    T* objet = Chercher<T>();
    if (!objet) SignalerAbsence();
    return *objet;
  }

 private:
  [[noreturn]] static void SignalerAbsence();

  std::map<std::type_index, void*> FObjets;
};

// A client, as the main server knows it. All but its kind is the server's own finding.
struct Appelant {
  Integer IdentConnexion = 0;
  TIPAddress Adresse;
  TypeGenreProcess Genre = GP_Inconnu;
  bool Logue = false;        // and the order came enciphered
  Cardinal IdentCompte = 0;  // the user whose rights count, 0 before the login: behind "INV", the extended account
};

// The special authorisations that travel with an order. They name the base that it speaks of and grant nothing.
inline constexpr Integer kAutorisationBaseProduit = 1;
inline constexpr Integer kAutorisationBaseUtilisateurs = 2;

// Where an order is executed, and for whom.
struct ContexteOrdre {
  const Hote& Programme;
  Integer Autorisations = 0;
  const Appelant* Client = nullptr;  // in the main server, for an order that came over a link; null everywhere else
};
