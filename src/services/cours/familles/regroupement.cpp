#include "domaine/parametres/temps.h"
#include "services/cours/familles/familles.h"
#include "services/cours/familles/relations.h"
#include "services/verification/verification.h"

Cardinal RegrouperCoursSimples(TServiceCX& c, const TCardinalDynArray& cours, TypeGenreFractionnement fractionnement,
                               bool mobile) {
  TBaseXiCX& base = c.Base;
  VerifierContexte(!cours.empty());
  // The rest of him comes from his sons.
  const Cardinal pere = base.Cours.Creer([&](TypeCours& article) {
    article.ParenteCours = TypeParenteCours::CoursPere;
    article.CoursMobile = mobile, article.Fractionnement = fractionnement;
    article.NumeroMatiere = base.Cours.Get(cours.front()).NumeroMatiere;
    article.AnciennePlace = base.ParametresTemps->NONPLACE;
  });
  for (const Cardinal numero : cours) {
    ChangerCours(c, numero, [&](TypeCours& fils) {
      VerifierContexte(fils.ParenteCours == TypeParenteCours::CoursSimple);
      fils.ParenteCours = TypeParenteCours::CoursFils;
      fils.CoursMobile = mobile, fils.Fractionnement = fractionnement;
      if (mobile && !fils.EstPlace()) fils.DomaineCours = {};
    });
    CreerRelationParenteCours(c, pere, numero);
  }
  RecalculerDomainesDuPere(c, pere);
  for (const auto& [ressource, semaines] : LirePresences(base, pere)) ExigerAccesALaRessource(c, ressource);
  MettreAJourDomainesPotentielsDesFilsMobiles(c, pere);
  CompacterCours(c, pere);
  VerifierContexte(TesterCoursNumero(c, pere));
  return pere;
}
