#pragma once

#include <map>

#include "moteur/tables/declaration.h"

class TBaseXiCX;
struct TypeRessource;

// Bases below 7.0.99 say in the resources themselves to which partition and which curriculum they belong; now these are
// articles of their own. This holds what each resource of a base in reading, and of the commands behind it, said last.
class TInfosConversionAvant8 {
 public:
  explicit TInfosConversionAvant8(TBaseXiCX& base) : FBaseXiCX(base) {}

  void AjouterLien(Cardinal identRessource, Cardinal identPartition) {
    FIdentsPartitions[identRessource] = identPartition;
  }
  void AjouterCursus(Cardinal identRessource, Cardinal identCursus) { FIdentsCursus[identRessource] = identCursus; }
  // Once the base is read.
  IResultat ConvertirPourCursusAvant8();
  IResultat ConvertirIdentPartitionEnRelationPartition();
  void Vider() {
    FIdentsPartitions.clear();
    FIdentsCursus.clear();
  }

  Cardinal IdentPartition = 0;  // of the resource in reading

 private:
  TBaseXiCX& FBaseXiCX;
  std::map<Cardinal, Cardinal> FIdentsPartitions, FIdentsCursus;
};

// The layouts of these bases.
void DeclarerRessourcesAvant8(Declare<TypeRessource>& ressources, TBaseXiCX& base);
