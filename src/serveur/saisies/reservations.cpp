#include "domaine/cours/matiere.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/site.h"
#include "domaine/referentiel/sous_famille.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/calendrier.h"
#include "placement/diagnostic_reservation.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "regles/web/reglages_saisies.h"
#include "serveur/saisies/saisie.h"
#include "services/interfaces/planning/demande_reservation.h"

namespace {

constexpr Texte RS_DemandeDUnAutre{"Saisie_RS_DemandeDUnAutre", "Cette demande n'est pas la vôtre."};
constexpr Texte RS_DemandeDejaTraitee{"Saisie_RS_DemandeDejaTraitee", "Cette demande n'est plus en attente."};
constexpr Texte RS_CoursDeDemandeReste{"Saisie_RS_CoursDeDemandeReste",
                                       "Le cours de cette demande ne peut pas être supprimé."};
constexpr Texte RS_SalleNonReservable{"Saisie_RS_SalleNonReservable", "La salle %s ne peut pas être réservée."};
constexpr Texte RS_SemainesNonAutorisees{"Saisie_RS_SemainesNonAutorisees",
                                         "L'établissement n'autorise pas de demande sur un tel choix de semaines."};
constexpr Texte RS_CommentaireNonAutorise{"Saisie_RS_CommentaireNonAutorise",
                                          "L'établissement n'autorise pas de commentaire dans une demande."};
constexpr Texte RS_CreneauOccupe{"Saisie_RS_CreneauOccupe",
                                 "Ce créneau n'est pas, ou plus, libre pour cette demande : choisissez-en un autre."};

constexpr Texte RS_TropDeDemandes{"Saisie_RS_TropDeDemandes",
                                  "Votre liste de demandes est pleine : prévenez l'établissement."};

// Those that are over stay in his list, and everybody waits while the site writes it.
constexpr std::size_t kTailleMaxDemandes = 1'000'000;

std::size_t TailleDesDemandes(const TBaseXiCX& base, Cardinal professeur) {
  constexpr std::size_t kFrais = 300;
  std::size_t taille = 0;
  for (const Cardinal demande : base.DemandeReservation.FIndexParDemandeur.Egaux(ddrProfesseur, professeur)) {
    taille += kFrais + base.DemandeReservation.Get(demande).CommentaireDemandeur.size();
  }
  return taille;
}

bool EstAutorise(const Saisie& s, std::string_view reglage) {
  return ReglagesReservation(s.Reglages).GetBoolean(reglage);
}

void AnnulerDemande(const Saisie& s, Cardinal professeur, Saisie::Noeud noeud) {
  const Cardinal numero = Saisie::Article(s.Base.DemandeReservation, noeud);
  const TypeDemandeReservation& demande = s.Base.DemandeReservation.Get(numero);
  Exiger(demande.GenreDemandeur == ddrProfesseur && demande.NumeroDemandeur == professeur, RS_DemandeDUnAutre);
  Exiger(demande.EtatDemande == tdrDemandeAttente, RS_DemandeDejaTraitee);
  s.ExigerSemainesOuvertes(demande.DomaineDemande);
  Integer coursRestes = 0;
  Reussir(s.Service<IServiceDemandeReservation>().ModifierEtatDemandeTableau({numero}, tdrDemandeAnnulee, professeur,
                                                                             true, coursRestes, kAnnulerSiErreur));
  Exiger(coursRestes == 0, RS_CoursDeDemandeReste);
}

class NouvelleDemande {
 public:
  NouvelleDemande(const Saisie& saisie, Cardinal professeur, Saisie::Noeud noeud) : s(saisie), FNoeud(noeud) {
    FDemande.NumeroDemandeur = professeur;
    LireCreneau();
    LireSemaines();
    LireDescription();
    LireRessources();
    Diagnostiquer();
  }

  void Creer() const {
    const TypeDemandeReservation& d = FDemande;
    Cardinal cours = 0, creee = 0;
    Reussir(s.Service<IServiceDemandeReservation>().Creer(
        ddrProfesseur, d.NumeroDemandeur, d.DureeDemande, d.DomaineDemande, d.NumeroMatiere, d.NumeroSite,
        d.NumeroCalendrier, d.PeriodeCalendrier, d.NumeroTypologie, d.Effectif, d.Place, d.EtatLorsDemande, FRessources,
        FGenees, FSousFamilles, d.CommentaireDemandeur, cours, creee));
  }

 private:
  void LireCreneau() {
    const TypeParametresTemps& temps = *s.Base.ParametresTemps;
    FDemande.Place = Saisie::Nombre(FNoeud.child("Place"));
    FDemande.DureeDemande = Saisie::Nombre(FNoeud.child("Duree"));
    ExigerBienFormee(FDemande.Place < temps.PlacesParSemaine && FDemande.DureeDemande > 0 &&
                     FDemande.DureeDemande <= temps.PlacesParJour - FDemande.Place % temps.PlacesParJour);
  }

