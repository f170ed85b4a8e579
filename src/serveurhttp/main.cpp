#include "fondation/objets/classe_finalisable.h"
#include "plateforme/instances.h"
#include "serveurhttp/aide.h"
#include "serveurhttp/programme.h"
#include "services/resultats.h"

int main(int nombre, char* parametres[]) {
  const TCmdLine ligne(nombre, parametres);
  if (AfficherAide(ligne)) return 0;
  // Where that one is not installed, this one goes on.
  if (FenetresSouhaitees(ligne)) DevenirProgramme(CheminExecutable().concat(".fenetres"), parametres);
  DeclarerClassesServices();
  TDialogueSansFenetre dialogue;
  const int code = Servir(ligne, dialogue);
  TClasseFinalisable::FinaliserClasses();
  return code;
}
