/*
 * Fills in the operations on subjects and on the pairs of incompatible subjects. Changes to a
 * subject go through setters that share the same right and the same check that it is modifiable.
 * Deleting one first makes every refusal it can, then removes what depends on the subject, partly
 * through the services that own those rows, and takes the subject itself last. An incompatibility
 * between two different subjects is stored as two mirrored rows, and the pair operations keep both
 * in step.
 */
#include "services/interfaces/pedagogie/matiere.h"

#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_matieres.h"
#include "domaine/cursus/matiere_cursus.h"
#include "domaine/cursus/relation_programme_ressource.h"
#include "domaine/ressources/relation_ressource_matiere.h"
#include "regles/cursus/matieres.h"
#include "regles/ressources/identifiants.h"
#include "services/articles.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/ressources/ressource.h"

namespace {

void VerifierIdentifiantDeMatiereLibre(const TXiMatiere& matieres, Cardinal, const std::string& identifiant) {
  const PlageArticles candidats = matieres.FIndexParIdentifiant.Egaux(identifiant);
  // The index only narrows the search; the refusal depends on AvecCetIdentifiant finding a holder
  // of the identifier among the candidates.
  if (AvecCetIdentifiant(matieres, candidats, &TypeMatiere::Identifiant, identifiant) != 0) {
    Refuser<TResultatBaseIdentifiantDejaAffecte>();
  }
}

// Whole associations go, and only these: another programme may use the same IdentRPR.
void EnleverDesProgrammes(TXiRelationProgrammeRessource& relations, Cardinal matiere) {
  for (const Cardinal numero : relations.NumerosArticlesDeMatiereNumero(matiere)) {
    // One association can hold several rows for this subject. If rows 10 and 11 share programme
    // and IdentRPR, handling 10 deletes both, and 11 is then skipped because it is no longer
    // found.
    const TypeRelationProgrammeRessource* relation = relations.TryGet(numero);
    if (!relation) continue;
    DetruireArticles(relations,
                     relations.FIndexParProgrammeEtIdent.Lister(relation->NumeroProgramme, relation->IdentRPR));
  }
}

void SupprimerMatiere(const TServiceCX& c, Cardinal matiere) {
  TBaseXiCX& base = c.Base;
  // The right and the two uses that forbid deletion are tested before anything is touched, so
  // these refusals leave the subject whole.
  c.Exiger(TypeDroit::SuppressionDeMatiere);
  if (MatiereEstUtilisee(base, matiere)) Refuser<TResultatBaseSuppressionElementImpossible>();
  if (base.MatiereCursus.NombreMatiereCursusDeMatiereNumero(matiere) != 0) {
    Refuser<TResultatBaseElementAffecteAAutreElement>();
  }
  EnleverDesProgrammes(base.RelationProgrammeRessource, matiere);
  // Listing the pairs by first subject is enough: deleting one also removes its mirror. The
  // mirrors are not in this list, as their first subject is the other one.
  c.Acceder<IServiceIncompatibiliteMatieres>().SupprimerTableau(
      base.RelationMatieres.NumerosArticlesDeMatiere1Numero(matiere), kAnnulerSiErreur);
  c.Acceder<IServiceFamille>().EnleverSousFamillesAElementDuGenre(GF_Matieres, matiere, kAnnulerSiErreur);
  for (const Cardinal numero : base.RelationRessourceMatiere.NumerosArticlesDeMatiereNumero(matiere)) {
    // The numbers were listed before the loop, and an earlier EnleverMatiere may already have
    // taken this link away.
    if (!base.RelationRessourceMatiere.Existe(numero)) continue;
    // A copy, because the call below may destroy the row it was read from.
    const TypeRelationRessourceMatiere relation = base.RelationRessourceMatiere.Get(numero);
    c.Acceder<IServiceRessource>().EnleverMatiere(relation.NumeroRessource, relation.GenreRessource, matiere);
  }
  // Comes last, so that no dependent row is left pointing to a missing subject.
  base.Matiere.DetruireCS(matiere);
}

void DefinirChampsDeMatiere(IServiceMatiere& s, TServiceCX& c) {
  using R = TypeMatiere;
  // Gives the fields below one common guard: the right to modify subjects, then a modifiable
  // subject, then the field's own controls, if it has some.
  const auto champ = [&c](auto membre, auto... controles) {
    return Champ(c.Base.Matiere, membre, Droit(c, TypeDroit::ModificationDeMatiere), VerifierModifiable, controles...);
  };
  s.ModifierCode = champ(&R::CodeMatiere);
  s.ModifierLibelle = champ(&R::Libelle);
  s.ModifierNomComplet = champ(&R::NomComplet);
  s.ModifierIdentifiant = champ(&R::Identifiant, VerifierIdentifiantDeMatiereLibre);
  s.EffacerIdentifiantTableau = [&](const TCardinalDynArray& matieres, TypeOptionOperationTableau option) {
    // The list form is built at each call from the single setter, so clearing keeps that setter's
    // guard and controls.
    return c.EnTableau(s.ModifierIdentifiant)(matieres, "", option);
  };
  s.ModifierCoeff = champ(&R::CoeffCCCA);
  s.ModifierMaxHeuresJour = champ(&R::MaxHeuresJour);
  // List forms are built from the single setter, which must therefore be assigned first.
  s.ModifierMHJDuTableau = c.EnTableau(s.ModifierMaxHeuresJour);
  s.ModifierMaxHeuresHebdo = champ(&R::MaxHeuresHebdo);
  s.ModifierMHHDuTableau = c.EnTableau(s.ModifierMaxHeuresHebdo);
  s.ModifierCouleur = champ(&R::CouleurMatiere);
  s.ModifierCouleurTableau = c.EnTableau(s.ModifierCouleur);
  s.ModifierPublication = champ(&R::EstPublie);
  s.ModifierPublicationTableau = c.EnTableau(s.ModifierPublication);
  s.ModifierNonImprimable = champ(&R::NonImprimable);
  s.ModifierProprio = champ(&R::Proprietaire);
  s.ModifierProprioTableau = c.EnTableau(s.ModifierProprio);
}

}  // namespace

