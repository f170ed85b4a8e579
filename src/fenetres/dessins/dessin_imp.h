// Only the product's other programs use it.
#pragma once

#include <optional>

#include "controles/socle/canvas.h"

// Drawing for a printer.
namespace TDessinImp {

// Stretched to the rectangle, and smoothly: a printer has far more points than the picture.
void DessinerImageSurCanvas(TCanvas& canvas, const TRect& rect, std::optional<TColor> transparente,
                            const QImage& image);
void EncadrerRect(TCanvas& canvas, const TRect& rect);  // with the pen, inside the rectangle

}  // namespace TDessinImp
