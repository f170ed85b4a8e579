#include "publication/ressources/disponibilites.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "regles/cours/cours.h"

namespace {

enum TypeDemiJour : std::uint8_t { Matin, Midi, ApresMidi };
constexpr std::array<std::string_view, 3> kNomsDemiJours = {"Matin", "Midi", "ApresMidi"};

struct SemainesDemiJour {
  TypeDomaine Indisponibilite;  // the whole of it is closed
  TypeDomaine PartiellementIndisponible;
  TypeDomaine Travail;
};
using SemainesJour = std::array<SemainesDemiJour, 3>;

// The weeks of one teacher, by column of the grid.
class DemiJoursProfesseur {
 public:
  DemiJoursProfesseur(const TBaseXiCX& base, Cardinal professeur)
      : FBase(base),
        FAvecMidi(base.DemiPension->Activation &&
                  base.DemiPension->GenresRessources.Contient(TypeGenreRessourceEx::ProfesseurEx)),
        FJours(base.ParametresTemps->JoursOuvres.Count()) {
    CalculerIndisponibilites(professeur);
    CalculerTravail(professeur);
  }
  bool AvecMidi() const { return FAvecMidi; }
  const SemainesJour& Jour(int colonne) const { return FJours.at(static_cast<std::size_t>(colonne)); }

 private:
  void CalculerIndisponibilites(Cardinal professeur);
  void CalculerTravail(Cardinal professeur);
  void AjouterTravail(const TypeCours& cours, TypeDomaine semaines);

  const TBaseXiCX& FBase;
  const bool FAvecMidi;
  std::vector<SemainesJour> FJours;
};

void DemiJoursProfesseur::CalculerIndisponibilites(Cardinal professeur) {
  const Cardinal parJour = FBase.ParametresTemps->PlacesParJour;
  std::vector<TypeDomaine> fermees(FBase.ParametresTemps->PlacesParSemaine);
  for (const Cardinal numero :
       FBase.DisponibiliteRessource.ListeDisponibilitesDeRessource(professeur, TypeDomaine::Complet())) {
    const TypeDisponibiliteRessource& disponibilite = FBase.DisponibiliteRessource.Get(numero);
    if (disponibilite.Genre != GRDisponibilite) continue;
    for (std::size_t place = disponibilite.PlaceDebut; place <= disponibilite.PlaceFin && place < fermees.size();
         ++place) {
      fermees[place] |= disponibilite.DomaineDisponibilite;
    }
  }
  const TypeParametresDemiPension& pause = *FBase.DemiPension;
  const Cardinal milieu = FBase.DemiPension.CalculerPositionPlaceDemiJournee();
  const std::array<Cardinal, 4> bords = {0, FAvecMidi ? pause.Debut : milieu, FAvecMidi ? pause.Fin : milieu, parJour};
  for (std::size_t jour = 0; jour < FJours.size(); ++jour) {
    for (std::size_t demiJour = Matin; demiJour <= ApresMidi; ++demiJour) {
      TypeDomaine toujours = TypeDomaine::Complet(), parfois;
      for (std::size_t place = bords[demiJour]; place < bords[demiJour + 1]; ++place) {
        toujours &= fermees.at(jour * parJour + place);
        parfois |= fermees.at(jour * parJour + place);
      }
      FJours[jour][demiJour].Indisponibilite = toujours & parfois;
      FJours[jour][demiJour].PartiellementIndisponible = parfois - toujours;
    }
  }
}

void DemiJoursProfesseur::CalculerTravail(Cardinal professeur) {
  for (const Cardinal numero : FBase.RelationCours.ListeRelationsDeRessource(professeur)) {
    const TypeRelationCours& relation = FBase.RelationCours.Get(numero);
    const TypeCours& cours = FBase.Cours.Get(relation.NumeroCours);
    if (cours.EstPere() || !cours.EstPlace() || cours.Place >= FBase.ParametresTemps->PlacesParSemaine) continue;
    if (TRequetesCours::GetNumeroDemandeDeReservation(FBase, relation.NumeroCours) != 0) continue;
    AjouterTravail(cours, cours.DomaineCours & relation.DomaineRelation);
  }
}

// A course that only ends on the first place of the afternoon leaves the afternoon free.
void DemiJoursProfesseur::AjouterTravail(const TypeCours& cours, TypeDomaine semaines) {
  const TypeParametresDemiPension& pause = *FBase.DemiPension;
  const Cardinal parJour = FBase.ParametresTemps->PlacesParJour;
  const Cardinal debut = cours.Place % parJour, fin = debut + cours.Duree - 1;
  SemainesJour& jour = FJours.at(cours.Place / parJour);
  if (debut < (FAvecMidi ? pause.Debut : pause.PlaceDemiJournee)) jour[Matin].Travail |= semaines;
  if (fin > (FAvecMidi ? pause.Fin : pause.PlaceDemiJournee)) jour[ApresMidi].Travail |= semaines;
  const Cardinal debutMidi = pause.Debut + 1, finMidi = pause.Fin;
  const auto pendant = [&](Cardinal place) { return debutMidi < place && place < finMidi; };
  if ((debut <= debutMidi && fin >= finMidi) || pendant(debut) || pendant(fin)) jour[Midi].Travail |= semaines;
}

}  // namespace

void PageDisponibilite(Appel& a) {
  const auto ressource = a.GetRessourceInternet();
  if (!ressource) return;
  const DemiJoursProfesseur demiJours(a.base, ressource->Numero);
  const TJoursOuvres& ouvres = a.base.ParametresTemps->JoursOuvres;
  Xml::Element liste(a.x, "ListeJour");
  for (TypeJourCX jour = 1; jour <= 7; ++jour) {
    Xml::Element jourElement(a.x, "Jour", {.G = jour, .L = TJourCX::JourToStr(jour)});
    if (!ouvres.EstUnJourOuvre(jour)) continue;
    const SemainesJour& semaines = demiJours.Jour(ouvres.IJourCXEnIJourDansLaGrille(jour));
    for (std::size_t demiJour = Matin; demiJour <= ApresMidi; ++demiJour) {
      if (demiJour == Midi && !demiJours.AvecMidi()) continue;
      Xml::Element element(a.x, "DemiJour", {.G = static_cast<int>(demiJour), .L = kNomsDemiJours[demiJour]});
      a.x.CreerDomaine("Indisponibilite", semaines[demiJour].Indisponibilite);
      a.x.CreerDomaine("PartiellementIndisponible", semaines[demiJour].PartiellementIndisponible);
      a.x.CreerDomaine("Travail", semaines[demiJour].Travail);
    }
  }
}
