#include "fenetres/utilisateurs/page_utilisateurs.h"

#include "controles/champs/menu.h"
#include "controles/peau/utilitaires_affichage.h"

namespace {

constexpr Texte RS_UtilisateursDuServeur{"PageUtilisateurs_RS_Utilisateurs", "Utilisateurs du serveur principal"};
constexpr Texte RS_GroupesSurLeProfil{"PageUtilisateurs_RS_Profil", "Groupes sur le profil"};
constexpr Texte RS_ColonneCode{"PageUtilisateurs_RS_Code", "Code"};
constexpr Texte RS_ColonneGroupe{"PageUtilisateurs_RS_Groupe", "Groupe"};
constexpr Texte RS_AucunGroupe{"PageUtilisateurs_RS_AucunGroupe", "Aucun groupe"};
constexpr Texte RS_NouvelUtilisateur{"PageUtilisateurs_RS_Nouveau", "Nouvel utilisateur"};
constexpr Texte RS_ChangerDeGroupe{"PageUtilisateurs_RS_ChangerDeGroupe", "Changer de groupe…"};
constexpr Texte RS_CodePris{"PageUtilisateurs_RS_CodePris",
                            "Le code \"%s\" est déjà celui de \"%s\" : choisissez-en un autre."};
constexpr Texte RS_QuestionUtilisateur{
    "PageUtilisateurs_RS_Question", "Supprimer l'utilisateur \"%s\" ? Un site publié avec son compte serait suspendu."};
constexpr Texte RS_QuestionSansGroupe{"PageUtilisateurs_RS_QuestionSansGroupe",
                                      "Retirer \"%s\" de son groupe ? Un site publié avec son compte serait suspendu."};

constexpr int kColonneCode = 1;

}  // namespace

PageUtilisateurs::PageUtilisateurs(Poste& poste) : PageDeComptes(poste) {
  FListe = new ListeArticles(Definir());
  FProfils->setMinimumWidth(180);
  FProfils->OnChange = [this] { FListe->Actualiser(); };
  FPage->addLayout(
      Rangee({Intertitre(RS_UtilisateursDuServeur()), nullptr, Libelle(RS_GroupesSurLeProfil(), *FProfils), FProfils}));
  FPage->addWidget(FListe, 1);
  FPage->addLayout(Rangee({FListe->BoutonCreer(RS_NouvelUtilisateur()), FListe->BoutonModifier(RS_ChangerDeGroupe(), 2),
                           FListe->BoutonSupprimer(), NoteAuxNonAdministrateurs()}));
  setTabOrder(FListe, FProfils);  // else who comes to find a user would type another profile
  Suivre([this] {
    ListerProfils();
    FListe->Actualiser();
  });
}

DefinitionListe PageUtilisateurs::Definir() {
  const auto code = [](const TypeUtilisateur& utilisateur) { return DecrypterLogin(utilisateur.LoginUtilisateur); };
  const auto supprimable = [this, permis = Supprimable(FUtilisateurs)](Cardinal ident) {
    return permis(ident) && !EstLui(FUtilisateurs.IdentEnNumero(ident));
  };
  // On a profile that he does not administer yet, such as a new one, he may need a group.
  const auto modifiable = [this, permis = Supprimable(FUtilisateurs)](Cardinal ident) {
    const Cardinal utilisateur = FUtilisateurs.IdentEnNumero(ident);
    return permis(ident) &&
           !(EstLui(utilisateur) &&
             FComptes.AffectationUtilisateur.LUtilisateurEstAdministrateurDuProfilServeur(utilisateur, NumeroProfil()));
  };
  return {.Nom = RS_UtilisateursDuServeur(),
          .Colonnes = {{.Titre = RS_ColonneNom(),
                        .Lire = TexteDArticle(FUtilisateurs, &TypeUtilisateur::NomUtilisateur),
                        .ALaCreation = true},
                       {.Titre = RS_ColonneCode(),
                        .Largeur = 160,
                        .Lire = TexteDArticle(FUtilisateurs, code),
                        .ALaCreation = true,
                        .LongueurMax = 32},
                       {.Titre = RS_ColonneGroupe(),
                        .Largeur = 220,
                        .Lire = [this](Cardinal ident) { return NomDuGroupe(ident); },
                        .Saisir = [this](Cardinal ident, TListCoord cellule) { ChoisirGroupe(ident, cellule); }}},
          .Lister = [this] { return IdentsDe(FUtilisateurs); },
          .EstModifiable = modifiable,
          .EstSupprimable = supprimable,
          .PeutCreer = Administre(),
          .LibelleCreation = RS_NouvelUtilisateur(),
          .Creer = [this](const std::vector<std::string>& textes) { return Creer(textes[0], textes[1]); },
          .Supprimer = [this](Cardinal ident) { Supprimer(ident); }};
}

