#include "services/interfaces/parametres/entete.h"

#include "services/service_cx.h"

namespace {

// Counted from 1.
template <typename V, std::size_t N>
auto ReglageDeLigne(TParametresEtablissementEntete& entete, std::array<V, N> TypeInfosLogo::*lignes) {
  return [&entete, lignes](Cardinal rang, const V& valeur) {
    VerifierContexte(rang >= 1 && rang <= N);
    entete.Modifier([&](TypeInfosLogo& infos) { (infos.*lignes)[rang - 1] = valeur; });
  };
}

}  // namespace

void Definir(IServiceParametresEtablissementEntete& s, TServiceCX& c) {
  using R = TypeInfosLogo;
  TParametresEtablissementEntete& entete = c.Base.ParametresEtablissementEntete;

  s.ModifierAffichageDuLogo = Reglage(entete, &R::AfficherLeLogo);
  s.ModifierTailleVerticale = Reglage(entete, &R::TailleB);
  s.ModifierTailleHorizontale = Reglage(entete, &R::TailleR);
  s.ModifierAfficherLeTexte = Reglage(entete, &R::AfficherLeTexte);
  s.ModifierProportions = Reglage(entete, &R::Proportions);
  s.ModifierAffichageADroite = Reglage(entete, &R::AffichageADroite);
  s.ModifierAffichageCadre = Reglage(entete, &R::AffichageCadre);
  s.ModifierAlignementTexte = Reglage(entete, &R::AlignementTexte);
  s.ModifierTexte = ReglageDeLigne(entete, &R::Texte);
  s.ModifierAutorisationTexte = ReglageDeLigne(entete, &R::AutorisationTexte);
  s.ModifierPolice = ReglageDeLigne(entete, &R::Police);
  s.ModifierHeight = ReglageDeLigne(entete, &R::Height);
  s.ModifierStyle = ReglageDeLigne(entete, &R::Style);
  s.ModifierCouleur = ReglageDeLigne(entete, &R::Couleur);
  s.ModifierBitmapLogo = [&entete](const std::shared_ptr<TFluxSerialisable>& image) {
    VerifierContexte(image && (image->Contenu.empty() || image->Contenu.starts_with("BM")));
    entete.SetBitmapLogo(image->Contenu);
  };
  s.ModifierInfosLogo = [&entete](const TypeInfosLogo& infos) { entete.SetInfosLogo(infos); };
}
