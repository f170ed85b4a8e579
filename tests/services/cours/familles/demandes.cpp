#include "services/interfaces/planning/demande_reservation.h"
#include "services/interfaces/planning/temps.h"
#include "tests/services/cours/banc_proprietes.h"

namespace {

struct CoursReserves : BancProprietes {
  struct Reservation {
    Cardinal Cours = 0, Demande = 0;
  };
  Reservation reserve(Cardinal place, TypeDomaine semaines, TypeDemandeurDemandeReservation genre = ddrProfesseur) {
    Reservation r;
    demandes.Creer(genre, genre == ddrProfesseur ? ada : moi, 2, semaines, 0, 0, 0, P1, 0, 0, place, eld_Libre,
                   {ada, labos}, {}, {}, "", r.Cours, r.Demande);
    return r;
  }
  Cardinal regroupe(const TCardinalDynArray& cours) {
    Cardinal pere = 0;
    s.RegrouperCoursSimpleDansCoursPere(cours, true, false, false, pere);
    return pere;
  }
  Integer passeA(TypeEtatDemandeReservation voulu, Cardinal demande) {
    Integer problemes = 0;
    demandes.ModifierEtatDemandeTableau({demande}, voulu, ada, true, problemes, kAnnulerSiErreur);
    return problemes;
  }
  Cardinal coursDe(const Reservation& r) const { return base.DemandeReservation.Get(r.Demande).NumeroCours; }

