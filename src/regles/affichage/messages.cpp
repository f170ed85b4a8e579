/*
 * Finds the texts that go with letters, SMS and the people they concern, starting from article
 * numbers. ChampDe, CategorieDe and NomIndividu look up an article and give an empty text when
 * there is none; for the responsables, ResponsableOuVide puts an empty article in its place, so
 * that the address functions need no test. MotsJoints assembles names and addresses from fields
 * that may be empty. The functions that return a view point into the articles, so the view must be
 * used before these change.
 */
#include "regles/affichage/messages.h"

#include <initializer_list>

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/documents/lettre_envoyee.h"
#include "domaine/documents/lettre_type.h"
#include "domaine/documents/sms_envoye.h"
#include "domaine/documents/sms_type.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/relation_eleve_responsable.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/eleves/responsable.h"
#include "domaine/referentiel/lieu.h"
#include "domaine/referentiel/pays.h"
#include "domaine/ressources/ressource.h"
#include "regles/affichage/champ.h"
#include "regles/affichage/textes.h"
#include "types/textes/chaine.h"

namespace {

inline constexpr Texte RS_LettreTypeSupprimee{"RequetesVisuMessageCP_RS_Supprime", "Supprimé"};

// One blank between them, none around: an empty one leaves no trace.
std::string MotsJoints(std::initializer_list<std::string_view> mots) {
  std::string texte;
  // Trimming after each word removes the blank just added when the word is empty: "Mme", "" and
  // "Durand" give "Mme", "Mme", then "Mme Durand". The trimmed view points into `texte` itself, so
  // it is copied before being assigned back. Blanks inside a word stay.
  for (const std::string_view mot : mots) texte = std::string(SansBlancsAutour(texte.append(" ").append(mot)));
  return texte;
}

// Serves each table whose articles have a Categorie: letter types, letters sent and SMS types.
template <typename Table>
std::string CategorieDe(const Table& table, Cardinal numero) {
  const auto* message = table.TryGet(numero);
  return message ? CategorieMessageEnLibelle(message->Categorie) : "";
}

// The first name comes as a pointer to member because the tables name it differently: Prenoms for
// a responsable, Prenom for the others.
template <typename Table>
std::string NomIndividu(const TBaseXiCX& base, const Table& table, Cardinal numero, std::string Table::R::*prenom,
                        TRequetesVisuMessage::PartiesIndividu parties) {
  const auto* individu = table.TryGet(numero);
  if (!individu) return {};
  // The order is title, name, first name, as in "Mme Durand Anne". With neither title nor first
  // name, the name is returned as it stands, blanks around it included.
  const std::string nom = parties.Prenom ? MotsJoints({individu->Nom, individu->*prenom}) : individu->Nom;
  return parties.Civilite ? MotsJoints({NomCiviliteNumero(base, individu->NumeroCivilite), nom}) : nom;
}

// One who does not exist has empty fields.
const TypeResponsable& ResponsableOuVide(const TBaseXiCX& base, Cardinal numero) {
  // Static, because callers keep references and views to it after the return.
  static const TypeResponsable kPersonne;
  return base.Responsable.Existe(numero) ? base.Responsable.Get(numero) : kPersonne;
}

// The classes of the pupil, separated by commas. Without any, the result is empty rather than an
// empty pair of parentheses.
std::string PromotionsEntreParentheses(const TBaseXiCX& base, Cardinal eleve) {
  std::string noms;
  for (const Cardinal classe : base.RelationRessourceEleve.ListeClassesDeLEleve(eleve)) {
    noms.append(noms.empty() ? "" : ", ")
        .append(SansBlancsAutour(TRequetesVisuRessources::StrNomRessource(base, classe)));
  }
  return noms.empty() ? noms : " (" + noms + ')';
}

}  // namespace

namespace TRequetesVisuMessage {

std::string LibelleLettreTypeNumero(const TBaseXiCX& base, Cardinal lettre, bool avecTexteSiVide) {
  // A letter type that does not exist and one with an empty label look the same here: both give
  // the replacement text if `avecTexteSiVide` is set, and an empty one if not.
  const std::string_view libelle = ChampDe(base.LettreType, lettre, &TypeLettreType::Libelle);
  return libelle.empty() && avecTexteSiVide ? RS_LettreTypeSupprimee() : std::string(libelle);
}

std::string NomFichierLettreTypeNumero(const TBaseXiCX& base, Cardinal numero) {
  const TypeLettreType* lettre = base.LettreType.TryGet(numero);
  // The letter type holds only the number of its file; the name comes from the table of external
  // files.
  return lettre ? base.FichierExterne.NomFichier(lettre->NumeroFichierExterne) : "";
}

std::string_view LibelleSMSTypeNumero(const TBaseXiCX& base, Cardinal sms) {
  return ChampDe(base.SMSType, sms, &TypeSMSType::Libelle);
}

std::string_view PNSMIDSMSEnvoyeNumero(const TBaseXiCX& base, Cardinal sms) {
  return ChampDe(base.SMSEnvoye, sms, &TypeSMSEnvoye::PNSMID);
}

std::string_view TelephoneSMSEnvoyeNumero(const TBaseXiCX& base, Cardinal sms) {
  return ChampDe(base.SMSEnvoye, sms, &TypeSMSEnvoye::TelDestinataire);
}

std::string CategorieLettreTypeNumero(const TBaseXiCX& base, Cardinal lettre) {
  return CategorieDe(base.LettreType, lettre);
}

std::string CategorieLettreEnvoyeeNumero(const TBaseXiCX& base, Cardinal lettre) {
  return CategorieDe(base.LettreEnvoyee, lettre);
}

std::string CategorieSMSTypeNumero(const TBaseXiCX& base, Cardinal sms) { return CategorieDe(base.SMSType, sms); }

std::string NomIndividuNumeroEtGenre(const TBaseXiCX& base, Cardinal numero, TypeGenreIndividuMessage genre,
                                     PartiesIndividu parties) {
  // The genre decides in which table the number is looked up, so a number with the wrong genre
  // names someone else or no one. A value outside the three cases gives an empty text after the
  // switch.
  switch (genre) {
    case GIM_Enseignant:
      return NomIndividu(base, base.Ressource, numero, &TypeRessource::Prenom, parties);
    case GIM_Etudiant:
      return NomIndividu(base, base.Eleve, numero, &TypeEleve::Prenom, parties);
    case GIM_Parent:
      return NomIndividu(base, base.Responsable, numero, &TypeResponsable::Prenoms, parties);
  }
  return {};
}

std::string NomPrenomIndividuNumeroEtGenre(const TBaseXiCX& base, Cardinal numero, TypeGenreIndividuMessage genre) {
  return NomIndividuNumeroEtGenre(base, numero, genre, {.Prenom = true});
}

}  // namespace TRequetesVisuMessage

