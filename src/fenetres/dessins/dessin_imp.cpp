/*
 * Draws a picture or a frame into a rectangle and restores the canvas settings it borrows.
 */
#include "fenetres/dessins/dessin_imp.h"

#include "controles/peau/images.h"
#include "plateforme/valeur_provisoire.h"

void TDessinImp::DessinerImageSurCanvas(TCanvas& canvas, const TRect& rect, std::optional<TColor> transparente,
                                        const QImage& image) {
  if (rect.EstVide()) return;
  // The hint found here is put back below, so later drawings keep the caller's choice.
  const bool lisse = canvas.testRenderHint(QPainter::SmoothPixmapTransform);
  canvas.setRenderHint(QPainter::SmoothPixmapTransform);
  canvas.drawImage(EnQt(rect), transparente ? AvecTransparence(image, *transparente) : image);
  canvas.setRenderHint(QPainter::SmoothPixmapTransform, lisse);
}

void TDessinImp::EncadrerRect(TCanvas& canvas, const TRect& rect) {
  const ValeurProvisoire encre(canvas.Brush.Color, canvas.Pen.Color);
  // A pen 3 wide gives three nested frames, at offsets 0, 1 and 2.
  for (int i = 0; i < canvas.Pen.Width; ++i)
    canvas.FrameRect({rect.Left + i, rect.Top + i, rect.Right - i, rect.Bottom - i});
}
