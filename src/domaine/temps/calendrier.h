/*
 * Defines calendars of five periods with their labels, and the table that finds them by name or by
 * the default flag. The default calendar is also what NumeroParDefaut answers, and it is protected
 * from deletion.
 */
#pragma once

#include "domaine/table.h"

// The periods of a calendar.
enum TypeGenreCalendrier : std::uint8_t { P1, P2, P3, P4, P5 };
inline std::string ValeurEnumereeEnTexte(TypeGenreCalendrier periode) { return "gc" + std::string(NomValeur(periode)); }

struct TypeCalendrier {
  Cardinal Ident = 0;
  std::string Libelle;
  // The first period is the complete domain; the other four cut 1 to 52 into runs of thirteen,
  // without gap or overlap.
  std::array<TypeDomaine, 5> Calendrier = {TypeDomaine::Complet(), TypeDomaine::Intervalle(1, 13),
                                           TypeDomaine::Intervalle(14, 26), TypeDomaine::Intervalle(27, 39),
                                           TypeDomaine::Intervalle(40, 52)};
  std::array<std::string, 5> LibPeriodes;
  bool EstParDefaut = false;
};

// The periods of the year that classes follow.
class TXiCalendrier : public TXiCX<TypeCalendrier> {
 public:
  explicit TXiCalendrier(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelle(std::string_view libelle) const { return FIndexParLibelle.Trouver(libelle); }
  Cardinal NumeroDuCalendrierParDefaut() const { return FIndexParEstParDefaut.Trouver(true); }
  Cardinal NumeroParDefaut() const override { return NumeroDuCalendrierParDefaut(); }

  // The default has to stay because NumeroParDefaut hands it out.
  bool EstSupprimable(Cardinal numero) const override { return numero != NumeroDuCalendrierParDefaut(); }

  IndexUnique<&R::Libelle> FIndexParLibelle{*this};
  // Not unique, because all calendars that are not the default share the value false.
  IndexMultiple<&R::EstParDefaut> FIndexParEstParDefaut{*this};

 protected:
  void ApresLecture(R& calendrier, ContexteLecture& contexte) const override;
};
