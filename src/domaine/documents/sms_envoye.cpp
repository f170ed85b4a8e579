/*
 * Declares how sent SMS are stored, lists them by period and completes records read from older
 * bases. Recent records are only checked for their product, while those below 7.0.99 are converted
 * and given the label of their template.
 */
#include "domaine/documents/sms_envoye.h"

#include "domaine/anciens/destinataire_requis.h"
#include "domaine/anciens/messages.h"
#include "domaine/documents/sms_type.h"

// Each person's number is resolved by the kind stored beside it, which picks a table from
// TablesIndividus: kind 1 leads to TXiEleve. The order of that list must therefore follow
// TypeGenreIndividuMessage. Only the template's reference is declared as allowing null.
TXiSMSEnvoyeCX::TXiSMSEnvoyeCX(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSMSEnvoyeCX", "SMSENVOYE")
                      .champ("Ident", &R::Ident)
                      .champ("PNSMID", &R::PNSMID)
                      .champ("DateEnvoi", &R::DateEnvoi)
                      .champ("GenreCible", &R::GenreCible)
                      .champ("NomCible", &R::NomCible)
                      .champ("NomClasseCible", &R::NomClasseCible)
                      .refGenre("NumeroCible", &R::NumeroCible, "GenreCible", TablesIndividus(), Nul::NonDeclare)
                      .champ("GenreDestinataire", &R::GenreDestinataire)
                      .champ("NomDestinataire", &R::NomDestinataire)
                      .champ("TelDestinataire", &R::TelDestinataire)
                      .refGenre("NumeroDestinataire", &R::NumeroDestinataire, "GenreDestinataire", TablesIndividus(),
                                Nul::NonDeclare)
                      .champ("LibelleSMSType", &R::LibelleSMSType)
                      .ref("NumeroSMSType", &R::NumeroSMSType, "TXiSMSTypeCX", Nul::Autorise)
                      .champ("Texte", &R::Texte)
                      .champ("CodeStatut", &R::CodeStatut)
                      .champ("Erreur", &R::Erreur)
                      .champ("Cout", &R::Cout)
                      .champ("ProduitEnvoyeur", &R::ProduitEnvoyeur)
                      .champ("EstExtrait", &R::EstExtrait)
                      .existeDepuis({7, 0, 0})
                      .avant({7, 0, 99}, {"Ident",
                                          {"PNSMID", TexteAnsi(15)},
                                          "DateEnvoi",
                                          {4, LireDestinataireAncien<R>},
                                          "NumeroDestinataire",
                                          {0, ExigerDestinataire<R>(base, "TXiSMSEnvoyeCX")},
                                          "NumeroSMSType",
                                          {"TelDestinataire", TexteAnsi(20)},
                                          "CodeStatut",
                                          {"Erreur", TexteAnsi(100)},
                                          "Cout",
                                          {"Texte", TexteAnsi(160)}})) {}

// The index range fixes the kind and is ordered by its second key, the date, which gives the
// promised order without sorting. If the start is later than the end, the list is empty.
TCardinalDynArray TXiSMSEnvoyeCX::NumerosArticlesGenreDestinataireEntreDeuxDates(TypeGenreIndividuMessage genre,
                                                                                 TDateTime debut, TDateTime fin) const {
  TCardinalDynArray envoyes;
  for (const Cardinal numero : FIndexParGenreDestinataireEtDateEnvoi.Egaux(genre)) {
    const TDateTime date = Get(numero).DateEnvoi;
    if (debut <= date && date <= fin) envoyes.push_back(numero);
  }
  return envoyes;
}

// Runs on a record just read and brings both layouts to the same state.
void TXiSMSEnvoyeCX::ApresLecture(R& sms, ContexteLecture& contexte) const {
  // The single product is wrapped in a set to share the check made for templates; a foreign one
  // throws ERangeError.
  if (contexte.version >= NumeroVersion{7, 0, 99}) return VerifierProduitsMessage({sms.ProduitEnvoyeur});
  ConvertirAncienMessage(FBase, sms);
  // The old layout has no label, so it is taken from the template as it is now. If the template
  // cannot be found, the label stays empty.
  const TypeSMSType* modele = FBase.SMSType.TryGet(sms.NumeroSMSType);
  sms.LibelleSMSType = modele ? modele->Libelle : "";
  // Set for converted records only; recent ones keep the value they were stored with.
  sms.EstExtrait = true;
}
