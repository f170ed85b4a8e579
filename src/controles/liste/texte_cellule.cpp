/*
 * Writes the text of cells and, while ReleverTextes runs, also collects it in a string. Both
 * drawing paths pass their text to Relever, which does nothing unless releveEnCours points to a
 * string. That pointer is shared by the whole file and aims at a local of ReleverTextes, so it is
 * set only for the time of the drawing call.
 */
#include "controles/liste/texte_cellule.h"

#include "controles/peau/utilitaires_affichage.h"
#include "plateforme/valeur_provisoire.h"

namespace {

std::string* releveEnCours = nullptr;

void Relever(std::string_view texte) {
  if (!releveEnCours) return;
  if (!releveEnCours->empty()) *releveEnCours += ' ';
  *releveEnCours += texte;
}

}  // namespace

void DessinerTexteDansRect(TCanvas& canvas, TRect rect, std::string_view texte, int format) {
  if (texte.empty()) return;
  Relever(texte);
  const bool centreSurPlusieursLignes = (format & Qt::TextWordWrap) != 0 && (format & Qt::AlignHCenter) != 0;
  if (!centreSurPlusieursLignes) return TQoEcrireTexte::AfficherChaineDansCanvas(canvas, rect, texte, format);
  // A text nearly as wide as the rectangle is narrowed by 3 pixels on each side, which makes it
  // wrap sooner: for a width of 100 and a text of 98, 101 < 102.
  const int retrait = rect.Width() + 1 < canvas.TextWidth(texte) + 4 ? 3 : 0;
  canvas.DrawText({rect.Left + retrait, rect.Top, rect.Right - retrait, rect.Bottom}, texte, format);
}

void DessinerTexteAvecMarges(TCanvas& canvas, const TRect& rect, std::string_view texte, int margeX, int margeY,
                             int format) {
  canvas.FillRect(rect);
  DessinerTexteDansRect(canvas, {rect.Left + margeX, rect.Top + margeY, rect.Right - margeX, rect.Bottom}, texte,
                        format);
}

void DessinerTexteCentreMultiligne(TCanvas& canvas, const TRect& rect, std::string_view texte, bool actif) {
  canvas.FillRect(rect);
  if (texte.empty()) return;
  Relever(texte);
  int format = Qt::AlignHCenter | Qt::TextWordWrap;
  const int hauteur = QFontMetrics(EnQt(canvas.Font)).boundingRect(EnQt(rect), format, EnQt(texte)).height();
  if (hauteur < rect.Height()) format |= Qt::AlignVCenter;  // else its first lines show
  // The white copy, one pixel lower and to the right, must come first so that the grey text lies
  // over it.
  if (!actif) {
    canvas.Font.Color = clWhite;
    canvas.DrawText({rect.Left + 1, rect.Top + 1, rect.Right + 1, rect.Bottom + 1}, texte, format);
    canvas.Font.Color = clBtnShadow;
  }
  canvas.DrawText(rect, texte, format);
}

std::string ReleverTextes(const std::function<void()>& dessiner) {
  std::string textes;
  const ValeurProvisoire releve(releveEnCours, &textes);
  dessiner();
  return textes;
}
