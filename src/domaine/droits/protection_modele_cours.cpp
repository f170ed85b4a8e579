/*
 * Declares how the holders of protected course models are stored; neither the model nor the holder
 * may be null.
 */
#include "domaine/droits/protection_modele_cours.h"

TXiProtectionModeleCours::TXiProtectionModeleCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProtectionModeleCours", "PROTECTIONMODELECOURS")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroModeleCours", &R::NumeroModeleCours, "TXiModeleCours", Nul::Interdit)
                      .groupe("Administre", &R::Administre, DeclareAdministre())) {}
