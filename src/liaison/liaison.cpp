#include "liaison/liaison.h"

#include "liaison/ordres/ordre_reseau.h"

void DeclarerClassesLiaison() { TSingletonMetaInfo::Declarer<TOrdreDeclencherException>(); }
