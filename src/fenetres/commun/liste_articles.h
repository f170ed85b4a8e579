#pragma once

#include <map>

#include "controles/liste/saisie.h"
#include "controles/liste/sorted_string_list.h"
#include "fenetres/commun/formulaire.h"

struct ColonneArticles {
  std::string Titre;
  int Largeur = 140;
  std::function<std::string(Cardinal ident)> Lire;
  // What a double click or F2 does: a text is typed in place, or the owner asks in a way of his own.
  // `Ecrire` answers false when it refuses: the entry goes on.
  std::function<bool(Cardinal ident, const std::string& texte)> Ecrire;
  std::function<void(Cardinal ident, TListCoord cellule)> Saisir;
  bool ALaCreation = false;  // it is typed in the creation row, and may not stay empty
  int LongueurMax = 0;
};

// What becomes of a new row: there is something to select, or the entry goes on at the column that was refused.
struct IssueCreation {
  IssueCreation(std::optional<Cardinal> cree = {}, int colonneRefusee = 0)
      : Cree(cree), ColonneRefusee(colonneRefusee) {}
  std::optional<Cardinal> Cree;
  int ColonneRefusee;
};

// What a list shows, and what may be done there. Things are named by Idents, which outlast a wait; one that a handler
// receives may have gone meanwhile, but none that `Lire` does.
struct DefinitionListe {
  std::string Nom;
  std::vector<ColonneArticles> Colonnes;
  std::size_t ColonneElastique = 0;
  bool Triee = true;
  std::function<std::vector<Cardinal>()> Lister;
  std::function<bool(Cardinal ident)> EstModifiable, EstSupprimable;  // without them: all
  std::function<bool()> PeutCreer;
  std::string LibelleCreation;
  std::function<IssueCreation(const std::vector<std::string>& textes)> Creer;
  std::function<void(Cardinal ident)> Supprimer;
};

// A list with sorting titles, type-ahead, a creation row and entries in place. Its selection and an entry stay with
// their thing when the rows move.
class ListeArticles : public TKrTSortedStringList {
 public:
  explicit ListeArticles(DefinitionListe definition);

  void Actualiser();
  Cardinal Selection() const { return IdentDeLigne(LigneSelectionnee(1)); }  // 0 without one
  void Selectionner(Cardinal ident);
  void OublierNouveau();  // what is half typed in the creation row

  // Buttons for the same commands; they follow the selection.
  TQobsSkinButton* BoutonCreer(std::string_view titre);
  TQobsSkinButton* BoutonModifier(std::string_view titre, int col);
  TQobsSkinButton* BoutonSupprimer();
  TNotifyEvent SurChoix;        // the selection may be another
  TNotifyEvent SurFinDeSaisie;  // accepted or given up, not merely left

  QPoint SousLaCellule(TListCoord cellule) const;  // on the screen, for a menu

 protected:
  void ParcourirCreation(TListCoord cellule) override;
  void mousePressEvent(QMouseEvent* evenement) override;

 private:
  Cardinal IdentDeLigne(Cardinal ligne) const { return ligne - 1 < FIdents.size() ? FIdents[ligne - 1] : 0; }
  bool Permet(const std::function<bool(Cardinal)>& permis, Cardinal ident) const;
  bool CreationPermise() const { return !FDefinition.PeutCreer || FDefinition.PeutCreer(); }
  void Definir(std::size_t rang);
  void Brancher();
  void BrancherCreation();
  bool Editer(const ColonneArticles& colonne, TListCoord cellule, TypeToucheDeValidation& touche);
  bool EditerNouveau(TListCoord cellule, TypeToucheDeValidation& touche, OptionsSaisie options);
  void ViderNouveau();
  void Ordonner();
  void SuivreLaSaisie();
  int Chercher(const std::string& frappe) const;
  void SignalerChoix();
  TQobsSkinButton* Commande(std::string_view titre, std::function<bool()> permise, TNotifyEvent executer);

  const DefinitionListe FDefinition;
  std::vector<Cardinal> FIdents;
  Cardinal FIdentSaisi = 0;             // whose cell is being edited
  std::map<int, std::string> FNouveau;  // what was typed in the creation row, by column
  int FReprise = 0;                     // those before this column are not asked for again
  bool FRefuse = false;                 // and not corrected since
  TListCoord FClic;                     // the cell that was pressed last
  std::vector<TNotifyEvent> FCommandes;
};

// For DefinitionListe::Lister.
template <typename Table>
std::vector<Cardinal> IdentsDe(const Table& table) {
  std::vector<Cardinal> idents;
  for (const Cardinal numero : table.Numeros()) idents.push_back(table.NumeroEnIdent(numero));
  return idents;
}
std::vector<Cardinal> IdentsDeUnA(std::size_t nombre);  // of things that have only a rank

// For ColonneArticles::Lire. A table is emptied without notice while the users are fetched again.
template <typename Table, typename Lire>
std::function<std::string(Cardinal)> TexteDArticle(const Table& table, Lire lire) {
  return [&table, lire](Cardinal ident) {
    const auto* const article = table.TryGet(table.IdentEnNumero(ident));
    return article ? std::string(std::invoke(lire, *article)) : std::string();
  };
}
