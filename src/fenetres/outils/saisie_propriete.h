#pragma once

#include <span>

#include "fondation/options/proprietes.h"

class QWidget;

// Asks for another value of the same kind; `noms` are those of an enumeration or of a set. False, and the value as it
// was, when the user gives up; at once for a Boolean, a sub-tree or a blob.
bool SaisirUneValeurPropriete(TypeValeurProp& valeur, const std::string& titre, std::span<const std::string_view> noms,
                              QWidget* proprietaire);
