/*
 * Compares, converts, measures and cuts UTF-8 texts, with ICU where language or Unicode matters
 * and byte loops where ASCII is enough. Comparisons in French order try the cheap ways first:
 * ComparerDebuts, then equality, then the collator. Collators are opened at first use and kept for
 * the life of the program. ICU takes lengths as int32_t, so texts must stay below 2 GiB.
 */
#include "plateforme/textes.h"

#include <unicode/bytestream.h>
#include <unicode/casemap.h>
#include <unicode/ucol.h>
#include <unicode/uiter.h>
#include <unicode/ustring.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <memory>
#include <stdexcept>

namespace {

struct FermerCollateur {
  void operator()(UCollator* collateur) const { ucol_close(collateur); }
};
using Collateur = std::unique_ptr<UCollator, FermerCollateur>;

Collateur OuvrirCollateur(UCollationStrength force) {
  UErrorCode etat = U_ZERO_ERROR;
  Collateur collateur(ucol_open("fr", &etat));
  if (U_FAILURE(etat)) throw std::runtime_error("ICU has no French collation data");
  ucol_setStrength(collateur.get(), force);
  return collateur;
}

const UCollator* CollateurSansCasse() {
  // Secondary strength tells accents apart and ignores case. PrefixeDeTri uses this same collator,
  // which is what keeps its prefixes in step with ComparerTextes.
  static const Collateur collateur = OuvrirCollateur(UCOL_SECONDARY);
  return collateur.get();
}

// The order of plain digits and letters, whatever their case; 0 for every other byte.
constexpr auto kRangsAscii = [] {
  std::array<std::uint8_t, 256> rangs{};
  // Counts from 1, because 0 marks the other bytes: '0' gets 1, '9' gets 10, 'a' and 'A' both 11,
  // 'z' 36.
  std::uint8_t rang = 0;
  for (unsigned char c = '0'; c <= '9'; ++c) rangs[c] = ++rang;
  for (unsigned char c = 'a'; c <= 'z'; ++c) rangs[c] = rangs[c - 'a' + 'A'] = ++rang;
  return rangs;
}();

// Most texts first differ, but for the letter case, in a plain letter or digit. That decides at any strength: the
// collator need not be asked. 0 when it must.
int ComparerDebuts(std::string_view a, std::string_view b) {
  const std::size_t taille = std::min(a.size(), b.size());
  // Equal stretches are skipped eight bytes at a time; the loop after that finds the exact byte.
  std::size_t i = 0;
  while (i + 8 <= taille && std::memcmp(a.data() + i, b.data() + i, 8) == 0) i += 8;
  for (; i < taille; ++i) {
    if (a[i] == b[i]) continue;
    const int rangA = kRangsAscii[static_cast<unsigned char>(a[i])];
    const int rangB = kRangsAscii[static_cast<unsigned char>(b[i])];
    // An accent, blank or sign needs the collator: "côte" and "cote" differ first at the byte
    // 0xC3, whose rank is 0.
    if (rangA == 0 || rangB == 0) return 0;
    // Equal ranks differ in case only, so the search goes on: "Abc" and "abd" pass 'A' and 'a',
    // then 13 against 14 gives -1.
    if (rangA != rangB) return rangA < rangB ? -1 : 1;
  }
  // Also reached when one text begins the other, as "abc" does "abcd".
  return 0;
}

int ComparerAvec(const UCollator* collateur, std::string_view a, std::string_view b) {
  if (const int ordre = ComparerDebuts(a, b)) return ordre;
  if (a == b) return 0;
  UErrorCode etat = U_ZERO_ERROR;
  // UCOL_LESS, UCOL_EQUAL and UCOL_GREATER are -1, 0 and 1, just what the callers promise.
  return ucol_strcollUTF8(collateur, a.data(), static_cast<int32_t>(a.size()), b.data(), static_cast<int32_t>(b.size()),
                          &etat);
}

// What code page 1252 holds at 0x80 to 0x9F; 0 where it holds nothing.
constexpr std::array<char16_t, 32> kHautDe1252 = {0x20AC, 0,      0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021,
                                                  0x02C6, 0x2030, 0x0160, 0x2039, 0x0152, 0,      0x017D, 0,
                                                  0,      0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014,
                                                  0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0,      0x017E, 0x0178};

template <typename Fonction>
void PourChaqueCaractere(std::string_view texte, Fonction fonction) {
  const auto taille = static_cast<int32_t>(texte.size());
  for (int32_t i = 0; i < taille;) {
    UChar32 caractere;
    // The macro moves i forward itself and gives U+FFFD for an invalid sequence, so the loop ends
    // on any input.
    U8_NEXT_OR_FFFD(texte.data(), i, taille, caractere);
    fonction(caractere);
  }
}

void AjouterUtf8(std::string& texte, UChar32 caractere) {
  std::array<char, U8_MAX_LENGTH> octets;
  int32_t taille = 0;
  // Checks neither room nor value: the buffer holds the longest character, and the one caller
  // passes only table entries or single bytes.
  U8_APPEND_UNSAFE(octets.data(), taille, caractere);
  texte.append(octets.data(), static_cast<std::size_t>(taille));
}

using Convertir = void (*)(const char*, uint32_t, icu::StringPiece, icu::ByteSink&, icu::Edits*, UErrorCode&);

std::string ChangerCasse(std::string_view texte, Convertir convertir) {
  std::string resultat;
  // The result may differ in length from the text, as "ß" becomes "SS", so it grows through a
  // sink.
  icu::StringByteSink<std::string> sortie(&resultat);
  UErrorCode etat = U_ZERO_ERROR;
  convertir("fr", 0, icu::StringPiece(texte.data(), static_cast<int32_t>(texte.size())), sortie, nullptr, etat);
  return resultat;
}

std::string ChangerAscii(std::string_view texte, char de, char a, int decalage) {
  std::string resultat(texte);
  for (char& c : resultat) {
    // Bytes of accented characters lie outside both letter ranges and pass unchanged. For capitals
    // the shift is -32: 'e', 0x65, becomes 0x45.
    if (c >= de && c <= a) c = static_cast<char>(c + decalage);
  }
  return resultat;
}

}  // namespace

