#include "fondation/resultats/resultat_par_code.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

struct TexteDeCode {
  TypeCodeResultatSecondaireGeneral code;
  std::string_view texte;
};

constexpr auto kTextesDeCodes = [] {
  using enum TypeCodeResultatSecondaireGeneral;
  return std::to_array<TexteDeCode>({
      {eCRSGSurTableau, "Erreur(s) sur traitement tableau"},
      {eCRSGArticleInexistant, "Element inexistant"},
      {eCRSGModificationImpossible, "Modification impossible"},
      {eCRSGCreationImpossible, "Création impossible"},
      {eCRSGPostCreationImpossible, "Traitements post-création en erreur"},
      {eCRSGCreationDefautImpossible, "Création articles par défaut en erreur"},
      {eCRSGModificationDefautImpossible, "Modification de cet élément interdite"},
      {eCRSGSuppressionImpossible, "Suppression impossible"},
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
      {eCRSGArticleExistant, "Element existant"},
      {eCRSGSuppressionDefautImpossible, "Suppression de cet élément interdite"},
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
      {eCRSGErreurEcritureParametres, "Impossible de sauver les paramètres"},
      {eCRSGResponsablesEleveResponsablesIdentiques, "Responsables 1 et 2 identiques"},
      {eCRSGCalendrierDeModeleInexistant, "Calendrier de modèle inexistant ou non unique"},
      {eCRSGCommandeNonPrevuePourCeModeleDeCalendrier, "Cette commande n'est pas prévue pour ce modèle de calendrier"},
  });
}();

// Codes of one module: the pair of both tells the reason.
struct TexteDeModule {
  Cardinal code;
  Cardinal codeSecondaire;
  std::string_view texte;
};
constexpr TexteDeModule kTextesDeModules[] = {
    {2, 143, "Erreur lors de la reconstruction de l'ordre (déserialisation nom de la table)"},
    {155, 143, "Suppression impossible"},
    {155, 144, "Site de départ inexistant"},
    {155, 145, "Site d'arrivée inexistant"},
    {155, 146, "Erreur dans le traitement de création des trajets"},
};

}  // namespace

std::string TResultatParCode::GetMessage() const {
  if (FCode == 0) return {};
  if (FCode == kCodeResultatEnveloppe) return FResultatNonCode ? FResultatNonCode->GetMessage() : "";
  if (EstUnCodeSecondaireGeneral()) {
    const auto* texte = std::ranges::find(kTextesDeCodes, GetCodeSecondaireGeneral(), &TexteDeCode::code);
    return texte == kTextesDeCodes.end() ? "" : std::string(texte->texte);
  }
  for (const auto& [code, codeSecondaire, texte] : kTextesDeModules) {
    if (code == FCode && codeSecondaire == FCodeSecondaire) return std::string(texte);
  }
  return {};
}

void TResultatParCode::DeclencherException() {
  if (GetEstUneErreur()) throw TExceptionResultatParCode(shared_from_this());
}

std::string TResultatParCode::Trace(int indentation) const {
  std::string trace = fmt::format("{:->{}} Module = {} Code = {} Num(du traiter)= {} {}", "", indentation, FCode,
                                  FCodeSecondaire, FNumero, GetMessage());
  if (NombreFils() > 0) trace += "\r\n";
  for (const IResultat& fils : Fils()) trace += "\r\n" + EnResultatParCode(fils)->Trace(indentation + 2);
  return trace;
}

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

IResultatParCode EnResultatParCode(const IResultat& resultat) {
  if (auto code = std::dynamic_pointer_cast<TResultatParCode>(resultat)) return code;
  return std::make_shared<TResultatParCode>(resultat);
}

bool TResultatParCode::CompteRendu(const IResultat& resultat, IResultatParCode* compteRendu) {
  const bool erreur = resultat && resultat->GetEstUneErreur();
  if (compteRendu) *compteRendu = erreur ? EnResultatParCode(resultat) : nullptr;
  return !erreur;
}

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
  return ChainerCompteRendu(EnResultatParCode(resultat), mere, code, codeSecondaire, numero);
}

bool TResultatParCode::ChainerCompteRendu(const IResultatParCode& resultat, IResultat& mere, Cardinal code,
                                          Cardinal codeSecondaire, Cardinal numero) {
  if (!mere) mere = std::make_shared<TResultatParCode>(code, codeSecondaire, numero);
  mere->Add(resultat);
  return false;
}

void TResultatParCode::RaiseException(const IResultat& resultat) {
  if (resultat && resultat->GetEstUneErreur()) throw TExceptionResultatParCode(EnResultatParCode(resultat));
}

void RaiseInfosException(TypeCodeResultatSecondaireGeneral codeSecondaire, Cardinal numero) {
  if (codeSecondaire == TypeCodeResultatSecondaireGeneral::eCRSGArticleExistant) {
    throw TExceptionInfosRPCArticleExistant(numero);
  }
  throw TExceptionInfosResultatParCode(static_cast<Cardinal>(codeSecondaire), numero);
}
