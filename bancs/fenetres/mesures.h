#pragma once

#include <string>

// Each prints its figures beside their targets; false when one is missed.
bool MesurerListe();
bool MesurerSite(const std::string& base);
