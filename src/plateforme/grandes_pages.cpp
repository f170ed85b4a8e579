/*
 * Advises the kernel on the whole 2 MB pages inside a range, leaving out its ends, which may share
 * a page with other memory.
 */
#include "plateforme/grandes_pages.h"

#include <sys/mman.h>

#include <memory>

namespace {

constexpr std::size_t kGrandePage = 2 << 20;

void Conseiller(void* debut, std::size_t taille, int conseil) {
  // Null, and so no advice, when not one aligned page fits.
  if (std::align(kGrandePage, kGrandePage, debut, taille)) madvise(debut, taille - taille % kGrandePage, conseil);
}

}  // namespace

void DemanderGrandesPages(void* debut, std::size_t taille) { Conseiller(debut, taille, MADV_HUGEPAGE); }

void RendreGrandesPages(void* debut, std::size_t taille) { Conseiller(debut, taille, MADV_DONTNEED); }
