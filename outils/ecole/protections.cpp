// Courses, rooms and models that belong to a user, who lets a group work on them.
#include "chantier.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/modele_cours.h"
#include "domaine/droits/protection_cours.h"
#include "domaine/droits/protection_modele_cours.h"
#include "domaine/droits/protection_ressource.h"
#include "domaine/ressources/ressource.h"

namespace {

constexpr Cardinal kProprietaire = 3;  // a user who is no administrator

template <typename Table>
void Proteger(Table& table, Cardinal numero) {
  // Works for any table whose articles have both an owner and a protection, here the courses and
  // the rooms.
  table.Modifier(numero, [](auto& article) {
    article.Proprietaire = kProprietaire;
    article.Protection = TypeProtectionAcces::AccesProtege;
  });
}

}  // namespace

void RemplirProtections(Chantier& c) {
  // The first group. RemplirUtilisateurs puts user 3 in group 3, so the owner shares with a group
  // other than his own.
  const TypeAdministre groupe = {TypeGenreAdministre::Grp, 1};
  Cardinal reste = c.Selon(2, 200);
  for (const Cardinal cours : c.Cours) {
    // Child courses are passed over and do not use up the quota.
    if (c.Base.Cours.EstFils(cours)) continue;
    Proteger(c.Base.Cours, cours);
    c.Base.ProtectionCours.Creer([&](auto& r) {
      r.NumeroCours = cours;
      r.Administre = groupe;
    });
    // Counted down after the work, so the quota must start at 1 or more. The loop simply ends
    // earlier if there are fewer courses.
    if (--reste == 0) break;
  }
  for (Cardinal i = 0; i < c.Selon(2, 500); ++i) {
    // There must be at least as many ordinary rooms as rooms to protect.
    const Cardinal salle = c.Salles[SalleOrdinaire][i];
    Proteger(c.Base.Ressource, salle);
    c.Base.ProtectionRessource.Creer([&](auto& r) {
      r.GenreRessource = TypeGenreRessource::Salle;
      r.NumeroRessource = salle;
      r.Administre = groupe;
    });
  }
  for (Cardinal modele = 1; modele <= c.Selon(1, 20); ++modele) {
    // Models keep their owner in another field, so Proteger does not fit them.
    c.Base.ModeleCours.Modifier(modele, [](TypeModeleCours& v) {
      v.ProprietaireModele = kProprietaire;
      v.AccesLimiteUtilProfil = true;
    });
    c.Base.ProtectionModeleCours.Creer([&](auto& r) {
      r.NumeroModeleCours = modele;
      r.Administre = groupe;
    });
  }
}