  void LireSemaines() {
    const TypeDomaine semaines = FDemande.DomaineDemande = Saisie::Semaines(FNoeud.child("Domaine"));
    ExigerBienFormee(!semaines.EstVide());
    s.ExigerSemainesOuvertes(semaines);
    FDemande.NumeroCalendrier = Saisie::ArticleOuAucun(s.Base.Calendrier, FNoeud.child("Periode"));
    if (FDemande.NumeroCalendrier == 0) {
      const bool seule = semaines.NombreSemaines() == 1 && EstAutorise(s, "AutoriserSaisieMonoSemaine");
      return Exiger(seule || EstAutorise(s, "AutoriserSaisieMultiSemaine"), RS_SemainesNonAutorisees);
    }
    Exiger(EstAutorise(s, "AutoriserSaisieSurPeriode"), RS_SemainesNonAutorisees);
    const auto& periodes = s.Base.Calendrier.Get(FDemande.NumeroCalendrier).Calendrier;
    const Cardinal periode = Saisie::Genre(FNoeud.child("Periode"));
    ExigerBienFormee(periode < periodes.size() && periodes[periode].Contient(semaines));
    FDemande.PeriodeCalendrier = static_cast<TypeGenreCalendrier>(periode);
  }

  void LireDescription() {
    FDemande.NumeroMatiere = Saisie::ArticleOuAucun(s.Base.Matiere, FNoeud.child("Matiere"));
    FDemande.NumeroTypologie = Saisie::ArticleOuAucun(s.Base.TypologieCours, FNoeud.child("Typologie"));
    FDemande.NumeroSite = Saisie::ArticleOuAucun(s.Base.Site, FNoeud.child("Site"));
    FDemande.Effectif = TXmlDonneesProduit::GetCardinal(FNoeud.child("Capacite")).value_or(0);
    ExigerBienFormee(std::in_range<Integer>(FDemande.Effectif));
    FDemande.CommentaireDemandeur = Saisie::Chaine(FNoeud.child("Commentaire"));
    Exiger(FDemande.CommentaireDemandeur.empty() || EstAutorise(s, "AutoriserCommentaire"), RS_CommentaireNonAutorise);
    for (const Saisie::Noeud sousFamille : FNoeud.children("SousFamille")) {
      FSousFamilles.push_back(Saisie::Article(s.Base.SousFamille, sousFamille));
    }
    FSousFamilles = TriesSansDoublon(FSousFamilles);
  }

  void LireRessources() {
    FRessources = {FDemande.NumeroDemandeur};
    for (const Saisie::Noeud promotion : FNoeud.children("Promotion")) Ajouter(promotion, kPublics);
    for (const Saisie::Noeud noeud : FNoeud.children("Salle")) {
      const TypeRessource& salle = s.Base.Ressource.Get(Ajouter(noeud, {TypeGenreRessource::Salle}));
      if (!salle.AccessibleALaReservation) RefuserSaisie(RS_SalleNonReservable(salle.Nom));
    }
  }

  Cardinal Ajouter(Saisie::Noeud noeud, const TypeListeGenreRessource& genres) {
    const Cardinal ressource = s.Ressource(noeud, genres);
    if (FigureDans(FRessources, ressource)) return ressource;
    FRessources.push_back(ressource);
    if (Saisie::Genre(noeud) != 0) FGenees.push_back(ressource);
    return ressource;
  }

  // What the browser saw may be minutes old.
  void Diagnostiquer() {
    const DiagnosticReservation diagnostic(s.Base, FDemande.NumeroMatiere, FDemande.DureeDemande,
                                           FDemande.DomaineDemande, FRessources);
    FGenees = Retenus(FRessources, [&](Cardinal ressource) {
      return FigureDans(FGenees, ressource) || !diagnostic.RaisonsDeRessource(FDemande.Place, ressource).EstVide();
    });
    const bool libre = Saisie::Genre(FNoeud) == 0 && FGenees.empty() && diagnostic.Raisons(FDemande.Place).EstVide();
    Exiger(libre || EstAutorise(s, "AutoriserSaisieInvalide"), RS_CreneauOccupe);
    FDemande.EtatLorsDemande = libre ? eld_Libre : eld_Problemes;
  }

  const Saisie& s;
  const Saisie::Noeud FNoeud;
  TypeDemandeReservation FDemande;
  TCardinalDynArray FRessources, FGenees, FSousFamilles;
};

}  // namespace

// Cancellations first: a request that moves must not stand in its own way.
void SaisirReservations(const Saisie& s) {
  const Cardinal professeur = s.Professeur();
  s.ExigerPeuDArticles(300);
  const std::size_t avant = TailleDesDemandes(s.Base, professeur);
  const auto demandes = s.Unique("ListeDemandes").children("Demande");
  for (const Saisie::Noeud demande : demandes) {
    ExigerBienFormee(Saisie::Etat(demande) != XmlEtat_Modification);
    if (Saisie::Etat(demande) == XmlEtat_Suppression) AnnulerDemande(s, professeur, demande);
  }
  for (const Saisie::Noeud demande : demandes) {
    if (Saisie::Etat(demande) == XmlEtat_Creation) NouvelleDemande(s, professeur, demande).Creer();
  }
  Exiger(TailleDesDemandes(s.Base, professeur) <= std::max(avant, kTailleMaxDemandes), RS_TropDeDemandes);
}
