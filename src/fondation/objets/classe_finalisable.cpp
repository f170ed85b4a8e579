#include "fondation/objets/classe_finalisable.h"

#include <algorithm>
#include <exception>
#include <vector>

namespace {

std::vector<TClasseFinalisable::Finaliser>& ClassesAFinaliser() {
  static std::vector<TClasseFinalisable::Finaliser> classes;
  return classes;
}

}  // namespace

void TClasseFinalisable::AjouterClasse(Finaliser finaliser) {
  auto& classes = ClassesAFinaliser();
  if (std::ranges::find(classes, finaliser) == classes.end()) classes.push_back(finaliser);
}

void TClasseFinalisable::EnleverClasse(Finaliser finaliser) { std::erase(ClassesAFinaliser(), finaliser); }

void TClasseFinalisable::FinaliserClasses() {
  auto& classes = ClassesAFinaliser();
  // Finalisers that register each other again and again end here.
  for (std::size_t reste = classes.size() + 101; reste > 0 && !classes.empty(); --reste) {
    const Finaliser finaliser = classes.front();
    classes.erase(classes.begin());
    try {
      finaliser();
    } catch (const std::exception&) {
      // The program is ending: nobody is left to tell.
    }
  }
}
