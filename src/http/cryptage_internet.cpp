/*
 * Turns text into framed, keyed messages for the browser client and for services, and reads them
 * back. An encoder digests the text, codes it and hands digest, length and body to Encadrer. A
 * framed decoder goes the other way: LireCadre splits the frame, the body is decoded and cut to
 * the announced length, and the text is released only if its digest matches, so that failures end
 * as an empty string. The static methods share no state; TCodageClientLeger alone carries a digest
 * and a character count from piece to piece, which is why its header can only be composed after
 * the last piece.
 */
#include "http/cryptage_internet.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>

#include "plateforme/aleatoire.h"
#include "plateforme/chiffres.h"
#include "plateforme/textes.h"
#include "types/cryptage/cryptage.h"
#include "types/cryptage/hachage_md5.h"

namespace {

constexpr std::size_t kTailleEmpreinte = 32;
// The ten is the width of `{:010}` in Encadrer; the two have to change together.
constexpr std::size_t kTailleEnTete = kTailleEmpreinte + 10;
constexpr std::size_t kTailleBloc = 16;
constexpr std::string_view kAlphabet = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

// The 16 bytes of the MD5 are the AES-128 key, whatever the length of `cle`. Callers choose its
// encoding: an accented key hashed in code page 1252 gives another AES key than the same one in
// UTF-8.
Aes128 ChiffrePour(std::string_view cle) { return Aes128(Md5().Ajouter(cle).Empreinte()); }

// Rounds up to whole blocks: 17 gives 32, 16 stays 16 and 0 stays 0. As a full last block gets no
// extra one, the filling cannot be told from the text, and decoders need the length in the frame
// to cut it off.
std::size_t TailleCompletee(std::size_t taille) { return (taille + kTailleBloc - 1) / kTailleBloc * kTailleBloc; }

std::string Completer(std::string_view octets, char complement) {
  std::string blocs(octets);
  blocs.resize(TailleCompletee(octets.size()), complement);
  return blocs;
}

// One digest over the text directly followed by the key. TCodageClientLeger::Entete has to arrive
// at the same value when the text comes in pieces.
std::string Empreinte(std::string_view texte, std::string_view cle) {
  return Md5().Ajouter(texte).Ajouter(cle).EnHexa();
}

std::string Encadrer(std::string_view empreinte, std::size_t longueur, std::string_view corps) {
  return fmt::format("{}{:010}{}", empreinte, longueur, corps);
}

// Views into the code given to LireCadre, which must outlive the frame.
struct Cadre {
  std::string_view empreinte;
  std::size_t longueur;  // of the text, never 0
  std::string_view corps;
};

std::optional<Cadre> LireCadre(std::string_view code) {
  // A frame without a body is refused too, so an empty text and a damaged one look alike to the
  // caller.
  if (code.size() <= kTailleEnTete) return {};
  const auto longueur = EnNombre<std::size_t>(code.substr(kTailleEmpreinte, kTailleEnTete - kTailleEmpreinte));
  if (longueur.value_or(0) == 0) return {};
  return Cadre{code.substr(0, kTailleEmpreinte), *longueur, code.substr(kTailleEnTete)};
}

std::optional<Octets> LireHexa(std::string_view hexa) {
  Octets octets;
  if (!DepuisHexa(hexa, octets)) return {};
  return octets;
}

// The text, if its digest is the announced one.
std::string Verifier(std::string texte, const Cadre& cadre, std::string_view empreinte) {
  // Hexadecimal digits are accepted in either case here; FluxDecrypteStringWebService is stricter.
  return EgauxSansCasseAscii(cadre.empreinte, empreinte) ? std::move(texte) : std::string();
}

// First characters of a text, counted in UTF-16 units.
std::string DebutUtf16(std::string_view texte, std::size_t longueur) {
  // The cut has to come after the conversion, since the length counts units and not bytes: "é" is
  // two bytes but one unit. The temporary UTF-16 string lives until DepuisUtf16 has returned.
  return DepuisUtf16(std::u16string_view(EnUtf16(texte)).substr(0, longueur));
}

// Shifts each UTF-16 unit by one and two in turn.
std::u16string Decaler(std::u16string texte, int sens) {
  for (std::size_t i = 0; i < texte.size(); ++i) {
    // With `sens` at -1, "bdd" becomes "abc": minus 1, minus 2, minus 1. The cast wraps at 16
    // bits, so 0 goes back to U+FFFF.
    texte[i] = static_cast<char16_t>(texte[i] + sens * (i % 2 == 0 ? 1 : 2));
  }
  return texte;
}

// Halves of a surrogate pair would not fit together after the shift, and U+D7FE and U+D7FF would become such a half.
std::string SansPaires(std::string_view texte) {
  // In UTF-8, U+D7FE begins with the byte 0xED and characters above U+FFFF with 0xF0 or more. A
  // text without such bytes needs no change and is spared the way through UTF-16.
  const auto peutSePerdre = [](char c) { return static_cast<unsigned char>(c) >= 0xED; };
  if (std::ranges::none_of(texte, peutSePerdre)) return std::string(texte);
  const std::u16string unites = EnUtf16(texte);
  std::u16string resultat;
  for (std::size_t i = 0; i < unites.size(); ++i) {
    const char16_t unite = unites[i];
    if (unite < 0xD7FE || unite >= 0xE000) {
      resultat += unite;
      continue;
    }
    const bool paire = unite >= 0xD800;
    // `++i` consumes the second half, so a first half must have one behind it. D83D DE00 gives
    // 0x10000 + 0xF400 + 0x200 = 0x1F600, written as "&#128512;".
    const unsigned code = paire ? 0x10000u + ((unite - 0xD800u) << 10) + (unites[++i] - 0xDC00u) : unite;
    resultat += EnUtf16(fmt::format("&#{};", code));
  }
  return DepuisUtf16(resultat);
}

// Shifts each character by one and two in turn, from the character number `longueur` on, and counts them. Straight from
// UTF-8 to UTF-8: answers are long. The text holds no surrogate pair.
std::string CoderLeger(std::string_view texte, std::size_t& longueur) {
  // Doubling is the worst case: U+007F takes one byte, its successor U+0080 takes two.
  std::string code(2 * texte.size(), '\0');  // a character grows by one byte at the most
  char* suite = code.data();
  // The step follows from the count so far, so a new piece goes on where the last one stopped:
  // after 3 characters it starts with 2. `3 - pas` then swaps 1 and 2.
  unsigned pas = 1 + longueur % 2;
  for (std::size_t i = 0; i < texte.size(); ++longueur, pas = 3 - pas) {
    // Bytes beyond the end read as 0, so a sequence cut short at the end never reads outside the
    // view.
    const auto octet = [&](std::size_t rang) {
      return rang < texte.size() ? static_cast<unsigned char>(texte[rang]) : 0u;
    };
    unsigned c = octet(i);
    // 0x7D + 2 is 0x7F, still one byte. From 0x7E on the result may need two and takes the long
    // way.
    if (c < 0x7E) {
      *suite++ = static_cast<char>(c + pas);
      ++i;
      continue;
    }
    if (c < 0x80) {
      i += 1;
    } else if (c < 0xE0) {
      c = (c & 0x1F) << 6 | (octet(i + 1) & 0x3F);
      i += 2;
    } else {
      // Three bytes are the longest sequence handled, because SansPaires has already replaced the
      // characters that need four.
      c = (c & 0x0F) << 12 | (octet(i + 1) & 0x3F) << 6 | (octet(i + 2) & 0x3F);
      i += 3;
    }
    // Wraps like a 16-bit unit, as Decaler does on the way back.
    c = (c + pas) & 0xFFFF;
    // The number of bytes depends on the shifted value, not on the one read: U+07FF + 1 is U+0800
    // and leaves as E0 A0 80.
    if (c >= 0x800) *suite++ = static_cast<char>(0xE0 | c >> 12);
    if (c >= 0x80) *suite++ = static_cast<char>(c >= 0x800 ? 0x80 | (c >> 6 & 0x3F) : 0xC0 | c >> 6);
    *suite++ = static_cast<char>(c >= 0x80 ? 0x80 | (c & 0x3F) : c);
  }
  code.resize(static_cast<std::size_t>(suite - code.data()));
  return code;
}

// Both directions must use the same number: codes made with another one no longer decode.
constexpr int kTours = 100;

// The keys of the rounds that scramble a service's account.
std::array<std::string, kTours + 1> ClesDeService(std::string_view cle) {
  // Each round uses two neighbouring keys, hence one key more than rounds. The first is `cle`
  // itself; each later one is the MD5 of its predecessor and a byte that changes with the round,
  // followed by `cle` again.
  std::array<std::string, kTours + 1> cles{std::string(cle)};
  for (int tour = 0; tour < kTours; ++tour) {
    // Runs from 27 to 126, which fits a signed `char` as well.
    const char variante = static_cast<char>('\x1B' + tour);
    cles[tour + 1] = Md5().Ajouter(cles[tour]).Ajouter({&variante, 1}).EnHexa() + std::string(cle);
  }
  return cles;
}

// The frame's 42 characters and these 6 make 48, three blocks, and the hexadecimal body is a
// multiple of 32. "abc" gives 42 + 32 + 6 = 80, five blocks.
constexpr std::string_view kFinService = "000000";  // makes the framed text whole blocks

}  // namespace

