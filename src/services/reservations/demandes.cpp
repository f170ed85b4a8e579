// A request is made, answered, changed while it waits, and deleted.

#include "regles/planning/demandes.h"

#include "domaine/cours/relation_cours.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/parametres/temps.h"
#include "domaine/reservations/demande_reservation_destinataire.h"
#include "domaine/reservations/demande_reservation_sous_famille.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "services/articles.h"
#include "services/interfaces/cours/cours.h"
#include "services/reservations/reservations.h"
#include "types/temps/dates.h"

namespace {

// False only when the locked weeks cover the whole of those given: of weeks 3 to 5 with 3 and 4
// locked, week 5 is still open and the answer is true.
bool AUneSemaineOuverte(const TBaseXiCX& base, TypeDomaine semaines) {
  return !base.ParametresTemps->DomaineVerrouillage.Contient(semaines);
}

void VerifierDemandeur(const TServiceCX& c, TypeDemandeurDemandeReservation genre, Cardinal demandeur,
                       const TCardinalDynArray& ressources) {
  if (genre == ddrUtilisateur) {
    c.Base.CopieUtilisateur.VerifierReference(demandeur, false);
    c.Exiger(TypeDroit::AutoriserCreationDemandeReservation);
  } else {
    // Any kind other than ddrUtilisateur is handled as a teacher, whose number must be that of a
    // teacher resource and who must name at least one resource.
    VerifierContexte(c.Base.Ressource.Get(demandeur).Genre == TypeGenreRessource::Professeur && !ressources.empty());
  }
}

// A request may leave the choice of the place to those who answer it.
void VerifierCreneau(const TypeParametresTemps& temps, Cardinal place, Cardinal duree) {
  // NONPLACE itself is accepted at creation, whereas ModifierPlace later asks for a place strictly
  // below it.
  VerifierContexte(place <= temps.NONPLACE || place == TypeDemandeReservation::kSansCreneau);
  // With 10 places in a day, durations 1 to 10 pass, while 0 and 11 throw.
  VerifierContexte(duree > 0 && duree <= temps.PlacesParJour);
}

void NoterRessource(TBaseXiCX& base, Cardinal demande, Cardinal ressource, TypeDomaine semaines,
                    TypeEtatRessourceDemande etat) {
  base.DemandeReservationRessource.Creer([&](TypeDemandeReservationRessource& r) {
    r.NumeroDemandeReservation = demande;
    r.NumeroRessource = ressource;
    r.DomaineRessource = semaines;
    r.EtatRessourceDemande = etat;
  });
}

void NoterBesoins(TBaseXiCX& base, Cardinal demande, const TCardinalDynArray& ressources,
                  const TCardinalDynArray& aProblemes, const TCardinalDynArray& sousFamilles) {
  // The weeks come from the stored request, already cut to TypeDomaine::Complet() by Creer, so the
  // request must exist before its needs are noted.
  const TypeDomaine semaines = base.DemandeReservation.Get(demande).DomaineDemande;
  // A number in aProblemes that is not also in ressources is ignored: with ressources 4 and 7 and
  // aProblemes 7 and 9, two rows are written, 4 as free and 7 with problems.
  for (const Cardinal ressource : ressources) {
    NoterRessource(base, demande, ressource, semaines,
                   FigureDans(aProblemes, ressource) ? erd_InitialProblemes : erd_InitialLibre);
  }
  for (const Cardinal sousFamille : sousFamilles) {
    base.DemandeReservationSousFamille.Creer([&](TypeDemandeReservationSousFamille& r) {
      r.NumeroDemandeReservation = demande;
      r.NumeroSousFamille = sousFamille;
    });
  }
}

// The recipients follow from the rooms among the recorded needs, so NoterBesoins must have run
// first; otherwise there would be no room to start from.
void AdresserAuxResponsablesDesSalles(TServiceCX& c, Cardinal demande) {
  const auto destinataires = TDemandeReservation::DetermineListeDestinatairePourLesSalles(
      c.Base, TRequetesDemandeReservation::ListeRessource(c.Base, demande, {TypeGenreRessource::Salle}));
  AjouterDestinataires(c, demande, destinataires.CopiesUtilisateurs, destinataires.CopiesGroupes);
}

// A father, or all that holds its sessions.
TCardinalDynArray CoursDeLaDemande(const TBaseXiCX& base, Cardinal demande) {
  const Cardinal cours = base.DemandeReservation.Get(demande).NumeroCours;
  if (!base.Cours.EstFils(cours)) return {cours};
  // For a son, the father's other sons that belong to the same request are taken with it, and
  // those of another request are left alone.
  return Retenus(FilsOuCoursSeul(base, TRequetesCours::NumeroPere(base, cours)),
                 [&](Cardinal fils) { return TDemandeReservation::DemandeDesSeances(base, fils) == demande; });
}

// False, and the course stays as it is, when it cannot be deleted.
bool SupprimerCoursDeDemande(TServiceCX& c, Cardinal demande) {
  // Without a course there is nothing to delete, which counts as success and not as a problem.
  if (c.Base.DemandeReservation.Get(demande).NumeroCours == 0) return true;
  const IServiceCours& service = c.Acceder<IServiceCours>();
  const TCardinalDynArray cours = CoursDeLaDemande(c.Base, demande);
  return c.Reussit([&] {
    for (const Cardinal un : cours) {
      // Each course is unlocked on its own and a failure is passed over, so one that resists does
      // not keep the others locked. The deletion that follows decides the outcome for the whole
      // list.
      c.Reussit([&] { return service.DeverrouillerTableau({un}, kAnnulerSiErreur); });
    }
    return service.SupprimerTableau(cours, TypeDomaine::Complet(), true, {}, kAnnulerSiErreur);
  });
}

// It gets the rooms that its course holds, which goes to whoever answered, if he may change courses.
void Valider(TServiceCX& c, Cardinal numero, Cardinal connecte) {
  TBaseXiCX& base = c.Base;
  const TypeDemandeReservation& demande = base.DemandeReservation.Get(numero);
  VerifierDemande(base.Cours.Existe(demande.NumeroCours));
  std::optional<TypeProtectionAcces> protection;
  for (const Cardinal cours : FilsOuCoursSeul(base, demande.NumeroCours)) {
    // Only placed courses count, and their rooms are looked up within the request's weeks. Each
    // relation found becomes one erd_Affectes row with its own weeks.
    if (!base.Cours.EstPlace(cours)) continue;
    for (const Cardinal relation :
         base.RelationCours.ListeRelationsDuCours(cours, {TypeGenreRessource::Salle}, demande.DomaineDemande)) {
      const TypeRelationCours& salle = base.RelationCours.Get(relation);
      NoterRessource(base, numero, salle.NumeroRessource, salle.DomaineRelation, erd_Affectes);
      // Each room found overwrites the last value, so the protection kept is that of the last
      // placed course with a room. It stays empty when there is none, and the check after the loop
      // then refuses the validation.
      protection = base.Cours.Get(cours).Protection;
    }
  }
  VerifierDemande(protection.has_value());
  // A failure here is absorbed: the rooms stay granted even if the course cannot change owner.
  c.Reussit([&] { return c.Acceder<IServiceCours>().ModifierProtection(demande.NumeroCours, *protection, connecte); });
}

// The request kept it apart from those of its family that are alike. One that cannot be compacted stays as it is.
void CompacterCoursSansDemande(TServiceCX& c, Cardinal cours) {
  if (!c.Base.Cours.Existe(cours)) return;
  TCardinalDynArray compactes;
  c.Reussit([&] { return c.Acceder<IServiceCours>().CompacterTableau({cours}, compactes, kAnnulerSiErreur); });
}

// Answers whether a course that should have gone is still there.
bool ModifierEtatDemande(TServiceCX& c, Cardinal numero, TypeEtatDemandeReservation etat, Cardinal professeur,
                         bool annulerAvecLeCours) {
  using namespace TRequetesDemandeReservation;
  TBaseXiCX& base = c.Base;
  VerifierContexte(etat != tdrDemandeAttente);
  const TypeDemandeReservation& demande = base.DemandeReservation.Get(numero);
  // Asking again for the state already reached does nothing and reports no problem, before rights
  // or locked weeks are looked at.
  if (demande.EtatDemande == etat) return false;
  const Cardinal connecte = base.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
  VerifierDemande(AUneSemaineOuverte(base, demande.DomaineDemande) && demande.EtatDemande == tdrDemandeAttente);
  // Cancelling belongs to the one who asked, validating and refusing to the recipients.
  VerifierDemande(etat == tdrDemandeAnnulee
                      ? EstModifiablePar(base, c.Utilisateur, Role::Demandeur, {numero}, professeur, connecte)
                      : ConnecteEstDestinataire(c, numero));

  // The validation comes before the link is cleared below, since it reads the rooms through
  // NumeroCours.
  if (etat == tdrDemandeValidee) Valider(c, numero, connecte);
  // A refusal deletes the course, a validation keeps it, and a cancellation does one or the other
  // according to annulerAvecLeCours.
  const bool sansLeCours = etat == tdrDemandeRefusee || (etat == tdrDemandeAnnulee && annulerAvecLeCours);
  // Saved now because the request's NumeroCours is set to 0 before the compaction needs it.
  const Cardinal cours = demande.NumeroCours;
  const bool probleme = sansLeCours && !SupprimerCoursDeDemande(c, numero);
  base.DemandeReservation.Modifier(numero, [&](TypeDemandeReservation& r) {
    r.NumeroCours = 0;
    r.EtatDemande = etat;
    r.DateReponse = Maintenant();
    if (etat != tdrDemandeAnnulee) r.TraiteePar = connecte;
  });
  // A course that remains is now free of the request, so it may be compacted. The step is skipped
  // only when the course was to be deleted and was.
  if (!sansLeCours || probleme) CompacterCoursSansDemande(c, cours);
  return probleme;
}

// Its course stays.
void SupprimerDemande(TServiceCX& c, Cardinal demande, bool forcer) {
  TBaseXiCX& base = c.Base;
  const bool enAttente = base.DemandeReservation.Get(demande).EtatDemande == tdrDemandeAttente;
  // Read before the request is destroyed, as the compaction at the end needs it.
  const Cardinal cours = base.DemandeReservation.Get(demande).NumeroCours;
  if (!forcer && !c.Utilisateur.EstAdministrateurDuProfil()) Refuser<TResultatBaseDroitsInsuffisants>();
  // Two conditions apply without forcer: the user must administer the profile and the request must
  // no longer wait. With forcer, neither is asked.
  VerifierDemande(forcer || !enAttente);
  const auto vider = [&](auto& table) {
    DetruireArticles(table, table.NumerosArticlesDeDemandeReservationNumero(demande));
  };
  // The rows that point to the request go before the request itself, so that none is left with a
  // number that no longer exists.
  vider(base.DemandeReservationSousFamille);
  vider(base.DemandeReservationDestinataire);
  vider(base.DemandeReservationRessource);
  base.DemandeReservation.DetruireCS(demande);
  CompacterCoursSansDemande(c, cours);
}

// That of a user, while it waits with a simple course.
void LaDemandeEstModifiable(const TBaseXiCX& base, Cardinal numero) {
  const TypeDemandeReservation& demande = base.DemandeReservation.Get(numero);
  const TypeCours* cours = base.Cours.TryGet(demande.NumeroCours);
  VerifierDemande(cours && cours->ParenteCours == TypeParenteCours::CoursSimple &&
                  demande.EtatDemande == tdrDemandeAttente && demande.GenreDemandeur == ddrUtilisateur);
}

void DefinirCreationDesDemandes(IServiceDemandeReservation& s, TServiceCX& c) {
  // SansTransaction leaves the transactions to the body, which opens two. The request, its needs
  // and its recipients are recorded in the first; the course comes in the second, so a course that
  // cannot be created does not take the request with it. Such a request keeps NumeroCours at 0,
  // and CreerCoursTableau can try again.
  s.Creer.SansTransaction() = [&c](TypeDemandeurDemandeReservation genre, Cardinal demandeur, Cardinal duree,
                                   TypeDomaine semaines, Cardinal matiere, Cardinal site, Cardinal calendrier,
                                   TypeGenreCalendrier periode, Cardinal typologie, Cardinal effectif, Cardinal place,
                                   TypeEtatLorsDemande etatLorsDemande, const TCardinalDynArray& ressources,
                                   const TCardinalDynArray& aProblemes, const TCardinalDynArray& sousFamilles,
                                   const std::string& commentaire, Cardinal& coursCree, Cardinal& creee) {
    VerifierDemandeur(c, genre, demandeur, ressources);
    VerifierDemande(AUneSemaineOuverte(c.Base, semaines));
    VerifierCreneau(*c.Base.ParametresTemps, place, duree);
    c.Transaction([&] {
      const Cardinal demande = c.Base.DemandeReservation.Creer([&](TypeDemandeReservation& r) {
        r.GenreDemandeur = genre;
        r.NumeroDemandeur = demandeur;
        r.CommentaireDemandeur = commentaire;
        r.Place = place;
        r.DureeDemande = duree;
        r.DomaineDemande = semaines & TypeDomaine::Complet();
        r.NumeroCalendrier = calendrier;
        r.PeriodeCalendrier = periode;
        r.EtatLorsDemande = etatLorsDemande;
        r.NumeroMatiere = matiere;
        r.NumeroTypologie = typologie;
        r.NumeroSite = site;
        r.Effectif = effectif;
      });
      NoterBesoins(c.Base, demande, ressources, aProblemes, sousFamilles);
      AdresserAuxResponsablesDesSalles(c, demande);
      creee = demande;
    });
    c.Transaction([&] { coursCree = CreerCoursDeDemande(c, creee); });
  };
}

}  // namespace

