#include "fenetres/utilisateurs/fiche_profils_utilisateurs.h"

#include "controles/boites/messages_n_check_box.h"
#include "controles/champs/menu.h"
#include "controles/liste/saisie.h"
#include "controles/peau/gestion_skin.h"

namespace {

constexpr Texte RS_GroupesDUtilisateurs{"Groupes_RS_Groupes", "Groupes d'utilisateurs"};
constexpr Texte RS_ColonneAcces{"Groupes_RS_Acces", "Accès"};
constexpr Texte RS_ColonneDelai{"Groupes_RS_Delai", "Déconnexion"};
constexpr Texte RS_DelaiMinutes{"Groupes_RS_DelaiMinutes", "après %d min"};
constexpr Texte RS_DelaiJamais{"Groupes_RS_DelaiJamais", "jamais"};
constexpr Texte RS_DelaiNote{"Groupes_RS_DelaiNote", "La déconnexion se compte en minutes d'inactivité ; 0 : jamais."};
constexpr Texte RS_NouveauGroupe{"Groupes_RS_Nouveau", "Nouveau groupe"};
constexpr Texte RS_RenommerGroupe{"Groupes_RS_Renommer", "Renommer"};
constexpr Texte RS_ChangerAcces{"Groupes_RS_ChangerAcces", "Accès…"};
constexpr Texte RS_ChangerDelai{"Groupes_RS_ChangerDelai", "Déconnexion…"};
constexpr Texte RS_QuestionGroupe{
    "Groupes_RS_Question",
    "Supprimer le groupe \"%s\" ? Ses utilisateurs ne pourront plus se connecter, et un site publié avec le compte de "
    "l'un d'eux serait suspendu."};
constexpr Texte RS_AvecSesUtilisateurs{"Groupes_RS_AvecSesUtilisateurs", "Supprimer aussi ses utilisateurs"};
constexpr Texte RS_DroitsDuGroupe{"Groupes_RS_Droits", "Droits du groupe"};
constexpr Texte RS_ChoisirUnGroupe{"Groupes_RS_ChoisirUnGroupe", "Sélectionnez un groupe."};
constexpr Texte RS_DroitsFiges{"Groupes_RS_DroitsFiges", "Les droits de ce groupe ne se modifient pas."};
constexpr Texte kGenresDAcces[] = {Texte{"Groupes_RS_Administration", "Administration"},
                                   Texte{"Groupes_RS_Modification", "Modification"},
                                   Texte{"Groupes_RS_ModificationRestreinte", "Modification restreinte"},
                                   Texte{"Groupes_RS_Consultation", "Consultation"}};

Cardinal MinutesAvantDeconnexion(const TypeGroupeUtilisateurs& groupe) {
  return groupe.DeconnexionAuto ? std::max(groupe.DelaiDeconnexion / 60, 1u) : 0;
}

std::string TexteDuDelai(const TypeGroupeUtilisateurs& groupe) {
  return groupe.DeconnexionAuto ? RS_DelaiMinutes(MinutesAvantDeconnexion(groupe)) : RS_DelaiJamais();
}

std::string TexteDeLAcces(const TypeGroupeUtilisateurs& groupe) {
  return kGenresDAcces[std::min(groupe.Autorisations, GA_Consult)]();
}

}  // namespace

TFicheProfilsUtilisateurs::TFicheProfilsUtilisateurs(Poste& poste) : PageDeComptes(poste) {
  FListe = new ListeArticles(Definir());
  QVBoxLayout* const groupes = Colonne();
  groupes->addWidget(Intertitre(RS_GroupesDUtilisateurs()));
  groupes->addWidget(FListe, 1);
  QVBoxLayout* const droits = Colonne();
  droits->addWidget(Intertitre(RS_DroitsDuGroupe()));
  droits->addWidget(CreerDroits(), 1);
  QHBoxLayout* const moities = Rangee({});
  moities->setSpacing(kMargePage);
  moities->addLayout(groupes, 1);
  moities->addLayout(droits);
  FPage->addLayout(moities, 1);
  FPage->addWidget(Note(RS_DelaiNote()));
  FPage->addLayout(Rangee({FListe->BoutonCreer(RS_NouveauGroupe()), FListe->BoutonModifier(RS_RenommerGroupe(), 0),
                           FListe->BoutonModifier(RS_ChangerAcces(), 1), FListe->BoutonModifier(RS_ChangerDelai(), 2),
                           FListe->BoutonSupprimer(), NoteAuxNonAdministrateurs()}));
  FListe->SurChoix = [this] { MontrerDroits(); };
  Suivre([this] { FListe->Actualiser(); });
}

