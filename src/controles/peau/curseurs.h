#pragma once

#include <QCursor>

inline constexpr int kCurseurClicDroit = 2;

// Each list calls them when it comes and when it goes: the cursors are loaded for the first, and stay.
void ChargerCurseursPersonnalises();
void LibererCurseursPersonnalises();

QCursor CurseurPersonnalise(int numero);  // 1 to 31; the plain arrow for any other, and before they are loaded
