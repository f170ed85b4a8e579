#include "moteur/netbase/net_base_mono_fichier.h"

#include <fmt/format.h>

#include <algorithm>

#include "moteur/modifications/etat_passager.h"
#include "moteur/netbase/exceptions_net.h"
#include "plateforme/erreurs_systeme.h"
#include "plateforme/fichiers/disque.h"
#include "types/fichiers/directory.h"

namespace fs = std::filesystem;

namespace {

void ExigerDisquePret(const fs::path& fichier) {
  const TDisqueInfos disque(fichier.parent_path());
  if (!disque.LeDisqueEstPret()) Lever<EExceptionEcritureDisqueNonPret>(disque.GetMessage());
}

// The file beside a base that would be copied over its successor, when that one has another extension.
fs::path Homonyme(fs::path nomBase, const fs::path& successeur) {
  return nomBase.replace_extension(successeur.extension());
}

// As SetNomBase takes it: a name without extension gets that of the base.
fs::path NomComplet(fs::path nom, const TNetFichier& controle) {
  return nom.has_extension() ? nom : nom.replace_extension(controle.GetSuffixe());
}

}  // namespace

TFichiers TNetBaseMonoFichier::NomsFichiers() const {
  TFichiers noms;
  for (const auto& fichier : NetFichiers()) {
    if (fichier->LeFichierExiste()) noms.push_back(fichier->GetNomFichier());
  }
  return noms;
}

void TNetBaseMonoFichier::FermerFichiers() {
  for (const auto& fichier : NetFichiers()) fichier->FermerFichier();
}

void TNetBaseMonoFichier::VerrouillerFichiers(const TypeOuvertureBase& ouverture, Fichiers fichiers) {
  IResultat erreur;
  const auto& strategies = ouverture.Strategies;
  for (auto mode = strategies.begin(); mode != strategies.end(); ++mode) {
    TFichiers refuses;
    erreur = OuvrirDansCeMode(*mode, fichiers, refuses);
    if (!erreur) {
      FModeOuvertureFichier = *mode;
      if (ouverture.Gestionnaire) ouverture.Gestionnaire->ModeAtteint(*this, *mode);
      return;
    }
    FermerFichiers();
    const auto suivant = std::next(mode) == strategies.end() ? std::nullopt : std::optional(*std::next(mode));
    if (ouverture.Gestionnaire) ouverture.Gestionnaire->ModeRefuse(*this, *mode, refuses, suivant);
  }
  throw EExceptionVerrouillageFichier(erreur);
}

IResultat TNetBaseMonoFichier::OuvrirDansCeMode(TypeModeOuvertureFichier mode, Fichiers fichiers, TFichiers& refuses) {
  IResultat erreurs;
  TFichiers manquants;
  for (const auto& fichier : NetFichiers()) {
    fichier->FermerFichier();
    if (fichiers == Fichiers::Existants && !fichier->LeFichierExiste()) {
      manquants.push_back(fichier->GetNomFichier());
    } else if (const IResultat erreur =
                   fichiers == Fichiers::Nouveaux ? fichier->CreerFichier(mode) : fichier->OuvrirFichier(mode)) {
      refuses.push_back(fichier->GetNomFichier());
      AjouterAErreur(erreurs, erreur, erreur->GetMessage());
    }
  }
  if (!manquants.empty()) SignalerFichiersManquants(manquants);
  return erreurs;
}

TListeNetFormatterClass::Infos TNetBaseMonoFichier::AnalyserFichierPourOuverture(const fs::path& nom) const {
  const auto infos = Environnement().Formats->LireInfosVersionFichier(nom);
  if (infos.resultat == -3) Lever<EExceptionNet>("Le fichier n'existe pas !");
  if (infos.resultat == -2) Lever<EExceptionNet>(RaisonSysteme(infos.refus));
  if (infos.resultat != 1) Lever<EExceptionNet>("Fichier invalide");
  ControlerVersionFichier(*infos.format, infos.version);
  return infos;
}

void TNetBaseMonoFichier::ControlerVersionFichier(const TNetFormatter&, const TypeVersion& version) const {
  if (!VersionInferieureOuEgale(version, GetVersionEcriture(), 3)) {
    Lever<EExceptionNet>("Lecture de base ultérieure impossible");
  }
}

