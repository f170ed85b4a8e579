#include "services/interfaces/parametres/publication.h"

#include "domaine/web/publication_sur_internet.h"
#include "services/articles.h"

void Definir(IServicePublicationSurInternet& s, TServiceCX& c) {
  using R = TypePublicationSurInternet;
  TXiPublicationSurInternet& reglages = c.Base.PublicationSurInternet;

  s.Creer = [&reglages](Cardinal identPere, const std::string& nom, Cardinal indice, const std::string& valeur,
                        TypeHttpVariable type, Cardinal& cree, bool publie, bool modifie) {
    cree = reglages.Creer([&](R& reglage) {
      reglage.IdentPere = identPere;
      reglage.Nom = nom;
      reglage.Indice = indice;
      reglage.TypeVariable = type;
      reglage.Valeur = reglage.ValeurParDefaut = valeur;
      reglage.Publie = publie;
      reglage.Modifie = modifie;
    });
  };
  // A value that no user chose is the default one from now on.
  s.ModifierValeur = [&reglages](Cardinal numero, const std::string& valeur, bool modifie) {
    if (reglages.Get(numero).Valeur == valeur && reglages.Get(numero).Modifie == modifie) return;
    reglages.Modifier(numero, [&](R& reglage) {
      reglage.Valeur = valeur;
      reglage.Modifie = modifie;
      if (!modifie) reglage.ValeurParDefaut = valeur;
    });
  };
  s.ModifierIndice = Champ(reglages, &R::Indice);
  s.ModifierPublie = [&reglages](Cardinal numero, bool publie, bool modifie) {
    if (reglages.Get(numero).Publie == publie) return;
    reglages.Modifier(numero, [&](R& reglage) {
      reglage.Publie = publie;
      reglage.Modifie = modifie;
    });
  };
  s.Supprimer = SuppressionDArticle(reglages);
}
