/*
 * Describes how guardians are stored, since 8.0.0, and tells whether at least one of a list of
 * guardians can receive absence messages. Both checks take guardian numbers, look each one up and
 * stop at the first that fits, so an empty list gives false.
 */
#include "domaine/eleves/responsable.h"

// The references to situation, civility and profession may be 0. Bases below 8.0.5 have no
// province in the address.
TXiResponsable::TXiResponsable(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiResponsable", "RSP")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom)
                      .champ("Prenoms", &R::Prenoms)
                      .groupe("Adresse", &R::Adresse, DeclareAdresse())
                      .champ("EMail", &R::EMail)
                      .champ("EMailModifier", &R::EMailModifier)
                      .ref("NumeroSituation", &R::NumeroSituation, "TXiSituation", Nul::Autorise, kMuette)
                      .ref("NumeroCivilite", &R::NumeroCivilite, "TXiCivilite", Nul::Autorise, kMuette)
                      .champ("TelephoneFixe", &R::TelephoneFixe)
                      .champ("PortableModifie", &R::PortableModifie)
                      .groupe("TelephonePortable", &R::TelephonePortable, DeclareTelephonePortable())
                      .champ("TelephoneBureau", &R::TelephoneBureau)
                      .champ("SMSAutorise", &R::SMSAutorise)
                      .champ("DestinataireEnvoiInfo", &R::DestinataireEnvoiInfo)
                      .ref("NumeroProfession", &R::NumeroProfession, "TXiProfession", Nul::Autorise, kMuette)
                      .fichier(".RSP")
                      .existeDepuis({8, 0, 0})
                      .avantSans({8, 0, 5}, {"Adresse.NumeroProvince"})) {}

bool TXiResponsable::AuMoinsUnResponsableDestinataireDesMessagesAbsence(const TCardinalDynArray& responsables,
                                                                        bool estSupportLettre) const {
  return std::any_of(responsables.begin(), responsables.end(), [&](Cardinal numero) {
    // TryGet gives null for a number without a guardian, and such a number is passed over instead
    // of failing the whole check.
    const R* r = TryGet(numero);
    // A letter depends on DestinataireEnvoiInfo, other messages on SMSAutorise; one consent does
    // not stand in for the other.
    return r && (estSupportLettre ? r->DestinataireEnvoiInfo : r->SMSAutorise);
  });
}

bool TXiResponsable::AuMoinsUnResponsableDestinataireDesEmailAbsence(const TCardinalDynArray& responsables) const {
  return std::any_of(responsables.begin(), responsables.end(), [&](Cardinal numero) {
    const R* r = TryGet(numero);
    // An address made of blanks counts as none: for two spaces find_first_not_of gives npos, and
    // the guardian does not qualify.
    return r && r->DestinataireEnvoiInfo && r->EMail.find_first_not_of(" \t\r\n") != std::string::npos;
  });
}