  IServiceDemandeReservation& demandes = service<IServiceDemandeReservation>();
};

TEST_F(CoursReserves, EachRequestOfAFamilyIsAnsweredAlone) {
  for (const Cardinal place : {30u, 32u}) {
    SCOPED_TRACE(place);  // alike, or not
    const Reservation une = reserve(30, De(3, 4)), autre = reserve(place, De(5, 6));
    const Cardinal pere = regroupe({une.Cours, autre.Cours});
    EXPECT_EQ(fils(pere).size(), 2u);
    EXPECT_EQ(passeA(tdrDemandeRefusee, une.Demande), 0);
    EXPECT_EQ(etat(pere), fmt::format("Impose [5..6] en {}", place));
    EXPECT_EQ(coursDe(autre), pere);
    EXPECT_EQ(passeA(tdrDemandeAnnulee, autre.Demande), 0);
    EXPECT_EQ(etat(pere), "supprimé");
  }
}

TEST_F(CoursReserves, ARefusalFreesTheRoomInTheWeeksThatWereSplitOff) {
  const Reservation une = reserve(30, De(3, 6)), autre = reserve(30, De(7, 8));
  const Cardinal sans = fixe(De(9, 10), {ada}, 30);
  s.ModifierProtection(sans, TypeProtectionAcces::AccesProtege, moi);
  const Cardinal pere = regroupe({une.Cours, autre.Cours, sans});
  s.ModifierMemoTableau({une.Cours}, "Examen", De(4, 5), dest, kAnnulerSiErreur);
  EXPECT_EQ(passeA(tdrDemandeRefusee, une.Demande), 0);
  EXPECT_EQ(etat(pere), "Impose [7..8] en 30 + Pose [9..10] en 30");
}

TEST_F(CoursReserves, OnceTheyAreAgreedToBookingsThatAreAlikeAreOneCourse) {
  const Reservation une = reserve(30, De(3, 4)), autre = reserve(30, De(5, 6));
  const Cardinal pere = regroupe({une.Cours, autre.Cours});
  demandes.CopierSallesDemandeReservationDansCoursAssocie({une.Demande, autre.Demande}, kAnnulerSiErreur);
  passeA(tdrDemandeValidee, une.Demande);
  EXPECT_EQ(fils(pere).size(), 2u);
  passeA(tdrDemandeValidee, autre.Demande);
  EXPECT_EQ(etat(pere), "Impose [3..6] en 30");
}

TEST_F(CoursReserves, OnceTheirRequestsAreDeletedBookingsThatAreAlikeAreOneCourse) {
  IServiceParametresTemps& annee = service<IServiceParametresTemps>();
  for (const std::function<void(TCardinalDynArray)>& supprime : {
           std::function([&](TCardinalDynArray n) { demandes.SupprimerTableau(n, true, kAnnulerSiErreur); }),
           std::function([&](TCardinalDynArray) { annee.ModifierPremiereDate(base.ParametresTemps->PremiereDate); }),
       }) {
    const Reservation une = reserve(30, De(3, 4)), autre = reserve(30, De(5, 6));
    const Cardinal pere = regroupe({une.Cours, autre.Cours});
    supprime({une.Demande, autre.Demande});
    EXPECT_EQ(base.DemandeReservation.NombreArticles(), 0u);
    EXPECT_EQ(etat(pere), "Impose [3..6] en 30");
    base.Cours.Modifier(pere, [](TypeCours& r) { r.Etat = Pose; });
    s.SupprimerTableau({pere}, kAnnee, true, {}, kAnnulerSiErreur);
  }
}

TEST_F(CoursReserves, AFamilyAtOddsHoldsBackNoRequest) {
  const Reservation une = reserve(30, De(3, 4)), autre = reserve(32, De(5, 6));
  regroupe({une.Cours, autre.Cours});
  change(autre.Cours, [](TypeCours& r) { r.ParenteCours = TypeParenteCours::CoursSimple; });
  demandes.SupprimerTableau({une.Demande}, true, kAnnulerSiErreur);
  EXPECT_FALSE(base.DemandeReservation.Existe(une.Demande));
  EXPECT_EQ(passeA(tdrDemandeAnnulee, autre.Demande), 0);
  inacheve = true;
}

TEST_F(CoursReserves, ACourseThatTakesInABookedOneHasItsRequest) {
  const Reservation une = reserve(30, De(3, 4));
  s.DeverrouillerTableau({une.Cours}, kAnnulerSiErreur);
  const Cardinal autre = fixe(De(9, 10), {bob}, 0);
  s.ModifierProtection(autre, TypeProtectionAcces::AccesProtege, moi);
  const Cardinal pere = regroupe({une.Cours, autre});
  s.SupprimerTableau({autre}, kAnnee, false, {}, kAnnulerSiErreur);
  EXPECT_EQ(coursDe(une), pere);
  s.SupprimerTableau({pere}, kAnnee, false, {}, kAnnulerSiErreur);
  EXPECT_EQ(coursDe(une), 0u);
}

TEST_F(CoursReserves, TheRequestOfAUserHasTheWeeksOfItsCourse) {
  const Reservation une = reserve(30, De(3, 6), ddrUtilisateur);
  const auto semaines = [&] { return base.DemandeReservation.Get(une.Demande).DomaineDemande.EnChaine(); };
  s.ModifierMobiliteTableau({une.Cours}, true, kAnnulerSiErreur);
  changeSemaines(une.Cours, {.ADPAAjouter = De(7, 10), .ANouvNbSeances = 2});
  pose(une.Cours, 30, De(5, 6));
  EXPECT_EQ(semaines(), "[5..6]");
  s.DepositionnerTableau({une.Cours}, {}, kAnnee, dest, kAnnulerSiErreur);
  EXPECT_EQ(semaines(), "[3..10]");
}

TEST_F(CoursReserves, ARequestThatWasAnsweredStaysAsItWas) {
  const Reservation close = reserve(30, De(3, 6), ddrUtilisateur), attend = reserve(32, De(3, 6), ddrUtilisateur);
  base.DemandeReservation.Modifier(close.Demande, [](auto& r) { r.EtatDemande = tdrDemandeValidee; });
  base.DemandeReservation.Modifier(attend.Demande, [&](auto& r) { r.NumeroCours = close.Cours; });
  s.ModifierPlaceSurDomaine(close.Cours, dest.emplace_back(), 10, Pose, kAnnee, false, false, false, {}, kAnnee);
  EXPECT_EQ(base.DemandeReservation.Get(close.Demande).Place, 30u);
  EXPECT_EQ(base.DemandeReservation.Get(attend.Demande).Place, 10u);
}

}  // namespace
