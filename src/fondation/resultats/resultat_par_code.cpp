/*
 * Turns failures told by numbers into text, traces, streams and exceptions. GetMessage looks the
 * text up on demand from the module code and the secondary code, so only numbers need to travel.
 * EnResultatParCode brings a result of another class into this form by wrapping it, and the
 * reporting functions rely on it to chain or throw whatever they receive. The RaiseInfos functions
 * are for code that does not know its module: they throw light exceptions holding the numbers, and
 * the catcher builds the result from them.
 */
#include "fondation/resultats/resultat_par_code.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>

#include "fondation/langue/texte.h"
#include "fondation/resultats/declenchement.h"

namespace {

// These texts have an identifier besides their French wording, unlike the literals given directly
// in the table below.
constexpr Texte RS_CodeSurTableau{"ResultatParCode_RS_SurTableau", "Erreur(s) sur traitement tableau"};
constexpr Texte RS_CodeArticleInexistant{"ResultatParCode_RS_ArticleInexistant", "Element inexistant"};
constexpr Texte RS_CodeModificationImpossible{"ResultatParCode_RS_ModificationImpossible", "Modification impossible"};
constexpr Texte RS_CodeCreationImpossible{"ResultatParCode_RS_CreationImpossible", "Création impossible"};
constexpr Texte RS_CodePostCreationImpossible{"ResultatParCode_RS_PostCreationImpossible",
                                              "Traitements post-création en erreur"};
constexpr Texte RS_CodeCreationDefautImpossible{"ResultatParCode_RS_CreationDefautImpossible",
                                                "Création articles par défaut en erreur"};
constexpr Texte RS_CodeModificationDefautImpossible{"ResultatParCode_RS_ModificationDefautImpossible",
                                                    "Modification de cet élément interdite"};
constexpr Texte RS_CodeSuppressionImpossible{"ResultatParCode_RS_SuppressionImpossible", "Suppression impossible"};
constexpr Texte RS_CodeArticleExistant{"ResultatParCode_RS_ArticleExistant", "Element existant"};
constexpr Texte RS_CodeSuppressionDefautImpossible{"ResultatParCode_RS_SuppressionDefautImpossible",
                                                   "Suppression de cet élément interdite"};
constexpr Texte RS_CodeErreurEcritureParametres{"ResultatParCode_RS_ErreurEcritureParametres",
                                                "Impossible de sauver les paramètres"};

// One entry of the table of general codes. The two constructors let the table mix texts that have
// an identifier with plain literals.
struct TexteDeCode {
  constexpr TexteDeCode(TypeCodeResultatSecondaireGeneral c, Texte traduit) : code(c), texte(traduit) {}
  // The same in every language.
  constexpr TexteDeCode(TypeCodeResultatSecondaireGeneral c, std::string_view fixe) : code(c), texte{{}, fixe} {}

