#include "publication/calendriers/rendu_cours.h"

#include "fondation/options/proprietes.h"

namespace {

// Names each setting once, for those who read and those who write.
template <typename Rendu, typename Visiteur>
void VisiterProps(Rendu& rendu, Visiteur visiter) {
  const auto elements = [&](const std::string& nom, auto& infos, auto& elementsRendus) {
    visiter(nom + ".Actif", infos.Actif);
    visiter(nom + ".Rendu", elementsRendus);
  };
  elements("Matiere", rendu.FMatiere, rendu.FRenduMatiere);
  elements("Enseignant", rendu.FEnseignant, rendu.FRenduProf);
  elements("Regroupement", rendu.FRegroupement, rendu.FRenduGroupe);
  elements("Salle", rendu.FSalle, rendu.FRenduSalle);
  elements("Diplome", rendu.FDiplome, rendu.FRenduDiplome);
  elements("Option", rendu.FOption, rendu.FRenduOption);
  elements("TD", rendu.FTD, rendu.FRenduTD);
  visiter("Site", rendu.FSite.Actif);
  visiter("DateSeance", rendu.FDateSeance.Actif);
  visiter("NumeroSeance", rendu.FNumeroSeance.Actif);
  visiter("Typologie", rendu.FTypologie.Actif);
  visiter("Ponderation", rendu.FPonderation.Actif);
  visiter("Memo", rendu.FMemo.Actif);
  visiter("Effectif", rendu.FEffectif.Actif);
  visiter("Duree", rendu.FDuree.Actif);
  visiter("DureePonderee", rendu.FDureePonderee.Actif);
}

std::string CheminOrdre(std::size_t position) { return "OrdreContenu.Elt_" + std::to_string(position); }

}  // namespace

void TRenduCoursCX::EcrireProps(TProprietes& proprietes) const {
  VisiterProps(*this, [&]<typename V>(const std::string& nom, const V& valeur) {
    if constexpr (std::same_as<V, bool>) {
      proprietes.Affecter(nom, valeur);
    } else {
      TypeByteSet elements;
      for (const auto element : valeur) elements.Ajouter(static_cast<std::uint8_t>(element));
      proprietes.Affecter(nom, elements);
    }
  });
  for (std::size_t i = 0; i < FOrdreContenu.size(); ++i) proprietes.Affecter(CheminOrdre(i), FOrdreContenu[i]);
}

void TRenduCoursCX::LireProps(const TProprietes& proprietes) {
  VisiterProps(*this, [&]<typename V>(const std::string& nom, V& valeur) {
    const TypeValeurProp* lue = proprietes.Trouver(nom);
    if (!lue) return;
    if constexpr (std::same_as<V, bool>) {
      valeur = TProprietes::Valeur<bool>(*lue);
    } else {
      valeur = V(static_cast<std::uint8_t>(TProprietes::Valeur<TypeByteSet>(*lue).EnOctets().front()));
    }
  });
  const TypeValeurProp* ordre = proprietes.Trouver("OrdreContenu");
  if (!ordre || TProprietes::Valeur<SousProprietes>(*ordre)->NbProprietes() != FOrdreContenu.size()) return;
  std::array<Integer, 16> lu{};
  for (std::size_t i = 0; i < lu.size(); ++i) {
    const TypeValeurProp* element = proprietes.Trouver(CheminOrdre(i));
    if (!element) return;
    lu[i] = TProprietes::Valeur<Integer>(*element);
  }
  FOrdreContenu = lu;
}
