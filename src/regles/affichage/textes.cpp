/*
 * Builds the texts that users read of resources, students, courses, times and attached documents,
 * starting from article numbers in the base. For teachers, classes and rooms, a function that
 * appends to a given text does the work: it picks the parts asked for and hands them to an
 * `Assemblage`, which places the separators. The overload that returns a string calls it on an
 * empty text. The other functions mostly read one field, some of them after a first lookup that
 * leads from one article to the next.
 */
#include "regles/affichage/textes.h"

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/memo_cours.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/cursus/programme.h"
#include "domaine/documents/document_joint.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/ressources/libelle_classe.h"
#include "domaine/ressources/libelle_salle.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/relation_ressources.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/duree_places.h"
#include "regles/affichage/champ.h"
#include "regles/planning/calendrier.h"
#include "regles/ressources/ressources.h"
#include "types/temps/dates.h"
#include "types/textes/chaine.h"

using enum TypeGenreRessource;

namespace {

inline constexpr Texte SupConstPartitions{"SupConstPartitions1", "Partitions"};
inline constexpr Texte SupEleve_RS_Et{"SupEleve_RS_Et", "et"};

// Writes the parts of a text at the end of another one: "A - B". Empty parts leave no trace.
class Assemblage {
 public:
  // The starting size is kept so that whatever the text already held does not count as a part: the
  // first part added gets no separator. The separator is only viewed, so its characters must
  // outlive this object.
  Assemblage(std::string& texte, std::string_view separateur)
      : FTexte(texte), FDebut(texte.size()), FSeparateur(SansBlancsAutour(separateur)) {}

  bool EstVide() const { return FTexte.size() == FDebut; }
  // The pieces make up one part, so the separator comes before the first piece only.
  void Ajouter(std::initializer_list<std::string_view> morceaux) {
    // The separator was trimmed and gets its blanks here: "-" gives "A - B". A blank or empty one
    // leaves a single blank, "A B", not two.
    if (!EstVide()) FTexte.append(" ").append(FSeparateur).append(FSeparateur.empty() ? "" : " ");
    for (const std::string_view morceau : morceaux) FTexte.append(morceau);
  }
  void Ajouter(std::string_view partie) {
    if (!partie.empty()) Ajouter({partie});
  }

 private:
  std::string& FTexte;
  std::size_t FDebut;
  std::string_view FSeparateur;
};

// The class that stands before the name of a part is the one that it belongs to.
void AjouterNomPromotion(const TBaseXiCX& base, Cardinal numero, const TypeRessource& promotion,
                         const PartiesRessource& parties, Assemblage& assemblage) {
  // Groups and classes belong to no class, so their name goes in alone and the options for the
  // class and the partition are not looked at.
  if (promotion.Genre == Groupe || promotion.Genre == Classe)
    return assemblage.Ajouter(SansBlancsAutour(promotion.Nom));
  // Without this, a part with no name would leave its bracketed prefixes standing alone.
  if (promotion.Nom.empty()) return;
  // The partition is found through the relation table and is null when there is none; both
  // prefixes are then empty and only the name is written.
  const TypePartition* partition =
      base.Partition.TryGet(base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(numero));
  const std::string_view classe =
      partition && parties.Classe ? ChampDe(base.Ressource, partition->NumeroClasse, &TypeRessource::Nom) : "";
  // Only a TD shows the name of its partition; for the other kinds `parties.Partition` has no
  // effect. The explicit conversion makes both branches views, so that no temporary string is left
  // behind the result.
  const std::string_view nomPartition =
      partition && parties.Partition && promotion.Genre == TD ? std::string_view(partition->Nom) : "";
  // Brackets and the blank after them depend on the name inside them. With the default options,
  // gr1 of Première A gives "<Première A> gr1".
  assemblage.Ajouter({classe.empty() ? "" : "<", classe, classe.empty() ? "" : "> ", nomPartition.empty() ? "" : "<",
                      nomPartition, nomPartition.empty() ? "" : "> ", promotion.Nom});
}

}  // namespace

void StrProfesseurNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties, std::string& texte) {
  const TypeRessource* professeur = base.Ressource.TryGet(numero);
  // An unknown number or another kind of resource leaves the text as it was, with no separator
  // either.
  if (!professeur || professeur->Genre != Professeur) return;
  Assemblage assemblage(texte, parties.Separateur);
  if (parties.Code) assemblage.Ajouter(SansBlancsAutour(professeur->Code));
  if (!parties.Nom) {
    // A code was asked for but the teacher has none: the name replaces it, without civility or
    // first name. When neither code nor name is asked for, nothing is written, whereas classes and
    // rooms then fall back on their name.
    if (parties.Code && assemblage.EstVide()) assemblage.Ajouter(SansBlancsAutour(professeur->Nom));
    return;
  }
  // Without a surname the civility and first name are dropped too; a code already written stays.
  if (professeur->Nom.empty()) return;
  const std::string_view civilite = parties.Civilite ? CiviliteRessource(base, numero) : "";
  const std::string_view prenom = parties.Prenom ? SansBlancsAutour(professeur->Prenom) : "";
  // One part, so the separator never falls between civility, surname and first name. Each blank
  // goes with its optional neighbour and disappears with it.
  assemblage.Ajouter({civilite, civilite.empty() ? "" : " ", professeur->Nom, prenom.empty() ? "" : " ", prenom});
}

void StrPromotionNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties, std::string& texte) {
  const TypeRessource* promotion = base.Ressource.TryGet(numero);
  if (!promotion || !EstUnPublic(*promotion)) return;
  const std::string_view code = parties.Code ? SansBlancsAutour(promotion->Code) : "";
  const std::string_view complet = parties.NomComplet ? NomCompletClasseNumero(base, numero) : "";
  Assemblage assemblage(texte, parties.Separateur);
  assemblage.Ajouter(code);
  // The fallback looks at what was found, not at what was asked for: with only `Code` requested, a
  // class that has no code shows its name. Hence both lookups come before this test.
  if (parties.Nom || (code.empty() && complet.empty()))
    AjouterNomPromotion(base, numero, *promotion, parties, assemblage);
  assemblage.Ajouter(complet);
}

void StrSalleNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties, std::string& texte) {
  const TypeRessource* salle = base.Ressource.TryGet(numero);
  if (!salle || salle->Genre != Salle) return;
  const std::string_view code = parties.Code ? SansBlancsAutour(salle->Code) : "";
  const std::string_view complet = parties.NomComplet ? LibelleSalleNumero(base, numero) : "";
  Assemblage assemblage(texte, parties.Separateur);
  assemblage.Ajouter(code);
  if (parties.Nom || (code.empty() && complet.empty())) {
    // Number 0 means that no group is to be shown, either because it was not asked for or because
    // the room has none; the parentheses follow this number.
    const Cardinal groupe = parties.Groupe ? TRequetesSalles::NumeroGroupeDeSalles(base, numero) : 0;
    const std::string_view nomGroupe = TRequetesVisuRessources::StrNomRessource(base, groupe);
    assemblage.Ajouter({salle->Nom, groupe == 0 ? "" : " (", nomGroupe, groupe == 0 ? "" : ")"});
  }
  assemblage.Ajouter(complet);
}

std::string StrProfesseurNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties) {
  std::string texte;
  StrProfesseurNumero(base, numero, parties, texte);
  return texte;
}
std::string StrPromotionNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties) {
  std::string texte;
  StrPromotionNumero(base, numero, parties, texte);
  return texte;
}
std::string StrSalleNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties) {
  std::string texte;
  StrSalleNumero(base, numero, parties, texte);
  return texte;
}

std::string_view TRequetesVisuRessources::StrNomRessource(const TBaseXiCX& base, Cardinal ressource) {
  return ChampDe(base.Ressource, ressource, &TypeRessource::Nom);
}

