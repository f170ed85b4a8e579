#include "liaison/utilisateurs/client_base_utilisateur.h"

#include "liaison/services/invocation.h"
#include "liaison/utilisateurs/ordres.h"
#include "liaison/utilisateurs/services.h"

ClientBaseUtilisateur::ClientBaseUtilisateur(Hote& programme, TGestionBaseUtilisateurs& gestion,
                                             TBaseXiCX& emploiDuTemps, IJournalEvenements* journal)
    : FProgramme(programme), FGestion(gestion), FLienCopies(emploiDuTemps, gestion.GetBaseXiUTI()), FJournal(journal) {
  FProgramme.Offrir(*this);
}

IResultat ClientBaseUtilisateur::DemanderInfosProfilsServeurs(TInterlocuteur& serveur) {
  FGestion.Liberer();
  if (IResultat erreur = Recuperer(serveur, true)) return erreur;
  auto services = DeclarerServicesBaseUtilisateurs(FGestion.GetBaseXiUTI());
  try {
    ChargerProxiesDistants(*services, serveur, kBaseUtilisateurs);
  } catch (const std::exception& erreur) {
    return std::make_shared<TErreur>(TexteComplet(erreur));
  }
  FGestion.GetNetBaseUTI().SetProxiesServicesDistants(std::move(services));
  return nullptr;
}

// An order that comes in the same turn as the answer may be newer than it, and the merge would take it back.
IResultat ClientBaseUtilisateur::DemanderInfosUtilisateurs(TInterlocuteur& serveur) {
  constexpr int kEssais = 5;
  for (int essai = 0; essai < kEssais; ++essai) {
    FOrdreRecu = false;
    if (IResultat erreur = Recuperer(serveur, false)) return erreur;
    if (!FOrdreRecu) return nullptr;
  }
  return std::make_shared<TErreur>("La base utilisateurs change plus vite qu'elle ne peut être lue");
}

IResultat ClientBaseUtilisateur::Recuperer(TInterlocuteur& serveur, bool partielle) {
  TCommandeRecupererBaseUtilisateurs commande(partielle);
  if (IResultat erreur = commande.Executer(serveur, 0, TComportementSynchrone)) return erreur;
  return TraiterReponse(commande.FFlux, partielle);
}

IResultat ClientBaseUtilisateur::TraiterReponse(std::string_view flux, bool partielle) {
  try {
    const IResultat ecartes = FGestion.LireDepuisFlux(flux, partielle);
    if (ecartes && FJournal) {
      FJournal->AjoutEvenement("Base", RS_PrioriteErreur(), "Erreur lecture base utilisateurs", TexteComplet(ecartes));
    }
    return nullptr;
  } catch (const std::exception& erreur) {
    return std::make_shared<TErreur>("La base utilisateurs reçue est illisible : " + TexteComplet(erreur));
  }
}

TBaseXiUtilisateurs& ClientBaseUtilisateur::BaseAModifier() {
  FOrdreRecu = true;
  return FGestion.GetBaseXiUTI();
}
