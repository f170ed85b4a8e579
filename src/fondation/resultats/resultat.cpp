/*
 * Builds trees of results, throws them inside exceptions, writes both out and reads them back, and
 * turns a tree into indented text. Failures are thrown through Declencher, which first tells the
 * SurDeclenchement of the thread. Children enter a tree through Add, which drops null, so the
 * recursive walks use them without a test. Those walks do not remember where they have been: a
 * result must not end up below itself.
 */
#include "fondation/resultats/resultat.h"

#include "fondation/resultats/declenchement.h"

thread_local std::function<void(const IResultat&)> SurDeclenchement;

// Depth first: children B and C, with D below B, give B, D, C.
IResultats TResultat::Descendants() const {
  IResultats tous;
  for (const IResultat& fils : FFils) {
    tous.push_back(fils);
    const IResultats suivants = fils->Descendants();
    tous.insert(tous.end(), suivants.begin(), suivants.end());
  }
  return tous;
}

void TResultat::Add(IResultat resultat) {
  if (resultat) FFils.push_back(std::move(resultat));
}

// shared_from_this needs a shared_ptr that already holds this result, so a constructor cannot call
// this.
void TResultat::AddTo(const IResultat& resultat) {
  if (resultat) resultat->Add(shared_from_this());
}

void TResultat::DeclencherException() {
  // Declencher does not return: the next line runs only when this is no cancellation.
  if (GetEstAnnulation()) Declencher<EResultatAnnulation>(shared_from_this());
  Declencher<EResultat>(shared_from_this());
}

void TResultat::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TObjetSerialisable::SerialiserTout(formatter, format);
  formatter.Write(static_cast<Integer>(FFils.size()));
  for (const IResultat& fils : FFils) formatter.SerialiserObjet(fils.get(), format);
}

void TResultat::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  TObjetSerialisable::DeserialiserTout(lecteur, format);
  for (std::size_t reste = lecteur.ReadNombre(); reste > 0; --reste) {
    // An object of another class casts to null, which Add drops, so fewer children may be kept
    // than were counted.
    Add(std::dynamic_pointer_cast<TResultat>(lecteur.DeserialiserObjet(format)));
  }
}

void TErreur::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TResultat::SerialiserTout(formatter, format);
  formatter.Write(FMessage);
}

void TErreur::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  TResultat::DeserialiserTout(lecteur, format);
  FMessage = lecteur.Read<std::string>();
}

void EExceptionSerialisable::SerialiserTout(IFormatter& formatter, FormatSerialisation) const {
  formatter.Write(what());
}

void EExceptionSerialisable::DeserialiserTout(Lecteur& lecteur, FormatSerialisation) {
  ChangerMessage(lecteur.Read<std::string>());
}

void EResultat::AjouterResultatParent(const IResultat& parent) {
  // The former result goes below the parent before FResultat is replaced, or the cause would be
  // lost. The parent must not be null.
  parent->Add(FResultat);
  FResultat = parent;
  ChangerMessage(parent->GetMessage());
}

void EResultat::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  EExceptionSerialisable::SerialiserTout(formatter, format);
  formatter.SerialiserObjet(FResultat.get(), format);
}

void EResultat::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  EExceptionSerialisable::DeserialiserTout(lecteur, format);
  FResultat = std::dynamic_pointer_cast<TResultat>(lecteur.DeserialiserObjet(format));
  // The message of the carried result wins over the one just read.
  if (FResultat) ChangerMessage(FResultat->GetMessage());
}

void DeclencherException(const IResultat& resultat) {
  resultat->DeclencherException();
  // Reached when the override returns, as that of TResultatParCode does when it is no error.
  Declencher<EResultat>(resultat);
}

void AjouterAErreur(IResultat& total, const IResultat& resultat, std::string_view message) {
  if (!resultat) return;
  // The message serves only when the total is created; later calls ignore theirs.
  if (!total) total = std::make_shared<TErreur>(std::string(message));
  total->Add(resultat);
}

namespace {

constexpr std::size_t kLignesDUnResultat = 200;

// A result that says nothing, or repeats the one above it, takes no line; an error without any text tells its class.
void AjouterLignes(const TResultat& resultat, std::string_view parent, std::size_t retrait, std::string& texte,
                   std::size_t& lignes) {
  std::string message = resultat.GetMessage();
  if (message.empty() && resultat.GetEstUneErreur() && resultat.Fils().empty()) message = resultat.NomClasse();
  const bool dit = !message.empty() && message != parent;
  // Lines past the limit are counted but not written, so that TexteComplet can tell how many are
  // left out.
  if (dit && ++lignes <= kLignesDUnResultat) texte.append(lignes > 1 ? "\n" : "").append(retrait, ' ').append(message);
  for (const IResultat& fils : resultat.Fils()) {
    // A result that took no line hands down the text and indentation it received, so its children
    // stand in its place.
    AjouterLignes(*fils, dit ? message : parent, dit ? retrait + 2 : retrait, texte, lignes);
  }
}

}  // namespace

std::string TexteComplet(const IResultat& resultat) {
  std::string texte;
  std::size_t lignes = 0;
  if (resultat) AjouterLignes(*resultat, {}, 0, texte, lignes);
  // 203 lines end with "(+ 3)".
  if (lignes > kLignesDUnResultat) texte += "\n(+ " + std::to_string(lignes - kLignesDUnResultat) + ")";
  return texte;
}

std::string TexteComplet(const std::exception& exception) {
  const auto* porteur = dynamic_cast<const EResultat*>(&exception);
  return porteur && porteur->GetResultat() ? TexteComplet(porteur->GetResultat()) : exception.what();
}
