#pragma once

#include "domaine/cours/cours.h"
#include "regles/cours/autorisation.h"

// What to know before a course is changed: how it differs from another, and how far its weeks may go.

enum CritereComparaison : std::uint16_t {
  CC_Duree = 0x0001,
  CC_Matiere = 0x0002,
  CC_Typologie = 0x0004,
  CC_Ponderation = 0x0008,
  CC_PonderationT2 = 0x0010,
  CC_Protection = 0x0020,
  CC_Proprietaire = 0x0040,
  CC_Memo = 0x0080,
  CC_Etat = 0x0100,
  CC_Mobilite = 0x0200,
  CC_Fractionnement = 0x0400,
  CC_Place = 0x0800,
  CC_SemainesCommunes = 0x1000,
  CC_Relations = 0x2000,  // of mobile courses
  CC_Site = 0x4000,
  CC_Reunion = 0x8000,  // one course could not hold the groups of both, or the booking requests
  CC_Tous = 0xFFFF,
};

// The first difference, the gravest ones being tried first: NonEvaluable, always with NonCompactable, for what the
// courses are made of; NonCompactable for an attribute; NonIdentique for their placement, or for what one course could
// not hold. Nothing without both courses.
TypeEnsembleCompactabilite ComparerCours(const TBaseXiCX& base, Cardinal cours1, Cardinal cours2,
                                         unsigned criteres = CC_Tous);
// Over all pairs of sons. Empty: they are one course. Less NonIdentique, it is the Compactabilite of the whole family.
TypeEnsembleCompactabilite DifferencesEntreFils(const TBaseXiCX& base, Cardinal pere);

inline constexpr Cardinal kSeancesMax = 999;  // of a mobile course, or of all the sons of a father

// A father counts for its sons.
struct TypeBornesModificationCours {
  Integer NombreCoursMobiles = 0, NombreCoursPlaces = 0, NombreCours = 0;
  Integer NombreSemainesMin = 0, NombreSemainesMax = 0;
  Integer NombreSemainesReference = 0;  // 0 in consultation
  Integer NombreSemaines = 0;
  TypeDomaine DomainePotentiel;        // of a mobile course
  TypeDomaine DomaineLibre;            // neither locked nor taken by the family; none in consultation
  TypeDomaine DomainePotentielPropre;  // of a mobile father: what not all of its sons have
  TypeDomaine DomaineCours;
  TypeDomaine DomaineDeplacement;        // where it may move to; none in consultation
  TypeDomaine DomaineCoursPropre;        // of a father: what not all of its sons have
  TypeDomaine DomainePotentielEffectif;  // less the locked weeks; none in consultation
  bool operator==(const TypeBornesModificationCours&) const = default;
};
TypeBornesModificationCours CalculerBornesModificationCours(const TBaseXiCX& base, Cardinal cours,
                                                            ModeAutorisation mode);

// Whether resources keep the weeks in which their timetable changed.
bool SuiviModificationPageHTMLActif(const TBaseXiCX& base);
