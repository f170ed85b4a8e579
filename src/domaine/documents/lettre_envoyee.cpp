/*
 * Stores the letters sent, with whom each was sent to, whom it is about, its external file and the
 * letter type it came from. Rows older than 7.0.99 are read in another layout, then completed by
 * ApresLecture from the letter types of the same base. The searches go through indexes that start
 * with the kind of person.
 */
#include "domaine/documents/lettre_envoyee.h"

#include "domaine/anciens/destinataire_requis.h"
#include "domaine/anciens/messages.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/documents/lettre_type.h"

// NumeroDestinataire and NumeroCible have no fixed table: the kind beside each one chooses it
// among TablesIndividus, so kind and number must change together. The letter type may be absent,
// the external file may not.
TXiLettreEnvoyeeCX::TXiLettreEnvoyeeCX(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLettreEnvoyeeCX", "LETTREENVOYEE")
                      .champ("Ident", &R::Ident)
                      .champ("GenreDestinataire", &R::GenreDestinataire)
                      .champ("NomDestinataire", &R::NomDestinataire)
                      .refGenre("NumeroDestinataire", &R::NumeroDestinataire, "GenreDestinataire", TablesIndividus(),
                                Nul::NonDeclare)
                      .champ("GenreCible", &R::GenreCible)
                      .champ("NomCible", &R::NomCible)
                      .champ("NomClasseCible", &R::NomClasseCible)
                      .refGenre("NumeroCible", &R::NumeroCible, "GenreCible", TablesIndividus(), Nul::NonDeclare)
                      .champ("Categorie", &R::Categorie)
                      .champ("DateEnvoi", &R::DateEnvoi)
                      .ref("NumeroFichierExterne", &R::NumeroFichierExterne, "TXiFichierExterne", Nul::Interdit)
                      .champ("LibelleLettreType", &R::LibelleLettreType)
                      .ref("NumeroLettreType", &R::NumeroLettreType, "TXiLettreTypeCX", Nul::Autorise)
                      .champ("ProduitEnvoyeur", &R::ProduitEnvoyeur)
                      .existeDepuis({7, 0, 0})
                      .avant({7, 0, 99}, {"Ident",
                                          {4, LireDestinataireAncien<R>},
                                          "NumeroDestinataire",
                                          {0, ExigerDestinataire<R>(base, "TXiLettreEnvoyeeCX")},
                                          "DateEnvoi",
                                          51,
                                          "NumeroFichierExterne",
                                          "NumeroLettreType"})) {}

TCardinalDynArray TXiLettreEnvoyeeCX::NumerosArticlesGenreDestinataireEntreDeuxDates(TypeGenreIndividuMessage genre,
                                                                                     TDateTime debut,
                                                                                     TDateTime fin) const {
  TCardinalDynArray lettres;
  // Goes through all letters of the kind and tests the dates one by one. Both bounds are included,
  // and a start later than the end gives an empty list.
  for (const Cardinal numero : FIndexParGenreDestinataireEtDateEnvoi.Egaux(genre)) {
    const TDateTime date = Get(numero).DateEnvoi;
    if (debut <= date && date <= fin) lettres.push_back(numero);
  }
  // The index yields them by date, the result is by article number.
  std::ranges::sort(lettres);
  return lettres;
}

TCardinalDynArray TXiLettreEnvoyeeCX::NumerosArticlesCibleNumeroEtGenre(Cardinal numero,
                                                                        TypeGenreIndividuMessage genre) const {
  // The index takes the kind first, the reverse of the parameters here.
  return FIndexParGenreCibleEtCible.Lister(genre, numero);
}

bool TXiLettreEnvoyeeCX::AvecArticleNumero(Cardinal numero) const {
  const R* lettre = TryGet(numero);
  const TXiFichierExterne& fichiers = FBase.FichierExterne;
  // Asks the table of external files, not the disk. NomFichier keeps just the last part of the
  // path, and that name must itself be a relative path recorded for sent letters.
  return lettre &&
         fichiers.FichierExisteDejaEnBase(GenreLettreEnvoyee, fichiers.NomFichier(lettre->NumeroFichierExterne));
}

// Rows written from 7.0.99 on already hold all their fields, so only the product is checked.
void TXiLettreEnvoyeeCX::ApresLecture(R& lettre, ContexteLecture& contexte) const {
  if (contexte.version >= NumeroVersion{7, 0, 99}) return VerifierProduitsMessage({lettre.ProduitEnvoyeur});
  ConvertirAncienMessage(FBase, lettre);
  // The old layout has neither label nor category, so both are taken from the letter type; without
  // one the label is empty and the category is CM_Divers. This relies on FBase.LettreType being
  // filled by the time letters are read.
  const TypeLettreType* modele = FBase.LettreType.TryGet(lettre.NumeroLettreType);
  lettre.LibelleLettreType = modele ? modele->Libelle : "";
  lettre.Categorie = modele ? modele->Categorie : CM_Divers;
}
