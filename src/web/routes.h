#pragma once

class TSiteWeb;

// Gives every path of the site to whoever answers it.
void LierRoutes(TSiteWeb& site);
