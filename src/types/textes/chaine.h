#pragma once

#include <span>
#include <string>
#include <string_view>

#include "plateforme/encodages.h"

std::string_view SansBlancsAutour(std::string_view texte);  // nor control characters
void RemplacerTout(std::string& texte, std::string_view ancien, std::string_view nouveau);

// Blanks are spaces and tabs; widths count characters.
struct TMethodesChaine {
  // In characters, from 1; 0 when absent.
  static std::size_t PositionDerniereChaine(std::string_view sousChaine, std::string_view chaine);
  static std::size_t PositionDernierCaractere(char16_t caractere, std::string_view chaine);
  static std::size_t PositionDernierBlanc(std::string_view chaine) { return PositionDerniereChaine(" ", chaine); }
  static bool FiltrerCaractere(char16_t caractere, std::string_view filtre) {
    return PositionDernierCaractere(caractere, filtre) != 0;
  }
  static bool CaracteresIdentiques(char16_t a, char16_t b);  // whatever their letter case

  static std::string CopierEtBourrerDeBlancs(std::string_view source, std::size_t tailleMax);  // never cut
  static void CopierEtBourrerDeBlancs(std::string_view source, std::span<char16_t> destination);

  // Each character of `indesires` in turn: what replaces one may fall to the next.
  static void RemplacerCaracteres(std::string& chaine, std::string_view indesires, std::string_view nouvelle);
  static void EnleverCaracteres(std::string& chaine, std::string_view indesires);
  static void EnleverCaracteresNonNumerique(std::string& chaine);
  // The text up to the first `position`, or whole without one, followed by `ajout`.
  static std::string RemplacerEnPosition(std::string_view chaine, std::string_view position, std::string_view ajout);
  static void Masquer(std::string& chaine, char masque);
  static void AjouterNouvelleLigne(std::string& chaine, std::string_view ligne);

  // They answer how many they removed.
  static std::size_t CompterEtEnleverLesBlancsAuDebut(std::string& chaine);
  static std::size_t CompterEtEnleverLesBlancsALaFin(std::string& chaine);
  static std::size_t CompterEtEnleverLesBlancsAuDebutEtALaFin(std::string& chaine);

  // Answers what stands before the first delimiter and leaves in `liste` what stands after it; without a delimiter,
  // the whole and nothing.
  static std::string_view ExtraireChaineDelim(std::string_view& liste, std::string_view delim);

  static bool EstUnChiffre(char c) { return c >= '0' && c <= '9'; }
};

std::string RestreindreAEncodage(std::string_view texte, TypeEncodage encodage);  // "?" for what the encoding lacks
bool ContientCaracteresNonAscii(std::string_view texte);
// Characters that any system takes in a file name. May answer "", "." or "..": not names to create a file under.
std::string NomFichierAscii(std::string_view texte);
