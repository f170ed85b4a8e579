#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <pugixml.hpp>
#include <string>
#include <string_view>

#include "plateforme/types.h"

// The settings that survive a restart: an XML file beside the program, "CxServeurHttp.xcfg". Each part of the program
// keeps its own under an element of the root.
class TPersistanceParametresApplicatif {
 public:
  using Signaler = std::function<void(const std::string& message)>;
  // Reads the file when there is one. What makes no sense is put aside and reported, and the settings begin anew. A
  // file that may not be read is none of those: it throws EFichier.
  explicit TPersistanceParametresApplicatif(
      std::filesystem::path fichier, Signaler signaler = [](const auto&) {});

  bool EcrireFichier() const;  // false when it could not be written, which is reported: the old file is still there
  pugi::xml_node GetNodeRoot() const { return FDocument.document_element(); }

 private:
  std::optional<Octets> LireFichier() const;
  void Analyser(std::string_view contenu);
  std::filesystem::path MettreDeCote() const;  // answers its new name

  std::filesystem::path FNomFichier;
  Signaler FSignaler;
  pugi::xml_document FDocument;
};