void PageUtilisateurs::ListerProfils() {
  const TXiProfilServeur& profils = FComptes.ProfilServeur;
  const Cardinal choisi = NumeroProfil() != 0 ? NumeroProfil() : FPoste.Client.Connecte.NumeroProfilServeurEnCours();
  FProfils->InitClear();
  if (!FPoste.EstIdentifie()) return;  // the next connection begins with its own profile
  for (const Cardinal numero : profils.FIndexParNom.NumerosArticles()) {
    FProfils->InitAddStrComboBox(profils.Get(numero).Nom, profils.NumeroEnIdent(numero));
  }
  FProfils->InitIndex(std::max(FProfils->findData(profils.NumeroEnIdent(choisi)), 0));
}

std::string PageUtilisateurs::NomDuGroupe(Cardinal ident) const {
  const TXiGroupeUtilisateurs& groupes = FComptes.GroupeUtilisateurs;
  const Cardinal utilisateur = FUtilisateurs.IdentEnNumero(ident);
  const Cardinal numero =
      utilisateur == FUtilisateurs.FNumeroSuperviseur
          ? Cardinal{groupes.FNumeroGroupeAdministration}
          : FComptes.AffectationUtilisateur.NumeroGroupeDeLUtilisateurPourLeProfil(utilisateur, NumeroProfil());
  return groupes.Existe(numero) ? groupes.Get(numero).Nom : "";
}

void PageUtilisateurs::ChoisirGroupe(Cardinal ident, TListCoord cellule) {
  const TXiGroupeUtilisateurs& groupes = FComptes.GroupeUtilisateurs;
  const std::string actuel = NomDuGroupe(ident);
  TQoSkinPopupMenu menu(FListe);
  const auto proposer = [&](std::string_view titre, Cardinal identGroupe, bool coche) {
    QAction& element = menu.Ajouter(titre, [=, this] { Affecter(ident, identGroupe); });
    element.setCheckable(true);
    element.setChecked(coche);
  };
  for (const Cardinal numero : groupes.FIndexParNom.NumerosArticles()) {
    const TypeGroupeUtilisateurs& groupe = groupes.Get(numero);
    proposer(TQoEcrireTexte::DoublerEperluette(groupe.Nom), groupe.Ident, groupe.Nom == actuel);
  }
  menu.Ajouter("-");
  proposer(RS_AucunGroupe(), 0, actuel.empty());
  const QPoint place = FListe->SousLaCellule(cellule);
  menu.Popup(place.x(), place.y());
}

void PageUtilisateurs::Affecter(Cardinal identUtilisateur, Cardinal identGroupe) {
  const Cardinal utilisateur = FUtilisateurs.IdentEnNumero(identUtilisateur);
  if (identGroupe != 0) {
    const Cardinal groupe = FComptes.GroupeUtilisateurs.IdentEnNumero(identGroupe);
    Verifier(FAdministration.AffecterUtilisateur(utilisateur, groupe, NumeroProfil()));
    return;
  }
  const TXiAffectationUtilisateur& affectations = FComptes.AffectationUtilisateur;
  const Cardinal actuelle = affectations.TrouverAffectationDeLUtilisateurPourLeProfil(utilisateur, NumeroProfil());
  if (actuelle == 0) return;
  const std::string nom = FUtilisateurs.Get(utilisateur).NomUtilisateur;
  if (const Cardinal numero =
          Confirmer(affectations, affectations.NumeroEnIdent(actuelle), RS_QuestionSansGroupe(nom))) {
    Verifier(FAdministration.SupprimerAffectationUtilisateur(numero));
  }
}

IssueCreation PageUtilisateurs::Creer(const std::string& nom, const std::string& code) {
  if (const TypeUtilisateur* const titulaire = FUtilisateurs.TryGet(FUtilisateurs.NumeroDeLoginEnClair(code))) {
    FPoste.Signaler(RS_CodePris(code, titulaire->NomUtilisateur));
    return {{}, kColonneCode};
  }
  Cardinal numero = 0;
  if (NomPris(FUtilisateurs, nom)) return {};
  if (!Verifier(FAdministration.CreerUtilisateur(nom, code, numero))) return {};
  return {FUtilisateurs.NumeroEnIdent(numero)};
}

void PageUtilisateurs::Supprimer(Cardinal ident) {
  const std::string nom = TexteDArticle(FUtilisateurs, &TypeUtilisateur::NomUtilisateur)(ident);
  if (const Cardinal numero = Confirmer(FUtilisateurs, ident, RS_QuestionUtilisateur(nom))) {
    Verifier(FAdministration.SupprimerUtilisateur(numero));
  }
}
