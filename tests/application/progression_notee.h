#pragma once

#include <string>

#include "application/progression.h"

// "Title/3:" when it begins, then a "+" for each step.
struct ProgressionNotee : IProgression {
  void Commencer(const std::string& titre, std::size_t maximum) override {
    Vu += titre + '/' + std::to_string(maximum) + ':';
  }
  void Avancer() override { Vu += '+'; }
  std::string Vu;
};
