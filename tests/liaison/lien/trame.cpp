/*
 * Checks the format of the link against bytes written in the source, so that a change fails here
 * even if this program's own writer and reader still agree with each other. Frames are composed
 * with ComposerEnveloppe and AppliquerModeFlux, given to a LecteurTrames with Ajouter and taken
 * out with LireTrame, which answers Incomplete until a whole frame is there. The other tests cover
 * the keys and the challenge of the identification, the bytes of an end point and the conversion
 * of older server descriptions.
 */
#include "liaison/lien/trame.h"

#include <gtest/gtest.h>

#include <set>

#include "liaison/lien/identification.h"
#include "liaison/lien/ordres_lien.h"
#include "liaison/lien/point_serialise.h"
#include "plateforme/aleatoire.h"
#include "types/cryptage/cryptage.h"

using namespace std::string_literals;

namespace {

Octets Hexa(std::string_view texte) { return HexaEnOctetsVerifie(texte, texte.size() / 2); }

// Written with zlib and OpenSSL: order 0x50001 with the byte 1, for connection 7. The counter carries over two bytes.
const Octets kClaire = Hexa("010116000000789C63646064606560676060606204128C0000C20013");
// The body has 0x48 = 72 bytes: two fields of 16, the sizes 72 and 28 at places 38 and 42, then 32
// bytes of cipher text. 28 is the whole of kClaire, its header included, and 32 is the next
// multiple of 16.
const Octets kChiffree = Hexa(
    "0102480000000000000000000000000000000000FFFF38F019514106665FC76C16F80E844263480000001C000000118B7EDCFA8565AE962930"
    "1819D309502C548FEB6F1786A2FDD97C5DAD371EBA");

// Overwrites without moving what follows, so the length stays the same while the new bytes fit;
// those that run past the end lengthen the copy.
Octets Avec(Octets octets, std::size_t place, std::string_view autres) {
  return octets.replace(place, autres.size(), autres);
}

// "L" for each frame read, "x" for each rejection.
std::string LireTout(LecteurTrames& lecteur, const TClassCryptageClientServeur* crypteur) {
  std::string bilan;
  Trame trame;
  for (LecteurTrames::Lecture lecture;
       (lecture = lecteur.LireTrame(trame, crypteur)) != LecteurTrames::Lecture::Incomplete;) {
    bilan += lecture == LecteurTrames::Lecture::Lue ? 'L' : 'x';
  }
  return bilan;
}

TEST(Trames, ThoseOfAnotherProgramAreReadByteByByte) {
  const TClassCryptageClientServeur crypteur("clé");
  for (const Octets& octets : {kClaire, kChiffree}) {
    LecteurTrames lecteur;
    Trame trame;
    for (const char& octet : octets) {
      // Checked before each byte goes in, so a frame must stay incomplete until its very last
      // byte.
      ASSERT_EQ(lecteur.LireTrame(trame, &crypteur), LecteurTrames::Lecture::Incomplete);
      lecteur.Ajouter({&octet, 1});
    }
    ASSERT_EQ(lecteur.LireTrame(trame, &crypteur), LecteurTrames::Lecture::Lue);
    EXPECT_EQ(trame.OrdreID, CM_DEMANDER_STREAM.OrdreID);
    EXPECT_EQ(OctetsDe(trame.Echange), "\7\0\0\0\2"s);
    EXPECT_EQ(trame.Charge, "\1");
    EXPECT_EQ(trame.Chiffree, octets == kChiffree);
  }
}

TEST(Trames, EverySizeComesBack) {
  const TClassCryptageClientServeur crypteur("clé");
  // A payload comes after 15 bytes of inner header, so 65'520 makes 65,535 bytes, the most that
  // one stored deflate block can hold, and 65'521 goes one past it. 15 and 16 lie on either side
  // of a cipher block.
  for (const std::size_t taille : {0, 15, 16, 65'520, 65'521, 300'000}) {
    for (const EffortZlib effort : {EffortZlib::Aucun, EffortZlib::Rapide}) {
      Octets charge, octets;
      while (charge.size() < taille) charge += static_cast<char>(charge.size() % 251);
      AppliquerModeFlux(ComposerEnveloppe(9, {}, "", charge, effort), &crypteur, octets);
      LecteurTrames lecteur;
      Trame trame;
      lecteur.Ajouter(octets);
      ASSERT_EQ(lecteur.LireTrame(trame, &crypteur), LecteurTrames::Lecture::Lue) << taille;
      EXPECT_TRUE(trame.Charge == charge && lecteur.EstVide()) << taille;
    }
  }
}

// The large frame can be detached only when it is first in the buffer and complete: the first
// attempt finds kClaire ahead of it, the second lacks its last byte. Once detached it has a reader
// of its own, and the first reader goes on with the kClaire behind it.
TEST(Trames, ALargeOneIsDetachedOnceItIsWhole) {
  const Octets charge = OctetsAleatoires(3 << 20);
  const Octets grande = ComposerEnveloppe(9, {}, "", charge, EffortZlib::Aucun);
  LecteurTrames lecteur;
  lecteur.Ajouter(kClaire + grande.substr(0, grande.size() - 1));
  EXPECT_FALSE(lecteur.DetacherGrande());
  Trame trame;
  ASSERT_EQ(lecteur.LireTrame(trame, nullptr), LecteurTrames::Lecture::Lue);
  EXPECT_FALSE(lecteur.DetacherGrande());
  lecteur.Ajouter(grande.back() + kClaire);
  const auto detachee = lecteur.DetacherGrande();
  ASSERT_TRUE(detachee);
  EXPECT_EQ(LireTout(lecteur, nullptr), "L");
  ASSERT_EQ(detachee->LireTrame(trame, nullptr), LecteurTrames::Lecture::Lue);
  EXPECT_TRUE(trame.Charge == charge && detachee->EstVide());
}

// A good kClaire follows each case, so the expected text shows how much was lost: "x" means that
// it went with the bad frame, "xL" that only the bad frame was dropped. Either way the reader must
// still work afterwards, which the second round checks with an enciphered frame and no cipher
// object.
TEST(Trames, ABadOneTakesTheBufferOrOnlyItself) {
  const TClassCryptageClientServeur crypteur("clé");
  const auto autour = [](std::string_view trame) {
    Octets corps;
    AjouterFluxZlib(corps, trame, EffortZlib::Aucun);
    return "\1\1"s.append(OctetsDe(static_cast<Cardinal>(corps.size()))) + corps;
  };
  Octets tropLongueDedans;
  // 0x17 announces 23 bytes where zlib wrote 22. The frame is enciphered after the change, so the
  // envelope around it is sound and only the inner length is wrong.
  AppliquerModeFlux(Avec(kClaire, 2, "\x17"), &crypteur, tropLongueDedans);
  const std::tuple<const char*, Octets, const char*> cas[] = {
      {"mode 0", Avec(kClaire, 1, "\0"s), "LL"},
      {"format", Avec(kClaire, 0, "\2"), "x"},
      {"mode", Avec(kClaire, 1, "\3"), "x"},
      {"negative length", Avec(kClaire, 2, "\xFF\xFF\xFF\xFF"), "x"},
      {"checksum of zlib", Avec(kClaire, kClaire.size() - 1, "?"), "x"},
      {"inflates beyond the limit", ComposerEnveloppe(9, {}, "", Octets(5001, '\0'), EffortZlib::Rapide), "x"},
      {"inflates to the limit", ComposerEnveloppe(9, {}, "", Octets(5000, '\0'), EffortZlib::Rapide), "LL"},
      {"no header inside", autour("\1"), "xL"},
      {"payload longer than the frame", autour("\1\0\1\0\0\0\0\0\0\0\2\2\0\0\0a"s), "xL"},
      {"cipher text", Avec(kChiffree, 50, "?"), "xL"},
      {"size of the cipher envelope", Avec(kChiffree, 38, "\x58"), "xL"},
      {"size of the plain text", Avec(kChiffree, 42, "\x21"), "xL"},
      {"length under the cipher", tropLongueDedans, "xL"},
  };
  for (const auto& [nom, octets, bilan] : cas) {
    LecteurTrames lecteur;
    lecteur.TailleMax = 5000;
    lecteur.Ajouter(octets + kClaire);
    EXPECT_EQ(LireTout(lecteur, &crypteur), bilan) << nom;
    lecteur.Ajouter(kChiffree + kClaire);
    EXPECT_EQ(LireTout(lecteur, nullptr), "xL") << nom;
  }
}

TEST(Trames, TheLongestBodyIsWaitedFor) {
  // Only the header is given. The limit itself, 0xC800000 or 200 MiB, leaves the reader waiting
  // for the body, while one byte more is rejected at once.
  for (const Cardinal longueur : {kTailleMaxTrame, kTailleMaxTrame + 1}) {
    LecteurTrames lecteur;
    lecteur.Ajouter("\1\1"s.append(OctetsDe(longueur)));
    EXPECT_EQ(LireTout(lecteur, nullptr), longueur == 0xC800000 ? "" : "x");
  }
}

TEST(Identification, KeysAreThoseOfOtherPrograms) {
  // Opens an envelope with a fixed content: if the way a key is made changed on both sides at
  // once, a round trip would still pass, but this would not.
  const auto ouvrir = [](const TClassCryptageClientServeur& crypteur, const std::string& suite) {
    return crypteur.Dechiffrer(Hexa("0000000000000000000000000000FFFF" + suite));
  };
  EXPECT_EQ(ouvrir(CrypteurIdentification("INV", "WEB"),
                   "0CC175B9C0F1B6A831C399E26977266138000000010000002FB285867EFB0A3FA38310B2D9ED66FC"),
            "a");
  EXPECT_EQ(ouvrir(CrypteurAuthentification({"INV", "", "WEB", "SECRET"}),
                   "92EB5FFEE6AE2FEC3AD71C777531578F380000000100000073D0A73F2BD5CB775F7C9B846D788B14"),
            "b");
}

TEST(Identification, AMaskHasSixteenPlacesAndEachCounts) {
  const TypeMasqueCryptage masque = TirerMasque();
  const TypeChallenge challenge = TirerChallenge();
  std::set<int> places;
  // Each byte of the mask, modulo 32, is a place in the answer. The answer is made again on each
  // turn, so the one flipped bit is alone responsible for the refusal.
  for (const std::uint8_t octet : masque) {
    TypeReponseChallenge reponse = AppliquerMasque(masque, challenge);
    EXPECT_TRUE(RepondAuChallenge(reponse, masque, challenge));
    reponse[octet % 32] ^= 1;
    EXPECT_FALSE(RepondAuChallenge(reponse, masque, challenge));
    places.insert(octet % 32);
  }
  EXPECT_EQ(places.size(), 16u);
}

TEST(PointTerminal, TravelsInTheOrderOfTheNetwork) {
  // The port is big-endian here, 0xC094 = 49300, whereas the server descriptions below hold the
  // same port as 94 C0.
  const Octets octets = "\x0A\0\0\5\xC0\x94"s;
  Lecteur lecteur(octets);
  TIPEndPoint point;
  DeserialiserTout(point, lecteur);
  EXPECT_EQ(point.ToString(), "10.0.0.5:49300");
  TBinaryFormatter formatter;
  SerialiserTout(point, formatter);
  EXPECT_EQ(formatter.Contenu(), octets);
}

TEST(HostServeur, OlderDescriptionsAreConverted) {
  // size, place of the port, of the first number of the version, profile
  for (const auto& [taille, port, version, profil] :
       {std::array<Cardinal, 4>{108, 84, 92, 0}, {109, 83, 89, 5}, {360, 84, 344, 0}, {361, 83, 341, 5}}) {
    // The version and the profile take 20 bytes. From place 92 they run to 112, so cutting at 108
    // drops the profile and 0 is expected; from 89 they end at 109 exactly and the profile 5
    // stays. The name is a length byte followed by its text.
    Octets octets = Avec(Avec(Octets(taille, '\0'), 0, "\1a"), port, "\x94\xC0");
    octets = Avec(octets, version, "\x08\0\0\0\0\0\0\0\6\0\0\0\7\0\0\0\5\0\0\0"s).substr(0, taille);
    const auto host = ConvertirHostServeur(octets);
    EXPECT_EQ(host->NomFichier, "a");
    EXPECT_EQ(*host->PortTCP, 49300);
    EXPECT_EQ(VersionEnChaine(host->VersionBase, false, 4), "8.0.6.7");
    EXPECT_EQ(*host->IdentProfilServeur, profil);
  }
  EXPECT_FALSE(ConvertirHostServeur(Octets(200, '\0')));
}

}  // namespace
