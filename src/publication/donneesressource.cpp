/*
 * Collects the resources whose courses fill a timetable, starting from the one asked for and
 * widening to its parts, classes or linked resources as the options say. Resources added on the
 * way must exist and be published; the one asked for is taken without that check.
 */
#include "publication/donneesressource.h"

#include "domaine/basexicx.h"
#include "domaine/relationressourceeleve.h"
#include "regles/ressources.h"

namespace THttpDonneesRessource {

std::vector<Num<TypeRessource>> GetListeRessources(const TBaseXiCX& base, const RessourceInternet& ressource,
                                                   const OptionsListeRessources& options) {
  std::vector<Num<TypeRessource>> liste;
  const auto ajouter = [&](const TCardinalDynArray& ressources) {
    for (const Cardinal numero : ressources) {
      const TypeRessource* article = base.Ressource.TryGet(numero);
      if (article && article->EstPublie) liste.push_back(numero);
    }
  };
  // A student is no resource of the base himself, so his number stays out of the list and the
  // options play no part.
  if (ressource.Genre == RessourceInternetEtudiants) {
    ajouter(base.RelationRessourceEleve.NumerosArticlesClassesTdsEtOptionsDEleveNumero(ressource.Numero));
    return liste;
  }
  const Cardinal numero = ressource.Numero;
  liste.push_back(numero);
  if (base.Ressource.ArticleNumeroEstDeGenre(numero, {TypeGenreRessource::Classe}) && options.AvecTdOption) {
    ajouter(TRequetesRessources::ListePartiesDeRessourceNumero(base, numero, TRequetesRessources::Parties::DuDiplome));
  }
  // For other kinds both options are without effect.
  if (base.Ressource.ArticleNumeroEstDeGenre(numero, {TypeGenreRessource::TD, TypeGenreRessource::Option})) {
    if (options.AvecPromotion) {
      ajouter(ListeRessourcesDeGenreContenantRessource(base, numero, TypeGenreRessource::Classe));
    }
    if (options.AvecLien) ajouter(ListeRessourcesLieesParLiensPartie(base, numero));
  }
  return liste;
}

}  // namespace THttpDonneesRessource
