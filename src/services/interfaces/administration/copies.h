#pragma once

#include "application/version.h"
#include "domaine/base_xi.h"
#include "liaison/services/service.h"

class TServiceCX;

// Groups of users as the timetable names them. `AOriginal` is a number of the user base.
struct IServiceCopieGroupeUtilisateur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceCopieGroupeUtilisateur",
                                             "{118478B5-5B4F-4B01-9CC3-575A827A8975}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, Cardinal AOriginal, std::string ANom, Sortie<Numero<TXiCopieGroupeUtilisateur>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiCopieGroupeUtilisateur> ANumeroCopieGroupeUtilisateur, std::string ANom);
  OPERATION(Supprimer, Numero<TXiCopieGroupeUtilisateur> ANumeroCopieGroupeUtilisateur);
};
void Definir(IServiceCopieGroupeUtilisateur& s, TServiceCX& c);

// Users, likewise.
struct IServiceCopieUtilisateur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceCopieUtilisateur", "{0C3EA7A0-D00A-45BA-92CC-E4CEFE52C2F0}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, Cardinal AOriginal, std::string ANom, Sortie<Numero<TXiCopieUtilisateur>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiCopieUtilisateur> ANumeroCopieUtilisateur, std::string ANom);
  OPERATION(Supprimer, Numero<TXiCopieUtilisateur> ANumeroCopieUtilisateur);
};
void Definir(IServiceCopieUtilisateur& s, TServiceCX& c);

// Brings all copies in line with the user base, after a timetable of that version was read.
struct IServiceAdministreUtilisateur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceAdministreUtilisateur",
                                             "{D63E0EBC-3B26-4041-AE0C-B083254C80B9}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Synchroniser, const TypeVersion& AVersionLue);
};
void Definir(IServiceAdministreUtilisateur& s, TServiceCX& c);
