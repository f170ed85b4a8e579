// The settings that each user has for himself.
#include <fmt/format.h>

#include "moteur/netbase/net_base_mono_fichier.h"
#include "types/fichiers/directory.h"

// Both the file and the stream end here. Empty infos means that nothing is stored for this user:
// no error is made of it, and InitialiserInfosUtilisateur gives the values instead.
IResultat TNetBaseMonoFichier::ChargerInfosUtilisateur(std::string_view infos, std::string_view titre) {
  IResultat erreurs;
  if (!infos.empty()) {
    try {
      Lecteur lecteur(infos);
      AjouterAErreur(erreurs, LireInfosUtilisateur(lecteur), titre);
    } catch (const std::exception& erreur) {
      // An exception is turned into an error of the result, so that the steps below still run and
      // listeners still hear that reading has ended.
      const auto message = fmt::format("Exception ({}) en lisant les paramètres utilisateurs.", erreur.what());
      AjouterAErreur(erreurs, std::make_shared<TErreur>(message), titre);
    }
  }
  // After an error part of the settings may already have been read, so the initial step runs then
  // too, and its own errors join the others.
  if (erreurs || infos.empty()) AjouterAErreur(erreurs, InitialiserInfosUtilisateur(), titre);
  Notifier(evt_FinLectureParametresUtilisateurs);
  AjouterAErreur(erreurs, FaireApresChargementUtilisateur(), titre);
  return erreurs;
}

IResultat TNetBaseMonoFichier::ChargerInfosUtilisateurDepuisFichier(TypeUtilisateurDeBase utilisateur,
                                                                    IProgression* progression) {
  constexpr const char* kTitre = "Chargement des paramètres utilisateur";
  if (progression) progression->Commencer(kTitre, 1);
  const std::filesystem::path fichier = NomFichierInfosUtilisateur(NomBase(), utilisateur.Genre, utilisateur.Ident);
  // When TryLireFichier gives no value, the empty octets lead to the first values, without an
  // error.
  return ChargerInfosUtilisateur(TryLireFichier(fichier).value_or(Octets()), kTitre);
}

void TNetBaseMonoFichier::SauvegarderInfosUtilisateurDansFichier(TypeUtilisateurDeBase utilisateur,
                                                                 IProgression* progression) {
  if (progression) progression->Commencer("Enregistrement des paramètres utilisateurs", 1);
  // The settings are gathered in memory first: an exception from EcrireInfosUtilisateur leaves the
  // existing file untouched.
  TBinaryFormatter infos;
  EcrireInfosUtilisateur(infos);
  const std::filesystem::path fichier = NomFichierInfosUtilisateur(NomBase(), utilisateur.Genre, utilisateur.Ident);
  TDirectory::CreateDirectory(fichier.parent_path());
  RemplacerFichier(fichier, infos.Contenu());
}

IResultat TNetBaseMonoFichier::SauvegarderBaseAvecInfosUtilisateurs(TypeUtilisateurDeBase utilisateur,
                                                                    TypeOptionGestionUtilisateur option,
                                                                    IProgression* progression) {
  IResultat erreurs = EnregistrerBase(progression);
  // Errors answered by EnregistrerBase do not stop the settings from being written, an exception
  // does. With oguEcritureSiGere the class decides, and as GestionParametresUtilisateur answers
  // false by default, nothing is written unless it is overridden.
  if (option == oguEcritureToujours || (option == oguEcritureSiGere && GestionParametresUtilisateur(false))) {
    SauvegarderInfosUtilisateurDansFichier(utilisateur, progression);
  }
  return erreurs;
}

void TNetBaseMonoFichier::FermerBaseAvecGestionParamUser(TypeUtilisateurDeBase utilisateur, IProgression* progression) {
  // Saving comes before closing, and an exception in it leaves the base open. A base that is not
  // loaded leaves the file of settings alone.
  if (EstChargee() && GestionParametresUtilisateur(false))
    SauvegarderInfosUtilisateurDansFichier(utilisateur, progression);
  FermerBase();
}

IResultat TNetBaseMonoFichier::LireInfosUtilisateurDansStream(Lecteur& flux) {
  return ChargerInfosUtilisateur(flux.ReadFlux(), "TNetBase.LireInfosUtilisateurDansStream");
}

IResultat TNetBaseMonoFichier::EcrireInfosUtilisateurDansStream(IFormatter& flux) {
  TBinaryFormatter infos;
  IResultat erreurs;
  AjouterAErreur(erreurs, EcrireInfosUtilisateur(infos), "TNetBase.EcrireInfosUtilisateurDansStream");
  // The block is written even after answered errors, so that LireInfosUtilisateurDansStream, which
  // expects one, stays in step with the stream.
  flux.WriteFlux(infos.Contenu());
  return erreurs;
}
