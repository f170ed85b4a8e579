#include "ecole.h"

#include <fmt/format.h>

#include "application/informationapplication.h"
#include "chantier.h"
#include "domaine/ressource.h"
#include "moteur/formats.h"
#include "noms.h"
#include "plateforme/fichiers.h"

Ecole::Ecole(const PlanEcole& plan, const std::filesystem::path& fichier)
    : Net(Xi, {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()}),
      FFichier(fichier) {
  Chantier chantier(Xi, plan);
  Net.SetNomBase(fichier);
  Net.CreerBaseMemoire([&](TNetBase&) { ParametrerGrille(chantier); }, true);
  RemplirEtablissement(chantier);
  RemplirRessources(chantier);
  RemplirEleves(chantier);
  RemplirCours(chantier);
  PublierEcole(chantier);
}

void Ecole::Ecrire() {
  Octets image;
  if (const IResultat erreur = Net.ControleBase().EcrireImage(image)) DeclencherException(erreur);
  RemplacerFichier(FFichier, image);
}

CompteEcole Ecole::PremierEnseignant() const {
  const TypeRessource& professeur = Xi.Ressource.Get(Xi.Ressource.GetNumeroArticleVide(TypeGenreRessource::Salle) + 1);
  return {professeur.Prenom + " " + professeur.Nom, professeur.Identifiant, professeur.MotDePasse};
}

std::string Chantier::MotDePasse() {
  return fmt::format("{}-{}-{}", UnDe(kMotsDePasse), UnDe(kMotsDePasse), 10 + Hasard(90));
}

TColor CouleurDeRang(Cardinal rang) {
  return TUtilitairesCouleur::HSVtoRGB({.Teinte = static_cast<double>(rang * 137 % 360),
                                        .Saturation = 28.0 + rang * 7 % 30,
                                        .Valeur = 100.0 - rang % 13});
}
