/*
 * Turns the numbers of articles into what travels to browsers (ident, label, rank) and back. Each
 * Num<R> method picks the table through TableArticle, then leaves the label and the rank to
 * overloads: a general template, and exceptions for records that need their own rule.
 * RessourceInternet builds on this by choosing between the table of students and that of
 * resources. A new record type needs an overload of TableArticle and an instantiation at the end;
 * the other overloads only where the general rule does not suit it.
 */
#include "publication/vocabulaire/articles.h"

#include <array>

#include "application/langues/textes_communs.h"
#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/cursus/programme.h"
#include "domaine/cursus/programme_contenu.h"
#include "domaine/documents/document_joint.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/eleves/absence_eleve.h"
#include "domaine/eleves/eleve.h"
#include "domaine/referentiel/famille.h"
#include "domaine/referentiel/site.h"
#include "domaine/referentiel/sous_famille.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/calendrier.h"
#include "regles/affichage/textes.h"
#include "types/textes/chaine.h"

namespace {

// The second parameter has no name because only its type counts: it selects the table at compile
// time.
auto& TableArticle(const TBaseXiCX& base, Num<TypeAbsenceEleve>) { return base.AbsenceEleve; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeCalendrier>) { return base.Calendrier; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeCours>) { return base.Cours; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeDemandeReservation>) { return base.DemandeReservation; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeDocumentJoint>) { return base.DocumentJoint; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeEleve>) { return base.Eleve; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeFamille>) { return base.Famille; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeMatiere>) { return base.Matiere; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeProgramme>) { return base.Programme; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeProgrammeContenu>) { return base.ProgrammeContenu; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeRessource>) { return base.Ressource; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeSite>) { return base.Site; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeSousFamille>) { return base.SousFamille; }
auto& TableArticle(const TBaseXiCX& base, Num<TypeTypologieCours>) { return base.TypologieCours; }

// The name, when articles have one.
template <typename R>
std::string LibelleArticle(const TBaseXiCX& base, Num<R> numero) {
  // Decided at compile time: for a record without a member Nom the statement is discarded, and the
  // empty text below is returned. The plain overloads that follow win over this template for their
  // own types.
  if constexpr (requires(R article) { article.Nom; }) return TableArticle(base, numero).Get(numero).Nom;
  return {};
}
std::string LibelleArticle(const TBaseXiCX& base, Num<TypeCalendrier> numero) {
  // An unnamed calendar is shown under the default wording, so its label is not empty as long as
  // the calendar exists.
  const std::string& libelle = base.Calendrier.Get(numero).Libelle;
  return libelle.empty() ? SupConstDefaut() : libelle;
}
std::string LibelleArticle(const TBaseXiCX& base, Num<TypeDocumentJoint> numero) {
  return TDocumentJoint::StrNomDocument(base, numero);
}
std::string LibelleArticle(const TBaseXiCX& base, Num<TypeMatiere> numero) {
  std::string libelle = base.Matiere.StrMatiereNumero(numero, {}, "-");
  // The composed label may begin or end with blanks, for instance when a part of it is missing.
  TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(libelle);
  return libelle;
}

// The general case: tables sorted by name. A table that has no such index, or that is shown in
// another order, needs an overload below, which is preferred for its exact type.
const OrdreTable& OrdreHabituel(const auto& table) { return table.FIndexParNom; }
const OrdreTable& OrdreHabituel(const TXiAbsenceEleve& table) { return table.FIndexParEleveSemaineEtPlaceFin; }
const OrdreTable& OrdreHabituel(const TXiMatiere& table) { return table.FIndexParLibelleEtCodeMatiere; }
const OrdreTable& OrdreHabituel(const TXiProgramme& table) { return table.FIndexParRessourceEtNom; }
const OrdreTable& OrdreHabituel(const TXiProgrammeContenu& table) { return table.FIndexParNoProgrammeEtNom; }
const OrdreTable& OrdreHabituel(const TXiRessource& table) { return table.FIndexParGenreEtNomEtPrenomEtCode; }
const OrdreTable& OrdreHabituel(const TXiSousFamille& table) { return table.FIndexParFamilleEtNom; }

template <typename R>
Cardinal RangArticle(const TBaseXiCX& base, Num<R> numero) {
  // The rank is a position in the index, so it can change when an article is added, removed or
  // renamed. It serves to sort, not to identify.
  return OrdreHabituel(TableArticle(base, numero)).RangDuNumero(numero);
}
// These are shown in no order of their own.
Cardinal RangArticle(const TBaseXiCX&, Num<TypeCalendrier>) { return 0; }
Cardinal RangArticle(const TBaseXiCX&, Num<TypeCours>) { return 0; }
Cardinal RangArticle(const TBaseXiCX&, Num<TypeDemandeReservation>) { return 0; }
Cardinal RangArticle(const TBaseXiCX&, Num<TypeEleve>) { return 0; }
Cardinal RangArticle(const TBaseXiCX& base, Num<TypeDocumentJoint> numero) {
  // A joined document has no rank of its own; it takes that of the external file it refers to.
  return base.FichierExterne.Rang(base.DocumentJoint.Get(numero).NumeroFichierExterne);
}

// By TypeHttpRessourceInternet; students have a table of their own.
constexpr std::array kGenresRessourcesInternet = {TypeGenreRessource::Professeur, TypeGenreRessource::Classe,
                                                  TypeGenreRessource::Classe,     TypeGenreRessource::Salle,
                                                  TypeGenreRessource::TD,         TypeGenreRessource::Option};

}  // namespace

