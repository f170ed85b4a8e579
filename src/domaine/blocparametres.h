#pragma once

#include "domaine/basexicx.h"

// The settings of a base as they stand in its control file, all numbers little-endian:
//
//   u16 x 4 version, 16 bytes 0
//   sections "TPS" "DP" "LIBH" "SIT" "STPR" "CFG" "PT"; canary; 20 bytes of the consistency tests; canary
//   section "ETAB"; i32 4, 03 46 49 4E
//
// A section is the name of its set, then what the set's Section writes.
void EcrireBlocParametres(IFormatter& formatter, TBaseXiCX& base, const TypeVersion& version);
// Answers the version of the block. Throws EReadError at the end of the bytes, EExceptionLectureFichier for what cannot
// be.
TypeVersion LireBlocParametres(Lecteur& lecteur, TBaseXiCX& base);
