// Who is to answer a request. Any of them may hand it on to others.

#include "domaine/droits/copie_utilisateur.h"
#include "domaine/reservations/demande_reservation_destinataire.h"
#include "regles/planning/demandes.h"
#include "services/articles.h"
#include "services/interfaces/cours/cours.h"
#include "services/reservations/reservations.h"
#include "types/textes/chaine.h"

namespace {

// Each number is stored with its kind, users first, so that one loop can serve both lists.
TypeTableauAdministre Administres(const TCardinalDynArray& utilisateurs, const TCardinalDynArray& groupes) {
  TypeTableauAdministre administres;
  for (const Cardinal copie : utilisateurs) administres.push_back({TypeGenreAdministre::User, copie});
  for (const Cardinal copie : groupes) administres.push_back({TypeGenreAdministre::Grp, copie});
  return administres;
}

// It keeps one at least.
void EnleverDestinataires(TServiceCX& c, Cardinal demande, const TCardinalDynArray& utilisateurs,
                          const TCardinalDynArray& groupes) {
  TXiDemandeReservationDestinataire& destinataires = c.Base.DemandeReservationDestinataire;
  for (const TypeAdministre& administre : Administres(utilisateurs, groupes)) {
    const Cardinal ligne = destinataires.NumeroRelationDestinataires(demande, administre);
    // Someone who is not a recipient is skipped before the count below, and so causes no refusal.
    if (ligne == 0) continue;
    // The count is taken again before each removal. With two recipients and both to be removed,
    // the first goes, then the second finds a count of 1 and throws.
    VerifierDemande(destinataires.FIndexParNumeroDemande.Compter(demande) > 1);
    destinataires.DetruireCS(ligne);
  }
}

// The body of an operation that changes the recipients. The caller says who he is, and must tell the truth.
template <typename Total>
auto Transfert(TServiceCX& c, decltype(&AjouterDestinataires) changer) {
  // The same body serves adding and removing, as both functions have the signature of changer.
  // That pointer is captured by value, since the parameter ends when Transfert returns, while c is
  // held by reference and must outlive the operation.
  return [&c, changer](const TCardinalDynArray& numeros, const TCardinalDynArray& utilisateurs,
                       const TCardinalDynArray& groupes, Cardinal auteur, TypeOptionOperationTableau option) {
    TXiDemandeReservation& demandes = c.Base.DemandeReservation;
    return c.Tableau<Total>(demandes, numeros, option, [&](Cardinal demande) {
      if (auteur != c.Base.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte()) {
        Refuser<TResultatBaseDroitsInsuffisants>();
      }
      demandes.VerifierReference(demande, false);
      // Tested before changer runs, because a user may remove himself and would no longer count as
      // a recipient afterwards.
      VerifierDemande(ConnecteEstDestinataire(c, demande));
      changer(c, demande, utilisateurs, groupes);
      // This follows the change because it reads the recipients as they are now recorded.
      MettreAjourLesProtectionsCours(c, demande);
      Champ(demandes, &TypeDemandeReservation::TransfererPar)(demande, auteur);
    });
  };
}

// Each mark in the new reason stands for the old one. Repeated, that would grow until the memory is full.
std::string MotifComplete(std::string motif, std::string_view ancien) {
  constexpr std::string_view kMarque = "<<CHAINEAREMPLACER>>";
  constexpr std::size_t kTailleMaxReprise = 64 * 1024;
  std::size_t reprise = 0;
  // Only the text brought in by the marks is counted, and before anything is replaced. An old
  // reason of 30000 bytes passes with two marks, at 60000, and throws with three, as 90000 is
  // above 65536.
  for (std::size_t i = motif.find(kMarque); i != motif.npos; i = motif.find(kMarque, i + 1)) reprise += ancien.size();
  VerifierContexte(reprise <= kTailleMaxReprise);
  RemplacerTout(motif, kMarque, ancien);
  return motif;
}

}  // namespace

bool ConnecteEstDestinataire(const TServiceCX& c, Cardinal demande) {
  using namespace TRequetesDemandeReservation;
  const Cardinal copie = c.Base.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
  // A user for whom no copy is found has number 0 and is turned away before the rule is asked.
  return copie != 0 && EstModifiablePar(c.Base, c.Utilisateur, Role::Destinataire, {demande}, 0, copie);
}

void AjouterDestinataires(TServiceCX& c, Cardinal demande, const TCardinalDynArray& utilisateurs,
                          const TCardinalDynArray& groupes) {
  TXiDemandeReservationDestinataire& destinataires = c.Base.DemandeReservationDestinataire;
  for (const TypeAdministre& administre : Administres(utilisateurs, groupes)) {
    if (destinataires.NumeroRelationDestinataires(demande, administre) != 0) continue;
    c.Reussit([&] {
      destinataires.Creer([&](auto& r) {
        r.NumeroDemandeReservation = demande;
        r.Destinataire = administre;
      });
    });
  }
}

void MettreAjourLesProtectionsCours(TServiceCX& c, Cardinal demande) {
  const Cardinal cours = c.Base.DemandeReservation.Get(demande).NumeroCours;
  if (cours == 0 || c.Base.Cours.EstFils(cours)) return;  // a son has those of his father
  const IServiceCours& service = c.Acceder<IServiceCours>();
  // Everything is removed and written again from the current recipients, so that one who has just
  // been taken off the list loses his access as well.
  service.SupprimerProtections(cours);
  for (const TypeAdministre& destinataire : c.Base.DemandeReservationDestinataire.ListeDestinataire(
           demande, {TypeGenreAdministre::Grp, TypeGenreAdministre::User})) {
    service.CreerProtection(cours, destinataire.Genre, destinataire.NumeroAdministre);
  }
}

void DefinirDestinatairesDesDemandes(IServiceDemandeReservation& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.AjouterDemandeReservationDestinatairesTableau =
      Transfert<TResultatBaseModificationTableauPartielle>(c, AjouterDestinataires);
  s.SupprimerDemandeReservationDestinatairesTableau =
      Transfert<TResultatBaseSuppressionTableauPartielle>(c, EnleverDestinataires);
  s.SupprimerDemandeReservationDestinataire = SuppressionDArticle(base.DemandeReservationDestinataire);
  s.ModifierMotifTransfertTableau = [&c, &base](const TCardinalDynArray& demandes, const std::string& motif,
                                                TypeOptionOperationTableau option) {
    return c.Tableau(base.DemandeReservation, demandes, option, [&](Cardinal demande) {
      // The old reason is only viewed while the new one is put together in a separate string, and
      // it is overwritten once that string is complete.
      base.DemandeReservation.Modifier(
          demande, [&](TypeDemandeReservation& r) { r.MotifTransfert = MotifComplete(motif, r.MotifTransfert); });
    });
  };
}
