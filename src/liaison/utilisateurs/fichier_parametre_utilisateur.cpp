#include "liaison/utilisateurs/fichier_parametre_utilisateur.h"

#include "moteur/fichiers/fichiers_base.h"
#include "moteur/netbase/net_base.h"
#include "types/fichiers/file.h"
#include "utilisateurs/utilisateur_connecte.h"

void Definir(IServiceFichierParametreUtilisateur& s, const TNetBase& netBase, const IUtilisateurConnecte& utilisateur) {
  const auto suppression = [&](decltype(&NomFichierInfosUtilisateur) nomFichier) {
    return [&netBase, &utilisateur, nomFichier](Cardinal ident, bool& connecte, bool& inexistant) {
      const std::filesystem::path fichier = nomFichier(netBase.NomBase(), 0, ident);
      inexistant = !TFile::Exists(fichier);
      connecte = ident == utilisateur.GetIdent();
      if (!connecte) TFile::Delete(fichier);
    };
  };
  s.SupprimerFichierParametreUtilisateur = suppression(NomFichierInfosUtilisateur);
  s.SupprimerFichierParametreImpression = suppression(NomFichierImpressionUtilisateur);
}
