#include "application/journaux/traceur.h"

#include <fmt/format.h>

#include "fondation/serialisation/objet_serialisable.h"
#include "plateforme/textes.h"
#include "types/temps/dates.h"
#include "types/textes/chaine.h"

namespace fs = std::filesystem;

TCustomTraceur::TCustomTraceur(const fs::path& fichier) : FNomFichier(fichier) {
  std::ofstream(fichier, std::ios::app);  // the next opening creates nothing
  FFichier.open(fichier, std::ios::in | std::ios::out | std::ios::binary);
}

std::string TCustomTraceur::Prefixe() const {
  std::string prefixe;
  if (FAvecNumerosDeLigne) prefixe = fmt::format("[ {:5} ] ", FLigneCourante);
  if (FAvecDateEtHeure) prefixe += FormaterDate("dd/mm/yy hh:nn:ss '| '", Maintenant());
  return prefixe;
}

std::string TCustomTraceur::TracerChaine(std::string_view chaine) {
  if (!FActif || chaine.empty()) return {};
  ++FLigneCourante;
  const std::string marge(static_cast<std::size_t>(FIndentation * FTailleIndent), ' ');
  std::string ligne(chaine);
  RemplacerTout(ligne, "\r\n", "\r\n" + marge);
  ligne = Prefixe() + marge + ligne + "\r\n";
  if (FFichier.is_open()) FFichier << EnCp1252(ligne) << std::flush;
  if (FSurLigne) FSurLigne(ligne);
  return ligne;
}

std::string TCustomTraceur::TracerAttribut(std::string_view nom, std::string_view valeur) {
  return TracerChaine(fmt::format("{} = {}", nom, valeur));
}

std::string TCustomTraceur::TracerObjet(const TObjetSerialisable& objet) {
  const std::string lignes = objet.TraceDebug();
  std::string texte;
  for (std::string_view reste = lignes; !reste.empty();) {
    texte += TracerChaine(TMethodesChaine::ExtraireChaineDelim(reste, "\r\n"));
  }
  return texte;
}

void TCustomTraceur::Effacer() {
  if (!FFichier.is_open()) return;
  std::error_code erreur;
  fs::resize_file(FNomFichier, 0, erreur);
  FFichier.seekp(0);
}

std::string TCustomTracable::Tracer(bool complet, TCustomTraceur* traceur) const {
  if (!FTraceActive) return {};
  TCustomTraceur provisoire;
  TCustomTraceur& sortie = traceur != nullptr ? *traceur : provisoire;
  std::string texte = sortie.TracerDebutParagraphe(NomClasseTrace());
  sortie.SetIndentation(sortie.GetIndentation() + 1);
  texte += TracerAttributs(sortie);
  texte += TracerElements(complet, sortie);
  sortie.SetIndentation(sortie.GetIndentation() - 1);
  return texte;
}
