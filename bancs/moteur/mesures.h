#pragma once

#include <ctime>

// Of the processor: a busy machine does not decide.
double Secondes(const auto& travail) {
  const std::clock_t debut = std::clock();
  travail();
  return static_cast<double>(std::clock() - debut) / CLOCKS_PER_SEC;
}

bool MesurerSuppressions();  // in the large demonstration school; false when a target is missed
