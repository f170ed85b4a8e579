#include "types/semaines/methodes_domaine.h"

#include <algorithm>

namespace {

constexpr int kDerniereSemaine = TypeDomaine::kDerniereSemaine;
constexpr int kDernierMois = TypeDomaineMensuel::kDernierMois;

TypeDomaine SemainesDe(const IntervalleSemaines& semaines) {
  return TypeDomaine::Intervalle(static_cast<Cardinal>(semaines.debut), static_cast<Cardinal>(semaines.fin));
}

bool EstSeule(const SuiteSemaines& suite) { return suite.debut == suite.fin; }

}  // namespace

Cardinal TMethodesDomaine::ChercherLaIemeSemaine(TypeDomaine domaine, Cardinal ieme) {
  for (const Cardinal semaine : domaine) {
    if (--ieme == 0) return semaine;
  }
  return 0;
}

Cardinal TMethodesDomaine::RangSemaine(Cardinal semaine, TypeDomaine domaine) {
  return (TypeDomaine::Intervalle(1, semaine) & (domaine.Contient(semaine) ? domaine : ~domaine)).NombreSemaines();
}

SuiteSemaines TMethodesDomaine::Decomposer(TypeDomaine domaine) {
  if (domaine.EstVide()) return {};
  const Cardinal debut = domaine.PremiereSemaine();
  const Cardinal fin = domaine.FinDeSuite(debut);
  return {debut, fin, fin == domaine.DerniereSemaine()};
}

SuiteQuinzaines TMethodesDomaine::EstEnQuinzaine(TypeDomaine domaine) {
  SuiteSemaines suite = Decomposer(domaine);
  SuiteQuinzaines quinzaines{suite.debut, suite.fin, false};
  while (EstSeule(suite) && !suite.estComplet) {
    domaine -= TypeDomaine::Semaine(suite.debut);
    suite = Decomposer(domaine);
    if (!EstSeule(suite) || suite.debut != quinzaines.fin + 2) break;
    quinzaines.fin = suite.debut;
    quinzaines.estEnQuinzaine = true;
  }
  return quinzaines;
}

TypeDomaine TMethodesDomaine::PremieresSemaines(TypeDomaine domaine, Cardinal nombre) {
  const Cardinal suivante = nombre < TypeDomaine::kDerniereSemaine ? ChercherLaIemeSemaine(domaine, nombre + 1) : 0;
  return domaine & TypeDomaine::Intervalle(1, suivante == 0 ? TypeDomaine::kDerniereSemaine : suivante - 1);
}

TypeDomaine TMethodesDomaine::RendreContinu(TypeDomaine domaine) {
  return domaine.EstVide() ? domaine : TypeDomaine::Intervalle(domaine.PremiereSemaine(), domaine.DerniereSemaine());
}

TypeDomaine TMethodesDomaine::RemplirLesSemainesEnQuinzaine(TypeDomaine domaine) {
  for (TypeDomaine reste = domaine; !reste.EstVide();) {
    const SuiteQuinzaines suite = EstEnQuinzaine(reste);
    domaine.InclureIntervalle(suite.debut, suite.fin);
    reste -= TypeDomaine::Intervalle(suite.debut, suite.fin);
  }
  return domaine;
}

TypeDomaine TMethodesDomaine::Etendre(Cardinal semainesAvant, Cardinal semainesApres, TypeDomaine domaine) {
  TypeDomaine etendu;
  for (TypeDomaine reste = domaine; !reste.EstVide(); reste -= etendu) {
    const SuiteSemaines suite = Decomposer(reste);
    etendu.InclureIntervalle(semainesAvant < suite.debut ? suite.debut - semainesAvant : 1,
                             suite.fin + std::min(semainesApres, TypeDomaine::kDerniereSemaine));
  }
  return etendu;
}

