#include <exception>

#include "application/application_serveur_http.h"
#include "domaine/domaine.h"
#include "fondation/fondation.h"
#include "fondation/objets/classe_finalisable.h"
#include "liaison/liaison.h"
#include "moteur/moteur.h"
#include "plateforme/processus.h"
#include "serveurhttp/aide.h"
#include "serveurhttp/etage_liaison.h"
#include "services/resultats.h"
#include "types/types.h"

namespace {

int Servir(const TCmdLine& ligneDeCommande, IDialogue& dialogue) try {
  TApplicationServeurHttp application(ligneDeCommande, dialogue);
  const Signaux signaux(application.GetBoucle(), [&] { application.Terminer(); });

  // The stages of the program, one line each: a stage may use those before it.
  EtageBase& base = application.Ajouter<EtageBase>(application);
  EtageServeurHttp& serveurHttp = application.Ajouter<EtageServeurHttp>(application, base);
  application.Ajouter<EtageLiaison>(application, base, serveurHttp);

  return application.Execute();
} catch (const std::exception& erreur) {
  dialogue.Afficher("CORMALEX.net", erreur.what());
  return 1;
}

}  // namespace

int main(int nombre, char* parametres[]) {
  if (AfficherAide(TCmdLine(nombre, parametres))) return 0;
  DeclarerClassesFondation();
  DeclarerClassesTypes();
  DeclarerClassesMoteur();
  DeclarerClassesDomaine();
  DeclarerClassesLiaison();
  DeclarerClassesServices();
  TDialogueSansFenetre dialogue;
  const int code = Servir(TCmdLine(nombre, parametres), dialogue);
  TClasseFinalisable::FinaliserClasses();
  return code;
}
