/*
 * Describes a failure by three numbers, module, reason and article, and gives the exceptions that
 * carry them. A secondary code is either general, from the enumeration, or specific to a module
 * when it lies past the end of that enumeration. A result of another class can be wrapped under a
 * reserved module code, so that services handle one kind of report. TExceptionResultatParCode
 * holds a finished result, whereas the TExceptionInfos classes hold only the numbers until a
 * catcher supplies the module.
 */
#pragma once

#include "fondation/resultats/resultat.h"

// Secondary codes that all modules share; those above belong to one module. They travel: keep the order.
enum class TypeCodeResultatSecondaireGeneral : std::uint8_t {
  // Zero, the default secondary code: EstUnCodeSecondaireGeneral refuses it.
  eCRSGPasUnCodeGeneral,
  eCRSGSurTableau,
  eCRSGEstUnResultatNonCode,
  eCRSGArticleInexistant,
  eCRSGModificationImpossible,
  eCRSGCreationImpossible,
  eCRSGPostCreationImpossible,
  eCRSGCreationDefautImpossible,
  eCRSGModificationDefautImpossible,
  eCRSGSuppressionImpossible,
  eCRSGAffectationImpossible,
  eCRSGAErreurReferencement,
  eCRSGAErreurReferencementProfesseur,
  eCRSGAErreurReferencementClasse,
  eCRSGAErreurReferencementClassePrev,
  eCRSGAErreurReferencementResponsable,
  eCRSGAErreurReferencementEleve,
  eCRSGAErreurReferencementGroupe,
  eCRSGAErreurReferencementDivision,
  eCRSGErreurReferencementCalendrier,
  eCRSGStructureClassePrevInexistante,
  eCRSGClassePrevInexistante,
  eCRSGServiceClassePrevInexistant,
  eCRSGServicePrevInexistant,
  eCRSGAlignementPrevInexistant,
  eCRSGStructurePRVInexistante,
  eCRSGServiceRepartitionInexistant,
  eCRSGProfesseurPrevisionnelInexistant,
  eCRSGMEFInexistante,
  eCRSGMatiereInexistante,
  eCRSGPeriodeInexistante,
  eCRSGAlternanceInexistante,
  eCRSGCoursInexistant,
  eCRSGRelationMatiereMEFInexistante,
  eCRSGAlignementMatiereInexistant,
  eCRSGDisciplineInexistante,
  eCRSGPonderationInexistante,
  eCRSGNiveauInexistant,
  eCRSGModaliteInexistante,
  eCRSGArticleExistant,
  eCRSGSuppressionDefautImpossible,
  eCRSGSalleInexistante,
  eCRSGSessionRencontreInexistante,
  eCRSGProfesseurInexistant,
  eCRSGRessourceDuGenreInexistante,
  eCRSGRessourceExDuGenreInexistante,
  eCRSGEleveInexistant,
  eCRSGServiceGEPInexistant,
  eCRSGElementFamilleInexistant,
  eCRSGSousFamilleInexistante,
  eCRSGFamilleInexistante,
  eCRSGPartieDeClasseInexistante,
  eCRSGRemplacantInexistant,
  eCRSGElementDuGenreRencontreInexistant,
  eCRSGResponsableInexistant,
  eCRSGRencontreInexistante,
  eCRSGClasseInexistante,
  eCRSGGroupeDeSallesInexistant,
  eCRSGConseilDeClasseInexistant,
  eCRSGParticipantConseilDeClasseInexistant,
  eCRSGSessionConseilInexistante,
  eCRSGCoursNonPrevu,
  eCRSGCiviliteInexistante,
  eCRSGGradeInexistant,
  eCRSGVilleInexistante,
  eCRSGProvenanceInexistante,
  eCRSGMotifSortieInexistant,
  eCRSGStatutEleveInexistant,
  eCRSGSituationInexistante,
  eCRSGProfessionInexistante,
  eCRSGLienParenteInexistant,
  eCRSGPaysInexistant,
  eCRSGRegimeInexistant,
  eCRSGRegimeSortieInexistant,
  eCRSGLieuInexistant,
  eCRSGArticleDispoInexistant,
  eCRSGModaliteAffectationInexistante,
  eCRSGModaliteServiceInexistante,
  eCRSGFonctionProfInexistante,
  eCRSGNatureSupportInexistante,
  eCRSGAHEInexistante,
  eCRSGPartitionInexistante,
  eCRSGMatiereGEPInexistante,
  eCRSGModaliteGEPInexistante,
  eCRSGProfesseurGEPInexistant,
  eCRSGGroupeGEPInexistant,
  eCRSGDisciplineGEPInexistante,
  eCRSGEtablissementGEPInexistant,
  eCRSGEleveGEPInexistant,
  eCRSGDivisionGEPInexistante,
  eCRSGMEFGEPInexistante,
  eCRSGMotifAbsenceRessourceInexistant,
  eCRSGResponsablesEleveGEPInexistant,
  eCRSGPeriodeSessionConseilInexistante,
  eCRSGResponsableGEP1Inexistant,
  eCRSGResponsableGEP2Inexistant,
  eCRSGSiteInexistant,
  eCRSGSalleGEPInexistante,
  eCRSGCodeMEFStat4Inexistant,
  eCRSGContratInexistant,
  eCRSGGenreEtablissementInexistant,
  eCRSGEtablissementInexistant,
  eCRSGStatutInexistant,
  eCRSGEtablissementVSInexistant,
  eCRSGIndisponibiliteParticipantConseilInexistante,
  eCRSGIndisponibiliteConseilInexistante,
  eCRSGEtiquetteCoursInexistante,
  eCRSGSuppressionImpossibleCarRelationNonSupprimable,
  eCRSGMentionInexistante,
  eCRSGDossierMedicalInexistant,
  eCRSGInfoMedicaleInexistante,
  eCRSGEntrepriseInexistante,
  eCRSGPunitionInexistante,
  eCRSGNaturePunitionInexistante,
  eCRSGAgentInexistant,
  eCRSGObjetDossierInexistant,
  eCRSGLettreTypeInexistante,
  eCRSGSMSTypeInexistant,
  eCRSGDossierInexistant,
  eCRSGAbsenceInexistante,
  eCRSGRetardInexistant,
  eCRSGDispenseInexistante,
  eCRSGSanctionInexistante,
  eCRSGCommunicationInexistante,
  eCRSGActeurDossierInexistant,
  eCRSGTypeDeStageInexistant,
  eCRSGSujetDeStageInexistant,
  eCRSGSessionDeStageInexistante,
  eCRSGOffreDeStageInexistante,
  eCRSGTexteInexistant,
  eCRSGMaitreDeStageInexistant,
  eCRSGStageInexistant,
  eCRSGSymptomeInexistant,
  eCRSGActeMedicalInexistant,
  eCRSGPilierDeCompetenceInexistant,
  eCRSGElementPilierDeCompetenceInexistant,
  eCRSGCompetenceInexistante,
  eCRSGServiceInexistant,
  eCRSGDomaineProfessionnelInexistant,
  eCRSGErreurEcritureParametres,
  eCRSGResponsablesEleveResponsablesIdentiques,
  eCRSGCalendrierDeModeleInexistant,
  // The last value, 142, so the codes of one module start at 143. A value added after it pushes
  // that start to 144, and the codes that modules use already, 143 among them, would be taken for
  // general ones. The underlying byte also limits the values to 255.
  eCRSGCommandeNonPrevuePourCeModeleDeCalendrier,
};

