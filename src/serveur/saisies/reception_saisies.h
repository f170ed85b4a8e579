#pragma once

#include <map>
#include <optional>
#include <utility>

#include "fondation/resultats/resultat.h"
#include "fondation/serialisation/flux.h"
#include "plateforme/types.h"
#include "regles/web/parametres_publication.h"

class NetBaseEcoutee;
class TBaseXiCX;
class TGestionUtilisateurConnecte;
struct Saisie;

// Applies what web servers send of their visitors' entries. It does so as the supervisor: what a teacher may enter does
// not depend on the account of the web server, and what he creates has an owner.
class ReceptionSaisies {
 public:
  ReceptionSaisies(NetBaseEcoutee& netBase, const TBaseXiCX& base, TGestionUtilisateurConnecte& connecte)
      : FNetBase(netBase), FBase(base), FConnecte(connecte) {}

  // In the transaction of its caller, who takes it back when an error is answered. Its text is for the teacher: what
  // only an administrator can mend goes to the journal.
  IResultat TraiterSaisiesNet(const std::string& document, const TDictionnaireFlux* fichiers);

  // On the disk of the base, in bytes, or nothing is taken: where a change finds no room at all, the server must stop.
  std::uint64_t PlaceLaissee = 64 << 20;

 private:
  bool LeDisqueEstPlein();
  const ParametresPublication& Reglages();
  void Compter(const Saisie& saisie, std::size_t taille);

  NetBaseEcoutee& FNetBase;
  const TBaseXiCX& FBase;
  TGestionUtilisateurConnecte& FConnecte;
  std::optional<ParametresPublication> FReglages;
  bool FDisquePlein = false;
  TDateTime FJour;
  std::map<std::pair<Cardinal, bool>, std::size_t> FOctetsDuJour;  // by the Ident of the teacher; new passwords apart
};
