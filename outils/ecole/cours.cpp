// The timetable, free of conflicts without any search: where everybody is follows from the numbers of the period, of
// the slot and of the audience within the slot.
#include "domaine/cours.h"
#include "chantier.h"
#include "domaine/memocours.h"
#include "domaine/parametrestemps.h"
#include "domaine/ponderation.h"
#include "domaine/relationcours.h"
#include "domaine/relationparentecours.h"
#include "domaine/site.h"
#include "domaine/typologiecours.h"

namespace {

constexpr Cardinal kPeriodesParSemestre = kPeriodes / 2;

struct Public {
  Cardinal Numero, Effectif;
  TypeGenreRessource Genre;
};

// One course of the weekly grid in one period.
struct Seance {
  Public Suivi;
  Cardinal Professeur, Matiere, Salle;
  GenreSalle GenreDeSalle;
};

class EmploiDuTemps {
 public:
  explicit EmploiDuTemps(Chantier& c) : FChantier(c), FBase(c.Base) {
    TXiTypologieCours& typologies = FBase.TypologieCours;
    const auto deNom = [&](const char* nom) { return typologies.NumeroArticleDeNom(nom); };
    Chantier::Modifier(typologies, deNom("Cours"), [](TypeTypologieCours& t) { t.Nom = "CM"; });
    FTypologies = {deNom("CM"), deNom("TP"), deNom("TD")};
    FExamen = typologies.CreerCS(
        {.Couleur = CouleurDeRang(1), .Nom = "Examen", .Duree = kDureeCreneau, .AppelObligatoire = aotcOui});
  }

  // A course and its twin of the second semester are the sons of one father, or stand alone.
  void Remplir() {
    for (Cardinal periode = 0; periode < kPeriodesParSemestre; ++periode) {
      for (Cardinal creneau = 0; creneau < kCreneaux; ++creneau) {
        const std::vector<Seance> seances = Seances(periode, creneau);
        const std::vector<Seance> jumelles = Seances(periode + kPeriodesParSemestre, creneau);
        for (std::size_t i = 0; i < seances.size(); ++i) {
          const bool avecPere = ++FPaires % FChantier.Tailles.UnPereSur == 0;
          const Cardinal un = Creer(seances[i], periode, creneau, avecPere);
          const Cardinal deux = Creer(jumelles[i], periode + kPeriodesParSemestre, creneau, avecPere);
          if (avecPere) CreerPere(un, deux);
        }
      }
    }
    CreerNonPlaces();
  }

 private:
  // Who has a course then: a third of the classes, as a whole or as all their TDs, and some options of the others.
  std::vector<Public> Publics(Cardinal periode, Cardinal creneau) const {
    std::vector<Public> publics;
    const auto ajouter = [&](Cardinal numero, std::size_t effectif, TypeGenreRessource genre) {
      publics.push_back({numero, static_cast<Cardinal>(effectif), genre});
    };
    const std::vector<Chantier::Classe>& classes = FChantier.Classes;
    for (Cardinal k = (2 * (creneau + periode)) % 3; k < classes.size(); k += 3) {
      const std::size_t effectif = classes[k].Eleves.size();
      if (((k + creneau + periode) / 3 + periode / kPeriodesParSemestre) % 2 == 0) {
        ajouter(classes[k].Numero, effectif, TypeGenreRessource::Classe);
      } else {
        for (const Cardinal td : classes[k].TD) ajouter(td, effectif / classes[k].TD.size(), TypeGenreRessource::TD);
      }
    }
    for (Cardinal k = 0; k < classes.size(); ++k) {
      const Cardinal choisi = (k + periode % kPeriodesParSemestre) % (kCreneaux / 3);
      if ((k + creneau + periode) % 3 != 1 || creneau / 3 != choisi) continue;
      for (const Cardinal option : classes[k].Options) {
        ajouter(option, classes[k].Eleves.size() * 2 / 5, TypeGenreRessource::Option);
      }
    }
    return publics;
  }

  std::vector<Seance> Seances(Cardinal periode, Cardinal creneau) const {
    const TaillesEcole& tailles = FChantier.Tailles;
    std::vector<Seance> seances;
    std::array<Cardinal, 3> prises = {};  // rooms of each kind
    for (const Public& suivi : Publics(periode, creneau)) {
      const auto j = static_cast<Cardinal>(seances.size());
      const Cardinal d = (j + creneau) % tailles.Departements;
      const Cardinal p = (j / tailles.Departements + 7 * creneau) % tailles.ProfesseursParDepartement;
      const bool entiere = suivi.Genre == TypeGenreRessource::Classe;
      const GenreSalle genre = entiere ? Amphi : d == 0 ? SalleInformatique : SalleOrdinaire;
      const std::vector<Cardinal>& salles = FChantier.Salles[genre];
      const std::vector<Cardinal>& matieres = FChantier.Departements[d].Matieres;
      const Cardinal salle = prises[genre]++ + 13 * creneau + periode / kPeriodesParSemestre;
      seances.push_back({suivi, FChantier.Departements[d].Professeurs[p],
                         matieres[(p + (entiere ? 0 : tailles.ProfesseursParDepartement)) % matieres.size()],
                         salles[salle % salles.size()], genre});
    }
    return seances;
  }

