/*
 * Declares what can be asked of classes, groups, options, TDs and partitions. The first four are
 * resources: they inherit the operations of IServiceRessource and add a creation of their own. A
 * partition derives from TServiceInvocable directly and shares none of those. Operations have no
 * body here; the Definir after each struct assigns them, with TServiceCX as the context they work
 * on. Options and TDs are created with the number of a partition, so the partition comes first.
 */
#pragma once

#include "services/interfaces/ressources/ressource.h"

// Classes.
struct IServiceClasse : IServiceRessource {
  // Hides the kIdentite inherited from IServiceRessource. A kind of resource that left this out
  // would still compile, and its kIdentite would then be that of the base service.
  static constexpr IdentiteService kIdentite{"IServiceClasse", "{00FD83B8-2466-4365-9788-9B0026804D9A}"_guid};
  using IServiceRessource::IServiceRessource;

  // The kind is no parameter, as it is in CreerRessource: the service stands for it.
  // IServiceGroupe declares the same parameters, so a call on the wrong service compiles too.
  OPERATION(Creer, const std::string& ACode, const std::string& ANom, Cardinal AEffectif,
            Sortie<Numero<TXiRessource>> ANumeroCree);
  OPERATION(ModifierLiensSelonEleves, Numero<TXiRessource> ANumeroRessource, bool ALiensSelonEleves);
  OPERATION(ModifierLiensSelonElevesDuTableauDeClasses, const Numeros<TXiRessource>& ATableauClasses,
            bool ALiensSelonEleves, TypeOptionOperationTableau AOption);
  // Takes the flag alone: a caller cannot narrow it to given classes.
  OPERATION(ModifierLiensAutresClasses, bool ALiensSelonEleves);
  OPERATION(SupprimerDiplomePreferentiel, Numero<TXiRessource> ANumeroProfesseur);
};
// A closer match for a class service than the overload on IServiceRessource. Without it, a call
// would quietly fall back on that one and leave the operations added above without a body.
void Definir(IServiceClasse& s, TServiceCX& c);

// Classes and parts that are taught together.
struct IServiceGroupe : IServiceRessource {
  static constexpr IdentiteService kIdentite{"IServiceGroupe", "{49E4D733-8DBF-4F74-802A-9A08FB2734DD}"_guid};
  using IServiceRessource::IServiceRessource;

  OPERATION(Creer, const std::string& ACode, const std::string& ANom, Cardinal AEffectif,
            Sortie<Numero<TXiRessource>> ANumeroCree);
  // Both numbers have the same type, so the compiler does not notice a swap. The part comes first:
  // for part 12 and group 40, pass 12 then 40, here and in SoustraireComposante.
  OPERATION(AjouterComposante, Numero<TXiRessource> ANumeroRessource, Numero<TXiRessource> ANumeroGroupe);
  OPERATION(SoustraireComposante, Numero<TXiRessource> ANumeroRessource, Numero<TXiRessource> ANumeroGroupe);
  // Needs no group number; the inherited MettreAJourEffectifCalcule is the form for one resource.
  OPERATION(MettreAJourEffectifCalculeTousLesGroupes, TypeOptionOperationTableau AOption);
};
void Definir(IServiceGroupe& s, TServiceCX& c);

// The parts of a class that stand in its partition without a name.
struct IServiceOption : IServiceRessource {
  static constexpr IdentiteService kIdentite{"IServiceOption", "{8C02A304-9C44-4C44-95C2-4A55D3D824A9}"_guid};
  using IServiceRessource::IServiceRessource;

  OPERATION(Creer, const std::string& ACode, const std::string& ANom, Numero<TXiPartition> ANumeroPartition,
            Cardinal AEffectif, Sortie<Numero<TXiRessource>> ANumeroCree);
  // All or none.
  OPERATION(CreerPourTableauPartition, const std::string& ACode, const std::string& ANom,
            const Numeros<TXiPartition>& ATableauPartition, Cardinal AEffectif, TypeOptionOperationTableau AOption,
            Sortie<Numeros<TXiRessource>> ANumerosCrees);
};
void Definir(IServiceOption& s, TServiceCX& c);

// The parts of a class that stand in its named partitions.
struct IServiceTD : IServiceRessource {
  static constexpr IdentiteService kIdentite{"IServiceTD", "{E059EF90-27A0-4B33-91CB-8AAC9449CBF5}"_guid};
  using IServiceRessource::IServiceRessource;

  // Like the creation of an option, but with the flag before the headcount: partition 12, true, 30
  // here, against partition 12, 30 there.
  OPERATION(Creer, const std::string& ACode, const std::string& ANom, Numero<TXiPartition> ANumeroPartition,
            bool ACreerRelationsTDs, Cardinal AEffectif, Sortie<Numero<TXiRessource>> ANumeroCree);
  // All or none.
  OPERATION(CreerPourTableauPartition, const std::string& ACode, const std::string& ANom,
            const Numeros<TXiPartition>& ATableauPartition, bool ACreerRelationsTDs, Cardinal AEffectif,
            TypeOptionOperationTableau AOption, Sortie<Numeros<TXiRessource>> ANumerosCrees);
  OPERATION(ModifierHorsEnseignement, Numero<TXiRessource> ANumeroRessource, bool AHorsEnseignement);
  OPERATION(ModifierHorsEnseignementTableau, const Numeros<TXiRessource>& ATabRessources, bool AHorsEnseignement,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceTD& s, TServiceCX& c);

// The ways in which a class is divided. The parts of a partition go with it.
struct IServicePartition : TServiceInvocable {
  // Nothing is hidden here, as the base is not another resource service.
  static constexpr IdentiteService kIdentite{"IServicePartition", "{8D5193C2-0D77-40F7-81B5-27C99611F202}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, const std::string& ANom, Numero<TXiRessource> ANumeroClasse,
            Sortie<Numero<TXiPartition>> ANumeroCree);
  // All or none.
  OPERATION(CreerPourTableauClasse, const std::string& ANom, Numeros<TXiRessource> ATableauClasse,
            TypeOptionOperationTableau AOption);
  // The partition to copy comes first, then the class that receives the copy.
  OPERATION(DupliquerPourLaClasseNumero, Numero<TXiPartition> ANumeroPartition, Numero<TXiRessource> ANumeroClasse,
            Sortie<Numero<TXiPartition>> ANumeroCree);
  // Finds the partition by its number. The array form below is given classes and the old name
  // instead, since each class has its own partition under that name.
  OPERATION(ModifierNom, Numero<TXiPartition> ANumeroPartition, const std::string& ANom);
  // All or none.
  OPERATION(ModifierNomPourTableauClasses, Numeros<TXiRessource> ATableauClasse, const std::string& AAncienNom,
            const std::string& ANouveauNom, TypeOptionOperationTableau AOption);
  OPERATION(Supprimer, Numero<TXiPartition> ANumeroPartition, bool ASurSuppressionPromotion);
  OPERATION(SupprimerTableau, Numeros<TXiPartition> ATableauPartitions, bool ASurSuppressionPromotion,
            TypeOptionOperationTableau AOption);
};
void Definir(IServicePartition& s, TServiceCX& c);
