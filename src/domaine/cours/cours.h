#pragma once

#include "domaine/cours/operation_utilisateur.h"
#include "domaine/table.h"
#include "fondation/valeurs/ensemble_de.h"
#include "types/graphisme/couleurs.h"

// Enumerations of courses. Files hold them: the order binds.

enum class TypeEtatCours : std::uint8_t { EnEchec, Impose, Pose, APoser, NonPlacable };
enum class TypeParenteCours : std::uint8_t { CoursPere, CoursFils, CoursSimple };
enum class TypeGenreCompactabilite : std::uint8_t { NonIdentique, NonCompactable, NonEvaluable };
using TypeEnsembleCompactabilite = EnsembleDe<TypeGenreCompactabilite>;
enum class TypeGenreFractionnement : std::uint8_t { NonFractionnable, SansSuperposition, Superposable };
enum class TypeRaisonEchec : std::uint8_t {
  Indetermine,
  AucuneSolution,
  TropDIndisponibilites,
  PasAssezPlacesDisponibles,
  DebordementMHH,
  DebordementMHJ,
  DebordementMMH,
  DebordementMMJ,
  TropDeCoursMemeMatiere,
};
enum class TypeProtectionAcces : std::uint8_t { AccesLibre, AccesProtege };
enum TypeStatusExportationVespalis : std::uint8_t {
  SEV_ExporterNotation,
  SEV_ExporterKRT,
  SEV_NonExporte,
  SEV_ExporterSeulementNotation,
};
// A local article lives in this process only, for instance while a free room is sought.
enum TypePersistance : std::uint8_t { epBase, epLocale };
// What the repair of a base put right.
enum class TypeCauseReparation : std::uint8_t {
  ParenteInvalide,
  PlaceInvalide,
  PlacePereInvalide,
  DureeInvalide,
  EtatInvalide,
  EtatPereInvalide,
  CompactageInvalide,
  CompactabiliteInvalide,
  DomaineHorsPlein,
  DomaineCoursInvalide,
  DomainePotentielInvalide,
  MobiliteInvalide,
  FractionnementInvalide,
  NombreSeancesInvalide,
  MatiereCoursInvalide,
  ProtectionInvalide,
  CoursSansRessource,
  CoursPereMonoFils,
  Superposition,
  DomaineRelationInvalide,
  DomaineRelationFilsInvalide,
  RelationFilsManquante,
  RelationRessourceInvalide,
  RelationParenteInvalide,
  DoublonRelationCours,
  NumeroPartitionInvalide,
  NomRessourceVide,
  PrenomInvalide,
  RelationCoursInvalide,
  NumeroCoursPereNul,
  NumeroCoursPereInvalide,
  PartitionOptionManquante,
  GenreInvalide,
  LiensPartieInvalide,
  IndisponibiliteInvalide,
  ProctectionCoursSurCoursFils,
  ProtectionCoursSansCours,
};
using TypeCausesReparation = EnsembleDe<TypeCauseReparation>;

// One course of the timetable: a place in the weekly grid, and the weeks in which it holds. What is read most stands
// together, first.
struct TypeCours {
  Cardinal Ident = 0;
  TypeParenteCours ParenteCours = TypeParenteCours::CoursSimple;  // a father is a block that holds its sons
  TypeEtatCours Etat = TypeEtatCours::APoser;
  TypeGenreFractionnement Fractionnement = TypeGenreFractionnement::NonFractionnable;
  TypePersistance Persistance = epBase;
  TypeDomaine DomaineCours;      // the weeks in which a placed course takes place
  TypeDomaine DomainePotentiel;  // those in which it may
  Cardinal Place = 0;            // the first one in the week, from 0; NONPLACE of the time grid: not placed
  Cardinal Duree = 0;            // in places of one day
  Cardinal NumeroMatiere = 1;
  Cardinal NumeroTypologie = 0;
  Cardinal NumeroSite = 0;
  Cardinal NumeroMemo = 0;
  Cardinal Proprietaire = 0;
  bool CoursMobile = false;
  bool RespecterPauses = false;
  bool AppelOblig = false;
  TypeProtectionAcces Protection = TypeProtectionAcces::AccesLibre;

