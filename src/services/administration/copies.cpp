#include "services/interfaces/administration/copies.h"

#include "domaine/droits/copie_groupe_utilisateur.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/droits/protection_cours.h"
#include "domaine/droits/protection_ressource.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/reservations/demande_reservation_destinataire.h"
#include "regles/droits/administres.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/planning/demande_reservation.h"
#include "services/interfaces/ressources/ressource.h"
#include "services/service_cx.h"

namespace {

// `detacher` takes away what goes with a copy that nothing holds back.
template <typename Service, typename Table, typename Detacher>
void DefinirCopies(Service& s, TBaseXiCX& base, Table& copies, TypeGenreAdministre genre, Detacher detacher) {
  s.Creer = [&copies](Cardinal original, const std::string& nom, Cardinal& creee) {
    creee = copies.Creer([&](auto& copie) {
      copie.NoOriginal = original;
      copie.Nom = nom;
    });
  };
  s.ModifierNom = Champ(copies, &Table::R::Nom);
  s.Supprimer = [&base, &copies, genre, detacher](Cardinal copie) {
    copies.VerifierReference(copie, false);
    if (!TRequetesAdministre::AdministreEstSupprimable(base, {genre, copie})) {
      Refuser<TResultatBaseAnnulationElementAffecteAAutreElement>();
    }
    detacher(copie);
    copies.DetruireCS(copie);
  };
}

void DetacherCopieUtilisateur(TServiceCX& c, Cardinal copie) {
  TBaseXiCX& base = c.Base;
  const TypeAdministre utilisateur = {TypeGenreAdministre::User, copie};
  for (const Cardinal protection : base.ProtectionCours.NumerosArticlesDeAdministre(utilisateur)) {
    c.Acceder<IServiceCours>().SupprimerProtectionNumero(protection);
  }
  for (const Cardinal protection : base.ProtectionRessource.NumerosArticlesDeAdministre(utilisateur)) {
    c.Acceder<IServiceRessource>().SupprimerProtectionNumero(protection);
  }
  for (const Cardinal destinataire : base.DemandeReservationDestinataire.NumerosArticlesDeDestinataire(utilisateur)) {
    c.Acceder<IServiceDemandeReservation>().SupprimerDemandeReservationDestinataire(destinataire);
  }
  // No table watches this reference: it would name the next copy.
  for (const Cardinal demande : base.DemandeReservation.Filtrer(&TypeDemandeReservation::TransfererPar, copie)) {
    Champ(base.DemandeReservation, &TypeDemandeReservation::TransfererPar)(demande, 0);
  }
}

}  // namespace

void Definir(IServiceCopieGroupeUtilisateur& s, TServiceCX& c) {
  DefinirCopies(s, c.Base, c.Base.CopieGroupeUtilisateur, TypeGenreAdministre::Grp, [](Cardinal) {});
}

void Definir(IServiceCopieUtilisateur& s, TServiceCX& c) {
  DefinirCopies(s, c.Base, c.Base.CopieUtilisateur, TypeGenreAdministre::User,
                std::bind_front(DetacherCopieUtilisateur, std::ref(c)));
}
