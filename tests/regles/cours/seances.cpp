#include "regles/cours/seances.h"

#include <random>
#include <set>

#include "regles/cours/effectifs.h"
#include "regles/cours/programmes.h"
#include "regles/ressources/ressources.h"
#include "tests/regles/ecole.h"

using enum TypeGenreRessource;

namespace {

// One after the other: a session belongs to the series when the same people attend it.
struct SeancesUneAUne : Ecole {
  std::set<Cardinal> presents(Cardinal cours, Cardinal semaine, bool avecProfesseurs) {
    std::set<Cardinal> presents;
    for (const Cardinal numero : base.RelationCours.NumerosArticlesDeCoursNumero(cours)) {
      const TypeRelationCours& relation = base.RelationCours.Get(numero);
      if (!relation.DomaineRelation.Contient(semaine) || relation.Genre == Salle) continue;
      if (relation.Genre == Professeur && !avecProfesseurs) continue;
      if (relation.Genre != Groupe) presents.insert(relation.NumeroRessource);
      for (const Cardinal composante : TGroupe::ListeComposantesDeGroupeNumero(base, relation.NumeroRessource)) {
        presents.insert(composante);
      }
    }
    return presents;
  }
  std::vector<Seance> memeSerie(Cardinal cours, Cardinal semaine, TypeNumeroOrdreSeance serie) {
    const bool avecProfesseurs = serie != TNOS_FonctionDePublicMatiere;
    std::vector<Seance> seances;
    for (const Cardinal autre : base.Cours.NumerosArticles()) {
      const TypeCours& candidat = base.Cours.Get(autre);
      if (!candidat.EstPlace() || candidat.EstPere()) continue;
      if (serie != TNOS_FonctionDePublicEnseignant && candidat.NumeroMatiere != base.Cours.Get(cours).NumeroMatiere) {
        continue;
      }
      for (const Cardinal w : candidat.DomaineCours) {
        if (presents(autre, w, avecProfesseurs) == presents(cours, semaine, avecProfesseurs))
          seances.push_back({autre, w});
      }
    }
    return seances;
  }
  BilanSeances bilan(const std::vector<Seance>& seances, Cardinal cours, Cardinal semaine) {
    const auto moment = [&](Cardinal c, Cardinal w) {
      return std::tuple(w, base.Cours.Get(c).Place, base.Cours.Get(c).Ident);
    };
    BilanSeances bilan;
    for (const Seance& seance : seances) {
      const TDateTime date = DateSeanceCours(base, seance.Cours, seance.Semaine);
      const TDateTime jour = JourEntier(date);
      bilan.DateDebut = bilan.Nombre == 0 ? jour : std::min(bilan.DateDebut, jour);
      bilan.DateFin = bilan.Nombre == 0 ? jour : std::max(bilan.DateFin, jour);
      ++bilan.Nombre;
      if (moment(seance.Cours, seance.Semaine) <= moment(cours, semaine)) ++bilan.Rang;
    }
    return bilan;
  }
};

TEST_F(SeancesUneAUne, WeekSetsFindTheSameSeries) {
  const unsigned graine = std::random_device()();
  SCOPED_TRACE("seed " + std::to_string(graine));
  std::minstd_rand hasard(graine);
  const auto tirer = [&](std::size_t n) { return static_cast<Cardinal>(hasard() % n); };

  TCardinalDynArray gens = {professeur("M"), professeur("N"), classe("A"), classe("B"), salle("S")};
  gens.push_back(groupe("AB", {gens[2], gens[3]}));
  gens.push_back(groupe("B seule", {gens[3]}));
  const TCardinalDynArray matieres = {matiere("Maths"), matiere("Latin")};
  for (int i = 0; i < 60; ++i) {
    const Cardinal numero = cours(matieres[tirer(2)], tirer(10) == 0 ? 120 : tirer(100), {});
    modifie(base.Cours, numero,
            [&](auto& c) { c.ParenteCours = static_cast<TypeParenteCours>(tirer(8) == 0 ? 0 : 2); });
    for (Cardinal n = tirer(5); n > 0; --n) {
      const Cardinal debut = 1 + tirer(6);
      assiste(gens[tirer(gens.size())], numero, TypeDomaine::Intervalle(debut, debut + tirer(6)));
    }
  }

  for (const Cardinal numero : base.Cours.NumerosArticles()) {
    const Cardinal semaine = 1 + tirer(10);
    SCOPED_TRACE("course " + std::to_string(numero) + ", week " + std::to_string(semaine));
    EXPECT_EQ(TCours::GetListeSeancesDuMemeService(base, numero, semaine),
              memeSerie(numero, semaine, TNOS_FonctionDuService));
    if (!base.Cours.EstPlace(numero)) continue;
    for (const auto serie : {TNOS_FonctionDuService, TNOS_FonctionDePublicMatiere, TNOS_FonctionDePublicEnseignant}) {
      const BilanSeances attendu = bilan(memeSerie(numero, semaine, serie), numero, semaine);
      const BilanSeances obtenu = TCours::GetDatesEtNbrSeances(base, numero, semaine, serie);
      EXPECT_EQ(obtenu.Nombre, attendu.Nombre);
      EXPECT_EQ(obtenu.Rang, attendu.Rang);
      EXPECT_EQ(obtenu.DateDebut, attendu.DateDebut);
      EXPECT_EQ(obtenu.DateFin, attendu.DateFin);
    }
  }
}

TEST_F(Ecole, OnlyPublishedSessionsCount) {
  const Cardinal maths = matiere("Maths"), martin = professeur("Martin");
  const Cardinal lundi = cours(maths, 0, {martin}), mercredi = cours(maths, 2 * kParJour, {martin});
  const Cardinal nonPlace = cours(maths, 120, {martin});

  const BilanSeances bilan =
      TCours::GetDatesEtNbrSeances(base, mercredi, 3, TNOS_FonctionDuService, TypeDomaine::Intervalle(2, 4));
  EXPECT_EQ(bilan.Nombre, 6u);
  EXPECT_EQ(bilan.Rang, 4u);
  EXPECT_EQ(bilan.DateDebut, EncoderDate({2011, 9, 12}));
  EXPECT_EQ(bilan.DateFin, EncoderDate({2011, 9, 28}));
  EXPECT_EQ(TCours::GetDatesEtNbrSeances(base, lundi, 1, TNOS_Sans).Nombre, 0u);
  EXPECT_EQ(TCours::GetDatesEtNbrSeances(base, nonPlace, 1, TNOS_FonctionDuService).Nombre, 0u);
  EXPECT_EQ(DateSeanceCours(base, mercredi, 2), EncoderDate({2011, 9, 14}));
  EXPECT_EQ(DateSeanceCours(base, nonPlace, 1), EncoderDate({2011, 9, 10}) + 0.999);
}

// Martin teaches maths to A in two hours a week, to A and B together in a third one.
struct Programmes : Ecole {
  Cardinal programme(const std::string& nom, const TCardinalDynArray& ligne, Cardinal identRPR) {
    const Cardinal programme = base.Programme.CreerArticle({.Ident = ++ident, .Nom = nom, .NoRessource = martin});
    for (const Cardinal ressource : ligne) {
      base.RelationProgrammeRessource.CreerArticle({.Ident = ++ident,
                                                    .NumeroProgramme = programme,
                                                    .NumeroMatiere = maths,
                                                    .NumeroRessource = ressource,
                                                    .IdentRPR = identRPR});
    }
    return programme;
  }
  Cardinal contenu(Cardinal programme, const std::string& nom, Integer seances, Integer ordre) {
    return base.ProgrammeContenu.CreerArticle(
        {.Ident = ++ident, .NoProgramme = programme, .Nom = nom, .NbSeance = seances, .NoOrdre = ordre});
  }
  std::vector<std::array<Cardinal, 3>> Semaines(Cardinal cours, TypeDomaine domaine) {
    std::vector<std::array<Cardinal, 3>> semaines;
    for (const ProgrammeDeSeance& seance : ProgrammesDesSeances(base, cours, martin, domaine)) {
      semaines.push_back({seance.Semaine, seance.Programme, seance.Contenu});
    }
    return semaines;
  }

