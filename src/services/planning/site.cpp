#include "services/interfaces/planning/site.h"

#include "domaine/referentiel/site.h"
#include "domaine/referentiel/trajet_site.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "services/articles.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/ressources/salle.h"
#include "services/planning/journee.h"

namespace {

void CreerTrajetSite(TBaseXiCX& base, Cardinal depart, Cardinal arrivee) {
  base.TrajetSite.Creer([&](TypeTrajetSite& trajet) {
    trajet.NumeroSiteA = depart;
    trajet.NumeroSiteB = arrivee;
  });
}

// Its courses are left without a site, its rooms go to the main one.
void SupprimerSite(TServiceCX& c, Cardinal site) {
  TBaseXiCX& base = c.Base;
  VerifierSupprimable(base.Site, site);
  // Through a father, his sons on other sites would lose theirs too.
  const TCardinalDynArray cours =
      Retenus(base.Cours.NumerosArticlesDeSiteNumero(site), [&](Cardinal n) { return !base.Cours.EstPere(n); });
  TCardinalDynArray modifies;
  c.Acceder<IServiceCours>().ModifierSiteTableau(cours, 0, TypeDomaine::Complet(), modifies, kAnnulerSiErreur);
  for (const Cardinal pere : base.Cours.NumerosArticlesDeSiteNumero(site)) {
    base.Cours.Modifier(pere, [](TypeCours& r) { r.NumeroSite = 0; });
  }
  c.Acceder<IServiceSalle>().ModifierSiteDuTableau(base.Ressource.NumerosArticlesDeSiteNumero(site),
                                                   base.Site.FNumeroSitePrincipal, kAnnulerSiErreur);
  DetruireArticles(base.TrajetSite, base.TrajetSite.NumerosArticlesDeSiteNumero(site));
  base.Site.DetruireCS(site);
}

// Pauses count from 1; another number changes nothing.
template <typename V>
auto ReglageDePause(TParametresSite& reglages, V TypeParametresSite::TypePause::*champ) {
  return [&reglages, champ](Cardinal pause, V valeur) {
    if (pause < 1 || pause > reglages->Pauses.size()) return;
    reglages.Modifier([&](TypeParametresSite& v) { v.Pauses[pause - 1].*champ = valeur; });
  };
}

}  // namespace

void Definir(IServiceSite& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.Creer = [&base](const std::string& nom, TColor couleur, Cardinal& cree) {
    cree = base.Site.Creer([&](TypeSite& site) {
      site.Nom = nom;
      site.Couleur = couleur;
    });
    for (const Cardinal autre : base.Site.NumerosArticles()) {
      if (autre == cree) continue;
      CreerTrajetSite(base, autre, cree);
      CreerTrajetSite(base, cree, autre);
    }
  };
  s.ModifierNom = Champ(base.Site, &TypeSite::Nom, VerifierModifiable);
  s.ModifierCouleur = Champ(base.Site, &TypeSite::Couleur);
  s.ModifierDureeTrajet = Champ(base.TrajetSite, &TypeTrajetSite::DureeTrajet);
  s.Supprimer = [&c](Cardinal site) { SupprimerSite(c, site); };

  TParametresSite& reglages = base.ParametresSite;
  s.ModifierActivation = Reglage(reglages, &TypeParametresSite::Activation);
  s.ModifierActivationPause = ReglageDePause(reglages, &TypeParametresSite::TypePause::Activation);
  s.ModifierPositionPause = [&base, &reglages](Cardinal pause, Cardinal place) {
    VerifierDansLaJournee(base, place);
    ReglageDePause(reglages, &TypeParametresSite::TypePause::Position)(pause, place);
  };
  s.ModifierMaxChangementsProf = Reglage(reglages, &TypeParametresSite::MaxChangementProf);
  s.ModifierMaxChangementsEleves = Reglage(reglages, &TypeParametresSite::MaxChangementEleves);
}
