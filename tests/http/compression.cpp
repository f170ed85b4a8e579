/*
 * Checks the choice between deflate and plain bodies, and the compressed bytes themselves. The
 * choice starts from the weights in the client's header, then takes into account its browser and
 * whether compression is switched on. The bytes are tested by decompressing them again, from
 * memory, from files, and from parts that are joined into one stream.
 */
#include "http/compression.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <chrono>
#include <string>

#include "http/contenu.h"
#include "tests/http/decompresser.h"

namespace {

constexpr std::string_view kFirefox = "Mozilla/5.0 (X11; Linux x86_64; rv:128.0) Gecko/20100101 Firefox/128.0";

TEST(Compression, TheCodingFollowsThePreferencesOfTheClient) {
  using enum TypeCodage;
  // `codage` is expected while compression is on and `sansCompression` while it is off.
  struct Cas {
    std::string_view accepte, agent;
    TypeCodage codage, sansCompression;
  };
  // gzip is never chosen, so a client that takes gzip alone gets the plain body. Old browsers get
  // it too although they ask for deflate, and so does the Android view whose agent looks like one.
  // If identity has weight 0 and deflate isn't possible, nothing is acceptable.
  const Cas cas[] = {
      {"", kFirefox, Identite, Identite},
      {"gzip, deflate, br", kFirefox, Deflate, Identite},
      {"gzip, Deflate", "Mozilla/4.0 (compatible; MSIE 6.0)", Identite, Identite},
      {"gzip, deflate", "Mozilla/5.0 (Macintosh) Version/4.0 Safari/531.9", Identite, Identite},
      {"gzip, deflate", "Mozilla/5.0 (Linux; Android 14; wv) Version/4.0 Chrome/126.0 Mobile Safari/537.36", Identite,
       Identite},
      {"deflate;q=0, gzip", kFirefox, Identite, Identite},
      {"identity;q=0, gzip", kFirefox, AucunAcceptable, AucunAcceptable},
      {"identity;q=0, deflate", kFirefox, Deflate, AucunAcceptable},
      {"*;q=0", kFirefox, AucunAcceptable, AucunAcceptable},
      {"*", kFirefox, Deflate, Identite},
      {"deflate;q=0, *", kFirefox, Identite, Identite},
      {"identity, *;q=0.5", kFirefox, Identite, Identite},
      {"identity;q=0, *;q=0.5", kFirefox, Deflate, AucunAcceptable},
      {"deflate;q=0.2, identity", kFirefox, Identite, Identite},
      {"\"deflate\",", kFirefox, Deflate, Identite},
  };
  TGestionnaireCompresseursHttp gestionnaire;
  for (const Cas& c : cas) {
    gestionnaire.Actif = true;
    EXPECT_EQ(gestionnaire.ChoisirCodage(c.accepte, c.agent).Codage, c.codage) << c.accepte;
    gestionnaire.Actif = false;
    EXPECT_EQ(gestionnaire.ChoisirCodage(c.accepte, c.agent).Codage, c.sansCompression) << c.accepte;
  }
}

// Other clients wait meanwhile.
TEST(Compression, AnEndlessHeaderTakesNoTime) {
  // The header names 2500 codings, so comparing each with all others would show in the time.
  // Identity is refused and MSIE 6.0 gets no deflate, hence AucunAcceptable.
  std::string accepte = "identity;q=0";
  for (int i = 0; i < 500; ++i) accepte += ",deflate,*,*,*,*";
  const std::string agent = std::string(8000, ' ') + "MSIE 6.0";
  TGestionnaireCompresseursHttp gestionnaire;
  gestionnaire.Actif = true;
  const auto debut = std::chrono::steady_clock::now();
  EXPECT_EQ(gestionnaire.ChoisirCodage(accepte, agent).Codage, TypeCodage::AucunAcceptable);
  EXPECT_LT(std::chrono::steady_clock::now() - debut, std::chrono::seconds(1));
}

TEST(Compression, WeightsAreReadAsTheyHaveAlwaysBeen) {
  // The list is sorted by falling weight. Identity, if not named, gets half of the lowest weight:
  // 0.5 for gzip gives 0.25. A weight that can't be read counts as 1, a capital "Q" isn't
  // recognised, and 2 is kept as it is.
  const std::pair<std::string_view, std::string> cas[] = {
      {"", "identity=0.5 "},
      {"gzip;q=0.5, deflate;q=0.8", "deflate=0.8 gzip=0.5 identity=0.25 "},
      {"deflate; q=0.1", "deflate=1 q=0.1=1 identity=0.5 "},  // a blank ends the item
      {"a;q=x, b;Q=0.5;c=1, c;q=2", "c=2 a=1 b=1 identity=0.5 "},
      {"gzip, IDENTITY;q=0", "gzip=1 IDENTITY=0 "},
  };
  for (const auto& [entete, attendu] : cas) {
    std::string formats;
    for (const auto& [nom, poids] : LireFormatsCompression(entete)) formats += fmt::format("{}={:g} ", nom, poids);
    EXPECT_EQ(formats, attendu) << entete;
  }
}

TEST(Compression, BytesComeBackWhetherCompressedInMemoryOrFromAFile) {
  // One compressor does all the sizes in turn, so nothing of one body may remain for the next.
  TZCompresseurHttp compresseur;
  Octets octets;
  // The numbers run through 0 to 999 a hundred times, which makes 289,000 digits. The largest
  // product is below 792 million and fits in an int.
  for (int i = 0; i < 100000; ++i) octets += std::to_string(i * 7919 % 1000);
  for (const std::size_t taille : {std::size_t{0}, std::size_t{300}, octets.size()}) {
    const Octets debut = octets.substr(0, taille);
    EXPECT_EQ(DecompresserCorps(compresseur.CompresserBytes(debut), taille), debut);

    const Descripteur source = CreerFichierProvisoire();
    AjouterMorceau(source, debut);
    const Descripteur destination = CreerFichierProvisoire();
    // CompresserFichier returns the compressed size, and the read below must fill exactly that
    // much.
    Octets deflate(compresseur.CompresserFichier(source, destination), '\0');
    EXPECT_EQ(LireMorceau(destination, 0, deflate.data(), deflate.size()), deflate.size());
    EXPECT_EQ(DecompresserCorps(deflate, taille), debut);
  }
}

TEST(Compression, PartsFollowOneAnother) {
  TZCompresseurHttp compresseur;
  // An uncompressed block of deflate holds at most 65,535 bytes, so 70,000 need two and `fin` just
  // fits in one.
  const Octets longDebut(70000, 'a'), milieu = "milieu milieu milieu", fin(65535, 'z');
  // Even an empty beginning has to open the stream, since the compressed parts that follow don't.
  for (const Octets& debut : {Octets(), longDebut}) {
    Octets deflate;
    TZCompresseurHttp::AjouterSansCompresser(deflate, debut, TypePartieDeflate::Debut);
    deflate += compresseur.CompresserDebut(milieu) + compresseur.CompresserDebut(longDebut);
    // The last part closes the stream, also when it isn't compressed itself.
    TZCompresseurHttp::AjouterSansCompresser(deflate, fin, TypePartieDeflate::Fin);
    const Octets attendu = debut + milieu + longDebut + fin;
    EXPECT_EQ(DecompresserCorps(deflate, attendu.size()), attendu);
  }
}

}  // namespace
