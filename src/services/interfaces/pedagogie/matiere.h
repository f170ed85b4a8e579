#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"
#include "types/graphisme/couleurs.h"

class TServiceCX;

// The subjects that are taught.
struct IServiceMatiere : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceMatiere", "{732C38A1-BD26-4647-B21C-B8E4D4F44771}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, const std::string& ACode, const std::string& ALibelle, Sortie<Numero<TXiMatiere>> ANumeroCree);
  OPERATION(ModifierChampsImportation, Numero<TXiMatiere> ANumeroMatiere, const std::string& ACode,
            const std::string& ALibelle, const std::string& ALibelleLong, Cardinal AMaxHeuresJour,
            Cardinal AMaxHeuresHebdo, const std::string& AIdentifiant);
  OPERATION(ModifierCode, Numero<TXiMatiere> ANumeroMatiere, const std::string& ACode);
  OPERATION(ModifierLibelle, Numero<TXiMatiere> ANumeroMatiere, const std::string& ALibelle);
  OPERATION(ModifierNomComplet, Numero<TXiMatiere> ANumeroMatiere, const std::string& ANomComplet);
  OPERATION(ModifierIdentifiant, Numero<TXiMatiere> ANumeroMatiere, const std::string& AIdentifiant);
  OPERATION(ModifierCoeff, Numero<TXiMatiere> ANumeroMatiere, Cardinal ACoeff);
  OPERATION(ModifierMHJDuTableau, const Numeros<TXiMatiere>& ATableauMatieres, Cardinal AMaxHeuresJour,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierMHHDuTableau, const Numeros<TXiMatiere>& ATableauMatieres, Cardinal AMaxHeuresHebdo,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierMaxHeuresJour, Numero<TXiMatiere> ANumeroMatiere, Cardinal AMaxHeuresJour);
  OPERATION(ModifierMaxHeuresHebdo, Numero<TXiMatiere> ANumeroMatiere, Cardinal AMaxHeuresHebdo);
  OPERATION(ModifierCouleur, Numero<TXiMatiere> ANumeroMatiere, TColor ACouleur);
  OPERATION(ModifierCouleurTableau, const Numeros<TXiMatiere>& ATableauMatieres, TColor ACouleur,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierPublication, Numero<TXiMatiere> ANumeroMatiere, bool AEstPublie);
  OPERATION(ModifierPublicationTableau, const Numeros<TXiMatiere>& ATableauMatieres, bool AEstPublie,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierNonImprimable, Numero<TXiMatiere> ANumeroMatiere, bool ANonImprimable);
  OPERATION(ModifierProprio, Numero<TXiMatiere> ANumeroMatiere, const Numero<TXiCopieUtilisateur>& ANoCopieUtilisateur);
  OPERATION(ModifierProprioTableau, const Numeros<TXiMatiere>& ATableauMatieres,
            const Numero<TXiCopieUtilisateur>& ANoCopieUtilisateur, TypeOptionOperationTableau AOption);
  OPERATION(EffacerIdentifiantTableau, const Numeros<TXiMatiere>& ATableauMatieres, TypeOptionOperationTableau AOption);
  OPERATION(Supprimer, Numero<TXiMatiere> ANumeroMatiere);
  OPERATION(SupprimerTableau, const Numeros<TXiMatiere>& ATableauMatieres, TypeOptionOperationTableau AOption);
};
void Definir(IServiceMatiere& s, TServiceCX& c);

// Subjects that timetables keep apart, always in both directions.
struct IServiceIncompatibiliteMatieres : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceIncompatibiliteMatieres",
                                             "{DAA6029B-94C2-4E98-9BAA-05CF80CC1E4A}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, Numero<TXiMatiere> ANumeroMatiere1, Numero<TXiMatiere> ANumeroMatiere2,
            Sortie<Numero<TXiRelationMatieres>> ANumeroCree);
  OPERATION(RendreCompatible, Numero<TXiMatiere> ANumeroMatiere1, Numero<TXiMatiere> ANumeroMatiere2);
  OPERATION(Supprimer, Numero<TXiRelationMatieres> ANumeroIncompatibiliteMatieres);
  OPERATION(SupprimerTableau, const Numeros<TXiRelationMatieres>& ATableauIncompatibiliteMatieres,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceIncompatibiliteMatieres& s, TServiceCX& c);