int ComparerTextes(std::string_view a, std::string_view b) { return ComparerAvec(CollateurSansCasse(), a, b); }

int ComparerChaines(std::string_view a, std::string_view b) {
  static const Collateur collateur = OuvrirCollateur(UCOL_TERTIARY);
  return ComparerAvec(collateur.get(), a, b);
}

int ComparerOrdinal(std::string_view a, std::string_view b) {
  const auto [x, y] = std::mismatch(a.begin(), a.end(), b.begin(), b.end());
  // One text begins the other, or they are equal: the shorter comes first. "ab" against "abc"
  // gives 0 - 1.
  if (x == a.end() || y == b.end()) return (x != a.end()) - (y != b.end());
  // Bytes order UTF-8 as UTF-16 does, but for characters above U+FFFF (0xF0 and up), whose halves sort before U+E000.
  const auto rang = [](char c) {
    const auto octet = static_cast<unsigned char>(c);
    // Puts these lead bytes between 0xED and 0xEE: U+1F600 starts with 0xF0 and gets 0xEDF0, below
    // the 0xEE00 of U+E000.
    return octet >= 0xF0 ? 0xED * 256 + octet : octet * 256;
  };
  return rang(*x) < rang(*y) ? -1 : 1;
}

std::uint64_t PrefixeDeTri(std::string_view texte) {
  UCharIterator iterateur;
  uiter_setUTF8(&iterateur, texte.data(), static_cast<int32_t>(texte.size()));
  std::array<std::uint32_t, 2> etatPartiel{};
  // Starts as zeros, so a key shorter than eight bytes is padded with the lowest value.
  std::array<std::uint8_t, 8> cle{};
  UErrorCode etat = U_ZERO_ERROR;
  ucol_nextSortKeyPart(CollateurSansCasse(), &iterateur, etatPartiel.data(), cle.data(), cle.size(), &etat);
  std::uint64_t prefixe = 0;
  // The first byte ends up highest, so comparing the numbers compares the keys byte by byte.
  for (const std::uint8_t octet : cle) prefixe = prefixe << 8 | octet;
  return prefixe;
}

std::string Majuscules(std::string_view texte) {
  return EstAscii(texte) ? MajusculesAscii(texte) : ChangerCasse(texte, icu::CaseMap::utf8ToUpper);
}
std::string Minuscules(std::string_view texte) {
  return EstAscii(texte) ? MinusculesAscii(texte) : ChangerCasse(texte, icu::CaseMap::utf8ToLower);
}
std::string MajusculesAscii(std::string_view texte) { return ChangerAscii(texte, 'a', 'z', 'A' - 'a'); }
std::string MinusculesAscii(std::string_view texte) { return ChangerAscii(texte, 'A', 'Z', 'a' - 'A'); }

bool EgauxSansCasseAscii(std::string_view a, std::string_view b) {
  // Used only when the bytes differ; other bytes, accented letters included, must match exactly.
  const auto minuscule = [](char c) { return c >= 'A' && c <= 'Z' ? c + ('a' - 'A') : c; };
  if (a.size() != b.size()) return false;
  std::size_t i = 0;
  while (i < a.size() && (a[i] == b[i] || minuscule(a[i]) == minuscule(b[i]))) ++i;
  return i == a.size();
}

bool EstAscii(std::string_view texte) {
  // One byte of 0x80 or more leaves the top bit set. An empty text counts as ASCII.
  unsigned char bits = 0;
  for (const char c : texte) bits |= static_cast<unsigned char>(c);
  return bits < 0x80;
}