  // The key that GetMessage searches by.
  TypeCodeResultatSecondaireGeneral code;
  Texte texte;
};

// Searched by code and not by position, so the order of the entries is free. A code without an
// entry, such as eCRSGAffectationImpossible, gives an empty message: a new code needs its line
// here to be shown.
constexpr auto kTextesDeCodes = [] {
  using enum TypeCodeResultatSecondaireGeneral;
  // to_array deduces the size, so a line can be added without touching a count.
  return std::to_array<TexteDeCode>({
      {eCRSGSurTableau, RS_CodeSurTableau},
      {eCRSGArticleInexistant, RS_CodeArticleInexistant},
      {eCRSGModificationImpossible, RS_CodeModificationImpossible},
      {eCRSGCreationImpossible, RS_CodeCreationImpossible},
      {eCRSGPostCreationImpossible, RS_CodePostCreationImpossible},
      {eCRSGCreationDefautImpossible, RS_CodeCreationDefautImpossible},
      {eCRSGModificationDefautImpossible, RS_CodeModificationDefautImpossible},
      {eCRSGSuppressionImpossible, RS_CodeSuppressionImpossible},
      {eCRSGAErreurReferencement, "Entité référencée inexistante"},
      {eCRSGAErreurReferencementProfesseur, "Professeur référencé inexistant"},
      {eCRSGAErreurReferencementClasse, "Classe référencée inexistante"},
      {eCRSGAErreurReferencementClassePrev, "Classe prev référencée inexistante"},
      {eCRSGAErreurReferencementResponsable, "Responsable référencé inexistant"},
      {eCRSGAErreurReferencementEleve, "Eleve référencé inexistant"},
      {eCRSGAErreurReferencementGroupe, "Groupe référencé inexistant"},
      {eCRSGAErreurReferencementDivision, "Division référencée inexistante"},
      {eCRSGErreurReferencementCalendrier, "Calendrier inexistant"},
      {eCRSGStructureClassePrevInexistante, "Structure classe prev inexistante"},
      {eCRSGClassePrevInexistante, "Classe prévisionnelle inexistante"},
      {eCRSGServiceClassePrevInexistant, "ServiceClassePrev inexistant"},
      {eCRSGServicePrevInexistant, "Service prévisionnel inexistant"},
      {eCRSGAlignementPrevInexistant, "Alignement prévisionnel inexistant"},
      {eCRSGStructurePRVInexistante, "Structure prévisionnel inexistante"},
      {eCRSGServiceRepartitionInexistant, "Service de répartition inexistant"},
      {eCRSGProfesseurPrevisionnelInexistant, "Professeur prévisonnel inexistant"},
      {eCRSGMEFInexistante, "MEF inexistant"},
      {eCRSGMatiereInexistante, "Matière inexistante"},
      {eCRSGPeriodeInexistante, "Période Inexistante"},
      {eCRSGAlternanceInexistante, "Alternance inexistante"},
      {eCRSGCoursInexistant, "Cours référencé inexistant"},
      {eCRSGRelationMatiereMEFInexistante, "RelationMatiereMef inexistante"},
      {eCRSGAlignementMatiereInexistant, "Alignement prévisionnel inexistant"},
      {eCRSGDisciplineInexistante, "Discipline inexistante"},
      {eCRSGPonderationInexistante, "Pondération inexistante"},
      {eCRSGNiveauInexistant, "Niveau inexistant"},
      {eCRSGModaliteInexistante, "Modalité de cours inexistante"},
      {eCRSGArticleExistant, RS_CodeArticleExistant},
      {eCRSGSuppressionDefautImpossible, RS_CodeSuppressionDefautImpossible},
      {eCRSGSalleInexistante, "Salle inexistante"},
      {eCRSGSessionRencontreInexistante, "SessionRencontre référencé inexistante"},
      {eCRSGProfesseurInexistant, "Professeur inexistant"},
      {eCRSGRessourceDuGenreInexistante, "Ressource inexistante"},
      {eCRSGRessourceExDuGenreInexistante, "Ressource inexistante"},
      {eCRSGEleveInexistant, "Eleve référencé inexistant"},
      {eCRSGServiceGEPInexistant, "ServiceGEP référencé inexistant"},
      {eCRSGElementFamilleInexistant, "Element famille référencé inexistant"},
      {eCRSGSousFamilleInexistante, "SousFamille référencé inexistante"},
      {eCRSGFamilleInexistante, "Famille référencé inexistante"},
      {eCRSGPartieDeClasseInexistante, "PartieDeClasse référencée inexistante"},
      {eCRSGElementDuGenreRencontreInexistant, "ElementDuGenreRencontre référencé inexistante"},
      {eCRSGResponsableInexistant, "Responsable référencé inexistant"},
      {eCRSGRencontreInexistante, "Rencontre référencée inexistante"},
      {eCRSGClasseInexistante, "Classe référencée inexistante"},
      {eCRSGGroupeDeSallesInexistant, "GroupeDeSalles référencé inexistant"},
      {eCRSGConseilDeClasseInexistant, "Conseil de classe inexistant"},
      {eCRSGSessionConseilInexistante, "SessionConseil référencée inexistante"},
      {eCRSGCoursNonPrevu, "Parente ou statut du cours non prévu pour ce traitement"},
      {eCRSGCiviliteInexistante, "Civilite inexistante"},
      {eCRSGGradeInexistant, "Grade inexistant"},
      {eCRSGVilleInexistante, "Ville inexistante"},
      {eCRSGProvenanceInexistante, "Provenance inexistante"},
      {eCRSGMotifSortieInexistant, "MotifSortie inexistant"},
      {eCRSGStatutEleveInexistant, "StatutEleve inexistant"},
      {eCRSGSituationInexistante, "Situation inexistante"},
      {eCRSGProfessionInexistante, "Profession inexistante"},
      {eCRSGLienParenteInexistant, "LienParente inexistant"},
      {eCRSGPaysInexistant, "Pays inexistant"},
      {eCRSGRegimeInexistant, "Regime inexistant"},
      {eCRSGRegimeSortieInexistant, "RegimeSorite inexistant"},
      {eCRSGLieuInexistant, "Lieu inexistant"},
      {eCRSGArticleDispoInexistant, "ArticleDispo référencé inexistant"},
      {eCRSGModaliteAffectationInexistante, "Modalité affectation inexistante"},
      {eCRSGModaliteServiceInexistante, "Modalité service inexistante"},
      {eCRSGFonctionProfInexistante, "Fonction prof inexistante"},
      {eCRSGNatureSupportInexistante, "Nature support inexistante"},
      {eCRSGAHEInexistante, "AHE Inexistant"},
      {eCRSGPartitionInexistante, "Partition inexistante"},
      {eCRSGMatiereGEPInexistante, "Matiere GEP Inexistante"},
      {eCRSGModaliteGEPInexistante, "Modalite GEP Inexistante"},
      {eCRSGProfesseurGEPInexistant, "Professeur GEP Inexistant"},
      {eCRSGGroupeGEPInexistant, "Groupe GEP Inexistant"},
      {eCRSGDisciplineGEPInexistante, "Discipline GEP Inexistante"},
      {eCRSGEtablissementGEPInexistant, "Etablissement GEP Inexistant"},
      {eCRSGEleveGEPInexistant, "EleveGEP Inexistant"},
      {eCRSGDivisionGEPInexistante, "Division GEP Inexistante"},
      {eCRSGMEFGEPInexistante, "MEF GEP Inexistante"},
      {eCRSGMotifAbsenceRessourceInexistant, "Motif absence inexistant"},
      {eCRSGResponsablesEleveGEPInexistant, "ResponsablesEleveGEP Inexistante"},
      {eCRSGPeriodeSessionConseilInexistante, "Periode Session Conseil Inexistante"},
      {eCRSGResponsableGEP1Inexistant, "Responsable GEP1 inexistant"},
      {eCRSGResponsableGEP2Inexistant, "Responsable GEP2 inexistant"},
      {eCRSGSiteInexistant, "Site inexistant"},
      {eCRSGCodeMEFStat4Inexistant, "Code MEF Stat4 Inexistant"},
      {eCRSGContratInexistant, "Contrat inexistant"},
      {eCRSGGenreEtablissementInexistant, "Genre Etablissement Inexistant"},
      {eCRSGEtablissementInexistant, "Etablissement Inexistant"},
      {eCRSGStatutInexistant, "Statut Inexistant"},
      {eCRSGEtablissementVSInexistant, "Etablissement VS Inexistant"},
      {eCRSGIndisponibiliteParticipantConseilInexistante, "IndisponibiliteParticipantConseil inexistante"},
      {eCRSGIndisponibiliteConseilInexistante, "IndisponibiliteConseil inexistante"},
      {eCRSGEtiquetteCoursInexistante, "Etiquette Cours Inexistante"},
      {eCRSGSuppressionImpossibleCarRelationNonSupprimable, "RelationCoursRessource non supprimable"},
      {eCRSGErreurEcritureParametres, RS_CodeErreurEcritureParametres},
      {eCRSGResponsablesEleveResponsablesIdentiques, "Responsables 1 et 2 identiques"},
      {eCRSGCalendrierDeModeleInexistant, "Calendrier de modèle inexistant ou non unique"},
      {eCRSGCommandeNonPrevuePourCeModeleDeCalendrier, "Cette commande n'est pas prévue pour ce modèle de calendrier"},
  });
}();

// Codes of one module: the pair of both tells the reason.
struct TexteDeModule {
  // The module, compared with FCode.
  Cardinal code;
  // Must lie beyond the general codes, that is 143 or more, because GetMessage searches this table
  // only for codes that are not general. The same number may serve several modules: 143 has one
  // text for module 2 and another for module 155.
  Cardinal codeSecondaire;
  std::string_view texte;
};
// If a value is added to the general codes, the limit moves up and 143 becomes general: the
// entries here would then have to move too.
constexpr TexteDeModule kTextesDeModules[] = {
    {2, 143, "Erreur lors de la reconstruction de l'ordre (déserialisation nom de la table)"},
    {155, 143, "Suppression impossible"},
    {155, 144, "Site de départ inexistant"},
    {155, 145, "Site d'arrivée inexistant"},
    {155, 146, "Erreur dans le traitement de création des trajets"},
};

}  // namespace

