#pragma once

#include "domaine/base_xi.h"
#include "fondation/serialisation/flux.h"
#include "liaison/services/service.h"
#include "services/interfaces/messages/individu.h"

class TServiceCX;

// Letters to write and letters that were sent, each with its document. Ask for the interfaces that end in CX: their
// parents only hold what other products share.

struct IServiceLettreType : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceLettreType", "{2C50A92F-93AC-4DF1-B717-6E5118174560}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // The label follows.
  OPERATION(ModifierNomFichier, Numero<TXiLettreTypeCX> ANumeroLettreType, std::string ANomFichier);
  OPERATION(ModifierStreamFichier, Numero<TXiLettreTypeCX> ANumeroLettreType,
            std::shared_ptr<TFluxSerialisable> AStreamFichier, bool AFichierPhysiqueSeulement);
  OPERATION(ModifierEnregistrementStreamFichier, Numero<TXiLettreTypeCX> ANumeroLettreType,
            std::shared_ptr<TFluxSerialisable> AStreamFichier);
  OPERATION(ModifierLibelle, Numero<TXiLettreTypeCX> ANumeroLettreType, std::string ALibelle);
  OPERATION(ModifierIdentSuivanteLettreType, Numero<TXiLettreTypeCX> ANumeroLettreType,
            Cardinal AIdentLettreTypeSuivante);
  OPERATION(ModifierDelaiSuivanteLettreType, Numero<TXiLettreTypeCX> ANumeroLettreType,
            Cardinal ADelaiLettreTypeSuivante);
  OPERATION(ModifierProposeeParDefaut, Numero<TXiLettreTypeCX> ANumeroLettreType, bool AProposeeParDefaut);
  OPERATION(ModifierProposeeParDefautTableau, Numeros<TXiLettreTypeCX> ATableauLettresTypes, bool AProposeeParDefaut,
            TypeOptionOperationTableau AOption);
  // Whatever its name, the flag tells whether the file is there.
  OPERATION(ModifierFichierPresent, Numero<TXiLettreTypeCX> ANumeroLettreType, bool AProposeeParDefaut);
  OPERATION(Supprimer, Numero<TXiLettreTypeCX> ANumeroLettreType);
  OPERATION(SupprimerTableau, Numeros<TXiLettreTypeCX> ATableauLettresTypes, TypeOptionOperationTableau AOption);
};

struct IServiceLettreTypeCX : IServiceLettreType {
  static constexpr IdentiteService kIdentite{"IServiceLettreTypeCX", "{66DA0DB8-8604-4C1D-AA50-D805120F577A}"_guid};
  using IServiceLettreType::IServiceLettreType;

  OPERATION(Creer, std::string ANomFichier, std::shared_ptr<TFluxSerialisable> AStreamFichier,
            TypeOrigineCreationLettreType AOrigineCreation, std::string ALibelle, TypeCategorieMessage ACategorie,
            TDateTime ADateCreation, TypeGenreIndividuMessage AGenreDestinataire, TypeGenreIndividuMessage AGenreCible,
            TypeOptionsVisibiliteMessage AOptionsVisibilite, Sortie<Numero<TXiLettreTypeCX>> ANumeroCree);
  OPERATION(ModifierCategorie, Numero<TXiLettreTypeCX> ANumeroLettreType, TypeCategorieMessage ACategorie);
};
void Definir(IServiceLettreTypeCX& s, TServiceCX& c);

struct IServiceLettreTypeServeur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceLettreTypeServeur", "{52CD4C7E-7831-41D5-B553-BA9821D8BFC5}"_guid,
                                             kClientBaseProduit, kEnConsultTemporaire | kEnModeExclusif};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(RecupererStreamFichier, Numero<TXiLettreTypeCX> ANumeroLettreType,
            Sortie<std::shared_ptr<TFluxSerialisable>> AStreamFichier);
};
void Definir(IServiceLettreTypeServeur& s, TServiceCX& c);

struct IServiceLettreEnvoyee : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceLettreEnvoyee", "{37557083-4338-4BE0-AAA0-AABC05773E2F}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(ModifierLettreType, Numero<TXiLettreEnvoyeeCX> ANumeroLettreEnvoyee,
            Numero<TXiLettreTypeCX> ANumeroLettreType);
  OPERATION(ModifierLettreTypeTableau, Numeros<TXiLettreEnvoyeeCX> ATableauLettresEnvoyees,
            Numero<TXiLettreTypeCX> ANumeroLettreType, TypeOptionOperationTableau AOption);
  OPERATION(ModifierDateEnvoi, Numero<TXiLettreEnvoyeeCX> ANumeroLettreEnvoyee, TDateTime ADateEnvoi);
  OPERATION(Supprimer, Numero<TXiLettreEnvoyeeCX> ANumeroLettreEnvoyee);
  OPERATION(SupprimerTableau, Numeros<TXiLettreEnvoyeeCX> ATableauLettresEnvoyees, TypeOptionOperationTableau AOption);
  OPERATION(SupprimerToutes, TypeOptionOperationTableau AOption);
};

struct IServiceLettreEnvoyeeCX : IServiceLettreEnvoyee {
  static constexpr IdentiteService kIdentite{"IServiceLettreEnvoyeeCX", "{38A4B43E-6D70-4341-9A53-C84DB226E520}"_guid};
  using IServiceLettreEnvoyee::IServiceLettreEnvoyee;

  OPERATION(Creer, std::string ANomFichier, std::shared_ptr<TFluxSerialisable> AStreamFichier,
            TypeGenreIndividuMessage AGenreDestinataire, std::string ANomDestinataire,
            NumeroIndividu<2> ANumeroDestinataire, TypeGenreIndividuMessage AGenreCible, std::string ANomCible,
            std::string ANomClasseCible, NumeroIndividu<5> ANumeroCible, TypeCategorieMessage ACategorie,
            TDateTime ADateEnvoi, std::string ALibelleLettreType, Numero<TXiLettreTypeCX> ANumeroLettreType,
            Sortie<Numero<TXiLettreEnvoyeeCX>> ANumeroCree);
  // That person is about to be deleted: the messages keep the name, and lose the number.
  PROCEDURE(GererSuppressionCibleOuDestinataire, TypeGenreIndividuMessage AGenreCibleOuDestinataire,
            NumeroIndividu<0> ANumeroCibleOuDestinataire);
};
void Definir(IServiceLettreEnvoyeeCX& s, TServiceCX& c);

struct IServiceLettreEnvoyeeServeur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceLettreEnvoyeeServeur",
                                             "{D1555D58-98A6-4BD8-B06E-5C88F04C5DCF}"_guid, kClientBaseProduit,
                                             kEnConsultTemporaire | kEnModeExclusif};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(RecupererStreamFichier, Numero<TXiLettreEnvoyeeCX> ANumeroLettreEnvoyee,
            Sortie<std::shared_ptr<TFluxSerialisable>> AStreamFichier);
};
void Definir(IServiceLettreEnvoyeeServeur& s, TServiceCX& c);
