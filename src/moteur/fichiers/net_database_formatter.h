#pragma once

#include "moteur/fichiers/net_formatter.h"
#include "moteur/netbase/exceptions_net.h"

// A whole base in one file. All numbers little-endian; a text is its number of bytes in 32 bits, then its bytes.
//
//   u16 signature, u8 1, u8 0, version of the base (272 bytes), i32 number of DATA blocks
//   "PARAM", i32 length, settings
//   "DATA", name of the item, name of the class that wrote it, i32 length, content      as often as announced
//   "CMD", i32 length, class of the command, command                                   as often as it likes
class TNetDatabaseFormatter : public TNetFormatter {
 public:
  TNetDatabaseFormatter(std::string_view nomClasse, std::uint16_t signature, TypeProduitOrsolen produit = PQO_CX,
                        Lecteur::Encodage encodage = Lecteur::Encodage::Utf8)
      : TNetFormatter(nomClasse, encodage), FSignature(signature), FProduit(produit) {}

  std::uint16_t GetSignature() const { return FSignature; }
  TypeProduitOrsolen GetProduitOrsolen() const override { return FProduit; }
  bool EstConcerneEnLecture(std::string_view debut, std::string_view suffixe) const override;
  int InfosVersionFichier(std::string_view debut, TypeVersion& version) const override;
  TSqueletteNetFichier ConstruireSquelette(std::string_view image, const std::string& nomFichier) const override;

 private:
  std::uint16_t FSignature;
  TypeProduitOrsolen FProduit;
};

// Builds such a file in memory, block after block.
class TImageNetFichier {
 public:
  // Takes the room for so many bytes at once: growing step by step copies them again and leaves holes in the heap.
  explicit TImageNetFichier(std::size_t tailleAttendue = 0) { FFormatter.Reserver(tailleAttendue); }
  void EcrireEntete(const TypeEnteteNetFichier& entete, std::size_t nombreNetDonnees);
  // `ecrire` receives the formatter that takes the content. Throws EExceptionEcritureFichier for more than 2 GB.
  void EcrireParametres(const std::function<void(IFormatter&)>& ecrire) { EcrireBloc({"PARAM"}, ecrire); }
  void EcrireDonnee(std::string_view nom, std::string_view nomClasse, const std::function<void(IFormatter&)>& ecrire) {
    EcrireBloc({"DATA", nom, nomClasse}, ecrire);
  }
  void EcrireCommande(const std::function<void(IFormatter&)>& ecrire) { EcrireBloc({"CMD"}, ecrire); }
  Octets Prendre() { return FFormatter.Prendre(); }

 private:
  struct Formatter : TBinaryFormatter {
    void Reserver(std::size_t taille) { FContenu.reserve(taille); }
    void FixerLongueurDepuis(std::size_t debut);
  };
  void EcrireBloc(std::initializer_list<std::string_view> annonces, const std::function<void(IFormatter&)>& ecrire);

  Formatter FFormatter;
};
