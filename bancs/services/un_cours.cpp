// No operation on one course walks a whole table: it takes about as long in a school three hundred times as large.

#include "mesures.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/cours/modele_cours.h"

namespace {

constexpr std::size_t kCoursEssayes = 100;
constexpr TypeDomaine kAnnee = TypeDomaine::Complet();
constexpr auto kOption = kAnnulerSiErreur;

// One course, with what the operations ask for besides.
struct Essai {
  const IServiceCours& s;
  Cardinal Cours;
  TypeCours Contenu;
  TypeDomaine Semaines;  // two of its own
  Cardinal Presente;     // one of its resources
  Cardinal Libre, Matiere, Site, Typologie, Ponderation, Regroupement, Modele, Cursus;
  TCardinalDynArray Sortie = {};
  Cardinal N = 0, M = 0;
};

const std::pair<std::string_view, IResultat (*)(Essai&)> kOperationsSurUnCours[] = {
    {"copy", [](Essai& e) { return e.s.DupliquerTableau({e.Cours}, kAnnee, e.Sortie, kOption); }},
    {"curriculum", [](Essai& e) { return e.s.ModifierCursus(e.Cours, {e.Cursus}, {}); }},
    {"model", [](Essai& e) { return e.s.AppliquerModeleCours(e.Cours, e.Modele, e.Semaines, true, false); }},
    {"weighting",
     [](Essai& e) { return e.s.ModifierPonderationTableau({e.Cours}, e.Ponderation, e.Semaines, e.Sortie, kOption); }},
    {"typology",
     [](Essai& e) { return e.s.ModifierTypologieTableau({e.Cours}, e.Typologie, e.Semaines, e.Sortie, kOption); }},
    {"site", [](Essai& e) { return e.s.ModifierSiteTableau({e.Cours}, e.Site, e.Semaines, e.Sortie, kOption); }},
    {"memo, then none",
     [](Essai& e) {
       Reussir(e.s.ModifierMemoTableau({e.Cours}, "Examen", e.Semaines, e.Sortie, kOption));
       return e.s.ModifierMemoTableau({e.Cours}, "", e.Semaines, e.Sortie, kOption);
     }},
    {"subject", [](Essai& e) { return e.s.ModifierMatiere(e.Cours, e.Matiere, kAnnee, e.N); }},
    {"duration",
     [](Essai& e) { return e.s.ModifierDureeTableau({e.Cours}, 1, false, true, kAnnee, e.Sortie, kOption); }},
    {"headcount", [](Essai& e) { return e.s.ModifierEffectifTableau({e.Cours}, 7, kOption); }},
    {"roll call", [](Essai& e) { return e.s.ModifierAppelOblig(e.Cours, !e.Contenu.AppelOblig); }},
    {"grouping, then none",
     [](Essai& e) {
       Reussir(e.s.ModifierRegroupementDuTableau({e.Cours}, e.Regroupement, kOption));
       return e.s.ModifierRegroupementDuTableau({e.Cours}, 0, kOption);
     }},
    {"protection", [](Essai& e) { return e.s.ModifierProtection(e.Cours, TypeProtectionAcces::AccesLibre, 0); }},
    {"lock", [](Essai& e) { return e.s.VerrouillerTableau({e.Cours}, kOption); }},
    {"unplace, then place",
     [](Essai& e) {
       Reussir(e.s.DepositionnerTableau({e.Cours}, {}, kAnnee, e.Sortie, kOption));
       const auto placer = [&](bool forcer) {
         return e.s.ModifierPlaceSurDomaine(e.Cours, e.N, e.Contenu.Place, TypeEtatCours::Pose, e.Contenu.DomaineCours,
                                            true, forcer, true, {}, kAnnee);
       };
       try {
         return placer(false);
       } catch (const EResultat&) {  // the school does not keep to every limit
         return placer(true);
       }
     }},
    {"add a resource",
     [](Essai& e) {
       return e.s.ModifierDomaineRessourceNumeroTableau(e.Libre, {e.Cours}, e.Semaines, {}, true, true, false, e.N,
                                                        kOption);
     }},
    {"replace a resource",
     [](Essai& e) {
       return e.s.RemplacerRessourcesPourTableau({e.Cours}, e.Sortie, e.Presente, {e.Libre}, e.Semaines, true, kOption);
     }},
    {"unavailability", [](Essai& e) { return e.s.AjouterDisponibilite(e.Cours, 0, 3, kAnnee, GRDisponibilite); }},
    {"mobility", [](Essai& e) { return e.s.ModifierMobiliteTableau({e.Cours}, !e.Contenu.CoursMobile, kOption); }},
    {"split, then regroup",
     [](Essai& e) {
       Reussir(e.s.Fractionner(e.Cours, e.Semaines, 0, e.N, e.M));
       return e.s.CompacterTableau({e.Cours}, e.Sortie, kOption);
     }},
    {"delete some weeks", [](Essai& e) { return e.s.SupprimerTableau({e.Cours}, e.Semaines, false, {}, kOption); }},
    {"delete", [](Essai& e) { return e.s.SupprimerTableau({e.Cours}, kAnnee, false, {}, kOption); }},
};

std::vector<Essai> Essais(EcoleServie& ecole) {
  TBaseXiCX& base = ecole.Base;
  const auto dernier = [](const TXi& table) { return table.NumerosArticles().back(); };
  Essai essai{.s = Acceder<IServiceCours>(base),
              .Libre = base.Ressource.Creer(TypeGenreRessource::Professeur, [](auto& r) { r.Nom = "Remplaçant"; }),
              .Matiere = dernier(base.Matiere),
              .Site = dernier(base.Site),
              .Typologie = dernier(base.TypologieCours),
              .Ponderation = dernier(base.Ponderation),
              .Regroupement = base.RegroupementCours.Creer([](auto& r) { r.Nom = "Essai"; }),
              .Cursus = dernier(base.Cursus)};
  Reussir(Acceder<IServiceModeleCours>(base).Creer("Essai", essai.Modele));
  std::vector<Essai> essais;
  for (const Cardinal cours : ecole.CoursOrdinaires(kCoursEssayes)) {
    essai.Cours = cours;
    essai.Contenu = base.Cours.Get(cours);
    essai.Semaines = SemainesDeBord(essai.Contenu);
    essai.Presente = base.RelationCours.Get(*base.RelationCours.RelationsDuCours(cours).begin()).NumeroRessource;
    essais.push_back(essai);
  }
  return essais;
}

// Of one call, taken back afterwards, in the best of five rounds.
double DureeMoyenne(EcoleServie& ecole, std::vector<Essai>& essais, IResultat (*operation)(Essai&)) {
  const auto tous = [&] {
    for (Essai& essai : essais) {
      const auto transaction = ecole.Base.CreerTransaction(false);
      Reussir(operation(essai));
    }
  };
  double meilleure = 1e12;
  for (int tour = 0; tour < 5; ++tour) meilleure = std::min(meilleure, Microsecondes(tous));
  return meilleure / kCoursEssayes;
}

}  // namespace

bool MesurerOperationsSurUnCours(EcoleServie& grande, EcoleServie& petite) {
  std::vector<Essai> grands = Essais(grande), petits = Essais(petite);
  bool atteintes = true;
  for (const auto& [titre, operation] : kOperationsSurUnCours) {
    atteintes &= Juger(titre, DureeMoyenne(grande, grands, operation), DureeMoyenne(petite, petits, operation), 5);
  }
  return atteintes;
}
