#pragma once

#include <map>
#include <optional>
#include <unordered_map>
#include <vector>

#include "regles/cours/assistance.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;
struct TypeCours;

// One course in one week.
struct Seance {
  Cardinal Cours = 0, Semaine = 0;
  bool operator==(const Seance&) const = default;
};

// Which sessions count as one series: those with the same public, and the same subject, teachers or both.
enum TypeNumeroOrdreSeance : std::uint8_t {
  TNOS_Sans,
  TNOS_FonctionDuService,
  TNOS_FonctionDePublicMatiere,
  TNOS_FonctionDePublicEnseignant,
};

struct BilanSeances {
  Cardinal Nombre = 0;           // 0: there is no session, and no date either
  Cardinal Rang = 0;             // of the session asked about, from 1
  TDateTime DateDebut, DateFin;  // days
};

// Finds the series of many sessions while the base stays as it is: what they have in common is looked for once.
class SeriesDeSeances {
 public:
  // Whom most of them share. The answers are the same either way.
  enum class EnCommun { Professeur, Public };
  SeriesDeSeances(const TBaseXiCX& base, TypeNumeroOrdreSeance serie, EnCommun enCommun = EnCommun::Professeur)
      : FBase(base), FGenreSerie(serie), FEnCommun(enCommun) {}

  struct CoursDeSerie {
    Cardinal Numero;
    const TypeCours* Article;
    TypeDomaine Semaines;
  };
  const std::vector<CoursDeSerie>& Serie(Cardinal cours, Cardinal semaine);
  // As far as it lies in the published weeks.
  BilanSeances Bilan(Cardinal cours, Cardinal semaine, TypeDomaine publication = TypeDomaine::Complet());

 private:
  struct CoursEtMatiere {
    Cardinal Cours, Matiere;
  };
  Assistance AssistanceDe(Cardinal cours) const;
  std::vector<CoursDeSerie> Chercher(Cardinal matiere, const TCardinalDynArray& presents);
  const std::vector<CoursEtMatiere>& CoursPossibles(const TCardinalDynArray& presents);

  const TBaseXiCX& FBase;
  const TypeNumeroOrdreSeance FGenreSerie;
  const EnCommun FEnCommun;
  std::unordered_map<Cardinal, std::vector<CoursEtMatiere>> FCoursParRessource;
  std::map<std::pair<Cardinal, TCardinalDynArray>, std::vector<CoursDeSerie>> FSeries;  // by subject and who is present
  Cardinal FCours = 0;  // the last one, and who attends it
  std::optional<Assistance> FAssistance;
};

namespace TCours {
// The classes, TDs and options that attend, those of a group in its place.
TCardinalDynArray ListePublic(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine);
// By course, then by week; the session itself is one of them.
std::vector<Seance> GetListeSeancesDuMemeService(const TBaseXiCX& base, Cardinal cours, Cardinal semaine);
std::vector<Seance> GetListeSeancesAvecMemeClassesEtMatiere(const TBaseXiCX& base, Cardinal cours, Cardinal semaine);
std::vector<Seance> GetListeSeancesAvecMemeClassesEtProfs(const TBaseXiCX& base, Cardinal cours, Cardinal semaine);
// The series of a session, as far as it lies in the published weeks.
BilanSeances GetDatesEtNbrSeances(const TBaseXiCX& base, Cardinal cours, Cardinal semaine, TypeNumeroOrdreSeance serie,
                                  TypeDomaine publication = TypeDomaine::Complet());
}  // namespace TCours

// When a session begins. One that is not placed comes at the end of its week.
TDateTime DateSeanceCours(const TBaseXiCX& base, Cardinal cours, Cardinal semaine);
