/*
 * Gives byte streams, singly or by name in a dictionary, their stored form, and holds helpers for
 * raw values and text files in memory. Writing and reading mirror each other field by field, so an
 * order changed on one side must change on the other.
 */
#include "fondation/serialisation/flux.h"

#include "fondation/serialisation/octets_partages.h"

void TFluxSerialisable::SerialiserTout(IFormatter& formatter, FormatSerialisation) const {
  formatter.WriteFlux(Contenu);
  formatter.Write(Position);
}

void TFluxSerialisable::DeserialiserTout(Lecteur& lecteur, FormatSerialisation) {
  Contenu = lecteur.ReadFlux();
  Position = lecteur.Read<std::int64_t>();
  // Standing right behind the last byte is allowed: with 5 bytes, 5 passes and 6 throws.
  if (Position < 0 || static_cast<std::size_t>(Position) > Contenu.size()) throw EReadError();
}

void TDictionnaireFlux::Ajouter(std::string_view nom, std::shared_ptr<TFluxSerialisable> flux) {
  FFlux.insert_or_assign(std::string(nom), std::move(flux));
}

void TDictionnaireFlux::Ajouter(std::string_view nom, const TFluxSerialisable& flux) {
  auto copie = std::make_shared<TFluxSerialisable>(flux.Contenu);
  // The copy stands at its end, wherever the source stood: 5 bytes give Position 5.
  copie->Position = std::ssize(copie->Contenu);
  Ajouter(nom, std::move(copie));
}

void TDictionnaireFlux::Supprimer(std::string_view nom) {
  if (const auto trouve = FFlux.find(nom); trouve != FFlux.end()) FFlux.erase(trouve);
}

std::shared_ptr<TFluxSerialisable> TDictionnaireFlux::Get(std::string_view nom) const {
  const auto trouve = FFlux.find(nom);
  return trouve == FFlux.end() ? nullptr : trouve->second;
}

std::size_t TDictionnaireFlux::GetTaille() const {
  std::size_t taille = 0;
  for (const auto& [nom, flux] : FFlux) taille += flux->Contenu.size();
  return taille;
}

void TDictionnaireFlux::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TObjetSerialisable::SerialiserTout(formatter, format);
  formatter.Write(static_cast<Integer>(FFlux.size()));
  auto* const partage = dynamic_cast<FormatterPartage*>(&formatter);
  for (const auto& [nom, flux] : FFlux) {
    formatter.Write(nom);
    // Position is not written here, so a stream read back from a dictionary starts at 0.
    partage ? partage->Partager({flux, &flux->Contenu}) : formatter.WriteFlux(flux->Contenu);
  }
}

void TDictionnaireFlux::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  FFlux.clear();
  TObjetSerialisable::DeserialiserTout(lecteur, format);
  // An entry takes at least two 4-byte lengths, its name's and its content's. With 20 bytes left,
  // a count of 3 throws before anything is built, as 20 / 8 is 2.
  for (std::size_t reste = lecteur.ReadNombre(2 * sizeof(Integer)); reste > 0; --reste) {
    const std::string nom = lecteur.Read<std::string>();
    Ajouter(nom, std::make_shared<TFluxSerialisable>(Octets(lecteur.ReadFlux())));
  }
}

std::string_view TQoStream::Lire(Lecteur& lecteur) {
  try {
    return lecteur.ReadFlux();
  } catch (const EReadError&) {
    // An empty view has the size of no T, so LireDansStream answers false and keeps the caller's
    // value.
    return {};
  }
}

std::size_t TFluxMemoireTexte::LireContenu(std::string& texte, TypeEncodage parDefaut) const {
  TypeEncodage encodage = parDefaut;
  const std::size_t signature = DetecterEncodage(Contenu, encodage, parDefaut);
  texte = DecoderTexte(std::string_view(Contenu).substr(signature), encodage);
  return Contenu.size();
}

std::size_t TFluxMemoireTexte::EcrireContenu(std::string_view texte, TypeEncodage encodage) {
  Contenu.clear();
  // An empty text leaves no signature either, so the size returned is 0.
  if (!texte.empty()) Contenu.append(SignatureEncodage(encodage)).append(EncoderTexte(texte, encodage));
  return Contenu.size();
}
