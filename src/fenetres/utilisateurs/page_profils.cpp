#include "fenetres/utilisateurs/page_profils.h"

namespace {

constexpr Texte RS_ProfilsDuServeur{"PageProfils_RS_Profils", "Profils de serveur"};
constexpr Texte RS_ProfilsNote{"PageProfils_RS_Note",
                               "Chaque profil est un serveur principal, avec sa base d'emplois du temps."};
constexpr Texte RS_PortDuProfil{"PageProfils_RS_Port", "Port"};
constexpr Texte RS_PosteHote{"PageProfils_RS_PosteHote", "Poste"};
constexpr Texte RS_EtatDuProfil{"PageProfils_RS_Etat", "État"};
constexpr Texte RS_ProfilEnService{"PageProfils_RS_EnService", "En service"};
constexpr Texte RS_ProfilArrete{"PageProfils_RS_Arrete", "Arrêté"};
constexpr Texte RS_NouveauProfil{"PageProfils_RS_Nouveau", "Nouveau profil"};
constexpr Texte RS_OuvrirProfil{"PageProfils_RS_Ouvrir", "Ouvrir"};
constexpr Texte RS_SIdentifier{"PageProfils_RS_SIdentifier", "S'identifier…"};
constexpr Texte RS_PortPris{"PageProfils_RS_PortPris",
                            "Le port %s est déjà celui du profil \"%s\" : choisissez-en un autre."};
constexpr Texte RS_QuestionProfil{"PageProfils_RS_Question", "Supprimer le profil \"%s\" ?"};

constexpr int kColonnePort = 1;

}  // namespace

PageProfils::PageProfils(Poste& poste, TNotifyEvent identifier) : PageDeComptes(poste) {
  FListe = new ListeArticles(Definir());
  FPrincipal = Bouton(RS_OuvrirProfil(), [this] { Ouvrir(); });
  TQobsSkinButton* const identification = Bouton(RS_SIdentifier(), std::move(identifier));
  FListe->OnDblClick = [this] { Ouvrir(); };
  FListe->OnKeyDown = [this](const QKeyEvent& touche) {
    const bool ouvre = EstEntree(touche) && FListe->GetRow() >= FListe->GetFixedRows();
    if (ouvre) Ouvrir();
    return ouvre;
  };
  setFocusProxy(FListe);
  FListe->SurChoix = [this] { FPrincipal->setEnabled(AChoisir() && FListe->Selection() != 0); };

  FPage->addWidget(Intertitre(RS_ProfilsDuServeur()));
  FPage->addWidget(Note(RS_ProfilsNote()));
  FPage->addWidget(FListe, 1);
  FPage->addLayout(Rangee({FListe->BoutonCreer(RS_NouveauProfil()), FListe->BoutonSupprimer(),
                           NoteAuxNonAdministrateurs(), identification, FPrincipal}));
  Suivre([=, this] {
    FListe->Actualiser();
    if (FListe->Selection() == 0 && FProfils.Numeros().begin() != FProfils.Numeros().end()) {
      FListe->Selectionner(FPoste.Client.ProfilEnCours() ? FPoste.Client.ProfilEnCours()->Ident
                                                         : IdentsDe(FProfils).front());
    }
    identification->setVisible(FPoste.Etat() == TypeEtatClient::EHC_DelogueDuControleur);
  });
}

DefinitionListe PageProfils::Definir() {
  using P = TypeProfilServeur;
  const auto supprimable = [this, permis = Supprimable(FProfils)](Cardinal ident) {
    const P* const profil = FProfils.TryGet(FProfils.IdentEnNumero(ident));
    return profil && !profil->EnService && permis(ident);
  };
  const auto etat = [](const P& profil) { return profil.EnService ? RS_ProfilEnService() : RS_ProfilArrete(); };
  return {.Nom = RS_ProfilsDuServeur(),
          .Colonnes = {{.Titre = RS_ColonneNom(), .Lire = TexteDArticle(FProfils, &P::Nom), .ALaCreation = true},
                       {.Titre = RS_PortDuProfil(),
                        .Largeur = 90,
                        .Lire = TexteDArticle(FProfils, &P::PortTcpEcoute),
                        .ALaCreation = true},
                       {.Titre = RS_PosteHote(), .Largeur = 180, .Lire = TexteDArticle(FProfils, &P::PosteHote)},
                       {.Titre = RS_EtatDuProfil(), .Largeur = 110, .Lire = TexteDArticle(FProfils, etat)}},
          .Lister = [this] { return IdentsDe(FProfils); },
          .EstModifiable = [](Cardinal) { return false; },
          .EstSupprimable = supprimable,
          .PeutCreer = Administre(),
          .LibelleCreation = RS_NouveauProfil(),
          .Creer = [this](const std::vector<std::string>& textes) { return Creer(textes[0], textes[1]); },
          .Supprimer = [this](Cardinal ident) { Supprimer(ident); }};
}

bool PageProfils::AChoisir() const {
  using enum TypeEtatClient;
  return FPoste.Etat() == EHC_DelogueDuControleur || FPoste.Etat() == EHC_LogueAuControleur;
}

void PageProfils::Ouvrir() {
  const TypeProfilServeur* const profil = FProfils.TryGet(FProfils.IdentEnNumero(FListe->Selection()));
  if (profil && AChoisir()) FPoste.OuvrirProfil(profil->Nom);
}

IssueCreation PageProfils::Creer(const std::string& nom, const std::string& port) {
  if (NomPris(FProfils, nom)) return {};
  if (const TypeProfilServeur* const titulaire = FProfils.TryGet(FProfils.FIndexParPortTcp.Trouver(port))) {
    FPoste.Signaler(RS_PortPris(port, titulaire->Nom));
    return {{}, kColonnePort};
  }
  Cardinal numero = 0;
  // The name is good: the main server refuses a port that is none.
  if (!Verifier(FAdministration.CreerProfilServeur({.Nom = nom, .PortTcpEcoute = port}, numero))) {
    return {{}, kColonnePort};
  }
  return {FProfils.NumeroEnIdent(numero)};
}

void PageProfils::Supprimer(Cardinal ident) {
  const std::string nom = TexteDArticle(FProfils, &TypeProfilServeur::Nom)(ident);
  if (const Cardinal numero = Confirmer(FProfils, ident, RS_QuestionProfil(nom))) {
    Verifier(FAdministration.SupprimerProfilServeur(numero));
  }
}
