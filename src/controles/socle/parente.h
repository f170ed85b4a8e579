#pragma once

#include <QWidget>
#include <vector>

// The family of a control ends at its window: a box is no child of the window that owns it.

// The children that are a T, first to last.
template <typename T = QWidget>
std::vector<T*> Enfants(const QWidget& controle) {
  std::vector<T*> enfants;
  for (QObject* objet : controle.children()) {
    if (!objet->isWidgetType() || static_cast<QWidget*>(objet)->isWindow()) continue;
    if (T* enfant = dynamic_cast<T*>(objet)) enfants.push_back(enfant);
  }
  return enfants;
}

// The other children of its parent that are a T like it.
template <typename T>
std::vector<T*> Freres(const T& controle) {
  if (!controle.parentWidget()) return {};
  std::vector<T*> freres = Enfants<T>(*controle.parentWidget());
  std::erase(freres, &controle);
  return freres;
}

// The nearest ancestor that is a T; null when there is none.
template <typename T>
T* Ancetre(const QWidget* controle) {
  while (controle && !controle->isWindow()) {
    if (T* ancetre = dynamic_cast<T*>(controle->parentWidget())) return ancetre;
    controle = controle->parentWidget();
  }
  return nullptr;
}

// Calls `traiter` for each descendant that is a T, without looking inside those.
template <typename T, typename Traiter>
void PourLesPremiersDescendants(const QWidget& controle, const Traiter& traiter) {
  for (QWidget* enfant : Enfants(controle)) {
    T* trouve = dynamic_cast<T*>(enfant);
    trouve ? traiter(*trouve) : PourLesPremiersDescendants<T>(*enfant, traiter);
  }
}
