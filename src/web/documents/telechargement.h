#pragma once

#include "domaine/documents/fichier_externe.h"
#include "plateforme/boucle.h"
#include "plateforme/chiffres.h"
#include "web/documents/journal_cache.h"

class TInterlocuteur;

enum TypeEtatTelechargement : std::uint8_t { ET_Aucun, ET_EnAttente, ET_PretPourBoutSuivant, ET_Termine, ET_EnErreur };

// The one download in progress: it asks the main server for a piece when it is told to, and gathers the answers.
class TGestionnaireTelechargementFichierExterne {
 public:
  static constexpr std::int64_t kTailleBout = 65'536;

  TGestionnaireTelechargementFichierExterne(const TBaseXiCX& base, TInterlocuteur& serveur, JournalCache& journal)
      : FBase(base), FServeur(serveur), FJournal(journal) {}

  void CommencerTelechargement(Cardinal fichier);
  void TelechargerBoutSuivant();
  // ET_EnErreur when it brings nothing, too much, or in the end another content than the base tells.
  void NotificationArriveeFlux(std::string_view octets);
  void Reset() { FEnCours = {}; }

  TypeEtatTelechargement Etat() const { return FEnCours.Etat; }
  Cardinal NumeroFichierExterne() const { return FEnCours.Numero; }  // 0 without a download
  const std::string& GuidSession() const { return FEnCours.GuidSession; }
  bool Attend(Cardinal identFichier, std::string_view guidSession) const;
  bool EnAttenteDepuisTropLongtemps(std::chrono::milliseconds patience) const;
  Octets PrendreContenu() { return std::move(FEnCours.Recu); }

 private:
  struct Telechargement {
    TypeEtatTelechargement Etat = ET_Aucun;
    Cardinal Numero = 0;
    TypeFichierExterne Fichier;  // as it was at the start
    std::string GuidSession;
    Boucle::Horloge::time_point DerniereRequete;
    Octets Recu;
    Md5 Empreinte;
  };

  const TBaseXiCX& FBase;
  TInterlocuteur& FServeur;
  JournalCache& FJournal;
  Telechargement FEnCours;
};
