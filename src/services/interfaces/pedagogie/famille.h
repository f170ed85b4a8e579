#pragma once

#include "domaine/base_xi.h"
#include "domaine/referentiel/famille.h"
#include "liaison/services/service.h"

class TServiceCX;

// What a family groups, as the TypeGenreFamilles at that place among the parameters says.
template <std::size_t Genre>
using NumeroElementFamille =
    NumeroSelon<Genre, TXiMatiere, TXiRessource, TXiRessource, TXiEleve, TXiRessource, TXiCursus, TXiModule>;

// Families, and which of their sub-families each element belongs to.
struct IServiceFamille : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceFamille", "{F03530BA-EA0E-4920-A2B7-0D5319A62EF5}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, TypeGenresFamilles AGenres, const std::string& ANom, Sortie<Numero<TXiFamille>> ANumeroCree);
  OPERATION(AjouterSousFamilleAElement, Numero<TXiSousFamille> ANumeroSousFamille, TypeGenreFamilles AGenreFamille,
            NumeroElementFamille<1> ANumeroArticle, Sortie<Numero<TXiRelationFamille>> ANumeroCree);
  // Each element gets the green ones, keeps the grey ones that it has, and loses all others.
  OPERATION(AffecterSousFamillesElements, TypeGenreFamilles AGenreElements,
            const std::vector<NumeroElementFamille<0>>& ANumerosArticles,
            Numeros<TXiSousFamille> ATableauSousFamillesCocheVerte,
            Numeros<TXiSousFamille> ATableauSousFamillesCocheGrise, TypeOptionOperationTableau AOption);
  OPERATION(DupliquerPourLElementDuGenre, NumeroElementFamille<1> ANoElementADupliquer, TypeGenreFamilles AGenreFamille,
            NumeroElementFamille<1> ANoNouvelElement);
  OPERATION(ModifierNom, Numero<TXiFamille> ANumeroFamille, const std::string& ANom);
  OPERATION(AjouterGenre, Numero<TXiFamille> ANumeroFamille, TypeGenreFamilles AGenre);
  OPERATION(ModifierGenres, Numero<TXiFamille> ANumeroFamille, TypeGenresFamilles AGenresAjoutes,
            TypeGenresFamilles AGenresSoustraits, TypeOptionOperationTableau AOption);
  OPERATION(Supprimer, Numero<TXiFamille> ANumeroFamille);
  OPERATION(SupprimerTableau, Numeros<TXiFamille> ATableauFamilles, TypeOptionOperationTableau AOption);
  OPERATION(SupprimerTableauRelationsFamille, Numeros<TXiRelationFamille> ATableauRelationsFamilles,
            TypeOptionOperationTableau AOption);
  OPERATION(EnleverSousFamilleAElement, Numero<TXiSousFamille> ANumeroSousFamille, TypeGenreFamilles AGenreFamille,
            NumeroElementFamille<1> ANumeroArticle);
  OPERATION(EnleverSousFamillesAElementDuGenre, TypeGenreFamilles AGenreFamille, NumeroElementFamille<0> ANumeroArticle,
            TypeOptionOperationTableau AOption);
  OPERATION(EnleverGenre, Numero<TXiFamille> ANumeroFamille, TypeGenreFamilles AGenre);
};
void Definir(IServiceFamille& s, TServiceCX& c);

struct IServiceSousFamille : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceSousFamille", "{356D8E0B-A15E-4B5B-88DF-76707D440E9B}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, const std::string& ANom, Numero<TXiFamille> ANumeroFamille,
            Sortie<Numero<TXiSousFamille>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiSousFamille> ANumeroSousFamille, const std::string& ANom);
  OPERATION(Supprimer, Numero<TXiSousFamille> ANumeroSousFamille);
  OPERATION(SupprimerTableau, Numeros<TXiSousFamille> ATableauSousFamilles, TypeOptionOperationTableau AOption);
};
void Definir(IServiceSousFamille& s, TServiceCX& c);