DefinitionListe TFicheProfilsUtilisateurs::Definir() {
  const auto renommer = [this](Cardinal ident, const std::string& nom) {
    return !NomPris(FGroupes, nom, ident) &&
           Verifier(FAdministration.RenommerGroupeUtilisateurs(FGroupes.IdentEnNumero(ident), nom));
  };
  // His own goes with his rights, or with himself when its users are deleted too.
  const auto supprimable = [this, permis = Supprimable(FGroupes)](Cardinal ident) {
    const TXiAffectationUtilisateur& affectations = FComptes.AffectationUtilisateur;
    return permis(ident) &&
           std::ranges::none_of(affectations.NumerosArticlesDeGroupeUtilisateurNumero(FGroupes.IdentEnNumero(ident)),
                                [&](Cardinal numero) { return EstLui(affectations.Get(numero).NumeroUtilisateur); });
  };
  return {.Nom = RS_GroupesDUtilisateurs(),
          .Colonnes = {{.Titre = RS_ColonneNom(),
                        .Largeur = 120,
                        .Lire = TexteDArticle(FGroupes, &TypeGroupeUtilisateurs::Nom),
                        .Ecrire = renommer,
                        .ALaCreation = true},
                       {.Titre = RS_ColonneAcces(),
                        .Largeur = 150,
                        .Lire = TexteDArticle(FGroupes, TexteDeLAcces),
                        .Saisir = [this](Cardinal ident, TListCoord cellule) { ChoisirAcces(ident, cellule); }},
                       {.Titre = RS_ColonneDelai(),
                        .Largeur = 110,
                        .Lire = TexteDArticle(FGroupes, TexteDuDelai),
                        .Saisir = [this](Cardinal ident, TListCoord cellule) { SaisirDelai(ident, cellule); }}},
          .Lister = [this] { return IdentsDe(FGroupes); },
          .EstModifiable = Supprimable(FGroupes),
          .EstSupprimable = supprimable,
          .PeutCreer = Administre(),
          .LibelleCreation = RS_NouveauGroupe(),
          .Creer = [this](const std::vector<std::string>& textes) { return Creer(textes[0]); },
          .Supprimer = [this](Cardinal ident) { Supprimer(ident); }};
}

std::optional<Cardinal> TFicheProfilsUtilisateurs::Creer(const std::string& nom) {
  if (NomPris(FGroupes, nom)) return {};
  Cardinal numero = 0;
  const Octets droits = EnsembleEnTableauDroits(DroitsParDefautSelonAutorisations(GA_Modif));
  if (!Verifier(FAdministration.CreerGroupeUtilisateurs(nom, GA_Modif, droits, numero))) return {};
  return FGroupes.NumeroEnIdent(numero);
}

// Administration is not offered: a group could never leave it again.
void TFicheProfilsUtilisateurs::ChoisirAcces(Cardinal ident, TListCoord cellule) {
  if (!Groupe(ident)) return;
  const TypeGenreAutorisation actuel = Groupe(ident)->Autorisations;
  TQoSkinPopupMenu menu(FListe);
  for (const TypeGenreAutorisation genre : {GA_Modif, GA_ModifRestreinte, GA_Consult}) {
    const auto choisir = [=, this] {
      if (genre != actuel) Verifier(FAdministration.ModifierAutorisationsGroupe(FGroupes.IdentEnNumero(ident), genre));
    };
    QAction& element = menu.Ajouter(kGenresDAcces[genre](), choisir, actuel != GA_Admin);
    element.setCheckable(true);
    element.setChecked(genre == actuel);
  }
  const QPoint place = FListe->SousLaCellule(cellule);
  menu.Popup(place.x(), place.y());
}

void TFicheProfilsUtilisateurs::SaisirDelai(Cardinal ident, TListCoord cellule) {
  if (!Groupe(ident)) return;
  const TypeGroupeUtilisateurs avant = *Groupe(ident);
  std::string texte = std::to_string(MinutesAvantDeconnexion(avant));
  TypeToucheDeValidation touche{};
  if (!SaisirNombreDansRect(*FListe->viewport(), FListe->CellRect(cellule.X, cellule.Y), texte, touche, {"9999"},
                            {.FonctionTest = TestValidationRetourTabulation})) {
    return;
  }
  const Cardinal minutes = EnQt(texte).toUInt();
  if (minutes == MinutesAvantDeconnexion(avant) || !FListe->isEnabled()) return;
  Verifier(FAdministration.ModifierDeconnexionAutomatiqueGroupe(FGroupes.IdentEnNumero(ident), minutes > 0,
                                                                minutes > 0 ? 60 * minutes : avant.DelaiDeconnexion));
}

