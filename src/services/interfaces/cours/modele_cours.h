/*
 * Declares a remotely callable service that creates, edits and deletes named course templates.
 * Creer answers the number of a new template, and the other operations take that number, or a list
 * of such numbers, to say what they act on. The Modifier operations set one property each, except
 * ModifierPlacement, which sets two together. Nothing is carried out here: the struct declares the
 * calls, and Definir receives it along with a TServiceCX.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/droits/administre.h"
#include "liaison/services/service.h"

class TServiceCX;

// Named sets of properties, which IServiceCours::AppliquerModeleCours gives to a course.
struct IServiceModeleCours : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceModeleCours", "{B86A02F0-B0EA-4196-9C67-0BDAC9446542}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // Only the name is given here. The other properties need further calls, made with the number
  // that comes back in ANumeroCree.
  OPERATION(Creer, std::string ANomModele, Sortie<Numero<TXiModeleCours>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiModeleCours> ANumeroModeleCours, std::string ANomModele);
  OPERATION(ModifierProprietaireModele, Numero<TXiModeleCours> ANumeroModeleCours,
            Numero<TXiCopieUtilisateur> ANumeroProprietaire);
  OPERATION(ModifierProprietaireModeleTableau, const Numeros<TXiModeleCours>& ATableauModelesCours,
            Numero<TXiCopieUtilisateur> ANumeroProprietaire, TypeOptionOperationTableau AOption);
  OPERATION(ModifierTypologieCours, Numero<TXiModeleCours> ANumeroModeleCours,
            Numero<TXiTypologieCours> ANumeroTypologie);
  OPERATION(ModifierPonderation, Numero<TXiModeleCours> ANumeroModeleCours, Numero<TXiPonderation> ANumeroPonderation);
  OPERATION(ModifierSiteCours, Numero<TXiModeleCours> ANumeroModeleCours, Numero<TXiSite> ANumeroSite);
  OPERATION(ModifierEffectif, Numero<TXiModeleCours> ANumeroModeleCours, Cardinal AEffectif);
  OPERATION(ModifierMemoCours, Numero<TXiModeleCours> ANumeroModeleCours, std::string AMemo);
  OPERATION(ModifierProtectionCours, Numero<TXiModeleCours> ANumeroModeleCours, TypeProtectionAcces AProtection);
  // The 1 in NumeroSelon is the place of AGenreAdministre, counted from 0: the template is 0, the
  // kind 1, the number 2. That kind says which of the two tables the number belongs to, so a
  // parameter put in before it means changing the 1.
  OPERATION(AjouterAdministre, Numero<TXiModeleCours> ANumeroModeleCours, const TypeGenreAdministre& AGenreAdministre,
            const NumeroSelon<1, TXiCopieGroupeUtilisateur, TXiCopieUtilisateur>& ANumeroAdministre);
  OPERATION(EnleverAdministre, Numero<TXiModeleCours> ANumeroModeleCours, const TypeGenreAdministre& AGenreAdministre,
            const NumeroSelon<1, TXiCopieGroupeUtilisateur, TXiCopieUtilisateur>& ANumeroAdministre);
  OPERATION(ModifierAccesLimiteUtilProfil, Numero<TXiModeleCours> ANumeroModeleCours, bool AAccesLimiteUtilProfil);
  // Both values travel together, so a caller who changes one must also pass the current value of
  // the other.
  OPERATION(ModifierPlacement, Numero<TXiModeleCours> ANumeroModeleCours, bool ACoursMobile,
            TypeGenreFractionnement AFractionnement);
  OPERATION(Supprimer, Numero<TXiModeleCours> ANumeroModeleCours);
  OPERATION(SupprimerTableau, const Numeros<TXiModeleCours>& ATableauModelesCours, TypeOptionOperationTableau AOption);
};
void Definir(IServiceModeleCours& s, TServiceCX& c);