IResultat TNetBaseMonoFichier::LireBaseDepuisFichiers(const fs::path& nom, const TypeOuvertureBase& ouverture) {
  RefuserEnTransaction("LireBase");
  const auto infos = AnalyserFichierPourOuverture(nom);
  SetProduitLu(infos.format->GetProduitOrsolen());
  SetVersion(infos.version, true);
  SetNomBase(nom);
  IResultat erreurs;
  try {
    VerrouillerFichiers(ouverture, Fichiers::Existants);
    OuvrirBase();
    erreurs = LireBase(ouverture.Progression);
    if (GestionParametresUtilisateur(true))
      ChargerInfosUtilisateurDepuisFichier(ouverture.Utilisateur, ouverture.Progression);
    PasserEnVersionEcriture();
    ControlerApresLecture();
  } catch (...) {
    if (EstChargee()) FermerBase();
    FermerFichiers();
    throw;
  }
  Notifier(evt_FinLectureBase);
  FaireApresOuvertureBase();
  return erreurs;
}

// The files of an older base stay until the base is written in today's format.
void TNetBaseMonoFichier::PasserEnVersionEcriture() {
  if (VersionsEgales(GetVersion(), GetVersionEcriture(), 3)) return;
  FFichiersObsoletes = NomsFichiers();
  std::erase(FFichiersObsoletes, NomBase());
  SetVersion(GetVersionEcriture(), false);
}

void TNetBaseMonoFichier::LireParametresSeulement(const fs::path& nom) {
  RefuserEnTransaction("LireParametresSeulement");
  const auto infos = AnalyserFichierPourOuverture(nom);
  SetProduitLu(infos.format->GetProduitOrsolen());
  SetVersion(infos.version, false);
  FermerFichiers();  // those of the base before
  SetNomBase(nom);
  OuvrirBase();
  ControleBase().LireParametresSeulement();
}

void TNetBaseMonoFichier::CreerBaseAvecFichiers(const fs::path& nom, const std::function<void(TNetBase&)>& parametrer,
                                                const TypeOuvertureBase& ouverture) {
  RefuserEnTransaction("CreerBaseAvecFichiers");
  const EtatPassager etat(*this, ebEnCreation);
  SetNomBase(nom);
  try {
    VerrouillerFichiers(ouverture, Fichiers::Nouveaux);
    if (ouverture.Progression) ouverture.Progression->Commencer("Création de la base " + NomBase().string(), 1);
    CreerBaseMemoire(parametrer, true);
    InitialiserInfosUtilisateur();
    SauvegarderBaseAvecInfosUtilisateurs(ouverture.Utilisateur, oguEcritureSiGere, ouverture.Progression);
  } catch (...) {
    if (EstChargee()) FermerBase();
    FermerFichiers();
    throw;
  }
  FaireApresOuvertureBase();
}

IResultat TNetBaseMonoFichier::EnregistrerBase(IProgression* progression) {
  ExigerDisquePret(NomBase());
  return EcrireBase(progression);
}

