/*
 * Answers a call about one course with what the sessions of its series have in common, then with
 * an entry for each session whose week may be consulted. A single THttpCours serves both parts and
 * works like a cursor: Choisir sets it on a course and a week, and what is read afterwards
 * concerns that choice. The settings of the resource's kind decide which contents are written in
 * either part.
 */
#include "publication/cours/liste_seances.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "publication/pedagogie/contenus_cours.h"
#include "publication/ressources/donnees_ressource.h"
#include "regles/cours/seances.h"

namespace {

// What the sessions share, and what each of them says for itself, as far as the school shows it.
constexpr std::array kContenusDuService = {ContenuMatiere, ContenuEnseignants, ContenuPublic};
constexpr std::array kContenusDesSeances = {ContenuSalles, ContenuPonderation, ContenuMemo,
                                            ContenuSite,   ContenuTypologie,   ContenuProgramme};

// Keeps the items of `contenus` that are published for session details of this kind of resource.
// Their order is that of the array, so reordering an array reorders the answer.
ContenusCours::Champs ContenusPublies(const Appel& a, TypeHttpRessourceInternet genre,
                                      std::span<const TypeGenreContenuCours> contenus) {
  const CategoriePublication detail =
      a.reglages.Categorie("Ressource", genre).Categorie("Affichage", AffichageInternetDetailSeances);
  ContenusCours::Champs publies;
  std::ranges::copy_if(contenus, std::back_inserter(publies),
                       [&](TypeGenreContenuCours contenu) { return detail.EstPublie("Genre", contenu); });
  return publies;
}

void CreerContenuService(Xml& x, THttpCours& cours, TypeGenreContenuCours contenu) {
  std::string texte;
  cours.StrContenu(contenu, texte);
  x.CreerCategorie("Contenu", {.G = contenu, .L = texte});
}

void CreerContenusService(Xml& x, THttpCours& cours, const ContenusCours::Champs& contenus) {
  for (const TypeGenreContenuCours contenu : contenus) {
    // The public is published as one item but written in detail: as groups if the course has them,
    // otherwise as classes, TDs and options in that order. The settings are not asked about these
    // parts one by one.
    if (contenu != ContenuPublic) {
      CreerContenuService(x, cours, contenu);
    } else if (cours.ADesGroupes()) {
      CreerContenuService(x, cours, ContenuGroupes);
    } else {
      for (const auto partie : {ContenuClasses, ContenuTD, ContenuOptions}) CreerContenuService(x, cours, partie);
    }
  }
}

}  // namespace

void ComposerListeDeSeances(Appel& a) {
  const RessourceInternet ressource = a.GetRessourceInternet().value_or(RessourceInternet());
  const Cardinal numero = a.GetNumero<TypeCours>("Cours");
  const TypeDomaine semaines = a.GetDomaine("Domaine");
  // Nothing has been written yet, so a course outside the timetable of this resource gets an empty
  // answer.
  if (!THttpDonneesRessource::EstCoursDeLEmploiDuTemps(a.base, ressource, numero, semaines)) return;
  THttpCours cours(a, ressource, AffichageInternetDetailSeances);
  // The first week that the call and the course share; it determines the series and the week in
  // which the service is described.
  const Cardinal semaine = (semaines & a.base.Cours.Get(numero).DomaineCours).PremiereSemaine();
  const std::vector<Seance> seances = TCours::GetListeSeancesDuMemeService(a.base, numero, semaine);
  {
    // The block ends this element before "ListeCours" begins, so that the two stand side by side.
    const Xml::Element service(a.x, "Service");
    cours.Choisir(numero, TypeDomaine::Semaine(semaine));
    CreerContenusService(a.x, cours, ContenusPublies(a, ressource.Genre, kContenusDuService));
    a.x.CreerCardinal("NbrSeancesPubliees", static_cast<Cardinal>(seances.size()));
  }
  ContenusCours contenus(ContenusPublies(a, ressource.Genre, kContenusDesSeances));
  const Xml::Element liste(a.x, "ListeCours");
  contenus.CreerContenus(a.x);
  for (const Seance& seance : seances) {
    if (!cours.SemainesConsultables().Contient(seance.Semaine)) continue;
    // Has to come before CreerCours: place, duration, state and contents are read from the session
    // chosen here.
    cours.Choisir(seance.Cours, TypeDomaine::Semaine(seance.Semaine));
    cours.CreerCours(a.x,
                     {.Semaine = seance.Semaine,
                      .Place = cours.Article().Place,
                      .Duree = cours.Article().Duree,
                      .Etat = cours.Article().Etat,
                      .Couleurs = {0, 0}},
                     contenus.StrContenuCours(cours));
  }
}
