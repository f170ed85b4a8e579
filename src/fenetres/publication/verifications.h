#pragma once

#include "web/noms_pages.h"
#include "web/site.h"

// Why a setting of the site cannot be saved, in words; empty when it can.

std::string RefusDuPort(std::string_view port);
std::string RefusDeLAdresseIp(std::string_view adresse);
std::string RefusDuNomDePage(const TSiteWeb& site, TypeHttpEspace espace, const std::string& nom);
