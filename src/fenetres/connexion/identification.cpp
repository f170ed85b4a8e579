#include "fenetres/connexion/identification.h"

#include <QGridLayout>

#include "controles/peau/gestion_skin.h"

namespace {

constexpr Texte RS_CodeUtilisateur{"SupConstCode_de_lutilisateur3", "Code de l'utilisateur"};
constexpr Texte RS_MotDePasseUtilisateur{"SupConstMot_de_passe3", "Mot de passe"};
constexpr Texte RS_TitreDeverrouillage{"Identification_RS_TitreDeverrouillage", "Déverrouillage"};
constexpr Texte RS_DeverrouillageRefuse{
    "Identification_RS_DeverrouillageRefuse",
    "Code ou mot de passe incorrect. Il faut ceux de la dernière connexion, ou d'un administrateur du profil "
    "qui a un mot de passe."};

constexpr int kLargeurIdentification = 360;

}  // namespace

ChampsIdentification::ChampsIdentification() {
  setFixedWidth(kLargeurIdentification);
  EditLogin->setMaxLength(32);
  for (TQobsSkinEdit* champ : std::initializer_list<TQobsSkinEdit*>{EditLogin, EditMotDePasse}) {
    champ->OnExit = [champ] { champ->SetText(Majuscules(champ->GetText())); };
  }
  EditLogin->SurEntree = [this] { EditMotDePasse->setFocus(Qt::TabFocusReason); };
  EditMotDePasse->SurEntree = [this] { BtnValider->setFocus(Qt::TabFocusReason); };
  BtnAnnuler->Cancel = true;

  auto* grille = new QGridLayout(this);
  grille->setContentsMargins({});
  grille->setSpacing(kEspace);
  grille->addWidget(Libelle(RS_CodeUtilisateur(), *EditLogin), 0, 0);
  grille->addWidget(EditLogin, 0, 1);
  grille->addWidget(Libelle(RS_MotDePasseUtilisateur(), *EditMotDePasse), 1, 0);
  grille->addWidget(EditMotDePasse, 1, 1);
  grille->addWidget(FRefus, 2, 0, 1, 2);
  QHBoxLayout* const boutons = Rangee({nullptr, BtnAnnuler, BtnValider});
  boutons->setContentsMargins(0, kEspace, 0, 0);
  grille->addLayout(boutons, 3, 0, 1, 2);
}

void ChampsIdentification::Preparer(std::string_view login, std::string_view refus) {
  EditLogin->SetText(login);
  EditMotDePasse->clear();
  FRefus->Dire(refus);
  // Whoever is refused types his password again at once: it must not show, nor be sent as a code.
  TQobsSkinEdit* const premier = refus.empty() ? static_cast<TQobsSkinEdit*>(EditLogin) : EditMotDePasse;
  premier->selectAll();
  setFocusProxy(premier);
  setFocus();
}

FicheIdentification::FicheIdentification(QWidget* proprietaire, std::string_view titre)
    : TQoSkinFormArrondie(proprietaire, titre, SkinDataDe(kSkinFenetres)) {
  Colonne(&Client())->addWidget(FChamps);
  FChamps->BtnAnnuler->OnClick = [this] { Close(); };
}

void FicheIdentification::Preparer(std::string_view login, std::string_view refus) {
  FChamps->Preparer(login, refus);
  FChamps->layout()->activate();
  const int largeur = kLargeurIdentification + 2 * kMargePage;
  const QLayout& page = *Client().layout();
  SetClientSize({largeur, page.hasHeightForWidth() ? page.totalHeightForWidth(largeur) : page.sizeHint().height()});
}

TEcranLicenceServeur::TEcranLicenceServeur(QWidget* proprietaire, Poste& poste)
    : FicheIdentification(proprietaire, RS_TitreIdentification()), FPoste(poste) {
  FChamps->BtnValider->OnClick = [this] { BtnValiderClick(); };
  Preparer(kLoginSuperviseur);
}

void TEcranLicenceServeur::SetActive(bool active) {
  FChamps->setEnabled(active);
  if (active) Preparer(FChamps->Login(), std::exchange(FPoste.DerniereErreur, {}));
}

void TEcranLicenceServeur::BtnValiderClick() {
  SetActive(false);
  TSaisieIdentification& saisie = FPoste.Client.Saisie;
  saisie.Valider(FChamps->Login(), FChamps->MotDePasse(), FPoste.Application.MachineEtat);
  const std::string avertissement = saisie.AvertissementSansGroupe(FChamps->Login());
  if (!avertissement.empty()) FPoste.Signaler(avertissement);
}

bool TPasswordDlgSkinee::LoginDialog(QWidget* proprietaire, Poste& poste) {
  TPasswordDlgSkinee fiche(proprietaire, RS_TitreDeverrouillage());
  ChampsIdentification& champs = *fiche.FChamps;
  TypeLoginCrypte& dernier = poste.Client.Saisie.NetUserDernierLogin;
  champs.BtnValider->OnClick = [&] {
    if (!poste.PeutDeverrouiller(champs.Login(), champs.MotDePasse())) {
      return fiche.Preparer(champs.Login(), RS_DeverrouillageRefuse());
    }
    dernier = CrypterLogin(champs.Login());
    fiche.done(mrOk);
  };
  fiche.Preparer(DecrypterLogin(dernier));
  return fiche.Afficher() == mrOk;
}
