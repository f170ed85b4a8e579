/*
 * Answers two timetable requests by turning a resource and a set of weeks into course boxes. The
 * parameters are read first, then an EmploiDuTemps gathers the courses of the resources concerned,
 * joins those that overlap into blocks, and writes each block as one course or as a multiple one.
 * The selected courses, the unplaced ones and the blocks are members refilled for each group of
 * weeks, so SelectionnerCours has to run before ReunirCours or EcrireCoursEntre. The constructor
 * cuts the weeks down to those the visitor may consult, and all later steps start from that
 * reduced domain.
 */
#include "publication/cours/emploi_du_temps.h"

#include <fmt/format.h>

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "publication/pedagogie/contenus_cours.h"
#include "publication/ressources/donnees_ressource.h"
#include "types/semaines/methodes_domaine.h"

namespace {

enum TypeHttpPeriodeGrille : std::uint8_t {
  HttpPeriodeGrille_Date,
  HttpPeriodeGrille_Semaine,
  HttpPeriodeGrille_Domaine,
};

// What a browser asks for.
struct TypeParametresDonneesEmploiDuTemps {
  RessourceInternet Ressource;
  bool AvecCoursDemande = false;
  // Decides which parameter gives the weeks: Date, NumeroSemaine or Domaine.
  TypeHttpPeriodeGrille GenrePeriodeKRT = HttpPeriodeGrille_Date;
  GenreTypeAffichageKRT GenreAffichageKRT = AffichageInternetKRT_EnGrille;
  TypeJourCX Jour = 1;  // the only one, when a date is given
  TypeDomaine Domaine;
};

TypeParametresDonneesEmploiDuTemps LireParametresDonneesEmploiDuTemps(const Appel& a) {
  TypeParametresDonneesEmploiDuTemps lus{
      .Ressource = a.GetRessourceInternet().value_or(RessourceInternet()),
      .AvecCoursDemande = a.GetBoolean("AvecCoursDemande"),
      .GenrePeriodeKRT = static_cast<TypeHttpPeriodeGrille>(a.GetCardinal("GenrePeriodeKRT")),
      .GenreAffichageKRT = static_cast<GenreTypeAffichageKRT>(a.GetCardinal("GenreAffichageKRT"))};
  if (lus.GenrePeriodeKRT == HttpPeriodeGrille_Date) {
    const TDateTime date = a.GetDateTime("Date");
    // The date serves as both ends of the range. The domain speaks only of weeks, so the day is
    // kept apart in Jour, by which PlacerCours later filters.
    lus.Domaine = TMethodesDomaine::CreerDepuisDates(date, date, a.base.ParametresTemps->PremiereDate);
    lus.Jour = TJourCX::JourCXDuJourDeDate(date);
  } else if (lus.GenrePeriodeKRT == HttpPeriodeGrille_Semaine) {
    lus.Domaine = TypeDomaine::Semaine(a.GetCardinal("NumeroSemaine"));
  } else {
    // Reached by each kind that is neither date nor week, so an unexpected number from the browser
    // is read as a domain too.
    lus.Domaine = a.GetDomaine("Domaine");
  }
  return lus;
}

// Courses that overlap, directly or through others, share one box.
struct BlocCours {
  Cardinal Debut, Fin;  // in the week, both places included
  // After a merge it still holds the number of the course that begins first, so it may be read
  // only while Nombre is 1.
  Cardinal Cours;       // the only one
  Cardinal Nombre = 1;
};

// One call: what was asked, and what the weeks of the answer share.
class EmploiDuTemps {
 public:
  EmploiDuTemps(Appel& a, const TypeParametresDonneesEmploiDuTemps& parametres);

  void CreerContenus() { FContenus.CreerContenus(FAppel.x); }
  void EcrireSemaines();
  void EcrireIntervalle(Cardinal debut, Cardinal fin);
  void CreerZonesIndisponibilites() const;

 private:
  void SelectionnerCours(TypeDomaine semaines);
  void RetenirCours(Cardinal numero, TypeDomaine semaines);
  void PlacerCours(Cardinal numero, Cardinal place, Cardinal duree);
  bool EstDansLaColonneDuJour(Cardinal place) const;
  void ReunirCours();

  void ListeCoursSurDomaine(TypeDomaine semaines);
  void EcrireBloc(const BlocCours& bloc, TypeDomaine semaines);
  void EcrireCoursEntre(Cardinal debut, Cardinal fin, TypeDomaine semaines);
  void EcrireCours(Cardinal numero, TypeDomaine semaines, Cardinal place, Cardinal duree, bool dansCoursMultiple);

