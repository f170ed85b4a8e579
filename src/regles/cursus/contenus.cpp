/*
 * Reads the contents of a programme, in order or by name, and the resources and subjects tied to
 * it. Contents come from ProgrammeContenu, where each one covers a number of sessions; resources
 * and subjects come from RelationProgrammeRessource, where relations with the same IdentRPR form
 * one line. Teachers and the public share those relations, so they are told apart by the kind of
 * the resource.
 */
#include "regles/cursus/contenus.h"

#include "domaine/base_xi.h"
#include "domaine/cursus/programme_contenu.h"
#include "domaine/cursus/relation_programme_ressource.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"

namespace {

bool EstOuNonProfesseur(const TBaseXiCX& base, Cardinal numero, bool professeur) {
  // An unknown number is false for both values of `professeur`, so it is never taken for a member
  // of the public.
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  return ressource && (ressource->Genre == TypeGenreRessource::Professeur) == professeur;
}

}  // namespace

Cardinal NumeroProgrammeContenuDeOrdre(const TBaseXiCX& base, Integer ordre, Cardinal programme) {
  return base.ProgrammeContenu.FIndexParNoProgrammeEtNoOrdre.Trouver(programme, ordre);
}

Integer ProchainNoOrdreProgrammeContenu(const TBaseXiCX& base, Cardinal programme) {
  const TCardinalDynArray contenus = base.ProgrammeContenu.NumerosArticlesDeProgrammeNumero(programme);
  // The last content listed is taken to have the highest order. An empty programme starts at 1.
  const Integer dernier = contenus.empty() ? 0 : base.ProgrammeContenu.Get(contenus.back()).NoOrdre;
  // The cap comes before the addition so that it cannot overflow: 7 gives 8, and the largest
  // Integer gives itself again.
  return std::min(dernier, std::numeric_limits<Integer>::max() - 1) + 1;
}

Cardinal ProgrammeContenuDeSeance(const TBaseXiCX& base, Integer seance, Cardinal programme) {
  if (seance < 1) return 0;
  for (const Cardinal contenu : base.ProgrammeContenu.NumerosArticlesDeProgrammeNumero(programme)) {
    // Each content uses up its sessions until none is left. With contents of 3 and 2 sessions,
    // session 4 leaves 1 after the first and -1 after the second, which is the answer. A negative
    // count is taken as 0, and such a content is passed over.
    seance -= std::max(base.ProgrammeContenu.Get(contenu).NbSeance, 0);
    if (seance <= 0) return contenu;
  }
  return 0;
}

TCardinalDynArray ParcourirProgrammeContenus(const TBaseXiCX& base, Cardinal programme, Integer ordreLimite) {
  return Retenus(base.ProgrammeContenu.FIndexParNoProgrammeEtNom.Lister(programme), [&](Cardinal contenu) {
    // A limit of 0 means no limit; any other leaves out the content that has this very order.
    return ordreLimite == 0 || base.ProgrammeContenu.Get(contenu).NoOrdre < ordreLimite;
  });
}

TCardinalDynArray RessourcesDuProgramme(const TBaseXiCX& base, Cardinal programme, Cardinal identRPR, Cardinal matiere,
                                        bool professeurs) {
  return Retenus(base.RelationProgrammeRessource.FIndexParProgrammeRessourceEtMatiere.Extraire(
                     &TypeRelationProgrammeRessource::NumeroRessource, programme, matiere, identRPR),
                 [&](Cardinal ressource) { return EstOuNonProfesseur(base, ressource, professeurs); });
}

TCardinalDynArray ProgrammesDeRessource(const TBaseXiCX& base, Cardinal ressource, bool professeur) {
  // A resource of the other kind gets an empty list, even if it has programmes.
  if (!EstOuNonProfesseur(base, ressource, professeur)) return {};
  return base.RelationProgrammeRessource.FIndexParRessourceEtProgramme.Extraire(
      &TypeRelationProgrammeRessource::NumeroProgramme, ressource);
}

std::vector<LigneDeProgramme> MatieresDuProgramme(const TBaseXiCX& base, Cardinal programme) {
  std::vector<LigneDeProgramme> lignes;
  for (const Cardinal numero : base.RelationProgrammeRessource.NumerosArticlesDeProgrammeNumero(programme)) {
    const TypeRelationProgrammeRessource& relation = base.RelationProgrammeRessource.Get(numero);
    // Only the previous line is compared, so the relations of one line must follow each other.
    // Idents 4, 4 and 9 give two lines, each with the subject of its first relation.
    if (lignes.empty() || lignes.back().IdentRPR != relation.IdentRPR) {
      lignes.push_back({relation.NumeroMatiere, relation.IdentRPR});
    }
  }
  return lignes;
}