std::string_view IdentifiantRessourceNumero(const TBaseXiCX& base, Cardinal ressource) {
  const TypeRessource* article = base.Ressource.TryGet(ressource);
  if (!article) return {};
  // The blank tells an article without identifier from an unknown number, which gives an empty
  // text. Both branches must be views, for a temporary string would not outlive the return.
  return article->Identifiant.empty() ? " " : std::string_view(article->Identifiant);
}

std::string_view CiviliteRessource(const TBaseXiCX& base, Cardinal ressource) {
  const TypeRessource* article = base.Ressource.TryGet(ressource);
  // The kind is tested first, so a class or a room gives an empty text whatever its civility
  // number holds.
  const bool enseigne = article && article->Genre == Professeur;
  return enseigne ? NomCiviliteNumero(base, article->NumeroCivilite) : std::string_view();
}

std::string_view NomCiviliteNumero(const TBaseXiCX& base, Cardinal civilite) {
  return ChampDe(base.Civilite, civilite, &TypeCivilite::Nom);
}

std::string_view NomCompletClasseNumero(const TBaseXiCX& base, Cardinal classe) {
  // The full name is not in the resource but in a label article of its own, so the class number is
  // first turned into the number of that article.
  return ChampDe(base.LibelleClasse, base.LibelleClasse.NumeroArticleDeClasseNumero(classe),
                 &TypeLibelleClasse::NomComplet);
}

std::string_view LibelleSalleNumero(const TBaseXiCX& base, Cardinal salle) {
  return ChampDe(base.LibelleSalle, base.LibelleSalle.NumeroArticleDeSalleNumero(salle), &TypeLibelleSalle::NomComplet);
}

std::string_view NomTypologieCoursNumero(const TBaseXiCX& base, Cardinal typologie) {
  return ChampDe(base.TypologieCours, typologie, &TypeTypologieCours::Nom);
}

std::string_view NomProgrammeNumero(const TBaseXiCX& base, Cardinal programme) {
  return ChampDe(base.Programme, programme, &TypeProgramme::Nom);
}

std::string_view StrMemoCoursNumero(const TBaseXiCX& base, Cardinal cours) {
  const TypeCours* article = base.Cours.TryGet(cours);
  // The course holds only the number of its memo, hence the two lookups; an unknown course stops
  // at the first.
  return article ? ChampDe(base.MemoCours, article->NumeroMemo, &TypeMemoCours::Texte) : std::string_view();
}

std::string_view IdentifiantEleveNumero(const TBaseXiCX& base, Cardinal eleve) {
  return ChampDe(base.Eleve, eleve, &TypeEleve::Identifiant);
}

std::string_view NomEleveNumero(const TBaseXiCX& base, Cardinal eleve) {
  return ChampDe(base.Eleve, eleve, &TypeEleve::Nom);
}

std::string NomPrenomEleveNumero(const TBaseXiCX& base, Cardinal eleve) {
  const TypeEleve* article = base.Eleve.TryGet(eleve);
  if (!article) return {};
  // A student without first name gets no trailing blank.
  return article->Prenom.empty() ? article->Nom : article->Nom + ' ' + article->Prenom;
}

std::string DateNaissanceEleveNumero(const TBaseXiCX& base, Cardinal eleve) {
  const TypeEleve* article = base.Eleve.TryGet(eleve);
  // A date that is not later than the default `TDateTime` counts as not known.
  return article && article->InfoNaissance.Date > TDateTime() ? DateEnChaine(article->InfoNaissance.Date) : "";
}

std::string AvecPrecision(std::string nom, std::string_view precision) {
  if (!precision.empty()) nom.append(" (").append(precision).append(")");
  return nom;
}

std::string ListeClassesDeLEleveNumero(const TBaseXiCX& base, Cardinal eleve, bool avecEt) {
  const TCardinalDynArray classes = base.RelationRessourceEleve.ListeClassesDeLEleve(eleve);
  std::string noms;
  for (const Cardinal classe : classes) {
    // The first and last are recognised by their number, not by their position, so this relies on
    // each class being listed once. With `avecEt`, two classes give "A et B"; a single one gets no
    // separator at all.
    if (classe != classes.front()) noms += avecEt && classe == classes.back() ? ' ' + SupEleve_RS_Et() + ' ' : ", ";
    noms += TRequetesVisuRessources::StrNomRessource(base, classe);
  }
  return noms;
}

