#include "web/routes.h"

#include "publication/calendriers/fichier_calendrier.h"
#include "web/acces/controle_securite.h"
#include "web/acces/gestionnaire_cas.h"
#include "web/journaux/consultation_journal.h"
#include "web/journaux/consultation_requetes.h"
#include "web/pages/pages_auxiliaires.h"
#include "web/pages/traitement_espace.h"
#include "web/pages/traitement_krt.h"
#include "web/sessions/traitement_appel_fonction.h"

namespace {

using enum TypeGenreRequeteHttp;
using Traitement = TAiguilleurHttp::Traitement;

struct TypeRoute {
  TypeGenreRequeteHttp Genre;
  std::string_view Url;
  Traitement (*Creer)(TSiteWeb& site);
};

template <typename T, auto... Arguments>
Traitement Creer(TSiteWeb& site) {
  return std::make_shared<T>(site, Arguments...);
}

template <TypeHttpEspace espace>
constexpr TypeRoute PageDEspace() {
  return {GRH_Get, kUrlsEspaces[espace], Creer<TTraitementRequeteEspace, espace>};
}

constexpr TypeRoute kRoutes[] = {
    PageDEspace<HttpEspace_Enseignants>(),
    PageDEspace<HttpEspace_Administratifs>(),
    PageDEspace<HttpEspace_Etudiants>(),
    PageDEspace<HttpEspace_Invites>(),
    PageDEspace<HttpEspace_Accueil>(),
    PageDEspace<HttpMobile_Enseignants>(),
    PageDEspace<HttpMobile_Etudiants>(),
    {GRH_Get, "log.html",
     [](TSiteWeb& site) -> Traitement {
       return std::make_shared<TTraitementRequeteConsultationJournalHttp>(site.ListeJournaux);
     }},
    {GRH_Get, "test.html", [](TSiteWeb&) -> Traitement { return std::make_shared<TTraitementRequeteTest>(); }},
    {GRH_Get, "navigateurnoncompatible", Creer<TTraitementRequeteNavigateurNonCompatible>},
    {GRH_Get, "testmobileenseignant.html", Creer<TTraitementRequetePageMobile, HttpMobile_Enseignants>},
    {GRH_Get, "testmobileetudiant.html", Creer<TTraitementRequetePageMobile, HttpMobile_Etudiants>},
    {GRH_Post, "appelfonction", Creer<TTraitementRequeteAppelFonction>},
    {GRH_Post, "uploadfichier", Creer<TTraitementRequeteUploadFichier>},
    {GRH_Post, "appelInitCAS", Creer<TTraitementRequeteInitCAS>},
    {GRH_Post, "appelProxyCAS", Creer<TTraitementRequeteProxyCAS>},
    {GRH_Post, "erreursurpost",
     [](TSiteWeb&) -> Traitement { return std::make_shared<TTraitementRequeteErreurSurPost>(); }},
    {GRH_Get, "krt", Creer<TTraitementRequeteKrt>},
    {GRH_Get, "direct", Creer<TTraitementRequeteDirect>},
    {GRH_Get, "emploidutemps", Creer<TTraitementRequeteEmploiDuTemps>},
    {GRH_Get, "framejeton", Creer<TTraitementtRequetePourUtilisationJeton>},
};

}  // namespace

void LierRoutes(TSiteWeb& site) {
  TAiguilleurHttp& aiguilleur = site.Serveur.Aiguilleur;
  for (const TypeRoute& route : kRoutes) aiguilleur.Associer(route.Genre, route.Url, route.Creer(site));
  if (site.Application.Options.ModeDebug) {
    aiguilleur.Associer(GRH_Get, "testjeton.html", std::make_shared<TTraitementRequeteTestJeton>(site));
    aiguilleur.Filtrer(
        GRH_Get, TTraitementRequeteConsultationRequetes::TFiltreRequeteFichierRequetes,
        std::make_shared<TTraitementRequeteConsultationRequetes>(site.Application.RepertoireApplication()));
  }
  aiguilleur.Filtrer(
      GRH_Get, TTraitementRequeteFichierCalendrier::TFiltreRequeteFichierCalendrier,
      std::make_shared<TTraitementRequeteFichierCalendrier>(site.Reponses, TControleSecurite::DonneesCalendrier));
  const auto fichiers = std::make_shared<TTraitementRequeteFichierPublie>(site.Fichiers);
  fichiers->DesactiverFiltreFichiers = site.Application.Options.Librairies.ServeurHttpDesactiverFiltreFichiers;
  aiguilleur.SetTraitementParDefaut(GRH_Get, fichiers);
}
