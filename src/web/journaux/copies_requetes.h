#pragma once

#include <filesystem>
#include <string>

// Keeps the last document of each kind, named after its root, for developers: see "/requetes/". New passwords are
// masked. What is no document is not kept.
void EnregistrerDocument(const std::filesystem::path& repertoireApplication, const std::string& document);

// For traces. Empty for what is no document.
std::string SansMotsDePasse(const std::string& document);
