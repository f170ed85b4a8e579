/*
 * Turns typed values into little-endian bytes and back. The sized formatter puts a length before
 * each value and block, which the reader checks or uses to skip; both sides must therefore agree
 * on sizes as well as on the order of types. Objects go through the same calls, their class name
 * first, so that the reader can create the instance before filling it.
 */
#include "fondation/serialisation/formatter.h"

#include <bit>
#include <limits>

#include "fondation/serialisation/objet_serialisable.h"
#include "plateforme/textes.h"

static_assert(std::endian::native == std::endian::little, "stored values are little-endian");
// EcrireReel and Read copy the first 10 bytes of a long double, which hold the whole value in this
// format alone.
static_assert(std::numeric_limits<long double>::digits == 64, "long double stands for the 80-bit format");

namespace {

constexpr std::string_view kNil = "NIL";
constexpr int kProfondeurMaximale = 64;

// One level deeper until its end, also after an exception: the reader may go on.
struct Descente {
  explicit Descente(int& profondeur) : FProfondeur(++profondeur) {}
  ~Descente() { --FProfondeur; }
  int& FProfondeur;
};

}  // namespace

void IFormatter::Write(TClass classe) { EcrireTexte(classe ? std::string_view(classe->Nom) : kNil); }

void IFormatter::SerialiserObjet(const TObjetSerialisable* objet, FormatSerialisation format) {
  if (!objet) return EcrireTexte(kNil);
  EcrireTexte(MajusculesAscii(objet->NomClasse()));
  objet->Serialiser(*this, format);
}

void TBinaryFormatter::EcrireGuid(const TGuid& valeur) {
  // WriteOctets is virtual: the sized formatter thus adds the length 16 without overriding this
  // method.
  WriteOctets({reinterpret_cast<const char*>(valeur.octets.data()), valeur.octets.size()});
}

void TBinaryFormatterWithSize::WriteOctets(std::string_view octets) { WriteFlux(octets); }

void TBinaryFormatterWithSize::EcrireEntier(std::int64_t valeur, std::size_t octets, bool signe) {
  // Ajouter appends raw bytes; going through Write would put a size before the size. A 4-byte
  // integer takes 8 bytes in all.
  Ajouter(EnTaille(octets));
  TBinaryFormatter::EcrireEntier(valeur, octets, signe);
}

void TBinaryFormatterWithSize::EcrireReel(long double valeur, std::size_t octets) {
  Ajouter(EnTaille(octets));
  TBinaryFormatter::EcrireReel(valeur, octets);
}

void TBinaryFormatterWithSize::WriteStartingBlock(std::string_view) {
  Ajouter(Integer{0});
  // An offset and not a pointer, since FContenu may move as it grows.
  FDebuts.push_back(FContenu.size());
}

void TBinaryFormatterWithSize::WriteEndingBlock() {
  if (FDebuts.empty()) throw EWriteError();
  const std::size_t debut = FDebuts.back();
  FDebuts.pop_back();
  const Integer taille = EnTaille(FContenu.size() - debut);
  // Fills in the zero left by WriteStartingBlock. For a block opened at offset 0, debut is 4; one
  // 4-byte integer brings the content to 12 bytes, so 8 is written at offset 0.
  std::memcpy(FContenu.data() + debut - sizeof(taille), &taille, sizeof(taille));
}

void Lecteur::VerifierTaille(std::size_t nombre) {
  Integer taille;
  std::memcpy(&taille, Avancer(sizeof(taille)).data(), sizeof(taille));
  if (taille < 0 || static_cast<std::size_t>(taille) != nombre) throw EReadError();
}

std::string_view Lecteur::ReadFlux() {
  Integer taille;
  std::memcpy(&taille, Avancer(sizeof(taille)).data(), sizeof(taille));
  if (taille < 0) throw EReadError();
  return Avancer(static_cast<std::size_t>(taille));
}

// Files and peers may hold any bytes: what is no character gets a mark here, and nobody else has to ask.
std::string Lecteur::LireTexte() {
  const std::string_view octets = ReadFlux();
  if (FEncodage == Encodage::Cp1252) return DepuisCp1252(octets);
  return EstUtf8(octets) ? std::string(octets) : DepuisUtf16(EnUtf16(octets));
}

std::size_t Lecteur::ReadNombre(std::size_t octetsParElement) {
  const Integer nombre = Read<Integer>();
  // Dividing what is left, rather than multiplying the count, cannot overflow.
  if (nombre < 0 || static_cast<std::size_t>(nombre) > Reste() / octetsParElement) throw EReadError();
  return static_cast<std::size_t>(nombre);
}

void Lecteur::ReadStartingBlock() {
  if (!FAvecTailles) return;
  const std::string_view bloc = ReadFlux();
  FFins.push_back(FFin);
  // ReadFlux has already moved past the block and proved that it fits, so step back to its start.
  // Until ReadEndingBlock, FFin keeps readings inside it.
  FPosition = bloc.data();
  FFin = bloc.data() + bloc.size();
}

void Lecteur::ReadEndingBlock() {
  if (!FAvecTailles) return;
  if (FFins.empty()) throw EReadError();
  FPosition = FFin;
  FFin = FFins.back();
  FFins.pop_back();
}

TClass Lecteur::LireClasse() {
  const std::string nom = LireTexte();
  return nom == kNil ? nullptr : &TSingletonMetaInfo::Trouver(nom);
}

std::shared_ptr<TObjetSerialisable> Lecteur::DeserialiserObjet(FormatSerialisation format) {
  const TClass classe = LireClasse();
  if (!classe) return nullptr;
  // Depth counts the objects being read around this one: 64 nested objects pass, the 65th throws
  // before it is created.
  if (FProfondeur == kProfondeurMaximale) throw EReadError();
  const std::shared_ptr<TObjetSerialisable> objet = classe->CreerInstance();
  const Descente descente(FProfondeur);
  if (format != FormatSerialisation::TraceInfoInvocation) objet->Deserialiser(*this, format);  // a trace is never read
  return objet;
}