namespace TRequetesVisuResponsable {

// The four address lines work alike: a trimmed view of the field, empty for a responsable who does
// not exist.
std::string_view Adresse1(const TBaseXiCX& base, Cardinal responsable) {
  return SansBlancsAutour(ResponsableOuVide(base, responsable).Adresse.Adresse1);
}

std::string_view Adresse2(const TBaseXiCX& base, Cardinal responsable) {
  return SansBlancsAutour(ResponsableOuVide(base, responsable).Adresse.Adresse2);
}

std::string_view Adresse3(const TBaseXiCX& base, Cardinal responsable) {
  return SansBlancsAutour(ResponsableOuVide(base, responsable).Adresse.Adresse3);
}

std::string_view Adresse4(const TBaseXiCX& base, Cardinal responsable) {
  return SansBlancsAutour(ResponsableOuVide(base, responsable).Adresse.Adresse4);
}

std::string Adresses(const TBaseXiCX& base, Cardinal responsable) {
  // Empty lines leave no gap: "A", "", "C" and "" give "A C".
  return MotsJoints({Adresse1(base, responsable), Adresse2(base, responsable), Adresse3(base, responsable),
                     Adresse4(base, responsable)});
}

std::string_view CodePostal(const TBaseXiCX& base, Cardinal responsable) {
  return SansBlancsAutour(ResponsableOuVide(base, responsable).Adresse.CodePostal);
}

std::string_view Ville(const TBaseXiCX& base, Cardinal responsable) {
  // Despite its name, the Ville field of the address holds the number of a Lieu, whose label is
  // the text wanted.
  return ChampDe(base.Lieu, ResponsableOuVide(base, responsable).Adresse.Ville, &TypeLieu::Libelle);
}

std::string_view Pays(const TBaseXiCX& base, Cardinal responsable) {
  // As for the town, the address holds a number, and a country that is not found gives an empty
  // text.
  return ChampDe(base.Pays, ResponsableOuVide(base, responsable).Adresse.NumeroPays, &TypePays::Nom);
}

std::string_view Civilite(const TBaseXiCX& base, Cardinal responsable) {
  return NomCiviliteNumero(base, ResponsableOuVide(base, responsable).NumeroCivilite);
}

std::string CiviliteNom(const TBaseXiCX& base, Cardinal responsable) {
  // Asks for the title with the name, without naming the first names among the parts.
  return TRequetesVisuMessage::NomIndividuNumeroEtGenre(base, responsable, GIM_Parent, {.Civilite = true});
}

std::string CivilitePrenomsNom(const TBaseXiCX& base, Cardinal numero) {
  const TypeResponsable& responsable = ResponsableOuVide(base, numero);
  // Joined here rather than through NomIndividu, which would put the name before the first names.
  return MotsJoints({Civilite(base, numero), responsable.Prenoms, responsable.Nom});
}

std::string NomPrenoms(const TBaseXiCX& base, Cardinal responsable) {
  return TRequetesVisuMessage::NomPrenomIndividuNumeroEtGenre(base, responsable, GIM_Parent);
}

std::string ListeEtudiants(const TBaseXiCX& base, Cardinal responsable, bool avecPromotion) {
  const TCardinalDynArray eleves = base.RelationEleveResponsable.NumerosElevesDeResponsableNumero(responsable);
  std::string liste;
  // The pupils come in the order of the index, not in that of the relations. Get is called without
  // a test, so the loop counts on the sorted numbers being those of existing pupils.
  for (const Cardinal numero : base.Eleve.FIndexParNomPrenomEtDateNaissance.TrierNumeros(eleves)) {
    const TypeEleve& eleve = base.Eleve.Get(numero);
    if (!liste.empty()) liste += ", ";
    // The promotions are a temporary string that MotsJoints sees through a view; it lasts until
    // the end of this statement, so the call must stay inside it.
    liste += MotsJoints({eleve.Prenom, eleve.Nom, avecPromotion ? PromotionsEntreParentheses(base, numero) : ""});
  }
  return liste;
}

}  // namespace TRequetesVisuResponsable
