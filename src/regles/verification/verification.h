#pragma once

#include "moteur/parametres/bloc_parametres.h"
#include "regles/verification/anomalie.h"

// Whether a base holds together. These only look; whoever repairs goes through the same tests one by one
// (tests_base.h, tests_cours.h), as each remedy changes what the next test sees.

enum class TypeGenreVerification : std::uint8_t { AvecReparation, AvecExtraction, AvecArret };

// Of a course with its family; nothing for a number without course.
Anomalies AnomaliesDuCours(const TBaseXiCX& base, Cardinal cours);
// With AvecArret, those of the first step, or of the first course, that has some.
Anomalies AnomaliesDeLaBase(const TBaseXiCX& base, TypeGenreVerification genre = TypeGenreVerification::AvecExtraction);

// What a base remembers of its verifications.
struct TypeInfosVerifications {
  TDateTime DerniereVerification;
  TDateTime DerniereReparation;  // the last one that had something to repair; the numbers are its own
  std::uint16_t NombreCours = 0, NombreRessources = 0;
  Cardinal NombreAutres = 0;  // not stored
  bool operator==(const TypeInfosVerifications&) const = default;
};
TypeEtatVerifications EcrireInfosVerifications(const TypeInfosVerifications& infos);
TypeInfosVerifications LireInfosVerifications(const TypeEtatVerifications& etat);
