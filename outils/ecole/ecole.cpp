/*
 * Builds the demonstration school in memory and saves it as one file. The constructor sets the
 * time grid while the base is being created, then runs the filling steps in turn on a single
 * Chantier, which carries the plan and the numbers of what has been made so far. Ecrire takes the
 * image of the base as it stands, so changes made to Xi after construction are saved with it.
 */
#include "ecole.h"

#include <fmt/format.h>

#include "application/information_application.h"
#include "chantier.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/ressources/ressource.h"
#include "moteur/fichiers/formats.h"
#include "noms.h"
#include "plateforme/fichiers/fichiers.h"

Ecole::Ecole(const PlanEcole& plan, const std::filesystem::path& fichier)
    : Net(Xi, {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()}),
      FFichier(fichier) {
  Chantier chantier(Xi, plan);
  Xi.FichierExterne.SetInstanciateurConfiguration(ConfigurationFichierExterneCX);
  Net.SetNomBase(fichier);
  Net.CreerBaseMemoire([&](TNetBase&) { ParametrerGrille(chantier); }, true);
  // The order is part of the contract: RemplirDocuments, for one, looks up teachers, students and
  // placed courses made by steps before it.
  for (const auto remplir : {RemplirEtablissement, RemplirReferences, RemplirRessources, RemplirEleves,
                             RemplirResponsables, RemplirCours, RemplirStructure, RemplirSuivi, RemplirReservations,
                             RemplirDocuments, RemplirCursus, RemplirProtections, PublierEcole}) {
    remplir(chantier);
  }
  const TypeRessource& professeur = Xi.Ressource.Get(chantier.Departements.front().Professeurs.front());
  Compte = {professeur.Prenom + " " + professeur.Nom, professeur.Identifiant, professeur.MotDePasse};
}

void Ecole::Ecrire() {
  Octets image;
  if (const IResultat erreur = Net.ControleBase().EcrireImage(image)) DeclencherException(erreur);
  RemplacerFichier(FFichier, image, Lecteurs::Proprietaire);
}

std::string Chantier::MotDePasse() {
  return fmt::format("{}-{}-{}", UnDe(kMotsDePasse), UnDe(kMotsDePasse), 10 + Hasard(90));
}

TColor CouleurDeRang(Cardinal rang) {
  // Multiplying by 137 sends neighbouring ranks to distant hues: rank 3 gives 51 degrees, rank 5
  // gives 325. Saturation stays between 28 and 57 and value between 84 and 100, so the colours
  // remain pale.
  return TUtilitairesCouleur::HSVtoRGB({.Teinte = static_cast<double>(rang * 137 % 360),
                                        .Saturation = 28.0 + rang * 7 % 30,
                                        .Valeur = 100.0 - rang % 17});
}
