#include "bancs/journee/planificateur.h"

#include <fmt/format.h>

#include "domaine/tables.h"
#include "regles/ressources/salles.h"
#include "services/interfaces/cours/cours.h"

namespace {

constexpr TypeDomaine kAnnee = TypeDomaine::Complet();
constexpr auto kToutOuRien = kAnnulerSiErreur;

// One course, with what the operations ask for besides.
struct Retouche {
  const TBaseXiCX& Base;
  const IServiceCours& s;
  Cardinal Cours;
  TypeDomaine Semaines;  // one in which it may take place
  TCardinalDynArray Sortie = {};
  Cardinal N = 0;
};

IResultat Deplacer(Retouche& r) {
  const TypeDomaine semaines = r.Base.Cours.EstPlace(r.Cours) ? r.Semaines : r.Base.Cours.Get(r.Cours).DomainePotentiel;
  return r.s.ModifierPlaceSurDomaine(r.Cours, r.N, Tirer(r.Base.ParametresTemps->PlacesParSemaine), TypeEtatCours::Pose,
                                     semaines, false, false, false, {}, semaines);
}

IResultat ChangerDeSalle(Retouche& r) {
  const auto salles = r.Base.RelationCours.ListeRelationsDuCours(r.Cours, {TypeGenreRessource::Salle}, r.Semaines);
  const Cardinal nouvelle = TirerParmi(SallesAccessiblesALaReservation(r.Base));
  const Cardinal ancienne = salles.empty() ? 0 : r.Base.RelationCours.Get(salles[0]).NumeroRessource;
  return r.s.RemplacerRessourcesPourTableau({r.Cours}, r.Sortie, ancienne, {nouvelle}, r.Semaines, false, kToutOuRien);
}

// Nothing is forced, and no step of another operation is called alone: Fractionner leaves equal sons, and
// AjouterRessourceNumero does not look whether the resource is free.
constexpr IResultat (*kRetouches[])(Retouche&) = {
    Deplacer,
    ChangerDeSalle,
    [](Retouche& r) {
      return r.s.ModifierMemoTableau({r.Cours}, fmt::format("Note {}", Tirer(100)), r.Semaines, r.Sortie, kToutOuRien);
    },
    [](Retouche& r) {
      return r.s.ModifierDureeTableau({r.Cours}, 1 + Tirer(4), false, false, r.Semaines, r.Sortie, kToutOuRien);
    },
    [](Retouche& r) { return r.s.DepositionnerTableau({r.Cours}, {}, r.Semaines, r.Sortie, kToutOuRien); },
    [](Retouche& r) { return r.s.DupliquerTableau({r.Cours}, kAnnee, r.Sortie, kToutOuRien); },
    [](Retouche& r) { return r.s.CompacterTableau({r.Cours}, r.Sortie, kToutOuRien); },
    [](Retouche& r) { return r.s.SupprimerTableau({r.Cours}, r.Semaines, false, {}, kToutOuRien); },
    [](Retouche& r) { return r.s.SupprimerTableau({r.Cours}, kAnnee, false, {}, kToutOuRien); },
};

}  // namespace

Planificateur::Planificateur(Journee& journee) : FJournee(journee) {
  FClient.Connecter(FReseau.Port());
  CopieAJour();
}

void Planificateur::Engager(Troupe& troupe) {
  troupe.Engager("the timetable office", 10, [this] { ChangerUnCours(); });
}

// A round trip brings what was sent before it, or shows that the link is gone.
TNetBaseCX& Planificateur::CopieAJour() {
  bool tard = false;
  const auto limite = FBoucle.Minuterie(kPatience, false, [&] { tard = true; });
  do {
    FBoucle.AttendreQue([&] { return tard || FClient.Net.EstAJour(); });
    if (tard) throw std::runtime_error("the timetable office has no copy: " + FClient.Journal.Texte);
    FClient.Net.ClientDonnees.AdresserRequeteAuServeur(0, 0, "");
  } while (!FClient.Net.EstAJour());
  return FClient.NetBase;
}

void Planificateur::ChangerUnCours() try {
  const TBaseXiCX& base = CopieAJour().BaseXiCX();
  const Cardinal cours = TirerParmi(base.Cours.NumerosArticles());
  TCardinalDynArray semaines;
  for (const Cardinal semaine : base.Cours.Get(cours).DomaineEffectif()) semaines.push_back(semaine);
  if (semaines.empty()) return;
  Retouche retouche{base, Acceder<IServiceCours>(base), cours, TypeDomaine::Semaine(TirerParmi(semaines))};
  const IResultat refus = TirerParmi(kRetouches)(retouche);
  if (!refus || !refus->GetEstUneErreur()) ++FJournee.Changements;
} catch (const EResultat&) {  // refused, or on its way when the main server ended
}
