/*
 * Declares the engine's classes first, then adds the external file result.
 */
#include "domaine/domaine.h"

#include "domaine/documents/resultat_fichier_externe.h"
#include "moteur/moteur.h"

void DeclarerClassesDomaine() {
  DeclarerClassesMoteur();
  TSingletonMetaInfo::Declarer<TResultatFichierExterne>();
}
