/*
 * Fits the school's base to the version being handled and repairs what older versions left. The
 * set of tables is adjusted before the inherited instantiation, and the data is converted after
 * the inherited loading step. A change of time grid is bracketed by a start and an end call, which
 * share ConversionGrille and a state flag.
 */
#include "domaine/net_base.h"

#include <stdexcept>

#include "domaine/anciens/apport_matiere.h"
#include "domaine/cours/cours.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/ressources/ressource.h"

TNetBaseCX::TNetBaseCX(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement)
    : TNetBaseClientServeurCX(baseXi, std::move(environnement)), FBaseXiCX(baseXi) {
  FBaseXiCX.InfosNetBase = this;
  // The files of a base lie in a folder of its name.
  FSurNomBase = Evenements().Add([this](TNetBase&, TypeEvenementNetBase evenement) {
    if (evenement == evt_NomBaseChange) FBaseXiCX.FichierExterne.ResetConfiguration(NomBase());
  });
}

// The tables of contributions come and go with the versions that have them.
void TNetBaseCX::InstancierNetDonnees() {
  const auto* apports = FBaseXiCX.TableDeClasse<TXiApportMatiere>();
  const bool anciens = VersionInferieureATableau(GetVersion(), {7, 0, 99});
  if (anciens && !apports) {
    FBaseXiCX.AjouterTable<TXiApportMatiere>(FBaseXiCX);
    FBaseXiCX.AjouterTable<TXiRelationApportPeriode>(FBaseXiCX);
    FBaseXiCX.DeclarerReferences();
  } else if (apports && !anciens) {
    // The relation table goes before the contributions, the reverse of the order in which they
    // were added. References are then declared anew, as after an addition.
    FBaseXiCX.RetirerTable(*FBaseXiCX.TableDeClasse<TXiRelationApportPeriode>());
    FBaseXiCX.RetirerTable(*apports);
    FBaseXiCX.DeclarerReferences();
  }
  TNetBaseClientServeurCX::InstancierNetDonnees();
}

void TNetBaseCX::CommencerConversionGrilleHoraire(const TypeParametresTemps& grille) {
  // The check works on a temporary copy, so `grille` stays as given, and a bad grid throws before
  // any state has changed.
  if (!TypeParametresTemps(grille).CalculerGrille()) throw std::invalid_argument("Grille horaire incorrecte");
  FBaseXiCX.ConversionGrille.emplace(grille);
  ActiverEtatBase(ebEnConversionGrilleHoraire);
}

void TNetBaseCX::TerminerConversionGrilleHoraire() {
  // The flag falls before the grid is dropped, mirroring the start, where the grid is set first.
  DesactiverEtatBase(ebEnConversionGrilleHoraire);
  FBaseXiCX.ConversionGrille.reset();
}

IResultat TNetBaseCX::FaireApresChargementBase(IProgression* progression) {
  IResultat erreurs = TNetBaseClientServeurCX::FaireApresChargementBase(progression);
  if (GetEtatsBase()[ebEnChargementDepuisStream]) FBaseXiCX.Cours.RectifierCoursApresLecture();
  TInfosConversionAvant8& avant8 = FBaseXiCX.Ressource.ConversionAvant8;
  // Both conversions run even if the first reports errors; each adds its own under its label.
  AjouterAErreur(erreurs, avant8.ConvertirPourCursusAvant8(), "Cursus des ressources");
  AjouterAErreur(erreurs, avant8.ConvertirIdentPartitionEnRelationPartition(), "Partitions des ressources");
  return erreurs;
}
