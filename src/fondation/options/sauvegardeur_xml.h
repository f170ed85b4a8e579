#pragma once

#include <pugixml.hpp>

#include "fondation/options/proprietes.h"

struct EExceptionSauvegardeurXML : EExceptionPropriete {
  using EExceptionPropriete::EExceptionPropriete;
};

// A tree as the children of an XML element, the form of option files:
//
//   <Integer nom="Niveau" val="3"/>
//   <Proprietes nom="Trace"><Boolean nom="Actif" val="-1"/></Proprietes>
//
// Texts made of blanks alone need a document parsed with pugi::parse_ws_pcdata_single.
class TSauvegardeurXML : public TSauvegardeur {
 public:
  explicit TSauvegardeurXML(pugi::xml_node noeud) : FNoeud(noeud) {}
  // An unknown element or a malformed value throws EExceptionSauvegardeurXML; the tree holds what came before.
  void Lire(TProprietes& proprietes) override;
  void Ecrire(const TProprietes& proprietes) override;  // after the children that are there

 private:
  pugi::xml_node FNoeud;
};
