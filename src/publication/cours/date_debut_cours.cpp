/*
 * Answers when each subject begins and ends for the resources that a request covers. Donnees
 * checks the request, feeds the resources one by one to a collector, then writes one element for
 * each entry of the collector's map. The collector files sessions by subject, and for teachers by
 * public as well, keeping the weeks of a course disjoint within an entry. The bounds and the
 * number of sessions are computed from these lists, so gathering has to be complete before
 * anything is written.
 */
#include "publication/cours/date_debut_cours.h"

#include <fmt/format.h>

#include <map>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/ressource.h"
#include "publication/cours/http_cours.h"
#include "publication/parametres/periode_consultation.h"
#include "publication/ressources/donnees_ressource.h"
#include "publication/vocabulaire/separateurs.h"
#include "regles/affichage/textes.h"
#include "regles/cours/cours.h"
#include "regles/cours/seances.h"
#include "regles/ressources/eleves.h"

namespace {

// One line of the answer; the resource is 0 for all but teachers.
struct TypeCoupleRessourceMatiere {
  Cardinal NumeroRessource = 0, NumeroMatiere = 0;
  // The map sorts by this order, so the answer runs by resource number and then by subject number.
  auto operator<=>(const TypeCoupleRessourceMatiere&) const = default;
};
struct TypeCoupleCoursDomaine {
  Cardinal NumeroCours = 0;
  TypeDomaine Domaine;
};
using SeancesParMatiere = std::map<TypeCoupleRessourceMatiere, std::vector<TypeCoupleCoursDomaine>>;

// Call RassemblerCoursDeRessource for each resource, then read Seances. It keeps a reference to
// the base, which has to outlive it.
class CollecteSeances {
 public:
  CollecteSeances(const TBaseXiCX& base, TypeDomaine consultation, bool parPublic)
      : FBase(base), FConsultation(consultation), FParPublic(parPublic) {}

  void RassemblerCoursDeRessource(Cardinal ressource);
  SeancesParMatiere Seances;

 private:
  void RassemblerParPublic(Cardinal cours, TypeDomaine semaines);
  void AjouterCoupleCoursDomaine(Cardinal ressource, Cardinal cours, TypeDomaine semaines);

