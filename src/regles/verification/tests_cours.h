#pragma once

#include <array>

#include "regles/verification/anomalie.h"

class Agendas;

// The tests of one course, which must exist. None of them walks a whole table. Each adds what it finds.

void TesterNombreFils(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterParenteCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterCoursSansRessource(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterDureeCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterProtectionCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterPlacementCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterDomainesCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterDoublonsRelationsCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterGroupesDuCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterRelationsCours(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterCompactabilite(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);

struct EtapeDeTestCours {
  void (*Tester)(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
  bool DeFamille;  // tests a father with all his sons

  // The course to hand to it: for a family, the father in the place of a son who has one.
  Cardinal Sujet(const TBaseXiCX& base, Cardinal cours) const;
};
// Whoever repairs applies the remedies of one step before he asks the next one, as long as the course is there.
inline constexpr std::array<EtapeDeTestCours, 11> kEtapesDeTestCours = {{
    {TesterNombreFils, false},
    {TesterParenteCours, false},
    {TesterCoursSansRessource, true},
    {TesterDureeCours, false},
    {TesterProtectionCours, true},
    {TesterPlacementCours, true},
    {TesterDomainesCours, true},
    {TesterDoublonsRelationsCours, false},
    {TesterGroupesDuCours, false},
    {TesterRelationsCours, false},
    {TesterCompactabilite, true},
}};

// Then, for a course that is no father: students who are in it twice, and resources that are elsewhere meanwhile.
void TesterSuperpositionInterne(const TBaseXiCX& base, Cardinal cours, Anomalies& anomalies);
void TesterSuperposition(const TBaseXiCX& base, Agendas& agendas, Cardinal cours, Anomalies& anomalies);
