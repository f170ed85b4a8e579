#pragma once

#include "regles/verification/anomalie.h"

// The tests of all that is not a course. Each adds what it finds.

// What is put right without a cause, whatever the kind of verification: the place of the half-day, members of
// families of another kind, availabilities outside the week or the year.
std::vector<Remede> RetouchesSansCause(const TBaseXiCX& base);

// Articles of one owner and one kind must not share a place, whatever their weeks.
void TesterDisponibilites(const TBaseXiCX& base, remede::Disponibilites table, Anomalies& anomalies);
void TesterRelationsRessources(const TBaseXiCX& base, Anomalies& anomalies);
// Kinds and names. The next test asks more of a resource that has a name: whoever repairs does so in between.
void TesterIdentitesRessources(const TBaseXiCX& base, Anomalies& anomalies);
void TesterRessources(const TBaseXiCX& base, Anomalies& anomalies);
void TesterLiensPartie(const TBaseXiCX& base, Anomalies& anomalies);
