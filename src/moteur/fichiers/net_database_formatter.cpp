/*
 * Splits a one-file base into a skeleton of settings, items and commands, and builds such a file
 * in memory. Reading takes header, PARAM and the announced DATA blocks with one Lecteur, then
 * follows the commands until the end or the first incomplete one; FFin keeps that place, where
 * later commands can be added. Contents are views into the image, which must outlive the skeleton.
 * Writing appends block after block and fills in each length once its content is there.
 */
#include "moteur/fichiers/net_database_formatter.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

namespace {

constexpr std::string_view kParam = "PARAM";
constexpr std::string_view kData = "DATA";
// The length is given because the text holds zeros, at the first of which a plain literal would
// end: 4 bytes for the number 3, then 3 letters.
constexpr std::string_view kAnnonceCommande("\3\0\0\0CMD", 7);

TypeEnteteNetFichier LireEnteteNetFichier(Lecteur& lecteur) {
  TypeEnteteNetFichier entete;
  entete.Signature = lecteur.Read<std::uint16_t>();
  entete.VersionFichier = lecteur.Read<std::uint8_t>();
  entete.SousVersionFichier = lecteur.Read<std::uint8_t>();
  entete.VersionBase = lecteur.Read<TypeVersion>();
  return entete;
}

// Throws EReadError when something else follows.
TElementSquelette LireBloc(std::string_view balise, Lecteur& lecteur) {
  if (lecteur.ReadFlux() != balise) throw EReadError();
  if (balise != kData) return {GES_ParametresBase, "", lecteur.ReadFlux()};
  std::string nom = lecteur.Read<std::string>();
  lecteur.ReadFlux();  // the class that wrote the item
  return {GES_NetDonnee, std::move(nom), lecteur.ReadFlux()};
}

bool EstUneCommande(const TNetFormatter& format, std::string_view contenu) {
  try {
    // Tries the bytes as a command without applying it. The reading must end exactly at their end,
    // as bytes left over also show that this is no whole command.
    Lecteur lecteur(contenu, Lecteur::Tailles::Sans, format.GetEncodage());
    TCommandeModification::LireDepuisFichierCommandes(lecteur, format.GetFormatCommandes());
    return lecteur.Fini();
  } catch (const EReadError&) {
    return false;
  }
}

// The content of the command that begins here; null data when it was cut short while it was written: the file then ends
// before it. Anything but the beginning of a command throws EReadError.
std::string_view ContenuDeCommande(const TNetFormatter& format, std::string_view reste) {
  constexpr std::string_view enAttente("\0\0\0\0CMD", 7);  // begins a transaction that was never completed
  constexpr std::size_t kDebut = kAnnonceCommande.size() + sizeof(Integer);
  // A power cut may leave the room of a command and only some of its bytes, or none: zeros stand for the others.
  const std::size_t ecrits = reste.find_last_not_of('\0') + 1;
  const std::string_view debut = reste.substr(0, std::min(ecrits, kAnnonceCommande.size()));
  // Zeros alone give `ecrits` 0 and an empty `debut`, with which any text starts: reserved room
  // counts as cut short, like a pending transaction.
  if (enAttente.starts_with(debut)) return {};
  // Up to 11 written bytes reach no further than the length. With 300 as length (2C 01 00 00) and
  // zeros behind, `ecrits` is 9: the content never arrived.
  if (ecrits <= kDebut && kAnnonceCommande.starts_with(debut)) return {};
  // Other bytes are damage, not an interrupted writing, so the reading fails instead of ending
  // here.
  if (!reste.starts_with(kAnnonceCommande)) throw EReadError();
  const auto longueur = Lecteur(reste.substr(kAnnonceCommande.size())).Read<Integer>();
  if (longueur < 0) throw EReadError();
  const std::size_t fin = kDebut + static_cast<std::size_t>(longueur);
  if (fin > reste.size()) return {};
  const std::string_view contenu = reste.substr(kDebut, fin - kDebut);
  // Content that ends in zeros is ambiguous: with length 20, `fin` is 31, and `ecrits` may be 29.
  // The last two bytes may belong to the command or be missing, so only decoding it decides.
  return fin <= ecrits || EstUneCommande(format, contenu) ? contenu : std::string_view();
}

// Answers where the last whole command ends.
std::size_t TrouverCommandes(const TNetFormatter& format, std::string_view image, std::size_t position,
                             std::vector<TElementSquelette>& elements) {
  while (position < image.size()) {
    const std::string_view contenu = ContenuDeCommande(format, image.substr(position));
    // Tests the pointer, not the size: a command may have an empty content that is not null.
    if (!contenu.data()) break;
    elements.push_back({GES_Commandes, "", contenu});
    // The content lies inside `image`, so the distance of its end from the start is where the next
    // command begins.
    position = static_cast<std::size_t>(contenu.data() + contenu.size() - image.data());
  }
  return position;
}

}  // namespace

