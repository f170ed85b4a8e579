#pragma once

#include "bancs/journee/journee.h"
#include "tests/web/navigateur.h"

// One connection to the site, from an address of the Internet. Whatever is not the answer that was asked for throws.
class Navigateur : public NavigateurDeTest {
 public:
  explicit Navigateur(Journee& journee, std::string adresse = AdresseAuHasard());
  Navigateur(const Navigateur&) = delete;
  static std::string AdresseAuHasard();

  void Ouvrir(TypeHttpEspace espace);
  void SeConnecter(const Annuaire::Compte& enseignant);
  std::string Page(const std::string& chemin);
  std::string Calendrier(TypeHttpRessourceInternet genre, const std::string& ident);

  Duree ParMegaoctet{};  // that he sends

  bool EstPerime() const { return FSite != FJournee.Machines.Site.Pid; }  // that web server was killed
  double Secondes() const { return FDerniere.count(); }                   // of the last answer, before it was decoded

 private:
  std::string Demander(std::string entete, const std::string& corps);
  void Dire(std::string_view octets);

  Journee& FJournee;
  const pid_t FSite = FJournee.Machines.Site.Pid;
  const std::string FAdresse;
  Dialogueur FConnexion{FJournee.Machines.Site.Port};
  Duree FDerniere{};
};

void ExigerDans(const std::string& reponse, std::string_view attendu);
