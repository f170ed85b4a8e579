#include "regles/cours/participants.h"
#include "regles/droits/protections.h"
#include "regles/ressources/controles.h"
#include "regles/ressources/ressources.h"
#include "services/cours/cours.h"
#include "services/interfaces/ressources/publics.h"
#include "services/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

void VerifierComposanteEtGroupe(const TXiRessource& ressources, Cardinal composante, Cardinal groupe) {
  VerifierGenre(ressources, composante, kClassesEtParties);
  VerifierGenre(ressources, groupe, {Groupe});
}

// changer(cours, estProtege). Fathers follow their sons, and one change may merge a later course away.
template <typename Changer>
void ChangerLesCoursDuGroupe(TServiceCX& c, Cardinal groupe, Changer changer) {
  const TXiCours& table = c.Base.Cours;
  const TCardinalDynArray duGroupe = ListeCoursDeRessourceSurDomaine(c.Base, groupe, TypeDomaine::Complet(), false);
  for (const Cardinal ident : table.NumerosEnIdent(duGroupe)) {
    const Cardinal cours = table.IdentEnNumero(ident);
    if (cours == 0 || table.EstPere(cours)) continue;
    changer(cours, CoursEstProtegePourUtilisateurConnecte(c.Base, c.Utilisateur, cours));
  }
}

// A course that the user may not change keeps its public: it loses the group, which no longer stands for that.
void AjouterComposanteAuGroupe(TServiceCX& c, Cardinal composante, Cardinal groupe) {
  VerifierComposanteEtGroupe(c.Base.Ressource, composante, groupe);
  if (ControlerAjoutComposanteGroupe(c.Base, composante, groupe) != TypeControleComposante::Possible) {
    Refuser<TResultatBaseCreationImpossible>(&c.Base.Ressource);
  }
  Cardinal relation = 0;
  c.Acceder<IServiceRessource>().CreerRelationRessources(groupe, composante, relation, false);
  ChangerLesCoursDuGroupe(c, groupe, [&](Cardinal cours, bool estProtege) {
    if (!estProtege) {
      const TypeDomaine avecLeGroupe = DomaineDesRelations(c.Base, groupe, cours);
      c.Acceder<IServiceCours>().AjouterRessourceNumero(cours, composante, avecLeGroupe, true);
    } else if (!ReparerGroupesDuCours(c, cours)) {
      Refuser<TResultatBaseCreationImpossible>(&c.Base.Ressource);
    }
  });
}

// Here, too, a course that the user may not change loses the group. So does a mobile one, whose weeks cannot be told
// apart, where the component also attends without the group.
void SoustraireComposanteDuGroupe(TServiceCX& c, Cardinal composante, Cardinal groupe) {
  if (!GroupeModifiableSiUneComposante(c.Base, groupe)) Refuser<TResultatBaseSuppressionImpossible>(&c.Base.Ressource);
  VerifierComposanteEtGroupe(c.Base.Ressource, composante, groupe);
  c.Acceder<IServiceRessource>().SupprimerRelationsEntreLesRessources(groupe, composante);
  ChangerLesCoursDuGroupe(c, groupe, [&](Cardinal cours, bool estProtege) {
    const TypeDomaine avecLeGroupe = DomaineDesRelations(c.Base, groupe, cours);
    const bool resteSansLui = !(DomaineDesRelations(c.Base, composante, cours) - avecLeGroupe).EstVide();
    if (estProtege || (resteSansLui && c.Base.Cours.Get(cours).CoursMobile)) {
      ReparerGroupesDuCours(c, cours);
    } else {
      c.Acceder<IServiceCours>().SoustraireRessourceNumero(cours, composante, avecLeGroupe, avecLeGroupe, 0, false);
    }
  });
}

}  // namespace

void Definir(IServiceGroupe& s, TServiceCX& c) {
  Definir(static_cast<IServiceRessource&>(s), c);

  s.Creer = [&c](const std::string& code, const std::string& nom, Cardinal, Cardinal& cree) {
    cree = CreerRessource(c, {Groupe, code, nom});
  };
  s.AjouterComposante = std::bind_front(AjouterComposanteAuGroupe, std::ref(c));
  s.SoustraireComposante = std::bind_front(SoustraireComposanteDuGroupe, std::ref(c));
  s.MettreAJourEffectifCalculeTousLesGroupes = [&c](TypeOptionOperationTableau option) {
    return c.Tableau(c.Base.Ressource, ListeRessourcesDuGenreParCode(c.Base, Groupe), option,
                     [&](Cardinal groupe) { MettreAJourEffectifCalculeGroupe(c.Base, groupe); });
  };
}
