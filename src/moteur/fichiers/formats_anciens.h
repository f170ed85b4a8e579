#pragma once

#include "moteur/fichiers/net_formatter.h"

// Bases before 7.0 were several files: one with the settings, one for each table. They are only read.

// The settings. The file begins with 16-bit numbers, among them the version of the base.
class TSupFormatterSMPMultiFichier : public TNetFormatter {
 public:
  TSupFormatterSMPMultiFichier() : TNetFormatter("TSupFormatterSMPMultiFichier", Lecteur::Encodage::Cp1252) {}
  bool EstConcerneEnLecture(std::string_view debut, std::string_view suffixe) const override;
  int InfosVersionFichier(std::string_view debut, TypeVersion& version) const override;
  TSqueletteNetFichier ConstruireSquelette(std::string_view image, const std::string& nomFichier) const override;
};

// A table: records of one size, the first of them all $FF.
class TNetXiMultiFichierSansEnteteFormatter : public TNetFormatter {
 public:
  TNetXiMultiFichierSansEnteteFormatter()
      : TNetFormatter("TNetXiMultiFichierSansEnteteFormatter", Lecteur::Encodage::Utf8) {}
  bool EstConcerneEnLecture(std::string_view debut, std::string_view suffixe) const override;
  int InfosVersionFichier(std::string_view, TypeVersion&) const override { return -4; }
  TSqueletteNetFichier ConstruireSquelette(std::string_view image, const std::string& nomFichier) const override;
};

// A table whose first record holds a header of 316 bytes: u16 $ABBD, u8 2, u8 0, the version of the base, its
// identifier as a short text of 39 characters.
class TSupXiFormatterCompteur : public TNetFormatter {
 public:
  TSupXiFormatterCompteur() : TNetFormatter("TSupXiFormatterCompteur", Lecteur::Encodage::Cp1252) {}
  std::size_t GetTailleEnteteFichier() const override { return 316; }
  bool EstConcerneEnLecture(std::string_view debut, std::string_view suffixe) const override;
  int InfosVersionFichier(std::string_view, TypeVersion&) const override { return -4; }
  TSqueletteNetFichier ConstruireSquelette(std::string_view image, const std::string& nomFichier) const override;
};
