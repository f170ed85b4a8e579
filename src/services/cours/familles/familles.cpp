#include "services/cours/familles/familles.h"

#include "services/cours/familles/relations.h"

void DefinirFamillesDesCours(IServiceCours& s, TServiceCX& c) {
  DefinirRelationsDesCours(s, c);

  s.Fractionner = [&c](Cardinal cours, TypeDomaine domaine, Cardinal seances, Cardinal& dans,
                       Cardinal& hors) -> IResultat {
    const auto garde = OperationSurCours(c, TO_CoursFractionnement);
    const std::optional<Fraction> fraction = FractionnerCours(c, cours, domaine, seances);
    if (!fraction) return std::make_shared<TResultatBaseFractionnementImpossible>();
    dans = fraction->Dans;
    hors = fraction->Hors;
    return nullptr;
  };
  s.CompacterTableau = [&c](const TCardinalDynArray& cours, TCardinalDynArray& compactes,
                            TypeOptionOperationTableau option) {
    return TableauDeCours(c, TO_CoursCompactage, cours, option,
                          [&](Cardinal numero) { compactes.push_back(CompacterCours(c, numero)); });
  };
  s.SupprimerTableau = std::bind_front(SupprimerTableauDeCours, std::ref(c));
  s.RegrouperCoursSimpleDansCoursPere = [&c](const TCardinalDynArray& cours, bool variable, bool mobile, bool cumulable,
                                             Cardinal& cree) {
    const auto garde = OperationSurCours(c, TO_CoursCreation);
    cree = RegrouperCoursSimples(c, cours, FractionnementDemande(variable, cumulable), mobile);
  };
  s.MAJRelationsCoursPourPereNumero = [&c](Cardinal pere) { MAJRelationsCoursPourPere(c, pere); };
}