// The order of the tests matters. Code 0 has no text, the envelope code shows the text of what it
// wraps whatever its secondary code, then come the general codes and last those of one module. For
// instance 155 with 3 gives "Element inexistant" from the general table, and 155 with 145 gives
// "Site d'arrivée inexistant" from the other.
std::string TResultatParCode::GetMessage() const {
  if (FCode == 0) return {};
  // The wrapped result is not serialised, so an envelope read from a stream has none and its
  // message is empty.
  if (FCode == kCodeResultatEnveloppe) return FResultatNonCode ? FResultatNonCode->GetMessage() : "";
  if (EstUnCodeSecondaireGeneral()) {
    const auto* texte = std::ranges::find(kTextesDeCodes, GetCodeSecondaireGeneral(), &TexteDeCode::code);
    return texte == kTextesDeCodes.end() ? "" : texte->texte();
  }
  // A secondary code of 0 also comes here, since it is not general; it matches no entry and the
  // message stays empty.
  for (const auto& [code, codeSecondaire, texte] : kTextesDeModules) {
    if (code == FCode && codeSecondaire == FCodeSecondaire) return std::string(texte);
  }
  return {};
}

// Unlike the base method, this one may return. A caller that needs a throw in every case uses the
// free DeclencherException, which then throws EResultat. It does not set cancellations apart
// either.
void TResultatParCode::DeclencherException() {
  if (GetEstUneErreur()) Declencher<TExceptionResultatParCode>(shared_from_this());
}

