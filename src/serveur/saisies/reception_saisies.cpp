#include "serveur/saisies/reception_saisies.h"

#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"
#include "regles/web/genre_saisie.h"
#include "serveur/saisies/saisie.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

namespace {

constexpr Texte RS_SaisieEnEchec{"Saisie_RS_EnEchec", "La saisie d'un enseignant n'a pas pu être enregistrée"};
constexpr Texte RS_ServeurEnDefaut{
    "Saisie_RS_ServeurEnDefaut",
    "Le serveur n'a pas pu enregistrer cette saisie : réessayez plus tard, ou prévenez l'établissement."};

void Appliquer(const Saisie& s) {
  switch (Saisie::Nombre(s.Unique(kVariableGenreSaisie))) {
    case GS_MotDePasse:
      return SaisirMotDePasse(s);
    case GS_Indisponibilites:
      return SaisirIndisponibilites(s);
    case GS_ReservationDeSalle:
      return SaisirReservations(s);
    case GS_Programme:
      return SaisirProgrammes(s);
    case GS_IdentiteCAS:
      return SaisirIdentiteCAS(s);
    case GS_Absences:
      return SaisirAbsences(s);
    default:
      ExigerBienFormee(false);
  }
}

}  // namespace

IResultat ReceptionSaisies::TraiterSaisiesNet(const std::string& document, const TDictionnaireFlux* fichiers) try {
  pugi::xml_document saisie;
  ExigerBienFormee(TXmlDonneesProduit::LireDocument(document, saisie));
  const TXiUtilisateur& utilisateurs = FConnecte.BaseUtilisateurs().Utilisateur;
  const AuNomDe superviseur(FConnecte, utilisateurs.NumeroEnIdent(utilisateurs.FNumeroSuperviseur));
  Appliquer({FBase, Reglages(), saisie.document_element(), fichiers});
  return nullptr;
} catch (const EExceptionArretServeurNecessaire&) {
  throw;
} catch (const EResultat& refus) {
  return std::make_shared<TErreur>(TexteComplet(refus));
} catch (const std::exception& erreur) {
  FNetBase.Journaliser(RS_SaisieEnEchec(), TexteComplet(erreur));
  return std::make_shared<TErreur>(RS_ServeurEnDefaut());
}

const ParametresPublication& ReceptionSaisies::Reglages() {
  if (!FReglages || FReglages->Revision() != FBase.PublicationSurInternet.Revision()) {
    FReglages.emplace(FBase.PublicationSurInternet, [](const std::string&) {});  // colours are the web servers' care
  }
  return *FReglages;
}
