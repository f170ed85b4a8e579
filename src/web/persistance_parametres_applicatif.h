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
  // Reads the file when there is one. If that fails it is put aside and reported, and the settings begin anew.
  explicit TPersistanceParametresApplicatif(
      std::filesystem::path fichier, Signaler signaler = [](const auto&) {});

  bool EcrireFichier() const;  // false when it could not be written, which is reported: the old file is still there
  pugi::xml_node GetNodeRoot() const { return FDocument.document_element(); }

 private:
  void LireFichier();
  std::filesystem::path MettreDeCote() const;  // answers its new name

  std::filesystem::path FNomFichier;
  Signaler FSignaler;
  pugi::xml_document FDocument;
};
