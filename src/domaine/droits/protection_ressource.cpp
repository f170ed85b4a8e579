/*
 * Declares how the holders of protected resources are stored, with the layouts used before 6.0.99
 * and before 7.0.99. The oldest has no Ident and refers to the resource by position. Its holder
 * takes 34 bytes, a kind and a plain name, against 37 in the later one.
 */
#include "domaine/droits/protection_ressource.h"

TXiProtectionRessource::TXiProtectionRessource(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiProtectionRessource", "PROTECTIONRESSOURCE")
                .champ("Ident", &R::Ident)
                .champ("GenreRessource", &R::GenreRessource)
                .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                .groupe("Administre", &R::Administre, DeclareAdministre())
                .fichier(".RRU")
                .avant({6, 0, 99}, {"GenreRessource",
                                    3,
                                    {"NumeroRessource", kParPosition},
                                    {34, AncienAdministre(base, &R::Administre)},
                                    2})
                .avant({7, 0, 99},
                       {"Ident", "GenreRessource", "NumeroRessource", {37, AncienAdministre(base, &R::Administre)}})) {}
