#include "domaine/domaine.h"

#include "domaine/resultatfichierexterne.h"

void DeclarerClassesDomaine() { TSingletonMetaInfo::Declarer<TResultatFichierExterne>(); }