enum class TypeSortieTrace { Aucune, SortieErreur };  // whether each line also goes to the standard error

// A failure told by numbers: module, reason, article. The text is found where it is shown.
class TResultatParCode : public TResultat {
 public:
  // Means that no article is concerned; 0 remains usable as a number.
  static constexpr Cardinal kAucunNumero = 0xFFFFFFFF;
  // Reserved: no module may use 1 as its own code, because GetMessage would then look for a
  // wrapped result instead of a text.
  static constexpr Cardinal kCodeResultatEnveloppe = 1;

  // Starts as no error, with code 0 and no children; the first child added makes it one.
  TResultatParCode() = default;
  TResultatParCode(Cardinal code, Cardinal codeSecondaire, Cardinal numero)
      : FCode(code), FCodeSecondaire(codeSecondaire), FNumero(numero) {}
  TResultatParCode(IResultat cause, Cardinal code, Cardinal codeSecondaire, Cardinal numero)
      : TResultatParCode(code, codeSecondaire, numero) {
    // Add only stores the child, so it can be called during construction. A null cause is ignored.
    Add(std::move(cause));
  }
  // Wraps a result without code, whose text it shows. Only the code travels.
  explicit TResultatParCode(IResultat resultat)
      : FCode(kCodeResultatEnveloppe), FResultatNonCode(std::move(resultat)) {}
  // Its codes, without the results below it.
  explicit TResultatParCode(const std::shared_ptr<TResultatParCode>& resultat)
      : TResultatParCode(resultat->FCode, resultat->FCodeSecondaire, resultat->FNumero) {}
  std::string_view NomClasse() const override { return "TResultatParCode"; }

