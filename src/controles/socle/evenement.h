#pragma once

#include <functional>
#include <utility>

using TNotifyEvent = std::function<void()>;

// Nothing without a handler. It runs on a copy: it may replace itself, or destroy the control that holds it.
template <typename... Parametres, typename... Arguments>
void Declencher(std::function<void(Parametres...)> evenement, Arguments&&... arguments) {
  if (evenement) evenement(std::forward<Arguments>(arguments)...);
}