std::string TResultatParCode::Trace(int indentation, TypeSortieTrace sortie) const {
  // The first field pads an empty text with dashes up to the indentation: 4 gives "----", 0 gives
  // nothing.
  std::string trace = fmt::format("{:->{}} Module = {} Code = {} Num(du traiter)= {} {}", "", indentation, FCode,
                                  FCodeSecondaire, FNumero, GetMessage());
  if (sortie == TypeSortieTrace::SortieErreur) {
    // Only the top line gets this prefix, since children are called with at least 2. It is put
    // into the returned text too, not just into the standard error.
    if (indentation == 0) trace.insert(0, "!!Erreur resultat par code ");
    // Written before the children, which write their own lines as they are visited. Each line thus
    // goes out once, parents first, although the returned text gathers them all.
    std::fputs((trace + '\n').c_str(), stderr);
  }
  // With the break that comes before each child, this leaves an empty line between a result and
  // its first child.
  if (NombreFils() > 0) trace += "\r\n";
  // A child without code is shown through a temporary envelope. The envelope has no children, so
  // its message appears but what lies below it does not.
  for (const IResultat& fils : Fils()) trace += "\r\n" + EnResultatParCode(fils)->Trace(indentation + 2, sortie);
  return trace;
}

// The three numbers follow the base part, and DeserialiserTout reads them in this same order:
// change both together. FResultatNonCode is left out.
void TResultatParCode::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TResultat::SerialiserTout(formatter, format);
  formatter.Write(FCode);
  formatter.Write(FCodeSecondaire);
  formatter.Write(FNumero);
}

