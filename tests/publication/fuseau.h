#pragma once

#include <cstdlib>
#include <ctime>

// The clocks of this machine are those of Paris as long as this lives.
struct FuseauDeParis {
  FuseauDeParis() {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
  }
  ~FuseauDeParis() {
    unsetenv("TZ");
    tzset();
  }
};