  Cardinal NumeroPonderation = 0, NumeroPonderationT2 = 0;
  Cardinal NumeroRegroupement = 0;
  Cardinal NombreSemaines = 0;
  Cardinal EffectifCours = 0;
  TColor Couleur = 0;
  Cardinal DernierModifiant = 0;
  Cardinal DerniereModif = TO_OperationNulle;  // a number, as later versions may know more operations
  TDateTime DateModif;
  TypeStatusExportationVespalis StatusExportationVespalis = SEV_ExporterNotation;
  TypeEnsembleCompactabilite Compactabilite;

  // In memory only.
  bool DansDomaine = false;  // of the weeks on display
  bool EstExtrait = true;    // belongs to the current extraction
  bool EstVisualisable = true;
  TypeRaisonEchec RaisonEchec = TypeRaisonEchec::Indetermine;
  std::uint8_t Familles = 0;  // bit n: member n
  TypeCausesReparation CauseReparation;
  Cardinal AnciennePlace = 0;
  Cardinal NumeroCoursCopie = 0;  // the course that a local one copies
  Cardinal NumeroRessourceEchec = 0;
  TColor CouleurRegroupement = 0;
  Integer ValeurTri1BlocPere = 0, ValeurTri2BlocPere = 0, ValeurTri3BlocPere = 0;
  Integer ValeurTri1 = 0, ValeurTri2 = 0;

  bool EstPlace() const { return Etat == TypeEtatCours::Impose || Etat == TypeEtatCours::Pose; }
  bool EstPere() const { return ParenteCours == TypeParenteCours::CoursPere; }
  // The weeks in which it takes place or, as long as it is not placed and for a father, may take place.
  TypeDomaine DomaineEffectif() const { return EstPlace() && !EstPere() ? DomaineCours : DomainePotentiel; }
  bool operator==(const TypeCours&) const = default;
};

class TConversionGrille;

class TXiCours : public TXiCX<TypeCours> {
 public:
  explicit TXiCours(TBaseXiCX& base);

  // Some servers send courses without a duration, which no grid can show: they become unplaced courses of a whole day.
  void RectifierCoursApresLecture();

  TCardinalDynArray NumerosArticlesDeDernierModifiantNumero(Cardinal copie) const {
    return FIndexParDernierModifiant.Lister(copie);
  }
  TCardinalDynArray NumerosArticlesDeProprietaireNumero(Cardinal copie) const {
    return FIndexParProprietaireEtProtection.Lister(copie);
  }
  TCardinalDynArray NumerosArticlesDeMatiereNumero(Cardinal matiere) const { return FIndexParMatiere.Lister(matiere); }
  TCardinalDynArray NumerosArticlesDeMemoNumero(Cardinal memo) const { return FIndexParNumeroMemo.Lister(memo); }
  TCardinalDynArray NumerosCoursPeres() const { return FIndexParParenteCours.Lister(TypeParenteCours::CoursPere); }
  // By the index of the reference; 0, and AppelOblig, go through the whole table.
  TCardinalDynArray NumerosArticlesDeCoursCopieNumero(Cardinal n) const { return Filtrer(&R::NumeroCoursCopie, n); }
  TCardinalDynArray NumerosArticlesDePonderationNumero(Cardinal n) const { return Filtrer(&R::NumeroPonderation, n); }
  TCardinalDynArray NumerosArticlesDePonderationT2Numero(Cardinal n) const {
    return Filtrer(&R::NumeroPonderationT2, n);
  }
  TCardinalDynArray NumerosArticlesDeRegroupementNumero(Cardinal n) const { return Filtrer(&R::NumeroRegroupement, n); }
  TCardinalDynArray NumerosArticlesDeRessourceEchecNumero(Cardinal n) const {
    return Filtrer(&R::NumeroRessourceEchec, n);
  }
  TCardinalDynArray NumerosArticlesDeSiteNumero(Cardinal n) const { return Filtrer(&R::NumeroSite, n); }
  TCardinalDynArray NumerosArticlesDeTypologieNumero(Cardinal n) const { return Filtrer(&R::NumeroTypologie, n); }
  TCardinalDynArray NumerosArticlesAppelOblig() const { return Filtrer(&R::AppelOblig, true); }
  bool PresenceCoursLocaux() const;

