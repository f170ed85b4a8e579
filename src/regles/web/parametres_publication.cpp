#include "regles/web/parametres_publication.h"

#include <algorithm>

#include "regles/web/http_chaine.h"
#include "types/erreurs.h"

namespace {

// Every answer that shows it would fail.
void VerifierCouleur(TypePublicationSurInternet& noeud, const ParametresPublication::Journal& journal) try {
  THttpChaine::StringToTColor(noeud.Valeur);
} catch (const EConvertError& erreur) {
  journal(noeud.Nom + " : " + erreur.what());
  noeud.Valeur = THttpChaine::TColorToString(0);
}

}  // namespace

CategoriePublication CategoriePublication::Categorie(std::string_view nom, Cardinal indice) const {
  const TypePublicationSurInternet* noeud = Trouver(nom, indice);
  return {*FParametres, noeud && noeud->TypeVariable == TypeHttpCategorie ? noeud : nullptr};
}

CategoriePublication CategoriePublication::CategorieParPosition(std::string_view nom, Cardinal position) const {
  for (const TypePublicationSurInternet& noeud : Contenu()) {
    if (noeud.Nom != nom || noeud.TypeVariable != TypeHttpCategorie) continue;
    const CategoriePublication categorie(*FParametres, &noeud);
    if (categorie.GetCardinal("Position") == position) return categorie;
  }
  return {*FParametres, nullptr};
}

Cardinal CategoriePublication::NombreCategories(std::string_view nom) const {
  return static_cast<Cardinal>(std::ranges::count_if(Contenu(), [nom](const TypePublicationSurInternet& noeud) {
    return noeud.Nom == nom && noeud.TypeVariable == TypeHttpCategorie;
  }));
}

bool CategoriePublication::EstPublie(std::string_view nom, Cardinal indice) const {
  const TypePublicationSurInternet* noeud = Trouver(nom, indice);
  return noeud && noeud->Publie;
}

bool CategoriePublication::GetBoolean(std::string_view nom, Cardinal indice) const {
  return THttpChaine::StringToBoolean(GetValeur(TypeHttpBoolean, nom, indice));
}
Cardinal CategoriePublication::GetCardinal(std::string_view nom, Cardinal indice) const {
  return THttpChaine::StringToCardinal(GetValeur(TypeHttpCardinal, nom, indice));
}
std::string_view CategoriePublication::GetString(std::string_view nom, Cardinal indice) const {
  return GetValeur(TypeHttpString, nom, indice);
}
TColor CategoriePublication::GetCouleur(std::string_view nom, Cardinal indice) const {
  const std::string_view valeur = GetValeur(TypeHttpColor, nom, indice);
  return valeur.empty() ? 0 : THttpChaine::StringToTColor(valeur);
}
TypeDomaine CategoriePublication::GetDomaine(std::string_view nom, Cardinal indice) const {
  return THttpChaine::StringToTypeDomaine(GetValeur(TypeHttpDomaine, nom, indice));
}
TypeEnsembleHttp CategoriePublication::GetEnsemble(std::string_view nom, Cardinal indice) const {
  return THttpChaine::StringToTypeEnsemble(GetValeur(TypeHttpEnsemble, nom, indice), 80);
}

std::string_view CategoriePublication::GetValeur(TypeHttpVariable type, std::string_view nom, Cardinal indice) const {
  const TypePublicationSurInternet* noeud = Trouver(nom, indice);
  return noeud && noeud->TypeVariable == type ? std::string_view(noeud->Valeur) : std::string_view();
}

std::span<const TypePublicationSurInternet> CategoriePublication::Contenu() const {
  if (!FNoeud) return {};
  return std::ranges::equal_range(FParametres->FNoeuds, FNoeud->Ident, {}, &TypePublicationSurInternet::IdentPere);
}

const TypePublicationSurInternet* CategoriePublication::Trouver(std::string_view nom, Cardinal indice) const {
  if (!FNoeud) return nullptr;
  const auto trouve = FParametres->FParCle.find({FNoeud->Ident, indice, nom});
  return trouve == FParametres->FParCle.end() ? nullptr : trouve->second;
}

ParametresPublication::ParametresPublication(const TXiPublicationSurInternet& table, const Journal& journal)
    : FRevision(table.Revision()) {
  FRacine.Publie = true;
  FNoeuds.reserve(table.NombreArticles());
  for (const Cardinal numero : table.FIndexParIdentPereNomEtIndice.NumerosArticles()) {
    FNoeuds.push_back(table.Get(numero));
    if (FNoeuds.back().TypeVariable == TypeHttpColor) VerifierCouleur(FNoeuds.back(), journal);
  }
  for (const auto& noeud : FNoeuds) FParCle.emplace(Cle{noeud.IdentPere, noeud.Indice, noeud.Nom}, &noeud);
}

std::size_t ParametresPublication::Hachage::operator()(const Cle& cle) const {
  return std::hash<std::string_view>()(cle.nom) ^ (std::size_t{cle.identPere} << 8 | cle.indice) * 0x9E3779B97F4A7C15;
}
