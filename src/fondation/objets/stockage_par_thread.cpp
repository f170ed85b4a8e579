#include "fondation/objets/stockage_par_thread.h"

std::shared_ptr<const void> VieDuThread() {
  thread_local const auto vie = std::make_shared<const char>();
  return vie;
}
