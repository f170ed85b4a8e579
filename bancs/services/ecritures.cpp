#include <fmt/format.h>

#include <random>

#include "mesures.h"
#include "services/articles.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/eleves/eleve.h"
#include "services/interfaces/ressources/publics.h"
#include "sqlite.h"

namespace {

constexpr TypeDomaine kToutesSemaines = TypeDomaine::Complet();
constexpr std::size_t kAppels = 2000, kTours = 5;
constexpr double kLineaire = 2;  // an article among ten times as many may cost that much more

class Ecritures {
 public:
  explicit Ecritures(EcoleServie& ecole) : FEcole(ecole), FBase(ecole.Base), FSqlite(ecole.Base) {}

  void ChangerUnChamp() {
    TCardinalDynArray eleves = FBase.Eleve.NumerosArticles();
    std::ranges::shuffle(eleves, std::mt19937(1));
    const auto& s = Acceder<IServiceEleve>(FBase);
    const auto changer = [&](std::size_t i) { Reussir(s.ModifierCodePostal(eleves[i], std::to_string(i))); };
    Comparer("change one field", changer, 1);
    FEcole.Net.ControleBase().SetSauverModifications(true);
    Comparer(
        "the same, appended to the file", [&](std::size_t i) { changer(kAppels * kTours + i); }, 0);
    FEcole.Net.ControleBase().SetSauverModifications(false);
  }

  // Like those of the school, with the same resources.
  void CreerDesCours() {
    const TCardinalDynArray modeles = FEcole.CoursOrdinaires(kAppels * kTours);
    std::vector<TypeCours> cours;
    std::vector<TCardinalDynArray> ressources;
    for (const Cardinal modele : modeles) {
      cours.push_back(FBase.Cours.Get(modele));
      ressources.push_back(
          FBase.RelationCours.FIndexParCoursGenreEtRessource.Extraire(&TypeRelationCours::NumeroRessource, modele));
    }
    const auto creer = [&](std::size_t i) {
      const TypeDomaine semaines = cours[i].DomaineCours;
      Cardinal cree = 0;
      Reussir(FCours.Creer(cours[i].NumeroMatiere, cours[i].Duree, ressources[i],
                           std::vector(ressources[i].size(), semaines), true, semaines, semaines,
                           static_cast<Integer>(semaines.NombreSemaines()), false, false, {}, cree));
    };
    Comparer("create and test a course", creer, 1);
  }

  // The first change splits the course, the second merges it again.
  void ChangerQuelquesSemaines() {
    const TCardinalDynArray cours = FEcole.CoursOrdinaires(kAppels * kTours);
    std::vector<TypeCours> avant;
    for (const Cardinal numero : cours) avant.push_back(FBase.Cours.Get(numero));
    const TCardinalDynArray typologies = FBase.TypologieCours.NumerosArticles();
    const auto changer = [&](std::size_t appel) {
      const std::size_t i = appel / 2;
      const Cardinal sienne = avant[i].NumeroTypologie, autre = typologies[typologies[0] == sienne];
      TCardinalDynArray sortie;
      Reussir(FCours.ModifierTypologieTableau({cours[i]}, appel % 2 == 0 ? autre : sienne, SemainesDeBord(avant[i]),
                                              sortie, kAnnulerSiErreur));
      if (FBase.Cours.EstPere(cours[i]) != (appel % 2 == 0)) throw std::runtime_error("neither split nor merged");
    };
    Comparer("change some weeks, split or merged", changer, 1);
  }

