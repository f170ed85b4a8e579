#pragma once

#include "bancs/journee/planificateur.h"

// What a program held, a few times a second through the half of the day that it lived.
struct Releves {
  std::vector<double> Megaoctets, Fichiers, Sessions;
};

// Each prints its checks, and answers how many of them failed.

// When all actors have gone. It stops both programs.
int VerifierLesDonnees(Journee& journee, Planificateur& planificateur);
int VerifierLeService(Journee& journee);
int VerifierLesJournaux(const Journee& journee);
int VerifierLesPaliers(const Releves& serveur, const Releves& site);
int VerifierLesDelais(const std::vector<PageNotee>& auCalme, const std::vector<PageNotee>& duJour);

// 1 unless it holds.
int Constater(bool vrai, std::string_view constat);
