#include "fenetres/aide/traduction_editeur.h"

#include <QTextEdit>
#include <istream>
#include <iterator>
#include <ostream>
#include <utility>

using enum TQoTypeEditeur;

TQoTraductionEditeur::TQoTraductionEditeur(QWidget* parent, TypeEnvironnementEditeur environnement,
                                           TQobsSkinData* skinData)
    : TQoSkinFrame(parent, skinData), Environnement(environnement) {
  CreerFenetre();
}

TQoSkinCadreEditeur& TQoTraductionEditeur::Cadre() const {
  return FBoiteDialogue ? static_cast<TQoSkinCadreEditeur&>(*FBoiteDialogue->Cadre()) : *FCadrePropre;
}

QWidget& TQoTraductionEditeur::Fenetre() const {
  return FBoiteDialogue ? static_cast<QWidget&>(*FBoiteDialogue) : *FCadrePropre;
}

// --- The kind of window

const TEditeurPossible& TQoTraductionEditeur::GetTypePossible(TQoTypeEditeur type) const {
  return FMessage.TypesPossibles[static_cast<std::size_t>(type)];
}

void TQoTraductionEditeur::SetTypePossible(TQoTypeEditeur type, const TEditeurPossible& editeur) {
  FMessage.TypesPossibles[static_cast<std::size_t>(type)] = editeur;
  SetTypeCourant(GetTypeCourant());
  const bool aSesBoutons = type == GetTypeCourant() && (type == QoBoite || type == QoConfirmation);
  if (!aSesBoutons || FBoiteDialogue->GetBoutons() == editeur.Boutons) return;
  FBoiteDialogue->SetBoutons(editeur.Boutons);
  Remplir();
}

TQoTypeEditeur TQoTraductionEditeur::TypeAdmis(TQoTypeEditeur voulu) const {
  if (voulu == QoAucun) return voulu;
  for (const TQoTypeEditeur type : {voulu, QoAucun, QoBoite, QoInformation, QoConfirmation, QoAide}) {
    if (GetTypePossible(type).Possible) return type;
  }
  return QoAucun;
}

void TQoTraductionEditeur::SetTypeCourant(TQoTypeEditeur type) {
  if (TypeAdmis(type) == GetTypeCourant()) return;
  FMessage = Enregistrer();
  FMessage.TypeCourant = TypeAdmis(type);
  CreerFenetre();
}

std::unique_ptr<TQoCustomBoiteDeDialogue> TQoTraductionEditeur::CreerBoite() {
  const TQoCustomFrameClass cadre = ClasseDeCadre<TQoSkinCadreEditeur>;
  const TQoBDBoutons boutons = GetTypePossible(GetTypeCourant()).Boutons;
  switch (GetTypeCourant()) {
    case QoBoite:
      return std::make_unique<TQoSkinBoiteDeDialogue>(this, boutons, FMessage.Titre, cadre, SkinData());
    case QoInformation:
      return std::make_unique<TQoInformation>(this, cadre, SkinData());
    case QoConfirmation:
      return std::make_unique<TQoConfirmation>(this, boutons, cadre, SkinData());
    case QoAide:
      return std::make_unique<TQoMrFicheEditeur>(this, FMode, SkinData());
    default:
      return nullptr;
  }
}

void TQoTraductionEditeur::CreerFenetre() {
  FBoiteDialogue = CreerBoite();
  FCadrePropre = FBoiteDialogue ? nullptr : std::make_unique<TQoSkinCadreEditeur>(this);
  if (FBoiteDialogue) FBoiteDialogue->setObjectName("BoiteDialogue");
  Cadre().SetMode(FMode);
  Cadre().SetTypeEditeur(GetTypeCourant());
  SetHeader(FMessage.Header);
  SetTexteRiche(FMessage.TexteRiche);
  SetTitre(FMessage.Titre);
  if (Environnement != TypeEnvironnementEditeur::EETraduction) return;
  if (FBoiteDialogue) {
    FBoiteDialogue->setParent(this, Qt::Widget);
    FBoiteDialogue->OnCloseQuery = [] { return false; };  // its buttons are only looked at
  }
  Remplir();
  Fenetre().show();
}

bool TQoTraductionEditeur::MontreLeTitre() const { return GetTypeCourant() == QoBoite || GetTypeCourant() == QoAide; }

std::string TQoTraductionEditeur::GetTitre() const {
  return MontreLeTitre() ? FBoiteDialogue->GetCaption() : FMessage.Titre;
}

void TQoTraductionEditeur::SetTitre(std::string titre) {
  FMessage.Titre = std::move(titre);
  if (!MontreLeTitre()) return;
  FBoiteDialogue->SetCaption(FMessage.Titre);
  Remplir();  // a long title makes the box grow
}

// --- Sizes

void TQoTraductionEditeur::Remplir() {
  if (Environnement == TypeEnvironnementEditeur::EETraduction) Fenetre().setGeometry(rect());
}

QSize TQoTraductionEditeur::TailleEditeur() const {
  return FBoiteDialogue ? FBoiteDialogue->GetClientSize() : FCadrePropre->size();
}

void TQoTraductionEditeur::SetTailleEditeur(QSize taille) {
  FBoiteDialogue ? FBoiteDialogue->SetClientSize(taille) : FCadrePropre->resize(taille);
  resize(Fenetre().size());
}

QPoint TQoTraductionEditeur::PositionEditeur() const {
  QPoint position = pos();
  for (const QWidget* controle = Cadre().Editeur; controle != this; controle = controle->parentWidget()) {
    position += controle->pos();
  }
  return position;
}

// --- The description

DescriptionMessage TQoTraductionEditeur::Enregistrer() const {
  return {GetHeader(),         GetTexteRiche(),         GetTitre(),      GetLargeurEditeur(),
          GetHauteurEditeur(), FMessage.TypesPossibles, GetTypeCourant()};
}

void TQoTraductionEditeur::Prendre(DescriptionMessage message) {
  FMessage = std::move(message);
  FMessage.TypeCourant = TypeAdmis(FMessage.TypeCourant);
  CreerFenetre();
  if (FMessage.LargeurEditeur > 0) SetLargeurEditeur(FMessage.LargeurEditeur);
  if (FMessage.HauteurEditeur > 0) SetHauteurEditeur(FMessage.HauteurEditeur);
}

void TQoTraductionEditeur::EcrireDansFlux(std::ostream& flux) const { flux << GetValeurDfm(); }

void TQoTraductionEditeur::LireDepuisFlux(std::istream& flux) {
  SetValeurDfm(std::string(std::istreambuf_iterator<char>(flux), {}));
}

void TQoTraductionEditeur::Charger(const Archive& module, const std::string& identifiant) {
  Prendre(DescriptionMessage::Charger(module, identifiant));
}
