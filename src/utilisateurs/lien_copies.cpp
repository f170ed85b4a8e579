#include "utilisateurs/lien_copies.h"

#include "domaine/base_xi.h"
#include "domaine/droits/copie_groupe_utilisateur.h"
#include "domaine/droits/copie_utilisateur.h"
#include "utilisateurs/base_xi_utilisateurs.h"

namespace {

// The next article takes the number of a deleted one: it must not inherit his copy, and with it all that he owned.
// Every program does this for itself, as a reading of the timetable would.
template <typename Copies, typename Originaux>
AbonnementEvenement OublierLesOriginauxSupprimes(Copies& copies, Originaux& originaux) {
  return originaux.SurChangement.Add([&](TypeGenreModif genre, Cardinal) {
    if (genre != GM_Suppression) return;
    for (const Cardinal numero : copies.NumerosArticles()) {
      auto copie = copies.Get(numero);
      if (originaux.ExisteOuNul(copie.NoOriginal)) continue;
      copie.NoOriginal = 0;
      copies.ModifierArticle(numero, copie);
    }
  });
}

}  // namespace

TLienCopiesUtilisateurs::TLienCopiesUtilisateurs(TBaseXiCX& emploiDuTemps, TBaseXiUtilisateurs& utilisateurs)
    : FEmploiDuTemps(emploiDuTemps),
      FUtilisateurs(OublierLesOriginauxSupprimes(emploiDuTemps.CopieUtilisateur, utilisateurs.Utilisateur)),
      FGroupes(OublierLesOriginauxSupprimes(emploiDuTemps.CopieGroupeUtilisateur, utilisateurs.GroupeUtilisateurs)) {
  FEmploiDuTemps.RelierAutreBase(&utilisateurs);
}

TLienCopiesUtilisateurs::~TLienCopiesUtilisateurs() { FEmploiDuTemps.RelierAutreBase(nullptr); }
