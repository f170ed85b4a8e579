/*
 * Holds the table of files that can be asked for by address, and finds them in a list of folders
 * on the disk. A record is built from a declared name, an optional address and an optional MD5;
 * Cle turns its address into the key of the table, and GetInfosFichier looks up the normalised
 * path of a request among these keys. The last class feeds the table with files known by number:
 * its own map, from number to record, must stay in step with the table. It reads the details
 * through FLire, so DemarrerSynchronisation comes before AjouterFichierExterne.
 */
#include "http/fichiers/fichiers_publies.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "http/arguments.h"
#include "http/cryptage_internet.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/textes.h"

namespace {

// Gives "css\Accueil.css" as "/css/Accueil.css". The leading "/" lets TrouverFichier append the
// result straight to a folder.
std::string EnNomDeDisque(std::string_view nom) {
  std::string chemin(nom);
  std::ranges::replace(chemin, '\\', '/');
  return chemin.starts_with('/') ? chemin : "/" + chemin;
}

}  // namespace

void TListeChemins::DepuisChaine(std::string_view dossiers) {
  FDossiers.clear();
  while (!dossiers.empty()) {
    const std::string_view dossier = dossiers.substr(0, dossiers.find(';'));
    // The separator goes too, except after the last entry, which may have none: of "a;b", 2
    // characters are removed, then min(2, 1) = 1. Removing 2 there would run past the end of the
    // view.
    dossiers.remove_prefix(std::min(dossier.size() + 1, dossiers.size()));
    FDossiers.emplace_back(dossier);
  }
}

std::string TListeChemins::EnChaine() const { return fmt::format("{}", fmt::join(FDossiers, ";")); }

std::string TListeChemins::TrouverFichier(std::string_view nomRelatif) const {
  for (const std::string& dossier : FDossiers) {
    std::string nom = dossier + EnNomDeDisque(nomRelatif);
    if (TryEtat(nom)) return nom;
  }
  return {};
}

// Members are initialised in the order in which the class declares them: ExtensionFichier reads
// NomFichier, which therefore has to stay declared before it.
TInfosPublicationFichierServeurHttp::TInfosPublicationFichierServeurHttp(std::string_view nomFichier,
                                                                         std::string_view url, Integer taille,
                                                                         std::string checksum)
    : NomFichier(EnNomDeDisque(nomFichier)),
      ExtensionFichier(Minuscules(std::filesystem::path(NomFichier).extension().string())),
      Url(TransformerUrl(url.empty() ? nomFichier : url)),
      Taille(taille),
      Checksum(std::move(checksum)) {}

std::string TInfosPublicationFichierServeurHttp::Cle() const { return Url.starts_with('/') ? Url : "/" + Url; }

bool TInfosPublicationFichierServeurHttp::EstConforme(std::string_view md5) const {
  return Checksum.empty() || EgauxSansCasseAscii(Checksum, md5);
}

TypeVerificationFichier TInfosPublicationFichierServeurHttp::VerifierMd5(const TListeChemins& chemins) const {
  const std::string nom = chemins.TrouverFichier(NomFichier);
  if (nom.empty()) return TypeVerificationFichier::Absent;
  // The empty checksum is tested here too, so that a file without one is not read just to be
  // hashed.
  const bool conforme = Checksum.empty() || EstConforme(TCryptageInternet::HashageMd5File(nom));
  return conforme ? TypeVerificationFichier::Conforme : TypeVerificationFichier::Modifie;
}

bool TInfosPublicationFichierEspaces::EstUnFichierJsCssDeLEspace(std::uint8_t espace) const {
  // An 8-bit number stays within the 256 bits of the set, so this unchecked index is in range.
  return (ExtensionFichier == ".css" || ExtensionFichier == ".js") && GenresEspace[espace];
}

