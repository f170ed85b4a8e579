/*
 * Shows a window that asks the user to wait while a treatment keeps the loop busy. Since paint
 * events may not be served meanwhile, a change of text or value paints directly. The
 * FairePatienter functions cover a whole treatment: the window is built, shown, and destroyed when
 * the treatment returns. TPatience2 and TQoCustomPatienceSkinnable stay in the caller's hands
 * instead, and share a base that refuses to be closed and a size that follows the text.
 */
#include "controles/boites/patience.h"

#include <QBoxLayout>
#include <QLabel>

#include "application/langues/traductions.h"
#include "controles/peau/gestion_skin.h"
#include "controles/peau/images.h"
#include "controles/socle/bureau.h"

namespace {

constexpr Texte RS_Patientez{"Patienter_RS_Patientez", "Patientez"};

QLabel* ImageDuSablier(const TQobsSkinData* skinData, QWidget* parent = nullptr) {
  // The picture of the skin comes first; the resource serves when there is no skin or it has no
  // such picture.
  const QImage* skinnee = skinData ? skinData->GetImageSkinnee("Sablier") : nullptr;
  auto* etiquette = new QLabel(parent);
  etiquette->setPixmap(
      QPixmap::fromImage(skinnee ? *skinnee : ChargerGraphiqueRessource(ClasseGraphique::TBitmap, "Sablier")));
  etiquette->setAlignment(Qt::AlignCenter);
  return etiquette;
}

QLabel* TexteDePatience(std::string_view texte) {
  QLabel* etiquette = Etiquette(texte);
  etiquette->setFont(EnQt(TFont{.Size = 9}));
  // Wrapping also gives the layout a height that depends on its width, without which
  // AjusterAuTexte could not compute one.
  etiquette->setWordWrap(true);
  return etiquette;
}

// The width is fixed and the height follows the wrapped text. The client area must already have
// its layout, so the constructors call this last.
void AjusterAuTexte(TQoMerePatience& fenetre) {
  constexpr int kLargeur = 400;
  const QSize taille(kLargeur, fenetre.Client().layout()->totalHeightForWidth(kLargeur));
  // What the desktop adds to a window that it shows stays blank until the loop is served again.
  const bool remontrer = fenetre.isVisible() && taille != fenetre.GetClientSize();
  if (remontrer) fenetre.Masquer();
  fenetre.SetClientSize(taille);
  // A layout normally waits for an event to place its widgets; here it is done at once, before
  // painting.
  fenetre.Client().layout()->activate();
  // In a constructor the window is not visible yet, and repaint then does nothing.
  remontrer ? fenetre.Afficher() : fenetre.repaint();
}

}  // namespace

void TGraphicPanel::paintEvent(QPaintEvent* evenement) {
  // The panel is painted first, so that what DoPaint draws lies over it.
  TQoPanelArrondi::paintEvent(evenement);
  DoPaint();
}

TPatienter::TPatienter(std::string_view texte) : QWidget(nullptr, Qt::Dialog | Qt::FramelessWindowHint) {
  constexpr int kHauteurImage = 172, kHauteurTexte = 31;
  setWindowTitle(EnQt(RS_Patientez()));
  setBackgroundRole(QPalette::Base);
  setAutoFillBackground(true);
  auto* bandeau = new TGraphicPanel(this);
  bandeau->Arrondi().Fixer(0, {});
  bandeau->SetColor(clNavy);
  SetFont(*bandeau, {.Size = 9, .Color = clWhite, .Style = kGras});
  bandeau->SetCaption(std::string(texte));
  // The font is set before this measure, which depends on it. A text 300 pixels wide gives a
  // window of 316 by 203, and a short one is 172 wide.
  setFixedSize(std::max(bandeau->fontMetrics().horizontalAdvance(EnQt(texte)) + 16, 172),
               kHauteurImage + kHauteurTexte);
  bandeau->setGeometry(0, kHauteurImage, width(), kHauteurTexte);
  ImageDuSablier(SkinDataDe(kSkinBoites), this)->setGeometry(0, 0, width(), kHauteurImage);
}

