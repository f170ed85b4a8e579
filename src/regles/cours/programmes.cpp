/*
 * Finds the programme that a teacher's session follows and the content due in it. A programme
 * consists of lines, each a set of resources, and fits a week when the public and teachers present
 * are exactly those of one line. ProgrammesParSemaine shares out the weeks of a course among the
 * teacher's programmes; SeancesDuProfesseur then counts his earlier sessions in the subject with
 * the same public, and that rank selects the content. Other queries go from a subject and a public
 * to the programmes. Several comparisons rely on lists sorted in ascending order.
 */
#include "regles/cours/programmes.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cursus/programme.h"
#include "domaine/cursus/programme_contenu.h"
#include "domaine/cursus/relation_programme_ressource.h"
#include "regles/cours/assistance.h"
#include "regles/cours/cours.h"
#include "regles/cours/seances.h"
#include "regles/cursus/contenus.h"
#include "regles/numeros.h"

namespace {

// The resources of each line, ascending.
std::vector<TCardinalDynArray> LignesDuProgramme(const TBaseXiCX& base, Cardinal programme, Cardinal matiere) {
  std::vector<TCardinalDynArray> lignes;
  Cardinal identRPR = 0;
  for (const Cardinal numero :
       base.RelationProgrammeRessource.FIndexParProgrammeRessourceEtMatiere.Egaux(programme, matiere)) {
    const TypeRelationProgrammeRessource& relation = base.RelationProgrammeRessource.Get(numero);
    if (lignes.empty() || relation.IdentRPR != identRPR) lignes.emplace_back();
    identRPR = relation.IdentRPR;
    lignes.back().push_back(relation.NumeroRessource);
  }
  return lignes;
}

// The weeks in which a session has exactly the public and the teachers of a line of the programme.
TypeDomaine SemainesDuProgramme(const TBaseXiCX& base, Cardinal programme, Cardinal matiere,
                                const Assistance& assistance) {
  TypeDomaine semaines;
  for (const TCardinalDynArray& ligne : LignesDuProgramme(base, programme, matiere))
    semaines |= assistance.SemainesDe(ligne);
  return semaines;
}

// The sessions that a teacher gives in a subject, to count those before another one.
class SeancesDuProfesseur {
 public:
  SeancesDuProfesseur(const TBaseXiCX& base, Cardinal professeur, Cardinal matiere) {
    for (const Visite& visite : CoursDeRessource(base, professeur, {})) {
      const TypeCours& cours = base.Cours.Get(visite.Cours);
      // Only sessions that really take place count, and a father has none of his own.
      if (cours.NumeroMatiere != matiere || !cours.EstPlace() || cours.EstPere()) continue;
      // The weeks are those in which the teacher is linked to the course and it takes place. The
      // attendance leaves teachers out, so that courses are compared by public alone; keeping it
      // here saves working it out again for each call to NombreAvant.
      FCours.push_back({cours.Place, visite.Domaine & cours.DomaineCours, {base, visite.Cours, kPublics}});
    }
  }

  // Before that place of the week, for the same public.
  Cardinal NombreAvant(Cardinal semaine, Cardinal place, const TCardinalDynArray& presents) const {
    // Week 1 has none before it, and an interval from 1 to 0 is avoided.
    const TypeDomaine precedentes = semaine > 1 ? TypeDomaine::Intervalle(1, semaine - 1) : TypeDomaine();
    Cardinal nombre = 0;
    for (const auto& cours : FCours) {
      const TypeDomaine semaines = cours.Semaines & cours.Public.SemainesDe(presents);
      // All earlier weeks count, whatever the place; in the week itself, only a course at a lower
      // place. For week 4 at place 10, a matching course at place 6 in weeks 1 to 6 adds 3 and 1.
      // The session asked about has that very place, so it does not count itself.
      nombre += (semaines & precedentes).NombreSemaines() + (cours.Place < place && semaines.Contient(semaine) ? 1 : 0);
    }
    return nombre;
  }

 private:
  struct CoursDonne {
    Cardinal Place;
    TypeDomaine Semaines;
    Assistance Public;
  };
  std::vector<CoursDonne> FCours;
};

// By week. Of several that fit, the one with the lowest number.
std::vector<ProgrammeDeSeance> ProgrammesParSemaine(const TBaseXiCX& base, Cardinal cours, Cardinal professeur,
                                                    TypeDomaine reste) {
  std::vector<ProgrammeDeSeance> programmes;
  const TCardinalDynArray duProfesseur = ParcourirProgrammesDeRessource(base, professeur);
  // Without a programme there is no need to work out the attendance.
  if (duProfesseur.empty()) return programmes;
  const Cardinal matiere = base.Cours.Get(cours).NumeroMatiere;
  // Teachers are included here, since the lines of a programme hold them beside the public.
  const Assistance assistance(base, cours, kPublics | TypeListeGenreRessource{TypeGenreRessource::Professeur});
  for (const Cardinal programme : duProfesseur) {
    const TypeDomaine semaines = reste & SemainesDuProgramme(base, programme, matiere, assistance);
    for (const Cardinal semaine : semaines) programmes.push_back({semaine, programme});
    // A week goes to the first programme that fits, and the ascending order makes that the lowest
    // number. With weeks 1 to 4 left, programme 3 fitting 1 to 2 and programme 7 fitting 2 to 4,
    // week 2 goes to 3 and 7 gets 3 and 4.
    reste -= semaines;
  }
  // The entries were added programme by programme. No week occurs twice, so the order by week is
  // complete.
  std::ranges::sort(programmes, {}, &ProgrammeDeSeance::Semaine);
  return programmes;
}

}  // namespace

