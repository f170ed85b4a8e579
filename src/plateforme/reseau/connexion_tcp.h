#pragma once

#include "plateforme/fichiers/fichiers.h"
#include "plateforme/reseau/point_terminal.h"

// Connections that last, between programs.

// Does not wait: the socket becomes writable when the connection is made or has failed. Throws std::system_error when
// it fails at once.
Descripteur CommencerConnexionTcp(TIPEndPoint pair);
int ErreurPrise(const Descripteur& prise);  // why it failed, as errno; 0 when it did not

// A peer that vanishes without a word ends the connection within a minute.
void SurveillerPair(const Descripteur& prise);

// How much the system holds of what either end does not read: little, or as much as it sees fit.
enum class Tampons { Petits, Libres };
void ReglerTampons(const Descripteur& prise, Tampons tampons);
