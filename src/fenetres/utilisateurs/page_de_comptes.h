#pragma once

#include "fenetres/commun/liste_articles.h"
#include "fenetres/commun/poste.h"
#include "liaison/utilisateurs/administration.h"
#include "types/textes/chaine.h"

// A page of the user base. It changes nothing itself: it asks the main server, and redraws when that tells of a change.
class PageDeComptes : public Page {
 protected:
  explicit PageDeComptes(Poste& poste) : Page(poste.SurChangement), FPoste(poste), FComptes(poste.Comptes) {}

  // Of an operation of FAdministration: a failure is told, and the stored values show again.
  bool Verifier(bool reussi);
  // Whether something else than what has that Ident is called so already, which is told.
  template <typename Table>
  bool NomPris(const Table& table, std::string_view nom, Cardinal ident = 0) const {
    const Cardinal titulaire = table.FIndexParNom.Trouver(SansBlancsAutour(nom));
    const bool pris = titulaire != 0 && table.NumeroEnIdent(titulaire) != ident;
    if (pris) SignalerNomPris(nom);
    return pris;
  }
  void SignalerNomPris(std::string_view nom) const;
  // Asks about the thing of that Ident; its number when the user agrees and it is still there, else 0.
  Cardinal Confirmer(const TXiClientServeur_& table, Cardinal ident, std::string_view question) const {
    return FPoste.Confirmer(question) ? table.IdentEnNumero(ident) : 0;
  }
  std::function<bool()> Administre() const {
    return [this] { return FPoste.EstAdministrateur(); };
  }
  // For administrators, and never what the base cannot do without.
  std::function<bool(Cardinal ident)> Supprimable(const TXiClientServeur_& table) const;
  // He takes away neither his own account nor what it may do: the site that is published under it would be suspended.
  bool EstLui(Cardinal utilisateur) const { return utilisateur == FPoste.GetNumeroUtilisateurConnecte(); }
  QLabel* NoteAuxNonAdministrateurs();

  Poste& FPoste;
  const TBaseXiUtilisateurs& FComptes;
  TAdministrationUtilisateurs FAdministration{FComptes};
  QVBoxLayout* const FPage = Colonne(this);
  ListeArticles* FListe = nullptr;
};
