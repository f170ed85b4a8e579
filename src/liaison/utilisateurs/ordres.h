#pragma once

#include "liaison/ordres/ordre_reseau.h"
#include "utilisateurs/base_xi_utilisateurs.h"

// Fetches the user base. The main server lends its TGestionBaseUtilisateurs to it.
class TCommandeRecupererBaseUtilisateurs : public TCommandeReseauBaseUtilisateurs {
 public:
  explicit TCommandeRecupererBaseUtilisateurs(bool partielle = true)
      : TCommandeReseauBaseUtilisateurs(true), FPartielle(partielle) {}
  std::string_view NomClasse() const override { return "TCommandeRecupererBaseUtilisateurs"; }

  // The whole base holds the passwords.
  bool EstPermis(const Appelant& appelant) const override { return FPartielle || appelant.Logue; }
  IResultat TraiterReponseAsynchrone(const ContexteOrdre& contexte) override;

  void SerialiserRequete(IFormatter& formatter) const override;
  void DeserialiserRequete(Lecteur& lecteur) override;
  void SerialiserReponse(IFormatter& formatter) const override;
  void DeserialiserReponse(Lecteur& lecteur) override;

  bool FPartielle;  // the profiles alone
  Octets FFlux;

 protected:
  IResultat Traiter(const ContexteOrdre& contexte) override;
};

// The main server tells of one article that has changed. It obeys no such order itself.
template <typename R>
class TOrdreModificationBaseUtilisateurs : public TCommandeReseau {
 public:
  TOrdreModificationBaseUtilisateurs() = default;
  // Of the article as it is in `base` now.
  TOrdreModificationBaseUtilisateurs(const TBaseXiUtilisateurs& base, TypeGenreModif genre, Cardinal ident);
  std::string_view NomClasse() const override;

  void SerialiserRequete(IFormatter& formatter) const override;
  void DeserialiserRequete(Lecteur& lecteur) override;

 protected:
  IResultat Traiter(const ContexteOrdre& contexte) override;

 private:
  TypeGenreModif FGenreModification = GM_Creation;
  Cardinal FIdentArticle = 0;
  R FArticle;  // an assignment holds Idents here
};
using TOrdreModificationUtilisateur = TOrdreModificationBaseUtilisateurs<TypeUtilisateur>;
using TOrdreModificationGroupeUtilisateurs = TOrdreModificationBaseUtilisateurs<TypeGroupeUtilisateurs>;
using TOrdreModificationAffectationUtilisateur = TOrdreModificationBaseUtilisateurs<TypeAffectationUtilisateur>;
using TOrdreModificationProfilServeur = TOrdreModificationBaseUtilisateurs<TypeProfilServeur>;

void DeclarerOrdresBaseUtilisateurs();
