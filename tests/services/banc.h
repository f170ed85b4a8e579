#pragma once

#include <gmock/gmock.h>

#include <set>

#include "domaine/net_base_proprietaire.h"
#include "domaine/tables.h"
#include "services/listes.h"
#include "services/resultats.h"
#include "tests/application/dossier.h"
#include "utilisateurs/comptes_serveur.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

// The connected user, less the rights that a test takes away.
struct UtilisateurDeTest : TGestionUtilisateurConnecte {
  using TGestionUtilisateurConnecte::TGestionUtilisateurConnecte;
  bool ALeDroit(TypeDroit droit) const override { return !Refuses.contains(droit); }
  bool EstAdministrateurDuProfil() const override { return Administrateur; }
  Cardinal GetNumero() const override { return Numero != 0 ? Numero : TGestionUtilisateurConnecte::GetNumero(); }

  std::set<TypeDroit> Refuses;
  bool Administrateur = true;
  Cardinal Numero = 0;  // to be the original of a user copy without an account
};

Octets ReglagesDe(const TNetBase& net);
// The seed or the length of a random test, which the environment may change.
unsigned ReglageDuHasard(const char* variable, unsigned defaut);

// The owner of a base in its file, with its services, and a copy that follows its commands. After each test the copy
// equals the owner.
class BancServices : public testing::Test {
 public:
  enum class Contenu { Neuf, PetiteEcole };
  explicit BancServices(Contenu contenu = Contenu::Neuf);
  void TearDown() override;

  // A service of the owner, and the same through the copy's proxies: there, numbers are those of `copie`.
  template <typename I>
  I& service() {
    return Acceder<I>(base);
  }
  template <typename I>
  I& distant() {
    return Acceder<I>(copie);
  }

  Octets image() const;
  bool copieEgale() const;
  // The files that belong to the base. Folders end with "/" and hold nothing.
  std::map<std::string, Octets> disque() const;
  // Its file, with the commands at its end, and its image are both read without an error and give the same articles.
  // (Settings may differ: reading corrects a lunch break or hour labels that make no sense.)
  void verifieLaRelecture();
  // The message with which a call failed, thrown or answered; empty when it did not. A failure must change nothing.
  std::string refus(const std::function<IResultat()>& appel);

  DossierDeTest dossier;
  TComptesServeur comptes;
  TBaseXiCX base{0}, copie{0};
  UtilisateurDeTest utilisateur{comptes.Gestion().GetBaseXiUTI(), base};
  TNetBaseProprietaire net;
  TNetBaseCX netCopie;

 private:
  void Remplir(Contenu contenu);
  void JoindreLaCopie(const TListeProxiesServicesInvocables& locaux);
};

struct BancEcole : BancServices {
  BancEcole() : BancServices(Contenu::PetiteEcole) {}
};