  Cardinal GetCode() const { return FCode; }
  Cardinal GetCodeSecondaire() const { return FCodeSecondaire; }
  Cardinal GetNumero() const { return FNumero; }
  // Meaningful only when EstUnCodeSecondaireGeneral is true. The enumeration holds one byte, so a
  // larger code would be cut: 259 would become 3, eCRSGArticleInexistant.
  TypeCodeResultatSecondaireGeneral GetCodeSecondaireGeneral() const {
    return static_cast<TypeCodeResultatSecondaireGeneral>(FCodeSecondaire);
  }
  // From 1 to 142.
  bool EstUnCodeSecondaireGeneral() const { return FCodeSecondaire >= 1 && !EstUnCodeSecondaireSpecifique(); }
  // From 143 up, with the 143 values that the enumeration has now.
  bool EstUnCodeSecondaireSpecifique() const {
    return FCodeSecondaire >= kNombreValeurs<TypeCodeResultatSecondaireGeneral>;
  }
  // Such a result has no message of its own, yet it is an error because it has children.
  bool EstUnPereDeResultatsParCode() const {  // only groups others
    return FCode == 0 && FNumero == kAucunNumero && NombreFils() > 0;
  }

  std::string GetMessage() const override;
  // Any child counts, even one that is no error itself, so only failures should be added below a
  // coded result.
  bool GetEstUneErreur() const override { return FCode != 0 || NombreFils() > 0; }
  void DeclencherException() override;  // TExceptionResultatParCode; nothing when this is no error
  // One line for this result and each below it, `indentation` dashes first.
  std::string Trace(int indentation = 0, TypeSortieTrace sortie = TypeSortieTrace::Aucune) const;

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

  // Reports of the services. They answer true when the result is no error.
  static bool CompteRendu(const IResultat& resultat, std::shared_ptr<TResultatParCode>* compteRendu);
  // Makes the error the final result, or puts it below the one there is.
  static bool ChainerCompteRendu(const IResultat& resultat, IResultat& final);
  // Puts the error below `mere`, created with these codes when null.
  static bool ChainerCompteRendu(const IResultat& resultat, IResultat& mere, Cardinal code, Cardinal codeSecondaire,
                                 Cardinal numero);
  // The same, whatever a coded result says: always false.
  static bool ChainerCompteRendu(const std::shared_ptr<TResultatParCode>& resultat, IResultat& mere, Cardinal code,
                                 Cardinal codeSecondaire, Cardinal numero);
  // An error without code is wrapped before it is thrown.
  static void RaiseException(const IResultat& resultat);  // nothing when this is no error

