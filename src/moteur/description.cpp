#include "moteur/description.h"

#include "plateforme/textes.h"

std::vector<const Champ*> Declaration::ChampsDeNom(std::string_view nom) const {
  const std::string cherche = MinusculesAscii(nom);
  std::vector<const Champ*> trouves;
  for (const Champ& champ : champs) {
    const std::string present = MinusculesAscii(champ.nom);
    const bool contenu =
        present.size() > cherche.size() && (present[cherche.size()] == '.' || present[cherche.size()] == '[');
    if (present.starts_with(cherche) && (present.size() == cherche.size() || contenu)) trouves.push_back(&champ);
  }
  return trouves;
}

const Champ* Declaration::ChampDeNom(std::string_view nom) const {
  const std::vector<const Champ*> trouves = ChampsDeNom(nom);
  return trouves.size() == 1 && trouves[0]->nom.size() == nom.size() ? trouves[0] : nullptr;
}

std::size_t Declaration::Inclure(const std::string& prefixe, std::size_t position, const Declaration& contenu,
                                 const std::function<bool(const void*)>& condition) {
  for (Champ champ : contenu.champs) {
    champ.nom = prefixe + champ.nom;
    champ.position += static_cast<Cardinal>(position);
    champ.condition = condition;
    champs.push_back(std::move(champ));
  }
  for (DeclarationReference reference : contenu.references) {
    reference.champ = prefixe + reference.champ;
    if (!reference.champGenre.empty()) reference.champGenre = prefixe + reference.champGenre;
    references.push_back(std::move(reference));
  }
  for (Element element : contenu.elements) {
    if (!element.champ.empty()) element.champ = prefixe + element.champ;
    elements.push_back(std::move(element));
  }
  return contenu.elements.size();
}

std::vector<Element> Declaration::ElementsSans(const std::vector<std::string>& absents) const {
  std::vector<Element> restants;
  for (const Element& element : elements) {
    const bool absent = std::find(absents.begin(), absents.end(), element.champ) != absents.end();
    restants.push_back(absent ? Element{element.champ, kAbsentZero} : element);
  }
  return restants;
}
