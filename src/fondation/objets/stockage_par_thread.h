#pragma once

#include <list>
#include <memory>
#include <mutex>

// Lives as long as the calling thread.
std::shared_ptr<const void> VieDuThread();

// Data of which each thread has its own.
template <typename Donnees>
class TStockageParThread {
 public:
  // Of the calling thread, created at its first call.
  Donnees& GetDonnees() {
    const std::lock_guard garde(FVerrou);
    const auto vie = VieDuThread();
    for (auto& [proprietaire, donnees] : FEntrees) {
      if (proprietaire.lock() == vie) return donnees;
    }
    return FEntrees.emplace_back(vie).donnees;
  }

  std::size_t NombreThreads() const {
    const std::lock_guard garde(FVerrou);
    return FEntrees.size();
  }

  // Takes out the data of threads that have ended, each handed to `reprendre`, which may keep it for this one.
  template <typename Reprise>
  void Nettoyer(Reprise reprendre) {
    std::list<Entree> terminees;
    {
      const std::lock_guard garde(FVerrou);
      for (auto entree = FEntrees.begin(); entree != FEntrees.end();) {
        const auto suivante = std::next(entree);
        if (entree->proprietaire.expired()) terminees.splice(terminees.end(), FEntrees, entree);
        entree = suivante;
      }
    }
    for (auto& entree : terminees) reprendre(std::move(entree.donnees));
  }

 private:
  struct Entree {
    explicit Entree(const std::shared_ptr<const void>& vie) : proprietaire(vie) {}
    std::weak_ptr<const void> proprietaire;
    Donnees donnees{};
  };

  mutable std::mutex FVerrou;
  std::list<Entree> FEntrees;  // references to the data stay good
};
