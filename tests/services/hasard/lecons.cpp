/*
 * Describes a timetable by what happens in each week and who attends, so that two states can be
 * compared even when courses were split or merged in between. Lessons carry no course number, and
 * attendance is gathered under the father's Ident for the same reason. Two more functions look for
 * roll calls and requests that no longer agree with their course, and answer with an empty text
 * when there are none.
 */
#include "tests/services/hasard/lecons.h"

#include <fmt/format.h>

#include <ostream>

#include "domaine/tables.h"
#include "regles/affichage/textes.h"
#include "regles/cours/parente.h"
#include "services/cours/familles/relations.h"

// GoogleTest finds this by its name and uses it to show the lessons when a comparison fails.
void PrintTo(const Lecon& l, std::ostream* os) {
  *os << fmt::format("week {}: {}+{}{} '{}' {} {} {} {} {}", l.Semaine, l.Place, l.Duree, l.Ressources, l.Memo,
                     l.Typologie, l.Matiere, l.Ponderation, l.PonderationT2, l.Site);
}

// A number without an article is passed over, as are fathers and unplaced courses. A course in
// weeks 2 to 4 gives three lessons, and equal lessons of two courses both stay in the multiset.
Lecons LeconsDe(const TBaseXiCX& base, const TCardinalDynArray& tous) {
  Lecons lecons;
  for (const Cardinal numero : tous) {
    const TypeCours* cours = base.Cours.TryGet(numero);
    if (!cours || cours->EstPere() || !cours->EstPlace()) continue;
    for (const Cardinal semaine : cours->DomaineCours) {
      std::string texte;
      for (const Cardinal lien : base.RelationCours.RelationsDuCours(numero)) {
        const TypeRelationCours& relation = base.RelationCours.Get(lien);
        // The names are joined in the order of the relations, and that order counts when lessons
        // are compared.
        if (relation.DomaineRelation.Contient(semaine)) texte += " " + base.Ressource.Get(relation.NumeroRessource).Nom;
      }
      lecons.insert({semaine, cours->Place, cours->Duree, texte, std::string(StrMemoCoursNumero(base, numero)),
                     cours->NumeroTypologie, cours->NumeroMatiere, cours->NumeroPonderation, cours->NumeroPonderationT2,
                     cours->NumeroSite});
    }
  }
  return lecons;
}

Presents PresentsDe(const TBaseXiCX& base) {
  Presents presents;
  for (const Cardinal numero : base.Cours.Numeros()) {
    // Unplaced courses are kept here, unlike in LeconsDe, because they have people attached as
    // well.
    if (base.Cours.EstPere(numero)) continue;
    const Cardinal famille = base.Cours.NumeroEnIdent(TRequetesCours::NumeroPere(base, numero));
    const TypeDomaine semaines = DomaineDesPresences(base, numero);
    // This makes an empty entry, so a week that nobody attends still appears in the result.
    for (const Cardinal semaine : semaines) presents[{famille, semaine}];
    for (const Cardinal lien : base.RelationCours.RelationsDuCours(numero)) {
      const TypeRelationCours& relation = base.RelationCours.Get(lien);
      for (const Cardinal semaine : relation.DomaineRelation& semaines) {
        presents[{famille, semaine}].insert(base.Ressource.Get(relation.NumeroRessource).Nom);
      }
    }
  }
  return presents;
}

std::string AppelsSansSeance(const TBaseXiCX& base) {
  std::string texte;
  for (const Cardinal appel : base.Appel.Numeros()) {
    const auto& [ident, numero, semaine] = base.Appel.Get(appel);
    const TypeCours& cours = base.Cours.Get(numero);
    const bool attend = cours.CoursMobile && !cours.EstPlace();  // it may come back to these weeks
    // A roll call is in order when its course, not being a father, has that week or is a mobile
    // one still waiting for a place.
    if (!cours.EstPere() && (attend || cours.DomaineCours.Contient(semaine))) continue;
    texte += fmt::format("the roll call of week {} for course {} in {}\n", semaine, cours.Ident,
                         cours.DomaineCours.EnChaine());
  }
  return texte;
}

std::string DemandesEnDesaccord(const TBaseXiCX& base) {
  std::string texte;
  for (const Cardinal numero : base.DemandeReservation.Numeros()) {
    const TypeDemandeReservation& r = base.DemandeReservation.Get(numero);
    const TypeCours* cours = base.Cours.TryGet(r.NumeroCours);
    // A request whose course is gone or belongs to a family is not compared.
    if (!cours || cours->ParenteCours != TypeParenteCours::CoursSimple) continue;
    // Weeks and duration must agree in any case, the place only once the course has one. A request
    // for 4+2 does not fit a course at 4+3.
    if (r.DomaineDemande == cours->DomaineEffectif() && r.DureeDemande == cours->Duree &&
        (!cours->EstPlace() || r.Place == cours->Place)) {
      continue;
    }
    texte += fmt::format("a request for {}+{} in {} has course {}: {}+{} in {}\n", r.Place, r.DureeDemande,
                         r.DomaineDemande.EnChaine(), cours->Ident, cours->Place, cours->Duree,
                         cours->DomaineEffectif().EnChaine());
  }
  return texte;
}
