#pragma once

#include <ctime>
#include <memory>
#include <vector>

#include "application/journaux/journal.h"
#include "http/serveur.h"

// A journal of what happens to the web server, with a file for each day. It starts switched off.
class TJournalHttpCommun : public TJournalFichiers, public IEcouteurServeurHttp {
 public:
  using TJournalFichiers::TJournalFichiers;

  bool GetActif() const override { return FActif; }
  void SetActif(bool actif) override { FActif = actif; }

 protected:
  const std::string& Heure();  // "14:05:09"

 private:
  bool FActif = false;
  std::time_t FSeconde = 0;
  std::string FHeure;
};

// "Evenements": a page that shows the answers of the day, one line of script each.
class TLogHttpCommun : public TJournalHttpCommun {
 public:
  TLogHttpCommun(const std::filesystem::path& repertoire, Boucle& boucle);

  std::string GetNom() const override { return "Evenements"; }
  std::string GetTypeMime() const override { return "text/html"; }
  void SurReponse(const TQoConnexionHttp& connexion, const TReponseHttp& reponse, std::string_view entete) override;

 private:
  std::string FLigne;  // kept for its memory
};

// "Traces": what is received and sent, word for word.
class TTraceHttpCommun : public TJournalHttpCommun {
 public:
  TTraceHttpCommun(const std::filesystem::path& repertoire, Boucle& boucle);

  std::string GetNom() const override { return "Traces"; }
  std::string GetTypeMime() const override { return "text/plain"; }
  void SurEnteteRequete(const TQoConnexionHttp& connexion) override;
  void SurDonneesRequete(const TQoConnexionHttp& connexion) override;
  void SurReponse(const TQoConnexionHttp& connexion, const TReponseHttp& reponse, std::string_view entete) override;
};

// Tells every active journal. One that fails costs neither the others nor the answer anything.
class TGestionnaireJournauxHttp : public IEcouteurServeurHttp {
 public:
  void AjouterJournal(std::shared_ptr<TJournalHttpCommun> journal) { FJournaux.push_back(std::move(journal)); }

  void SurEnteteRequete(const TQoConnexionHttp& connexion) override;
  void SurDonneesRequete(const TQoConnexionHttp& connexion) override;
  void SurReponse(const TQoConnexionHttp& connexion, const TReponseHttp& reponse, std::string_view entete) override;

 private:
  template <typename Fonction>
  void Diffuser(Fonction enregistrer);

  std::vector<std::shared_ptr<TJournalHttpCommun>> FJournaux;
};
