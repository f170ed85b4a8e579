#pragma once

#include "moteur/netbase/net_base_mono_fichier.h"
#include "moteur/parametres/bloc_parametres.h"

// A timetable base in a program that copies the main server's. Changes made here are neither written nor sent. The
// rooms after this one derive from it to say what they know: who the user is, how to ask him.
class TNetBaseClientServeurCX : public TNetBaseMonoFichier {
 public:
  TNetBaseClientServeurCX(TBaseXi& baseXi, TypeEnvironnementNetBase environnement);

  void OuvrirBase() override;

  TypeEtatVerifications EtatVerifications{};  // for the consistency tests: the base only keeps it

 protected:
  // To open an old base is to convert it, which takes an administrator who may change the base.
  virtual bool PeutConvertir() const { return false; }
  virtual bool AccepterFichiersManquants(std::size_t nombre);  // the user is asked, when there is one
  // The settings of bases below version 7, which follow these first numbers.
  virtual IResultat LireAnciensParametres(Lecteur& lecteur, const TypeEnteteParametres& entete);

  IResultat LireParametres(Lecteur& lecteur) override;
  void EcrireParametres(IFormatter& formatter) override;
  void ControlerVersionFichier(const TNetFormatter& format, const TypeVersion& version) const override;
  void SignalerFichiersManquants(const TFichiers& fichiers) override;
  void FaireApresEnregistrerSous(const std::filesystem::path& ancienNom, IProgression* progression) override;
};
