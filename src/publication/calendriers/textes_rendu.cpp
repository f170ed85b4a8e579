/*
 * Turns numbers of subjects, resources, typologies and weightings into the texts that timetables
 * and calendars show. For subjects and resources, the options of a rendering become a set of label
 * elements, and StrLibelleElement writes the text from that set. The helpers at the top make sure
 * that an article lacking what was asked for still gets its name. Weightings take another path: a
 * course leads to its weighting, the weighting to its stored value, and the mode chooses how that
 * value is written. The functions only read the base, and where they look an article up
 * themselves, an unknown number gives an empty text or adds no element.
 */
#include "publication/calendriers/textes_rendu.h"

#include <fmt/format.h>

#include "application/langues/textes_communs.h"
#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/ponderation.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/referentiel/etablissement.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/ressource.h"
#include "publication/vocabulaire/libelle_element.h"
#include "regles/affichage/textes.h"
#include "types/textes/chaine.h"

using enum TRenduCoursCX::TypeEltRendu;
using enum TRenduCoursCX::TypeEltRenduProf;
using enum TypeElementLibelle;
using enum TypeGenreLibelle;
using enum TypeGenreRessource;

namespace {

// The placeholders are filled by position with whole numbers: hours, minutes, seconds, tenths. A
// translation has to keep their number and order.
constexpr Texte RS_PonderationHMSD{"SupAffPonderationFormatHMSD", "%dh%.2dmn%.2d,%ds"};
constexpr Texte RS_PonderationHMS{"SupAffPonderationFormatHMS", "%dh%.2dmn%.2ds"};
constexpr Texte RS_PonderationHM{"SupAffPonderationFormatHM", "%dh%.2d"};
constexpr Texte RS_PonderationH{"SupAffPonderationFormatH", "%dh"};

// The elements that say the code, the name and the long label of an article.
struct ElementsNom {
  TypeElementLibelle code, nom, libelleLong;
};
// Serves both subjects and rooms, which share the same three elements.
constexpr ElementsNom kElementsArticle = {ElementLibelle_Code, ElementLibelle_Libelle, ElementLibelle_LibelleLong};
constexpr ElementsNom kElementsClasse = {ElementLibelle_CodeClasse, ElementLibelle_NomClasse,
                                         ElementLibelle_LibelleLongClasse};
constexpr ElementsNom kElementsPartie = {ElementLibelle_CodePartie, ElementLibelle_NomPartie,
                                         ElementLibelle_LibelleLongPartie};

// The name stands there too when the article has none of what is asked for.
void DemanderAuMoinsLeNom(TypeElementsLibelle& elements, const ElementsNom& noms, const TRenduCoursCX::TypeRendu& rendu,
                          std::string_view code, std::string_view libelleLong) {
  // What is asked for is added even when the article has no text for it; the test for emptiness
  // below only decides whether the name joins it.
  const bool avecCode = rendu.Contient(impAffCode), avecLibelleLong = rendu.Contient(impAffLibLong);
  if (avecCode) elements.Ajouter(noms.code);
  if (avecLibelleLong) elements.Ajouter(noms.libelleLong);
  // True also when neither the code nor the long label is asked for. With the code alone asked for
  // and an empty code, the name is added; with a code "MAT" it is not, unless impAffLibelle wants
  // it.
  const bool vide = (!avecCode || code.empty()) && (!avecLibelleLong || libelleLong.empty());
  if (rendu.Contient(impAffLibelle) || vide) elements.Ajouter(noms.nom);
}

// Looks the article up only to learn whether its code and long name are empty. An unknown number
// leaves the elements as they were.
void DemanderPromotion(const TBaseXiCX& base, TypeElementsLibelle& elements, const ElementsNom& noms, Cardinal numero,
                       const TRenduCoursCX::TypeRendu& rendu) {
  const TypeRessource* promotion = base.Ressource.TryGet(numero);
  if (!promotion) return;
  DemanderAuMoinsLeNom(elements, noms, rendu, promotion->Code, NomCompletClasseNumero(base, numero));
}

// A class is written with renduClasse alone, and the parameters do not matter to it. Any other
// article is written with renduPartie, preceded on demand by its class, in the way of renduClasse,
// and by its partition. All of it goes into one set, so that a single call writes the whole text.
std::string StrPromotion(const TBaseXiCX& base, Cardinal numero, const TRenduCoursCX::TypeRendu& renduClasse,
                         const TRenduCoursCX::TypeRendu& renduPartie, const TypeParametresAffichage& parametres) {
  TypeElementsLibelle elements = {ElementLibelle_SansCrochets};
  if (base.Ressource.ArticleNumeroEstDeGenre(numero, {Classe})) {
    DemanderPromotion(base, elements, kElementsClasse, numero, renduClasse);
  } else {
    if (parametres.Contient(TypeParametreAffichage::PAI_Diplome)) {
      elements.Ajouter(ElementLibelle_ClasseDePartie);
      // The fallback to the name is judged on the mother class here, not on the part, since it is
      // the class that these elements describe.
      DemanderPromotion(base, elements, kElementsClasse, base.RelationRessourcePartition.NumeroClasseMere(numero),
                        renduClasse);
    }
    if (parametres.Contient(TypeParametreAffichage::PAI_Partition)) elements.Ajouter(ElementLibelle_Partition);
    DemanderPromotion(base, elements, kElementsPartie, numero, renduPartie);
  }
  return StrLibelleElement(base, elements, GenreLibelle_Promotion, numero);
}

// The fraction that a weighting is of one hour, reduced.
std::pair<Cardinal, Cardinal> Fraction(Cardinal valeur) {
  // Trying 2, 3 and 5 is enough as long as the divisor has no other prime factor, as with 36000 =
  // 2^5 * 3^2 * 5^3. Another divisor may need more primes here.
  Cardinal diviseur = TypePonderation::kValeurDefaut;
  for (const Cardinal premier : {2u, 3u, 5u}) {
    // Each round divides both numbers by the same prime, so the quotient stays the same:
    // 18000/36000 goes down to 1125/2250 by 2, to 125/250 by 3 and to 1/2 by 5. A value of 0 stays
    // 0 while the divisor loses all these factors, and the loop still ends because the divisor
    // runs out of them.
    for (; valeur % premier == 0 && diviseur % premier == 0; valeur /= premier) diviseur /= premier;
  }
  return {valeur, diviseur};
}

// An hour is 36000 units, so a unit is a tenth of a second and a minute is 600 of them.
std::string PonderationEnDuree(Cardinal valeur, bool avecSecondes) {
  const Cardinal heures = valeur / 36000, minutes = valeur % 36000 / 600, dixiemes = valeur % 600;
  // The shortest format that loses nothing is taken: 54005 gives "1h30mn00,5s", 54010 gives
  // "1h30mn01s" and 54000 gives "1h30". Without seconds, what exceeds the whole minute is dropped,
  // so all three give "1h30".
  if (avecSecondes && dixiemes % 10 != 0) return RS_PonderationHMSD(heures, minutes, dixiemes / 10, dixiemes % 10);
  if (avecSecondes && dixiemes != 0) return RS_PonderationHMS(heures, minutes, dixiemes / 10);
  return minutes == 0 ? RS_PonderationH(heures) : RS_PonderationHM(heures, minutes);
}

std::string PonderationDecimale(Cardinal valeur) {
  // Rounded to three decimals, and zeros at the end stay: 18000 gives "0,500" and 12000 gives
  // "0,333". The format writes a point whatever the locale, hence the replacement by a comma.
  std::string texte = fmt::format("{:.3f}", valeur / 36000.0);
  RemplacerTout(texte, ".", ",");
  return texte;
}

}  // namespace

