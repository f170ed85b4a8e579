#pragma once

#include <QImage>
#include <optional>
#include <string_view>
#include <vector>

// The program's own pictures, drawn by code as finely as the screen shows them. A new one is a row of a table in
// dessins.cpp, or in dessins_produit.cpp when it speaks of timetables.

inline constexpr int kImagesParBande = 6;  // normal, disabled, pressed, down, hovered, down and hovered
inline constexpr int kCoteGlyphe = 18;
inline constexpr std::string_view kPrefixeDaltonien = "Daltonien";

std::optional<QImage> DessinerImage(std::string_view nom);
std::vector<std::string_view> NomsImagesSkinnables();  // those that skin data hold

std::optional<QImage> DessinerImageDuProduit(std::string_view nom);
std::vector<std::string_view> NomsImagesAVarianteDaltonienne();