std::string NomPartitionNumero(const TBaseXiCX& base, Cardinal partition) {
  const std::string_view nom = ChampDe(base.Partition, partition, &TypePartition::Nom);
  // A partition that exists without a name gets the general word, so an empty result means that
  // the number is unknown.
  return nom.empty() && base.Partition.Existe(partition) ? SupConstPartitions() : std::string(nom);
}

std::string TRequetesVisuLibelleHeure::StrPlace(const TBaseXiCX& base, Cardinal place, Cardinal duree) {
  const auto heure = [&](TypePositionPlage position, Cardinal dansLaSemaine) {
    // Places run through the whole week while the hour labels cover one day. With 20 places a day,
    // place 47 is read as place 7.
    return base.LibelleHeure->Heure(position, dansLaSemaine % base.ParametresTemps->PlacesParJour).StrHeure;
  };
  const TypeJourCX jour = TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(base, place);
  const std::string debut = TJourCX::JourToStr(jour, FormeNom::Courte) + ' ' + heure(H_Debut, place);
  // `duree` counts whole places and the end is that of the last place occupied: 3 places from
  // place 4 end with place 6, hence the minus 1. The day is written for the start only.
  return duree == 0 ? debut : debut + '-' + heure(H_Fin, place + duree - 1);
}

bool TDocumentJoint::IlYAUnDocumentJointDeProfesseurEtNom(const TBaseXiCX& base, Cardinal professeur,
                                                          std::string_view nom) {
  // The path is built from the teacher and the name, so the teacher must exist before it is asked
  // for.
  return base.Ressource.Existe(professeur) &&
         base.FichierExterne.FichierExisteDejaEnBase(GenreDocumentJoint,
                                                     base.DocumentJoint.MakePathRelatifFichier(professeur, nom));
}

std::string TDocumentJoint::CheminRelatifDocument(const TBaseXiCX& base, Cardinal document, bool avecRepertoireGenre) {
  using enum TXiFichierExterne::TypeRepertoireGenre;
  // A document holds only the number of its external file; path, size, name and rank are all asked
  // of `FichierExterne` with that number.
  return base.FichierExterne.CheminRelatif(base.DocumentJoint.Get(document).NumeroFichierExterne,
                                           avecRepertoireGenre ? Avec : Sans);
}

std::int64_t TDocumentJoint::TailleFichier(const TBaseXiCX& base, Cardinal document) {
  return base.FichierExterne.TailleFichier(base.DocumentJoint.Get(document).NumeroFichierExterne);
}

std::string TDocumentJoint::StrNomDocument(const TBaseXiCX& base, Cardinal document) {
  return base.FichierExterne.NomFichier(base.DocumentJoint.Get(document).NumeroFichierExterne);
}

Cardinal TDocumentJoint::RangDocumentJoint(const TBaseXiCX& base, Cardinal document) {
  return base.FichierExterne.Rang(base.DocumentJoint.Get(document).NumeroFichierExterne);
}

std::string ConvertirDureeEnChaineGroupee(const TBaseXiCX& base, Cardinal demiPlaces, std::string_view separateur) {
  const Cardinal parHeure = base.ParametresTemps->PlacesParHeure;
  std::string texte = ConvertirDureeEnChaine(demiPlaces, parHeure, separateur);
  // The digits of the whole hours, since one hour is 2 * `parHeure` half places: with 2 places an
  // hour, 4936 half places are 1234 hours, so 4 digits.
  std::size_t chiffres = std::to_string(demiPlaces / (2 * parHeure)).size();
  // Blanks go in from right to left, so that an insertion does not shift the positions still to
  // come: 7 digits take one at 4, then at 1, as in "1 234 567H00". Positions count from the start
  // of the text, so hours of more than three digits must stand there without padding.
  for (; !texte.empty() && chiffres > 3; chiffres -= 3) texte.insert(chiffres - 3, " ");
  return texte;
}
