#pragma once

#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "domaine/cours/cours.h"
#include "regles/cours/operations.h"
#include "services/interfaces/cours/cours.h"
#include "services/service_cx.h"

// What the operations on courses share. Unless told otherwise these run in the transaction of their caller, ask for no
// right, and throw when they fail.

void DefinirFamillesDesCours(IServiceCours& s, TServiceCX& c);
void DefinirSemainesDesCours(IServiceCours& s, TServiceCX& c);
void DefinirProprietesDesCours(IServiceCours& s, TServiceCX& c);
void DemanderLeurDroitAuxAppelants(IServiceCours& s, TServiceCX& c);  // once they all have their bodies

// --- Guards

// const auto garde = OperationSurCours(c, TO_CoursMemo);
inline TNotifieurDebutFinOperationCours OperationSurCours(TServiceCX& c, TypeOperationUtilisateur operation) {
  return {operation, c.Base.Cours};
}

// While one lives nothing is compacted, so that no course vanishes under a loop.
class [[nodiscard]] PlacementEnCours {
 public:
  explicit PlacementEnCours(TServiceCX& c) : FNiveau(++c.NiveauPlacement) {}
  ~PlacementEnCours() { --FNiveau; }
  PlacementEnCours(const PlacementEnCours&) = delete;

 private:
  Cardinal& FNiveau;
};
inline bool EstEnPlacementCours(const TServiceCX& c) { return c.NiveauPlacement > 0; }

// TServiceCX::Tableau over courses, as one operation of the user.
template <typename Element>
IResultat TableauDeCours(TServiceCX& c, TypeOperationUtilisateur operation, const TCardinalDynArray& cours,
                         TypeOptionOperationTableau option, Element element) {
  const auto garde = OperationSurCours(c, operation);
  return c.Tableau(c.Base.Cours, cours, option, element);
}
// A course that an array operation will name in its answer. A later element may merge it, and another be given its
// number: its father, who keeps his own through all that, then stands for it.
class CoursSuivi {
 public:
  CoursSuivi(const TBaseXiCX& base, Cardinal cours);
  Cardinal Numero(const TBaseXiCX& base) const { return base.Cours.NumeroEnIdent(FCours) == FIdent ? FCours : FPere; }

 private:
  Cardinal FCours, FIdent, FPere;
};
TCardinalDynArray NumerosDesCours(const TBaseXiCX& base, const std::vector<CoursSuivi>& suivis);

// Runs `boucle` inside a PlacementEnCours, then `cloture`, even when the loop was stopped: its first elements stay.
// What `cloture` does for one family goes through CloreFamille; when it throws, nothing stays.
IResultat PlacerPuisClore(TServiceCX& c, const std::function<IResultat()>& boucle,
                          const std::function<void()>& cloture);

// "La modification demandée est inefficace sur le domaine" when all its potential weeks are locked.
void ExigerSemainesOuvertes(const TServiceCX& c, Cardinal cours);

// --- Fathers and sons

struct Fraction {
  Cardinal Dans = 0, Hors = 0;
};
// Of a son or a simple course, which must have a potential week in the domain. Nothing, and no change, when it cannot
// be split. `seances` counts only for a mobile course that is not placed.
std::optional<Fraction> FractionnerCours(TServiceCX& c, Cardinal cours, TypeDomaine domaine, Cardinal seances);

// What a change to a course ends with. The family agrees with itself again, and sons that are alike are one. Answers
// the course that now stands for this one. The map is emptied, then tells the same of each course that took part in a
// merge.
//
// It runs in a transaction of its own, as CloreFamille does, but throws its failure. Within a PlacementEnCours the
// family agrees, and the rest is left to who ends it.
using Correspondances = std::map<Cardinal, Cardinal>;
Cardinal CompacterCours(TServiceCX& c, Cardinal cours, Correspondances* correspondances = nullptr);
// The same for each; a family that fails stays as it is. Answers what now stands for each of `suivis`: one that was
// gone already stands for itself.
TCardinalDynArray TraitementCompacterCoursTableau(TServiceCX& c, const TCardinalDynArray& cours,
                                                  TCardinalDynArray suivis);
inline TCardinalDynArray TraitementCompacterCoursTableau(TServiceCX& c, const TCardinalDynArray& cours) {
  return TraitementCompacterCoursTableau(c, cours, cours);
}
// The last step of a change, for the family of a course. When it fails nothing stays of it, and the journal names the
// course and advises the repair. Answers that failure, which does not concern the other families of the change.
std::exception_ptr CloreFamille(TServiceCX& c, Cardinal cours, const std::function<void()>& etape);

void CreerRelationParenteCours(TServiceCX& c, Cardinal pere, Cardinal fils);
// All that a father has from his sons, and the weeks that mobile sons share: the one place where a family is brought to
// agree after one of them has changed. Of any member; nothing for a simple course.
void AccorderLaFamille(TServiceCX& c, Cardinal cours);
void MAJRelationsCoursPourPere(TServiceCX& c, Cardinal pere);  // his relations alone

// --- Placement

struct DemandeDePose {
  TypeEtatCours Etat;
  Cardinal Place = 0;  // read only for a placed state
  TypeDomaine DomaineChoisi;
  TypeEnsembleEtatCours EtatsVerrouilles = {};
  TypeDomaine DomaineTraitement = TypeDomaine::Complet();
  bool DeposerGenants = false;
};
struct TypeResultatPose {
  Cardinal NumCoursDansFraction = 0, NumCoursHorsFraction = 0;  // when it had to be split
  Cardinal NumCours = 0;                                        // then the father
  Cardinal NumCoursPose = 0;                                    // after compaction
  bool Pose = false;  // false: it does not fit, or others stand in its way, or there was nothing to do
};
// Gives a course, or the sons of a father, that state in those weeks. A refusal is no error.
TypeResultatPose PoserCours(TServiceCX& c, Cardinal cours, const DemandeDePose& demande);

// --- One course

TypeGenreFractionnement FractionnementDemande(bool variable, bool cumulable);
// An empty text removes it.
void ModifierMemoCours(TServiceCX& c, Cardinal cours, std::string_view texte);
// The booking request that a simple course was made for gets its weeks, its duration and its place, as long as it
// waits.
void FaireSuivreLaDemande(TServiceCX& c, Cardinal cours);
// Puts right what ControlerGroupesDuCoursNumero finds, and the father with it. Answers whether there was something.
bool ReparerGroupesDuCours(TServiceCX& c, Cardinal cours);

// --- Resources remember the weeks in which their timetable changed, for those who publish it again

enum class Marquage { SiPlace, Toujours };
void MarquerDomaineModifieDeRelationCoursNumero(TServiceCX& c, Cardinal relation,
                                                TypeDomaine domaine = TypeDomaine::Complet(),
                                                Marquage marquage = Marquage::SiPlace);
void MarquerDomaineModifieDesRessourcesDuCoursNumero(TServiceCX& c, Cardinal cours,
                                                     TypeDomaine domaine = TypeDomaine::Complet(),
                                                     Marquage marquage = Marquage::SiPlace);
void MarquerDomaineModifieDesCours(TServiceCX& c, const TCardinalDynArray& cours);
void MarquerDomaineModifieDesCoursSansSite(TServiceCX& c, Cardinal salle);  // which take their site from their rooms
