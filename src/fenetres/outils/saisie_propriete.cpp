#include "fenetres/outils/saisie_propriete.h"

#include "controles/boites/boite_de_dialogue.h"
#include "controles/champs/combo.h"
#include "controles/champs/date_edit.h"
#include "controles/peau/gestion_skin.h"
#include "fenetres/commun/formulaire.h"
#include "fondation/options/encodage_set_of.h"

namespace {

constexpr Texte RS_ValeurRefusee{"SaisiePropriete_RS_ValeurRefusee",
                                 "Cette valeur ne convient pas à ce type d'option."};

// What the controls hold; nothing when that is no value of the kind.
using LectureDeValeur = std::function<std::optional<TypeValeurProp>()>;

// Puts the controls for a value in the column. No reading for a kind that is not edited.
struct EditeurDeValeur {
  QVBoxLayout& colonne;
  std::span<const std::string_view> noms;
  const std::string& titre;

  template <typename Controle>
  Controle* Ajouter() const {
    auto* controle = new Controle;
    controle->setAccessibleName(EnQt(titre));
    colonne.addWidget(controle);
    return controle;
  }

  // From the text: a double does not hold every integer of 64 bits.
  template <std::integral T>
  LectureDeValeur Entier(T valeur) const {
    auto* champ = Ajouter<TQobsSkinEdit>();
    champ->SetText(std::to_string(valeur));
    return [champ]() -> std::optional<TypeValeurProp> { return EnNombre<T>(DepuisQt(champ->text().trimmed())); };
  }
  LectureDeValeur operator()(Cardinal valeur) const { return Entier(valeur); }
  LectureDeValeur operator()(std::int64_t valeur) const { return Entier(valeur); }

  LectureDeValeur operator()(Integer valeur) const {
    if (noms.empty()) return Entier(valeur);
    auto* choix = Ajouter<TQobsSkinComboBox>();
    for (const std::string_view nom : noms) choix->InitAddStrComboBox(nom);
    choix->InitIndex(std::clamp(valeur, 0, choix->count() - 1));
    return [choix] { return Integer{choix->currentIndex()}; };
  }

  LectureDeValeur operator()(double valeur) const {
    auto* champ = Ajouter<TQobsSkinNumericEdit>();
    champ->Decimal = 6;
    champ->SetValue(valeur);
    return [champ] { return champ->GetValue(); };
  }

  LectureDeValeur operator()(const std::string& valeur) const {
    auto* champ = Ajouter<TQobsSkinEdit>();
    champ->SetText(valeur);
    return [champ] { return champ->GetText(); };
  }

  LectureDeValeur operator()(TDateTime valeur) const {
    auto* champ = Ajouter<TQobsSkinDateEdit>();
    champ->InitDate(valeur);
    return [champ] { return std::optional<TypeValeurProp>(champ->GetDate()); };
  }

  LectureDeValeur operator()(const TypeByteSet& valeur) const {
    return noms.empty() ? Nombres(valeur) : Membres(valeur);
  }

  LectureDeValeur Nombres(const TypeByteSet& valeur) const {
    auto* champ = Ajouter<TQobsSkinEdit>();
    champ->SetText(TEncodageSetOf::EncoderSetOfEnChaine(valeur));
    return [champ]() -> std::optional<TypeValeurProp> {
      TypeByteSet ensemble;
      if (!TEncodageSetOf::DecoderChaineEnSetOf(champ->GetText(), ensemble)) return {};
      return ensemble;
    };
  }

  LectureDeValeur Membres(const TypeByteSet& valeur) const {
    const auto ensemble = std::make_shared<TypeByteSet>(valeur);
    for (std::uint8_t membre = 0; const std::string_view nom : noms) {
      auto* coche = new TQoSkinCheckBox(nullptr, nom);
      coche->InitialiserChecked(valeur.Contient(membre));
      coche->OnClick = [=] { coche->GetChecked() ? ensemble->Ajouter(membre) : ensemble->Enlever(membre); };
      colonne.addWidget(coche);
      ++membre;
    }
    return [ensemble] { return *ensemble; };
  }

  LectureDeValeur operator()(bool) const { return {}; }
  LectureDeValeur operator()(const SousProprietes&) const { return {}; }
  LectureDeValeur operator()(const TypeBlob&) const { return {}; }
};

}  // namespace

bool SaisirUneValeurPropriete(TypeValeurProp& valeur, const std::string& titre, std::span<const std::string_view> noms,
                              QWidget* proprietaire) {
  using enum TQoBDBouton;
  TQoSkinBoiteDeDialogue boite(proprietaire, {QoBCancel, QoBOK}, titre, ClasseDeCadre<TQoFrame>,
                               SkinDataDe(kSkinBoites));
  QVBoxLayout& colonne = *Colonne(boite.Cadre());
  colonne.setContentsMargins({});
  const LectureDeValeur lire = std::visit(EditeurDeValeur{colonne, noms, titre}, valeur);
  if (!lire) return false;
  auto* refus = new Refus;
  colonne.addWidget(refus);
  colonne.addStretch();
  boite.Cadre()->resize(440, colonne.sizeHint().height() + 3 * kEspace);
  boite.RetaillerBoite();
  colonne.itemAt(0)->widget()->setFocus();
  boite.OnCloseQuery = [&] {
    const bool refusee = boite.DernierBoutonClique() == QoBOK && !lire();
    refus->Dire(refusee ? RS_ValeurRefusee() : "");
    return !refusee;
  };
  if (boite.Afficher() != QoBOK) return false;
  valeur = *lire();
  return true;
}