std::string TImpChoixRendu::StrMatiereSelonRendu(const TBaseXiCX& base, Cardinal numero,
                                                 const TRenduCoursCX::TypeRendu& rendu) {
  const TypeMatiere* matiere = base.Matiere.TryGet(numero);
  if (!matiere) return {};
  TypeElementsLibelle elements;
  // The complete name only serves to tell whether the subject has a long label; the text itself
  // comes from StrLibelleElement.
  DemanderAuMoinsLeNom(elements, kElementsArticle, rendu, matiere->CodeMatiere, matiere->NomComplet);
  return StrLibelleElement(base, elements, GenreLibelle_Matiere, numero);
}

std::string TImpChoixRendu::StrSalleSelonRendu(const TBaseXiCX& base, Cardinal numero,
                                               const TRenduCoursCX::TypeRendu& rendu) {
  const TypeRessource* salle = base.Ressource.TryGet(numero);
  if (!salle) return {};
  TypeElementsLibelle elements;
  DemanderAuMoinsLeNom(elements, kElementsArticle, rendu, salle->Code, LibelleSalleNumero(base, numero));
  return StrLibelleElement(base, elements, GenreLibelle_Salle, numero);
}

std::string TImpChoixRendu::StrRegroupementSelonRendu(const TBaseXiCX& base, Cardinal numero,
                                                      const TRenduCoursCX::TypeRendu& rendu) {
  const TypeRessource* groupe = base.Ressource.TryGet(numero);
  if (!groupe) return {};
  TypeElementsLibelle elements;
  if (rendu.Contient(impAffCode)) elements.Ajouter(ElementLibelle_Code);
  // The long label plays no part for groups, so a missing code is the only thing that brings in
  // the name unasked.
  if (rendu.Contient(impAffLibelle) || groupe->Code.empty()) elements.Ajouter(ElementLibelle_Libelle);
  return StrLibelleElement(base, elements, GenreLibelle_Regroupement, numero);
}

