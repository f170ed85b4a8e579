#include "plateforme/grandes_pages.h"

#include <sys/mman.h>

#include <memory>

void DemanderGrandesPages(void* debut, std::size_t taille) {
  constexpr std::size_t kGrandePage = 2 << 20;
  if (std::align(kGrandePage, kGrandePage, debut, taille)) madvise(debut, taille - taille % kGrandePage, MADV_HUGEPAGE);
}
