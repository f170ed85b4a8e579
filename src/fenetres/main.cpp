/*
 * Chooses between running with windows and without, then hands the command line to the same
 * service routine and returns its code.
 */
#include "controles/socle/bureau.h"
#include "fenetres/etage_fenetres.h"
#include "fenetres/habillage.h"
#include "fondation/objets/classe_finalisable.h"
#include "serveurhttp/aide.h"
#include "services/resultats.h"

namespace {

int ServirSansFenetre(const TCmdLine& ligne) {
  TDialogueSansFenetre dialogue;
  return Servir(ligne, dialogue);
}

int ServirSurLeBureau(const TCmdLine& ligne) {
  // The order matters: these locals are destroyed in reverse, so the dialogue goes before the
  // skin, and the skin before the desktop.
  const Bureau bureau;
  if (!Bureau::AUnEcran()) return ServirSansFenetre(ligne);
  const Habillage habillage;
  TDialogueAvecFenetres dialogue;
  return Servir(ligne, dialogue, [&](TApplicationServeurHttp& application, const Etages& etages) {
    application.Ajouter<EtageFenetres>(application, etages, dialogue);
  });
}

}  // namespace

int main(int nombre, char* parametres[]) {
  const TCmdLine ligne(nombre, parametres);
  if (AfficherAide(ligne)) return 0;
  DeclarerClassesServices();
  const int code = FenetresSouhaitees(ligne) ? ServirSurLeBureau(ligne) : ServirSansFenetre(ligne);
  // By now the dialogue, skin and desktop of the chosen mode are already gone.
  TClasseFinalisable::FinaliserClasses();
  return code;
}
