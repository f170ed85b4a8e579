// Only the product's other programs use it.
#pragma once

#include <string>

#include "domaine/base_xi.h"
#include "domaine/web/types_http.h"

// A user changes a setting of the published pages, through the services of the base. False when nothing was written.

// The setting of that name and type in a category; without name and index, the one of that Ident itself. Only a text
// can be empty.
bool SetValeurParametrePublication(const TBaseXiCX& base, const std::string& valeur, TypeHttpVariable type,
                                   Cardinal identPere, Cardinal indice, std::string_view nom);
bool SetCardinalParametrePublication(const TBaseXiCX& base, Cardinal valeur, Cardinal identPere, std::string_view nom,
                                     Cardinal indice);

namespace THttpParametres {
bool SetLongueurMotDePasseProfesseur(const TBaseXiCX& base, Cardinal longueur);
}  // namespace THttpParametres
