#include "services/parametres/ecriture_publication.h"

#include "domaine/web/publication_sur_internet.h"
#include "services/traitements/traitements.h"

bool SetValeurParametrePublication(const TBaseXiCX& base, const std::string& valeur, TypeHttpVariable type,
                                   Cardinal identPere, Cardinal indice, std::string_view nom) {
  if (valeur.empty() && type != TypeHttpString) return false;
  const TXiPublicationSurInternet& reglages = base.PublicationSurInternet;
  const bool parIdent = nom.empty() && indice == 0;
  const Cardinal numero = parIdent ? reglages.IdentEnNumero(identPere)
                                   : reglages.NumeroArticleDIdentPereNomEtIndice(identPere, nom, indice);
  const TypePublicationSurInternet* reglage = reglages.TryGet(numero);
  if (!reglage || (!parIdent && (reglage->TypeVariable != type || reglage->Valeur == valeur))) return false;
  return ModifierValeurParametrePublication(base, numero, valeur, true);
}

bool SetCardinalParametrePublication(const TBaseXiCX& base, Cardinal valeur, Cardinal identPere, std::string_view nom,
                                     Cardinal indice) {
  return SetValeurParametrePublication(base, std::to_string(valeur), TypeHttpCardinal, identPere, indice, nom);
}

bool THttpParametres::SetLongueurMotDePasseProfesseur(const TBaseXiCX& base, Cardinal longueur) {
  const TXiPublicationSurInternet& reglages = base.PublicationSurInternet;
  const Cardinal espace = reglages.NumeroArticleDIdentPereNomEtIndice(0, "Espace", HttpEspace_Enseignants);
  return SetCardinalParametrePublication(base, longueur, reglages.NumeroEnIdent(espace), "LongueurMotDePasse", 0);
}
