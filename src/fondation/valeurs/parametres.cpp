#include "fondation/valeurs/parametres.h"

#include <fmt/format.h>

namespace {

std::map<std::string, TClass>& ParametresDesTypes() {
  static std::map<std::string, TClass> classes;
  return classes;
}

}  // namespace

EInvalidCast::EInvalidCast(std::string_view attendue, std::string_view trouvee)
    : std::runtime_error(fmt::format("Transtypage incorrect : {} attendu, {} trouvé", attendue, trouvee)) {}

void TCustomParametre::Serialiser(IFormatter& formatter, FormatSerialisation format) const {
  if (format == FormatSerialisation::Elements) return SerialiserValeur(formatter, format);
  SerialiserTout(formatter, format);
}

void TCustomParametre::Deserialiser(Lecteur& lecteur, FormatSerialisation format) {
  if (format == FormatSerialisation::Elements) return DeserialiserValeur(lecteur, format);
  DeserialiserTout(lecteur, format);
}

void TCustomParametre::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TObjetSerialisable::SerialiserTout(formatter, format);
  formatter.Write(Nom);
  formatter.Write(LibererValeur);
  formatter.Write(IndiceParcours);
  SerialiserValeur(formatter, format);
}

void TCustomParametre::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  TObjetSerialisable::DeserialiserTout(lecteur, format);
  Nom = lecteur.Read<std::string>();
  LibererValeur = lecteur.Read<bool>();
  IndiceParcours = lecteur.Read<Integer>();
  DeserialiserValeur(lecteur, format);
}

void TDictionnaireParametres::Ajouter(std::shared_ptr<TCustomParametre> parametre) {
  FParametres.insert_or_assign(parametre->Nom, std::move(parametre));
}

const TCustomParametre* TDictionnaireParametres::GetParametre(std::string_view nom) const {
  const auto trouve = FParametres.find(nom);
  return trouve == FParametres.end() ? nullptr : trouve->second.get();
}

const TCustomParametre& TDictionnaireParametres::Exiger(std::string_view nom) const {
  if (const TCustomParametre* parametre = GetParametre(nom)) return *parametre;
  throw EExceptionLectureFichier(std::make_shared<TErreur>("Nom de paramètres inconnu"));
}

void AssocierParametre(std::string_view nomDuType, TClass classe) {
  ParametresDesTypes().try_emplace(MajusculesAscii(nomDuType), classe);
}

std::shared_ptr<TCustomParametre> CreerParametre(std::string_view nomDuType, std::string_view nom) {
  const auto trouve = ParametresDesTypes().find(MajusculesAscii(nomDuType));
  if (trouve == ParametresDesTypes().end()) throw EMetaInfoManquante(nomDuType);
  auto parametre = std::dynamic_pointer_cast<TCustomParametre>(trouve->second->CreerInstance());
  parametre->Nom = nom;
  return parametre;
}
