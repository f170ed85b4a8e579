#include <fmt/format.h>

#include <random>

#include "domaine/tables.h"
#include "mesures.h"
#include "publication/cours/emploi_du_temps.h"
#include "publication/parametres/premiere_reponse.h"
#include "publication/publication.h"
#include "publication/ressources/liste_ressources.h"
#include "types/temps/dates.h"

namespace {

constexpr Cardinal kClasses = 800, kProfesseurs = 2500, kSalles = 1500, kMatieres = 5000;

// Every class has some thirty courses a week, each for a part of the year.
class Universite {
 public:
  explicit Universite(Cardinal nombreCours) {
    base.ParametresTemps.Modifier([](auto& temps) { temps.PremiereDate = EncoderDate({2011, 9, 5}); });
    base.LibelleHeure.Initialiser();
    for (const auto& reglage : ReglagesPublicationParDefaut("Université")) {
      base.PublicationSurInternet.CreerArticle(reglage);
    }
    for (Cardinal i = 0; i <= kMatieres; ++i) {
      base.Matiere.CreerArticle({.Ident = ++FIdent, .Libelle = i == 0 ? "" : fmt::format("Mathématiques {}", i)});
    }
    classes = Ressources(TypeGenreRessource::Classe, "Première", kClasses);
    const TCardinalDynArray professeurs = Ressources(TypeGenreRessource::Professeur, "Martin", kProfesseurs);
    const TCardinalDynArray salles = Ressources(TypeGenreRessource::Salle, "Amphithéâtre", kSalles);
    for (Cardinal i = 0; i < nombreCours; ++i) {
      CreerCours({Hasard(professeurs), Hasard(professeurs), classes[i % kClasses], Hasard(salles)});
    }
  }

  TBaseXiCX base{0};
  TCardinalDynArray classes;
  Cardinal Hasard(Cardinal nombre) { return static_cast<Cardinal>(FHasard()) % nombre; }
  Cardinal Hasard(const TCardinalDynArray& numeros) { return numeros[FHasard() % numeros.size()]; }

 private:
  TCardinalDynArray Ressources(TypeGenreRessource genre, const std::string& nom, Cardinal nombre) {
    TCardinalDynArray numeros;
    for (Cardinal i = 1; i <= nombre; ++i) {
      TypeRessource ressource;
      base.Ressource.InitialiserRessource(ressource, genre);
      ressource.Ident = ++FIdent;
      ressource.Nom = fmt::format("{} {}", nom, i);
      numeros.push_back(base.Ressource.CreerArticle(ressource));
    }
    return numeros;
  }
  void CreerCours(const TCardinalDynArray& ressources) {
    const Cardinal debut = Hasard(46) + 1;
    const TypeDomaine semaines = TypeDomaine::Intervalle(debut, debut + 5);
    const Cardinal cours = base.Cours.CreerArticle({.Ident = ++FIdent,
                                                    .Etat = TypeEtatCours::Pose,
                                                    .DomaineCours = semaines,
                                                    .DomainePotentiel = semaines,
                                                    .Place = 2 * Hasard(59),
                                                    .Duree = 2,
                                                    .NumeroMatiere = Hasard(kMatieres) + 2});
    for (const Cardinal ressource : ressources) {
      base.RelationCours.CreerArticle({.Ident = ++FIdent,
                                       .NumeroRessource = ressource,
                                       .NumeroCours = cours,
                                       .Genre = base.Ressource.Get(ressource).Genre,
                                       .DomaineRelation = semaines});
    }
  }

  Cardinal FIdent = 0;
  std::mt19937 FHasard{1};
};

}  // namespace

bool MesurerEmploiDuTemps(Cardinal nombreCours) {
  Universite universite(nombreCours);
  Publication publication(universite.base);
  TypeSessionHttp session{.Espace = HttpEspace_Etudiants};
  const auto repondre = [&](const Fonction& fonction, const std::string& parametres) {
    pugi::xml_document document;
    TXmlDonneesProduit::LireDocument("<P>" + parametres + "</P>", document);
    Appel appel(publication, session, document.document_element());
    const Reponse reponse = publication.Repondre(fonction, appel);
    return reponse.Propre.size() + (reponse.Commune ? reponse.Commune->Texte.size() : 0);
  };
  const Fonction emploiDuTemps{
      .Nom = "FonctionEmploiDuTemps", .Ecrire = THttpDonneesEmploiDuTemps::ListeCours, .Droit = PourTous};
  const Fonction recherche{.Nom = "FonctionRenvoyerListeDeRessource",
                           .Ecrire = THttpDonneesListeRessources::Page,
                           .Sujet = THttpDonneesListeRessources::Sujet,
                           .Droit = PourTous};
  const auto semaine = [&](int affichage) {
    const Num<TypeRessource> classe = universite.Hasard(universite.classes);
    return repondre(emploiDuTemps,
                    fmt::format("<RessourceInternet G=\"1\" N=\"{}\"/><GenrePeriodeKRT T=\"1\">1</GenrePeriodeKRT>"
                                "<NumeroSemaine T=\"1\">{}</NumeroSemaine>"
                                "<GenreAffichageKRT T=\"1\">{}</GenreAffichageKRT>",
                                classe.Ident(universite.base).valeur, universite.Hasard(40) + 6, affichage));
  };

  fmt::print("{} courses\n", nombreCours);
  const double grille = Microsecondes(10'000, [&] { return semaine(0); });
  const double liste = Microsecondes(10'000, [&] { return semaine(1); });
  Afficher("a week of a class", grille);
  Afficher("the same as a list", liste);
  Afficher("first answer of a session", Microsecondes(20'000, [&] { return repondre(kFonctionParametres, ""); }));
  Afficher("who is called \"Martin 12\"", Microsecondes(200, [&] {
             return repondre(
                 recherche, "<GenreRecherche T=\"1\">1</GenreRecherche><NomRessource T=\"3\">Martin 12</NomRessource>");
           }));
  return Comparer("list, to grid", liste / grille, Cible::AuPlus, 3);
}
