#pragma once

#include "domaine/parametres/etablissement_entete.h"
#include "fondation/serialisation/flux.h"
#include "liaison/services/service.h"

class TServiceCX;

constexpr auto ChampsTransmis(const TypeInfosLogo*) {
  using R = TypeInfosLogo;
  return std::tuple(ChampTransmis("AfficherLeLogo", &R::AfficherLeLogo), ChampTransmis("TailleR", &R::TailleR),
                    ChampTransmis("TailleB", &R::TailleB), ChampTransmis("AfficherLeTexte", &R::AfficherLeTexte),
                    ChampTransmis("Proportions", &R::Proportions),
                    ChampTransmis("AffichageADroite", &R::AffichageADroite),
                    ChampTransmis("AffichageCadre", &R::AffichageCadre), ChampTransmis("Texte", &R::Texte),
                    ChampTransmis("AutorisationTexte", &R::AutorisationTexte), ChampTransmis("Police", &R::Police),
                    ChampTransmis("Height", &R::Height), ChampTransmis("Style", &R::Style),
                    ChampTransmis("Couleur", &R::Couleur), ChampTransmis("AlignementTexte", &R::AlignementTexte));
}

// The letterhead. Its five lines and its two fonts count from 1.
struct IServiceParametresEtablissementEntete : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceParametresEtablissementEntete",
                                             "{CC7CC440-A62E-4DF0-B9E7-3AA78EB33819}"_guid};
  using TServiceInvocable::TServiceInvocable;

  PROCEDURE(ModifierAffichageDuLogo, bool AAfficherLeLogo);
  PROCEDURE(ModifierTailleVerticale, Cardinal ATailleVerticale);
  PROCEDURE(ModifierTailleHorizontale, Cardinal ATailleHorizontale);
  PROCEDURE(ModifierAfficherLeTexte, bool AAfficherLeTexte);
  PROCEDURE(ModifierProportions, bool AProportions);
  PROCEDURE(ModifierAffichageADroite, bool AAffichageADroite);
  PROCEDURE(ModifierAffichageCadre, bool AAffichageCadre);
  PROCEDURE(ModifierAlignementTexte, TypeAlignementTexte AAlignementTexte);
  PROCEDURE(ModifierTexte, Cardinal ALigne, const std::string& ATexte);
  PROCEDURE(ModifierAutorisationTexte, Cardinal ALigne, bool AAutorisationTexte);
  PROCEDURE(ModifierPolice, Cardinal ANumeroPolice, const std::string& APolice);
  PROCEDURE(ModifierHeight, Cardinal ALigne, std::uint16_t AHeight);
  PROCEDURE(ModifierStyle, Cardinal ALigne, std::uint16_t AStyle);
  PROCEDURE(ModifierCouleur, Cardinal ALigne, Integer ACouleur);
  PROCEDURE(ModifierBitmapLogo, const std::shared_ptr<TFluxSerialisable>& ABitmapLogo);
  PROCEDURE(ModifierInfosLogo, const TypeInfosLogo& AInfosLogo);
};
void Definir(IServiceParametresEtablissementEntete& s, TServiceCX& c);
