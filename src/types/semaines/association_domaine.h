#pragma once

#include <vector>

#include "types/collections/association.h"
#include "types/semaines/domaine.h"

// The first week that only one of two sets holds decides: its holder comes first.
struct OrdrePremieresSemaines {
  bool operator()(TypeDomaine a, TypeDomaine b) const { return a.Contient((a ^ b).PremiereSemaine()); }
};

struct TypeNumeroEtDomaine {
  Cardinal Numero = 0;
  TypeDomaine Domaine;
  Integer NbOccurrences = 0;
  bool operator==(const TypeNumeroEtDomaine&) const = default;
};
using TypeNumerosEtDomaines = std::vector<TypeNumeroEtDomaine>;

// The weeks of each number. A number without weeks is not kept.
class TAssociationCardinalDomaine
    : public TAssociation<Cardinal, TypeDomaine, Ordre<Cardinal>, OrdrePremieresSemaines> {
 public:
  // These answer what the number holds afterwards.
  TypeDomaine AjouterDomaine(Cardinal cle, TypeDomaine domaine);
  TypeDomaine EnleverDomaine(Cardinal cle, TypeDomaine domaine);
  TypeDomaine Inclure(Cardinal cle, Cardinal semaine) { return AjouterDomaine(cle, TypeDomaine::Semaine(semaine)); }
  TypeDomaine Exclure(Cardinal cle, Cardinal semaine) { return EnleverDomaine(cle, TypeDomaine::Semaine(semaine)); }
  void EnleverDomainePartout(TypeDomaine domaine);

  // By number; only those with weeks in `filtre`, reduced to it.
  TypeNumerosEtDomaines GetListe(TypeDomaine filtre = TypeDomaine::Complet()) const;
};
