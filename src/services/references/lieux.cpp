#include "services/interfaces/references/lieux.h"

#include "domaine/referentiel/lieu.h"
#include "domaine/referentiel/pays.h"
#include "domaine/referentiel/province.h"
#include "services/articles.h"

namespace {

auto SuppressionSiInutilise(TXiClientServeur_& table) {
  return SuppressionDArticle(table, [&table](Cardinal numero) {
    if (table.ArticleEstReference(numero)) Refuser<TResultatBaseSuppressionElementImpossible>();
  });
}

}  // namespace

void Definir(IServicePays& s, TServiceCX& c) {
  TXiPays& pays = c.Base.Pays;
  s.Creer = [&pays](const std::string& nom, const std::string& nationalite, const std::string& code, Cardinal& cree) {
    cree = pays.Creer([&](TypePays& neuf) {
      neuf.Nom = nom;
      neuf.Nationalite = nationalite;
      neuf.Code = code;
    });
  };
  s.ModifierNom = Champ(pays, &TypePays::Nom);
  s.ModifierNationalite = Champ(pays, &TypePays::Nationalite);
  s.ModifierCode = Champ(pays, &TypePays::Code);
  s.Supprimer = SuppressionSiInutilise(pays);
}

void Definir(IServiceProvince& s, TServiceCX& c) {
  s.Creer = CreationParLibelle(c.Base.Province, &TypeProvince::Nom);
  s.Modifier = Champ(c.Base.Province, &TypeProvince::Nom, VerifierModifiable);
  s.Supprimer = SuppressionSiInutilise(c.Base.Province);
}

void Definir(IServiceLieu& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  s.Creer = [&base](const std::string& libelle, Cardinal pays, Cardinal& cree) {
    base.Pays.VerifierReference(pays, true);
    cree = base.Lieu.Creer([&](TypeLieu& lieu) {
      lieu.Libelle = libelle;
      lieu.NumeroPays = pays;
    });
  };
  s.ModifierLibelle = Champ(base.Lieu, &TypeLieu::Libelle);
  s.ModifierPays = Champ(base.Lieu, &TypeLieu::NumeroPays, DesigneOuNul(base.Pays));
  s.ModifierPaysTableau = c.EnTableau(s.ModifierPays);
  s.Supprimer = SuppressionSiInutilise(base.Lieu);
}