  void SupprimerDesCours() {
    const auto supprimer = [&](const auto& cours) {
      return FCours.SupprimerTableau(cours, kToutesSemaines, false, {}, kAnnulerSiErreur);
    };
    ComparerSuppressions("courses", FEcole.CoursOrdinaires(10'000), supprimer);
  }

  void SupprimerDesClasses() {
    TCardinalDynArray classes(1000);
    FSqlite.Apprendre(1, [&](std::size_t) { CreerClasses(classes); });
    FSqlite.Rejouer();
    CreerClasses(classes);
    const auto& s = Acceder<IServiceClasse>(FBase);
    ComparerSuppressions("classes of 6 parts", classes,
                         [&](const auto& n) { return s.SupprimerTableau(n, kAnnulerSiErreur); });
  }

  void SupprimerLesEleves() {
    const auto& s = Acceder<IServiceEleve>(FBase);
    TCardinalDynArray eleves = FBase.Eleve.NumerosArticles();
    std::erase_if(eleves, [&](Cardinal eleve) { return !FBase.Eleve.EstSupprimable(eleve); });
    ComparerSuppressions("students", eleves, [&](const auto& n) { return s.SupprimerTableau(n, kAnnulerSiErreur); });
  }

  bool Atteintes = true;

 private:
  // One call, in the best round of each side.
  void Comparer(std::string_view titre, const std::function<void(std::size_t)>& appeler, double cible) {
    double notre = 1e12, etalon = 1e12;
    for (std::size_t tour = 0; tour < kTours; ++tour) {
      const auto appel = [&](std::size_t i) { appeler(tour * kAppels + i); };
      FSqlite.Apprendre(kAppels, appel);
      etalon = std::min(etalon, Microsecondes([&] { FSqlite.Rejouer(); }));
      notre = std::min(notre, Microsecondes([&] {
                         for (std::size_t i = 0; i < kAppels; ++i) appel(i);
                       }));
    }
    const double lignes = static_cast<double>(FSqlite.NombreLignes()) / kAppels;
    Atteintes &= Juger(fmt::format("{}: {:.1f} rows", titre, lignes), notre / kAppels, etalon / kAppels, cible);
  }

  void ComparerSuppressions(std::string_view quoi, const TCardinalDynArray& tous, const auto& supprimer) {
    const auto parArticle = [&](std::size_t nombre) {
      const TCardinalDynArray numeros(tous.begin(), tous.begin() + nombre);
      double meilleure = 1e12;
      for (int tour = 0; tour < 3; ++tour) {
        const auto transaction = FBase.CreerTransaction(false);
        meilleure = std::min(meilleure, Microsecondes([&] { Reussir(supprimer(numeros)); }));
      }
      return meilleure / nombre;
    };
    const double beaucoup = parArticle(tous.size()), peu = parArticle(tous.size() / 10);
    FSqlite.Apprendre(1, [&](std::size_t) { Reussir(supprimer(tous)); });
    {  // Indexes sort what that rollback has put back when they are next asked: no deletion of a school pays for it.
      const auto transaction = FBase.CreerTransaction(false);
      Reussir(supprimer(TCardinalDynArray{tous.front()}));
    }
    Atteintes &= Juger(fmt::format("delete {} {}: {} rows", tous.size(), quoi, FSqlite.NombreLignes()),
                       Microsecondes([&] { Reussir(supprimer(tous)); }), Microsecondes([&] { FSqlite.Rejouer(); }), 1);
    Atteintes &= Juger("  one of them, beside one of a tenth as many", beaucoup, peu, kLineaire);
  }

  void CreerClasses(TCardinalDynArray& classes) {
    for (std::size_t i = 0; i < classes.size(); ++i) {
      const std::string nom = fmt::format("Essai {}", i);
      Cardinal partition = 0, partie = 0;
      Reussir(Acceder<IServiceClasse>(FBase).Creer(nom, nom, 30, classes[i]));
      Reussir(Acceder<IServicePartition>(FBase).Creer("TD", classes[i], partition));
      for (int td = 1; td <= 6; ++td) {
        Reussir(Acceder<IServiceTD>(FBase).Creer("", fmt::format("TD {}", td), partition, true, 5, partie));
      }
    }
  }

  EcoleServie& FEcole;
  TBaseXiCX& FBase;
  const IServiceCours& FCours = Acceder<IServiceCours>(FBase);
  MiroirSqlite FSqlite;
};

}  // namespace

bool MesurerEcritures(EcoleServie& ecole) {
  Ecritures ecritures(ecole);
  ecritures.ChangerUnChamp();
  ecritures.CreerDesCours();
  ecritures.ChangerQuelquesSemaines();
  ecritures.SupprimerDesCours();
  ecritures.SupprimerDesClasses();
  ecritures.SupprimerLesEleves();
  return ecritures.Atteintes;
}