  Cardinal Creer(const Seance& seance, Cardinal periode, Cardinal creneau, bool fils) {
    const Cardinal jour = creneau / kPlacesDesCreneaux.size();
    const Cardinal premiere = periode * kSemainesParPeriode + 1;
    TypeCours cours = Nouveau(seance);
    cours.ParenteCours = fils ? TypeParenteCours::CoursFils : TypeParenteCours::CoursSimple;
    cours.Etat = TypeEtatCours::Pose;
    cours.DomainePotentiel = cours.DomaineCours =
        TypeDomaine::Intervalle(premiere, premiere + kSemainesParPeriode - 1) & FChantier.SemainesOuvrees[jour];
    cours.NombreSemaines = cours.DomaineCours.NombreSemaines();
    cours.Place = jour * FBase.ParametresTemps->PlacesParJour + kPlacesDesCreneaux[creneau % kPlacesDesCreneaux.size()];
    if (periode + 1 == kPeriodes && jour + 1 == kJours && seance.GenreDeSalle == Amphi) {
      cours.NumeroTypologie = FExamen;
      cours.AppelOblig = true;
    }
    const Cardinal numero = FBase.Cours.CreerCS(cours);
    Relier(numero, seance, cours.DomaineCours);
    FChantier.Cours.push_back(numero);
    return numero;
  }

  TypeCours Nouveau(const Seance& seance) const {
    TypeCours cours;
    FBase.Cours.InitialiserArticle(cours);
    cours.NumeroMatiere = seance.Matiere;
    cours.NumeroTypologie = FTypologies[seance.GenreDeSalle];
    cours.Duree = kDureeCreneau;
    cours.EffectifCours = seance.Suivi.Effectif;
    cours.RespecterPauses = true;
    cours.DateModif = FChantier.Plan.PremiereDate;
    return cours;
  }

  void Relier(Cardinal cours, const Seance& seance, TypeDomaine domaine) {
    const auto relier = [&](Cardinal ressource, TypeGenreRessource genre) {
      FBase.RelationCours.CreerCS(
          {.NumeroRessource = ressource, .NumeroCours = cours, .Genre = genre, .DomaineRelation = domaine});
    };
    relier(seance.Professeur, TypeGenreRessource::Professeur);
    relier(seance.Suivi.Numero, seance.Suivi.Genre);
    relier(seance.Salle, TypeGenreRessource::Salle);
  }

  // It has what its sons have, and no place of its own.
  void CreerPere(Cardinal un, Cardinal deux) {
    const TypeCours& second = FBase.Cours.Get(deux);
    TypeCours pere = FBase.Cours.Get(un);
    pere.ParenteCours = TypeParenteCours::CoursPere;
    pere.Place = FBase.ParametresTemps->NONPLACE;
    pere.DomainePotentiel = pere.DomaineCours |= second.DomaineCours;
    pere.NombreSemaines += second.NombreSemaines;
    pere.AppelOblig = pere.AppelOblig || second.AppelOblig;
    const Cardinal numero = FBase.Cours.CreerCS(pere);
    for (const Cardinal fils : {un, deux}) {
      FBase.RelationParenteCours.CreerCS({.NumeroCoursPere = numero, .NumeroCoursFils = fils});
      for (const Cardinal relation : FBase.RelationCours.NumerosArticlesDeCoursNumero(fils)) {
        Ajouter(numero, FBase.RelationCours.Get(relation));
      }
    }
  }
  void Ajouter(Cardinal cours, TypeRelationCours relation) {
    TXiRelationCours& relations = FBase.RelationCours;
    for (const Cardinal presente : relations.NumerosArticlesDeCoursEtRessource(cours, relation.NumeroRessource)) {
      return Chantier::Modifier(relations, presente,
                                [&](TypeRelationCours& r) { r.DomaineRelation |= relation.DomaineRelation; });
    }
    relation.NumeroCours = cours;
    relations.CreerCS(relation);
  }

  // Some that nobody has placed yet.
  void CreerNonPlaces() {
    for (Cardinal i = 0; i < 6; ++i) {
      Seance seance = Seances(i % kPeriodes, i).front();
      TypeCours cours = Nouveau(seance);
      cours.DomainePotentiel = TypeDomaine::Intervalle(1, kPeriodes * kSemainesParPeriode);
      cours.NombreSemaines = 2;
      Relier(FBase.Cours.CreerCS(cours), seance, cours.DomainePotentiel);
    }
  }

  Chantier& FChantier;
  TBaseXiCX& FBase;
  std::array<Cardinal, 3> FTypologies;  // by kind of room
  Cardinal FExamen;
  Cardinal FPaires = 0;
};

// What is out of the ordinary in a few courses.
void Particulariser(Chantier& c) {
  TXiCours& cours = c.Base.Cours;
  constexpr const char* kMemos[] = {"Apporter une calculatrice.", "Séance enregistrée.", "Intervenant extérieur.",
                                    "Rendu du projet en début de séance.", "Prévoir un ordinateur portable."};
  for (Cardinal i = 0; i < c.Cours.size() / 56; ++i) {
    const Cardinal memo = c.Base.MemoCours.CreerCS({.Texte = kMemos[i % std::size(kMemos)]});
    Chantier::Modifier(cours, c.Cours[i * 53], [&](TypeCours& v) { v.NumeroMemo = memo; });
  }
  Chantier::Modifier(cours, c.Cours[1],
                     [&](TypeCours& v) { v.NumeroPonderation = c.Base.Ponderation.NumeroArticleDeValeur(54000); });
  Chantier::Modifier(cours, c.Cours[2], [&](TypeCours& v) { v.NumeroSite = c.Base.Site.NumerosArticles().back(); });
}

}  // namespace

void RemplirCours(Chantier& c) {
  EmploiDuTemps(c).Remplir();
  Particulariser(c);
}
