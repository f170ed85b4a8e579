#pragma once

#include "moteur/fichiers/fichiers_base.h"
#include "moteur/fichiers/formats.h"
#include "moteur/netbase/net_base.h"

// The ways of opening a file, tried in this order.
using TModeOuvertureFichierDynArray = std::vector<TypeModeOuvertureFichier>;

struct EExceptionVerrouillageFichier : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionVerrouillageFichier"; }
};

// Hears how the files of a base are opened, to ask the user or to give up by an exception.
class IGestionResultatVerrouillageFichier {
 public:
  virtual ~IGestionResultatVerrouillageFichier() = default;
  virtual void ModeAtteint(TNetBase&, TypeModeOuvertureFichier) {}
  virtual void ModeRefuse(TNetBase&, TypeModeOuvertureFichier, const TFichiers& /*refuses*/,
                          std::optional<TypeModeOuvertureFichier> /*suivant*/) {}
};

// Whose own settings go with the base, where it keeps such.
struct TypeUtilisateurDeBase {
  Cardinal Genre = 0, Ident = 0;
};
enum TypeOptionGestionUtilisateur : std::uint8_t { oguSansEcriture, oguEcritureSiGere, oguEcritureToujours };

struct TypeOuvertureBase {
  TModeOuvertureFichierDynArray Strategies = {GOF_LectureEcriture};
  IGestionResultatVerrouillageFichier* Gestionnaire = nullptr;
  IProgression* Progression = nullptr;
  TypeUtilisateurDeBase Utilisateur = {};
};

// A base that a program keeps in a file of its own: open, create, save, copy. What cannot be done throws an
// EExceptionNet, or EFichier for the files beside it, and leaves the old files as they were.
class TNetBaseMonoFichier : public TNetBase {
 public:
  using TNetBase::TNetBase;

  // Answers what could not be read of single articles. A base of an older version is written in today's format the next
  // time; what it had in other files goes then.
  IResultat LireBaseDepuisFichiers(const std::filesystem::path& nom, const TypeOuvertureBase& ouverture = {});
  void LireParametresSeulement(const std::filesystem::path& nom);
  void CreerBaseAvecFichiers(const std::filesystem::path& nom, const std::function<void(TNetBase&)>& parametrer = {},
                             const TypeOuvertureBase& ouverture = {});
  IResultat EnregistrerBase(IProgression* progression = nullptr);
  void FermerFichiers();

  // From now on the base is in that file; the files beside it are copied under its name.
  IResultat EnregistrerSous(const std::filesystem::path& nom, const TypeSelectionFichiers& accompagnants = {},
                            const TypeOuvertureBase& ouverture = {});
  // The base as it is in memory, which stays where it is. What the users of another base under that name had set may go
  // with it.
  enum class Residuels : std::uint8_t { Gardes, Supprimes };
  IResultat EnregistrerUneCopieSous(const std::filesystem::path& nom, const TypeSelectionFichiers& accompagnants = {},
                                    Residuels residuels = Residuels::Gardes);
  // The files as they are on the disk.
  void CopierBase(const std::filesystem::path& copie, const TypeSelectionFichiers& accompagnants = {}) const;
  void ZipperBase(const std::filesystem::path& archive, const TypeSelectionFichiers& accompagnants = {}) const;
  bool SupprimerBase();  // with the settings of its users; false when a file stays

  // Settings that each user has for himself, in a file of the base's folder or in a stream of their own. A user without
  // any gets the first values.
  IResultat ChargerInfosUtilisateurDepuisFichier(TypeUtilisateurDeBase utilisateur,
                                                 IProgression* progression = nullptr);
  void SauvegarderInfosUtilisateurDansFichier(TypeUtilisateurDeBase utilisateur, IProgression* progression = nullptr);
  IResultat SauvegarderBaseAvecInfosUtilisateurs(TypeUtilisateurDeBase utilisateur, TypeOptionGestionUtilisateur option,
                                                 IProgression* progression = nullptr);
  void FermerBaseAvecGestionParamUser(TypeUtilisateurDeBase utilisateur, IProgression* progression = nullptr);
  IResultat LireInfosUtilisateurDansStream(Lecteur& flux);
  IResultat EcrireInfosUtilisateurDansStream(IFormatter& flux);

 protected:
  // Whether opening, saving and closing read and write them too.
  virtual bool GestionParametresUtilisateur(bool /*enLecture*/) const { return false; }
  virtual IResultat InitialiserInfosUtilisateur() { return nullptr; }
  virtual IResultat LireInfosUtilisateur(Lecteur&) { return nullptr; }
  virtual IResultat EcrireInfosUtilisateur(IFormatter&) { return nullptr; }
  virtual IResultat FaireApresChargementUtilisateur() { return nullptr; }

  // What a product decides. Each may throw to give up.
  virtual void ControlerVersionFichier(const TNetFormatter& format, const TypeVersion& version) const;
  virtual void SignalerFichiersManquants(const TFichiers&) {}
  virtual void ControlerApresLecture() {}
  virtual void FaireApresOuvertureBase() {}
  virtual void FaireApresEnregistrerSous(const std::filesystem::path& /*ancienNom*/, IProgression*) {}

 private:
  IResultat ChargerInfosUtilisateur(std::string_view infos, std::string_view titre);

  enum class Fichiers { Existants, Nouveaux };
  void VerrouillerFichiers(const TypeOuvertureBase& ouverture, Fichiers fichiers);
  IResultat OuvrirDansCeMode(TypeModeOuvertureFichier mode, Fichiers fichiers, TFichiers& refuses);
  TListeNetFormatterClass::Infos AnalyserFichierPourOuverture(const std::filesystem::path& nom) const;
  void PasserEnVersionEcriture();
  TFichiers NomsFichiers() const;  // those that exist
  TFichiers FichiersAvec(const TypeSelectionFichiers& accompagnants) const;
};
