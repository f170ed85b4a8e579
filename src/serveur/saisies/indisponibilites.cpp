#include "domaine/parametres/temps.h"
#include "regles/occupation/demi_jours.h"
#include "regles/web/reglages_saisies.h"
#include "serveur/saisies/saisie.h"
#include "services/interfaces/ressources/ressource.h"
#include "types/temps/dates.h"

namespace {

constexpr Texte RS_SemaineFermeeAuxIndisponibilites{
    "Saisie_RS_SemaineFermeeAuxIndisponibilites",
    "Les indisponibilités de la semaine du %s ne peuvent pas, ou plus, être modifiées."};
constexpr Texte RS_DemiJourTravaille{"Saisie_RS_DemiJourTravaille",
                                     "Vous avez cours pendant cette demi-journée, la semaine du %s."};
constexpr Texte RS_IndisponibiliteRefusee{"Saisie_RS_IndisponibiliteRefusee",
                                          "Ces indisponibilités n'ont pas pu être modifiées."};

class SaisieIndisponibilites {
 public:
  explicit SaisieIndisponibilites(const Saisie& saisie)
      : s(saisie),
        FProfesseur(s.Professeur()),
        FDemiJours(s.Base, FProfesseur),
        FOuvertes(SemainesOuvertesAuxIndisponibilites(s.Base, s.Reglages, JourEntier(Maintenant()))) {}

  void Modifier(Cardinal jour, Saisie::Noeud noeud) const {
    const int colonne = Colonne(jour);
    const Cardinal demiJour = Saisie::Genre(noeud);
    ExigerBienFormee(demiJour <= DJ_ApresMidi && FDemiJours.Bords[demiJour] < FDemiJours.Bords[demiJour + 1]);
    const TypeDomaine aFermer = Semaines(noeud.child("Indisponibilite"));
    const TypeDomaine aOuvrir = Semaines(noeud.child("Disponibilite"));
    ExigerBienFormee((aFermer & aOuvrir).EstVide());
    const TypeDomaine travaillees = aFermer & FDemiJours.Jour(colonne)[demiJour].Travail;
    if (!travaillees.EstVide()) RefuserSaisie(RS_DemiJourTravaille(s.PremierJour(travaillees)));
    const IServiceRessource& service = s.Service<IServiceRessource>();
    Changer(service.AjouterUneDisponibilite, aFermer, static_cast<Cardinal>(colonne), demiJour);
    Changer(service.EnleverUneDisponibilite, aOuvrir, static_cast<Cardinal>(colonne), demiJour);
  }

 private:
  int Colonne(Cardinal jour) const {
    const TJoursOuvres& ouvres = s.Base.ParametresTemps->JoursOuvres;
    ExigerBienFormee(jour >= 1 && jour <= 7 && ouvres.EstUnJourOuvre(static_cast<TypeJourCX>(jour)));
    return ouvres.IJourCXEnIJourDansLaGrille(static_cast<TypeJourCX>(jour));
  }

  TypeDomaine Semaines(Saisie::Noeud variable) const {
    const TypeDomaine semaines = Saisie::Semaines(variable), fermees = semaines - FOuvertes;
    s.ExigerSemainesOuvertes(semaines);
    if (!fermees.EstVide()) RefuserSaisie(RS_SemaineFermeeAuxIndisponibilites(s.PremierJour(fermees)));
    return semaines;
  }

  template <typename Operation>
  void Changer(const Operation& operation, TypeDomaine semaines, Cardinal colonne, Cardinal demiJour) const {
    if (semaines.EstVide()) return;
    TypeResultatModificationDisponibilite resultat = RMI_Erreur;
    Reussir(operation(FProfesseur, GRDisponibilite, semaines, colonne, colonne, FDemiJours.Bords[demiJour],
                      FDemiJours.Bords[demiJour + 1] - 1, resultat));
    Exiger(resultat == RMI_OK, RS_IndisponibiliteRefusee);
  }

  const Saisie& s;
  const Cardinal FProfesseur;
  const DemiJoursProfesseur FDemiJours;
  const TypeDomaine FOuvertes;
};

}  // namespace

void SaisirIndisponibilites(const Saisie& s) {
  const SaisieIndisponibilites saisie(s);
  for (const Saisie::Noeud jour : s.Unique("ListeJour").children("Jour")) {
    for (const Saisie::Noeud demiJour : jour.children("DemiJour")) {
      if (Saisie::Etat(demiJour) == XmlEtat_Aucun) continue;
      ExigerBienFormee(Saisie::Etat(demiJour) == XmlEtat_Modification);
      saisie.Modifier(Saisie::Genre(jour), demiJour);
    }
  }
}
