/*
 * Holds the files still to be treated in two collections: FFichiers gives the data of a file by
 * its number, FOrdre sorts the same files by state, urgency and date. A change takes a copy
 * through Trouver, alters it and hands it to Placer, which renews both entries together. Lists are
 * read from FOrdre alone and need no sorting.
 */
#include "web/documents/table_infos_fichier.h"

#include <fmt/format.h>

namespace {

constexpr EvenementCache Avertissement(std::string_view description) {
  return {EvenementCache::kTacheDeFond, RS_PrioriteWarning, description, 1};
}

std::string_view NomEtat(TypeEtatFichierExterne etat) {
  return etat == EFX_AAnalyser ? "EFX_AAnalyser" : "EFX_ATransferer";
}

}  // namespace

// The complement reverses the order: priority 0 gives the largest value and priority 1 the one
// below it, so the higher priority comes first in the ascending set. The file number keeps entries
// with equal dates apart; without it the set would drop one.
TTableInfosFichierATraiter::Rang TTableInfosFichierATraiter::RangDe(Cardinal fichier, const Infos& infos) {
  return {infos.FEtat, ~infos.FPriorite, infos.FDate, fichier};
}

std::optional<TypeInfosFichierATraiter> TTableInfosFichierATraiter::Trouver(Cardinal fichier) const {
  const auto infos = FFichiers.find(fichier);
  return infos == FFichiers.end() ? std::nullopt : std::optional(infos->second);
}

// The argument must not refer into FFichiers, since the old entry is erased before it is read.
void TTableInfosFichierATraiter::Placer(Cardinal fichier, const Infos& infos) {
  SupprimerInfosFichier(fichier);
  FFichiers.emplace(fichier, infos);
  FOrdre.insert(RangDe(fichier, infos));
}

void TTableInfosFichierATraiter::SupprimerInfosFichier(Cardinal fichier) {
  // The rank is rebuilt from the stored data, so this has to happen before the map entry goes.
  if (const auto infos = Trouver(fichier)) FOrdre.erase(RangDe(fichier, *infos));
  FFichiers.erase(fichier);
}

void TTableInfosFichierATraiter::Vider() {
  FFichiers.clear();
  FOrdre.clear();
}

void TTableInfosFichierATraiter::AjouterOuModifierInfosFichier(Cardinal fichier, TypeEtatFichierExterne etat) {
  Infos infos = Trouver(fichier).value_or(Infos());
  infos.FEtat = etat;
  infos.FDate = Boucle::Horloge::now();
  Placer(fichier, infos);
}

void TTableInfosFichierATraiter::ModifierEtat(Cardinal fichier, TypeEtatFichierExterne etat) {
  auto infos = Trouver(fichier);
  // FDate is left out and so becomes the present moment. An unchanged state keeps its date and its
  // failures.
  if (infos && infos->FEtat != etat) Placer(fichier, {.FEtat = etat, .FPriorite = infos->FPriorite});
}

void TTableInfosFichierATraiter::ModifierPriorite(Cardinal fichier, Cardinal priorite) {
  auto infos = Trouver(fichier);
  if (!infos) return;
  FJournal.Ecrire(Avertissement("Changement priorité"), fichier,
                  fmt::format("{} - {}", NomEtat(infos->FEtat), priorite));
  infos->FPriorite = priorite;
  Placer(fichier, *infos);
}

void TTableInfosFichierATraiter::MettreFichierEnErreur(Cardinal fichier, TypeErreur erreur) {
  auto infos = Trouver(fichier);
  if (!infos) return;
  const bool fatale = erreur == TypeErreur::Definitive;
  if (fatale || ++infos->FNombreErreur > (infos->FEtat == EFX_AAnalyser ? 20 : 5)) {
    FJournal.Ecrire(Avertissement(fatale ? "Suppression sur erreur fatale" : "Suppression sur erreurs multiples"),
                    fichier, NomEtat(infos->FEtat));
    return SupprimerInfosFichier(fichier);
  }
  FJournal.Ecrire(Avertissement("Mise en erreur"), fichier,
                  fmt::format("{} - {}", NomEtat(infos->FEtat), infos->FNombreErreur));
  infos->FDate = Boucle::Horloge::now();
  Placer(fichier, *infos);
}

void TTableInfosFichierATraiter::Reporter(Cardinal fichier) {
  auto infos = Trouver(fichier);
  // The priority falls back to 0 and the date becomes now, while the failures already counted
  // stay.
  if (infos) Placer(fichier, {.FEtat = infos->FEtat, .FNombreErreur = infos->FNombreErreur});
}

bool TTableInfosFichierATraiter::EstDansLEtat(Cardinal fichier, TypeEtatFichierExterne etat) const {
  const auto infos = FFichiers.find(fichier);
  return infos != FFichiers.end() && infos->second.FEtat == etat;
}

Cardinal TTableInfosFichierATraiter::GetProchainFichierATelecharger() const {
  const TCardinalDynArray prochain = ListeInfosFichiersParEtat(EFX_ATransferer, 1);
  return prochain.empty() ? 0 : prochain.front();
}

TCardinalDynArray TTableInfosFichierATraiter::ListeInfosFichiersParEtat(TypeEtatFichierExterne etat,
                                                                        std::size_t auPlus) const {
  TCardinalDynArray fichiers;
  // With only the state given, the other fields have their lowest values, so the search lands on
  // the first file of that state.
  for (auto rang = FOrdre.lower_bound({etat}); rang != FOrdre.end() && rang->Etat == etat; ++rang) {
    if (fichiers.size() == auPlus) break;
    fichiers.push_back(rang->Fichier);
  }
  return fichiers;
}
