#pragma once

// What must happen at the end of the program, after everything else. The order is that of the first registration.
class TClasseFinalisable {
 public:
  using Finaliser = void (*)();

  static void AjouterClasse(Finaliser finaliser);  // again: no effect
  static void EnleverClasse(Finaliser finaliser);
  // Called once, last thing in main. What one of them throws does not keep the others from their turn; what they
  // register meanwhile has its turn too.
  static void FinaliserClasses();
};
