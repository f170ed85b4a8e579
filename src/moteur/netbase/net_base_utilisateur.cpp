// The settings that each user has for himself.
#include <fmt/format.h>

#include "moteur/netbase/net_base_mono_fichier.h"
#include "types/fichiers/directory.h"

IResultat TNetBaseMonoFichier::ChargerInfosUtilisateur(std::string_view infos, std::string_view titre) {
  IResultat erreurs;
  if (!infos.empty()) {
    try {
      Lecteur lecteur(infos);
      AjouterAErreur(erreurs, LireInfosUtilisateur(lecteur), titre);
    } catch (const std::exception& erreur) {
      const auto message = fmt::format("Exception ({}) en lisant les paramètres utilisateurs.", erreur.what());
      AjouterAErreur(erreurs, std::make_shared<TErreur>(message), titre);
    }
  }
  if (erreurs || infos.empty()) AjouterAErreur(erreurs, InitialiserInfosUtilisateur(), titre);
  Notifier(evt_FinLectureParametresUtilisateurs);
  AjouterAErreur(erreurs, FaireApresChargementUtilisateur(), titre);
  return erreurs;
}

IResultat TNetBaseMonoFichier::ChargerInfosUtilisateurDepuisFichier(Cardinal genre, Cardinal ident) {
  const Octets infos = TryLireFichier(NomFichierInfosUtilisateur(NomBase(), genre, ident)).value_or(Octets());
  return ChargerInfosUtilisateur(infos, "Chargement des paramètres utilisateur");
}

void TNetBaseMonoFichier::SauvegarderInfosUtilisateurDansFichier(Cardinal genre, Cardinal ident) {
  TBinaryFormatter infos;
  EcrireInfosUtilisateur(infos);
  const std::filesystem::path fichier = NomFichierInfosUtilisateur(NomBase(), genre, ident);
  TDirectory::CreateDirectory(fichier.parent_path());
  RemplacerFichier(fichier, infos.Contenu());
}

IResultat TNetBaseMonoFichier::LireInfosUtilisateurDansStream(Lecteur& flux) {
  return ChargerInfosUtilisateur(flux.ReadFlux(), "TNetBase.LireInfosUtilisateurDansStream");
}

IResultat TNetBaseMonoFichier::EcrireInfosUtilisateurDansStream(IFormatter& flux) {
  TBinaryFormatter infos;
  IResultat erreurs;
  AjouterAErreur(erreurs, EcrireInfosUtilisateur(infos), "TNetBase.EcrireInfosUtilisateurDansStream");
  flux.WriteFlux(infos.Contenu());
  return erreurs;
}