void TResultatParCode::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  TResultat::DeserialiserTout(lecteur, format);
  FCode = lecteur.Read<Cardinal>();
  FCodeSecondaire = lecteur.Read<Cardinal>();
  FNumero = lecteur.Read<Cardinal>();
}

// A result that is already coded comes back as the same object, not a copy, so adding to it
// changes the original. Null would come back as an envelope, which counts as an error; that is why
// the callers here test for null first.
IResultatParCode EnResultatParCode(const IResultat& resultat) {
  if (auto code = std::dynamic_pointer_cast<TResultatParCode>(resultat)) return code;
  return std::make_shared<TResultatParCode>(resultat);
}

bool TResultatParCode::CompteRendu(const IResultat& resultat, IResultatParCode* compteRendu) {
  const bool erreur = resultat && resultat->GetEstUneErreur();
  // Also set to null on success, so that a report from an earlier call does not linger in the
  // caller's variable. The pointer itself may be null when only the answer matters.
  if (compteRendu) *compteRendu = erreur ? EnResultatParCode(resultat) : nullptr;
  return !erreur;
}

// The first error becomes the root and later ones its children: errors A, B and C, chained in
// turn, give A with B and C below it. Null or a result that is no error leaves `final` as it was.
bool TResultatParCode::ChainerCompteRendu(const IResultat& resultat, IResultat& final) {
  if (!resultat || !resultat->GetEstUneErreur()) return true;
  if (final) {
    final->Add(EnResultatParCode(resultat));
  } else {
    final = EnResultatParCode(resultat);
  }
  return false;
}

bool TResultatParCode::ChainerCompteRendu(const IResultat& resultat, IResultat& mere, Cardinal code,
                                          Cardinal codeSecondaire, Cardinal numero) {
  if (!resultat || !resultat->GetEstUneErreur()) return true;
  // The type that EnResultatParCode returns selects the overload below. Passing `resultat` itself
  // would call this same function again without end.
  return ChainerCompteRendu(EnResultatParCode(resultat), mere, code, codeSecondaire, numero);
}

// Chosen when the argument is statically an IResultatParCode. There is no test for an error: even
// a null result creates the missing `mere`, and Add then ignores it.
bool TResultatParCode::ChainerCompteRendu(const IResultatParCode& resultat, IResultat& mere, Cardinal code,
                                          Cardinal codeSecondaire, Cardinal numero) {
  // The codes serve only here. When `mere` exists it keeps its own and these are ignored.
  if (!mere) mere = std::make_shared<TResultatParCode>(code, codeSecondaire, numero);
  mere->Add(resultat);
  return false;
}

void TResultatParCode::RaiseException(const IResultat& resultat) {
  // An error without code is thrown inside an envelope, so that the exception carries a coded
  // result in either case.
  if (resultat && resultat->GetEstUneErreur()) Declencher<TExceptionResultatParCode>(EnResultatParCode(resultat));
}

void RaiseInfosException(TypeCodeResultatSecondaireGeneral codeSecondaire, Cardinal numero) {
  // An existing article has its own exception class, so that a caller can catch this case apart
  // from the others.
  if (codeSecondaire == TypeCodeResultatSecondaireGeneral::eCRSGArticleExistant) {
    throw TExceptionInfosRPCArticleExistant(numero);
  }
  // Module 0 stands for a module not known here. If the catcher calls GetResultatModule(155) on
  // code eCRSGArticleInexistant and number 12, it gets the result 155, 3, 12. These exceptions do
  // not go through Declencher, so SurDeclenchement does not hear of them.
  throw TExceptionInfosResultatParCode(0, static_cast<Cardinal>(codeSecondaire), numero);
}

void RaiseInfosExceptionAssert(TypeCodeResultatSecondaireGeneral codeSecondaire, Cardinal numero) {
  throw TExceptionInfosResultatParCodeAssert(static_cast<Cardinal>(codeSecondaire), numero);
}
