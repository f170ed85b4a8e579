// Only the product's other programs use it.
#pragma once

#include "moteur/controle/structure_sql.h"
#include "moteur/tables/client_serveur.h"

// A table as a relational one, drawn from its declaration: "CMX_" and its name, a column for each stored field,
// references as Idents, Ident as the primary key, and the indexes that stand on such columns alone. Bytes that have no
// meaning outside the program are left out.
TStructureTable GetInfosStructure(const TXiClientServeur_& table, TypeFormatSpecifiqueSQL format);
void GetValeursStructure(const TXiClientServeur_& table, Cardinal numero, TStructureTable& structure);
