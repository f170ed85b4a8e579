#include "domaine/domaine.h"

#include "domaine/documents/resultat_fichier_externe.h"

void DeclarerClassesDomaine() { TSingletonMetaInfo::Declarer<TResultatFichierExterne>(); }