  Appel& FAppel;
  const TBaseXiCX& FBase;
  const TypeParametresDonneesEmploiDuTemps FParametres;
  const Cardinal FPlacesParJour;
  const std::vector<Num<TypeRessource>> FRessources;  // those whose courses are shown
  THttpCours FCours;
  ContenusCours FContenus;
  // Has to stay declared after FCours: members are initialised in the order of their declaration,
  // and this one asks FCours for the weeks.
  const TypeDomaine FDomaine;  // as far as the visitor may see it

  Visites FVisites;
  // Stays unmerged, since EcrireCoursEntre needs the courses one by one after ReunirCours has
  // built FBlocs from a copy.
  std::vector<BlocCours> FCoursAAfficher;  // in the order in which they were found
  TCardinalDynArray FCoursNonPlaces;
  std::vector<BlocCours> FBlocs;
};

// Only the list display gets the list settings; each other one uses those of the grid. The
// drop-down list alone also names the resource whose page is shown.
EmploiDuTemps::EmploiDuTemps(Appel& a, const TypeParametresDonneesEmploiDuTemps& parametres)
    : FAppel(a),
      FBase(a.base),
      FParametres(parametres),
      FPlacesParJour(a.base.ParametresTemps->PlacesParJour),
      FRessources(THttpDonneesRessource::GetListeRessources(a.base, parametres.Ressource,
                                                            {.AvecTdOption = a.GetBoolean("AvecTdOption"),
                                                             .AvecPromotion = a.GetBoolean("AvecPromotion"),
                                                             .AvecLien = a.GetBoolean("AvecLien")})),
      FCours(a, parametres.Ressource,
             parametres.GenreAffichageKRT == AffichageInternetKRT_EnListe ? AffichageInternetListe
                                                                          : AffichageInternetGrille,
             parametres.GenreAffichageKRT == AffichageInternetKRT_EnListeDeroulante
                 ? THttpCours::Ressources::Toutes
                 : THttpCours::Ressources::SaufAffichee),
      FContenus(a, parametres.Ressource.Genre, parametres.GenreAffichageKRT),
      FDomaine(parametres.Domaine & FCours.SemainesConsultables()) {}

// Starts from empty lists, as EcrireSemaines may call it once per week. Several resources can lead
// to the same course, and the duplicates are stopped further down, in RetenirCours and
// PlacerCours.
void EmploiDuTemps::SelectionnerCours(TypeDomaine semaines) {
  FCoursAAfficher.clear();
  FCoursNonPlaces.clear();
  for (const Cardinal ressource : FRessources) {
    for (const Visite& visite : CoursDeRessource(FBase, ressource, semaines, Liens::Reunis, FVisites)) {
      RetenirCours(visite.Cours, semaines);
    }
  }
}

void EmploiDuTemps::RetenirCours(Cardinal numero, TypeDomaine semaines) {
  const TypeCours& cours = FBase.Cours.Get(numero);
  if ((cours.DomaineCours & semaines).EstVide() || !THttpDonneesRessource::EstCoursPublie(FBase, cours)) return;
  const TypeDemandeReservation* demande =
      FBase.DemandeReservation.TryGet(TRequetesCours::GetNumeroDemandeDeReservation(FBase, numero));
  // The request goes first: a course tied to one is placed by the request's own place and
  // duration. When requests were not asked for, the course is dropped altogether and does not join
  // the unplaced ones.
  if (demande) {
    if (FParametres.AvecCoursDemande) PlacerCours(numero, demande->Place, demande->DureeDemande);
  } else if (cours.EstPlace()) {
    PlacerCours(numero, cours.Place, cours.Duree);
  } else if (std::ranges::find(FCoursNonPlaces, numero) == FCoursNonPlaces.end()) {
    FCoursNonPlaces.push_back(numero);
  }
}

// A request may have no place yet: it has no box then, like whatever passes the end of the week.
void EmploiDuTemps::PlacerCours(Cardinal numero, Cardinal place, Cardinal duree) {
  const Cardinal fin = 7 * FPlacesParJour;
  // The order of the tests matters: place is known to be below fin before the subtraction, which
  // therefore cannot wrap, whereas place + duree might overflow. With 20 places a day fin is 140:
  // place 138 with duration 2 is kept, with duration 3 it is refused. Refusing 0 also protects the
  // "- 1" below.
  if (place >= fin || duree == 0 || duree > fin - place) return;
  if (FParametres.GenrePeriodeKRT == HttpPeriodeGrille_Date && !EstDansLaColonneDuJour(place)) return;
  if (std::ranges::find(FCoursAAfficher, numero, &BlocCours::Cours) == FCoursAAfficher.end()) {
    // Fin is the last place occupied: place 8 with duration 4 gives 8 to 11.
    FCoursAAfficher.push_back({place, place + duree - 1, numero});
  }
}

bool EmploiDuTemps::EstDansLaColonneDuJour(Cardinal place) const {
  const TJoursOuvres& ouvres = FBase.ParametresTemps->JoursOuvres;
  if (!ouvres.EstUnJourOuvre(FParametres.Jour)) return false;  // it would get the column of the next day
  // Columns count from 0: with 20 places a day, place 45 lies in column 2.
  return static_cast<int>(place / FPlacesParJour) == ouvres.IJourCXEnIJourDansLaGrille(FParametres.Jour);
}

// The boxes come out as a table is read: the first places of all days, then the second ones.
void EmploiDuTemps::ReunirCours() {
  FBlocs = FCoursAAfficher;
  // Once sorted by start, a course can only touch the last block built, so one pass is enough.
  // Being stable, the sort leaves courses with the same start in the order they were found.
  std::ranges::stable_sort(FBlocs, {}, &BlocCours::Debut);
  std::size_t dernier = 0;
  for (std::size_t i = 1; i < FBlocs.size(); ++i) {
    // Both ends are included, hence "<=": after a block 8 to 11, a course at 11 joins it and one
    // at 12 opens another. Courses 4-7, 6-9 and 9-10 become one block 4-10 with Nombre 3, though
    // the first and the last do not meet.
    if (FBlocs[i].Debut <= FBlocs[dernier].Fin) {
      // A later course may end earlier: 5-6 inside 4-11 must leave the end at 11.
      FBlocs[dernier].Fin = std::max(FBlocs[dernier].Fin, FBlocs[i].Fin);
      ++FBlocs[dernier].Nombre;
    } else {
      // Blocks are packed at the front of the same vector. dernier never passes i, so no course is
      // overwritten before it has been read.
      FBlocs[++dernier] = FBlocs[i];
    }
  }
  // With no course at all dernier + 1 is still 1; the minimum keeps the vector empty instead of
  // adding a blank block.
  FBlocs.resize(std::min(FBlocs.size(), dernier + 1));
  // Has to follow the merge, which needs the order of the week. With 20 places a day, starts 5, 24
  // and 45 have remainders 5, 4 and 5 and come out as 24, 5, 45.
  std::ranges::sort(FBlocs, {},
                    [this](const BlocCours& bloc) { return std::pair(bloc.Debut % FPlacesParJour, bloc.Debut); });
}

void EmploiDuTemps::EcrireSemaines() {
  // A grid over a domain is drawn once for all its weeks. Overlap is judged by place alone, so
  // courses of different weeks at the same place then share a box. Otherwise each week is selected
  // and written separately.
  const bool reunies = FParametres.GenreAffichageKRT == AffichageInternetKRT_EnGrille &&
                       FParametres.GenrePeriodeKRT == HttpPeriodeGrille_Domaine;
  if (reunies) return ListeCoursSurDomaine(FDomaine);
  for (const Cardinal semaine : FDomaine) ListeCoursSurDomaine(TypeDomaine::Semaine(semaine));
}

void EmploiDuTemps::ListeCoursSurDomaine(TypeDomaine semaines) {
  SelectionnerCours(semaines);
  ReunirCours();
  for (const BlocCours& bloc : FBlocs) EcrireBloc(bloc, semaines);
  const bool avecNonPlaces = FParametres.GenreAffichageKRT == AffichageInternetKRT_EnListe ||
                             FParametres.GenreAffichageKRT == AffichageInternetKRT_EnListeDeroulante;
  if (!avecNonPlaces) return;
  for (const Cardinal cours : FCoursNonPlaces) {
    // Unplaced courses come after the blocks, with NONPLACE instead of a place in the week.
    EcrireCours(cours, semaines, FBase.ParametresTemps->NONPLACE, FBase.Cours.Get(cours).Duree, false);
  }
}

void EmploiDuTemps::EcrireBloc(const BlocCours& bloc, TypeDomaine semaines) {
  constexpr TypeCouleurAffichage kCouleursCoursMultiple{0xFFFF99, 0};
  const Cardinal duree = bloc.Fin - bloc.Debut + 1;
  // Both ends count, hence the + 1 above. A block of one course is written as that course, with
  // its own contents and colours.
  if (bloc.Nombre == 1) return EcrireCours(bloc.Cours, semaines, bloc.Debut, duree, false);
  std::string horaire;
  StrPlages(FBase, bloc.Debut, bloc.Fin, horaire);
  THttpCours::CreerCoursMultiple(FAppel.x,
                                 {.Semaine = semaines.PremiereSemaine(),
                                  .Place = bloc.Debut,
                                  .Duree = duree,
                                  .Nombre = bloc.Nombre,
                                  .Couleurs = kCouleursCoursMultiple},
                                 horaire);
  // In the list display the members follow their box at once; for the others they are left to
  // ListeCoursSurIntervalle.
  if (FParametres.GenreAffichageKRT == AffichageInternetKRT_EnListe) EcrireCoursEntre(bloc.Debut, bloc.Fin, semaines);
}

// Those that begin or end there.
void EmploiDuTemps::EcrireCoursEntre(Cardinal debut, Cardinal fin, TypeDomaine semaines) {
  const auto estEntre = [&](Cardinal place) { return place >= debut && place <= fin; };
  for (const BlocCours& cours : FCoursAAfficher) {
    // Blocks are disjoint and contain their courses whole, so for a block this test keeps exactly
    // its members.
    if (!estEntre(cours.Debut) && !estEntre(cours.Fin)) continue;
    EcrireCours(cours.Cours, semaines, cours.Debut, cours.Fin - cours.Debut + 1, true);
  }
}

void EmploiDuTemps::EcrireIntervalle(Cardinal debut, Cardinal fin) {
  // Each request builds its own object, so the selection is made again here, over the whole domain
  // at once.
  SelectionnerCours(FDomaine);
  EcrireCoursEntre(debut, fin, FDomaine);
}

void EmploiDuTemps::EcrireCours(Cardinal numero, TypeDomaine semaines, Cardinal place, Cardinal duree,
                                bool dansCoursMultiple) {
  // Must come first: the week, state, colours and contents below are those of the chosen course.
  // Place and duration are passed in because those of a request differ from the course's own.
  FCours.Choisir(numero, semaines);
  FCours.CreerCours(FAppel.x,
                    {.Semaine = FCours.PremiereSemaine(),
                     .Place = place,
                     .Duree = duree,
                     .Etat = FCours.Article().Etat,
                     .DansCoursMultiple = dansCoursMultiple,
                     .Couleurs = FCours.GetCouleurAffichage()},
                    FContenus.StrContenuCours(FCours));
}

void EmploiDuTemps::CreerZonesIndisponibilites() const {
  const RessourceInternet& ressource = FParametres.Ressource;
  // TDs and options are allowed without reading the setting, students are refused whatever it
  // says, and the other kinds follow it.
  const bool partie = ressource.Genre == RessourceInternetTD || ressource.Genre == RessourceInternetOption;
  const bool permises =
      partie || (ressource.Genre != RessourceInternetEtudiants &&
                 FAppel.reglages.Categorie("Ressource", ressource.Genre).GetBoolean("AfficherZonesIndisponibilites"));
  if (!permises) return;
  const Xml::Element zones(FAppel.x, "Disponibilites");
  for (const Cardinal numero :
       FBase.DisponibiliteRessource.ListeDisponibilitesDeRessource(ressource.Numero, FDomaine)) {
    const TypeDisponibiliteRessource& zone = FBase.DisponibiliteRessource.Get(numero);
    if (zone.Genre != GRDisponibilite) continue;
    FAppel.x.CreerCategorie("Disponibilite", {.L = fmt::format("{} > {}", zone.PlaceDebut, zone.PlaceFin)});
  }
}

}  // namespace

