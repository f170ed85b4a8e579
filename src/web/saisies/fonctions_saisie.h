#pragma once

#include "publication/appel.h"
#include "regles/web/genre_saisie.h"

// The functions by which a browser makes an entry and learns what became of it: see documents/saisies.md.

// Queues the parameters of the call, with the files that were uploaded for it.
void EcrireSaisie(Appel& a, TypeGenreSaisie genre);
template <TypeGenreSaisie genre>
void Saisir(Appel& a) {
  EcrireSaisie(a, genre);
}
void SaisirMotDePasse(Appel& a);

void TraiterTraitementEnCours(Appel& a);
void VerifierMotDePasseModifie(Appel& a);
// A file comes with another request, which the session expects from now on.
void AnnoncerTransfertDeFichier(Appel& a);