bool TNetDatabaseFormatter::EstConcerneEnLecture(std::string_view debut, std::string_view) const {
  return debut.size() >= 2 && Lecteur(debut).Read<std::uint16_t>() == FSignature;
}

int TNetDatabaseFormatter::InfosVersionFichier(std::string_view debut, TypeVersion& version) const {
  try {
    Lecteur lecteur(debut);
    version = LireEnteteNetFichier(lecteur).VersionBase;
    return 1;
  } catch (const EReadError&) {
    return -1;
  }
}

TSqueletteNetFichier TNetDatabaseFormatter::ConstruireSquelette(std::string_view image,
                                                                const std::string& nomFichier) const {
  TSqueletteNetFichier squelette;
  Lecteur lecteur(image, Lecteur::Tailles::Sans, GetEncodage());
  // The message changes as the reading advances, so that the single catch below names the part
  // that failed.
  std::string message = fmt::format("LireEnteteFichier {} : Erreur chargement", nomFichier);
  try {
    squelette.FEnteteNetFichier = LireEnteteNetFichier(lecteur);
    const auto nombreNetDonnees = lecteur.Read<Integer>();
    std::vector<TElementSquelette>& elements = squelette.FElementsSquelette;
    elements.push_back(LireBloc(kParam, lecteur));
    message = "Nombre de tables lues inférieur au nombre de tables écrites";
    // Checked only after PARAM, so that a negative number is reported with the message about
    // tables.
    if (nombreNetDonnees < 0) throw EReadError();
    for (Integer i = 0; i < nombreNetDonnees; ++i) elements.push_back(LireBloc(kData, lecteur));
    message = fmt::format("LireCommande {} : Erreur chargement", nomFichier);
    squelette.FFin = TrouverCommandes(*this, image, lecteur.Position(), elements);
    // Zeros behind the last whole command are unused room; only other bytes mean that a command
    // was lost.
    squelette.FCommandesPerdues = image.find_first_not_of('\0', squelette.FFin) != image.npos;
    return squelette;
  } catch (const EReadError&) {
    Lever<EExceptionLectureStream>(message);
  }
}

void TImageNetFichier::EcrireEntete(const TypeEnteteNetFichier& entete, std::size_t nombreNetDonnees) {
  FFormatter.Write(entete.Signature);
  FFormatter.Write(entete.VersionFichier);
  FFormatter.Write(entete.SousVersionFichier);
  FFormatter.Write(entete.VersionBase);
  FFormatter.Write(static_cast<Integer>(nombreNetDonnees));
}

void TImageNetFichier::EcrireBloc(std::initializer_list<std::string_view> annonces,
                                  const std::function<void(IFormatter&)>& ecrire) {
  for (const std::string_view annonce : annonces) FFormatter.Write(annonce);
  // Holds the place of the length, which is unknown until `ecrire` has run. `debut` is an offset,
  // since the buffer may move while it grows.
  FFormatter.Write(Integer{0});
  const std::size_t debut = FFormatter.Contenu().size();
  ecrire(FFormatter);
  FFormatter.FixerLongueurDepuis(debut);
}

void TImageNetFichier::Formatter::FixerLongueurDepuis(std::size_t debut) {
  const std::size_t longueur = FContenu.size() - debut;
  // Compared before the cast, as a larger size would not fit the Integer of the file.
  if (longueur > static_cast<std::size_t>(std::numeric_limits<Integer>::max())) {
    Lever<EExceptionEcritureFichier>("Bloc trop long pour un fichier de base");
  }
  const auto octets = static_cast<Integer>(longueur);
  // The length goes into the four bytes before the content: with `debut` 50 and a final size of
  // 350, 300 is written at 46 to 49.
  std::memcpy(&FContenu[debut - sizeof(octets)], &octets, sizeof(octets));
}
