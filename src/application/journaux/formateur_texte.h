#pragma once

#include "fondation/serialisation/formatter.h"

// Writes values as text people can read, one after the other, at the end of a text that it is lent. It only writes.
class TCustomFormateurTexte : public IFormatter {
 public:
  // `entete` goes before the first value when the text is empty.
  explicit TCustomFormateurTexte(Octets& sortie, std::string entete = {})
      : FSortie(sortie), FEntete(std::move(entete)) {}

  void WriteOctets(std::string_view octets) override { FSortie += octets; }
  void WriteFlux(std::string_view octets) override;
  void WriteStartingBlock(std::string_view nom) override { EcrireTexte(nom); }
  void WriteEndingBlock() override {}

 protected:
  void EcrireBooleen(bool valeur) override { EcrireTexte(valeur ? "true" : "false"); }
  void EcrireEntier(std::int64_t valeur, std::size_t octets, bool signe) override;
  void EcrireCaractere(char16_t valeur) override;
  void EcrireEnumere(Cardinal, std::string_view nom) override { EcrireTexte(nom); }
  void EcrireReel(long double valeur, std::size_t octets) override;
  void EcrireDate(TDateTime valeur) override;     // 2011-02-23T14:05:09
  void EcrireGuid(const TGuid& valeur) override;  // {454F9B8B-6D59-4B4D-A0D5-0B40AFB5F880}
  void EcrireTexte(std::string_view valeur) override;

 private:
  Octets& FSortie;
  std::string FEntete;
};

// Each value on a line of its own, blocks indented.
class TFormateurTexte : public TCustomFormateurTexte {
 public:
  explicit TFormateurTexte(Octets& sortie, std::string entete = {}, std::string indentation = "  ")
      : TCustomFormateurTexte(sortie, std::move(entete)), FIndentation(std::move(indentation)) {}

  void WriteStartingBlock(std::string_view nom) override;
  void WriteEndingBlock() override;

 protected:
  void EcrireTexte(std::string_view valeur) override;

 private:
  std::string FIndentation;
  std::string FIndentationCourante;
};
