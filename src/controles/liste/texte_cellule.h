#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "controles/socle/canvas.h"

// `format` is made of Qt::AlignmentFlag and Qt::TextWordWrap; "&" shows as it is.

inline constexpr int kMargeCellule = 8;  // at both sides of the text of a cell

// On one line unless it may wrap. A centred text that is too wide shows its beginning.
void DessinerTexteDansRect(TCanvas& canvas, TRect rect, std::string_view texte, int format);
// These two fill the rectangle with the brush first.
void DessinerTexteAvecMarges(TCanvas& canvas, const TRect& rect, std::string_view texte, int margeX, int margeY,
                             int format);
void DessinerTexteCentreMultiligne(TCanvas& canvas, const TRect& rect, std::string_view texte, bool actif);

// The texts that these routines write during `dessiner`, joined by spaces: a list holds none of its own to read aloud.
std::string ReleverTextes(const std::function<void()>& dessiner);
