#include "fenetres/commun/liste_articles.h"

#include <algorithm>
#include <numeric>

#include "plateforme/textes.h"
#include "plateforme/valeur_provisoire.h"

std::vector<Cardinal> IdentsDeUnA(std::size_t nombre) {
  std::vector<Cardinal> idents(nombre);
  std::iota(idents.begin(), idents.end(), 1);
  return idents;
}

ListeArticles::ListeArticles(DefinitionListe definition) : FDefinition(std::move(definition)) {
  setAccessibleName(EnQt(FDefinition.Nom));
  for (std::size_t rang = 0; rang < FDefinition.Colonnes.size(); ++rang) Definir(rang);
  SetColonneElastique(static_cast<int>(FDefinition.ColonneElastique));
  TKrTOptions options{TKrTOption::AvecModification};
  if (FDefinition.Supprimer) options.Ajouter(TKrTOption::AvecSuppression);
  if (FDefinition.Creer) options.Ajouter(TKrTOption::AvecCreation);
  SetKrTOptions(options);
  if (FDefinition.Creer) BrancherCreation();
  Brancher();
  if (!FDefinition.Triee) return;
  SurTri = [this](const Tri&) { Actualiser(); };
  Trier({FDefinition.Colonnes.front().Titre});
}

void ListeArticles::Definir(std::size_t rang) {
  const ColonneArticles& colonne = FDefinition.Colonnes[rang];
  DefinitionColonne definition{
      .Nom = colonne.Titre,
      .Largeur = colonne.Largeur,
      .ProcedureDrawCellTitre = TitreDeColonne(colonne.Titre),
      .ProcedureDrawCellCreation = CelluleDeTexte(
          [this, col = static_cast<int>(rang)](Cardinal) { return FNouveau.contains(col) ? FNouveau.at(col) : ""; }),
      .ProcedureDrawCell =
          CelluleDeTexte([this, &colonne](Cardinal ligne) { return colonne.Lire(IdentDeLigne(ligne)); })};
  if (colonne.Ecrire || colonne.Saisir || colonne.ALaCreation) {
    definition.ProcedureEdition = [this, &colonne](TKrTStringList&, int col, int row, TypeToucheDeValidation& touche,
                                                   bool& continuer) {
      continuer = Editer(colonne, {col, row}, touche);
    };
  }
  DefinirColonne(std::move(definition));
}

bool ListeArticles::Permet(const std::function<bool(Cardinal)>& permis, Cardinal ident) const {
  return ident != 0 && (!permis || permis(ident));
}

void ListeArticles::Brancher() {
  SurSelection = [this] { SignalerChoix(); };
  SurParseur = [this](const std::string& frappe) { return Chercher(frappe); };
  SurRequeteModification = [this](TListCoord cellule) {
    return Permet(FDefinition.EstModifiable, IdentDeLigne(NumeroDeLigne(cellule.Y)));
  };
  SurRequeteSuppression = [this](TListCoord cellule) {
    return Permet(FDefinition.EstSupprimable, IdentDeLigne(NumeroDeLigne(cellule.Y)));
  };
  SurAccederInfoFantome = [this](int, int row) {
    return FDefinition.Colonnes.front().Lire(IdentDeLigne(NumeroDeLigne(row)));
  };
  SurSuppression = [this] {
    if (Permet(FDefinition.EstSupprimable, Selection())) FDefinition.Supprimer(Selection());
  };
}

void ListeArticles::BrancherCreation() {
  SetRowCount(2 + 1);
  SetFixedRows(2);
  ViderNouveau();
  LibelleCreationCourt = FDefinition.LibelleCreation;
  SurRequeteCreation = [this](TListCoord) { return CreationPermise(); };
  SurContinuerEdition = [](TListCoord cellule, TypeToucheDeValidation touche, TListCoord& suivante) {
    suivante = {touche == TypeToucheDeValidation::tvTabulationArriere ? -std::min(cellule.X, 1) : 1, 0};
  };
  SurTerminerCreation = [this] {
    if (!isEnabled() || !CreationPermise()) return false;  // the window was locked over it, or the link has gone
    std::vector<std::string> textes;
    for (const auto& [_, texte] : FNouveau) textes.push_back(texte);
    const IssueCreation issue = FDefinition.Creer(textes);
    Actualiser();
    FReprise = issue.ColonneRefusee;
    FRefuse = !issue.Cree && CreationPermise();  // else the link has gone
    // With the texts that were refused, to be corrected: now, or when he comes back from where he has clicked.
    if (!issue.Cree) return FRefuse && SaisieValideeParTouche();
    ViderNouveau();
    Selectionner(*issue.Cree);
    return false;
  };
  SurTerminerEdition = [this] {
    const bool vide = std::ranges::all_of(FNouveau, [](const auto& texte) { return texte.second.empty(); });
    LibelleCreationCourt = vide ? FDefinition.LibelleCreation : "";  // it would lie over the texts
    Selectionner(Selection());  // the walk has put the current cell back where it was
    // Who has gone elsewhere still reads why his text was refused.
    if (!EtatSaisie().Contient(DrapeauSaisie::Sortie)) Declencher(SurFinDeSaisie);
  };
}

