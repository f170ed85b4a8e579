#pragma once

#include "utilisateurs/table_fusionnable.h"

// One main server of the school. The reserved fields mean nothing here: they are kept and passed on.
struct TypeProfilServeur {
  using Reserve = std::array<Integer, 10>;

  Cardinal Ident = 0;
  std::string Nom;
  std::string PortTcpEcoute;  // a number or the name of a service
  std::string BaseAssociee;
  std::string PosteHote;                      // empty: any machine
  std::array<std::uint8_t, 4> AdresseHote{};  // a.b.c.d
  std::uint16_t PortHote = 0;                 // travels in orders only
  bool Charge = false, EnService = false;
  bool IndicateurReserve1 = false, IndicateurReserve2 = false;
  bool Iconifier = false, DemarrerEnService = false;
  Reserve TableauReserve1{}, TableauReserve2{}, TableauReserve3{}, TableauReserve4{}, TableauReserve5{},
      TableauReserve6{};
  std::array<Integer, 7> TableauReserve7{};
  TDateTime HeureActivation;
  bool Synchronise = true;
};

class TXiProfilServeur : public TXiFusionnable<TypeProfilServeur> {
 public:
  TXiProfilServeur();

  // For a new profile: beside those in use, from 49152 on. 0 when none is left.
  std::uint16_t GetPremierPortTCPLibre(std::uint16_t valeurParDefaut) const;
  bool EstAssocieAuPosteLocal(Cardinal numero) const;

  IndexUnique<&R::Nom> FIndexParNom{*this};
  IndexUnique<&R::PortTcpEcoute> FIndexParPortTcp{*this};
  IndexMultiple<&R::EnService, &R::Charge> FIndexParEnServiceEtCharge{*this};
};