bool TGestionnaireFichiersPubliesServeurHttp::AjouterFichier(
    std::shared_ptr<const TInfosPublicationFichierServeurHttp> infos) {
  std::string cle = infos->Cle();
  return FFichiers.emplace(std::move(cle), std::move(infos)).second;
}

void TGestionnaireFichiersPubliesServeurHttp::EnleverFichier(std::string_view cle) {
  // The argument goes through the same TransformerUrl as the address of a record; a key that is
  // not in the table has no effect.
  FFichiers.erase(TransformerUrl(cle));
}

const TInfosPublicationFichierServeurHttp* TGestionnaireFichiersPubliesServeurHttp::GetInfosFichier(
    std::string_view cheminRequete) const {
  const auto fichier = FFichiers.find(NormaliserChemin(cheminRequete));
  return fichier == FFichiers.end() ? nullptr : fichier->second.get();
}

std::vector<const TInfosPublicationFichierEspaces*> TGestionnaireFichiersPubliesServeurHttp::GetFichiersWwwroot()
    const {
  std::vector<const TInfosPublicationFichierEspaces*> fichiers;
  for (const auto& [cle, infos] : FFichiers) {
    if (const auto* fichier = dynamic_cast<const TInfosPublicationFichierEspaces*>(infos.get())) {
      fichiers.push_back(fichier);
    }
  }
  // A hash table has no order of its own, so the pages depend on this sort. Files of equal rank
  // come in no fixed order.
  std::ranges::sort(fichiers, {}, &TInfosPublicationFichierEspaces::Rang);
  return fichiers;
}

std::vector<const TInfosPublicationFichierEspaces*> TGestionnaireFichiersPubliesServeurHttp::GetFichiersCssEtScript(
    std::uint8_t espace) const {
  auto fichiers = GetFichiersWwwroot();
  std::erase_if(fichiers, [&](const auto* fichier) { return !fichier->EstUnFichierJsCssDeLEspace(espace); });
  return fichiers;
}

void TGestionnaireFichiersPubliesRirazOve::DemarrerSynchronisation(LireFichierExterne lire,
                                                                   const std::vector<Cardinal>& numeros) {
  // Kept before the loop, since AjouterFichierExterne calls it for each number.
  FLire = std::move(lire);
  for (const Cardinal numero : numeros) AjouterFichierExterne(numero);
}

// Each round starts again from begin(), because the removal erases the entry just read. FLire goes
// last; AjouterFichierExterne then throws std::bad_function_call until the next start.
void TGestionnaireFichiersPubliesRirazOve::StopperSynchronisation() {
  while (!FExternes.empty()) EnleverFichierExterne(FExternes.begin()->first);
  FLire = nullptr;
}

void TGestionnaireFichiersPubliesRirazOve::AjouterFichierExterne(Cardinal numero) {
  const FichierExterne fichier = FLire(numero);
  auto infos =
      std::make_shared<TInfosPublicationFichierExterne>(fichier.cheminRelatif, "", fichier.taille, fichier.checksum);
  // Set while the record can still be written: both maps hold it as const.
  infos->NumeroFichierExterne = numero;
  // A file whose address is taken is not noted under its number. Otherwise EnleverFichierExterne
  // would take away the file that holds this address.
  if (AjouterFichier(infos)) FExternes.emplace(numero, std::move(infos));
}

void TGestionnaireFichiersPubliesRirazOve::EnleverFichierExterne(Cardinal numero) {
  const auto infos = FExternes.find(numero);
  if (infos == FExternes.end()) return;
  // The key is read from the record, so this comes before the entry that holds it is erased.
  EnleverFichier(infos->second->Cle());
  FExternes.erase(infos);
}

const TInfosPublicationFichierExterne* TGestionnaireFichiersPubliesRirazOve::GetInfosPublicationFichierExterne(
    Cardinal numero) const {
  const auto infos = FExternes.find(numero);
  return infos == FExternes.end() ? nullptr : infos->second.get();
}
