// Who may change a course. A son has the flag and the owner of his father, who alone names the others.

#include "domaine/droits/protection_cours.h"
#include "services/cours/proprietes/proprietes.h"

void DefinirProtectionsDesCours(IServiceCours& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.ModifierProtection = [&c, &base](Cardinal cours, TypeProtectionAcces protection, Cardinal proprietaire) {
    const auto garde = OperationSurCours(c, TO_CoursDroitsAcces);
    // The family is written under one guard, flag and owner together, so that father and sons stay
    // alike.
    for (const Cardinal membre : CoursEtSesFils(base, cours)) {
      base.Cours.Modifier(membre, [&](TypeCours& r) {
        r.Protection = protection;
        r.Proprietaire = proprietaire;
      });
    }
  };
  s.CreerProtection = [&c, &base](Cardinal cours, TypeGenreAdministre genre, Cardinal administre) {
    const auto garde = OperationSurCours(c, TO_CoursDroitsAcces);
    // Entries hang from a father or a simple course; a son is turned away before anything is
    // created.
    VerifierContexte(!base.Cours.EstFils(cours));
    base.ProtectionCours.Creer([&](TypeProtectionCours& r) {
      r.NumeroCours = cours, r.Administre = {genre, administre};
    });
  };
  s.SupprimerProtectionNumero = [&c, &base](Cardinal protection) {
    const auto garde = OperationSurCours(c, TO_CoursDroitsAcces);
    VerifierSupprimable(base.ProtectionCours, protection);
    base.ProtectionCours.DetruireCS(protection);
  };
  s.SupprimerProtections = [&s, &c, &base](Cardinal cours) {
    const auto garde = OperationSurCours(c, TO_CoursDroitsAcces);
    // An unknown course fails here, whereas a known one without entries passes through an empty
    // loop and succeeds.
    base.Cours.VerifierReference(cours, false);
    for (const Cardinal protection : base.ProtectionCours.NumerosArticlesDeCoursNumero(cours)) {
      // Goes through the public operation, so each entry gets its own VerifierSupprimable and
      // opens a guard inside the one held here.
      s.SupprimerProtectionNumero(protection);
    }
  };
}
