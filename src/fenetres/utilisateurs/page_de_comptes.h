#pragma once

#include "fenetres/commun/liste_articles.h"
#include "fenetres/commun/poste.h"
#include "liaison/utilisateurs/administration.h"

// A page of the user base. It changes nothing itself: it asks the main server, and redraws when that tells of a change.
class PageDeComptes : public Page {
 protected:
  explicit PageDeComptes(Poste& poste) : Page(poste.SurChangement), FPoste(poste), FComptes(poste.Comptes) {}

  // Of an operation of FAdministration: a failure is told, and the stored values show again.
  bool Verifier(bool reussi);
  // Asks about the thing of that Ident; its number when the user agrees and it is still there, else 0.
  Cardinal Confirmer(const TXiClientServeur_& table, Cardinal ident, std::string_view question) const {
    return FPoste.Confirmer(question) ? table.IdentEnNumero(ident) : 0;
  }
  std::function<bool()> Administre() const {
    return [this] { return FPoste.EstAdministrateur(); };
  }
  // For administrators, and never what the base cannot do without.
  std::function<bool(Cardinal ident)> Supprimable(const TXiClientServeur_& table) const;
  QLabel* NoteAuxNonAdministrateurs();

  Poste& FPoste;
  const TBaseXiUtilisateurs& FComptes;
  TAdministrationUtilisateurs FAdministration{FComptes};
  QVBoxLayout* const FPage = Colonne(this);
  ListeArticles* FListe = nullptr;
};