Cardinal NumeroRessourceDuProgramme(const TBaseXiCX& base, Cardinal numero) {
  const TypeProgramme* programme = base.Programme.TryGet(numero);
  // 0 stands for a programme that does not exist.
  return programme ? programme->NoRessource : 0;
}

TCardinalDynArray ParcourirProgrammesDeRessource(const TBaseXiCX& base, Cardinal ressource) {
  // The ascending order is needed by ProgrammesParSemaine, where the first programme that fits
  // wins.
  return TriesSansDoublon(base.Programme.NumerosArticlesDeRessourceNumero(ressource));
}

TCardinalDynArray ParcourirProgrammesDeMatiereEtPublic(const TBaseXiCX& base, Cardinal matiere,
                                                       const TCardinalDynArray& publics,
                                                       const TCardinalDynArray& professeurs) {
  TCardinalDynArray voulue = publics;
  Prolonger(voulue, professeurs);
  // Lines are compared as whole lists, so the wanted one must be ascending and without repeats
  // like them. Publics 8 and 3 with teacher 5 become 3, 5, 8, which a line of 3 and 5 does not
  // match.
  voulue = TriesSansDoublon(std::move(voulue));
  TCardinalDynArray programmes = base.RelationProgrammeRessource.FIndexParMatiere.Extraire(
      &TypeRelationProgrammeRessource::NumeroProgramme, matiere);
  return Retenus(TriesSansDoublon(std::move(programmes)), [&](Cardinal programme) {
    // One equal line is enough, whatever the other lines of the programme hold.
    return std::ranges::count(LignesDuProgramme(base, programme, matiere), voulue) != 0;
  });
}

Cardinal ProgrammesDeMatiereEtPublic(const TBaseXiCX& base, Cardinal ressource, const TCardinalDynArray& professeurs,
                                     Cardinal matiere, const TCardinalDynArray& publics) {
  for (const Cardinal programme : ParcourirProgrammesDeMatiereEtPublic(base, matiere, publics, professeurs)) {
    // The candidates come in ascending order, so of several the lowest number is returned.
    if (NumeroRessourceDuProgramme(base, programme) == ressource) return programme;
  }
  return 0;
}

std::vector<ProgrammeDeSeance> ProgrammesDesSeances(const TBaseXiCX& base, Cardinal cours, Cardinal professeur,
                                                    TypeDomaine domaine) {
  if (!base.Cours.EstPlace(cours)) return {};
  const TypeCours& article = base.Cours.Get(cours);
  std::vector<ProgrammeDeSeance> programmes =
      ProgrammesParSemaine(base, cours, professeur, domaine & article.DomaineCours);
  if (programmes.empty()) return programmes;

  const SeancesDuProfesseur seances(base, professeur, article.NumeroMatiere);
  for (ProgrammeDeSeance& seance : programmes) {
    // The public is read again for each week, as it may change from one to the next and the rank
    // depends on it.
    const TCardinalDynArray presents = TCours::ListePublic(base, cours, TypeDomaine::Semaine(seance.Semaine));
    // Ranks start at 1: with no earlier session, the first content is asked for.
    const Cardinal rang = seances.NombreAvant(seance.Semaine, article.Place, presents) + 1;
    seance.Contenu = ProgrammeContenuDeSeance(base, static_cast<Integer>(rang), seance.Programme);
  }
  return programmes;
}

Cardinal NumeroProgrammeDeSeance(const TBaseXiCX& base, Cardinal cours, Cardinal semaine, Cardinal professeur,
                                 bool toutEtat) {
  // With `toutEtat` the course need only exist. In both cases the week is not checked against the
  // course's DomaineCours.
  if (!(toutEtat ? base.Cours.Existe(cours) : base.Cours.EstPlace(cours))) return 0;
  const auto programmes = ProgrammesParSemaine(base, cours, professeur, TypeDomaine::Semaine(semaine));
  // A single week was asked for, so there is at most one entry.
  return programmes.empty() ? 0 : programmes.front().Programme;
}

Cardinal NumeroSeanceDansProgramme(const TBaseXiCX& base, Cardinal cours, Cardinal semaine, Cardinal professeur) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return 0;
  const TCardinalDynArray presents = TCours::ListePublic(base, cours, TypeDomaine::Semaine(semaine));
  // Ranks start at 1, which leaves 0 to mean that the course does not exist. Its state is not
  // tested, and its Place is used as it stands.
  return SeancesDuProfesseur(base, professeur, article->NumeroMatiere).NombreAvant(semaine, article->Place, presents) +
         1;
}
