/*
 * Describes a set as an SQL table through Colonnes alone, which declares the columns or fills in a
 * record; an empty name means no table.
 */
#include "moteur/parametres/parametres_base.h"

#include "moteur/controle/structure_sql.h"

bool TParametresBase::GetInfosStructure(TStructureTable& infos) const {
  ColonnesSQL colonnes(infos, ColonnesSQL::But::Declarer);
  const std::string_view nom = Colonnes(colonnes, 1);
  if (!nom.empty()) infos.FNomTable = nom;
  return !nom.empty();
}

void TParametresBase::GetValeursStructure(TStructureTable& infos, Cardinal enregistrement) const {
  ColonnesSQL colonnes(infos, ColonnesSQL::But::Remplir);
  Colonnes(colonnes, enregistrement);
}