namespace THttpDonneesEmploiDuTemps {

void ListeCours(Appel& a) {
  EmploiDuTemps emploiDuTemps(a, LireParametresDonneesEmploiDuTemps(a));
  {
    // The inner scope closes ListeCours before the elements below are written, so that they stand
    // beside it.
    const Xml::Element liste(a.x, "ListeCours");
    emploiDuTemps.CreerContenus();
    emploiDuTemps.EcrireSemaines();
  }
  a.x.CreerCategorie("ListeDemandes");
  if (a.GetBoolean("AvecIndisponibilites")) emploiDuTemps.CreerZonesIndisponibilites();
}

void ListeCoursSurIntervalle(Appel& a) {
  TypeParametresDonneesEmploiDuTemps parametres = LireParametresDonneesEmploiDuTemps(a);
  const bool enListe = parametres.GenreAffichageKRT == AffichageInternetKRT_EnListe;
  // Each display except the list is treated as a grid. This has to happen before the construction,
  // which copies the parameters and derives the display settings from them.
  if (!enListe) parametres.GenreAffichageKRT = AffichageInternetKRT_EnGrille;
  EmploiDuTemps emploiDuTemps(a, parametres);
  // Declared outside the condition so that the element stays open around the courses. In list
  // display they are written without it and without the description of contents.
  std::optional<Xml::Element> liste;
  if (!enListe) {
    liste.emplace(a.x, "ListeCours");
    emploiDuTemps.CreerContenus();
  }
  emploiDuTemps.EcrireIntervalle(a.GetCardinal("Debut"), a.GetCardinal("Fin"));
}

}  // namespace THttpDonneesEmploiDuTemps
