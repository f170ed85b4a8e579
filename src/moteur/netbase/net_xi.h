#pragma once

#include <set>

#include "moteur/base_xi.h"
#include "moteur/modifications/commandes.h"
#include "moteur/netbase/net_donnee.h"

class TNetBase;

// What the initial step of a table must know of the commands behind it, and they of that step.
struct TypeIdentsEnLecture {
  std::set<Cardinal> ACreer;     // by the commands: they find these free
  std::set<Cardinal> Supprimes;  // articles that have no place any more
};

// A table as a base keeps it: written and read with its files, changed by the commands that arrive, and in charge of
// the changes made here. Subscribers hear of every change, before and after it. Stored:
//
//   u32 Ident counter, i32 number of articles
//   as often:  u32 "ArTi", net record      or, for an article that is never stored, u32 "AnEc" alone
class TNetXi : public TCustomNetDonnee, public IPersistanceXi {
 public:
  TNetXi(TNetBase& netBase, TXiClientServeur_& xi);
  ~TNetXi() override;

  std::string_view NomClasse() const override { return "TNetXi"; }
  TXiClientServeur_& Xi() const { return FXi; }

  IResultat Ecrire(IFormatter& formatter) override;
  IResultat Lire(Lecteur& lecteur) override;
  // A table in a file of its own, as old bases have it: the first record is not an article, and must have room for
  // the header of the file.
  IResultat LireFichierDeTable(Lecteur& lecteur, std::size_t tailleEntete);
  IResultat TraiterCommandeModification(const TCommandeModification& commande) override;

  // While partial sending is on, only the articles added since are written.
  void SetEnvoiPartiel(bool actif) override;
  void AjouterIdentAEnvoyer(Cardinal ident) { FIdentsAEnvoyer.insert(ident); }

  // Null unless the files of the base are being read.
  TypeIdentsEnLecture* IdentsEnLecture() const;

  // Changes made here. Refusals throw what TResultatBase... results throw.
  Cardinal CreerArticle(void* contenu) override;
  void ModifierArticle(Cardinal numero, const void* contenu) override;
  void DetruireArticle(Cardinal numero) override;
  // The same for the current article, from its window; a created one becomes current.
  void Creer();
  void Modifier();
  void Detruire();

  // The command that tells another program of an article as it is now.
  std::shared_ptr<TCommandeModificationArticle> CreerCommande(T_NetCommande commande, Cardinal numero) const;

 protected:
  // Has the table's manager find its initial articles; a base that is no copy creates those that are missing. Examples
  // are for a table that stays empty.
  void GererArticlesInitiauxApresLecture(bool avecExemples = true);

 private:
  TCardinalDynArray NumerosAEcrire() const;
  void EcrireArticle(IFormatter& formatter, Cardinal numero, IResultat& erreurs) const;
  template <typename Suite>
  IResultat LireArticles(Lecteur& lecteur, bool avecCanary, Suite unAutre);
  bool LireCanary(Lecteur& lecteur, IResultat& erreurs) const;
  ContexteLecture Contexte() const;
  ArticleIsole PrendreFenetre();

  Cardinal ProchainIdent() const;
  IResultat CreerRecu(const TCommandeModificationArticle& commande);
  IResultat ConstaterAbsence(const TCommandeModificationArticle& commande) const;
  IResultat ModifierRecu(const TCommandeModificationArticle& commande, Cardinal numero);
  IResultat DetruireRecu(Cardinal numero);
  ContexteLecture LireArticleRecu(const TCommandeModificationArticle& commande, void* article);
  IResultat TerminerRecu(TypeOperation operation, Cardinal numero, ContexteLecture contexte);
  IResultat RefusRecu(std::string_view message) const;

  void Annoncer(TypeOperation operation, Cardinal numero, const void* contenu = nullptr) const;
  void AnnoncerRecu(TypeOperation operation, Cardinal numero, const void* contenu = nullptr) const;
  template <typename Resultat>
  [[noreturn]] void Refuser() const;

  TNetBase& FNetBase;
  TXiClientServeur_& FXi;
  bool FEnvoiPartiel = false;
  std::set<Cardinal> FIdentsAEnvoyer;
};
