/*
 * Answers questions about curricula and modules by walking from one table of the base to the next;
 * nothing is kept between calls or written back. Most paths start in MatieresCursusDe, which lists
 * the subject entries of an element, and then turn these into hours, plain subject numbers or
 * choice labels. Questions about a person start instead from the curricula followed and the hour
 * entries attached to them. Tests over several elements repeat the question for one element and
 * combine the answers. Numbers of entries and numbers of subjects are both Cardinal, so a caller
 * must keep them apart.
 */
#include "regles/cursus/cursus.h"

#include <algorithm>
#include <span>

#include "domaine/base_xi.h"
#include "domaine/cursus/apport_cursus.h"
#include "domaine/cursus/libelle_matiere_cursus.h"
#include "domaine/cursus/personnalisation_cursus.h"
#include "domaine/cursus/relation_cursus_module.h"
#include "domaine/cursus/ressource_cursus.h"
#include "plateforme/textes.h"
#include "regles/numeros.h"

using enum TypeGenreApport;

namespace TRequetesCursus {
namespace {

// 3600 seconds over 100: an entry of 150 hundredths, one hour and a half, gives 150 * 36 = 5400
// seconds. The 64-bit type keeps the product from overflowing before it is narrowed.
constexpr std::int64_t kSecondesParCentiemeDHeure = 36;

// The genre goes with the number in every lookup, because curriculum 5 and module 5 are different
// elements. The result holds numbers of subject entries, the element's own first, then those of
// its modules.
TCardinalDynArray MatieresCursusDe(const TBaseXiCX& base, Cardinal element, TypeGenreApport genre, Modules modules) {
  TCardinalDynArray numeros = base.MatiereCursus.NumerosArticlesDElementNumeroEtGenre(element, genre);
  // A module has no modules of its own here, so Modules::Inclus changes nothing unless the element
  // is a curriculum.
  if (genre != ApportCursus || modules == Modules::Exclus) return numeros;
  for (const Cardinal module : base.RelationCursusModule.NumerosModulesDeCursusNumero(element)) {
    Prolonger(numeros, base.MatiereCursus.NumerosArticlesDElementNumeroEtGenre(module, ApportModule));
  }
  return numeros;
}

// Several entries may teach one subject, so the result can be shorter than the input: entries 10
// and 11 that both point to subject 7 give just {7}. Each entry must exist, since Get is used
// without a test.
TCardinalDynArray MatieresDe(const TBaseXiCX& base, TCardinalDynArray matieresCursus) {
  return TriesSansDoublon(Convertis(std::move(matieresCursus),
                                    [&](Cardinal numero) { return base.MatiereCursus.Get(numero).NumeroMatiere; }));
}

// Sums the quotas of every hour entry under the given subject entries, whatever their typology. An
// entry listed twice would count twice, as nothing here removes duplicates.
Integer DureeTotale(const TBaseXiCX& base, const TCardinalDynArray& matieresCursus) {
  // The sum is made in 64 bits and narrowed once at the end; the result must still fit an Integer.
  std::int64_t total = 0;
  for (const Cardinal matiereCursus : matieresCursus) {
    for (const Cardinal apport : base.ApportCursus.NumerosArticlesDeMatiereCursusNumero(matiereCursus)) {
      total += base.ApportCursus.Get(apport).QuotiteMatiere;
    }
  }
  return static_cast<Integer>(total);
}

// Null when the entry has no label that exists, so callers must test it. The entry itself must
// exist.
const TypeLibelleMatiereCursus* LibelleDe(const TBaseXiCX& base, Cardinal matiereCursus) {
  return base.LibelleMatiereCursus.TryGet(base.MatiereCursus.Get(matiereCursus).NumeroLibelle);
}

// An entry without a label matches no text, not even an empty one.
bool PorteLeLibelle(const TBaseXiCX& base, Cardinal matiereCursus, std::string_view texte) {
  const TypeLibelleMatiereCursus* libelle = LibelleDe(base, matiereCursus);
  return libelle && ComparerTextes(libelle->Libelle, texte) == 0;
}

bool ElementALeLibelle(const TBaseXiCX& base, Cardinal element, TypeGenreApport genre, Modules modules,
                       std::string_view libelle) {
  return std::ranges::any_of(MatieresCursusDe(base, element, genre, modules),
                             [&](Cardinal matiereCursus) { return PorteLeLibelle(base, matiereCursus, libelle); });
}

// The first entry in the order the table lists them, or null. The pointer leads into the table
// itself, so use it before the base changes.
const TypeMatiereCursus* PremiereDuLibelle(const TBaseXiCX& base, Cardinal libelle) {
  const TCardinalDynArray numeros = base.MatiereCursus.NumerosArticlesDeLibelleNumero(libelle);
  return numeros.empty() ? nullptr : &base.MatiereCursus.Get(numeros.front());
}

// Starts from the first element's list and strikes out what each later one lacks, so the order of
// the first list is kept. With {1,2,3}, {2,3,5} and {3}, it goes from {1,2,3} to {2,3} to {3}.
template <typename Contenu>
TCardinalDynArray CommunsA(const TCardinalDynArray& elements, Contenu contenu) {
  // Needed before front() and subspan(1), neither of which may be called on an empty list.
  if (elements.empty()) return {};
  TCardinalDynArray communs = contenu(elements.front());
  for (const Cardinal element : std::span(elements).subspan(1)) {
    const TCardinalDynArray siens = contenu(element);
    std::erase_if(communs, [&](Cardinal numero) { return !FigureDans(siens, numero); });
  }
  return communs;
}

}  // namespace

// --- Hours

Integer DureeTotaleMatiereCursus(const TBaseXiCX& base, Cardinal matiereCursus) {
  // The braces make a list of one entry, so the sum is the same as for a whole element.
  return DureeTotale(base, {matiereCursus});
}

Integer DureeTotaleModule(const TBaseXiCX& base, Cardinal module) {
  return DureeTotale(base, MatieresCursusDe(base, module, ApportModule, Modules::Exclus));
}

Integer DureeTotaleCursus(const TBaseXiCX& base, Cardinal cursus) {
  // The hours of linked modules count too, so this can exceed what the curriculum's own entries
  // add up to.
  return DureeTotale(base, MatieresCursusDe(base, cursus, ApportCursus, Modules::Inclus));
}

// Looks through the hour entries the person actually follows, not the whole curriculum. The first
// that matches both typology and subject gives the answer; later matches are not added. 0 means no
// match, or a match with no hours.
Integer DureeMatiereDeTypeDansCursusDeRessource(const TBaseXiCX& base, Cardinal ressource, Cardinal matiere,
                                                Cardinal type) {
  for (const Cardinal numero : NumerosApportsCursusDeRessource(base, ressource)) {
    // Get needs no test here, because NumerosApportsCursusDeRessource has already dropped the
    // numbers that no longer exist.
    const TypeApportCursus& apport = base.ApportCursus.Get(numero);
    if (apport.NumeroType == type && NumeroMatiereDeLApportCursus(base, numero) == matiere) {
      return static_cast<Integer>(apport.QuotiteMatiere * kSecondesParCentiemeDHeure);
    }
  }
  return 0;
}

// --- What a resource follows

TCardinalDynArray NumerosApportsCursusDeRessource(const TBaseXiCX& base, Cardinal ressource) {
  TCardinalDynArray apports;
  for (const Cardinal suivi : base.RessourceCursus.NumerosArticlesDeRessourceNumero(ressource)) {
    Prolonger(apports, base.PersonnalisationCursus.NumerosApportCursusDeRessourceCursusNumero(suivi));
  }
  // A personalisation may still name an hour entry that is gone; such numbers are dropped here so
  // that callers can read the rest directly.
  std::erase_if(apports, [&](Cardinal apport) { return !base.ApportCursus.Existe(apport); });
  // Two followed curricula can lead to the same entry, which must come out once.
  return TriesSansDoublon(std::move(apports));
}

TCardinalDynArray NumerosMatieresDesCursusDeLaRessource(const TBaseXiCX& base, Cardinal ressource) {
  return TriesSansDoublon(Convertis(NumerosApportsCursusDeRessource(base, ressource),
                                    [&](Cardinal apport) { return NumeroMatiereDeLApportCursus(base, apport); }));
}

// Goes from the hour entry to its subject entry, then to the subject. 0 when the hour entry does
// not exist.
Cardinal NumeroMatiereDeLApportCursus(const TBaseXiCX& base, Cardinal numero) {
  const TypeApportCursus* apport = base.ApportCursus.TryGet(numero);
  return apport ? base.MatiereCursus.NumeroMatiereDeMatiereCursusNumero(apport->NumeroMatiereCursus) : 0;
}

// Takes the number of a link between a person and a curriculum, not of the person. It returns
// everything the curriculum and its modules hold, without looking at the personalisations that
// NumerosApportsCursusDeRessource reads.
TCardinalDynArray NumerosMatiereCursusDeRessourceCursus(const TBaseXiCX& base, Cardinal ressourceCursus) {
  const TypeRessourceCursus* suivi = base.RessourceCursus.TryGet(ressourceCursus);
  if (!suivi) return {};
  return TriesSansDoublon(MatieresCursusDe(base, suivi->NumeroCursus, ApportCursus, Modules::Inclus));
}

// --- Subjects and modules

TCardinalDynArray NumerosMatieresDeLElementDuGenre(const TBaseXiCX& base, Cardinal element, TypeGenreApport genre,
                                                   Modules modules) {
  return MatieresDe(base, MatieresCursusDe(base, element, genre, modules));
}

TCardinalDynArray NumerosMatieresObligatoiresDeLElementDuGenre(const TBaseXiCX& base, Cardinal element,
                                                               TypeGenreApport genre, Modules modules) {
  // The empty label has no effect, since labels are compared for NA_AuChoix alone.
  return NoMatieresDeLElementDuGenreDeNatureEtLibelle(base, element, genre, NA_Obligatoire, {}, modules);
}

// Filters entries first and converts them to subjects last, because nature and label belong to the
// entry: one subject may be compulsory in one entry and a choice in another.
TCardinalDynArray NoMatieresDeLElementDuGenreDeNatureEtLibelle(const TBaseXiCX& base, Cardinal element,
                                                               TypeGenreApport genre, TypeNatureApport nature,
                                                               std::string_view libelle, Modules modules) {
  return MatieresDe(base, Retenus(MatieresCursusDe(base, element, genre, modules), [&](Cardinal matiereCursus) {
                      if (base.MatiereCursus.Get(matiereCursus).Nature != nature) return false;
                      const TypeLibelleMatiereCursus* choix = LibelleDe(base, matiereCursus);
                      // For any other nature the label is ignored. For a choice, an entry without
                      // a label is refused, and the comparison is a plain ==, where PorteLeLibelle
                      // uses ComparerTextes.
                      return nature != NA_AuChoix || (choix && choix->Libelle == libelle);
                    }));
}

TCardinalDynArray MatieresCommunesAuxElementsDuGenre(const TBaseXiCX& base, const TCardinalDynArray& elements,
                                                     TypeGenreApport genre) {
  // Compares subject numbers, not entries: two curricula have separate entries for the same
  // subject, and these would not match.
  return CommunsA(elements, [&](Cardinal element) {
    return NumerosMatieresDeLElementDuGenre(base, element, genre, Modules::Inclus);
  });
}

bool LaMatiereEstDansTousLesElementsDuGenre(const TBaseXiCX& base, Cardinal matiere, TypeGenreApport genre,
                                            TypeNatureApport nature, std::string_view libelle,
                                            const TCardinalDynArray& elements, Modules modules) {
  // Nature and label must hold within each element, so a subject that is compulsory in one and a
  // choice in another fails the test.
  return std::ranges::all_of(elements, [&](Cardinal element) {
    return FigureDans(NoMatieresDeLElementDuGenreDeNatureEtLibelle(base, element, genre, nature, libelle, modules),
                      matiere);
  });
}

TCardinalDynArray ModulesCommunsAuxCursus(const TBaseXiCX& base, const TCardinalDynArray& cursus) {
  return CommunsA(cursus, [&](Cardinal un) { return base.RelationCursusModule.NumerosModulesDeCursusNumero(un); });
}

bool LeModuleEstDansTousLesCursus(const TBaseXiCX& base, Cardinal module, const TCardinalDynArray& cursus) {
  // Asks for the link between the two directly instead of listing modules; 0 means there is no
  // such link.
  return std::ranges::all_of(
      cursus, [&](Cardinal un) { return base.RelationCursusModule.NumeroArticleDeCursusEtModule(un, module) != 0; });
}

// Expects the number of a subject entry; for a plain subject number, use
// VerificationMatiereExisteDansLesCursus.
bool LaMatiereCursusEstDansLeCursus(const TBaseXiCX& base, Cardinal cursus, Cardinal matiereCursus) {
  return FigureDans(MatieresCursusDe(base, cursus, ApportCursus, Modules::Inclus), matiereCursus);
}

bool VerificationMatiereExisteDansLesCursus(const TBaseXiCX& base, Cardinal matiere, const TCardinalDynArray& cursus) {
  return std::ranges::any_of(cursus, [&](Cardinal un) {
    return FigureDans(NumerosMatieresDeLElementDuGenre(base, un, ApportCursus, Modules::Inclus), matiere);
  });
}

// --- The names of choices

bool LeLibelleMatCursusEstDansTsLesElements(const TBaseXiCX& base, std::string_view libelle,
                                            const TCardinalDynArray& elements, TypeGenreApport genre, Modules modules) {
  // Each element may satisfy this through a different entry, as long as the label reads the same.
  return std::ranges::all_of(
      elements, [&](Cardinal element) { return ElementALeLibelle(base, element, genre, modules, libelle); });
}

// Searches the element's own entries, so a choice that a curriculum gets from a module must be
// asked of that module. The entry must be NA_AuChoix as well as bear the name; 0 when none does.
Cardinal NumeroLibelleMatiereAuChoixDeNomPourLElementDuGenre(const TBaseXiCX& base, Cardinal element,
                                                             TypeGenreApport genre, std::string_view libelle) {
  for (const Cardinal numero : MatieresCursusDe(base, element, genre, Modules::Exclus)) {
    const TypeMatiereCursus& matiere = base.MatiereCursus.Get(numero);
    if (matiere.Nature == NA_AuChoix && PorteLeLibelle(base, numero, libelle)) return matiere.NumeroLibelle;
  }
  return 0;
}

Cardinal NumeroElementDeLibelleMatiereCursus(const TBaseXiCX& base, Cardinal libelle) {
  const TypeMatiereCursus* matiere = PremiereDuLibelle(base, libelle);
  return matiere ? matiere->NumeroElement : 0;
}

// ApportModule is also a real answer, so it doesn't tell whether the label is in use;
// NumeroElementDeLibelleMatiereCursus returning 0 does.
TypeGenreApport GenreApportDeLibelleMatiereCursus(const TBaseXiCX& base, Cardinal libelle) {
  const TypeMatiereCursus* matiere = PremiereDuLibelle(base, libelle);
  return matiere ? matiere->GenreApport : ApportModule;
}

// One curriculum is enough, and the label may come from one of its modules; an empty list gives
// false.
bool VerificationLibelleExisteDansLesCursus(const TBaseXiCX& base, std::string_view libelle,
                                            const TCardinalDynArray& cursus) {
  return std::ranges::any_of(
      cursus, [&](Cardinal un) { return ElementALeLibelle(base, un, ApportCursus, Modules::Inclus, libelle); });
}

bool VerificationLibelleExisteDansLeModule(const TBaseXiCX& base, std::string_view libelle, Cardinal module) {
  return ElementALeLibelle(base, module, ApportModule, Modules::Exclus, libelle);
}

}  // namespace TRequetesCursus
