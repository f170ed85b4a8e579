#pragma once

#include "serveurhttp/etage_liaison.h"

// What the program with windows and the one without have in common.

struct Etages {
  EtageBase& Base;
  EtageServeurHttp& ServeurHttp;
  EtageLiaison& Liaison;
};

Etages AjouterEtages(TApplicationServeurHttp& application);

// The whole life of the program; its exit code. `completer` adds further stages.
int Servir(const TCmdLine& ligne, IDialogue& dialogue,
           const std::function<void(TApplicationServeurHttp&, const Etages&)>& completer = {});

// There is a display, and the program is started neither as a service nor to install or remove one.
bool FenetresSouhaitees(const TCmdLine& ligne);
