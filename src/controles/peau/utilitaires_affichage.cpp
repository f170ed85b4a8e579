/*
 * Sizes controls to their text, paints gradients and stripes, and fits a text or a path into a
 * width in pixels. Widths come from font metrics, so a result holds only for the font it was
 * measured with. The two shortening functions share one method: they measure a candidate, drop one
 * whole character and measure again, until it is narrow enough or nothing is left to drop. No
 * state is kept between calls.
 */
#include "controles/peau/utilitaires_affichage.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QTextBoundaryFinder>

namespace {

// With its accents, and both halves when it has two.
void OterDernierCaractere(QString& texte) {
  QTextBoundaryFinder limites(QTextBoundaryFinder::Grapheme, texte);
  limites.toEnd();
  texte.truncate(limites.toPreviousBoundary());
}

void OterPremierCaractere(QString& texte) {
  texte.remove(0, QTextBoundaryFinder(QTextBoundaryFinder::Grapheme, texte).toNextBoundary());
}

std::vector<qsizetype> Separateurs(const QString& chemin) {
  std::vector<qsizetype> positions;
  for (qsizetype i = 0; i < chemin.size(); ++i) {
    if (chemin[i] == '\\' || chemin[i] == '/') positions.push_back(i);
  }
  return positions;
}

}  // namespace

void TQoRetaillageObjet::RetaillerComboFonctionContenu(QComboBox& combo, bool selonCharte) {
  if (selonCharte) combo.setFont(EnQt(TFont{.Style = kGras}));
  const QFontMetrics mesures = combo.fontMetrics();
  // An editable combo can show a typed text that is no item of its list, so with no current item
  // that text is measured too.
  int largeur = combo.currentIndex() < 0 ? mesures.horizontalAdvance(combo.currentText()) : 0;
  for (int i = 0; i < combo.count(); ++i) largeur = std::max(largeur, mesures.horizontalAdvance(combo.itemText(i)));
  combo.resize(largeur + 25, selonCharte ? 20 : combo.height());
}

void TQoRetaillageObjet::RetaillerBoutonPourTexte(QAbstractButton& bouton, std::string_view texte, bool selonCharte) {
  if (selonCharte) bouton.setFont(EnQt(TFont()));
  const int largeur = bouton.fontMetrics().horizontalAdvance(EnQt(texte));
  // In the house style a text of 60 pixels gives a width of 90, and one of 30 gets the minimum of
  // 75. Otherwise the button becomes exactly as wide as its text.
  bouton.resize(selonCharte ? QSize(std::max(largeur + 30, 75), 26) : QSize(largeur, bouton.height()));
}

int TQoRetaillageObjet::LargeurTexteSelonPolice(const TFont& police, std::string_view texte) {
  return QFontMetrics(EnQt(police)).horizontalAdvance(EnQt(texte));
}

int TQoRetaillageObjet::HauteurTexteSelonPolice(const TFont& police) { return QFontMetrics(EnQt(police)).height(); }

void TQoDessinerObjet::DrawGradient(QPainter& peintre, const TRect& rect, bool horizontal,
                                    std::span<const TColor> couleurs) {
  if (couleurs.empty()) return;
  QLinearGradient degrade(0, 0, horizontal ? rect.Width() : 0, horizontal ? 0 : rect.Height());
  // At least 1, so that a single colour does not divide 0 by 0. Three colours sit at 0, 0.5 and 1.
  const double etapes = std::max<double>(couleurs.size() - 1, 1);
  for (std::size_t i = 0; i < couleurs.size(); ++i) degrade.setColorAt(i / etapes, EnQt(couleurs[i]));
  peintre.fillRect(QRect(0, 0, rect.Width(), rect.Height()), degrade);
}

