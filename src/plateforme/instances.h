#pragma once

#include <filesystem>

#include "plateforme/processus.h"

// Between programs of one folder.

// This process becomes that program, with the same parameters. Returns when it cannot.
void DevenirProgramme(const std::filesystem::path& programme, char* const parametres[]);

// Hears when the same user calls Sonner for its folder. Only the first one of a folder does.
class Sonnette {
 public:
  Sonnette(Boucle& boucle, const std::filesystem::path& dossier, Tache surAppel);

 private:
  Descripteur FPrise;
  Boucle::Abonnement FSurveillance;
};

void Sonner(const std::filesystem::path& dossier);