void ListeArticles::ViderNouveau() {
  for (int col = 0; col < std::ssize(FDefinition.Colonnes); ++col) {
    if (FDefinition.Colonnes[col].ALaCreation) FNouveau[col].clear();
  }
}

void ListeArticles::OublierNouveau() {
  ViderNouveau();
  LibelleCreationCourt = FDefinition.LibelleCreation;
  Invalidate();
  Declencher(SurFinDeSaisie);
}

// From the cell that was pressed, or the first text that is missing before it. A press on another cell of the row ends
// the entry that is open there, and leads on to that one.
void ListeArticles::ParcourirCreation(TListCoord cellule) {
  do {
    for (const auto& [col, texte] : FNouveau) {
      if (col <= cellule.X) FReprise = col;
      if (texte.empty()) break;
    }
    FClic = {};
    TKrTSortedStringList::ParcourirCreation(cellule);
    cellule = FClic;
  } while (EstLigneDeCreation(cellule.Y) && FNouveau.size() > 1 && CreationPermise());
}

void ListeArticles::mousePressEvent(QMouseEvent* evenement) {
  const QPoint point = evenement->position().toPoint();
  FClic = MouseCoord(point.x(), point.y());
  TKrTSortedStringList::mousePressEvent(evenement);
}

// True: on to the next cell, in a creation or from a column that can only be typed there.
bool ListeArticles::Editer(const ColonneArticles& colonne, TListCoord cellule, TypeToucheDeValidation& touche) {
  const OptionsSaisie options{
      .FonctionTest = TestValidationRetourTabulation, .SaisieObligatoire = true, .LongueurMax = colonne.LongueurMax};
  if (EstLigneDeCreation(cellule.Y)) {
    return !colonne.ALaCreation || cellule.X < FReprise || EditerNouveau(cellule, touche, options);
  }
  if (!colonne.Saisir && !colonne.Ecrire) return true;
  const Cardinal ident = IdentDeLigne(NumeroDeLigne(cellule.Y));
  const ValeurProvisoire enSaisie(FIdentSaisi, ident);
  if (colonne.Saisir) colonne.Saisir(ident, cellule);
  if (colonne.Ecrire) {
    const std::string avant = colonne.Lire(ident);
    std::string texte = avant;
    // Disabled meanwhile: the window was locked over what is half typed.
    const auto permise = [&] { return isEnabled() && Permet(FDefinition.EstModifiable, ident); };
    while (SaisirTexteDansCellule(*this, cellule.X, CellEnEdition().Y, texte, touche, options) && texte != avant &&
           permise() && !colonne.Ecrire(ident, texte) && SaisieValideeParTouche() && permise()) {
    }
  }
  Actualiser();
  return false;
}

// What was typed stays in the row until it is created, or given up by Escape. Whoever goes elsewhere creates a row that
// lacks nothing, as he keeps a change; but what was refused is not tried again before it is corrected.
bool ListeArticles::EditerNouveau(TListCoord cellule, TypeToucheDeValidation& touche, OptionsSaisie options) {
  options.SaisieObligatoire = false;  // else whoever leaves an empty text would seem to give up
  std::string& texte = FNouveau[cellule.X];
  const std::string avant = texte;
  FReprise = 0;  // Shift+Tab leads back, also from an empty text
  do {
    if (!SaisirTexteDansCellule(*this, cellule.X, cellule.Y, texte, touche, options)) {
      ViderNouveau();
      return false;
    }
  } while (texte.empty() && SaisieValideeParTouche() && touche != TypeToucheDeValidation::tvTabulationArriere);
  FRefuse &= texte == avant;
  if (SaisieValideeParTouche()) return true;
  const bool complet = std::ranges::none_of(FNouveau, [](const auto& autre) { return autre.second.empty(); });
  const bool versUnAutreTexte = EstLigneDeCreation(FClic.Y) && FNouveau.contains(FClic.X);
  if (!complet || FRefuse || versUnAutreTexte) return false;
  FReprise = GetColCount();  // the texts behind this one are there
  FClic = {};
  return true;
}

