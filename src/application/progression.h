#pragma once

#include <string>

// Shows how far a long operation is, which has ended when the call returns.
class IProgression {
 public:
  virtual ~IProgression() = default;
  virtual void Commencer(const std::string& titre, std::size_t maximum) = 0;  // 0: nobody knows
  virtual void Avancer() = 0;
};
