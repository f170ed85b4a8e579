#include "domaine/quotitesprofesseur.h"

TXiQuotitesProfesseur::TXiQuotitesProfesseur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiQuotitesProfesseur", "QUOTITEPROF")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroProfesseur", &R::NumeroProfesseur, "TXiRessource", Nul::Interdit)
                      .champ("Quotites", &R::Quotites)
                      .unique({"NumeroProfesseur"})
                      .fichier(".APP")) {}

void TXiQuotitesProfesseur::ApresLecture(R& quotites, ContexteLecture&) const {
  if (quotites.NumeroProfesseur == 0) quotites.Quotites.Vider();
}