void TFicheProfilsUtilisateurs::Supprimer(Cardinal ident) {
  using enum TQoBDBouton;
  using enum TAdministrationUtilisateurs::Membres;
  TQoConfirmationNCheckBox boite(this, {QoBYes, QoBNo}, SkinDataDe(kSkinBoites));
  boite.QoMessage().SetTexteQuestion(RS_QuestionGroupe(TexteDArticle(FGroupes, &TypeGroupeUtilisateurs::Nom)(ident)));
  boite.QoMessage().SetTexteCheckBoxBas(RS_AvecSesUtilisateurs());
  if (boite.Afficher() != QoBYes || !Groupe(ident)) return;
  const auto membres = boite.QoMessage().GetCheckBoxBasChecked() ? Supprimes : Gardes;
  Verifier(FAdministration.SupprimerGroupeUtilisateurs(FGroupes.IdentEnNumero(ident), membres));
}

// --- Rights

QWidget* TFicheProfilsUtilisateurs::CreerDroits() {
  auto* contenu = new QWidget;
  QVBoxLayout* const colonne = Colonne(contenu);
  colonne->setContentsMargins(12, 10, 12, 10);
  colonne->setSpacing(5);
  colonne->addWidget(FNoteDroits);
  for (const RubriqueDroits& droits : RubriquesDesDroits()) {
    Rubrique& rubrique = FRubriques.emplace_back(Rubrique{Intertitre(droits.Titre(), 8)});
    rubrique.Titre->setContentsMargins(0, FRubriques.size() > 1 ? kEspace : 0, 0, 0);
    colonne->addWidget(rubrique.Titre);
    for (const LibelleDroit& droit : droits.Droits) {
      auto* coche = new TQoSkinCheckBox(nullptr, droit.Libelle());
      coche->OnClick = [this, &droit, coche] { ChangerDroit(droit.Droit, coche->GetChecked()); };
      colonne->addWidget(coche);
      rubrique.Cases.emplace_back(droit.Droit, coche);
    }
  }
  colonne->addStretch();
  auto* defilement = new TQobsSkinScrollBox;
  defilement->setAccessibleName(EnQt(RS_DroitsDuGroupe()));
  defilement->setFixedWidth(290);
  defilement->setWidgetResizable(true);
  defilement->setWidget(contenu);
  defilement->setBackgroundRole(QPalette::Base);
  contenu->setBackgroundRole(QPalette::Base);
  return defilement;
}

void TFicheProfilsUtilisateurs::MontrerDroits() {
  const TypeGroupeUtilisateurs* const groupe = Groupe(FListe->Selection());
  const Cardinal numero = FGroupes.IdentEnNumero(FListe->Selection());
  const bool fige = groupe && (groupe->Autorisations == GA_Admin || !FGroupes.EstModifiable(numero));
  const auto masque = groupe ? MasqueDroitsSelonAutorisations(groupe->Autorisations) : TypeEnsembleDroits{};
  const auto droits = groupe ? FPoste.Client.Connecte.DroitsFonctionnelsGroupe(numero) : TypeDroitsFonctionnels{};
  FNoteDroits->setText(EnQt(groupe ? RS_DroitsFiges() : RS_ChoisirUnGroupe()));
  FNoteDroits->setVisible(!groupe || fige);
  const bool modifiable = !fige && FPoste.EstAdministrateur();
  for (const Rubrique& rubrique : FRubriques) {
    bool visible = false;
    for (const auto& [droit, coche] : rubrique.Cases) {
      const bool possible = masque.Contient(static_cast<std::uint8_t>(droit));
      coche->setVisible(possible);
      coche->setEnabled(modifiable);
      coche->InitialiserChecked(droits.Contient(droit));
      visible |= possible;
    }
    rubrique.Titre->setVisible(visible);
  }
}

// From the stored set: what its present access hides is there again when that changes back.
void TFicheProfilsUtilisateurs::ChangerDroit(TypeDroit droit, bool donne) {
  const TypeGroupeUtilisateurs* const groupe = Groupe(FListe->Selection());
  if (!groupe) return;
  TypeDroitsFonctionnels droits = EnsembleEnDroitsFonctionnels(TableauEnEnsembleDroits(groupe->Droits));
  donne ? droits.Ajouter(droit) : droits.Enlever(droit);
  Verifier(FAdministration.EnregistrerDroitsFonctionnelsGroupe(FGroupes.IdentEnNumero(groupe->Ident), droits));
}