std::string TCryptageInternet::FluxCrypteString(std::string_view texte, std::string_view cle) {
  const std::string ansi = EnCp1252(texte);
  const std::string cleAnsi = EnCp1252(cle);
  return Encadrer(Empreinte(ansi, cleAnsi), ansi.size(), EnHexa(ChiffrePour(cleAnsi).Chiffrer(Completer(ansi, '0'))));
}

std::string TCryptageInternet::FluxDecrypteString(std::string_view code, std::string_view cle) {
  const auto cadre = LireCadre(code);
  const auto octets = cadre ? LireHexa(cadre->corps) : std::nullopt;
  // AES works on whole blocks, so a body of another size is refused before it is deciphered.
  if (!octets || octets->size() % kTailleBloc != 0) return {};
  const std::string cleAnsi = EnCp1252(cle);
  const std::string ansi = ChiffrePour(cleAnsi).Dechiffrer(*octets).substr(0, cadre->longueur);
  // The digest covers the ANSI bytes, so it is taken before they are converted back to UTF-8.
  return Verifier(DepuisCp1252(ansi), *cadre, Empreinte(ansi, cleAnsi));
}

std::string TCryptageInternet::FluxCrypteStringUtf8(std::string_view texte, std::string_view cle) {
  // The length counts UTF-16 units while the filling counts bytes: "é" is announced as 1, and its
  // 2 bytes are completed to 16 with zeros.
  return Encadrer(Empreinte(texte, cle), LongueurUtf16(texte),
                  EnHexa(ChiffrePour(cle).Chiffrer(Completer(texte, '\0'))));
}

