#include "services/interfaces/references/libelles.h"

#include "domaine/eleves/eleve.h"
#include "domaine/eleves/modalite_admission.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/ressources/ressource.h"
#include "services/articles.h"
#include "services/interfaces/eleves/eleve.h"
#include "services/interfaces/eleves/responsable.h"
#include "services/interfaces/ressources/professeur.h"

namespace {

// `detacher` takes a label from those who bear it.
template <typename Table>
void DefinirLibelles(auto& s, Table& table, auto detacher) {
  s.Creer = CreationParLibelle(table, &Table::R::Libelle);
  s.ModifierLibelle = Champ(table, &Table::R::Libelle);
  s.Supprimer = SuppressionDArticle(table, detacher);
}

}  // namespace

void Definir(IServiceCivilite& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  s.Creer = CreationParLibelle(base.Civilite, &TypeCivilite::Nom);
  s.ModifierNom = Champ(base.Civilite, &TypeCivilite::Nom, VerifierModifiable);
  s.Supprimer = SuppressionDArticle(base.Civilite, [&](Cardinal civilite) {
    const Cardinal vide = base.Civilite.FNumeroArticleVide;
    const TCardinalDynArray professeurs = base.Ressource.NumerosArticlesDeCiviliteNumero(civilite);
    if (!professeurs.empty())
      c.Acceder<IServiceProfesseur>().ModifierCiviliteDuTableau(professeurs, vide, kAnnulerSiErreur);
    c.Acceder<IServiceEleve>().ModifierCiviliteTableau(base.Eleve.NumerosArticlesDeCiviliteNumero(civilite), vide,
                                                       kAnnulerSiErreur);
  });
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceModaliteAdmission& s, TServiceCX& c) {
  DefinirLibelles(s, c.Base.ModaliteAdmission, [&c](Cardinal modalite) {
    c.Acceder<IServiceEleve>().ModifierModaliteAdmissionTableau(
        c.Base.Eleve.NumerosArticlesDeModaliteAdmissionNumero(modalite), 0, kAnnulerSiErreur);
  });
}

void Definir(IServiceLienParente& s, TServiceCX& c) {
  DefinirLibelles(s, c.Base.LienParente, [&c](Cardinal lien) {
    c.Acceder<IServiceRelationEleveResponsable>().ModifierLienParenteTableau(
        c.Base.RelationEleveResponsable.NumerosArticlesDeLienParenteNumero(lien), 0, kAnnulerSiErreur);
  });
  s.CreerLienPareneteSurModele = CreationSurModele(c.Base.LienParente);
  s.Modifier = RemplacementDArticle(c.Base.LienParente);
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceProfession& s, TServiceCX& c) {
  DefinirLibelles(s, c.Base.Profession, [&c](Cardinal profession) {
    c.Acceder<IServiceResponsable>().ModifierProfessionTableau(
        c.Base.Responsable.NumerosArticlesDeProfessionNumero(profession), 0, kAnnulerSiErreur);
  });
  s.CreerSurModele = CreationSurModele(c.Base.Profession);
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceSituation& s, TServiceCX& c) {
  DefinirLibelles(s, c.Base.Situation, [&c](Cardinal situation) {
    c.Acceder<IServiceResponsable>().ModifierSituationTableau(
        c.Base.Responsable.NumerosArticlesDeSituationNumero(situation), 0, kAnnulerSiErreur);
  });
  s.CreerSurModele = CreationSurModele(c.Base.Situation);
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
