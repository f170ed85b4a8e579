/*
 * Creates and deletes the articles of the Appel table, both ways of creating going through
 * CreerSurModele, where the week is checked.
 */
#include "services/interfaces/cours/appel.h"

#include "services/articles.h"

void Definir(IServiceAppel& s, TServiceCX& c) {
  TXiAppel& appels = c.Base.Appel;

  s.CreerSurModele = [&appels](TypeAppel& appel, Cardinal& cree) {
    VerifierContexte(TypeDomaine::Complet().Contient(appel.Semaine));
    cree = appels.Creer([&](TypeAppel& neuf) {
      neuf = appel;
      // The copy must not carry over the model's Ident.
      neuf.Ident = 0;
    });
  };
  s.Creer = [&s](Cardinal cours, Cardinal semaine, Cardinal& cree) {
    TypeAppel appel{.NumeroCours = cours, .Semaine = semaine};
    return s.CreerSurModele(appel, cree);
  };
  s.Supprimer = SuppressionDArticle(appels);
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