std::string TCryptageInternet::FluxDecrypteStringUtf8(std::string_view code, std::string_view cle) {
  const auto cadre = LireCadre(code);
  const auto octets = cadre ? LireHexa(cadre->corps) : std::nullopt;
  if (!octets || octets->size() % kTailleBloc != 0) return {};
  std::string texte = DebutUtf16(ChiffrePour(cle).Dechiffrer(*octets), cadre->longueur);
  // Computed on its own line because the order of arguments is not fixed: within the call, `texte`
  // could be moved away before it is hashed.
  const std::string empreinte = Empreinte(texte, cle);
  return Verifier(std::move(texte), *cadre, empreinte);
}

std::string TCryptageInternet::FluxStringToHexadecimal(std::string_view texte, std::string_view cle) {
  const std::string ansi = EnCp1252(texte);
  // Completed to a block although nothing is enciphered, because FluxHexadecimalToString expects
  // multiples of 32 digits. "abc" becomes "616263" and thirteen times "30".
  return Encadrer(Empreinte(ansi, EnCp1252(cle)), ansi.size(), EnHexa(Completer(ansi, '0')));
}

std::string TCryptageInternet::FluxHexadecimalToString(std::string_view code, std::string_view cle) {
  const auto cadre = LireCadre(code);
  if (!cadre || cadre->corps.size() % (2 * kTailleBloc) != 0 || !EstEnHexadecimal(cadre->corps)) return {};
  const std::string ansi = LireHexa(cadre->corps)->substr(0, cadre->longueur);
  return Verifier(DepuisCp1252(ansi), *cadre, Empreinte(ansi, EnCp1252(cle)));
}