void ListeArticles::Actualiser() {
  const Cardinal selection = Selection();
  FIdents = FDefinition.Lister();
  Ordonner();
  InitialiserNombreLignes(static_cast<Cardinal>(FIdents.size()));
  const auto trouve = std::ranges::find(FIdents, selection);
  DefinirSelection(trouve == FIdents.end() ? EnsembleCardinal{}
                                           : EnsembleCardinal{static_cast<Cardinal>(trouve - FIdents.begin() + 1)});
  if (trouve != FIdents.end() && !EnEdition()) DeplacerCourant({GetCol(), RangDeLigne(LigneSelectionnee(1))});
  SuivreLaSaisie();
  Invalidate();
  SignalerChoix();
}

void ListeArticles::Ordonner() {
  const auto colonne = std::ranges::find(FDefinition.Colonnes, GetTri().Colonne, &ColonneArticles::Titre);
  if (colonne == FDefinition.Colonnes.end()) return;
  std::vector<std::pair<std::string, Cardinal>> cles;
  for (const Cardinal ident : FIdents) cles.emplace_back(colonne->Lire(ident), ident);
  std::ranges::stable_sort(cles, [sens = GetTri().Croissant ? 1 : -1](const auto& a, const auto& b) {
    return sens * ComparerTextes(a.first, b.first) < 0;
  });
  std::ranges::transform(cles, FIdents.begin(), [](const auto& cle) { return cle.second; });
}

void ListeArticles::SuivreLaSaisie() {
  if (FIdentSaisi == 0) return;
  const auto trouve = std::ranges::find(FIdents, FIdentSaisi);
  if (trouve == FIdents.end()) return void(TerminerSaisieEnCours(true));
  DeplacerSaisie(RangDeLigne(static_cast<Cardinal>(trouve - FIdents.begin() + 1)));
}

void ListeArticles::Selectionner(Cardinal ident) {
  const auto trouve = std::ranges::find(FIdents, ident);
  if (trouve == FIdents.end()) return;
  ChoisirPourModifier({GetCol(), RangDeLigne(static_cast<Cardinal>(trouve - FIdents.begin() + 1))});
}

int ListeArticles::Chercher(const std::string& frappe) const {
  const auto trouve = std::ranges::find_if(FIdents, [&, debut = Majuscules(frappe)](Cardinal ident) {
    return Majuscules(FDefinition.Colonnes.front().Lire(ident)).starts_with(debut);
  });
  return trouve == FIdents.end() ? -1 : static_cast<int>(trouve - FIdents.begin() + 1);
}

QPoint ListeArticles::SousLaCellule(TListCoord cellule) const {
  const TRect place = CellScreenRect(cellule.X, cellule.Y);
  return {place.Left, place.Bottom};
}

// --- Buttons

void ListeArticles::SignalerChoix() {
  for (const TNotifyEvent& actualiser : FCommandes) actualiser();
  Declencher(SurChoix);
}

TQobsSkinButton* ListeArticles::Commande(std::string_view titre, std::function<bool()> permise, TNotifyEvent executer) {
  TQobsSkinButton* const bouton = Bouton(titre, [this, executer] {
    setFocus();
    executer();
  });
  FCommandes.emplace_back([=] { bouton->setEnabled(permise()); })();
  return bouton;
}

TQobsSkinButton* ListeArticles::BoutonCreer(std::string_view titre) {
  return Commande(
      titre, [this] { return CreationPermise(); }, [this] { EditerCreation(GetColCount()); });
}

TQobsSkinButton* ListeArticles::BoutonModifier(std::string_view titre, int col) {
  return Commande(
      titre, [this] { return Permet(FDefinition.EstModifiable, Selection()); },
      [this, col] {
        EditerModification({col, RangDeLigne(LigneSelectionnee(1))});
      });
}

TQobsSkinButton* ListeArticles::BoutonSupprimer() {
  return Commande(
      SupConstSupprimer(), [this] { return Permet(FDefinition.EstSupprimable, Selection()); }, SurSuppression);
}
