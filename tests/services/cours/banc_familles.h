#pragma once

#include <fmt/ranges.h>

#include "regles/affichage/textes.h"
#include "regles/verification/verification.h"
#include "services/cours/semaines/domaines.h"
#include "tests/services/banc.h"

// A new base with a few resources. Its courses are written row by row, and told as text. After each test they all pass
// the consistency tests, unless the test says that it leaves them half made.
struct BancFamilles : BancServices {
  using enum TypeEtatCours;
  using enum TypeGenreFractionnement;
  using enum TypeOptionOperationTableau;
  static constexpr TypeDomaine kAnnee = TypeDomaine::Complet();
  static TypeDomaine De(Cardinal debut, Cardinal fin) { return TypeDomaine::Intervalle(debut, fin); }

  void TearDown() override {
    if (!inacheve) {
      EXPECT_EQ(anomalies(), "");
    }
    BancServices::TearDown();
  }

  Cardinal ressource(TypeGenreRessource genre, const std::string& nom, Cardinal salles = 1) {
    return base.Ressource.Creer(genre, [&](TypeRessource& r) {
      r.Nom = nom;
      r.NombreSalles = salles;
    });
  }
  Cardinal regroupement(const TCardinalDynArray& classes, const std::string& nom = "Amphi") {
    const Cardinal groupe = ressource(TypeGenreRessource::Groupe, nom);
    base.Ressource.Modifier(groupe,
                            [&](auto& r) { r.NumeroCalendrier = base.Calendrier.NumeroDuCalendrierParDefaut(); });
    for (const Cardinal classe : classes) {
      base.RelationRessources.Creer([&](auto& r) {
        r.NumeroRessource1 = groupe;
        r.NumeroRessource2 = classe;
      });
    }
    return groupe;
  }
  // Two places long; not placed without a place.
  Cardinal fixe(TypeDomaine semaines, const TCardinalDynArray& ressources, std::optional<Cardinal> place = {}) {
    const Cardinal cours = base.Cours.Creer([&](TypeCours& r) {
      r.DomaineCours = r.DomainePotentiel = semaines;
      r.NombreSemaines = semaines.NombreSemaines();
      r.Duree = 2;
      r.Fractionnement = SansSuperposition;
      if (place) {
        r.Place = *place;
        r.Etat = Pose;
      }
    });
    for (const Cardinal presente : ressources) {
      Cardinal relation = 0;
      s.CreerRelationCours(cours, presente, semaines, false, relation);
    }
    return cours;
  }
  Cardinal mobile(Cardinal seances, TypeDomaine potentielles, const TCardinalDynArray& ressources) {
    const Cardinal cours = fixe(potentielles, ressources);
    change(cours, [&](TypeCours& r) { r.CoursMobile = true, r.DomaineCours = {}, r.NombreSemaines = seances; });
    return cours;
  }
  void change(Cardinal cours, const std::function<void(TypeCours&)>& changer) { base.Cours.Modifier(cours, changer); }
  void verrouille(TypeDomaine semaines) {
    base.ParametresTemps.Modifier([&](auto& temps) { temps.DomaineVerrouillage = semaines; });
  }
  void memo(Cardinal cours, const std::string& texte) {
    const Cardinal numero = base.MemoCours.Creer([&](TypeMemoCours& r) { r.Texte = texte; });
    change(cours, [&](TypeCours& r) { r.NumeroMemo = numero; });
  }

  // Answers the parts inside and outside.
  std::pair<Cardinal, Cardinal> scinde(Cardinal cours, TypeDomaine semaines, Cardinal seances = 0) {
    std::pair<Cardinal, Cardinal> parts;
    EXPECT_EQ(s.Fractionner(cours, semaines, seances, parts.first, parts.second), nullptr);
    return parts;
  }
  Cardinal compacte(Cardinal cours) {
    TCardinalDynArray resultat;
    s.CompacterTableau({cours}, resultat, kAnnulerSiErreur);
    return resultat.at(0);
  }
  TypeResultatPose pose(Cardinal cours, const DemandeDePose& demande) {
    TypeResultatPose resultat;
    c.Transaction([&] { resultat = PoserCours(c, cours, demande); });
    return resultat;
  }
  // Answers the course that stands there.
  Cardinal pose(Cardinal cours, Cardinal place, TypeDomaine semaines, TypeEtatCours etat = Pose) {
    return pose(cours, {etat, place, semaines}).NumCoursPose;
  }

