#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <typeindex>
#include <utility>

#include "fondation/objets/classe_finalisable.h"

struct EDoublon : std::runtime_error {
  EDoublon() : std::runtime_error("Doublons non autorisés") {}
};

// Services by the interface that they answer: whoever needs one asks for its interface and knows nothing else of it.
class TDictionnaireExtensions {
 public:
  // One object under several interfaces: AjouterExtension<IImages, ISkins>(objet). An interface that is there already
  // throws EDoublon; those before it stay.
  template <typename... Interfaces, typename Objet>
  void AjouterExtension(const std::shared_ptr<Objet>& objet) {
    (Ajouter(typeid(Interfaces), std::shared_ptr<Interfaces>(objet)), ...);
  }
  template <typename Interface>
  std::shared_ptr<Interface> GetExtension() const {  // null when nobody answers it
    return std::static_pointer_cast<Interface>(Trouver(typeid(Interface)));
  }
  // With every other interface under which the same object stands.
  template <typename Interface>
  void SupprimerExtension() {
    Supprimer(typeid(Interface));
  }
  void ViderExtensions() { std::exchange(FExtensions, {}); }  // those that end meanwhile find nobody any more

 private:
  void Ajouter(std::type_index cle, std::shared_ptr<void> objet);
  std::shared_ptr<void> Trouver(std::type_index cle) const;
  void Supprimer(std::type_index cle);

  std::map<std::type_index, std::shared_ptr<void>> FExtensions;
};

// Those of the program, on the main thread. They go at the end of it, with the finalisable classes.
class TSingletonDictionnaireExtensions {
 public:
  template <typename... Interfaces, typename Objet>
  static void AjouterExtension(const std::shared_ptr<Objet>& objet) {
    TClasseFinalisable::AjouterClasse(ViderExtensions);
    Extensions().AjouterExtension<Interfaces...>(objet);
  }
  template <typename Interface>
  static std::shared_ptr<Interface> GetExtension() {
    return Extensions().GetExtension<Interface>();
  }
  template <typename Interface>
  static void SupprimerExtension() {
    Extensions().SupprimerExtension<Interface>();
  }
  static void ViderExtensions() { Extensions().ViderExtensions(); }

 private:
  static TDictionnaireExtensions& Extensions();
};
