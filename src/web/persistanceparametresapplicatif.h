#pragma once

#include <filesystem>
#include <functional>
#include <pugixml.hpp>
#include <string>

// The settings that survive a restart: an XML file beside the program, "CxServeurHttp.xcfg". Each part of the program
// keeps its own under an element of the root.
class TPersistanceParametresApplicatif {
 public:
  using Signaler = std::function<void(const std::string& message)>;
  explicit TPersistanceParametresApplicatif(std::filesystem::path fichier, Signaler signaler = {})
      : FNomFichier(std::move(fichier)), FSignaler(std::move(signaler)) {}

  // A file that cannot be read is put aside and reported; the settings begin anew then.
  void LireFichier();
  bool EcrireFichier() const;  // false when it could not be written: the old file is still there
  pugi::xml_node GetNodeRoot() const { return FDocument.document_element(); }  // null before LireFichier

 private:
  void Charger();
  void MettreDeCote(const std::string& raison) const;

  std::filesystem::path FNomFichier;
  Signaler FSignaler;
  pugi::xml_document FDocument;
};
