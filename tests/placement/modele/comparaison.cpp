/*
 * Compares the evaluator with a separate model on schools drawn at random. A Confrontation first
 * asks the model for a verdict on each place and week asked, then runs the evaluator and checks
 * its tables, the detail of a single place, and the best place found. The helper functions here
 * derive the expected levels, weeks and ranking from the verdicts alone. The seed fixes the
 * school, and the trace names seed, course and weeks so that a failure can be run again.
 */
#include <fmt/ranges.h>

#include "ecole_au_hasard.h"
#include "placement/evaluation/evaluateur.h"
#include "placement/evaluer_cours.h"

// A long run: MODELE_ECOLES=5000, with --gtest_random_seed as the first seed.

namespace {

using Verdicts = std::vector<std::map<Cardinal, Verdict>>;  // by place and week

// Maux is keyed by rank and symptom; only ranks in `rangs` count. Rank 0 is the course itself, the
// others are its participants.
TypeSymptomes SymptomesSelon(const Verdict& verdict, const std::set<Cardinal>& rangs) {
  TypeSymptomes symptomes;
  for (const auto& [mal, genants] : verdict.Maux) {
    if (rangs.contains(mal.first)) symptomes.Ajouter(TypeSymptome(mal.second));
  }
  return symptomes;
}

// Grades a week by its worst obstacle: 0 is free, 1 tolerated, 2 any other obstacle, 3 a holiday,
// 4 what cannot be moved. A holiday on a week closed to the course gives 3. Wishes are skipped and
// leave the week free.
int NiveauSelon(const Verdict& verdict) {
  int niveau = 0;
  for (const auto& [qui, genants] : verdict.Maux) {
    const auto parmi = [mal = qui.second](std::set<int> maux) { return maux.contains(mal); };
    const bool tolere = parmi({CoursIndisponible, Incompatible, MatiereParJour, MatiereParSemaine, RessourceParJour,
                               RessourceParSemaine, JoursParAn, JoursParSemaine, DemiJoursParSemaine, Recreation});
    if (parmi({VoeuDuCours, VoeuDeRessource})) continue;
    niveau = std::max(niveau, parmi({Verrouille, Protege, Sature}) ? 4 : parmi({Ferie}) ? 3 : tolere ? 1 : 2);
  }
  return niveau;
}

struct Confrontation {
  // The members initialised at the end of the struct are ready before this body, so the model can
  // be asked at once. Each verdict is computed a single time and shared by all the comparisons.
  Confrontation(const TBaseXiCX& laBase, const Question& question) : base(laBase), q(question) {
    for (Cardinal place = 0; place < verdicts.size(); ++place) {
      for (const Cardinal semaine : q.Semaines) verdicts[place][semaine] = modele.Juger(int(place), int(semaine));
    }
  }

  TypePonderationsCalculateur Ponderations() const {
    return {.Regroupement = q.Regroupement,
            .TrouProf = q.TrouProf,
            .TrouClasse = q.TrouClasse,
            .DemiHeureStupide = q.DemiHeure,
            .VoeuRessource = q.VoeuRessource,
            .VoeuCours = q.VoeuCours,
            .RegroupementMatiere = q.Repulsion};
  }
  // The evaluator writes into the valeurs and diagnostics members, which the comparisons read
  // afterwards. AvecFeries asks for holidays to count, so it is the opposite of
  // PlacementSurJourFerie.
  OptionsEvaluation Options() {
    return {.ValPlaces = &valeurs,
            .Diagnostics = &diagnostics,
            .PlacementSurJourFerie = !q.AvecFeries,
            .Duree = Cardinal(q.Duree),
            .Ponderations = Ponderations(),
            .EstProtege = Modele::EstAUnAutre};
  }

  // Under each relation stand the symptoms of its resource and of the group of its room.
  std::map<std::pair<Cardinal, Cardinal>, std::set<Cardinal>> Lignes() const {
    std::map<std::pair<Cardinal, Cardinal>, std::set<Cardinal>> lignes;
    for (const Modele::Participant& p : modele.Participants()) {
      for (const Cardinal relation : p.Relations) {
        // For a father the relation is replaced by 0, so that all relations of a resource fall on
        // one line. The set gathers the ranks whose symptoms are expected there.
        lignes[{base.RelationCours.Get(relation).NumeroRessource, cours.EstPere() ? 0 : relation}].insert(p.Rang);
      }
    }
    return lignes;
  }

