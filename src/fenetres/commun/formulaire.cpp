#include "fenetres/commun/formulaire.h"

QLabel* Intertitre(std::string_view texte, int taille) {
  QLabel* const titre = Etiquette(texte);
  titre->setFont(EnQt(TFont{.Size = taille, .Style = kGras}));
  return titre;
}

QLabel* Note(std::string_view texte) {
  QLabel* const note = Etiquette(texte);
  note->setWordWrap(true);
  note->setForegroundRole(QPalette::WindowText);
  SetFont(*note, {.Color = 0x606060});
  return note;
}

QLabel* Libelle(std::string_view texte, QWidget& champ) {
  champ.setAccessibleName(EnQt(texte));
  return Etiquette(std::string(texte) + " :");
}

QLabel* TexteACopier(std::string_view nomAccessible) {
  QLabel* const texte = Note();
  texte->setWordWrap(false);
  texte->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
  texte->setTextInteractionFlags(Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard);
  texte->setContextMenuPolicy(Qt::NoContextMenu);
  texte->setAccessibleName(EnQt(nomAccessible));
  return texte;
}

TQobsSkinButton* Bouton(std::string_view titre, TNotifyEvent surClic) {
  return new TQobsSkinButton(nullptr, titre, std::move(surClic));
}

QHBoxLayout* Rangee(std::initializer_list<QWidget*> controles) {
  auto* rangee = new QHBoxLayout;
  rangee->setSpacing(kEspace);
  for (QWidget* controle : controles) controle ? rangee->addWidget(controle) : rangee->addStretch();
  return rangee;
}

QVBoxLayout* Colonne(QWidget* page) {
  auto* colonne = new QVBoxLayout(page);
  colonne->setSpacing(kEspace);
  if (page) colonne->setContentsMargins(kMargePage, kMargePage, kMargePage, kMargePage);
  return colonne;
}

Refus::Refus() {
  setTextFormat(Qt::PlainText);
  setWordWrap(true);
  setForegroundRole(QPalette::WindowText);
  SetFont(*this, {.Color = 0x1C1CC6});
  hide();
}

void Refus::Dire(std::string_view texte) {
  setText(EnQt(texte));
  setVisible(!texte.empty());
}

Page::Page(TMulticastEvent<>& changement) : FAbonnement(changement.Add([this] { Actualiser(); })) {}

void Page::Actualiser() {
  for (const TNotifyEvent& actualiser : FSuivis) actualiser();
}

void Page::Suivre(TNotifyEvent actualiser) { FSuivis.emplace_back(std::move(actualiser))(); }

void Page::SuivreActivation(QWidget& controle, std::function<bool()> actif) {
  Suivre([&controle, actif] { controle.setEnabled(actif()); });
}

TQoSkinCheckBox* Page::Case(std::string_view titre, std::function<bool()> lire, std::function<void(bool)> ecrire) {
  auto* coche = new TQoSkinCheckBox(nullptr, titre);
  coche->OnClick = [=, this] {
    ecrire(coche->GetChecked());
    Actualiser();
  };
  Suivre([=] { coche->InitialiserChecked(lire()); });
  return coche;
}

TQoSkinRadioButton* Page::Choix(std::string_view titre, std::function<bool()> lire, TNotifyEvent choisir) {
  auto* choix = new TQoSkinRadioButton(nullptr, titre);
  choix->OnClick = [=, this] {
    if (!choix->GetChecked()) return;
    choisir();
    Actualiser();
  };
  Suivre([=] { choix->InitialiserChecked(lire()); });
  return choix;
}

TQobsSkinEdit* Page::Champ(Refus& refus, std::function<std::string()> lire,
                           std::function<std::string(const std::string&)> ecrire) {
  auto* champ = new AvecEntree<TQobsSkinEdit>;
  const auto accepter = [=, this, &refus] {
    if (!champ->isModified()) return true;
    champ->setModified(false);
    const std::string motif = champ->GetText() == lire() ? "" : ecrire(champ->GetText());
    refus.Dire(motif);
    Actualiser();
    return motif.empty();
  };
  // A button that was pressed to leave it then lets go, and does not act on a value that the user did not mean.
  const auto revenir = [champ] {
    if (champ->isVisible()) champ->setFocus();
  };
  champ->SurEntree = accepter;
  champ->OnExit = [=] {
    if (!accepter()) QMetaObject::invokeMethod(champ, revenir, Qt::QueuedConnection);
  };
  Suivre([=] {
    if (!champ->isModified() && champ->GetText() != lire()) champ->SetText(lire());  // else the user is typing
  });
  return champ;
}

void Page::showEvent(QShowEvent*) {
  if (FPrincipal) FPrincipal->setDefault(true);
}
