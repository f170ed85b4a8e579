#pragma once

#include <map>
#include <string>
#include <string_view>

#include "application/journaux/journal.h"
#include "web/persistance_parametres_applicatif.h"

// The journals that the administrator reads and switches on and off, by name. They must outlive the list.
class TListeJournauxHttp {
 public:
  explicit TListeJournauxHttp(TPersistanceParametresApplicatif& persistance) : FPersistance(persistance) {}

  // With the name of an element of the settings file, the journal is as active as it was when the program ended. A
  // second one of the same name is left out.
  void AjouterJournal(IAdministrationJournal& journal, std::string nomNoeudSauvegarde = {});
  IAdministrationJournal* GetJournal(std::string_view nom) const;  // null: none
  void Activer(std::string_view nom, bool actif);                  // and keeps it in the settings file

  struct TInfoJournal {
    IAdministrationJournal* Journal;
    std::string NomNoeudSauvegarde;  // empty: not kept
  };
  using TypeListeAdminJournalHttp = std::map<std::string, TInfoJournal, std::less<>>;
  const TypeListeAdminJournalHttp& GetListeJournaux() const { return FListeJournaux; }

 private:
  void Lire(const TInfoJournal& info);
  void Ecrire(const TInfoJournal& info);

  TPersistanceParametresApplicatif& FPersistance;
  TypeListeAdminJournalHttp FListeJournaux;
};
