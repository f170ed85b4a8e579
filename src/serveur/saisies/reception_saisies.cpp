#include "serveur/saisies/reception_saisies.h"

#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/fichiers/disque.h"
#include "regles/web/genre_saisie.h"
#include "serveur/saisies/saisie.h"
#include "types/temps/dates.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

namespace {

constexpr Texte RS_SaisieEnEchec{"Saisie_RS_EnEchec", "La saisie d'un enseignant n'a pas pu être enregistrée"};
constexpr Texte RS_ServeurEnDefaut{
    "Saisie_RS_ServeurEnDefaut",
    "Le serveur n'a pas pu enregistrer cette saisie : réessayez plus tard, ou prévenez l'établissement."};
constexpr Texte RS_TropDeSaisies{"Saisie_RS_TropDeSaisies",
                                 "Vous avez trop enregistré aujourd'hui : continuez demain, ou prévenez "
                                 "l'établissement."};

constexpr Texte RS_DisquePlein{"Saisie_RS_DisquePlein",
                               "Le disque de la base est presque plein. Les enseignants ne peuvent plus rien "
                               "enregistrer tant qu'il n'y a pas %d Mo de libres : relancer le serveur peut "
                               "raccourcir le fichier de la base"};

// Each change makes the file of the base longer until the next start: one teacher could fill the disk of all. On a long
// day he saves a text of 100,000 bytes 200 times. A single entry may take it all, and must find that room.
constexpr std::size_t kTailleMaxParJour = 50'000'000;
constexpr std::size_t kFraisParSaisie = 1'000;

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
  Exiger(!LeDisqueEstPlein(), RS_ServeurEnDefaut);
  pugi::xml_document saisie;
  ExigerBienFormee(TXmlDonneesProduit::LireDocument(document, saisie));
  const TXiUtilisateur& utilisateurs = FConnecte.BaseUtilisateurs().Utilisateur;
  const AuNomDe superviseur(FConnecte, utilisateurs.NumeroEnIdent(utilisateurs.FNumeroSuperviseur));
  const Saisie lue{FBase, Reglages(), saisie.document_element(), fichiers};
  Compter(lue, document.size() + kFraisParSaisie);
  const AbonnementEvenement compte = FNetBase.SurCommande.Add([&](const TCommandeModification& commande) {
    TBinaryFormatter ecrite;
    commande.EcrireDansFichierCommandes(ecrite);
    Compter(lue, ecrite.Contenu().size());
  });
  Appliquer(lue);
  Compter(lue, 0);  // some services do without what was refused
  return nullptr;
} catch (const EExceptionArretServeurNecessaire&) {
  throw;
} catch (const EResultat& refus) {
  return std::make_shared<TErreur>(TexteComplet(refus));
} catch (const std::exception& erreur) {
  FNetBase.Journaliser(RS_SaisieEnEchec(), TexteComplet(erreur));
  return std::make_shared<TErreur>(RS_ServeurEnDefaut());
}

// The journal is told once, however many entries it keeps out.
bool ReceptionSaisies::LeDisqueEstPlein() {
  const std::filesystem::path& fichier = FNetBase.NomBase();
  const bool etaitPlein = std::exchange(FDisquePlein, PlaceLibre(fichier, PlaceLaissee) == 0);
  if (FDisquePlein && !etaitPlein) FNetBase.Journaliser(RS_DisquePlein(PlaceLaissee >> 20), fichier.native());
  return FDisquePlein;
}

const ParametresPublication& ReceptionSaisies::Reglages() {
  if (!FReglages || FReglages->Revision() != FBase.PublicationSurInternet.Revision()) {
    FReglages.emplace(FBase.PublicationSurInternet, [](const std::string&) {});  // colours are the web servers' care
  }
  return *FReglages;
}

// The portal speaks for a whole school: no teacher answers for what it sends. Whoever sits down at a teacher's open
// page may enter what he likes, but no new password: that one must still shut him out.
void ReceptionSaisies::Compter(const Saisie& saisie, std::size_t taille) {
  const Cardinal genre = Saisie::Nombre(saisie.Unique(kVariableGenreSaisie));
  if (genre == GS_IdentiteCAS) return;
  const TDateTime jour = JourEntier(Maintenant());
  if (std::exchange(FJour, jour) != jour) FOctetsDuJour.clear();
  const Cardinal professeur = TXmlDonneesProduit::GetNumero(saisie.Document.child("Professeur")).value_or(0);
  std::size_t& octets = FOctetsDuJour[{professeur, genre == GS_MotDePasse}];
  octets += taille;
  Exiger(octets <= kTailleMaxParJour, RS_TropDeSaisies);
}