  void ComparerLesTables() {
    OptionsEvaluation options = Options();
    options.AvecDomaineResidu = true;
    EvaluerCours(base, q.Cours, q.Semaines, options);
    const auto lignes = Lignes();
    for (Cardinal place = 0; place < verdicts.size(); ++place) {
      TypeDomaine impossible;
      for (const auto& [semaine, verdict] : verdicts[place]) {
        const TypeDomaine une = TypeDomaine::Semaine(semaine);
        // The week is captured under a new name because it comes from a structured binding.
        const auto ou = [&, s = semaine] { return fmt::format("place {}, week {}", place, s); };
        ASSERT_EQ(diagnostics.DiagnosticsCoursParDomaine(place, une), SymptomesSelon(verdict, {0})) << ou();
        for (const auto& [qui, rangs] : lignes) {
          const TypeSymptomes dits = diagnostics.DiagnosticsRessourceParDomaine(place, une, {qui.first, qui.second});
          ASSERT_EQ(dits, SymptomesSelon(verdict, rangs)) << ou() << ", resource " << qui.first;
        }
        ASSERT_EQ(valeurs.GetValeurs(place)[semaine], verdict.Valeur) << ou();
        // A week with only wishes has level 0 and is not impossible.
        if (NiveauSelon(verdict) > 0) impossible |= une;
      }
      ASSERT_EQ(valeurs.DomaineImpossible(place), impossible & cours.DomainePotentiel) << place;
      // Weeks outside the question must carry no diagnostic at all.
      ASSERT_TRUE(diagnostics.DiagnosticsCumulSurDomainePlaceParDomaine(place, ~q.Semaines).EstVide()) << place;
    }
  }

  // Finds the model's rank for a resource of the evaluator. The number alone may fit several
  // participants, so the relation must match too. No resource, or no match, gives 0, the rank of
  // the course.
  Cardinal RangDe(const TRessourceEvaluee* ressource) const {
    for (const Modele::Participant& p : modele.Participants()) {
      if (!ressource || p.Numero != ressource->Numero) continue;
      if (std::ranges::count(p.Relations, ressource->RelationsAssociees.front().Relation)) return p.Rang;
    }
    return 0;
  }

  // `seule`: no other start is evaluated. Courses of the days beside it then repel no more.
  void ComparerLeDetail(Cardinal place, bool seule) const {
    TContexteMaster master(base, q.Semaines, Modele::EstAUnAutre);
    master.ActiverValeursPlaces(Ponderations());
    if (cours.NumeroCoursCopie) master.Deposer({cours.NumeroCoursCopie}, q.Semaines);
    if (seule) master.SetGrillePlaceUnique(place);
    const TypeCoordGrille coord = master.PlaceEnCoord(place);
    // Leaving out the holiday constraint here matches PlacementSurJourFerie in Options, so both
    // sides judge holidays alike.
    const auto exclues = q.AvecFeries ? TypeContraintes() : TypeContraintes{TypeContrainte::JourFerie};
    const TEvaluation evaluation = TEvaluateurCours::CreateComplet(exclues).CreerEvaluation(
        CoursDeLaBase(base, q.Cours), master, Cardinal(q.Duree));
    TDiagnosticPlace diagnostic(q.Semaines);
    evaluation.GetDiagnosticPlace(coord, diagnostic);
    TValeurPlaceCours valeur(Ponderations());
    evaluation.GetValeurPlace(coord, valeur);

    for (const auto& [semaine, attendu] : verdicts[place]) {
      Verdict dit;
      for (const TypeElementDiagnostic& e : diagnostic.TousElements(TypeDomaine::Semaine(semaine))) {
        // Taking the reference creates the entry even when nobody is in the way, so a symptom
        // without blockers is still compared.
        auto& genants = dit.Maux[{RangDe(e.Ressource), e.Symptome}];
        for (const auto& genant : e.Genants) {
          // An element may cover more weeks than one of its blockers does, so each blocker is
          // tested by its own weeks.
          if (genant.Domaine.Contient(semaine)) genants.insert(genant.Numero);
        }
      }
      for (const auto& genant : evaluation.GetGenantsDirects(coord)) {
        if (genant.Domaine.Contient(semaine)) dit.Directs.insert(genant.Numero);
      }
      ASSERT_EQ(dit.Maux, attendu.Maux) << "place " << place << ", week " << semaine;
      ASSERT_EQ(dit.Directs, attendu.Directs) << "place " << place << ", week " << semaine;
      if (!seule)
        ASSERT_EQ(valeur.EstimerAncienneValeur()[semaine], attendu.Valeur) << "place " << place << ", week " << semaine;
    }
  }

