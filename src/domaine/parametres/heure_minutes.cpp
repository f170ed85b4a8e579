/*
 * Converts hour labels to numbers and back, with the separator that SupConstH returns.
 * DecomposerHeure accepts loose text, while LireLibelleHeure first demands the shape that
 * EstLibelleHeureValide checks.
 */
#include "domaine/parametres/heure_minutes.h"

#include <fmt/format.h>

#include "application/langues/textes_communs.h"
#include "plateforme/textes.h"
#include "types/textes/chaine.h"

namespace {

int LireNombreHeure(std::string_view texte) {
  std::string nombre(texte);
  TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(nombre);
  return EnNombre<int>(nombre).value_or(0);
}

}  // namespace

TypeHeureMinutes DecomposerHeure(std::string_view texte) {
  const std::string separateur = SupConstH();
  const std::size_t position = texte.find(separateur);
  if (position == texte.npos) return {LireNombreHeure(texte), 0};
  return {LireNombreHeure(texte.substr(0, position)), LireNombreHeure(texte.substr(position + separateur.size()))};
}

std::string ComposerHeure(int heures, int minutes, char remplissage, bool modulo24) {
  // 7 hours and -15 minutes give 6h45; 9 hours and 75 minutes give 10h15.
  if (minutes < 0) {
    minutes += 60;
    --heures;
  } else if (minutes >= 60) {
    minutes -= 60;
    ++heures;
  }
  // Negative hours are folded even without modulo24, so -1 becomes 23. Hours from 24 on stay as
  // they are unless it is set.
  if (heures < 0 || modulo24) heures = (heures % 24 + 24) % 24;
  const std::string_view devant(&remplissage, heures >= 0 && heures < 10 ? 1 : 0);
  return fmt::format("{}{}{}{:02}", devant, heures, SupConstH(), minutes);
}

bool EstLibelleHeureValide(std::string_view texte) {
  const std::string separateur = SupConstH();
  const auto estUnChiffre = [&](std::size_t position) { return TMethodesChaine::EstUnChiffre(texte[position]); };
  // The length is tested first, which keeps the later index accesses inside the text. Only the
  // shape counts, not the range of the numbers.
  return texte.size() == 4 + separateur.size() && texte.substr(2, separateur.size()) == separateur &&
         (texte[0] == ' ' || estUnChiffre(0)) && estUnChiffre(1) && estUnChiffre(texte.size() - 2) &&
         estUnChiffre(texte.size() - 1);
}

std::optional<TypeHeureMinutes> LireLibelleHeure(std::string_view texte) {
  // The second try puts a blank in front, so that "8h30" is accepted like " 8h30".
  if (!EstLibelleHeureValide(texte) && !EstLibelleHeureValide(' ' + std::string(texte))) return std::nullopt;
  return DecomposerHeure(texte);
}