bool EstUtf8(std::string_view texte) {
  if (EstAscii(texte)) return true;
  const auto taille = static_cast<int32_t>(texte.size());
  UChar32 caractere = 0;
  // U8_NEXT gives a negative value for an invalid sequence, which stops the loop and decides the
  // answer.
  for (int32_t i = 0; i < taille && caractere >= 0;) U8_NEXT(texte.data(), i, taille, caractere);
  return caractere >= 0;
}

std::u16string EnUtf16(std::string_view texte) {
  // Large enough for any text: one to three bytes make one unit, four make two, and an invalid
  // byte makes one U+FFFD.
  std::u16string resultat(texte.size(), u'\0');
  int32_t longueur = 0;
  UErrorCode etat = U_ZERO_ERROR;
  u_strFromUTF8WithSub(resultat.data(), static_cast<int32_t>(resultat.size()), &longueur, texte.data(),
                       static_cast<int32_t>(texte.size()), 0xFFFD, nullptr, &etat);
  resultat.resize(static_cast<std::size_t>(longueur));
  return resultat;
}

std::string DepuisUtf16(std::u16string_view texte) {
  std::string resultat;
  int32_t longueur = 0;
  const auto convertir = [&] {
    // Fresh for each pass: the measuring one ends with a buffer overflow error, and ICU does
    // nothing when handed a failed status.
    UErrorCode etat = U_ZERO_ERROR;
    u_strToUTF8WithSub(resultat.data(), static_cast<int32_t>(resultat.size()), &longueur, texte.data(),
                       static_cast<int32_t>(texte.size()), 0xFFFD, nullptr, &etat);
  };
  convertir();  // only measures: many results are kept for long, none takes more than it needs
  resultat.resize(static_cast<std::size_t>(longueur));
  convertir();
  return resultat;
}

std::size_t LongueurUtf16(std::string_view texte) {
  std::size_t longueur = 0;
  // Above U+FFFF a character takes a surrogate pair: "a" followed by U+1F600 counts 3.
  PourChaqueCaractere(texte, [&](UChar32 caractere) { longueur += caractere <= 0xFFFF ? 1 : 2; });
  return longueur;
}

std::size_t PositionCaractere(std::string_view texte, std::size_t rang) {
  // Bytes of the form 10xxxxxx continue a character and never begin one.
  const auto suite = [](char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; };
  std::size_t position = 0;
  for (; rang > 0 && position < texte.size(); --rang) {
    // Steps over one whole character. In "été", rank 2 passes two bytes, then one, and answers 3.
    do ++position;
    while (position < texte.size() && suite(texte[position]));
  }
  return position;
}

std::string EnCp1252(std::string_view texte) {
  std::string resultat;
  resultat.reserve(texte.size());
  PourChaqueCaractere(texte, [&](UChar32 caractere) {
    // The five bytes without a character are read as the controls of their number, and written back so.
    if (caractere < 0x80 || (caractere <= 0xFF && (caractere >= 0xA0 || kHautDe1252[caractere - 0x80] == 0))) {
      resultat += static_cast<char>(caractere);
      return;
    }
    const auto* trouve = std::find(kHautDe1252.begin(), kHautDe1252.end(), static_cast<char16_t>(caractere));
    // The cast keeps only 16 bits, so U+120AC would pass for the euro sign, 0x20AC, without the
    // range check. The real one is found at index 0 and becomes 0x80.
    const bool present = caractere <= 0xFFFF && trouve != kHautDe1252.end();
    resultat += present ? static_cast<char>(0x80 + (trouve - kHautDe1252.begin())) : '?';
  });
  return resultat;
}

std::string DepuisCp1252(std::string_view octets) {
  std::string resultat;
  resultat.reserve(octets.size());
  for (const char c : octets) {
    const auto octet = static_cast<unsigned char>(c);
    // 0x80 becomes U+20AC through the table; 0x81, whose entry is 0, and 0xE9 keep their own
    // number.
    const bool haut = octet >= 0x80 && octet < 0xA0 && kHautDe1252[octet - 0x80] != 0;
    AjouterUtf8(resultat, haut ? kHautDe1252[octet - 0x80] : octet);
  }
  return resultat;
}

std::string_view CouperUtf16(std::string_view texte, std::size_t unites) {
  // A text never has more UTF-16 units than bytes, so this one fits without being read.
  if (texte.size() <= unites) return texte;
  const auto longueur = static_cast<std::int32_t>(texte.size());
  for (std::int32_t fin = 0; fin < longueur;) {
    const auto debut = static_cast<std::size_t>(fin);
    UChar32 caractere;
    U8_NEXT_OR_FFFD(texte.data(), fin, longueur, caractere);
    const std::size_t prises = U16_LENGTH(caractere);
    // Cuts before the character that no longer fits. With 2 units, "a" followed by U+1F600 leaves
    // 1 after the "a" where 2 are needed, and "a" is answered.
    if (prises > unites) return texte.substr(0, debut);
    unites -= prises;
  }
  // Reached when the text has more bytes than units allowed but still fits, as "été" does in 3.
  return texte;
}
