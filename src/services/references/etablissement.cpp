#include "services/interfaces/references/etablissement.h"

#include "services/articles.h"

void Definir(IServiceEtablissement& s, TServiceCX& c) {
  using R = TypeEtablissement;
  TBaseXiCX& base = c.Base;
  const auto champ = [&base](auto membre) { return Champ(base.Etablissement, membre, VerifierModifiable); };

  s.Creer = [&base](Cardinal rang, const std::string& numeroRNE, Cardinal& cree) {
    cree = base.Etablissement.Creer([&](R& neuf) {
      neuf.RangEtablissement = rang;
      neuf.NumeroRNE = numeroRNE;
    });
  };
  s.ModifierNom = champ(&R::Nom);
  s.ModifierRangEtablissement = champ(&R::RangEtablissement);
  s.ModifierAdresse = champ(&R::Adresse);
  s.ModifierGenreEtablissement = [&base, champ](Cardinal etablissement, Cardinal genre) {
    base.GenreEtablissement.VerifierReference(genre, true);
    const Cardinal aucun = base.GenreEtablissement.FNumeroArticleVide;
    champ (&R::NumeroGenreEtablissement)(etablissement, genre != 0 ? genre : aucun);
  };
  s.ModifierNumeroRNE = champ(&R::NumeroRNE);
  s.ModifierCP = champ(&R::CP);
  s.ModifierVille = champ(&R::Ville);
  s.ModifierTelSecretariat = champ(&R::TelSecretariat);
  s.ModifierFax = champ(&R::Fax);
  s.ModifierOrigineConstruction = champ(&R::OrigineConstruction);
  s.ModifierCheminExportVespalis = champ(&R::CheminExportationVespalis);
}

void Definir(IServiceGenreEtablissement& s, TServiceCX& c) {
  TXiGenreEtablissement& genres = c.Base.GenreEtablissement;
  s.CreerSurModele = [&genres](TypeGenreEtablissement& modele, Cardinal& cree) {
    CreationSurModele(genres)(modele, cree);
    modele = genres.Get(cree);
  };
  s.Creer = CreationParLibelle(genres, &TypeGenreEtablissement::Libelle);
  s.ModifierLibelle = Champ(genres, &TypeGenreEtablissement::Libelle, VerifierModifiable);
  s.Supprimer = SuppressionDArticle(genres);
}
