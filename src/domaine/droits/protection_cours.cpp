/*
 * Declares how the holders of protected courses are stored, with two older layouts. There
 * AncienAdministre rebuilds the holder: 34 bytes carry a plain name, 37 a group name or a user's
 * login.
 */
#include "domaine/droits/protection_cours.h"

TXiProtectionCours::TXiProtectionCours(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiProtectionCours", "PROTECTIONCOURS")
                .champ("Ident", &R::Ident)
                .ref("NumeroCours", &R::NumeroCours, "TXiCours", Nul::Interdit)
                .groupe("Administre", &R::Administre, DeclareAdministre())
                .fichier(".PRC")
                .avant({6, 0, 99}, {{"NumeroCours", kParPosition}, {34, AncienAdministre(base, &R::Administre)}, 2})
                .avant({7, 0, 99}, {"Ident", "NumeroCours", {37, AncienAdministre(base, &R::Administre)}})) {}
