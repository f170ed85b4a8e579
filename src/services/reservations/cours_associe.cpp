// The course that occupies the timetable while a request waits.

#include "domaine/cours/matiere.h"
#include "regles/cursus/matieres.h"
#include "regles/droits/protections.h"
#include "regles/numeros.h"
#include "regles/planning/demandes.h"
#include "regles/web/reglages_saisies.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/pedagogie/matiere.h"
#include "services/reservations/reservations.h"

namespace {

// The calls made with this option have their result dropped, so a failure passes unnoticed unless
// the caller looks elsewhere, as CopierSallesDansLeCours does with its list of changed courses.
constexpr auto kSansArret = TypeOptionOperationTableau::OOT_ContinuerSiErreurRetourSucces;

// Reads the needs in the two states that NoterBesoins writes at creation. The rooms that Valider
// records as erd_Affectes are not among them.
TCardinalDynArray RessourcesDemandees(const TBaseXiCX& base, Cardinal demande, const TypeListeGenreRessource& genres) {
  return TRequetesDemandeReservation::ListeRessource(base, demande, genres, {erd_InitialLibre, erd_InitialProblemes});
}

TCardinalDynArray RessourcesDuCoursAssocie(const TServiceCX& c, Cardinal demande) {
  using enum TypeGenreRessource;
  TCardinalDynArray ressources = RessourcesDemandees(c.Base, demande, {Professeur, Groupe, Classe, TD, Option});
  if (c.Base.DemandeReservation.Get(demande).GenreDemandeur == ddrProfesseur) return ressources;
  // Reached only when the requester is not a teacher. Rooms protected for the connected user are
  // dropped without an error: with rooms 4 and 7 requested and 7 protected, the course gets room 4
  // alone.
  Prolonger(ressources, Retenus(RessourcesDemandees(c.Base, demande, {Salle}), [&](Cardinal salle) {
              return !RessourceEstProtegeePourUtilisateurConnecte(c.Base, c.Utilisateur, salle);
            }));
  return ressources;
}

// The subject that stands for none, when the user may not create one.
Cardinal NumeroMatiereDeLibelleOuCreation(TServiceCX& c, const std::string& libelle) {
  Cardinal matiere = NumeroMatiereDeLibelle(c.Base, libelle, 0);
  const auto creer = [&] { return c.Acceder<IServiceMatiere>().Creer("", libelle, matiere); };
  // The lookup answers 0 when no subject bears the label, and only then is creation tried. The
  // lambda holds matiere by reference, so the same return gives either the number found or the one
  // just created.
  if (matiere != 0 || c.Reussit(creer)) return matiere;
  return c.Base.Matiere.FNumeroArticleVide;
}

Cardinal CreerCoursNu(TServiceCX& c, Cardinal numero, const TypeDemandeReservation& demande) {
  const Cardinal matiere = demande.NumeroMatiere != 0
                               ? demande.NumeroMatiere
                               : NumeroMatiereDeLibelleOuCreation(c, LibelleMatiereReservationSalles());
  const TCardinalDynArray ressources = RessourcesDuCoursAssocie(c, numero);
  const TypeDomaine semaines = demande.DomaineDemande;
  TypeOptionsOrdreCours options;
  // VerifierDemandeur lets a user ask without any resource, while a teacher must name at least
  // one, so only the user's course may be created empty.
  if (demande.GenreDemandeur == ddrUtilisateur) options.Ajouter(OOC_AutoriserCoursSansRessource);
  Cardinal cours = 0;
  // The weeks are repeated once per resource, to match the list entry by entry: three resources
  // give a vector of three equal domains.
  c.Acceder<IServiceCours>().Creer(matiere, demande.DureeDemande, ressources, std::vector(ressources.size(), semaines),
                                   false, semaines, semaines, static_cast<Integer>(semaines.NombreSemaines()), false,
                                   false, options, cours);
  return cours;
}

// The request holds even when one of these fails.
void CompleterCours(TServiceCX& c, Cardinal cours, const TypeDemandeReservation& demande) {
  const IServiceCours& service = c.Acceder<IServiceCours>();
  const TypeDomaine semaines = demande.DomaineDemande;
  // Protected without an owner, it could be neither placed nor deleted.
  if (const Cardinal proprietaire = c.Base.Cours.Get(cours).Proprietaire) {
    c.Reussit([&] { return service.ModifierProtection(cours, TypeProtectionAcces::AccesProtege, proprietaire); });
  }
  TCardinalDynArray modifies;
  if (demande.NumeroTypologie != 0) {
    std::ignore = service.ModifierTypologieTableau({cours}, demande.NumeroTypologie, semaines, modifies, kSansArret);
  }
  if (demande.Effectif != 0) std::ignore = service.ModifierEffectifTableau({cours}, demande.Effectif, kSansArret);
  if (demande.NumeroSite != 0) {
    std::ignore = service.ModifierSiteTableau({cours}, demande.NumeroSite, semaines, modifies, kSansArret);
  }
  if (demande.GenreDemandeur != ddrProfesseur) return;
  const bool surJourFerie = !THttpParametres::AutoriserJourFerieInvalide(c.Base);
  c.Reussit([&] {
    constexpr bool kForcerSurBleu = true, kForcerSurRouge = false;
    Cardinal place = 0;
    return service.ModifierPlaceSurDomaine(cours, place, demande.Place, TypeEtatCours::Impose, semaines, kForcerSurBleu,
                                           kForcerSurRouge, surJourFerie, {TypeEtatCours::Impose}, semaines);
  });
}

void CopierSallesDansLeCours(TServiceCX& c, Cardinal numero) {
  const TypeDemandeReservation demande = c.Base.DemandeReservation.Get(numero);
  // Only a waiting request that still has its course qualifies. ModifierEtatDemande sets
  // NumeroCours back to 0 when it records an answer.
  VerifierDemande(demande.EtatDemande == tdrDemandeAttente && demande.NumeroCours != 0);
  const TCardinalDynArray salles = RessourcesDemandees(c.Base, numero, {TypeGenreRessource::Salle});
  for (const Cardinal cours : FilsOuCoursSeul(c.Base, demande.NumeroCours)) {
    if (!c.Base.Cours.Existe(cours)) continue;  // merged with a brother meanwhile
    TCardinalDynArray modifies;
    std::ignore = c.Acceder<IServiceCours>().RemplacerRessourcesPourTableau({cours}, modifies, 0, salles,
                                                                            demande.DomaineDemande, false, kSansArret);
    // The result was dropped, so an empty list is the sign that nothing was replaced. The list is
    // new for each course; if it were shared, one success would hide a later failure.
    VerifierDemande(!modifies.empty());
  }
}

}  // namespace

