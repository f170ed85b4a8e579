#pragma once

#include "moteur/base_xi.h"
#include "moteur/parametres/flux_parametres.h"

// What the consistency tests remember between two runs; it travels with the settings.
using TypeEtatVerifications = std::array<char, 20>;

// The settings of a timetable base as they stand in its control file:
//
//   u16 x 4 version, 16 bytes 0
//   sections "TPS" "DP" "LIBH" "SIT" "STPR" "CFG" "PT"; canary; state of the consistency tests; canary; section "ETAB"
//   the sections of the sets that came later and that this version has
//   i32 4, 03 46 49 4E
//
// A section is the name of the set, then what its Section writes. Throws std::logic_error when the base lacks a set.
void EcrireBlocParametres(IFormatter& formatter, const TBaseXi& baseXi, const TypeVersion& version,
                          const TypeEtatVerifications& etat);
// What a block begins with. Below version 7 only the first three numbers are the version, and another layout follows.
using TypeEnteteParametres = std::array<std::uint16_t, 12>;

// What follows the first numbers, from version 7 on. Blocks before 8.0.0 tell the size of the day before the first
// section: it is in flux.AncienneGrille when the sections are read. Answers which values were not taken.
IResultat LireBlocParametres(Lecteur& lecteur, const TypeEnteteParametres& entete, TBaseXi& baseXi,
                             TypeEtatVerifications& etat);
