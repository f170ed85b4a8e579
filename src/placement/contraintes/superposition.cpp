// A resource is in one course at a time, with some places between two of them; a group has only so many rooms.

#include "domaine/base_xi.h"
#include "domaine/parametres/demi_pension.h"
#include "placement/contraintes/contraintes.h"
#include "placement/contraintes/cumul.h"

namespace {

// The order decides: an imposed course is reported as locked even when it is protected too.
// Protection takes both the course's own setting and the master's answer for this cousin.
TypeSymptome SymptomeCousinage(const TContexteEval& c, const TCousinage& cousin) {
  if (cousin.Cours->Etat == TypeEtatCours::Impose) return DOccupeVerrouille;
  const bool protege =
      cousin.Cours->Protection != TypeProtectionAcces::AccesLibre && c.Master.EstProtege(cousin.NumeroCousin);
  return protege ? DOccupeProtege : DOccupe;
}

// Places that follow each other and are full in the same weeks make one mark.
void MarquerSaturation(const TContexteEval& c, const TRessourceEvaluee& groupe, Integer jour, TCumul occupation,
                       Marques& marques) {
  // `fin` is one past the last place that a start can cover: starts 2 to 5 with a length of 2
  // cover 2 to 6, so `fin` is 7. The loop goes up to it because that extra turn, with no full
  // weeks, closes the last run.
  const TypeHoraire premier = c.GrilleEval.Debut.Horaire, fin = c.GrilleEval.Fin.Horaire + c.Duree;
  TypeDomaine saturees;
  TypeHoraire depuis = premier;
  for (TypeHoraire h = premier; h <= fin; ++h) {
    for (const TCousinage& cousin : groupe.Fixes[jour]) {
      // The sum comes in with the rooms asked for but no cousin, so `avant` is false at the first
      // place and each cousin found there is added.
      const bool avant = h > premier && cousin.Chevauche(h - 1, 1), ici = cousin.Chevauche(h, 1);
      if (ici && !avant) occupation.Incrementer(cousin.Domaine);
      if (avant && !ici) occupation.Decrementer(cousin.Domaine);
    }
    // The course's own demand is in the sum: of 3 rooms with 1 asked for, 2 cousins still fit, and
    // a third makes 4, over the limit.
    const TypeDomaine ici =
        h < fin ? occupation.DomaineDepassantSeuil(groupe.Contenu->NombreSalles, c.Domaine()) : TypeDomaine();
    if (ici == saturees) continue;
    marques.Ajouter(&groupe, DGroupeSature, GrilleChevauchement(c.GrilleEval, {jour, depuis}, h - depuis, c.Duree),
                    saturees);
    saturees = ici;
    depuis = h;
  }
}

}  // namespace

void ContrainteSuperposition(const TContexteEval& c, Marques& marques) {
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    // Groups are left to ContraintePicOccupation, since several courses may hold them at once.
    if (ressource.EstGroupeSalles()) continue;
    for (const TCousinage& cousin : ressource.Fixes.Tous) {
      const TypeGrille debuts = c.Chevauchement(cousin);
      if (!GrilleEstVide(debuts))
        marques.Ajouter(&ressource, SymptomeCousinage(c, cousin), debuts, cousin.Domaine, &cousin);
    }
  }
}

void ContraintePicOccupation(const TContexteEval& c, Marques& marques) {
  for (const TRessourceEvaluee& groupe : c.RessourcesEvaluees) {
    if (!groupe.EstGroupeSalles()) continue;
    TCumul demandees;
    // Each domain is one room asked for in its weeks. MarquerSaturation takes the sum by value, so
    // every day starts from the demand alone.
    for (const TypeDomaine semaines : groupe.Synchrones) demandees.Incrementer(semaines);
    for (const Integer jour : c.Jours()) MarquerSaturation(c, groupe, jour, demandees, marques);
  }
}

void ContrainteEspacementCours(const TContexteEval& c, Marques& marques) {
  const TypeParametresDemiPension& reglages = *c.Base().DemiPension;
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    const TypeHoraire espacement =
        EnHoraire(ressource.EstProfesseur() ? reglages.EspacementMinimumProfesseur : reglages.EspacementMinimumClasse);
    // Rooms get the class setting above but are dropped here; 0 means that no gap is asked for.
    if (ressource.EstSalle() || espacement == 0) continue;
    for (const TCousinage& cousin : ressource.Fixes.Tous) {
      marques.Ajouter(&ressource, DEspacementCours, c.DebutsAvant(cousin, espacement), cousin.Domaine, &cousin);
      marques.Ajouter(&ressource, DEspacementCours, c.DebutsApres(cousin, espacement), cousin.Domaine, &cousin);
    }
  }
}
