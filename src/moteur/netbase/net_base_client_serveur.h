#pragma once

#include "moteur/netbase/net_base_mono_fichier.h"
#include "moteur/parametres/bloc_parametres.h"

// Follows a base from its loading to its closing: the files that the main server keeps beside it, what is published.
class ISuiviBase {
 public:
  virtual ~ISuiviBase() = default;
  virtual void Demarrer(TNetBase& netBase) = 0;
  virtual void Stopper() = 0;
};

// A timetable base in a program that copies the main server's. Changes made here are neither written nor sent. The
// rooms after this one derive from it to say what they know: who the user is, how to ask him.
class TNetBaseClientServeurCX : public TNetBaseMonoFichier {
 public:
  TNetBaseClientServeurCX(TBaseXi& baseXi, TypeEnvironnementNetBase environnement);
  ~TNetBaseClientServeurCX() override { StopperSuivis(); }

  // Started in this order after a load, stopped in the reverse order before the base closes.
  void AjouterSuivi(ISuiviBase& suivi) { FSuivis.push_back(&suivi); }
  void FermerBase() override;

  TypeEtatVerifications EtatVerifications{};  // for the consistency tests: the base only keeps it

 protected:
  // To open an old base is to convert it, which takes an administrator who may change the base.
  virtual bool PeutConvertir() const { return false; }
  virtual bool AccepterFichiersManquants(std::size_t /*nombre*/) { return false; }
  // The settings of bases below version 7, which follow these first numbers.
  virtual void LireAnciensParametres(Lecteur& lecteur, const TypeEnteteParametres& entete);

  void LireParametres(Lecteur& lecteur) override;
  void EcrireParametres(IFormatter& formatter) override;
  IResultat FaireApresChargementBase(IProgression* progression) override;
  void ControlerVersionFichier(const TNetFormatter& format, const TypeVersion& version) const override;
  void SignalerFichiersManquants(const TFichiers& fichiers) override;
  void FaireApresEnregistrerSous(const std::filesystem::path& ancienNom, IProgression* progression) override;

 private:
  void StopperSuivis();

  std::vector<ISuiviBase*> FSuivis;
  bool FSuivisDemarres = false;
};