  // ModifierDomainesTableau for one course, each of its parameters by its name.
  IResultat changeSemaines(Cardinal cours, TypeModificationDomaines d) {
    if (d.APeriodeAffichage.EstVide()) d.APeriodeAffichage = kAnnee;
    return s.ModifierDomainesTableau(
        {cours}, d.ADPAAjouter, d.ADPAEnlever, d.ADCAAjouter, d.ADCAEnlever, d.ARemplacementPeriode, d.ANouvNbSeances,
        d.AOnForce, d.AEtatsOuLeVerrouillageEstActifEnMono, d.APlacementSurJourFerie, d.APlaceFutur.value_or(nulle),
        d.AOnForcePlacementCours, d.ADeplacementDomaineAEnleverVersDomaineAJouter, d.APeriodeAffichage, porteurs,
        kAnnulerSiErreur);
  }

  // Lets the call fail at each of its writes in turn, then succeed. A failure must change nothing.
  void echoueAChaqueEcriture(const std::function<IResultat()>& appel) {
    int reste = 0;
    const AbonnementEvenement ecritures = base.Publisher().AbonnerXiCS([&](auto&&...) {
      if (reste > 0 && --reste == 0) throw std::runtime_error("panne");
    });
    for (int ecriture = reste = 1; !refus(appel).empty(); reste = ++ecriture) ASSERT_LT(ecriture, 2000);
  }

  // "Pose [1..4] en 0"; a mobile one "APoser 3 dans [1..10]"; a father, his sons in the order of these texts.
  std::string etat(Cardinal numero) const {
    const TypeCours* cours = base.Cours.TryGet(numero);
    if (!cours) return "supprimé";
    if (cours->EstPere()) {
      std::multiset<std::string> fils;
      for (const Cardinal un : base.RelationParenteCours.ListeFils(numero)) fils.insert(etat(un));
      return fmt::format("{}", fmt::join(fils, " + "));
    }
    const bool seances = cours->CoursMobile && !cours->EstPlace();
    return fmt::format("{} {}{}{}", NomValeur(cours->Etat),
                       seances ? std::to_string(cours->NombreSemaines) : cours->DomaineCours.EnChaine(),
                       cours->EstPlace() ? fmt::format(" en {}", cours->Place) : "",
                       cours->CoursMobile ? " dans " + cours->DomainePotentiel.EnChaine() : "");
  }
  // "Ada[1..4] Bob[5..10]"
  std::string presences(Cardinal cours) const {
    std::vector<std::string> textes;
    for (const Visite& visite : RessourcesDuCours(base, cours, kToutesRessources, {}, Liens::Separes)) {
      textes.push_back(base.Ressource.Get(visite.Ressource).Nom + visite.Domaine.EnChaine());
    }
    return fmt::format("{}", fmt::join(textes, " "));
  }
  std::string anomalies() const {
    std::string texte;
    for (const Cardinal cours : base.Cours.Numeros()) {
      for (const Anomalie& anomalie : AnomaliesDuCours(base, cours)) {
        if (!groupesFiges || !anomalie.Motif.starts_with("groupe")) texte += anomalie.Description() + "\n";
      }
    }
    return texte;
  }

  TServiceCX c{ProxiesDe(base), net, utilisateur};  // for the workers
  IServiceCours& s = service<IServiceCours>();
  const Cardinal ada = ressource(TypeGenreRessource::Professeur, "Ada");
  const Cardinal bob = ressource(TypeGenreRessource::Professeur, "Bob");
  const Cardinal un = ressource(TypeGenreRessource::Classe, "Un"), deux = ressource(TypeGenreRessource::Classe, "Deux");
  const Cardinal labos = ressource(TypeGenreRessource::Salle, "Labos", 3);
  const Cardinal nulle = base.ParametresTemps->NONPLACE;
  TCardinalDynArray porteurs;  // the courses that carry the last change of weeks
  bool inacheve = false;
  bool groupesFiges = false;  // a course may have kept a group that is no longer its public
};