template <typename R>
TypeIdent Num<R>::Ident(const TBaseXiCX& base) const {
  return TypeIdent(TableArticle(base, *this).NumeroEnIdent(FNumero));
}

template <typename R>
std::string Num<R>::Libelle(const TBaseXiCX& base) const {
  // The test protects the Get calls of LibelleArticle: 0, or the number of a deleted article,
  // gives an empty text.
  return TableArticle(base, *this).Existe(FNumero) ? LibelleArticle(base, *this) : std::string();
}

template <typename R>
Cardinal Num<R>::Rang(const TBaseXiCX& base) const {
  // The same guard as for the label. A rank of 0 therefore does not prove that the article is
  // missing, since some tables give 0 for all their articles.
  return TableArticle(base, *this).Existe(FNumero) ? RangArticle(base, *this) : 0;
}

template <typename R>
Num<R> Num<R>::Lire(const TBaseXiCX& base, pugi::xml_node categorie) {
  // Num() only selects the table. An element without a number is treated as ident 0.
  return TableArticle(base, Num()).IdentEnNumero(TXmlDonneesProduit::GetNumero(categorie).value_or(0));
}

TypeIdent RessourceInternet::Ident(const TBaseXiCX& base) const {
  // Numero has a meaning only together with Genre: the same number may denote a student in one
  // table and a resource in the other.
  return Genre == RessourceInternetEtudiants ? Num<TypeEleve>(Numero).Ident(base)
                                             : Num<TypeRessource>(Numero).Ident(base);
}

std::string RessourceInternet::Libelle(const TBaseXiCX& base) const {
  return Genre == RessourceInternetEtudiants ? Num<TypeEleve>(Numero).Libelle(base)
                                             : Num<TypeRessource>(Numero).Libelle(base);
}

std::optional<RessourceInternet> RessourceInternet::Trouver(const TBaseXiCX& base, Cardinal genre, Cardinal ident) {
  // Genre comes from outside. It must be checked before the cast and before it indexes the array
  // of kinds.
  if (genre >= kGenresRessourcesInternet.size()) return {};
  RessourceInternet trouvee{static_cast<TypeHttpRessourceInternet>(genre)};
  if (trouvee.Genre == RessourceInternetEtudiants) {
    trouvee.Numero = base.Eleve.IdentEnNumero(ident);
  } else {
    trouvee.Numero = base.Ressource.IdentEnNumero(ident);
    // An ident is looked up among resources of all kinds, so the kind has to be compared as well:
    // the ident of a room, sent as that of a teacher, finds nothing. For students the array is not
    // consulted.
    if (!base.Ressource.ArticleNumeroEstDeGenre(trouvee.Numero, {kGenresRessourcesInternet[genre]})) return {};
  }
  // Reached by both branches; for students this is the one test that the ident was found.
  return trouvee.Numero != 0 ? std::optional(trouvee) : std::nullopt;
}

std::optional<RessourceInternet> RessourceInternet::Lire(const TBaseXiCX& base, pugi::xml_node categorie) {
  const auto genre = TXmlDonneesProduit::GetGenre(categorie);
  // Without a G there is no telling which table to search, so nothing is returned. A missing N is
  // searched as 0.
  return genre ? Trouver(base, *genre, TXmlDonneesProduit::GetNumero(categorie).value_or(0)) : std::nullopt;
}

// The bodies of the templates are in this source, not in the header, so other sources can link
// only with the types instantiated here. Leaving one out shows up as an undefined symbol at link
// time.
template class Num<TypeAbsenceEleve>;
template class Num<TypeCalendrier>;
template class Num<TypeCours>;
template class Num<TypeDemandeReservation>;
template class Num<TypeDocumentJoint>;
template class Num<TypeEleve>;
template class Num<TypeFamille>;
template class Num<TypeMatiere>;
template class Num<TypeProgramme>;
template class Num<TypeProgrammeContenu>;
template class Num<TypeRessource>;
template class Num<TypeSite>;
template class Num<TypeSousFamille>;
template class Num<TypeTypologieCours>;