  // Tells whether the yearly limit of days holds for each teacher once `semaines` are added at
  // this place. A limit of 0 means none.
  bool TientDansLAnnee(Cardinal place, TypeDomaine semaines) const {
    return std::ranges::all_of(modele.Participants(), [&](const Modele::Participant& p) {
      const TypeRessource& r = base.Ressource.Get(p.Numero);
      if (r.Genre != TypeGenreRessource::Professeur || r.JoursParAnMaximum == 0) return true;
      auto jours = modele.JoursDePresence(p);
      const auto avant = std::ssize(jours);
      // Days are kept in a set, so a session on a day where the teacher already comes adds
      // nothing.
      for (const Cardinal semaine : semaines& p.Presence) jours.emplace(semaine, place / parJour);
      // A teacher already past the limit is accepted as long as no day is added: with a limit of 5
      // and 7 days present, 7 passes and 8 does not.
      return std::ssize(jours) <= std::max<std::ptrdiff_t>(avant, r.JoursParAnMaximum);
    });
  }

  TypeDomaine MeilleuresSemaines(Cardinal place, Cardinal seances) const {
    std::set<std::tuple<int, int, Cardinal>> ordre;
    for (const auto& [semaine, verdict] : verdicts[place]) {
      // Sorted by level, then for a mobile course by falling value, which the minus sign brings to
      // the front, then by week.
      ordre.emplace(NiveauSelon(verdict), cours.CoursMobile ? -verdict.Valeur : 0, semaine);
    }
    TypeDomaine prises;
    for (const auto& [niveau, valeur, semaine] : ordre) {
      // Weeks of one level only are mixed: the first worse week ends the choice, and level 4 is
      // never taken.
      if (niveau == 4 || niveau != std::get<0>(*ordre.begin())) break;
      // Zero sessions left stands for the full number of the course.
      if (cours.CoursMobile && prises.NombreSemaines() == (seances ? seances : cours.NombreSemaines)) break;
      // A week that would break a yearly limit is passed over, but later ones are still tried,
      // since they may fall on days already counted.
      if (TientDansLAnnee(place, prises | TypeDomaine::Semaine(semaine))) prises.InclureSemaine(semaine);
    }
    return prises;
  }

  // Of a course that is no father, within its potential weeks.
  void ComparerLaMeilleurePlace() {
    OptionsEvaluation options = Options();
    options.ChercherMeilleurePlace = true;
    const TypeResultatEvaluation resultat = EvaluerCours(base, q.Cours, q.Semaines, options);

    // Sessions already placed outside the weeks asked stay there: with 10 sessions and 3 of them
    // outside, 7 remain to be placed.
    const Cardinal seances =
        cours.NombreSemaines - (cours.EstPlace() ? (cours.DomaineCours - q.Semaines).NombreSemaines() : 0);
    const int duree = q.Duree ? q.Duree : int(cours.Duree), midi = int(base.DemiPension->PlaceDemiJournee);
    // The ranking compares, in this order, freedom from obstacles, number of weeks, total value,
    // the current place and the smaller distance. The starting distance of a whole day lies below
    // that of any real start.
    std::tuple<bool, Cardinal, int, bool, int> record{false, 0, 0, false, -int(parJour)};
    PlaceEtDomaine meilleure{Cardinal(verdicts.size()), {}};
    for (Cardinal place = 0; place < verdicts.size(); ++place) {
      const int heure = int(place % parJour);
      // The course must end within its day.
      if (heure + duree > int(parJour)) continue;
      const TypeDomaine semaines = MeilleuresSemaines(place, seances);
      ASSERT_EQ(valeurs.MeilleurDomaine(place), semaines) << place;
      // Stays true for a place without weeks, which then ranks above a place whose weeks meet
      // obstacles. PlaceTrouvee therefore also asks for weeks below.
      bool bonne = true;
      int total = 0;
      for (const Cardinal semaine : semaines) {
        bonne = bonne && NiveauSelon(verdicts[place].at(semaine)) == 0;
        total += verdicts[place].at(semaine).Valeur;
      }
      // Near the middle of the day, the closer end of the course counts: with the middle at 10 and
      // two places, a start at 8 ends there and has distance 0. Otherwise earlier hours win.
      const int distance = base.DemiPension->RegroupementAutourDP
                               ? std::min(std::abs(midi - heure), std::abs(midi - heure - duree))
                               : heure;
      const std::tuple note{bonne, semaines.NombreSemaines(), total, place == cours.Place, -distance};
      // Equal notes keep the earlier place.
      if (note <= record) continue;
      record = note;
      // When obstacles remain, the weeks are still reported but the place becomes the number past
      // the last one.
      meilleure = {bonne ? place : Cardinal(verdicts.size()), semaines};
    }
    EXPECT_EQ(resultat.MeilleurePlace, meilleure.Place);
    EXPECT_EQ(resultat.MeilleurDomaine, meilleure.Domaine);
    EXPECT_EQ(resultat.PlaceTrouvee, std::get<0>(record) && !meilleure.Domaine.EstVide());
    EXPECT_EQ(resultat.DomaineComplet, resultat.PlaceTrouvee && meilleure.Domaine.NombreSemaines() == seances);
  }

