/*
 * Declares the table of course templates and gives a new template its starting values. Those come
 * from the connected user and from default numbers that the typology, weighting and site tables
 * keep, so these must be set before a template is initialised.
 */
#include "domaine/cours/modele_cours.h"

#include "domaine/base_xi.h"
#include "domaine/cours/ponderation.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/referentiel/site.h"

// No older layout is declared because the table exists only since 8.0.5.
TXiModeleCours::TXiModeleCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiModeleCours", "MODELECOURS")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom)
                      .ref("ProprietaireModele", &R::ProprietaireModele, "TXiCopieUtilisateur", Nul::Autorise)
                      .champ("CoursMobile", &R::CoursMobile)
                      .champ("Fractionnement", &R::Fractionnement, kSurOctet)
                      .ref("NumeroTypologie", &R::NumeroTypologie, "TXiTypologieCours", Nul::Interdit)
                      .ref("NumeroPonderation", &R::NumeroPonderation, "TXiPonderation", Nul::Interdit)
                      .ref("NumeroSite", &R::NumeroSite, "TXiSite", Nul::Autorise)
                      .champ("Effectif", &R::Effectif)
                      .champ("Memo", &R::Memo)
                      .champ("ProtectionCours", &R::ProtectionCours, kSurOctet)
                      .champ("AccesLimiteUtilProfil", &R::AccesLimiteUtilProfil)
                      .existeDepuis({8, 0, 5})) {}

void TXiModeleCours::InitialiserArticle(R& modele) const {
  modele = R();
  modele.ProprietaireModele = FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
  // The record starts with 0 here, which Nul::Interdit forbids for typology and weighting, so both
  // need a real article from the outset.
  modele.NumeroTypologie = FBase.TypologieCours.FNumeroTypologieAucun;
  modele.NumeroPonderation = FBase.Ponderation.FNumeroArticleDefaut;
  modele.NumeroSite = FBase.Site.FNumeroSitePrincipal;
}
