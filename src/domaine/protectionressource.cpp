#include "domaine/protectionressource.h"

TXiProtectionRessource::TXiProtectionRessource(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProtectionRessource", "PROTECTIONRESSOURCE")
                      .champ("Ident", &R::Ident)
                      .champ("GenreRessource", &R::GenreRessource)
                      .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                      .groupe("Administre", &R::Administre, DeclareAdministre())
                      .unique({"GenreRessource", "NumeroRessource", "Administre.Genre", "Administre.NumeroAdministre"})
                      .multiple({"GenreRessource", "NumeroRessource"})
                      .multiple({"Administre.Genre", "Administre.NumeroAdministre"})
                      .fichier(".RRU")) {}