// The digest covers the text with its character references, as that is what the client finds once
// it has undone the shift. A piece has to end between two characters, not inside one.
std::string TCodageClientLeger::Coder(std::string_view texte) {
  const std::string lisible = SansPaires(texte);
  FEmpreinte.Ajouter(lisible);
  return CoderLeger(lisible, FLongueur);
}

std::string TCodageClientLeger::Entete(std::string_view cle) const {
  // Works on a copy of the digest, so the key does not enter the running one and more pieces may
  // follow.
  return Encadrer(Md5(FEmpreinte).Ajouter(cle).EnHexa(), FLongueur, "");
}

std::string TCryptageInternet::FluxServeurVersClientLeger(std::string_view texte, std::string_view cle) {
  TCodageClientLeger codage;
  // Must come before Entete, which needs the digest and the count that Coder leaves behind.
  const std::string corps = codage.Coder(texte);
  return codage.Entete(cle) + corps;
}

std::string TCryptageInternet::FluxClientLegerVersServeur(std::string_view code, std::string_view cle) {
  const auto cadre = LireCadre(code);
  if (!cadre) return {};
  // The step alternates per UTF-16 unit, so the body is converted before it is shifted back.
  std::string texte = DepuisUtf16(Decaler(EnUtf16(cadre->corps), -1).substr(0, cadre->longueur));
  const std::string empreinte = Empreinte(texte, cle);
  return Verifier(std::move(texte), *cadre, empreinte);
}

std::string TCryptageInternet::FluxCrypteStringWebService(std::string_view texte, std::string_view cle) {
  const std::string ansi = EnCp1252(texte);
  return Encadrer(HashageMd5LowerCase(ansi), ansi.size(),
                  EnBase64(ChiffrePour(EnCp1252(cle)).Chiffrer(Completer(ansi, '0'))));
}

std::string TCryptageInternet::FluxDecrypteStringWebService(std::string_view code, std::string_view cle) {
  const auto cadre = LireCadre(code);
  const auto octets = cadre ? DepuisBase64(cadre->corps) : std::nullopt;
  // The size must be exactly that of the announced text, not just whole blocks: length 20 needs 32
  // bytes.
  if (!octets || octets->size() != TailleCompletee(cadre->longueur)) return {};
  const std::string ansi = ChiffrePour(EnCp1252(cle)).Dechiffrer(*octets).substr(0, cadre->longueur);
  return cadre->empreinte == HashageMd5LowerCase(ansi) ? DepuisCp1252(ansi) : std::string();
}

Octets TCryptageInternet::FluxByteCryptage(std::string_view octets, std::string_view cle) {
  // Eight random characters and eight digits fill exactly one block, which holds for sizes up to
  // 99999999.
  const std::string entete = fmt::format("{}{:08}", GenererAleas(8), octets.size());
  return ChiffrePour(cle).Chiffrer(entete + Completer(octets, '\0'));
}

Octets TCryptageInternet::FluxByteDeCryptage(std::string_view octets, std::string_view cle) {
  // Without a whole first block there would be no size to read, and `substr` below would throw.
  if (octets.size() < kTailleBloc || octets.size() % kTailleBloc != 0) return {};
  const Octets clair = ChiffrePour(cle).Dechiffrer(octets);
  std::size_t nombre = 0;
  // Without leading digits `nombre` stays 0 and the result is empty; a size beyond the data ends
  // at the data.
  std::from_chars(clair.data() + 8, clair.data() + kTailleBloc, nombre);
  return clair.substr(kTailleBloc, nombre);
}

std::string TCryptageInternet::CrypterStringService(std::string_view texte, std::string_view cle) {
  const auto cles = ClesDeService(cle);
  std::string code = FluxCrypteString(texte, cle) + std::string(kFinService);
  for (int tour = 0; tour < kTours; ++tour) {
    // Enciphers with one key and deciphers with the next; the size stays the same through all
    // rounds.
    code = ChiffrePour(cles[tour + 1]).Dechiffrer(ChiffrePour(cles[tour]).Chiffrer(code));
  }
  return EnHexa(code);
}

