/*
 * Binds the operations of two services, one on responsables and one on their relations with
 * students, to the tables of c.Base. Each Definir fills the members of s with callables, and the
 * array forms are built from the single ones, which must therefore be assigned first. Deleting a
 * responsable reaches the relation service through c only when the deletion runs, not while
 * binding. The callables refer to c and its base, which must outlive them.
 */
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/lien_parente.h"
#include "domaine/eleves/profession.h"
#include "domaine/eleves/situation.h"
#include "domaine/referentiel/civilite.h"
#include "services/articles.h"
#include "services/interfaces/eleves/responsable.h"
#include "services/messages/envois.h"

void Definir(IServiceResponsable& s, TServiceCX& c) {
  using R = TypeResponsable;
  TBaseXiCX& base = c.Base;
  TXiResponsable& responsables = base.Responsable;
  // Shared by creation and replacement, which take whole articles. Each of these three fields also
  // has a setter below, with DesigneOuNul on the same table, so a change to one check belongs in
  // the other too.
  const auto verifierClesEtrangeres = [&base](const R& responsable) {
    base.Situation.VerifierReference(responsable.NumeroSituation, true);
    base.Civilite.VerifierReference(responsable.NumeroCivilite, true);
    base.Profession.VerifierReference(responsable.NumeroProfession, true);
  };

  s.CreerSurModele = CreationSurModele(responsables, verifierClesEtrangeres);
  s.Modifier = RemplacementDArticle(responsables, verifierClesEtrangeres);
  s.ModifierCivilite = Champ(responsables, &R::NumeroCivilite, DesigneOuNul(base.Civilite));
  s.ModifierCiviliteTableau = c.EnTableau(s.ModifierCivilite);
  s.ModifierSituation = Champ(responsables, &R::NumeroSituation, DesigneOuNul(base.Situation));
  s.ModifierSituationTableau = c.EnTableau(s.ModifierSituation);
  s.ModifierProfession = Champ(responsables, &R::NumeroProfession, DesigneOuNul(base.Profession));
  s.ModifierProfessionTableau = c.EnTableau(s.ModifierProfession);
  s.ModifierAutorisationEmail = Champ(responsables, &R::DestinataireEnvoiInfo);
  s.ModifierAutorisationEmailTableau = c.EnTableau(s.ModifierAutorisationEmail);
  s.ModifierAutorisationSMS = Champ(responsables, &R::SMSAutorise);
  s.ModifierAutorisationSMSTableau = c.EnTableau(s.ModifierAutorisationSMS);
  // The relations go through their own service rather than straight from the table, so that a
  // deletion from here follows the same path as one asked of that service.
  s.Supprimer = SuppressionDArticle(responsables, [&](Cardinal responsable) {
    c.Acceder<IServiceRelationEleveResponsable>().SupprimerTableau(
        base.RelationEleveResponsable.NumerosArticlesDeResponsableNumero(responsable), kAnnulerSiErreur);
    OublierDansLesMessages(c, GIM_Parent, responsable);
  });
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceRelationEleveResponsable& s, TServiceCX& c) {
  using R = TypeRelationEleveResponsable;
  TBaseXiCX& base = c.Base;
  TXiRelationEleveResponsable& relations = base.RelationEleveResponsable;
  const auto verifier = [&base](const R& relation) {
    base.Eleve.VerifierReference(relation.NumeroEleve, false);
    base.Responsable.VerifierReference(relation.NumeroResponsable, false);
    base.LienParente.VerifierReference(relation.NumeroLienParente, true);
    // Level 1 or 2 passes; 0 or 3 fails the check. No setter below touches the level or the two
    // ends, so they change only through Modifier, which is given this check.
    VerifierContexte(relation.Niveau == 1 || relation.Niveau == 2);
  };

  s.CreerSurModele = CreationSurModele(relations, verifier);
  s.Modifier = RemplacementDArticle(relations, verifier);
  s.ModifierDestinataireBulletin = Champ(relations, &R::DestinataireBulletin);
  s.ModifierDestinataireBulletinTableau = c.EnTableau(s.ModifierDestinataireBulletin);
  s.ModifierDestinataireCourrier = Champ(relations, &R::DestinataireCourrier);
  s.ModifierDestinataireCourrierTableau = c.EnTableau(s.ModifierDestinataireCourrier);
  s.ModifierLienParente = Champ(relations, &R::NumeroLienParente, DesigneOuNul(base.LienParente));
  s.ModifierLienParenteTableau = c.EnTableau(s.ModifierLienParente);
  s.Supprimer = SuppressionDArticle(relations);
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
