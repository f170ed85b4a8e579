#include "services/interfaces/planning/site.h"

#include "domaine/referentiel/site.h"
#include "domaine/referentiel/trajet_site.h"
#include "services/service_cx.h"

namespace {

void CreerTrajetSite(TBaseXiCX& base, Cardinal depart, Cardinal arrivee) {
  base.TrajetSite.Creer([&](TypeTrajetSite& trajet) { trajet.NumeroSiteA = depart, trajet.NumeroSiteB = arrivee; });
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
    cree = base.Site.Creer([&](TypeSite& site) { site.Nom = nom, site.Couleur = couleur; });
    for (const Cardinal autre : base.Site.NumerosArticles()) {
      if (autre == cree) continue;
      CreerTrajetSite(base, autre, cree);
      CreerTrajetSite(base, cree, autre);
    }
  };
  s.ModifierNom = Champ(base.Site, &TypeSite::Nom, VerifierModifiable);
  s.ModifierCouleur = Champ(base.Site, &TypeSite::Couleur);
  s.ModifierDureeTrajet = Champ(base.TrajetSite, &TypeTrajetSite::DureeTrajet);

  TParametresSite& reglages = base.ParametresSite;
  s.ModifierActivation = Reglage(reglages, &TypeParametresSite::Activation);
  s.ModifierActivationPause = ReglageDePause(reglages, &TypeParametresSite::TypePause::Activation);
  s.ModifierPositionPause = ReglageDePause(reglages, &TypeParametresSite::TypePause::Position);
  s.ModifierMaxChangementsProf = Reglage(reglages, &TypeParametresSite::MaxChangementProf);
  s.ModifierMaxChangementsEleves = Reglage(reglages, &TypeParametresSite::MaxChangementEleves);
}
