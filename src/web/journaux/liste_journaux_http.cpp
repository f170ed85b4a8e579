#include "web/journaux/liste_journaux_http.h"

#include "fondation/options/noeuds_xml.h"

namespace {
constexpr const char* kNoeudActif = "ACTIF";
}

void TListeJournauxHttp::AjouterJournal(IAdministrationJournal& journal, std::string nomNoeudSauvegarde) {
  const auto [place, nouveau] =
      FListeJournaux.try_emplace(journal.GetNom(), TInfoJournal{&journal, std::move(nomNoeudSauvegarde)});
  if (nouveau) Lire(place->second);
}

IAdministrationJournal* TListeJournauxHttp::GetJournal(std::string_view nom) const {
  const auto trouve = FListeJournaux.find(nom);
  return trouve == FListeJournaux.end() ? nullptr : trouve->second.Journal;
}

void TListeJournauxHttp::Activer(std::string_view nom, bool actif) {
  const auto trouve = FListeJournaux.find(nom);
  if (trouve == FListeJournaux.end()) return;
  trouve->second.Journal->SetActif(actif);
  Ecrire(trouve->second);
}

void TListeJournauxHttp::Lire(const TInfoJournal& info) {
  if (info.NomNoeudSauvegarde.empty()) return;
  const pugi::xml_node noeud = FPersistance.GetNodeRoot().child(info.NomNoeudSauvegarde.c_str());
  if (noeud) info.Journal->SetActif(EntierNoeudFils(noeud, kNoeudActif, 0) > 0);
}

void TListeJournauxHttp::Ecrire(const TInfoJournal& info) {
  if (info.NomNoeudSauvegarde.empty()) return;
  pugi::xml_node racine = FPersistance.GetNodeRoot();
  racine.remove_child(info.NomNoeudSauvegarde.c_str());
  pugi::xml_node noeud = AjouterElement(racine, info.NomNoeudSauvegarde.c_str());
  if (info.Journal->GetActif()) AjouterElementEntier(noeud, kNoeudActif, 1);
  FPersistance.EcrireFichier();
}
