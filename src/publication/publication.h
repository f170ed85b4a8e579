#pragma once

#include <array>
#include <functional>
#include <map>
#include <optional>

#include "application/langues/langue.h"
#include "publication/cache_reponses.h"
#include "publication/ressources/liste_ressources.h"
#include "regles/ressources/salles_libres.h"

// What answers need of the web site around them.
struct SitePublication {
  std::function<std::string(TypeHttpEspace)> UrlEspace = [](TypeHttpEspace) { return std::string(); };
  // The address of an attached document, empty when it cannot be had.
  std::function<std::string(Cardinal fichier)> UrlFichierExterne = [](Cardinal) { return std::string(); };
  std::function<bool(Cardinal cours)> CoursEstProtege;  // against the account under which the site runs; empty: none
  std::function<void(const std::string& ligne)> Journaliser = [](const std::string&) {};
  std::function<bool()> EstSuspendu = [] { return false; };  // the base is closed, or not whole yet
  bool AvecDebug = false, AvecFenetreDebug = false;          // options for developers
};

// Answers the browsers from one base. What many answers share is made once for each revision of the base.
class Publication : public INotifiableChangementDeLangue {
 public:
  explicit Publication(const TBaseXiCX& base, SitePublication site = {});

  const TBaseXiCX& Base;
  const SitePublication Site;

  // The document that answers a call. It never throws what a function throws.
  Reponse Repondre(const Fonction& fonction, Appel& appel);

  const ParametresPublication& Parametres() const;
  const OccupationSalles& Salles();
  const RessourcesProposees& Proposees(TypeHttpRessourceInternet genre, GenreRecherche par);
  const std::string& Traductions(TypeHttpEspace espace);  // the element with all texts of the browser client

  void OublierReponses() { FCache.Vider(); }  // when something else than the base has changed

  IResultat ChangementDeLanguePossible(const Archive&) override { return {}; }
  void EffectuerChangementDeLangue() override;

 private:
  void Remplir(const Fonction& fonction, Appel& appel, Reponse& reponse);
  std::shared_ptr<const ReponseCommune> PartieCommune(const Fonction& fonction, Appel& appel);

  mutable std::unique_ptr<const ParametresPublication> FParametres;
  std::unique_ptr<const OccupationSalles> FSalles;
  struct ProposeesGardees {
    std::optional<std::uint64_t> revision;
    RessourcesProposees proposees;
  };
  std::map<std::pair<TypeHttpRessourceInternet, GenreRecherche>, ProposeesGardees> FProposees;
  std::array<std::string, HttpEspace_Administratifs + 1> FTraductions;  // by space
  CacheReponses FCache;
};
