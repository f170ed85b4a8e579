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

TypeInfosFichierATraiter* TTableInfosFichierATraiter::Trouver(Cardinal fichier) {
  const auto infos = FFichiers.find(fichier);
  return infos == FFichiers.end() ? nullptr : &infos->second;
}

void TTableInfosFichierATraiter::AjouterOuModifierInfosFichier(Cardinal fichier, TypeEtatFichierExterne etat) {
  TypeInfosFichierATraiter& infos = FFichiers[fichier];
  infos.FEtat = etat;
  infos.FDate = Boucle::Horloge::now();
}

void TTableInfosFichierATraiter::ModifierEtat(Cardinal fichier, TypeEtatFichierExterne etat) {
  TypeInfosFichierATraiter* infos = Trouver(fichier);
  if (infos && infos->FEtat != etat) *infos = {.FEtat = etat, .FPriorite = infos->FPriorite};
}

void TTableInfosFichierATraiter::ModifierPriorite(Cardinal fichier, Cardinal priorite) {
  TypeInfosFichierATraiter* infos = Trouver(fichier);
  if (!infos) return;
  FJournal.Ecrire(Avertissement("Changement priorité"), fichier,
                  fmt::format("{} - {}", NomEtat(infos->FEtat), priorite));
  infos->FPriorite = priorite;
}

void TTableInfosFichierATraiter::MettreFichierEnErreur(Cardinal fichier, TypeErreur erreur) {
  TypeInfosFichierATraiter* infos = Trouver(fichier);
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
}

void TTableInfosFichierATraiter::Reporter(Cardinal fichier) {
  TypeInfosFichierATraiter* infos = Trouver(fichier);
  if (infos) *infos = {.FEtat = infos->FEtat, .FNombreErreur = infos->FNombreErreur};
}

bool TTableInfosFichierATraiter::EstDansLEtat(Cardinal fichier, TypeEtatFichierExterne etat) const {
  const auto infos = FFichiers.find(fichier);
  return infos != FFichiers.end() && infos->second.FEtat == etat;
}

Cardinal TTableInfosFichierATraiter::GetProchainFichierATelecharger() const {
  Cardinal prochain = 0;
  const TypeInfosFichierATraiter* meilleur = nullptr;
  for (const auto& [fichier, infos] : FFichiers) {
    if (infos.FEtat != EFX_ATransferer) continue;
    if (meilleur && std::tie(infos.FPriorite, meilleur->FDate) <= std::tie(meilleur->FPriorite, infos.FDate)) continue;
    prochain = fichier;
    meilleur = &infos;
  }
  return prochain;
}

TCardinalDynArray TTableInfosFichierATraiter::ListeInfosFichiersParEtat(TypeEtatFichierExterne etat,
                                                                        std::size_t auPlus) const {
  TCardinalDynArray fichiers;
  for (auto infos = FFichiers.begin(); infos != FFichiers.end() && fichiers.size() < auPlus; ++infos) {
    if (infos->second.FEtat == etat) fichiers.push_back(infos->first);
  }
  return fichiers;
}