TQoMerePatience::TQoMerePatience(QWidget* proprietaire, std::string_view titre, TQobsSkinData* skinData)
    : TQoSkinFormArrondie(proprietaire, titre, skinData) {
  setWindowFlags(Qt::Dialog | Qt::FramelessWindowHint);
  Titre().SetBouton(BoutonTitre::Fermer, false);
  // Refuses each request to close, so that the window stays until the program hides or destroys
  // it.
  OnCloseQuery = [] { return false; };
}

void TQoMerePatience::Afficher() { Bureau::Courant().AfficherPendantTraitement(*this); }

TPatience2::TPatience2(QWidget* proprietaire, std::string_view texte)
    : TQoMerePatience(proprietaire, RS_Patientez(), SkinDataDe(kSkinFenetres)), FTexte(TexteDePatience(texte)) {
  auto* rangee = new QHBoxLayout(&Client());
  rangee->addWidget(ImageDuSablier(SkinData()));
  rangee->addWidget(FTexte, 1);
  AjusterAuTexte(*this);
}

void TPatience2::SetTexte(std::string_view texte) {
  FTexte->setText(EnQt(texte));
  AjusterAuTexte(*this);
}

TQoCustomPatienceSkinnable::TQoCustomPatienceSkinnable(QWidget* proprietaire, TQobsSkinData* skinData,
                                                       std::string_view texte, TQoPatienceOptions options)
    : TQoMerePatience(proprietaire, RS_Patientez(), skinData),
      FTexte(TexteDePatience(texte)),
      FJauge(new TQobsSkinGauge) {
  auto* colonne = new QVBoxLayout(&Client());
  colonne->addWidget(FTexte);
  colonne->addWidget(FJauge);
  // The label already has this text; the call is for the accessible name of the gauge and the
  // first size.
  SetChangeTitre(texte);
  // Without this option FAnimation stays empty, which is how MontrerAvancement tells the two kinds
  // of gauge apart.
  if (!options.Contient(TQoPatienceOption::QoPOInfinie)) return;
  FJauge->Infinie = true;
  // Asks for a new drawing 25 times a second, as long as the loop is served.
  FAnimation =
      Bureau::Courant().GetBoucle().Minuterie(std::chrono::milliseconds(40), true, [this] { FJauge->update(); });
}

void TQoCustomPatienceSkinnable::SetChangeTitre(std::string_view texte) {
  FTexte->setText(EnQt(texte));
  FJauge->setAccessibleName(EnQt(texte));
  AjusterAuTexte(*this);
}

void TQoCustomPatienceSkinnable::SetValeurMax(std::int64_t maximum) {
  FValeurMax = maximum;
  MontrerAvancement();
}

void TQoCustomPatienceSkinnable::SetValeur(std::int64_t valeur) {
  // Kept as given, even beyond the maximum, so that the value and the maximum can be set in either
  // order.
  FValeur = valeur;
  MontrerAvancement();
}

int TQoCustomPatienceSkinnable::Pourcentage() const {
  // 30 of 120 gives 25 and 150 of 120 gives 100. A maximum of 0, as before it is known, gives 0
  // instead of a division by zero.
  return FValeurMax > 0 ? static_cast<int>(std::clamp<std::int64_t>(FValeur, 0, FValeurMax) * 100 / FValeurMax) : 0;
}

void TQoCustomPatienceSkinnable::MontrerAvancement() {
  // An endless gauge shows no value. Painting it here keeps it moving when the treatment reports
  // progress but leaves the timer unserved.
  if (FAnimation) return FJauge->repaint();
  FJauge->setValue(Pourcentage());  // which paints at once when it changes
}

void FairePatienter(std::string_view texte, const Tache& traitement) { ProcFairePatienter(texte, traitement); }

void FairePatienterParDefaut(std::string_view texte, const Tache& traitement) {
  // A local variable, so the window also goes away when the treatment throws.
  TPatienter fenetre(texte);
  Bureau::Courant().AfficherPendantTraitement(fenetre);
  traitement();
}

void FairePatienterSkinne(std::string_view texte, const Tache& traitement) {
  // It has no owner, and its text can wrap, unlike the single line of TPatienter.
  TPatience2 fenetre(nullptr, texte);
  fenetre.Afficher();
  traitement();
}
