/*
 * Finds fields by name and puts stored layouts together from a table's declaration. Inclure copies
 * the fields, references and layout items of a nested record under a prefix, and ChampsDeNom later
 * gathers them again by the outer name. ElementsSans derives another layout from the current one,
 * and reads elements and anciennes as they stand at the call, so what it depends on must be
 * declared first.
 */
#include "moteur/tables/description.h"

#include <algorithm>
#include <stdexcept>

#include "plateforme/textes.h"

// The pointers lead into champs, so adding a field afterwards may invalidate them.
std::vector<const TInfoChamp*> DeclarationTable::ChampsDeNom(std::string_view nom) const {
  const std::string cherche = MinusculesAscii(nom);
  std::vector<const TInfoChamp*> trouves;
  for (const TInfoChamp& champ : champs) {
    const std::string present = MinusculesAscii(champ.nom);
    // "Date" finds "Date", "Date.Jour" and "Date[0]" but not "DateFin". The size test comes first
    // to keep the index in range.
    const bool contenu =
        present.size() > cherche.size() && (present[cherche.size()] == '.' || present[cherche.size()] == '[');
    if (present.starts_with(cherche) && (present.size() == cherche.size() || contenu)) trouves.push_back(&champ);
  }
  return trouves;
}

const TInfoChamp* DeclarationTable::ChampDeNom(std::string_view nom) const {
  const std::vector<const TInfoChamp*> trouves = ChampsDeNom(nom);
  // One hit is not enough: an array of one element answers "Nom" with "Nom[0]", and the lengths
  // tell them apart.
  return trouves.size() == 1 && trouves[0]->nom.size() == nom.size() ? trouves[0] : nullptr;
}

std::size_t DeclarationTable::Inclure(const std::string& prefixe, std::size_t position, const DeclarationTable& contenu,
                                      const std::function<bool(const void*)>& condition) {
  for (TInfoChamp champ : contenu.champs) {
    champ.nom = prefixe + champ.nom;
    champ.position += static_cast<Cardinal>(position);
    champ.condition = condition;
    champs.push_back(std::move(champ));
  }
  for (DeclarationReference reference : contenu.references) {
    reference.champ = prefixe + reference.champ;
    // Empty means no kind field. With a prefix it would become a name that TReferencement looks up
    // and refuses.
    if (!reference.champGenre.empty()) reference.champGenre = prefixe + reference.champGenre;
    references.push_back(std::move(reference));
  }
  for (ElementStocke element : contenu.elements) {
    if (!element.champ.empty()) element.champ = prefixe + element.champ;
    elements.push_back(std::move(element));
  }
  return contenu.elements.size();
}

std::vector<ElementStocke> DeclarationTable::ElementsSans(const std::vector<std::string>& absents) const {
  const auto stocke = [](const std::vector<ElementStocke>& disposition, const std::string& champ) {
    return std::ranges::any_of(disposition,
                               [&](const auto& e) { return e.champ == champ && e.forme.genre != FormeStockee::Zero; });
  };
  for (const std::string& absent : absents) {
    if (!stocke(elements, absent)) throw std::invalid_argument(classe + " : champ inexistant " + absent);
    // A layout already in anciennes may not store a field that the one derived here lacks.
    for (const DeclarationAncienne& encoreAvant : anciennes) {
      if (stocke(encoreAvant.elements, absent))
        throw std::invalid_argument(classe + " : " + absent + " manque aussi aux versions d'avant");
    }
  }
  std::vector<ElementStocke> restants;
  for (const ElementStocke& element : elements) {
    const bool absent = std::find(absents.begin(), absents.end(), element.champ) != absents.end();
    // The item stays in the list, so that the field is set to 0 instead of keeping what a new
    // article holds.
    restants.push_back(absent ? ElementStocke{element.champ, kAbsentZero} : element);
  }
  return restants;
}