 private:
  // 0 while there is no failure of its own, or while the module is not known.
  Cardinal FCode = 0;
  // 0 for none, then the general codes, then those whose meaning depends on FCode.
  Cardinal FCodeSecondaire = 0;
  Cardinal FNumero = kAucunNumero;
  IResultat FResultatNonCode;
};
using IResultatParCode = std::shared_ptr<TResultatParCode>;

// The result as a coded one; one without code is wrapped.
IResultatParCode EnResultatParCode(const IResultat& resultat);

// Lets a caller catch coded failures apart from the other EResultat.
class TExceptionResultatParCode : public EResultat {
 public:
  explicit TExceptionResultatParCode(IResultat resultat = nullptr) : EResultat(std::move(resultat)) {}
  TExceptionResultatParCode(Cardinal code, Cardinal codeSecondaire, Cardinal numero)
      : EResultat(std::make_shared<TResultatParCode>(code, codeSecondaire, numero)) {}
  std::string_view NomClasse() const override { return "TExceptionResultatParCode"; }

  // Null when nothing is carried or when the result has another class, for instance after
  // AjouterResultatParent was given a parent without code.
  IResultatParCode GetResultatParCode() const { return std::dynamic_pointer_cast<TResultatParCode>(GetResultat()); }
};

// Thrown deep inside a module, which does not know its own code; whoever catches it does.
class TExceptionInfosResultatParCode : public std::runtime_error {
 public:
  // Derives from runtime_error and not from EResultat: a handler for EResultat does not catch it,
  // and what() gives the name of the class, not the reason.
  TExceptionInfosResultatParCode(Cardinal code, Cardinal codeSecondaire, Cardinal numero)
      : std::runtime_error("TExceptionInfosResultatParCode"),
        FCode(code),
        FCodeSecondaire(codeSecondaire),
        FNumero(numero) {}
  // Uses the code given at construction. That is 0 for the derived classes, and such a result has
  // no message and is no error: for those, call GetResultatModule.
  IResultatParCode GetResultat() const { return GetResultatModule(FCode); }
  // Builds a new result at each call, with the module of the catcher in place of the stored one.
  IResultatParCode GetResultatModule(Cardinal code) const {
    return std::make_shared<TResultatParCode>(code, FCodeSecondaire, FNumero);
  }

 protected:
  // For the derived classes, which give their own name as the message and leave FCode at 0.
  TExceptionInfosResultatParCode(const std::string& message, Cardinal codeSecondaire, Cardinal numero)
      : std::runtime_error(message), FCodeSecondaire(codeSecondaire), FNumero(numero) {}

 private:
  Cardinal FCode = 0;
  Cardinal FCodeSecondaire;
  Cardinal FNumero;
};
// Adds no data: the type alone tells it apart. A handler for it must come before one for its base,
// which would catch it too.
struct TExceptionInfosResultatParCodeAssert : TExceptionInfosResultatParCode {
  TExceptionInfosResultatParCodeAssert(Cardinal codeSecondaire, Cardinal numero)
      : TExceptionInfosResultatParCode("TExceptionInfosResultatParCodeAssert", codeSecondaire, numero) {}
};
// The reason is fixed by the type, so only the number of the article is asked for.
struct TExceptionInfosRPCArticleExistant : TExceptionInfosResultatParCode {
  explicit TExceptionInfosRPCArticleExistant(Cardinal numero)
      : TExceptionInfosResultatParCode("TExceptionInfosRPCArticleExistant",
                                       static_cast<Cardinal>(TypeCodeResultatSecondaireGeneral::eCRSGArticleExistant),
                                       numero) {}
};
[[noreturn]] void RaiseInfosException(TypeCodeResultatSecondaireGeneral codeSecondaire, Cardinal numero);
[[noreturn]] void RaiseInfosExceptionAssert(TypeCodeResultatSecondaireGeneral codeSecondaire, Cardinal numero);
