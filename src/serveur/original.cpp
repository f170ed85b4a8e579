#include "serveur/original.h"

#include "moteur/netbase/exceptions_net.h"
#include "plateforme/fichiers/copies_partielles.h"
#include "plateforme/fichiers/fichiers.h"
#include "types/fichiers/file.h"

namespace {

constexpr Texte RS_PasEnregistree{"Original_RS_PasEnregistree",
                                  "La base %s n'a pas pu être enregistrée, et reste comme elle était. Il faut sur son "
                                  "disque trois fois sa taille, et "
                                  "le droit d'y écrire."};

}  // namespace

IResultat EnregistrerEnGardant(const TypeCopiesGardees& copies, TNetBaseCX& base, IProgression* progression) {
  const std::optional<EtatFichier> avant = TryEtat(base.NomBase());
  try {
    for (const auto& [fichier, copie] : copies) {
      EffacerCopiesPartielles(copie);
      RemplacerFichier(copie, LireFichier(fichier), Lecteurs::Proprietaire);
    }
    return base.EnregistrerBase(progression);
  } catch (const std::exception& erreur) {
    if (TryEtat(base.NomBase()) != avant) throw;
    for (const auto& [_, copie] : copies) TFile::Delete(copie);  // the room that they take may be what lacks
    IResultat total;
    AjouterAErreur(total, std::make_shared<TErreur>(TexteComplet(erreur)), RS_PasEnregistree(base.NomBase().native()));
    throw EExceptionEcritureFichier(total);
  }
}