  // The order of these members matters: base and q come first because the course, the model and
  // the tables are built from them. The base is held by reference and must outlive the comparison.
  const TBaseXiCX& base;
  const Question q;
  const TypeCours& cours = base.Cours.Get(q.Cours);
  const Cardinal parJour = base.ParametresTemps->PlacesParJour;
  const Modele modele{base, q};
  Verdicts verdicts{base.ParametresTemps->PlacesParSemaine};
  TValPlaces valeurs{base};
  TDiagnostics diagnostics{base};
};

}  // namespace

TEST(Modele, LEvaluationDitCeQueDitLeModele) {
  const char* demandees = std::getenv("MODELE_ECOLES");
  const unsigned premiere = unsigned(GTEST_FLAG_GET(random_seed));
  std::set<int> vus;
  // Twelve schools by default, in a row from the first seed; the run stops at the first failure so
  // that its trace stands alone.
  for (unsigned graine = premiere; graine < premiere + (demandees ? std::stoul(demandees) : 12) && !HasFailure();
       ++graine) {
    EcoleAuHasard ecole(graine);
    for (Cardinal essai = 0; essai < 4 && !HasFailure(); ++essai) {
      Question q = ecole.UneQuestion();
      const TypeCours& cours = ecole.base.Cours.Get(q.Cours);
      // Every second question also tests the search, provided the course is no father and has a
      // potential week among those asked. The weeks are then narrowed to meet what
      // ComparerLaMeilleurePlace expects.
      const bool recherche = essai % 2 && !cours.EstPere() && !(q.Semaines & cours.DomainePotentiel).EstVide();
      if (recherche) q.Semaines &= cours.DomainePotentiel;
      SCOPED_TRACE(fmt::format("seed {}, course {}, weeks {}", graine, q.Cours, q.Semaines.EnChaine()));

      Confrontation confrontation(ecole.base, q);
      confrontation.ComparerLesTables();
      if (recherche && !HasFailure()) confrontation.ComparerLaMeilleurePlace();
      for (Cardinal place = 0; place < confrontation.verdicts.size() && !HasFailure(); ++place) {
        // The detail is compared only at places drawn by chance, sometimes with the single start
        // and sometimes with the whole grid.
        if (ecole.chance(6)) confrontation.ComparerLeDetail(place, ecole.chance(2));
        for (const auto& [semaine, verdict] : confrontation.verdicts[place]) {
          for (const auto& [mal, genants] : verdict.Maux) vus.insert(mal.second);
        }
      }
    }
  }
  // Guards against a run that proves little: each of these symptoms must have come up at least
  // once over all schools, and no other may appear. The set is sorted, so the order is fixed.
  EXPECT_THAT(vus, ElementsAre(1, 2, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 24, 25, 26, 27));
}
