#pragma once

#include <vector>

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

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