std::string TImpChoixRendu::StrEnseignantSelonRendu(const TBaseXiCX& base, Cardinal numero,
                                                    const TRenduCoursCX::TypeRenduProf& rendu) {
  const TypeRessource* professeur = base.Ressource.TryGet(numero);
  if (!professeur) return {};
  TypeElementsLibelle elements;
  const auto demander = [&](bool voulu, TypeElementLibelle element) {
    if (voulu) elements.Ajouter(element);
  };
  demander(rendu.Contient(impAffProfCode), ElementLibelle_Code);
  demander(rendu.Contient(impAffProfCivilite), ElementLibelle_Civilite);
  // A teacher without a code gets the name even when only the title or the first name is asked
  // for.
  demander(rendu.Contient(impAffProfNom) || professeur->Code.empty(), ElementLibelle_Libelle);
  demander(rendu.Contient(impAffProfNomMajuscule), ElementLibelle_NomMajuscules);
  demander(rendu.Contient(impAffProfPrenom), ElementLibelle_Prenom);
  demander(rendu.Contient(impAffProfInitialePrenom), ElementLibelle_InitialesPrenom);
  return StrLibelleElement(base, elements, GenreLibelle_Professeur, numero);
}

std::string TImpChoixRendu::StrDiplomeSelonRenduEtParams(const TBaseXiCX& base, Cardinal numero,
                                                         const TRenduCoursCX::TypeRendu& rendu,
                                                         const TypeParametresAffichage& parametres) {
  return StrPromotion(base, numero, rendu, rendu, parametres);
}

std::string TImpChoixRendu::StrDiplomeTDOptionSelonRenduEtParams(const TBaseXiCX& base, Cardinal numero,
                                                                 const TRenduCoursCX& rendu,
                                                                 const TypeParametresAffichage& parametres) {
  const bool option = base.Ressource.ArticleNumeroEstDeGenre(numero, {Option});
  // Whatever is not an option takes the rendering of TDs. For a class this choice has no effect,
  // as StrPromotion then reads only FRenduDiplome.
  return StrPromotion(base, numero, rendu.FRenduDiplome, option ? rendu.FRenduOption : rendu.FRenduTD, parametres);
}

std::string TCleUnique::StrEleve(const TBaseXiCX& base, Cardinal eleve, std::string_view separateur) {
  std::string cle =
      StrLibelleElement(base, {ElementLibelle_Libelle, ElementLibelle_Prenom}, GenreLibelle_Eleve, eleve, separateur);
  // Done before the date of birth is appended, so that it touches only the names.
  TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(cle);
  const std::string naissance = DateNaissanceEleveNumero(base, eleve);
  // The date tells namesakes apart. Without one, no separator is left hanging at the end.
  if (!naissance.empty()) cle.append(separateur).append(naissance);
  return cle;
}

std::string TCleUnique::StrRessource(const TBaseXiCX& base, Cardinal ressource, std::string_view separateur) {
  const TypeRessource* article = base.Ressource.TryGet(ressource);
  if (!article) return {};
  const auto libelle = [&](TypeGenreLibelle genre, const TypeElementsLibelle& elements) {
    return StrLibelleElement(base, elements, genre, ressource, separateur);
  };
  // Names of parts may recur from class to class, so the class and the partition belong to the
  // key.
  const TypeElementsLibelle partie = {ElementLibelle_ClasseDePartie, ElementLibelle_NomClasse,
                                      ElementLibelle_Partition,      ElementLibelle_CodePartie,
                                      ElementLibelle_NomPartie,      ElementLibelle_SansCrochets};
  switch (article->Genre) {
    case Professeur:
      return libelle(GenreLibelle_Professeur, {ElementLibelle_Code, ElementLibelle_Libelle, ElementLibelle_Prenom});
    case Groupe:
      return libelle(GenreLibelle_Regroupement, {ElementLibelle_Code, ElementLibelle_Libelle});
    case Salle:
      return libelle(GenreLibelle_Salle, {ElementLibelle_Code, ElementLibelle_Libelle});
    case Classe:
      return libelle(GenreLibelle_Promotion, {ElementLibelle_CodeClasse, ElementLibelle_NomClasse});
    case Option:
      // Options have the same key as TDs, with the code of the class added.
      return libelle(GenreLibelle_Promotion, partie | TypeElementsLibelle{ElementLibelle_CodeClasse});
    case TD:
      return libelle(GenreLibelle_Promotion, partie);
  }
  return {};
}