IResultat TNetBaseMonoFichier::EnregistrerSous(const fs::path& nomDemande, const TypeSelectionFichiers& accompagnants,
                                               const TypeOuvertureBase& ouverture) {
  ExigerChargee();
  const fs::path ancienNom = NomBase(), nom = NomComplet(nomDemande, ControleBase());
  std::error_code different;
  if (fs::equivalent(nom, ancienNom, different))
    return SauvegarderBaseAvecInfosUtilisateurs(ouverture.Utilisateur, oguEcritureSiGere, ouverture.Progression);
  const EtatPassager etat(*this, ebEnEnregistrerSous);
  const bool remplace = fs::exists(nom), ouverte = ControleBase().EstOuvert();
  const TypeModeOuvertureFichier ancienMode = FModeOuvertureFichier;
  // What an older base has in other files stays with it.
  const TFichiers obsoletes = std::exchange(FFichiersObsoletes, {});
  TFichiers aLaisser = obsoletes;
  aLaisser.insert(aLaisser.end(), {ancienNom, Homonyme(ancienNom, nom)});
  const TFichiers aCopier = ChercherFichiersBase(ancienNom, accompagnants, aLaisser);
  IResultat erreurs;
  try {
    FermerFichiers();
    SetNomBase(nom);
    VerrouillerFichiers(ouverture, Fichiers::Nouveaux);
    erreurs = EnregistrerBase(ouverture.Progression);
  } catch (...) {
    FermerFichiers();
    SetNomBase(ancienNom);
    FFichiersObsoletes = obsoletes;
    FModeOuvertureFichier = ancienMode;
    if (ouverte) ControleBase().OuvrirFichier(ancienMode);
    throw;
  }
  // The users of the base that was there have nothing to do with this one.
  const bool memeDossier = DossierBase(NomBase()) == DossierBase(ancienNom);
  if (remplace && !memeDossier) SupprimerFichiersBase(ChercherFichiersBase(NomBase(), {.AvecUtilisateurs = true}));
  CopierFichiersBase(ancienNom, NomBase(), aCopier);
  if (GestionParametresUtilisateur(false))
    SauvegarderInfosUtilisateurDansFichier(ouverture.Utilisateur, ouverture.Progression);
  FaireApresEnregistrerSous(ancienNom, ouverture.Progression);
  FaireApresOuvertureBase();
  return erreurs;
}

IResultat TNetBaseMonoFichier::EnregistrerUneCopieSous(const fs::path& nomDemande,
                                                       const TypeSelectionFichiers& accompagnants,
                                                       Residuels residuels) {
  const fs::path nom = NomComplet(nomDemande, ControleBase());
  std::error_code different;
  if (fs::equivalent(nom, NomBase(), different)) {
    Lever<EExceptionEcritureFichier>("Appel EnregistrerUneCopieSous avec même fichier que la base source");
  }
  ExigerChargee();
  ExigerDisquePret(nom);
  SetVersion(GetVersionEcriture(), false);
  Octets image;
  IResultat erreurs = ControleBase().EcrireImage(image);
  TFichierReseau(nom, GOF_LectureEcriture, false).Remplacer(image);
  // The users of the base that was there go only once it is replaced.
  const bool memeDossier = DossierBase(fs::absolute(nom)) == DossierBase(NomBase());
  const bool seule = residuels == Residuels::Gardes || memeDossier ||
                     SupprimerFichiersBase(ChercherFichiersBase(nom, {.AvecUtilisateurs = true}));
  CopierFichiersBase(NomBase(), nom,
                     ChercherFichiersBase(NomBase(), accompagnants, {NomBase(), Homonyme(NomBase(), nom)}));
  if (!seule) {
    Lever<EExceptionEcritureFichier>(fmt::format(
        "La copie {} est faite, mais les réglages des utilisateurs de la base qu'elle remplace n'ont pas pu être "
        "supprimés. Supprimez-les dans {}",
        nom.string(), DossierBase(nom).string()));
  }
  return erreurs;
}

void TNetBaseMonoFichier::CopierBase(const fs::path& copie, const TypeSelectionFichiers& accompagnants) const {
  const fs::path nom = NomComplet(copie, ControleBase());
  TDirectory::CreateDirectory(nom.parent_path());
  const TFichierReseau tenu(nom, GOF_LectureEcriture, false);
  TFichiers fichiers = FichiersAvec(accompagnants);
  std::ranges::reverse(fichiers);  // the base last: a file beside it may have the extension of the copy
  CopierFichiersBase(NomBase(), nom, fichiers);
}

void TNetBaseMonoFichier::ZipperBase(const fs::path& archive, const TypeSelectionFichiers& accompagnants) const {
  ZipperFichiersBase(NomBase(), archive, FichiersAvec(accompagnants));
}

TFichiers TNetBaseMonoFichier::FichiersAvec(const TypeSelectionFichiers& accompagnants) const {
  TFichiers fichiers = NomsFichiers();
  const TFichiers autres = ChercherFichiersBase(NomBase(), accompagnants, fichiers);
  fichiers.insert(fichiers.end(), autres.begin(), autres.end());
  return fichiers;
}

bool TNetBaseMonoFichier::SupprimerBase() {
  FermerFichiers();
  return SupprimerFichiersBase(FichiersAvec({.AvecUtilisateurs = true}));
}
