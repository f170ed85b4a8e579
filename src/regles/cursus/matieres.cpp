/*
 * Finds a subject by its label and tells whether a given one is in use or published, reading the
 * base without changing it.
 */
#include "regles/cursus/matieres.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/reservations/demande_reservation.h"

Cardinal NumeroMatiereDeLibelle(const TBaseXiCX& base, std::string_view libelle, Cardinal defaut) {
  // An empty label skips the search, and 0 from the search means not found; both end in the
  // default.
  const Cardinal matiere = libelle.empty() ? 0 : base.Matiere.NumeroArticleDeLibelleEtCodeMatiere(libelle, "");
  return matiere != 0 ? matiere : defaut;
}

bool MatiereEstUtilisee(const TBaseXiCX& base, Cardinal matiere) {
  // Existence is tested first, so the later questions are put about a real subject; the first
  // reason found ends the test.
  return !base.Matiere.Existe(matiere) || !base.Matiere.EstSupprimable(matiere) ||
         base.DemandeReservation.IlExisteAuMoinsUneMatiere(matiere) ||
         !base.Cours.NumerosArticlesDeMatiereNumero(matiere).empty();
}

bool MatiereEstPubliee(const TBaseXiCX& base, Cardinal numero) {
  const TypeMatiere* matiere = base.Matiere.TryGet(numero);
  return matiere && matiere->EstPublie;
}
