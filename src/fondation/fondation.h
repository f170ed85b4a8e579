#pragma once

#include "fondation/serialisation/objet_serialisable.h"

// Lets every class of this room be created by name: results, exceptions, parameters, arrays, streams. Each room that
// has such classes declares those of the rooms before it too, so a program calls the last one it uses, at start-up.
void DeclarerClassesFondation();

template <typename... Classes>
void DeclarerClasses() {
  (TSingletonMetaInfo::Declarer<Classes>(), ...);
}
