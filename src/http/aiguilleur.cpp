#include "http/aiguilleur.h"

#include <algorithm>

namespace {

std::string EnRoute(std::string_view url) {
  std::string chemin = TransformerUrl(url);
  if (!chemin.starts_with('/')) chemin.insert(0, "/");
  return chemin;
}

auto ChercherLien(auto& liens, const TTraitementRequeteHttp& traitement) {
  return std::ranges::find_if(liens, [&](const auto& lien) { return lien.second.get() == &traitement; });
}

}  // namespace

void TAiguilleurHttp::Associer(TypeGenreRequeteHttp genre, std::string_view url, Traitement traitement) {
  RoutesDe(genre).liens.emplace(EnRoute(url), std::move(traitement));
}

void TAiguilleurHttp::Filtrer(TypeGenreRequeteHttp genre, Filtre filtre, Traitement traitement) {
  RoutesDe(genre).filtres.emplace_back(std::move(filtre), std::move(traitement));
}

void TAiguilleurHttp::SetTraitementParDefaut(TypeGenreRequeteHttp genre, Traitement traitement) {
  RoutesDe(genre).parDefaut = std::move(traitement);
}

TAiguilleurHttp::Traitement TAiguilleurHttp::GetTraitementRequeteHttp(TypeGenreRequeteHttp genre,
                                                                      std::string_view chemin) const {
  const Routes& routes = FRoutes[static_cast<std::size_t>(genre)];
  if (const auto lien = routes.liens.find(NormaliserChemin(chemin)); lien != routes.liens.end()) return lien->second;
  const auto filtre = std::ranges::find_if(routes.filtres, [&](const auto& f) { return f.first(chemin); });
  return filtre == routes.filtres.end() ? routes.parDefaut : filtre->second;
}

std::string TAiguilleurHttp::GetUrlDuTraitement(const TTraitementRequeteHttp& traitement) const {
  for (const Routes& routes : FRoutes) {
    if (const auto lien = ChercherLien(routes.liens, traitement); lien != routes.liens.end()) return lien->first;
  }
  return {};
}

bool TAiguilleurHttp::ModifierUrlRequeteHttp(const TTraitementRequeteHttp& traitement, TypeGenreRequeteHttp genre,
                                             std::string_view nouvelleUrl) {
  auto& liens = RoutesDe(genre).liens;
  const auto lien = ChercherLien(liens, traitement);
  std::string url = EnRoute(nouvelleUrl);
  if (lien == liens.end() || liens.contains(url)) return false;
  auto noeud = liens.extract(lien);
  noeud.key() = std::move(url);
  liens.insert(std::move(noeud));
  return true;
}
