#pragma once

#include <map>

#include "moteur/tables/declaration.h"

class TBaseXiCX;
struct TypeRessource;

// Bases below 7.0.99 say in the resources themselves to which partition and which curriculum they belong; now these are
// articles of their own. This holds what a base in reading says of it.
class TInfosConversionAvant8 {
 public:
  explicit TInfosConversionAvant8(TBaseXiCX& base) : FBaseXiCX(base) {}

  void AjouterLien(Cardinal identRessource, Cardinal identPartition) {
    if (static_cast<Integer>(identPartition) > 0) FIdentsPartitions[identRessource] = identPartition;
  }
  void ConvertirPourCursusAvant8(Cardinal ressource, ContexteLecture& contexte);  // once the resource is created
  IResultat ConvertirIdentPartitionEnRelationPartition();                         // once the base is read
  void Vider() { FIdentsPartitions.clear(); }

  // Of the resource in reading.
  Cardinal IdentPartition = 0, NumeroCursus = 0;

 private:
  TBaseXiCX& FBaseXiCX;
  std::map<Cardinal, Cardinal> FIdentsPartitions;
};

// The layouts of these bases.
void DeclarerRessourcesAvant8(Declare<TypeRessource>& ressources, TBaseXiCX& base);
