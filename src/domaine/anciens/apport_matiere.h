#pragma once

#include "domaine/cursus/matiere_cursus.h"

// Bases below 7.0.99 count what subjects contribute to curricula in the two tables below; later ones in ApportCursus.
// TBaseXiCX has them while such a base is declared.

enum class TypeGenreApportAvant8_0_0 : std::uint8_t { ApportCursus, ApportClasse, ApportModule };

// What a subject contributes to a curriculum or a module.
struct TypeApportMatiereAvant8_0_0 {
  Cardinal Ident = 0;
  Integer QuotiteMatiere = 0;
  Cardinal NumeroMatiere = 0;
  TypeGenreApportAvant8_0_0 GenreApport = TypeGenreApportAvant8_0_0::ApportCursus;
  Cardinal NumeroElement = 0;  // 0 for ApportClasse, which no longer exists
  Cardinal NumeroType = 0;
};

class TXiApportMatiere : public TXiCX<TypeApportMatiereAvant8_0_0> {
 public:
  explicit TXiApportMatiere(TBaseXiCX& base);

  static TypeGenreApport ConvertirGenreApport(TypeGenreApportAvant8_0_0 genre);
  // Creates what stands for them in later bases: subjects of curricula, their contributions, and personalisations for
  // classes. Reading an old base does not. Answers what could not be taken over.
  IResultat Convertir() const;

 protected:
  void ApresLecture(R& apport, ContexteLecture& contexte) const override;

 private:
  void ConvertirApport(const R& ancien) const;
  void PersonnaliserClasses(const R& ancien, Cardinal apport) const;
};

// In which period of a calendar a resource follows it.
struct TypeRelationApportPeriodeAvant8_0_0 {
  Cardinal Ident = 0;
  Cardinal NoRessource = 0, NoApportMatiere = 0, NoCalendrier = 0;
  Cardinal IndicePeriode = 0;
  bool EstCoche = false;
};

class TXiRelationApportPeriode : public TXiCX<TypeRelationApportPeriodeAvant8_0_0> {
 public:
  explicit TXiRelationApportPeriode(TBaseXiCX& base);

  // After the contributions: personalises the curriculum of resources that follow a single one.
  IResultat Convertir() const;

 protected:
  void ApresLecture(R& relation, ContexteLecture& contexte) const override;

 private:
  void ConvertirRelation(const R& ancienne) const;
  Cardinal ApportConverti(Cardinal apportMatiere) const;
};
