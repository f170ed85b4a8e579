#pragma once

#include <filesystem>

#include "plateforme/fichiers/fichiers.h"

// What root creates in a folder of another account belongs to that account, which must be able to go on there: a
// service after the command of an administrator.

void DonnerAuProprietaireDuDossier(const Descripteur& nouveau, const std::filesystem::path& chemin);
// `acces` is O_RDWR or the like. Nothing when it fails: errno tells why.
Descripteur OuvrirOuCreer(const std::filesystem::path& chemin, int acces, Lecteurs lecteurs = Lecteurs::Tous);
// False when it was there, or when it fails.
bool CreerUnDossier(const std::filesystem::path& dossier, std::error_code& erreur);
void CreerDossiers(const std::filesystem::path& dossier, std::error_code& erreur);  // with its parents