void TQoDessinerObjet::DessinerHachures(QPainter& peintre, const TRect& rect, int espacement, int epaisseur,
                                        TColor couleur) {
  // The inner loop advances by the sum of both, which must be above zero for it to end.
  if (espacement <= 0 || epaisseur < 0) return;
  for (int y = rect.Top; y < rect.Bottom; ++y) {
    // Each row starts one pixel further right, until the cycle of `espacement` + 1 rows begins
    // again. With 4, the offsets from the left edge are -3, -2, -1, 0, -4, then -3. The
    // intersection below cuts off what lies outside the rectangle.
    const int debut = rect.Left + (y - rect.Top + 1) % (espacement + 1) - espacement;
    for (int x = debut; x < rect.Right; x += espacement + epaisseur) {
      peintre.fillRect(QRect(x, y, espacement, 1) & EnQt(rect), EnQt(couleur));
    }
  }
}

void TQoEcrireTexte::AfficherChaineDansCanvas(TCanvas& canvas, TRect rect, std::string_view texte, int format) {
  // Centring needs a text at least 3 pixels narrower than the rectangle: in a width of 100, 97
  // stays centred and 98 does not. Without the flag Qt aligns to the left.
  if ((format & Qt::AlignHCenter) != 0 && rect.Width() + 1 < canvas.TextWidth(texte) + 4) {
    rect.Left += 3;
    rect.Right -= 3;
    format &= ~Qt::AlignHCenter;
  }
  canvas.DrawText(rect, texte, (format & Qt::TextWordWrap) != 0 ? format : format | Qt::TextSingleLine);
}

std::string TQoEcrireTexte::DoublerEperluette(std::string_view texte) {
  // Qt takes a single "&" in a caption as the mark of a shortcut key and shows "&&" as one.
  return DepuisQt(EnQt(texte).replace("&", "&&"));
}

std::string TQoEcrireTexte::Truncate(std::string_view texte, const TFont& police, int taille,
                                     std::string_view suffixe) {
  if (taille <= 0) return {};
  const QFontMetrics mesures(EnQt(police));
  QString base = EnQt(texte), candidat = base;
  // The suffix is added again after each cut, so it is measured with the text and never shortened
  // itself. A text exactly `taille` wide is cut as well.
  while (!base.isEmpty() && mesures.horizontalAdvance(candidat) >= taille) {
    OterDernierCaractere(base);
    candidat = base + EnQt(suffixe);
  }
  return base.isEmpty() ? std::string(texte) : DepuisQt(candidat);
}

std::string TQoEcrireTexte::TruncatePath(std::string_view chemin, const TFont& police, int taille) {
  const QFontMetrics mesures(EnQt(police));
  const QString entier = EnQt(chemin);
  const std::vector<qsizetype> separateurs = Separateurs(entier);
  // The head of a network path takes in the server, as in "\\srv\"; that of "C:\dir" ends after
  // its first separator. The test below leaves at least one separator after the head, so the
  // second last one exists.
  const std::size_t dansLaTete = entier.startsWith('\\') ? 3 : 1;
  if (mesures.horizontalAdvance(entier) <= taille || separateurs.size() <= dansLaTete) return std::string(chemin);

  const qsizetype tete = separateurs[dansLaTete - 1] + 1;
  qsizetype coupure = separateurs[separateurs.size() - 2];
  // A middle of four characters or fewer is not worth three dots: then only the last name is kept
  // after it, and failing that the path stays whole.
  if (coupure <= tete + 4) coupure = separateurs.back();
  if (coupure <= tete + 4) return std::string(chemin);

  QString milieu = entier.mid(tete, coupure - tete), fin = entier.mid(coupure);
  // These three make room for the dots: "C:\Projets\Client\Rapports\bilan.txt" starts as
  // "C:\Projets\Cli...\Rapports\bilan.txt".
  for (int i = 0; i < 3; ++i) OterDernierCaractere(milieu);
  const auto abrege = [&] { return QString(entier.left(tete) + milieu + "..." + fin); };
  // The middle is used up first, then the end loses its beginning. The head is never cut, so in a
  // very small width the result can still be too wide.
  while (!fin.isEmpty() && mesures.horizontalAdvance(abrege()) >= taille) {
    milieu.isEmpty() ? OterPremierCaractere(fin) : OterDernierCaractere(milieu);
  }
  return DepuisQt(abrege());
}
