#include "publication/publication.h"

#include <sstream>
#include <stdexcept>

#include "application/journaux/chronometre.h"
#include "domaine/base_xi.h"
#include "domaine/eleves/eleve.h"
#include "domaine/ressources/libelle_classe.h"
#include "domaine/ressources/ressource.h"
#include "publication/parametres/http_traductions.h"

namespace {

constexpr std::string_view kDeclarationXml = R"(<?xml version="1.0" encoding="UTF-8"?>)";

std::string CleReponse(const Fonction& fonction, const Appel& appel, bool personnelle) {
  std::ostringstream cle;
  cle << fonction.Nom << ' ' << int{appel.espace} << ' ' << appel.jour.jours << ' ';
  if (personnelle) cle << appel.session.IdentUtilisateur << ' ';
  for (const TypeDroitHttp droit : appel.session.Droits) cle << static_cast<char>(droit);
  appel.parametres.print(cle, "", pugi::format_raw);
  return cle.str();
}

}  // namespace

Publication::Publication(const TBaseXiCX& base, SitePublication site)
    : Base(base), Site(std::move(site)), FCache(base) {}

const ParametresPublication& Publication::Parametres() const {
  if (!FParametres || FParametres->Revision() != Base.PublicationSurInternet.Revision()) {
    FParametres = std::make_unique<ParametresPublication>(Base.PublicationSurInternet, Site.Journaliser);
  }
  return *FParametres;
}

const OccupationSalles& Publication::Salles() {
  if (!FSalles || !FSalles->EstAJour()) FSalles = std::make_unique<const OccupationSalles>(Base);
  return *FSalles;
}

const RessourcesProposees& Publication::Proposees(TypeHttpRessourceInternet genre, GenreRecherche par) {
  const std::uint64_t revision = genre == RessourceInternetEtudiants
                                     ? Base.Eleve.Revision()
                                     : Base.Ressource.Revision() + Base.LibelleClasse.Revision();
  ProposeesGardees& gardees = FProposees[{genre, par}];
  if (gardees.revision != revision) gardees = {revision, THttpDonneesListeRessources::Proposees(Base, genre, par)};
  return gardees.proposees;
}

const std::string& Publication::Traductions(TypeHttpEspace espace) {
  std::string& traductions = FTraductions.at(espace);
  if (traductions.empty()) {
    Xml x;
    THttpTraductions::Global(x, espace);
    traductions = x.Prendre();
  }
  return traductions;
}

void Publication::EffectuerChangementDeLangue() {
  FTraductions = {};
  OublierReponses();
}

Reponse Publication::Repondre(const Fonction& fonction, Appel& appel) {
  const std::string balise = std::string(fonction.Nom) + "Reponse>";
  Reponse reponse;
  TChronometre chronometre("Appel");
  if (Site.AvecDebug) chronometre.Start();
  appel.x.Inserer(std::string(kDeclarationXml) + '<' + balise);
  try {
    if (appel.session.Etape >= fonction.Etape) Remplir(fonction, appel, reponse);
  } catch (const std::invalid_argument&) {  // the visitor's fault: he is not to push other lines out of the journal
    appel.x.CreerCardinal("Erreur", 0);
  } catch (const std::exception& erreur) {
    appel.x.CreerCardinal("Erreur", 0);
    Site.Journaliser(std::string(fonction.Nom) + " : " + erreur.what());
  }
  if (Site.AvecDebug) appel.x.CreerString("Chrono", chronometre.TraceDebug());
  appel.x.Inserer("</" + balise);
  reponse.Propre = appel.x.Prendre();
  return reponse;
}

void Publication::Remplir(const Fonction& fonction, Appel& appel, Reponse& reponse) {
  appel.sujet = fonction.Sujet(appel);
  if (!fonction.Droit(appel) || !fonction.Parametres(appel)) {
    if (fonction.Refus) fonction.Refus(appel);
    return;
  }
  if (fonction.Depend.EstVide()) {
    fonction.Ecrire(appel);
  } else {
    reponse.Commune = PartieCommune(fonction, appel);
  }
  if (fonction.EcrireSession) fonction.EcrireSession(appel);
}

std::shared_ptr<const ReponseCommune> Publication::PartieCommune(const Fonction& fonction, Appel& appel) {
  const bool personnelle = fonction.EstPersonnelle && fonction.EstPersonnelle(appel);
  const std::string cle = CleReponse(fonction, appel, personnelle);
  const TypeRevisions depend = personnelle ? kTouteLaBase : fonction.Depend;
  if (auto commune = FCache.Trouver(cle, depend)) {
    appel.x.Prendre();  // the opening tag is part of it
    return commune;
  }
  fonction.Ecrire(appel);
  return FCache.Garder(cle, depend, appel.x.Prendre());
}
