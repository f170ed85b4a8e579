#pragma once

#include "application/client/gestionnaire_fichier.h"

class TNetBase;
class TQoClient;

// A client's copy of the timetable. It is one object as long as the program lives: to free it is to close it.
class BaseCourante : public IBaseCourante {
 public:
  BaseCourante(TNetBase& netBase, TQoClient& client) : FNetBase(netBase), FClient(client) {}

  bool EstChargee() const override;
  void SetVerificationActive(bool active) override;
  void FermerBase() override;
  void Liberer() override {}
  void Sauver() override;
  void InitSessionDeTravail() override;

 private:
  TNetBase& FNetBase;
  TQoClient& FClient;
};
