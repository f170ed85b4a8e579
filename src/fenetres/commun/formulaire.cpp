#include "fenetres/commun/formulaire.h"

#include <QApplication>
#include <QClipboard>
#include <QTabBar>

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

namespace {

// The middle button puts in what was selected elsewhere.
bool ColleSansClavier(const QEvent& evenement) {
  return evenement.type() == QEvent::MouseButtonRelease &&
         static_cast<const QMouseEvent&>(evenement).button() == Qt::MiddleButton &&
         !QGuiApplication::clipboard()->text(QClipboard::Selection).isEmpty();
}

class ChampAConfirmer : public AvecEntree<TQobsSkinEdit> {
 public:
  TNotifyEvent SurAbandon;
  std::optional<std::string> Refuse;  // the text that its user was last told about

 protected:
  void keyPressEvent(QKeyEvent* touche) override {
    // Of what shows as dots Qt undoes nothing: it clears it.
    if (echoMode() != Normal && touche->matches(QKeySequence::Undo)) return Abandonner();
    isModified() && touche->matches(QKeySequence::Cancel) ? Abandonner() : AvecEntree::keyPressEvent(touche);
  }
  void changeEvent(QEvent* evenement) override {
    AvecEntree::changeEvent(evenement);
    if (evenement->type() == QEvent::EnabledChange && !isEnabled()) Abandonner();
  }
  void hideEvent(QHideEvent* evenement) override {
    AvecEntree::hideEvent(evenement);
    if (!evenement->spontaneous()) Abandonner();  // not when the window is merely minimised
  }
  // What shows as dots is replaced as a whole: a text put beside it would make another secret.
  bool event(QEvent* evenement) override {
    const bool commence = isModified() && Refuse != GetText();
    if (echoMode() != Normal && !commence && isEnabled()) {
      const QEvent::Type genre = evenement->type();
      if (genre == QEvent::KeyPress || genre == QEvent::InputMethod || genre == QEvent::ContextMenu) selectAll();
      if (genre == QEvent::Drop || ColleSansClavier(*evenement)) clear();  // these two spare what is selected
    }
    return AvecEntree::event(evenement);
  }

 private:
  void Abandonner() {
    if (isModified()) Declencher(SurAbandon);
  }
};

// The click by which a field was left, however fast, does not act on a value that the user did not mean; nor does the
// second half of a double one, however late, which would pass for leaving once more.
class SansClic : public QObject {
 public:
  explicit SansClic(QObject* champ) : QObject(champ) { qApp->installEventFilter(this); }
  void Finir() { FFini = true; }  // a second half may still come

 private:
  bool eventFilter(QObject*, QEvent* evenement) override {
    const QEvent::Type genre = evenement->type();
    const bool seconde = genre == QEvent::MouseButtonDblClick;
    const bool appui = seconde || genre == QEvent::MouseButtonPress;
    if (!FFini) return appui || genre == QEvent::MouseButtonRelease;
    // Before each double click Qt sends a press that nobody gets.
    if (appui && !static_cast<QMouseEvent*>(evenement)->flags().testFlag(Qt::MouseEventCreatedDoubleClick)) {
      qApp->removeEventFilter(this);
      deleteLater();
    }
    return seconde;
  }

  bool FFini = false;
};

// The field whose text is not written yet; null without one.
ChampAConfirmer* ChampEnSaisie(const QWidget& fenetre) {
  auto* const champ = dynamic_cast<ChampAConfirmer*>(fenetre.focusWidget());
  return champ && champ->isModified() ? champ : nullptr;
}

}  // namespace

bool QuitterLeChamp(const QWidget& fenetre) {
  if (auto* const champ = ChampEnSaisie(fenetre)) Declencher(champ->OnExit);
  return !ChampEnSaisie(fenetre);
}

TNotifyEvent RetenirLeTexteEnSaisie(const QWidget& fenetre) {
  ChampAConfirmer* const champ = ChampEnSaisie(fenetre);
  if (!champ) return {};
  return [champ, texte = champ->text()] {
    if (!champ->isVisible() || !champ->isEnabled()) return;
    champ->setFocus();
    champ->setText(texte);
    champ->setModified(true);
  };
}

Onglets::Onglets() { tabBar()->installEventFilter(this); }

bool Onglets::eventFilter(QObject*, QEvent* evenement) {
  // A wheel comes in many steps: the second one would pass for leaving once more.
  if (evenement->type() == QEvent::Wheel) return ChampEnSaisie(*window());
  const bool change = evenement->type() == QEvent::MouseButtonPress || evenement->type() == QEvent::Shortcut;
  return change && !QuitterLeChamp(*window());
}

void Onglets::keyPressEvent(QKeyEvent* touche) {
  const bool change = (touche->key() == Qt::Key_Tab || touche->key() == Qt::Key_Backtab) &&
                      touche->modifiers().testFlag(Qt::ControlModifier);
  if (!change || QuitterLeChamp(*window())) QTabWidget::keyPressEvent(touche);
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
  auto* champ = new ChampAConfirmer;
  const auto abandonner = [=, &refus] {
    champ->SetText(lire());
    champ->Refuse.reset();
    refus.Dire("");
  };
  const auto accepter = [=, this, &refus] {
    if (!champ->isModified()) return true;
    const std::string texte = champ->GetText(), motif = texte == lire() ? "" : ecrire(texte);
    champ->setModified(!motif.empty());
    champ->Refuse = motif.empty() ? std::nullopt : std::optional(texte);
    refus.Dire(motif);
    Actualiser();
    return motif.empty();
  };
  const auto revenir = [champ] {
    const auto reprendre = [champ, sansClic = new SansClic(champ)] {
      sansClic->Finir();
      if (!champ->isVisible()) return;
      champ->setFocus();
      champ->end(false);
    };
    QMetaObject::invokeMethod(champ, reprendre, Qt::QueuedConnection);
  };
  champ->SurEntree = accepter;
  champ->SurAbandon = abandonner;
  champ->OnExit = [=] {
    // Who leaves again without a change does not know what to write: he gets the stored value back.
    const bool insiste = champ->isModified() && champ->Refuse == champ->GetText();
    if (insiste) abandonner();
    if (insiste || !accepter()) revenir();
  };
  Suivre([=] {
    if (!champ->isModified() && champ->GetText() != lire()) champ->SetText(lire());  // else the user is typing
  });
  return champ;
}

void Page::showEvent(QShowEvent*) {
  if (FPrincipal) FPrincipal->setDefault(true);
}
