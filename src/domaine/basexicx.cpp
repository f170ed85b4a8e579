#include "domaine/basexicx.h"

TBaseXiCX::TBaseXiCX(Cardinal rangBase) : TBaseXi(rangBase) { DeclarerReferences(); }
