#include "services/interfaces/fichiers/fichier_parametre_utilisateur.h"

#include "moteur/fichiers/fichiers_base.h"
#include "moteur/netbase/net_base.h"
#include "services/fichiers/disque_transactionnel.h"
#include "services/service_cx.h"

void Definir(IServiceFichierParametreUtilisateur& s, TServiceCX& c) {
  const auto suppression = [&](decltype(&NomFichierInfosUtilisateur) nomFichier) {
    return [&c, nomFichier](Cardinal ident, bool& connecte, bool& inexistant) {
      const std::filesystem::path fichier = nomFichier(c.NetBase.NomBase(), 0, ident);
      inexistant = !EstFichierOuLien(fichier);
      connecte = ident == c.Utilisateur.GetIdent();
      if (!connecte) DisqueTransactionnel(c.NetBase.TransactionCourante()).Supprimer(fichier);
    };
  };
  s.SupprimerFichierParametreUtilisateur = suppression(NomFichierInfosUtilisateur);
  s.SupprimerFichierParametreImpression = suppression(NomFichierImpressionUtilisateur);
}
