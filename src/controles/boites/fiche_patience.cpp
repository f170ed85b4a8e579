/*
 * Shows a window on top of the others while the caller's long treatment runs. Between its steps
 * the treatment calls SetTexte, Tracer and SetNumeroOperation; a new text or a changed percentage
 * also serves the loop, and only then can a click reach InterruptionDemandee. Nothing here stops
 * the treatment, which has to read that flag itself. TerminerTraitement uses the same button and
 * flag a second time, to wait until the user closes the window.
 */
#include "controles/boites/fiche_patience.h"

#include <QBoxLayout>
#include <QLabel>

#include "application/langues/traductions.h"
#include "controles/boites/boite_de_dialogue.h"
#include "controles/socle/bureau.h"

namespace {

constexpr Texte RS_FinDeTraitement{"FichePatience_RS_FinDeTraitement", "Fin de traitement"};
constexpr Texte RS_TraceDuTraitement{"FichePatience_RS_Trace", "Déroulement"};

QWidget* Rangee(QWidget* etendu, QWidget* voisin) {
  auto* rangee = new QWidget;
  auto* disposition = new QHBoxLayout(rangee);
  disposition->setContentsMargins({});
  disposition->addWidget(etendu, 1);
  disposition->addWidget(voisin);
  return rangee;
}

}  // namespace

TFichePatience::TFichePatience(TQobsSkinData* skinData, std::string_view titre, std::string_view texte,
                               OptionsPatience options)
    : TQoSkinFormArrondie(nullptr, titre, skinData),
      TracerALEnvers(options.TracerALEnvers),
      PanelTexte(Etiquette(texte)),
      Memo1(new TQoSkinMemo),
      ProgressBar(new TQobsSkinGauge),
      PanelPourcent(Etiquette("0%")),
      BtnInterrompre(new TQobsSkinButton(nullptr, "", [this] { InterruptionDemandee = true; })) {
  setWindowFlags(Qt::Dialog | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint);
  Resizeable = true;
  PanelTexte->setFont(EnQt(TFont{.Style = kGras}));
  PanelPourcent->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  // Room for the longest value, so that the gauge beside it keeps its width as the digits grow.
  PanelPourcent->setMinimumWidth(fontMetrics().horizontalAdvance("100%"));
  ProgressBar->setAccessibleName(EnQt(titre));
  Memo1->setReadOnly(true);
  Memo1->setUndoRedoEnabled(false);
  Memo1->setAccessibleName(EnQt(RS_TraceDuTraitement()));
  auto* ascenseur = new TQobsSkinScrollBar(Qt::Vertical);
  PanelTrace = Rangee(Memo1, ascenseur);
  PanelGauge = Rangee(ProgressBar, PanelPourcent);

  auto* colonne = new QVBoxLayout(&Client());
  colonne->setContentsMargins(12, 12, 12, 12);
  colonne->addWidget(PanelTexte);
  colonne->addWidget(PanelTrace, 1);
  colonne->addWidget(PanelGauge);
  colonne->addWidget(BtnInterrompre, 0, Qt::AlignRight);
  Memo1->SetVScrollBar(ascenseur);
  PanelTrace->setVisible(options.AvecTrace);
  PanelGauge->setVisible(options.AvecJauge);
  BtnInterrompre->SetCaption(
      TitreBouton(options.AvecInterruption ? TQoBDBouton::QoBInterrompre : TQoBDBouton::QoBFermer));
  BtnInterrompre->setDefault(true);
  BtnInterrompre->setEnabled(options.AvecInterruption);
  // With a trace but no interruption the button is shown greyed as Fermer, until
  // TerminerTraitement enables it.
  BtnInterrompre->setVisible(options.AvecTrace || options.AvecInterruption);
  AjusterTaille();
}

void TFichePatience::Show() { Bureau::Courant().AfficherPendantTraitement(*this); }

void TFichePatience::hideEvent(QHideEvent* evenement) {
  // Ends the wait in TerminerTraitement as well as asking a running treatment to stop.
  if (!evenement->spontaneous()) InterruptionDemandee = true;  // not when it is merely minimised
}

void TFichePatience::AjusterTaille() {
  // isHidden is right even before the window is shown, when isVisible would be false for every
  // child.
  const bool avecTrace = !PanelTrace->isHidden();
  const int texte = PanelTexte->fontMetrics().horizontalAdvance(PanelTexte->text());
  // With a gauge and an interruption but no trace, the height is 51 + 45 + 44 = 140 and the width
  // at least 250.
  SetClientSize(
      {std::max(texte + 30, avecTrace ? 590 : 250),
       51 + (BtnInterrompre->isEnabled() ? 45 : 0) + (PanelGauge->isHidden() ? 0 : 44) + (avecTrace ? 300 : 0)});
}

void TFichePatience::SetTexte(std::string_view texte) {
  PanelTexte->setText(EnQt(texte));
  AjusterTaille();
  Bureau::Courant().TraiterMessages();
}

void TFichePatience::Tracer(std::string_view texte) {
  // The user may have moved the cursor by clicking in the memo, so it is placed again before each
  // insertion.
  Memo1->moveCursor(TracerALEnvers ? QTextCursor::Start : QTextCursor::End);
  Memo1->insertPlainText(EnQt(texte));
  if (TracerALEnvers) Memo1->moveCursor(QTextCursor::Start);
  // Painted directly, since the loop is not served here: a treatment that only traces receives no
  // click.
  Memo1->viewport()->repaint();
}

void TFichePatience::SetPourcentageProgression(int pourcentage) {
  pourcentage = std::clamp(pourcentage, 0, 100);
  // The loop is not served either when the figure stays the same. With 10000 operations it is
  // served about once in 100.
  if (pourcentage == ProgressBar->value()) return;
  ProgressBar->setValue(pourcentage);
  PanelPourcent->setText(QString::number(pourcentage) + "%");
  Bureau::Courant().TraiterMessages();
}

void TFichePatience::SetNumeroOperation(int numero) {
  if (NombreOperations <= 0) return;
  FNumeroOperation = std::clamp(numero, 0, NombreOperations);
  // Widened before the product, which would overflow a 32-bit int from about 21 million
  // operations. It rounds down: 2 of 3 gives 66, and 100 appears only at the end.
  SetPourcentageProgression(static_cast<int>(std::int64_t{FNumeroOperation} * 100 / NombreOperations));
}

void TFichePatience::TerminerTraitement() {
  // A stop asked for during the treatment would otherwise end the wait below at once.
  InterruptionDemandee = false;
  BtnInterrompre->SetCaption(TitreBouton(TQoBDBouton::QoBFermer));
  BtnInterrompre->setEnabled(true);
  BtnInterrompre->show();
  BtnInterrompre->setFocus();
  if (PanelTrace->isHidden()) AjusterTaille();
  Tracer(RS_FinDeTraitement() + "\r\n");
  // The flag was cleared above, so a window hidden before this call is recognised only by
  // isVisible.
  Bureau::Courant().GetBoucle().AttendreUtilisateur([this] { return InterruptionDemandee || !isVisible(); });
}
