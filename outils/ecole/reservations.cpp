// Families, and the booking requests of teachers.
#include <fmt/format.h>

#include "chantier.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/famille.h"
#include "domaine/referentiel/relation_famille.h"
#include "domaine/referentiel/sous_famille.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/reservations/demande_reservation_destinataire.h"
#include "domaine/reservations/demande_reservation_ressource.h"
#include "domaine/reservations/demande_reservation_sous_famille.h"

namespace {

// --- Families

Cardinal CreerFamille(Chantier& c, TypeGenreFamilles genre, std::string nom,
                      std::initializer_list<std::string_view> sousFamilles) {
  // The family comes first because its sub-families store its number.
  const Cardinal famille = c.Base.Famille.Creer([&](auto& r) {
    r.Genres = {genre};
    r.Nom = std::move(nom);
  });
  for (const std::string_view sousFamille : sousFamilles) {
    c.Base.SousFamille.Creer([&](auto& r) {
      r.NumeroFamille = famille;
      r.Nom = std::string(sousFamille);
    });
  }
  return famille;
}

void Classer(Chantier& c, TypeGenreFamilles genre, Cardinal element, Cardinal sousFamille) {
  c.Base.RelationFamille.Creer([&](auto& r) {
    r.NumeroElement = element;
    r.GenreFamille = genre;
    // Read from the sub-family rather than passed in, so that the two numbers always match.
    r.NumeroFamille = c.Base.SousFamille.Get(sousFamille).NumeroFamille;
    r.NumeroSousFamille = sousFamille;
  });
}

void RemplirFamilles(Chantier& c) {
  // The order of these two calls fixes the sub-family numbers used below: 1 to 3 for the
  // equipment, 4 to 6 for the diplomas. A family inserted before them would shift these numbers.
  CreerFamille(c, GF_Salles, "Équipement", {"Vidéoprojecteur", "PC", "Tableau interactif"});
  CreerFamille(c, GF_Classes, "Diplôme", {"Licence", "Licence professionnelle", "Master"});
  // Starts at 2 because two families exist already: a count of 2 adds no commission, and a count
  // of 10 adds commissions 1 to 8.
  for (Cardinal f = 2; f < c.Selon(2, 10); ++f) {
    CreerFamille(c, GF_Professeurs, fmt::format("Commission {}", f - 1),
                 {"Budget", "Pédagogie", "Recherche", "Sport", "Culture", "Santé", "Travaux", "International"});
  }
  for (const GenreSalle genre : {Amphi, SalleInformatique, SalleOrdinaire}) {
    Cardinal rang = 0;
    for (const Cardinal salle : c.Salles[genre]) {
      // The short circuit advances rang for ordinary rooms only. Each lecture hall and computer
      // room gets sub-family 1, but only every other ordinary room, starting with the first.
      if (genre != SalleOrdinaire || rang++ % 2 == 0) Classer(c, GF_Salles, salle, 1);
      if (genre == SalleInformatique) Classer(c, GF_Salles, salle, 2);
      if (genre == Amphi) Classer(c, GF_Salles, salle, 3);
    }
  }
  for (std::size_t k = 0; k < c.Classes.size(); ++k) {
    // Out of six classes in a row, three go to "Licence" (4), one to "Licence professionnelle" (5)
    // and two to "Master" (6). For k = 9 the remainder is 3, hence 5.
    Classer(c, GF_Classes, c.Classes[k].Numero, k % 6 < 3 ? 4 : k % 6 == 3 ? 5 : 6);
  }
}

// --- Requests

// What the school will give when it accepts a pending request.
Cardinal CreerCours(Chantier& c, const TypeDemandeReservation& demande, Cardinal salle) {
  auto cours = c.Base.Cours.Nouveau();
  // The course can only take place in the week that was asked for. The slot itself stays in the
  // request: no Place is set here.
  cours.DomainePotentiel = cours.DomaineCours = demande.DomaineDemande;
  cours.NombreSemaines = demande.DomaineDemande.NombreSemaines();
  cours.Duree = demande.DureeDemande;
  cours.NumeroMatiere = demande.NumeroMatiere;
  cours.NumeroTypologie = demande.NumeroTypologie;
  cours.EffectifCours = demande.Effectif;
  const Cardinal numero = c.Base.Cours.CreerCS(cours);
  // The relations hold the number of the course, so it has to be saved before them.
  const auto relier = [&](Cardinal ressource, TypeGenreRessource genre) {
    c.Base.RelationCours.Creer([&](auto& r) {
      r.NumeroRessource = ressource;
      r.NumeroCours = numero;
      r.Genre = genre;
      r.DomaineRelation = demande.DomaineDemande;
    });
  };
  relier(demande.NumeroDemandeur, TypeGenreRessource::Professeur);
  relier(salle, TypeGenreRessource::Salle);
  return numero;
}

void CreerDemande(Chantier& c, Cardinal rang) {
  // Six ranks go through every state: 0, 1 and 5 are pending, 2 is accepted, 3 refused and 4
  // cancelled.
  constexpr TypeEtatDemandeReservation kEtats[] = {tdrDemandeAttente, tdrDemandeAttente, tdrDemandeValidee,
                                                   tdrDemandeRefusee, tdrDemandeAnnulee, tdrDemandeAttente};
  // The demonstration teacher also has one that was accepted and one that was refused.
  const Cardinal demandeur = rang == 2 || rang == 3 ? 0 : rang;
  // Departments are taken in turn, and the teacher within one advances after each full turn. With
  // four departments, applicant 5 is the second teacher of the second department.
  const Chantier::Departement& departement = c.Departements[demandeur % c.Departements.size()];
  const std::vector<Cardinal>& salles = c.Salles[SalleOrdinaire];
  // Rooms that follow one another from the rank on, back to the first after the last. salle(0) is
  // the room that a pending course gets.
  const auto salle = [&](Cardinal i) { return salles[(rang + i) % salles.size()]; };
  // Ranks 5, 11, 17 and so on have no slot. They are odd, so they have problems too, and they fall
  // on the last state of kEtats, which is pending.
  const bool problemes = rang % 2 == 1, sansCreneau = rang % 6 == 5;
  auto demande = c.Base.DemandeReservation.Nouveau();
  demande.NumeroDemandeur = departement.Professeurs[demandeur / c.Departements.size() % departement.Professeurs.size()];
  demande.DureeDemande = kDureeCreneau;
  // The first open week from week 12, 13, 14 or 15 on. The open weeks are those of the same
  // weekday, rang % kJours, that the place below uses; change both together.
  demande.DomaineDemande = TypeDomaine::Semaine(
      (c.SemainesOuvrees[rang % kJours] & TypeDomaine::Intervalle(12 + rang % 4, 52)).PremiereSemaine());
  demande.NumeroTypologie = c.Base.TypologieCours.NumeroArticleDeNom("TD");
  demande.NumeroMatiere = departement.Matieres.front();
  demande.Effectif = 20;
  // A place counts from the start of the week: the day times the places of a day, plus the start
  // of the last slot in the list.
  demande.Place = sansCreneau ? TypeDemandeReservation::kSansCreneau
                              : rang % kJours * c.Base.ParametresTemps->PlacesParJour + kPlacesDesCreneaux.back();
  demande.EtatLorsDemande = problemes ? eld_Problemes : eld_Libre;
  demande.DateDemande = c.Plan.PremiereDate + 60 + rang % 7 + 0.5;
  demande.EtatDemande = kEtats[rang % std::size(kEtats)];
  demande.CommentaireDemandeur = "Séance de rattrapage";
  // Whatever is no longer pending has an answer date, one day after the request. User 1 handled
  // it, except when it was cancelled.
  if (demande.EtatDemande != tdrDemandeAttente) {
    demande.DateReponse = demande.DateDemande + 1;
    if (demande.EtatDemande != tdrDemandeAnnulee) demande.TraiteePar = 1;
  } else if (!sansCreneau) {
    // Made before the request is saved, because the request keeps the number of the course.
    // CreerCours reads the week, duration, subject, type and headcount, so those must be set
    // above.
    demande.NumeroCours = CreerCours(c, demande, salle(0));
  }
  const Cardinal numero = c.Base.DemandeReservation.CreerCS(demande);
  // One request in three asks for two rooms and goes to groups 1 and 2. Rank 3, for example, asks
  // for the rooms at positions 3 and 4, as long as there are more than four.
  for (Cardinal i = 0; i < (rang % 3 == 0 ? 2u : 1u); ++i) {
    c.Base.DemandeReservationRessource.Creer([&](auto& r) {
      r.NumeroDemandeReservation = numero;
      r.NumeroRessource = salle(i);
      r.DomaineRessource = demande.DomaineDemande;
      r.EtatRessourceDemande = problemes ? erd_InitialProblemes : erd_InitialLibre;
    });
    c.Base.DemandeReservationDestinataire.Creer([&](auto& r) {
      r.NumeroDemandeReservation = numero;
      r.Destinataire = {TypeGenreAdministre::Grp, 1 + i};
    });
  }
  // Ranks 2, 5, 8 and so on ask for no equipment. The others want sub-family 1, the video
  // projector of RemplirFamilles.
  if (rang % 3 != 2) {
    c.Base.DemandeReservationSousFamille.Creer([&](auto& r) {
      r.NumeroDemandeReservation = numero;
      r.NumeroSousFamille = 1;
    });
  }
}

}  // namespace

void RemplirReservations(Chantier& c) {
  // Goes first because the requests refer to a sub-family by number. Departments, teachers,
  // classes and rooms must all be there by now.
  RemplirFamilles(c);
  for (Cardinal rang = 0; rang < c.Selon(6, 3000); ++rang) CreerDemande(c, rang);
}
