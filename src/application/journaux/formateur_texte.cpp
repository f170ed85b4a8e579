#include "application/journaux/formateur_texte.h"

#include <fmt/format.h>

#include "fondation/valeurs/guid.h"
#include "plateforme/textes.h"
#include "types/temps/dates.h"

void TCustomFormateurTexte::WriteFlux(std::string_view octets) {
  EcrireEntier(static_cast<std::int64_t>(octets.size()), 4, true);
  WriteOctets(octets);
}

void TCustomFormateurTexte::EcrireEntier(std::int64_t valeur, std::size_t, bool signe) {
  EcrireTexte(signe ? std::to_string(valeur) : std::to_string(static_cast<std::uint64_t>(valeur)));
}

void TCustomFormateurTexte::EcrireCaractere(char16_t valeur) { EcrireTexte(DepuisUtf16({&valeur, 1})); }

void TCustomFormateurTexte::EcrireReel(long double valeur, std::size_t) { EcrireTexte(fmt::format("{:.15g}", valeur)); }

void TCustomFormateurTexte::EcrireDate(TDateTime valeur) { EcrireTexte(FormaterDate("yyyy-mm-dd'T'hh:nn:ss", valeur)); }

void TCustomFormateurTexte::EcrireGuid(const TGuid& valeur) { EcrireTexte(GuidEnChaine(valeur)); }

void TCustomFormateurTexte::EcrireTexte(std::string_view valeur) {
  if (valeur.empty()) return;
  if (FSortie.empty()) FSortie = FEntete;
  FSortie += valeur;
}

void TFormateurTexte::EcrireTexte(std::string_view valeur) {
  TCustomFormateurTexte::EcrireTexte(fmt::format("{}{}\r\n", FIndentationCourante, valeur));
}

void TFormateurTexte::WriteStartingBlock(std::string_view nom) {
  EcrireTexte(nom);
  FIndentationCourante += FIndentation;
}

void TFormateurTexte::WriteEndingBlock() {
  FIndentationCourante.resize(FIndentationCourante.size() - std::min(FIndentationCourante.size(), FIndentation.size()));
}