void Definir(IServiceMatiere& s, TServiceCX& c) {
  TXiMatiere& matieres = c.Base.Matiere;

  s.Creer = [&](const std::string& code, const std::string& libelle, Cardinal& cree) {
    c.Exiger(TypeDroit::CreationDeMatiere);
    cree = matieres.Creer([&](TypeMatiere& matiere) {
      matiere.CodeMatiere = code;
      matiere.Libelle = libelle;
    });
    // A new subject is made incompatible with itself, except under these two labels, where the
    // pair is left out.
    if (libelle == LibelleMatiereReservationSalles() || libelle == LibelleMatiereAPreciser()) return;
    Cardinal paire = 0;
    // Both sides being the same subject, this makes one row and no mirror. Its number is not used
    // further.
    c.Acceder<IServiceIncompatibiliteMatieres>().Creer(cree, cree, paire);
  };
  s.ModifierChampsImportation = [&](Cardinal numero, const std::string& code, const std::string& libelle,
                                    const std::string& nomComplet, Cardinal maxJour, Cardinal maxHebdo,
                                    const std::string& identifiant) {
    // These two checks are made by hand because this operation bypasses the field setters, in
    // order to write its six fields in one modification.
    c.Exiger(TypeDroit::ModificationDeMatiere);
    VerifierModifiable(matieres, numero);
    matieres.Modifier(numero, [&](TypeMatiere& matiere) {
      matiere.CodeMatiere = code;
      matiere.Libelle = libelle;
      matiere.NomComplet = nomComplet;
      matiere.MaxHeuresJour = maxJour;
      matiere.MaxHeuresHebdo = maxHebdo;
      matiere.Identifiant = identifiant;
    });
  };
  DefinirChampsDeMatiere(s, c);
  s.Supprimer = [&c](Cardinal matiere) { SupprimerMatiere(c, matiere); };
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceIncompatibiliteMatieres& s, TServiceCX& c) {
  TXiRelationMatieres& paires = c.Base.RelationMatieres;
  const auto verifier = [&c](Cardinal matiere1, Cardinal matiere2) {
    for (const Cardinal matiere : {matiere1, matiere2}) c.Base.Matiere.VerifierReference(matiere, false);
  };
  const auto creer = [&paires](Cardinal matiere1, Cardinal matiere2) {
    return paires.Creer([&](auto& paire) {
      paire.NumeroMatiere1 = matiere1;
      paire.NumeroMatiere2 = matiere2;
    });
  };
  const auto detruire = [&paires](Cardinal matiere1, Cardinal matiere2) {
    const Cardinal paire = paires.NumeroArticleDeMatiere1EtMatiere2(matiere1, matiere2);
    // Refuses rather than ignoring a missing pair, so making two subjects compatible needs both
    // rows to be there.
    if (paire == 0) Refuser<TResultatBaseSuppressionImpossible>(&paires);
    paires.DetruireCS(paire);
  };

  // Captures by value, since the three helpers are locals that end with this function. For 3 and 5
  // it stores 3-5 and 5-3 and returns the number of 3-5; for 4 and 4 it stores a single row. Both
  // subjects are checked before the first row is written.
  s.Creer = [=](Cardinal matiere1, Cardinal matiere2, Cardinal& cree) {
    verifier(matiere1, matiere2);
    cree = creer(matiere1, matiere2);
    if (matiere1 != matiere2) creer(matiere2, matiere1);
  };
  s.RendreCompatible = [=](Cardinal matiere1, Cardinal matiere2) {
    verifier(matiere1, matiere2);
    // The mirror goes first: if it is missing, the refusal comes while the direct row is still in
    // place. A subject paired with itself has no mirror to remove.
    if (matiere1 != matiere2) detruire(matiere2, matiere1);
    detruire(matiere1, matiere2);
  };
  // Either row of a pair may be named. Deleting 5-3 removes 3-5, then 5-3.
  s.Supprimer = [&](Cardinal numero) {
    const TypeRelationMatieres paire = paires.Get(numero);
    return s.RendreCompatible(paire.NumeroMatiere1, paire.NumeroMatiere2);
  };
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
