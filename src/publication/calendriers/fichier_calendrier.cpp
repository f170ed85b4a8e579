#include "publication/calendriers/fichier_calendrier.h"

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"
#include "http/arguments.h"
#include "plateforme/textes.h"
#include "publication/calendriers/export_ical.h"
#include "publication/parametres/http_parametres.h"
#include "publication/parametres/periode_consultation.h"
#include "regles/web/http_chaine.h"
#include "types/temps/dates.h"

using enum TypeOptionFiltreCours;

namespace {

TypeOptionsFiltreCours LireFiltreCours(TypeHttpRessourceInternet genre, std::string_view filtre) {
  if (filtre.size() != 3) return {};
  TypeOptionsFiltreCours options;
  if (genre == RessourceInternetDiplomes) {
    options |= {impAvecClassePourClasse};
    if (filtre[0] == '1') options |= {impAvecPartiePourClasse, impAvecOptionPourClasse};
  } else if (genre == RessourceInternetTD || genre == RessourceInternetOption) {
    if (filtre[1] == '1') options |= {impAvecClassePourPartie, impAvecClassePourOption};
    if (filtre[2] == '1') options |= {impAvecPartiePourPartie, impAvecPartiePourOption};
  }
  return options;
}

// As on the pages: without the classes, TDs and options that are not published.
TypeRessourcesParGrille GrillePubliee(const TBaseXiCX& base, const RessourceInternet& ressource, TypeDomaine semaines,
                                      std::string_view filtre) {
  TypeRessourcesParGrille grille =
      ressource.Genre == RessourceInternetEtudiants
          ? RessourcesParGrilleDEleves(base, {ressource.Numero}, semaines)
          : RessourcesParGrilleDeRessources(base, {ressource.Numero}, LireFiltreCours(ressource.Genre, filtre),
                                            Deploiement::SansEgard);
  std::erase_if(grille.front().RessourcesUtiles,
                [&](Cardinal numero) { return !base.Ressource.Get(numero).EstPublie; });
  return grille;
}

template <typename Element>
EnsembleDe<Element> LireModesAffichage(const CategoriePublication& contenu, Cardinal nombre) {
  EnsembleDe<Element> modes;
  for (Cardinal mode = 0; mode < nombre; ++mode) {
    if (EstModeAffichage(contenu, mode)) modes.Ajouter(static_cast<Element>(mode));
  }
  return modes;
}

// As the grid of the pages shows courses of that kind.
TRenduCoursCX LireRendu(const CategoriePublication& ressource) {
  const CategoriePublication affichage = ressource.Categorie("Affichage", AffichageInternetGrille);
  const auto contenu = [&](Cardinal genre) { return affichage.Categorie("Genre", genre); };
  const auto modes = [&](Cardinal genre) { return LireModesAffichage<TRenduCoursCX::TypeEltRendu>(contenu(genre), 3); };
  TRenduCoursCX rendu;
  rendu.FMatiere.Actif = contenu(0).EstPubliee();
  rendu.FEnseignant.Actif = contenu(1).EstPubliee();
  for (TypeRenduInfoCours* promotion : {&rendu.FRegroupement, &rendu.FDiplome, &rendu.FTD, &rendu.FOption}) {
    promotion->Actif = contenu(2).EstPubliee();
  }
  rendu.FSalle.Actif = contenu(3).EstPubliee();
  rendu.FPonderation.Actif = contenu(4).EstPubliee();
  rendu.FMemo.Actif = contenu(5).EstPubliee();
  rendu.FTypologie.Actif = contenu(7).EstPubliee();
  rendu.FDateSeance.Actif = contenu(8).EstPubliee();
  rendu.FSite.Actif = contenu(10).EstPubliee();
  rendu.FRenduMatiere = modes(0);
  rendu.FRenduProf = LireModesAffichage<TRenduCoursCX::TypeEltRenduProf>(contenu(1), 4);
  rendu.FRenduDiplome = rendu.FRenduTD = rendu.FRenduOption = modes(2);
  rendu.FRenduSalle = modes(3);
  return rendu;
}

}  // namespace

bool TTraitementRequeteFichierCalendrier::TFiltreRequeteFichierCalendrier(std::string_view chemin) {
  constexpr std::string_view kDossier = "Telechargements/ical/", kExtension = ".ics";
  return chemin.size() > kDossier.size() + kExtension.size() && chemin.substr(1).starts_with(kDossier) &&
         EgauxSansCasseAscii(chemin.substr(chemin.size() - kExtension.size()), kExtension);
}

void TTraitementRequeteFichierCalendrier::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  if (FPublication.Site.EstSuspendu()) {
    reponse.ServiceUnavailable();  // subscribers keep what they have, and ask again
    return;
  }
  const std::string infos = connexion.GetArgument("info", true);
  const auto argument = [&](std::string_view nom) {
    return infos.empty() ? connexion.GetArgument(nom) : ExtraireParametre(infos, nom).value_or("");
  };
  const TBaseXiCX& base = FPublication.Base;
  const auto ressource = RessourceInternet::Trouver(base, THttpChaine::StringToCardinal(argument("g")),
                                                    THttpChaine::StringToCardinal(argument("id")));
  if (!ressource || !FDroit(FPublication, *ressource)) {
    reponse.DefinirStatut(404, "Not Found");
    return;
  }
  const CategoriePublication reglages = FPublication.Parametres().Categorie("Ressource", ressource->Genre);
  const TDateTime maintenant = Maintenant();
  const TypeDomaine demandees = THttpChaine::StringCourteToTypeDomaine(argument("d"));
  const TypeDomaine consultation =
      GetPeriodeConsultation(base, FPublication.Parametres(), JourEntier(maintenant), *ressource);
  const OptionsExportIcal options = {.Domaine = demandees.EstVide() ? consultation : demandees & consultation,
                                     .Rendu = LireRendu(reglages),
                                     .EstEleve = ressource->Genre == RessourceInternetEtudiants,
                                     .GestionFuseauHoraire = argument("fh") == "1",
                                     .NomFuseauHoraire = FNomFuseauHoraire};
  const TypeRessourcesParGrille grille = GrillePubliee(base, *ressource, options.Domaine, argument("f"));
  reponse.TypeMime = "application/binary";
  reponse.Corps = TExportIcalCX(base, options, maintenant).GenererFluxICAL(grille).front().Texte;
}
