#include "fondation/options/options.h"

#include <fmt/format.h>

#include <algorithm>
#include <sstream>

#include "fondation/options/encodage_set_of.h"
#include "fondation/options/sauvegardeur_xml.h"
#include "fondation/valeurs/methodes.h"
#include "plateforme/fichiers/fichiers.h"

namespace {

constexpr std::string_view kNomsTypesOptions[] = {"Integer", "Cardinal",   "Int64", "Extended", "STRING",
                                                  "Boolean", "Proprietes", "Set",   "Blob",     "TDateTime"};

// The name of the value, its number when it has none.
std::string NomOuNombre(std::size_t rang, std::span<const std::string_view> noms) {
  return rang < noms.size() ? std::string(noms[rang]) : std::to_string(rang);
}

struct TexteDOption {
  std::span<const std::string_view> noms;

  std::string operator()(Integer valeur) const {
    return valeur < 0 ? std::to_string(valeur) : NomOuNombre(static_cast<std::size_t>(valeur), noms);
  }
  std::string operator()(const TypeByteSet& valeur) const {
    if (noms.empty()) return TEncodageSetOf::EncoderSetOfEnChaine(valeur);
    std::string texte = "[";
    for (const std::uint8_t membre : valeur)
      texte.append(texte.size() > 1 ? ", " : "").append(NomOuNombre(membre, noms));
    return texte + "]";
  }
  std::string operator()(const std::string& valeur) const { return valeur; }
  std::string operator()(const SousProprietes&) const { return "..."; }
  std::string operator()(const TypeBlob&) const { return "Blob"; }
  std::string operator()(TDateTime valeur) const {  // the day alone
    return TMethodesDateTime::Texte(valeur).substr(0, 10);
  }
  template <typename T>
  std::string operator()(const T& valeur) const {
    return TMethodes<T>::Texte(valeur);
  }
};

}  // namespace

std::string SansEffetIci(std::string_view description) {
  return fmt::format("Sans effet dans ce programme : {}", description);
}

void TOptionsWrapper::Initialiser() {
  FValeurs.Vider();
  for (const OptionDeclaree* option : FOptions) FValeurs.Ajouter(option->Chemin, option->Valeur());
}

void TOptionsWrapper::Valider() {
  for (OptionDeclaree* option : FOptions) {
    if (const TypeValeurProp* valeur = FValeurs.Trouver(option->Chemin)) option->Affecter(*valeur);
  }
}

const OptionDeclaree& TOptionsWrapper::OptionNumero(std::size_t numero) const {
  const std::string chemin = GetOption(numero).first;
  return **std::ranges::find(FOptions, chemin, [](const OptionDeclaree* option) { return option->Chemin; });
}

std::string TOptionsWrapper::GetDescriptionOption(std::size_t numero) const { return OptionNumero(numero).Description; }

std::string TOptionsWrapper::GetNomTypeOption(std::size_t numero) const {
  const std::string_view nom = OptionNumero(numero).NomType();
  return std::string(nom.empty() ? kNomsTypesOptions[GetOption(numero).second.index()] : nom);
}

std::string TOptionsWrapper::GetTexteValeurOption(std::size_t numero) const {
  return std::visit(TexteDOption{OptionNumero(numero).NomsValeurs()}, GetOption(numero).second);
}

bool TOptionsWrapper::EstValeurParDefaut(std::size_t numero) const {
  return GetOption(numero).second == OptionNumero(numero).ValeurParDefaut();
}

void TOptionsWrapper::AffecterValeurParDefautAOptionNumero(std::size_t numero) {
  const OptionDeclaree& option = OptionNumero(numero);
  FValeurs.Affecter(option.Chemin, option.ValeurParDefaut());
}

void TOptionsWrapper::EditerOptionNumero(std::size_t numero, const Saisir& saisir) {
  auto [chemin, valeur] = GetOption(numero);
  if (bool* booleen = std::get_if<bool>(&valeur)) {
    *booleen = !*booleen;
  } else if (!saisir(valeur, fmt::format("Modification de {} ({})", chemin, GetNomTypeOption(numero)),
                     OptionNumero(numero).NomsValeurs())) {
    return;
  }
  FValeurs.Affecter(chemin, std::move(valeur));
}

std::filesystem::path TOptionsWrapper::FichierSauvegarde(const std::filesystem::path& dossier) const {
  return dossier / (FNomOptions + ".xml");
}

void TOptionsWrapper::ToFile(const std::filesystem::path& dossier) const {
  pugi::xml_document document;
  TSauvegardeurXML(document.append_child("Options")).Ecrire(FValeurs);
  std::ostringstream flux;
  document.save(flux, "  ");
  try {
    RemplacerFichier(FichierSauvegarde(dossier), flux.str());
  } catch (const EFichier&) {
    // The folder of the program may be closed to it: the options then last until its end.
  }
}

void TOptionsWrapper::DeleteFile(const std::filesystem::path& dossier) const {
  std::error_code erreur;
  std::filesystem::remove(FichierSauvegarde(dossier), erreur);
}

void TOptionsWrapper::FromFile(const std::filesystem::path& dossier,
                               const std::function<bool(const std::string&)>& confirmer) {
  const std::filesystem::path fichier = FichierSauvegarde(dossier);
  if (!std::filesystem::exists(fichier)) return;
  if (!confirmer("Voulez-vous lire le fichier xml (" + FClasse +
                 ") d'options alors que le logiciel a été compilé en mode release\r\net que le fichier xml ne contient "
                 "pas forcément les options de production ?")) {
    return;
  }
  Initialiser();
  try {
    pugi::xml_document document;
    if (!document.load_file(fichier.c_str(), pugi::parse_default | pugi::parse_ws_pcdata_single)) throw EReadError();
    TSauvegardeurXML(document.document_element()).MettreAJour(FValeurs);
    Valider();
  } catch (const std::runtime_error&) {
    DeleteFile(dossier);
  }
}