  const Cardinal maths = matiere("Maths"), martin = professeur("Martin"), classeA = classe("A"), classeB = classe("B");
  const Cardinal lundi = cours(maths, 0, {martin, classeA}), mardi = cours(maths, kParJour, {martin, classeA});
  const Cardinal ensemble = cours(maths, 2 * kParJour, {martin, classeA, classeB}, TypeDomaine::Intervalle(2, 3));
};

TEST_F(Programmes, EachSessionHasItsContent) {
  const Cardinal deA = programme("Suites", {martin, classeA}, 1),
                 deAB = programme("Rappels", {martin, classeA, classeB}, 2);
  const Cardinal fin = contenu(deA, "Limites", 1, 2), debut = contenu(deA, "Définitions", 2, 1);

  using Semaine = std::array<Cardinal, 3>;
  EXPECT_THAT(Semaines(lundi, TypeDomaine::Intervalle(1, 3)),
              ElementsAre(Semaine{1, deA, debut}, Semaine{2, deA, fin}, Semaine{3, deA, 0}));
  EXPECT_THAT(Semaines(mardi, TypeDomaine::Semaine(1)), ElementsAre(Semaine{1, deA, debut}));
  EXPECT_THAT(Semaines(ensemble, TypeDomaine::Complet()), ElementsAre(Semaine{2, deAB, 0}, Semaine{3, deAB, 0}));
  EXPECT_THAT(Semaines(lundi, TypeDomaine::Semaine(30)), IsEmpty());  // no session, though a line may be empty
}

TEST_F(Programmes, HeadcountsComeFromTheFullestWeek) {
  for (const auto& [classe, effectif] : {std::pair{classeA, 30}, {classeB, 25}}) {
    modifie(base.Ressource, classe, [&, n = effectif](auto& r) { r.EffectifCalcule = static_cast<Cardinal>(n); });
  }
  const Cardinal separes = cours(maths, 4, {martin, classeA});
  assiste(classeB, separes, TypeDomaine::Semaine(20));
  EXPECT_EQ(TexteEffectifCours(base, ensemble), "55");
  EXPECT_EQ(TexteEffectifCours(base, separes), "30");
  EXPECT_EQ(TexteEffectifCours(base, cours(maths, 6, {martin})), "-");
  modifie(base.Cours, ensemble, [](auto& c) { c.EffectifCours = 12; });
  EXPECT_EQ(TexteEffectifCours(base, ensemble), "12");
}

}  // namespace