std::string TCryptageInternet::DecrypterStringService(std::string_view code, std::string_view cle) {
  const auto octets = EstEnHexadecimal(code) ? LireHexa(code) : std::nullopt;
  if (!octets || octets->size() < kTailleBloc || octets->size() % kTailleBloc != 0) return {};
  const auto cles = ClesDeService(cle);
  std::string texte = *octets;
  for (int tour = kTours - 1; tour >= 0; --tour) {
    // Undoes a round from its outer step inwards, so both the keys and the rounds run backwards.
    texte = ChiffrePour(cles[tour]).Dechiffrer(ChiffrePour(cles[tour + 1]).Chiffrer(texte));
  }
  // Cannot go below zero, since at least one block of 16 was required above.
  texte.resize(texte.size() - kFinService.size());
  return FluxDecrypteString(texte, cle);
}

std::string TCryptageInternet::CodageStringToHexadecimal(std::string_view texte) { return EnHexa(EnCp1252(texte)); }

std::string TCryptageInternet::CodageHexadecimalToString(std::string_view hexa) {
  return EstEnHexadecimal(hexa) ? DepuisCp1252(*LireHexa(hexa)) : std::string();
}

std::string TCryptageInternet::CodageHexadecimalToStringUnicode(std::string_view hexa) {
  return EstEnHexadecimal(hexa) ? *LireHexa(hexa) : std::string();
}

// An empty text passes, and so decodes to an empty one.
bool TCryptageInternet::EstEnHexadecimal(std::string_view texte) {
  return texte.size() % 2 == 0 && texte.find_first_not_of("0123456789ABCDEF") == std::string_view::npos;
}

std::string TCryptageInternet::GenererAleas(std::size_t nombre) { return TexteAleatoire(kAlphabet, nombre); }

std::string TCryptageInternet::GenererAleasUnicode(std::size_t nombre) {
  std::u16string texte(nombre, u'\0');
  for (char16_t& c : texte) c = static_cast<char16_t>(NombreAleatoire(255));
  return DepuisUtf16(texte);
}

std::string TCryptageInternet::AjouterTexteAleatoire(std::string_view texte) {
  std::string resultat;
  for (std::size_t i = 0; i < texte.size(); ++i) {
    resultat += texte[i];
    // A byte of the form 10xxxxxx continues a character. The random one waits until the next byte
    // is no such byte, so that "é" is not split.
    const bool finDeCaractere = i + 1 == texte.size() || (texte[i + 1] & 0xC0) != 0x80;
    if (finDeCaractere) resultat += GenererAleas(1);
  }
  return resultat;
}

std::string TCryptageInternet::EnleverTexteAleatoire(std::string_view texte) {
  const std::u16string unites = EnUtf16(texte);
  std::u16string resultat;
  // Starts at the second unit: "xaybz" gives "ab", and a last unit without a partner is dropped.
  for (std::size_t i = 1; i < unites.size(); i += 2) resultat += unites[i];
  return DepuisUtf16(resultat);
}

std::string TCryptageInternet::CompleterAvecTexteAleatoire(std::string_view texte) {
  // 20 units leave 4 over, so 12 are added; a multiple of 16 stays as it is.
  const std::size_t reste = LongueurUtf16(texte) % kTailleBloc;
  if (reste == 0) return std::string(texte);
  return std::string(texte) +
         TCustomCodage::GetRandomString(kTailleBloc - reste, {.avecChiffres = true, .melangerMinEtMaj = true});
}

bool TCryptageInternet::Autotest() {
  constexpr std::string_view kTexte = "àâçéèêëîïôùû ÀÉÇ §µ£¤°²", kCle = "test";
  return FluxDecrypteStringUtf8(FluxCrypteStringUtf8(kTexte, kCle), kCle) == kTexte;
}

std::string TCryptageInternet::HashageMd5Buffer(std::string_view octets) { return Md5().Ajouter(octets).EnHexa(); }

std::string TCryptageInternet::HashageMd5LowerCase(std::string_view octets) {
  return MinusculesAscii(HashageMd5Buffer(octets));
}

std::string TCryptageInternet::HashageMd5File(const std::filesystem::path& chemin) {
  try {
    return MD5Fichier(chemin);
  } catch (const std::exception&) {
    return {};
  }
}
