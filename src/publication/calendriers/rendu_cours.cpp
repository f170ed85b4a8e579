/*
 * Moves the display settings of courses between TRenduCoursCX and a property store. VisiterProps
 * pairs the property names with the fields, and both directions walk that one list, writing
 * through a const object and reading through a mutable one. The type of a field picks its form in
 * the store: flags go as booleans, sets of elements as byte sets. The order of contents takes its
 * own path, through numbered entries.
 */
#include "publication/calendriers/rendu_cours.h"

#include "fondation/options/proprietes.h"

namespace {

// Names each setting once, for those who read and those who write.
template <typename Rendu, typename Visiteur>
void VisiterProps(Rendu& rendu, Visiteur visiter) {
  // One call makes two properties: "Salle" gives "Salle.Actif" and "Salle.Rendu". The names are
  // the keys of stored settings, so a changed one no longer finds the old value.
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

std::string CheminOrdre(const std::string& nom, std::size_t position) {
  return nom + ".Elt_" + std::to_string(position);
}

}  // namespace

void TOrdresNodeTreeControlCX::EcrireProps(TProprietes& proprietes, const std::string& nom) const {
  for (std::size_t i = 0; i < Items().size(); ++i) proprietes.Affecter(CheminOrdre(nom, i), Items()[i]);
}

void TOrdresNodeTreeControlCX::LireProps(const TProprietes& proprietes, const std::string& nom) {
  const TypeValeurProp* ordre = proprietes.Trouver(nom);
  // The count is compared before anything is read: the default order has 16 places, so a stored
  // one of 14 is ignored.
  if (!ordre || TProprietes::Valeur<SousProprietes>(*ordre)->NbProprietes() != Items().size()) return;
  // Filled apart and assigned at the end, so that a gap at Elt_7 does not leave seven new places
  // mixed with old ones.
  TOrdresNodeTreeControlCX lu(Items().size());
  for (std::size_t i = 0; i < Items().size(); ++i) {
    const TypeValeurProp* element = proprietes.Trouver(CheminOrdre(nom, i));
    if (!element) return;
    lu.SetOrdre(i, TProprietes::Valeur<Integer>(*element));
  }
  *this = lu;
}

void TRenduCoursCX::EcrireProps(TProprietes& proprietes) const {
  VisiterProps(*this, [&]<typename V>(const std::string& nom, const V& valeur) {
    if constexpr (std::same_as<V, bool>) {
      proprietes.Affecter(nom, valeur);
    } else {
      TypeByteSet elements;
      // Elements are stored by their number: moving an enumerator changes what settings already
      // stored mean.
      for (const auto element : valeur) elements.Ajouter(static_cast<std::uint8_t>(element));
      proprietes.Affecter(nom, elements);
    }
  });
  FOrdreContenu.EcrireProps(proprietes, "OrdreContenu");
}

void TRenduCoursCX::LireProps(const TProprietes& proprietes) {
  VisiterProps(*this, [&]<typename V>(const std::string& nom, V& valeur) {
    const TypeValeurProp* lue = proprietes.Trouver(nom);
    if (!lue) return;
    if constexpr (std::same_as<V, bool>) {
      valeur = TProprietes::Valeur<bool>(*lue);
    } else {
      // One byte comes back, hence the limit of 7 in Mettre.
      valeur = V(static_cast<std::uint8_t>(TProprietes::Valeur<TypeByteSet>(*lue).EnOctets().front()));
    }
  });
  FOrdreContenu.LireProps(proprietes, "OrdreContenu");
}
