/*
 * Describes how schools are stored and makes sure that one of them is the main one. The
 * constructor registers a handler that looks for the main school by rank, then by its missing
 * register number, and creates it as a last resort. Its number is kept in the table, which refuses
 * to delete that school. New records start with a default name and the kind of school without
 * label, so the handler of the kinds must have set that number first.
 */
#include "domaine/referentiel/etablissement.h"

#include "application/langues/traductions.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/parametres/configuration.h"
#include "domaine/referentiel/genre_etablissement.h"

namespace {

constexpr Texte RS_EtablissementParDefaut{"TableCX_Etablissement_RS_NomParDefaut", "Établissement ORSOLEN"};
constexpr Texte RS_EtablissementPrincipal{"TableCX_Etablissement_RS_Principal", "Principal"};
constexpr Texte RS_EtablissementSecondaire{"TableCX_Etablissement_RS_Secondaire", "Secondaire"};

class ArticlesInitiauxEtablissement : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  // Example: the only school without a register number is 4 and its rank is 1. The search by rank
  // gives 0, the search by empty register number gives 4, school 4 gets rank 0 and becomes the
  // main one. When only searching, 4 is still kept as the main one but its rank stays 1.
  void GererArticlesPreExistants(bool chercherSeulement) override {
    constexpr Cardinal kPrincipal = 0;
    TXiEtablissement& etablissements = FBaseXiCX.Etablissement;
    const std::string& nom = FBaseXiCX.ParametresConfiguration->NomEtablissementSPR;
    // Applies to a created school only. An empty name in the configuration leaves the name that
    // the new record already has.
    const auto nommer = [&](TypeEtablissement& neuf) {
      if (!nom.empty()) neuf.Nom = nom;
    };
    Cardinal principal = etablissements.FIndexParRangEtablissement.Trouver(kPrincipal);
    if (principal == 0) {
      // A new one would have no number in the register, and only one school can have none: that one takes the rank.
      principal = etablissements.NumeroArticleDeRNENumero("");
      if (principal != 0 && !chercherSeulement) {
        etablissements.Modifier(principal, [](TypeEtablissement& r) { r.RangEtablissement = kPrincipal; });
      }
    }
    // A new school needs no rank here, since the field starts at 0, which is the main rank.
    etablissements.FNumeroEtablissementPrincipal = TrouverOuCreer(etablissements, principal, nommer, chercherSeulement);
  }
};

// What dumps and SQL descriptions show of these two fields.
std::string RangEnTexte(const void* rang) { return LibelleRangEtablissement(*static_cast<const Cardinal*>(rang)); }
std::string OrigineEnTexte(const void* origine) {
  return *static_cast<const TypeOrigineConstruction*>(origine) == OC_NouvelleBase ? "NouvelleBase" : "Autre";
}

// Bases have this table from 7.0.0 on, so the one older layout serves versions from there up to
// 7.0.99, with texts of bounded length.
Declare<TypeEtablissement> DeclareEtablissement() {
  using R = TypeEtablissement;
  auto declaration = Declare<R>("TXiEtablissement", "ETABLISSEMENT")
                         .champ("Ident", &R::Ident)
                         .champ("Nom", &R::Nom)
                         .champ("RangEtablissement", &R::RangEtablissement)
                         .champ("Adresse", &R::Adresse)
                         .ref("NumeroGenreEtablissement", &R::NumeroGenreEtablissement, "TXiGenreEtablissement",
                              Nul::Interdit, kOptionnelle)
                         .champ("NumeroRNE", &R::NumeroRNE)
                         .champ("CP", &R::CP)
                         .champ("Ville", &R::Ville)
                         .champ("TelSecretariat", &R::TelSecretariat)
                         .champ("Fax", &R::Fax)
                         .champ("Sensible", &R::Sensible)
                         .champ("OrigineConstruction", &R::OrigineConstruction)
                         .champ("CheminExportationVespalis", &R::CheminExportationVespalis)
                         .fichier("ETABLISSEMENT")
                         .existeDepuis({7, 0, 0})
                         .avant({7, 0, 99}, {"Ident",
                                             {"Nom", TexteAnsi(255)},
                                             "RangEtablissement",
                                             {"Adresse", TexteAnsi(255)},
                                             "NumeroGenreEtablissement",
                                             {"NumeroRNE", TexteAnsi(8)},
                                             {"CP", TexteAnsi(5)},
                                             {"Ville", TexteAnsi(30)},
                                             {"TelSecretariat", TexteAnsi(20)},
                                             {"Fax", TexteAnsi(20)},
                                             "Sensible",
                                             "OrigineConstruction",
                                             {"CheminExportationVespalis", TexteAnsi(255)}});
  // The two display functions are attached by field name. A field renamed in the chain above but
  // not here would lose its text without any error.
  for (TInfoChamp& champ : declaration.champs) {
    if (champ.nom == "RangEtablissement") champ.enTexte = RangEnTexte;
    if (champ.nom == "OrigineConstruction") champ.enTexte = OrigineEnTexte;
  }
  return declaration;
}

}  // namespace

TXiEtablissement::TXiEtablissement(TBaseXiCX& base) : TXiCX(base, DeclareEtablissement()) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxEtablissement>(base));
}

void TXiEtablissement::InitialiserArticle(R& etablissement) const {
  etablissement = R();
  etablissement.Nom = NomEtablissementParDefaut();
  // The kind of school may not be null, so a new record points to the kind without label instead
  // of 0.
  etablissement.NumeroGenreEtablissement = FBase.GenreEtablissement.FNumeroArticleVide;
}

std::string TXiEtablissement::NomEtablissementParDefaut() { return RS_EtablissementParDefaut(); }

std::string LibelleRangEtablissement(Cardinal rang) {
  // 0 gives the main label, 1 the secondary one, and 2 or more an empty text.
  return rang == 0 ? RS_EtablissementPrincipal() : rang == 1 ? RS_EtablissementSecondaire() : "";
}