// The steps depend on their order. The course is created and completed, its number is stored in
// the request, and MettreAjourLesProtectionsCours comes last because it finds the course through
// that number; called earlier, it would read 0 and return.
Cardinal CreerCoursDeDemande(TServiceCX& c, Cardinal numero) {
  const TypeDemandeReservation demande = c.Base.DemandeReservation.Get(numero);
  // A request that already has a course is refused, which keeps a repeated call from creating a
  // second one and losing the link to the first.
  VerifierDemande(demande.NumeroCours == 0 && demande.EtatDemande == tdrDemandeAttente);
  const Cardinal cours = CreerCoursNu(c, numero, demande);
  CompleterCours(c, cours, demande);
  Champ(c.Base.DemandeReservation, &TypeDemandeReservation::NumeroCours)(numero, cours);
  MettreAjourLesProtectionsCours(c, numero);
  return cours;
}

void DefinirCoursDesDemandes(IServiceDemandeReservation& s, TServiceCX& c) {
  TXiDemandeReservation& demandes = c.Base.DemandeReservation;

  // A number joins crees only after its course has been made, so a request that throws adds
  // nothing. The final sort gives ascending course numbers whatever the order of the requests.
  s.CreerCoursTableau = [&c, &demandes](const TCardinalDynArray& numeros, TCardinalDynArray& crees,
                                        TypeOptionOperationTableau option) {
    const IResultat resultat = c.Tableau<TResultatBaseCreationTableauPartielle>(
        demandes, numeros, option, [&](Cardinal demande) { crees.push_back(CreerCoursDeDemande(c, demande)); });
    std::ranges::sort(crees);
    return resultat;
  };
  s.CopierSallesDemandeReservationDansCoursAssocie = [&c, &demandes](const TCardinalDynArray& numeros,
                                                                     TypeOptionOperationTableau option) {
    return c.Tableau<TResultatBaseSuppressionTableauPartielle>(
        demandes, numeros, option, [&](Cardinal demande) { CopierSallesDansLeCours(c, demande); });
  };
  s.SupprimerLienDuCours = [&c, &demandes](Cardinal cours) {
    VerifierContexte(c.Base.Cours.Existe(cours));
    // The index answers 0 when no request holds this course, and nothing is then changed.
    // Otherwise only the link goes: the request keeps its state and its needs.
    if (const Cardinal demande = demandes.FIndexParCours.Trouver(cours)) {
      Champ(demandes, &TypeDemandeReservation::NumeroCours)(demande, 0);
    }
  };
}
