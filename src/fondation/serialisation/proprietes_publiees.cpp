#include "fondation/serialisation/proprietes_publiees.h"

void TSerializable::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TObjetSerialisable::SerialiserTout(formatter, format);
  for (const TCustomParametre* parametre : FParametres) parametre->Serialiser(formatter, format);
}

void TSerializable::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  TObjetSerialisable::DeserialiserTout(lecteur, format);
  for (TCustomParametre* parametre : FParametres) parametre->Deserialiser(lecteur, format);
}

std::string TSerializable::TraceDebug() const {
  if (!TraceActive) return {};
  std::string trace = TObjetSerialisable::TraceDebug();
  for (const TCustomParametre* parametre : FParametres) trace += IndenterTrace(parametre->TraceDebug());
  return trace;
}