  // False for a number without article.
  bool EstPlace(Cardinal n) const {
    return Si(n, [](const R& c) { return c.EstPlace(); });
  }
  bool EstVerrouille(Cardinal n) const {
    return Si(n, [](const R& c) { return c.Etat == TypeEtatCours::Impose; });
  }
  bool EstPere(Cardinal n) const {
    return Si(n, [](const R& c) { return c.EstPere(); });
  }
  bool EstFils(Cardinal n) const {
    return Si(n, [](const R& c) { return c.ParenteCours == TypeParenteCours::CoursFils; });
  }
  bool EstPersistanceBase(Cardinal n) const {
    return Si(n, [](const R& c) { return c.Persistance == epBase; });
  }
  bool EstCumulable(Cardinal n) const {
    return Si(n, [](const R& c) { return c.Fractionnement == TypeGenreFractionnement::Superposable; });
  }
  bool EstExtraitEtVisualisable(Cardinal n) const {
    return Si(n, [](const R& c) { return c.EstExtrait && c.EstVisualisable && c.DansDomaine; });
  }
  bool EstDansLeDomaine(Cardinal n, TypeDomaine domaine) const {
    return Si(n, [=](const R& c) { return !(c.DomaineEffectif() & domaine).EstVide(); });
  }

  // The operation that a user runs on courses: the outermost one of those that call one another.
  TypeOperationUtilisateur OperationUtilisateur() const { return FOperationUtilisateur; }
  bool NotifierDebutOperation(TypeOperationUtilisateur operation);  // answers whether it is the outermost
  void NotifierFinOperation(bool primaire);
  // Other tables hold some of it, such as who attends it: the operation signs the course for a change there, too.
  void NotifierChangementCoursIndirect(Cardinal cours);
  // The same for what `changer` does to one of them, if it changes something.
  template <typename Changer>
  void ChangerAutour(Cardinal cours, const TXi& table, Changer changer) {
    const std::uint64_t avant = table.Revision();
    changer();
    if (table.Revision() != avant) NotifierChangementCoursIndirect(cours);
  }

  void InitialiserArticle(R& cours) const override;

  IndexMultiple<Decroissant<&R::EstVisualisable>, Decroissant<&R::DansDomaine>, Decroissant<&R::EstExtrait>, &R::Etat,
                &R::ParenteCours>
      FIndexParVisualisableEtDansDomaine{*this};
  IndexMultiple<&R::NumeroMatiere> FIndexParMatiere{*this};
  IndexMultiple<Decroissant<&R::EstVisualisable>, Decroissant<&R::DansDomaine>, Decroissant<&R::EstExtrait>,
                &R::ValeurTri1BlocPere, &R::ValeurTri2BlocPere, &R::ValeurTri3BlocPere, &R::ParenteCours,
                &R::ValeurTri1, &R::ValeurTri2>
      FIndexParValeurTri1EtValeurTri2{*this};
  IndexMultiple<Decroissant<&R::EstVisualisable>, Decroissant<&R::EstExtrait>, &R::Place>
      FIndexParEstVisualisableEstExtraitEtPlace{*this};
  IndexMultiple<&R::DernierModifiant> FIndexParDernierModifiant{*this};
  IndexMultiple<&R::ParenteCours> FIndexParParenteCours{*this};
  IndexMultiple<&R::Proprietaire, &R::Protection> FIndexParProprietaireEtProtection{*this};
  IndexMultiple<&R::NumeroMemo> FIndexParNumeroMemo{*this};

 protected:
  void RecopierChamps(R& cours) const override;
  void ApresLecture(R& cours, ContexteLecture& contexte) const override;
  std::string_view RefusEcriture(const R& cours) const override;

 private:
  void Signer(R& cours) const;
  void TraduireCours(R& cours, TConversionGrille& conversion) const;
  template <typename Condition>
  bool Si(Cardinal numero, Condition condition) const {
    const R* cours = TryGet(numero);
    return cours && condition(*cours);
  }

  // Of the operation that runs.
  TypeOperationUtilisateur FOperationUtilisateur = TO_OperationNulle;
  TDateTime FDateOperation;
  Cardinal FAuteurOperation = 0;
};

// The state that tells more of two courses shown as one; of equal ones the second.
TypeEtatCours EtatCoursLePlusFort(TypeEtatCours a, TypeEtatCours b);