TypeDomaine TMethodesDomaine::Alterner(bool onAllume, bool auDebut, Cardinal nombre, Cardinal sur,
                                       TypeDomaine domaine) {
  if (domaine.EstVide() || sur == 0) return domaine;
  TypeDomaine concernees;
  Cardinal position = 1;
  for (const Cardinal semaine : RendreContinu(domaine)) {
    if (auDebut ? position < nombre : std::uint64_t{position} + nombre > sur) concernees.InclureSemaine(semaine);
    position = position % sur + 1;
  }
  return onAllume ? domaine | concernees : domaine - concernees;
}

TypeDomaine TMethodesDomaine::CreerDepuisDate(TDateTime date, TDateTime premiereDate, bool onRemplit,
                                              bool dateComprise) {
  const int semaine = TMethodesCalendrier::NumeroSemaine(date, premiereDate);
  if (semaine <= 0) return {};
  if (!onRemplit) return TypeDomaine::Semaine(static_cast<Cardinal>(semaine));
  if (semaine > kDerniereSemaine) return TypeDomaine::Complet();
  return SemainesDe({1, dateComprise ? semaine : semaine - 1});
}

TypeDomaine TMethodesDomaine::CreerDepuisDates(TDateTime debut, TDateTime fin, TDateTime premiereDate) {
  const auto [premiere, derniere] = std::minmax(
      {TMethodesCalendrier::NumeroSemaine(debut, premiereDate), TMethodesCalendrier::NumeroSemaine(fin, premiereDate)});
  if (premiere < 1 || derniere > kDerniereSemaine) return {};
  return SemainesDe({premiere, derniere});
}

TypeDomaineMensuel TMethodesDomaine::DomaineHebdomadaireEnDomaineMensuel(TypeDomaine domaine, TDateTime premiereDate) {
  const ChampsDate origine = DecoderDate(premiereDate);
  TypeDomaineMensuel mois;
  for (const Cardinal semaine : domaine) {
    const ChampsDate debut = DecoderDate(TMethodesCalendrier::DebutDeSemaine(static_cast<int>(semaine), premiereDate));
    const int rang = 12 * (debut.annee - origine.annee) + debut.mois - origine.mois + 1;
    mois |= TypeDomaineMensuel::Mois(static_cast<Cardinal>(rang));
  }
  return mois;
}

TypeDomaineMensuel TMethodesDomaine::DomaineHebdomadaireEnDomaineMensuelSiMoisComplet(TypeDomaine domaine,
                                                                                      TDateTime premiereDate,
                                                                                      bool surSelection) {
  TypeDomaineMensuel mois;
  const auto ajouterSiComplet = [&](int rang, const IntervalleSemaines& semaines) {
    const TypeDomaine duMois = SemainesDe(semaines);
    if (!duMois.EstVide() && domaine.Contient(duMois)) mois |= TypeDomaineMensuel::Mois(static_cast<Cardinal>(rang));
  };
  if (!surSelection) {
    for (int rang = 1; rang <= kDernierMois; ++rang) {
      ajouterSiComplet(rang, TMethodesCalendrier::CalculerSemainesDuMoisNumero(rang, premiereDate, true));
    }
    return mois;
  }
  for (int semaine = 1; semaine <= kDerniereSemaine;) {
    const SemainesEtMois duMois = TMethodesCalendrier::CalculerSemainesEtMoisPourLaSemaineNumero(semaine, premiereDate);
    ajouterSiComplet(duMois.rang, duMois.semaines);
    // A year that does not begin on a Monday can give a month that ended before this week.
    semaine = std::max(semaine, duMois.semaines.fin) + 1;
  }
  return mois;
}

TypeDomaine TMethodesDomaine::DomaineMensuelEnDomaineHebdomadaire(TypeDomaineMensuel mois, TDateTime premiereDate) {
  TypeDomaine domaine;
  for (const Cardinal rang : mois) domaine |= SemainesDuMois(rang, premiereDate);
  return domaine;
}

TypeDomaine TMethodesDomaine::SemainesDuMois(Cardinal rang, TDateTime premiereDate) {
  if (rang < 1 || rang > TypeDomaineMensuel::kDernierMois) return {};
  return SemainesDe(TMethodesCalendrier::CalculerSemainesDuMoisNumero(static_cast<int>(rang), premiereDate, true));
}
