#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"
#include "services/interfaces/messages/individu.h"

class TServiceCX;

// Short messages to send and those that were sent. Ask for the interfaces that end in CX: their parents only hold what
// other products share.

struct IServiceSMSType : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceSMSType", "{E82F4905-A394-42E7-B7E7-48BFAF99B5A8}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(ModifierLibelle, Numero<TXiSMSTypeCX> ANumeroSMSType, std::string ALibelle);
  OPERATION(ModifierTexte, Numero<TXiSMSTypeCX> ANumeroSMSType, std::string ATexte);
  OPERATION(ModifierProposeParDefaut, Numero<TXiSMSTypeCX> ANumeroSMSType, bool AProposeParDefaut);
  OPERATION(ModifierProposeParDefautTableau, Numeros<TXiSMSTypeCX> ATableauSMSTypes, bool AProposeParDefaut,
            TypeOptionOperationTableau AOption);
  OPERATION(Supprimer, Numero<TXiSMSTypeCX> ANumeroSMSType);
};

struct IServiceSMSTypeCX : IServiceSMSType {
  static constexpr IdentiteService kIdentite{"IServiceSMSTypeCX", "{8ABABB66-A81E-4DA4-B1ED-1D1B0674318D}"_guid};
  using IServiceSMSType::IServiceSMSType;

  OPERATION(Creer, TypeOrigineCreationSMSType AOrigineCreation, TypeGenreIndividuMessage AGenreDestinataire,
            TypeCategorieMessage ACategorie, std::string ALibelle, std::string ATexte,
            TypeOptionsVisibiliteMessage AOptionsVisibilite, Sortie<Numero<TXiSMSTypeCX>> ANumeroCree);
  OPERATION(Modifier, Numero<TXiSMSTypeCX> ANumeroSMSType, TypeOrigineCreationSMSType AOrigineCreation,
            TypeGenreIndividuMessage AGenreDestinataire, TypeCategorieMessage ACategorie, std::string ALibelle,
            std::string ATexte, bool AProposeParDefaut, TypeOptionsVisibiliteMessage AOptionsVisibilite);
  OPERATION(ModifierGenreDestinataire, Numero<TXiSMSTypeCX> ANumeroSMSType,
            TypeGenreIndividuMessage AGenreDestinataire);
  OPERATION(ModifierCategorie, Numero<TXiSMSTypeCX> ANumeroSMSType, TypeCategorieMessage ACategorie);
};
void Definir(IServiceSMSTypeCX& s, TServiceCX& c);

struct IServiceSMSEnvoye : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceSMSEnvoye", "{614FE79B-4A86-4EFB-B57A-1ECC3D7B26A8}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(ModifierSMSType, Numero<TXiSMSEnvoyeCX> ANumeroSMSEnvoye, Numero<TXiSMSTypeCX> ANumeroSMSType);
  OPERATION(ModifierSMSTypeTableau, Numeros<TXiSMSEnvoyeCX> ATableauSMSEnvoyes, Numero<TXiSMSTypeCX> ANumeroSMSType,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierEtat, Numero<TXiSMSEnvoyeCX> ANumeroSMSEnvoye, Integer ACodeStatut, std::string AErreur,
            double ACout);
  OPERATION(Supprimer, Numero<TXiSMSEnvoyeCX> ANumeroSMSEnvoye);
  OPERATION(SupprimerTableau, Numeros<TXiSMSEnvoyeCX> ATableauSMSEnvoyes, TypeOptionOperationTableau AOption);
  OPERATION(SupprimerTous, TypeOptionOperationTableau AOption);
};

struct IServiceSMSEnvoyeCX : IServiceSMSEnvoye {
  static constexpr IdentiteService kIdentite{"IServiceSMSEnvoyeCX", "{F19FF407-D5F8-4630-9ACC-E574B1A8790F}"_guid};
  using IServiceSMSEnvoye::IServiceSMSEnvoye;

  OPERATION(Creer, std::string APNSMID, TDateTime ADateEnvoi, TypeGenreIndividuMessage AGenreCible,
            std::string ANomCible, std::string ANomClasseCible, NumeroIndividu<2> ANumeroCible,
            TypeGenreIndividuMessage AGenreDestinataire, std::string ANomDestinataire, std::string ATelDestinataire,
            NumeroIndividu<6> ANumeroDestinataire, std::string ALibelleSMSType, Numero<TXiSMSTypeCX> ANumeroSMSType,
            std::string ATexte, Sortie<Numero<TXiSMSEnvoyeCX>> ANumeroCree);
  // That person is about to be deleted: the messages keep the name, and lose the number.
  PROCEDURE(GererSuppressionCibleOuDestinataire, TypeGenreIndividuMessage AGenreCibleOuDestinataire,
            NumeroIndividu<0> ANumeroCibleOuDestinataire);
};
void Definir(IServiceSMSEnvoyeCX& s, TServiceCX& c);