  const TBaseXiCX& FBase;
  const TypeDomaine FConsultation;
  const bool FParPublic;
};

void CollecteSeances::RassemblerCoursDeRessource(Cardinal ressource) {
  for (const Visite& visite : CoursDeRessource(FBase, ressource, FConsultation)) {
    const TypeCours& cours = FBase.Cours.Get(visite.Cours);
    // Bounds are computed from the place of a course, so one that is not placed cannot enter the
    // lists.
    if (cours.EstPere() || !cours.EstPlace()) continue;
    // A resource may attend only some of the weeks of a course.
    const TypeDomaine semaines = visite.Domaine & cours.DomaineCours;
    if (FParPublic) {
      RassemblerParPublic(visite.Cours, semaines);
    } else {
      AjouterCoupleCoursDomaine(ressource, visite.Cours, semaines);
    }
  }
}

// In the weeks in which a group attends, the classes beside it do not count.
void CollecteSeances::RassemblerParPublic(Cardinal cours, TypeDomaine semaines) {
  // The weeks that no group has taken yet. If a course runs in weeks 5 to 12 and a group attends
  // in 5 to 8, the other publics are looked up for 9 to 12 only.
  TypeDomaine reste = semaines;
  for (const Visite& groupe : RessourcesDuCours(FBase, cours, {TypeGenreRessource::Groupe}, semaines)) {
    AjouterCoupleCoursDomaine(groupe.Ressource, cours, groupe.Domaine);
    reste -= groupe.Domaine;
  }
  const TypeListeGenreRessource autres = kPublics - TypeListeGenreRessource{TypeGenreRessource::Groupe};
  for (const Visite& public_ : RessourcesDuCours(FBase, cours, autres, reste)) {
    AjouterCoupleCoursDomaine(public_.Ressource, cours, public_.Domaine);
  }
}

void CollecteSeances::AjouterCoupleCoursDomaine(Cardinal ressource, Cardinal cours, TypeDomaine semaines) {
  // Filed under the subject as this resource sees it, so two subjects that it sees as the same one
  // share an entry.
  const Cardinal vue = TRelationRessourceMatiere::NumeroMatierePersoDeRessourceEtMatiere(
      FBase, ressource, FBase.Cours.Get(cours).NumeroMatiere);
  const TypeMatiere* matiere = FBase.Matiere.TryGet(vue);
  // Has to come before the access to the map, which creates the entry: an empty list would still
  // be written as an element.
  if (semaines.EstVide() || !matiere || !matiere->EstPublie) return;
  std::vector<TypeCoupleCoursDomaine>& seances = Seances[{FParPublic ? ressource : 0, vue}];
  // Two TDs of a class, as any of those gathered here, may attend the same session.
  for (const TypeCoupleCoursDomaine& seance : seances) {
    // If weeks 5 to 8 of this course are held and 5 to 10 arrive, only 9 and 10 are added. A
    // course may thus stand twice in a list, but no session is counted or shown twice.
    if (seance.NumeroCours == cours) semaines -= seance.Domaine;
  }
  if (!semaines.EstVide()) seances.push_back({cours, semaines});
}

// The session that begins first, or ends last: "week?!place?!last place?!duration".
struct Borne {
  TDateTime instant;
  std::string texte;
};

std::string TexteBorne(const TypeCours& cours, Cardinal semaine) {
  // The last place is included: place 10 with a duration of 4 ends at place 13.
  return fmt::format("{}?!{}?!{}?!{}", semaine, cours.Place, cours.Place + cours.Duree - 1, cours.Duree);
}

std::string TexteBornes(const TBaseXiCX& base, const std::vector<TypeCoupleCoursDomaine>& seances) {
  // The length of a place in days, the unit of the dates here: with 4 places an hour it is 1/96.
  const double place = 1.0 / (24 * base.ParametresTemps->PlacesParHeure);
  // Each bound starts at the opposite extreme, so that the first session compared can replace it.
  // The zeros remain if none does.
  Borne premiere{base.ParametresTemps->DerniereDate(), "0?!0?!0?!0"}, derniere{TDateTime(), "0?!0?!0?!0"};
  for (const auto& [numero, semaines] : seances) {
    const TypeCours& cours = base.Cours.Get(numero);
    // The first and last weeks exist because the collector stores no empty domain.
    const TDateTime debut = DateSeanceCours(base, numero, semaines.PremiereSemaine());
    const TDateTime fin = DateSeanceCours(base, numero, semaines.DerniereSemaine()) + cours.Duree * place;
    // The comparisons are strict: of two sessions at the same instant, the one gathered first is
    // kept.
    if (debut < premiere.instant) premiere = {debut, TexteBorne(cours, semaines.PremiereSemaine())};
    if (fin > derniere.instant) derniere = {fin, TexteBorne(cours, semaines.DerniereSemaine())};
  }
  return premiere.texte + "?!" + derniere.texte;
}

std::string TexteElement(const TBaseXiCX& base, const TypeCoupleRessourceMatiere& couple) {
  std::string texte = Num<TypeMatiere>(couple.NumeroMatiere).Libelle(base);
  if (couple.NumeroRessource != 0) {
    // Inserted from right to left: the dash goes before the subject, then the name of the resource
    // before the dash.
    texte.insert(0, " - ").insert(0, TRequetesVisuRessources::StrNomRessource(base, couple.NumeroRessource));
  }
  // The label is joined to the bounds by "?!", so this sequence within a name would shift the
  // fields that follow.
  EcarterSeparateur(texte, 0, "?!");
  return texte;
}

void CreerListeSeances(Appel& a, THttpCours& boites, const std::vector<TypeCoupleCoursDomaine>& seances) {
  Xml::Element liste(a.x, "ListeCours");
  for (const auto& [numero, semaines] : seances) {
    // Chooses the course that Article and CreerCours then work on, so it has to come first.
    boites.Choisir(numero, semaines);
    const TypeCours& cours = boites.Article();
    for (const Cardinal semaine : semaines) {
      boites.CreerCours(
          a.x,
          {.Semaine = semaine, .Place = cours.Place, .Duree = cours.Duree, .Etat = cours.Etat, .Couleurs = {.Fond = 0}},
          "");
    }
  }
}

void CreerElementDateDebut(Appel& a, const TypeCoupleRessourceMatiere& couple,
                           const std::vector<TypeCoupleCoursDomaine>& seances, THttpCours* boites) {
  const Num<TypeRessource> public_ = couple.NumeroRessource;
  const Num<TypeMatiere> matiere = couple.NumeroMatiere;
  const std::string libelle = TexteElement(a.base, couple) + "?!" + TexteBornes(a.base, seances);
  // Identified by the public when there is one, otherwise by the subject.
  Xml::Element element(
      a.x, "Element",
      {.G = public_ != 0 ? 2 : 0, .N = public_ != 0 ? public_.Ident(a.base) : matiere.Ident(a.base), .L = libelle});
  Cardinal nombre = 0;
  // One session for each week of each course, which is right only because the weeks of a course do
  // not overlap in the list.
  for (const TypeCoupleCoursDomaine& seance : seances) nombre += seance.Domaine.NombreSemaines();
  a.x.CreerCardinal("NbSeances", nombre);
  if (boites) CreerListeSeances(a, *boites, seances);
}

}  // namespace

void THttpDonneesDateDebutDesCours::Donnees(Appel& a) {
  const auto ressource = a.GetRessourceInternet();
  const bool complet =
      a.Existe("AvecDetailSeance") && a.Existe("AvecTdOption") && a.Existe("AvecPromotion") && a.Existe("AvecLien");
  // The four parameters have to be present, whatever their values. Otherwise, as for rooms or
  // without a resource, nothing is written.
  if (!ressource || !complet || ressource->Genre == RessourceInternetSalles) return;
  CollecteSeances collecte(a.base, GetPeriodeConsultation(a, *ressource),
                           ressource->Genre == RessourceInternetEnseignants);
  for (const Cardinal numero : THttpDonneesRessource::GetListeRessources(a.base, *ressource,
                                                                         {.AvecTdOption = a.GetBoolean("AvecTdOption"),
                                                                         .AvecPromotion = a.GetBoolean("AvecPromotion"),
                                                                         .AvecLien = a.GetBoolean("AvecLien")})) {
    collecte.RassemblerCoursDeRessource(numero);
  }
  // Built once for all elements, and handed on only when the details are asked for.
  THttpCours boites(a, *ressource, AffichageInternetDetailSeances);
  for (const auto& [couple, seances] : collecte.Seances) {
    CreerElementDateDebut(a, couple, seances, a.GetBoolean("AvecDetailSeance") ? &boites : nullptr);
  }
}