void Definir(IServiceDemandeReservation& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  TXiDemandeReservation& demandes = base.DemandeReservation;
  DefinirCreationDesDemandes(s, c);
  DefinirDestinatairesDesDemandes(s, c);
  DefinirCoursDesDemandes(s, c);

  s.ModifierEtatDemandeTableau = [&c, &demandes](const TCardinalDynArray& numeros, TypeEtatDemandeReservation etat,
                                                 Cardinal professeur, bool avecLeCours, Integer& problemes,
                                                 TypeOptionOperationTableau option) {
    // Each course that should have gone and did not adds 1 to problemes. The total is not reset
    // here, so the caller sets its starting value.
    return c.Tableau(demandes, numeros, option,
                     [&](Cardinal n) { problemes += ModifierEtatDemande(c, n, etat, professeur, avecLeCours); });
  };
  s.SupprimerTableau = [&c, &demandes](const TCardinalDynArray& numeros, bool forcer,
                                       TypeOptionOperationTableau option) {
    return c.Tableau<TResultatBaseSuppressionTableauPartielle>(demandes, numeros, option,
                                                               [&](Cardinal n) { SupprimerDemande(c, n, forcer); });
  };

  s.ModifierPlace = [&base, &demandes](Cardinal demande, Cardinal place) {
    LaDemandeEstModifiable(base, demande);
    VerifierContexte(place < base.ParametresTemps->NONPLACE);
    Champ(demandes, &TypeDemandeReservation::Place)(demande, place);
  };
  s.ModifierDuree = [&base, &demandes](Cardinal demande, Cardinal duree) {
    VerifierContexte(duree <= base.ParametresTemps->PlacesParJour);
    LaDemandeEstModifiable(base, demande);
    Champ(demandes, &TypeDemandeReservation::DureeDemande)(demande, duree);
  };
  s.ModifierDomaine = [&base, &demandes](Cardinal demande, TypeDomaine semaines) {
    LaDemandeEstModifiable(base, demande);
    Champ(demandes, &TypeDemandeReservation::DomaineDemande)(demande, semaines);
    TXiDemandeReservationRessource& besoins = base.DemandeReservationRessource;
    // Each need carries its own copy of the weeks, made by NoterBesoins, so all of them must
    // follow the request or the two would disagree.
    for (const Cardinal besoin : besoins.NumerosArticlesDeDemandeReservationNumero(demande)) {
      Champ(besoins, &TypeDemandeReservationRessource::DomaineRessource)(besoin, semaines);
    }
  };
}
