#pragma once

#include <sys/resource.h>

#include <csignal>

// No file grows beyond `taille` as long as this lives.
class DisquePlein {
 public:
  explicit DisquePlein(rlim_t taille) : FGestion(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &FAvant);
    const rlimit plein{taille, FAvant.rlim_max};
    setrlimit(RLIMIT_FSIZE, &plein);
  }
  ~DisquePlein() {
    setrlimit(RLIMIT_FSIZE, &FAvant);
    std::signal(SIGXFSZ, FGestion);
  }
  DisquePlein(const DisquePlein&) = delete;

 private:
  void (*FGestion)(int);
  rlimit FAvant;
};
