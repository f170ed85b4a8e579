#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "http/traitement.h"

// HEAD takes the routes of GET.
enum class TypeGenreRequeteHttp { GRH_Get, GRH_Post, GRH_Put, GRH_Delete };

// Finds the handler of a request: first by its exact path, then by the filters, else the default one.
class TAiguilleurHttp {
 public:
  using Traitement = std::shared_ptr<TTraitementRequeteHttp>;
  using Filtre = std::function<bool(std::string_view)>;  // receives the path as it was sent, escapes included

  // Paths are compared without letter case; "\" is "/". The first handler bound to a path stays.
  void Associer(TypeGenreRequeteHttp genre, std::string_view url, Traitement traitement);
  void Filtrer(TypeGenreRequeteHttp genre, Filtre filtre, Traitement traitement);
  void SetTraitementParDefaut(TypeGenreRequeteHttp genre, Traitement traitement);

  Traitement GetTraitementRequeteHttp(TypeGenreRequeteHttp genre, std::string_view chemin) const;  // null: none
  std::string GetUrlDuTraitement(const TTraitementRequeteHttp& traitement) const;                  // empty: unknown
  // Moves a handler to another path; false, and nothing changes, when that path is taken.
  bool ModifierUrlRequeteHttp(const TTraitementRequeteHttp& traitement, TypeGenreRequeteHttp genre,
                              std::string_view nouvelleUrl);

 private:
  struct Routes {
    std::map<std::string, Traitement, std::less<>> liens;  // by normalised path
    std::vector<std::pair<Filtre, Traitement>> filtres;
    Traitement parDefaut;
  };
  Routes& RoutesDe(TypeGenreRequeteHttp genre) { return FRoutes[static_cast<std::size_t>(genre)]; }

  std::array<Routes, 4> FRoutes;
};
