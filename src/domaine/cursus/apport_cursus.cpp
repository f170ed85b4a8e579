/*
 * Declares the table that ties a curriculum subject and a typology to a quota.
 */
#include "domaine/cursus/apport_cursus.h"

namespace {

// All four cases of an absent typology give 0, even though the reference is declared with
// Nul::Interdit.
constexpr RegleReference kTypeParfoisAbsent = {SiAbsent::Zero, SiAbsent::Zero, SiAbsent::Zero, SiAbsent::Zero};

}  // namespace

TXiApportCursus::TXiApportCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiApportCursus", "APPORTCURSUS")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroMatiereCursus", &R::NumeroMatiereCursus, "TXiMatiereCursus", Nul::Interdit)
                      .ref("NumeroType", &R::NumeroType, "TXiTypologieCours", Nul::Interdit, kTypeParfoisAbsent)
                      .champ("QuotiteMatiere", &R::QuotiteMatiere)
                      .fichier(".APC")
                      .existeDepuis({8, 0, 0})) {}
