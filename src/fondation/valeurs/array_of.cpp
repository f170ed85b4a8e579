#include "fondation/valeurs/array_of.h"

#include <fmt/format.h>

void TCustomArray::SetToujoursTrie(bool toujoursTrie) {
  if (toujoursTrie == FOrdre.ToujoursTrie) return;
  if (toujoursTrie) Trier();
  if (!toujoursTrie) FOrdre.DoublonsAutorises = true;
  FOrdre.ToujoursTrie = toujoursTrie;
}

void TCustomArray::SetDoublonsAutorises(bool autorises) {
  if (autorises == FOrdre.DoublonsAutorises) return;
  if (!autorises) SetToujoursTrie(true);
  FOrdre.DoublonsAutorises = autorises || IlYADesDoublons();
}

void TCustomArray::ChangerComparaison(Integer mode, const TObject& param) {
  if (mode == FOrdre.Mode && param == FOrdre.Param) return;
  if (FOrdre.ToujoursTrie) return Trier(mode, param);
  FOrdre.Mode = mode;
  FOrdre.Param = param;
  FOrdre.Trie = false;
}

void TCustomArray::Trier(Integer mode, const TObject& param) {
  if (EstTrieSelon(mode, param)) return;
  FOrdre.Mode = mode;
  FOrdre.Param = param;
  TrierElements();
  FOrdre.Trie = true;
  if (ContientDesEgaux(mode)) FOrdre.DoublonsAutorises = true;
}

bool TCustomArray::IlYADesDoublons(Integer mode, const TObject& param) const {
  if (EstTrieSelon(mode, param) && !FOrdre.DoublonsAutorises) return false;
  return ContientDesEgaux(mode);
}

void TCustomArray::Agrandir() {
  if (NombreElements() < FTaille) return;
  const std::int64_t taille = std::int64_t{NombreElements()} + std::max(FOrdre.IncrementTaille, 1);
  FTaille = static_cast<Integer>(std::min<std::int64_t>(taille, std::numeric_limits<Integer>::max()));
}

void TCustomArray::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TObjetSerialisable::SerialiserTout(formatter, format);
  formatter.Write(FTaille);
  formatter.Write(FOrdre.IncrementTaille);
  formatter.Write(LibererElements);
  formatter.Write(FOrdre.Trie);
  formatter.Write(FOrdre.Mode);
  formatter.SerialiserObjet(FOrdre.Param.get(), format);
  formatter.Write(FOrdre.ToujoursTrie);
  formatter.Write(FOrdre.DoublonsAutorises);
  formatter.Write(TraceActive);
  formatter.Write(NombreElements());
  SerialiserElements(formatter, format);
}

void TCustomArray::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  Vider();
  TObjetSerialisable::DeserialiserTout(lecteur, format);
  FTaille = lecteur.Read<Integer>();
  FOrdre.IncrementTaille = lecteur.Read<Integer>();
  LibererElements = lecteur.Read<bool>();
  FOrdre.Trie = lecteur.Read<bool>();
  FOrdre.Mode = lecteur.Read<Integer>();
  FOrdre.Param = lecteur.DeserialiserObjet(format);
  FOrdre.ToujoursTrie = lecteur.Read<bool>();
  FOrdre.DoublonsAutorises = lecteur.Read<bool>();
  TraceActive = lecteur.Read<bool>();
  constexpr std::size_t kPlusPetitElement = 4;
  DeserialiserElements(lecteur, format, lecteur.ReadNombre(kPlusPetitElement));
  FTaille = std::max(FTaille, NombreElements());
  // The sender may order texts in another way.
  FOrdre.Trie = FOrdre.Trie && EstEnOrdre();
  if (FOrdre.ToujoursTrie) Trier();
}

std::string TCustomArray::TraceDebug() const {
  if (!TraceActive) return {};
  std::string trace = TObjetSerialisable::TraceDebug();
  trace += fmt::format(
      "NombreElements = {}\r\nTaille = {}\r\nIncrementTaille = {}\r\nLibererElements = {:d}\r\nTrie = {:d}\r\n"
      "ModeComparaison = {}\r\nToujoursTrie = {:d}\r\nDoublonsAutorises = {:d}\r\nParamComparaison\r\n{}Elements\r\n",
      NombreElements(), FTaille, FOrdre.IncrementTaille, LibererElements, FOrdre.Trie, FOrdre.Mode, FOrdre.ToujoursTrie,
      FOrdre.DoublonsAutorises, TracerValeur(FOrdre.Param));
  for (Integer i = 0; i < NombreElements(); ++i) trace += fmt::format("{}\r\n{}", i, TracerElement(i));
  return trace;
}
