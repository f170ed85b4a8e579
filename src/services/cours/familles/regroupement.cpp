#include "domaine/droits/protection_cours.h"
#include "domaine/parametres/temps.h"
#include "services/cours/familles/familles.h"
#include "services/cours/familles/relations.h"
#include "services/disponibilites/disponibilites.h"
#include "services/verification/verification.h"

namespace {

// A family has those of its father. Whoever could change each of its sons can change the whole.
void ReunirDisponibilitesEtProtections(TServiceCX& c, Cardinal pere, const TCardinalDynArray& fils) {
  const TXiProtectionCours& protections = c.Base.ProtectionCours;
  const IServiceCours& service = c.Acceder<IServiceCours>();
  for (const Cardinal protection : protections.NumerosArticlesDeCoursNumero(fils.front())) {
    const TypeAdministre admis = protections.Get(protection).Administre;
    const auto lAdmet = [&](Cardinal n) { return protections.NumeroArticleDeCoursGenreEtNomAdministre(n, admis) != 0; };
    if (std::ranges::all_of(fils, lAdmet)) service.CreerProtection(pere, admis.Genre, admis.NumeroAdministre);
  }
  for (const Cardinal numero : fils) {
    CopierDisponibilitesCours(c, numero, pere);
    service.SupprimerProtections(numero);
  }
}

}  // namespace

Cardinal RegrouperCoursSimples(TServiceCX& c, const TCardinalDynArray& cours, TypeGenreFractionnement fractionnement,
                               bool mobile) {
  TBaseXiCX& base = c.Base;
  VerifierContexte(!cours.empty());
  // The rest comes from his sons.
  const Cardinal pere = base.Cours.Creer([&](TypeCours& article) {
    article = base.Cours.Get(cours.front());
    article.Ident = article.NumeroMemo = article.NumeroSite = 0;
    article.ParenteCours = TypeParenteCours::CoursPere;
    article.CoursMobile = mobile;
    article.Fractionnement = fractionnement;
    article.AnciennePlace = base.ParametresTemps->NONPLACE;
    for (const Cardinal numero : cours) article.DomainePotentiel |= base.Cours.Get(numero).DomainePotentiel;
  });
  for (const Cardinal numero : cours) {
    ChangerCours(c, numero, [&](TypeCours& fils) {
      VerifierContexte(fils.ParenteCours == TypeParenteCours::CoursSimple);
      fils.ParenteCours = TypeParenteCours::CoursFils;
      fils.CoursMobile = mobile;
      fils.Fractionnement = fractionnement;
      if (mobile && !fils.EstPlace()) fils.DomaineCours = {};
    });
    CreerRelationParenteCours(c, pere, numero);
  }
  ReunirDisponibilitesEtProtections(c, pere, cours);
  AccorderLaFamille(c, pere);
  for (const auto& [ressource, semaines] : LirePresences(base, pere)) ExigerAccesALaRessource(c, ressource);
  CompacterCours(c, pere);
  VerifierContexte(TesterCoursNumero(c, pere));
  return pere;
}