std::string TEtablissement::StrNomEtablissementPrincipal(const TBaseXiCX& base) {
  const TypeEtablissement* principal = base.Etablissement.TryGet(base.Etablissement.FNumeroEtablissementPrincipal);
  // An establishment that is missing and one without a name both fall back to the default name.
  return principal && !principal->Nom.empty() ? principal->Nom : TXiEtablissement::NomEtablissementParDefaut();
}

std::string TEtablissement::StrNumeroRNE(const TBaseXiCX& base, Cardinal etablissement) {
  const TypeEtablissement* article = base.Etablissement.TryGet(etablissement);
  return article ? article->NumeroRNE : std::string();
}

// The parameter only matters for the article named "Aucun": it becomes empty or the translated
// word. An unknown number is empty either way.
std::string StrTypologieNumero(const TBaseXiCX& base, Cardinal typologie, TypologieAucun aucun) {
  const TypeTypologieCours* article = base.TypologieCours.TryGet(typologie);
  if (!article) return {};
  if (article->Nom != "Aucun") return article->Nom;  // the main server writes it so in every language
  return aucun == TypologieAucun::Vide ? std::string() : SupConstAucun();
}

std::string StrTypologieCours(const TBaseXiCX& base, Cardinal cours) {
  const TypeCours* article = base.Cours.TryGet(cours);
  return article ? StrTypologieNumero(base, article->NumeroTypologie, TypologieAucun::Vide) : std::string();
}

std::string StrPonderation(Cardinal valeur, Cardinal mode) {
  const auto [numerateur, denominateur] = Fraction(valeur);
  switch (mode) {
    case 1:
      return std::to_string(valeur);
    case 2:
      // Widened before the product, so that a large value cannot overflow ahead of the division.
      // Parts of a minute are dropped: 18000 gives 30, and 18599 still gives 30.
      return std::to_string(std::uint64_t{valeur} * 60 / 36000);
    case 3:
    case 4:
      return PonderationEnDuree(valeur, mode == 3);
    case 5:
      return fmt::format("{}/36000", valeur);
    case 0:
    case 6:
      // Whole hours are written without a denominator: with a divisor of 36000, 72000 gives "2"
      // and 18000 gives "1/2".
      return denominateur == 1 ? std::to_string(numerateur) : fmt::format("{}/{}", numerateur, denominateur);
    case 7:
      return std::to_string(numerateur);
    case 8:
      return std::to_string(denominateur);
    case 9:
      return PonderationDecimale(valeur);
    case 10:
      // A thousandth of an hour is 36 units, so only multiples of 36 fit into three decimals:
      // 18000 gives "0,500", while 12000 leaves 12 and gives "0,333…".
      return PonderationDecimale(valeur) + (valeur % 36 != 0 ? "…" : "");  // there are more decimals
    default:
      return {};
  }
}

std::string StrPonderationNumero(const TBaseXiCX& base, Cardinal ponderation, PonderationDefaut defaut, Cardinal mode) {
  const TypePonderation* article = base.Ponderation.TryGet(ponderation);
  // Under Vide the default weighting is passed over in silence, so that only unusual weightings
  // show. It is recognised by its number, not by its value.
  const bool muette = defaut == PonderationDefaut::Vide && ponderation == base.Ponderation.FNumeroArticleDefaut;
  return article && !muette ? StrPonderation(article->Valeur, mode) : std::string();
}

std::string StrPonderationCours(const TBaseXiCX& base, Cardinal cours, Cardinal mode) {
  const TypeCours* article = base.Cours.TryGet(cours);
  return article ? StrPonderationNumero(base, article->NumeroPonderation, PonderationDefaut::Vide, mode)
                 : std::string();
}
